#pragma once

#include "platform/toolkit/TreeView.h"
#include "ui/Groups/ElementImport.h"

#include <QFrame>

#include <memory>

class CAlarmInputGroupMgrModel;
class CDeviceAlarmInputMgrModel;
class CEncodeDeviceCombinationModel;
class CEncodeGroupMgrModel;

namespace Ui {
class CImportResource;
}

// The devices with their channels or alarm inputs on the left, the groups on the right, and the way from one to the
// other.
class CImportResource : public QFrame {
    Q_OBJECT

public:
    enum Tab : int { ChannelTab = 0, AlarmInputTab = 1 };

    CImportResource(QWidget* parent, int tab);
    ~CImportResource() override;

    void SelectGroup(sentrel::ID groupId);

private:
    void Connect();
    bool IsChannelTab() const;
    bool ShowsThumbnails() const;
    QModelIndex GetChosenDevice() const; // of the combo box; invalid: all

    void OnTitleTabChanged();
    void OnViewModeChanged();
    void ToggleExpanded();

    bool CheckGroupSelection();
    CElementImport MakeImportAtCurrentRow();
    void ImportElements(const CElementImport& import, const DeviceElementRows& rows);
    DeviceElementRows GetSelectedElements() const;
    void OnBtnImportSelectClicked();
    void OnBtnImportAllClicked();

    void OnDeviceButtonClicked(const QModelIndex& deviceRow, SentrelGUIToolkit::CItemDataRole role);
    void OnDeviceTreeItemRightImport(const QModelIndex& deviceRow);
    void RefreshDevice(const QModelIndex& deviceRow);

    std::unique_ptr<Ui::CImportResource> m_ui;
    CEncodeGroupMgrModel* m_cameraGroups;
    CAlarmInputGroupMgrModel* m_alarmInputGroups;
    CEncodeDeviceCombinationModel* m_channels;
    CDeviceAlarmInputMgrModel* m_alarmInputs;
    bool m_expanded = true;
};
