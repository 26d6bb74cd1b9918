#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/AlarmTools/AlarmControlModel.h"

#include <QSortFilterProxyModel>
#include <QTimer>

#include <future>

class QComboBox;

namespace SentrelGUIToolkit {
class CTreeView;
}

// Lists the alarm outputs of the encoding devices and switches one with a click or the space bar. Asks the devices
// when it is made, and waits for them for a moment. The outputs of slower ones join at the end.
class CAlarmIOControlDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CAlarmIOControlDialog(QWidget* parent);

private:
    using Outputs = std::vector<AlarmOutRowStruct>;

    void InitDeviceList();
    void AskDevices();
    void TakeAnswers();
    void FollowSlowDevices(SentrelGUIToolkit::CTreeView& view);
    void NumberRows();
    void OnFilterChanged();
    void OnClickAction(const QModelIndex& index);

    CAlarmControlModel m_outputs;
    QSortFilterProxyModel m_shown;
    QComboBox* m_deviceBox;
    std::vector<std::future<Outputs>> m_answers; // that are still to come
    QTimer m_answerTimer;
};
