/*
 * Makes a row of each storage server of a manager if the parameter asks for them. The model
 * registers twice with the manager, for its own notices and for those of its servers, and both
 * kinds ask for an update.
 */
#include "platform/modexa/models/StorageServerManagerModel.h"

namespace Modexa {

using namespace sentrel;

CIStorageServerManagerModel::CIStorageServerManagerModel(
    const StorageServerParam& param, IStorageServerManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_param(param)
    , m_manager(manager)
{
    m_manager->AddObserver(this);
    m_manager->AddServerObserver(this);
    // Comes after both registrations: a later change then brings a notice.
    UpdateRows();
}

CIStorageServerManagerModel::~CIStorageServerManagerModel()
{
    m_manager->RemoveServerObserver(this);
    m_manager->RemoveObserver(this);
}

std::vector<DeviceRow> CIStorageServerManagerModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    if (m_param.Servers) {
        for (IStorageServer* server : m_manager->GetIStorageServers())
            rows.push_back(DescribeDevice(*server, NoElements));
    }
    return rows;
}

} // namespace Modexa
