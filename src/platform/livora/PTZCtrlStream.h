#pragma once

#include "api/Groups.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Livora {

// The head of one camera. Every operation waits for the device; false leaves the reason as the thread's last error.
// The commands are those of TALV_PTZ_COMMAND.
class CPTZCtrlStream {
public:
    // Null for none; all else is then false.
    bool SetStream(sentrel::ICamera* camera);

    // Moves, light, wiper and auto pan; speed 1 to 7.
    bool Control(unsigned command, bool stop, int speed);
    bool Preset(unsigned command, unsigned preset);
    bool Track(unsigned command);
    bool TrackEx(unsigned command, int pattern);
    // Routes and points count from 1.
    bool Cruise(unsigned command, unsigned char route, unsigned char point, unsigned short value);
    bool GetCruise(int route, TALV_CRUISE_RET* points);

    bool SelZoomIn(const TALV_POINT_FRAME* box);
    bool ManualTrack(float x, float y);
    bool FocusOnePush();
    bool ResetLens();

    // Of presets 1 to "count".
    bool GetPresetName(TALV_PRESET_NAME* names, int count);
    // A preset without a position also gets the present one.
    bool SetPresetName(const TALV_PRESET_NAME* names, int count);

private:
    template <class Function, class... Arguments> bool Ask(Function function, Arguments... arguments) const;
    bool Send(unsigned command, int a = 0, int b = 0, int c = 0) const;

    sentrel::ICamera* m_camera = nullptr;
};

} // namespace Livora
