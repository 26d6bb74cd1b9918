#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

class QAbstractItemModel;

namespace Ui {
class CAddGroup;
}

// Asks for a group's name or, for new groups only, for the devices that each get a group of their own.
// The caller sets the title. An unchanged name rejects.
class CAddGroup : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CAddGroup(QWidget* parent, bool modify);
    ~CAddGroup() override;

    void SetDeviceModel(QAbstractItemModel* model); // rows with check boxes
    void SetName(const QString& name);
    QString GetName() const;
    bool IsByDeviceName() const;

private:
    void OnCheckStateChanged();
    void OnOKBtnClicked();
    bool HasTickedDevice() const;

    std::unique_ptr<Ui::CAddGroup> m_ui;
    QString m_presentName;
};
