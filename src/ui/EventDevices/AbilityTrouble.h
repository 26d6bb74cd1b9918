#pragma once

#include "platform/modexa/Client.h"
#include "ui/EventFlow/DeviceReading.h"

constexpr int AbilityChannel = 1; // whose document also tells about the device as a whole

// Inputs and exceptions can be set without the device's capability documents. The operator still learns of a document
// that the device has, but did not hand over.
class CAbilityTrouble {
public:
    // Worker, right after a fetch. False when that is worth another try.
    bool Note(bool isFetched)
    {
        if (isFetched || WasUnsupported())
            return true;
        m_reason = Modexa::Controller().GetErrorInfo();
        return false;
    }

    void Tell(const QString& itemName, QWidget* page)
    {
        if (!m_reason.isEmpty())
            Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(itemName + ": " + m_reason, page);
        Forget();
    }

    void Forget() { m_reason.clear(); }

private:
    QString m_reason;
};
