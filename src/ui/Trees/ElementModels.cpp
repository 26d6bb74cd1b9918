/*
 * Builds the rows for the cameras, alarm inputs and decode outputs of one group, and the trees
 * that show such rows under a titled node. A list model fills itself from the group in its
 * constructor; later InsertElementRow looks one element up by its ID in the same group. Both ways
 * end in insertRow with the cells of MakeCells. A tree model makes its node first, then adds a
 * list model of its own.
 */
#include "ui/Trees/ElementModels.h"

#include "ui/Trees/GroupItems.h"

using namespace sentrel;
using namespace Modexa;
using Rivet::CScopedRefptr;

// The name cell holds a counted reference to the element, while the two device cells keep a plain
// one. The three must therefore stay in one row and go together.
template <class NameItem> static QList<QStandardItem*> MakeCells(NameItem* name)
{
    const IAbstractDeviceElement& element = *name->GetEntity();
    return {name, new CDeviceTextItem(element, &IAbstractDeviceElement::GetDeviceAddress),
        new CDeviceTextItem(element, &IAbstractDeviceElement::GetDeviceSerialNo)};
}

CEncodeCameraListModel::CEncodeCameraListModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CAbstractCameraListModel(parent)
    , m_group(group)
{
    // rowCount() grows with each row added, so the rows 0, 1, 2 follow the order of the group's
    // list.
    for (const auto& camera : group->GetCameras())
        AddCameraRow(camera, rowCount());
}

void CEncodeCameraListModel::InsertElementRow(ID cameraId, int row)
{
    // An ID that the group doesn't know adds no row.
    if (const auto camera = m_group->FindCamera(cameraId))
        AddCameraRow(camera, row);
}

void CEncodeCameraListModel::AddCameraRow(const CScopedRefptr<CCamera>& camera, int row)
{
    insertRow(row, MakeCells(new CCameraNickNameItem(camera)));
}

CAlarmInputModel::CAlarmInputModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CAbstractGroupAlarmInputModel(parent)
    , m_group(group)
{
    for (const auto& input : group->GetAlarmInputs())
        AddAlarmInputRow(input, rowCount());
}

CScopedRefptr<CAlarmInputNode> CAlarmInputModel::FindAlarmInput(ID nodeId) const
{
    // item() gives null for a row that doesn't exist. The cast holds because AddAlarmInputRow puts
    // a name cell into column 0.
    const auto* name = static_cast<CAlarmInputItem*>(item(FindElementRow(nodeId)));
    return name ? name->GetEntity() : nullptr;
}

void CAlarmInputModel::InsertElementRow(ID nodeId, int row)
{
    const auto input = m_group->FindAlarmInput(nodeId);
    // Unlike the other two lists, this one also checks for a row of that ID, so that an input
    // isn't shown twice.
    if (input && !IsExistAlarmInput(nodeId))
        AddAlarmInputRow(input, row);
}

void CAlarmInputModel::AddAlarmInputRow(const CScopedRefptr<CAlarmInputNode>& input, int row)
{
    insertRow(row, MakeCells(new CAlarmInputNickNameItem(input)));
}

CDecodeOutputListModel::CDecodeOutputListModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CAbstractDecodeOutputNodeListModel(parent)
    , m_group(group)
{
    for (const auto& output : group->GetDecodeOutputs())
        AddDecodeOutputRow(output, rowCount());
}

CScopedRefptr<CDecodeOutputNode> CDecodeOutputListModel::FindDecodeOutput(ID nodeId) const
{
    const auto* name = static_cast<CDecodeOutputNodeItem*>(item(FindElementRow(nodeId)));
    return name ? name->GetEntity() : nullptr;
}

void CDecodeOutputListModel::InsertElementRow(ID nodeId, int row)
{
    if (const auto output = m_group->FindDecodeOutput(nodeId))
        AddDecodeOutputRow(output, row);
}

void CDecodeOutputListModel::AddDecodeOutputRow(const CScopedRefptr<CDecodeOutputNode>& output, int row)
{
    insertRow(row, MakeCells(new CDecodeOutputNickNameItem(output)));
}

CElementTreeModel::CElementTreeModel(const QString& text, ItemRole::NodeKind kind, QObject* parent)
    : CCombinationModel(parent)
{
    auto* node = new QStandardItem(text);
    node->setEditable(false);
    node->setData(int(kind), ItemRole::NodeType);
    appendRow(node);
    // The index is valid only once the node is in the model, so this has to follow appendRow.
    SetRootIndex(node->index());
}

CEncodeCameraTreeModel::CEncodeCameraTreeModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CElementTreeModel(tr("Encode Channel"), ItemRole::EncodeChannelFolder, parent)
{
    // The base constructor has made the node by now. The list is the first model added, which is
    // what GetListModel counts on.
    AddModel(new CEncodeCameraListModel(group, this));
}

CAlarmInputTreeModel::CAlarmInputTreeModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CElementTreeModel(tr("Alarm Input"), ItemRole::AlarmInputFolder, parent)
{
    AddModel(new CAlarmInputModel(group, this));
}

CDecodeOutputTreeModel::CDecodeOutputTreeModel(const CScopedRefptr<CGroup>& group, QObject* parent)
    : CElementTreeModel(tr("Decode Channel"), ItemRole::DecodeChannelFolder, parent)
{
    AddModel(new CDecodeOutputListModel(group, this));
}
