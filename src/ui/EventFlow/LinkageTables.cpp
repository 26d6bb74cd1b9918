/*
 * Translates between the link fields of event records and ticked table rows. A record's flags or
 * list are first read into a list of numbers, which Tick compares with the number stored in each
 * row. On the way back the same reading serves as the "before" that GetChange compares with the
 * ticks, and the record is written only if that yields a result. Show and Collect must therefore
 * read a record in the same way, with the same numbering and list end. The client action table is
 * simpler: its rows stand directly for flags and are copied both ways.
 */
#include "ui/EventFlow/LinkageTables.h"

#include "api/ItemRole.h"

using sentrel::ClientLinkageParam;

namespace {

using Numbers = QList<int>;
using Numbering = CAlarmOutTable::Numbering;

constexpr int TableWidth = 210;
constexpr int FirstChannel = 1; // of the flags

// "first" is the number of the flag at place 0: with first 1, the flags 0, 1, 0, 1 give the
// numbers 2 and 4.
Numbers ReadFlags(std::span<const std::uint8_t> flags, int first)
{
    Numbers numbers;
    for (int place = 0; place < std::ssize(flags); ++place) {
        if (flags[place] != 0)
            numbers << first + place;
    }
    return numbers;
}

void WriteFlags(const Numbers& numbers, std::span<std::uint8_t> flags, int first)
{
    for (int place = 0; place < std::ssize(flags); ++place) {
        const bool isLinked = numbers.contains(first + place);
        // Only a flag whose meaning changes is touched. A device may use another non-zero value
        // than 1 for "linked", and overwriting it would make the record look edited.
        if (isLinked != (flags[place] != 0))
            flags[place] = isLinked;
    }
}

int FirstOf(Numbering numbering)
{
    return numbering == Numbering::FromOne ? 1 : 0;
}

// Gives numbers from 0 whatever the list counts from. With FromOne, the list 3, 1, 0, 5 gives 2
// and 0: the zero ends it, and the 5 is not read. With gaps, an end mark is passed over and
// reading goes on behind it.
Numbers ReadList(std::span<const std::int32_t> list, Numbering numbering)
{
    Numbers numbers;
    for (const std::int32_t entry : list) {
        const bool isEnd = entry == EndOfList || (entry == 0 && numbering == Numbering::FromOne);
        if (isEnd && numbering != Numbering::FromZeroWithGaps)
            break;
        if (entry >= 0)
            numbers << entry - FirstOf(numbering);
    }
    return numbers;
}

// Writes the numbers without gaps and fills the rest with EndOfList, so no old entry survives
// behind them. With FromOne and four places, 2 and 0 become 3, 1 and two end marks, and the count
// is 2. Numbers that exceed the list's length are dropped, and the count covers only those
// written.
void WriteList(const Numbers& numbers, std::span<std::int32_t> list, Numbering numbering, std::uint32_t* count)
{
    const qsizetype used = std::min<qsizetype>(numbers.size(), std::ssize(list));
    std::ranges::fill(list, EndOfList);
    for (qsizetype place = 0; place < used; ++place)
        list[place] = numbers[place] + FirstOf(numbering);
    if (count)
        *count = std::uint32_t(used);
}

// Without the AlarmOut bit the outputs in the record have no effect, so they are shown and
// compared as if there were none.
Numbers InForce(std::uint32_t handling, const Numbers& outputs)
{
    return handling & Handling::AlarmOut ? outputs : Numbers();
}

// Keeps the other handling bits as they are.
void SetInForce(std::uint32_t& handling, const Numbers& outputs)
{
    handling = outputs.isEmpty() ? handling & ~std::uint32_t(Handling::AlarmOut) : handling | Handling::AlarmOut;
}

struct ClientAction {
    const char* text;
    bool ClientLinkageParam::* flag;
};

constexpr ClientAction ClientActions[] = {
    {QT_TRANSLATE_NOOP("CClientActionTable", "Audio Warning"), &ClientLinkageParam::bAudioWarning},
    {QT_TRANSLATE_NOOP("CClientActionTable", "Email Linkage"), &ClientLinkageParam::bEmailLinkage},
    {QT_TRANSLATE_NOOP("CClientActionTable", "EMap Alarm"), &ClientLinkageParam::bEMapAlarm},
    {QT_TRANSLATE_NOOP("CClientActionTable", "Alarm AutoPreview"), &ClientLinkageParam::bAlarmAutoPreview},
    {QT_TRANSLATE_NOOP("CClientActionTable", "Warning on Monitor"), &ClientLinkageParam::bExtraAction},
};

} // namespace

