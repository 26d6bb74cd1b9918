/*
 * Lays numbered pictures out in a grid of equal cells, split into pages as large as the widget
 * allows. Outside, a picture is known by its number; inside, by its place in m_thumbs, and the
 * place alone decides page, row and column. Mouse and keys both end in Click, which tells the
 * receiver before it selects, while page changes end in TurnTo, which drops the pictures and
 * selections that went out of sight. Painting a cell is what makes its picture load. The page size
 * follows from the widget's size and is worked out anew at each use.
 */
#include "platform/toolkit/PicLabelList.h"

#include "platform/toolkit/ToolTip.h"

#include <QApplication>
#include <QHelpEvent>
#include <QPainter>
#include <QScrollArea>

namespace SentrelGUIToolkit {

static constexpr int Spacing = 8;

CPicLabelList::CPicLabelList(const QSize& labelSize, QWidget* parent)
    : QWidget(parent)
    , m_labelSize(labelSize)
{
    setMinimumSize(labelSize + QSize(2 * Spacing, 2 * Spacing));
    setFocusPolicy(Qt::StrongFocus);
}

CPicLabelList::~CPicLabelList() = default;

void CPicLabelList::SetModel(CPicDataModel* model)
{
    m_model = model;
}

QList<unsigned int> CPicLabelList::AddPics(const QStringList& paths)
{
    QList<unsigned int> numbers;
    // Marks where the new pictures begin, for SetLabelTips. With no paths it equals the size of
    // the list, and tips then find no picture.
    m_lastAdded = m_thumbs.size();
    for (const QString& path : paths) {
        numbers.append(m_nextNumber);
        m_thumbs.push_back(std::make_unique<CPicThumb>(this, path, m_nextNumber++));
    }
    updateGeometry();
    ShowPage(1);
    return numbers;
}

void CPicLabelList::SetLabelTips(const QStringList& tips)
{
    for (size_t tip = 0; tip < static_cast<size_t>(tips.size()) && m_lastAdded + tip < m_thumbs.size(); ++tip)
        m_thumbs[m_lastAdded + tip]->SetTip(tips[static_cast<int>(tip)]);
}

void CPicLabelList::DelPics(const QList<unsigned int>& numbers)
{
    const QSet<unsigned int> gone(numbers.begin(), numbers.end());
    std::erase_if(m_thumbs, [&](const auto& thumb) { return gone.contains(thumb->GetPicLsh()); });
    // The places have shifted, so the mark moves to the end: tips that come now find no picture
    // instead of a wrong one.
    m_lastAdded = m_thumbs.size();
    updateGeometry();
    // m_page counts from 0, ShowPage from 1. When the last page went with its pictures, TurnTo
    // falls back to the last one left.
    ShowPage(m_page + 1);
}

// Places that remain keep their numbers. With 3 pictures and 5 paths, the first three are given
// new files and two pictures with new numbers follow; with 5 pictures and 3 paths, the last two
// go.
void CPicLabelList::ReplacePics(const QStringList& paths)
{
    const size_t count = static_cast<size_t>(paths.size());
    if (m_thumbs.size() > count)
        m_thumbs.resize(count);
    for (size_t place = 0; place < m_thumbs.size(); ++place)
        m_thumbs[place]->SetPic(paths[static_cast<int>(place)], m_thumbs[place]->GetPicLsh());
    // Called even when no path is left over, since it also renews the layout and shows page 1.
    AddPics(paths.mid(static_cast<int>(m_thumbs.size())));
}

void CPicLabelList::ShowPage(int page)
{
    m_firstShown = (std::max(page, 1) - 1) * PageSize();
    TurnTo(page);
}

void CPicLabelList::TurnTo(int page)
{
    // Without pictures PageCount is 0, and the inner max keeps the range valid for clamp: the
    // index is then 0, and the signal tells 0 pages with 1 as the current one. With 3 pages, a
    // wish for page 9 becomes index 2.
    const int wanted = std::clamp(page, 1, std::max(PageCount(), 1)) - 1;
    if (wanted != m_page) {
        // Frees the pixmaps of the page that is left; they are read again when they are next
        // painted.
        for (const auto& thumb : m_thumbs)
            thumb->Unload();
    }
    m_page = wanted;
    // Needs the new m_page. It runs even when the page stays, since another page size moves
    // pictures across the page's borders.
    UnselectOtherPages();
    update();
    emit SignalSetPageInfo(static_cast<unsigned int>(PageCount()), static_cast<unsigned int>(m_page + 1));
}

// Nobody sees that they are selected, so nothing shall happen to them.
void CPicLabelList::UnselectOtherPages()
{
    for (size_t place = 0; place < m_thumbs.size(); ++place) {
        if (static_cast<int>(place) / PageSize() != m_page && m_thumbs[place]->IsSelected())
            m_thumbs[place]->SetSelected(false);
    }
}

void CPicLabelList::OnShowPage(unsigned int page)
{
    ShowPage(static_cast<int>(page));
}

QList<unsigned int> CPicLabelList::GetSelectedPics(CPicDataModel* items)
{
    QList<unsigned int> numbers;
    // The list's own model must not be passed here, as it would be emptied before its values are
    // read.
    if (items)
        items->Clear();
    for (const auto& thumb : m_thumbs) {
        if (!thumb->IsSelected())
            continue;
        numbers.append(thumb->GetPicLsh());
        if (items)
            items->AddItem(thumb->GetPicLsh(), m_model ? m_model->GetItem(thumb->GetPicLsh()) : CUserDataInterface());
    }
    return numbers;
}

void CPicLabelList::SetNoSelectedPic()
{
    for (const auto& thumb : m_thumbs)
        thumb->SetSelected(false);
}

// Adds to the selection of the picture's page; if the page has to turn, those left behind lose
// theirs. An unknown number changes nothing.
void CPicLabelList::SetPicSelected(unsigned int number)
{
    const int place = PlaceOf(number);
    if (place < 0)
        return;
    m_thumbs[place]->SetSelected(true);
    MoveTo(place);
}

// Makes the picture the current one and brings it into sight.
void CPicLabelList::MoveTo(int place)
{
    m_current = m_thumbs[place]->GetPicLsh();
    // RectOf knows only the shown page, so the page has to turn before the scrolling below asks
    // for the rectangle.
    if (place / PageSize() != m_page)
        ShowPage(place / PageSize() + 1);
    update();
    for (QWidget* above = parentWidget(); above; above = above->parentWidget()) {
        if (auto* area = qobject_cast<QScrollArea*>(above)) {
            const QPoint center = mapTo(area->widget(), RectOf(place).center());
            return area->ensureVisible(center.x(), center.y(), m_labelSize.width(), m_labelSize.height());
        }
    }
}

// On the page that is shown.
int CPicLabelList::CurrentPlace() const
{
    const int place = PlaceOf(m_current);
    // Falls back to the page's first picture when the current one is gone or on another page. In
    // an empty list the result is no valid place, so callers check for that first.
    return place >= 0 && place / PageSize() == m_page ? place : m_page * PageSize();
}

unsigned int CPicLabelList::GetFirstPicLsh() const
{
    return m_thumbs.empty() ? NoPicture : m_thumbs.front()->GetPicLsh();
}

unsigned int CPicLabelList::GetNextPicLsh(unsigned int number) const
{
    const int place = PlaceOf(number);
    const bool hasNext = place >= 0 && place + 1 < static_cast<int>(m_thumbs.size());
    return hasNext ? m_thumbs[place + 1]->GetPicLsh() : NoPicture;
}

bool CPicLabelList::GetPicLabels(QList<CPicThumb*>& labels) const
{
    labels.clear();
    for (const auto& thumb : m_thumbs)
        labels.append(thumb.get());
    return true;
}

QRect CPicLabelList::GetPicRect(unsigned int number) const
{
    const int place = PlaceOf(number);
    return place < 0 ? QRect() : RectOf(place);
}

int CPicLabelList::ColumnsFor(int width) const
{
    // One gap before the first column and one after each: with cells 100 wide, a width of 332
    // gives (332 - 8) / 108 = 3 columns. At least 1, since others divide by it.
    return std::max(1, (width - Spacing) / (m_labelSize.width() + Spacing));
}

int CPicLabelList::PageSize() const
{
    return ColumnsFor(width()) * std::max(1, (height() - Spacing) / (m_labelSize.height() + Spacing));
}

int CPicLabelList::PageCount() const
{
    // Rounds up: 7 pictures at 3 a page make (7 + 2) / 3 = 3 pages.
    return (static_cast<int>(m_thumbs.size()) + PageSize() - 1) / PageSize();
}

int CPicLabelList::heightForWidth(int width) const
{
    const int columns = ColumnsFor(width);
    const int rows = (static_cast<int>(m_thumbs.size()) + columns - 1) / columns;
    // The reverse of PageSize: 7 pictures in 3 columns of cells 80 high need 8 + 3 * 88 = 272, in
    // which PageSize finds just 3 rows. An empty list keeps the height of one row.
    return Spacing + std::max(rows, 1) * (m_labelSize.height() + Spacing);
}

// Empty for a picture of another page.
QRect CPicLabelList::RectOf(int place) const
{
    const int onPage = place - m_page * PageSize();
    if (onPage < 0 || onPage >= PageSize())
        return {};
    const int columns = ColumnsFor(width());
    // With 3 columns of 100 x 80 cells, cell 4 of the page is in column 1 and row 1, both from 0,
    // at (116, 96).
    return {{Spacing + onPage % columns * (m_labelSize.width() + Spacing),
                Spacing + onPage / columns * (m_labelSize.height() + Spacing)},
        m_labelSize};
}

int CPicLabelList::PlaceAt(const QPoint& point) const
{
    for (int place = m_page * PageSize(); place < static_cast<int>(m_thumbs.size()); ++place) {
        const QRect rect = RectOf(place);
        // The empty rectangle marks the end of the page; the list may go on.
        if (rect.isEmpty())
            break;
        if (rect.contains(point))
            return place;
    }
    return -1;
}

int CPicLabelList::PlaceOf(unsigned int number) const
{
    const auto found =
        std::find_if(m_thumbs.begin(), m_thumbs.end(), [&](const auto& thumb) { return thumb->GetPicLsh() == number; });
    return found == m_thumbs.end() ? -1 : static_cast<int>(found - m_thumbs.begin());
}

bool CPicLabelList::event(QEvent* event)
{
    if (event->type() != QEvent::ToolTip)
        return QWidget::event(event);
    const auto* help = static_cast<QHelpEvent*>(event);
    const int place = PlaceAt(help->pos());
    CToolTip::ShowHint(help->globalPos(), place < 0 ? QString() : m_thumbs[place]->GetTip(), this);
    return true;
}

void CPicLabelList::paintEvent(QPaintEvent* event)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    for (int place = m_page * PageSize(); place < static_cast<int>(m_thumbs.size()); ++place) {
        const QRect rect = RectOf(place);
        if (rect.isEmpty())
            break;
        // Paint also starts the reading, so pictures outside the exposed area wait until they are
        // scrolled in.
        if (rect.intersects(event->rect()))
            m_thumbs[place]->Paint(painter, rect);
    }
    if (hasFocus() && !m_thumbs.empty()) {
        painter.setPen(palette().color(QPalette::Text));
        painter.setBrush(Qt::NoBrush);
        painter.drawRoundedRect(QRectF(RectOf(CurrentPlace())).adjusted(-1.5, -1.5, 1.5, 1.5), 5, 5);
    }
}

