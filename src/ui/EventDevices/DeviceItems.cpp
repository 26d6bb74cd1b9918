/*
 * Turns rows of the device tree into event items and offers devices of the same kind as targets of
 * a copy. A row's node type leads through one table to the category and to the role that holds the
 * id. An item keeps these and a first name instead of the row, so it can outlive the row and tell
 * when its device is gone. The page relies on the constructor's order: the slot for removed rows
 * is connected before the tree gets the model.
 */
#include "ui/EventDevices/DeviceItems.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/RowId.h"
#include "ui/Trees/TreeViewWidget.h"

using namespace sentrel;
using Modexa::Controller;

namespace {

constexpr int TypeWithoutExceptions = 203;

// Ties the node type of a row to the category for device lookups and to the data role under which
// the row stores its id.
struct RowKind {
    int nodeType;
    Device::DeviceCategory category;
    int idRole;
};

// FindItem searches this by node type, ChooseCopyTargets by category. A row whose node type is not
// listed gives no item.
constexpr RowKind RowKinds[] = {
    {ItemRole::EncodingDevice, Device::EncodingDevice, ItemRole::DeviceId},
    {ItemRole::DecodingDevice, Device::DecodingDevice, ItemRole::DeviceId},
    {ItemRole::EncodeSubsystem, Device::EncodeSubsystem, ItemRole::DeviceId},
    {ItemRole::DecodeSubsystem, Device::DecodeSubsystem, ItemRole::DeviceId},
    {ItemRole::StorageServer, Device::StorageServer, ItemRole::StorageServerId},
    {ItemRole::CascadingServer, Device::CascadingServer, ItemRole::CascadingServerId},
};

// Looks its device up at every use.
class CDeviceItem : public IEventItem {
public:
    // The index is read here and not kept, so the item stays usable after its row has moved or
    // gone.
    CDeviceItem(const QModelIndex& row, const RowKind& kind)
        : m_id(RowId(row, kind.idRole))
        , m_category(kind.category)
        , m_firstName(row.data().toString())
    {
    }

    QString GetName() const override
    {
        // A deleted device is still named, by the text its row had, so that a report of failed
        // items can mention it.
        const IAbstractDevice* device = Find();
        return device ? SentrelGUIToolkit::ConvertToUnicode(device->GetName()) : m_firstName;
    }

    std::optional<EventConfigTarget> GetTarget() const override
    {
        // An empty result is how the page learns that the device was deleted.
        const IAbstractDevice* device = Find();
        if (!device)
            return std::nullopt;
        return EventConfigTarget{
            .userId = device->GetUserID(), .name = GetName(), .deviceId = m_id, .category = m_category};
    }

    QString GetOfflineText() const override { return {}; } // its login tells

    ClientLinkageParam GetLinkage(int clientEvent) const override
    {
        // A device that is gone, or that gives no linkage for this event, yields a default one, so
        // the caller needs no special case.
        const IAbstractDevice* device = Find();
        ClientLinkageParam linkage;
        return device && device->GetEventLinkage(&linkage, clientEvent) ? linkage : ClientLinkageParam();
    }

    LinkageChange DescribeLinkage() const override
    {
        const IAbstractDevice* device = Find();
        return {.PID = device ? device->GetPID() : std::string(), .DeviceID = m_id, .Category = m_category};
    }

    void WriteLog() const override
    {
        Controller().WriteServerExceptionEventConfigLog(GetName().toStdString(), m_category);
    }

private:
    IAbstractDevice* Find() const { return Controller().GetIDeviceByID(m_id, m_category); }

    const ID m_id;
    const Device::DeviceCategory m_category;
    const QString m_firstName;
};

template <class Model> class CWithBoxForAll : public Model {
public:
    explicit CWithBoxForAll(QObject* parent)
        : Model(parent)
    {
        // The base class depends on the template parameter, so the call needs this-> to be found.
        this->SetCheckableHeader(CDeviceItems::tr("All"));
    }
};

QAbstractItemModel* MakePicker(const RowKind& kind, QObject* parent)
{
    auto* ofKind = new SentrelGUIToolkit::CSortFilterModel(parent);
    ofKind->setFilterRole(ItemRole::NodeType);
    // The anchors matter because a filter also matches parts of a text: without them node type 1
    // would let rows of type 10 or 21 through.
    ofKind->setFilterRegularExpression(QStringLiteral("^%1$").arg(kind.nodeType));
    if (kind.category == Device::CascadingServer)
        ofKind->setSourceModel(new CWithBoxForAll<CCheckedMatrixModel>(parent));
    else
        ofKind->setSourceModel(new CWithBoxForAll<CCheckedDeviceModel>(parent));
    return ofKind;
}

} // namespace

