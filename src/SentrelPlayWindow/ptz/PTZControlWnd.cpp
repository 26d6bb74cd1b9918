/*
 * Shows the PTZ panel of one camera and turns buttons, arrow keys and calls into commands.
 * SetCamera hands the camera to the command helper; AskCamera then has its abilities read in the
 * question lane and fills the tabs. Moves last from press to release and go through
 * ContinuousControl. Light, wiper and auto pan go through Toggle, and their buttons are set from
 * the remembered state of the head, not from the click. Lost focus, hiding, an inactive or blocked
 * window and a change of user all lead to StopMoves, so that no move outlasts the panel's
 * attention.
 */
#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

#include "CapabilitySet/EventAbility.h"
#include "platform/modexa/UserChanges.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/SecondClick.h"
#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"
#include "SentrelPlayWindow/ptz/PTZControlWndRegistry.h"
#include "SentrelPlayWindow/ptz/PTZPatrolTab.h"
#include "SentrelPlayWindow/ptz/PTZPatternTab.h"
#include "SentrelPlayWindow/ptz/PTZPresetTab.h"
#include "ui_PTZControlWnd.h"

#include <QKeyEvent>

namespace {

using Panel = CPTZControlWnd;
using Form = Ui::CPTZControlClass;

struct ContinuousControlRow {
    Panel::PtzControlType type;
    unsigned command;
    // A pointer to a member and not to a button, so that one constant table serves the form of
    // each panel.
    QPushButton* Form::* button;
    // 0 stands for no key.
    int key = 0;
};

constexpr ContinuousControlRow ContinuousControls[] = {
    {Panel::Up, TALV_PTZ_UP, &Form::m_pBtnUp, Qt::Key_Up},
    {Panel::Down, TALV_PTZ_DOWN, &Form::m_pBtnDown, Qt::Key_Down},
    {Panel::Left, TALV_PTZ_LEFT, &Form::m_pBtnLeft, Qt::Key_Left},
    {Panel::Right, TALV_PTZ_RIGHT, &Form::m_pBtnRight, Qt::Key_Right},
    {Panel::UpLeft, TALV_PTZ_UP_LEFT, &Form::m_pBtnLeftUp},
    {Panel::UpRight, TALV_PTZ_UP_RIGHT, &Form::m_pBtnRightUp},
    {Panel::DownLeft, TALV_PTZ_DOWN_LEFT, &Form::m_pBtnLeftDown},
    {Panel::DownRight, TALV_PTZ_DOWN_RIGHT, &Form::m_pBtnRightDown},
    {Panel::ZoomIn, TALV_PTZ_ZOOM_IN, &Form::m_pBtnFocusDistanceAdd},
    {Panel::ZoomOut, TALV_PTZ_ZOOM_OUT, &Form::m_pBtnFocusDistanceSub},
    {Panel::FocusNear, TALV_PTZ_FOCUS_NEAR, &Form::m_pBtnFocusPointAdd},
    {Panel::FocusFar, TALV_PTZ_FOCUS_FAR, &Form::m_pBtnFocusPointSub},
    {Panel::IrisOpen, TALV_PTZ_IRIS_OPEN, &Form::m_pBtnApertureAdd},
    {Panel::IrisClose, TALV_PTZ_IRIS_CLOSE, &Form::m_pBtnApertureSub},
};

// Looks a value up in the given column and returns the first row that has it, or null. The row
// lies in the constant table, so the pointer stays valid.
template <class T> const ContinuousControlRow* FindControl(T ContinuousControlRow::* column, T value)
{
    const auto* row = std::ranges::find(ContinuousControls, value, column);
    return row == std::end(ContinuousControls) ? nullptr : row;
}

QIcon Picture(const char* name)
{
    return SentrelGUIToolkit::GetIcon(QString(":/Sentrel/PTZ/Images/Public/Component/PTZ/") + name);
}

} // namespace

