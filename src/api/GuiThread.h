#pragma once

#include <QCoreApplication>
#include <QThread>

#include <source_location>

namespace sentrel {

// Before the application object and after it there is no other thread to tell from this one.
inline bool IsGuiThread()
{
    const QCoreApplication* application = QCoreApplication::instance();
    return !application || QThread::currentThread() == application->thread();
}

// First line of what only the GUI thread may call. In every build it ends the program and names the place: going on
// would damage models and widgets without a trace.
inline void AssertGuiThread(std::source_location place = std::source_location::current())
{
    if (!IsGuiThread())
        qFatal("%s:%u: %s belongs to the GUI thread", place.file_name(), place.line(), place.function_name());
}

} // namespace sentrel
