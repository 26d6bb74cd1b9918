#pragma once

#include "api/Device.h"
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
    struct Change {
        sentrel::IAbstractDevice* Device;
        bool Arm;
        bool IsDone = false;
    };

    void Fill(QTreeView& view, const std::vector<sentrel::IAbstractDevice*>& devices);
    void OnTickChanged(QStandardItem* item);
    std::vector<Change> CollectChanges() const;
    static void Apply(Change& change); // waits for the device
    void OnClickOk();

    std::vector<QStandardItemModel*> m_models;
};
