#pragma once

#include "SentrelPlayWindow/ptz/PTZTab.h"

#include <functional>
#include <memory>

class CPTZHeadState;

namespace Ui {
class CPTZPatternTab;
}

// The patterns of a panel's camera: moves by hand that it has recorded and can repeat.
class CPTZPatternTab : public CPTZTab {
    Q_OBJECT

public:
    CPTZPatternTab(CPTZCommandHelper& commands, QWidget& panel);
    ~CPTZPatternTab() override;

    void UpdatePatternCapability(const CapabilitySet::Pattern& ability);
    void UpdatePatternButtons();

    bool RunPattern(); // the camera's first; refused while one is recorded
    bool RunSelectedPattern();

private:
    void OnClickBtnPatternStart();
    void OnClickBtnPatternEnd();
    void OnClickBtnPatternRun();
    void OnStopRunPattern();
    bool MayRun();
    bool SendForSelected(unsigned command, std::function<void(const CPTZHeadState&)> taken = {});

    const std::unique_ptr<Ui::CPTZPatternTab> m_ui;
};
