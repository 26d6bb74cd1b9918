/*
 * Checks raw device messages and carries the making of alarms over to the alarm work thread. A
 * message's alarms are made and pushed within one task, in list order.
 */
#include "logical/Alarm/BaseAlarmFactory.h"

#include "logical/Alarm/AlarmCenter.h"
#include "platform/rivet/Log.h"

namespace sentrel {

bool CBaseAlarmFactory::IsWhole(
    int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length, unsigned size)
{
    if (alarmer && buffer && length >= size)
        return true;
    RIVET_LOG(Error, "[Alarm]", "Dropped an incomplete message 0x%x of log-in %d: %u of %u bytes", unsigned(command),
        alarmer ? alarmer->userId : -1, buffer ? length : 0, size);
    return false;
}

void CBaseAlarmFactory::Post(std::function<AlarmList()> produce)
{
    Rivet::The<CAlarmWorkThread>().PostTask([produce = std::move(produce)] {
        for (auto& alarm : produce())
            Rivet::The<CAlarmCenter>().PushAlarm(std::move(alarm));
    });
}

} // namespace sentrel
