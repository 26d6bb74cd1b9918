#pragma once

#include "api/Plugins.h"
#include "devices/DevicePage.h"

#include <QCoreApplication>
#include <QPointer>

namespace sentrel {

// The plug-in's page and its item in the tree of device types; beneath it stands one for each cascading server.
class CDeviceFrame : public IDeviceFrame, private IDeviceManagerObserver {
    Q_DECLARE_TR_FUNCTIONS(sentrel::CDeviceFrame)

public:
    explicit CDeviceFrame(CDeviceManager& manager);
    ~CDeviceFrame() override;

    QWidget* GetWidget() override { return m_page; }
    QStandardItemModel* GetTypeModel() override { return &m_typeModel; }
    void OnTypeItemSelected(const QModelIndex* index) override;
    void Refresh() override;

private:
    void UpdateDeviceManagerState(const Param& param) override;
    void UpdateServerItems();

    CDeviceManager& m_manager;
    QStandardItemModel m_typeModel;
    Modexa::CQueuedUpdate m_update;
    QPointer<CDevicePage> m_page; // whoever shows it deletes it
};

} // namespace sentrel