// Another size has other pages: the first picture shown stays in sight.
void CPicLabelList::resizeEvent(QResizeEvent* event)
{
    QWidget::resizeEvent(event);
    // With 12 pictures a page, page 3 begins at place 24; shrunk to 5 a page, 24 / 5 + 1 gives
    // page 5 with places 20 to 24. TurnTo leaves m_firstShown alone, so growing back leads to page
    // 3 again.
    TurnTo(m_firstShown / PageSize() + 1);
}

void CPicLabelList::mousePressEvent(QMouseEvent* event)
{
    const int place = event->button() == Qt::LeftButton ? PlaceAt(event->position().toPoint()) : -1;
    if (place >= 0)
        Click(place, event->modifiers());
}

void CPicLabelList::Click(int place, Qt::KeyboardModifiers modifiers)
{
    const unsigned int number = m_thumbs[place]->GetPicLsh();
    m_current = number;
    // Worked out before the signal: the receiver may clear the selection, and a Ctrl click would
    // then select again what it should take away.
    const bool takesAway = modifiers == Qt::ControlModifier && m_thumbs[place]->IsSelected();
    emit SignalLabelClicked();
    const int kept = PlaceOf(number); // the receiver may change the list
    if (kept >= 0)
        m_thumbs[kept]->SetSelected(!takesAway);
}

