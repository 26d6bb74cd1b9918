#pragma once

#include "api/Groups.h"
#include "platform/media/Question.h"
#include "platform/replora/RecordingPlace.h"

class QWidget;

namespace SentrelPlayWindow {

// What can be done with a camera's recordings, where they lie.
class CPlaybackAbility {
public:
    // Returns at once; "then" is called when the device has answered. What can't be read counts as not supported, and
    // a failure other than "not supported" is told.
    void ReadAbility(const sentrel::ICamera& camera, const Replora::RecordingPlace& place, QWidget* parent,
        std::function<void()> then);
    bool IsReadingAbility() const { return m_question.IsOpen(); }
    // Also gives up a reading. The mount mode stays.
    void Clear();

    bool IsSupportReverse() const { return m_can.reverseByTime; }
    bool IsSupportLabel() const { return m_can.label; }
    bool IsSupportSmartSearch() const { return m_can.smartSearch; }
    bool IsSupportConvert() const { return m_can.convert; }
    bool IsSupportTraverseVirtualPlane() const { return m_can.virtualPlane; }
    bool IsSupportFieldDetection() const { return m_can.fieldDetection; }
    bool IsFishEye() const { return m_can.fishEye; }
    int GetFishEyeMountMode() const { return m_fishEyeMountMode; } // 1 to 3

private:
    struct Flags {
        bool reverseByTime = false, label = false, smartSearch = false, convert = false;
        bool virtualPlane = false, fieldDetection = false, fishEye = false;
    };
    struct Answer;

    // The first log-in is that of the recordings. The others are the camera's own: its lens is the same everywhere.
    static Answer AskDevices(int user, int cameraUser, int channel);

    media::CQuestion m_question;
    Flags m_can;
    int m_fishEyeMountMode = 1;
};

} // namespace SentrelPlayWindow
