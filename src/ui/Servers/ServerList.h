#pragma once

#include "api/Id.h"

#include <QModelIndex>
#include <QObject>

class QLabel;

namespace SentrelGUIToolkit {
class CFilterLineEdit;
class CMutilColumnFilterProxyModel;
class CTreeView;
} // namespace SentrelGUIToolkit

// One list of a server page with its search field and its title, which counts the rows. Rows come and go without moving
// the selection: only what the operator does here moves it.
class CServerList : public QObject {
    Q_OBJECT

public:
    struct Parts {
        SentrelGUIToolkit::CTreeView* View;
        SentrelGUIToolkit::CFilterLineEdit* Search;
        QLabel* Title;
        QString TitleText; // %1 is the count
        QList<int> Widths; // of the first columns
        QList<int> KeyColumns; // sorted by their sort key, the others by their text
    };

    CServerList(const Parts& parts, QAbstractItemModel& model, QObject* parent);

    // Rows of the model.
    QModelIndexList GetSelected() const;
    QModelIndex GetChosen() const; // the one selected row, else the current one

    void SetEmptyText(const QString& text); // while there are no rows at all
    // The server with this id, now or as soon as its row comes.
    void Select(sentrel::ID id);
    // Of the nearest row that stays when the selected ones go, if possible above them.
    sentrel::ID GetNeighbour() const;

signals:
    void SignalSelectionChanged();

private:
    void OnSearch(const QString& text);
    void OnSort(int column);
    void OnRowsChanged();
    void OnRowsAboutToBeRemoved(int first, int last);
    void MakeCurrent(const QModelIndex& row); // as it is shown

    const Parts m_parts;
    SentrelGUIToolkit::CMutilColumnFilterProxyModel* const m_proxy;
    QString m_emptyText;
    sentrel::ID m_awaited; // whose row is to be selected
};
