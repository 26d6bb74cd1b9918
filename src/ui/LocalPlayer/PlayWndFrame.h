#pragma once

#include <QFrame>

#include <optional>

// The player's video area. In zoom mode a drag to the right and down chooses a part of what is shown; every other drag
// and a click bring the whole picture back.
class CPlayWndFrame : public QFrame {
    Q_OBJECT

public:
    using QFrame::QFrame;

    void EnableZoom(bool on);
    void ResetZoomRect();
    void DrawZoomRect(QPainter& painter) const;
    // The part of the whole picture that lies under a drag. Both are in the pixels of the frame.
    QRect ZoomRectFromDrag(const QRect& drag) const;

signals:
    // In fractions of the whole picture; (1, 1, 0, 0) asks for all of it.
    void SignalEZoomCtrl(float left, float top, float right, float bottom);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    bool m_canZoom = false;
    std::optional<QRect> m_zoomRect; // none: the whole picture
    std::optional<QLine> m_dragLine; // from the press to the pointer
};
