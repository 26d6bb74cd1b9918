// The functions of TalvikSDK.h for pictures, sound, recordings and PTZ, and converted pictures.

#include "platform/talviksdk/site/Abilities.h"
#include "platform/talviksdk/site/Call.h"
#include "platform/talviksdk/site/ChannelSource.h"
#include "platform/talviksdk/site/PtzCamera.h"
#include "platform/talviksdk/site/Recordings.h"
#include "platform/talviksdk/site/Scene.h"
#include "platform/talviksdk/TalvikRecordings.h"

#include <QDateTime>

using site::Call;
using site::PtzCamera;
using site::Site;

// The log-in that a stream belongs to, -1 when it has ended.
static int UserOfStream(int stream)
{
    Site& site = Site::Get();
    const std::lock_guard lock(site.mutex);
    const auto found = site.streams.find(stream);
    return found == site.streams.end() ? -1 : found->second.userId;
}

static int Open(Call& call, const site::Stream& wanted, const TALV_STREAM_ROUTE& route, int divisor)
{
    if (route.protocol != 0)
        call.AddNote("protocol " + std::to_string(route.protocol));
    if (!route.server.empty())
        call.AddNote("through " + route.server);
    if (!call)
        return -1;
    site::Stream stream = wanted;
    stream.source = site::FindSource(call.TheSite(), call.TheDevice(), stream.channel);
    if (!stream.source.camera || (stream.source.camera->kind == site::Camera::Zero && stream.sub)) {
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
        return -1;
    }
    const site::Description& device = stream.source.device->What();
    stream.scene = std::make_shared<site::Scene>(device, *stream.source.camera, site::FullSize(device) / divisor);
    const int handle = call.TheSite().nextId++;
    call.TheSite().streams[handle] = std::move(stream);
    return handle;
}

int TALV_OpenStream(int userId, int channel, int type, const std::string& key, const TALV_STREAM_ROUTE& route)
{
    Call call("OpenStream", userId, {.key = type, .channel = channel});
    const bool sub = type != 0;
    return Open(call, {.userId = userId, .channel = channel, .sub = sub, .key = key}, route, sub ? 2 : 1);
}

int TALV_OpenConvertedStream(
    int userId, int channel, const std::string& key, const TALV_STREAM_ROUTE& route, const TALV_CONVERSION& conversion)
{
    constexpr int Cif = 1, QuarterCif = 2;
    Call call("OpenConvertedStream", userId, {.channel = channel});
    call.AddNote("to " + std::to_string(conversion.resolution) + ' ' + std::to_string(conversion.bitRate) + ' '
        + std::to_string(conversion.frameRate));
    if (call && !site::Can(call->What(), site::Skill::Conversion))
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
    const int divisor = conversion.resolution == Cif ? 2 : conversion.resolution == QuarterCif ? 4 : 1;
    return Open(call, {.userId = userId, .channel = channel, .key = key}, route, divisor);
}

// A stream that flows and has the right key; else null, and the call has failed. Reads are too many for the call log.
static const site::Stream* FindFlowing(Call& call, int stream)
{
    call.Quiet();
    if (!call)
        return nullptr;
    const auto found = call.TheSite().streams.find(stream);
    if (found == call.TheSite().streams.end()) {
        call.Fail(TALV_ERROR_NOT_LOGGED_IN);
        return nullptr;
    }
    const auto& [device, camera] = found->second.source;
    if (device == call.TheDevice() && !device->IsOnline(*camera)) // a storage server doesn't need the camera any more
        call.Fail(TALV_ERROR_UNREACHABLE);
    else if (!camera->key.empty() && camera->key != found->second.key)
        call.Fail(TALV_ERROR_STREAM_KEY);
    return call ? &found->second : nullptr;
}

bool TALV_ReadPicture(int stream, int64_t timeMs, QImage* picture)
{
    constexpr int64_t PictureInterval = 40;
    Call call("ReadPicture", UserOfStream(stream));
    const site::Stream* flowing = FindFlowing(call, stream);
    if (!flowing)
        return false;
    if (!picture)
        return call.Fail(TALV_ERROR_REFUSED);
    const bool live = timeMs == 0;
    const int64_t now = QDateTime::currentMSecsSinceEpoch();
    const int64_t time = (live ? now : timeMs) / PictureInterval * PictureInterval;
    const auto& [device, camera] = flowing->source;
    if (live && device != call.TheDevice()) // a storage server only records
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    if (!live
        && !(site::IsRecordingOn(*call.TheDevice(), flowing->channel)
            && site::IsRecorded(*camera, time / 1000, now / 1000)))
        return call.Fail(TALV_ERROR_NO_RECORDING);

    const auto head = device->heads.find(camera->number);
    const site::PtzView view = live && head != device->heads.end() ? head->second.ViewAt(time) : site::PtzView();
    const int64_t deviceTime = time + device->Ahead() * 1000;
    const std::shared_ptr<site::Scene> scene = flowing->scene;
    call.Unlock();
    *picture = scene->Paint(time, deviceTime, view);
    return true;
}

bool TALV_ReadSound(int stream, int64_t timeMs, int16_t* samples, int count)
{
    Call call("ReadSound", UserOfStream(stream));
    const site::Stream* flowing = FindFlowing(call, stream);
    if (!flowing)
        return false;
    if (!flowing->source.camera->sound)
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    if (!samples || count < 0)
        return call.Fail(TALV_ERROR_REFUSED);
    call.Unlock();
    site::MakeSound(timeMs == 0 ? QDateTime::currentMSecsSinceEpoch() : timeMs, {samples, std::size_t(count)});
    return true;
}

