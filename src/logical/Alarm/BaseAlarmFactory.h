#pragma once

#include "api/DeviceRecords.h"
#include "logical/Alarm/BaseAlarm.h"
#include "platform/rivet/MessageLoop.h"

#include <cstring>

namespace sentrel {

// Turns all messages into alarms, one at a time and in the order of their arrival.
class CAlarmWorkThread : public Rivet::CMessageLoopWorkThread { };

// Makes alarms of the messages of one command.
class CBaseAlarmFactory {
public:
    virtual ~CBaseAlarmFactory() = default;

    // On a thread of the device SDK, which must not be held up: copies the message for the alarm work thread.
    virtual void OnAlarmMessage(
        int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length) const = 0;

protected:
    // False, with a line in the log, when the message does not hold a record of this size.
    static bool IsWhole(int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length, unsigned size);
    // Runs it on the alarm work thread and pushes what it gives into the alarm centre.
    static void Post(std::function<AlarmList()> produce);
};

enum class MessageLength { AtLeast, Exactly }; // that of its record

template <class Record, AlarmList (*Produce)(const Record&, int userID), MessageLength Length>
class CAlarmFactoryOf final : public CBaseAlarmFactory {
public:
    void OnAlarmMessage(int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length) const override
    {
        if (!IsWhole(command, alarmer, buffer, length, sizeof(Record))
            || (Length == MessageLength::Exactly && length != sizeof(Record)))
            return;
        Record record;
        std::memcpy(&record, buffer, sizeof(record));
        Post([record, userID = alarmer->userId] { return Produce(record, userID); });
    }
};

} // namespace sentrel
