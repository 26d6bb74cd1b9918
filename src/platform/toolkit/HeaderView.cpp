/*
 * Draws tickable header sections and divides the header's width among its columns. Changes in the
 * model start a timer, whose ShowRowsState works out each tick from the rows and stores it in the
 * model's header data, where paintSection reads it back. A press on a box is held in
 * m_pressedSection and withheld from the base class; a release on the same box changes the rows
 * and emits the signal. ShareWidth runs after a resize or a new column count and uses m_ownWidths
 * and m_sharedWidth to tell given widths from those it set itself.
 */
#include "platform/toolkit/HeaderView.h"

#include "api/ItemRole.h"

#include <QMouseEvent>
#include <QPainter>

namespace SentrelGUIToolkit {

static constexpr int Margin = 4;
static constexpr int Padding = 8; // of the cells beneath
static constexpr int TextGap = 4; // as in the cells beneath

CHeaderView::CHeaderView(Qt::Orientation orientation, QWidget* parent)
    : QHeaderView(orientation, parent)
{
    setDefaultAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    setStretchLastSection(true);
    // With an interval of 0 the timer fires once control is back in the event loop, so 500
    // dataChanged signals in a row cost one walk over the rows, not 500.
    m_rowsChanged.setSingleShot(true);
    m_rowsChanged.setInterval(0);
    connect(&m_rowsChanged, &QTimer::timeout, this, &CHeaderView::ShowRowsState);
    // Section numbers may mean other columns once the count changes, so the remembered widths go.
    // The sharing is queued to let the header, and code that sets widths right afterwards, finish
    // first.
    connect(this, &QHeaderView::sectionCountChanged, this, [this] { m_ownWidths.clear(); });
    connect(this, &QHeaderView::sectionCountChanged, this, &CHeaderView::ShareWidth, Qt::QueuedConnection);
}

void CHeaderView::setModel(QAbstractItemModel* model)
{
    const auto restart = qOverload<>(&QTimer::start);
    // Cuts only the links to the timer; those of QHeaderView to the old model are its own to undo.
    if (this->model())
        disconnect(this->model(), nullptr, &m_rowsChanged, nullptr);
    QHeaderView::setModel(model);
    if (!model)
        return;
    connect(model, &QAbstractItemModel::dataChanged, &m_rowsChanged, restart);
    connect(model, &QAbstractItemModel::rowsInserted, &m_rowsChanged, restart);
    connect(model, &QAbstractItemModel::rowsRemoved, &m_rowsChanged, restart);
    connect(model, &QAbstractItemModel::modelReset, &m_rowsChanged, restart);
    // ShowRowsState writes header data itself and so may start the timer again. Where the model
    // keeps the value, the next pass finds it equal, writes nothing and the cycle ends.
    connect(model, &QAbstractItemModel::headerDataChanged, &m_rowsChanged, restart);
    m_rowsChanged.start();
}

void CHeaderView::SetAutoChangeCheckbox(bool on)
{
    m_autoChangeCheckbox = on;
}

bool CHeaderView::HasCheckBox(int section) const
{
    // A point beyond the last section gives section -1, which must not reach the model.
    return section >= 0 && model() && model()->headerData(section, orientation(), ItemRole::HeaderCheckable).toBool();
}

QRect CHeaderView::CheckBoxRect(const QRect& sectionRect) const
{
    const QSize size(style()->pixelMetric(QStyle::PM_IndicatorWidth, nullptr, this),
        style()->pixelMetric(QStyle::PM_IndicatorHeight, nullptr, this));
    const QRect free = sectionRect.adjusted(Padding, 0, -Padding, 0);
    return QStyle::alignedRect(layoutDirection(), Qt::AlignLeft | Qt::AlignVCenter, size, free);
}

void CHeaderView::paintSection(QPainter* painter, const QRect& rect, int section) const
{
    if (!HasCheckBox(section) || !rect.isValid()) {
        QHeaderView::paintSection(painter, rect, section);
        return;
    }
    QStyleOptionHeaderV2 option;
    initStyleOption(&option);
    initStyleOptionForIndex(&option, section);
    option.rect = rect;
    // The text is taken out so that the style paints the section without it; it is drawn further
    // down, beside the box.
    const QString text = std::exchange(option.text, QString());
    painter->save();
    style()->drawControl(QStyle::CE_Header, &option, painter, this);
    painter->restore(); // the style leaves its clipping behind

    QStyleOptionViewItem box;
    box.initFrom(this);
    box.rect = CheckBoxRect(rect);
    const bool ticked = model()->headerData(section, orientation(), Qt::CheckStateRole).toInt() == Qt::Checked;
    // initFrom copies the header's focus, which would put a focus mark on the box.
    box.state = (box.state & ~QStyle::State_HasFocus) | (ticked ? QStyle::State_On : QStyle::State_Off);
    style()->drawPrimitive(QStyle::PE_IndicatorItemViewItemCheck, &box, painter, parentWidget());

    option.text = text;
    // With rect.left() at 100 and a box from 108 to 123, the left edge moves by 123 + 1 + 4 - 100
    // = 28, so the text starts at 128.
    option.rect = rect.adjusted(box.rect.right() + 1 + TextGap - rect.left(), 0, 0, 0);
    style()->drawControl(QStyle::CE_HeaderLabel, &option, painter, this);
}

QSize CHeaderView::sectionSizeFromContents(int section) const
{
    QSize size = QHeaderView::sectionSizeFromContents(section);
    if (HasCheckBox(section))
        size.rwidth() += TextGap + style()->pixelMetric(QStyle::PM_IndicatorWidth, nullptr, this);
    return size;
}

// The section whose check box a click there means. Its text belongs to the box, unless a click on it sorts.
int CHeaderView::CheckBoxAt(const QPoint& point) const
{
    const int section = logicalIndexAt(point);
    if (!HasCheckBox(section))
        return -1;
    // Built in viewport coordinates, scrolling included, to match the mouse position.
    const QRect rect(sectionViewportPosition(section), 0, sectionSize(section), height());
    const QRect box = CheckBoxRect(rect).adjusted(-Margin, -Margin, Margin, Margin);
    return !sectionsClickable() || box.contains(point) ? section : -1;
}

void CHeaderView::mousePressEvent(QMouseEvent* event)
{
    // The base class shows this cursor over the handle between two sections, so a press there
    // stays a resize even close to a box.
    const bool resizes = viewport()->cursor().shape() == Qt::SplitHCursor;
    m_pressedSection = event->button() == Qt::LeftButton && !resizes ? CheckBoxAt(event->position().toPoint()) : -1;
    if (m_pressedSection < 0)
        QHeaderView::mousePressEvent(event);
}

void CHeaderView::mouseReleaseEvent(QMouseEvent* event)
{
    // The base class never saw a press on a box, so it gets no release for it either. Leaving the
    // box before the release cancels the click.
    const int pressed = std::exchange(m_pressedSection, -1);
    if (pressed < 0)
        QHeaderView::mouseReleaseEvent(event);
    else if (pressed == CheckBoxAt(event->position().toPoint()))
        ClickCheckBox(pressed);
}

static void AddCheckableRows(
    const QAbstractItemModel& model, int column, const QModelIndex& parent, QModelIndexList& rows)
{
    constexpr Qt::ItemFlags wanted = Qt::ItemIsEnabled | Qt::ItemIsUserCheckable;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex index = model.index(row, column, parent);
        if ((index.flags() & wanted) == wanted)
            rows.append(index);
        // Children hang from column 0 whatever column is being collected. The walk also goes below
        // rows that are not checkable themselves.
        AddCheckableRows(model, column, model.index(row, 0, parent), rows);
    }
}

