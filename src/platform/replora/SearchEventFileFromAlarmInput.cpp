/*
 * Finds alarm recordings by way of the alarm inputs that cause them. SearchEventFile checks the
 * inputs and copies what it needs of them and of the cameras with the same log-ins. The function
 * it hands to SearchSources then reads from the devices which channels each input makes record,
 * and turns every match of input and camera into a source to search.
 */
#include "platform/replora/SearchEventFileFromAlarmInput.h"

#include "api/records/AlarmPorts.h"
#include "api/records/AuxAlarms.h"
#include "platform/common/Refuse.h"
#include "platform/common/SideBySide.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/Library.h"

namespace Replora {

namespace {

struct Input {
    explicit Input(const sentrel::IAlarmInput& input)
        : id(input.GetID())
        , name(input.GetName())
        , userID(input.GetUserID())
        , type(input.GetAlarmInputType())
        , number(input.GetAlarmInputNo())
        , index(input.GetAlarmInputIndex())
    {
    }

    sentrel::ID id;
    std::string name;
    int userID, type, number;
    int index; // of a camera's own sensors: its channel
    ChannelFlags channels{}; // that it makes record
    Rivet::Error::ErrorCode error;
};

// Null means that the device gave no such record; ReadChannels passes this on, and its caller then
// takes the last error.
template <class Record> std::unique_ptr<Record> Read(const Input& input, int number)
{
    auto record = std::make_unique<Record>();
    const bool isRead = media::DeviceAnswer(
        TALV_GetDVRConfig(input.userID, Record::Commands.get, number, record.get(), sizeof(Record), nullptr));
    return isRead ? std::move(record) : nullptr;
}

bool ReadChannels(Input& input)
{
    if (input.type == sentrel::AlarmInputKind::Local || input.type == sentrel::AlarmInputKind::Ip) {
        const auto wired = Read<AlarmInCfgStruct>(input, input.number);
        if (wired)
            input.channels = wired->channels;
        return wired != nullptr;
    }
    // The other kinds are listed together in one record for the camera's channel, so the entry has
    // to be looked up by kind, and for wireless sensors also by number. Where none matches, the
    // channels stay empty and the reading still counts as done.
    const auto sensors = Read<AuxAlarmCfgStruct>(input, input.index);
    if (!sensors)
        return false;
    for (const AuxAlarmEntryStruct& entry : sensors->entries) {
        if (entry.type == entry.CallHelp && input.type == sentrel::AlarmInputKind::CallForHelp)
            input.channels = entry.callHelp.channels;
        if (entry.type != entry.Wireless || input.type != sentrel::AlarmInputKind::Wireless)
            continue;
        const auto sensor = std::ranges::find(entry.wireless, input.number, &WirelessAlarmStruct::id);
        if (sensor != std::end(entry.wireless))
            input.channels = sensor->channels;
    }
    return true;
}

} // namespace

bool CSearchEventFileFromAlarmInput::SearchEventFile(
    const std::vector<sentrel::IAlarmInput*>& alarmInputs, std::int64_t begin, std::int64_t end)
{
    if (alarmInputs.empty() || begin > end)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    std::vector<Input> inputs;
    for (const sentrel::IAlarmInput* input : alarmInputs) {
        if (!input)
            return sentrel::Refuse(sentrel::ErrorNo::NoSuchAlarmInput);
        if (inputs.emplace_back(*input).userID == -1)
            return media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
    }
    std::map<std::pair<int, int>, Source> cameras; // by log-in and channel: several groups may hold one
    for (const sentrel::IGroup* group : media::GetGroups()->GetIGroups()) {
        for (const sentrel::ICamera* camera : group->GetICameras()) {
            // Only a camera with the log-in of one of the inputs can match later. Its asker stays
            // blank here, as the input is not known yet.
            if (std::ranges::find(inputs, camera->GetUserID(), &Input::userID) != inputs.end())
                cameras.try_emplace({camera->GetUserID(), camera->GetChannelNo()}, *camera, sentrel::ID());
        }
    }

    const auto findSources = [inputs, cameras](sentrel::CameraStruct& failed, const std::stop_token& stop) {
        // The captured inputs are constant, so the channels and errors are written to a copy.
        std::vector<Input> asked = inputs;
        sentrel::ForEachDevice(
            asked, [](const Input& input) { return input.userID; },
            [&](Input& input) {
                if (!stop.stop_requested() && !ReadChannels(input))
                    input.error = Rivet::Error::GetLastError();
            });
        // Starts as an empty list, not as none: no matching camera is a valid result, while none
        // means failure.
        std::optional<std::vector<Source>> sources(std::in_place);
        for (const Input& input : asked) {
            if (input.error != Rivet::Error::ErrorCode{}) {
                failed.CameraName = input.name;
                Rivet::Error::SetLastError(input.error);
                return std::optional<std::vector<Source>>();
            }
            for (const auto& [place, camera] : cameras) {
                const auto [userID, channel] = place;
                // Channels count from 1, the flags from 0: channel 3 looks at flag 2. Channel 0
                // would wrap to a huge number and fail the comparison. A camera that two inputs
                // make record becomes two sources, one for each input's ID.
                if (userID == input.userID && std::size_t(channel - 1) < input.channels.size()
                    && input.channels[channel - 1])
                    sources->emplace_back(camera).asker = input.id;
            }
        }
        return sources;
    };
    SearchSources({begin, end, CPlaybackFile::Alarm}, findSources);
    return true;
}

} // namespace Replora
