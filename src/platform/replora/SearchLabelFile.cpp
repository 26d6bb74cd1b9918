/*
 * Finds, adds, renames and deletes tags on the device that keeps them, and holds the found ones as
 * rows. Search starts a thread that first settles the place of the tags and passes it on through
 * m_keeper, then reads them. The three changing methods go through Change, which waits for that
 * search, alters the device and only then the rows. A row's index is the tag's id, so inserting or
 * deleting shifts the ids after it.
 */
#include "platform/replora/SearchLabelFile.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/replora/SearchScope.h"

namespace Replora {

using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;

static std::unique_ptr<CPlaybackFile> MakeRow(const TALV_TAG& tag, const RecordingPlace& place, sentrel::ID camera)
{
    // A tag is a moment, so its row begins and ends at the same time.
    return std::make_unique<CPlaybackFile>(tag.name, tag.time, tag.time, CPlaybackFile::Manual, 0, place, camera);
}

CSearchLabelFile::CSearchLabelFile(Wait wait)
    : m_wait(std::move(wait))
{
}

bool CSearchLabelFile::SearchLabelFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text)
{
    return camera ? Search(*camera, CSearchScope(*camera, begin, end), text) : Refuse(ErrorNo::NoSuchCamera);
}

bool CSearchLabelFile::SearchLabelFiles(
    const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files, const std::string& text)
{
    return camera ? Search(*camera, CSearchScope(*camera, files), text) : Refuse(ErrorNo::NoSuchCamera);
}

bool CSearchLabelFile::Search(const sentrel::ICamera& camera, const CSearchScope& scope, const std::string& text)
{
    // Also a refused search ends the one before: what is changed from now on is this camera's.
    Clear();
    // Shared because the thread's function holds a copy of tellKeeper, and a promise can't be
    // copied. It takes a value only once, so each path below tells it exactly once.
    const auto known = std::make_shared<std::promise<Keeper>>();
    m_keeper = known->get_future();
    m_camera = &camera;
    // Where only the camera's own device can have tags, it may take more of them also after a search that has failed.
    const auto tellKeeper = [known, mayBeOnServer = scope.MayBeOnServer()](std::optional<RecordingPlace> place) {
        if (!place && !mayBeOnServer)
            place.emplace();
        known->set_value({place, Rivet::Error::GetLastError()});
    };
    if (!scope.CanAsk()) {
        tellKeeper(std::nullopt);
        return false;
    }
    SearchOnThread(camera, [=, cameraID = camera.GetID()](Files& files) {
        const std::optional<RecordingPlace> place = scope.FindPlace();
        // Told before the tags are asked for, so that the place is known even if that request
        // fails.
        tellKeeper(place);
        if (!place)
            return false;
        const auto [begin, end] = scope.GetWhole();
        std::vector<TALV_TAG> tags;
        if (!media::DeviceAnswer(TALV_FindTags(place->userId, place->channel, begin, end, &tags)))
            return false;
        for (const TALV_TAG& tag : tags) {
            // The device is asked for the whole range at once, so tags between the spans have to
            // go: with spans 10 to 20 and 30 to 40, one at 25 is dropped. Both ends of a span
            // count.
            const auto holdsIt = [&](const auto& span) { return tag.time >= span.begin && tag.time <= span.end; };
            if (tag.name.find(text) != std::string::npos && std::ranges::any_of(scope.GetSpans(), holdsIt))
                files.push_back(MakeRow(tag, *place, cameraID));
        }
        return true;
    });
    return true;
}

CSearchLabelFile::Tag CSearchLabelFile::GetTag(unsigned id) const
{
    std::vector<CPlaybackFile*> rows;
    GetFiles(rows);
    if (id < rows.size())
        return TALV_TAG{rows[id]->GetStartTime(), rows[id]->GetFileName()};
    Refuse(ErrorNo::Deleted);
    return std::nullopt;
}

bool CSearchLabelFile::Change(const Tag& before, const Tag& after, const std::function<void(Files&)>& changeResult)
{
    const int request = GetRequest();
    // Camera and keeper are copied, since another search may replace the members while this waits.
    const auto changeOnDevice = [=, this, camera = m_camera, keeper = m_keeper] {
        AwaitEnd();
        auto [place, error] = keeper.get();
        if (!place)
            Rivet::Error::SetLastError(error);
        // Without "before" this adds a tag, without "after" it deletes one, and with both it
        // renames.
        return place && place->Renew(*camera)
            && media::DeviceAnswer(
                TALV_ChangeTag(place->userId, place->channel, before ? &*before : nullptr, after ? &*after : nullptr));
    };
    if (!m_wait(changeOnDevice))
        return false;
    // A new search has its own rows, which this change must not touch. The device has been changed
    // all the same, so the answer stays true.
    if (request == GetRequest())
        changeResult(GetResult());
    return true;
}

unsigned CSearchLabelFile::InsertLabelFile(std::int64_t time, int, const std::string& name)
{
    if (!m_camera || time < 0) {
        Refuse(m_camera ? ErrorNo::NoPicture : ErrorNo::NoSuchCamera);
        return NoLabel;
    }
    unsigned id = 0;
    const TALV_TAG tag{time, name};
    const auto addRow = [&, keeper = m_keeper, cameraID = m_camera->GetID()](Files& rows) {
        // Goes behind tags of the same time: among rows at 10, 20, 20 and 30, a new one at 20 gets
        // id 3.
        const auto later = std::ranges::upper_bound(rows, time, {}, &CPlaybackFile::GetStartTime);
        id = unsigned(later - rows.begin());
        rows.insert(later, MakeRow(tag, *keeper.get().place, cameraID));
    };
    return Change({}, tag, addRow) ? id : NoLabel;
}

bool CSearchLabelFile::ModifyLabelFile(unsigned id, const std::string& name)
{
    const Tag before = GetTag(id);
    if (!before)
        return false;
    const TALV_TAG after{before->time, name};
    return Change(before, after, [&](Files& rows) {
        // The row's object stays and only its content changes, so pointers from GetFiles still
        // point to it.
        if (id < rows.size()) // nobody has cleared them meanwhile
            *rows[id] = *MakeRow(after, rows[id]->GetPlace(), rows[id]->GetCameraID());
    });
}

bool CSearchLabelFile::DeleteLabelFiles(unsigned id)
{
    const Tag tag = GetTag(id);
    return tag && Change(tag, {}, [id](Files& rows) {
        if (id < rows.size())
            rows.erase(rows.begin() + id);
    });
}

} // namespace Replora
