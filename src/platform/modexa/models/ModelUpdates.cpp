#include "platform/modexa/models/ModelUpdates.h"

#include "platform/toolkit/Singleton.h"

#include <QCoreApplication>
#include <QEvent>

namespace Modexa {

void CModelUpdates::Post(QObject& receiver, std::function<void()> update)
{
    CModelUpdates* updates = SentrelGUIToolkit::CUiSingleton<CModelUpdates>::Instance();
    {
        const std::scoped_lock lock(updates->m_mutex);
        updates->m_waiting.push_back({&receiver, std::move(update)});
    }
    QCoreApplication::postEvent(updates, new QEvent(QEvent::User));
}

void CModelUpdates::customEvent(QEvent*)
{
    if (m_running)
        return;
    m_running = true;
    for (Update update; Take(update);) {
        if (update.Receiver)
            update.Run();
    }
    m_running = false;
}

bool CModelUpdates::Take(Update& update)
{
    const std::scoped_lock lock(m_mutex);
    if (m_waiting.empty())
        return false;
    update = std::move(m_waiting.front());
    m_waiting.pop_front();
    return true;
}

} // namespace Modexa