// A camera that doesn't say what it can do gets the lists that most have.
struct CPTZControlWnd::Abilities {
    CapabilitySet::PTZAbility ptz;
    QStringList presetNames;
    bool tracksByHand = false;
};

CPTZControlWnd::CPTZControlWnd(QWidget* parent, bool fishEye)
    : QFrame(parent)
    , m_ui(std::make_unique<Form>())
    , m_commandHelper(std::make_unique<CPTZCommandHelper>(parent))
    , m_isFishEye(fishEye)
{
    m_ui->setupUi(this);
    m_ui->m_pBtnLight->SetIcons(Picture("LightOff.png"), Picture("LightOn.png"));
    m_ui->m_pBtnWiper->SetIcons(Picture("WiperLeft.png"), Picture("WiperRight.png"));
    for (QPushButton* button : findChildren<QPushButton*>()) {
        // In a dialog, Return would otherwise click an auto-default button.
        button->setAutoDefault(false);
        button->setProperty(SentrelGUIToolkit::QuickClicksProperty, true);
        button->setFocusPolicy(Qt::TabFocus); // a click gives the arrow keys to the panel
    }
    if (m_isFishEye) {
        for (QWidget* widget : std::initializer_list<QWidget*>{m_ui->m_pBtnFocusPointAdd, m_ui->m_pBtnApertureSub_4,
                 m_ui->m_pBtnFocusPointSub, m_ui->m_pBtnApertureAdd, m_ui->m_pBtnApertureSub_3, m_ui->m_pBtnApertureSub,
                 m_ui->frame_2})
            widget->hide();
    }
    // The tabs come after the loop above, so it leaves their buttons as they are.
    BuildTabs();
    ConnectButtons();

    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, &Panel::StopMoves);
    // The slot toggles. ClosePtz therefore emits the signal only while 3D positioning is on; at
    // another time it would switch it on.
    connect(this, &Panel::SignalPTZWndClosed, this, &Panel::OnClickBtn3D);
}

// The children outlive the members that their signals would reach.
CPTZControlWnd::~CPTZControlWnd()
{
    CPTZControlWndRegistry::Instance().Unregister(this);
    for (QObject* child : findChildren<QObject*>())
        child->disconnect(this);
}

void CPTZControlWnd::BuildTabs()
{
    m_presetTab = new CPTZPresetTab(*m_commandHelper, *this);
    m_patternTab = new CPTZPatternTab(*m_commandHelper, *this);
    // Needs the preset tab, which has to be built before it.
    m_patrolTab = new CPTZPatrolTab(*m_commandHelper, *this, *m_presetTab, m_isFishEye);
    QTabWidget* tabs = m_ui->m_pTabWidget;
    tabs->addTab(m_presetTab, tr("Preset"));
    // Hidden and not left out, because ShowAbilities and OnCameraWndNotify use the pattern tab in
    // every panel.
    if (m_isFishEye)
        m_patternTab->hide();
    else
        tabs->addTab(m_patternTab, tr("Pattern"));
    tabs->addTab(m_patrolTab, tr("Patrol"));

    connect(tabs, &QTabWidget::currentChanged, this, [this, tabs] {
        // Catches up with preset names that changed while another tab was in front.
        if (tabs->currentWidget() == m_patrolTab)
            m_patrolTab->RefreshPatrolTable();
    });
}

