#pragma once

#include "api/Servers.h"
#include "platform/modexa/models/AbstractDeviceMgrModel.h"

// The models of each kind of manager. Their flags tell which rows they show.
namespace Modexa {

struct EncodeDeviceParam {
    bool Devices = false;
    bool Channels = false;
    bool AlarmInputs = false;
};

struct DecodeDeviceParam {
    bool Devices = false;
    bool DecodeOutputs = false;
    bool AlarmInputs = false;
};

// Subsystems stand under their server when there are server rows, else at the top.
struct CascadeServerParam {
    bool Servers = false;
    bool EncodeSubsystems = false;
    bool EncodeChannels = false;
    bool DecodeSubsystems = false;
    bool DecodeOutputs = false;
};

struct StorageServerParam {
    bool Servers = false;
};

// Follows a plug-in's manager; empty without one.
class CPluginDeviceModel : public CAbstractDeviceMgrModel {
    Q_OBJECT

public:
    CPluginDeviceModel(sentrel::IAbstractDeviceManager* manager, QObject* parent);
    ~CPluginDeviceModel() override;

protected:
    std::vector<sentrel::IAbstractDevice*> GetDevices(sentrel::Device::DeviceCategory category) const;

private:
    class CNotices;

    sentrel::IAbstractDeviceManager* const m_manager;
    std::unique_ptr<CNotices> m_notices;
};

class CIEncodeDeviceMgrModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CIEncodeDeviceMgrModel(
        const EncodeDeviceParam& param, sentrel::IAbstractEncodeDeviceManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;

    const EncodeDeviceParam m_param;
};

class CIDecodeDeviceMgrModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CIDecodeDeviceMgrModel(
        const DecodeDeviceParam& param, sentrel::IAbstractDecodeDeviceManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;

    const DecodeDeviceParam m_param;
};

class CICascadeServerManagerModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    CICascadeServerManagerModel(
        const CascadeServerParam& param, sentrel::IAbstractCascadingServerManager* manager, QObject* parent = nullptr);

    sentrel::IAbstractDevice* GetCascadeServer(sentrel::ID id) const;
    sentrel::IAbstractDevice* GetEncodeSubsystem(sentrel::ID id) const;
    sentrel::IAbstractDevice* GetDecodeSubsystem(sentrel::ID id) const;

private:
    std::vector<DeviceRow> ReadRows() override;
    std::vector<DeviceRow> DescribeSubsystems(const sentrel::IAbstractDevice& server);
    sentrel::IAbstractDevice* GetOfCategory(sentrel::ID id, sentrel::Device::DeviceCategory category) const;

    const CascadeServerParam m_param;
};

// All subsystems of all cascading servers, side by side.
class CIMatrixSubSystemListModel : public CPluginDeviceModel {
    Q_OBJECT

public:
    explicit CIMatrixSubSystemListModel(sentrel::IAbstractCascadingServerManager* manager, QObject* parent = nullptr);

private:
    std::vector<DeviceRow> ReadRows() override;
};

class CIStorageServerManagerModel : public CAbstractDeviceMgrModel,
                                    private sentrel::IStorageServerManagerObserver,
                                    private sentrel::IStorageServerObserver {
    Q_OBJECT

public:
    CIStorageServerManagerModel(
        const StorageServerParam& param, sentrel::IStorageServerManager* manager, QObject* parent = nullptr);
    ~CIStorageServerManagerModel() override;

    sentrel::IStorageServer* GetStorageServer(int id) const { return m_manager->GetIStorageServer(id); } // any thread

private:
    std::vector<DeviceRow> ReadRows() override;
    void UpdateStorageServerManagerState(const IStorageServerManagerObserver::Param&) override { RequestUpdate(); }
    void UpdateStorageServerState(const IStorageServerObserver::Param&) override { RequestUpdate(); }

    const StorageServerParam m_param;
    sentrel::IStorageServerManager* const m_manager;
};

class CISMSManagerModel : public CAbstractDeviceMgrModel,
                          private sentrel::ISMSManagerObserver,
                          private sentrel::IStreamMediaServerObserver {
    Q_OBJECT

public:
    explicit CISMSManagerModel(sentrel::ISMSManager* manager, QObject* parent = nullptr);
    ~CISMSManagerModel() override;

    sentrel::IStreamMediaServer* GetStreamMediaServer(int id) const
    {
        return m_manager->GetIStreamMediaServer(id);
    } // any thread

private:
    std::vector<DeviceRow> ReadRows() override;
    void UpdateSMSManagerState(const ISMSManagerObserver::Param&) override { RequestUpdate(); }
    void UpdateStreamMediaServerState(const IStreamMediaServerObserver::Param&) override { RequestUpdate(); }

    sentrel::ISMSManager* const m_manager;
    std::vector<sentrel::IStreamMediaServer*> m_observed;
};

} // namespace Modexa
