#pragma once

#include <QObject>
#include <QPointer>
#include <QRect>

class QMouseEvent;
class QWidget;
class QWindow;

namespace SentrelGUIToolkit {

// Lets the edges of a frameless window resize it, as a frame would. Does nothing while its size is fixed.
class CWindowEdges : public QObject {
public:
    explicit CWindowEdges(QWidget* window);

    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool Press(const QMouseEvent& event);
    bool Move(const QMouseEvent& event);
    Qt::Edges EdgesAt(const QPoint& position) const;
    void ShowCursor(Qt::Edges edges);
    void Resize(const QPoint& way);

    QWidget* m_window;
    QPointer<QWindow> m_handle;
    Qt::Edges m_gripped;
    QPoint m_pressed;
    QRect m_geometryAtPress;
    bool m_hasCursor = false;
};

} // namespace SentrelGUIToolkit
