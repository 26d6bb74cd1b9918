#include "ui/SentrelApplication/TerminationSignal.h"

#include <sys/eventfd.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>

namespace Sentrel {

static std::atomic<int> s_event = -1;
static std::atomic<bool> s_isReceived = false;

// Interrupts any thread at any place: next to nothing may be called here.
static void Handle(int)
{
    const int error = errno;
    s_isReceived = true;
    eventfd_write(s_event, 1);
    errno = error;
}

CTerminationSignal::CTerminationSignal()
    : m_notifier(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK), QSocketNotifier::Read)
{
    s_event = int(m_notifier.socket());
    s_isReceived = false;
    connect(&m_notifier, &QSocketNotifier::activated, this, [this] {
        eventfd_t count = 0;
        eventfd_read(s_event, &count);
        emit SignalReceived();
    });
    std::signal(SIGTERM, Handle);
    // The end of a session sends this one right behind the other. Who started the client may have switched it off.
    if (std::signal(SIGHUP, Handle) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

CTerminationSignal::~CTerminationSignal()
{
    m_notifier.setEnabled(false);
    close(s_event.exchange(-1));
}

void CTerminationSignal::Receive()
{
    Handle(SIGTERM);
}

bool CTerminationSignal::IsReceived() const
{
    return s_isReceived;
}

} // namespace Sentrel
