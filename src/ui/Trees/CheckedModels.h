#pragma once

#include "ui/Trees/Checkable.h"
#include "ui/Trees/DeviceCombinationModels.h"
#include "ui/Trees/GroupMgrModels.h"

// The models of the pickers. Each begins with nothing ticked.

class CCheckedDeviceModel : public CCheckable<CDeviceCombinationModel> {
    Q_OBJECT

public:
    explicit CCheckedDeviceModel(QObject* parent = nullptr);

    QModelIndexList GetCheckedEncodeDevices() const { return GetChecked(ItemRole::EncodingDevice); }
    QModelIndexList GetCheckedDecodeDevices() const { return GetChecked(ItemRole::DecodingDevice); }
    QModelIndexList GetCheckedEncodeSubsystems() const { return GetChecked(ItemRole::EncodeSubsystem); }
    QModelIndexList GetCheckedDecodeSubsystems() const { return GetChecked(ItemRole::DecodeSubsystem); }
    QModelIndexList GetCheckedStorageServers() const { return GetChecked(ItemRole::StorageServer); }
};

class CCheckedMatrixModel : public CCheckable<CBaseDeviceCombinationModel> {
    Q_OBJECT

public:
    explicit CCheckedMatrixModel(QObject* parent = nullptr);

    QModelIndexList GetCheckedCascadeServers() const { return GetChecked(ItemRole::CascadingServer); }
};

class CCheckedEncodeGroupModel : public CCheckable<CEncodeGroupMgrModel> {
    Q_OBJECT

public:
    explicit CCheckedEncodeGroupModel(QObject* parent = nullptr);

    // In tree order. A camera that is deleted while its row still stands is left out.
    sentrel::NodeList<sentrel::CCamera> GetCheckedCameras() const;
};

// Its alarm inputs also answer the role AlarmInputType.
class CCheckedAlarmInModel : public CCheckable<CAlarmInputGroupMgrModel> {
    Q_OBJECT

public:
    explicit CCheckedAlarmInModel(QObject* parent = nullptr);

    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;

    sentrel::NodeList<sentrel::CAlarmInputNode> GetCheckedAlarmInputs() const;
};
