#include "platform/replora/SearchFileCamera.h"

#include "platform/common/Refuse.h"
#include "platform/replora/RecordingFinder.h"

namespace Replora {

static std::unique_ptr<CPlaybackFile> PartInside(
    const TALV_RECORDING& file, std::int64_t begin, std::int64_t end, const RecordingPlace& place)
{
    const std::uint64_t bytes = CPlaybackFile({}, file.begin, file.end, file.kind, file.bytes).GetSize(begin, end);
    return std::make_unique<CPlaybackFile>(
        file.name, std::max(file.begin, begin), std::min(file.end, end), file.kind, bytes, place);
}

bool CSearchFileCamera::SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end,
    int kind, LockedType::Type locked, bool, const std::string&, int first, unsigned count)
{
    if (!camera)
        return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
    if (begin > end || first < 0)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    const CRecordingFinder finder(*camera);
    if (!finder.CanAsk())
        return false;

    SearchOnThread(*camera, [=](Files& files) {
        std::optional<Recordings> recordings = finder.Find(begin, end);
        if (!recordings)
            return false;
        std::vector<TALV_RECORDING>& found = recordings->files;
        std::erase_if(found, [&](const TALV_RECORDING& file) {
            return (kind != AllKinds && file.kind != kind)
                || (locked != LockedType::All && file.locked != (locked == LockedType::Locked))
                || std::max(file.begin, begin) >= std::min(file.end, end);
        });
        for (std::size_t i = std::size_t(first); i < found.size() && files.size() < count; ++i)
            files.push_back(PartInside(found[i], begin, end, recordings->place));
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
