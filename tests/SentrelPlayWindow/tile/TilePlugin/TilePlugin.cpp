// The smallest whole plug-in with a page, to begin your own from: the cameras of all groups, and two live tiles. A
// double click shows a camera in the selected tile.

#include "api/Plugins.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "TileRow.h"

#include <QTreeView>

using namespace sentrel;

class CTilePage : public QWidget, public IAbstractWidget {
public:
    explicit CTilePage(IGroupManager& groups)
        : m_tiles(new fixtures::CTileRow(groups))
    {
        auto* cameras = new QTreeView;
        Modexa::CIGroupManagerModel* model = Modexa::Controller().GetEncodeGroupMgrModel();
        cameras->setModel(model);
        cameras->setHeaderHidden(true);
        connect(cameras, &QTreeView::doubleClicked, this, [this, model](const QModelIndex& row) {
            if (const ICamera* camera = model->GetCamera(row))
                m_tiles->Show(camera->GetID());
        });
        auto* columns = new QHBoxLayout(this);
        columns->addWidget(cameras);
        columns->addWidget(m_tiles, 1);
    }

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
    void OnClose() override { m_tiles->StopTiles(); }
    void OnUserLogin() override { } // the tiles end by themselves what the new user may not see
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { } // the tiles may run until the plug-in ends

private:
    fixtures::CTileRow* const m_tiles;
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
    void Uninit() override { delete m_page; } // the client gives a plug-in's pages back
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
    QString GetMenuTitle() override { return "Two Tiles in a New Window"; }
    QPixmap GetMenuPixmap() override { return {}; }
    void OnMainWindowCreated() override { }
    void OnMainWindowClosing() override { }

    IGroupManager* m_groups = nullptr;
    QPointer<CTilePage> m_page;
};

#include "TilePlugin.moc"
