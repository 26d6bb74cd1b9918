#pragma once

#include "platform/toolkit/WidgetMenu.h"

#include <QDateTime>

namespace SentrelPlayWindow {

// The sub-menu in which the operator picks the moment to jump to.
class CPrecisePositionMenuWidget : public SentrelGUIToolkit::CWidgetMenu {
    Q_OBJECT

public:
    explicit CPrecisePositionMenuWidget(QWidget* parent);

signals:
    void SignalDateChanged(const QDateTime& time);
};

} // namespace SentrelPlayWindow
