#include "platform/toolkit/FilterTreeView.h"

#include <QCoreApplication>
#include <QPointer>
#include <QSet>

#include <algorithm>

namespace SentrelGUIToolkit {

// It does not sort: a click on the header must order all rows, not those of the page.
class CFilterTreeView::RowModel : public QAbstractTableModel {
public:
    using QAbstractTableModel::QAbstractTableModel;

    const Rows& GetRows() const { return m_rows; }

    template <class Change> void ChangeRows(Change change)
    {
        beginResetModel();
        change(m_rows);
        endResetModel();
    }

    void SetHeader(const QAbstractItemModel* header)
    {
        ChangeRows([&](Rows&) { m_header = header; });
    }

    int rowCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : int(m_rows.size()); }

    int columnCount(const QModelIndex& parent) const override
    {
        return parent.isValid() || !m_header ? 0 : m_header->columnCount();
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        return index.isValid() ? m_rows[std::size_t(index.row())]->data(index.column(), role) : QVariant();
    }

    QVariant headerData(int section, Qt::Orientation orientation, int role) const override
    {
        return m_header && orientation == Qt::Horizontal ? m_header->headerData(section, orientation, role)
                                                         : QVariant();
    }

private:
    QPointer<const QAbstractItemModel> m_header;
    Rows m_rows;
};

CFilterTreeView::CFilterTreeView(QWidget* parent)
    : CTableView(parent)
    , m_passing(new RowModel(this))
    , m_page(new RowModel(this))
{
    setModel(m_page);
}

CFilterTreeView::~CFilterTreeView()
{
    m_page->ChangeRows([](Rows& rows) { rows.clear(); }); // the base class outlives them
}

QString CFilterTreeView::BlankText()
{
    return QCoreApplication::translate("CFilterFrame", "(Blank)");
}

void CFilterTreeView::SetSourceModel(CTreeViewModel* header)
{
    m_passing->SetHeader(header);
    m_page->SetHeader(header);
    emit SignalReSetColumnWidth();
}

void CFilterTreeView::AddTopLevelItems(const QList<CTreeViewItem*>& rows)
{
    const auto known = std::ssize(m_sorted);
    for (CTreeViewItem* row : rows) {
        if (!row)
            continue;
        m_items.emplace_back(row);
        m_sorted.push_back(row);
    }
    if (!m_isSearching) {
        Sort();
        return;
    }
    const bool wasFirstPageFull = m_passing->GetRows().size() >= RowsOfAPage;
    Pass(m_sorted.begin() + known, m_sorted.end());
    if (!wasFirstPageFull)
        ShowPage(1);
    emit SignalModelChanged(PageCount(), int(m_passing->GetRows().size()), !wasFirstPageFull);
}

void CFilterTreeView::Clear()
{
    const auto items = std::exchange(m_items, {}); // they go when no model points at them
    m_sorted = Rows();
    ShowFromFirstPage();
}

QList<CTreeViewItem*> CFilterTreeView::GetTopLevelItems() const
{
    QList<CTreeViewItem*> items;
    items.reserve(TopLevelItemCount());
    for (const auto& item : m_items)
        items << item.get();
    return items;
}

void CFilterTreeView::StartSearch()
{
    m_isSearching = true;
}

void CFilterTreeView::EndSearch()
{
    m_isSearching = false;
    Sort();
}

void CFilterTreeView::StartFilterByTextgroup(
    const std::vector<QStringList>& allowed, const std::vector<bool>& unrestricted)
{
    std::vector<std::pair<int, QSet<QString>>> columns;
    for (std::size_t column = 0; column < std::min(allowed.size(), unrestricted.size()); ++column) {
        if (unrestricted[column])
            continue;
        QStringList texts = column == 0 ? allowed[0].value(0).split(u'|', Qt::SkipEmptyParts) : allowed[column];
        if (texts.contains(BlankText()))
            texts << QString();
        columns.emplace_back(int(column), QSet<QString>(texts.cbegin(), texts.cend()));
    }
    SetFilter([columns = std::move(columns)](const CTreeViewItem& row) {
        return std::ranges::all_of(
            columns, [&](const auto& column) { return column.second.contains(row.Text(column.first)); });
    });
}

void CFilterTreeView::StartFilterByCustomStr(const QString& keyword)
{
    SetFilter([keyword](const CTreeViewItem& row) {
        for (int column = 0; column < row.ColumnCount(); ++column) {
            const QStringView text = row.TextView(column);
            if (text.size() >= keyword.size() && text.contains(keyword, Qt::CaseInsensitive))
                return true;
        }
        return keyword.isEmpty();
    });
}

void CFilterTreeView::ResetFilterModel()
{
    SetFilter({});
}

const QAbstractItemModel* CFilterTreeView::GetModelNoPageInfo() const
{
    return m_passing;
}

void CFilterTreeView::OnCurrentPageChanged(int page)
{
    ShowPage(std::clamp(page, 1, PageCount()));
}

void CFilterTreeView::SetOrder(int column, Qt::SortOrder order)
{
    m_sortColumn = column;
    m_sortOrder = order;
    if (!m_isSearching)
        Sort();
}

void CFilterTreeView::SetFilter(Filter filter)
{
    m_filter = std::move(filter);
    ShowFromFirstPage();
}

// Rows with the same text stand as they came; the descending order is the ascending one backwards.
void CFilterTreeView::Sort()
{
    const auto textOf = [this](const auto& item) { return item->TextView(m_sortColumn); };
    if (std::ranges::is_sorted(m_items, std::less(), textOf)) {
        std::ranges::transform(m_items, m_sorted.begin(), [](const auto& item) { return item.get(); });
    } else {
        using Key = std::pair<QStringView, const CTreeViewItem*>;
        std::vector<Key> keys;
        keys.reserve(m_items.size());
        for (const auto& item : m_items)
            keys.emplace_back(textOf(item), item.get());
        std::ranges::stable_sort(keys, std::less(), &Key::first);
        std::ranges::transform(keys, m_sorted.begin(), &Key::second);
    }
    if (m_sortOrder == Qt::DescendingOrder)
        std::ranges::reverse(m_sorted);
    ShowFromFirstPage();
}

void CFilterTreeView::Pass(Rows::const_iterator begin, Rows::const_iterator end)
{
    m_passing->ChangeRows([&](Rows& rows) {
        std::copy_if(begin, end, std::back_inserter(rows),
            [this](const CTreeViewItem* row) { return !m_filter || m_filter(*row); });
    });
}

void CFilterTreeView::ShowFromFirstPage()
{
    m_passing->ChangeRows([this](Rows& rows) {
        rows.clear();
        if (m_sorted.empty())
            rows.shrink_to_fit();
    });
    Pass(m_sorted.begin(), m_sorted.end());
    ShowPage(1);
    emit SignalModelChanged(PageCount(), int(m_passing->GetRows().size()), true);
}

void CFilterTreeView::ShowPage(int page)
{
    const Rows& passing = m_passing->GetRows();
    const auto at = [&](int pages) {
        return passing.begin() + std::min<std::ptrdiff_t>(pages * RowsOfAPage, std::ssize(passing));
    };
    m_page->ChangeRows([&](Rows& rows) { rows.assign(at(page - 1), at(page)); });
    scrollToTop();
}

int CFilterTreeView::PageCount() const
{
    return std::max(1, (int(m_passing->GetRows().size()) + RowsOfAPage - 1) / RowsOfAPage);
}

} // namespace SentrelGUIToolkit
