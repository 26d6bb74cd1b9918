#include "ui/ControlPanel/DefaultTitle.h"

#include <QHBoxLayout>

namespace Sentrel {

static QHBoxLayout& MakeRow(QWidget& titleBar)
{
    auto* row = new QHBoxLayout(&titleBar);
    row->setContentsMargins(1, 0, 4, 0);
    row->setSpacing(0);
    return *row;
}

void CDefaultTitle::SetMenus(const QMap<int, QMenu*>& menus)
{
    if (menus.isEmpty())
        return;
    m_menuBar = new QMenuBar(menus.first()->parentWidget());
    m_menuBar->setNativeMenuBar(false);
    for (QMenu* menu : menus)
        m_menuBar->addMenu(menu);
}

void CDefaultTitle::LayoutMainTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets)
{
    constexpr int Gap = 12;
    QHBoxLayout& row = MakeRow(*titleBar);
    if (m_menuBar)
        row.addWidget(m_menuBar);
    row.addWidget(widgets.value(2), 1);
    row.addWidget(widgets.value(3));
    row.addSpacing(Gap);
    row.addWidget(widgets.value(4));
    row.addSpacing(Gap);
    row.addWidget(widgets.value(5));
    row.addWidget(widgets.value(6));
}

void CDefaultTitle::LayoutAuxiliaryTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets)
{
    constexpr int Inset = 8;
    QHBoxLayout& row = MakeRow(*titleBar);
    row.addSpacing(Inset);
    row.addWidget(widgets.value(2));
    row.addStretch();
    row.addWidget(widgets.value(6));
}

} // namespace Sentrel
