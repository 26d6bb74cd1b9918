#include "platform/talviksdk/site/Scene.h"

#include <QDateTime>
#include <QPainter>
#include <QPainterPath>
#include <QRandomGenerator>

#include <cmath>
#include <random>

namespace site {

static constexpr int SceneWidth = 704;

static int SceneHeight(const Description& device)
{
    return device.ntsc ? 480 : 576;
}

static QColor Mix(const QColor& a, const QColor& b, double share)
{
    const auto mix = [&](int from, int to) { return int(std::lround(from + (to - from) * share)); };
    return QColor(mix(a.red(), b.red()), mix(a.green(), b.green()), mix(a.blue(), b.blue()));
}

// How light it is outside, from 0 at night to 1 by day, with an hour of dawn and dusk.
static double Daylight(std::int64_t deviceTime)
{
    const double hour = double(((deviceTime % 86400000) + 86400000) % 86400000) / 3600000;
    return std::clamp(std::min(hour - 6, 20 - hour), 0.0, 1.0);
}

// The same numbers in every run, which qHash would not give.
static QRandomGenerator MakeRandom(const std::string& name)
{
    std::seed_seq seed(name.begin(), name.end());
    return QRandomGenerator(seed);
}

// One camera's surroundings. Everything in them follows from its name, so they look the same at every visit.
class ScenePainter {
public:
    ScenePainter(QPainter& painter, const std::string& name, QSize size, std::int64_t time, std::int64_t deviceTime)
        : m_painter(painter)
        , m_random(MakeRandom(name))
        , m_size(size)
        , m_horizon(size.height() * Real(0.44, 0.52))
        , m_time(time)
        , m_light(Daylight(deviceTime))
    {
    }

    void Paint()
    {
        PaintSky();
        PaintSkyline();
        PaintGround();
        PaintBuildings();
        PaintTrees();
        PaintLamp();
        PaintWalker();
    }

private:
    double Real(double from, double to) { return from + (to - from) * m_random.generateDouble(); }
    int Whole(int from, int to) { return m_random.bounded(from, to + 1); }

    // A colour as it looks in the present light.
    QColor Lit(const QColor& day) const { return Mix(Mix(day, QColor(22, 28, 44), 0.7), day, m_light); }

    void PaintSky()
    {
        QLinearGradient sky(0, 0, 0, m_horizon);
        sky.setColorAt(0, Lit(QColor(112, 150, 186)));
        sky.setColorAt(1, Lit(QColor(206, 217, 222)));
        m_painter.fillRect(QRectF(0, 0, m_size.width(), m_horizon + 1), sky);
        m_painter.setPen(Qt::NoPen);
        QColor cloud = Lit(QColor(238, 241, 243));
        cloud.setAlpha(70);
        m_painter.setBrush(cloud);
        for (int i = 0; i < 5; ++i) {
            const double width = Real(120, 260), y = Real(0.08, 0.6) * m_horizon;
            const double drift =
                std::fmod(Real(0, 1) * m_size.width() + double(m_time % 86400000) / 1500, m_size.width() + 300);
            m_painter.drawEllipse(QRectF(drift - 280, y, width, 16));
            m_painter.drawEllipse(QRectF(drift - 250, y - 8, width * 0.6, 20));
        }
    }

    void PaintSkyline()
    {
        m_painter.setBrush(Lit(QColor(158, 174, 186)));
        for (double x = -10; x < m_size.width();) {
            const double width = Real(30, 80), height = Real(18, 62);
            m_painter.drawRect(QRectF(x, m_horizon - height, width, height + 1));
            x += width + Real(0, 24);
        }
    }

    void PaintGround()
    {
        const double height = m_size.height() - m_horizon;
        QLinearGradient ground(0, m_horizon, 0, m_size.height());
        ground.setColorAt(0, Lit(QColor(138, 142, 140)));
        ground.setColorAt(1, Lit(QColor(98, 102, 104)));
        m_painter.fillRect(QRectF(0, m_horizon, m_size.width(), height), ground);
        m_painter.fillRect(QRectF(0, m_horizon, m_size.width(), height * 0.12), Lit(QColor(116, 132, 100)));
        m_painter.fillRect(
            QRectF(0, m_horizon + height * 0.36, m_size.width(), height * 0.14), Lit(QColor(166, 166, 160)));
        m_painter.fillRect(QRectF(0, m_horizon + height * 0.5, m_size.width(), 3), Lit(QColor(198, 198, 192)));
        // Parking bays run towards the point that the camera looks at.
        QColor line = Lit(QColor(214, 214, 208));
        line.setAlpha(150);
        m_painter.setPen(QPen(line, 3));
        const double middle = m_size.width() * Real(0.35, 0.65), top = m_horizon + height * 0.62;
        for (int bay = -14; bay <= 14; ++bay)
            m_painter.drawLine(QPointF(middle + bay * 92, top), QPointF(middle + bay * 150, m_size.height()));
        m_painter.setPen(Qt::NoPen);
    }

