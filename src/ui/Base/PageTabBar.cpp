#include "ui/Base/PageTabBar.h"

#include "controller/plugin/PluginManager.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QLabel>
#include <QMenu>
#include <QMouseEvent>

namespace Sentrel {

namespace {

bool MayBePulled(const std::string& pluginId)
{
    std::vector<sentrel::IClientAppPluginAPI*> plugins;
    std::vector<bool> drag;
    Rivet::The<sentrel::CPluginManager>().GetAppPlugins(plugins, drag);
    for (std::size_t i = 0; i < plugins.size(); ++i) {
        if (plugins[i]->GetPluginName() == pluginId)
            return drag[i];
    }
    return true;
}

} // namespace

CPageTabBar::CPageTabBar(QWidget* parent)
    : CTabBar(parent)
{
    setTabsClosable(true);
    setExpanding(false);
    setElideMode(Qt::ElideRight);
}

bool CPageTabBar::IsHome(int index) const
{
    return tabData(index).toStringList().value(0) == "ControlPanel";
}

bool CPageTabBar::IsPullable(int index) const
{
    return !IsHome(index) && MayBePulled(tabData(index).toStringList().value(1).toStdString());
}

void CPageTabBar::UpdateCloseButton(int index)
{
    if (IsHome(index))
        setTabButton(index, QTabBar::RightSide, nullptr);
}

void CPageTabBar::mousePressEvent(QMouseEvent* event)
{
    const int index = tabAt(event->position().toPoint());
    m_pressed = event->button() == Qt::LeftButton && index != -1 && IsPullable(index) ? index : -1;
    CTabBar::mousePressEvent(event);
}

void CPageTabBar::mouseMoveEvent(QMouseEvent* event)
{
    const int reach = QApplication::startDragDistance();
    if (m_pressed != -1 && !m_pulledTab && !rect().adjusted(-reach, -reach, reach, reach).contains(event->pos()))
        StartPulling();
    if (m_pulledTab)
        m_pulledTab->move(event->globalPosition().toPoint() + QPoint(12, 12));
    else
        CTabBar::mouseMoveEvent(event);
}

void CPageTabBar::mouseReleaseEvent(QMouseEvent* event)
{
    const int pulled = m_pulledTab ? m_pressed : -1;
    StopPulling();
    CTabBar::mouseReleaseEvent(event);
    if (pulled != -1 && !rect().contains(event->pos()))
        emit SignalPulled(pulled, QApplication::widgetAt(event->globalPosition().toPoint()));
}

void CPageTabBar::keyPressEvent(QKeyEvent* event)
{
    if (m_pulledTab && event->key() == Qt::Key_Escape)
        StopPulling();
    else if (event->key() == Qt::Key_Delete && !IsHome(currentIndex()))
        emit tabCloseRequested(currentIndex());
    else
        CTabBar::keyPressEvent(event);
}

// The tab under the cursor; with the keyboard the current one.
void CPageTabBar::contextMenuEvent(QContextMenuEvent* event)
{
    const bool isMouse = event->reason() == QContextMenuEvent::Mouse;
    const int index = isMouse ? tabAt(event->pos()) : currentIndex();
    if (index == -1 || IsHome(index))
        return;
    QMenu menu(this);
    QAction* pull = menu.addAction(tr("Open in New Window"));
    pull->setEnabled(IsPullable(index));
    const QAction* close = menu.addAction(tr("Close"));
    const QPoint place = isMouse ? event->globalPos() : mapToGlobal(tabRect(index).bottomLeft());
    const QAction* chosen = menu.exec(place);
    if (chosen == pull)
        emit SignalPulled(index, nullptr);
    else if (chosen == close)
        emit tabCloseRequested(index);
}

void CPageTabBar::StartPulling()
{
    m_pulledTab = new QLabel(this, Qt::ToolTip | Qt::WindowTransparentForInput);
    m_pulledTab->setPixmap(grab(tabRect(m_pressed)));
    m_pulledTab->setWindowOpacity(0.8);
    m_pulledTab->show();
    grabKeyboard(); // Escape ends it
}

void CPageTabBar::StopPulling()
{
    if (m_pulledTab) {
        releaseKeyboard();
        delete m_pulledTab;
    }
    m_pressed = -1;
}

} // namespace Sentrel
