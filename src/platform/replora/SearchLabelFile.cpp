#include "platform/replora/SearchLabelFile.h"

#include "platform/common/Refuse.h"

#include <map>

namespace Replora {

using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;
using Tags = std::multimap<std::int64_t, std::string>;

static Tags& TagsOf(sentrel::ID camera)
{
    static std::map<int, Tags> tags;
    return tags[camera];
}

static std::unique_ptr<CPlaybackFile> MakeTag(std::int64_t time, const std::string& name)
{
    return std::make_unique<CPlaybackFile>(name, time, time, CPlaybackFile::Manual);
}

// Another searcher may have changed it meanwhile.
static Tags::iterator FindTag(Tags& tags, const CPlaybackFile& row)
{
    return std::ranges::find(tags, Tags::value_type(row.GetStartTime(), row.GetFileName()));
}

bool CSearchLabelFile::Find(
    const sentrel::ICamera* camera, const std::function<bool(std::int64_t)>& inRange, const std::string& text)
{
    if (!camera)
        return Refuse(ErrorNo::NoSuchCamera);
    m_cameraID = camera->GetID();
    SearchAtOnce(*camera, [&](Files& found) {
        for (const auto& [time, name] : TagsOf(m_cameraID)) {
            if (inRange(time) && name.find(text) != std::string::npos)
                found.push_back(MakeTag(time, name));
        }
        return true;
    });
    return true;
}

bool CSearchLabelFile::SearchLabelFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text)
{
    return Find(
        camera, [=](std::int64_t time) { return time >= begin && time <= end; }, text);
}

bool CSearchLabelFile::SearchLabelFiles(
    const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files, const std::string& text)
{
    std::vector<std::pair<std::int64_t, std::int64_t>> ranges; // the files may be those of the last result
    for (const CPlaybackFile* file : files)
        ranges.emplace_back(file->GetStartTime(), file->GetEndTime());
    const auto inFiles = [&](std::int64_t time) {
        return std::ranges::any_of(
            ranges, [=](const auto& range) { return time >= range.first && time <= range.second; });
    };
    return Find(camera, inFiles, text);
}

unsigned CSearchLabelFile::InsertLabelFile(std::int64_t time, int, const std::string& name)
{
    if (m_cameraID == -1 || time < 0) {
        Refuse(m_cameraID == -1 ? ErrorNo::NoSuchCamera : ErrorNo::NoPicture);
        return NoLabel;
    }
    TagsOf(m_cameraID).emplace(time, name);
    Files& rows = GetResult();
    const auto later = std::ranges::upper_bound(rows, time, {}, &CPlaybackFile::GetStartTime);
    const auto id = unsigned(later - rows.begin());
    rows.insert(later, MakeTag(time, name));
    return id;
}

bool CSearchLabelFile::ModifyLabelFile(unsigned id, const std::string& name)
{
    Files& rows = GetResult();
    Tags& tags = TagsOf(m_cameraID);
    const auto tag = id < rows.size() ? FindTag(tags, *rows[id]) : tags.end();
    if (tag == tags.end())
        return Refuse(ErrorNo::Deleted);
    tag->second = name;
    *rows[id] = *MakeTag(tag->first, name);
    return true;
}

bool CSearchLabelFile::DeleteLabelFiles(unsigned id)
{
    Files& rows = GetResult();
    if (id >= rows.size())
        return Refuse(ErrorNo::Deleted);
    Tags& tags = TagsOf(m_cameraID);
    if (const auto tag = FindTag(tags, *rows[id]); tag != tags.end())
        tags.erase(tag);
    rows.erase(rows.begin() + id);
    return true;
}

} // namespace Replora
