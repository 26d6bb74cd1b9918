#pragma once

#include "api/Id.h"

#include <atomic>
#include <shared_mutex>

namespace sentrel {

// A stored object of the logical layer. After its deletion it is set aside, not freed, and keeps its id.
class CEntity {
public:
    explicit CEntity(ID id)
        : m_id(id)
    {
    }
    virtual ~CEntity() = default;
    CEntity(const CEntity&) = delete;
    CEntity& operator=(const CEntity&) = delete;

    ID GetID() const { return m_id; }
    bool IsValid() const { return m_valid; }
    void SetDeleted() { m_valid = false; }

private:
    const ID m_id;
    std::atomic<bool> m_valid = true;
};

// Guards groups and their elements. Changes come from the GUI thread alone; it is never held while the database,
// a device or an observer is called.
std::shared_mutex& GroupMutex();

} // namespace sentrel
