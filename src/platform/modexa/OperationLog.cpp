#include "platform/modexa/OperationLog.h"

#include "platform/modexa/UserSwitch.h"

#include <ctime>

namespace Modexa::OperationLog {

using namespace sentrel;

template <class Row> static void Sign(const PluginServices& services, Row& row)
{
    int role = -1;
    if (row.OccurTime == -1)
        row.OccurTime = std::time(nullptr);
    services.SystemManager->GetUserConfig()->GetCurrentUserInfo(row.UserID, row.UserName, role);
}

void WriteSystemRow(const PluginServices& services, int type)
{
    if (ILogcalLog* log = services.LocalDataManager->GetLocalLog()) {
        SystemLogStruct row;
        row.LogType = type;
        Sign(services, row);
        log->AddSystemLog(row);
    }
}

OperationLogStruct MakeRow(const PluginServices& services, int type, OperationLogStruct row)
{
    row.LogType = type;
    Sign(services, row);
    CUserSwitch::Sign(row);
    return row;
}

void WriteRow(const PluginServices& services, int type, OperationLogStruct row)
{
    if (ILogcalLog* log = services.LocalDataManager->GetLocalLog())
        log->AddOperationLog(MakeRow(services, type, std::move(row)));
}

IFileLog& GetFileLog(const PluginServices& services)
{
    return dynamic_cast<IFileLog&>(*services.LocalDataManager->GetLocalLog());
}

OperationLogStruct AboutElement(int elementType, const std::string& name, int id)
{
    OperationLogStruct row;
    row.ElementType = elementType;
    row.ElementName = name;
    row.ElementID = id;
    return row;
}

OperationLogStruct AboutDevice(const std::string& name, int category)
{
    OperationLogStruct row;
    row.DeviceName = name;
    row.DeviceCategory = category;
    return row;
}

template <class Element>
static OperationLogStruct AboutMember(const Element& element, int elementType, const std::string& name, int id)
{
    OperationLogStruct row = AboutElement(elementType, name, id);
    row.DeviceName = element.DeviceName;
    row.DeviceCategory = element.DeviceCategory;
    row.GroupName = element.GroupName;
    return row;
}

OperationLogStruct About(const CameraStruct& camera)
{
    if (camera.CameraID == -1)
        return AboutDevice(camera.DeviceName, camera.DeviceCategory);
    return AboutMember(camera, LogElement::Camera, camera.CameraName, camera.CameraID);
}

OperationLogStruct About(const AlarmInputStruct& alarmInput)
{
    return AboutMember(alarmInput, LogElement::AlarmInput, alarmInput.AlarmInputName, alarmInput.AlarmInputID);
}

OperationLogStruct About(const DecodeOutputStruct& decodeOutput)
{
    return AboutMember(
        decodeOutput, LogElement::DecodeOutput, decodeOutput.DecodeOutputName, decodeOutput.DecodeOutputID);
}

} // namespace Modexa::OperationLog
