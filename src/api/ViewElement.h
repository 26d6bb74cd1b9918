#pragma once

#include <QPixmap>
#include <QString>

namespace Sentrel {

// What menus and control panel show of a page.
struct ViewElementStruct {
    QString FrameID;
    QString PluginID; // empty for a built-in page
    QString Title;
    QString Description;
    QPixmap ControlPanelPixmap; // null: not offered on the control panel
    QString NavigationTitle;
    QPixmap NavigationPixmap;
    QString MenuTitle;
    QPixmap MenuPixmap;
};

// A plug-in that opens in a window of its own.
struct ViewMenuElementStruct {
    QString PluginID;
    QString MenuTitle;
    QPixmap MenuPixmap;
};

} // namespace Sentrel
