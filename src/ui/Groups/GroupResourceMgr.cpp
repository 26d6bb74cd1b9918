#include "ui/Groups/GroupResourceMgr.h"

#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Groups/AddGroup.h"
#include "ui/Groups/DeviceGroupImport.h"
#include "ui/Groups/GroupMgrInterface.h"
#include "ui/Groups/Neighbour.h"
#include "ui/Trees/RowId.h"
#include "ui_GroupResourceMgr.h"

#include <QMenu>

using namespace sentrel;
using namespace SentrelGUIToolkit;
using Modexa::Controller;

static constexpr int ViewsOwnMenuEntries = 2; // expand and collapse

static ID GroupOf(const QModelIndex& index)
{
    return RowId(index, ItemRole::GroupId);
}

// -1 for a group that is gone. The rows may lag behind this.
static int PlaceOf(ID groupId)
{
    const auto group = Rivet::CSingleton<CGroupManager>::Instance()->FindGroup(groupId);
    return group ? group->GetSequence() : -1;
}

CGroupResourceMgr::CGroupResourceMgr(QWidget* parent)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::CGroupResourceMgr>())
{
    m_ui->setupUi(this);
    SetUpTree();
    SetUpMenu();
    connect(m_ui->m_pAddGroupBtn, &QPushButton::clicked, this, &CGroupResourceMgr::OnAddGroupBtnClicked);
    connect(m_ui->m_pDeleteGroupBtn, &QPushButton::clicked, this, &CGroupResourceMgr::OnDeleteGroupBtnClicked);
    SetEditEnabled(Controller().CheckOtherOperRight(Permission::GroupManagement, this, Modexa::Silent));
}

CGroupResourceMgr::~CGroupResourceMgr() = default;

void CGroupResourceMgr::SetUpTree()
{
    // Before the view hears of it, and moves on to another row.
    connect(&m_groups, &QAbstractItemModel::rowsAboutToBeRemoved, this, &CGroupResourceMgr::OnRowsAboutToBeRemoved);

    CGroupTreeView* tree = m_ui->m_pGroupTreeView;
    tree->CloseDefaultContextMenu();
    tree->SetMultiSelection(true);
    tree->SetMimeFormat(CGroupTreeView::ItemModelFormat);
    tree->setDragDropMode(QAbstractItemView::DragDrop);
    tree->setModel(&m_groups);
    m_ui->m_pLocationViewWidget->SetView(tree);

    connect(tree, &CGroupTreeView::SignalDrop, this, &CGroupResourceMgr::OnDrop);
    connect(tree, &CGroupTreeView::SignalClicked, this, &CGroupResourceMgr::OnGroupTreeItemDeleteRectClicked);
    connect(tree, &CGroupTreeView::SignalItemRightClicked, this, &CGroupResourceMgr::OnGroupTreeItemRightClicked);
    connect(tree, &CGroupTreeView::SignalItemDoubleClicked, this, &CGroupResourceMgr::OnGroupTreeItemDoubleClicked);
    connect(tree->selectionModel(), &QItemSelectionModel::selectionChanged, this,
        &CGroupResourceMgr::OnGroupTreeSelectionChanged);
    connect(&m_groups, &QAbstractItemModel::rowsInserted, this, &CGroupResourceMgr::OnRowsInserted);
    connect(&m_groups, &QAbstractItemModel::rowsRemoved, this, &CGroupResourceMgr::OnRowsRemoved);
}

void CGroupResourceMgr::SetUpMenu()
{
    QMenu* menu = m_ui->m_pGroupTreeView->GetMenu();
    menu->addSeparator();
    m_moveUpAction = menu->addAction(tr("Move Up"), this, [this] { MoveGroup(m_menuGroupId, -1); });
    m_moveDownAction = menu->addAction(tr("Move Down"), this, [this] { MoveGroup(m_menuGroupId, 1); });
    menu->addAction(tr("New"), this, &CGroupResourceMgr::OnAddGroupBtnClicked);
    menu->addAction(tr("Rename"), this, [this] { RenameGroup(m_menuGroupId); });
    menu->addAction(tr("Delete"), this, [this] { DeleteGroups({m_menuGroupId}); });
}

