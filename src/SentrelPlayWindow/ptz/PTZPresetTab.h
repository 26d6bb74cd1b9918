#pragma once

#include "SentrelPlayWindow/ptz/PTZTab.h"

namespace SentrelGUIToolkit {
class CTableWidget;
}

// The presets of a panel's camera. Their names are always kept by the client, and by those cameras that can.
class CPTZPresetTab : public CPTZTab {
    Q_OBJECT

public:
    CPTZPresetTab(CPTZCommandHelper& commands, QWidget& panel);

    // After a change of the camera; reads the names from one that keeps them.
    void FillPresetTable(const CapabilitySet::Preset& ability);
    void ShowLocalName(int preset);
    bool GotoPreset(int preset);

    QString GetName(int preset) const;
    // All but those with a meaning of their own.
    QList<int> GetPatrolPresets() const;

signals:
    void SignalNameChanged(int preset);
    void ClosePresetDlg();

private:
    void OnClickBtnPresetEdit();
    void OnSavePresetData(int preset, const QString& name, const QPoint& field);
    void OnClickBtnPresetRemove();
    void ReadDeviceNames(int count);
    bool SendName(int preset, const QString& name);
    void KeepName(int preset, const QString& name);
    int GetCurrentPreset() const; // 0: none
    bool KeepsNames() const { return m_ability.nameLen.valid; }
    static QString OrDefault(const QString& name, int preset);

    SentrelGUIToolkit::CTableWidget* m_pTreeViewPreset;
    CapabilitySet::Preset m_ability;
    QStringList m_deviceNames; // from preset 1
};