QModelIndexList CHeaderView::CheckableRows(int section) const
{
    QModelIndexList rows;
    AddCheckableRows(*model(), section, {}, rows);
    return rows;
}

Qt::CheckState CHeaderView::RowsState(int section) const
{
    const QModelIndexList rows = CheckableRows(section);
    // all_of is true for an empty list, hence the second test: a header without checkable rows
    // stays unticked. With 3 of 4 rows ticked it is unticked too, and a click ticks all four.
    const bool all = std::all_of(rows.begin(), rows.end(),
        [](const QModelIndex& row) { return row.data(Qt::CheckStateRole).toInt() == Qt::Checked; });
    return all && !rows.isEmpty() ? Qt::Checked : Qt::Unchecked;
}

void CHeaderView::ClickCheckBox(int section)
{
    // Asked of the rows, as the state stored in the header may lag behind until the timer fires.
    const Qt::CheckState state = RowsState(section) == Qt::Checked ? Qt::Unchecked : Qt::Checked;
    if (m_autoChangeCheckbox) {
        const QModelIndexList indexes = CheckableRows(section);
        const QList<QPersistentModelIndex> rows(indexes.begin(), indexes.end()); // a row may leave when another changes
        for (const QPersistentModelIndex& row : rows)
            model()->setData(row, state, Qt::CheckStateRole);
        // Done at once, so that receivers of the signal find the header in step with the rows.
        ShowRowsState();
    }
    emit SignalHeadClicked(state);
}

