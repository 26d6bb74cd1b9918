/*
 * Collects event recordings from many cameras in one background search and remembers for each file
 * which camera or alarm input it was looked up for. SearchSources has the sources found, asks
 * their devices and merges the answers; GetLinkFiles later groups the files by asker. This works
 * only while the list of files and the list of askers have the same order.
 */
#include "platform/replora/BaseSearchEventFile.h"

#include "platform/common/DeviceWork.h"
#include "platform/common/SideBySide.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/replora/RecordingPart.h"

#include <atomic>

namespace Replora {

CBaseSearchEventFile::Source::Source(const sentrel::ICamera& of, sentrel::ID askerID)
    : camera(of.GetCameraStruct())
    , userID(of.GetUserID())
    , finder(of)
    , asker(askerID)
{
}

void CBaseSearchEventFile::SearchSources(const Range& range, const FindSources& findSources)
{
    struct Answer {
        const Source* source;
        RecordingPlace place;
        std::vector<TALV_RECORDING> files;
        Rivet::Error::ErrorCode error;
    };
    // Each search fills a list of its own, so one that still runs doesn't write into that of its
    // successor.
    const auto askers = std::make_shared<Askers>();
    m_askers = askers;
    SearchOnThread({}, [=](Files& files, sentrel::CameraStruct& failed, const std::stop_token& stop) {
        const sentrel::CDeviceWork work;
        const std::optional<std::vector<Source>> sources = findSources(failed, stop);
        if (!sources)
            return false;
        std::vector<Answer> answers;
        // With one answer for each source no two threads write to the same one, and the result
        // follows the order of the sources, whichever device is first.
        for (const Source& source : *sources)
            answers.push_back({&source});

        std::atomic<bool> goesOn = true;
        const auto ask = [&](Answer& answer) {
            if (!goesOn || stop.stop_requested())
                return;
            const std::optional<Recordings> found = answer.source->finder.Find(range.begin, range.end);
            if (found)
                answer.place = found->place;
            if (!found
                || !media::DeviceAnswer(TALV_FindEventRecordings(
                    found->place.userId, found->place.channel, range.begin, range.end, &answer.files))) {
                // Kept with the answer and set again below, on the thread that reports the
                // failure.
                answer.error = Rivet::Error::GetLastError();
                goesOn = false;
            }
        };
        sentrel::ForEachDevice(answers, [](const Answer& answer) { return answer.source->userID; }, ask);

        for (const Answer& answer : answers) {
            if (answer.error != Rivet::Error::ErrorCode{}) {
                failed = answer.source->camera;
                Rivet::Error::SetLastError(answer.error);
                return false;
            }
            for (const TALV_RECORDING& file : answer.files) {
                if ((range.kind != AllEvents && file.kind != range.kind) || !ReachesInto(file, range.begin, range.end))
                    continue;
                // Two alarm inputs of one camera give the same recording twice, once for each.
                // Both lists must grow together.
                files.push_back(PartInside(file, range.begin, range.end, answer.place, answer.source->camera.CameraID));
                askers->push_back(answer.source->asker);
            }
        }
        return true;
    });
}

CBaseSearchEventFile::LinkFiles CBaseSearchEventFile::GetLinkFiles() const
{
    LinkFiles linked;
    std::vector<CPlaybackFile*> files;
    GetFiles(files);
    // Askers 7, 9, 7 give 7 the first and third file and 9 the second. An asker without files has
    // no entry.
    for (std::size_t i = 0; i < files.size(); ++i)
        linked[(*m_askers)[i]].push_back(files[i]);
    return linked;
}

} // namespace Replora
