#pragma once

#include <QColor>
#include <QList>
#include <QPoint>
#include <QString>

#include <array>
#include <cstdint>

class QPainter;

// Shapes are held in fractions of the video window, so that they follow its size.
struct VCAPoint {
    float x = 0, y = 0;
};

struct VCALine {
    float x1 = 0, y1 = 0, x2 = 0, y2 = 0;
};

struct VCARegion {
    static constexpr std::uint32_t Capacity = 4;

    std::uint32_t other[3] = {};
    std::uint32_t count = 0;
    VCAPoint points[Capacity];
};

struct VCALabelRect {
    float x = 0, y = 0, width = 0, height = 0;
};

// Draws the rules of video analysis over the picture, with the painter's own pen and font, and tells what the mouse
// hits. Width and height are the window's, in pixels; fractions of a pixel are cut off.
class CVCADrawHelper {
public:
    // Side "B" lies to the right of a line, and above a level one.
    enum Direction : int { BothWays = 0, TowardsB = 1, TowardsA = 2 };

    // With another direction the line has neither arrows nor labels. Without a colour those have the pen's.
    void DrawTraversePlane(
        QPainter* painter, const VCALine& line, int width, int height, int direction, const QColor& labels = {});
    // Appends the four corners of the line that was drawn last.
    void GetLineOutline(QList<VCAPoint>& corners) const;

    static void DrawRegion(QPainter* painter, const VCARegion& region, int width, int height);
    static void DrawLabel(QPainter* painter, const QString& text, const VCALabelRect& box, int width, int height);
    static void GetLabelRect(const VCAPoint& anchor, VCALabelRect& box);

    static bool IsPointOnLine(const QPoint& point, const VCALine& line, int width, int height);
    static bool IsPointInWindow(const QPoint& point, int width, int height);
    static void ClampPointToWindow(QPoint& point, int width, int height);
    static bool IsPointZero(const VCAPoint& point);
    static bool IsLineEmpty(const VCALine& line);
    static bool IsRegionEmpty(const VCARegion& region);
    // And drawn clockwise.
    static bool IsRegionConvex(const VCARegion& region, int width, int height);

private:
    static void DrawArrow(QPainter* painter, const VCAPoint& from, const VCAPoint& to, int width, int height);
    static int CrossProduct(int a, int b, int c, int d) { return a * d - b * c; }

    std::array<VCAPoint, 4> m_outline;
};
