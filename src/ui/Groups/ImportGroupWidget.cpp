/*
 * Shows groups and their elements as a two-level tree and turns clicks, menu entries, shortcut
 * keys and drops into calls on CGroupMgrInterface and on m_kind, which holds what differs between
 * cameras and alarm inputs. The rows are not edited here: a command changes the groups, and the
 * model answers with rowsInserted. m_awaited joins the two ends, as it keeps the ids whose rows
 * are expected until OnRowsInserted() can select them. SetGroupMgrModel() has to supply a model
 * first; without one the selection reads as empty and MayEdit() refuses.
 */
#include "ui/Groups/ImportGroupWidget.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Groups/GroupMgrInterface.h"
#include "ui/Groups/ModifyCameraDlg.h"
#include "ui/Trees/GroupMgrModels.h"
#include "ui/Trees/InputInfoDlg.h"
#include "ui/Trees/MovedRow.h"
#include "ui/Trees/RowId.h"

#include "ui_ImportGroupWidget.h"

#include <QMenu>

using SentrelGUIToolkit::GetIcon;

using sentrel::ID;

namespace {

// Row numbers start at 0, so -1 cannot be mistaken for an element drop into the first group.
// OnDrop() tests for it and MoveSelection() passes it.
constexpr int GroupsDragged = -1; // in place of a drop's group row

// An invalid index has no parent either and passes as a group, so a caller that needs a real row
// has to test isValid() itself.
bool IsGroup(const QModelIndex& row)
{
    return !row.parent().isValid();
}

// For an element the id is read from the parent row, so the answer is the group under which it is
// shown now.
ID GroupIdOf(const QModelIndex& row)
{
    return RowId(IsGroup(row) ? row : row.parent(), ItemRole::GroupId);
}

// The row that stands best for the selected elements once they are gone.
QModelIndex NeighbourOf(const QModelIndexList& elements)
{
    // Expects a sorted list that is not empty. With rows 2 and 3 of five selected, row 4 is taken;
    // with rows 3 and 4 there is no row 5, so row 2 is taken; if all five are selected, their
    // group is left.
    const QModelIndex behind = elements.last().siblingAtRow(elements.last().row() + 1);
    const QModelIndex before = elements.first().siblingAtRow(elements.first().row() - 1);
    return behind.isValid() ? behind : before.isValid() ? before : elements.first().parent();
}

} // namespace

CImportGroupWidget::CImportGroupWidget(QWidget* parent)
    : QWidget(parent)
    , m_ui(std::make_unique<Ui::CImportGroupWidgetClass>())
{
    m_ui->setupUi(this);
    CGroupTreeView* tree = m_ui->m_pGroupView;
    tree->SetMultiSelection(true);
    tree->SetGroupDragEnabled(true);
    tree->SetMimeFormat(CGroupTreeView::ItemModelFormat);
    tree->setDragDropMode(QAbstractItemView::DragDrop);
    tree->CloseDefaultContextMenu();
    m_ui->m_pLocationViewWidget->SetView(tree);
    m_movedRow = new CMovedRow(*tree, CMovedRow::Nothing); // elements are imported there: never into a neighbour
    // Comes after setupUi(), whose tree owns the menu, and sets m_updateNameAction, which
    // SetGroupMgrModel() uses without a null test.
    CreateMenu();

    connect(m_ui->m_pAddGroupBtn, &QAbstractButton::clicked, this, &CImportGroupWidget::OnAddGroupBtnClicked);
    connect(tree, &CGroupTreeView::SignalClicked, this, &CImportGroupWidget::OnRowButtonClicked);
    connect(tree, &CGroupTreeView::SignalDrop, this, &CImportGroupWidget::OnDrop);
    connect(tree, &CGroupTreeView::SignalItemRightClicked, this, &CImportGroupWidget::OnTreeItemRightClicked);
    // The edit command works on the current row alone, so a double click is ignored while several
    // rows are selected.
    connect(tree, &CGroupTreeView::SignalItemDoubleClicked, this, [this] {
        if (GetSelectedIndexes().size() == 1)
            OnModifyGroupBtnClicked();
    });
}

