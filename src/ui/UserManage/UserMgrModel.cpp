/*
 * Fills a table with the accounts that the signed-in user may see and keeps their pointers in a
 * vector of the same order. Refresh empties both and refills them through AddUser. GetUser and
 * FindUser read only the vector, so the two must be changed together.
 */
#include "ui/UserManage/UserMgrModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/UserCom.h"

using namespace sentrel;

CUserMgrModel::CUserMgrModel(QObject* parent)
    : QStandardItemModel(0, ColumnCount, parent)
{
    setHorizontalHeaderLabels({tr("No."), tr("User Name"), tr("Type")});
    for (int column = 0; column < ColumnCount; ++column)
        horizontalHeaderItem(column)->setTextAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    setHeaderData(Number, Qt::Horizontal, 60, ItemRole::ColumnWidth);
    setHeaderData(UserName, Qt::Horizontal, 220, ItemRole::ColumnWidth);
}

void CUserMgrModel::Refresh()
{
    removeRows(0, rowCount());
    m_users.clear();
    const CUser* current = Sentrel::SignedInUser();
    // With nobody signed in the table stays empty.
    if (!current)
        return;
    for (CUser* user : Sentrel::Users().GetUsers()) {
        if (user == current || current->GetRole() == UserRole::SuperUser
            || (current->GetRole() == UserRole::Administrator && user->GetRole() == UserRole::Operator))
            AddUser(*user);
    }
}

void CUserMgrModel::AddUser(CUser& user)
{
    QList<QStandardItem*> row;
    // The number is read before the row is appended, so the first account gets 1.
    for (const QString& text : {QString::number(rowCount() + 1), SentrelGUIToolkit::ConvertToUnicode(user.GetName()),
             CUserCom::GetUserTypeText(user.GetRole())}) {
        row.append(new QStandardItem(text));
        row.last()->setEditable(false);
    }
    m_users.push_back(&user);
    appendRow(row);
}

CUser* CUserMgrModel::GetUser(int row) const
{
    // Callers may pass -1 or a row past the end. A deleted account keeps its row until the next
    // Refresh but is no longer handed out.
    const bool isListed = row >= 0 && row < int(m_users.size()) && !m_users[std::size_t(row)]->IsDeleted();
    return isListed ? m_users[std::size_t(row)] : nullptr;
}

int CUserMgrModel::FindUser(const CUser* user) const
{
    // Compares pointers only and never looks into the account.
    const auto found = std::find(m_users.begin(), m_users.end(), user);
    return found == m_users.end() ? -1 : int(found - m_users.begin());
}
