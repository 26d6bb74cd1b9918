#pragma once

#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"
#include "SentrelPlayWindow/ptz/PTZErrand.h"
#include "SentrelPlayWindow/ptz/PTZHeadState.h"

#include <memory>

class CPTZMoves;

// Puts a panel's commands into the line of its camera, and brings the answers back. Nothing here waits for the device.
// True only says that a command is on its way; without a camera it is false, and nothing is told. GUI thread.
class CPTZCommandHelper {
public:
    using Work = std::function<bool(CPTZErrand&)>;
    // These run even when the panel has gone or holds another camera by then.
    using Taken = std::function<void(const CPTZHeadState&)>;
    using Refused = std::function<void()>;

    explicit CPTZCommandHelper(QWidget* parent); // of the messages
    ~CPTZCommandHelper();

    // A zero channel is held as no camera. The moves of the previous one are stopped.
    bool SetCamera(sentrel::ICamera* camera);
    sentrel::ICamera* GetCamera() const { return HasCamera() ? m_camera : nullptr; }
    bool HasCamera() const { return IsValidCamera(m_camera); }
    static bool IsValidCamera(const sentrel::ICamera* camera);
    static bool IsZeroChannelCamera(sentrel::ICamera* camera);
    CPTZHeadState GetState() const { return CPTZHeadState(GetCamera()); }

    // Moves; light, wiper and auto pan go on with a start and off with a stop.
    bool Control(unsigned command, bool stop, int speed, Taken taken = {});
    // Stops the moves whose stop the camera has not taken yet, and tells nothing.
    void StopMoves();

    // All other commands.
    bool Send(Work work, Taken taken = {}, Refused refused = {});

    // The receiver gets what the question returns, unless the panel has gone or changed its camera by then.
    template <class Question, class Receiver>
    void Ask(CPTZCommandQueue::Lane lane, Question question, Receiver receiver)
    {
        Post(lane, [question, receiver, hold = std::weak_ptr(m_queue)](CPTZErrand& errand) {
            errand.Answer([receiver, hold, answer = question(errand)] {
                if (!hold.expired())
                    receiver(answer);
            });
        });
    }

private:
    bool Post(CPTZCommandQueue::Lane lane, std::function<void(CPTZErrand&)> job);

    sentrel::ICamera* m_camera = nullptr;
    QPointer<QWidget> m_parent;
    std::shared_ptr<CPTZMoves> m_moves; // made for the first one
    std::shared_ptr<CPTZCommandQueue> m_queue; // lives as long as the camera is held
};
