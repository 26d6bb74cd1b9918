#pragma once

#include "api/Arming.h"
#include "platform/toolkit/BaseDialog.h"

class QStandardItem;
class QStandardItemModel;
class QTreeView;

// Arms and disarms devices: only armed ones send their alarms.
class CDeviceSetalarm : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CDeviceSetalarm(QWidget* parent);

private:
    void Fill(QTreeView& view, const std::vector<sentrel::IAbstractDevice*>& devices);
    void OnTickChanged(QStandardItem* item);
    std::vector<sentrel::GuardChange> CollectChanges(bool ofStorageServers) const;
    void OnClickOk();

    std::vector<QStandardItemModel*> m_models;
};
