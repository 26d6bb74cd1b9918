#pragma once

#include "platform/talviksdk/site/Description.h"

#include <QImage>

namespace site {

// What a camera sees at a time, in milliseconds since 1970; the device's own clock stands in the picture. The same
// arguments give the same picture. Needs a QGuiApplication for the fonts.
QImage PaintPicture(
    const Description& device, const Camera& camera, bool sub, std::int64_t time, std::int64_t deviceTime);

} // namespace site
