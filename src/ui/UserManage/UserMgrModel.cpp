#include "ui/UserManage/UserMgrModel.h"

#include "api/Id.h"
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
    const CUser* current = Sentrel::SignedInUser();
    if (!current)
        return;
    for (const CUser* user : Sentrel::Users().GetUsers()) {
        if (user == current || current->GetRole() == UserRole::SuperUser
            || (current->GetRole() == UserRole::Administrator && user->GetRole() == UserRole::Operator))
            AddUser(*user);
    }
}

void CUserMgrModel::AddUser(const CUser& user)
{
    QList<QStandardItem*> row;
    for (const QString& text : {QString::number(rowCount() + 1), SentrelGUIToolkit::ConvertToUnicode(user.GetName()),
             CUserCom::GetUserTypeText(user.GetRole())}) {
        row.append(new QStandardItem(text));
        row.last()->setEditable(false);
    }
    row[UserName]->setData(ID(user.GetID()).AsUnsigned(), ItemRole::SecondValue);
    appendRow(row);
}

CUser* CUserMgrModel::GetUser(int row) const
{
    const QStandardItem* name = item(row, UserName);
    return name ? Sentrel::Users().GetUserByID(ID(name->data(ItemRole::SecondValue).toUInt())) : nullptr;
}

int CUserMgrModel::FindUser(int id) const
{
    for (int row = 0; row < rowCount(); ++row) {
        if (ID(item(row, UserName)->data(ItemRole::SecondValue).toUInt()) == id)
            return row;
    }
    return -1;
}