// Defined here because unique_ptr needs the complete Ui class to delete it, and the header only
// declares that class.
CImportGroupWidget::~CImportGroupWidget() = default;

void CImportGroupWidget::CreateMenu()
{
    QMenu* menu = m_ui->m_pGroupView->GetMenu();
    menu->addSeparator();
    menu->addAction(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Edit.png"), tr("Modify"), this,
        &CImportGroupWidget::OnModifyGroupBtnClicked);
    menu->addAction(GetIcon(":/Sentrel/Icon/Images/Public/Icon/Delete.png"), tr("Delete"), this,
        &CImportGroupWidget::OnDelSelectedRows);
    // Kept in a member since its text and visibility change with the kind, and its enabled state
    // with the row under each right click.
    m_updateNameAction = menu->addAction(m_kind.RestoreEntry, this, &CImportGroupWidget::OnMenuTriggered);
    menu->addSeparator();
    AddMoveEntry(tr("Move Up"), Qt::ALT | Qt::Key_Up, -1);
    AddMoveEntry(tr("Move Down"), Qt::ALT | Qt::Key_Down, 1);
}

// What a drag does, for the keyboard.
void CImportGroupWidget::AddMoveEntry(const QString& text, const QKeySequence& keys, int step)
{
    CGroupTreeView* tree = m_ui->m_pGroupView;
    QAction* entry = tree->GetMenu()->addAction(text, keys, this, [this, step] { MoveSelection(step); });
    // The keys act only while the widget holding the action has the focus. That is why the action
    // is also added to the tree below; in the menu alone it would not answer there.
    entry->setShortcutContext(Qt::WidgetShortcut);
    entry->setShortcutVisibleInContextMenu(true);
    tree->addAction(entry);
}

void CImportGroupWidget::SetGroupMgrModel(GroupElementKind::Number kind, CBaseGroupMgrModel* model)
{
    m_kind = GroupElementKind::Get(kind);
    m_updateNameAction->setText(m_kind.RestoreEntry);
    m_updateNameAction->setVisible(m_kind.RestoreName);
    // Cuts the old model off. Its insertions would otherwise still reach OnRowsInserted(), which
    // builds its indexes from m_model and would look up the wrong rows.
    if (m_model)
        m_model->disconnect(this);
    m_model = model;
    m_movedRow->Watch(model);
    if (!model)
        return;
    m_ui->m_pGroupView->setModel(model);
    // Connected after setModel(), in which the view makes its own connections. Qt calls slots in
    // the order of connection, so the view already knows the new rows when OnRowsInserted()
    // selects and expands them.
    connect(model, &QAbstractItemModel::rowsInserted, this, &CImportGroupWidget::OnRowsInserted);
    m_ui->m_pGroupView->setCurrentIndex(model->index(0, 0));
}

void CImportGroupWidget::SetEditEnabled(bool enabled)
{
    m_ui->m_pAddGroupBtn->setEnabled(enabled);
}

QModelIndex CImportGroupWidget::GetCurrentIndex() const
{
    return m_ui->m_pGroupView->currentIndex();
}

QModelIndexList CImportGroupWidget::GetSelectedIndexes() const
{
    // A view has no selection model before its first model is set, so m_model is tested before
    // selectionModel() is used.
    return m_model ? m_ui->m_pGroupView->selectionModel()->selectedRows() : QModelIndexList();
}

QModelIndexList CImportGroupWidget::GetSortedSelection() const
{
    QModelIndexList rows = GetSelectedIndexes();
    // QModelIndex compares the row number first and the parent only later. Within one group this
    // is the order on screen, but across groups the rows mix: row 0 of a lower group comes before
    // row 1 of an upper one.
    std::sort(rows.begin(), rows.end());
    return rows;
}

ID CImportGroupWidget::GetCurrentGroupId() const
{
    return GroupIdOf(GetCurrentIndex());
}

