#pragma once

#include "api/Device.h"
#include "api/Permission.h"

namespace sentrel {

// What tells the device plug-ins apart.
struct DeviceKind {
    const char* PluginID;
    int ManagerKind;
    Device::DeviceCategory Category; // of the devices that the operator adds
    const char* Database;
    Permission::Type ManagementRight; // to add, modify and delete them
    int AddLog; // operation log types
    int ModifyLog;
    int DeleteLog;

    // The item in the tree of device types.
    int TypeItemKind;
    const char* TypeText;
    const char* TypePicture;
};

} // namespace sentrel
