/*
 * Brings channels or alarm inputs of devices into groups. The tab decides which pair of models
 * feeds the device tree and the group tree, and OnTitleTabChanged() swaps both; on the channel tab
 * a picture list can replace the device tree. The two import buttons check the target group,
 * collect element rows and hand them to ImportElements() with the place of the current row. The
 * button of a single device takes another way: it logs in if needed and imports into the group
 * that bears the device's name, which is added if there is none.
 */
#include "ui/Groups/ImportResource.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/ComboBoxModel.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/Groups/DeviceLogin.h"
#include "ui/Groups/FisheyeImport.h"
#include "ui/Groups/GroupMgrInterface.h"
#include "ui/Trees/DeviceCombinationModels.h"
#include "ui/Trees/GroupMgrModels.h"

#include "ui_ImportResource.h"

using sentrel::ID;

namespace {

QIcon TreeIcon(const char* name)
{
    return SentrelGUIToolkit::GetIcon(QString(":/Sentrel/Tree/Images/Public/Control/Tree/%1.png").arg(name));
}

void AppendChildren(DeviceElementRows& rows, const QModelIndex& deviceRow)
{
    std::ranges::move(DeviceElementRow::ReadChildren(deviceRow), std::back_inserter(rows));
}

} // namespace

CImportResource::CImportResource(QWidget* parent, int tab)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::CImportResource>())
{
    // The views first: as children they then go before their models.
    m_ui->setupUi(this);
    m_cameraGroups = new CEncodeGroupMgrModel(this);
    m_alarmInputGroups = new CAlarmInputGroupMgrModel(this);
    m_channels = new CEncodeDeviceCombinationModel(this);
    m_alarmInputs = new CDeviceAlarmInputMgrModel(this);

    m_ui->m_pDeviceTreeView->SetMultiSelection(true);
    m_ui->m_pDeviceTreeView->SetDragEnabled(false);
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pDeviceTreeView);
    m_ui->m_pChanPictureList->SetModel(m_channels);
    auto* devices = new SentrelGUIToolkit::CComboBoxModel(this);
    devices->AddComboBoxModel(m_channels);
    m_ui->m_pComboxDevice->setModel(devices);

    // The tab is set before Connect(), so its signal does not reach the slot. OnTitleTabChanged()
    // is called by hand instead, which also covers the case that the tab was current already and
    // no signal comes.
    m_ui->m_pTabTitle->setCurrentIndex(tab);
    OnTitleTabChanged();
    Connect();
}

CImportResource::~CImportResource()
{
    // The children go after the form's record.
    m_ui->m_pTabTitle->disconnect(this);
    // Both widgets can still report a new index while they are torn down by the base class. m_ui
    // is gone by then, and the connected slots read it.
    m_ui->m_pComboxDevice->disconnect(this);
}

void CImportResource::Connect()
{
    connect(m_ui->m_pTabTitle, &QTabWidget::currentChanged, this, &CImportResource::OnTitleTabChanged);
    connect(m_ui->m_pBtnPictureView, &QAbstractButton::toggled, this, &CImportResource::OnViewModeChanged);
    // Queued, so the lambda runs from the event loop and shows the device that is chosen by then,
    // not necessarily the one that caused the signal.
    connect(
        m_ui->m_pComboxDevice, &QComboBox::currentIndexChanged, this,
        [this] { m_ui->m_pChanPictureList->ShowGroupOfIndex(GetChosenDevice()); }, Qt::QueuedConnection);
    // The button flips the flag and then makes the tree follow. When the tree reports the change
    // itself, through SignalAllExpanded, only the flag, the button and the picture list are left
    // to adjust.
    connect(m_ui->m_pBtnExpandAll, &QAbstractButton::clicked, this, [this] {
        ToggleExpanded();
        m_ui->m_pDeviceTreeView->SetAllExpand(m_expanded);
    });
    connect(m_ui->m_pDeviceTreeView, &CGroupTreeView::SignalAllExpanded, this, &CImportResource::ToggleExpanded);
    connect(m_ui->m_pDeviceTreeView, &CGroupTreeView::SignalClicked, this, &CImportResource::OnDeviceButtonClicked);
    connect(m_ui->m_pChanPictureList, &CChannelCaptureList::SignalPictureListImport, this,
        &CImportResource::OnDeviceTreeItemRightImport);
    connect(m_ui->m_pBtnImportSelect, &QAbstractButton::clicked, this, &CImportResource::OnBtnImportSelectClicked);
    connect(m_ui->m_pBtnImportAll, &QAbstractButton::clicked, this, &CImportResource::OnBtnImportAllClicked);
}

void CImportResource::SelectGroup(ID groupId)
{
    m_ui->m_pImportGroupWidget->SelectGroup(groupId);
}

bool CImportResource::IsChannelTab() const
{
    return m_ui->m_pTabTitle->currentIndex() == ChannelTab;
}

