#pragma once

#include "platform/toolkit/Menu.h"

namespace SentrelGUIToolkit {

// A menu without entries: what is laid out on it is its content.
class CWidgetMenu : public CMenu {
    Q_OBJECT

public:
    explicit CWidgetMenu(QWidget* parent);

    QSize sizeHint() const override { return QWidget::sizeHint(); }

protected:
    bool focusNextPrevChild(bool next) override { return QWidget::focusNextPrevChild(next); }
    void showEvent(QShowEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
};

} // namespace SentrelGUIToolkit