// A button is also released when the pointer leaves it, and when it loses the keyboard or is disabled.
void CPTZControlWnd::ConnectButtons()
{
    for (const ContinuousControlRow& row : ContinuousControls) {
        const QPushButton* button = (*m_ui).*row.button;
        // The row may be captured by reference because the table is static. Press and release send
        // the same command, first as a start and then as a stop.
        connect(
            button, &QPushButton::pressed, this, [this, &row] { ContinuousControl(row.command, false, GetSpeed()); });
        connect(
            button, &QPushButton::released, this, [this, &row] { ContinuousControl(row.command, true, GetSpeed()); });
    }
    const auto onClick = [this](const QPushButton* button, auto action) {
        connect(button, &QPushButton::clicked, this, [this, action] {
            std::invoke(action, this);
            OnUpdateBtnsState(); // the click has toggled the button; only the camera's answer may
        });
    };
    onClick(m_ui->m_pBtnMiddle, &Panel::OnAutoTurn);
    onClick(m_ui->m_pBtnLight, &Panel::OnClickBtnLight);
    onClick(m_ui->m_pBtnWiper, &Panel::OnClickBtnWiper);
    onClick(m_ui->m_pBtn3D, &Panel::OnClickBtn3D);
    onClick(m_ui->m_pBtnManualTrack, &Panel::OnClickManualTrack);
    connect(m_ui->m_pBtnKeyFocus, &QPushButton::clicked, this,
        [this] { m_commandHelper->Send(&CPTZErrand::FocusOnePush); });
    connect(
        m_ui->m_pBtnResetPos, &QPushButton::clicked, this, [this] { m_commandHelper->Send(&CPTZErrand::ResetLens); });
}

// The camera

bool CPTZControlWnd::SetCamera(sentrel::ICamera* camera)
{
    const bool isValid = CPTZCommandHelper::IsValidCamera(camera);
    // The same camera is taken again only if it had no user id when it was last asked and has one
    // now. For example, it was asked at -1 and now has 0: the first answer held only defaults, so
    // the question is repeated.
    if (isValid && camera == GetCamera() && !(m_wasCameraAway && camera->GetUserID() >= 0))
        return true;
    // A valid camera does not enable the controls here; that is left to the callers of
    // SetControlEnabled.
    if (!isValid)
        SetControlEnabled(false);
    CloseDialogs();
    m_ui->m_pTabWidget->setCurrentWidget(m_presetTab);
    m_commandHelper->SetCamera(camera);
    CPTZControlWndRegistry::Instance().Register(this);
    // A panel that was hidden on purpose asks at its next Show event. Qt also reports a widget as
    // hidden that just hasn't been shown yet; the second attribute tells the two apart, and such a
    // panel asks at once. Without a camera there is nothing to put off, and AskCamera runs to
    // reset the tabs.
    m_isQuestionDue = isValid && isHidden() && testAttribute(Qt::WA_WState_ExplicitShowHide);
    if (!m_isQuestionDue)
        AskCamera();
    return true;
}

void CPTZControlWnd::AskCamera()
{
    const sentrel::ICamera* camera = GetCamera();
    // The defaults go in first, so that nothing of the previous camera stays in view while the
    // answer is on its way.
    ShowAbilities({});
    OnUpdateBtnsState();
    // Locked until the abilities are in. Without a camera no answer will come, so the tabs are
    // enabled at once.
    m_ui->m_pTabWidget->setEnabled(!camera);
    if (!camera)
        return;
    // Remembered for SetCamera, which asks again once the camera has a user id.
    m_wasCameraAway = camera->GetUserID() < 0;
    // Capturing this is sound because Ask drops the answer when the helper's queue is gone, and
    // the helper goes with the panel.
    m_commandHelper->Ask(CPTZCommandQueue::Questions, &ReadAbilities, [this](const Abilities& abilities) {
        ShowAbilities(abilities);
        m_ui->m_pTabWidget->setEnabled(true);
    });
    SetManualTrackState(false);
    emit SignalOpenManualTrack(false);
}

sentrel::ICamera* CPTZControlWnd::GetCamera() const
{
    return m_commandHelper->GetCamera();
}

void CPTZControlWnd::ClosePtz()
{
    // Has to come before the camera is taken away, since OnClickBtn3D does nothing without one and
    // the mode would stay on.
    if (m_is3DPositionOn)
        emit SignalPTZWndClosed();
    SetCamera(nullptr);
}

