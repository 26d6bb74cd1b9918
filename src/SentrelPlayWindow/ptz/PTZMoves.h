#pragma once

#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"

#include <QObject>
#include <QPointer>

#include <array>
#include <atomic>
#include <memory>
#include <optional>

class CPTZErrand;

// What one panel has set going on one camera, so that no stop is lost. It outlives the panel while it has work.
//
// A stop that the camera has refused is sent again a few times, and one that cannot reach it until it is back. A start
// that has waited long behind a slow device is left out when the operator has ended or replaced it meanwhile: the
// camera would only wander off after he let go.
class CPTZMoves : public std::enable_shared_from_this<CPTZMoves> {
public:
    using Work = std::function<bool(CPTZErrand&)>;

    CPTZMoves(sentrel::ICamera& camera, CPTZCommandQueue queue);

    // GUI thread. The work for a start or a stop, which the caller puts into the camera's line at once.
    Work Control(unsigned command, bool stop, int speed);
    // GUI thread. Stops the moves that run when its turn comes, and tells nothing.
    void StopAll();

private:
    using Clock = CPTZCommandQueue::Clock;

    struct Move {
        unsigned command = 0;
        int speed = 0;
        int userId = -1; // a camera that is deleted while it turns no longer knows its device
        int channel = -1;
        bool isStopOwed = false;
    };

    // Commands that drive the same motor replace each other, and one stop ends them.
    struct Motor {
        std::atomic<unsigned> orders = 0; // how many it has been given
        std::optional<Move> move;
        bool wasStartLeftOut = false;
    };
    enum MotorIndex : std::size_t { PanTilt, Zoom, Focus, Iris, MotorCount };

    // These, the moves and the members from m_lastCommand on belong to the line's thread.
    bool Switch(CPTZErrand& errand, unsigned command, bool stop, int speed);
    bool Start(CPTZErrand& errand, Motor& motor, unsigned command, int speed);
    bool Stop(CPTZErrand& errand, Motor& motor, unsigned command, int speed);
    bool SendOwedStops();
    void RepeatStops(int tries);
    void AwaitReturn();
    bool IsRepeatedStart(unsigned command, int speed) const;

    Motor* FindMotor(unsigned command);

    sentrel::ICamera& m_camera;
    const CPTZCommandQueue m_queue;
    const QPointer<QObject> m_client;
    std::array<Motor, MotorCount> m_motors;
    unsigned m_lastCommand = 0; // the direction that was started last, while nothing else has been sent
    int m_lastSpeed = -1;
    int m_triesLeft = 0;
    bool m_awaitsReturn = false;
};
