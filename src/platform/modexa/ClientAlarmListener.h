#pragma once

#include "api/Alarm.h"

class CPublicClientController;

namespace Modexa {

// Hands every alarm of the alarm centre to the controller on the GUI thread.
class CClientAlarmListener final : public sentrel::IAlarmListener {
public:
    explicit CClientAlarmListener(CPublicClientController& controller);
    ~CClientAlarmListener();
    CClientAlarmListener(const CClientAlarmListener&) = delete;
    CClientAlarmListener& operator=(const CClientAlarmListener&) = delete;

    bool IsAlarmTypeFiltered(int) override { return false; }
    bool IsDeviceFiltered(sentrel::ID, const std::string&) override { return false; }
    bool IsCameraFiltered(sentrel::ID) override { return false; }
    bool IsAlarmInputFiltered(sentrel::ID) override { return false; }
    void OnAlarmStart(sentrel::IAlarm* alarm) override { HandOver(*alarm, true); }
    void OnAlarmStop(sentrel::IAlarm* alarm) override { HandOver(*alarm, false); }

private:
    void HandOver(const sentrel::IAlarm& alarm, bool start);

    CPublicClientController& m_controller;
};

} // namespace Modexa
