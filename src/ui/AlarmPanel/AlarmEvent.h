#pragma once

#include "api/Alarm.h"
#include "platform/toolkit/MutilColumnFilterProxyModel.h"
#include "ui/AlarmPanel/AlarmChannelWatch.h"
#include "ui/AlarmPanel/AlarmTypes.h"
#include "ui/AlarmPanel/LossWatch.h"
#include "ui/Base/BaseFrame.h"

#include <QPointer>
#include <QSortFilterProxyModel>
#include <QTimer>

#include <memory>

class CAlarmModel;
class CAlarmPreview;
class CEventModel;
class QCheckBox;

namespace Ui {
class CAlarmEventClass;
}

namespace Sentrel {

class CListPlace;

// The alarm panel with its two lists, of alarms and of events. It is docked at the bottom of the main window, collapsed
// to its title bar or expanded, or it stands in a tab like any page.
class CAlarmEvent : public CBaseFrame {
    Q_OBJECT

public:
    static constexpr const char* FrameID = "AlarmEvent";
    static constexpr int CollapsedHeight = 35;
    static constexpr int ExpandedHeight = 215;

    explicit CAlarmEvent(QWidget* parent);
    ~CAlarmEvent() override;

    void OnOpen() override;
    void OnClose() override;
    void OnUserLogin() override;

    bool IsContentShown() const { return m_state == State::Expanded; }
    bool IsBlinking() const { return m_blinkTimer.isActive(); }
    CAlarmModel* GetAlarmModel() const { return m_alarmModel; }

signals:
    void SignalRaise(bool expanded);
    void SignalShowMaxSize(); // it has gone into a tab
    void SignalCloseAlarmFromTab(); // and wants to be docked again
    void SignalShowAlarmVideoOnTvWall(sentrel::ID cameraID, sentrel::Alarm::AlarmType type);

    // For the pop-up with the linked camera: show the alarm with this CAlarmModel::SerialRole; the list is cleared.
    void SignalShowAlarmPreview(unsigned serial);
    void SignalCloseAlarmPreview();

protected:
    bool event(QEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    enum class State { Collapsed, Expanded, Maximised };

    void InitModels();
    void InitTitleBar();
    void InitLists();

    void ClearForOtherUser();
    void SetState(State state);
    void Dock(bool expanded);
    void SetAutoHide(bool on);
    void SetSound(bool on);
    void SetAutoPreview(bool on);
    void UpdateBlinking();
    void ShowAlarmIcon(bool off);
    void ShowNewestEntry(const QModelIndex& cell);

    void SelectTab(bool alarms);
    void FitAlarmColumns();
    void OnListButtonClicked(bool alarms);
    void OnSupportDeviceTypeUpdated();
    void UpdateFilter(bool showsMore);
    void MarkSelectedAsSeen();
    void OnClickAction(const QModelIndex& index);
    QModelIndex ChooseCell(int column);
    void WriteNote();
    void OpenPicture();
    void OnAutoPreview();
    void ShowAlarmThatGoesOn();
    void ShowAlarmPreview(unsigned serial);
    void OnPreviewClosed();
    void CloseAlarmPreview();
    void OnAutoEmail(const QString& subject, const QString& body);
    void SendEmail(int row);
    void OnEditingFinished(const QModelIndex& index);
    void OnClear();
    void ShowMenu();

    const std::unique_ptr<Ui::CAlarmEventClass> m_ui;
    CAlarmModel* const m_alarmModel;
    CEventModel* const m_eventModel;
    CAlarmChannelWatch m_channelWatch;
    CLossWatch m_lossWatch{this};
    QPointer<CAlarmPreview> m_preview; // while it is open
    SentrelGUIToolkit::CMutilColumnFilterProxyModel m_alarmProxy;
    QSortFilterProxyModel m_eventProxy;
    CListPlace* m_listPlace = nullptr; // the view's
    std::vector<std::pair<QCheckBox*, AlarmGroup>> m_filterBoxes;
    QTimer m_autoHideTimer;
    QTimer m_blinkTimer;
    std::int64_t m_signInTime = -1;
    sentrel::ID m_userID;
    bool m_isMissingRightTold = false;
    State m_state = State::Collapsed;
    bool m_isAlarmTab = true;
    bool m_isAutoHide = false;
    bool m_isAlarmIconOff = false;
};

} // namespace Sentrel
