#pragma once

#include "platform/toolkit/TableView.h"
#include "platform/toolkit/TreeViewItem.h"

#include <QStandardItemModel>

#include <functional>
#include <memory>

namespace SentrelGUIToolkit {

using CTreeViewModel = QStandardItemModel;

// Holds all rows of a result, sorts and filters them, and shows one page.
class CFilterTreeView : public CTableView {
    Q_OBJECT

public:
    static constexpr int RowsOfAPage = 100;

    explicit CFilterTreeView(QWidget* parent = nullptr);
    ~CFilterTreeView() override;

    static QString BlankText(); // an empty cell in the lists of a filter

    // Gives the columns and their headers. It keeps its owner.
    void SetSourceModel(CTreeViewModel* header);

    void AddTopLevelItems(const QList<CTreeViewItem*>& rows); // takes them over
    void Clear();
    int TopLevelItemCount() const { return int(m_items.size()); } // whatever the filter
    QList<CTreeViewItem*> GetTopLevelItems() const;

    // Until EndSearch the rows stand in the order of their arrival.
    void StartSearch();

    // One entry for each column; an empty one allows nothing. That of the first holds one text: the allowed ones joined
    // by "|".
    void StartFilterByTextgroup(const std::vector<QStringList>& allowed, const std::vector<bool>& unrestricted);
    // Keeps the rows in which a cell holds the keyword, in any case.
    void StartFilterByCustomStr(const QString& keyword);
    void ResetFilterModel();

    void SetAscendingOrder(int column) { SetOrder(column, Qt::AscendingOrder); }
    void SetDescendingOrder(int column) { SetOrder(column, Qt::DescendingOrder); }

    // All rows that pass, in order. Another thread may read it as long as rows, filter and order stay.
    const QAbstractItemModel* GetModelNoPageInfo() const;

public slots:
    void EndSearch();
    void OnCurrentPageChanged(int page); // from 1

protected:
    bool HidesRows() const override { return !m_items.empty(); }

signals:
    // After every change of rows, filter or order. The rows are those that pass.
    void SignalModelChanged(int pages, int rows, bool backToFirstPage);
    // The header was built anew.
    void SignalReSetColumnWidth();

private:
    class RowModel;
    using Rows = std::vector<const CTreeViewItem*>;
    using Filter = std::function<bool(const CTreeViewItem&)>;

    void SetOrder(int column, Qt::SortOrder order);
    void SetFilter(Filter filter);
    void Sort();
    void Pass(Rows::const_iterator begin, Rows::const_iterator end);
    void ShowFromFirstPage();
    void ShowPage(int page);
    int PageCount() const;

    std::vector<std::unique_ptr<CTreeViewItem>> m_items; // in the order of their arrival
    Rows m_sorted;
    RowModel* const m_passing;
    RowModel* const m_page;
    Filter m_filter; // empty: every row passes
    int m_sortColumn = -1;
    Qt::SortOrder m_sortOrder = Qt::AscendingOrder;
    bool m_isSearching = false;
};

} // namespace SentrelGUIToolkit
