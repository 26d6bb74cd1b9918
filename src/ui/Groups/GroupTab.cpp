#include "ui/Groups/GroupTab.h"

#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Validators.h"
#include "ui/Groups/GroupMgrInterface.h"
#include "ui/Groups/ImportResourceDialog.h"
#include "ui/Groups/ModifyCameraDlg.h"
#include "ui/Groups/Neighbour.h"
#include "ui/Trees/ElementModels.h"
#include "ui/Trees/InputInfoDlg.h"
#include "ui/Trees/RowId.h"
#include "ui_GroupTab.h"

using namespace sentrel;
using Modexa::Controller;

// The nodes under a group, by their rows. The Import dialog has its tabs in the same order.
enum Category : int { WholeGroup = CGroupResourceMgr::WholeGroup, EncodeChannels = 0, AlarmInputs = 1 };

// What a row stands for. It stays right when rows come and go.
struct CGroupTab::Element {
    explicit Element(const QModelIndex& row)
        : Kind(row.data(ItemRole::NodeType).toInt())
        , Id(RowId(row,
              Kind == ItemRole::Camera           ? ItemRole::CameraId
                  : Kind == ItemRole::AlarmInput ? ItemRole::AlarmInputId
                                                 : ItemRole::DecodeOutputId))
        , Name(row.data().toString())
    {
    }

    void MoveToEnd(ID sourceGroupId, const CGroup& target) const
    {
        if (Kind == ItemRole::Camera)
            CGroupMgrInterface::MoveCamera(Id, sourceGroupId, target.GetID(), target.GetCameraCount());
        else if (Kind == ItemRole::AlarmInput)
            CGroupMgrInterface::MoveAlarmInput(Id, sourceGroupId, target.GetID(), target.GetAlarmInputCount());
        else if (Kind == ItemRole::DecodeOutput)
            CGroupMgrInterface::MoveDecodeOutput(Id, sourceGroupId, target.GetID(), target.GetDecodeOutputCount());
    }

    int Kind;
    ID Id;
    QString Name;
};

// Null when the element is gone. Elements outlive their deletion.
static const IAbstractDeviceElement* DeviceElementOf(const QModelIndex& row)
{
    if (const auto camera = CGroupMgrModel::GetCamera(row))
        return camera.get();
    if (const auto input = CGroupMgrModel::GetAlarmInput(row))
        return input.get();
    return CGroupMgrModel::GetDecodeOutput(row).get();
}

CGroupTab::CGroupTab(QWidget* parent)
    : QWidget(parent)
    , m_ui(std::make_unique<Ui::CGroupTab>())
{
    m_ui->setupUi(this);
    SetUpTable();
    connect(&m_groups, &QAbstractItemModel::dataChanged, this, [this](const QModelIndex& changed) {
        if (!changed.parent().isValid())
            UpdateTitle();
    });
    // Queued: the tree also tells in the midst of a removal.
    connect(m_ui->m_pGroupResMgr, &CGroupResourceMgr::SignalGroupResourceItemClicked, this,
        &CGroupTab::OnGroupResourceItemClicked, Qt::QueuedConnection);
    m_ui->m_pGroupResMgr->SetGroupMgrModel(&m_groups);

    connect(m_ui->m_pBtnImport, &QPushButton::clicked, this, &CGroupTab::OnImportBtnClicked);
    connect(m_ui->m_pBtnModify, &QPushButton::clicked, this, &CGroupTab::OnModifyBtnClicked);
    connect(m_ui->m_pBtnDelete, &QPushButton::clicked, this, &CGroupTab::OnDeleteBtnClicked);
    connect(m_ui->m_pBtnConfig, &QPushButton::clicked, this, &CGroupTab::OnConfigBtnClicked);
    m_ui->m_pSearchEdit->setValidator(new SentrelGUIToolkit::CRegExpValidator(32, this));
    connect(
        m_ui->m_pSearchEdit, &SentrelGUIToolkit::CFilterLineEdit::SignalFilterChanged, this, &CGroupTab::OnSearchGroup);
    UpdateButtonStates();
}

CGroupTab::~CGroupTab() = default;

