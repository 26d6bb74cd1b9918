#pragma once

#include "api/Id.h"
#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

#include <QMap>

// Which panel shows which camera, so that the panels of one camera look alike. GUI thread.
class CPTZControlWndRegistry {
public:
    static CPTZControlWndRegistry& Instance();

    // With the camera that it holds now; a panel without one is taken out.
    void Register(CPTZControlWnd* panel);
    void Unregister(CPTZControlWnd* panel);
    void NotifyCameraWnds(sentrel::ID cameraId, CPTZControlWnd::CameraNotice notice, int value) const;

private:
    QMap<CPTZControlWnd*, sentrel::ID> m_cameras;
};
