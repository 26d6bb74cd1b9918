#pragma once

#include <QAbstractItemModel>

// The texts of the first column in one line: "Yard(North South) Hall".
inline QString Outline(const QAbstractItemModel& model, const QModelIndex& parent = {})
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex index = model.index(row, 0, parent);
        rows << index.data().toString() + (model.hasChildren(index) ? '(' + Outline(model, index) + ')' : QString());
    }
    return rows.join(' ');
}

// The row with this text, at any depth.
inline QModelIndex RowOf(const QAbstractItemModel& model, const QString& text)
{
    return model.match(model.index(0, 0), Qt::DisplayRole, text, 1, Qt::MatchExactly | Qt::MatchRecursive).value(0);
}