void CGroupTab::SetUpTable()
{
    m_filtered.setSourceModel(&m_elements);
    CDragableTableView* table = m_ui->m_pCameraTableView;
    table->SetDragEnabled(false);
    table->setModel(&m_filtered);
    table->setSelectionMode(QAbstractItemView::ExtendedSelection);
    table->setSortingEnabled(true);
    table->sortByColumn(ElementColumn::Name, Qt::AscendingOrder);
    table->setColumnWidth(ElementColumn::Name, 350);
    table->setColumnWidth(ElementColumn::Address, 160);
    connect(table->header(), &QHeaderView::sectionClicked, this, &CGroupTab::OnSortCameraTable);
    connect(table->selectionModel(), &QItemSelectionModel::selectionChanged, this, &CGroupTab::UpdateButtonStates);
    connect(table, &QAbstractItemView::doubleClicked, this, &CGroupTab::Modify);
}

bool CGroupTab::MayManageGroups(bool showRefusal)
{
    return Controller().CheckOtherOperRight(
        Permission::GroupManagement, this, showRefusal ? Modexa::ShowNotice : Modexa::Silent);
}

// From top to bottom.
QModelIndexList CGroupTab::GetSelectedRows() const
{
    QModelIndexList rows = m_ui->m_pCameraTableView->selectionModel()->selectedRows();
    SentrelGUIToolkit::SortIndexByRow(rows);
    return rows;
}

