#pragma once

#include "api/Groups.h"
#include "platform/modexa/models/QueuedUpdate.h"

#include <QAbstractItemModel>
#include <QIcon>

#include <memory>

namespace Modexa {

// All groups in display order with their cameras beneath. Users lose their rights on a camera whose row is announced as
// about to be removed; so a row that only changes its place is moved, and cameras leave one by one, before their group.
class CIGroupManagerModel : public QAbstractItemModel {
    Q_OBJECT

public:
    explicit CIGroupManagerModel(sentrel::IGroupManager* manager, QObject* parent = nullptr);
    ~CIGroupManagerModel() override;

    sentrel::IGroup* GetGroup(const QModelIndex& index) const; // null for other rows
    sentrel::ICamera* GetCamera(sentrel::ID cameraId) const;
    sentrel::ICamera* GetCamera(const QModelIndex& index) const;
    void GetCameras(const QModelIndex& group, std::vector<sentrel::ICamera*>& out) const; // row order

    QModelIndex index(int row, int column, const QModelIndex& parent = {}) const override;
    QModelIndex parent(const QModelIndex& index) const override;
    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    bool setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role) override;

private:
    class CNotices;

    struct Node {
        Node* Parent = nullptr; // null: the root
        sentrel::IGroup* Group = nullptr; // one of these two
        sentrel::ICamera* Camera = nullptr;
        QString Name;
        std::vector<std::unique_ptr<Node>> Children;
    };

    Node* GetNode(const QModelIndex& index) const;
    QModelIndex IndexOf(const Node& node) const; // invalid for the root
    static int RowOf(const Node& node);
    Node* FindCameraNode(const sentrel::ICamera* camera) const;

    void Update();
    void RemoveGoneCameras(const std::vector<sentrel::IGroup*>& groups);
    void RemoveGoneGroups(const std::vector<sentrel::IGroup*>& groups);
    void ArrangeGroups(const std::vector<sentrel::IGroup*>& groups);
    void ArrangeCameras(Node& group);
    void Remove(Node& parent, int row);
    void Insert(Node& parent, int row, std::unique_ptr<Node> node);
    void Move(Node& node, Node& target, int row);
    void Rename(Node& node, const QString& name);

    sentrel::IGroupManager* const m_manager;
    const std::unique_ptr<Node> m_root;
    const QIcon m_groupIcon;
    const QIcon m_cameraIcon;
    QHash<int, QVariant> m_header; // by role
    CQueuedUpdate m_update;
    std::unique_ptr<CNotices> m_notices;
};

} // namespace Modexa
