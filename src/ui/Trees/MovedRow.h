#pragma once

#include "api/Id.h"

#include <QAbstractItemView>
#include <QTimer>

// Keeps the current row of a tree with its group or element. In the model a move is a removal and, a moment later, an
// insertion, and a view goes on to the neighbour meanwhile.
class CMovedRow : public QObject {
    Q_OBJECT

public:
    enum AfterDeletion { Neighbour, Nothing }; // what is current when the row doesn't come back

    CMovedRow(QAbstractItemView& view, AfterDeletion afterDeletion);

    void Watch(QAbstractItemModel* model); // before the view gets it; null: none

    bool IsUnderWay() const; // until the row is back nothing is current, and the view's signals mean nothing

signals:
    void SignalLost(); // it was deleted on its way, or the model doesn't show it any more

private:
    struct Entity {
        int IdRole = 0;
        sentrel::ID Id;

        static Entity Of(const QModelIndex& row);
        bool Exists() const;
        bool operator==(const Entity&) const = default;
    };

    void OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
    void OnRowsInserted();
    void OnLost();

    QAbstractItemView& m_view;
    const AfterDeletion m_afterDeletion;
    QAbstractItemModel* m_model = nullptr;
    Entity m_moved;
    QTimer m_patience;
};
