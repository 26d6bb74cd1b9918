/*
 * Declares a list model of storage servers that is its own observer. Notices from the manager and
 * from the servers lead to the same request, and a parameter fixed at construction decides which
 * rows ReadRows gives.
 */
#pragma once

#include "api/Servers.h"
#include "platform/modexa/models/AbstractDeviceMgrModel.h"

namespace Modexa {

// The rows that the model shows.
struct StorageServerParam {
    // A parameter left as it is gives a model without rows.
    bool Servers = false;
};

// The manager is not checked for null and is needed until the destructor has removed both
// observers.
class CIStorageServerManagerModel : public CAbstractDeviceMgrModel,
                                    private sentrel::IStorageServerManagerObserver,
                                    private sentrel::IStorageServerObserver {
    Q_OBJECT

public:
    CIStorageServerManagerModel(
        const StorageServerParam& param, sentrel::IStorageServerManager* manager, QObject* parent = nullptr);
    ~CIStorageServerManagerModel() override;

    // Asks the manager and not the rows, so it works even when Servers is false.
    sentrel::IStorageServer* GetStorageServer(int id) const { return m_manager->GetIStorageServer(id); } // any thread

private:
    std::vector<DeviceRow> ReadRows() override;
    void UpdateStorageServerManagerState(const IStorageServerManagerObserver::Param&) override { RequestUpdate(); }
    void UpdateStorageServerState(const IStorageServerObserver::Param&) override { RequestUpdate(); }

    const StorageServerParam m_param;
    sentrel::IStorageServerManager* const m_manager;
};

} // namespace Modexa
