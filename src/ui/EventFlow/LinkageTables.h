#pragma once

#include "api/ClientLinkageParam.h"
#include "api/records/Detections.h"
#include "platform/toolkit/TableWidget.h"
#include "ui/EventFlow/DeviceReading.h"

#include <climits>
#include <span>

// The tables in which the operator ticks what follows on an event. "Show" ticks the rows as a record says. "Collect"
// changes a record only where the ticks differ from that, and keeps links for which there is no row.

// One column of boxes under a header with a box for all.
class CCheckTableWidget : public SentrelGUIToolkit::CTableWidget {
    Q_OBJECT

public:
    explicit CCheckTableWidget(QWidget* parent = nullptr);

    void SetRows(const std::vector<DeviceLinks::Row>& rows); // none ticked
    void UncheckAll();

protected:
    using Numbers = QList<int>;

    void AddRow(int number, const QString& label);
    void DisableRowsAbove(int number); // they count as missing
    bool HasRow(int number) const;
    void Tick(const Numbers& linked);
    // What is linked now: the ticked rows, then those of "before" that have no row. Nothing when that is no change.
    std::optional<Numbers> GetChange(const Numbers& before) const;

private:
    int GetNumber(int row) const;
    bool IsRowEnabled(int row) const;
};

class CAlarmOutTable : public CCheckTableWidget {
    Q_OBJECT

public:
    enum class Numbering {
        FromOne, // the list ends at EndOfList or 0
        FromZero, // it ends at EndOfList
        FromZeroWithGaps, // every entry but EndOfList counts
    };

    explicit CAlarmOutTable(QWidget* parent = nullptr);

    // The links count only with the handling bit AlarmOut, which Collect sets and clears.
    void Show(std::uint32_t handling, const OutputFlags& flags);
    void Collect(std::uint32_t& handling, OutputFlags& flags) const;
    void Show(std::uint32_t handling, std::span<const std::int32_t> list, Numbering numbering);
    void Collect(std::uint32_t& handling, std::span<std::int32_t> list, Numbering numbering,
        std::uint32_t* count = nullptr) const;
    void Show(const DetectionHandleStruct& handle, Numbering numbering = Numbering::FromOne);
    void Collect(DetectionHandleStruct& handle, Numbering numbering = Numbering::FromOne) const;
};

class CRecordChannelTable : public CCheckTableWidget {
    Q_OBJECT

public:
    enum class ListEnd {
        AtMark, // EndOfList
        AtMarkOrZero,
        Never, // every entry but EndOfList counts
    };

    explicit CRecordChannelTable(QWidget* parent = nullptr);

    // For a record whose list differs from the usual one. Channels beyond the highest cannot be ticked.
    void SetListEnd(ListEnd end) { m_end = end; }
    void SetHighestChannel(int number) { m_highest = number; }

    void Show(const ChannelFlags& flags); // a channel without a flag cannot be ticked
    void Collect(ChannelFlags& flags) const;
    void Show(std::span<const std::int32_t> list);
    void Collect(std::span<std::int32_t> list, std::uint32_t* count = nullptr) const;

private:
    Numbers ReadChannels(std::span<const std::int32_t> list) const;

    ListEnd m_end = ListEnd::AtMark;
    int m_highest = INT_MAX;
};

// What the client itself does.
class CClientActionTable : public CCheckTableWidget {
    Q_OBJECT

public:
    // How many of the actions have a row.
    enum Offer { SoundAndMail = 2, Usual = 4, WithMonitor = 5 };

    explicit CClientActionTable(QWidget* parent = nullptr);

    void Extend(Offer offer); // takes no row away
    void Show(const sentrel::ClientLinkageParam& linkage);
    void Collect(sentrel::ClientLinkageParam& linkage) const;
};
