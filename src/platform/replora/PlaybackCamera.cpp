/*
 * Hands a camera's files and the conversion settings over to the base playback, which does the
 * playing.
 */
#include "platform/replora/PlaybackCamera.h"

#include "platform/common/Refuse.h"

#include <QMap>

namespace Replora {

bool CPlaybackCamera::SetParams(
    QWidget* window, const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files)
{
    // Leaves before Prepare, so without a camera what plays goes on.
    if (!camera)
        return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
    std::vector<CPlaybackFile> copies;
    for (const CPlaybackFile* file : files) {
        // Drops nulls, tags and other entries without duration, and other cameras' files. The
        // result is true even if none remains.
        if (file && file->GetStartTime() < file->GetEndTime() && file->IsOf(*camera))
            copies.push_back(*file);
    }
    Prepare(window, camera, std::move(copies));
    return true;
}

void CPlaybackCamera::DisableParams()
{
    Prepare(nullptr, nullptr, {});
}

bool CPlaybackCamera::SetConvertParams(int resolution, int bitRate, int frameRate)
{
    static const QMap<int, int> picturesASecond{
        {5, 1}, {6, 2}, {7, 4}, {8, 6}, {9, 8}, {10, 10}, {11, 12}, {12, 16}, {13, 20}, {14, 15}, {15, 18}, {16, 22}};
    const int rate = picturesASecond.value(frameRate, int(media::Second / media::PictureInterval));
    // Rounds the interval up: were Second 1000, 15 pictures would give 1014 / 15 = 67, not 66.
    m_conversion = {TALV_CONVERSION{resolution, bitRate, frameRate}, (media::Second + rate - 1) / rate};
    return true;
}

} // namespace Replora
