/*
 * Merges three logs into one list of rows that ends at MaxRows. Each LogReader holds one slice of
 * its log and shows the current entry. MergeResults() takes the earliest of the three, has
 * RowMaker turn it into a row and moves only that reader ahead, which counts on each query giving
 * its rows in order of time. A reader fetches its next slice itself, and Search() hands over what
 * was found, whatever the outcome.
 */
#include "ui/LogSearch/LogSearchThread.h"

#include "logical/Local/LocalDataManager.h"
#include "platform/rivet/LocalTimeTexts.h"
#include "ui/LogSearch/LogSearchData.h"

#include <array>
#include <deque>
#include <unordered_map>

using sentrel::CLocalLog;

namespace {

struct Range {
    std::int64_t begin;
    std::int64_t end;
    // A reference: the vector must outlive the readers, though each of them copies the struct to
    // move its own begin.
    const std::vector<sentrel::ID>& userIDs;
};

// Walks through one log in slices, so that the log's writer never waits long for the database.
template <class Data, auto Query> class LogReader {
public:
    explicit LogReader(const Range& range)
        : m_range(range)
    {
        ReadSlice(-1);
    }

    bool HasFailed() const { return m_hasFailed; }
    // The address is the same for every row of a reader, so it tells which log an entry came from.
    // Next() changes what it points to.
    const CLogSearchData* Current() const { return m_position < m_slice.size() ? &m_data : nullptr; }

    // At the end of a full slice m_data still points at the last row, whose time and ID tell the
    // query where to go on. A shorter slice was the last one: 1200 rows come as 500, 500 and 200,
    // while 1000 rows need a third query that finds nothing.
    void Next()
    {
        if (++m_position < m_slice.size()) {
            m_data.SetRow(&m_slice[m_position]);
        } else if (m_slice.size() == RowsOfASlice) {
            m_range.begin = std::max(m_range.begin, m_data.GetOperationTime());
            ReadSlice(m_data.GetID());
        }
    }

private:
    static constexpr unsigned RowsOfASlice = 500; // larger ones take more memory and no less time

    void ReadSlice(int afterID)
    {
        const CLocalLog* log = Rivet::The<sentrel::CLocalDataManager>().GetLocalLog();
        m_slice.clear();
        m_position = 0;
        m_hasFailed =
            !log || !(log->*Query)(m_slice, m_range.begin, m_range.end, m_range.userIDs, RowsOfASlice, afterID);
        m_data.SetRow(m_slice.data());
    }

    Range m_range;
    std::vector<typename Data::Row> m_slice;
    std::size_t m_position = 0;
    Data m_data;
    bool m_hasFailed = false;
};

// Rows repeat a few names and types. Each text is made once, and so is each row but for its time and its file.
class RowMaker {
public:
    // Works on a copy, so the pattern stays fit for the next row. A missing file ID goes in as
    // unsigned(-1), which is 4294967295.
    std::unique_ptr<LogRow> Make(const CLogSearchData& data)
    {
        auto row = std::make_unique<LogRow>(GetPattern(data));
        const std::string_view time = m_times.Write(data.GetOperationTime());
        m_time = QLatin1StringView(time.data(), qsizetype(time.size()));
        row->SetText(ClientColumn::Time, m_time);
        if (const std::string_view icon = data.GetPixmap(); !icon.empty()) {
            SetLogMedia(*row, Name(icon), unsigned(data.GetClipFileID()), unsigned(data.GetCaptureID()));
            row->SetData(ClientColumn::Operation, ItemRole::CameraId, unsigned(data.GetObjectID()));
        }
        return row;
    }

private:
    using CodeText = QString (*)(int);
    using Cells = std::array<const QString*, ClientColumn::Count>;

    // A repeated name or code gives the same QString, so the addresses in cells stand for the
    // row's content and can be hashed without reading the texts. The reference lasts until the
    // next pattern is inserted; Make() copies from it at once.
    const LogRow& GetPattern(const CLogSearchData& data)
    {
        // Indexed by GetLogKind(), so the order must be that of the LogKind values; at() throws
        // for a kind beyond the table.
        static constexpr std::array<CodeText, 3> TypeTextOfKind{
            GetAlarmLogTypeText, GetOperationLogTypeText, GetSystemLogTypeText};
        const int kind = data.GetLogKind();
        const Cells cells{&m_blank, &Name(data.GetUserName()), &Text(KindName, kind),
            &Text(TypeTextOfKind.at(std::size_t(kind)), data.GetLogType()), &Name(data.GetServerName()),
            &Text(GetServerTypeText, data.GetServerType()), &Name(data.GetGroupName()), &Name(data.GetObjectName()),
            &Text(GetObjectTypeText, data.GetObjectType()), &m_blank, &Name(data.GetComment())};
        const std::size_t hash = qHashBits(cells.data(), sizeof(cells));
        if (const auto known = m_patterns.constFind(hash); known != m_patterns.cend() && Holds(*known, cells))
            return *known;

        QStringList texts(ClientColumn::Count);
        std::ranges::transform(cells, texts.begin(), [](const QString* text) { return *text; });
        LogRow pattern(std::move(texts));
        pattern.SetData(ClientColumn::LogType, ItemRole::LogKind, kind);
        return *m_patterns.emplace(hash, std::move(pattern));
    }

