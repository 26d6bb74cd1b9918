/*
 * Turns the state of alarm channels and refused logins into notices for the operator. After the
 * first sign-in it observes the channels; each change requests an update, which compares the state
 * of all devices and subsystems with the set of refusals already told. Refused logins take a
 * second path, queued to this object's thread and then matched with the devices they concern.
 */
#include "ui/AlarmPanel/AlarmChannelWatch.h"

#include "api/ErrorCode.h"
#include "platform/common/SessionWorker.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/UserChanges.h"
#include "ui/Base/Users.h"
#include "ui/SharedLists/DeviceManager.h"

using sentrel::AlarmChannel;
using sentrel::CAlarmChannels;
using sentrel::IAbstractDevice;

static std::vector<IAbstractDevice*> GetDevicesAndSubsystems()
{
    std::vector<IAbstractDevice*> devices;
    CDeviceManager::Instance()->GetAllDevices(devices);
    // The loop runs over a copy, because appending to the list would invalidate its iterators.
    for (const IAbstractDevice* device : std::vector(devices)) {
        std::ranges::copy(device->GetEncodeSubsystems(), std::back_inserter(devices));
        std::ranges::copy(device->GetDecodeSubsystems(), std::back_inserter(devices));
    }
    return devices;
}

CAlarmChannelWatch::CAlarmChannelWatch()
    : m_update(*this, [this] { TellChanges(); })
{
    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, &CAlarmChannelWatch::Begin,
        Qt::SingleShotConnection);
}

CAlarmChannelWatch::~CAlarmChannelWatch()
{
    CAlarmChannels::Instance().RemoveObserver(this);
}

// Runs when somebody signs in for the first time. Devices have tried to log in before that, and some may have been
// refused.
void CAlarmChannelWatch::Begin()
{
    CAlarmChannels::Instance().AddObserver(this);
    std::vector<IAbstractDevice*> devices;
    CDeviceManager::Instance()->GetAllDevices(devices);
    for (const IAbstractDevice* device : devices) {
        sentrel::CSessionWorker::Failure failure;
        device->GetLoginFailure(failure.kind, failure.code);
        if (failure.IsRefusal())
            TellRefusal(*device, failure.kind, failure.code);
    }
}

void CAlarmChannelWatch::TellAnew()
{
    // With the set empty, refusals that still last are told once more.
    m_told.clear();
    m_update.Request();
}

void CAlarmChannelWatch::TellChanges()
{
    // Nothing is marked as told while nobody is signed in, so no refusal gets lost unseen.
    if (!Sentrel::SignedInUser())
        return;
    for (const IAbstractDevice* device : GetDevicesAndSubsystems()) {
        const AlarmChannel channel = CAlarmChannels::Instance().Get(device->GetUserID());
        const std::pair<int, int> key(device->GetDeviceCategory(), device->GetID());
        const QString name = QString::fromStdString(device->GetName());
        // insert() succeeds once per refusal, so further updates stay silent. When the channel
        // opens, erase() returns 1 and the good news is told; at the next update it returns 0.
        if (channel.State == AlarmChannel::Refused && m_told.insert(key).second) {
            Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
                tr("%1 refuses to send its alarms. None of them will be shown or logged.").arg(name) + u'\n'
                    + Modexa::Controller().GetErrorInfoByCode(sentrel::ErrorModule::DeviceSDK, channel.Error),
                nullptr);
        } else if (channel.State == AlarmChannel::Open && m_told.erase(key) > 0) {
            Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
                tr("%1 sends its alarms again.").arg(name), nullptr, SentrelGUIToolkit::NoticeKind::Success);
        } else if (channel.State == AlarmChannel::Closed) {
            // A closed channel is forgotten without a word. If it is refused after the next
            // connection, that is told anew.
            m_told.erase(key);
        }
    }
}

void CAlarmChannelWatch::OnLoginRefused(const sentrel::RefusedLogin& login)
{
    // The login is copied into the call, which runs later in this object's thread and is dropped
    // if the object is gone by then.
    QMetaObject::invokeMethod(this, [this, login] { TellRefusal(login); }, Qt::QueuedConnection);
}

void CAlarmChannelWatch::TellRefusal(const sentrel::RefusedLogin& login)
{
    for (const IAbstractDevice* device : GetDevicesAndSubsystems()) {
        int kind = 0, code = 0;
        device->GetLoginFailure(kind, code);
        // Several entries can share the login, and each of them is told. A code of 0 means that
        // the device has no failure any more when the queued call runs.
        const bool isMeant = device->GetLoginParam() == login.Param && device->GetBoardNo() == login.Board;
        if (isMeant && code != 0)
            TellRefusal(*device, kind, code);
    }
}

void CAlarmChannelWatch::TellRefusal(const IAbstractDevice& device, int kind, int code)
{
    const QString text = tr("%1 refuses the login. It stays offline, and none of its alarms will be shown or logged, "
                            "until you log it in again.");
    // The name is filled in before the error text is added, so a percent sign in that text is not
    // taken for a placeholder.
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text.arg(QString::fromStdString(device.GetName())) + u'\n'
            + Modexa::Controller().GetErrorInfoForOffLineByCode(kind, code),
        nullptr);
}
