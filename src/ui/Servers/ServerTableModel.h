#pragma once

#include <QStandardItemModel>

// A table that is only read, with left-aligned headers.
class CServerTableModel : public QStandardItemModel {
    Q_OBJECT

protected:
    CServerTableModel(const QStringList& headers, QObject* parent);

    using Row = QList<QStandardItem*>;
    Row MakeRow() const;
    Row GetRow(int row) const;
    static void SetAddress(QStandardItem& cell, const QString& address); // with its sort key
};
