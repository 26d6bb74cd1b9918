#pragma once

#include "platform/toolkit/Label.h"

// A picture to choose with mouse or space bar. Its border lights up while it is selected or under the mouse, and
// is thick while it has the focus.
class CPicLabel : public SentrelGUIToolkit::CLabel {
    Q_OBJECT

public:
    explicit CPicLabel(QWidget* parent = nullptr);

    void SetSelected(bool selected);

protected:
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    void SetHovered(bool hovered);

    bool m_selected = false;
    bool m_hovered = false;
};