// Runs as a job of the camera's queue and not in the GUI thread, so it touches no widget and
// returns all it has read by value.
CPTZControlWnd::Abilities CPTZControlWnd::ReadAbilities(CPTZErrand& errand)
{
    const int userId = errand.GetCamera().GetUserID(), channel = errand.GetCamera().GetChannelNo();
    Abilities abilities;
    // Without a user id there is nobody to ask as, and the defaults go back.
    if (userId < 0)
        return abilities;
    unsigned error = 0;
    CapabilitySet::PTZAbility::GetPTZAbility(abilities.ptz, error, userId, channel);
    // Uses the preset ability that was read just before, so the order matters.
    abilities.presetNames = CPTZPresetTab::ReadDeviceNames(errand, abilities.ptz.Preset);
    CapabilitySet::EventAbility events;
    CapabilitySet::EventAbility::GetEventAbility(events, error, userId, unsigned(channel));
    abilities.tracksByHand = events.valid && events.Track.ManualTrace.enabled;
    return abilities;
}

void CPTZControlWnd::ShowAbilities(const Abilities& abilities)
{
    m_presetTab->FillPresetTable(abilities.ptz.Preset, abilities.presetNames);
    m_patternTab->UpdatePatternCapability(abilities.ptz.Pattern);
    m_patrolTab->FillPatrolRoutes(abilities.ptz.Patrol);
    // The picture blinks unless "false" is the only option. An empty list, as in the defaults, or
    // one with "true" in it lets it blink.
    m_ui->m_pBtnWiper->SetBlinking(abilities.ptz.WiperStatus.options != std::vector<std::string>{"false"});
    // SetBlinking alone doesn't touch a running timer; this notice calls SetOn, which applies it.
    OnCameraWndNotify(WiperChanged, 0);
    m_ui->m_pBtnManualTrack->setVisible(abilities.tracksByHand);
}

// What is asked in them is meant for the camera, and under the right, with which they were opened.
void CPTZControlWnd::CloseDialogs()
{
    // Takes direct children only; a dialog that belongs to a tab or to another dialog is left to
    // its owner.
    for (QDialog* dialog : findChildren<QDialog*>(Qt::FindDirectChildrenOnly))
        dialog->reject();
}

// The controls

void CPTZControlWnd::SetControlEnabled(bool enabled)
{
    if (!enabled) {
        CloseDialogs();
        m_ui->m_pTabWidget->setCurrentWidget(m_presetTab);
    }
    // Read before setEnabled changes it. The attribute tells whether the frame itself was
    // disabled, while isEnabled would also be false because of a disabled parent.
    const bool wasEnabled = !m_ui->m_pContentFrame->testAttribute(Qt::WA_ForceDisabled);
    m_ui->m_pContentFrame->setEnabled(enabled);
    // Enabling what is already enabled leaves a running move alone; the other three cases stop it.
    if (!enabled || !wasEnabled) // a camera that comes back may have missed its stop
        StopMoves();
}

bool CPTZControlWnd::IsControlEnabled() const
{
    return m_ui->m_pContentFrame->isEnabled();
}

void CPTZControlWnd::Set3DPositionState(bool on)
{
    m_is3DPositionOn = on;
    m_ui->m_pBtn3D->setChecked(on);
}

void CPTZControlWnd::SetManualTrackState(bool on)
{
    m_isManualTrackOn = on;
    m_ui->m_pBtnManualTrack->setChecked(on);
}

void CPTZControlWnd::Set3DButtonVisible(bool visible)
{
    m_ui->m_pBtn3D->setVisible(visible);
}

void CPTZControlWnd::StepSpeed(bool up)
{
    // The slider keeps the value within its range, so a step up at the top changes nothing.
    m_ui->m_pSliderSpeed->setValue(GetSpeed() + (up ? 1 : -1));
}

int CPTZControlWnd::GetSpeed() const
{
    return m_ui->m_pSliderSpeed->value();
}

void CPTZControlWnd::OnUpdateBtnsState()
{
    // These four ignore the value, hence the 0. PresetNameChanged is left out because it needs the
    // number of a preset.
    for (const CameraNotice notice : {AutoPanChanged, PatternChanged, LightChanged, WiperChanged})
        OnCameraWndNotify(notice, 0);
    // Setting the modes to what they already are looks idle, but it puts back the check mark that
    // the click has toggled.
    Set3DPositionState(m_is3DPositionOn);
    SetManualTrackState(m_isManualTrackOn);
}

