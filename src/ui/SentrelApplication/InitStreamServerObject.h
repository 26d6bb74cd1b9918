#pragma once

#include <QSharedMemory>

namespace Sentrel {

// Starts the stream server, a process of its own, and ends it. Both sides talk through a piece of shared memory.
class CInitStreamServerObject {
public:
    bool Init();
    void Uninit();

    int GetPort() const { return m_port; } // 0: it doesn't run

private:
    bool CreateMemory();
    QByteArray ReadText();
    void WriteText(const QByteArray& text);

    QSharedMemory m_memory;
    int m_port = 0;
};

} // namespace Sentrel
