#pragma once

#include "ui/DeviceManagement/DeviceTypes.h"

#include <QFrame>

#include <memory>

class CDeviceResourceModel;

namespace Ui {
class CDeviceResourceMgr;
}

// The tree of device types, with an instruction beneath it.
class CDeviceResourceMgr : public QFrame {
    Q_OBJECT

public:
    explicit CDeviceResourceMgr(QWidget* parent = nullptr);
    ~CDeviceResourceMgr() override;

    DeviceResourceType GetDeviceType(const QModelIndex& index) const;
    QModelIndex GetCurrentIndex() const;
    void SelectFirstItem();
    void SetInstruction(const QString& text);
    void RefreshDeviceTypes();
    void UpdateDeviceTypeList(bool showAddItem);

signals:
    void SignalShowDeviceFram(const QModelIndex& index);

private:
    std::unique_ptr<Ui::CDeviceResourceMgr> m_ui;
    CDeviceResourceModel* m_model;
};
