#pragma once

#include "platform/toolkit/CombinationModel.h"
#include "ui/DeviceManagement/DeviceTypes.h"

#include <map>

// The device types that are switched on, and last "Add Device Type" while some are not. Types are never taken away.
class CDeviceResourceModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    explicit CDeviceResourceModel(QObject* parent);

    static QIcon GetTypeIcon(DeviceResourceType type);
    DeviceResourceType GetDeviceType(const QModelIndex& index) const; // also of the items beneath a type

    void RefreshDeviceTypes();
    void ShowAddDeviceTypeItem(bool show);

private:
    QStandardItemModel* MakeTypeModel(DeviceResourceType type, const QString& text);
    void AddType(DeviceResourceType type, QStandardItemModel* model);
    bool IsNew(DeviceResourceType type) const;

    QStandardItemModel* const m_addTypeModel;
    std::map<DeviceResourceType, QStandardItemModel*> m_types;
    bool m_showAddItem = true;
};
