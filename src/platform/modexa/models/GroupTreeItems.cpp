/*
 * Carries notices about groups and their elements over to the GUI thread. Each Update function
 * turns the type in the notice into an event and posts a closure through CModelUpdates, which runs
 * it later, or drops it if the cell is gone by then. For cameras, alarm inputs and decode outputs
 * the closure tells the cell first and then its list, so that those who hear the list find the
 * cell already up to date.
 */
#include "platform/modexa/models/GroupTreeItems.h"

#include "platform/modexa/models/ElementListModels.h"
#include "platform/modexa/models/ModelUpdates.h"

namespace Modexa {

using namespace sentrel;

void CBaseGroupItem::UpdateGroupState(const IGroupObserver::Param& param)
{
    // Copied into the closure by value: param may be gone when it runs.
    const CGroupEvent event(param.Type);
    CModelUpdates::Post(*this, [this, event] { OnGroupEvent(event); });
}

void CBaseCameraItem::UpdateCameraState(const ICameraObserver::Param& param)
{
    const auto follow = [this, event = CCameraEvent(param.Type)] {
        OnCameraEvent(event);
        // Looked up only when the closure runs; a cell that is then in no list of this kind is
        // told alone.
        if (auto* list = qobject_cast<CAbstractCameraListModel*>(model()))
            emit list->SignalCameraEvent(event);
    };
    CModelUpdates::Post(*this, follow);
}

void CBaseAlarmInputNodeItem::UpdateAlarmInputState(const IAlarmInputObserver::Param& param)
{
    const auto follow = [this, event = CGroupAlarmInputEvent(param.Type)] {
        OnAlarmInputEvent(event);
        if (auto* list = qobject_cast<CAbstractGroupAlarmInputModel*>(model()))
            emit list->SignalAlarmInputEvent(event);
    };
    CModelUpdates::Post(*this, follow);
}

void CBaseDecodeOutputNodeItem::UpdateDecodeOutputState(const IDecodeOutputObserver::Param& param)
{
    const auto follow = [this, event = CDecodeOutputNodeEvent(param.Type)] {
        OnDecodeOutputEvent(event);
        if (auto* list = qobject_cast<CAbstractDecodeOutputNodeListModel*>(model()))
            emit list->SignalDecodeOutputEvent(event);
    };
    CModelUpdates::Post(*this, follow);
}

} // namespace Modexa