bool CImportResource::ShowsThumbnails() const
{
    // The picture button keeps its state while it is hidden on the alarm input tab, so its state
    // alone does not tell.
    return IsChannelTab() && m_ui->m_pBtnPictureView->isChecked();
}

QModelIndex CImportResource::GetChosenDevice() const
{
    // Entry 0 of the box stands before the devices, so entry 1 is device row 0. Entry 0 leads to
    // row -1 and thus to an invalid index.
    return m_channels->index(m_ui->m_pComboxDevice->currentIndex() - 1, 0);
}

void CImportResource::OnTitleTabChanged()
{
    const bool channels = IsChannelTab();
    QTabWidget* tabs = m_ui->m_pTabTitle;
    // The two tabs share one frame. Adding it to the layout of the current page takes it out of
    // the other; show() follows because a change of parent hides a widget.
    tabs->currentWidget()->layout()->addWidget(m_ui->frame_2);
    m_ui->frame_2->show();
    tabs->setTabIcon(ChannelTab, TreeIcon(channels ? "ChannelTabHover" : "ChannelTab"));
    tabs->setTabIcon(AlarmInputTab, TreeIcon(channels ? "AlarmInputTab" : "AlarmInputTabHover"));
    m_ui->m_pLabelChannelTitle->setText(tabs->tabText(tabs->currentIndex()));
    m_ui->m_pBtnListView->setVisible(channels);
    m_ui->m_pBtnPictureView->setVisible(channels);
    OnViewModeChanged();

    CImportGroupWidget* groups = m_ui->m_pImportGroupWidget;
    // Read before the models are swapped, as the current index belongs to the old one. The id
    // holds in both, so the same group can be selected again below.
    const ID groupId = groups->GetCurrentGroupId();
    if (channels) {
        groups->SetGroupMgrModel(GroupElementKind::Cameras, m_cameraGroups);
        m_ui->m_pDeviceTreeView->setModel(m_channels);
    } else {
        groups->SetGroupMgrModel(GroupElementKind::AlarmInputs, m_alarmInputGroups);
        m_ui->m_pDeviceTreeView->setModel(m_alarmInputs);
    }
    // The view starts closed with a new model, so the state kept in m_expanded is applied to it
    // anew.
    m_ui->m_pDeviceTreeView->SetAllExpand(m_expanded);
    groups->SelectGroup(groupId);

    // Asked silently, since changing a tab is no attempt to import. The import handlers ask again
    // and then show a notice.
    const bool mayImport =
        Modexa::Controller().CheckOtherOperRight(sentrel::Permission::GroupManagement, this, Modexa::Silent);
    groups->SetEditEnabled(mayImport);
    m_ui->m_pBtnImportSelect->setEnabled(mayImport);
    m_ui->m_pBtnImportAll->setEnabled(mayImport);
    m_ui->m_pChanPictureList->UpdateImportButton();
}

void CImportResource::OnViewModeChanged()
{
    m_ui->m_pStackWidget->setCurrentWidget(ShowsThumbnails() ? m_ui->Page1 : m_ui->page2);
    // The combo box picks the device for the picture list and has no effect on the tree, so it is
    // shown with the pictures only.
    m_ui->m_pLabelDevice->setVisible(ShowsThumbnails());
    m_ui->m_pComboxDevice->setVisible(ShowsThumbnails());
}

void CImportResource::ToggleExpanded()
{
    m_expanded = !m_expanded;
    m_ui->m_pBtnExpandAll->setIcon(TreeIcon(m_expanded ? "TreeArrowUp" : "TreeArrowDown"));
    m_ui->m_pBtnExpandAll->setToolTip(m_expanded ? tr("All Shrink") : tr("All Expand"));
    if (IsChannelTab())
        m_ui->m_pChanPictureList->FoldAll(!m_expanded);
}

bool CImportResource::CheckGroupSelection()
{
    if (!Modexa::Controller().CheckOtherOperRight(sentrel::Permission::GroupManagement, this, Modexa::ShowNotice))
        return false;
    // Several selected elements are accepted, because the current one alone fixes the place.
    // Several groups would leave the target open and are refused.
    const QModelIndexList selected = m_ui->m_pImportGroupWidget->GetSelectedIndexes();
    QString refusal;
    if (!m_ui->m_pImportGroupWidget->GetCurrentIndex().isValid())
        refusal = QObject::tr("Please select a group.");
    else if (selected.size() > 1 && !selected.first().parent().isValid())
        refusal = QObject::tr("Please select a single group.");
    if (!refusal.isEmpty())
        Modexa::Notices().ShowFailure(refusal, this);
    return refusal.isEmpty();
}

