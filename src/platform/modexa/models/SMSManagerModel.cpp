/*
 * Makes a row of each stream media server that the manager has. The model observes the manager and
 * also each server that ReadRows meets, and a notice from either asks for an update.
 */
#include "platform/modexa/models/SMSManagerModel.h"

namespace Modexa {

using namespace sentrel;

CISMSManagerModel::CISMSManagerModel(ISMSManager* manager, QObject* parent)
    : CAbstractDeviceMgrModel(parent)
    , m_manager(manager)
{
    // Before the first reading, so that a change in between asks for another update and is not
    // missed.
    m_manager->AddObserver(this);
    UpdateRows();
}

CISMSManagerModel::~CISMSManagerModel()
{
    for (IStreamMediaServer* server : m_observed)
        server->RemoveObserver(this);
    m_manager->RemoveObserver(this);
}

std::vector<DeviceRow> CISMSManagerModel::ReadRows()
{
    std::vector<DeviceRow> rows;
    for (IStreamMediaServer* server : m_manager->GetIStreamMediaServers()) {
        // Rows are read many times, but a server is to be observed once: the destructor removes
        // the observer once for each entry.
        if (std::find(m_observed.begin(), m_observed.end(), server) == m_observed.end()) {
            server->AddObserver(this);
            m_observed.push_back(server);
        }
        const StreamMediaServerStruct info = server->GetInfo();
        DeviceRow row;
        row.IdRole = ItemRole::StreamMediaServerId;
        row.Id = info.ID;
        row.Text = QString::fromStdString(info.Name);
        rows.push_back(std::move(row));
    }
    return rows;
}

} // namespace Modexa
