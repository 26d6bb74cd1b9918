#include "platform/talviksdk/TalvikVolume.h"

#include "platform/talviksdk/site/Call.h"

#include <cmath>

using site::Call;
using site::Site;

namespace {

constexpr std::chrono::milliseconds SampleTime{500};

// What a test has asked for; else a murmur that swells now and then.
std::int32_t TakeSample(site::Device& device, int channel, int count)
{
    std::deque<int>& asked = device.volumes[channel];
    if (asked.empty())
        return std::int32_t(std::lround(34 + 14 * std::sin(count * 0.9 + channel) + 18 * std::sin(count * 0.17)));
    const int sample = asked.front();
    asked.pop_front();
    return sample;
}

// Under the site's lock.
void PostSample(const site::Device& device, int handle, int count)
{
    Site::Get().ThreadOf(device).Post(
        [handle, count] {
            Site& site = Site::Get();
            std::unique_lock lock(site.mutex);
            const auto found = site.volumeStreams.find(handle);
            if (found == site.volumeStreams.end() || !site.sessions.contains(found->second.userId))
                return;
            const site::VolumeStream stream = found->second;
            site::Device& device = *site.sessions.at(stream.userId).device;
            std::int32_t sample = TakeSample(device, stream.channel, count);
            const bool isHeard = !device.offlineChannels.contains(stream.channel);
            PostSample(device, handle, count + 1);
            lock.unlock();
            if (isHeard)
                stream.callback->Call(0U, &sample, uint32_t(sizeof sample));
        },
        SampleTime);
}

} // namespace

int TALV_StartRemoteConfig(
    int userId, unsigned command, const void* condition, unsigned size, TALV_REMOTE_CALLBACK function, void* user)
{
    const bool isWhole = condition && size == sizeof(InputVolumeCondition) && function;
    const int channel = isWhole ? static_cast<const InputVolumeCondition*>(condition)->channel : -1;
    Call call("StartRemoteConfig", userId, {command, channel, size});
    if (!call || !call.Check(isWhole ? 0 : int(TALV_ERROR_REFUSED)))
        return -1;
    if (command != TALV_GET_INPUT_VOLUME || !call->What().FindCamera(channel)) {
        call.Fail(TALV_ERROR_NOT_SUPPORTED);
        return -1;
    }
    const int handle = call.TheSite().nextId++;
    call.TheSite().volumeStreams[handle] = {
        userId, channel, std::make_shared<site::Callback<TALV_REMOTE_CALLBACK>>(function, user)};
    PostSample(*call.TheDevice(), handle, 0);
    return handle;
}

bool TALV_StopRemoteConfig(int handle)
{
    Call call("StopRemoteConfig");
    const auto stream = call.TheSite().volumeStreams.extract(handle);
    if (stream.empty())
        return call.Fail(TALV_ERROR_REFUSED);
    call.Unlock();
    stream.mapped().callback->Set(nullptr, nullptr);
    return bool(call);
}
