#pragma once

#include "CapabilitySet/DeviceConfig/EditedRecord.h"
#include "ui/EventFlow/CameraEventConfig.h"

// An event whose settings are one record on the device, or a struct of several without padding. Only a record that
// was read is ever written, and only when it has changed. A save changes what was edited, and leaves the rest as the
// device has it by then.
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
    const Record& GetLoaded() const { return m_params.GetLoaded(); }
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
    // Worker. Lays the chosen parts of what is shown over the record of a copy's target. False when the target can't
    // take them; the last error says why.
    virtual bool CopyParts(
        const EventConfigTarget& target, const Record& source, Record& record, const EventCopyParam& parts) const = 0;

    virtual void ShowParams(const Record& record) = 0;
    // Changes only those fields whose widgets differ from what ShowParams would show of them.
    virtual void UiToParams(Record& record) const = 0;

    bool GetParamsFromDevice(const EventConfigTarget& target) final
    {
        return ReadAbility(target) && ReadParamsAgain(target);
    }

    bool ReadParamsAgain(const EventConfigTarget& target) final
    {
        const std::optional<Record> record = ReadRecord(target);
        if (record)
            m_params = record;
        return record.has_value();
    }

    void ShowLoadedParams() final
    {
        m_edited = GetLoaded();
        ShowParams(m_edited);
    }

    bool CollectParams() final
    {
        *m_params = GetCollected();
        return m_params.IsModified();
    }

    bool SetParamsToDevice(const EventConfigTarget& target) final
    {
        std::optional<Record> before;
        return m_params.Save([&] { return before = ReadRecord(target); },
                   [&](const Record& record) { return WriteRecord(target, record, *before) ? 0 : -1; })
            == 0;
    }

    // Shows what others have set since it was loaded.
    bool TakeParamsAsSaved() final
    {
        m_edited = GetLoaded();
        const bool isNews = Differs(GetCollected(), m_edited);
        if (isNews)
            ShowLoadedParams();
        return isNews;
    }

    bool CopyParamsToDevice(const EventConfigTarget& target, const EventCopyParam& parts) final
    {
        const std::optional<Record> before = ReadRecord(target);
        if (!before)
            return false;
        Record record = *before;
        return CopyParts(target, *std::as_const(m_params), record, parts)
            && (!Differs(record, *before) || WriteRecord(target, record, *before));
    }

    // As loaded, and with the edits of the last CollectParams.
    DeviceConfig::CEditedRecord<Record> m_params{std::optional(Record{})};
    Record m_edited{};
};
