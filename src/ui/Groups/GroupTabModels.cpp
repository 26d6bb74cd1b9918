#include "ui/Groups/GroupTabModels.h"

static constexpr int DeviceTypeColumn = 1;

static void AddHeader(QAbstractItemModel& model, int column, const QString& text)
{
    model.setHeaderData(column, Qt::Horizontal, text);
    model.setHeaderData(column, Qt::Horizontal, int(Qt::AlignLeft | Qt::AlignVCenter), Qt::TextAlignmentRole);
}

bool CGroupResourceModel::filterAcceptsRow(int, const QModelIndex& parent) const
{
    return !parent.parent().isValid();
}

CGroupListModel::CGroupListModel(QObject* parent)
    : CCombinationModel(parent)
{
    for (const QString& text : {tr("Nick Name"), tr("IP"), tr("Serial No.")})
        AddHeader(*this, columnCount(), text);
}

QVariant CGroupListModel::data(const QModelIndex& index, int role) const
{
    return role == Qt::DecorationRole ? QVariant() : CCombinationModel::data(index, role);
}

CDeviceListModel::CDeviceListModel(QObject* parent)
    : CCheckedDeviceModel(parent)
{
    SetCheckableHeader(tr("Nick Name"));
    AddHeader(*this, DeviceTypeColumn, tr("Device Type"));
}

QVariant CDeviceListModel::data(const QModelIndex& index, int role) const
{
    if (index.column() != DeviceTypeColumn || role != Qt::DisplayRole)
        return CCheckedDeviceModel::data(index, role);
    switch (index.siblingAtColumn(0).data(ItemRole::NodeType).toInt()) {
    case ItemRole::EncodingDevice:
        return tr("Encode Device");
    case ItemRole::DecodingDevice:
        return tr("Decode Device");
    case ItemRole::EncodeSubsystem:
        return tr("Encode SubSystem");
    case ItemRole::DecodeSubsystem:
        return tr("Decode SubSystem");
    default:
        return QString();
    }
}

Qt::ItemFlags CDeviceListModel::flags(const QModelIndex& index) const
{
    return CCheckedDeviceModel::flags(index) & ~Qt::ItemIsEditable;
}
