#pragma once

#include <QDateTime>
#include <QImage>

#include <atomic>
#include <functional>
#include <memory>
#include <shared_mutex>

class QThreadPool;

namespace SentrelGUIToolkit {

// Reads pictures in the background. One that hangs, as on a network folder that is away, holds up neither the others
// nor the exit. GUI thread.
class CThumbReaders : public QObject {
public:
    // With the time of the file's last change. Called on the GUI thread.
    using Done = std::function<void(const QImage& picture, const QDateTime& fileTime)>;

    CThumbReaders();
    ~CThumbReaders() override;

    void Read(const QString& path, const QSize& size, const Done& done); // fitted into the size

private:
    struct End {
        std::shared_mutex Mutex; // held by all who use what the end takes away
        bool HasCome = false;
    };

    void LimitWait(const std::shared_ptr<std::atomic<bool>>& isRead);

    QThreadPool* const m_pool; // of its own: Qt paints with the global one
    const std::shared_ptr<End> m_end;
};

} // namespace SentrelGUIToolkit
