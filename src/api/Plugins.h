#pragma once

#include "api/AbstractWidget.h"
#include "api/Alarm.h"
#include "api/Device.h"
#include "api/Groups.h"
#include "api/LocalData.h"
#include "api/Servers.h"
#include "api/SystemConfig.h"
#include "api/Views.h"

#include <QStandardItemModel>
#include <QtPlugin>

namespace sentrel {

// What the client gives to its plug-ins and to the data-model library. Every object outlives them.
struct PluginServices {
    IGroupManager* GroupManager = nullptr;
    IViewManager* ViewManager = nullptr;
    IStorageServerManager* StorageServerManager = nullptr;
    ISMSManager* SMSManager = nullptr;
    ISystemManager* SystemManager = nullptr;
    ILocalDataManager* LocalDataManager = nullptr;
    IAlarmCenter* AlarmCenter = nullptr;

    // Null where no plug-in supplies them.
    IAbstractEncodeDeviceManager* EncodeDeviceManager = nullptr;
    IAbstractDecodeDeviceManager* DecodeDeviceManager = nullptr;
    IAbstractCascadingServerManager* CascadingServerManager = nullptr;
};

// A plug-in's page among the device types.
class IDeviceFrame {
public:
    virtual ~IDeviceFrame() = default;

    virtual QWidget* GetWidget() = 0; // always the same; whoever shows it becomes its parent and deletes it
    virtual QStandardItemModel* GetTypeModel() = 0; // its items in the tree of device types
    virtual void OnTypeItemSelected(const QModelIndex* index) = 0; // read the index's roles, not its model
    virtual void Refresh() = 0; // first shown, or another user signed in
};

// Asked for after the plug-in's Init, also when that has failed. GUI thread.
class IPluginDatabase {
public:
    virtual ~IPluginDatabase() = default;

    virtual bool ImportDatabase(const QString& path) = 0;
    virtual void GetDatabaseNames(std::vector<std::string>& names) = 0; // appends; the files may not exist yet
};

// Marks a plug-in's database that may be imported on any thread. Others get the GUI thread, which waits for them.
class IAnyThreadImport {
public:
    virtual ~IAnyThreadImport() = default;
};

// Supplies a kind of device.
class IClientManagerPluginAPI {
public:
    virtual ~IClientManagerPluginAPI() = default;

    virtual bool Init(const PluginServices& services) = 0;
    virtual void Uninit() = 0;
    virtual std::string GetPluginID() const = 0;
    virtual IDeviceFrame* GetDeviceFrame() = 0;
    virtual IPluginDatabase* GetDatabase() = 0; // null: none
    virtual IAbstractDeviceManager* GetDeviceManager() = 0;
};

class IClientAppWidgetAPI {
public:
    virtual ~IClientAppWidgetAPI() = default;

    virtual IAbstractWidget* GetDefaultWidget() = 0; // may be null
    virtual IAbstractWidget* GetWidget(const std::string& frameID) = 0; // an empty id: the page to show
    virtual QString GetMenuTitle() = 0; // empty: no entry in the View menu
    virtual QPixmap GetMenuPixmap() = 0;
    virtual void OnMainWindowCreated() = 0;
    virtual void OnMainWindowClosing() = 0;
};

// Supplies pages.
class IClientAppPluginAPI {
public:
    virtual ~IClientAppPluginAPI() = default;

    virtual bool Init(const PluginServices& services) = 0;
    virtual void Uninit() = 0;
    virtual std::string GetPluginName() const = 0; // the plug-in id of its pages
    virtual IClientAppWidgetAPI* GetWidgetProvider() = 0; // may be null
};

} // namespace sentrel

Q_DECLARE_INTERFACE(sentrel::IClientManagerPluginAPI, "com.sentrel.IClientManagerPluginAPI/1.1.2")
Q_DECLARE_INTERFACE(sentrel::IClientAppPluginAPI, "com.sentrel.IClientAppPluginAPI/1.1.2")