void CImportGroupWidget::SelectGroup(ID groupId)
{
    if (!m_model || groupId == ID())
        return;
    const QModelIndex group = m_model->GetGroupIndexByGroupID(groupId);
    // A group just added may not have its row yet. Its id is noted instead, and OnRowsInserted()
    // selects and opens the group when the row comes.
    if (!group.isValid()) {
        m_awaited = {ItemRole::GroupId, {groupId}};
        return;
    }
    // Has to come before setCurrentIndex(), after which GetCurrentIndex() no longer gives the row
    // being left. If that is the same group, expand() opens it again.
    m_ui->m_pGroupView->collapse(GetCurrentIndex());
    m_ui->m_pGroupView->setCurrentIndex(group);
    m_ui->m_pGroupView->expand(group);
}

void CImportGroupWidget::OnRowsInserted(const QModelIndex& parent, int first, int last)
{
    // m_awaited is tested on each turn because the body may reset it. Say ids 7 and 9 are awaited:
    // if their rows come one by one, the first signal selects 7 and the second selects both. The
    // wait ends with the last id in the list, whether or not the earlier ones have appeared.
    for (int row = first; m_awaited && row <= last; ++row) {
        const QModelIndex index = m_model->index(row, 0, parent);
        const ID id = RowId(index, m_awaited->IdRole);
        if (std::ranges::count(m_awaited->Ids, id) == 0)
            continue;
        SelectAwaitedRows(parent);
        // A new group is opened itself; for an element its group is opened, or the selected row
        // would stay hidden in a closed branch.
        m_ui->m_pGroupView->expand(IsGroup(index) ? index : parent);
        if (id == m_awaited->Ids.back())
            m_awaited.reset();
    }
}

