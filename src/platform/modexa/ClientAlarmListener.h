#pragma once

#include "platform/modexa/ClientAlarmEventPool.h"

#include <deque>
#include <mutex>
#include <optional>

class CPublicClientController;

namespace Modexa {

// Hands every alarm of the alarm centre to the controller on the GUI thread, in order. A storm goes in slices,
// between which the windows paint and answer.
class CClientAlarmListener final : public QObject, public sentrel::IAlarmListener {
public:
    explicit CClientAlarmListener(CPublicClientController& controller);
    ~CClientAlarmListener() override;

    bool IsAlarmTypeFiltered(int) override { return false; }
    bool IsDeviceFiltered(sentrel::ID, const std::string&) override { return false; }
    bool IsCameraFiltered(sentrel::ID) override { return false; }
    bool IsAlarmInputFiltered(sentrel::ID) override { return false; }
    void OnAlarmStart(sentrel::IAlarm* alarm) override { HandOver(*alarm, true); }
    void OnAlarmStop(sentrel::IAlarm* alarm) override { HandOver(*alarm, false); }

private:
    void HandOver(const sentrel::IAlarm& alarm, bool start);
    void PostSlice();
    void DeliverSlice();
    std::optional<ClientAlarmValues> TakeNext();

    CPublicClientController& m_controller;
    std::mutex m_mutex;
    std::deque<ClientAlarmValues> m_waiting;
    bool m_isSlicePosted = false;
};

} // namespace Modexa
