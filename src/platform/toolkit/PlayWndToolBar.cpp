/*
 * Holds two rows of widgets at the ends of a bar, with a stretch between them. AddWidgets empties
 * one side onto a hidden shelf before it fills it, so a widget that stands in both the old and the
 * new list comes back.
 */
#include "platform/toolkit/PlayWndToolBar.h"

#include <QBoxLayout>

namespace SentrelGUIToolkit {

static void Move(QWidget& widget, QWidget* parent)
{
    // Read first, because setParent() hides the widget. One that was never shown or hidden
    // explicitly counts as wanted.
    const bool isHidden = widget.isHidden() && widget.testAttribute(Qt::WA_WState_ExplicitShowHide);
    widget.setParent(parent);
    widget.setHidden(isHidden);
}

CPlayWndToolBar::CPlayWndToolBar(QWidget* parent)
    : QFrame(parent)
    , m_shelf(new QWidget(this))
    , m_sides{new QHBoxLayout, new QHBoxLayout}
{
    m_shelf->hide();
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(2, 0, 2, 0);
    row->setSpacing(0);
    row->setSizeConstraint(QLayout::SetNoConstraint);
    row->addLayout(m_sides[Left]);
    row->addStretch();
    row->addLayout(m_sides[Right]);
}

void CPlayWndToolBar::AddWidgets(int side, const QList<QWidget*>& widgets)
{
    QLayout& place = *m_sides.at(std::size_t(side));
    // The item from takeAt() is ours to delete; the widget in it lives on.
    while (const std::unique_ptr<QLayoutItem> item{place.takeAt(0)})
        Move(*item->widget(), m_shelf);
    for (QWidget* widget : widgets) {
        Move(*widget, this);
        place.addWidget(widget);
    }
}

void CPlayWndToolBar::LayoutAll()
{
    layout()->activate();
}

} // namespace SentrelGUIToolkit
