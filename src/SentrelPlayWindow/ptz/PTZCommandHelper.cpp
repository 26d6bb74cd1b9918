#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"

#include "api/LocalData.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

static constexpr unsigned NoMotor = 0;

static bool IsDirection(unsigned command)
{
    return command >= TALV_PTZ_UP && command <= TALV_PTZ_DOWN_RIGHT;
}

// Commands that drive the same motor replace each other, and one stop ends them.
static unsigned MotorOf(unsigned command)
{
    if (IsDirection(command))
        return TALV_PTZ_UP;
    if (command >= TALV_PTZ_ZOOM_IN && command <= TALV_PTZ_IRIS_CLOSE)
        return command - (command - TALV_PTZ_ZOOM_IN) % 2;
    return NoMotor;
}

CPTZCommandHelper::CPTZCommandHelper(QWidget* parent)
    : m_pParent(parent)
{
}

CPTZCommandHelper::~CPTZCommandHelper()
{
    StopMoves();
}

bool CPTZCommandHelper::SetCamera(sentrel::ICamera* camera)
{
    if (camera == m_pCamera)
        return true;
    StopMoves();
    m_moves.clear();
    m_pCamera = IsZeroChannelCamera(camera) ? nullptr : camera;
    m_stream.SetStream(m_pCamera);
    m_fishEyeStream.SetStream(m_pCamera);
    return true;
}

bool CPTZCommandHelper::IsValidCamera(const sentrel::ICamera* camera)
{
    return camera && camera->GetID() != sentrel::ID();
}

bool CPTZCommandHelper::IsZeroChannelCamera(sentrel::ICamera* camera)
{
    return IsValidCamera(camera) && Modexa::Controller().IsZeroChannel(camera);
}

// Moves

bool CPTZCommandHelper::Control(unsigned command, bool stop, int speed)
{
    if (!HasCamera())
        return false;
    if (IsRepeatedStart(command, stop, speed))
        return true;
    const bool wasSent = Report(m_stream.Control(command, stop, speed), Log(!stop));
    Remember(command, stop, speed, wasSent);
    return wasSent;
}

bool CPTZCommandHelper::IsRepeatedStart(unsigned command, bool stop, int speed) const
{
    return !stop && IsDirection(command) && command == m_nLastCommand && speed == m_nLastSpeed;
}

void CPTZCommandHelper::Remember(unsigned command, bool stop, int speed, bool wasSent)
{
    const bool turns = wasSent && !stop && IsDirection(command);
    m_nLastCommand = turns ? command : 0;
    m_nLastSpeed = turns ? speed : -1;

    if (command == TALV_PTZ_AUTO_PAN && wasSent && !stop) // it has taken the head over, and is meant to go on
        m_moves.erase(MotorOf(TALV_PTZ_UP));

    const unsigned motor = MotorOf(command);
    if (motor == NoMotor)
        return;
    if (!stop && wasSent)
        m_moves[motor] = {command, speed, m_pCamera->GetUserID(), m_pCamera->GetChannelNo()};
    else if (stop && wasSent)
        m_moves.erase(motor);
    else if (stop && m_moves.contains(motor))
        m_moves[motor].isStopOwed = true;
}

bool CPTZCommandHelper::StopMoves()
{
    m_nLastCommand = 0;
    m_nLastSpeed = -1;
    for (auto& [motor, move] : m_moves)
        move.isStopOwed = true;
    return RepeatFailedStops();
}

bool CPTZCommandHelper::RepeatFailedStops()
{
    std::erase_if(m_moves, [this](const auto& entry) { return entry.second.isStopOwed && SendStop(entry.second); });
    return std::ranges::none_of(m_moves, [](const auto& entry) { return entry.second.isStopOwed; });
}

bool CPTZCommandHelper::SendStop(const Move& move)
{
    if (m_pCamera->GetUserID() < 0)
        return TALV_Ptz(move.userId, move.channel, move.command, true, move.speed);
    return m_stream.Control(move.command, true, move.speed);
}

// The other commands

