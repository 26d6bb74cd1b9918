#include "ui/SentrelApplication/InitStreamServerObject.h"

#include "api/StreamServerMemory.h"
#include "platform/rivet/Log.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QElapsedTimer>
#include <QLockFile>
#include <QProcess>
#include <QThread>

#include <cstring>

using namespace StreamServerMemory;

namespace Sentrel {

namespace {

constexpr const char* LogName = "[StreamServer]";
constexpr int LongestWait = 5000;

QString NameOfMemory()
{
    const QByteArray home = qgetenv("SENTREL_HOME");
    const QString name = "Sentrel-shared";
    return home.isEmpty() ? name
                          : name + '-' + QCryptographicHash::hash(home, QCryptographicHash::Sha1).toHex().first(12);
}

// Events go on, so that the window on the screen is drawn.
bool WaitFor(const std::function<bool()>& isDone)
{
    QElapsedTimer timer;
    timer.start();
    while (!isDone()) {
        if (timer.hasExpired(LongestWait))
            return false;
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
        QThread::msleep(5);
    }
    return true;
}

} // namespace

bool CInitStreamServerObject::Init()
{
    if (m_port != 0)
        return true;
    m_memory.setKey(NameOfMemory());
    if (!CreateMemory()) {
        RIVET_LOG(Error, LogName, "No shared memory: %s", qPrintable(m_memory.errorString()));
        return false;
    }
    const QString program = QCoreApplication::applicationDirPath() + "/quellbox";
    const QStringList arguments{m_memory.key(), QString::number(QCoreApplication::applicationPid())};
    if (!QProcess::startDetached(program, arguments)) {
        RIVET_LOG(Error, LogName, "%s does not start", qPrintable(program));
        m_memory.detach();
        return false;
    }
    if (!WaitFor([this] { return ReadText() == ReadyText; })) {
        RIVET_LOG(Error, LogName, "%s does not answer", qPrintable(program));
        WriteText(ExitText);
        m_memory.detach();
        return false;
    }
    m_memory.lock();
    std::memcpy(&m_port, m_memory.constData(), sizeof m_port);
    m_memory.unlock();
    return true;
}

void CInitStreamServerObject::Uninit()
{
    if (std::exchange(m_port, 0) == 0)
        return;
    WriteText(ExitText);
    m_memory.detach();
}

// Memory that is there already belongs to a server whose client has crashed, or to nobody.
bool CInitStreamServerObject::CreateMemory()
{
    QLockFile oldServer(m_memory.nativeKey() + LockEnding);
    oldServer.setStaleLockTime(0);
    return WaitFor([&] {
        if ((oldServer.isLocked() || oldServer.tryLock()) && m_memory.create(Size)) {
            m_memory.lock();
            std::memset(m_memory.data(), 0, Size);
            m_memory.unlock();
            return true;
        }
        if (m_memory.attach()) {
            WriteText(ExitText);
            m_memory.detach();
        }
        return false;
    });
}

QByteArray CInitStreamServerObject::ReadText()
{
    m_memory.lock();
    const auto* text = static_cast<const char*>(m_memory.constData()) + TextPlace;
    const QByteArray copy(text, qsizetype(qstrnlen(text, Size - TextPlace)));
    m_memory.unlock();
    return copy;
}

void CInitStreamServerObject::WriteText(const QByteArray& text)
{
    m_memory.lock();
    std::memcpy(static_cast<char*>(m_memory.data()) + TextPlace, text.constData(), std::size_t(text.size()) + 1);
    m_memory.unlock();
}

} // namespace Sentrel
