/*
 * Loads the devices of the site file, keeps track of who is logged in to them, and sends
 * exceptions and messages to the client. Open starts the event threads before it loads the
 * devices; Reload exchanges the devices but keeps the threads. The finders, the session methods
 * and TakeFailure work on shared maps and lists without locking, so their caller must hold the
 * mutex. Client callbacks are posted as jobs to the event thread that Load chose for the device,
 * which lets them run after the caller has released the lock.
 */
#include "platform/talviksdk/site/Site.h"

#include "platform/talviksdk/site/Alarms.h"
#include "platform/talviksdk/site/Control.h"
#include "platform/talviksdk/site/SiteFile.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>

#include <algorithm>

namespace site {

Site::Site() = default;

Site::~Site()
{
    Close();
}

Site& Site::Get()
{
    static Site site;
    return site;
}

// The folder beside the executable holds what is shipped.
static QString ShippedFolder()
{
    return QCoreApplication::applicationDirPath() + "/site";
}

// The new devices are built in a local list without the lock and swapped in at the end. "error"
// must be empty on entry, because any text in it counts as a failure. When neither folder has a
// site file, loading succeeds with no devices.
bool Site::Load(QString* error)
{
    const QString ownFolder = m_home + "/site";
    QString path = ownFolder + "/site.xml";
    if (!QFile::exists(path))
        path = ShippedFolder() + "/site.xml";
    SiteFile file;
    if (QFile::exists(path))
        file = SiteFile::Read(path, error);
    if (!error->isEmpty())
        return false;

    std::vector<std::shared_ptr<Device>> loaded;
    const auto add = [&](Description description) {
        description.abilityFolders = QStringList{ownFolder + "/ability", ShippedFolder() + "/ability"};
        const QString stateFolder = ownFolder + "/state/" + QString::fromStdString(description.serial);
        loaded.push_back(std::make_shared<Device>(std::move(description), stateFolder));
        // The size is taken after the push, so with two threads the devices get 1, 0, 1, 0 in
        // turn. A board can therefore be on another thread than its server.
        loaded.back()->eventThread = loaded.size() % m_eventThreads.size();
    };
    for (const Description& description : file.devices) {
        add(description);
        for (const Description& board : description.boards)
            add(board);
    }

    const std::lock_guard lock(mutex);
    // Sessions hold the old Device objects. Ending them here leaves nobody logged in to a device
    // that is no longer in the list.
    while (!sessions.empty())
        EndSession(sessions.begin()->first, true);
    devices = std::move(loaded);
    addressServer = file.addressServer;
    isOpen = true;
    for (const auto& device : devices)
        ScheduleAlarms(device);
    return true;
}

bool Site::Open(const QString& home)
{
    Close();
    m_home = home;
    for (auto& thread : m_eventThreads)
        thread = std::make_unique<EventThread>();
    QString error;
    if (!Load(&error)) {
        qCritical("The site file cannot be read: %s", qUtf8Printable(error));
        Close();
        return false;
    }
    m_control = std::make_unique<Control>(home + "/site");
    // A program that ends without closing the site would wait for ever: Qt's threads don't outlive the application.
    qAddPostRoutine([] { Get().Close(); });
    return true;
}

// Open, the destructor and the post routine all come here, so it must also work on a site that is
// already closed.
void Site::Close()
{
    m_control.reset();
    {
        const std::lock_guard lock(mutex);
        while (!sessions.empty())
            EndSession(sessions.begin()->first, false);
        devices.clear();
        failures.clear();
        microphoneUsers = 0;
        isOpen = false;
    }
    changed.notify_all();
    // A message job that is still running may want the mutex, so the threads are ended only after
    // it has been released.
    for (auto& thread : m_eventThreads)
        thread.reset();
}

bool Site::Reload(QString* error)
{
    return Load(error);
}

std::shared_ptr<Device> Site::FindDevice(const std::string& name) const
{
    const auto found =
        std::find_if(devices.begin(), devices.end(), [&](const auto& device) { return device->What().name == name; });
    return found == devices.end() ? nullptr : *found;
}

// A server and its boards share address and port, and only the board number tells them apart; 0 is
// the server. The address comes from GetNetwork(), while WithBoards compares those of the
// descriptions.
std::shared_ptr<Device> Site::FindDevice(const std::string& address, int port, int board) const
{
    const auto found = std::find_if(devices.begin(), devices.end(), [&](const auto& device) {
        const Network& network = device->GetNetwork();
        return network.address == address && network.port == port && device->What().board == board;
    });
    return found == devices.end() ? nullptr : *found;
}

std::shared_ptr<Device> Site::FindNamedDevice(const std::string& nameOrSerial) const
{
    const auto found = std::find_if(devices.begin(), devices.end(), [&](const auto& device) {
        const Description& what = device->What();
        return what.board == 0 && (what.name == nameOrSerial || what.serial == nameOrSerial);
    });
    return found == devices.end() ? nullptr : *found;
}

std::vector<std::shared_ptr<Device>> Site::SelectDevices(const std::string& name) const
{
    if (name == "*")
        return devices;
    const std::shared_ptr<Device> wanted = FindDevice(name);
    return wanted ? WithBoards(wanted) : std::vector<std::shared_ptr<Device>>();
}

// Given a board, this selects that board alone. The order is that of "devices", where Load puts
// the boards right behind their server.
std::vector<std::shared_ptr<Device>> Site::WithBoards(const std::shared_ptr<Device>& server) const
{
    const Description& what = server->What();
    std::vector<std::shared_ptr<Device>> selected;
    std::copy_if(devices.begin(), devices.end(), std::back_inserter(selected), [&](const auto& device) {
        const Description& other = device->What();
        return device == server || (what.board == 0 && other.address == what.address && other.port == what.port);
    });
    return selected;
}

int Site::AddSession(const std::shared_ptr<Device>& device)
{
    sessions[nextId] = {device, false};
    return nextId++;
}

// An unknown or already ended id is ignored. The extracted node keeps the device alive until the
// exception is posted, even if the session was its last owner.
void Site::EndSession(int userId, bool told)
{
    const auto session = sessions.extract(userId);
    if (session.empty())
        return;
    std::erase_if(streams, [&](const auto& stream) { return stream.second.userId == userId; });
    std::erase_if(voiceLinks, [&](const auto& link) { return link.second.userId == userId; });
    std::erase_if(logFinds, [&](const auto& find) { return find.second.userId == userId; });
    if (told)
        PostException(*session.mapped().device, TALV_EXCEPTION_SESSION_ENDED, userId, 0);
    changed.notify_all();
}

void Site::EndSessions(const Device& device)
{
    // The ids are collected first, because EndSession removes entries from the map that this loop
    // walks through.
    std::vector<int> ended;
    for (const auto& [userId, session] : sessions) {
        if (session.device.get() == &device)
            ended.push_back(userId);
    }
    for (const int userId : ended)
        EndSession(userId, true);
    changed.notify_all();
}

// The first entry that matches and is due gives the code. A null device is matched by "*" only,
// and an entry with a key or channel doesn't match a call that has none. With after = 2 and times
// = 1, two matching calls go through, the third fails and later ones go through again.
int Site::TakeFailure(const Device* device, const std::string& function, const Subject& subject, bool item)
{
    for (Failure& failure : failures) {
        const bool met = failure.item == item
            && (failure.device == "*" || (device && failure.device == device->What().name))
            && (failure.function.empty() || failure.function == function)
            && (!failure.key || failure.key == subject.key) && (!failure.channel || failure.channel == subject.channel);
        if (!met || failure.times == 0)
            continue;
        // A call that is let through here still counts against the entries behind this one, which
        // may make it fail.
        if (failure.after > 0) {
            --failure.after;
            continue;
        }
        if (failure.times > 0)
            --failure.times;
        return failure.code;
    }
    return 0;
}

void Site::PostException(const Device& device, int type, int userId, int channel)
{
    ThreadOf(device).Post([this, type, userId, channel] { exceptionCallback.Call(type, userId, channel); });
}

int Site::SendMessage(const Device& device, int command, const QByteArray& message)
{
    int armed = 0;
    for (const auto& [id, session] : sessions) {
        if (session.device.get() != &device || !session.guard)
            continue;
        ++armed;
        // Each job has its own byte array, and data() detaches it from the others, so what one
        // callback writes there doesn't reach the next. The session is looked up again since it
        // may have ended or been disarmed while the job was waiting.
        ThreadOf(device).Post([this, userId = id, command, message = QByteArray(message)]() mutable {
            {
                const std::lock_guard lock(mutex);
                const auto found = sessions.find(userId);
                if (found == sessions.end() || !found->second.guard)
                    return;
            }
            TALV_ALARMER alarmer{};
            alarmer.userId = userId;
            messageCallback.Call(command, &alarmer, message.data(), unsigned(message.size()));
        });
    }
    return armed;
}

void Site::ScheduleAlarms(const std::shared_ptr<Device>& device)
{
    for (const Camera& camera : device->What().cameras) {
        if (!camera.alarm.empty() && camera.alarmEvery > 0)
            RepeatAlarm(device, {camera.alarm, {double(camera.number)}}, std::chrono::seconds(camera.alarmEvery), -1);
    }
}

} // namespace site
