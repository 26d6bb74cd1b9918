#pragma once

#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewPlugins.h"

// Finds the camera for the live picture on which an event's areas are drawn.
class CEventLiveViewControllerPlugin : public CLiveViewControllerPlugin {
public:
    sentrel::ICamera* GetCamera(int cameraId) override
    {
        const Modexa::CIGroupManagerModel* groups = Modexa::Controller().GetEncodeGroupMgrModel();
        return groups ? groups->GetCamera(cameraId) : nullptr;
    }
};
