#pragma once

#include "platform/modexa/models/CascadeServerManagerModel.h"
#include "platform/modexa/models/DecodeDeviceMgrModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/toolkit/CombinationModel.h"

// Devices of several kinds, one kind after the other. A kind whose plug-in is not loaded is left out.
class CBaseDeviceCombinationModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override; // each kind has its icon

    // Null when the model lacks that kind.
    Modexa::CIEncodeDeviceMgrModel* GetEncodeDeviceMgrModel() const;
    Modexa::CIDecodeDeviceMgrModel* GetDecodeDeviceMgrModel() const;
    Modexa::CICascadeServerManagerModel* GetCascadeServerMgrModel() const;
    Modexa::CIStorageServerManagerModel* GetStorageServerMgrModel() const;

    // Append to the list.
    void GetEncodeDevices(std::vector<sentrel::IAbstractDevice*>& devices) const;
    void GetDecodeDevices(std::vector<sentrel::IAbstractDevice*>& devices) const;

protected:
    explicit CBaseDeviceCombinationModel(QObject* parent);

    void AddEncodeDevices(const Modexa::EncodeDeviceParam& rows);
    void AddDecodeDevices(const Modexa::DecodeDeviceParam& rows);
    void AddCascadeServers(const Modexa::CascadeServerParam& rows);

private:
    template <class Model> Model* FindModel() const;
};

// Devices to import from: each has the buttons "Refresh" and "Import to Group".
class CDeviceMgrModel : public CBaseDeviceCombinationModel {
    Q_OBJECT

public:
    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;

protected:
    using CBaseDeviceCombinationModel::CBaseDeviceCombinationModel;
};

// Encoding devices and encode subsystems with their channels.
class CEncodeDeviceCombinationModel : public CDeviceMgrModel {
    Q_OBJECT

public:
    explicit CEncodeDeviceCombinationModel(QObject* parent = nullptr);
};

// Encoding devices and decoding devices with their alarm inputs.
class CDeviceAlarmInputMgrModel : public CDeviceMgrModel {
    Q_OBJECT

public:
    explicit CDeviceAlarmInputMgrModel(QObject* parent = nullptr);
};

// Decoding devices and decode subsystems with their outputs. For plug-ins; the client itself has no use for it.
class CDecodeDeviceCombinationModel : public CBaseDeviceCombinationModel {
    Q_OBJECT

public:
    explicit CDecodeDeviceCombinationModel(QObject* parent = nullptr);
};

// Encoding devices, decoding devices, encode subsystems and storage servers, without their elements.
class CDeviceCombinationModel : public CBaseDeviceCombinationModel {
    Q_OBJECT

public:
    explicit CDeviceCombinationModel(QObject* parent = nullptr);

protected:
    CDeviceCombinationModel(const Modexa::CascadeServerParam& cascadeRows, QObject* parent);
};

// The same, with the subsystems of both kinds under their cascading servers.
class CDeviceCombinationModelEx : public CDeviceCombinationModel {
    Q_OBJECT

public:
    explicit CDeviceCombinationModelEx(QObject* parent = nullptr);
};
