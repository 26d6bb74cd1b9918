#pragma once

#include <QObject>
#include <QRect>
#include <QTimer>

class QWidget;

namespace SentrelGUIToolkit {

// Knows the normal size and place of a window that the desktop has maximised. Some desktops tell the large size first
// and its cause later, and QWidget::normalGeometry() is the large one then.
class CNormalGeometry : public QObject {
public:
    explicit CNormalGeometry(QWidget* window);

    // For a window without such an object this is its normalGeometry().
    static QRect Of(const QWidget& window);
    // For one that starts maximised.
    static void Set(QWidget& window, const QRect& normal);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QTimer m_rest; // runs after a change; until it ends, the window may still report the large size
};

} // namespace SentrelGUIToolkit
