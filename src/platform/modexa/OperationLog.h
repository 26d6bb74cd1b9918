#pragma once

#include "api/DeviceStructs.h"
#include "api/FileLog.h"
#include "api/Plugins.h"

// Rows of the client's logs, with the present time and the user now signed in. Any thread.
namespace Modexa::OperationLog {

void WriteSystemRow(const sentrel::PluginServices& services, int type);
// The caller fills what the row is about, and its time when that is not now.
void WriteRow(const sentrel::PluginServices& services, int type, sentrel::OperationLogStruct row = {});
// Makes the same row, for a caller that writes it later.
sentrel::OperationLogStruct MakeRow(
    const sentrel::PluginServices& services, int type, sentrel::OperationLogStruct row = {});

sentrel::IFileLog& GetFileLog(const sentrel::PluginServices& services);

sentrel::OperationLogStruct AboutElement(int elementType, const std::string& name, int id = -1);
sentrel::OperationLogStruct AboutDevice(const std::string& name, int category);
sentrel::OperationLogStruct About(const sentrel::CameraStruct& camera);
sentrel::OperationLogStruct About(const sentrel::AlarmInputStruct& alarmInput);
sentrel::OperationLogStruct About(const sentrel::DecodeOutputStruct& decodeOutput);

} // namespace Modexa::OperationLog
