#pragma once

#include "platform/talviksdk/site/Site.h"

namespace site {

// Of the calling thread.
int LastError();
void SetLastError(int code);

// The one door to the devices: every SDK function begins with a Call. It finds the log-in, waits when the device is
// slow, applies a failure on request, and holds the site's lock as long as it lives. At its end it writes the call log.
class Call {
public:
    // On a log-in.
    Call(const char* function, int userId, Subject subject = {});
    // On a device that nobody needs to be logged in to. "find" runs under the lock; null: the device cannot be reached.
    Call(const char* function, const std::function<std::shared_ptr<Device>(Site&)>& find);
    // On no device.
    explicit Call(const char* function);
    ~Call();

    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;

    // False when the call has already failed; the last error is then set.
    explicit operator bool() const { return m_code == 0; }
    bool Fail(int code);
    bool Check(int code) { return code == 0 || Fail(code); } // for functions that answer an error code

    // Lets others in while something long is done that needs nothing of the site but the device's description.
    void Unlock() { m_lock.unlock(); }
    void Quiet() { m_quiet = true; } // nothing for the call log
    // Stands at the end of the line in the call log.
    void AddNote(const std::string& note) { m_notes += note.empty() ? "" : " " + note; }

    Site& TheSite() { return m_site; }
    Device* operator->() const { return m_device.get(); }
    const std::shared_ptr<Device>& TheDevice() const { return m_device; }

private:
    void Answer(std::chrono::milliseconds patience);
    bool IsReachable() const;

    Site& m_site;
    std::unique_lock<std::mutex> m_lock;
    const char* m_function;
    const int m_userId = 0; // 0: no log-in needed
    const Subject m_subject;
    std::shared_ptr<Device> m_device;
    int m_code = 0;
    bool m_quiet = false;
    std::string m_notes;
};

} // namespace site
