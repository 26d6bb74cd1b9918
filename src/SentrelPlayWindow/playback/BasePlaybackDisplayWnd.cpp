/*
 * Carries out the entries of the playback menu on the camera controller, the overlays and several
 * dialogs. A triggered entry arrives in OnBasePlaybackDisplayMenu, which looks up the current
 * controller and passes the work to it or to a helper here. Menu and controller may be set in
 * either order, as each setter introduces the other. Dialog results return through signals to the
 * OnSet and OnAdd slots; the convert settings wait in m_convert for the next start, and the VCA
 * settings in m_vca for GetVCATimeCfg.
 */
#include "SentrelPlayWindow/playback/BasePlaybackDisplayWnd.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Modal.h"
#include "platform/toolkit/TagEditDialog.h"
#include "SentrelPlayWindow/common/SnapshotSharing.h"
#include "SentrelPlayWindow/playback/controller/BaseCameraWithSearchController.h"
#include "SentrelPlayWindow/playback/dialogs/ConvertPlaybackCfgWidget.h"
#include "SentrelPlayWindow/playback/dialogs/EditTagFileModel.h"
#include "SentrelPlayWindow/playback/dialogs/PlaybackEditTag.h"
#include "SentrelPlayWindow/playback/dialogs/VCATimeCfgWidget.h"

#include <limits>

