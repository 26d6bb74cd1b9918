#pragma once

#include <QColor>
#include <QRandomGenerator>
#include <QRectF>

#include <cstdint>
#include <string>

class QPainter;

namespace site {

constexpr int PictureWidth = 704;

// One camera's surroundings. Everything in them follows from its name, so they look the same at every visit. Sky and
// ground reach beyond the size, for cameras that tilt. Light goes from 0 at night to 1 by day.
class Landscape {
public:
    Landscape(QPainter& painter, const std::string& name, QSize size, double light);
    void Paint();

private:
    double Real(double from, double to) { return from + (to - from) * m_random.generateDouble(); }
    int Whole(int from, int to) { return m_random.bounded(from, to + 1); }
    QColor Lit(const QColor& day) const; // a colour as it looks in the present light

    void PaintSky();
    void PaintSkyline();
    void PaintGround();
    void PaintBuildings();
    void PaintBuilding(const QRectF& house, const QColor& wall);
    void PaintTrees();
    void PaintLamp();

    QPainter& m_painter;
    QRandomGenerator m_random;
    const QSize m_size;
    const double m_horizon;
    const double m_light;
};

// The one thing that moves there: crosses the landscape on the pavement and comes back.
class Walker {
public:
    Walker(const std::string& name, QSize size);

    QPointF Middle(std::int64_t time) const;
    QRectF Body(std::int64_t time) const; // with its shadow
    QRectF Bounds(std::int64_t time) const; // of all that painting it touches
    void Paint(QPainter& painter, std::int64_t time, double light) const;

private:
    double Travelled(std::int64_t time) const;

    double m_margin; // that it walks beyond the ends
    double m_way;
    double m_foot = 0;
    double m_start = 0;
    QColor m_coat;
};

} // namespace site
