#include "ui/Base/BaseDragFrame.h"

#include "platform/rivet/Log.h"
#include "platform/toolkit/ScrollRoom.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Base/CustomEvent.h"
#include "ui/Base/LazyPage.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"

#include <QLabel>
#include <QVBoxLayout>

using sentrel::IAbstractWidget;

namespace Sentrel {

namespace {

CMainWindowManager& Windows()
{
    return *SentrelGUIToolkit::CUiSingleton<CMainWindowManager>::Instance();
}

CViewStoregeManager& Pages()
{
    return *SentrelGUIToolkit::CUiSingleton<CViewStoregeManager>::Instance();
}

// The control panel first, the others as they are registered.
int RankOf(IAbstractWidget* page)
{
    QVector<IAbstractWidget*> pages;
    Pages().GetViews(pages);
    const bool isHome = page && page->GetFrameID() == "ControlPanel";
    return isHome ? -1 : int(pages.indexOf(page));
}

// To the first part of the page that takes the keyboard.
void Focus(QWidget& page)
{
    for (QWidget* widget = &page; widget; widget = widget->nextInFocusChain()) {
        if (!page.isAncestorOf(widget) && widget != &page)
            return;
        if (widget->isVisibleTo(&page) && widget->isEnabled() && (widget->focusPolicy() & Qt::TabFocus)) {
            widget->setFocus();
            return;
        }
    }
}

} // namespace

CBaseDragFrame::CBaseDragFrame(QWidget* parent, Qt::WindowFlags flags)
    : QFrame(parent, flags)
    , m_layout(new QVBoxLayout(this))
    , m_tabs(new CPageTabBar(this))
    , m_room(new QFrame(this))
{
    m_layout->setContentsMargins(0, 0, 0, 0);
    m_layout->setSpacing(0);
    m_layout->addWidget(m_tabs);
    m_layout->addWidget(new SentrelGUIToolkit::CScrollRoom(m_room, this), 1); // no page makes its window grow
    (new QVBoxLayout(m_room))->setContentsMargins(0, 0, 0, 0);
    connect(m_tabs, &QTabBar::currentChanged, this, &CBaseDragFrame::OnTabChanged);
    connect(m_tabs, &QTabBar::tabCloseRequested, this, &CBaseDragFrame::CloseTab);
    connect(m_tabs, &CPageTabBar::SignalPulled, this, &CBaseDragFrame::OnTabPulled);
    Windows().AddDragFrame(this);
}

CBaseDragFrame::~CBaseDragFrame()
{
    Windows().RemoveDragFrame(this);
    m_tabs->disconnect(this);
    EmptyRoom();
    for (int tab = 0; tab < m_tabs->count(); ++tab) {
        IAbstractWidget* page = GetPage(tab);
        QWidget* widget = page && !CLazyPage::IsUnbuilt(page) ? page->GetWidget() : nullptr;
        if (widget && isAncestorOf(widget)) {
            widget->hide();
            widget->setParent(nullptr);
        }
    }
}

void CBaseDragFrame::InsertTitle(QWidget* title)
{
    m_layout->insertWidget(0, title);
}

int CBaseDragFrame::FindTab(const QString& frameId, const QString& pluginId) const
{
    for (int tab = 0; tab < m_tabs->count(); ++tab) {
        const QStringList ids = m_tabs->tabData(tab).toStringList();
        if (ids.value(0) == frameId && ids.value(1) == pluginId)
            return tab;
    }
    return -1;
}

IAbstractWidget* CBaseDragFrame::GetPage(int tab) const
{
    const QStringList ids = m_tabs->tabData(tab).toStringList();
    return ids.isEmpty() ? nullptr : Pages().FindView(ids.value(0), ids.value(1));
}

bool CBaseDragFrame::event(QEvent* event)
{
    if (int(event->type()) == CCustomEvent::ShowPage) {
        const auto& request = static_cast<const CCustomEvent&>(*event);
        ShowPage(request.GetData(CCustomEvent::FrameId).toString(), request.GetData(CCustomEvent::PluginId).toString(),
            request.GetData(CCustomEvent::NewWindow).toInt() == 1);
        return true;
    }
    if (int(event->type()) == CCustomEvent::SelectTab) {
        m_tabs->setCurrentIndex(static_cast<const CCustomEvent&>(*event).GetData(CCustomEvent::TabIndex).toInt());
        return true;
    }
    return QFrame::event(event);
}

void CBaseDragFrame::ShowPage(const QString& frameId, const QString& pluginId, bool moves)
{
    int tab = FindTab(frameId, pluginId);
    if (tab == -1) {
        IAbstractWidget* page = Pages().FindView(frameId, pluginId);
        CBaseDragFrame* present = Windows().FindDragFrame(frameId, pluginId);
        if (!page || !page->GetWidget() || (present && !moves))
            return;
        if (present)
            present->TakeTab(present->FindTab(frameId, pluginId));
        tab = InsertTab(*page, pluginId);
        if (!present)
            page->OnOpen();
    }
    m_tabs->setCurrentIndex(tab);
    OnTabChanged(tab); // also when it was the current one: it gets the focus
}

void CBaseDragFrame::RestorePage(const QString& frameId, const QString& pluginId)
{
    IAbstractWidget* page = Pages().FindView(frameId, pluginId);
    if (!CLazyPage::IsUnbuilt(page))
        return ShowPage(frameId, pluginId, false);
    if (Windows().FindDragFrame(frameId, pluginId))
        return;
    InsertTab(*page, pluginId);
    page->OnOpen();
    OnTabsChanged();
}

int CBaseDragFrame::InsertTab(IAbstractWidget& page, const QString& pluginId)
{
    int place = 0;
    while (place < m_tabs->count() && RankOf(GetPage(place)) < RankOf(&page))
        ++place;
    // The tab has its data before it can become the current one.
    const QSignalBlocker blocker(m_tabs);
    const QWidget* shown = m_shown;
    m_tabs->insertTab(place, page.GetNavigationPixmap(), page.GetNavigationTitle());
    m_tabs->setTabData(place, QStringList{page.GetFrameID(), pluginId});
    m_tabs->UpdateCloseButton(place);
    m_tabs->updateGeometry(); // a hidden tab bar does not tell its new height
    if (!shown)
        OnTabChanged(m_tabs->currentIndex());
    return place;
}

// The page leaves this window and goes on.
void CBaseDragFrame::TakeTab(int index)
{
    IAbstractWidget* page = GetPage(index);
    QWidget* widget = page ? page->GetWidget() : nullptr;
    if (widget == m_shown || index == m_tabs->currentIndex())
        EmptyRoom();
    if (widget && isAncestorOf(widget)) {
        widget->hide();
        widget->setParent(nullptr);
    }
    m_tabs->removeTab(index);
    OnTabsChanged();
}

bool CBaseDragFrame::CloseTab(int index)
{
    IAbstractWidget* page = GetPage(index);
    if (!page)
        return true;
    m_tabs->setCurrentIndex(index); // the user sees what is asked about
    if (page->IsBusy()) {
        if (SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(
                tr("Information"), page->GetBusyDescription() + tr(" Stop it now?"), this)
            != 1)
            return false;
        page->StopBusyWork();
    }
    // The questions let events pass: the tab may stand elsewhere or be gone.
    for (int tab = 0; tab < m_tabs->count(); ++tab) {
        if (GetPage(tab) == page) {
            TakeTab(tab);
            page->OnClose();
            break;
        }
    }
    return true;
}

bool CBaseDragFrame::CloseAllTabs()
{
    while (m_tabs->count() > 0) {
        if (!CloseTab(m_tabs->currentIndex()))
            return false;
    }
    return true;
}

void CBaseDragFrame::OnTabChanged(int index)
{
    IAbstractWidget* page = index == -1 ? nullptr : GetPage(index);
    QWidget* widget = page ? page->GetWidget() : nullptr;
    if (!widget)
        return;
    const bool isChosenByKey = m_tabs->hasFocus(); // the next key chooses the next tab
    if (widget != m_shown || !m_room->isAncestorOf(widget)) {
        EmptyRoom();
        m_room->layout()->addWidget(widget);
        m_shown = widget;
    }
    widget->show();
    if (!isChosenByKey && !widget->isAncestorOf(focusWidget()))
        Focus(*widget);
    OnTabsChanged();
}

void CBaseDragFrame::EmptyRoom()
{
    while (QLayoutItem* item = m_room->layout()->takeAt(0)) {
        QWidget* widget = item->widget();
        delete item;
        if (!widget)
            continue;
        widget->hide();
        if (widget->objectName() == "m_pStillImage")
            delete widget;
    }
    m_shown = nullptr;
}

void CBaseDragFrame::CaptureFillPage(const QString& frameId, const QString& pluginId)
{
    RIVET_LOG(Info, "[Guide]", "[Begin Capture.]");
    if (m_shown && FindTab(frameId, pluginId) == m_tabs->currentIndex()) {
        QWidget* page = m_shown;
        auto* image = new QLabel(m_room);
        image->setObjectName("m_pStillImage");
        image->setPixmap(page->grab());
        image->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
        EmptyRoom();
        m_room->layout()->addWidget(image);
        image->show();
    }
    RIVET_LOG(Info, "[Guide]", "[End Capture.]");
}

void CBaseDragFrame::OnTabPulled(int index, const QWidget* target)
{
    const QStringList ids = m_tabs->tabData(index).toStringList();
    for (CBaseDragFrame* frame : Windows().GetDragFrames()) {
        if (frame == this || !target || target->window() != frame->window())
            continue;
        SendShowPage(*frame, ids.value(0), ids.value(1), true);
        return;
    }
    Windows().ShowPageInNewWindow(ids.value(0), ids.value(1), false);
}

} // namespace Sentrel
