/*
 * Replaces the list of a combo box by a frame that holds an item view and, if wanted, a search
 * field. The box and the frame are joined by SetViewContainer and share one model; showPopup
 * places and shows the frame, hidePopup hides it. A chosen row leaves the frame as SignalPressed.
 */
#include "platform/toolkit/LocationComboBox.h"

#include "platform/toolkit/LocationViewWidget.h"

#include <QAbstractItemView>
#include <QChildEvent>
#include <QLineEdit>
#include <QMouseEvent>
#include <QScreen>
#include <QVBoxLayout>

namespace SentrelGUIToolkit {

CFilterViewContainer::CFilterViewContainer(
    QAbstractItemView* view, bool filterField, QWidget* parent, Qt::WindowFlags flags)
    : QFrame(parent, flags)
    , m_view(view)
{
    setFrameShape(QFrame::StyledPanel);
    auto* layout = new QVBoxLayout(this);
    const int margin = filterField ? 4 : 1;
    layout->setContentsMargins(margin, margin, margin, margin);
    layout->setSpacing(margin);
    if (filterField) {
        auto* search = new CLocationViewWidget(this);
        search->SetView(view);
        layout->addWidget(search);
    }
    // The layout makes the frame the parent of the view, which then lives no longer than the
    // frame.
    layout->addWidget(view);
    view->setFrameShape(QFrame::NoFrame);
    connect(view, &QAbstractItemView::clicked, this, &CFilterViewContainer::SignalPressed);
    // activated adds the keyboard, as clicked alone would miss the Return key.
    connect(view, &QAbstractItemView::activated, this, &CFilterViewContainer::SignalPressed);
}

QAbstractItemView* CFilterViewContainer::GetView() const
{
    return m_view;
}

void CFilterViewContainer::mousePressEvent(QMouseEvent* event)
{
    // A click on the combo box closes the pop-up; it must not reach the box, which would open it again.
    if (!rect().contains(event->position().toPoint()))
        setAttribute(Qt::WA_NoMouseReplay);
    QFrame::mousePressEvent(event);
}

CLocationComboBox::CLocationComboBox(QWidget* parent, bool)
    : CComboBox(parent)
{
}

void CLocationComboBox::SetViewContainer(CFilterViewContainer* container)
{
    m_container = container;
    // Here and in SetLocationModel the model goes to the view, so the two may be called in either
    // order.
    if (m_container && m_locationModel)
        m_container->GetView()->setModel(m_locationModel);
}

void CLocationComboBox::SetViewSize(int width, int height)
{
    m_viewSize = {width, height};
}

void CLocationComboBox::SetLocationModel(QAbstractItemModel* model)
{
    // Ends only the old model's links to this box; others may still use that model.
    if (m_locationModel)
        m_locationModel->disconnect(this);
    m_locationModel = model;
    if (m_container)
        m_container->GetView()->setModel(model);
    if (!model)
        return;
    connect(model, &QAbstractItemModel::rowsInserted, this, &CLocationComboBox::OnRowsInserted);
    connect(model, &QAbstractItemModel::rowsRemoved, this, &CLocationComboBox::OnRowsRemoved);
    connect(model, &QAbstractItemModel::dataChanged, this, &CLocationComboBox::OnDataChanged);
}

QAbstractItemModel* CLocationComboBox::LocationModel() const
{
    return m_locationModel;
}

void CLocationComboBox::OnRowsInserted(const QModelIndex&, int, int) { }

void CLocationComboBox::OnRowsRemoved(const QModelIndex&, int, int) { }

void CLocationComboBox::OnDataChanged(const QModelIndex&, const QModelIndex&) { }

void CLocationComboBox::showPopup()
{
    if (!m_container)
        return;
    const QRect screen = this->screen()->availableGeometry();
    // A negative width stands for the width of the box itself.
    const QSize size(m_viewSize.width() < 0 ? width() : m_viewSize.width(), m_viewSize.height());
    QRect place(mapToGlobal(QPoint(0, height())), size);
    // On a screen ending at 1079, a box at 1000 that is 30 high would put a list of 300 at 1030 to
    // 1329, so its bottom moves to 999, just above the box.
    if (place.bottom() > screen.bottom())
        place.moveBottom(mapToGlobal(QPoint(0, 0)).y() - 1);
    // The left edge is applied last and wins when the frame is wider than the screen.
    place.moveLeft(std::max(screen.left(), std::min(place.left(), screen.right() + 1 - place.width())));
    m_container->setGeometry(place);
    m_container->show();
    // Lets the arrow keys work in the list at once.
    m_container->GetView()->setFocus();
}

void CLocationComboBox::hidePopup()
{
    if (m_container)
        m_container->hide();
}

void CLocationComboBox::mousePressEvent(QMouseEvent* event)
{
    // The base class is not called, as it would handle the press for its own list.
    if (event->button() == Qt::LeftButton)
        showPopup();
}

// The text is chosen, not typed: a click on the edit field is one on the box.
void CLocationComboBox::childEvent(QChildEvent* event)
{
    CComboBox::childEvent(event);
    // ChildAdded would be too early: the field is still being constructed then and lineEdit() does
    // not return it yet.
    if (event->type() == QEvent::ChildPolished && event->child() == lineEdit())
        lineEdit()->setAttribute(Qt::WA_TransparentForMouseEvents);
}

} // namespace SentrelGUIToolkit
