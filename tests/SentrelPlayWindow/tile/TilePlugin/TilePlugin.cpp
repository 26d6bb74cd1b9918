// An application plug-in with one page.

#include "fixtures/TileRow.h"

using namespace sentrel;

class CTilePage : public fixtures::CTileRow, public IAbstractWidget {
public:
    using CTileRow::CTileRow;

    QString GetFrameID() override { return "Tiles"; }
    QString GetTitle() override { return "Two Tiles"; }
    QString GetDescription() override { return {}; }
    QPixmap GetControlPanelPixmap() override { return {}; }
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override { return {}; }
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override { return {}; }
    QWidget* GetWidget() override { return this; }
    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { Uninit(); }
    void OnUserLogin() override { }
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { } // the tiles run until the plug-in ends
};

class CTilePlugin : public QObject, public IClientAppPluginAPI, IClientAppWidgetAPI {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.sentrel.IClientAppPluginAPI/1.1.2")
    Q_INTERFACES(sentrel::IClientAppPluginAPI)

public:
    bool Init(const PluginServices& services) override
    {
        m_groups = services.GroupManager;
        return true;
    }
    void Uninit() override { delete m_page; }
    std::string GetPluginName() const override { return "TilePlugin"; }
    IClientAppWidgetAPI* GetWidgetProvider() override { return this; }

private:
    IAbstractWidget* GetDefaultWidget() override
    {
        if (!m_page)
            m_page = new CTilePage(*m_groups);
        return m_page;
    }
    IAbstractWidget* GetWidget(const std::string&) override { return GetDefaultWidget(); }
    QString GetMenuTitle() override { return "Two Tiles"; }
    QPixmap GetMenuPixmap() override { return {}; }
    void OnMainWindowCreated() override { }
    void OnMainWindowClosing() override { }

    IGroupManager* m_groups = nullptr;
    QPointer<CTilePage> m_page;
};

#include "TilePlugin.moc"
