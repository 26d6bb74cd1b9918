/*
 * Paints the cells of item views with their picture buttons, finds the button under a point, and
 * opens and reads the cell editors. ButtonRect is the common ground: paint, ButtonAt and the text
 * cut in initStyleOption all ask it, so picture, click area and text agree, and a subclass moves
 * the buttons by overriding it alone. Edited values go through setModelData, which then tells the
 * enclosing CTreeView.
 */
#include "platform/toolkit/ItemViewDelegate.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/TreeView.h"

#include <QComboBox>
#include <QHelpEvent>
#include <QLineEdit>
#include <QPainter>

namespace SentrelGUIToolkit {

static constexpr int ButtonSize = 16;
static constexpr int ButtonSpacing = 4;
static constexpr int CellPadding = 5; // with the style's own margin, that of the header
static constexpr auto ButtonRoles = {ItemRole::FirstButtonPixmap, ItemRole::SecondButtonPixmap};

// Models may hand over a pixmap or an icon. Other values give a null icon, which the callers take
// as no button.
static QIcon Picture(const QModelIndex& index, int role)
{
    const QVariant value = index.data(role);
    return value.typeId() == QMetaType::QPixmap ? QIcon(value.value<QPixmap>()) : value.value<QIcon>();
}

// In a cell without text the picture stands under the header's alignment and the whole cell is its
// click area.
static bool StandsAlone(const QModelIndex& index)
{
    return index.data().toString().isEmpty();
}

static const QStyle& StyleOf(const QStyleOptionViewItem& option)
{
    return option.widget ? *option.widget->style() : *QApplication::style();
}

// The branches of a tree keep its first column off the edge.
static int PaddingOf(const QStyleOptionViewItem& option, const QModelIndex& index)
{
    const auto* tree = qobject_cast<const QTreeView*>(option.widget);
    // Tables and lists get 0, as does the first column of a tree that shows branches.
    return tree && (index.column() > 0 || !tree->rootIsDecorated()) ? CellPadding : 0;
}

// What doesn't say where it stands, stands under its header.
static Qt::Alignment AlignmentOfHeader(const QModelIndex& index)
{
    // A header without an alignment gives 0 and so falls back to left. Only the horizontal part is
    // taken over.
    const QVariant alignment = index.model()->headerData(index.column(), Qt::Horizontal, Qt::TextAlignmentRole);
    const Qt::Alignment side = Qt::Alignment::fromInt(alignment.toInt()) & Qt::AlignHorizontal_Mask;
    return (side ? side : Qt::AlignLeft) | Qt::AlignVCenter;
}

// The rows of a group tree bring their buttons along to lists that merely offer them for choice.
static bool TakesClicks(const QStyleOptionViewItem& option)
{
    const auto* view = qobject_cast<const CTreeView*>(option.widget);
    return !view || view->HasClickReceiver();
}

CAbstractItemViewDelegate::CAbstractItemViewDelegate(QObject* parent)
    : QStyledItemDelegate(parent)
{
}

QRect CAbstractItemViewDelegate::ButtonRect(
    int role, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    // The second picture has no place in this layout; its empty rectangle makes the loops over
    // ButtonRoles skip it.
    if (role != ItemRole::FirstButtonPixmap || Picture(index, role).isNull())
        return {};
    const bool alone = StandsAlone(index);
    // Only a button beside text depends on a receiver; a picture alone is the cell's content and
    // is still drawn.
    if (!alone && !TakesClicks(option))
        return {};
    // A lone picture gives up its margin in a narrow cell: at 100 wide min(8, 42) is 8, at 20 wide
    // min(8, 2) is 2, so the 16 pixels still fit.
    const int margin = alone ? std::min(2 * ButtonSpacing, (option.rect.width() - ButtonSize) / 2) : ButtonSpacing;
    return QStyle::alignedRect(option.direction, alone ? AlignmentOfHeader(index) : Qt::AlignRight | Qt::AlignVCenter,
        {ButtonSize, ButtonSize}, option.rect.adjusted(margin, 0, -margin, 0));
}

int CAbstractItemViewDelegate::ButtonAt(
    const QPoint& point, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    for (const int role : ButtonRoles) {
        const QRect rect = ButtonRect(role, option, index);
        if (rect.isEmpty())
            continue;
        // The click area is 23 wide, while neighbouring buttons are 24 apart, so two areas never
        // overlap.
        const QRect near = rect.adjusted(-ButtonSpacing, -ButtonSpacing, ButtonSpacing - 1, ButtonSpacing);
        if ((StandsAlone(index) ? option.rect : near).contains(point))
            return role;
    }
    return 0;
}

void CAbstractItemViewDelegate::paint(
    QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    // initStyleOption narrows the cell by the padding, so the base class would leave a strip at
    // both sides without selection or background. This paints the full width first. The brush is
    // fetched here because the view's option does not carry it yet.
    if (PaddingOf(option, index) > 0) {
        QStyleOptionViewItem cell = option;
        cell.backgroundBrush = index.data(Qt::BackgroundRole).value<QBrush>();
        StyleOf(option).drawPrimitive(QStyle::PE_PanelItemViewItem, &cell, painter, option.widget);
    }
    QStyledItemDelegate::paint(painter, option, index);
    const QIcon::Mode mode = option.state & QStyle::State_Enabled ? QIcon::Normal : QIcon::Disabled;
    for (const int role : ButtonRoles) {
        const QRect rect = ButtonRect(role, option, index);
        if (!rect.isEmpty())
            Picture(index, role).paint(painter, rect, Qt::AlignCenter, mode);
    }
}

QSize CAbstractItemViewDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const QSize padding(2 * PaddingOf(option, index), 0);
    // The height is at least 16 + 2 * 4 = 24, room for a button and its spacing.
    return (QStyledItemDelegate::sizeHint(option, index) + padding).expandedTo({0, ButtonSize + 2 * ButtonSpacing});
}

