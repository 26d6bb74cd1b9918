#pragma once

#include "SentrelPlayWindow/ptz/PTZTab.h"

class CInputPresetInfoDlg;
class CPTZErrand;
class CPTZHeadState;

namespace SentrelGUIToolkit {
class CTableWidget;
}

// The presets of a panel's camera. Their names are always kept by the client, and by those cameras that can.
class CPTZPresetTab : public CPTZTab {
    Q_OBJECT

public:
    CPTZPresetTab(CPTZCommandHelper& commands, QWidget& panel);

    // From preset 1; none from a camera that keeps none. Waits for the device.
    static QStringList ReadDeviceNames(CPTZErrand& errand, const CapabilitySet::Preset& ability);
    void FillPresetTable(const CapabilitySet::Preset& ability, const QStringList& deviceNames);
    void ShowLocalName(int preset);
    bool GotoPreset(int preset);

    QString GetName(int preset) const;
    // All but those with a meaning of their own.
    QList<int> GetPatrolPresets() const;

private:
    void OnClickBtnPresetEdit();
    void OnSavePresetData(CInputPresetInfoDlg& dialog, int preset, const QString& name, const QPoint& field);
    void OnClickBtnPresetRemove();
    static void KeepName(const CPTZHeadState& state, int preset, const QString& name, QWidget* panel);
    int GetCurrentPreset() const; // 0: none
    bool KeepsNames() const { return m_ability.nameLen.valid; }
    static QString OrDefault(const QString& name, int preset);

    SentrelGUIToolkit::CTableWidget* m_presetTable;
    CapabilitySet::Preset m_ability;
    QStringList m_deviceNames; // from preset 1
};