void CGroupResourceMgr::SetGroupMgrModel(CBaseGroupMgrModel* model)
{
    if (!model)
        return;
    m_groups.setSourceModel(model);
    Select(m_groups.index(0, 0));
}

void CGroupResourceMgr::SetEditEnabled(bool enabled)
{
    m_editRight = enabled;
    m_ui->m_pGroupTreeView->SetDragEnabled(enabled);
    m_ui->m_pAddGroupBtn->setEnabled(enabled);
    m_ui->m_pDeleteGroupBtn->setEnabled(enabled);
}

bool CGroupResourceMgr::MayEdit()
{
    return Controller().CheckOtherOperRight(Permission::GroupManagement, this, Modexa::ShowNotice);
}

ID CGroupResourceMgr::GetCurrentGroupID() const
{
    const QModelIndex current = m_ui->m_pGroupTreeView->currentIndex();
    return GroupOf(current.parent().isValid() ? current.parent() : current);
}

int CGroupResourceMgr::GetCurrentCategory() const
{
    const QModelIndex current = m_ui->m_pGroupTreeView->currentIndex();
    return current.parent().isValid() ? current.row() : WholeGroup;
}

void CGroupResourceMgr::SetCurrentIndex(const QModelIndex& index)
{
    Select(m_groups.mapFromSource(index));
}

void CGroupResourceMgr::Select(const QModelIndex& index)
{
    if (index.isValid())
        m_ui->m_pGroupTreeView->selectionModel()->setCurrentIndex(index, QItemSelectionModel::ClearAndSelect);
}

QModelIndex CGroupResourceMgr::FindGroup(ID groupId) const
{
    return m_groups.match(m_groups.index(0, 0), ItemRole::GroupId, groupId.AsUnsigned(), 1, Qt::MatchExactly).value(0);
}

// In display order.
std::vector<ID> CGroupResourceMgr::GetSelectedGroups() const
{
    QModelIndexList rows = m_ui->m_pGroupTreeView->selectionModel()->selectedRows();
    SortIndexByRow(rows);
    std::vector<ID> groupIds;
    for (const QModelIndex& row : rows) {
        if (GroupOf(row) != -1)
            groupIds.push_back(GroupOf(row));
    }
    return groupIds;
}

void CGroupResourceMgr::OnGroupTreeSelectionChanged()
{
    emit SignalGroupResourceItemClicked(GetCurrentGroupID().AsUnsigned(), GetCurrentCategory());
}

void CGroupResourceMgr::OnRowsInserted(const QModelIndex& parent, int first)
{
    if (parent.isValid())
        return;
    const QModelIndex group = m_groups.index(first, 0);
    if (GroupOf(group) == m_awaitedGroupId) {
        m_awaitedGroupId = {};
        Select(m_awaitedCategory == WholeGroup ? group : m_groups.index(m_awaitedCategory, 0, group));
    } else if (GetCurrentGroupID() == -1) {
        Select(group);
    }
}

void CGroupResourceMgr::OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last)
{
    const ID current = GetCurrentGroupID();
    const int row = parent.isValid() ? -1 : FindGroup(current).row();
    if (row >= first && row <= last && PlaceOf(current) != -1) {
        m_awaitedGroupId = current;
        m_awaitedCategory = GetCurrentCategory();
    }
}

void CGroupResourceMgr::OnRowsRemoved(const QModelIndex& parent, int first)
{
    if (parent.isValid())
        return;
    const QModelIndex current = m_ui->m_pGroupTreeView->currentIndex();
    Select(current.isValid() ? current : m_groups.index(std::min(first, m_groups.rowCount() - 1), 0));
    if (m_groups.rowCount() == 0)
        OnGroupTreeSelectionChanged();
}

