#pragma once

#include "platform/toolkit/Skin.h"

#include <qdrawutil.h>
#include <QPainter>
#include <QWidget>

namespace SentrelGUIToolkit {

// The thin line around windows that have no frame of the desktop.
inline void PaintBorder(QWidget& window)
{
    QPainter painter(&window);
    qDrawPlainRect(&painter, window.rect(), GetSkinColour("faint"));
}

} // namespace SentrelGUIToolkit