// The first of them becomes current.
void CImportGroupWidget::SelectAwaitedRows(const QModelIndex& parent)
{
    QItemSelection rows;
    // Goes through all rows of the parent, not just the new ones: ClearAndSelect drops the former
    // selection, and rows that came with an earlier signal must be in the new one.
    for (int row = 0; row < m_model->rowCount(parent); ++row) {
        const QModelIndex index = m_model->index(row, 0, parent);
        if (std::ranges::count(m_awaited->Ids, RowId(index, m_awaited->IdRole)) > 0)
            rows.select(index, index);
    }
    QItemSelectionModel* selection = m_ui->m_pGroupView->selectionModel();
    selection->select(rows, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    // The caller has found a match under this parent, so rows is not empty and first() may be
    // used. NoUpdate moves the current row without touching the selection just made.
    selection->setCurrentIndex(rows.first().topLeft(), QItemSelectionModel::NoUpdate);
}

ID CImportGroupWidget::GetOrAddGroup(const QString& name)
{
    ID groupId;
    // The order of the tests matters: the lookup comes last and fills groupId if the name is
    // known. An empty name or a missing model leaves it at ID(), which callers take for a failure,
    // as they do when AddGroup() yields nothing.
    if (name.isEmpty() || !m_model || CGroupMgrInterface::GetGroupIDByName(name, &groupId))
        return groupId;
    const auto group = CGroupMgrInterface::AddGroup(name);
    return group ? group->GetID() : ID();
}

// Pairs of an element and its group. An element stands there once, even if both it and its group are selected.
std::set<std::pair<ID, ID>> CImportGroupWidget::GetSelectedElements() const
{
    // The set is ordered by group id and then element id, so the order on screen is lost. If group
    // 4 holds elements 10 and 11, and both the group and element 10 are selected, it holds (4, 10)
    // and (4, 11).
    std::set<std::pair<ID, ID>> elements;
    for (const QModelIndex& row : GetSelectedIndexes()) {
        if (!IsGroup(row))
            elements.emplace(GroupIdOf(row), RowId(row, m_kind.IdRole));
        // Turns a selected group into its elements; an element row has no children, so the loop
        // does nothing for it.
        for (int child = 0; child < m_model->rowCount(row); ++child)
            elements.emplace(GroupIdOf(row), RowId(m_model->index(child, 0, row), m_kind.IdRole));
    }
    return elements;
}

bool CImportGroupWidget::MayEdit()
{
    // Asked before a command and again after its dialog, since the rights or the model may have
    // changed while the dialog ran its own event loop.
    return m_model
        && Modexa::Controller().CheckOtherOperRight(sentrel::Permission::GroupManagement, this, Modexa::ShowNotice);
}

std::optional<QString> CImportGroupWidget::AskName(const QString& title, const QString& presentName)
{
    CInputInfoDlg dialog(this);
    dialog.SetTitle(title);
    dialog.SetName(presentName);
    // No value means cancelled or no longer permitted, which callers can thus tell from an empty
    // text.
    return dialog.exec() == QDialog::Accepted && MayEdit() ? std::optional(dialog.GetName()) : std::nullopt;
}

void CImportGroupWidget::OnAddGroupBtnClicked()
{
    // Rows still awaited from an earlier command must not take the selection away from the group
    // about to be added.
    m_awaited.reset();
    const std::optional<QString> name = AskName(tr("Add Group"), {});
    if (const auto group = name ? CGroupMgrInterface::AddGroup(*name) : nullptr)
        SelectGroup(group->GetID());
}

void CImportGroupWidget::OnModifyGroupBtnClicked()
{
    const QModelIndex row = GetCurrentIndex();
    if (!row.isValid() || !MayEdit())
        return;
    // A plain index can go stale while a dialog is open. Both the id and the present name are
    // therefore read from the row before the dialog runs, and the row is not used after it.
    const ID id = RowId(row, IsGroup(row) ? int(ItemRole::GroupId) : m_kind.IdRole);
    if (IsGroup(row)) {
        if (const auto name = AskName(tr("Modify Group"), row.data(ItemRole::GroupName).toString()))
            CGroupMgrInterface::ModifyGroupName(id, *name);
    } else if (m_kind.IdRole == ItemRole::CameraId) {
        // Cameras get a dialog of their own because it also edits the connection; the other kinds
        // need just a name.
        ModifyCamera(id, row.data().toString());
    } else if (const auto name = AskName(m_kind.ModifyTitle, row.data().toString())) {
        m_kind.ModifyName(id, *name);
    }
}

void CImportGroupWidget::ModifyCamera(ID cameraId, const QString& name)
{
    const auto camera = CEncodeGroupMgrModel::FindCamera(cameraId);
    if (!camera)
        return;
    CModifyCameraDlg dialog(this);
    dialog.SetTitle(m_kind.ModifyTitle);
    dialog.SetCameraName(name);
    dialog.SetCamera(camera);
    // The dialog writes connection settings itself when it is confirmed. Only the name is left to
    // write here, and only if it differs.
    if (dialog.exec() == QDialog::Accepted && dialog.IsRenamed() && MayEdit())
        m_kind.ModifyName(cameraId, dialog.GetCameraName());
}

void CImportGroupWidget::OnDelSelectedRows()
{
    const QModelIndexList rows = GetSortedSelection();
    if (rows.isEmpty() || !MayEdit())
        return;
    const auto elements = GetSelectedElements();
    const bool hasGroups = std::any_of(rows.begin(), rows.end(), &IsGroup);
    // Found before the deletion and held by a persistent index, which follows its row: if rows 2
    // and 3 go, a neighbour at row 4 is still met at its new row 2.
    const QPersistentModelIndex next = hasGroups ? rows.last() : NeighbourOf(rows);
    const QString question = tr("The operation will only delete resources in the group, the group will be kept. "
                                "Are you sure want to delete?");
    // Elements selected one by one are deleted without a question. It is asked when a group is
    // among the rows, since that empties the whole group.
    if (hasGroups
        && (!SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Information"), question, this) || !MayEdit()))
        return;
    // Gathered after the question, so that an element which vanished or changed its group while it
    // was open is left out.
    std::vector<ID> ids;
    for (const auto& [groupId, id] : elements) {
        if (const auto element = m_kind.Find(id); element && element->GroupId == groupId) // else it was moved meanwhile
            ids.push_back(id);
    }
    if (m_kind.Delete(ids))
        m_ui->m_pGroupView->setCurrentIndex(next);
}

void CImportGroupWidget::OnMenuTriggered()
{
    if (!MayEdit())
        return;
    std::vector<ID> ids;
    for (const auto& [groupId, id] : GetSelectedElements())
        ids.push_back(id);
    // An empty text means that there is nothing to report.
    if (const QString failures = m_kind.RestoreNames(ids); !failures.isEmpty())
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(failures, this);
}

// The rows go before the first one at or behind the place that is not dragged itself.
void CImportGroupWidget::OnDrop(int row, int groupRow)
{
    const QModelIndexList rows = GetSortedSelection();
    const bool groups = groupRow == GroupsDragged;
    // The dragged rows are the selection itself. Groups can only go between groups and elements
    // only into a group, and the first row decides which of the two is being dragged.
    if (rows.isEmpty() || IsGroup(rows.first()) != groups || !MayEdit())
        return;
    // The invalid index stands for the root, whose children are the groups; the code below can
    // then treat both kinds of drop alike.
    const QModelIndex target = groups ? QModelIndex() : m_model->index(groupRow, 0);
    if (!groups && !target.isValid())
        return;
    const int idRole = groups ? int(ItemRole::GroupId) : m_kind.IdRole;
    std::vector<ID> ids;
    for (const QModelIndex& dragged : rows) {
        // In a mixed selection the rows of the other level stay where they are.
        if (IsGroup(dragged) == groups)
            ids.push_back(RowId(dragged, idRole));
    }
    // A dragged row cannot mark the place, as it moves away itself. If rows 2 and 3 are dropped at
    // 2, the loop stops at 4. It ends behind the last row at the latest, because the invalid index
    // there is not among the selected rows.
    while (rows.contains(m_model->index(row, 0, target)))
        ++row;
    const ID anchorId = RowId(m_model->index(row, 0, target), idRole);

    // Set before the move, since the rows may already be inserted during the call. The ids keep
    // the order of the sorted rows, and the last one ends the wait.
    m_awaited = {idRole, ids};
    if (groups)
        CGroupMgrInterface::MoveGroupsBefore(ids, anchorId);
    else if (const QString failures = m_kind.MoveBefore(ids, GroupIdOf(target), anchorId); !failures.isEmpty())
        Modexa::Notices().ShowFailure(failures, this);
}

// One place up or down; at the edge of its group an element goes on into the next.
void CImportGroupWidget::MoveSelection(int step)
{
    const QModelIndexList rows = GetSortedSelection();
    if (rows.isEmpty())
        return;
    const QModelIndex group = rows.first().parent();
    // The row to be jumped over: the one above the first selected row, or the one below the last.
    const int passed = step < 0 ? rows.first().row() - 1 : rows.last().row() + 1;
    // A drop place is a gap before a row. Moving row 2 up drops at 1, but moving it down passes
    // row 3 and must drop at 4. At the edge an element enters the next group at 0 or the previous
    // one at its end. Groups have an invalid parent and so no sibling to enter, and stay.
    if (m_model->index(passed, 0, group).isValid())
        OnDrop(step < 0 ? passed : passed + 1, group.isValid() ? group.row() : GroupsDragged);
    else if (const QModelIndex next = group.siblingAtRow(group.row() + step); next.isValid())
        OnDrop(step < 0 ? m_model->rowCount(next) : 0, next.row());
}

void CImportGroupWidget::OnRowButtonClicked(const QModelIndex& index, SentrelGUIToolkit::CItemDataRole role)
{
    if (!index.isValid())
        return;
    // Both commands read their rows from the tree, so the row whose button was pressed has to
    // become current first.
    m_ui->m_pGroupView->setCurrentIndex(index);
    if (role == SentrelGUIToolkit::FirstButton)
        OnDelSelectedRows();
    else
        OnModifyGroupBtnClicked();
}

void CImportGroupWidget::OnTreeItemRightClicked(const QModelIndex& index)
{
    if (!index.isValid() || !m_model)
        return;
    const auto element = IsGroup(index) ? std::nullopt : m_kind.Find(RowId(index, m_kind.IdRole));
    // For a group the entry is offered without looking at its elements. For an element it needs
    // one that still exists and has a default name.
    m_updateNameAction->setEnabled(IsGroup(index) || (element && element->HasDefaultName));
    m_ui->m_pGroupView->OnShowMenu(m_ui->m_pGroupView->GetMenuPosition());
}
