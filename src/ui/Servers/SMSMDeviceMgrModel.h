#pragma once

#include "api/Servers.h"
#include "platform/rivet/Ref.h"
#include "ui/Servers/ServerListModel.h"

namespace sentrel {

class CStreamMediaServer;

// The stream-media servers, with name and address.
class CSMSMDeviceMgrModel final : public CServerListModel,
                                  private IStreamMediaServerObserver,
                                  private ISMSManagerObserver {
    Q_OBJECT

public:
    explicit CSMSMDeviceMgrModel(QObject* parent = nullptr);
    ~CSMSMDeviceMgrModel() override;

    ID AddDevice(const LDEVICE_LOGIN_INFO& info, bool priority) override;
    bool ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index) override;
    bool DeleteDevice(unsigned id) override; // its cameras then use none
    bool GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const override;

private:
    void UpdateSMSManagerState(const ISMSManagerObserver::Param& param) override;
    void UpdateStreamMediaServerState(const IStreamMediaServerObserver::Param& param) override;
    void OnServerAdded(ID id);
    void OnServerDeleted(ID id);
    void Fill(const Row& row, ID id) const override;

    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> m_servers; // in the order of the rows
};

} // namespace sentrel
