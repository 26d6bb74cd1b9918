/*
 * Finds out what a camera's devices support and keeps the answer as flags for the menu and the
 * players. The questions are put by a function that works on plain numbers and collects its
 * results in an Answer. Only when that is complete are the flags replaced, the failures told and
 * the caller's function run, in this order. Clear drops an open question along with the flags.
 */
#include "SentrelPlayWindow/playback/controller/PlaybackAbility.h"

#include "api/records/Channels.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "CapabilitySet/RecordAbility.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/modexa/Client.h"

#include <QPointer>

namespace SentrelPlayWindow {

using namespace CapabilitySet;

struct CPlaybackAbility::Answer {
    // A device without the feature is a normal answer: the flag just stays false and nobody is
    // told.
    void Fail(unsigned error)
    {
        if (error != TALV_ERROR_NOT_SUPPORTED)
            failures.push_back(media::DeviceError(int(error)));
    }

    Flags can;
    // Empty when no usable mode was read; the mode known before is then kept.
    std::optional<int> mountMode;
    std::vector<Rivet::Error::ErrorCode> failures;
};

CPlaybackAbility::Answer CPlaybackAbility::AskDevices(int user, int cameraUser, int channel)
{
    Answer answer;
    unsigned error = 0;
    if (BasicCapability basic; BasicCapability::GetBasicCapability(basic, error, user))
        answer.can.smartSearch = basic.SoftwareCapability.SmartSearchSupport;
    else
        answer.Fail(error);

    if (RecordAbility record; RecordAbility::GetRecordAbility(record, error, user)) {
        answer.can.reverseByTime = record.PlayBack.playBackReverseByTime;
        answer.can.label = record.Label;
        answer.can.convert = record.PlayBack.PlayConvert.valid;
        answer.can.virtualPlane = record.PlayBack.TraversingVirtualPlane.valid;
        answer.can.fieldDetection = record.PlayBack.FieldDetection.valid;
    } else {
        answer.Fail(error);
    }

    FishEyeAbility fishEye;
    // Without this ability the camera counts as having no fish-eye lens, and no failure is noted.
    if (!FishEyeAbility::GetFishEyeAbility(fishEye, error, cameraUser, unsigned(channel), {}))
        return answer;
    if (const auto config = DeviceConfig::Read<FisheyeCfgStruct>(cameraUser, channel)) {
        constexpr int MountModes = 3; // the device counts them from 0, the other way round
        answer.can.fishEye = fishEye.valid;
        // Device values 0, 1 and 2 become 3, 2 and 1. A value of 3 or more leaves the mode empty.
        if (config->mount < MountModes)
            answer.mountMode = MountModes - config->mount;
    } else {
        answer.failures.push_back(Rivet::Error::GetLastError());
    }
    return answer;
}

void CPlaybackAbility::ReadAbility(
    const sentrel::ICamera& camera, const Replora::RecordingPlace& place, QWidget* parent, std::function<void()> then)
{
    const int user = place.GetUserID(camera);
    // Without a log-in nothing is asked, and "then" isn't called.
    if (user == -1)
        return;
    // The name is copied now and the window held by a QPointer, as the window may be gone by the
    // time the answer comes.
    const auto take = [this, name = QString::fromStdString(camera.GetName()), parent = QPointer(parent),
                          then = std::move(then)](const Answer& answer) {
        m_can = answer.can;
        m_fishEyeMountMode = answer.mountMode.value_or(m_fishEyeMountMode);
        for (const auto& [module, code] : answer.failures)
            Modexa::Notices().ShowLastErrorInfo(
                Modexa::Controller().GetErrorInfoByCode(module, code), name, {}, parent);
        then();
    };
    // Captures numbers only, so the question needs neither this object nor the camera while it
    // runs.
    const auto ask = [user, cameraUser = camera.GetUserID(), channel = camera.GetChannelNo()] {
        return AskDevices(user, cameraUser, channel);
    };
    m_question.Ask(ask, take);
}

void CPlaybackAbility::Clear()
{
    // Dropped before the flags are reset, so that a late answer can't fill them again.
    m_question.Drop();
    m_can = {};
}

} // namespace SentrelPlayWindow