void CPTZControlWnd::OnCameraWndNotify(CameraNotice notice, int value)
{
    const CPTZHeadState state = m_commandHelper->GetState();
    switch (notice) {
    case AutoPanChanged:
        // setChecked emits no clicked signal, so showing a state sends no command.
        return m_ui->m_pBtnMiddle->setChecked(state.IsAutoPanOn());
    case PatternChanged:
        return m_patternTab->UpdatePatternButtons();
    case LightChanged:
        return m_ui->m_pBtnLight->SetOn(state.IsLightOn());
    case WiperChanged:
        return m_ui->m_pBtnWiper->SetOn(state.IsWiperOn());
    case PresetNameChanged:
        // Here the value is the number of the preset. The patrol table is refreshed only when it
        // is in front; otherwise that happens when its tab is chosen.
        m_presetTab->ShowLocalName(value);
        if (m_ui->m_pTabWidget->currentWidget() == m_patrolTab)
            m_patrolTab->RefreshPatrolTable();
        return;
    }
}

// Commands

bool CPTZControlWnd::IsContinuous(PtzControlType type)
{
    return FindControl(&ContinuousControlRow::type, type) != nullptr;
}

bool CPTZControlWnd::DoPtzControl(PtzControlType type, bool stop, int value, int speed)
{
    // A speed of 0 or less means the slider's. With the slider at 4, a call with 0 moves at 4 and
    // a call with 7 moves at 7.
    if (const ContinuousControlRow* row = FindControl(&ContinuousControlRow::type, type))
        return ContinuousControl(row->command, stop, speed > 0 ? speed : GetSpeed());
    // The types from here on act like a click, so stop and speed play no part, and light, wiper
    // and auto pan switch to the opposite of their remembered state.
    switch (type) {
    case Light:
        return OnClickBtnLight();
    case Wiper:
        return OnClickBtnWiper();
    case AutoPan:
        return OnAutoTurn();
    case Preset:
        return m_presetTab->GotoPreset(value);
    case Patrol:
        return m_patrolTab->RunRoute(value);
    case Pattern:
        return m_patternTab->RunPattern();
    case SelectedPattern:
        return m_patternTab->RunSelectedPattern();
    default:
        return false;
    }
}

bool CPTZControlWnd::Position3D(int x1, int y1, int x2, int y2)
{
    // Forgotten at once, whereas ContinuousControl waits until the camera has taken the command.
    m_commandHelper->GetState().ResetRunningStates();
    const TALV_POINT_FRAME box{x1, y1, x2, y2, 0};
    return SelZoomIn(&box);
}

bool CPTZControlWnd::SelZoomIn(const TALV_POINT_FRAME* box)
{
    // The box is copied, because the job may run after the caller's own has gone.
    return m_commandHelper->Send([box = *box](CPTZErrand& errand) { return errand.SelZoomIn(box); });
}

bool CPTZControlWnd::ManualTrack(float x, float y)
{
    return m_commandHelper->Send([x, y](CPTZErrand& errand) { return errand.ManualTrack(x, y); });
}

// Until the camera has answered, a second click asks for the same as the first.
bool CPTZControlWnd::Toggle(unsigned command, bool isOn, void (CPTZHeadState::*remember)(bool) const)
{
    // The present state serves as the stop flag. With the light on, isOn is true, a stop is sent,
    // and once the camera has taken it the state is remembered as off. If it refuses, the state
    // stays as it was.
    return m_commandHelper->Control(
        command, isOn, GetSpeed(), [isOn, remember](const CPTZHeadState& state) { (state.*remember)(!isOn); });
}

bool CPTZControlWnd::OnAutoTurn()
{
    return Toggle(TALV_PTZ_AUTO_PAN, m_commandHelper->GetState().IsAutoPanOn(), &CPTZHeadState::SetAutoPanOn);
}

