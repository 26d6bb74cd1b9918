/*
 * Lists the recordings of one camera. SearchRecordFiles checks its arguments at once and leaves
 * the asking to a thread, which finds the recordings, filters them and keeps the wanted rows cut
 * to the range. CalculateTotalSizeByTime then adds up sizes from that result.
 */
#include "platform/replora/SearchFileCamera.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/replora/RecordingFinder.h"
#include "platform/replora/RecordingPart.h"

namespace Replora {

bool CSearchFileCamera::SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end,
    int kind, LockedType::Type locked, bool byCard, const std::string& card, int first, unsigned count)
{
    if (!camera)
        return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
    if (begin > end || first < 0)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    const CRecordingFinder finder(*camera);
    if (!finder.CanAsk())
        return false;

    SearchOnThread(*camera, [=, cameraID = camera->GetID()](Files& files) {
        std::optional<Recordings> recordings = finder.Find(begin, end);
        if (!recordings)
            return false;
        files.silence = recordings->silence;
        const RecordingPlace& place = recordings->place;
        std::vector<Recording>& found = recordings->files;
        // The general search is needed here too, as it tells which place to ask for the card. Its
        // files are then replaced by those of the card.
        if (byCard) {
            std::vector<TALV_RECORDING> ofCard;
            if (!media::DeviceAnswer(TALV_FindCardRecordings(place.userId, place.channel, card, begin, end, &ofCard)))
                return false;
            found.clear();
            for (const TALV_RECORDING& file : ofCard)
                found.push_back({file, place});
        }
        std::erase_if(found, [&](const Recording& file) {
            return (kind != AllKinds && file.kind != kind)
                || (locked != LockedType::All && file.locked != (locked == LockedType::Locked))
                || !ReachesInto(file, begin, end);
        });
        // Counts after the filter: "first" 2 and "count" 3 keep the third to the fifth match. A
        // "first" beyond the last match gives an empty result, not a failure.
        for (std::size_t i = std::size_t(first); i < found.size() && files.size() < count; ++i)
            files.push_back(PartInside(found[i], begin, end, found[i].place, cameraID));
        return true;
    });
    return true;
}

std::uint64_t CSearchFileCamera::CalculateTotalSizeByTime(std::int64_t begin, std::int64_t end) const
{
    std::vector<CPlaybackFile*> files;
    GetFiles(files);
    std::uint64_t bytes = 0;
    for (const CPlaybackFile* file : files)
        bytes += file->GetSize(begin, end);
    return bytes;
}

} // namespace Replora
