#pragma once

#include "platform/toolkit/MutilColumnFilterProxyModel.h"
#include "ui/Groups/GroupTabModels.h"

#include <QWidget>

#include <memory>

namespace Ui {
class CGroupTab;
}

// The Group tab of the Device Management page: the groups at the left, the elements of the current one at the right.
class CGroupTab : public QWidget {
    Q_OBJECT

public:
    explicit CGroupTab(QWidget* parent = nullptr);
    ~CGroupTab() override;

    void UpdateButtonStates(); // also after a change of the user

public slots:
    // Moves the selected elements to the end of the group in this row. Without a group row, the row names the group.
    void OnDragItemFromTableList2GroupTree(int row, int groupRow);

private:
    struct Element;

    void SetUpTable();
    bool MayManageGroups(bool showRefusal);
    QModelIndexList GetSelectedRows() const;
    void Select(const QModelIndex& index);
    void UpdateTitle();

    void OnGroupResourceItemClicked(uint groupId, int category);
    void OnSearchGroup(const QString& text);
    void OnSortCameraTable(int column);
    void OnImportBtnClicked();
    void OnModifyBtnClicked();
    void OnDeleteBtnClicked();
    void OnConfigBtnClicked();

    void Modify(const QModelIndex& index);
    void ModifyCamera(const Element& camera);
    void Rename(const Element& element, const QString& title, bool (*rename)(sentrel::ID, const QString&));

    const std::unique_ptr<Ui::CGroupTab> m_ui;
    CGroupMgrModel m_groups;
    CGroupListModel m_elements;
    SentrelGUIToolkit::CMutilColumnFilterProxyModel m_filtered;
    sentrel::ID m_shownGroupId;
    int m_shownCategory = -1;
};