    void PaintBuildings()
    {
        static const QColor walls[] = {
            {176, 164, 148}, {150, 122, 106}, {188, 186, 178}, {132, 144, 152}, {168, 150, 120}, {142, 150, 136}};
        double x = Real(-60, 30);
        while (x < m_size.width()) {
            const double width = Real(120, 230), height = Real(0.42, 0.82) * m_horizon;
            PaintBuilding(QRectF(x, m_horizon + 14 - height, width, height), walls[Whole(0, 5)]);
            x += width + Real(24, 150);
        }
    }

    void PaintBuilding(const QRectF& house, const QColor& wall)
    {
        m_painter.setBrush(QColor(0, 0, 0, 36));
        m_painter.drawRect(house.adjusted(6, house.height() - 2, 16, 7));
        QLinearGradient shade(house.topLeft(), house.topRight());
        shade.setColorAt(0, Lit(wall));
        shade.setColorAt(1, Lit(wall.darker(118)));
        m_painter.fillRect(house, shade);
        m_painter.fillRect(QRectF(house.left() - 3, house.top() - 5, house.width() + 6, 7), Lit(wall.darker(145)));

        const int columns = int(house.width() / 34), rows = int((house.height() - 44) / 32);
        const double step = house.width() / columns;
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column) {
                const bool lamp = m_random.generateDouble() < 0.3 && m_light < 0.6;
                const QColor glass = lamp ? QColor(236, 206, 138) : Lit(QColor(92, 110, 124));
                const QRectF window(
                    house.left() + step * column + (step - 17) / 2, house.top() + 14 + 32 * row, 17, 20);
                m_painter.fillRect(window.adjusted(-1.5, -1.5, 1.5, 1.5), Lit(wall.lighter(116)));
                m_painter.fillRect(window, glass);
            }
        }
        const QRectF door(house.left() + step * Whole(0, columns - 1) + (step - 20) / 2, house.bottom() - 30, 20, 30);
        m_painter.fillRect(door, Lit(QColor(74, 70, 68)));
    }

    void PaintTrees()
    {
        const double foot = m_horizon + (m_size.height() - m_horizon) * 0.16;
        for (int i = Whole(1, 3) * m_size.width() / SceneWidth; i > 0; --i) {
            const double x = Real(0.04, 0.96) * m_size.width(), height = Real(70, 120);
            m_painter.fillRect(QRectF(x - 3, foot - height * 0.5, 6, height * 0.5), Lit(QColor(96, 80, 64)));
            const QColor leaves = QColor(88, 116, 78).lighter(Whole(90, 115));
            for (int leaf = 0; leaf < 5; ++leaf) {
                m_painter.setBrush(Lit(leaves.lighter(94 + 4 * leaf)));
                const double size = height * Real(0.34, 0.5);
                m_painter.drawEllipse(
                    QPointF(x + Real(-0.2, 0.2) * height, foot - height * Real(0.55, 0.95)), size / 2, size / 2.2);
            }
        }
    }

    void PaintLamp()
    {
        const double foot = m_horizon + (m_size.height() - m_horizon) * 0.36;
        const double x = Real(0.12, 0.88) * m_size.width(), top = foot - 170;
        m_painter.fillRect(QRectF(x - 2, top, 4, 170), Lit(QColor(82, 86, 90)));
        m_painter.fillRect(QRectF(x - 2, top, 30, 3), Lit(QColor(82, 86, 90)));
        m_painter.fillRect(
            QRectF(x + 16, top + 2, 16, 5), m_light < 0.6 ? QColor(255, 236, 190) : Lit(QColor(200, 204, 206)));
        if (m_light >= 0.6)
            return;
        QRadialGradient glow(QPointF(x + 24, top + 8), 150);
        glow.setColorAt(0, QColor(255, 226, 160, 90));
        glow.setColorAt(1, QColor(255, 226, 160, 0));
        m_painter.fillRect(QRectF(x - 126, top - 142, 300, 300), glow);
    }

    // Crosses the picture on the pavement and comes back, with a rest out of sight.
    void PaintWalker()
    {
        const double way = m_size.width() + 240, speed = 46;
        const double travelled = std::fmod(Real(0, 2) * way + double(m_time % 86400000) / 1000 * speed, 2 * way);
        const bool forward = travelled < way;
        const double x = (forward ? travelled : 2 * way - travelled) - 120;
        const double foot = m_horizon + (m_size.height() - m_horizon) * 0.47;
        const double swing = std::sin(double(m_time % 86400000) / 1000 * 2 * M_PI * 0.95) * 9;
        const QColor coat = Lit(QColor::fromHsv(Whole(0, 359), 110, 130)), trousers = Lit(QColor(52, 56, 66));

        m_painter.setBrush(QColor(0, 0, 0, 60));
        m_painter.drawEllipse(QPointF(x, foot), 15, 4);
        m_painter.setPen(QPen(trousers, 6, Qt::SolidLine, Qt::RoundCap));
        m_painter.drawLine(QPointF(x, foot - 28), QPointF(x - swing, foot - 2));
        m_painter.drawLine(QPointF(x, foot - 28), QPointF(x + swing, foot - 2));
        m_painter.setPen(QPen(coat.darker(112), 5, Qt::SolidLine, Qt::RoundCap));
        m_painter.drawLine(QPointF(x, foot - 52), QPointF(x + swing * 0.8, foot - 30));
        m_painter.setPen(Qt::NoPen);
        m_painter.setBrush(coat);
        m_painter.drawRoundedRect(QRectF(x - 7, foot - 58, 14, 33), 6, 6);
        m_painter.setBrush(Lit(QColor(204, 170, 146)));
        m_painter.drawEllipse(QPointF(x + (forward ? 1 : -1), foot - 65), 6, 7);
    }

    QPainter& m_painter;
    QRandomGenerator m_random;
    const QSize m_size;
    const double m_horizon;
    const std::int64_t m_time;
    const double m_light;
};

