#pragma once

#include <QString>

#include <future>
#include <latch>
#include <thread>

class QEventLoop;

namespace site {

// The local socket "control" in this folder, through which sitectl speaks to the site. Only the same user can open it.
// A client sends lines; each is answered with a line "ok <bytes>" or "error <bytes>" and that many bytes of text.
class Control {
public:
    explicit Control(const QString& folder);
    ~Control();

private:
    void Serve(std::promise<QEventLoop*> ready);

    const QString m_folder;
    QEventLoop* m_loop = nullptr; // lives on the thread's stack until it is told to quit
    std::latch m_quitting{1};
    std::thread m_thread;
};

} // namespace site
