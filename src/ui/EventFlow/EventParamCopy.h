#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

class QAbstractItemModel;

namespace SentrelGUIToolkit {
class CSortFilterModel;
}
namespace Ui {
class CEventParamCopy;
}

// The parts of an event's settings that are copied.
struct EventCopyParam {
    bool enable = false;
    bool armSchedule = false;
    bool armRegions = false; // of an alarm input: its alarm status
    bool sensitivity = false;
    bool localLinkage = false;
    bool linkedCamera = false;

    bool ReachesDevices() const { return enable || armSchedule || armRegions || sensitivity; }
};

// Whose settings are copied: that decides which parts are offered.
enum class EventCopyCode {
    None,
    Motion,
    Tamper,
    VideoLoss,
    DeviceException,
    Pir,
    VcaException,
    Audio,
    Defocus,
    Face,
    LineCrossing,
    Intrusion,
    SceneChange,
    AlarmInput,
    WirelessAlarm,
    CallHelpAlarm,
};

// Asks what to copy, and where to. The caller reads the ticked rows from its own model.
class CEventParamCopy : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CEventParamCopy(EventCopyCode code, const QString& sourceName, QWidget* parent);
    ~CEventParamCopy() override;

    // Rows whose data in this role matches are hidden; with the role -1 none. The models keep their owners.
    void SetTreeModel(QAbstractItemModel* model, int filterRole, const QRegularExpression& hidden);
    void SetTreeModel(SentrelGUIToolkit::CSortFilterModel* model);

    EventCopyParam GetCopyParam() const;

private:
    void LayoutCopyOptions(EventCopyCode code);
    void OnClickedConfirmBtn();

    const std::unique_ptr<Ui::CEventParamCopy> m_ui;
    SentrelGUIToolkit::CSortFilterModel* m_filter = nullptr;
};
