#pragma once

#include <QFrame>

#include <array>

namespace SentrelGUIToolkit {

// The strip of buttons over the bottom of a picture, with a left and a right side.
class CPlayWndToolBar : public QFrame {
    Q_OBJECT

public:
    enum Side : int { Left = 0, Right = 1 };
    static constexpr int BarHeight = 26;
    static constexpr QSize ButtonSize{25, 25};

    explicit CPlayWndToolBar(QWidget* parent);

    // Replaces the widgets of that side. The others stay the bar's and out of sight, whatever their own state is.
    void AddWidgets(int side, const QList<QWidget*>& widgets);
    void LayoutAll();

protected:
    // The parent of the widgets that are on neither side.
    QWidget* GetShelf() const { return m_shelf; }

private:
    QWidget* const m_shelf;
    std::array<QLayout*, 2> m_sides;
};

} // namespace SentrelGUIToolkit
