#include "platform/modexa/models/ElementListModels.h"

#include "api/ItemRole.h"
#include "platform/modexa/models/ModelUpdates.h"

namespace Modexa {

using namespace sentrel;

CAbstractElementListModel::CAbstractElementListModel(int elementKind, int idRole, QObject* parent)
    : CStandardItemModel(parent)
    , m_elementKind(elementKind)
    , m_idRole(idRole)
{
}

Qt::ItemFlags CAbstractElementListModel::flags(const QModelIndex& index) const
{
    constexpr Qt::ItemFlags Cell = Qt::ItemIsEnabled | Qt::ItemIsSelectable | Qt::ItemIsDragEnabled;
    return Qt::ItemIsDropEnabled | (index.isValid() ? Cell : Qt::NoItemFlags);
}

void CAbstractElementListModel::UpdateGroupState(const IGroupObserver::Param& param)
{
    if (param.Type != IGroupObserver::NameChanged && param.ElementKind == m_elementKind)
        CModelUpdates::Post(*this, [this, param] { Follow(param); });
}

void CAbstractElementListModel::Follow(const IGroupObserver::Param& param)
{
    if (!m_order) {
        m_order.emplace();
        for (int row = 0; row < rowCount(); ++row)
            m_order->Append(index(row, 0).data(m_idRole).toUInt());
    }
    if (param.Type != IGroupObserver::ElementAdded) {
        m_order->Remove(param.ElementID);
        RemoveElementRow(param.ElementID);
    }
    if (param.Type != IGroupObserver::ElementRemoved) {
        m_order->Insert(param.ElementID, param.Index);
        InsertElementRow(
            param.ElementID, m_order->CountRowsBefore(param.ElementID, [this](ID id) { return HasRow(id); }));
    }
}

void CAbstractElementListModel::RemoveElementRow(ID elementId)
{
    if (const int row = FindElementRow(elementId); row != -1)
        removeRow(row);
}

int CAbstractElementListModel::FindElementRow(ID elementId) const
{
    return match(index(0, 0), m_idRole, elementId.AsUnsigned(), 1, Qt::MatchExactly).value(0).row();
}

CAbstractCameraListModel::CAbstractCameraListModel(QObject* parent)
    : CAbstractElementListModel(IGroupObserver::Camera, ItemRole::CameraId, parent)
{
}

CAbstractGroupAlarmInputModel::CAbstractGroupAlarmInputModel(QObject* parent)
    : CAbstractElementListModel(IGroupObserver::AlarmInput, ItemRole::AlarmInputId, parent)
{
}

CAbstractDecodeOutputNodeListModel::CAbstractDecodeOutputNodeListModel(QObject* parent)
    : CAbstractElementListModel(IGroupObserver::DecodeOutput, ItemRole::DecodeOutputId, parent)
{
}

} // namespace Modexa
