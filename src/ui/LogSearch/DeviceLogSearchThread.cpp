/*
 * Searches a device's log on a thread of its own and hands the rows over find by find. For each
 * series, SearchSeries opens a find, lets CollectEntries read it, sorts and counts the entries,
 * makes rows of them and moves the start past the latest one. The subclasses supply only the
 * device calls and their parameters; SetSearchParam belongs before the start of the thread, as the
 * search reads those members without a lock. The count of rows and the time left run on from one
 * find and one series to the next.
 */
#include "ui/LogSearch/DeviceLogSearchThread.h"

#include "platform/media/DeviceAnswer.h"
#include "ui/LogSearch/DeviceLogTexts.h"

#include <QDateTime>
#include <QScopeGuard>
#include <QTimeZone>

// A text that fills its field may have no closing zero, so the length is bounded by the size of
// the array, which the template takes from the field itself.
template <std::size_t Size> static QString DeviceNameToText(const char (&field)[Size])
{
    return QString::fromUtf8(field, qsizetype(qstrnlen(field, Size)));
}

static bool DeviceLogTimeLess(const TALV_TIME& a, const TALV_TIME& b)
{
    return std::tie(a.year, a.month, a.day, a.hour, a.minute, a.second)
        < std::tie(b.year, b.month, b.day, b.hour, b.minute, b.second);
}

// By the calendar alone: the device's clock need not be changed when this computer's is.
static std::optional<TALV_TIME> OneSecondLater(const TALV_TIME& time)
{
    const QDate date(time.year, time.month, time.day);
    const QTime clock(time.hour, time.minute, time.second);
    if (!date.isValid() || !clock.isValid())
        return std::nullopt;
    // UTC has no daylight saving, so no second is skipped or repeated: 23:59:59 on 31 December
    // becomes 00:00:00 on 1 January.
    const QDateTime later = QDateTime(date, clock, QTimeZone::utc()).addSecs(1);
    return TALV_TIME{later.date().year(), later.date().month(), later.date().day(), later.time().hour(),
        later.time().minute(), later.time().second()};
}

std::optional<ErrorMsg::Type> CDeviceLogSearchThread::Search()
{
    m_timeLeft = m_longestWait;
    std::size_t total = 0;
    for (int series = 0; series < SeriesCount() && !IsStopped(); ++series) {
        if (const auto code = SearchSeries(series, total))
            return code;
    }
    return total == 0 ? std::optional(ErrorMsg::NoResult) : std::nullopt;
}

std::optional<ErrorMsg::Type> CDeviceLogSearchThread::SearchSeries(int series, std::size_t& total)
{
    for (TALV_TIME start = m_start; !IsStopped() && !DeviceLogTimeLess(m_stop, start);) {
        // The time for opening the find is charged as well; sorting and handing over are not, as
        // the rest is taken before them.
        const QDeadlineTimer end(m_timeLeft);
        const int find = OpenFind(series, start);
        if (find < 0) {
            const bool isAway = media::IsAway(media::DeviceError(int(TALV_GetLastError())));
            // A refusal at the very first start of a later series means that the device has no
            // such log, which is no error. In the first series, after a find that worked, or when
            // the device is away, it is a failure.
            const bool hasNoSuchLog = series > 0 && !DeviceLogTimeLess(m_start, start) && !isAway;
            return hasNoSuchLog ? std::nullopt : std::optional(ErrorMsg::SearchFailed);
        }
        std::vector<Entry> entries;
        const bool isWhole = CollectEntries(entries, find, end);
        m_timeLeft = end.remainingTimeAsDuration();
        // Exactly MaxRows rows are allowed; it takes one entry more in a later find to make them
        // too many.
        if (!entries.empty() && total >= MaxRows)
            return ErrorMsg::TooMany;

        // Devices tell the latest first; so the entries of one second come out in the order in which they were made.
        std::ranges::reverse(entries);
        // Told as c at 10:00:05, then b and a at 10:00:03, they are reversed to a, b, c, and the
        // stable sort keeps a before b.
        std::ranges::stable_sort(entries, DeviceLogTimeLess, [](const Entry& entry) { return entry.head.time; });
        total += entries.size();
        HandOver(MakeRows(entries));
        if (!isWhole)
            return entries.size() > MaxRows            ? ErrorMsg::TooMany
                : m_timeLeft.count() == 0 && total > 0 ? ErrorMsg::TooSlow
                                                       : ErrorMsg::SearchFailed;
        if (entries.empty())
            break;
        // The latest entry at 10:00:05 gives 10:00:06 as the next start. Only a later start is
        // accepted, so each round moves on towards m_stop.
        const std::optional<TALV_TIME> next = OneSecondLater(entries.back().head.time);
        if (!next || !DeviceLogTimeLess(start, *next))
            return ErrorMsg::SearchFailed; // the device would be asked the same for ever
        start = *next;
    }
    return std::nullopt;
}