bool TALV_CloseStream(int stream)
{
    Call call("CloseStream", UserOfStream(stream), {.key = stream});
    // Also when the device does not answer: nobody reads the stream any more.
    const bool wasOpen = call.TheSite().streams.erase(stream) > 0;
    return call && (wasOpen || call.Fail(TALV_ERROR_NOT_LOGGED_IN));
}

bool TALV_FindRecordings(int userId, int channel, int64_t begin, int64_t end, std::vector<TALV_RECORDING>* files)
{
    Call call("FindRecordings", userId, {.channel = channel});
    if (!call)
        return false;
    const site::Camera* camera = site::FindSource(call.TheSite(), call.TheDevice(), channel).camera;
    if (!camera)
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    if (!files || begin > end)
        return call.Fail(TALV_ERROR_REFUSED);
    files->clear();
    if (site::IsRecordingOn(*call.TheDevice(), channel))
        *files = site::FindRecordings(*camera, begin, end, QDateTime::currentSecsSinceEpoch());
    return true;
}

// Does the work, which answers an error code, on a camera that can turn.
template <class Work> static bool OnPtzCamera(Call& call, int channel, bool argumentsFit, Work work)
{
    if (!call)
        return false;
    const site::Camera* camera = call->What().FindCamera(channel);
    if (!camera || !camera->ptz)
        return call.Fail(TALV_ERROR_NOT_SUPPORTED);
    if (!call->IsOnline(*camera))
        return call.Fail(TALV_ERROR_UNREACHABLE);
    if (!argumentsFit)
        return call.Fail(TALV_ERROR_REFUSED);
    PtzCamera ptz(*call.TheDevice(), *camera);
    return call.Check(work(ptz));
}

// The same for what sets a camera going; that enters the device's log.
template <class Work> static bool StartPtz(Call& call, int channel, bool argumentsFit, Work work)
{
    if (!OnPtzCamera(call, channel, argumentsFit, work))
        return false;
    call->log.AddByClient(site::Logged::Ptz, channel);
    return true;
}

static bool IsStart(unsigned command, int a)
{
    const bool isSwitched = command <= TALV_PTZ_WIPER || (command >= TALV_PTZ_ZOOM_IN && command <= TALV_PTZ_AUTO_PAN);
    if (isSwitched)
        return a == 0;
    return command == TALV_PTZ_GOTO_PRESET || command == TALV_PTZ_RUN_PATTERN || command == TALV_PTZ_RUN_ROUTE
        || (command == TALV_PTZ_TRACKING && a == 1);
}

bool TALV_Ptz(int userId, int channel, unsigned command, int a, int b, int c)
{
    Call call("Ptz", userId, {.key = command, .channel = channel});
    call.AddNote("with " + std::to_string(a) + " " + std::to_string(b) + " " + std::to_string(c));
    const auto work = [&](PtzCamera& ptz) { return ptz.Command(command, a, b, c); };
    return IsStart(command, a) ? StartPtz(call, channel, true, work) : OnPtzCamera(call, channel, true, work);
}

bool TALV_PtzZoomTo(int userId, int channel, const TALV_POINT_FRAME* box)
{
    Call call("PtzZoomTo", userId, {.channel = channel});
    if (box)
        call.AddNote(QString::asprintf("with %d %d %d %d", box->x1, box->y1, box->x2, box->y2).toStdString());
    return StartPtz(call, channel, box, [&](PtzCamera& ptz) { return ptz.ZoomTo(*box); });
}

bool TALV_PtzFollow(int userId, int channel, float x, float y)
{
    Call call("PtzFollow", userId, {.channel = channel});
    call.AddNote(QString::asprintf("with %.2f %.2f", x, y).toStdString());
    return StartPtz(call, channel, true, [&](PtzCamera& ptz) { return ptz.FollowPoint(x, y); });
}

bool TALV_GetPtzState(int userId, int channel, TALV_PTZ_STATE* state)
{
    Call call("GetPtzState", userId, {.channel = channel});
    return OnPtzCamera(call, channel, state, [&](const PtzCamera& ptz) {
        *state = ptz.State();
        return 0;
    });
}

bool TALV_GetCruise(int userId, int channel, int route, TALV_CRUISE_RET* points)
{
    Call call("GetCruise", userId, {.key = route, .channel = channel});
    return OnPtzCamera(call, channel, points, [&](const PtzCamera& ptz) { return ptz.ReadRoute(route, *points); });
}

bool TALV_GetPresetName(int userId, int channel, TALV_PRESET_NAME* names, int count)
{
    Call call("GetPresetName", userId, {.key = count, .channel = channel});
    return OnPtzCamera(call, channel, names && count >= 0 && count <= TALV_MAX_PRESETS,
        [&](const PtzCamera& ptz) { return ptz.ReadNames({names, std::size_t(count)}); });
}

bool TALV_SetPresetName(int userId, int channel, const TALV_PRESET_NAME* names, int count)
{
    Call call("SetPresetName", userId, {.key = count, .channel = channel});
    return OnPtzCamera(call, channel, names && count >= 0 && count <= TALV_MAX_PRESETS,
        [&](PtzCamera& ptz) { return ptz.WriteNames({names, std::size_t(count)}); });
}