void CPicLabelList::mouseDoubleClickEvent(QMouseEvent* event)
{
    const int place = event->button() == Qt::LeftButton ? PlaceAt(event->position().toPoint()) : -1;
    if (place >= 0)
        emit SignalLabelDbClicked(m_thumbs[place]->GetPicLsh());
}

// -1 for a key that leads nowhere.
int CPicLabelList::PlaceAfterKey(int key) const
{
    const int place = CurrentPlace();
    const int columns = ColumnsFor(width());
    const int last = static_cast<int>(m_thumbs.size()) - 1;
    switch (key) {
    case Qt::Key_Left:
        return std::max(place - 1, 0);
    case Qt::Key_Right:
        return std::min(place + 1, last);
    case Qt::Key_Up:
        // Places run on across the pages, so Up from the top row of a page leads to the bottom row
        // of the page before.
        return place < columns ? place : place - columns;
    case Qt::Key_Down:
        // Stays when already in the last row. With 10 pictures in 4 columns, place 7 goes to 9, as
        // there is no 11.
        return place / columns == last / columns ? place : std::min(place + columns, last);
    case Qt::Key_Home:
        return 0;
    case Qt::Key_End:
        return last;
    default:
        return -1;
    }
}

void CPicLabelList::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (m_thumbs.empty()) {
        QWidget::keyPressEvent(event);
    } else if (key == Qt::Key_Space) {
        Click(CurrentPlace(), event->modifiers());
    } else if (key == Qt::Key_Return || key == Qt::Key_Enter) {
        // Selects first, as the mouse press does before a double click.
        Click(CurrentPlace(), Qt::NoModifier);
        emit SignalLabelDbClicked(m_current);
    } else if (const int place = PlaceAfterKey(key); place >= 0) {
        MoveTo(place);
        if (!event->modifiers().testFlag(Qt::ControlModifier))
            Click(place, Qt::NoModifier);
    } else {
        QWidget::keyPressEvent(event);
    }
}

} // namespace SentrelGUIToolkit
