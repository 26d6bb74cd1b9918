/*
 * Carries an SDK call from its start to its line in the call log. Each constructor takes the
 * site's lock first; those with a device then wait in Answer, which gives the lock up while it
 * waits, and look for a failure on request. Fail keeps the code for the log line and also in the
 * calling thread's last error, which a successful call leaves as it was.
 */
#include "platform/talviksdk/site/Call.h"

namespace site {

static thread_local int lastError = 0;

int LastError()
{
    return lastError;
}

void SetLastError(int code)
{
    lastError = code;
}

Call::Call(const char* function, int userId, Subject subject)
    : m_site(Site::Get())
    , m_lock(m_site.mutex)
    , m_function(function)
    , m_userId(userId)
    , m_subject(std::move(subject))
{
    const auto session = m_site.sessions.find(userId);
    if (session == m_site.sessions.end()) {
        Fail(TALV_ERROR_NOT_LOGGED_IN);
        return;
    }
    m_device = session->second.device;
    Answer(std::chrono::hours(1));
}

Call::Call(const char* function, const std::function<std::shared_ptr<Device>(Site&)>& find)
    : m_site(Site::Get())
    , m_lock(m_site.mutex)
    , m_function(function)
    , m_device(find(m_site))
{
    if (m_device)
        Answer(m_site.connectTime);
    else
        Fail(TALV_ERROR_UNREACHABLE);
}

Call::Call(const char* function)
    : m_site(Site::Get())
    , m_lock(m_site.mutex)
    , m_function(function)
{
    if (m_site.isOpen)
        Check(m_site.TakeFailure(nullptr, m_function, m_subject, false));
    else
        Fail(TALV_ERROR_UNREACHABLE);
}

bool Call::IsReachable() const
{
    return m_site.isOpen && m_device->IsOnline() && (m_userId == 0 || m_site.sessions.count(m_userId));
}

// Patience bounds each wait on its own. With a patience of 2000 ms, a slowness of 3000 ms waits
// 2000 ms and then fails as unreachable.
void Call::Answer(std::chrono::milliseconds patience)
{
    ++m_device->waitingCalls;
    m_site.changed.wait_for(m_lock, patience, [this] { return !m_site.isOpen || !m_device->silent; });
    // Copied, because another thread can change it while the wait below gives up the lock.
    const auto slowness = m_device->slowness;
    if (slowness.count() > 0)
        m_site.changed.wait_for(m_lock, std::min(slowness, patience), [this] { return !IsReachable(); });
    --m_device->waitingCalls;
    // Asked again after the waits: the device or the log-in may have gone meanwhile.
    if (!IsReachable() || slowness > patience)
        Fail(TALV_ERROR_UNREACHABLE);
    else
        Check(m_site.TakeFailure(m_device.get(), m_function, m_subject, false));
}

bool Call::Fail(int code)
{
    m_code = code;
    lastError = code;
    return false;
}

template <class Number> static std::string Column(const std::optional<Number>& value)
{
    return value ? " " + std::to_string(*value) : " -";
}

Call::~Call()
{
    if (m_quiet)
        return;
    std::string line = m_device ? m_device->What().name : "-";
    line += std::string(" ") + m_function + Column(m_subject.key) + Column(m_subject.channel) + Column(m_subject.size);
    line += m_code == 0 ? " ok" : " error " + std::to_string(m_code);
    m_site.calls.Add(line + m_notes);
}

} // namespace site
