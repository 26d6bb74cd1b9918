#pragma once

#include "api/Id.h"

#include <QModelIndex>

// The id that the row holds under this role; -1 when it holds none.
inline sentrel::ID RowId(const QModelIndex& index, int role)
{
    const QVariant id = index.data(role);
    return id.isValid() ? sentrel::ID(id.toUInt()) : sentrel::ID();
}
