// An application plug-in with one page: two tiles with every entry, and a PTZ panel that follows the selected one.

#include "api/Plugins.h"
#include "SentrelPlayWindow/playback/PlaybackMenuParam.h"
#include "SentrelPlayWindow/tile/PlayWindowsPtzMgr.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"

#include <QBoxLayout>

#include <numeric>

using namespace sentrel;

static QList<int> UpTo(int last)
{
    QList<int> numbers(last);
    std::iota(numbers.begin(), numbers.end(), 1);
    return numbers;
}

class CTilePage : public QWidget, public IAbstractWidget, CLiveViewControllerPlugin {
public:
    explicit CTilePage(IGroupManager& groups)
        : m_groups(groups)
    {
        auto* row = new QHBoxLayout(this);
        for (int index = 0; index < 2; ++index) {
            auto* tile = new CStreamPlayWindow(
                UpTo(CLiveViewMenuMgr::FishEye), UpTo(SentrelPlayWindow::PlaybackMenu::Preview), this, nullptr, this);
            tile->SetWindowIndex(index);
            connect(tile, &CStreamPlayWindow::SignalPlayWindowSelected, this,
                [this, index] { m_tiles[1 - index]->SetSelected(false); });
            connect(tile, &CStreamPlayWindow::SignalExchangePlayWindow, this, &CTilePage::Exchange);
            row->addWidget(tile, 1);
            m_tiles << tile;
        }
        auto* panel = new CPTZControlWnd(this, false);
        row->addWidget(panel);
        auto* follower = new CPlayWindowsPtzMgr(this, 0);
        follower->SetPtzControlWnd(panel);
        follower->SetPlayWindows(m_tiles);
    }
    ~CTilePage() override
    {
        for (CStreamPlayWindow* tile : m_tiles)
            tile->ClearPlugins();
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
    void OnClose() override { Uninit(); }
    void OnUserLogin() override { }
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override
    {
        for (CStreamPlayWindow* tile : m_tiles)
            tile->StopPreview(true);
    }

private:
    ICamera* GetCamera(int cameraId) override { return m_groups.GetICamera(cameraId); }

    void Exchange(int from, int to)
    {
        const std::pair<int, const ICamera*> moves[] = {
            {to, m_tiles[from]->GetPreviewCamera()}, {from, m_tiles[to]->GetPreviewCamera()}};
        Uninit();
        for (const auto& [index, camera] : moves) {
            if (camera)
                m_tiles[index]->StartPreview(camera->GetID(), Livora::CBasePreview::CameraStream);
        }
    }

    IGroupManager& m_groups;
    QList<CStreamPlayWindow*> m_tiles;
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
