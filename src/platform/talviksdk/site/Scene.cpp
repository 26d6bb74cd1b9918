#include "platform/talviksdk/site/Scene.h"

#include <QDateTime>
#include <QPainter>
#include <QPainterPath>

#include <cmath>

namespace site {

QSize FullSize(const Description& device)
{
    return {PictureWidth, device.ntsc ? 480 : 576};
}

// A camera that can turn stands in a ring that is three pictures wide.
static QSize LandscapeSize(const Camera& camera, QSize picture)
{
    return {camera.ptz ? int(picture.width() * FullCircle / ViewWidth) : picture.width(), picture.height()};
}

// From 0 at night to 1 by day, with an hour of dawn and dusk. In steps, so that a backdrop lasts for minutes.
static double Daylight(std::int64_t deviceTime)
{
    constexpr double Steps = 30;
    const double hour = double(((deviceTime % 86400000) + 86400000) % 86400000) / 3600000;
    return std::round(std::clamp(std::min(hour - 6, 20 - hour), 0.0, 1.0) * Steps) / Steps;
}

// The diameter of a fish-eye's picture.
static double LensWidth(QSize picture)
{
    return picture.height() - 12;
}

Scene::Scene(const Description& device, const Camera& camera, QSize size)
    : m_fullSize(FullSize(device))
    , m_size(size)
{
    const auto add = [this](const Camera& shown, const QTransform& place) {
        m_panes.push_back({shown, place, Walker(shown.name, LandscapeSize(shown, m_fullSize))});
    };
    if (camera.kind != Camera::Zero) {
        add(camera,
            QTransform::fromScale(
                double(size.width()) / m_fullSize.width(), double(size.height()) / m_fullSize.height()));
        return;
    }
    for (int i = 0; i < std::min<int>(int(device.cameras.size()), 4); ++i) {
        const QTransform quarter(0.5, 0, 0, 0.5, i % 2 * m_size.width() / 2, i / 2 * m_size.height() / 2);
        if (device.cameras[std::size_t(i)].kind != Camera::Zero)
            add(device.cameras[std::size_t(i)], quarter);
    }
}

// Calls the function with the painter set to the landscape's coordinates; twice where the ends of a ring meet.
template <class Function> void Scene::PaintInView(QPainter& painter, const Pane& pane, Function paint) const
{
    const QSize landscape = LandscapeSize(pane.camera, m_fullSize);
    const QPointF middle = QRectF(QPointF(), m_fullSize).center();
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setTransform(pane.place);
    painter.setClipRect(QRect(QPoint(), m_fullSize));
    if (pane.camera.fisheye) {
        QPainterPath lens;
        lens.addEllipse(middle, LensWidth(m_fullSize) / 2, LensWidth(m_fullSize) / 2);
        painter.setClipPath(lens);
    }
    const PtzPosition& at = m_view.position;
    const double x = at.pan / FullCircle * landscape.width(), reach = middle.x() / at.zoom;
    painter.translate(middle);
    painter.scale(at.zoom, at.zoom);
    painter.translate(-x, -at.tilt / ViewHeight * landscape.height());
    paint();
    if (pane.camera.ptz && (x < reach || x + reach > landscape.width())) {
        painter.translate(x < reach ? -landscape.width() : landscape.width(), 0);
        paint();
    }
    painter.restore();
}

void Scene::PaintBackdrop()
{
    m_canvases.clear();
    m_backdrop = QImage(m_size, QImage::Format_RGB32);
    m_backdrop.fill(Qt::black);
    QPainter painter(&m_backdrop);
    for (const Pane& pane : m_panes) {
        const QSize size = LandscapeSize(pane.camera, m_fullSize);
        PaintInView(painter, pane, [&] { Landscape(painter, pane.camera.name, size, m_light).Paint(); });
    }
}

// White with a dark edge, so that it can be read on anything.
static std::pair<QPoint, QImage> MakeCaption(const QTransform& place, QPointF baseline, const QString& text, int height)
{
    QFont font("DejaVu Sans");
    font.setPixelSize(height);
    font.setBold(true);
    QPainterPath path;
    path.addText(baseline, font, text);
    const QRect box = place.mapRect(path.boundingRect().adjusted(-4, -4, 4, 4)).toAlignedRect();
    QImage caption(box.size(), QImage::Format_ARGB32_Premultiplied);
    caption.fill(Qt::transparent);
    QPainter painter(&caption);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setTransform(place * QTransform::fromTranslate(-box.x(), -box.y()));
    painter.strokePath(path, QPen(QColor(0, 0, 0, 190), height / 6.0, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.fillPath(path, QColor(248, 248, 248));
    painter.end();
    return {box.topLeft(), caption};
}

// The names first, which stay, then the clocks.
void Scene::PaintCaptions()
{
    for (std::size_t i = m_captions.size(); i < m_panes.size(); ++i) {
        const QString name = QString::fromStdString(m_panes[i].camera.name);
        m_captions.push_back(MakeCaption(m_panes[i].place, QPointF(20, m_fullSize.height() - 22), name, 22));
    }
    m_captions.resize(m_panes.size());
    const QString clock = QDateTime::fromSecsSinceEpoch(m_second).toUTC().toString("yyyy-MM-dd ddd HH:mm:ss");
    for (const Pane& pane : m_panes)
        m_captions.push_back(MakeCaption(pane.place, QPointF(20, 36), clock, 20));
}

// Focus, iris, light and wiper.
void Scene::PaintOptics(QImage& picture, std::int64_t time) const
{
    if (const double blur = 1 + 9 * std::abs(m_view.focus); blur > 1.05) {
        picture = picture.scaled(m_size / blur, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                      .scaled(m_size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }
    QPainter painter(&picture);
    if (m_view.iris != 0)
        painter.fillRect(picture.rect(), QColor::fromHsvF(0, 0, m_view.iris > 0, float(0.7 * std::abs(m_view.iris))));
    if (m_view.light)
        painter.fillRect(picture.rect(), QColor(255, 244, 214, 70));
    if (m_view.wiper) {
        constexpr int Period = 2000;
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(QColor(16, 16, 16, 220), m_size.width() / 40.0, Qt::SolidLine, Qt::RoundCap));
        painter.translate(m_size.width() / 2.0, m_size.height() * 1.05);
        painter.rotate(70 * std::sin(2 * M_PI * double(time % Period) / Period));
        painter.drawLine(0, 0, 0, -m_size.height());
    }
}

QImage Scene::Paint(std::int64_t time, std::int64_t deviceTime, const PtzView& view)
{
    const std::scoped_lock lock(m_mutex);
    const double light = Daylight(deviceTime);
    const bool moved = std::exchange(m_view, view).position != view.position;
    if (std::exchange(m_light, light) != light || moved)
        PaintBackdrop();
    if (std::exchange(m_second, deviceTime / 1000) != deviceTime / 1000)
        PaintCaptions();

    Canvas canvas = TakeCanvas();
    QPainter painter(&canvas.image);
    for (const Pane& pane : m_panes) {
        PaintInView(painter, pane, [&] {
            pane.walker.Paint(painter, time, light);
            canvas.painted += painter.transform().mapRect(pane.walker.Bounds(time)).toAlignedRect();
        });
    }
    painter.end();
    if (view.focus != 0 || view.iris != 0 || view.light || view.wiper) {
        PaintOptics(canvas.image, time);
        canvas.painted = canvas.image.rect();
    }
    painter.begin(&canvas.image);
    for (const auto& [corner, caption] : m_captions) {
        painter.drawImage(corner, caption);
        canvas.painted += QRect(corner, caption.size());
    }
    painter.end();
    m_canvases.push_back(std::move(canvas));
    return m_canvases.back().image;
}

// The bare backdrop. Wiping a picture that nobody holds any more costs a small part of a copy.
Scene::Canvas Scene::TakeCanvas()
{
    constexpr std::size_t MostKept = 4;
    const auto spare = std::ranges::find_if(m_canvases, [](const Canvas& one) { return one.image.isDetached(); });
    if (spare == m_canvases.end()) {
        if (m_canvases.size() == MostKept)
            m_canvases.erase(m_canvases.begin());
        return {m_backdrop.copy()};
    }
    QImage image = std::move(spare->image);
    QPainter painter(&image);
    for (const QRect& part : spare->painted)
        painter.drawImage(part.topLeft(), m_backdrop, part);
    painter.end();
    m_canvases.erase(spare);
    return {std::move(image)};
}

PtzHead::Target FindWalker(const Description& device, const Camera& camera)
{
    const QSize size = LandscapeSize(camera, FullSize(device));
    return [size, walker = Walker(camera.name, size)](std::int64_t time) {
        const QPointF middle = walker.Middle(time);
        return QPointF(middle.x() / size.width() * FullCircle, middle.y() / size.height() * ViewHeight);
    };
}

RecordedWalker::RecordedWalker(const Description& device, const Camera& camera)
    : m_picture(FullSize(device))
    , m_landscape(LandscapeSize(camera, m_picture))
    , m_isRound(camera.fisheye)
    , m_walker(camera.name, m_landscape)
{
}

QRectF RecordedWalker::Body(std::int64_t time) const
{
    const QRectF body = m_walker.Body(time).translated((m_picture.width() - m_landscape.width()) / 2.0, 0);
    return {body.x() / m_picture.width(), body.y() / m_picture.height(), body.width() / m_picture.width(),
        body.height() / m_picture.height()};
}

bool RecordedWalker::Shows(const QRectF& part) const
{
    const QPointF nearest(std::clamp(0.5, part.left(), part.right()), std::clamp(0.5, part.top(), part.bottom()));
    const double x = (nearest.x() - 0.5) * m_picture.width(), y = (nearest.y() - 0.5) * m_picture.height();
    return m_isRound ? std::hypot(x, y) < LensWidth(m_picture) / 2 : std::abs(x) < m_picture.width() / 2.0;
}

void MakeSound(std::int64_t time, std::span<std::int16_t> samples)
{
    constexpr int Rate = 8000, ToneSamples = Rate / 5, Pitch = 660, Loudness = 4000;
    std::int64_t position = time * (Rate / 1000);
    for (std::int16_t& sample : samples) {
        const double inSecond = double(position++ % Rate);
        const double swell = inSecond < ToneSamples ? std::sin(M_PI * inSecond / ToneSamples) : 0;
        sample = std::int16_t(Loudness * swell * std::sin(2 * M_PI * Pitch * inSecond / Rate));
    }
}

} // namespace site
