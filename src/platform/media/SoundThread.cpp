/*
 * Runs posted work in order on one thread, by queuing it to an object that lives there. The first
 * Post creates the thread and registers End for the application's end; if End gives up waiting,
 * the process exits without the remaining destructors.
 */
#include "platform/media/SoundThread.h"

#include "platform/rivet/Log.h"

#include <QCoreApplication>

#include <cstdio>
#include <cstdlib>
#include <memory>

namespace media {

static constexpr std::chrono::seconds Patience(2);

static std::unique_ptr<CSoundThread> s_running;

// They would take Qt Multimedia, and the thread's own object, away from under a thread that was left behind.
static void SkipLastDestructors(int status, void*)
{
    // Exit handlers run in reverse order, so this one comes before the destructors registered
    // earlier. _Exit need not flush, hence the fflush.
    std::fflush(nullptr);
    std::_Exit(status);
}

CSoundThread::CSoundThread()
    : m_owner(new QObject)
{
    m_owner->moveToThread(&m_thread);
    // QThread still carries out deferred deletions after this signal, so the owner dies on its own
    // thread.
    QObject::connect(&m_thread, &QThread::finished, m_owner, &QObject::deleteLater);
    m_thread.setObjectName("Sound");
    m_thread.start();
}

void CSoundThread::Post(Work work)
{
    if (!s_running) {
        s_running = std::make_unique<CSoundThread>();
        qAddPostRoutine([] {
            if (!End())
                on_exit(SkipLastDestructors, nullptr);
        });
    }
    QMetaObject::invokeMethod(
        s_running->m_owner, [owner = s_running->m_owner, work = std::move(work)] { work(*owner); });
}

bool CSoundThread::End()
{
    if (!s_running)
        return true;
    s_running->m_thread.quit();
    if (!s_running->m_thread.wait(QDeadlineTimer(Patience))) {
        RIVET_LOG(Error, "[Sound]", "The sound system does not answer.");
        return false;
    }
    s_running.reset();
    return true;
}

} // namespace media
