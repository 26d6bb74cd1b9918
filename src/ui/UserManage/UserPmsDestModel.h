#pragma once

#include "api/Device.h"
#include "api/Groups.h"
#include "api/Permission.h"
#include "platform/toolkit/StandardItemModel.h"

class CUserPmsModel;

// The cameras or devices on which an account holds a kind of right, with a box for each.
class CUserPmsDestModel : public SentrelGUIToolkit::CStandardItemModel {
    Q_OBJECT

public:
    CUserPmsDestModel(QObject* parent, CUserPmsModel& rights);

    void ShowKind(sentrel::Permission::Type kind);

private:
    void LoadCameras();
    void LoadDevices();
    QStandardItem* MakeGroupRow(const std::string& name, const std::vector<sentrel::ICamera*>& cameras) const;
    QStandardItem* MakeDeviceRow(const sentrel::IAbstractDevice& device) const;
    QStandardItem* MakeRow(const std::string& name, const sentrel::UserPermissionStruct& right) const;
    void SetGranted(QStandardItem& row, bool isGranted);
    void OnGroupClicked(QStandardItem& group);
    void OnItemChanged(QStandardItem* row);

    CUserPmsModel& m_rights;
    sentrel::Permission::Type m_kind = sentrel::Permission::NoPermission;
    bool m_isShowing = false; // rows follow a click on another row
};