void CHeaderView::ShowRowsState()
{
    // The model and the count are asked anew in each round, because setHeaderData runs whatever is
    // connected to the model.
    for (int section = 0; model() && section < count(); ++section) {
        if (!HasCheckBox(section))
            continue;
        const Qt::CheckState state = RowsState(section);
        if (model()->headerData(section, orientation(), Qt::CheckStateRole).toInt() != state)
            model()->setHeaderData(section, orientation(), static_cast<int>(state), Qt::CheckStateRole);
    }
}

void CHeaderView::resizeEvent(QResizeEvent* event)
{
    QHeaderView::resizeEvent(event);
    ShareWidth();
}

// From the model, the view's owner or the operator.
bool CHeaderView::HasOwnWidth(int section)
{
    const int width = sectionSize(section);
    // A width that is neither the default nor the last shared one was set elsewhere. With a
    // default of 100 and a share of 180, a section of 240 is entered here and stays its own, even
    // if a later share is also 240.
    if ((width != defaultSectionSize() && width != m_sharedWidth) || sectionResizeMode(section) != Interactive
        || model()->headerData(section, orientation(), ItemRole::ColumnWidth).isValid())
        m_ownWidths.insert(section);
    return m_ownWidths.contains(section);
}

// The last column takes its share by itself, as it is stretched.
void CHeaderView::ShareWidth()
{
    // Gathered in visual order without hidden sections, so the last entry is the stretched one.
    QList<int> sections;
    for (int place = 0; place < count(); ++place) {
        if (!isSectionHidden(logicalIndex(place)))
            sections << logicalIndex(place);
    }
    if (sections.isEmpty() || !stretchLastSection())
        return;
    sections.removeLast();
    int free = viewport()->width();
    sections.removeIf([&](int section) {
        const bool hasOwn = HasOwnWidth(section);
        free -= hasOwn ? sectionSize(section) : 0;
        return hasOwn;
    });
    // With 900 pixels, five visible columns and one of them fixed at 200, three are left in the
    // list: 700 / (3 + 1) = 175 each, and the stretched column gets the rest. A share below the
    // default size is raised to it, and the header then outgrows the view. HasOwnWidth needs the
    // previous share, so this is set only after the loop.
    m_sharedWidth = std::max(defaultSectionSize(), free / int(sections.size() + 1));
    for (const int section : sections)
        resizeSection(section, m_sharedWidth);
}

} // namespace SentrelGUIToolkit
