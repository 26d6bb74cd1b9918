/*
 * Pairs the loaded manager plug-ins with the device types of the tree, and asks the client
 * controller which types are switched on. The list is built anew on each call and holds only
 * plug-ins that have a device frame, so callers may use Frame without a null check.
 */
#include "ui/DeviceManagement/DeviceTypes.h"

#include "controller/plugin/PluginManager.h"
#include "platform/modexa/Client.h"

using enum DeviceResourceType;

std::vector<PluginFrame> GetPluginFrames()
{
    static const std::map<std::string, DeviceResourceType> types = {
        {"Fennick", EncodingDevices}, {"Gorsaw", DecodingDevices}, {"Hollin", CascadingServers}};
    std::vector<PluginFrame> frames;
    for (sentrel::IClientManagerPluginAPI* plugin : Rivet::The<sentrel::CPluginManager>().GetManagerPlugins()) {
        const auto type = types.find(plugin->GetPluginID());
        // An unlisted ID still yields an entry, with None, so that the plug-in's page can be added
        // and its frame refreshed.
        if (sentrel::IDeviceFrame* frame = plugin->GetDeviceFrame())
            frames.push_back({type == types.end() ? None : type->second, frame});
    }
    return frames;
}

bool IsDeviceTypeEnabled(DeviceResourceType type)
{
    const CPublicClientController& controller = Modexa::Controller();
    switch (type) {
    case DecodingDevices:
        return controller.IsSupportDecodeDevice();
    case CascadingServers:
        return controller.IsSupportCascadeDevice();
    case StorageServers:
        return controller.IsSupportStorageServer();
    case StreamMediaServers:
        return controller.IsSupportStreamMediaServer();
    default:
        // None, AddDeviceType and the types that have only icons end here as not enabled.
        return type == EncodingDevices;
    }
}
