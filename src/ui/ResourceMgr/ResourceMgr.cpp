/*
 * Joins the device types of all plug-ins in one tree and shows the page that belongs to the
 * selected type. The constructor takes a type model and a widget from each plug-in's frame, and
 * ShowType finds the way back by asking from which of these models the selected index comes. The
 * frames are not kept but fetched from the plug-in manager at each use.
 */
#include "ui/ResourceMgr/ResourceMgr.h"

#include "controller/plugin/PluginManager.h"
#include "platform/toolkit/CombinationModel.h"
#include "platform/toolkit/TreeView.h"

#include <QHBoxLayout>
#include <QStackedWidget>

namespace Sentrel {

namespace {

constexpr int TreeWidth = 228;

// Plug-ins without a device frame are left out, so callers need no check for null.
std::vector<sentrel::IDeviceFrame*> GetDeviceFrames()
{
    std::vector<sentrel::IDeviceFrame*> frames;
    for (sentrel::IClientManagerPluginAPI* plugin :
        Rivet::CSingleton<sentrel::CPluginManager>::Instance()->GetManagerPlugins()) {
        if (sentrel::IDeviceFrame* frame = plugin->GetDeviceFrame())
            frames.push_back(frame);
    }
    return frames;
}

} // namespace

CResourceMgr::CResourceMgr(QWidget* parent)
    : CBaseFrame(
        {"ResourceManagement", "ResourceManagement.png", "DeviceManagement.png", "ResourceManagement.png"}, parent)
    , m_types(new SentrelGUIToolkit::CCombinationModel(this))
    , m_tree(new SentrelGUIToolkit::CTreeView(this))
    , m_pages(new QStackedWidget(this))
{
    m_tree->setHeaderHidden(true);
    m_tree->setFixedWidth(TreeWidth);
    m_tree->setModel(m_types);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(6, 6, 6, 6);
    row->addWidget(m_tree);
    row->addWidget(m_pages, 1);

    for (sentrel::IDeviceFrame* frame : GetDeviceFrames()) {
        m_types->AddModel(frame->GetTypeModel());
        m_pages->addWidget(frame->GetWidget());
    }
    // Has to follow setModel, which gives the tree a new selection model, and precede
    // setCurrentIndex, so that the first type opens its page.
    connect(m_tree->selectionModel(), &QItemSelectionModel::currentChanged, this, &CResourceMgr::ShowType);
    m_tree->setCurrentIndex(m_types->index(0, 0));
    m_tree->expandAll();
}

QString CResourceMgr::GetDescription()
{
    return tr("Server resources management and import, export, modify, configure of the group resources.");
}

void CResourceMgr::OnUserLogin()
{
    for (sentrel::IDeviceFrame* frame : GetDeviceFrames())
        frame->Refresh();
}

void CResourceMgr::ShowType(const QModelIndex& type)
{
    for (sentrel::IDeviceFrame* frame : GetDeviceFrames()) {
        // An invalid index, as when nothing is current any more, leaves the last page showing.
        if (!type.isValid() || m_types->GetSourceModel(type) != frame->GetTypeModel())
            continue;
        m_pages->setCurrentWidget(frame->GetWidget());
        frame->OnTypeItemSelected(&type);
    }
}

} // namespace Sentrel
