/*
 * Carries out one PTZ operation on a camera's stream and deals with its outcome. The constructor
 * gathers on the GUI thread what is needed later: the streams, the local log and a filled log row.
 * The operations that go through Report get their own result back from it, after it has logged a
 * success or queued a message about a failure.
 */
#include "SentrelPlayWindow/ptz/PTZErrand.h"

#include "api/GuiThread.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/OperationLog.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/Text.h"

#include <QCoreApplication>

#include <ctime>

CPTZErrand::CPTZErrand(sentrel::ICamera& camera, QWidget* parent)
    : m_camera(&camera)
    , m_parent(parent)
    , m_client(&Modexa::Controller())
    , m_log(Modexa::Controller().GetServices().LocalDataManager->GetLocalLog())
    , m_row(Modexa::OperationLog::About(camera.GetCameraStruct()))
{
    sentrel::AssertGuiThread();
    m_stream.SetStream(&camera);
    m_fishEyeStream.SetStream(&camera);
    m_row.LogType = sentrel::OperationLogStruct::PtzControl;
    // The row bears the time of the request, however long the command then waits for the device.
    m_row.OccurTime = std::time(nullptr);
    int role = -1;
    const auto& users = *Modexa::Controller().GetServices().SystemManager->GetUserConfig();
    users.GetCurrentUserInfo(m_row.UserID, m_row.UserName, role);
}

bool CPTZErrand::Control(unsigned command, bool stop, int speed)
{
    // A start gives Log::Yes and a stop Log::No. A refused stop is still told, because Report
    // looks at the log flag only after a success.
    return Report(m_stream.Control(command, stop, speed), Log(!stop));
}

bool CPTZErrand::Preset(unsigned command, unsigned preset)
{
    return Report(m_stream.Preset(command, preset), Log::Yes);
}

static bool StartsPattern(unsigned command)
{
    // Recording and running are logged; other pattern commands, if they succeed, leave no row.
    return command == TALV_PTZ_RECORD_PATTERN || command == TALV_PTZ_RUN_PATTERN;
}

bool CPTZErrand::Track(unsigned command)
{
    return Report(m_stream.Track(command), Log(StartsPattern(command)));
}

bool CPTZErrand::TrackEx(unsigned command, int pattern)
{
    return Report(m_stream.TrackEx(command, pattern), Log(StartsPattern(command)));
}

bool CPTZErrand::Cruise(unsigned command, int route, int point, int value)
{
    const Log log{command == TALV_PTZ_RUN_ROUTE || command == TALV_PTZ_POINT_PRESET};
    // The casts keep the low 8 or 16 bits, so route and point must lie within 0 to 255 and value
    // within 0 to 65535: route 256 would arrive as 0.
    return Report(m_stream.Cruise(command, quint8(route), quint8(point), quint16(value)), log);
}

bool CPTZErrand::GetCruise(int route, TALV_CRUISE_RET* points)
{
    return Report(
        m_stream.GetCruise(route, points), Log::No, QT_TRANSLATE_NOOP("QObject", "Failed to get patrol information."));
}

bool CPTZErrand::GetAllCruisePaths(std::vector<Livora::FishEyeCruisePathInfo>& out)
{
    return m_fishEyeStream.GetAllCruisePaths(out);
}

bool CPTZErrand::SelZoomIn(const TALV_POINT_FRAME& box)
{
    return Report(m_stream.SelZoomIn(&box), Log::Yes);
}

bool CPTZErrand::ManualTrack(float x, float y)
{
    return Report(m_stream.ManualTrack(x, y), Log::Yes, QT_TRANSLATE_NOOP("QObject", "manual track failed."));
}

bool CPTZErrand::FocusOnePush()
{
    return Report(m_stream.FocusOnePush(), Log::Yes, QT_TRANSLATE_NOOP("QObject", "Onekey focus failed."));
}

bool CPTZErrand::ResetLens()
{
    return Report(m_stream.ResetLens(), Log::Yes, QT_TRANSLATE_NOOP("QObject", "Reset length failed."));
}

bool CPTZErrand::GetPresetName(TALV_PRESET_NAME* names, int count)
{
    return Report(m_stream.GetPresetName(names, count), Log::Yes, QT_TRANSLATE_NOOP("QObject", "get preset failed."));
}

bool CPTZErrand::SetPresetName(const TALV_PRESET_NAME* names, int count)
{
    return Report(m_stream.SetPresetName(names, count), Log::Yes, QT_TRANSLATE_NOOP("QObject", "set preset failed."));
}

bool CPTZErrand::Report(bool success, Log log, const char* failure) const
{
    if (!success) {
        // The error is read right after the failed call, since another call may have replaced it
        // before the GUI thread shows the message. The parent is a QPointer and turns null if its
        // widget is deleted meanwhile.
        Answer([error = Rivet::Error::GetLastError(), name = m_row.ElementName, failure, parent = m_parent] {
            Modexa::Notices().ShowLastErrorInfo(Modexa::Controller().GetErrorInfoByCode(error.Module, error.Code),
                SentrelGUIToolkit::ConvertToUnicode(name), QObject::tr(failure), parent);
        });
    } else if (log == Log::Yes && m_log) {
        m_log->AddOperationLog(m_row);
    }
    return success;
}

void CPTZErrand::Answer(std::function<void()> answer) const
{
    // The lambda holds its own QPointer to the client instead of this, so it doesn't need the
    // errand to live until delivery.
    const auto deliver = [client = m_client, answer = std::move(answer)] {
        if (client)
            answer();
    };
    QMetaObject::invokeMethod(QCoreApplication::instance(), deliver, Qt::QueuedConnection);
}
