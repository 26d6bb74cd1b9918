/*
 * Searches a camera's recordings for movement in a part of the picture, given as marked cells, a
 * line or a region. Both public searches turn their input into one area and a scope for Search,
 * which asks the device on a thread and cuts the answer to the scope's spans. The index methods
 * then move through that result by time.
 */
#include "platform/replora/SearchSmartFile.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/replora/RecordingPart.h"
#include "platform/replora/SearchScope.h"

namespace Replora {

using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;

static TALV_MOVEMENT_AREA AreaOf(const unsigned char grid[64][96])
{
    TALV_MOVEMENT_AREA area;
    // Only the first Rows by Columns cells of the grid are taken, and any value but zero marks a
    // cell.
    for (int row = 0; row < area.Rows; ++row)
        std::ranges::transform(
            std::span(grid[row], area.Columns), area.cells[row].begin(), [](unsigned char cell) { return cell != 0; });
    return area;
}

static bool IsEmpty(const TALV_MOVEMENT_AREA& area)
{
    const auto hasMark = [](const auto& row) { return std::ranges::find(row, true) != row.end(); };
    return area.line.empty() && area.region.empty() && std::ranges::none_of(area.cells, hasMark);
}

bool CSearchSmartFile::SearchSmartFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const unsigned char grid[64][96], int)
{
    return camera ? Search(*camera, CSearchScope(*camera, begin, end), AreaOf(grid)) : Refuse(ErrorNo::NoSuchCamera);
}

bool CSearchSmartFile::SearchSmartFiles(const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files,
    const unsigned char grid[64][96], int, unsigned, unsigned, const VCATraversePlane* plane,
    const VCAIntrusion* intrusion, int)
{
    if (!camera)
        return Refuse(ErrorNo::NoSuchCamera);
    TALV_MOVEMENT_AREA area;
    if (plane && plane->start != plane->end)
        area.line = {{plane->start.x, plane->start.y}, {plane->end.x, plane->end.y}};
    // Fewer than three corners enclose nothing and leave the region empty.
    if (intrusion && intrusion->corners.size() > 2) {
        for (const PicturePoint& corner : intrusion->corners)
            area.region.push_back({corner.x, corner.y});
    }
    // A given line or region rules out the grid, even if it was unusable: a line whose ends are
    // equal leaves the area empty, and Search refuses that.
    return Search(*camera, CSearchScope(*camera, files), plane || intrusion ? area : AreaOf(grid));
}

bool CSearchSmartFile::Search(const sentrel::ICamera& camera, const CSearchScope& scope, const TALV_MOVEMENT_AREA& area)
{
    if (IsEmpty(area))
        return Refuse(ErrorNo::NotAllowed);
    if (!scope.CanAsk())
        return false;
    SearchOnThread(camera, [=, cameraID = camera.GetID()](Files& files) {
        const std::optional<RecordingPlace> place = scope.FindPlace();
        if (!place)
            return false;
        const auto [begin, end] = scope.GetWhole();
        std::vector<TALV_RECORDING> parts;
        if (!media::DeviceAnswer(TALV_FindMovement(place->userId, place->channel, begin, end, area, &parts)))
            return false;
        // A part that reaches into two spans gives a row for each: 15 to 35 with spans 10 to 20
        // and 30 to 40 becomes 15 to 20 and 30 to 35.
        for (const CSearchScope::Span& span : scope.GetSpans()) {
            for (const TALV_RECORDING& part : parts) {
                if (ReachesInto(part, span.begin, span.end))
                    files.push_back(PartInside(part, span.begin, span.end, *place, cameraID));
            }
        }
        return true;
    });
    return true;
}

unsigned CSearchSmartFile::GetNextSmartFileIndex(std::int64_t time) const
{
    std::vector<CPlaybackFile*> files;
    GetFiles(files);
    // The search by halves needs the rows in order of their starts. A file that starts exactly
    // then doesn't count: with starts at 10 and 30, time 10 gives index 1, and time 30 gives
    // NoFile.
    const auto next = std::ranges::upper_bound(files, time, {}, &CPlaybackFile::GetStartTime);
    return next == files.end() ? NoFile : unsigned(next - files.begin());
}

unsigned CSearchSmartFile::GetPrevSmartFileIndex(std::int64_t time) const
{
    std::vector<CPlaybackFile*> files;
    GetFiles(files);
    // Looks for the last file that has ended by then, which needs the ends in order. With files 10
    // to 20 and 30 to 40, time 35 gives index 0, and time 15 gives NoFile.
    const auto after = std::ranges::upper_bound(files, time, {}, &CPlaybackFile::GetEndTime);
    return after == files.begin() ? NoFile : unsigned(after - files.begin()) - 1;
}

} // namespace Replora
