#include "SentrelPlayWindow/playback/controller/PlaybackAbility.h"

#include "api/ErrorCode.h"
#include "api/records/Channels.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "CapabilitySet/RecordAbility.h"
#include "platform/modexa/Client.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace SentrelPlayWindow {

using namespace CapabilitySet;

static void TellFailure(unsigned error, const sentrel::ICamera& camera, QWidget* parent)
{
    if (error == TALV_ERROR_NOT_SUPPORTED)
        return;
    const QString reason = Modexa::Controller().GetErrorInfoByCode(sentrel::ErrorModule::DeviceSDK, int(error));
    Modexa::Notices().ShowLastErrorInfo(reason, QString::fromStdString(camera.GetName()), {}, parent);
}

void CPlaybackAbility::ReadAbility(const sentrel::ICamera* camera, QWidget* parent)
{
    const int user = camera ? camera->GetUserID() : -1;
    if (user == -1)
        return;
    unsigned error = 0;
    if (BasicCapability basic; BasicCapability::GetBasicCapability(basic, error, user))
        m_can.smartSearch = basic.SoftwareCapability.SmartSearchSupport;
    else
        TellFailure(error, *camera, parent);

    if (RecordAbility record; RecordAbility::GetRecordAbility(record, error, user)) {
        m_can.reverseByTime = record.PlayBack.playBackReverseByTime;
        m_can.label = record.Label;
        m_can.convert = record.PlayBack.PlayConvert.valid;
        m_can.virtualPlane = record.PlayBack.TraversingVirtualPlane.valid;
        m_can.fieldDetection = record.PlayBack.FieldDetection.valid;
    } else {
        TellFailure(error, *camera, parent);
    }
    ReadFishEye(*camera, parent);
}

void CPlaybackAbility::ReadFishEye(const sentrel::ICamera& camera, QWidget* parent)
{
    FishEyeAbility ability;
    unsigned error = 0;
    if (!FishEyeAbility::GetFishEyeAbility(ability, error, camera.GetUserID(), unsigned(camera.GetChannelNo()), {}))
        return;
    const auto config = DeviceConfig::Read<FisheyeCfgStruct>(camera.GetUserID(), camera.GetChannelNo());
    if (!config)
        return Modexa::ShowLastFailure(QString::fromStdString(camera.GetName()), {}, parent);
    m_can.fishEye = ability.valid;
    constexpr int MountModes = 3; // the device counts them from 0, the other way round
    if (config->mount < MountModes)
        m_fishEyeMountMode = MountModes - config->mount;
}

} // namespace SentrelPlayWindow
