#pragma once

#include <QPoint>
#include <QString>

class QWidget;

namespace SentrelGUIToolkit {

// A tip at once, as plain text. Like every tip it goes when the focus moves.
class CToolTip {
public:
    // Gives the field the focus and tells beneath it, in the alarm colour, what is wrong.
    static void ShowFieldError(QWidget& field, const QString& text);
    // The same tip at a place of the caller's choice; set the focus first.
    static void ShowText(const QPoint& global, const QString& text, QWidget* widget = nullptr);
    // A tip that tells of no error.
    static void ShowHint(const QPoint& global, const QString& text, QWidget* widget = nullptr);
};

// The tip of a row's status: it stays until it is hidden, and then goes at once.
class CToolTipForStatus {
public:
    static void ShowText(const QPoint& global, const QString& text, QWidget* widget);
    static bool IsVisible();
    static void HideText();
};

} // namespace SentrelGUIToolkit