CCheckTableWidget::CCheckTableWidget(QWidget* parent)
    : CTableWidget(parent)
{
    SetColumnCount(1);
    SetHeaderCheckable(0, true);
    SetHeaderCheckState(0, false);
    setFixedWidth(TableWidth);
}

void CCheckTableWidget::AddRow(int number, const QString& label)
{
    const int row = AddBottomLevelItem().row();
    SetText(row, 0, label);
    SetUserDefineData(row, 0, ItemRole::Value, number);
    SetCheckState(row, 0, false);
}

void CCheckTableWidget::SetRows(const std::vector<DeviceLinks::Row>& rows)
{
    Clear();
    for (const DeviceLinks::Row& row : rows)
        AddRow(row.number, row.label);
}

void CCheckTableWidget::UncheckAll()
{
    Tick({});
}

int CCheckTableWidget::GetNumber(int row) const
{
    return GetUserDefineData(row, 0, ItemRole::Value).toInt();
}

bool CCheckTableWidget::IsRowEnabled(int row) const
{
    return GetIndex(row, 0).flags().testFlag(Qt::ItemIsEnabled);
}

// Also enables the rows up to the number, so a later call with a higher limit brings rows back. It
// must come before Tick, which leaves disabled rows unticked.
void CCheckTableWidget::DisableRowsAbove(int number)
{
    for (int row = 0; row < TopLevelItemCount(); ++row)
        static_cast<QStandardItemModel*>(model())->item(row)->setEnabled(GetNumber(row) <= number);
}

bool CCheckTableWidget::HasRow(int number) const
{
    for (int row = 0; row < TopLevelItemCount(); ++row) {
        if (GetNumber(row) == number)
            return true;
    }
    return false;
}

void CCheckTableWidget::Tick(const Numbers& linked)
{
    for (int row = 0; row < TopLevelItemCount(); ++row)
        SetCheckState(row, 0, IsRowEnabled(row) && linked.contains(GetNumber(row)));
}

// Rows 0 to 3 with 1 and 2 ticked, and 1, 3 and 9 linked before: rows 2 and 3 differ, so the
// result is 1, 2, 9. The 9 has no row and is carried over; the 3 had one and is gone.
std::optional<Numbers> CCheckTableWidget::GetChange(const Numbers& before) const
{
    Numbers ticked;
    Numbers withoutRow = before;
    bool isChanged = false;
    for (int row = 0; row < TopLevelItemCount(); ++row) {
        // A disabled row is unticked whatever the record says. Skipping it leaves its number in
        // withoutRow, so its link is kept instead of being taken for one the operator removed.
        if (!IsRowEnabled(row))
            continue;
        const int number = GetNumber(row);
        const bool isTicked = GetUserDefineData(row, 0, Qt::CheckStateRole).toBool();
        isChanged |= isTicked != before.contains(number);
        withoutRow.removeAll(number);
        if (isTicked)
            ticked << number;
    }
    return isChanged ? std::optional(ticked + withoutRow) : std::nullopt;
}

CAlarmOutTable::CAlarmOutTable(QWidget* parent)
    : CCheckTableWidget(parent)
{
    SetHeaderLabel(0, tr("Alarm Output Linkage"));
}

void CAlarmOutTable::Show(std::uint32_t handling, const OutputFlags& flags)
{
    Tick(InForce(handling, ReadFlags(flags, 0)));
}

// If the ticks match what is in force, neither the flags nor the bit are touched, and outputs
// stored while the bit is off remain. After a change they go: with the bit off, flag 3 set and
// only output 1 ticked, flag 3 is cleared, flag 1 is set and the bit is turned on.
void CAlarmOutTable::Collect(std::uint32_t& handling, OutputFlags& flags) const
{
    if (const auto outputs = GetChange(InForce(handling, ReadFlags(flags, 0)))) {
        WriteFlags(*outputs, flags, 0);
        SetInForce(handling, *outputs);
    }
}

