#include "platform/livora/PreviewStreamCycle.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"

namespace Livora {

using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;

// Null leaves the window empty, and so does a camera whose device is away.
static bool Show(CPreviewICamera& preview, sentrel::ICamera* camera, QWidget* window, StreamType type)
{
    if (preview.IsPreview())
        preview.StopPreview();
    preview.SetParam(camera);
    if (camera && camera->GetUserID() == -1)
        return media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
    return camera && preview.StartPreview(window, type);
}

bool CPreviewStreamCycle::SetParams(const std::vector<QWidget*>& windows, const std::vector<StreamType>& types,
    const std::vector<CPreviewICamera*>& previews, const std::vector<sentrel::ICamera*>& cameras, unsigned seconds)
{
    if (m_running || windows.empty() || types.size() != windows.size() || previews.size() != windows.size()
        || std::ranges::count(previews, nullptr) > 0)
        return Refuse(ErrorNo::NotAllowed);
    m_places.clear();
    for (std::size_t i = 0; i < windows.size(); ++i)
        m_places.push_back({windows[i], types[i], previews[i]});
    m_cameras = cameras;
    std::erase(m_cameras, nullptr);
    m_seconds = seconds;
    return true;
}

void CPreviewStreamCycle::Clear()
{
    if (m_running)
        StopCycle();
    *this = {};
}

bool CPreviewStreamCycle::StartCycle()
{
    if (m_places.empty() || m_cameras.empty())
        return Refuse(ErrorNo::NoSuchCamera);
    m_next = 0;
    return m_running = true;
}

bool CPreviewStreamCycle::StopCycle()
{
    if (!std::exchange(m_running, false))
        return Refuse(ErrorNo::NotAllowed);
    for (const Place& place : m_places)
        Show(*place.preview, nullptr, nullptr, place.type);
    return true;
}

bool CPreviewStreamCycle::Turn(int direction)
{
    if (!m_running || m_cameras.empty())
        return Refuse(ErrorNo::NoSuchCamera);
    const std::ptrdiff_t count = std::ssize(m_cameras), shown = std::min(std::ssize(m_places), count);
    const std::ptrdiff_t first = (direction > 0 ? m_next : m_next + 2 * (count - shown)) % count;
    m_next = first + shown;
    for (std::ptrdiff_t i = 0; i < std::ssize(m_places); ++i) {
        Place& place = m_places[std::size_t(i)];
        sentrel::ICamera* camera = i < shown ? m_cameras[std::size_t((first + i) % count)] : nullptr;
        const bool stays =
            !place.temporary && place.preview->IsPreview() && place.preview->GetPreviewCamera() == camera;
        place.temporary = false;
        if (!stays)
            Show(*place.preview, camera, place.window, place.type);
    }
    if (m_next > count)
        m_next -= count;
    return true;
}

bool CPreviewStreamCycle::GetICameraQue(std::vector<sentrel::ICamera*>& out) const
{
    out = m_cameras;
    return true;
}

bool CPreviewStreamCycle::IsInICameraQue(const sentrel::ICamera* camera) const
{
    return std::ranges::count(m_cameras, camera) > 0;
}

bool CPreviewStreamCycle::InsertCamera(sentrel::ICamera* camera, unsigned index)
{
    if (!camera || IsInICameraQue(camera))
        return Refuse(ErrorNo::NotAllowed);
    const std::ptrdiff_t at = std::min<std::ptrdiff_t>(index, std::ssize(m_cameras));
    m_cameras.insert(m_cameras.begin() + at, camera);
    if (at < m_next)
        ++m_next;
    return true;
}

bool CPreviewStreamCycle::RemoveCamera(const sentrel::ICamera* camera)
{
    const auto found = std::ranges::find(m_cameras, camera);
    if (found == m_cameras.end())
        return Refuse(ErrorNo::NoSuchCamera);
    if (found - m_cameras.begin() < m_next)
        --m_next;
    m_cameras.erase(found);
    return true;
}

bool CPreviewStreamCycle::SetStreamTypes(const std::vector<StreamType>& types)
{
    if (types.size() != m_places.size())
        return Refuse(ErrorNo::NotAllowed);
    for (std::size_t i = 0; i < types.size(); ++i) {
        m_places[i].type = types[i];
        if (m_running && m_places[i].preview->IsPreview())
            m_places[i].preview->SetStreamType(types[i]);
    }
    return true;
}

bool CPreviewStreamCycle::TemporaryPreview(sentrel::ICamera* camera, QWidget* window, StreamType type)
{
    const auto place = std::ranges::find_if(m_places, [window](const Place& one) { return one.window == window; });
    if (!m_running || !camera || place == m_places.end())
        return Refuse(ErrorNo::NotAllowed);
    place->temporary = true;
    return Show(*place->preview, camera, window, type);
}

} // namespace Livora
