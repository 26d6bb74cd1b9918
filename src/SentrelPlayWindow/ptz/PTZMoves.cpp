#include "SentrelPlayWindow/ptz/PTZMoves.h"

#include "platform/modexa/Client.h"
#include "SentrelPlayWindow/ptz/PTZErrand.h"
#include "SentrelPlayWindow/ptz/PTZHeadState.h"

#include <QCoreApplication>
#include <QTimer>

using namespace std::chrono_literals;

static constexpr int StopRepetitions = 5;
static constexpr auto StopInterval = 500ms;
static constexpr auto ReturnInterval = 2s;
static constexpr auto LongWait = 1s;

static bool IsDirection(unsigned command)
{
    return command >= TALV_PTZ_UP && command <= TALV_PTZ_DOWN_RIGHT;
}

// As the commands of all panels have left it since the line's thread began; the panels hear of it later. The camera
// isn't asked: the next press would wait for its answer.
static thread_local std::optional<bool> isAutoPanOn;

static bool Send(CPTZErrand& errand, unsigned command, bool stop, int speed)
{
    const bool wasTaken = errand.Control(command, stop, speed);
    if (wasTaken && (command == TALV_PTZ_AUTO_PAN || IsDirection(command)))
        isAutoPanOn = command == TALV_PTZ_AUTO_PAN && !stop;
    return wasTaken;
}

CPTZMoves::CPTZMoves(sentrel::ICamera& camera, CPTZCommandQueue queue)
    : m_camera(camera)
    , m_queue(std::move(queue))
    , m_client(&Modexa::Controller())
{
}

CPTZMoves::Motor* CPTZMoves::FindMotor(unsigned command)
{
    if (IsDirection(command))
        return &m_motors[PanTilt];
    if (command >= TALV_PTZ_ZOOM_IN && command <= TALV_PTZ_IRIS_CLOSE) // in pairs
        return &m_motors[Zoom + (command - TALV_PTZ_ZOOM_IN) / 2];
    return nullptr;
}

CPTZMoves::Work CPTZMoves::Control(unsigned command, bool stop, int speed)
{
    Motor* motor = FindMotor(command);
    const unsigned order = motor ? ++motor->orders : 0;
    const bool wasAutoPanOn = CPTZHeadState(&m_camera).IsAutoPanOn();
    return [=, self = shared_from_this(), given = Clock::now()](CPTZErrand& errand) {
        isAutoPanOn = isAutoPanOn.value_or(wasAutoPanOn);
        if (!motor)
            return self->Switch(errand, command, stop, speed);
        if (stop)
            return self->Stop(errand, *motor, command, speed);
        motor->wasStartLeftOut = motor->orders != order && Clock::now() - given > LongWait;
        return !motor->wasStartLeftOut && self->Start(errand, *motor, command, speed);
    };
}

void CPTZMoves::StopAll()
{
    for (Motor& motor : m_motors)
        ++motor.orders;
    m_queue.Post(CPTZCommandQueue::Commands, [this, self = shared_from_this()] {
        m_lastCommand = 0;
        for (Motor& motor : m_motors) {
            motor.wasStartLeftOut = false;
            if (motor.move)
                motor.move->isStopOwed = true;
        }
        if (!SendOwedStops())
            RepeatStops(StopRepetitions);
    });
}

// Light, wiper and auto pan.
bool CPTZMoves::Switch(CPTZErrand& errand, unsigned command, bool stop, int speed)
{
    m_lastCommand = 0;
    if (!Send(errand, command, stop, speed))
        return false;
    if (command == TALV_PTZ_AUTO_PAN && !stop) // it has taken the head over, and is meant to go on
        m_motors[PanTilt].move.reset();
    return true;
}

bool CPTZMoves::IsRepeatedStart(unsigned command, int speed) const
{
    return IsDirection(command) && command == m_lastCommand && speed == m_lastSpeed;
}

bool CPTZMoves::Start(CPTZErrand& errand, Motor& motor, unsigned command, int speed)
{
    if (IsRepeatedStart(command, speed))
        return true;
    const Move move{command, speed, m_camera.GetUserID(), m_camera.GetChannelNo()};
    const bool wasTaken = Send(errand, command, false, speed);
    m_lastCommand = wasTaken ? command : 0;
    m_lastSpeed = speed;
    if (wasTaken)
        motor.move = move;
    return wasTaken;
}

bool CPTZMoves::Stop(CPTZErrand& errand, Motor& motor, unsigned command, int speed)
{
    m_lastCommand = 0;
    const bool wasLeftOut = std::exchange(motor.wasStartLeftOut, false) && !motor.move;
    if (wasLeftOut && !(IsDirection(command) && *isAutoPanOn)) // a short click also ends auto pan
        return false;
    const bool wasTaken = Send(errand, command, true, speed);
    if (wasTaken) {
        motor.move.reset();
    } else if (motor.move) {
        motor.move->isStopOwed = true;
        RepeatStops(StopRepetitions);
    }
    return wasTaken;
}

// False: one is still owed.
bool CPTZMoves::SendOwedStops()
{
    bool areAllTaken = true;
    for (Motor& motor : m_motors) {
        if (!motor.move || !motor.move->isStopOwed)
            continue;
        const Move move = *motor.move;
        const int userId = m_camera.GetUserID(); // the device may have been logged in anew
        if (TALV_Ptz(userId < 0 ? move.userId : userId, move.channel, move.command, true, move.speed))
            motor.move.reset();
        else
            areAllTaken = false;
    }
    return areAllTaken;
}

// Right after a stop has failed.
void CPTZMoves::RepeatStops(int tries)
{
    if (tries == 0)
        return AwaitReturn();
    if (std::exchange(m_triesLeft, tries) > 0) // the next try is already in the line
        return;
    const auto again = [this, self = shared_from_this()] {
        const int left = std::exchange(m_triesLeft, 0) - 1;
        if (!SendOwedStops())
            RepeatStops(left);
    };
    m_queue.Post(CPTZCommandQueue::Commands, again, StopInterval);
}

// On a timer of the GUI thread: a device may be away for days, and neither a thread nor the exit waits for it.
void CPTZMoves::AwaitReturn()
{
    const unsigned error = TALV_GetLastError();
    if ((error != TALV_ERROR_UNREACHABLE && error != TALV_ERROR_NOT_LOGGED_IN) || std::exchange(m_awaitsReturn, true))
        return;
    const auto again = [this, self = shared_from_this()] {
        m_awaitsReturn = false;
        if (!SendOwedStops())
            AwaitReturn();
    };
    const auto startTimer = [this, again] {
        if (m_client && Modexa::Controller().GetICameraByID(m_camera.GetID()) == &m_camera)
            QTimer::singleShot(
                ReturnInterval, m_client, [this, again] { m_queue.Post(CPTZCommandQueue::Commands, again); });
    };
    QMetaObject::invokeMethod(QCoreApplication::instance(), startTimer, Qt::QueuedConnection);
}
