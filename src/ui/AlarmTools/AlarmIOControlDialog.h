#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/AlarmTools/AlarmControlModel.h"

#include <QSortFilterProxyModel>

class QComboBox;

// Lists the alarm outputs of the encoding devices and switches one with a click or the space bar. Asks the devices
// when it is made.
class CAlarmIOControlDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CAlarmIOControlDialog(QWidget* parent);

private:
    void InitDeviceList();
    void OnFilterChanged();
    void OnClickAction(const QModelIndex& index);

    CAlarmControlModel m_outputs;
    QSortFilterProxyModel m_shown;
    QComboBox* m_deviceBox;
};