    // Tells a true match from a clash of hashes. A pattern shares the buffers of the strings it
    // was made from, so comparing addresses is enough. After a clash the new pattern replaces the
    // old.
    static bool Holds(const LogRow& row, const Cells& cells)
    {
        int column = 0;
        return std::ranges::all_of(
            cells, [&](const QString* text) { return row.TextView(column++).data() == QStringView(*text).data(); });
    }

    static QString KindName(int kind)
    {
        QString name;
        GetLogKindName(name, kind);
        return name;
    }

    const QString& Name(std::string_view name)
    {
        if (name.empty())
            return m_blank;
        auto found = m_names.find(name);
        // The map's key is a view into m_keys. A deque leaves its strings in place when it grows
        // at the end, so the views stay valid.
        if (found == m_names.end())
            found = m_names.emplace(m_keys.emplace_back(name), QString::fromUtf8(name.data(), qsizetype(name.size())))
                        .first;
        return found->second;
    }

    // The table's address is part of the key, since the same code can mean different things as a
    // server type and as an object type.
    const QString& Text(CodeText table, int code)
    {
        const auto [place, isNew] = m_texts.try_emplace({reinterpret_cast<std::uintptr_t>(table), code});
        if (isNew)
            place->second = table(code);
        return place->second;
    }

    Rivet::TimeUtil::CLocalTimeTexts m_times;
    QString m_time; // its memory serves every row
    const QString m_blank;
    std::deque<std::string> m_keys;
    std::unordered_map<std::string_view, QString> m_names;
    std::map<std::pair<std::uintptr_t, int>, QString> m_texts;
    QHash<std::size_t, LogRow> m_patterns; // by the hash of their cells
};

bool LocalLogTimeLess(const CLogSearchData* a, const CLogSearchData* b)
{
    return a && (!b || a->GetOperationTime() < b->GetOperationTime()); // a log at its end comes last
}

} // namespace

// Call it while no search runs: MergeResults() reads these members directly, and its readers refer
// to m_userIDs until they are done.
void CLogSearchThread::SetSearchParam(std::int64_t begin, std::int64_t end, const std::vector<sentrel::ID>& userIDs)
{
    m_begin = begin;
    m_end = end;
    m_userIDs = userIDs;
}

std::optional<ErrorMsg::Type> CLogSearchThread::Search()
{
    OwnedLogRows rows;
    const std::optional<ErrorMsg::Type> code = MergeResults(rows);
    HandOver(std::move(rows));
    return code;
}

std::optional<ErrorMsg::Type> CLogSearchThread::MergeResults(OwnedLogRows& rows) const
{
    const Range range{m_begin, m_end, m_userIDs};
    std::vector<sentrel::ID> alarmUserIDs = m_userIDs;
    if (!alarmUserIDs.empty())
        alarmUserIDs.emplace_back(); // nobody's: the alarms that came before the sign-in
    const Range alarmRange{m_begin, m_end, alarmUserIDs};
    LogReader<CAlarmLogSearchData, &CLocalLog::QueryAlarmLogs> alarms(alarmRange);
    LogReader<COperatorLogSearchData, &CLocalLog::QueryOperationLogs> operations(range);
    LogReader<CSystemLogSearchData, &CLocalLog::QuerySystemLogs> system(range);
    RowMaker maker;
    rows.reserve(MaxRows);
    // A stop ends the loop as the end of the logs does: the rows so far are kept, and the code
    // does not tell the two apart.
    while (!IsStopped()) {
        if (alarms.HasFailed() || operations.HasFailed() || system.HasFailed())
            return ErrorMsg::SearchFailed;
        // At equal times std::min keeps the first, so alarms come before operations and operations
        // before system entries.
        const CLogSearchData* earliest =
            std::min({alarms.Current(), operations.Current(), system.Current()}, LocalLogTimeLess);
        if (!earliest)
            break;
        // Asked only when a further entry waits, so exactly MaxRows matches are no error.
        if (rows.size() == MaxRows)
            return ErrorMsg::TooMany;
        rows.push_back(maker.Make(*earliest));
        if (earliest == alarms.Current())
            alarms.Next();
        else if (earliest == operations.Current())
            operations.Next();
        else
            system.Next();
    }
    return rows.empty() ? std::optional(ErrorMsg::NoResult) : std::nullopt;
}
