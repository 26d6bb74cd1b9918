#pragma once

#include <QComboBox>

// Lists whose items carry the codes of a record's field.
namespace CodeLists {

inline void Select(QComboBox& list, unsigned code)
{
    list.setCurrentIndex(list.findData(int(code)));
}

// A code that the list doesn't have stays as it came.
template <class Field> void Take(const QComboBox& list, Field& field)
{
    if (list.currentIndex() >= 0)
        field = Field(list.currentData().toInt());
}

} // namespace CodeLists
