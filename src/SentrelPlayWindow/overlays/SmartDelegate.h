#pragma once

#include "SentrelPlayWindow/overlays/VCADrawHelper.h"

#include <QLineF>
#include <QPointer>
#include <QWidget>

#include <optional>

namespace SentrelPlayWindow {

// Lets the operator mark on the video where a smart search looks. Shapes are in fractions of the widget.
class CSmartDelegate : public QObject {
    Q_OBJECT

public:
    enum Mode : int { NoMode = -1, MotionArea = 0, LineCrossing = 1, IntrusionRegion = 2 };
    // One byte a cell, 1 where it is selected; the picture covers the first 18 rows and 22 columns.
    using MotionScope = unsigned char[64][96];

    using QObject::QObject;

    void Attach(QWidget* widget);
    void Detach();
    bool IsAttached() const { return m_widget != nullptr; }
    void SetMode(Mode mode) { m_mode = mode; }

    void Reset();
    void EnableAreaDrawing();
    void SelectFullScreen();
    void ClearDrawing();
    void SetLineVisible(bool visible) { m_isLineVisible = visible; }
    void SetRegionVisible(bool visible) { m_isRegionVisible = visible; }

    // Each leaves its argument alone outside its own mode. Without a line both ends are (-1, -1).
    void GetLine(QLineF& line) const;
    void GetRegion(QList<QPointF>& region) const;
    // From the top left to the bottom right.
    QLineF GetAreaRect() const;
    // False when no cell is selected.
    bool GetMotionScope(MotionScope& scope) const;

    static void DrawCallback(long port, QPainter* painter, void* delegate);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    static constexpr QLineF NoLine{-1, -1, -1, -1};

    QPointF ToFractions(const QPointF& position) const;
    void Press(const QPointF& point);
    void Drag(QPointF point);
    void Draw(QPainter* painter);
    void DrawGrid(QPainter* painter) const;
    void DrawLine(QPainter* painter);
    void DrawRegion(QPainter* painter) const;

    QPointer<QWidget> m_widget;
    std::optional<QPointF> m_pressPos; // while the button is held
    bool m_isAreaDrawingEnabled = false;
    bool m_isFullScreen = false;
    bool m_isLineVisible = true;
    bool m_isRegionVisible = true;
    Mode m_mode = NoMode;
    CVCADrawHelper m_drawHelper;
    QLineF m_line = NoLine; // of a motion area: its diagonal
    QList<QPointF> m_region;
};

} // namespace SentrelPlayWindow
