/*
 * Sets up a frameless scroll area that fits its content.
 */
#include "platform/toolkit/ScrollRoom.h"

namespace SentrelGUIToolkit {

CScrollRoom::CScrollRoom(QWidget* content, QWidget* parent)
    : QScrollArea(parent)
{
    setFrameShape(NoFrame);
    setFocusPolicy(Qt::NoFocus);
    setWidgetResizable(true);
    setWidget(content);
    viewport()->setAutoFillBackground(false);
    // Has to follow setWidget, which turns this filling on.
    content->setAutoFillBackground(false);
}

} // namespace SentrelGUIToolkit
