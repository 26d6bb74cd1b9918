#pragma once

#include "platform/toolkit/TreeView.h"
#include "ui/Groups/GroupElementKind.h"

#include <QWidget>

#include <memory>
#include <set>

class CBaseGroupMgrModel;
class CMovedRow;

namespace Ui {
class CImportGroupWidgetClass;
}

// The groups with their elements of one kind, to be named, ordered, moved and emptied. Rows may come and go under every
// dialog, so each command reads its ids first.
class CImportGroupWidget : public QWidget {
    Q_OBJECT

public:
    using ID = sentrel::ID;

    explicit CImportGroupWidget(QWidget* parent = nullptr);
    ~CImportGroupWidget() override;

    void SetGroupMgrModel(GroupElementKind::Number kind, CBaseGroupMgrModel* model);
    void SetEditEnabled(bool enabled);

    QModelIndex GetCurrentIndex() const;
    QModelIndexList GetSelectedIndexes() const;
    ID GetCurrentGroupId() const; // also of a current element
    // Makes the group current and opens it, as soon as it has its row.
    void SelectGroup(ID groupId);
    ID GetOrAddGroup(const QString& name);

private:
    struct AwaitedRows {
        int IdRole;
        std::vector<ID> Ids;
    };

    void CreateMenu();
    void AddMoveEntry(const QString& text, const QKeySequence& keys, int step);
    QModelIndexList GetSortedSelection() const;
    std::set<std::pair<ID, ID>> GetSelectedElements() const;
    bool MayEdit();

    void OnAddGroupBtnClicked();
    void OnModifyGroupBtnClicked();
    void ModifyCamera(ID cameraId, const QString& name);
    std::optional<QString> AskName(const QString& title, const QString& presentName);
    void OnDelSelectedRows();
    void OnMenuTriggered();

    void OnDrop(int row, int groupRow);
    void MoveSelection(int step);

    void OnRowButtonClicked(const QModelIndex& index, SentrelGUIToolkit::CItemDataRole role);
    void OnTreeItemRightClicked(const QModelIndex& index);
    void SelectAwaitedRows(const QModelIndex& parent);
    void OnRowsInserted(const QModelIndex& parent, int first, int last);

    std::unique_ptr<Ui::CImportGroupWidgetClass> m_ui;
    QAction* m_updateNameAction = nullptr;
    CBaseGroupMgrModel* m_model = nullptr;
    CMovedRow* m_movedRow = nullptr;
    GroupElementKind m_kind = GroupElementKind::Get(GroupElementKind::Cameras);
    std::optional<AwaitedRows> m_awaited; // they are selected as they are inserted
};
