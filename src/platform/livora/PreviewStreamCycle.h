#pragma once

#include "platform/livora/PreviewICamera.h"

#include <QPointer>
#include <QWidget>

#include <vector>

namespace Livora {

// Shows a queue of cameras in turn, one for each window. The caller has the timer. The previews are the caller's, and
// live as long as the cycle runs.
class CPreviewStreamCycle {
public:
    // Lists of one length for windows, types and previews. Null cameras are passed over. Not while it runs.
    bool SetParams(const std::vector<QWidget*>& windows, const std::vector<StreamType>& types,
        const std::vector<CPreviewICamera*>& previews, const std::vector<sentrel::ICamera*>& cameras, unsigned seconds);
    void Clear();

    // Shows nothing yet: NextCycle does.
    bool StartCycle();
    bool StopCycle();
    bool IsCycle() const { return m_running; }
    // Around the end. A camera that is away leaves its window empty, and is no failure.
    bool NextCycle() { return Turn(1); }
    bool PrevCycle() { return Turn(-1); }

    unsigned GetCycleTime() const { return m_seconds; }
    void SetCycleTime(unsigned seconds) { m_seconds = seconds; }

    bool GetICameraQue(std::vector<sentrel::ICamera*>& out) const;
    bool IsInICameraQue(const sentrel::ICamera* camera) const;
    bool InsertCamera(sentrel::ICamera* camera, unsigned index);
    bool RemoveCamera(const sentrel::ICamera* camera);
    bool SetStreamTypes(const std::vector<StreamType>& types);
    // Shows it until the next change.
    bool TemporaryPreview(sentrel::ICamera* camera, QWidget* window, StreamType type);

private:
    struct Place {
        QPointer<QWidget> window;
        StreamType type;
        CPreviewICamera* preview;
        bool temporary = false;
    };

    bool Turn(int direction);

    std::vector<Place> m_places;
    std::vector<sentrel::ICamera*> m_cameras;
    unsigned m_seconds = 0;
    std::ptrdiff_t m_next = 0; // index of the camera that follows those that are shown
    bool m_running = false;
};

} // namespace Livora
