#pragma once

#include <QLineF>
#include <QPointer>
#include <QWidget>

#include <optional>

namespace SentrelPlayWindow {

// Digital zoom with the mouse: a drag to the lower right zooms into its rectangle, any other returns to the whole
// picture. It draws the rubber band and tells the region; its window hands that to the player.
class CDigitalZoomDelegate : public QObject {
    Q_OBJECT

public:
    static constexpr float WholePicture = -1; // each of a region's four values

    using QObject::QObject;

    void Attach(QWidget* widget);
    void Detach();
    bool IsAttached() const { return m_widget != nullptr; }
    // Forgets zoom and drag, without a signal.
    void Reset();

    static void DrawCallback(long port, QPainter* painter, void* delegate);
    void DrawZoomRect(QPainter* painter) const;
    bool IsRegionLargeEnough(float x1, float y1, float x2, float y2) const;

signals:
    void SignalDigitalZoomChanged(bool attached);
    // In fractions of the whole picture.
    void SignalDigitalZoomRegion(float x1, float y1, float x2, float y2);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void ShowZoomCursor();
    void ShowWholePicture();
    void EndDrag(const QPointF& position);
    QPointF ToPicture(const QPointF& position) const;

    QPointer<QWidget> m_widget;
    QRectF m_region{0, 0, 1, 1}; // what the widget shows of the picture
    std::optional<QLineF> m_drag; // from the press to the mouse, in pixels
};

} // namespace SentrelPlayWindow
