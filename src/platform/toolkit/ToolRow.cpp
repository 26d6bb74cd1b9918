#include "platform/toolkit/ToolRow.h"

#include <QEvent>
#include <QLayout>

namespace SentrelGUIToolkit {

static constexpr int Height = 34; // that of the band at the top of a panel
static constexpr int Gap = 6;

CToolRow::CToolRow(QWidget* parent)
    : QFrame(parent)
{
    setFixedHeight(Height);
}

bool CToolRow::event(QEvent* event)
{
    if (event->type() == QEvent::Polish && layout()) {
        layout()->setContentsMargins(Gap, 0, Gap, 0);
        layout()->setSpacing(Gap);
    }
    return QFrame::event(event);
}

} // namespace SentrelGUIToolkit
