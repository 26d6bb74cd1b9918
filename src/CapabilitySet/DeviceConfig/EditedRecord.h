#pragma once

#include "CapabilitySet/DeviceConfig/FieldChanges.h"

#include <optional>
#include <type_traits>

namespace DeviceConfig {

// A record, or a part of one, while a page edits it: what the device had when it was read, and a copy to change. A save
// takes nothing back that others have set since: it reads the record again, and changes only what was edited.
template <class Record> class CEditedRecord {
    static_assert(std::is_trivially_copyable_v<Record>);

public:
    CEditedRecord() = default;
    // From a read. After a failed one there is nothing to edit or to save.
    CEditedRecord(const std::optional<Record>& read)
        : m_loaded(read)
        , m_edited(read)
    {
    }

    explicit operator bool() const { return m_edited.has_value(); }
    Record& operator*() { return m_edited.value(); }
    const Record& operator*() const { return m_edited.value(); }
    Record* operator->() { return &**this; }
    const Record* operator->() const { return &**this; }
    const Record& GetLoaded() const { return m_loaded.value(); }

    bool IsModified() const { return m_edited && Differs(*m_edited, *m_loaded); }
    void Restore() { m_edited = m_loaded; }

    // "Read" answers the record as the device has it now, or nothing; "write" 0 or an error. Without an edit neither is
    // called. After 0 this holds what the device has, also what others have set: a page shows it again. After a
    // failure, which is -1 for a read, the edits are still there for the next try.
    template <class Read, class Write> int Save(Read read, Write write)
    {
        if (!IsModified())
            return 0;
        std::optional<Record> now = read();
        if (!now)
            return -1;
        const Record before = *now;
        CFieldChanges::Take(*m_loaded, *m_edited, *now);
        const int result = Differs(*now, before) ? write(std::as_const(*now)) : 0;
        if (result == 0)
            m_loaded = m_edited = now;
        return result;
    }

    // For a record that was read in the same breath.
    template <class Write> int SaveJustRead(Write write)
    {
        return Save([this] { return m_loaded; }, write);
    }

private:
    static bool Differs(const Record& one, const Record& other)
    {
        return std::memcmp(&one, &other, sizeof(Record)) != 0;
    }

    std::optional<Record> m_loaded;
    std::optional<Record> m_edited;
};

} // namespace DeviceConfig
