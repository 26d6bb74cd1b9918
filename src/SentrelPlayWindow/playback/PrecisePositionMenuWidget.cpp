#include "SentrelPlayWindow/playback/PrecisePositionMenuWidget.h"

#include "ui_PrecisePositionMenuWidget.h"

namespace SentrelPlayWindow {

CPrecisePositionMenuWidget::CPrecisePositionMenuWidget(QWidget* parent)
    : CWidgetMenu(parent)
{
    Ui::CPrecisePositionMenuWidgetClassUi ui;
    ui.setupUi(this);
    setMinimumSize(400, 300);
    connect(ui.m_pCalendarTimeWidget, &SentrelGUIToolkit::CCalendarTimeWidget::SignalDateChanged, this,
        &CPrecisePositionMenuWidget::SignalDateChanged);
}

} // namespace SentrelPlayWindow
