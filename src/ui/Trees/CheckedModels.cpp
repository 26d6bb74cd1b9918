/*
 * Builds the models of the pickers: the constructors choose the rows or give the header its box,
 * and the getters turn ticked rows into cameras or alarm inputs. Those getters look one level
 * down, at the children of the top-level rows, so a ticked group adds nothing by itself.
 */
#include "ui/Trees/CheckedModels.h"

using namespace sentrel;

CCheckedDeviceModel::CCheckedDeviceModel(QObject* parent)
    : CCheckable(parent)
{
    SetAllCheckState(Qt::Unchecked); // the rows of the storage servers are shared: an earlier picker has left its ticks
}

CCheckedMatrixModel::CCheckedMatrixModel(QObject* parent)
    : CCheckable(parent)
{
    AddCascadeServers({.Servers = true});
}

CCheckedEncodeGroupModel::CCheckedEncodeGroupModel(QObject* parent)
    : CCheckable(parent)
{
    SetCheckableHeader(tr("All"));
    // Ticks are carried over by camera id: when ticked camera 7 leaves a group its id is kept, and
    // the row inserted later with id 7 is ticked again.
    KeepTicksOfMoved(ItemRole::Camera, ItemRole::CameraId);
}

NodeList<CCamera> CCheckedEncodeGroupModel::GetCheckedCameras() const
{
    NodeList<CCamera> cameras;
    for (const QModelIndex& row : GetCheckedChildren(ItemRole::Camera)) {
        if (const auto camera = GetCamera(row))
            cameras.push_back(camera);
    }
    return cameras;
}

CCheckedAlarmInModel::CCheckedAlarmInModel(QObject* parent)
    : CCheckable(parent)
{
    SetCheckableHeader(tr("All"));
    KeepTicksOfMoved(ItemRole::AlarmInput, ItemRole::AlarmInputId);
}

QVariant CCheckedAlarmInModel::data(const QModelIndex& index, int role) const
{
    // Check states must still reach CCheckable, which reads them from a role of its own.
    if (role != ItemRole::AlarmInputType)
        return CCheckable::data(index, role);
    const auto input = GetAlarmInput(index);
    // A row without an alarm input gives an invalid variant, which can't be mistaken for a type.
    return input ? input->GetAlarmInputType() : QVariant();
}

NodeList<CAlarmInputNode> CCheckedAlarmInModel::GetCheckedAlarmInputs() const
{
    NodeList<CAlarmInputNode> inputs;
    for (const QModelIndex& row : GetCheckedChildren(ItemRole::AlarmInput)) {
        if (const auto input = GetAlarmInput(row))
            inputs.push_back(input);
    }
    return inputs;
}
