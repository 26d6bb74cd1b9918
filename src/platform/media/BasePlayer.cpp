/*
 * Passes the calls that several players share on to m_player; while that is null, a call does
 * nothing or is refused. Port, volume and last snapshot path belong to this object and outlast the
 * player. A snapshot goes from the player's picture through a name and a saving function to Save,
 * which runs that function or hands it to the caller's KeepFile.
 */
#include "platform/media/BasePlayer.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/Player.h"

namespace media {

static int NextPort()
{
    static int ports = 0;
    return ports++;
}

CBasePlayer::CBasePlayer()
    : m_port(NextPort())
{
}

CBasePlayer::~CBasePlayer() = default;

bool CBasePlayer::NeedsPlayer() const
{
    return m_player || sentrel::Refuse(sentrel::ErrorNo::NoPicture);
}

void CBasePlayer::RefreshPlay()
{
    if (m_player)
        m_player->GetView().Refresh();
}

bool CBasePlayer::SetDisplayRegion(float left, float top, float right, float bottom)
{
    if (!NeedsPlayer())
        return false;
    const auto cut = [](float value) { return std::clamp(double(value), 0.0, 1.0); };
    const QRectF region(QPointF(cut(left), cut(top)), QPointF(cut(right), cut(bottom)));
    // Left 1.2 and right 1.5 are both cut to 1, which leaves no width, so the whole picture is
    // shown.
    m_player->GetView().SetRegion(region.isValid() ? region : WholePicture);
    return true;
}

bool CBasePlayer::GetPictureSize(unsigned& width, unsigned& height) const
{
    const QSize size = m_player ? m_player->GetPictureSize() : QSize();
    if (size.isEmpty())
        return sentrel::Refuse(sentrel::ErrorNo::NoPicture);
    width = unsigned(size.width());
    height = unsigned(size.height());
    return true;
}

bool CBasePlayer::RegisterDrawFun(DrawFun fun, void* user, unsigned)
{
    // Without a player there is no callback to remove, so null succeeds and a function is refused.
    if (!m_player)
        return !fun || NeedsPlayer();
    m_player->GetView().SetDrawFun(fun, user);
    return true;
}

bool CBasePlayer::IsOpenSound() const
{
    return m_player && m_player->IsSoundOpen();
}

bool CBasePlayer::SwitchSoundOn()
{
    if (!NeedsPlayer())
        return false;
    m_player->SetVolume(m_volume);
    if (m_player->HasSound())
        return m_player->OpenSound();
    // Missing sound is reported as such only once a picture size is known; until then the reason
    // is NoPicture.
    const bool hasAnswered = !m_player->GetPictureSize().isEmpty();
    return hasAnswered ? RefuseAsDevice(TALV_ERROR_NOT_SUPPORTED) : sentrel::Refuse(sentrel::ErrorNo::NoPicture);
}

bool CBasePlayer::SwitchSoundOff()
{
    if (!IsOpenSound())
        return false;
    m_player->CloseSound();
    return true;
}

void CBasePlayer::KeepVolume(std::uint16_t volume)
{
    m_volume = volume;
    if (m_player)
        m_player->SetVolume(volume);
}

bool CBasePlayer::TakeSnapshot(const std::string& cameraName, const KeepFile& keep, bool isRecorded)
{
    const Picture picture = NeedsPlayer() ? m_player->GetPicture() : Picture();
    if (picture.image.isNull())
        return sentrel::Refuse(sentrel::ErrorNo::NoPicture);
    const auto [name, format] = NameSnapshot(cameraName);
    const QString path = isRecorded ? InsertTimes(name, {picture.time / Second}) : name;
    // Holds copies and not this object, since it may run on another thread after the player is
    // gone.
    const auto save = [path, image = picture.image, format = format] {
        return MakeFolderFor(path) && SavePicture(image, path, format);
    };
    return Save(path.toStdString(), save, keep);
}

bool CBasePlayer::Save(const std::string& path, const std::function<bool()>& save, const KeepFile& keep)
{
    // Stored first, because this object may be deleted before keep returns.
    m_lastSnapshotPath = path;
    return keep ? keep(path, save) : save();
}

} // namespace media
