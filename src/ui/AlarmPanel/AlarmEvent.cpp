/*
 * Runs the panel that lists alarms and events, docked at a fixed height or stretched in a tab.
 * Both lists share one tree view: each model feeds a proxy, and SelectTab switches the view
 * between the two. New alarm rows update the title bar's text and the blinking icon, and may ask
 * for a preview or an e-mail. The preview is opened and closed through the panel's own signals,
 * and m_preview holds the one that is current. SetState is the common point for changes between
 * collapsed, expanded and maximised.
 */
#include "ui/AlarmPanel/AlarmEvent.h"

#include "api/ItemRole.h"
#include "logical/Alarm/AlarmCenter.h"
#include "logical/Alarm/AlarmLogsSave.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/EmailManager.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Menu.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/WarningDlg.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewController.h"
#include "SentrelPlayWindow/tile/StreamPlayWindowAlarmListener.h"
#include "ui/AlarmPanel/AlarmModel.h"
#include "ui/AlarmPanel/AlarmPreview.h"
#include "ui/AlarmPanel/EventModel.h"
#include "ui/AlarmPanel/ListPlace.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui_AlarmEvent.h"

#include <QResizeEvent>
#include <QShortcut>
#include <QStyle>

using Modexa::Controller;
using SentrelGUIToolkit::CTreeView;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::CWarningDlg;

