#pragma once

#include "platform/findu/Findu.h"

#include <QEvent>

#include <memory>

// Carries a report of the discovery library to the GUI thread.
class CFinduEvent : public QEvent {
public:
    enum Kind : int { OnLine = 1, Changed = 2, OffLine = 3 };
    static constexpr Type EventType = QEvent::User;

    CFinduEvent(Kind kind, const OnlineDeviceInfo& device);
    // Null for a report of unknown kind. No text is read beyond its field.
    static std::unique_ptr<CFinduEvent> FromReport(const FoundDeviceStruct& report);

    Kind GetKind() const { return m_kind; }
    const OnlineDeviceInfo& GetDeviceInfo() const { return m_device; } // off line: the serial number only

private:
    const Kind m_kind;
    const OnlineDeviceInfo m_device;
};
