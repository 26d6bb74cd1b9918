#pragma once

#include "platform/modexa/models/GroupEvents.h"
#include "platform/toolkit/StandardItemModel.h"

#include <QObject>

// Cells that follow a group or one of its elements. The class that is derived last registers the observer with its
// entity and removes it in its destructor: a notice may come on the Notify loop while others are still being built. The
// event functions run on the GUI thread; then the list that holds an element's cell tells the event.
namespace Modexa {

class CBaseGroupItem : public QObject, public SentrelGUIToolkit::CStandardItem, public sentrel::IGroupObserver {
    Q_OBJECT

public:
    void UpdateGroupState(const sentrel::IGroupObserver::Param& param) override;

protected:
    virtual void OnGroupEvent(const Modexa::CGroupEvent& event) = 0;
};

class CBaseCameraItem : public QObject, public SentrelGUIToolkit::CStandardItem, public sentrel::ICameraObserver {
    Q_OBJECT

public:
    void UpdateCameraState(const sentrel::ICameraObserver::Param& param) override;

protected:
    virtual void OnCameraEvent(const Modexa::CCameraEvent& event) = 0;
};

class CBaseAlarmInputNodeItem : public QObject,
                                public SentrelGUIToolkit::CStandardItem,
                                public sentrel::IAlarmInputObserver {
    Q_OBJECT

public:
    void UpdateAlarmInputState(const sentrel::IAlarmInputObserver::Param& param) override;

protected:
    virtual void OnAlarmInputEvent(const Modexa::CGroupAlarmInputEvent& event) = 0;
};

class CBaseDecodeOutputNodeItem : public QObject,
                                  public SentrelGUIToolkit::CStandardItem,
                                  public sentrel::IDecodeOutputObserver {
    Q_OBJECT

public:
    void UpdateDecodeOutputState(const sentrel::IDecodeOutputObserver::Param& param) override;

protected:
    virtual void OnDecodeOutputEvent(const Modexa::CDecodeOutputNodeEvent& event) = 0;
};

} // namespace Modexa
