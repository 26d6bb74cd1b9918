#pragma once

#include "ui/Base/BaseFrame.h"
#include "ui/DeviceManagement/DeviceTypes.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

class CGroupTab;
class CServerPage;

namespace Ui {
class CResourceMgr;
}

namespace Sentrel {

// The page "Device Management": on one tab the device types, each with its page, on the other the groups.
class CResourceMgr : public CBaseFrame {
    Q_OBJECT

public:
    enum Tab : int { ServerTab = 0, GroupTab = 1 };

    explicit CResourceMgr(QWidget* parent);
    ~CResourceMgr() override;

    static PageIdentity GetIdentity();
    void OnUserLogin() override;

    // For the guide, which leads through the tabs itself.
    int GetCurrentTab() const;
    void SetCurrentTab(int tab);
    void HideTabBar();
    void RestoreTabBar();
    void UpdateDeviceTypeList(bool showAddItem);

private:
    struct TypePage {
        QWidget* Widget;
        std::function<void(const QModelIndex& item)> OnShown; // may be empty
    };

    void AddPluginPages();
    void AddServerPage(DeviceResourceType type, CServerPage* page);
    void AddTypePage(DeviceResourceType type, const TypePage& page);
    static QString GetInstruction(DeviceResourceType type);

    void OnCurrentTabChanged();
    void OnSignalShowDeviceFram(const QModelIndex& item);
    void OnAddDeviceType();

    std::unique_ptr<Ui::CResourceMgr> m_ui;
    CGroupTab* m_groupTab = nullptr;
    std::map<DeviceResourceType, TypePage> m_typePages;
    std::vector<CServerPage*> m_serverPages;
    QPersistentModelIndex m_lastDeviceTypeIndex;
};

} // namespace Sentrel
