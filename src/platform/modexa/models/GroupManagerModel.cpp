#include "platform/modexa/models/GroupManagerModel.h"

#include "api/GuiThread.h"
#include "api/ItemRole.h"

#include <algorithm>
#include <unordered_set>

namespace Modexa {

using namespace sentrel;

// Hears every change of groups and cameras and asks for an update.
class CIGroupManagerModel::CNotices final : public IGroupManagerObserver,
                                            public IGroupObserver,
                                            public ICameraObserver {
public:
    CNotices(IGroupManager& manager, CQueuedUpdate& update)
        : m_manager(manager)
        , m_update(update)
    {
        m_manager.AddObserver(this);
    }

    ~CNotices() override
    {
        m_manager.RemoveObserver(this);
        for (IGroup* group : m_groups)
            group->RemoveObserver(this);
        for (ICamera* camera : m_cameras)
            camera->RemoveObserver(this);
    }

    void Watch(IGroup* group)
    {
        if (m_groups.insert(group).second)
            group->AddObserver(this);
    }
    void Watch(ICamera* camera)
    {
        if (m_cameras.insert(camera).second)
            camera->AddObserver(this);
    }

    void GroupManagerStateChanged(const IGroupManagerObserver::Param&) override { m_update.Request(); }
    void UpdateGroupState(const IGroupObserver::Param&) override { m_update.Request(); }
    void UpdateCameraState(const ICameraObserver::Param& param) override
    {
        if (param.Type == ICameraObserver::NameChanged)
            m_update.Request();
    }

private:
    IGroupManager& m_manager;
    CQueuedUpdate& m_update;
    std::unordered_set<IGroup*> m_groups;
    std::unordered_set<ICamera*> m_cameras;
};

CIGroupManagerModel::CIGroupManagerModel(IGroupManager* manager, QObject* parent)
    : QAbstractItemModel(parent)
    , m_manager(manager)
    , m_root(std::make_unique<Node>())
    , m_groupIcon(":/Sentrel/Tree/Images/Public/Control/Tree/Group.png")
    , m_cameraIcon(":/Sentrel/Tree/Images/Public/Control/Tree/Camera.png")
    , m_update(*this, [this] { Update(); })
    , m_notices(std::make_unique<CNotices>(*manager, m_update))
{
    Update();
}

CIGroupManagerModel::~CIGroupManagerModel() = default;

IGroup* CIGroupManagerModel::GetGroup(const QModelIndex& index) const
{
    return index.isValid() ? GetNode(index)->Group : nullptr;
}

ICamera* CIGroupManagerModel::GetCamera(ID cameraId) const
{
    for (const auto& group : m_root->Children) {
        for (const auto& camera : group->Children) {
            if (camera->Camera->GetID() == cameraId)
                return camera->Camera;
        }
    }
    return nullptr;
}

ICamera* CIGroupManagerModel::GetCamera(const QModelIndex& index) const
{
    return index.isValid() ? GetNode(index)->Camera : nullptr;
}

void CIGroupManagerModel::GetCameras(const QModelIndex& group, std::vector<ICamera*>& out) const
{
    out.clear();
    if (!GetGroup(group))
        return;
    for (const auto& camera : GetNode(group)->Children)
        out.push_back(camera->Camera);
}

CIGroupManagerModel::Node* CIGroupManagerModel::GetNode(const QModelIndex& index) const
{
    AssertGuiThread();
    return index.isValid() ? static_cast<Node*>(index.internalPointer()) : m_root.get();
}

int CIGroupManagerModel::RowOf(const Node& node)
{
    const auto& siblings = node.Parent->Children;
    const auto found =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& sibling) { return sibling.get() == &node; });
    return static_cast<int>(found - siblings.begin());
}

QModelIndex CIGroupManagerModel::IndexOf(const Node& node) const
{
    return node.Parent ? createIndex(RowOf(node), 0, &node) : QModelIndex();
}

QModelIndex CIGroupManagerModel::index(int row, int column, const QModelIndex& parent) const
{
    return hasIndex(row, column, parent) ? createIndex(row, column, GetNode(parent)->Children[row].get())
                                         : QModelIndex();
}

QModelIndex CIGroupManagerModel::parent(const QModelIndex& index) const
{
    return index.isValid() ? IndexOf(*GetNode(index)->Parent) : QModelIndex();
}

int CIGroupManagerModel::rowCount(const QModelIndex& parent) const
{
    return parent.column() > 0 ? 0 : static_cast<int>(GetNode(parent)->Children.size());
}

int CIGroupManagerModel::columnCount(const QModelIndex&) const
{
    return 1;
}

QVariant CIGroupManagerModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid())
        return {};
    const Node& node = *GetNode(index);
    const bool group = node.Group;
    switch (role) {
    case Qt::DisplayRole:
        return node.Name;
    case Qt::DecorationRole:
        return group ? m_groupIcon : m_cameraIcon;
    case ItemRole::NodeType:
        return int(group ? ItemRole::Group : ItemRole::Camera);
    case ItemRole::GroupId:
        return group ? QVariant(node.Group->GetID().AsUnsigned()) : QVariant();
    case ItemRole::GroupName:
        return group ? QVariant(node.Name) : QVariant();
    case ItemRole::CameraId:
        return group ? QVariant() : QVariant(node.Camera->GetID().AsUnsigned());
    case ItemRole::ChannelType:
        return group ? QVariant() : QVariant(node.Camera->GetChannelType());
    default:
        return {};
    }
}

