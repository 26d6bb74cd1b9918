#pragma once

#include "ui/Base/BaseFrame.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/EventManagement/EventTypes.h"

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
    void OnUserLogin() override;
    bool IsBusy() override; // with edits that the operator wants to save, but that the form refuses
    void StopBusyWork() override;
    QString GetBusyDescription() override;

    void HideTabBar();
    void ShowTabBar();
    int GetCurrentTabIndex() const;
    void SetCurrentTabIndex(int index);

    // The shown event has not yet caught up with its tree.
    bool IsChoicePending() const
    {
        const Tab& tab = m_tabs[m_shownTab];
        return tab.isChoicePending || (tab.isOutdated && isVisible());
    }

protected:
    void showEvent(QShowEvent* event) override;

private:
    struct Tab {
        EventFrame frame{};
        QStackedWidget* events = nullptr; // those that have been chosen so far
        bool isChoicePending = false;
        bool isOutdated = false; // the item may have been changed since it was read
        bool hasNews = false; // a name has changed, or a device has come or gone

        CBaseEventConfig* GetShown() const; // null until the tab is first chosen
        void ShowCurrentRow();
        void ReturnToShownRow();
    };

    void SetUpTabs();
    void SetUpTab(EventTab which, const EventFrame& frame, QStackedWidget* events);
    void ShowEventConfig(const EventType& type);
    QList<CBaseEventConfig*> GetEventConfigs() const;
    bool AskToSave();
    void FollowTrees();
    void ReadAgainSoon(Tab& tab);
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
