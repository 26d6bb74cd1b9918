#include "ui/SharedLists/GroupMgr.h"

#include "api/GuiThread.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/modexa/models/ModelUpdates.h"
#include "ui/Base/Users.h"

using namespace sentrel;

// The model announces cameras one by one, and a camera that only changes its place as moved. All that come or go by one
// deed are written together.
CGroupMgr::CGroupMgr()
    : m_groups(Modexa::Controller().GetEncodeGroupMgrModel())
{
    AssertGuiThread();
    if (!m_groups)
        return;
    connect(m_groups, &QAbstractItemModel::rowsInserted, this, [this](const QModelIndex& parent, int first) {
        if (const ICamera* camera = m_groups->GetCamera(m_groups->index(first, 0, parent)))
            m_newCameras.insert(camera->GetID()), UpdateRightsSoon();
    });
    connect(m_groups, &QAbstractItemModel::rowsAboutToBeRemoved, this, [this](const QModelIndex& parent, int first) {
        if (const ICamera* camera = m_groups->GetCamera(m_groups->index(first, 0, parent)))
            m_newCameras.erase(camera->GetID()), m_goneCameras.insert(camera->GetID()), UpdateRightsSoon();
    });
}

// Behind the changes of rows that wait already. Only the first of these updates finds something to do.
void CGroupMgr::UpdateRightsSoon()
{
    Modexa::CModelUpdates::Post(*this, [this] { UpdateRights(); });
}

// What is gone comes first: a new camera may have the id of the last one.
void CGroupMgr::UpdateRights()
{
    const auto take = [](std::set<int>& cameras) {
        const std::set<int> taken = std::exchange(cameras, {});
        return std::vector<ID>(taken.begin(), taken.end());
    };
    if (const std::vector<ID> gone = take(m_goneCameras); !gone.empty())
        Sentrel::TellIfRefused(Sentrel::Users().RevokeCamerasFromUsers(gone));
    if (const std::vector<ID> added = take(m_newCameras); !added.empty())
        Sentrel::TellIfRefused(Sentrel::Users().GrantCamerasToAdministrators(added));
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