QVariant CIGroupManagerModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    return section == 0 && orientation == Qt::Horizontal ? m_header.value(role) : QVariant();
}

bool CIGroupManagerModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role)
{
    if (section != 0 || orientation != Qt::Horizontal)
        return false;
    m_header[role == Qt::EditRole ? int(Qt::DisplayRole) : role] = value;
    emit headerDataChanged(orientation, section, section);
    return true;
}

// Whatever the notices said, the rows are compared with the manager, and the differences announced.
void CIGroupManagerModel::Update()
{
    AssertGuiThread();
    const std::vector<IGroup*> groups = m_manager->GetIGroups();
    RemoveGoneCameras(groups);
    ArrangeGroups(groups);
    for (const auto& group : m_root->Children) {
        if (std::find(groups.begin(), groups.end(), group->Group) != groups.end())
            ArrangeCameras(*group);
    }
    RemoveGoneGroups(groups);
}

void CIGroupManagerModel::RemoveGoneCameras(const std::vector<IGroup*>& groups)
{
    std::unordered_set<ICamera*> present;
    for (const IGroup* group : groups) {
        const std::vector<ICamera*> cameras = group->GetICameras();
        present.insert(cameras.begin(), cameras.end());
    }
    for (const auto& group : m_root->Children) {
        for (int row = static_cast<int>(group->Children.size()) - 1; row >= 0; --row) {
            if (!present.contains(group->Children[row]->Camera))
                Remove(*group, row);
        }
    }
}

void CIGroupManagerModel::RemoveGoneGroups(const std::vector<IGroup*>& groups)
{
    for (int row = static_cast<int>(m_root->Children.size()) - 1; row >= 0; --row) {
        if (std::find(groups.begin(), groups.end(), m_root->Children[row]->Group) == groups.end())
            Remove(*m_root, row);
    }
}

void CIGroupManagerModel::ArrangeGroups(const std::vector<IGroup*>& groups)
{
    int row = 0;
    for (IGroup* group : groups) {
        auto& nodes = m_root->Children;
        const auto found =
            std::find_if(nodes.begin(), nodes.end(), [&](const auto& node) { return node->Group == group; });
        const QString name = QString::fromStdString(group->GetName());
        if (found == nodes.end()) {
            m_notices->Watch(group);
            auto node = std::make_unique<Node>();
            node->Group = group;
            node->Name = name;
            Insert(*m_root, row, std::move(node));
        } else {
            Node& node = **found;
            Move(node, *m_root, row);
            Rename(node, name);
        }
        ++row;
    }
}

CIGroupManagerModel::Node* CIGroupManagerModel::FindCameraNode(const ICamera* camera) const
{
    for (const auto& group : m_root->Children) {
        for (const auto& node : group->Children) {
            if (node->Camera == camera)
                return node.get();
        }
    }
    return nullptr;
}

void CIGroupManagerModel::ArrangeCameras(Node& group)
{
    int row = 0;
    for (ICamera* camera : group.Group->GetICameras()) {
        const bool inPlace = row < static_cast<int>(group.Children.size()) && group.Children[row]->Camera == camera;
        Node* node = inPlace ? group.Children[row].get() : FindCameraNode(camera);
        const QString name = QString::fromStdString(camera->GetName());
        if (!node) {
            m_notices->Watch(camera);
            auto added = std::make_unique<Node>();
            added->Camera = camera;
            added->Name = name;
            Insert(group, row, std::move(added));
        } else {
            Move(*node, group, row);
            Rename(*node, name);
        }
        ++row;
    }
}

void CIGroupManagerModel::Remove(Node& parent, int row)
{
    beginRemoveRows(IndexOf(parent), row, row);
    parent.Children.erase(parent.Children.begin() + row);
    endRemoveRows();
}

void CIGroupManagerModel::Insert(Node& parent, int row, std::unique_ptr<Node> node)
{
    node->Parent = &parent;
    beginInsertRows(IndexOf(parent), row, row);
    parent.Children.insert(parent.Children.begin() + row, std::move(node));
    endInsertRows();
}

void CIGroupManagerModel::Move(Node& node, Node& target, int row)
{
    Node& source = *node.Parent;
    const int present = RowOf(node);
    if (&source == &target && present == row)
        return;
    // Everything before the place is arranged already, so a move within one parent always goes up.
    beginMoveRows(IndexOf(source), present, present, IndexOf(target), row);
    auto moved = std::move(source.Children[present]);
    source.Children.erase(source.Children.begin() + present);
    moved->Parent = &target;
    target.Children.insert(target.Children.begin() + row, std::move(moved));
    endMoveRows();
}

void CIGroupManagerModel::Rename(Node& node, const QString& name)
{
    if (node.Name == name)
        return;
    node.Name = name;
    const QModelIndex index = IndexOf(node);
    emit dataChanged(index, index, {Qt::DisplayRole, ItemRole::GroupName});
}

} // namespace Modexa