CDeviceItems::CDeviceItems(const EventFrame& frame, Kind kind)
    : CBaseEventConfig(frame, std::move(kind))
{
    auto* model = new CDeviceCombinationModelEx(this);
    // Ahead of the tree's own connection, which would choose a neighbour.
    connect(model, &QAbstractItemModel::rowsAboutToBeRemoved, this, &CDeviceItems::OnRowsAboutToBeRemoved);
    // These rows don't tell of a log-in, and the page follows a device when its tree has news.
    QVector<QStandardItemModel*> kinds;
    model->GetAllModels(kinds);
    for (QStandardItemModel* kind : kinds) {
        // The model is also the context of the connection, so the lambda is cut off when the model
        // dies and can't use a dangling pointer.
        connect(static_cast<Modexa::CAbstractDeviceMgrModel*>(kind), &Modexa::CAbstractDeviceMgrModel::SignalUpdated,
            model, [model] { emit model->dataChanged(model->index(0, 0), model->index(0, 0)); });
    }
    frame.tree->SetTitle(tr("Device Group"));
    frame.tree->SetModel(model);
    frame.tree->SetCurrentIndex({});
}

bool CDeviceItems::HasExceptions(ID deviceId, Device::DeviceCategory category)
{
    // A device that can't be found counts as having exceptions; just the known ones of the
    // excepted type are ruled out.
    const IAbstractDevice* device = Controller().GetIDeviceByID(deviceId, category);
    return !device || device->GetDeviceType() != TypeWithoutExceptions;
}

void CDeviceItems::OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last)
{
    // Climbs from the current row to the root, because removing a parent takes its children along.
    // If the current row is row 2 below row 0 of the root, and the root loses rows 0 to 0, the
    // first step finds nothing and the second clears the choice.
    for (QModelIndex row = GetFrame().tree->GetCurrentIndex(); row.isValid(); row = row.parent()) {
        if (row.parent() == parent && row.row() >= first && row.row() <= last)
            return GetFrame().tree->SetCurrentIndex({});
    }
}

std::unique_ptr<IEventItem> CDeviceItems::FindItem(const QModelIndex& index)
{
    const auto kind = std::ranges::find(RowKinds, index.data(ItemRole::NodeType).toInt(), &RowKind::nodeType);
    return kind != std::end(RowKinds) ? std::make_unique<CDeviceItem>(index, *kind) : nullptr;
}

std::optional<EventItems> CDeviceItems::ChooseCopyTargets(CEventParamCopy& dialog)
{
    // The search succeeds because the shown target got its category from an item that was made
    // from this same table.
    const RowKind& kind = *std::ranges::find(RowKinds, GetShownTarget().category, &RowKind::category);
    QAbstractItemModel* picker = MakePicker(kind, &dialog);
    // The shown device comes first, so it can't be its own target and the pattern has at least one
    // id. With 5 shown and 9 lacking exceptions it becomes ^(5|9)$.
    QStringList hidden{QString::number(GetShownTarget().deviceId.AsUnsigned())};
    for (int row = 0; row < picker->rowCount(); ++row) {
        if (const ID id = RowId(picker->index(row, 0), kind.idRole); !HasExceptions(id, kind.category))
            hidden << QString::number(id.AsUnsigned());
    }
    dialog.SetTreeModel(picker, kind.idRole, QRegularExpression(QStringLiteral("^(%1)$").arg(hidden.join('|'))));
    if (dialog.exec() != QDialog::Accepted)
        return std::nullopt;

    // Accepting with nothing checked returns an empty list, which replaces earlier targets, while
    // a cancelled dialog returns no list and leaves them. The items don't refer to the picker,
    // which dies with the dialog.
    EventItems items;
    for (int row = 0; row < picker->rowCount(); ++row) {
        const QModelIndex index = picker->index(row, 0);
        if (index.data(Qt::CheckStateRole) == int(Qt::Checked))
            items.push_back(std::make_unique<CDeviceItem>(index, kind));
    }
    return items;
}