namespace Sentrel {

namespace {

// How long the mouse must stay away before an expanded panel with auto-hide collapses.
constexpr std::chrono::milliseconds AutoHideDelay(1000);
// Each tick swaps the picture, so a full blink takes twice as long.
constexpr std::chrono::milliseconds BlinkInterval(500);

// Where the title of a column needs more, it gets it. The last column takes the rest.
constexpr int AlarmColumnWidths[] = {56, 140, 170, 126, 200, 60, 60, 60, 110};
// The widths are looked up by column number, so a new column needs its entry at the same position.
static_assert(std::size(AlarmColumnWidths) == CAlarmModel::ColumnCount);
// Added to the width of a title's text to get the narrowest width its column may have.
constexpr int TitleMargins = 26;
// In a narrow window these columns become smaller. In a wide one they grow, the first of them first, until their texts
// are whole.
constexpr int ElasticColumns[] = {CAlarmModel::Detail, CAlarmModel::Source, CAlarmModel::Content};
// The most that one elastic column gains over its starting width, so the first doesn't take all
// the spare room.
constexpr int MostGrowth = 130;
constexpr int EventTimeWidth = 140;

QString PicturePath(const char* name)
{
    return QString(":/Sentrel/Alarm/Images/Alarm/") + name;
}

// The tip tells what the next click does.
void Dress(QAbstractButton* button, const char* picture, const QString& tip)
{
    button->setIcon(SentrelGUIToolkit::GetIcon(PicturePath(picture)));
    button->setToolTip(tip);
    button->setAccessibleName(tip);
}

// The skin tells by its name whether the button's list is shown.
void Rename(QWidget* button, const char* name)
{
    button->setObjectName(name);
    button->style()->unpolish(button);
    button->style()->polish(button);
    button->update();
}

void QueueEmail(const QString& subject, const QString& body, CEmailEx::OperType origin)
{
    CUiSingleton<CEmailManager>::Instance()->CreateEmail(subject, body, {}, CEmailEx::PlainText, origin);
}

} // namespace

CAlarmEvent::CAlarmEvent(QWidget* parent)
    : CBaseFrame({.FrameID = FrameID, .Title = tr("Alarm Event"), .NavigationPicture = "AlarmEvent.png"}, parent)
    , m_ui(std::make_unique<Ui::CAlarmEventClass>())
    , m_alarmModel(new CAlarmModel(this))
    , m_eventModel(new CEventModel(this))
{
    // The order matters: the title bar's setters write to the alarm model and the widgets, and the
    // lists need the proxies that InitModels has connected. Dock comes last and brings buttons,
    // lists and height into the collapsed state.
    m_ui->setupUi(this);
    InitModels();
    InitTitleBar();
    InitLists();
    Dock(false);
}

CAlarmEvent::~CAlarmEvent()
{
    delete m_ui->m_pAlarmView; // before its models, and while a note that is being typed can still be written
}

void CAlarmEvent::InitModels()
{
    // A new row stays on top, however the others are sorted.
    m_alarmProxy.setDynamicSortFilter(false);
    m_alarmProxy.setSourceModel(m_alarmModel);
    m_alarmProxy.setFilterKeyColumn(CAlarmModel::Content);
    // The filter compares the keys from GetFilterKey, not the text that the column shows.
    // UpdateFilter builds its pattern from the same keys.
    m_alarmProxy.setFilterRole(CAlarmModel::FilterKeyRole);
    m_alarmProxy.setSortRole(ItemRole::SortKey);
    m_eventProxy.setDynamicSortFilter(false);
    m_eventProxy.setSourceModel(m_eventModel);

    connect(m_alarmModel, &CAlarmModel::SignalAutoPreview, this, &CAlarmEvent::OnAutoPreview);
    connect(this, &CAlarmEvent::SignalShowAlarmPreview, this, &CAlarmEvent::ShowAlarmPreview);
    connect(this, &CAlarmEvent::SignalCloseAlarmPreview, this, &CAlarmEvent::CloseAlarmPreview);
    SentrelPlayWindow::CStreamPlayWindowAlarmListener::Instance(); // or the first pop-up would not mark its own alarm
    connect(m_alarmModel, &CAlarmModel::SignalAutoEmail, this, &CAlarmEvent::OnAutoEmail);
    // The newest alarm is expected in row 0 of the source model. Its place in the proxy can be
    // another one, or none if the filter holds it back.
    connect(m_alarmModel, &CAlarmModel::rowsInserted, this, [this] {
        ShowNewestEntry(m_alarmProxy.mapFromSource(m_alarmModel->index(0, CAlarmModel::Content)));
        UpdateBlinking();
    });
    connect(m_eventModel, &CEventModel::rowsInserted, this,
        [this] { ShowNewestEntry(m_eventModel->index(0, CEventModel::Description)); });
    connect(this, &CAlarmEvent::SignalShowAlarmVideoOnTvWall, &Controller(),
        &CPublicClientController::SignalShowAlarmVideoOnTvWall);
}

void CAlarmEvent::InitTitleBar()
{
    // The action may be a member function or a lambda. With the panel as context, the connection
    // ends when the panel does.
    const auto onClick = [this](QAbstractButton* button, auto action) {
        connect(button, &QAbstractButton::clicked, this, action);
    };
    onClick(m_ui->m_pClearAlarmBtn, &CAlarmEvent::OnClear);
    onClick(m_ui->m_pAlarmAutoPreviewBtn, [this] { SetAutoPreview(!m_alarmModel->IsAutoPreview()); });
    onClick(m_ui->m_pVoiceBtn, [this] { SetSound(!m_alarmModel->IsSoundEnabled()); });
    onClick(m_ui->m_pLockBtn, [this] { SetAutoHide(!m_isAutoHide); });
    onClick(m_ui->m_pBtnMaxsize, [] { CMainWindowManager::Instance()->ShowPage(FrameID, {}); });
    onClick(m_ui->m_pBtnShowHideContent, [this] { Dock(!IsContentShown()); });

    m_autoHideTimer.setSingleShot(true);
    m_autoHideTimer.callOnTimeout(this, [this] { Dock(false); });
    m_blinkTimer.callOnTimeout(this, [this] { ShowAlarmIcon(!m_isAlarmIconOff); });

    Dress(m_ui->m_pClearAlarmBtn, "ClearList.png", tr("Clear Info"));
    Dress(m_ui->m_pBtnMaxsize, "FullScreen.png", tr("Maximize"));
    // The notice stack is a singleton and may call this after the panel is gone, hence the guarded
    // pointer instead of this. A newer entry in the label stays, because its text differs from the
    // failure.
    CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->OnFailureOver(
        [newest = QPointer<QLabel>(m_ui->m_pInformationLabel)](const QString& failure) {
            if (newest && newest->text() == failure.simplified())
                newest->clear(); // the list keeps it
        });
    // Going through the setters gives the buttons pictures and tips that match the state from the
    // start.
    SetAutoPreview(false);
    SetSound(false);
    SetAutoHide(false);
    ShowAlarmIcon(false);
}

void CAlarmEvent::InitLists()
{
    connect(m_ui->m_pBtnAlarm, &QToolButton::clicked, this, [this] { OnListButtonClicked(true); });
    connect(m_ui->m_pBtnEvents, &QToolButton::clicked, this, [this] { OnListButtonClicked(false); });
    connect(m_ui->m_pAlarmView, &CTreeView::SignalClicked, this, &CAlarmEvent::OnClickAction);
    connect(m_ui->m_pAlarmView, &CTreeView::SignalEditingFinished, this, &CAlarmEvent::OnEditingFinished);
    connect(m_ui->m_pAlarmView, &CTreeView::customContextMenuRequested, this, &CAlarmEvent::ShowMenu);
    connect(&Controller(), &CPublicClientController::SignalSupportDeviceTypeUpdated, this,
        &CAlarmEvent::OnSupportDeviceTypeUpdated);
    const auto onKey = [this](Qt::Key key, void (CAlarmEvent::*slot)()) {
        // The keys work while the view itself has the focus. While a note is being typed the focus
        // is in its editor, so Return doesn't open a picture there.
        new QShortcut(key, m_ui->m_pAlarmView, this, slot, Qt::WidgetShortcut);
    };
    onKey(Qt::Key_F2, &CAlarmEvent::WriteNote);
    onKey(Qt::Key_Return, &CAlarmEvent::OpenPicture);
    onKey(Qt::Key_Enter, &CAlarmEvent::OpenPicture);

    m_filterBoxes = {{m_ui->pMotionChBox, AlarmGroup::Motion}, {m_ui->pVideoChBox, AlarmGroup::VideoAbnormal},
        {m_ui->pInputChBox, AlarmGroup::AlarmInput}, {m_ui->pDeviceChBox, AlarmGroup::DeviceAbnormal}};
    // toggled() hands over the new state, which UpdateFilter takes as showsMore: switching a box
    // on can bring rows back, switching it off can't.
    for (const auto& [box, group] : m_filterBoxes)
        connect(box, &QCheckBox::toggled, this, &CAlarmEvent::UpdateFilter);
    UpdateFilter(true);
    // Must exist before SelectTab, which uses it.
    m_listPlace = new CListPlace(*m_ui->m_pAlarmView);
    m_listPlace->KeepIn(m_alarmProxy);
    m_listPlace->KeepIn(m_eventProxy);
    SelectTab(true);
}

// Docked or in a tab

void CAlarmEvent::SetState(State state)
{
    m_state = state;
    // A collapse that is still pending must not hit the new state. Without this, a panel left by
    // the mouse and maximised within the delay would dock itself again.
    m_autoHideTimer.stop();
    for (QWidget* button : {m_ui->m_pLockBtn, m_ui->m_pBtnMaxsize, m_ui->m_pBtnShowHideContent})
        button->setVisible(state != State::Maximised);
    m_ui->m_pAlarmView->setVisible(state != State::Collapsed);
    m_ui->pFrameDown->setVisible(state != State::Collapsed);
    const QWidget& kept = state == State::Maximised ? *m_ui->pFrameDown : *this; // in a tab is no room above the list
    CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->KeepClear(kept);
}

void CAlarmEvent::Dock(bool expanded)
{
    // Collapsed and expanded differ in the widgets shown and in the fixed height, so both change
    // together here.
    SetState(expanded ? State::Expanded : State::Collapsed);
    setFixedHeight(expanded ? ExpandedHeight : CollapsedHeight);
    Dress(m_ui->m_pBtnShowHideContent, expanded ? "Hide.png" : "Show.png", expanded ? tr("Hide") : tr("Show"));
    emit SignalRaise(expanded);
}

void CAlarmEvent::OnOpen()
{
    SetState(State::Maximised);
    // Dock has fixed the height by setting minimum and maximum alike. Both must be released before
    // the panel can fill a tab.
    setMinimumHeight(0);
    setMaximumHeight(QWIDGETSIZE_MAX);
    // Auto-hide also stays off when the panel returns to the dock, until the operator switches it
    // on again.
    SetAutoHide(false);
    emit SignalShowMaxSize();
}

void CAlarmEvent::OnClose()
{
    emit SignalCloseAlarmFromTab();
    Dock(false);
}

// Also comes when rights have changed. No two sign-ins have the same time.
void CAlarmEvent::OnUserLogin()
{
    const sentrel::CUser* user = SignedInUser();
    // exchange() stores the new time and returns the old one. With 100 stored, a user whose time
    // is 100 ends here; with 250 the sign-in counts as new, and 250 is stored for the next
    // comparison.
    if (!user || std::exchange(m_signInTime, user->GetLastLoginTime()) == user->GetLastLoginTime())
        return;
    m_isMissingRightTold = false;
    m_channelWatch.TellAnew();
    m_lossWatch.TellAnew();
    // The same user signing in again keeps his preview, filter and place in the list. Another one
    // starts afresh.
    if (std::exchange(m_userID, user->GetID()) != user->GetID())
        ClearForOtherUser();
}

void CAlarmEvent::ClearForOtherUser()
{
    CloseAlarmPreview();
    // Goes through the events to find the notices to withdraw. The ending is translated in the
    // context of CLiveViewController, since it has to equal the text that was written there.
    for (int row = 0; row < m_eventModel->rowCount(); ++row) {
        const QString event = m_eventModel->index(row, CEventModel::Description).data().toString();
        if (event.endsWith(CLiveViewController::tr("No preview privilege."))) // was meant for the one before
            CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->Withdraw(event);
    }
    // Boxes that were off emit toggled() and so update the filter; the others do nothing.
    for (const auto& [box, group] : m_filterBoxes)
        box->setChecked(true);
    m_listPlace->Leave();
    // When the dialog in which he has signed in is closed, and with it all windows of the one before.
    QTimer::singleShot(std::chrono::milliseconds(1), this, &CAlarmEvent::ShowAlarmThatGoesOn);
}

bool CAlarmEvent::event(QEvent* event)
{
    // The base class handles the event first, so the notices are arranged after it has reacted.
    const bool isHandled = CBaseFrame::event(event);
    if (event->type() == QEvent::Resize || event->type() == QEvent::Move || event->type() == QEvent::Show)
        CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->Arrange();
    return isHandled;
}

void CAlarmEvent::enterEvent(QEnterEvent* event)
{
    // Coming back within the delay keeps the panel open.
    m_autoHideTimer.stop();
    if (m_isAutoHide && m_state == State::Collapsed)
        Dock(true);
    CBaseFrame::enterEvent(event);
}

void CAlarmEvent::leaveEvent(QEvent* event)
{
    // The timer runs for an expanded panel with auto-hide only. A maximised one has no dock to
    // collapse into.
    if (m_isAutoHide && m_state == State::Expanded)
        m_autoHideTimer.start(AutoHideDelay);
    CBaseFrame::leaveEvent(event);
}

void CAlarmEvent::resizeEvent(QResizeEvent* event)
{
    // A change of height alone leaves the columns as the operator has set them. The list of events
    // has other columns and is left out.
    if (m_isAlarmTab && event->size().width() != event->oldSize().width())
        FitAlarmColumns();
    CBaseFrame::resizeEvent(event);
}

// The title bar

void CAlarmEvent::SetAutoHide(bool on)
{
    m_isAutoHide = on;
    Dress(m_ui->m_pLockBtn, on ? "DingRelease.png" : "Ding.png", on ? tr("Lock") : tr("Auto Hide"));
}

void CAlarmEvent::SetSound(bool on)
{
    m_alarmModel->SetSoundEnabled(on);
    Dress(m_ui->m_pVoiceBtn, on ? "VolumeOpen.png" : "VolumeOff.png", on ? tr("Close Sound") : tr("Open Sound"));
}

void CAlarmEvent::SetAutoPreview(bool on)
{
    m_alarmModel->SetAutoPreview(on);
    if (m_preview && on)
        m_preview->PassOverWaitingAlarms();
    Dress(m_ui->m_pAlarmAutoPreviewBtn, on ? "AlarmImageOn.png" : "AlarmImageOff.png",
        on ? tr("Close AutoPreview") : tr("Open AutoPreview"));
}

// The icon blinks while an alarm is active that the filter lets through.
void CAlarmEvent::UpdateBlinking()
{
    // An active alarm whose group is unchecked doesn't count, so changing the filter can start or
    // stop the blinking.
    const bool blinks = std::ranges::any_of(m_filterBoxes,
        [this](const auto& entry) { return entry.first->isChecked() && m_alarmModel->HasActiveAlarms(entry.second); });
    // Starting a running timer would begin its interval anew. Alarms that follow each other faster
    // than the interval would then keep the icon from ever changing.
    if (blinks == IsBlinking())
        return;
    if (blinks)
        m_blinkTimer.start(BlinkInterval);
    else
        m_blinkTimer.stop();
    // Blinking begins with the dark picture at once, and when it ends the lit one remains.
    ShowAlarmIcon(blinks);
}

void CAlarmEvent::ShowAlarmIcon(bool off)
{
    m_isAlarmIconOff = off;
    m_ui->m_pLabelAlarmIcon->setPixmap(QPixmap(PicturePath(off ? "AlarmOff.png" : "AlarmOn.png")));
}

// A row that is filtered out has no cell.
void CAlarmEvent::ShowNewestEntry(const QModelIndex& cell)
{
    if (cell.isValid())
        m_ui->m_pInformationLabel->setText(cell.data().toString());
}

// The lists

void CAlarmEvent::SelectTab(bool alarms)
{
    m_isAlarmTab = alarms;
    Rename(m_ui->m_pBtnAlarm, alarms ? "m_pBtnAlarm" : "m_pBtnAlarmUnSel");
    Rename(m_ui->m_pBtnEvents, alarms ? "m_pBtnEventsUnSel" : "m_pBtnEvents");

    CTreeView& view = *m_ui->m_pAlarmView;
    view.setModel(alarms ? &m_alarmProxy : &m_eventProxy);
    view.SetEmptyText(alarms ? tr("No alarms") : tr("No events"));
    m_listPlace->Leave();
    // setModel() gives the view a new selection model, so this connection has to be made after
    // each switch.
    connect(view.selectionModel(), &QItemSelectionModel::selectionChanged, this, &CAlarmEvent::MarkSelectedAsSeen);
    if (!alarms) {
        view.setColumnWidth(CEventModel::Time, EventTimeWidth);
        return;
    }
    FitAlarmColumns();
}

void CAlarmEvent::FitAlarmColumns()
{
    CTreeView& view = *m_ui->m_pAlarmView;
    // The wall column is hidden unless decoding or cascaded devices are supported.
    const bool hasWall = Controller().IsSupportDecodeDevice() || Controller().IsSupportCascadeDevice();
    const auto titleWidth = [&](int column) {
        const QString title = m_alarmModel->headerData(column, Qt::Horizontal).toString();
        return view.fontMetrics().horizontalAdvance(title) + TitleMargins;
    };
    // The starting widths add up to 982. If all columns are shown, the titles fit and the scroll
    // bar takes 18, a panel 1182 wide has 200 to spare.
    int spare = width() - view.style()->pixelMetric(QStyle::PM_ScrollBarExtent);
    for (int column = 0; column < CAlarmModel::ColumnCount; ++column) {
        view.setColumnHidden(column, column == CAlarmModel::TvWall && !hasWall);
        const int least = std::max(AlarmColumnWidths[column], titleWidth(column));
        view.setColumnWidth(column, least); // the last one is wider at once
        spare -= view.isColumnHidden(column) ? 0 : least;
    }
    int sharers = int(std::size(ElasticColumns));
    for (const int column : ElasticColumns) {
        const int present = view.columnWidth(column);
        // Room of 200 is handed out in order: 130 to the first column, 70 to the second, nothing
        // to the third. A lack of 90 is split, 30 from each. If the first can give up only 10
        // before its title is cut, the other two give 40 each. The lower bound is never above
        // zero, since each column starts at least as wide as its title, so the bounds are in the
        // order that clamp() needs.
        const int share = std::clamp(spare > 0 ? spare : spare / sharers--, titleWidth(column) - present, MostGrowth);
        view.setColumnWidth(column, present + share);
        spare -= share;
    }
}

void CAlarmEvent::OnListButtonClicked(bool alarms)
{
    if (alarms != m_isAlarmTab)
        SelectTab(alarms);
    // In the dock, a click on either button also expands the panel, even if its list is the one
    // already chosen.
    if (m_state != State::Maximised)
        Dock(true);
}

void CAlarmEvent::OnSupportDeviceTypeUpdated()
{
    // The wall column may have to appear or vanish. For the list of events nothing is due, since
    // SelectTab fits the columns when the alarms return.
    if (m_isAlarmTab)
        FitAlarmColumns();
}

void CAlarmEvent::UpdateFilter(bool showsMore)
{
    QStringList keys{"Filter All Alarm."}; // no row has it; an empty pattern would let all through
    for (const auto& [box, group] : m_filterBoxes) {
        // A box stands for a group, while rows carry the key of their type, so each checked group
        // is spelled out as the keys of its types.
        for (const AlarmTypeInfo& type : GetAlarmTypes()) {
            if (type.Group == group && box->isChecked())
                keys.append(CAlarmModel::GetFilterKey(type.Type));
        }
    }
    // The keys are joined as alternatives, so a row passes if one of them matches. With all boxes
    // off, just the first entry is left and the list is empty.
    m_alarmProxy.setFilterRegularExpression(keys.join(u'|'));
    if (showsMore)
        m_alarmProxy.invalidate(); // sorts the rows that come back in among the others
    // No row has come in, yet the set of groups that may blink has changed.
    UpdateBlinking();
}

void CAlarmEvent::MarkSelectedAsSeen()
{
    QAbstractItemModel& list = *m_ui->m_pAlarmView->model();
    for (const QModelIndex& row : m_ui->m_pAlarmView->selectionModel()->selectedRows()) {
        // The colour is written cell by cell through the proxy into the source model, so a row
        // stays marked when the view switches lists.
        for (int column = 0; column < list.columnCount(); ++column)
            list.setData(row.siblingAtColumn(column), QColor(Qt::black), Qt::ForegroundRole);
    }
}

void CAlarmEvent::OnClickAction(const QModelIndex& index)
{
    // The serial number, camera and type are read from the preview cell, whichever cell was
    // clicked.
    const QModelIndex alarm = index.siblingAtColumn(CAlarmModel::Preview);
    // Clicks in other columns do nothing. The e-mail branch needs the row of the source model,
    // because sorting and filtering give the proxy other row numbers.
    if (index.column() == CAlarmModel::Preview) {
        emit SignalShowAlarmPreview(alarm.data(CAlarmModel::SerialRole).toUInt());
        // The signal has run ShowAlarmPreview before it returns, so a preview opened by this very
        // click is already here.
        if (m_preview)
            m_preview->OnChosen();
    } else if (index.column() == CAlarmModel::SendEmail)
        SendEmail(m_alarmProxy.mapToSource(index).row());
    else if (index.column() == CAlarmModel::TvWall)
        emit SignalShowAlarmVideoOnTvWall(alarm.data(CAlarmModel::LinkedCameraRole).toUInt(),
            sentrel::Alarm::AlarmType(alarm.data(CAlarmModel::AlarmTypeRole).toInt()));
}

// What a key is meant for: it stands in the chosen row, else in the uppermost. The list of events has no such cells.
QModelIndex CAlarmEvent::ChooseCell(int column)
{
    CTreeView& view = *m_ui->m_pAlarmView;
    // indexAt({}) gives the uppermost row in sight, not the first of the list. In an empty list it
    // is invalid, and so is the cell returned, which callers have to check.
    const QModelIndex row = view.selectionModel()->hasSelection() ? view.currentIndex() : view.indexAt({});
    const QModelIndex cell = row.siblingAtColumn(column);
    if (cell.isValid()) {
        view.setCurrentIndex(cell);
        view.scrollTo(cell);
    }
    return cell;
}

// Where no row is chosen, the list may have gone back to its top meanwhile, and the note would stand at another alarm.
void CAlarmEvent::WriteNote()
{
    if (!m_ui->m_pAlarmView->selectionModel()->hasSelection())
        return;
    if (const QModelIndex note = ChooseCell(CAlarmModel::Notation); note.isValid())
        m_ui->m_pAlarmView->edit(note);
}

void CAlarmEvent::OpenPicture()
{
    const QModelIndex picture = ChooseCell(CAlarmModel::Preview);
    // An invalid cell yields an empty value, which counts as false, so an empty list or the list
    // of events ends here.
    if (picture.data(CAlarmModel::CanPreviewRole).toBool())
        OnClickAction(picture);
}

// Asked for by the row that has just come.
void CAlarmEvent::OnAutoPreview()
{
    const unsigned serial = m_alarmModel->index(0, CAlarmModel::Preview).data(CAlarmModel::SerialRole).toUInt();
    // Without a preview one is opened for the new alarm. An open one is told of it instead and
    // comes to the front, rather than being switched by SetCurrentAlarm.
    if (!m_preview)
        return emit SignalShowAlarmPreview(serial);
    m_preview->OnNewAlarm(serial);
    m_preview->ShowInFront();
}

void CAlarmEvent::ShowAlarmThatGoesOn()
{
    // Searches only if auto-preview is on and no preview is open. A serial of 0 means that there
    // is nothing to show.
    const bool isWanted = m_alarmModel->IsAutoPreview() && !m_preview;
    if (const unsigned serial = isWanted ? CAlarmPreview::FindAlarmToWatch(*m_alarmModel) : 0)
        emit SignalShowAlarmPreview(serial);
}

void CAlarmEvent::ShowAlarmPreview(unsigned serial)
{
    if (m_preview) {
        // An open preview is reused, so there is one current window at a time.
        m_preview->SetCurrentAlarm(serial);
    } else {
        m_preview = new CAlarmPreview(serial, m_alarmModel, this);
        connect(m_preview, &QDialog::finished, this, &CAlarmEvent::OnPreviewClosed);
    }
    m_preview->ShowInFront();
}

// By the operator, if it is still the one that is open.
void CAlarmEvent::OnPreviewClosed()
{
    // m_preview has to be empty before the signal below, or ShowAlarmPreview would hand the next
    // alarm to the window that is closing. It is also empty when CloseAlarmPreview has done the
    // closing, and then no successor opens.
    const QPointer closed = std::exchange(m_preview, nullptr); // it is deleted a moment later
    if (!closed || closed->GetSuccessor() == 0)
        return;
    emit SignalShowAlarmPreview(closed->GetSuccessor());
    if (m_preview && closed->WasClosedByKey())
        m_preview->TakeKeyboard(); // or his next key would act on the page behind it
}

void CAlarmEvent::CloseAlarmPreview()
{
    // Emptied before close(), so that OnPreviewClosed finds nothing and doesn't open the next
    // alarm.
    if (const QPointer preview = std::exchange(m_preview, nullptr))
        preview->close();
}

void CAlarmEvent::OnAutoEmail(const QString& subject, const QString& body)
{
    const sentrel::CUser* user = SignedInUser();
    // Checked silently, since this runs for alarms and not at the operator's wish.
    if (Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, this, Modexa::Silent)) {
        QueueEmail(subject, body, CEmailEx::Automatic);
    } else if (user && !Controller().CheckEmailConfigEmpty() && !std::exchange(m_isMissingRightTold, true)) {
        // The flag is exchanged last in the condition, so it is used up only when the notice
        // really appears. Without an e-mail configuration nothing is told and the flag stays as it
        // was. OnUserLogin resets it, which allows one notice for each sign-in.
        const QString text = tr("No alarm sends an e-mail while %1 is signed in: the right \"Send Email\" is missing.");
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text.arg(QString::fromStdString(user->GetName())), nullptr);
    }
}

