#pragma once

#include "ui/EventFlow/CameraEventConfig.h"

#include <cstring>

// An event whose settings are one record on the device, or a struct of several without padding. Only a record that
// was read is ever written, and only when it has changed.
template <class Record, class Items = CCameraEventConfig> class CRecordEventConfig : public Items {
    static_assert(std::is_trivially_copyable_v<Record>);

protected:
    using Items::Items;

    template <class Part> static bool Differs(const Part& one, const Part& other)
    {
        return std::memcmp(&one, &other, sizeof(Part)) != 0;
    }

    // While an item is loaded: what its device has, and the record that the widgets are laid over. A form that shows
    // only a part at a time keeps the edits of the other parts there.
    const Record& GetLoaded() const { return m_loaded; }
    Record& GetEdited() { return m_edited; }
    Record GetCollected() const
    {
        Record record = m_edited;
        UiToParams(record);
        return record;
    }

private:
    // Worker, for the shown item. RequireSupport tells that the device lacks the event.
    virtual bool ReadAbility(const EventConfigTarget& target) = 0;
    // Worker, for the shown item and for copy targets.
    virtual std::optional<Record> ReadRecord(const EventConfigTarget& target) = 0;
    virtual bool WriteRecord(const EventConfigTarget& target, const Record& record, const Record& before) = 0;
    virtual void CopyParts(const Record& source, Record& target, const EventCopyParam& parts) const = 0;

    virtual void ShowParams(const Record& record) = 0;
    // Changes only those fields whose widgets differ from what ShowParams would show of them.
    virtual void UiToParams(Record& record) const = 0;

    bool GetParamsFromDevice(const EventConfigTarget& target) final
    {
        const std::optional<Record> record = ReadAbility(target) ? ReadRecord(target) : std::nullopt;
        if (record)
            m_loaded = *record;
        return record.has_value();
    }

    void ShowLoadedParams() final
    {
        m_edited = m_loaded;
        ShowParams(m_loaded);
    }

    bool CollectParams() final
    {
        m_collected = GetCollected();
        return Differs(m_collected, m_loaded);
    }

    bool SetParamsToDevice(const EventConfigTarget& target) final
    {
        return !Differs(m_collected, m_loaded) || WriteRecord(target, m_collected, m_loaded);
    }

    void TakeParamsAsSaved() final { m_loaded = m_edited = m_collected; }

    bool CopyParamsToDevice(const EventConfigTarget& target, const EventCopyParam& parts) final
    {
        const std::optional<Record> before = ReadRecord(target);
        if (!before)
            return false;
        Record record = *before;
        CopyParts(m_collected, record, parts);
        return !Differs(record, *before) || WriteRecord(target, record, *before);
    }

    Record m_loaded{};
    Record m_edited{};
    Record m_collected{};
};
