#pragma once

#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventFlow/EventItem.h"

// Adds the live video to an event of cameras whose areas are drawn over it.
template <class Event> class CAreaEventConfig : public Event {
public:
    void StartPreview() final { m_video->StartPreview(this->GetCamera()); }
    void StopPreview() final { m_video->StopPreview(); }

protected:
    using Event::Event;

    bool IsPal() const { return m_isPal; } // the shown camera's picture
    void ShowVideoStandard() { m_video->SetVideoStandard(m_isPal); } // before the areas

    CEventPlayWindow* m_video = nullptr; // of the form

private:
    bool ReadAbility(const EventConfigTarget& target) final
    {
        if (!Event::ReadAbility(target))
            return false;
        const std::optional<bool> isPal = CEventPlayWindow::ReadIsPal(target.userId);
        m_isPal = isPal.value_or(true);
        return isPal.has_value();
    }

    bool m_isPal = true;
};