static bool IsSentence(const QString& text)
{
    return text.endsWith(u'.') || text.endsWith(u'。');
}

// Leaves the place from there on to the buttons.
static void CutText(QStyleOptionViewItem& option, int end)
{
    // Expects a rectangle already narrowed by the padding, as the text position is derived from
    // it.
    const QStyle& style = StyleOf(option);
    const QRect text = style.subElementRect(QStyle::SE_ItemViewItemText, &option, option.widget);
    const int margin = style.pixelMetric(QStyle::PM_FocusFrameHMargin, &option, option.widget) + 1;
    // For a text area from 10 to 199, an end of 172 and a margin of 3, the width is 172 - 10 - 6 =
    // 156. The text is shortened to that here, since the style knows nothing of the buttons.
    const int width = std::min(text.right(), end) - text.left() - 2 * margin;
    option.text = option.fontMetrics.elidedText(option.text, option.textElideMode, std::max(width, 0));
}

void CAbstractItemViewDelegate::initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const
{
    QStyledItemDelegate::initStyleOption(option, index);
    // Models name these three for a light window.
    const QVariant foreground = index.data(Qt::ForegroundRole);
    // rgb() is opaque, 0xff000000 for black, so the 0 for a missing colour matches none of the
    // three. Other colours stay as the base class set them.
    const QRgb color = foreground.isValid() ? foreground.value<QBrush>().color().rgb() : 0;
    const QPalette palette = option->widget ? option->widget->palette() : QPalette();
    if (color == QColor(Qt::black).rgb())
        option->palette.setBrush(QPalette::Text, palette.text());
    else if (color == QColor(Qt::blue).rgb())
        option->palette.setBrush(QPalette::Text, palette.link());
    else if (color == QColor(Qt::red).rgb())
        option->palette.setBrush(QPalette::Text, GetSkinColour("alarm"));
    // An empty m_found equals an invalid index, hence the first test. Coming after the colours,
    // the mark wins over them. The metrics must follow the bold font, because CutText measures
    // with them.
    if (index.isValid() && index == m_found) {
        option->palette.setBrush(QPalette::Text, palette.link());
        option->font.setBold(true);
        option->fontMetrics = QFontMetrics(option->font);
    }

    if (IsSentence(option->text)) // the cut in the middle is for names
        option->textElideMode = Qt::ElideRight;
    if (index.isValid() && !index.data(Qt::TextAlignmentRole).isValid())
        option->displayAlignment = AlignmentOfHeader(index);

    // The buttons are measured before the padding is taken off, on the same rectangle that paint
    // and ButtonAt use. The cut comes last, as it needs the narrowed one.
    QRect buttons;
    for (const int role : ButtonRoles)
        buttons |= ButtonRect(role, *option, index);
    const int padding = PaddingOf(*option, index);
    option->rect.adjust(padding, 0, -padding, 0);
    if (!buttons.isEmpty() && !StandsAlone(index))
        CutText(*option, buttons.left() - ButtonSpacing);
}

