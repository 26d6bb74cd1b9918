#pragma once

#include "api/Permission.h"
#include "platform/toolkit/StandardItemModel.h"

#include <optional>
#include <set>
#include <tuple>

namespace sentrel {
class CUser;
}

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
    // What the account is to hold; nothing when the rights can only be read.
    std::optional<std::vector<sentrel::UserPermissionStruct>> GetEditedPermissions() const;

    static sentrel::Permission::Type GetKind(const QModelIndex& row);

    bool IsGranted(const sentrel::UserPermissionStruct& right) const { return m_granted.contains(right); }
    bool IsGrantable(const sentrel::UserPermissionStruct& right) const { return m_grantable.contains(right); }
    void SetGranted(
        sentrel::Permission::Type kind, const std::vector<sentrel::UserPermissionStruct>& rights, bool isGranted);
    void SetAllGranted(bool isGranted);

signals:
    void SignalKindChanged(sentrel::Permission::Type kind); // its row was ticked or unticked

private:
    struct Order {
        bool operator()(const sentrel::UserPermissionStruct& a, const sentrel::UserPermissionStruct& b) const
        {
            return std::tie(a.PermissionType, a.IParam, a.IParam2, a.SParam)
                < std::tie(b.PermissionType, b.IParam, b.IParam2, b.SParam);
        }
    };
    using Rights = std::set<sentrel::UserPermissionStruct, Order>;

    static bool HoldsKind(const Rights& rights, sentrel::Permission::Type kind);
    void ShowKinds(int role, bool areTicked);
    void OnItemChanged(QStandardItem* row);

    const bool m_isEditable;
    Rights m_granted; // to the account
    Rights m_grantable; // what the signed-in user holds
    bool m_isShowing = false; // rows follow the rights, not the other way round
};
