#pragma once

#include "platform/talviksdk/site/Description.h"
#include "platform/talviksdk/site/Landscape.h"
#include "platform/talviksdk/site/PtzHead.h"

#include <QImage>
#include <QRegion>

#include <mutex>
#include <span>

namespace site {

// Of a device's cameras.
QSize FullSize(const Description& device);

// The pictures of one stream. It keeps backdrop and captions and paints only what moves. Times are milliseconds since
// 1970. Needs a QGuiApplication for the fonts.
class Scene {
public:
    // A picture of another than the camera's own size is its whole picture, smaller.
    Scene(const Description& device, const Camera& camera, QSize size);

    // The device's own clock stands in the picture. The same arguments give the same picture. For any thread.
    QImage Paint(std::int64_t time, std::int64_t deviceTime, const PtzView& view);

private:
    // A camera's share of the picture: all of it, or a quarter of a zero channel.
    struct Pane {
        Camera camera;
        QTransform place;
        Walker walker;
    };

    struct Canvas {
        QImage image;
        QRegion painted; // where it differs from the backdrop
    };

    Canvas TakeCanvas();
    template <class Function> void PaintInView(QPainter& painter, const Pane& pane, Function paint) const;
    void PaintBackdrop();
    void PaintCaptions();
    void PaintOptics(QImage& picture, std::int64_t time) const;

    std::mutex m_mutex;
    const QSize m_fullSize;
    const QSize m_size;
    std::vector<Pane> m_panes;
    PtzView m_view; // these two are those of the backdrop
    double m_light = -1;
    QImage m_backdrop;
    std::vector<Canvas> m_canvases; // the last pictures
    std::int64_t m_second = -1; // of the captions
    std::vector<std::pair<QPoint, QImage>> m_captions;
};

// Where a camera that can turn has to look to have the walking figure in the middle.
PtzHead::Target FindWalker(const Description& device, const Camera& camera);

// The walking figure in a camera's recorded pictures, which are seen from home. All in fractions of the picture.
class RecordedWalker {
public:
    RecordedWalker(const Description& device, const Camera& camera);

    QRectF Body(std::int64_t time) const;
    // Whether any of this part lies in the picture: that of a fish-eye is round.
    bool Shows(const QRectF& part) const;

private:
    const QSize m_picture;
    const QSize m_landscape;
    const bool m_isRound;
    const Walker m_walker;
};

// A soft tone at each full second; 8000 samples a second.
void MakeSound(std::int64_t time, std::span<std::int16_t> samples);

} // namespace site
