/*
 * Builds the device management page and switches between its parts. The constructor puts the pages
 * of the plug-ins and of the two server kinds on one stack and files them by type in m_typePages.
 * A choice in the type list arrives in OnSignalShowDeviceFram, which sets the instruction, raises
 * the page and runs its OnShown. The chosen index is remembered, so that a return to the server
 * tab shows the same type again. The add entry has no page and leads to a dialog instead.
 */
#include "ui/DeviceManagement/ResourceMgr.h"

#include "platform/toolkit/Icons.h"
#include "ui/DeviceManagement/AddDeviceTypeDlg.h"
#include "ui/Groups/GroupTab.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Servers/SMSManage.h"
#include "ui/SharedLists/DeviceManager.h"

#include "ui_ResourceMgr.h"

namespace Sentrel {

using enum DeviceResourceType;

// One encoder, decoder or cascading server is enough. The constructor opens the group tab then,
// and otherwise the server tab, where devices are added.
static bool HasDevices()
{
    const auto* registry = SentrelGUIToolkit::CUiSingleton<CDeviceManager>::Instance();
    std::vector<sentrel::IAbstractDevice*> encoders, decoders, cascadingServers;
    registry->GetEncodeDevices(encoders);
    registry->GetDecodeDevices(decoders);
    registry->GetCascadeServers(cascadingServers);
    return !encoders.empty() || !decoders.empty() || !cascadingServers.empty();
}

CResourceMgr::CResourceMgr(QWidget* parent)
    : CBaseFrame(GetIdentity(), parent)
    , m_ui(std::make_unique<Ui::CResourceMgr>())
{
    m_ui->setupUi(this);
    m_groupTab = new CGroupTab(this); // after the tab bar, as the Tab key goes
    m_ui->groupLayout->addWidget(m_groupTab);
    AddPluginPages();
    AddServerPage(StorageServers, new CNVRManage(this));
    AddServerPage(StreamMediaServers, new CSMSManage(this));

    // Must be read before SetCurrentTab, which shows the page of this index when it opens the
    // server tab.
    m_lastDeviceTypeIndex = m_ui->m_pFrameDeviceResource->GetCurrentIndex();
    SetCurrentTab(HasDevices() ? GroupTab : ServerTab);
    // Connected only now because SetCurrentTab calls the handler itself; an earlier connection
    // could run it twice during construction.
    connect(m_ui->m_pTabWidget, &QTabWidget::currentChanged, this, &CResourceMgr::OnCurrentTabChanged);
    connect(m_ui->m_pFrameDeviceResource, &CDeviceResourceMgr::SignalShowDeviceFram, this,
        &CResourceMgr::OnSignalShowDeviceFram);
}

// m_ui is freed with the members, but the child widgets are deleted later, by the QWidget base. A
// signal they send in between would reach handlers that read m_ui.
CResourceMgr::~CResourceMgr()
{
    // The children go after the form's record.
    m_ui->m_pTabWidget->disconnect(this);
    m_ui->m_pFrameDeviceResource->disconnect(this);
}

PageIdentity CResourceMgr::GetIdentity()
{
    return {"ResourceManagement", tr("Device Management"),
        tr("Server resources management and import, export, modify, configure of the group resources."),
        "ResourceManagement.png", "DeviceManagement.png", "ResourceManagement.png"};
}

void CResourceMgr::AddPluginPages()
{
    for (const PluginFrame& plugin : GetPluginFrames()) {
        TypePage page{plugin.Frame->GetWidget()};
        // The lambda copies the frame pointer, since plugin refers into a temporary vector that is
        // gone after the loop. Other plug-ins leave OnShown empty.
        if (plugin.Type == CascadingServers)
            page.OnShown = [frame = plugin.Frame](const QModelIndex& item) { frame->OnTypeItemSelected(&item); };
        AddTypePage(plugin.Type, page);
    }
}

void CResourceMgr::AddServerPage(DeviceResourceType type, CServerPage* page)
{
    // The buttons are brought up to date each time the page is shown, and through m_serverPages
    // also at login.
    AddTypePage(type, {page, [page](const QModelIndex&) { page->UpdateButtonState(); }});
    m_serverPages.push_back(page);
}

void CResourceMgr::AddTypePage(DeviceResourceType type, const TypePage& page)
{
    // Without a widget the type gets no entry in m_typePages, and choosing it leaves the previous
    // page in front.
    if (!page.Widget)
        return;
    m_ui->m_pStackedWidget->addWidget(page.Widget);
    // emplace keeps the first page if two plug-ins have the same type.
    if (type != None)
        m_typePages.emplace(type, page);
}

void CResourceMgr::OnUserLogin()
{
    m_groupTab->UpdateButtonStates();
    for (const PluginFrame& plugin : GetPluginFrames())
        plugin.Frame->Refresh();
    for (CServerPage* page : m_serverPages)
        page->UpdateButtonState();
}

int CResourceMgr::GetCurrentTab() const
{
    return m_ui->m_pTabWidget->currentIndex();
}

void CResourceMgr::SetCurrentTab(int tab)
{
    m_ui->m_pTabWidget->setCurrentIndex(tab);
    // currentChanged is sent only when the index really changes, so a direct call is needed to set
    // the icons and the page when the tab is already the current one.
    OnCurrentTabChanged();
}

void CResourceMgr::HideTabBar()
{
    m_ui->m_pTabWidget->tabBar()->hide();
    m_ui->m_pTabWidget->setFocusPolicy(Qt::NoFocus); // the Tab key would not get past the hidden bar
}

void CResourceMgr::RestoreTabBar()
{
    m_ui->m_pTabWidget->tabBar()->show();
    m_ui->m_pTabWidget->setFocusPolicy(Qt::TabFocus);
}

void CResourceMgr::UpdateDeviceTypeList(bool showAddItem)
{
    m_ui->m_pFrameDeviceResource->UpdateDeviceTypeList(showAddItem);
}

void CResourceMgr::OnCurrentTabChanged()
{
    const auto icon = [](const char* name) {
        return SentrelGUIToolkit::GetIcon(QString(":/Sentrel/Tree/Images/Public/Control/Tree/%1.png").arg(name));
    };
    const bool groups = GetCurrentTab() == GroupTab;
    m_ui->m_pTabWidget->setTabIcon(ServerTab, icon(groups ? "TabServer" : "ServerHover"));
    m_ui->m_pTabWidget->setTabIcon(GroupTab, icon(groups ? "GroupHover" : "TabGroup"));
    // A persistent index becomes invalid when its row is removed, and then the stack stays as it
    // is. The plain copy is passed because the called method assigns m_lastDeviceTypeIndex while
    // it still uses its argument.
    if (!groups && m_lastDeviceTypeIndex.isValid())
        OnSignalShowDeviceFram(QModelIndex(m_lastDeviceTypeIndex));
}

QString CResourceMgr::GetInstruction(DeviceResourceType type)
{
    switch (type) {
    case EncodingDevices:
        return tr("You can add EncodeDevice: DVR/DVS/NVR/IPC/IPD/Sentrel TAVEX/Sentrel EncodeCard server");
    case DecodingDevices:
        return tr("You can add DecodeDevice: Decoder/Sentrel DecodeCard server");
    case CascadingServers:
        return tr("You can add CascadingServer: Orbeck");
    case StorageServers:
        return tr("You can add NVR: CVR/Sentrel NVR");
    case StreamMediaServers:
        return tr(
            "Stream Media Server: Transmitting real-time audio and video streaming, reduce device network pressure");
    default:
        return {};
    }
}

void CResourceMgr::OnSignalShowDeviceFram(const QModelIndex& item)
{
    const DeviceResourceType type = m_ui->m_pFrameDeviceResource->GetDeviceType(item);
    m_ui->m_pFrameDeviceResource->SetInstruction(GetInstruction(type));
    if (type == AddDeviceType) {
        // Later: the tree is in the middle of its click, and the dialog changes its rows.
        QMetaObject::invokeMethod(this, &CResourceMgr::OnAddDeviceType, Qt::QueuedConnection);
        return;
    }
    // The add entry has returned above, so choosing it does not replace the remembered type, and a
    // later return to this tab does not ask for the dialog again.
    m_lastDeviceTypeIndex = item;
    const auto page = m_typePages.find(type);
    // The instruction has changed by now even if the type has no page; for None it is empty.
    if (page == m_typePages.end())
        return;
    m_ui->m_pStackedWidget->setCurrentWidget(page->second.Widget);
    if (page->second.OnShown)
        page->second.OnShown(item);
}

void CResourceMgr::OnAddDeviceType()
{
    CDeviceResourceMgr* types = m_ui->m_pFrameDeviceResource;
    // This call was queued, so the selection may have moved on to another type in the meantime;
    // then no dialog opens.
    if (types->GetDeviceType(types->GetCurrentIndex()) != AddDeviceType)
        return;
    const bool accepted = CAddDeviceTypeDlg(this).exec() == QDialog::Accepted;
    if (accepted)
        types->RefreshDeviceTypes();
    // Also after a cancel, since the add entry has no page and the selection should not rest on
    // it.
    types->SelectFirstItem();
}

} // namespace Sentrel
