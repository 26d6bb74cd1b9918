#pragma once

#include <QPoint>
#include <QString>

class QWidget;

namespace SentrelGUIToolkit {

// A tip at once, for errors of a field. Like every tip it goes when the focus moves: set the focus first.
class CToolTip {
public:
    static void ShowText(const QPoint& global, const QString& text, QWidget* widget = nullptr);
};

// The tip of a row's status: it stays until it is hidden, and then goes at once.
class CToolTipForStatus {
public:
    static void ShowText(const QPoint& global, const QString& text, QWidget* widget);
    static bool IsVisible();
    static void HideText();
};

} // namespace SentrelGUIToolkit