void CGroupTab::Select(const QModelIndex& index)
{
    m_ui->m_pCameraTableView->selectionModel()->setCurrentIndex(
        index, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
}

void CGroupTab::UpdateButtonStates()
{
    const QModelIndexList rows = GetSelectedRows();
    const bool right = MayManageGroups(false);
    const bool one = rows.size() == 1;
    m_ui->m_pBtnModify->setEnabled(one && (right || Element(rows.first()).Kind != ItemRole::AlarmInput));
    m_ui->m_pBtnConfig->setEnabled(one);
    m_ui->m_pBtnDelete->setEnabled(right && !rows.isEmpty());
    m_ui->m_pBtnImport->setEnabled(right);
    m_ui->m_pGroupResMgr->SetEditEnabled(right);
}

void CGroupTab::OnGroupResourceItemClicked(uint groupId, int category)
{
    const ID id = groupId;
    // A group that changes its place is left for a moment; the table and its selection stay as they are.
    if (id != m_ui->m_pGroupResMgr->GetCurrentGroupID() || (id == m_shownGroupId && category == m_shownCategory))
        return;
    m_shownGroupId = id;
    m_shownCategory = category;
    m_elements.Clear();
    const QModelIndex group = m_groups.GetGroupIndexByGroupID(id);
    for (int row = 0; group.isValid() && row < m_groups.rowCount(group); ++row) {
        if (category == WholeGroup || category == row)
            m_elements.AddModel(m_groups.GetGroupModel(m_groups.index(row, 0, group)));
    }
    UpdateTitle();
    Select(m_filtered.index(0, 0));
}

void CGroupTab::UpdateTitle()
{
    const QModelIndex group = m_groups.GetGroupIndexByGroupID(m_shownGroupId);
    const QString title = m_shownCategory == EncodeChannels ? tr("Encode Channel Resources of Group %1")
        : m_shownCategory == AlarmInputs                    ? tr("Alarm Input Resources of Group %1")
                                                            : tr("Resources of Group %1");
    m_ui->m_pLabelTitle->setText(group.isValid() ? title.arg(group.data(ItemRole::GroupName).toString()) : QString());
}

void CGroupTab::OnSearchGroup(const QString& text)
{
    m_filtered.SetCoustomFilter(
        QRegularExpression(QRegularExpression::escape(text.trimmed()), QRegularExpression::CaseInsensitiveOption));
    Select(m_filtered.index(0, 0));
}

void CGroupTab::OnSortCameraTable(int column)
{
    m_filtered.setSortRole(column == ElementColumn::Address ? int(ItemRole::SortKey) : int(Qt::DisplayRole));
}

void CGroupTab::OnImportBtnClicked()
{
    CImportResourceDialog dialog(this, m_shownCategory == AlarmInputs ? AlarmInputs : EncodeChannels);
    if (const ID groupId = m_ui->m_pGroupResMgr->GetCurrentGroupID(); groupId != -1)
        dialog.SelectGroup(groupId);
    dialog.exec();
}

void CGroupTab::OnModifyBtnClicked()
{
    Modify(GetSelectedRows().value(0));
}

void CGroupTab::Modify(const QModelIndex& index)
{
    const Element element(index.siblingAtColumn(ElementColumn::Name));
    if (element.Kind == ItemRole::Camera)
        ModifyCamera(element);
    else if (element.Kind == ItemRole::AlarmInput)
        Rename(element, tr("Modify Alarm Input"), CGroupMgrInterface::ModifyAlarmInputName);
    else if (element.Kind == ItemRole::DecodeOutput)
        Rename(element, tr("Modify Decode Output"), CGroupMgrInterface::ModifyDecodeOutputName);
}

void CGroupTab::ModifyCamera(const Element& element)
{
    const auto camera = CEncodeGroupMgrModel::FindCamera(element.Id);
    if (!camera)
        return;
    CModifyCameraDlg dialog(this);
    dialog.SetTitle(tr("Modify Camera"));
    dialog.SetCameraName(element.Name);
    dialog.SetCamera(camera);
    if (dialog.exec() == QDialog::Accepted && dialog.IsRenamed() && MayManageGroups(true))
        CGroupMgrInterface::ModifyCameraName(element.Id, dialog.GetCameraName());
}

void CGroupTab::Rename(const Element& element, const QString& title, bool (*rename)(ID, const QString&))
{
    if (!MayManageGroups(true))
        return;
    CInputInfoDlg dialog(this);
    dialog.SetTitle(title);
    dialog.SetName(element.Name);
    if (dialog.exec() == QDialog::Accepted && MayManageGroups(true))
        rename(element.Id, dialog.GetName());
}

// The rows go a moment after what they stand for. What the database keeps stays selected.
void CGroupTab::OnDeleteBtnClicked()
{
    const QModelIndexList rows = GetSelectedRows();
    if (rows.isEmpty() || !MayManageGroups(true))
        return;
    std::map<int, std::vector<ID>> idsOfKinds;
    for (const QModelIndex& row : rows) {
        const Element element(row);
        idsOfKinds[element.Kind].push_back(element.Id);
    }
    const auto remove = [&](int kind, bool (*removeAll)(const std::vector<ID>&)) {
        return !idsOfKinds.contains(kind) || removeAll(idsOfKinds[kind]);
    };
    bool areGone = remove(ItemRole::Camera, CGroupMgrInterface::DeleteCameras);
    areGone &= remove(ItemRole::AlarmInput, CGroupMgrInterface::DeleteAlarmInputs);
    areGone &= remove(ItemRole::DecodeOutput, CGroupMgrInterface::DeleteDecodeOutputs);
    if (areGone)
        Select(NeighbourOf(rows));
}

void CGroupTab::OnConfigBtnClicked()
{
    const QModelIndexList rows = GetSelectedRows();
    const IAbstractDeviceElement* element = rows.size() == 1 ? DeviceElementOf(rows.first()) : nullptr;
    if (!element)
        return;
    const ID deviceId = element->GetDeviceID();
    const Device::DeviceCategory category = element->GetDeviceCategory();
    const bool isGone = deviceId == ID(); // which the next call tells
    if (isGone
        || Controller().CheckServerOperRight(Permission::DeviceParameterConfiguration, element->GetPID(), deviceId,
            category, element->GetDeviceName(), this, Modexa::ShowNotice))
        Controller().ShowRemoteConfig(deviceId, category, this);
}

void CGroupTab::OnDragItemFromTableList2GroupTree(int row, int groupRow)
{
    if (!MayManageGroups(true))
        return;
    const ID sourceId = m_ui->m_pGroupResMgr->GetCurrentGroupID();
    const QModelIndex targetRow = m_groups.index(groupRow != -1 ? groupRow : std::min(row, m_groups.rowCount() - 1), 0);
    const auto target = Rivet::CSingleton<CGroupManager>::Instance()->FindGroup(RowId(targetRow, ItemRole::GroupId));
    const QModelIndexList rows = GetSelectedRows();
    if (sourceId == -1 || !target || target->GetID() == sourceId || rows.isEmpty())
        return;
    for (const Element& element : std::vector<Element>(rows.begin(), rows.end()))
        element.MoveToEnd(sourceId, *target);
    m_ui->m_pGroupResMgr->SetCurrentIndex(targetRow);
}