void CAlarmEvent::SendEmail(int row)
{
    // While a question is open, new alarms move the row.
    const QString subject = m_alarmModel->GetEmailSubject(row);
    const QString body = m_alarmModel->GetEmailBody(row);
    // Unlike the automatic way, a missing right is shown to the operator each time he asks.
    if (!Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, this, Modexa::ShowNotice))
        return;
    if (Controller().CheckEmailConfigEmpty()) {
        if (CWarningDlg::CheckMessageInfo(
                tr("Information"), tr("Do you want to configure email?"), this, CWarningDlg::OpensOnYes)
            != 1)
            return;
        Controller().ShowEMailConfigWindow();
    }
    QueueEmail(subject, body, CEmailEx::Manual);
}

void CAlarmEvent::OnEditingFinished(const QModelIndex& index)
{
    const QModelIndex alarm = index.siblingAtColumn(CAlarmModel::Preview);
    const auto number = [&](int role) { return alarm.data(role).toInt(); };
    // The log has no row numbers of this list, so the entry is named by its alarm type, time,
    // device and object. The text comes from the edited cell, the rest from the preview cell of
    // the same row.
    Rivet::The<sentrel::CLocalDataManager>().GetLocalLog()->UpdateComment(index.data().toString().toStdString(),
        number(CAlarmModel::AlarmTypeRole), alarm.data(CAlarmModel::AlarmTimeRole).toLongLong(),
        number(CAlarmModel::DeviceIdRole), number(CAlarmModel::DeviceCategoryRole),
        sentrel::CAlarmLogsSave::GetElementType(number(CAlarmModel::ObjectTypeRole)),
        number(CAlarmModel::ObjectIdRole));
}

