#pragma once

#include "logical/System/User.h"
#include "platform/toolkit/StandardItemModel.h"

#include <optional>
#include <set>
#include <vector>

// The rights of an account that is being edited: a row for each kind, ticked when the account holds it somewhere.
// Nobody gives or takes a right that they don't hold themselves.
class CUserPmsModel : public SentrelGUIToolkit::CStandardItemModel {
    Q_OBJECT

public:
    CUserPmsModel(QObject* parent, bool isEditable);

    bool IsEditable() const { return m_isEditable; }

    void LoadUserPermissions(const sentrel::CUser& account);
    // What a new account of this role holds: an administrator everything, an operator nothing.
    void LoadDefaultPermissions(int role);
    // What the account is to hold: its rights of now, with what was ticked and unticked here. Nothing when they can
    // only be read.
    std::optional<std::vector<sentrel::UserPermissionStruct>> GetEditedPermissions() const;

    static sentrel::Permission::Type GetKind(const QModelIndex& row);

    bool IsGranted(const sentrel::UserPermissionStruct& right) const { return m_granted.contains(right); }
    void SetGranted(
        sentrel::Permission::Type kind, const std::vector<sentrel::UserPermissionStruct>& rights, bool isGranted);
    void SetAllGranted(bool isGranted);

signals:
    void SignalKindChanged(sentrel::Permission::Type kind); // its row was ticked or unticked

private:
    using Rights = std::set<sentrel::UserPermissionStruct>;

    std::vector<sentrel::UserPermissionStruct> GetGranted(sentrel::Permission::Type kind) const;
    void SetKindGranted(sentrel::Permission::Type kind, bool isGranted);
    void ShowKinds(int role, bool areTicked);
    void OnItemChanged(QStandardItem* row);

    const bool m_isEditable;
    const sentrel::CUser* m_account = nullptr; // null: a new one
    Rights m_loaded; // what it held then
    Rights m_granted;
    bool m_isShowing = false; // rows follow the rights, not the other way round
};