// White with a dark edge, so that it can be read on anything.
static void PaintText(QPainter& painter, const QPointF& baseline, const QString& text, int height)
{
    QFont font("DejaVu Sans");
    font.setPixelSize(height);
    font.setBold(true);
    QPainterPath path;
    path.addText(baseline, font, text);
    painter.strokePath(path, QPen(QColor(0, 0, 0, 190), height / 6.0, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.fillPath(path, QColor(248, 248, 248));
}

static void PaintCaptions(QPainter& painter, QSize size, const std::string& name, std::int64_t deviceTime)
{
    const QDateTime clock = QDateTime::fromMSecsSinceEpoch(deviceTime, Qt::UTC);
    PaintText(painter, QPointF(20, 36), clock.toString("yyyy-MM-dd ddd HH:mm:ss"), 20);
    PaintText(painter, QPointF(20, size.height() - 22), QString::fromStdString(name), 22);
}

static void PaintCamera(QPainter& painter, const Camera& camera, QSize size, std::int64_t time, std::int64_t deviceTime)
{
    painter.save();
    // A camera that can turn looks at the middle of a scene that is three pictures wide.
    const QSize scene(camera.ptz ? 3 * size.width() : size.width(), size.height());
    painter.setClipRect(QRect(QPoint(), size));
    if (camera.fisheye) {
        painter.fillRect(QRect(QPoint(), size), Qt::black);
        QPainterPath lens;
        const double radius = size.height() / 2.0 - 6;
        lens.addEllipse(QPointF(size.width() / 2.0, size.height() / 2.0), radius, radius);
        painter.setClipPath(lens);
    }
    painter.translate((size.width() - scene.width()) / 2, 0);
    ScenePainter(painter, camera.name, scene, time, deviceTime).Paint();
    painter.restore();
    PaintCaptions(painter, size, camera.name, deviceTime);
}

QImage PaintPicture(
    const Description& device, const Camera& camera, bool sub, std::int64_t time, std::int64_t deviceTime)
{
    const QSize size(SceneWidth, SceneHeight(device));
    QImage picture(sub ? size / 2 : size, QImage::Format_RGB32);
    picture.fill(Qt::black);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    if (sub)
        painter.scale(0.5, 0.5);
    if (camera.kind != Camera::Zero) {
        PaintCamera(painter, camera, size, time, deviceTime);
        return picture;
    }
    // The first four cameras, a quarter each.
    painter.scale(0.5, 0.5);
    for (std::size_t i = 0; i < std::min<std::size_t>(device.cameras.size(), 4); ++i) {
        if (device.cameras[i].kind == Camera::Zero)
            continue;
        painter.save();
        painter.translate(i % 2 ? size.width() : 0, i / 2 ? size.height() : 0);
        PaintCamera(painter, device.cameras[i], size, time, deviceTime);
        painter.restore();
    }
    return picture;
}

} // namespace site
