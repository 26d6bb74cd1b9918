#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

class CDeletedTicks;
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

// Which parts the dialog offers for an event.
struct EventCopyOffer {
    enum Option { Enable, Schedule, Regions, Sensitivity, Linkage, Camera, Gap };

    QList<Option> cells; // row by row
    QList<Option> ticked = cells; // at first
    bool hasStatus = false; // in place of regions: whether an alarm input is normally closed
};

// Asks what to copy, and where to. The caller reads the ticked rows from its own model.
class CEventParamCopy : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CEventParamCopy(const EventCopyOffer& offer, const QString& sourceName, QWidget* parent);
    ~CEventParamCopy() override;

    // Rows whose data in this role matches are hidden; with the role -1 none. The models keep their owners.
    void SetTreeModel(QAbstractItemModel* model, int filterRole, const QRegularExpression& hidden);
    void SetTreeModel(SentrelGUIToolkit::CSortFilterModel* model);

    EventCopyParam GetCopyParam() const;

private:
    void LayoutCopyOptions(const EventCopyOffer& offer);
    void ShowTree(QAbstractItemModel& model);
    void OnClickedConfirmBtn();

    const std::unique_ptr<Ui::CEventParamCopy> m_ui;
    CDeletedTicks* const m_deletedTicks;
    SentrelGUIToolkit::CSortFilterModel* m_filter = nullptr;
};
