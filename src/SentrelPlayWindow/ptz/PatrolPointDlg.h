#pragma once

#include "CapabilitySet/PTZAbility.h"
#include "platform/toolkit/BaseDialog.h"
#include "SentrelPlayWindow/ptz/PatrolRoute.h"

#include <memory>

namespace Ui {
class CPTZAddPatrolPath;
}

// Asks for the preset, the dwell time and the speed of a patrol point; the caller sets the title.
class CPatrolPointDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CPatrolPointDlg(QWidget* parent, const CapabilitySet::Patrol& ability);
    ~CPatrolPointDlg() override;

    void OfferPreset(int preset, const QString& name);
    void SetPoint(const PatrolPoint& point);
    PatrolPoint GetPoint() const;

private:
    void OnClickedOKBtn();

    const std::unique_ptr<Ui::CPTZAddPatrolPath> m_ui;
};
