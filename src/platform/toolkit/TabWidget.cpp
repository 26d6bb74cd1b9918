/*
 * Gives the tab widget a CTabBar instead of Qt's own bar.
 */
#include "platform/toolkit/TabWidget.h"

namespace SentrelGUIToolkit {

CTabBar::CTabBar(QWidget* parent)
    : QTabBar(parent)
{
}

CTabWidget::CTabWidget(QWidget* parent)
    : QTabWidget(parent)
{
    // Qt wants this done before the first tab is added.
    setTabBar(new CTabBar(this));
}

} // namespace SentrelGUIToolkit
