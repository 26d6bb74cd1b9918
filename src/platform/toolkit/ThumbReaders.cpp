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
    , m_hasEnded(std::make_shared<std::atomic<bool>>(false))
{
    m_pool->setMaxThreadCount(Readers);
}

// A thread that hangs in a read is left to the end of the process.
CThumbReaders::~CThumbReaders()
{
    m_pool->clear();
    *m_hasEnded = true;
    if (m_pool->waitForDone(int(ExitPatience.count())))
        delete m_pool;
}

void CThumbReaders::Read(const QString& path, const QSize& size, const Done& done)
{
    m_pool->start([=, this, hasEnded = m_hasEnded] {
        const auto isRead = std::make_shared<std::atomic<bool>>(false);
        QMetaObject::invokeMethod(
            this, [=, this] { LimitWait(isRead); }, Qt::QueuedConnection);
        const QDateTime fileTime = QFileInfo(path).lastModified();
        const QByteArray file = ReadPlainFile(path);
        while (*hasEnded) // nothing else is there any more
            ::pause();
        if (isRead->exchange(true))
            m_pool->reserveThread();
        const QImage picture = DecodePicture(file, size);
        QMetaObject::invokeMethod(
            this, [=] { done(picture, fileTime); }, Qt::QueuedConnection);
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
