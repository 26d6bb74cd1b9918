#pragma once

#include <QStandardItemModel>

#include <vector>

namespace sentrel {
class CUser;
}

// The accounts that the signed-in user may see: a super user all, an administrator itself and the operators, an
// operator itself.
class CUserMgrModel : public QStandardItemModel {
    Q_OBJECT

public:
    enum Column { Number, UserName, Type, ColumnCount };

    explicit CUserMgrModel(QObject* parent);

    void Refresh();
    sentrel::CUser* GetUser(int row) const; // null when there is none any more
    int FindUser(const sentrel::CUser* user) const; // -1: not listed

private:
    void AddUser(sentrel::CUser& user);

    std::vector<sentrel::CUser*> m_users; // of the rows: a number may be given again
};
