#pragma once

#include <cstring>
#include <optional>
#include <type_traits>
#include <utility>

namespace DeviceConfig {

// A record, or a part of one, while a page edits it: what the device has, and a copy to change. Since the copy begins
// as all the bytes that were read, a save changes only the fields that were set.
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

    bool IsModified() const { return m_edited && std::memcmp(&*m_edited, &*m_loaded, sizeof(Record)) != 0; }
    void Restore() { m_edited = m_loaded; }

    // Hands the record to "write" only when it was changed, and answers its result. After 0 the change counts as
    // saved; after a failure it is still there for the next try.
    template <class Write> int Save(Write write)
    {
        const int result = IsModified() ? write(*std::as_const(m_edited)) : 0;
        if (result == 0)
            m_loaded = m_edited;
        return result;
    }

private:
    std::optional<Record> m_loaded;
    std::optional<Record> m_edited;
};

} // namespace DeviceConfig
