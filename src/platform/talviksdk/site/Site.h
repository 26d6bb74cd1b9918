#pragma once

#include "platform/talviksdk/site/CallLog.h"
#include "platform/talviksdk/site/Device.h"
#include "platform/talviksdk/site/EventThread.h"
#include "platform/talviksdk/TalvikVolume.h"

#include <memory>
#include <optional>

namespace site {

class Control;
class Scene;

struct Session {
    std::shared_ptr<Device> device;
    bool guard = false;
};

// The camera whose pictures a channel has.
struct ChannelSource {
    std::shared_ptr<Device> device; // the camera's
    const Camera* camera = nullptr; // null: the channel has none
};

struct Stream {
    int userId = -1;
    int channel = 0;
    bool sub = false;
    std::string key;
    ChannelSource source;
    std::shared_ptr<Scene> scene;
};

struct VoiceLink {
    int userId = -1;
    int channel = 0;
};

struct VolumeStream {
    int userId = -1;
    int channel = 0;
    std::shared_ptr<Callback<TALV_REMOTE_CALLBACK>> callback;
};

struct LogFind {
    int userId = -1;
    std::vector<LogEntry> entries; // still to be given, from the back
    bool isReady = false;
};

// A failure on request. What is not set matches every call.
struct Failure {
    std::string device; // "*" for all
    int code = 0;
    std::string function;
    std::optional<std::int64_t> key; // command or type
    std::optional<int> channel;
    int times = -1; // that it still happens; -1 for ever
    int after = 0; // calls that still go through
    bool item = false; // an item of a batch call fails, not the call
};

// What a call is about, for the call log and the failures on request.
struct Subject {
    std::optional<std::int64_t> key; // command or type
    std::optional<int> channel;
    std::optional<unsigned> size;
};

// The devices, and who is logged in to them. Its lock is never held while a device is slow, a picture is painted or the
// client is called back.
class Site {
public:
    static Site& Get();
    ~Site();

    bool Open(const QString& home);
    void Close();
    // Reads the site file again. A broken one changes nothing and is told in "error".
    bool Reload(QString* error);

    // From here on all under the lock.
    std::shared_ptr<Device> FindDevice(const std::string& name) const;
    std::shared_ptr<Device> FindDevice(const std::string& address, int port, int board) const;
    std::shared_ptr<Device> FindNamedDevice(const std::string& nameOrSerial) const; // as the address server knows it
    // The device, or all for "*", each followed by its boards.
    std::vector<std::shared_ptr<Device>> SelectDevices(const std::string& name) const;
    std::vector<std::shared_ptr<Device>> WithBoards(const std::shared_ptr<Device>& server) const;

    int AddSession(const std::shared_ptr<Device>& device);
    // Ends it with all that belongs to it. "Told" sends the exception.
    void EndSession(int userId, bool told);
    void EndSessions(const Device& device);
    // The code of a failure on request that this call meets, else 0.
    int TakeFailure(const Device* device, const std::string& function, const Subject& subject, bool item);
    void PostException(const Device& device, int type, int userId, int channel);

    // Sends a message to every armed log-in and tells how many there are.
    int SendMessage(const Device& device, int command, const QByteArray& message);
    // Starts what a device does by itself.
    void ScheduleAlarms(const std::shared_ptr<Device>& device);
    EventThread& ThreadOf(const Device& device) { return *m_eventThreads.at(device.eventThread); }

    std::mutex mutex;
    std::condition_variable changed; // a session has ended or a device is away

    bool isOpen = false;
    std::string addressServer;
    std::vector<std::shared_ptr<Device>> devices;
    std::map<int, Session> sessions;
    std::map<int, Stream> streams;
    std::map<int, VoiceLink> voiceLinks;
    std::map<int, VolumeStream> volumeStreams; // until they are stopped, also when their session has ended
    std::map<int, LogFind> logFinds;
    std::vector<Failure> failures;
    int microphoneUsers = 0;
    std::chrono::milliseconds connectTime{3000};
    int nextId = 1; // of log-ins, streams, links and finds; never given twice

    // These have locks of their own.
    CallLog calls;
    Callback<TALV_EXCEPTION_CALLBACK> exceptionCallback;
    Callback<TALV_MESSAGE_CALLBACK> messageCallback;

private:
    Site();
    bool Load(QString* error);

    QString m_home;
    std::array<std::unique_ptr<EventThread>, 2> m_eventThreads;
    std::unique_ptr<Control> m_control;
};

// The log-in that a voice link or a find belongs to, -1 when it has ended. Takes the lock.
template <class Handles> int FindUser(Handles Site::* handles, int handle)
{
    Site& site = Site::Get();
    const std::lock_guard lock(site.mutex);
    const auto found = (site.*handles).find(handle);
    return found == (site.*handles).end() ? -1 : found->second.userId;
}

} // namespace site