bool CPTZCommandHelper::Preset(unsigned command, unsigned preset)
{
    return HasCamera() && Report(m_stream.Preset(command, preset), Log::Yes);
}

static bool StartsPattern(unsigned command)
{
    return command == TALV_PTZ_RECORD_PATTERN || command == TALV_PTZ_RUN_PATTERN;
}

bool CPTZCommandHelper::Track(unsigned command)
{
    return HasCamera() && Report(m_stream.Track(command), Log(StartsPattern(command)));
}

bool CPTZCommandHelper::TrackEx(unsigned command, int pattern)
{
    return HasCamera() && Report(m_stream.TrackEx(command, pattern), Log(StartsPattern(command)));
}

bool CPTZCommandHelper::Cruise(unsigned command, int route, int point, int value)
{
    const Log log{command == TALV_PTZ_RUN_ROUTE || command == TALV_PTZ_POINT_PRESET};
    return HasCamera() && Report(m_stream.Cruise(command, quint8(route), quint8(point), quint16(value)), log);
}

bool CPTZCommandHelper::GetCruise(int route, TALV_CRUISE_RET* points)
{
    return HasCamera()
        && Report(m_stream.GetCruise(route, points), Log::No, QObject::tr("Failed to get patrol information."));
}

bool CPTZCommandHelper::GetAllCruisePaths(std::vector<Livora::FishEyeCruisePathInfo>& out)
{
    return m_fishEyeStream.GetAllCruisePaths(out);
}

bool CPTZCommandHelper::SelZoomIn(const TALV_POINT_FRAME* box)
{
    return HasCamera() && Report(m_stream.SelZoomIn(box), Log::Yes);
}

bool CPTZCommandHelper::ManualTrack(float x, float y)
{
    return HasCamera() && Report(m_stream.ManualTrack(x, y), Log::Yes, QObject::tr("manual track failed."));
}

bool CPTZCommandHelper::FocusOnePush()
{
    return HasCamera() && Report(m_stream.FocusOnePush(), Log::Yes, QObject::tr("Onekey focus failed."));
}

bool CPTZCommandHelper::ResetLens()
{
    return HasCamera() && Report(m_stream.ResetLens(), Log::Yes, QObject::tr("Reset length failed."));
}

bool CPTZCommandHelper::GetPresetName(TALV_PRESET_NAME* names, int count)
{
    return HasCamera() && Report(m_stream.GetPresetName(names, count), Log::Yes, QObject::tr("get preset failed."));
}

bool CPTZCommandHelper::SetPresetName(const TALV_PRESET_NAME* names, int count)
{
    return HasCamera() && Report(m_stream.SetPresetName(names, count), Log::Yes, QObject::tr("set preset failed."));
}

bool CPTZCommandHelper::Report(bool success, Log log, const QString& failure) const
{
    if (!success)
        Modexa::ShowLastFailure(ConvertToUnicode(m_pCamera->GetName()), failure, m_pParent);
    else if (log == Log::Yes)
        Modexa::Controller().WriteLiveViewLog(sentrel::OperationLogStruct::PtzControl, m_pCamera->GetCameraStruct());
    return success;
}

// What the client remembers

QString CPTZCommandHelper::GetLocalPresetName(int preset) const
{
    const State* state = GetState();
    return state ? ConvertToUnicode(state->GetPresetName(preset)) : QString();
}

bool CPTZCommandHelper::SetLocalPresetName(const QString& name, int preset)
{
    State* state = GetState();
    return state && state->SetPresetName(ConvertFromUnicode(name), preset);
}

sentrel::IPTZState* CPTZCommandHelper::GetState() const
{
    return HasCamera() ? m_pCamera->GetPTZState() : nullptr;
}

bool CPTZCommandHelper::Is(bool (State::*flag)() const) const
{
    const State* state = GetState();
    return state && (state->*flag)();
}

bool CPTZCommandHelper::Set(void (State::*flag)(bool), bool on)
{
    State* state = GetState();
    if (state)
        (state->*flag)(on);
    return state != nullptr;
}
