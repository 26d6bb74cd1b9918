#pragma once

#include <QAbstractItemModel>
#include <QMap>

// Remembers the ticked rows of a picker that are deleted while it is open.
class CDeletedTicks : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void Watch(const QAbstractItemModel& model); // from now on it alone
    void Tell(QWidget* page) const; // by name, if there are any

private:
    void OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
    void OnRowsInserted(const QModelIndex& parent, int first, int last);

    const QAbstractItemModel* m_model = nullptr;
    QMap<QString, QString> m_names; // by kind and id of the element
};
