/*
 * Puts the plug-in's device type into a tree model and, where the plug-in's category is cascading
 * servers, keeps one child item for each server beneath it. A notice from the manager merely
 * requests the queued update, which then compares the items with the servers present. The item
 * selected decides whose devices the page shows.
 */
#include "devices/DeviceFrame.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"

namespace sentrel {

static const QString Pictures = ":/Sentrel/Tree/Images/Public/Control/Tree/";

CDeviceFrame::CDeviceFrame(CDeviceManager& manager)
    : m_manager(manager)
    , m_update(m_typeModel, [this] { UpdateServerItems(); })
    , m_page(new CDevicePage(manager, tr(manager.GetKind().TypeText)))
{
    const DeviceKind& kind = manager.GetKind();
    auto* type = new QStandardItem(QIcon(Pictures + kind.TypePicture), tr(kind.TypeText));
    type->setEditable(false);
    type->setData(kind.TypeItemKind, ItemRole::SecondValue);
    m_typeModel.appendRow(type);
    if (kind.Category == Device::CascadingServer) {
        m_manager.AddObserver(this);
        UpdateServerItems();
    }
}

CDeviceFrame::~CDeviceFrame()
{
    m_manager.RemoveObserver(this);
    // A page without a parent was never handed to a widget that would delete it. The QPointer is
    // null if the page is gone already.
    if (m_page && !m_page->parent())
        delete m_page;
}

void CDeviceFrame::UpdateDeviceManagerState(const Param& param)
{
    if (param.Category == Device::CascadingServer && param.Type <= DeviceChanged)
        m_update.Request();
}

void CDeviceFrame::UpdateServerItems()
{
    QStandardItem* type = m_typeModel.item(0);
    const std::vector<IAbstractDevice*> servers = m_manager.GetDevices(Device::CascadingServer);
    const auto isItemOf = [type](int row, const IAbstractDevice* server) {
        return type->child(row)->data(ItemRole::CascadingServerId).toUInt() == server->GetID().AsUnsigned();
    };
    // Backwards, so that a removal doesn't shift the rows still to be checked.
    for (int row = type->rowCount() - 1; row >= 0; --row) {
        if (std::none_of(servers.begin(), servers.end(), [&](const auto* server) { return isItemOf(row, server); }))
            type->removeRow(row);
    }
    // Items and servers are in the same order by now, with gaps for new servers. With items 3 and
    // 8 and servers 3, 5 and 8, row 1 holds 8, so 5 is inserted there and row 2 finds 8 in place.
    for (int row = 0; row < int(servers.size()); ++row) {
        const QString name = SentrelGUIToolkit::ConvertToUnicode(servers[row]->GetName());
        if (row == type->rowCount() || !isItemOf(row, servers[row])) {
            auto* item = new QStandardItem(QIcon(Pictures + m_manager.GetKind().TypePicture), name);
            item->setEditable(false);
            item->setData(servers[row]->GetID().AsUnsigned(), ItemRole::CascadingServerId);
            type->insertRow(row, item);
        } else if (type->child(row)->text() != name) {
            type->child(row)->setText(name);
        }
    }
}

void CDeviceFrame::OnTypeItemSelected(const QModelIndex* index)
{
    if (!m_page)
        return;
    // The type's own item holds no server id, so it leads to ShowDevices like a null index.
    const QVariant server = index ? index->data(ItemRole::CascadingServerId) : QVariant();
    if (server.isValid())
        m_page->ShowSubsystemsOf(server.toUInt());
    else
        m_page->ShowDevices();
}

void CDeviceFrame::Refresh()
{
    if (m_page)
        m_page->UpdateButtonState();
}

} // namespace sentrel
