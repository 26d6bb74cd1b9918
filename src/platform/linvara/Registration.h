#pragma once

#include "platform/linvara/Interfaces.h"

#include <shared_mutex>
#include <tuple>

namespace linvara {

// What the client has registered. It stays while an object of this class lives: one for each request.
class CRegistration {
public:
    template <class Inter> Inter* Get() const // null: nothing registered
    {
        return std::get<Inter*>(s_interfaces);
    }

    template <class Inter> static void Register(Inter* inter)
    {
        const std::unique_lock lock(s_mutex);
        std::get<Inter*>(s_interfaces) = inter;
    }

private:
    using Interfaces = std::tuple<groups::GroupsInter*, security::SecurityInter*, devices::storage::StorageInter*,
        devices::streammedia::StreamMediaInter*>;

    static std::shared_mutex s_mutex;
    static Interfaces s_interfaces;

    const std::shared_lock<std::shared_mutex> m_lock{s_mutex};
};

} // namespace linvara