bool CPTZControlWnd::OnClickBtnLight()
{
    return Toggle(TALV_PTZ_LIGHT, m_commandHelper->GetState().IsLightOn(), &CPTZHeadState::SetLightOn);
}

bool CPTZControlWnd::OnClickBtnWiper()
{
    return Toggle(TALV_PTZ_WIPER, m_commandHelper->GetState().IsWiperOn(), &CPTZHeadState::SetWiperOn);
}

void CPTZControlWnd::OnClickBtn3D()
{
    if (!GetCamera())
        return;
    Set3DPositionState(!m_is3DPositionOn);
    emit SignalOpen3DPos(bool(m_is3DPositionOn));
}

void CPTZControlWnd::OnClickManualTrack()
{
    if (!GetCamera())
        return;
    SetManualTrackState(!m_isManualTrackOn);
    emit SignalOpenManualTrack(bool(m_isManualTrackOn));
}

// Moves by hand, and their ends

bool CPTZControlWnd::ContinuousControl(unsigned command, bool stop, int speed)
{
    if (!stop)
        WatchWindow();
    // Releasing zoom therefore leaves an auto pan marked as running, while releasing Up clears the
    // mark as soon as the camera has taken the stop. A start clears it for each kind of move.
    if (stop && command < TALV_PTZ_UP) // of the lens; the stop of a direction halts the head, whatever moves it
        return m_commandHelper->Control(command, stop, speed);
    return m_commandHelper->Control(command, stop, speed, &CPTZHeadState::ResetRunningStates);
}

void CPTZControlWnd::StopMoves()
{
    m_commandHelper->StopMoves();
}

// A hidden panel hears nothing of its window otherwise.
void CPTZControlWnd::WatchWindow()
{
    // Repeated at each start of a move, because the panel may stand in another window by now. The
    // old filter is removed so that only the present window can stop the moves.
    if (m_watchedWindow)
        m_watchedWindow->removeEventFilter(this);
    m_watchedWindow = window();
    m_watchedWindow->installEventFilter(this);
}

bool CPTZControlWnd::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    // The release of a button or key may not arrive after these events, and the move would go on.
    // The event is only watched and still goes its usual way.
    if (type == QEvent::WindowDeactivate || type == QEvent::WindowBlocked || type == QEvent::Hide)
        StopMoves();
    return QFrame::eventFilter(watched, event);
}

bool CPTZControlWnd::event(QEvent* event)
{
    // Once the focus has gone, the release of an arrow key goes to another widget, so the move has
    // to end here.
    if (event->type() == QEvent::FocusOut || event->type() == QEvent::Hide)
        StopMoves();
    else if (event->type() == QEvent::Show && std::exchange(m_isQuestionDue, false))
        AskCamera();
    return QFrame::event(event);
}

void CPTZControlWnd::keyPressEvent(QKeyEvent* event)
{
    if (!MoveByKey(*event, false))
        QFrame::keyPressEvent(event);
}

void CPTZControlWnd::keyReleaseEvent(QKeyEvent* event)
{
    if (!MoveByKey(*event, true))
        QFrame::keyReleaseEvent(event);
}

// Keys that the slider and the tables pass on are not meant for the camera.
bool CPTZControlWnd::MoveByKey(const QKeyEvent& event, bool stop)
{
    // Key 0 must not be looked up: it would match UpLeft, the first row without a key, and move
    // the head.
    const ContinuousControlRow* row = event.key() != 0 ? FindControl(&ContinuousControlRow::key, event.key()) : nullptr;
    if (!row || !hasFocus() || !IsControlEnabled())
        return false;
    // While a key is held, Qt may send repeated presses and releases. Skipping them leaves one
    // start and one stop for the whole time it is held, and they still count as handled, so the
    // base class doesn't get them.
    if (!event.isAutoRepeat())
        ContinuousControl(row->command, stop, GetSpeed());
    return true;
}