namespace SentrelPlayWindow {

using SentrelGUIToolkit::CTagEditDialog;
using SentrelGUIToolkit::RunAndDelete;
using Self = CBasePlaybackDisplayWnd;

CBasePlaybackDisplayWnd::CBasePlaybackDisplayWnd(CPlaybackMenuManager* menu, QWidget* parent)
    : CBasePlayDisplayWnd(parent)
{
    // Named through the class, so the call does not depend on virtual dispatch during
    // construction.
    Self::SetPlaybackMenu(menu);
    SetDigitalZoomDelegate(new CDigitalZoomDelegate(this));
}

CBasePlaybackDisplayWnd::CBasePlaybackDisplayWnd(QWidget* parent)
    : CBasePlaybackDisplayWnd(nullptr, parent)
{
}

void CBasePlaybackDisplayWnd::SetPlaybackMenu(CPlaybackMenuManager* menu)
{
    // A null menu leaves the current one in place; the constructor without a menu relies on this.
    if (!menu)
        return;
    // Without this an earlier menu would still trigger entries here, and setting the same menu
    // twice would run each entry twice.
    if (m_playbackMenu)
        m_playbackMenu->disconnect(this);
    SetMenu(menu);
    m_playbackMenu = menu;
    connect(menu, &CPlaybackMenuManager::SignalPlaybackMenuTriggered, this, &Self::OnBasePlaybackDisplayMenu);
    if (CBaseCameraPlaybackController* controller = GetCameraController())
        controller->SetPlaybackMenu(menu);
}

void CBasePlaybackDisplayWnd::SetController(CBasePlaybackController* controller)
{
    // Done while GetController still returns the old one; otherwise its stop signal could close
    // the overlays of its successor.
    if (GetController())
        GetController()->disconnect(this);
    CBasePlayDisplayWnd::SetController(controller);
    // The cast is made on the new controller. One of another kind is stored but gets no window,
    // menu or connections.
    CBaseCameraPlaybackController* camera = GetCameraController();
    if (!camera)
        return;
    camera->SetDisplayWnd(this);
    camera->SetPlaybackMenu(m_playbackMenu);
    // Another file starts with the whole picture, and the end of playback closes both overlays.
    connect(camera, &CBaseCameraPlaybackController::SignalSwitchFile, this, &Self::OnResetDigitalZoomState);
    connect(camera, &CBaseCameraPlaybackController::SignalPlaybackStopped, this, &Self::OnCloseDigitalZoom);
    connect(camera, &CBaseCameraPlaybackController::SignalPlaybackStopped, this, &Self::OnCloseSmart);
}

CBaseCameraPlaybackController* CBasePlaybackDisplayWnd::GetCameraController() const
{
    return qobject_cast<CBaseCameraPlaybackController*>(GetController());
}

CSearchPlaybackLabelFileController* CBasePlaybackDisplayWnd::GetLabelController() const
{
    // Null unless the controller can search, which is how the tag methods find out whether tags
    // are possible.
    const auto* controller = qobject_cast<CBaseCameraWithSearchController*>(GetController());
    return controller ? controller->GetSearchLabelController() : nullptr;
}

void CBasePlaybackDisplayWnd::paintEvent(QPaintEvent* event)
{
    if (CBaseCameraPlaybackController* controller = GetCameraController(); controller && controller->IsPlaying())
        controller->RefreshPlay();
    CBasePlayDisplayWnd::paintEvent(event);
}

void CBasePlaybackDisplayWnd::OnBasePlaybackDisplayMenu(const PlaybackMenuParam& param)
{
    namespace Entry = PlaybackMenu;
    // Looked up for each entry, since the controller may have been replaced or destroyed since the
    // menu was built.
    CBaseCameraPlaybackController* controller = GetCameraController();
    if (!controller)
        return;
    // clang-format off
    switch (param.ActionID) {
    case Entry::ReversePlay:
    case Entry::SequencePlay:
    case Entry::StartConvertPlay: Play(*controller, param.ActionID); break;
    case Entry::Pause: controller->Pause(!controller->IsPause()); break;
    case Entry::Stop: controller->StopPlayback(); break;
    case Entry::Fast: controller->Fast(); break;
    case Entry::Slow: controller->Slow(); break;
    case Entry::SingleFrame: controller->Frame(); break;
    case Entry::DigitalZoom: IsDigitalZoomOpen() ? CloseDigitalZoom() : OpenDigitalZoom(); break;
    case Entry::QuickAddTag: AddTag(controller->GetOSDTime(), {}); break;
    case Entry::CustomAddTag: AddCustomTag(*controller); break;
    case Entry::EditTag: EditTags(); break;
    case Entry::ConfigConvertPlay: ConfigureConvertPlayback(); break;
    case Entry::SmartDrawArea: StartSmartAreaDrawing(CSmartDelegate::MotionArea); break;
    case Entry::PlaneDrawArea: StartSmartAreaDrawing(CSmartDelegate::LineCrossing); break;
    case Entry::IntrusionDrawArea: StartSmartAreaDrawing(CSmartDelegate::IntrusionRegion); break;
    case Entry::SmartAllArea: SelectSmartFullScreen(); break;
    case Entry::SmartDeleteArea:
    case Entry::PlaneDeleteArea:
    // One call serves all three, because the delegate clears according to its mode.
    case Entry::IntrusionDeleteArea: ClearSmartDrawing(); break;
    case Entry::PlaneConfiguration:
    case Entry::IntrusionConfiguration: ConfigureVCA(); break;
    case Entry::PrecisePosition: controller->SetPlaybackTime(param.Time.toSecsSinceEpoch()); break;
    case Entry::Snapshot: controller->Snapshot(); break;
    case Entry::PrintSnapshot: PrintSnapshot(*controller); break;
    case Entry::EmailSnapshot: EmailSnapshot(*controller); break;
    // Recording toggles; the cast to void gives both branches the same type.
    case Entry::Record: controller->IsClips() ? controller->StopClips() : void(controller->StartClips()); break;
    case Entry::Sound: controller->IsOpenSound() ? controller->CloseSound() : void(controller->OpenSound()); break;
    }
    // clang-format on
}

// In its own mode an entry resumes, or returns to normal speed; from another it changes over at the picture on screen.
void CBasePlaybackDisplayWnd::Play(CBaseCameraPlaybackController& controller, int entry)
{
    const bool reverse = entry == PlaybackMenu::ReversePlay, convert = entry == PlaybackMenu::StartConvertPlay;
    const bool inOwnMode = reverse ? controller.IsReversePlayback()
        : convert                  ? controller.IsConvertPlayback()
                                   : controller.IsSequencePlayback();
    if (inOwnMode) {
        // Pressing the entry of the running mode ends a pause first; a second press then sets
        // normal speed.
        controller.IsPause() ? controller.Pause(false) : controller.Normal();
        return;
    }
    std::int64_t time = controller.GetOSDTime();
    // No time on screen: reverse play begins at the latest possible time, the other modes at the
    // earliest. Otherwise the change is made in place, so reverse play chosen at time 1000 starts
    // from 1000.
    if (time == -1)
        time = reverse ? std::numeric_limits<std::int64_t>::max() : 0;
    if (reverse)
        controller.StartReversePlayback(time);
    else if (convert)
        controller.StartConvertPlayback(m_convert.resolution, m_convert.bitRate, m_convert.frameRate, time);
    else
        controller.StartSequencePlayback(time);
}

void CBasePlaybackDisplayWnd::AddTag(time_t time, const QString& name)
{
    // Without a label controller the tag is dropped silently. The stream handle comes from the
    // camera controller, which is taken to exist whenever labels do.
    if (CSearchPlaybackLabelFileController* labels = GetLabelController())
        labels->InsertLabelFile(time, GetCameraController()->GetStreamHandle(), name.toStdString());
}

void CBasePlaybackDisplayWnd::AddCustomTag(CBaseCameraPlaybackController& controller)
{
    if (!controller.IsPlaying() || !GetLabelController() || controller.GetOSDTime() == -1)
        return;
    // Playback is held so that the picture and its time stand still while the operator types; the
    // earlier state is remembered for afterwards.
    const bool wasPaused = controller.IsPause();
    controller.Pause(true);
    auto* dialog = new CTagEditDialog(this);
    dialog->SetTitle(tr("Add Custom Tag"));
    // The time travels through the dialog as text, and OnAddCustomTag reads it back with the same
    // format, so the two must agree.
    dialog->SetTagTime(QDateTime::fromSecsSinceEpoch(controller.GetOSDTime()).toString(TagTimeFormat));
    connect(dialog, &CTagEditDialog::SignalSaveInput, this, &Self::OnAddCustomTag);
    // The controller may be destroyed while the dialog is open, and a plain reference would not
    // show that.
    const QPointer guard = &controller;
    RunAndDelete(dialog);
    // A pause that was there before the dialog remains, and playback that has stopped meanwhile is
    // left alone.
    if (guard && controller.IsPlaying())
        controller.Pause(wasPaused);
}

void CBasePlaybackDisplayWnd::OnAddCustomTag(const QString& time, const QString& name)
{
    AddTag(QDateTime::fromString(time, TagTimeFormat).toSecsSinceEpoch(), name);
}

void CBasePlaybackDisplayWnd::EditTags()
{
    // Built on first use and only shown again later, so the connections below are made once per
    // dialog.
    if (!m_editTagDialog && GetLabelController()) {
        auto* dialog = new CPlaybackEditTag(GetLabelController(), this);
        m_editTagDialog = dialog;
        connect(dialog, &CPlaybackEditTag::SignalSetPlaybackTime, this, &Self::OnSetPlaybackTime);
        // The dialog follows its menu entry: once that is disabled, the dialog must not stay open.
        if (const QAction* entry = m_playbackMenu ? m_playbackMenu->FindAction(PlaybackMenu::EditTag) : nullptr)
            connect(entry, &QAction::changed, this, &Self::OnEditTagActionChanged);
    }
    if (m_editTagDialog)
        m_editTagDialog->show();
}

void CBasePlaybackDisplayWnd::OnEditTagActionChanged()
{
    // The changed signal reports every alteration of the entry, so its enabled state has to be
    // checked. Enabling it again does not bring the dialog back.
    if (m_editTagDialog && m_playbackMenu && !m_playbackMenu->IsActionEnabled(PlaybackMenu::EditTag))
        m_editTagDialog->hide();
}

void CBasePlaybackDisplayWnd::OnSetPlaybackTime(time_t time)
{
    // Times picked in the tag dialog reach only a controller with search.
    if (auto* controller = qobject_cast<CBaseCameraWithSearchController*>(GetController()))
        controller->SetPlaybackTime(time);
}

void CBasePlaybackDisplayWnd::ConfigureConvertPlayback()
{
    auto* dialog = new CConvertPlaybackCfgWidget(this, m_convert.resolution, m_convert.bitRate, m_convert.frameRate);
    // Connected before the dialog runs, since the values arrive while it is open. The dialog
    // starts from the current settings, and accepting new ones does not touch a conversion already
    // playing.
    connect(dialog, &CConvertPlaybackCfgWidget::SignalConvertPlaybackCfg, this, &Self::OnSetConvertPlaybackCfg);
    RunAndDelete(dialog);
}

void CBasePlaybackDisplayWnd::OnSetConvertPlaybackCfg(int resolution, int bitRate, int frameRate)
{
    m_convert = {resolution, bitRate, frameRate};
}

void CBasePlaybackDisplayWnd::ConfigureVCA()
{
    auto* dialog = new CVCATimeCfgWidget(
        this, m_vca.preTime, m_vca.postTime, m_vca.nonRelatedSpeed, m_vca.relatedSpeed, m_vca.skip);
    connect(dialog, &CVCATimeCfgWidget::SignalSetVCATimeCfg, this, &Self::OnSetVCATimeCfg);
    RunAndDelete(dialog);
}

void CBasePlaybackDisplayWnd::OnSetVCATimeCfg(
    int preTime, int postTime, int nonRelatedSpeed, int relatedSpeed, bool skip)
{
    // Stored only; nothing is sent to the controller here.
    m_vca = {preTime, postTime, nonRelatedSpeed, relatedSpeed, skip};
}

void CBasePlaybackDisplayWnd::GetVCATimeCfg(
    int& preTime, int& postTime, int& nonRelatedSpeed, int& relatedSpeed, bool& skip) const
{
    preTime = m_vca.preTime;
    postTime = m_vca.postTime;
    nonRelatedSpeed = m_vca.nonRelatedSpeed;
    relatedSpeed = m_vca.relatedSpeed;
    skip = m_vca.skip;
}

void CBasePlaybackDisplayWnd::PrintSnapshot(CBaseCameraPlaybackController& controller)
{
    const QPointer alive(&controller);
    // The pointer is tested after Snapshot, in case the controller ends during that call; the
    // order of the operands matters.
    if (controller.Snapshot() && alive)
        CSnapshotSharing::Print(controller.GetCameraStruct(), controller.GetLastSnapshotPath(), this);
}

void CBasePlaybackDisplayWnd::EmailSnapshot(CBaseCameraPlaybackController& controller)
{
    const QPointer alive(&controller);
    // Checked before the permission, so nobody is asked or notified when there is nothing to send.
    if (!controller.IsPlaying() || !controller.GetCamera())
        return;
    // The right comes before the snapshot, so that no picture is taken without it. The camera is
    // asked for again at the end, because it may have gone since the first check and its name is
    // needed below.
    if (Modexa::Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, window(), Modexa::ShowNotice)
        && controller.Snapshot() && alive && controller.GetCamera()) {
        CSnapshotSharing::Email(controller.GetCamera()->GetName(), controller.GetLastSnapshotPath(),
            CSnapshotSharing::FirstLine::CreateTime, this);
    }
}

} // namespace SentrelPlayWindow
