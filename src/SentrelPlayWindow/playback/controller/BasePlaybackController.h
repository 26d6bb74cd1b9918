#pragma once

#include "platform/media/DrawFun.h"

#include <QObject>

namespace SentrelPlayWindow {

// What a display window needs of a player for zoom and overlays.
class CBasePlaybackController : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    virtual int GetPort() const = 0;
    // Null takes the callback back.
    virtual void RegisterDrawFun(media::DrawFun fun, void* user, unsigned extra = 0) = 0;
    // In fractions of the whole picture; four times -1 is all of it.
    virtual bool SetDisplayRegion(float x1, float y1, float x2, float y2) = 0;
};

} // namespace SentrelPlayWindow
