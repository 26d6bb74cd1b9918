/*
 * Runs the page on which events are configured: three tabs, each with a tree of items and a stack
 * of forms, one per event type. Signals from the trees do not load anything themselves. They set
 * flags on their tab and start one shared timer, and FollowTrees acts on the flags when no form is
 * working and no dialog is open. Changes of tab or event type first ask about unsaved edits, and
 * are taken back if the operator refuses. The index of a tab is also its EventTab value and its
 * place in m_tabs.
 */
#include "ui/EventManagement/EventManagement.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/SortFilterModel.h"
#include "ui/EventFlow/CameraEventConfig.h"
#include "ui/Trees/GroupMgrModels.h"

#include "ui_EventManagement.h"

#include <QApplication>

namespace Sentrel {

namespace {

constexpr int RetryMilliseconds = 50;
constexpr int CameraTab = int(EventTab::Cameras);

struct TabIcons {
    const char* plain;
    const char* current;
};
// In the order of the tabs, since ShowTabIcons uses the tab's index here.
constexpr TabIcons Icons[] = {
    {"Camera.png", "CameraHover.png"},
    {"AlarmImport.png", "AlarmInputHover.png"},
    {"Device.png", "DeviceHover.png"},
};

// From top to bottom, as in a tree whose rows are all expanded.
QModelIndex GetNextRow(QModelIndex row)
{
    if (const QModelIndex child = row.model()->index(0, 0, row); child.isValid())
        return child;
    // Climbs until a row has a sibling below it. Behind the very last row this ends at an invalid
    // index, which also ends a loop over the tree.
    while (row.isValid() && !row.siblingAtRow(row.row() + 1).isValid())
        row = row.parent();
    return row.isValid() ? row.siblingAtRow(row.row() + 1) : QModelIndex();
}

} // namespace

CBaseEventConfig* CEventManagement::Tab::GetShown() const
{
    return static_cast<CBaseEventConfig*>(events->currentWidget());
}

void CEventManagement::Tab::ShowCurrentRow()
{
    // Cleared before loading, because the load covers both reasons for it.
    isChoicePending = isOutdated = false;
    if (!GetShown()->OnTreeIndexChanged(frame.tree->GetCurrentIndex()))
        ReturnToShownRow();
}

// Moves the tree's selection back to the item that the form still shows, after the form has
// declined the new row. If no row stands for that item any more, the selection stays where it is.
void CEventManagement::Tab::ReturnToShownRow()
{
    const QAbstractItemModel& rows = *frame.tree->GetModel();
    for (QModelIndex row = rows.index(0, 0); row.isValid(); row = GetNextRow(row)) {
        if (GetShown()->ShowsItemOf(row))
            return frame.tree->SetCurrentIndex(row);
    }
}

CEventManagement::CEventManagement(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::CEventManagement>())
{
    m_ui->setupUi(this);
    // Starting a running timer restarts it, so a burst of tree signals leads to a single
    // FollowTrees, after the current handler has returned.
    m_follow.setSingleShot(true);
    connect(&m_follow, &QTimer::timeout, this, &CEventManagement::FollowTrees);

    m_ui->m_pCameraTreeViewWidget->SetTitle(tr("Camera Group"));
    m_ui->m_pCameraTreeViewWidget->SetModel(CCameraEventConfig::KeepRealCameras(*new CEncodeGroupMgrModel(this), this));
    SetUpTabs();
    // A row of this combo box later serves as an index into GetEventTypes(), so the camera events
    // must come first in that list.
    for (const EventType& type : GetEventTypes()) {
        if (type.tab == EventTab::Cameras)
            m_ui->m_pComboBoxCameraEventType->AddItem(tr(type.name), tr(type.name), type.form);
    }
    // Needs the tabs set up, and comes before the signals are connected: the handlers below ask
    // the shown form, which would not exist yet while the combo box is being filled.
    ShowEventConfig(GetEventTypes().front());
    ShowTabIcons();

    connect(m_ui->m_pTabWidget, &QTabWidget::currentChanged, this, &CEventManagement::OnCurrentTabChanged);
    connect(m_ui->m_pComboBoxCameraEventType, &QComboBox::currentIndexChanged, this,
        &CEventManagement::OnCameraEventTypeChanged);
    connect(&Modexa::Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CEventManagement::OnSupportDeviceTypeUpdated);
}

CEventManagement::~CEventManagement()
{
    for (const Tab& tab : m_tabs)
        tab.frame.tree->disconnect(this); // the rows of its model go with this page
}

void CEventManagement::SetUpTabs()
{
    SetUpTab(EventTab::Cameras,
        {m_ui->m_pCameraTreeViewWidget, m_ui->m_pLabelTitle_Temper, m_ui->m_pBtnCopyto_Tamper, m_ui->m_pBtnCoverSave,
            {m_ui->label, m_ui->m_pComboBoxCameraEventType}},
        m_ui->m_pStackedWidgetCameraEvent);
    SetUpTab(EventTab::AlarmInputs,
        {m_ui->m_pAlarmInTreeViewWidget, m_ui->m_pLabelTitle_AlarmIn, m_ui->m_pBtnCopyto_AlarmIn,
            m_ui->m_pBtnAlarmInSave},
        m_ui->m_pStackedWidgetAlarmIn);
    SetUpTab(EventTab::Devices,
        {m_ui->m_pDeviceTreeViewWidget, m_ui->m_pLabelTitle_Device, m_ui->m_pBtnCopyto_Device, m_ui->m_pBtnDeviceSave},
        m_ui->m_pStackedWidgetDevice);
}

void CEventManagement::SetUpTab(EventTab which, const EventFrame& frame, QStackedWidget* events)
{
    // The handlers below hold this reference, so the elements of m_tabs must stay where they are
    // for as long as the page lives. Which form a button acts on is decided at the click.
    Tab& tab = m_tabs[int(which)];
    tab = {frame, events};
    connect(frame.saveButton, &QPushButton::clicked, this, [&tab] { tab.GetShown()->OnBtnSave(); });
    connect(frame.copyButton, &QPushButton::clicked, this, [&tab] { tab.GetShown()->OnCopyto(); });
    connect(frame.tree, &CTreeViewWidget::SignalCurrentIndexChanged, this, [this, &tab] {
        tab.isChoicePending = true;
        m_follow.start(0);
    });
    connect(frame.tree, &CTreeViewWidget::SignalCurrentChosenAgain, this, [this, &tab] { ReadAgainSoon(tab); });
}

// Asks for a fresh reading of the item already shown, whereas isChoicePending says that the tree's
// current row may be another one.
void CEventManagement::ReadAgainSoon(Tab& tab)
{
    tab.isOutdated = true;
    m_follow.start(0);
}

// Built when it is first chosen: all of them together cost much memory and time.
void CEventManagement::ShowEventConfig(const EventType& type)
{
    Tab& tab = m_tabs[int(type.tab)];
    // Forms are found by object name, so what make() returns must bear the name in type.form.
    // Otherwise each choice of the type would build another form.
    auto* config = tab.events->findChild<CBaseEventConfig*>(type.form, Qt::FindDirectChildrenOnly);
    if (!config) {
        config = type.make(tab.frame);
        tab.events->addWidget(config);
        connect(tab.frame.tree->GetModel(), &QAbstractItemModel::dataChanged, config, [this, &tab] {
            tab.hasNews = true;
            m_follow.start(0);
        });
        config->ClearUi();
        // A new form has missed earlier calls of this, so it gets its monitor row here if one is
        // due.
        UpdateWarningOnMonitorRows();
    }
    tab.events->setCurrentWidget(config);
}

QList<CBaseEventConfig*> CEventManagement::GetEventConfigs() const
{
    return findChildren<CBaseEventConfig*>();
}

// A tree's current row also changes by itself, when its item is deleted: in the midst of a save, under a dialog, or
// while the operator is on another page. So the events follow later, and load only where they are seen.
void CEventManagement::FollowTrees()
{
    // Nothing is dropped while waiting: the flags stay set, and the check is repeated every 50
    // milliseconds until the dialog is closed and the work is done.
    if (QApplication::activeModalWidget() || std::ranges::any_of(GetEventConfigs(), &CBaseEventConfig::IsWorking))
        return m_follow.start(RetryMilliseconds);
    // Done for all tabs with a pending choice, also while the page is hidden, so that no form
    // holds on to an item that is gone until it is next seen.
    for (const Tab& tab : m_tabs) {
        if (tab.isChoicePending)
            tab.GetShown()->ForgetDeletedItem();
    }
    Tab& tab = m_tabs[m_shownTab];
    // A change in the tree's data leads to a new reading only if the form says that its item is
    // affected.
    if (std::exchange(tab.hasNews, false) && tab.GetShown()->FollowItem())
        tab.isOutdated = true;
    // The pending flags survive this return, and showEvent starts the timer again.
    if (!isVisible())
        return;
    // A different row comes first: loading it makes a second reading of the old item needless, and
    // ShowCurrentRow clears isOutdated too.
    if (tab.isChoicePending && !tab.GetShown()->ShowsItemOf(tab.frame.tree->GetCurrentIndex()))
        return tab.ShowCurrentRow();
    tab.isChoicePending = false; // only other rows have come or gone
    if (std::exchange(tab.isOutdated, false))
        tab.GetShown()->ShowAgain();
}

void CEventManagement::showEvent(QShowEvent* event)
{
    CBaseFrame::showEvent(event);
    ReadAgainSoon(m_tabs[m_shownTab]);
}

bool CEventManagement::AskToSave()
{
    return m_tabs[m_shownTab].GetShown()->AskToSave();
}

void CEventManagement::ShowTabIcons()
{
    for (int index = 0; index < std::ssize(Icons); ++index) {
        const QString file = index == m_ui->m_pTabWidget->currentIndex() ? Icons[index].current : Icons[index].plain;
        m_ui->m_pTabWidget->setTabIcon(
            index, SentrelGUIToolkit::GetIcon(":/Sentrel/EventManagement/Images/EventManagement/" + file));
    }
}

void CEventManagement::OnCurrentTabChanged(int index)
{
    // Comes before the test below, since setting the tab back after a refusal enters this method
    // again with the shown tab's index. That second call restores the icons and stops there.
    ShowTabIcons();
    if (index == m_shownTab || index < 0)
        return;
    if (!AskToSave())
        return m_ui->m_pTabWidget->setCurrentIndex(m_shownTab);
    // A tab that was never opened has no form yet, and gets the first event type listed for it.
    if (!m_tabs[index].GetShown())
        ShowEventConfig(*std::ranges::find(GetEventTypes(), EventTab(index), &EventType::tab));
    m_shownTab = index;
    ReadAgainSoon(m_tabs[index]);
}

void CEventManagement::OnCameraEventTypeChanged(int index)
{
    Tab& tab = m_tabs[CameraTab];
    QComboBox& types = *m_ui->m_pComboBoxCameraEventType;
    const bool choosesByKeys = types.hasFocus(); // the question takes it
    if (!tab.GetShown()->AskToSave()) {
        // Without the blocker, setting the old type back would call this method again and repeat
        // the question. The old row is found by the form's object name, which is the data stored
        // with each type.
        const QSignalBlocker quiet(types);
        return types.setCurrentIndex(types.findData(tab.GetShown()->objectName()));
    }
    // The old form is cleared before the new one is filled, because all forms of a tab are given
    // the same title label and buttons.
    tab.GetShown()->ClearUi();
    ShowEventConfig(GetEventTypes()[index]);
    // Loads at once instead of through the timer, for the tree's row has not changed and would
    // give no signal.
    tab.ShowCurrentRow();
    if (choosesByKeys)
        types.setFocus(); // it was disabled meanwhile
}

// Only ever adds rows: when no supported type has monitors any longer, the forms keep what they
// were offered.
void CEventManagement::UpdateWarningOnMonitorRows()
{
    std::list<sentrel::Device::DeviceCategory> supported;
    Modexa::Controller().GetSupportDeviceTypeList(supported);
    const auto hasMonitors = [](sentrel::Device::DeviceCategory category) {
        return category == sentrel::Device::DecodingDevice || category == sentrel::Device::CascadingServer;
    };
    if (std::ranges::any_of(supported, hasMonitors))
        std::ranges::for_each(GetEventConfigs(), &CBaseEventConfig::OfferWarningOnMonitor);
}

void CEventManagement::OnSupportDeviceTypeUpdated()
{
    // The rows are added first, so that the update of the forms already covers them.
    UpdateWarningOnMonitorRows();
    OnUserLogin();
}

PageIdentity CEventManagement::GetIdentity()
{
    return {"EventManagement", tr("Event Management"),
        tr("Configure of alarm, abnormal parameters and linkage actions of the servers."), "EventManagement.png",
        "EventManagement.png", "EventManagement.png"};
}

void CEventManagement::OnUserLogin()
{
    std::ranges::for_each(GetEventConfigs(), &CBaseEventConfig::UpdateUi);
}

bool CEventManagement::IsBusy()
{
    // Asking is part of the answer: the page counts as busy only when the operator does not let
    // the edits be settled.
    return !AskToSave();
}

void CEventManagement::StopBusyWork()
{
    m_tabs[m_shownTab].GetShown()->TellUnsavedEdits();
}

QString CEventManagement::GetBusyDescription()
{
    return tr("An event is being edited.");
}

void CEventManagement::HideTabBar()
{
    m_ui->m_pTabWidget->tabBar()->hide();
}

void CEventManagement::ShowTabBar()
{
    m_ui->m_pTabWidget->tabBar()->show();
}

int CEventManagement::GetCurrentTabIndex() const
{
    return m_ui->m_pTabWidget->currentIndex();
}

void CEventManagement::SetCurrentTabIndex(int index)
{
    m_ui->m_pTabWidget->setCurrentIndex(index);
}

} // namespace Sentrel