bool CAbstractItemViewDelegate::helpEvent(
    QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option, const QModelIndex& index)
{
    if (!event || event->type() != QEvent::ToolTip || !index.isValid())
        return QStyledItemDelegate::helpEvent(event, view, option, index);
    const int button = ButtonAt(event->pos(), option, index);
    const int role = button == ItemRole::FirstButtonPixmap ? int(ItemRole::FirstButtonText)
        : button == ItemRole::SecondButtonPixmap           ? int(ItemRole::SecondButtonText)
                                                           : int(Qt::ToolTipRole);
    QString text = index.data(role).toString();
    const bool isCut = sizeHint(option, index).width() > option.rect.width();
    // The cell's own text is shown only when there is no tool tip, the pointer is on no button and
    // the column is too narrow.
    if (text.isEmpty() && button == 0 && isCut)
        text = index.data().toString();
    CToolTip::ShowHint(event->globalPos(), text, view);
    return true;
}

QWidget* CAbstractItemViewDelegate::createEditor(
    QWidget* parent, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const QStringList choices = index.data(ItemRole::ChoiceTexts).toStringList();
    if (!choices.isEmpty()) {
        auto* editor = new QComboBox(parent);
        editor->addItems(choices);
        // The view writes the value when the editor closes.
        auto* self = const_cast<CAbstractItemViewDelegate*>(this);
        // A choice is written at once instead of waiting for the focus to leave. The commit comes
        // first, as closing ends the editor. The signals are not const, which is why self is
        // needed.
        connect(editor, &QComboBox::activated, self, [self, editor] {
            emit self->commitData(editor);
            emit self->closeEditor(editor);
        });
        return editor;
    }
    QWidget* editor = QStyledItemDelegate::createEditor(parent, option, index);
    const QVariant longest = index.data(ItemRole::MaxLength);
    if (auto* line = qobject_cast<QLineEdit*>(editor); line && longest.isValid())
        line->setMaxLength(longest.toInt());
    return editor;
}

void CAbstractItemViewDelegate::setEditorData(QWidget* editor, const QModelIndex& index) const
{
    // A value that is not among the choices gives index -1 and leaves the box without a selection.
    if (auto* choices = qobject_cast<QComboBox*>(editor))
        choices->setCurrentIndex(choices->findText(index.data(Qt::EditRole).toString()));
    else
        QStyledItemDelegate::setEditorData(editor, index);
}

void CAbstractItemViewDelegate::setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const
{
    const QPersistentModelIndex cell = index; // the new value may move the row
    if (auto* choices = qobject_cast<QComboBox*>(editor)) {
        // Nothing was chosen, so the old value stays and no signal is sent.
        if (choices->currentIndex() < 0)
            return;
        model->setData(index, choices->currentText(), Qt::EditRole);
    } else {
        QStyledItemDelegate::setModelData(editor, model, index);
    }
    // The editor's parent is the viewport, so the view itself is found further up.
    QWidget* view = editor->parentWidget();
    while (view && !qobject_cast<CTreeView*>(view))
        view = view->parentWidget();
    if (view && cell.isValid())
        emit static_cast<CTreeView*>(view)->SignalEditingFinished(cell);
}

// From the right: the second button, then the first. They stay in sight when the row is wider than the view.
QRect CTreeViewWithRightPixmapDelegate::ButtonRect(
    int role, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    // Unlike in the base class, a cell without text also needs a receiver here.
    if (Picture(index, role).isNull() || !TakesClicks(option))
        return {};
    const auto* view = qobject_cast<const QAbstractItemView*>(option.widget);
    const int end = view ? std::min(option.rect.right(), view->viewport()->width() - 1) : option.rect.right();
    const bool another = role == ItemRole::FirstButtonPixmap && !Picture(index, ItemRole::SecondButtonPixmap).isNull();
    // Each button takes 24 pixels. With end at 199 the second starts at 176 + 4 = 180 and the
    // first at 152 + 4 = 156; without a second picture the first moves to 180.
    const int left = end + 1 - (another ? 2 : 1) * (ButtonSize + 2 * ButtonSpacing);
    return {left + ButtonSpacing, option.rect.center().y() + 1 - ButtonSize / 2, ButtonSize, ButtonSize};
}

} // namespace SentrelGUIToolkit
