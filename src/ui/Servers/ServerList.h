#pragma once

#include <QModelIndex>
#include <QObject>

class QLabel;
class QTreeView;

namespace SentrelGUIToolkit {
class CFilterLineEdit;
class CMutilColumnFilterProxyModel;
} // namespace SentrelGUIToolkit

// One list of a server page with its search field and its title, which counts the rows. A new row comes last and
// becomes the current one.
class CServerList : public QObject {
    Q_OBJECT

public:
    struct Parts {
        QTreeView* View;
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

    // Rows as they are shown.
    void MakeCurrent(int row);
    void MakeLastCurrent();
    int GetRowAboveSelection() const; // 0 unless exactly one is selected
    // This row becomes the current one also when the next row has gone.
    void ExpectRemoval(int currentRow);

signals:
    void SignalSelectionChanged();

private:
    void OnSearch(const QString& text);
    void OnSort(int column);
    void OnRowInserted();
    void OnRowRemoved();
    void ShowCount(int count);

    const Parts m_parts;
    SentrelGUIToolkit::CMutilColumnFilterProxyModel* const m_proxy;
    QList<int> m_rowsAfterRemoval;
};
