#include "platform/livora/PTZCtrlStream.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"

namespace Livora {

bool CPTZCtrlStream::SetStream(sentrel::ICamera* camera)
{
    m_camera = camera;
    return true;
}

// The log-in is asked anew each time: the device may have been away.
template <class Function, class... Arguments> bool CPTZCtrlStream::Ask(Function function, Arguments... arguments) const
{
    if (!m_camera)
        return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
    return media::DeviceAnswer(function(m_camera->GetUserID(), m_camera->GetChannelNo(), arguments...));
}

bool CPTZCtrlStream::Send(unsigned command, int a, int b, int c) const
{
    return Ask(TALV_Ptz, command, a, b, c);
}

bool CPTZCtrlStream::Control(unsigned command, bool stop, int speed)
{
    return Send(command, stop, speed);
}

bool CPTZCtrlStream::Preset(unsigned command, unsigned preset)
{
    return Send(command, int(preset));
}

bool CPTZCtrlStream::Track(unsigned command)
{
    return Send(command);
}

bool CPTZCtrlStream::TrackEx(unsigned command, int pattern)
{
    return Send(command, pattern);
}

bool CPTZCtrlStream::Cruise(unsigned command, unsigned char route, unsigned char point, unsigned short value)
{
    return Send(command, route, point, value);
}

bool CPTZCtrlStream::GetCruise(int route, TALV_CRUISE_RET* points)
{
    return Ask(TALV_GetCruise, route, points);
}

bool CPTZCtrlStream::SelZoomIn(const TALV_POINT_FRAME* box)
{
    return Ask(TALV_PtzZoomTo, box);
}

bool CPTZCtrlStream::ManualTrack(float x, float y)
{
    return Ask(TALV_PtzFollow, x, y);
}

bool CPTZCtrlStream::FocusOnePush()
{
    return Send(TALV_PTZ_FOCUS_ONE_PUSH);
}

bool CPTZCtrlStream::ResetLens()
{
    return Send(TALV_PTZ_RESET_LENS);
}

bool CPTZCtrlStream::GetPresetName(TALV_PRESET_NAME* names, int count)
{
    return Ask(TALV_GetPresetName, names, count);
}

bool CPTZCtrlStream::SetPresetName(const TALV_PRESET_NAME* names, int count)
{
    return Ask(TALV_SetPresetName, names, count);
}

} // namespace Livora
