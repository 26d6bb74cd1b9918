#include "SentrelPlayWindow/playback/PlaybackMenuManager.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Action.h"
#include "platform/toolkit/Icons.h"
#include "SentrelPlayWindow/playback/PrecisePositionMenuWidget.h"

#include <QActionGroup>

using SentrelGUIToolkit::GetIcon;

namespace SentrelPlayWindow {

using namespace PlaybackMenu;

namespace {

enum Trait { Enabled = 1, Hidden = 2, Checkable = 4, Checked = 8, EndsGroup = 16 };
constexpr int TopLevel = 0;

QString IconPath(const QString& icon)
{
    return icon.startsWith(':') ? icon : ":/Sentrel/Toolbar/Images/Public/Control/Toolbar/" + icon;
}

} // namespace

struct CPlaybackMenuManager::Entry {
    Id id;
    int under;
    QString text;
    QString icon;
    int traits = 0;
};

CPlaybackMenuManager::CPlaybackMenuManager(QWidget* parent)
    : CBasePlayWndMenu(parent)
{
    qRegisterMetaType<PlaybackMenuParam>();
    connect(this, &QMenu::triggered, this, &CPlaybackMenuManager::OnActionTriggered);
}

void CPlaybackMenuManager::InitMenu(const QList<int>& ids)
{
    // Entries with two states get text and icon at the end.
    const Entry entries[] = {
        {ReversePlay, TopLevel, tr("Reverse Play"), "ReversePlaySmall.png"},
        {Pause, TopLevel, tr("Pause"), "PauseSmall.png", Hidden},
        {SequencePlay, TopLevel, tr("Sequence Play"), "PlaySmall.png"},
        {Stop, TopLevel, tr("Stop"), "StopSmall.png"},
        {Fast, TopLevel, tr("Fast"), "PlayFast.png"},
        {Slow, TopLevel, tr("Slow"), "PlaySlow.png"},
        {SingleFrame, TopLevel, tr("Play Single Frame"), "ForwardPlay.png"},
        {DigitalZoom, TopLevel, {}, "EZoom.png", EndsGroup},
        {TagControl, TopLevel, tr("Tag Control"), "ShowTagToolBar.png", EndsGroup},
        {QuickAddTag, TagControl, tr("Quick Add Tag"), "QuickAddTag.png"},
        {CustomAddTag, TagControl, tr("Custom Add Tag"), "CustomAddTag.png"},
        {EditTag, TagControl, tr("Edit Tag"), "See.png"},
        {ConvertPlay, TopLevel, tr("Convert Play"), "ConvertPlay.png", EndsGroup},
        {ConfigConvertPlay, ConvertPlay, tr("Config Convert Play"), "StreamConfigure.png", Enabled},
        {StartConvertPlay, ConvertPlay, tr("Start Convert Play"), "PlaySmall.png", Enabled},
        {SmartSearch, TopLevel, tr("Smart Search"), "SwitchDynamicAnalysis.png"},
        {SmartDrawArea, SmartSearch, tr("Draw Area"), "DynamicPainter.png"},
        {SmartAllArea, SmartSearch, tr("All Area"), "DynamicFullScreen.png"},
        {SmartDeleteArea, SmartSearch, tr("Delete Area"), "CloseDynamicAnalysis.png", EndsGroup},
        {Sensitivity1, SmartSearch, tr("Sensitivity") + " 1", {}, Checkable | Checked},
        {Sensitivity2, SmartSearch, tr("Sensitivity") + " 2", {}, Checkable},
        {Sensitivity3, SmartSearch, tr("Sensitivity") + " 3", {}, Checkable},
        {SmartStartSearch, SmartSearch, tr("Search"), "DynamicAnalysis.png"},
        {PreviousEvent, SmartSearch, tr("Previous Event"), "DynamicPre.png"},
        {NextEvent, SmartSearch, tr("Next Event"), "DynamicNext.png"},
        {VirtualPlane, TopLevel, tr("Traversing Virtual Plane"), "SwitchTraversePlane.png"},
        {PlaneConfiguration, VirtualPlane, tr("Configuration"), "StreamConfigure.png"},
        {PlaneDrawArea, VirtualPlane, tr("Draw Area"), "DynamicPainter.png"},
        {PlaneDeleteArea, VirtualPlane, tr("Delete Area"), "CloseDynamicAnalysis.png"},
        {PlaneDisplayArea, VirtualPlane, tr("Display Area"), {}, Checkable | Checked | EndsGroup},
        {PlaneSearch, VirtualPlane, tr("Search"), "DynamicAnalysis.png"},
        {Intrusion, TopLevel, tr("Intrusion Detection"), "SwitchIntrusionDetect.png", EndsGroup},
        {IntrusionConfiguration, Intrusion, tr("Configuration"), "StreamConfigure.png"},
        {IntrusionDrawArea, Intrusion, tr("Draw Area"), "DynamicPainter.png"},
        {IntrusionDeleteArea, Intrusion, tr("Delete Area"), "CloseDynamicAnalysis.png"},
        {IntrusionDisplayArea, Intrusion, tr("Display Area"), {}, Checkable | Checked | EndsGroup},
        {IntrusionSearch, Intrusion, tr("Search"), "DynamicAnalysis.png"},
        {PrecisePosition, TopLevel, tr("Precise Position"), "PrecisePosition.png"},
        {Snapshot, TopLevel, tr("Snapshot"), "SnapshotSmall.png"},
        {PrintSnapshot, TopLevel, tr("Print Snapshot"), "Print.png"},
        {EmailSnapshot, TopLevel, tr("Email Snapshot"), "MailSend.png"},
        {Record, TopLevel, {}, {}},
        {Download, TopLevel, tr("Download"), "DownLoad.png"},
        {Sound, TopLevel, {}, {}},
        {SwitchChannel, TopLevel, tr("Switch Channel"), "SwitchChannel.png", EndsGroup},
        {FishEye, TopLevel, tr("FishEye Expansion"), ":/Sentrel/Icon/Images/Public/Icon/FishEyeExpansion.png",
            EndsGroup},
        {Preview, TopLevel, tr("Preview"), "Switch.png", Enabled},
    };
    auto* sensitivities = new QActionGroup(this);
    for (const Entry& entry : entries) {
        QMenu* menu = entry.under == TopLevel ? this : GetSubMenu(entry.under);
        if (menu && (menu != this || ids.contains(entry.id)))
            menu->addAction(MakeAction(entry, *sensitivities));
        if (entry.traits & EndsGroup)
            AddSeparatorIfNeeded(menu);
    }
    SetDigitalZoomState(false);
    SetRecordState(false);
    SetSoundState(false);
}

// Made at the first call; null when the entry was not built.
QMenu* CPlaybackMenuManager::GetSubMenu(int id)
{
    QAction* action = FindAction(id);
    if (action && !action->menu())
        action->setMenu(new CMenu(this));
    return action ? action->menu() : nullptr;
}

QAction* CPlaybackMenuManager::MakeAction(const Entry& entry, QActionGroup& sensitivities)
{
    const QIcon icon = entry.icon.isEmpty() ? QIcon() : GetIcon(IconPath(entry.icon));
    auto* action = new SentrelGUIToolkit::CAction(icon, entry.text, this);
    action->SetData(int(entry.id), ItemRole::Value);
    if (entry.id >= Sensitivity1 && entry.id <= Sensitivity3)
        sensitivities.addAction(action);
    if (entry.id == PrecisePosition) {
        auto* picker = new CPrecisePositionMenuWidget(this);
        connect(picker, &CPrecisePositionMenuWidget::SignalDateChanged, this, &CPlaybackMenuManager::OnPrecisePosition);
        action->setMenu(picker);
    }
    action->setCheckable(entry.traits & Checkable);
    action->setChecked(entry.traits & Checked);
    action->setEnabled(entry.traits & Enabled);
    action->setVisible(!(entry.traits & Hidden));
    return action;
}

void CPlaybackMenuManager::ShowState(int id, const QString& text, const QString& icon)
{
    QAction* action = FindAction(id);
    if (!action)
        return;
    action->setText(text);
    action->setToolTip(text);
    if (!icon.isEmpty())
        action->setIcon(GetIcon(IconPath(icon)));
}

void CPlaybackMenuManager::SetDigitalZoomState(bool open)
{
    ShowState(DigitalZoom, open ? tr("Close Digital Zoom") : tr("Open Digital Zoom"));
}

void CPlaybackMenuManager::SetRecordState(bool recording)
{
    if (recording)
        ShowState(Record, tr("Stop Recording"), "Recording.png");
    else
        ShowState(Record, tr("Start Recording"), "Record.png");
}

void CPlaybackMenuManager::SetSoundState(bool open)
{
    if (open)
        ShowState(Sound, tr("Close Sound"), ":/Sentrel/Volume/Images/Public/Control/Volume/OpenSound.png");
    else
        ShowState(Sound, tr("Open Sound"), ":/Sentrel/Volume/Images/Public/Control/Volume/CloseSound.png");
}

void CPlaybackMenuManager::SetExtraAction(QAction* action)
{
    if (m_extraAction)
        removeAction(m_extraAction);
    m_extraAction = action;
    AddSeparatorIfNeeded(this);
    if (action)
        addAction(action);
}

bool CPlaybackMenuManager::IsChecked(int id) const
{
    const QAction* action = FindAction(id);
    return action && action->isChecked();
}

bool CPlaybackMenuManager::IsVirtualPlaneAreaDisplayed() const
{
    return IsChecked(PlaneDisplayArea);
}

bool CPlaybackMenuManager::IsIntrusionAreaDisplayed() const
{
    return IsChecked(IntrusionDisplayArea);
}

void CPlaybackMenuManager::OnPopupMenu()
{
    ExecMenu(QCursor::pos());
}

void CPlaybackMenuManager::OnActionTriggered(QAction* action)
{
    if (const QVariant id = IdOf(action); id.isValid() && !action->menu())
        emit SignalPlaybackMenuTriggered({id.toInt(), {}});
}

void CPlaybackMenuManager::OnPrecisePosition(const QDateTime& time)
{
    GetSubMenu(PrecisePosition)->hide();
    hide();
    emit SignalPlaybackMenuTriggered({PrecisePosition, time});
}

} // namespace SentrelPlayWindow
