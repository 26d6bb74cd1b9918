#pragma once

#include "platform/toolkit/UserData.h"

#include <QHash>

namespace SentrelGUIToolkit {

// The values that belong to the pictures of a list, by picture number.
class CPicDataModel {
public:
    CUserDataInterface GetItem(unsigned int number) const { return m_items.value(number); }
    void AddItem(unsigned int number, const CUserDataInterface& item) { m_items.insert(number, item); }
    int GetItemNum() const { return static_cast<int>(m_items.size()); }
    void Clear() { m_items.clear(); }

private:
    QHash<unsigned int, CUserDataInterface> m_items;
};

} // namespace SentrelGUIToolkit
