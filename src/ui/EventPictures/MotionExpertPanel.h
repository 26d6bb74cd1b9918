#pragma once

#include "api/records/PictureAlarms.h"
#include "CapabilitySet/MotionDetection.h"

#include <QWidget>

#include <memory>

class CEventPlayWindow;
class CNumberField;

namespace Ui {
class CMotionExpertPanel;
}

// The expert mode of motion detection: rectangles over the video, each with its own limits, which a device may switch
// between day and night.
class CMotionExpertPanel : public QWidget {
    Q_OBJECT

public:
    explicit CMotionExpertPanel(QWidget* parent = nullptr);
    ~CMotionExpertPanel() override;

    void SetPlayWindow(CEventPlayWindow* window); // before anything else

    // The window has its video standard by then.
    void ShowExpertParams(const MotionDetectStruct& motion, const CapabilitySet::MotionAreaOfVPA& offer);
    void GetExpertParamsFromUi(MotionDetectStruct& motion) const; // only what differs from the record
    bool Validate(); // tells the operator what is wrong

private:
    int GetSwitchMode() const;
    bool IsNight() const;
    MotionLimitsStruct* GetCurrentLimits(); // null while the combos name none
    void OnSwitchModeChanged();
    void OnAreaIndexChanged(int index);
    void ShowRanges();
    void ShowLimits();

    const std::unique_ptr<Ui::CMotionExpertPanel> m_ui;
    CNumberField* m_proportion = nullptr;
    CNumberField* m_sensitivity = nullptr;
    CEventPlayWindow* m_window = nullptr;
    CapabilitySet::MotionAreaOfVPA m_offer;
    std::vector<MotionAreaStruct> m_areas; // those that are offered, with the edits of their limits
};
