#pragma once

#include "ui/Groups/GroupTabModels.h"

#include <QFrame>

#include <memory>

namespace Ui {
class CGroupResourceMgr;
}

// The left side of the Group tab: groups are added, named, ordered and deleted here, and one of them is the current.
// Groups may go or move while a menu or a dialog is open, so every action works on ids.
class CGroupResourceMgr : public QFrame {
    Q_OBJECT

public:
    static constexpr int WholeGroup = -1; // in place of the row of a category node

    explicit CGroupResourceMgr(QWidget* parent = nullptr);
    ~CGroupResourceMgr() override;

    void SetGroupMgrModel(CBaseGroupMgrModel* model); // keeps its owner
    void SetEditEnabled(bool enabled);

    sentrel::ID GetCurrentGroupID() const; // also when one of its nodes is current; -1 without
    int GetCurrentCategory() const;
    void SetCurrentIndex(const QModelIndex& index); // of the model that was set

signals:
    // The id is all bits set when nothing is current.
    void SignalGroupResourceItemClicked(uint groupId, int category);

private:
    void SetUpTree();
    void SetUpMenu();
    bool MayEdit();
    QModelIndex FindGroup(sentrel::ID groupId) const;
    std::vector<sentrel::ID> GetSelectedGroups() const;
    void Select(const QModelIndex& index);

    void OnAddGroupBtnClicked();
    void OnDeleteGroupBtnClicked();
    void OnGroupTreeSelectionChanged();
    void OnGroupTreeItemDeleteRectClicked(const QModelIndex& index);
    void OnGroupTreeItemRightClicked(const QModelIndex& index);
    void OnGroupTreeItemDoubleClicked(const QModelIndex& index);
    void OnDrop(int row, int groupRow);
    void OnRowsInserted(const QModelIndex& parent, int first);
    void OnRowsAboutToBeRemoved(const QModelIndex& parent, int first, int last);
    void OnRowsRemoved(const QModelIndex& parent, int first);

    void RenameGroup(sentrel::ID groupId);
    void MoveGroup(sentrel::ID groupId, int steps);
    void DeleteGroups(const std::vector<sentrel::ID>& groupIds);

    const std::unique_ptr<Ui::CGroupResourceMgr> m_ui;
    CGroupResourceModel m_groups;
    bool m_editRight = false;

    QAction* m_moveUpAction = nullptr;
    QAction* m_moveDownAction = nullptr;
    sentrel::ID m_menuGroupId; // the group that the menu was opened for

    // Made current when its row comes: a group that was just added, or the current one while it changes its place.
    sentrel::ID m_awaitedGroupId;
    int m_awaitedCategory = WholeGroup;
};
