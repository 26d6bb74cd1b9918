/*
 * Opens the client audio, links it to a device or one of its channels and watches the link until
 * it is stopped. Start lets a worker call the device while the caller waits; the flag in
 * m_isWanted tells both whether the talk was given up meanwhile. Stop hangs up on a thread of its
 * own and notes that in m_hangUps, which the next Start waits for.
 */
#include "platform/modexa/VoiceTalk.h"

#include "platform/modexa/DeviceCall.h"

namespace Modexa {

static constexpr int DeviceSpeaker = 1;
static constexpr std::chrono::milliseconds WatchInterval(250);
static constexpr std::chrono::milliseconds HangUpPatience(250);
static constexpr std::chrono::seconds LongestHangUp(5); // a device that takes longer is dead and hears nobody

static bool IsDone(const std::shared_future<void>& hangUp)
{
    return hangUp.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

CVoiceTalk::CVoiceTalk()
{
    connect(&m_watch, &QTimer::timeout, this, &CVoiceTalk::StopIfAway);
}

CVoiceTalk::~CVoiceTalk()
{
    blockSignals(true);
    Stop();
}

bool CVoiceTalk::Start(sentrel::ICamera& camera, bool throughDevice)
{
    Stop();
    if (!KeepDeviceError(TALV_ClientAudioStart_V30(nullptr, nullptr)))
        return false;
    const int userId = camera.GetUserID();
    // The local copy stays valid when a Stop or another Start during the wait replaces m_isWanted.
    const auto isWanted = m_isWanted = std::make_shared<std::atomic<bool>>(true);
    const auto call = [=, speaker = throughDevice ? DeviceSpeaker : camera.GetChannelNo(), hangUps = m_hangUps] {
        for (const auto& [user, hangUp] : hangUps) { // who has not hung up hears this talk, too
            // Another log-in gets only the rest of its five seconds: a hang-up begun 3 s ago
            // delays this talk by 2 s at most.
            if (user == userId) // a device has one voice link
                hangUp.End.wait();
            else
                hangUp.End.wait_until(hangUp.Begin + LongestHangUp);
        }
        const int link = TALV_AddDVR_V30(userId, speaker);
        KeepDeviceError(link != -1);
        if (link == -1 || *isWanted)
            return link;
        TALV_DelDVR_V30(link);
        return -1;
    };
    const QString text = tr("Starting the voice talk...");
    const int link = WaitForDevice(call, text);
    // GiveUpWaiting has closed the audio already, and m_isWanted may belong to a newer Start by
    // now, so neither is touched here.
    if (!*isWanted) {
        if (link != -1) // given up between its answer and here
            WaitForDevice([link] { return TALV_DelDVR_V30(link); }, text);
        Rivet::Error::SetLastError({});
        return false;
    }
    m_isWanted.reset();
    if (link == -1) {
        TALV_ClientAudioStop();
        return false;
    }
    m_talk = Talk{&camera, camera.GetCameraStruct(), throughDevice, userId, link};
    m_watch.start(WatchInterval);
    emit SignalChanged(m_talk->Record, throughDevice, true);
    return true;
}

// Its device may answer much later, or never. The microphone doesn't stay open for it.
void CVoiceTalk::GiveUpWaiting()
{
    if (const auto isWanted = std::exchange(m_isWanted, nullptr)) {
        *isWanted = false;
        TALV_ClientAudioStop();
    }
}

void CVoiceTalk::Stop()
{
    GiveUpWaiting();
    const std::optional<Talk> talk = std::exchange(m_talk, std::nullopt);
    if (!talk)
        return;
    m_watch.stop();
    // It fails when the link has gone with its session.
    std::erase_if(m_hangUps, [](const auto& last) { return IsDone(last.second.End); });
    // Start waited for this log-in's earlier hang-up without a limit, so no running one is
    // replaced here.
    HangUp& hangUp = m_hangUps[talk->UserID];
    hangUp = {std::async(std::launch::async, [link = talk->Link] { TALV_DelDVR_V30(link); }),
        std::chrono::steady_clock::now()};
    hangUp.End.wait_for(HangUpPatience);
    TALV_ClientAudioStop();
    emit SignalChanged(talk->Record, talk->IsThroughDevice, false);
}

bool CVoiceTalk::IsWith(const sentrel::ICamera* camera) const
{
    return m_talk && camera && m_talk->Record.CameraID == camera->GetID();
}

void CVoiceTalk::StopIfAway()
{
    const sentrel::ICamera& camera = *m_talk->Camera;
    // Another user id means that the device has logged in anew or out, and the link belonged to
    // the old session.
    if (camera.GetUserID() != m_talk->UserID || (!m_talk->IsThroughDevice && !camera.IsChannelOnline()))
        Stop();
}

} // namespace Modexa
