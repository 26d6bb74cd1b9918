#pragma once

#include "ui/EventFlow/BaseEventConfig.h"

namespace sentrel {
class CCamera;
}

// An event of cameras.
class CCameraEventConfig : public CBaseEventConfig {
    Q_OBJECT

public:
    // Over a model of groups and cameras: leaves out the channels that show other channels, which have no events.
    static SentrelGUIToolkit::CSortFilterModel* KeepRealCameras(QAbstractItemModel& cameras, QObject* parent);

protected:
    using CBaseEventConfig::CBaseEventConfig;

    sentrel::CCamera* GetCamera() const; // the shown one, or null

private:
    std::unique_ptr<IEventItem> FindItem(const QModelIndex& index) final;
    std::optional<EventItems> ChooseCopyTargets(CEventParamCopy& dialog) final;
};
