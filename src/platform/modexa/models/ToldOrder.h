#pragma once

#include "api/Id.h"

#include <algorithm>
#include <vector>

namespace Modexa {

// The order of groups or elements as the notices have told it so far. Notices come late: some entries are gone already
// when their turn comes, and get no row. They are counted all the same until their removal is told.
class CToldOrder {
public:
    // Past the end is the last place.
    void Insert(sentrel::ID id, int index)
    {
        m_ids.insert(m_ids.begin() + std::min<std::ptrdiff_t>(index, std::ssize(m_ids)), id);
    }

    void Remove(sentrel::ID id) { std::erase(m_ids, id); }

    // How many entries before this one have a row.
    template <class HasRow> int CountRowsBefore(sentrel::ID id, const HasRow& hasRow) const
    {
        return static_cast<int>(std::count_if(m_ids.begin(), std::find(m_ids.begin(), m_ids.end(), id), hasRow));
    }

    void Append(sentrel::ID id) { m_ids.push_back(id); }

private:
    std::vector<sentrel::ID> m_ids;
};

} // namespace Modexa
