#include "ui/Servers/ServerList.h"

#include "api/ItemRole.h"
#include "platform/toolkit/LineEdits.h"
#include "platform/toolkit/MutilColumnFilterProxyModel.h"
#include "platform/toolkit/Validators.h"

#include <QHeaderView>
#include <QLabel>
#include <QTreeView>

using namespace SentrelGUIToolkit;

CServerList::CServerList(const Parts& parts, QAbstractItemModel& model, QObject* parent)
    : QObject(parent)
    , m_parts(parts)
    , m_proxy(new CMutilColumnFilterProxyModel(this))
{
    QTreeView& view = *parts.View;
    m_proxy->setDynamicSortFilter(false);
    m_proxy->setSourceModel(&model);
    view.setModel(m_proxy);
    view.setSelectionMode(QAbstractItemView::ExtendedSelection);
    view.setSortingEnabled(true);
    OnSort(0);
    view.sortByColumn(0, Qt::AscendingOrder);
    for (int column = 0; column < parts.Widths.size(); ++column)
        view.setColumnWidth(column, parts.Widths[column]);
    parts.Search->setValidator(new CRegExpValidator(32, this));
    ShowCount(model.rowCount());
    MakeCurrent(0);

    connect(parts.Search, &CFilterLineEdit::SignalFilterChanged, this, &CServerList::OnSearch);
    connect(view.header(), &QHeaderView::sortIndicatorChanged, this, &CServerList::OnSort);
    connect(view.selectionModel(), &QItemSelectionModel::selectionChanged, this, &CServerList::SignalSelectionChanged);
    connect(&model, &QAbstractItemModel::rowsInserted, this, &CServerList::OnRowInserted);
    connect(&model, &QAbstractItemModel::rowsRemoved, this, &CServerList::OnRowRemoved);
    connect(&model, &QAbstractItemModel::dataChanged, this, [this] { ShowCount(m_proxy->sourceModel()->rowCount()); });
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
    return selected.size() == 1 ? selected.first() : m_proxy->mapToSource(m_parts.View->currentIndex());
}

void CServerList::MakeCurrent(int row)
{
    m_parts.View->selectionModel()->setCurrentIndex(
        m_proxy->index(row, 0), QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
}

void CServerList::MakeLastCurrent()
{
    MakeCurrent(m_proxy->rowCount() - 1);
}

int CServerList::GetRowAboveSelection() const
{
    const QModelIndexList selected = m_parts.View->selectionModel()->selectedRows();
    return selected.size() == 1 ? std::max(selected.first().row() - 1, 0) : 0;
}

void CServerList::ExpectRemoval(int currentRow)
{
    m_rowsAfterRemoval.append(currentRow);
}

void CServerList::OnSearch(const QString& text)
{
    m_proxy->SetCoustomFilter(
        QRegularExpression(QRegularExpression::escape(text.trimmed()), QRegularExpression::CaseInsensitiveOption));
    // Rows that pass again have come back in the model's order.
    m_proxy->sort(m_proxy->sortColumn(), m_proxy->sortOrder());
    MakeCurrent(0);
}

void CServerList::OnSort(int column)
{
    m_proxy->setSortRole(m_parts.KeyColumns.contains(column) ? int(ItemRole::SortKey) : int(Qt::DisplayRole));
}

void CServerList::OnRowInserted()
{
    MakeLastCurrent();
    ShowCount(m_proxy->rowCount());
}

void CServerList::OnRowRemoved()
{
    if (m_rowsAfterRemoval.isEmpty())
        MakeLastCurrent();
    else
        MakeCurrent(m_rowsAfterRemoval.takeFirst());
    ShowCount(m_proxy->rowCount());
}

void CServerList::ShowCount(int count)
{
    m_parts.Title->setText(m_parts.TitleText.arg(count));
}