// Closes the find. False when its end was not reached.
bool CDeviceLogSearchThread::CollectEntries(std::vector<Entry>& entries, int find, const QDeadlineTimer& end) const
{
    const auto close = qScopeGuard([find] { TALV_FindLogClose_V30(find); });
    // Runs anew after each entry, whereas the end given by the caller limits the find as a whole.
    QDeadlineTimer patience(m_patience);
    while (!IsStopped() && !end.hasExpired() && entries.size() <= MaxRows) {
        Entry entry;
        const int state = FindNext(find, entry);
        if (state == TALV_FIND_ENTRY) {
            entries.push_back(std::move(entry));
            patience.setRemainingTime(m_patience);
        } else if (state == TALV_FIND_NOT_READY && !patience.hasExpired()) {
            constexpr unsigned long PauseMs = 5;
            msleep(PauseMs);
        } else {
            // Only these two states mean that the log was read to its end; a device that stays not
            // ready for too long gives false.
            return state == TALV_FIND_NOTHING || state == TALV_FIND_NO_MORE;
        }
    }
    return false;
}

OwnedLogRows CDeviceLogSearchThread::MakeRows(const std::vector<Entry>& entries)
{
    QSet<QString> known; // cells with the same text share it
    // Inserting a text that is already known gives back the stored one, and copies of a QString
    // share their characters.
    const auto shared = [&](const QString& text) { return *known.insert(text); };
    const QString channel = tr("Channel");
    OwnedLogRows rows;
    for (const auto& [head, description] : entries) {
        const TALV_TIME& time = head.time;
        auto row = std::make_unique<LogRow>(
            QStringList{FormatDvrTimeText(time.year, time.month, time.day, time.hour, time.minute, time.second),
                shared(GetRemoteLogMajorTypeText(int(head.majorType))),
                shared(GetRemoteLogMinorTypeText(int(head.majorType), int(head.minorType))),
                shared(DeviceNameToText(head.remoteOperator)), shared(DeviceNameToText(head.localOperator)),
                shared(DeviceNameToText(head.remoteHost)),
                head.channel == 0 ? QString() : shared(channel + QString::asprintf(" %02d", int(head.channel))),
                shared(QString(description).replace(u'\n', u' '))});
        row->SetToolTip(ServerColumn::Description, row->Text(ServerColumn::Description));
        rows.push_back(std::move(row));
    }
    return rows;
}

// Record follows from the SDK function passed in, and Entry is a parameter because the nested type
// is protected. The record starts zeroed; the entry counts only if the state is TALV_FIND_ENTRY.
template <class Record, class Entry> static int ReadEntry(int (*findNext)(int, Record*), int find, Entry& entry)
{
    Record record{};
    const int state = findNext(find, &record);
    entry = {record.head, DeviceNameToText(record.description)};
    return state;
}

void CRemoteLogSearchThread::SetSearchParam(int userID, const TALV_TIME& start, const TALV_TIME& stop)
{
    m_userID = userID;
    m_start = start;
    m_stop = stop;
}

int CRemoteLogSearchThread::OpenFind(int series, const TALV_TIME& start) const
{
    return TALV_FindDVRLog_V30(m_userID, TALV_FIND_BY_TIME, TALV_LOG_ALL, TALV_LOG_ALL, &start, &m_stop, series);
}

int CRemoteLogSearchThread::FindNext(int find, Entry& entry) const
{
    return ReadEntry(TALV_FindNextLog_V30, find, entry);
}

void CMatrixLogSearchThread::SetSearchParam(
    int userID, const TALV_MATRIX_LOG_CONDITION& condition, const TALV_TIME& start, const TALV_TIME& stop)
{
    m_userID = userID;
    m_condition = condition;
    m_start = start;
    m_stop = stop;
}

// The series is ignored, as SeriesCount allows only one.
int CMatrixLogSearchThread::OpenFind(int, const TALV_TIME& start) const
{
    return TALV_FindDVRLog_Matrix(
        m_userID, TALV_FIND_BY_TIME, TALV_LOG_ALL, TALV_LOG_ALL, &m_condition, &start, &m_stop);
}

int CMatrixLogSearchThread::FindNext(int find, Entry& entry) const
{
    return ReadEntry(TALV_FindNextLog_MATRIX, find, entry);
}
