/*
 * Declares a list model that is itself the observer of a manager and of its stream media servers.
 * Whatever a notice says, it only asks for an update, and ReadRows then takes the present state
 * from the manager.
 */
#pragma once

#include "api/Servers.h"
#include "platform/modexa/models/AbstractDeviceMgrModel.h"

namespace Modexa {

// The manager is used without a check for null, from the constructor to the destructor, so it must
// exist and outlive the model.
class CISMSManagerModel : public CAbstractDeviceMgrModel,
                          private sentrel::ISMSManagerObserver,
                          private sentrel::IStreamMediaServerObserver {
    Q_OBJECT

public:
    explicit CISMSManagerModel(sentrel::ISMSManager* manager, QObject* parent = nullptr);
    ~CISMSManagerModel() override;

    // Any thread.
    sentrel::IStreamMediaServer* GetStreamMediaServer(int id) const { return m_manager->GetIStreamMediaServer(id); }

private:
    std::vector<DeviceRow> ReadRows() override;
    void UpdateSMSManagerState(const ISMSManagerObserver::Param&) override { RequestUpdate(); }
    void UpdateStreamMediaServerState(const IStreamMediaServerObserver::Param&) override { RequestUpdate(); }

    sentrel::ISMSManager* const m_manager;
    std::vector<sentrel::IStreamMediaServer*> m_observed;
};

} // namespace Modexa