// Behind the current element, or at the end of the current group.
CElementImport CImportResource::MakeImportAtCurrentRow()
{
    const QModelIndex current = m_ui->m_pImportGroupWidget->GetCurrentIndex();
    // With the element in row 3 current, the import goes to index 4; with a group current, it goes
    // to the end of that group.
    const int index = current.parent().isValid() ? current.row() + 1 : CGroupMgrInterface::AtEnd;
    return {m_ui->m_pImportGroupWidget->GetCurrentGroupId(), index, CElementImport::Selection, this};
}

void CImportResource::ImportElements(const CElementImport& import, const DeviceElementRows& rows)
{
    // ImportCameras() does the import, so it has to stand first in the condition. After a single
    // channel taken from the pictures the list moves on to the next one, so that pressing the
    // button again imports channel after channel.
    if (!IsChannelTab())
        import.ImportAlarmInputs(rows);
    else if (import.ImportCameras(rows) && rows.size() == 1 && ShowsThumbnails())
        m_ui->m_pChanPictureList->MoveToNextChannel();
}

DeviceElementRows CImportResource::GetSelectedElements() const
{
    const QModelIndexList selected = ShowsThumbnails() ? m_ui->m_pChanPictureList->GetSelectedChannels()
                                                       : m_ui->m_pDeviceTreeView->selectionModel()->selectedRows();
    DeviceElementRows rows;
    // A selected device stands for all its children, a selected child for itself.
    for (const QModelIndex& row : selected) {
        if (row.parent().isValid())
            rows.push_back(DeviceElementRow::Read(row));
        else
            AppendChildren(rows, row);
    }
    return rows;
}

void CImportResource::OnBtnImportSelectClicked()
{
    if (!CheckGroupSelection())
        return;
    // Takes the place right after CheckGroupSelection() has accepted it, before the steps below
    // can show anything to the user.
    const CElementImport import = MakeImportAtCurrentRow();
    DeviceElementRows rows = GetSelectedElements();
    if (rows.empty()) {
        Modexa::Notices().ShowFailure(tr("Please select channel."), this);
        return;
    }
    // Applies to cameras only. The rows are given away and replaced by what comes back, which may
    // differ from the selection.
    if (IsChannelTab())
        rows = CFisheyeImport::OfferWholeDevices(std::move(rows), this);
    ImportElements(import, rows);
}

void CImportResource::OnBtnImportAllClicked()
{
    if (!CheckGroupSelection())
        return;
    DeviceElementRows rows;
    // While pictures are shown, "all" means the device chosen in the box. Without a choice, or
    // with the tree shown, it means each device of the tree's model, which holds channels or alarm
    // inputs according to the tab.
    if (ShowsThumbnails() && GetChosenDevice().isValid()) {
        AppendChildren(rows, GetChosenDevice());
    } else {
        const QAbstractItemModel* devices = m_ui->m_pDeviceTreeView->model();
        for (int row = 0; row < devices->rowCount(); ++row)
            AppendChildren(rows, devices->index(row, 0));
    }
    ImportElements(MakeImportAtCurrentRow(), rows);
}

void CImportResource::OnDeviceButtonClicked(const QModelIndex& deviceRow, SentrelGUIToolkit::CItemDataRole role)
{
    if (role == SentrelGUIToolkit::FirstButton)
        RefreshDevice(deviceRow);
    else
        OnDeviceTreeItemRightImport(deviceRow);
}

void CImportResource::OnDeviceTreeItemRightImport(const QModelIndex& deviceRow)
{
    sentrel::IAbstractDevice* device = FindDeviceOfRow(deviceRow);
    // The tests run in this order so that no login is tried for a device that is gone or for a
    // user who may not change groups.
    if (!device
        || !Modexa::Controller().CheckOtherOperRight(sentrel::Permission::GroupManagement, this, Modexa::ShowNotice)
        || !EnsureLoggedIn(*device, tr("import group failed!"), this)) {
        return;
    }
    // A group of this name is used again if there is one, so importing a device twice does not
    // make a second group.
    const ID groupId = m_ui->m_pImportGroupWidget->GetOrAddGroup(QString::fromStdString(device->GetName()));
    if (groupId == ID())
        return;
    // The elements are read from the device after the login, not from the rows of the tree, and go
    // to the end of the group.
    ImportElements({groupId, CGroupMgrInterface::AtEnd, CElementImport::WholeDevice, this},
        IsChannelTab() ? DeviceElementRow::ReadChannels(*device) : DeviceElementRow::ReadAlarmInputs(*device));
    SelectGroup(groupId);
}

void CImportResource::RefreshDevice(const QModelIndex& deviceRow)
{
    sentrel::IAbstractDevice* device = FindDeviceOfRow(deviceRow);
    // Needs no right to manage groups, unlike the import, since no group is changed here. The
    // refresh is started only after the login has succeeded.
    if (device && EnsureLoggedIn(*device, tr("device login failed!"), this))
        SentrelGUIToolkit::CWaitWatcher::RunAndWait([device] { device->Refresh(); }, this, tr("Processing..."));
}
