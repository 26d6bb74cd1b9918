/*
 * Builds the tree of one group: the base constructor puts in the group's own row, and each derived
 * constructor then adds its element models of the same group. The constructors that take an ID
 * look the group up in the group manager and delegate to those that take the group. Where a class
 * has a look-up of its own, it passes the question on to an element model.
 */
#include "ui/Trees/GroupModels.h"

#include "logical/Entity/GroupManager.h"
#include "ui/Trees/ElementModels.h"

using namespace sentrel;
using Rivet::CScopedRefptr;

CGroupModel::CGroupModel(
    const CScopedRefptr<CGroup>& group, const Modexa::CGroupNickNameItem::Look& look, QObject* parent)
    : CAbstractGroupModel(group->GetID(), parent)
{
    auto* name = new Modexa::CGroupNickNameItem(group, look);
    appendRow(name);
    // An item has a valid index only once it is in a model, so the append has to come first. What
    // the derived constructors add goes beneath this row.
    SetRootIndex(name->index());
}

CScopedRefptr<CGroup> CGroupModel::FindGroup(ID groupId)
{
    return Rivet::The<CGroupManager>().FindGroup(groupId);
}

CGroupWholeModel::CGroupWholeModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CGroupModel(group, {}, parent)
{
    AddModel(new CEncodeCameraTreeModel(group, this));
    AddModel(new CAlarmInputTreeModel(group, this));
}

// The ID must belong to an existing group, because the base constructor dereferences the result of
// the look-up at once.
CGroupWholeModel::CGroupWholeModel(ID groupId, QObject* parent)
    : CGroupWholeModel(FindGroup(groupId), parent)
{
}

QStandardItemModel* CGroupWholeModel::GetElementListModel(const QModelIndex& index) const
{
    const auto* tree = qobject_cast<CElementTreeModel*>(GetSourceModel(index));
    // A node is a row without a parent in its source model, so a camera beneath it gives null.
    // When the source is no element tree the cast has given null, and the mapping is skipped.
    return tree && !MapToSource(index).parent().isValid() ? tree->GetListModel() : nullptr;
}

CEncodeGroupModel::CEncodeGroupModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CGroupModel(group,
          {.Kind = ItemRole::EncodeChannelFolder,
              .Category = [] { return tr("Encode Channel"); },
              .HasModifyButton = true},
          parent)
{
    AddModel(new CEncodeCameraListModel(group, this));
}

CEncodeGroupModel::CEncodeGroupModel(ID groupId, QObject* parent)
    : CEncodeGroupModel(FindGroup(groupId), parent)
{
}

CAlarmInputGroupModel::CAlarmInputGroupModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CGroupModel(group,
          {.Kind = ItemRole::AlarmInputFolder, .Category = [] { return tr("AlarmInput"); }, .HasModifyButton = true},
          parent)
{
    AddModel(new CAlarmInputModel(group, this));
}

CAlarmInputGroupModel::CAlarmInputGroupModel(ID groupId, QObject* parent)
    : CAlarmInputGroupModel(FindGroup(groupId), parent)
{
}

CScopedRefptr<CAlarmInputNode> CAlarmInputGroupModel::FindAlarmInput(ID nodeId) const
{
    // Model 0 is the one that the constructor added. The static cast relies on that, so another
    // model must not be added before it.
    return static_cast<CAlarmInputModel*>(GetModel(0))->FindAlarmInput(nodeId);
}

// Leaves HasModifyButton at its default, unlike the encode and alarm input groups.
CDecodeOutputGroupModel::CDecodeOutputGroupModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CGroupModel(
          group, {.Kind = ItemRole::DecodeChannelFolder, .Category = [] { return tr("Decode Channel"); }}, parent)
{
    AddModel(new CDecodeOutputListModel(group, this));
}

CDecodeOutputGroupModel::CDecodeOutputGroupModel(ID groupId, QObject* parent)
    : CDecodeOutputGroupModel(FindGroup(groupId), parent)
{
}

CScopedRefptr<CDecodeOutputNode> CDecodeOutputGroupModel::FindDecodeOutput(ID nodeId) const
{
    return static_cast<CDecodeOutputListModel*>(GetModel(0))->FindDecodeOutput(nodeId);
}
