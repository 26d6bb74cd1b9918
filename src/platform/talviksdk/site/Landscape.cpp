#include "platform/talviksdk/site/Landscape.h"

#include <QPainter>

#include <cmath>
#include <random>

namespace site {

static QColor Mix(const QColor& a, const QColor& b, double share)
{
    const auto mix = [&](int from, int to) { return int(std::lround(from + (to - from) * share)); };
    return QColor(mix(a.red(), b.red()), mix(a.green(), b.green()), mix(a.blue(), b.blue()));
}

// The same numbers in every run, which qHash would not give.
static QRandomGenerator MakeRandom(const std::string& name)
{
    std::seed_seq seed(name.begin(), name.end());
    return QRandomGenerator(seed);
}

static QColor InLight(const QColor& day, double light)
{
    return Mix(Mix(day, QColor(22, 28, 44), 0.7), day, light);
}

// The first of a camera's numbers.
static double Horizon(QRandomGenerator& random, QSize size)
{
    return size.height() * (0.44 + 0.08 * random.generateDouble());
}

Landscape::Landscape(QPainter& painter, const std::string& name, QSize size, double light)
    : m_painter(painter)
    , m_random(MakeRandom(name))
    , m_size(size)
    , m_horizon(Horizon(m_random, size))
    , m_light(light)
{
}

void Landscape::Paint()
{
    PaintSky();
    PaintSkyline();
    PaintGround();
    PaintBuildings();
    PaintTrees();
    PaintLamp();
}

QColor Landscape::Lit(const QColor& day) const
{
    return InLight(day, m_light);
}

void Landscape::PaintSky()
{
    QLinearGradient sky(0, 0, 0, m_horizon);
    sky.setColorAt(0, Lit(QColor(112, 150, 186)));
    sky.setColorAt(1, Lit(QColor(206, 217, 222)));
    m_painter.fillRect(QRectF(-1, -m_size.height(), m_size.width() + 2, m_size.height() + m_horizon + 1), sky);
    m_painter.setPen(Qt::NoPen);
    QColor cloud = Lit(QColor(238, 241, 243));
    cloud.setAlpha(70);
    m_painter.setBrush(cloud);
    for (int i = 0; i < 8 * m_size.width() / PictureWidth; ++i) {
        const double width = Real(120, 260), x = Real(0, m_size.width() - width), y = Real(-0.9, 0.6) * m_horizon;
        m_painter.drawEllipse(QRectF(x, y, width, 16));
        m_painter.drawEllipse(QRectF(x + 30, y - 8, width * 0.6, 20));
    }
}

void Landscape::PaintSkyline()
{
    m_painter.setBrush(Lit(QColor(158, 174, 186)));
    for (double x = -10; x < m_size.width();) {
        const double width = Real(30, 80), height = Real(18, 62);
        m_painter.drawRect(QRectF(x, m_horizon - height, width, height + 1));
        x += width + Real(0, 24);
    }
}

void Landscape::PaintGround()
{
    const double height = m_size.height() - m_horizon;
    QLinearGradient ground(0, m_horizon, 0, m_size.height());
    ground.setColorAt(0, Lit(QColor(138, 142, 140)));
    ground.setColorAt(1, Lit(QColor(98, 102, 104)));
    m_painter.fillRect(QRectF(-1, m_horizon, m_size.width() + 2, height + m_size.height()), ground);
    m_painter.fillRect(QRectF(-3, m_horizon, m_size.width() + 6, height * 0.12), Lit(QColor(116, 132, 100)));
    m_painter.fillRect(
        QRectF(-3, m_horizon + height * 0.36, m_size.width() + 6, height * 0.14), Lit(QColor(166, 166, 160)));
    m_painter.fillRect(QRectF(-3, m_horizon + height * 0.5, m_size.width() + 6, 3), Lit(QColor(198, 198, 192)));
    // Parking bays run towards the point that the camera looks at.
    QColor line = Lit(QColor(214, 214, 208));
    line.setAlpha(150);
    m_painter.setPen(QPen(line, 3));
    const double middle = m_size.width() * Real(0.35, 0.65), top = m_horizon + height * 0.62;
    for (int bay = -4; bay <= 4; ++bay)
        m_painter.drawLine(QPointF(middle + bay * 92, top), QPointF(middle + bay * 179, top + height * 0.57));
    m_painter.setPen(Qt::NoPen);
}

void Landscape::PaintBuildings()
{
    static const QColor walls[] = {
        {176, 164, 148}, {150, 122, 106}, {188, 186, 178}, {132, 144, 152}, {168, 150, 120}, {142, 150, 136}};
    // Nothing stands where the ends of a ring meet.
    const bool ring = m_size.width() > PictureWidth;
    double x = ring ? Real(10, 60) : Real(-60, 30);
    while (x < m_size.width() - (ring ? 250 : 0)) {
        const double width = Real(120, 230), height = Real(0.42, 0.82) * m_horizon;
        PaintBuilding(QRectF(x, m_horizon + 14 - height, width, height), walls[Whole(0, 5)]);
        x += width + Real(24, 150);
    }
}

void Landscape::PaintBuilding(const QRectF& house, const QColor& wall)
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
            const QRectF window(house.left() + step * column + (step - 17) / 2, house.top() + 14 + 32 * row, 17, 20);
            m_painter.fillRect(window.adjusted(-1.5, -1.5, 1.5, 1.5), Lit(wall.lighter(116)));
            m_painter.fillRect(window, glass);
        }
    }
    const QRectF door(house.left() + step * Whole(0, columns - 1) + (step - 20) / 2, house.bottom() - 30, 20, 30);
    m_painter.fillRect(door, Lit(QColor(74, 70, 68)));
}

