#pragma once

#include <QMenu>

namespace Sentrel {

// Properties of an entry that say which page it opens.
inline constexpr const char* FrameIdProperty = "Sentrel-FrameID";
inline constexpr const char* PluginIdProperty = "Sentrel-PluginPID";

// Adds an entry that shows this page.
void AddPageEntry(
    QMenu& menu, const QString& frameId, const QString& pluginId, const QPixmap& picture, const QString& text);

// One for each page of that group of the control panel.
void AddPageEntries(QMenu& menu, int controlPanelGroup);

} // namespace Sentrel
