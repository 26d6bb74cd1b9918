#include "ui/MainWindow/Title/WindowTitle.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Windows.h"
#include "ui/MainWindow/Title/ResolutionMenu.h"
#include "ui/MainWindow/Title/SystemMenu.h"
#include "ui/UserManage/LockDlg.h"

#include <QAction>
#include <QHBoxLayout>
#include <QLabel>
#include <QStyle>
#include <QToolButton>

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

constexpr int BarHeight = 28;

}

CWindowTitle::CWindowTitle(QWidget* parent)
    : CFancyTitle(parent)
    , m_resolutionMenu(new CResolutionMenu(this))
    , m_logo(new QLabel(this))
    , m_exitAction(new QAction(GetIcon(":/Sentrel/Menu/Images/System/Menu/Exit.png"), tr("Exit"), this))
    , m_lockAction(new QAction(GetIcon(":/Sentrel/Menu/Images/System/Menu/LockUser.png"), tr("Lock"), this))
    , m_lockButton(new QToolButton(this))
    , m_minimizeButton(new QToolButton(this))
    , m_closeButton(new QToolButton(this))
    , m_sizeButton(new QToolButton(this))
{
    SetOpenDoubleClickEnable(true);
    setFixedHeight(BarHeight);
    m_logo->setPixmap(QPixmap(":/Sentrel/Title/Images/System/Title/Eye.png"));

    m_lockButton->setObjectName("m_pLockBtn");
    m_lockButton->setDefaultAction(m_lockAction);
    m_minimizeButton->setObjectName("m_pMinimizeBtn");
    m_minimizeButton->setToolTip(tr("Minimize"));
    m_closeButton->setObjectName("m_pCloseBtn");
    m_closeButton->setDefaultAction(m_exitAction);
    OnUpdateResolutionBtn();

    connect(m_exitAction, &QAction::triggered, this, &CWindowTitle::OnCloseWindow);
    connect(m_lockAction, &QAction::triggered, this, &CWindowTitle::OnLockUser);
    connect(m_minimizeButton, &QToolButton::clicked, this, &CWindowTitle::OnShowSmall);
    connect(this, &CWindowTitle::SignalShowSize, m_resolutionMenu, &CResolutionMenu::OnShowResolution);
    // Queued: the window is still changing.
    connect(this, &CFancyTitle::SignalUpdateStyle, this, &CWindowTitle::OnUpdateResolutionBtn, Qt::QueuedConnection);
    connect(this, &CFancyTitle::SignalUpdateStyle, m_resolutionMenu, &CResolutionMenu::OnUpdateResolution,
        Qt::QueuedConnection);
}

QWidget* CWindowTitle::CreateButtonBar()
{
    auto* bar = new QWidget;
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    for (QToolButton* button : {m_lockButton, m_minimizeButton, m_sizeButton, m_closeButton})
        row->addWidget(button);
    return bar;
}

void CWindowTitle::OnLockUser()
{
    if (!CSystemMenu::StopTalks(tr("Lock"), GetParentWindow(this)))
        return;
    Modexa::Controller().WriteSystemLog(sentrel::SystemLogStruct::Lock);
    CLockDlg dialog(GetParentWindow(this));
    dialog.move(mapToGlobal(QPoint(width() - dialog.width() - 1, 1)));
    dialog.exec();
    activateWindow(); // two dialogs have closed at once; the desktop may choose another window
}

void CWindowTitle::OnShowSmall()
{
    if (QWidget* window = GetIndependentWindow(this))
        window->showMinimized();
}

void CWindowTitle::OnCloseWindow()
{
    if (QWidget* window = GetIndependentWindow(this)) {
        window->close();
        emit SignalCloseApp();
    }
}

void CWindowTitle::OnUpdateResolutionBtn()
{
    const bool isFullScreen = IsFullScreen(GetIndependentWindow(this, "QMenu"));
    m_sizeButton->setObjectName(isFullScreen ? "m_pNormalSizeBtn" : "m_pFullSizeBtn");
    m_sizeButton->setToolTip(isFullScreen ? tr("Normal Size") : tr("Full Screen"));
    style()->polish(m_sizeButton); // the skin tells the two looks apart by name
    m_sizeButton->update();
}

} // namespace Sentrel
