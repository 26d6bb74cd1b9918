#pragma once

#include "api/Groups.h"
#include "platform/toolkit/Singleton.h"

#include <QObject>
#include <QPointer>

#include <set>

namespace Modexa {
class CIGroupManagerModel;
}

// The cameras of all groups. Users' rights follow them: administrators may use a new camera at once, and nobody keeps a
// right on one that is gone. Made on the GUI thread when the shared models stand.
class CGroupMgr : public QObject, public SentrelGUIToolkit::CUiSingleton<CGroupMgr> {
    Q_OBJECT

public:
    CGroupMgr();
    ~CGroupMgr() override;

    Modexa::CIGroupManagerModel* GetEncodeGroupMgrModel() const;

    // Group by group; each replaces the list.
    void GetAllCameras(std::vector<sentrel::ICamera*>& cameras) const;
    void GetAllCameraIDs(std::vector<sentrel::ID>& ids) const;

private:
    void UpdateRightsSoon();
    void UpdateRights();

    QPointer<Modexa::CIGroupManagerModel> m_groups;
    std::set<int> m_newCameras; // since the last update
    std::set<int> m_goneCameras;
};
