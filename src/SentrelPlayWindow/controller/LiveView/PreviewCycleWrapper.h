#pragma once

#include "platform/livora/PreviewStreamCycle.h"

#include <QTimer>

namespace SentrelPlayWindow {

// The library's cycle of cameras with the clock that advances it, and a pause.
class CPreviewCycleWrapper : private Livora::CPreviewStreamCycle {
public:
    CPreviewCycleWrapper();

    using CPreviewStreamCycle::Clear;
    using CPreviewStreamCycle::GetCycleTime;
    using CPreviewStreamCycle::GetICameraQue;
    using CPreviewStreamCycle::InsertCamera;
    using CPreviewStreamCycle::IsCycle;
    using CPreviewStreamCycle::IsInICameraQue;
    using CPreviewStreamCycle::RemoveCamera;
    using CPreviewStreamCycle::SetCycleTime;
    using CPreviewStreamCycle::SetParams;
    using CPreviewStreamCycle::SetStreamTypes;
    using CPreviewStreamCycle::TemporaryPreview;

    bool StartCycle(); // the first camera shows at once
    void StopCycle();
    bool SetPause(bool pause); // false while it does not cycle
    bool IsPaused() const { return m_isPaused; }
    // A camera that is chosen by hand, like one after a pause, stays for a whole interval.
    bool PrevCycle() { return CPreviewStreamCycle::PrevCycle() && RestartClock(); }
    bool NextCycle() { return CPreviewStreamCycle::NextCycle() && RestartClock(); }

private:
    bool RestartClock();

    QTimer m_timer;
    bool m_isPaused = false;
};

} // namespace SentrelPlayWindow
