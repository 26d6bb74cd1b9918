#pragma once

#include "api/LocalData.h"
#include "platform/livora/FishEyePTZCtrlStream.h"

#include <QPointer>
#include <QWidget>

#include <functional>

// One thing that an operator has asked of a camera's head. It is made on the GUI thread, when he asks, and carried out
// on another, where each operation waits for the device. A failure is told; a success is logged under his name,
// whoever is signed in by then. The commands are those of TALV_PTZ_COMMAND.
class CPTZErrand {
public:
    CPTZErrand(sentrel::ICamera& camera, QWidget* parent); // of the messages

    bool Control(unsigned command, bool stop, int speed);
    bool Preset(unsigned command, unsigned preset);
    bool Track(unsigned command);
    bool TrackEx(unsigned command, int pattern);
    bool Cruise(unsigned command, int route, int point, int value);
    bool GetCruise(int route, TALV_CRUISE_RET* points);
    bool GetAllCruisePaths(std::vector<Livora::FishEyeCruisePathInfo>& out); // a failure is not told
    bool SelZoomIn(const TALV_POINT_FRAME& box);
    bool ManualTrack(float x, float y);
    bool FocusOnePush();
    bool ResetLens();
    bool GetPresetName(TALV_PRESET_NAME* names, int count);
    bool SetPresetName(const TALV_PRESET_NAME* names, int count);

    const sentrel::ICamera& GetCamera() const { return *m_camera; }
    // Runs it on the GUI thread, in the order of the calls, unless the client has ended by then.
    void Answer(std::function<void()> answer) const;

private:
    enum class Log : bool { No, Yes };

    bool Report(
        bool success, Log log, const char* failure = QT_TRANSLATE_NOOP("QObject", "controls PTZ failed.")) const;

    const sentrel::ICamera* m_camera;
    QPointer<QWidget> m_parent;
    QPointer<QObject> m_client;
    Livora::CPTZCtrlStream m_stream;
    Livora::CFishEyePTZCtrlStream m_fishEyeStream;
    sentrel::ILogcalLog* m_log;
    sentrel::OperationLogStruct m_row;
};