void Landscape::PaintTrees()
{
    const double foot = m_horizon + (m_size.height() - m_horizon) * 0.16;
    for (int i = Whole(1, 3) * m_size.width() / PictureWidth; i > 0; --i) {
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

void Landscape::PaintLamp()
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

Walker::Walker(const std::string& name, QSize size)
    : m_margin(size.width() > PictureWidth ? -20 : 120) // in a ring there is no out of sight
    , m_way(size.width() + 2 * m_margin)
{
    QRandomGenerator random = MakeRandom(name);
    const double horizon = Horizon(random, size);
    m_foot = horizon + (size.height() - horizon) * 0.47;
    m_start = 2 * m_way * random.generateDouble();
    m_coat = QColor::fromHsv(random.bounded(360), 110, 130);
}

static double SecondsOfDay(std::int64_t time)
{
    return double(time % 86400000) / 1000;
}

double Walker::Travelled(std::int64_t time) const
{
    constexpr double PixelsASecond = 46;
    return std::fmod(m_start + SecondsOfDay(time) * PixelsASecond, 2 * m_way);
}

QPointF Walker::Middle(std::int64_t time) const
{
    const double travelled = Travelled(time);
    return {std::min(travelled, 2 * m_way - travelled) - m_margin, m_foot - 36};
}

QRectF Walker::Body(std::int64_t time) const
{
    return QRectF(-15, -36, 30, 76).translated(Middle(time));
}

QRectF Walker::Bounds(std::int64_t time) const
{
    return Body(time).adjusted(-5, -6, 5, 4);
}

void Walker::Paint(QPainter& painter, std::int64_t time, double light) const
{
    const double x = Middle(time).x(), swing = std::sin(SecondsOfDay(time) * 2 * M_PI * 0.95) * 9;
    const QColor coat = InLight(m_coat, light);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 60));
    painter.drawEllipse(QPointF(x, m_foot), 15, 4);
    painter.setPen(QPen(InLight(QColor(52, 56, 66), light), 6, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(x, m_foot - 28), QPointF(x - swing, m_foot - 2));
    painter.drawLine(QPointF(x, m_foot - 28), QPointF(x + swing, m_foot - 2));
    painter.setPen(QPen(coat.darker(112), 5, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(QPointF(x, m_foot - 52), QPointF(x + swing * 0.8, m_foot - 30));
    painter.setPen(Qt::NoPen);
    painter.setBrush(coat);
    painter.drawRoundedRect(QRectF(x - 7, m_foot - 58, 14, 33), 6, 6);
    painter.setBrush(InLight(QColor(204, 170, 146), light));
    painter.drawEllipse(QPointF(x + (Travelled(time) < m_way ? 1 : -1), m_foot - 65), 6, 7);
}

} // namespace site
