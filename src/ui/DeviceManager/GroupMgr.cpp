/*
 * Keeps the rights to cameras in step with the group model: a camera that appears is granted to
 * the administrators, and one that goes is revoked from the users. It also collects all cameras,
 * or their IDs, by walking the top rows of the model. Without a model nothing is connected and the
 * lists come back empty.
 */
#include "ui/DeviceManager/GroupMgr.h"

#include "api/GuiThread.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "ui/Base/Users.h"

using namespace sentrel;

// The model announces cameras one by one, and a camera that only changes its place as moved.
CGroupMgr::CGroupMgr()
    : m_groups(Modexa::Controller().GetEncodeGroupMgrModel())
{
    AssertGuiThread();
    if (!m_groups)
        return;
    // Only the first row is read, which suffices as long as cameras are inserted singly. Rows for
    // which GetCamera returns null are passed over.
    connect(m_groups, &QAbstractItemModel::rowsInserted, this, [this](const QModelIndex& parent, int first) {
        if (const ICamera* camera = m_groups->GetCamera(m_groups->index(first, 0, parent)))
            Sentrel::TellIfRefused(Sentrel::Users().GrantCamerasToAdministrators({camera->GetID()}));
    });
    // The signal before the removal is needed, because afterwards the row can no longer be asked
    // for its camera's ID.
    connect(m_groups, &QAbstractItemModel::rowsAboutToBeRemoved, this, [this](const QModelIndex& parent, int first) {
        if (const ICamera* camera = m_groups->GetCamera(m_groups->index(first, 0, parent)))
            Sentrel::TellIfRefused(Sentrel::Users().RevokeCamerasFromUsers({camera->GetID()}));
    });
}

CGroupMgr::~CGroupMgr() = default;

Modexa::CIGroupManagerModel* CGroupMgr::GetEncodeGroupMgrModel() const
{
    return m_groups;
}

void CGroupMgr::GetAllCameras(std::vector<ICamera*>& cameras) const
{
    cameras.clear();
    std::vector<ICamera*> ofGroup;
    for (int row = 0; m_groups && row < m_groups->rowCount(); ++row) {
        m_groups->GetCameras(m_groups->index(row, 0), ofGroup);
        cameras.insert(cameras.end(), ofGroup.begin(), ofGroup.end());
    }
}

void CGroupMgr::GetAllCameraIDs(std::vector<ID>& ids) const
{
    std::vector<ICamera*> cameras;
    GetAllCameras(cameras);
    ids.clear();
    for (const ICamera* camera : cameras)
        ids.push_back(camera->GetID());
}
