#include "ui/AlarmPanel/LossWatch.h"

#include "platform/common/SessionWorker.h"
#include "platform/modexa/Client.h"
#include "ui/Base/Users.h"
#include "ui/SharedLists/DeviceManager.h"

#include <bit>

using Modexa::Controller;
using sentrel::IAbstractDevice;
using SentrelGUIToolkit::NoticeKind;

static constexpr std::chrono::seconds LookInterval(5);
// 20 s: a device that only restarts isn't told. One that was away for 15 s is found by the client's second try.
static constexpr int LooksUntilTold = 5;
// What is lost with others may be noticed a look later. What comes back with them is found only when the client next
// tries to log it in.
static constexpr int LooksOfAlsoLost = LooksUntilTold - 1;
static constexpr int LooksOfAlsoBack = 1;
// A line that is away for 8 of each 20 seconds loses many alarms, and never stays away for long. Each loss is seen,
// since the client tries again only after 10 s.
static constexpr int LooksOfTwoMinutes = std::chrono::minutes(2) / LookInterval;
static constexpr int LossesUntilTold = 3;
static constexpr int WholeDevice = -1;

struct CLossWatch::Finding {
    Key Thing;
    std::string Name;
    int Looks;
};

struct CLossWatch::Findings {
    bool IsForNewUser = false;
    std::vector<Finding> Lost; // and not told
    std::vector<Finding> Back; // after a loss that was told
};

// The text has a place for the names.
static void Tell(const QString& text, const QStringList& names, NoticeKind kind)
{
    constexpr qsizetype NamesInLine = 10; // else the tip in the list of events would be wider than the screen
    QStringList lines;
    for (qsizetype first = 0; first < names.size(); first += NamesInLine)
        lines.append(names.mid(first, NamesInLine).join(u", "));
    if (!names.isEmpty())
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text.arg(lines.join(u",\n")), nullptr, kind);
}

CLossWatch::CLossWatch(QObject* parent)
    : QObject(parent)
    , m_timer(this)
{
    m_timer.setInterval(LookInterval);
    m_timer.callOnTimeout(this, [this] { Look(false); });
}

void CLossWatch::TellAnew()
{
    QStringList offGuard;
    std::vector<IAbstractDevice*> devices;
    CDeviceManager::Instance()->GetAllDevices(devices);
    for (const IAbstractDevice* device : devices) {
        if (!device->IsGuard())
            offGuard.append(QString::fromStdString(device->GetName()));
    }
    Tell(tr("Off guard in \"Device Setalarm\", no alarms from: %1"), offGuard, NoticeKind::Failure);

    for (auto& [key, loss] : m_losses)
        loss.IsTold = false;
    Look(true);
    m_timer.start();
}

void CLossWatch::Look(bool isForNewUser)
{
    Findings findings{.IsForNewUser = isForNewUser};
    std::vector<IAbstractDevice*> devices;
    CDeviceManager::Instance()->GetAllDevices(devices);
    for (const IAbstractDevice* device : devices)
        LookAt(*device, findings);
    if (!Sentrel::SignedInUser())
        return;
    QStringList lost, back;
    for (const Finding& finding : TakeDue(findings.Lost, LooksOfAlsoLost)) {
        m_losses[finding.Thing].IsTold = true;
        lost.append(QString::fromStdString(finding.Name));
    }
    for (const Finding& finding : TakeDue(findings.Back, LooksOfAlsoBack)) {
        m_losses.erase(finding.Thing);
        back.append(QString::fromStdString(finding.Name));
    }
    Tell(tr("Offline, no alarms from: %1"), lost, NoticeKind::Failure);
    Tell(tr("Online again: %1"), back, NoticeKind::Success);
}

// Nothing, until one of them has to be told. Then the others are told with it.
std::vector<CLossWatch::Finding> CLossWatch::TakeDue(std::vector<Finding>& findings, int fewestLooks)
{
    if (std::ranges::none_of(findings, [](const Finding& finding) { return finding.Looks >= LooksUntilTold; }))
        return {};
    std::erase_if(findings, [fewestLooks](const Finding& finding) { return finding.Looks < fewestLooks; });
    return std::move(findings);
}

// What belongs to a lost device has gone with it, and counts as it did before.
void CLossWatch::LookAt(const IAbstractDevice& device, Findings& findings)
{
    const bool isAway = device.GetUserID() == -1;
    sentrel::CSessionWorker::Failure failure;
    device.GetLoginFailure(failure.kind, failure.code);
    if (isAway && failure.code == 0)
        return; // logged out, or not logged in yet
    const bool isToldAlready = failure.IsRefusal() && !findings.IsForNewUser; // by CAlarmChannelWatch, as it happened
    Note({device.GetDeviceCategory(), device.GetID(), WholeDevice}, device, isAway, isToldAlready, findings);
    if (isAway)
        return;
    LookAtCameras(device, findings);
    for (const auto& subsystems : {device.GetEncodeSubsystems(), device.GetDecodeSubsystems()}) {
        for (const IAbstractDevice* subsystem : subsystems)
            LookAt(*subsystem, findings);
    }
}

// Those of the groups: a recorder may have channels to which no camera was ever connected.
void CLossWatch::LookAtCameras(const IAbstractDevice& device, Findings& findings)
{
    for (const sentrel::IAbstractChannel* channel : device.GetChannels()) {
        const Key key(device.GetDeviceCategory(), device.GetID(), channel->GetChannelID());
        const bool isAway = !channel->IsChannelOnline();
        if (!isAway && !m_losses.contains(key))
            continue;
        if (const sentrel::ICamera* camera = Controller().GetServices().GroupManager->GetICameraByChannel(
                channel->GetChannelID(), channel->GetPID()))
            Note(key, *camera, isAway, false, findings);
    }
}

static int CountLosses(std::uint32_t looks)
{
    constexpr std::uint32_t TwoMinutes = (1U << LooksOfTwoMinutes) - 1;
    return std::popcount(looks & ~(looks >> 1) & TwoMinutes);
}

template <class Named>
void CLossWatch::Note(const Key& key, const Named& thing, bool isAway, bool isToldAlready, Findings& findings)
{
    if (!isAway && !m_losses.contains(key))
        return;
    Loss& loss = m_losses[key];
    loss.Looks = loss.Looks << 1 | std::uint32_t(isAway);
    loss.ComesAndGoes |= CountLosses(loss.Looks) >= LossesUntilTold;
    const int looks = isAway ? std::countr_one(loss.Looks) : std::countr_zero(loss.Looks); // that have found it so
    if (isAway) {
        if (loss.ComesAndGoes && looks == LooksOfTwoMinutes)
            loss.IsTold = false; // by now it may be away for good
        if (!loss.IsTold && !isToldAlready)
            findings.Lost.push_back({key, thing.GetName(), loss.ComesAndGoes ? LooksUntilTold : looks});
    } else if (loss.ComesAndGoes ? looks >= LooksOfTwoMinutes : loss.IsTold) {
        findings.Back.push_back({key, thing.GetName(), looks});
    } else if (looks >= LooksOfTwoMinutes) {
        m_losses.erase(key);
    }
}
