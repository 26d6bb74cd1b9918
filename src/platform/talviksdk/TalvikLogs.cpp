/*
 * Answers searches in the logs of the site's devices. Opening a find stores the matching entries
 * in Site::logFinds under a new number, asking for the next one takes them out one by one, and
 * closing erases the find. Both kinds of find share this table, so one close function serves both.
 */
#include "platform/talviksdk/TalvikLogs.h"

#include "platform/talviksdk/site/Call.h"

#include <QDateTime>
#include <QTimeZone>

using site::Call;
using site::Site;

// Reads the fields as UTC. Null or an impossible time, such as February 30 or hour 24, gives none.
static std::optional<std::int64_t> ToSeconds(const TALV_TIME* time)
{
    if (!time)
        return std::nullopt;
    const QDate date(time->year, time->month, time->day);
    const QTime clock(time->hour, time->minute, time->second);
    if (!date.isValid() || !clock.isValid())
        return std::nullopt;
    return QDateTime(date, clock, QTimeZone::utc()).toSecsSinceEpoch();
}

static TALV_TIME ToTime(std::int64_t seconds)
{
    const QDateTime time = QDateTime::fromSecsSinceEpoch(seconds).toUTC();
    const QDate date = time.date();
    return {date.year(), date.month(), date.day(), time.time().hour(), time.time().minute(), time.time().second()};
}

// Without a log the find is empty.
static int OpenFind(Call& call, int userId, site::DeviceLog* log, int mode, site::LogType type, const TALV_TIME* start,
    const TALV_TIME* stop)
{
    const auto begin = ToSeconds(start);
    const auto end = ToSeconds(stop);
    // Null or impossible times are refused like a start after the stop. Equal times pass.
    if (mode != TALV_FIND_BY_TIME || !begin || !end || *begin > *end) {
        call.Fail(TALV_ERROR_REFUSED);
        return -1;
    }
    // TALV_AddDVR_V30 takes its links from the same counter, so a find and a link get different
    // numbers.
    const int find = call.TheSite().nextId++;
    call.TheSite().logFinds[find] = {userId, log ? log->Find(type, *begin, *end) : std::vector<site::LogEntry>()};
    return find;
}

int TALV_FindDVRLog_V30(
    int userId, int mode, unsigned major, unsigned minor, const TALV_TIME* start, const TALV_TIME* stop, int flag)
{
    Call call("FindDVRLog_V30", userId, {.key = flag});
    // With another flag than 0 the find is valid but empty: it answers not ready once, then no
    // more.
    return call ? OpenFind(call, userId, flag == 0 ? &call->log : nullptr, mode, {major, minor}, start, stop) : -1;
}

int TALV_FindDVRLog_Matrix(int userId, int mode, unsigned major, unsigned minor,
    const TALV_MATRIX_LOG_CONDITION* condition, const TALV_TIME* start, const TALV_TIME* stop)
{
    Call call("FindDVRLog_Matrix", userId, {.channel = condition ? condition->board : -1});
    if (!call)
        return -1;
    std::shared_ptr<site::Device> owner;
    if (condition && (call->What().kind == site::Description::Cascade || call->What().board > 0)) {
        // A board is looked up at the address and port of the logged-in device; 254 becomes board
        // 0.
        const int board = condition->board == TALV_MATRIX_LOG_CONDITION::ServerItself ? 0 : condition->board;
        owner = call.TheSite().FindDevice(call->What().address, call->What().port, board);
    }
    if (!owner) {
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
        return -1;
    }
    return OpenFind(call, userId, &owner->log, mode, {major, minor}, start, stop);
}

// Cuts a longer text. The zeros behind a shorter one are there only because FindNext clears the
// record first.
template <std::size_t Size> static void Put(char (&field)[Size], const std::string& text)
{
    text.copy(field, Size);
}

template <class Record> static int FindNext(const char* function, int handle, Record* record)
{
    Call call(function, site::FindUser(&Site::logFinds, handle));
    if (!call)
        return site::LastError();
    const auto found = call.TheSite().logFinds.find(handle);
    if (!record || found == call.TheSite().logFinds.end()) {
        call.Fail(TALV_ERROR_REFUSED);
        // State and error code share the return value, so a caller has to compare with the states
        // first.
        return TALV_ERROR_REFUSED;
    }
    site::LogFind& find = found->second;
    call.Quiet(); // one find would push everything else out of the call log
    // The first request of each find is answered not ready, also when the find is empty; exchange
    // sets the flag for the second.
    if (!std::exchange(find.isReady, true))
        return TALV_FIND_NOT_READY;
    if (find.entries.empty())
        return TALV_FIND_NO_MORE;

    // Taken from the back, the entries come out in the reverse of the stored order. The reference
    // dies with pop_back, so that has to come after the last use of the entry.
    const site::LogEntry& entry = find.entries.back();
    *record = {};
    record->head.time = ToTime(entry.time);
    record->head.majorType = entry.type.major;
    record->head.minorType = entry.type.minor;
    record->head.channel = std::uint32_t(entry.channel);
    // With a host the user counts as remote, without one as local; the other field stays zero.
    Put(entry.host.empty() ? record->head.localOperator : record->head.remoteOperator, entry.user);
    Put(record->head.remoteHost, entry.host);
    Put(record->description, entry.description);
    find.entries.pop_back();
    return TALV_FIND_ENTRY;
}

int TALV_FindNextLog_V30(int find, TALV_LOG_V30* entry)
{
    return FindNext("FindNextLog_V30", find, entry);
}

int TALV_FindNextLog_MATRIX(int find, TALV_LOG_MATRIX* entry)
{
    return FindNext("FindNextLog_MATRIX", find, entry);
}

bool TALV_FindLogClose_V30(int find)
{
    Call call("FindLogClose_V30", site::FindUser(&Site::logFinds, find), {.key = find});
    return call && (call.TheSite().logFinds.erase(find) > 0 || call.Fail(TALV_ERROR_NOT_LOGGED_IN));
}
