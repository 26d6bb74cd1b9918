#pragma once

#include "api/records/Recording.h"
#include "CapabilitySet/JpegCaptureAbility.h"
#include "platform/toolkit/BaseDialog.h"

#include <memory>

class QCheckBox;
class QComboBox;
class QLineEdit;

namespace SentrelGUIToolkit {
class CRankButton;
}

namespace Ui {
class AdvancedSnapshotCfgClass;
}

// Edits a copy of how a channel takes pictures, all the time and at events, within what it is able to.
class CAdvancedSnapshotCfg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CAdvancedSnapshotCfg(QWidget* parent);
    ~CAdvancedSnapshotCfg() override;

    static int QualityToRank(int quality);
    static int RankToQuality(int rank);
    static QString IntervalCodeToText(int code);

    // Once each, in this order. Without resolutions in the ability, the device is asked for them.
    void SetJpegCaptureAbility(const CapabilitySet::JpegCaptureAbility& ability) { m_ability = ability; }
    void SetParams(
        int userID, int channel, const SnapshotCfgStruct& record, bool hasTimingCapture, bool showResolution);

    const SnapshotCfgStruct& GetSnapshotParam() const { return m_record; }

private:
    // The widgets that continuous and event pictures both have.
    struct Section {
        QCheckBox* Switch;
        QLabel* Heading;
        QLabel* ResolutionLabel;
        QComboBox* Resolution;
        SentrelGUIToolkit::CRankButton* Quality;
        QLabel* IntervalListLabel;
        QComboBox* IntervalList;
        QLabel* IntervalFieldLabel;
        QLineEdit* IntervalField;
        QLabel* Unit;

        bool IsOn() const;
        void SetEnabled(bool enabled) const;
    };

    void FillResolutions(int userID, int channel);
    void ShowInterval(
        const Section& section, const CapabilitySet::CaptureIntervalOfJCA& interval, const std::string& unit);
    void ShowValues(const Section& section, const CaptureStruct& capture, bool showResolution);
    void SetRange(QLineEdit& field, const CapabilitySet::RangeElement& range, const QString& sentence);
    void UpdateEnabled();
    bool Take(const Section& section, const CapabilitySet::RangeElement& range, CaptureStruct& capture);
    void SlotSettings();

    const std::unique_ptr<Ui::AdvancedSnapshotCfgClass> m_ui;
    Section m_continuous;
    Section m_event;
    SnapshotCfgStruct m_record{};
    CapabilitySet::JpegCaptureAbility m_ability;
    bool m_hasTimingCapture = false;
};
