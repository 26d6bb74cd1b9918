#pragma once

#include "ui/Base/BaseFrame.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/EventManagement/EventTypes.h"

#include <QPersistentModelIndex>
#include <QTimer>

#include <array>
#include <memory>

class QStackedWidget;

namespace Ui {
class CEventManagement;
}

namespace Sentrel {

// The page on which the operator sets what raises an alarm and what follows from it. It edits nothing itself: it hands
// trees and buttons to the event that each tab shows, and has that one ask before its edits are left.
class CEventManagement : public CBaseFrame {
    Q_OBJECT

public:
    explicit CEventManagement(QWidget* parent = nullptr);
    ~CEventManagement() override;

    static PageIdentity GetIdentity();
    void OnOpen() override;
    void OnClose() override;
    void OnUserLogin() override;
    bool IsBusy() override;

    void HideTabBar();
    void ShowTabBar();
    int GetCurrentTabIndex() const;
    void SetCurrentTabIndex(int index);

    // The shown event has not yet caught up with its tree.
    bool IsChoicePending() const { return m_tabs[m_shownTab].isChoicePending; }

protected:
    void showEvent(QShowEvent* event) override;

private:
    struct Tab {
        EventFrame frame{};
        QStackedWidget* events = nullptr; // those that have been chosen so far
        QPersistentModelIndex shownRow;
        bool isChoicePending = false;

        CBaseEventConfig* GetShown() const; // null until the tab is first chosen
        void ShowCurrentRow();
    };

    void SetUpTabs();
    void SetUpTab(EventTab which, const EventFrame& frame, QStackedWidget* events);
    void ShowEventConfig(const EventType& type);
    QList<CBaseEventConfig*> GetEventConfigs() const;
    void AskToSave();
    void FollowTrees();
    void ShowTabIcons();
    void UpdateWarningOnMonitorRows();

    void OnCurrentTabChanged(int index);
    void OnCameraEventTypeChanged(int index);
    void OnSupportDeviceTypeUpdated();

    const std::unique_ptr<Ui::CEventManagement> m_ui;
    std::array<Tab, 3> m_tabs;
    int m_shownTab = 0;
    QTimer m_follow;
};

} // namespace Sentrel
