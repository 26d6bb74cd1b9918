#pragma once

#include "api/ViewElement.h"

#include <QMap>
#include <QMenu>
#include <QtPlugin>
#include <QVector>

namespace Sentrel {

// Arranges the parts of the title bars.
class IClientTitleAPI {
public:
    virtual ~IClientTitleAPI() = default;

    // 1 File, 2 System, 3 View, 4 Tools, 5 Help. Called first.
    virtual void SetMenus(const QMap<int, QMenu*>& menus) = 0;
    // 2 logo, 3 user, 4 system status, 5 clock, 6 buttons; an auxiliary window has 2 and 6.
    virtual void LayoutMainTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets) = 0;
    virtual void LayoutAuxiliaryTitle(QWidget* titleBar, const QMap<int, QWidget*>& widgets) = 0;
};

// What the control panel may ask of the client.
class IControlPanelManager {
public:
    virtual ~IControlPanelManager() = default;

    virtual QVector<ViewElementStruct> GetElements(int group) = 0; // 0 operation, 1 maintenance
    virtual void ShowPage(const QString& frameId, const QString& pluginId) = 0;
};

class IClientControlPanelAPI {
public:
    virtual ~IClientControlPanelAPI() = default;

    virtual QWidget* CreateWidget() = 0; // the caller deletes it
    virtual void SetControlPanelManager(IControlPanelManager* manager) = 0; // null when it goes
    virtual void Refresh() = 0; // the supported device types have changed
};

// Gives the client another arrangement; null stands for the built-in one.
class ILayoutPlugin {
public:
    virtual ~ILayoutPlugin() = default;

    virtual IClientTitleAPI* GetTitleAPI() = 0;
    virtual IClientControlPanelAPI* GetControlPanelAPI() = 0;
};

} // namespace Sentrel

Q_DECLARE_INTERFACE(Sentrel::ILayoutPlugin, "com.ILayoutPlugin/1.0")