void CAlarmEvent::OnClear()
{
    // Counts the rows of the model, not those in sight. Alarms that the filter hides are cleared
    // too, and the question comes even if the list looks empty.
    const int rows = m_isAlarmTab ? m_alarmModel->rowCount() : m_eventModel->rowCount();
    const QString question = m_isAlarmTab ? tr("Are you sure you want to clear alarm information?")
                                          : tr("Are you sure you want to clear event information?");
    if (rows == 0 || CWarningDlg::CheckMessageInfo(tr("Information"), question, this) != 1)
        return;
    if (m_isAlarmTab) {
        // The preview works on the alarm model, so it is closed before the rows vanish.
        emit SignalCloseAlarmPreview();
        m_alarmModel->ClearAlarms();
        // The alarm centre keeps alarms of its own, which have to go together with the rows.
        Rivet::The<sentrel::CAlarmCenter>().ClearAlarms();
        // Insertions update the blinking by themselves, but removals don't.
        UpdateBlinking();
    } else {
        m_eventModel->setRowCount(0);
    }
    m_ui->m_pInformationLabel->clear();
}

void CAlarmEvent::ShowMenu()
{
    SentrelGUIToolkit::CMenu menu(this);
    const QAction* clear = menu.addAction(tr("Clear"));
    // A menu that is closed without a choice returns null, which never equals the entry.
    if (menu.exec(QCursor::pos()) == clear)
        OnClear();
}

} // namespace Sentrel
