#pragma once

#include "platform/modexa/models/ModelUpdates.h"

#include <atomic>
#include <memory>

namespace Modexa {

// One update for all requests that came since it last began. Any thread may ask.
class CQueuedUpdate {
public:
    CQueuedUpdate(QObject& receiver, std::function<void()> update)
        : m_receiver(receiver)
        , m_update(std::move(update))
    {
    }

    void Request()
    {
        if (m_pending->exchange(true))
            return;
        CModelUpdates::Post(m_receiver, [pending = m_pending, update = m_update] {
            *pending = false;
            update();
        });
    }

private:
    QObject& m_receiver;
    const std::function<void()> m_update;
    const std::shared_ptr<std::atomic<bool>> m_pending = std::make_shared<std::atomic<bool>>(false);
};

} // namespace Modexa
