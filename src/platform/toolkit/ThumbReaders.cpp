#include "platform/toolkit/ThumbReaders.h"

#include "platform/toolkit/PictureFile.h"

#include <QFileInfo>
#include <QThreadPool>
#include <QTimer>

#include <unistd.h>

namespace SentrelGUIToolkit {

static constexpr int Readers = 2;
static constexpr std::chrono::milliseconds LongRead(2000);
static constexpr std::chrono::milliseconds ExitPatience(500);

CThumbReaders::CThumbReaders()
    : m_pool(new QThreadPool)
    , m_end(std::make_shared<End>())
{
    m_pool->setMaxThreadCount(Readers);
}

// A thread that hangs in a read is left to the end of the process. One that has read already is waited for.
CThumbReaders::~CThumbReaders()
{
    m_pool->clear();
    {
        const std::lock_guard lock(m_end->Mutex);
        m_end->HasCome = true;
    }
    if (m_pool->waitForDone(int(ExitPatience.count())))
        delete m_pool;
}

void CThumbReaders::Read(const QString& path, const QSize& size, const Done& done)
{
    m_pool->start([=, this, end = m_end] {
        const auto isRead = std::make_shared<std::atomic<bool>>(false);
        {
            const std::shared_lock lock(end->Mutex);
            if (end->HasCome)
                return;
            QMetaObject::invokeMethod(this, [=, this] { LimitWait(isRead); }, Qt::QueuedConnection);
        }
        const QDateTime fileTime = QFileInfo(path).lastModified();
        const QByteArray file = ReadPlainFile(path);
        const std::shared_lock lock(end->Mutex);
        while (end->HasCome) // nothing else is there any more
            ::pause();
        if (isRead->exchange(true))
            m_pool->reserveThread();
        const QImage picture = DecodePicture(file, size);
        QMetaObject::invokeMethod(this, [=] { done(picture, fileTime); }, Qt::QueuedConnection);
    });
}

// Another thread takes the place of one that still reads then.
void CThumbReaders::LimitWait(const std::shared_ptr<std::atomic<bool>>& isRead)
{
    QTimer::singleShot(LongRead, this, [this, isRead] {
        if (!isRead->exchange(true))
            m_pool->releaseThread();
    });
}

} // namespace SentrelGUIToolkit
