#pragma once

#include <QMenu>

namespace Sentrel {

// Adds an entry that shows this page.
void AddPageEntry(
    QMenu& menu, const QString& frameId, const QString& pluginId, const QPixmap& picture, const QString& text);

// One for each page of that group of the control panel.
void AddPageEntries(QMenu& menu, int controlPanelGroup);

} // namespace Sentrel
