/*
 * Ties a tree view, a search field and a title to one source model through a proxy that filters
 * and sorts. The view and its selection work in proxy rows, while GetSelected and GetChosen hand
 * out source rows, which callers can pass to the model. A search narrows the proxy and makes its
 * first row current. Changes of the source refresh the title and the empty text and look for the
 * row that Select still waits for.
 */
#include "ui/Servers/ServerList.h"

#include "api/ItemRole.h"
#include "platform/toolkit/LineEdits.h"
#include "platform/toolkit/MutilColumnFilterProxyModel.h"
#include "platform/toolkit/TreeView.h"
#include "platform/toolkit/Validators.h"
#include "ui/Trees/RowId.h"

#include <QHeaderView>
#include <QLabel>

using namespace SentrelGUIToolkit;

CServerList::CServerList(const Parts& parts, QAbstractItemModel& model, QObject* parent)
    : QObject(parent)
    , m_parts(parts)
    , m_proxy(new CMutilColumnFilterProxyModel(this))
    , m_emptyText(parts.View->property("emptyText").toString())
{
    CTreeView& view = *parts.View;
    m_proxy->setSourceModel(&model);
    // Before the view does, which would pass on to a neighbour.
    connect(m_proxy, &QAbstractItemModel::rowsAboutToBeRemoved, this,
        [this](const QModelIndex&, int first, int last) { OnRowsAboutToBeRemoved(first, last); });
    view.setModel(m_proxy);
    view.setSelectionMode(QAbstractItemView::ExtendedSelection);
    view.setSortingEnabled(true);
    // Called by hand, because OnSort is connected to the header only further down and would miss
    // the sort that follows.
    OnSort(0);
    view.sortByColumn(0, Qt::AscendingOrder);
    for (int column = 0; column < parts.Widths.size(); ++column)
        view.setColumnWidth(column, parts.Widths[column]);
    parts.Search->setValidator(new CRegExpValidator(32, this));
    MakeCurrent(m_proxy->index(0, 0));
    OnRowsChanged();

    connect(parts.Search, &CFilterLineEdit::SignalFilterChanged, this, &CServerList::OnSearch);
    connect(view.header(), &QHeaderView::sortIndicatorChanged, this, &CServerList::OnSort);
    // setModel gives the view a new selection model, so this connection has to come after it.
    connect(view.selectionModel(), &QItemSelectionModel::selectionChanged, this, &CServerList::SignalSelectionChanged);
    // The proxy connected itself to the source in setSourceModel, so it knows of the change before
    // OnRowsChanged searches it.
    connect(&model, &QAbstractItemModel::rowsInserted, this, &CServerList::OnRowsChanged);
    connect(&model, &QAbstractItemModel::rowsRemoved, this, &CServerList::OnRowsChanged);
    connect(&model, &QAbstractItemModel::dataChanged, this, &CServerList::OnRowsChanged);
}

QModelIndexList CServerList::GetSelected() const
{
    QModelIndexList rows = m_parts.View->selectionModel()->selectedRows();
    for (QModelIndex& row : rows)
        row = m_proxy->mapToSource(row);
    return rows;
}

QModelIndex CServerList::GetChosen() const
{
    const QModelIndexList selected = GetSelected();
    // With no row or several selected, the current row decides. There may be none, and then the
    // result is invalid.
    return selected.size() == 1 ? selected.first() : m_proxy->mapToSource(m_parts.View->currentIndex());
}

void CServerList::MakeCurrent(const QModelIndex& row)
{
    m_parts.View->selectionModel()->setCurrentIndex(
        row, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
}

void CServerList::SetEmptyText(const QString& text)
{
    m_emptyText = text;
    OnRowsChanged();
}

void CServerList::Select(sentrel::ID id)
{
    // Kept until a visible row has this id. A row that the search hides is found once a later
    // search lets it through.
    m_awaited = id;
    OnRowsChanged();
}

sentrel::ID CServerList::GetNeighbour() const
{
    const QItemSelectionModel& selection = *m_parts.View->selectionModel();
    const QModelIndexList selected = selection.selectedRows();
    if (selected.isEmpty())
        return {};
    // Starts above the topmost selected row and walks down past selected ones. With rows 0 and 1
    // selected it goes from -1 to 2; with rows 2 and 3 selected it stays at 1. If all rows are
    // selected it ends behind the last one, where the index is invalid.
    int row = std::ranges::min(selected, {}, &QModelIndex::row).row() - 1;
    while (row < 0 || selection.isRowSelected(row))
        ++row;
    return RowId(m_proxy->index(row, 0), ItemRole::SecondValue);
}

void CServerList::OnSearch(const QString& text)
{
    // Escaped, so that a typed dot matches a dot and not any character.
    m_proxy->SetCoustomFilter(
        QRegularExpression(QRegularExpression::escape(text.trimmed()), QRegularExpression::CaseInsensitiveOption));
    MakeCurrent(m_proxy->index(0, 0));
    OnRowsChanged();
}

void CServerList::OnSort(int column)
{
    m_proxy->setSortRole(m_parts.KeyColumns.contains(column) ? int(ItemRole::SortKey) : int(Qt::DisplayRole));
}

void CServerList::OnRowsChanged()
{
    const QAbstractItemModel& model = *m_proxy->sourceModel();
    const QString search = m_parts.Search->text().trimmed();
    m_parts.Title->setText(m_parts.TitleText.arg(model.rowCount()));
    m_parts.View->SetEmptyText(model.rowCount() == 0 ? m_emptyText : tr("No row contains \"%1\".").arg(search));
    for (int row = 0; m_awaited != -1 && row < m_proxy->rowCount(); ++row) {
        const QModelIndex index = m_proxy->index(row, 0);
        if (RowId(index, ItemRole::SecondValue) == m_awaited) {
            // Cleared before MakeCurrent, so that slots reached by the selection change find no
            // pending id.
            m_awaited = {};
            MakeCurrent(index);
        }
    }
}

// Where the current row goes, none is current: the next click would act on a neighbour that nobody chose.
void CServerList::OnRowsAboutToBeRemoved(int first, int last)
{
    // Both bounds are proxy rows, as is the current index, so they compare directly. A search that
    // hides the current row also comes through here; OnSearch then makes the first match current.
    QItemSelectionModel& selection = *m_parts.View->selectionModel();
    if (const int row = selection.currentIndex().row(); row >= first && row <= last)
        selection.setCurrentIndex({}, QItemSelectionModel::Clear);
}