void CGroupResourceMgr::OnAddGroupBtnClicked()
{
    if (!MayEdit())
        return;
    CDeviceListModel devices;
    CSortFilterModel offered;
    offered.setSourceModel(&devices);
    offered.SetFilterMode(1);
    offered.setFilterRole(ItemRole::NodeType);
    offered.setFilterRegularExpression(QString("%1|%2").arg(ItemRole::DecodeSubsystem).arg(ItemRole::StorageServer));

    CAddGroup dialog(this, false);
    dialog.SetTitle(tr("Add Group"));
    dialog.SetDeviceModel(&offered);
    if (dialog.exec() != QDialog::Accepted || !MayEdit())
        return;

    if (dialog.IsByDeviceName()) {
        CDeviceGroupImport::Run(devices.GetCheckedEncodeDevices() + devices.GetCheckedDecodeDevices()
                + devices.GetCheckedEncodeSubsystems(),
            this);
    } else if (const auto group = CGroupMgrInterface::AddGroup(dialog.GetName())) {
        m_awaitedGroupId = group->GetID();
        m_awaitedCategory = WholeGroup;
    }
}

void CGroupResourceMgr::OnGroupTreeItemDoubleClicked(const QModelIndex& index)
{
    if (!index.parent().isValid())
        RenameGroup(GroupOf(index));
}

void CGroupResourceMgr::RenameGroup(ID groupId)
{
    const QModelIndex group = FindGroup(groupId);
    if (!MayEdit() || !group.isValid())
        return;
    CAddGroup dialog(this, true);
    dialog.SetTitle(tr("Modify Group"));
    dialog.SetName(group.data().toString());
    if (dialog.exec() == QDialog::Accepted && MayEdit())
        CGroupMgrInterface::ModifyGroupName(groupId, dialog.GetName());
}

// The rows go a moment after the groups. Groups that the database keeps stay selected.
void CGroupResourceMgr::DeleteGroups(const std::vector<ID>& groupIds)
{
    if (std::ranges::none_of(groupIds, [](ID groupId) { return PlaceOf(groupId) != -1; }))
        return;
    const QString question = tr("This operation will delete all resources in the group, are you sure to delete?");
    if (!CWarningDlg::CheckMessageInfo(tr("Information"), question, this) || !MayEdit()
        || !CGroupMgrInterface::DeleteGroups(groupIds))
        return;
    QModelIndexList rows;
    for (const ID groupId : groupIds) {
        if (const QModelIndex row = FindGroup(groupId); row.isValid())
            rows.append(row);
    }
    Select(NeighbourOf(rows));
}

void CGroupResourceMgr::OnGroupTreeItemDeleteRectClicked(const QModelIndex& index)
{
    if (!MayEdit())
        return;
    Select(index);
    DeleteGroups({GroupOf(index)});
}

void CGroupResourceMgr::OnDeleteGroupBtnClicked()
{
    const std::vector<ID> groupIds = GetSelectedGroups();
    if (MayEdit() && !groupIds.empty())
        DeleteGroups(groupIds);
}

void CGroupResourceMgr::OnGroupTreeItemRightClicked(const QModelIndex& index)
{
    if (index.parent().isValid())
        return;
    m_menuGroupId = GroupOf(index);
    CGroupTreeView* tree = m_ui->m_pGroupTreeView;
    for (QAction* action : tree->GetMenu()->actions().mid(ViewsOwnMenuEntries))
        action->setEnabled(m_editRight);
    m_moveUpAction->setEnabled(m_editRight && index.row() > 0);
    m_moveDownAction->setEnabled(m_editRight && index.row() + 1 < m_groups.rowCount());
    tree->OnShowMenu(tree->GetMenuPosition());
}

void CGroupResourceMgr::MoveGroup(ID groupId, int steps)
{
    if (const int place = PlaceOf(groupId); place != -1 && MayEdit())
        CGroupMgrInterface::SetGroupIndex(groupId, std::max(place + steps, 0));
}

void CGroupResourceMgr::OnDrop(int row, int groupRow)
{
    if (groupRow == -1 && MayEdit())
        CGroupMgrInterface::MoveGroupsBefore(GetSelectedGroups(), GroupOf(m_groups.index(row, 0)));
}