void CAlarmOutTable::Show(std::uint32_t handling, std::span<const std::int32_t> list, Numbering numbering)
{
    Tick(InForce(handling, ReadList(list, numbering)));
}

void CAlarmOutTable::Collect(
    std::uint32_t& handling, std::span<std::int32_t> list, Numbering numbering, std::uint32_t* count) const
{
    if (const auto outputs = GetChange(InForce(handling, ReadList(list, numbering)))) {
        WriteList(*outputs, list, numbering, count);
        SetInForce(handling, *outputs);
    }
}

void CAlarmOutTable::Show(const DetectionHandleStruct& handle, Numbering numbering)
{
    Show(handle.handling, handle.outputs, numbering);
}

void CAlarmOutTable::Collect(DetectionHandleStruct& handle, Numbering numbering) const
{
    Collect(handle.handling, handle.outputs, numbering, &handle.outputCount);
}

CRecordChannelTable::CRecordChannelTable(QWidget* parent)
    : CCheckTableWidget(parent)
{
    SetHeaderLabel(0, tr("Channel Record Linkage"));
}

void CRecordChannelTable::Show(const ChannelFlags& flags)
{
    // Flags begin at channel 1, so their number is also the highest channel that has one.
    DisableRowsAbove(int(flags.size()));
    Tick(ReadFlags(flags, FirstChannel));
}

void CRecordChannelTable::Collect(ChannelFlags& flags) const
{
    if (const auto channels = GetChange(ReadFlags(flags, FirstChannel)))
        WriteFlags(*channels, flags, FirstChannel);
}

Numbers CRecordChannelTable::ReadChannels(std::span<const std::int32_t> list) const
{
    // Cuts the list at its first zero before the end mark is looked for: 4, 7, 0, 9 leaves 4 and
    // 7. Without a zero the whole list remains.
    if (m_end == ListEnd::AtMarkOrZero)
        list = {list.begin(), std::ranges::find(list, 0)};
    Numbers channels = ReadList(list, m_end == ListEnd::Never ? Numbering::FromZeroWithGaps : Numbering::FromZero);
    // Otherwise GetChange would take the 0 for a link that merely lacks a row and write it back as
    // a channel.
    if (!HasRow(0))
        channels.removeAll(0); // some devices pad the list with it
    return channels;
}

void CRecordChannelTable::Show(std::span<const std::int32_t> list)
{
    DisableRowsAbove(m_highest);
    Tick(ReadChannels(list));
}

// Channels are stored as they are, without a shift. A list that had gaps is written without them
// once the ticks have changed.
void CRecordChannelTable::Collect(std::span<std::int32_t> list, std::uint32_t* count) const
{
    if (const auto channels = GetChange(ReadChannels(list)))
        WriteList(*channels, list, Numbering::FromZero, count);
}

CClientActionTable::CClientActionTable(QWidget* parent)
    : CCheckTableWidget(parent)
{
    SetHeaderLabel(0, tr("Client Action Linkage"));
}

void CClientActionTable::Extend(Offer offer)
{
    // Starts behind the existing rows, so that a row's position stays equal to its index in
    // ClientActions; Show and Collect rely on that. From two rows, Usual adds rows 2 and 3, and a
    // smaller offer adds none.
    for (int row = TopLevelItemCount(); row < offer; ++row)
        AddRow(row, tr(ClientActions[row].text));
}

void CClientActionTable::Show(const ClientLinkageParam& linkage)
{
    for (int row = 0; row < TopLevelItemCount(); ++row)
        SetCheckState(row, 0, linkage.*ClientActions[row].flag);
}

// A flag whose action has no row is left as it was.
void CClientActionTable::Collect(ClientLinkageParam& linkage) const
{
    for (int row = 0; row < TopLevelItemCount(); ++row)
        linkage.*ClientActions[row].flag = GetUserDefineData(row, 0, Qt::CheckStateRole).toBool();
}
