/*
 * Runs the options dialog: a list on the left chooses one of five pages, and each page loads,
 * checks and saves its own part of the shared form. List row, stacked page and index in m_pages
 * are the same number. Mouse and keys on the list are intercepted, so that MayLeavePage can ask
 * about unsaved edits before the row changes. Saving goes through the right, the page's Validate
 * and SaveAndPrompt, which turns the result into notices. The dialog also restores the defaults,
 * plays sounds and sends the test mail.
 */
#include "ui/SystemOption/SystemOptionWidget.h"

#include "api/ErrorCode.h"
#include "logical/InitLogical/InitLogical.h"
#include "platform/common/Refuse.h"
#include "platform/media/SoundFile.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/SilentFolder.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/SystemOption/SysOptAlarmSound.h"
#include "ui/SystemOption/SysOptEmailSettings.h"
#include "ui/SystemOption/SysOptFileSettings.h"
#include "ui/SystemOption/SysOptKeyboardJoystick.h"
#include "ui/SystemOption/SysOptSysInfo.h"
#include "ui_SysOptWidget.h"

#include <QMouseEvent>
#include <QToolButton>

using namespace Sentrel;
using namespace SentrelGUIToolkit;
using Modexa::Controller;
using Modexa::Notices;

static constexpr int PageEntryHeight = 40;

CSystemOptionWidget::CSystemOptionWidget(QWidget* parent, int initialPage)
    : CBaseDialog(parent, false)
    , m_ui(std::make_unique<Ui::CSysOptWidget>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->show();
    SetTitle(tr("System Option"));
    AddButton(m_ui->m_pDefaultBtn);
    AddButton(m_ui->m_pSaveBtn);
    setFixedSize(800, 600);
    ShowIntroductions();
    for (int row = General; row <= Email; ++row)
        m_ui->m_pListWidget->item(row)->setSizeHint({0, PageEntryHeight});

    // The order has to match the rows of the list and the stacked pages, since all three share one
    // index. GetEmailPage relies on it for its cast.
    m_pages.push_back(std::make_unique<CSysOptSysInfo>(m_ui.get(), this));
    m_pages.push_back(std::make_unique<CSysOptFileSettings>(m_ui.get(), this));
    m_pages.push_back(std::make_unique<CSysOptKeyboardJoystick>(m_ui.get(), this));
    m_pages.push_back(std::make_unique<CSysOptAlarmSound>(m_ui.get(), this));
    m_pages.push_back(std::make_unique<CSysOptEmailSettings>(m_ui.get(), this));
    ConnectForm();
    // Comes last: the row change runs OnClickSytemOption, which needs both the connections and the
    // pages.
    m_ui->m_pListWidget->setCurrentRow(initialPage);
}

// Defined here, where the form's type is complete, because unique_ptr needs that to delete it.
CSystemOptionWidget::~CSystemOptionWidget() = default;

void CSystemOptionWidget::ConnectForm()
{
    using Self = CSystemOptionWidget;
    connect(m_ui->m_pListWidget, &QListWidget::currentRowChanged, this, &Self::OnClickSytemOption);
    // Keys arrive at the list itself but mouse events at its viewport, so the filter is needed on
    // both.
    m_ui->m_pListWidget->installEventFilter(this);
    m_ui->m_pListWidget->viewport()->installEventFilter(this);
    const std::pair<QAbstractButton*, void (Self::*)()> buttons[] = {
        {m_ui->pBtnMotion, &Self::OnBtnMotionClicked},
        {m_ui->pBtnVideo, &Self::OnBtnVideoClicked},
        {m_ui->pBtnAlarm, &Self::OnBtnAlarmClicked},
        {m_ui->pBtnDevice, &Self::OnBtnDeviceClicked},
        {m_ui->pTestEmailBtn, &Self::OnBtnTestEmailClicked},
        {m_ui->m_pChkAutoSyncTime, &Self::OnChkAutoSyncTime},
        {m_ui->m_pDefaultBtn, &Self::OnDefault},
        {m_ui->m_pSaveBtn, &Self::OnSave},
    };
    // A box that is ticked by code sends no click, so OnChkAutoSyncTime answers the operator
    // alone; the page's Load sets the edit's state itself.
    for (const auto& [button, slot] : buttons)
        connect(button, &QAbstractButton::clicked, this, slot);
}

void CSystemOptionWidget::ShowIntroductions()
{
    const auto show = [](QLabel* label, const QStringList& lines) { label->setText(lines.join(u'\n')); };
    show(m_ui->m_pGeneralInfoLabel,
        {tr("Configure general settings of Sentrel"),
            tr("(Log expired time, display scale, play performance, etc.).")});
    show(m_ui->m_pFileInfoLabel,
        {tr("Configure the saving path for record files, captured images,"), tr("remote configuration files, etc.")});
    show(m_ui->m_pKeyBoardLbl,
        {tr("Configure the control keyboard's COM joystick,"), tr("PC keyboard and USB joystick shortcuts, etc.")});
    show(m_ui->m_pAlarmSoundInfoLabel,
        {tr("Configure alarm sound for motion detection, video abnormal,"), tr("alarm input and device abnormal.")});
    show(m_ui->m_pEmailInfoLabel, {tr("Configure Email sending/receiving parameters.")});
}

// A dialog that is kept may meet another user, and settings that were changed elsewhere.
void CSystemOptionWidget::setVisible(bool visible)
{
    // Runs only when a hidden dialog is about to appear, and before the base class shows it, so
    // old values aren't seen. Showing a visible dialog again keeps the edits.
    if (visible && !isVisible()) {
        ShowRight();
        LoadAllPages();
    }
    CBaseDialog::setVisible(visible);
}

// Asks without a notice, for checks the operator didn't start; RequireRight tells the operator
// when the right is missing.
bool CSystemOptionWidget::CanModify() const
{
    return Controller().CheckOtherOperRight(sentrel::Permission::LocalParametersSettings, nullptr, Modexa::Silent);
}

bool CSystemOptionWidget::RequireRight()
{
    return Controller().CheckOtherOperRight(sentrel::Permission::LocalParametersSettings, this, Modexa::ShowNotice);
}

void CSystemOptionWidget::ShowRight()
{
    // Without the right the pages can still be opened and read, but not saved or reset.
    const bool canModify = RequireRight();
    m_ui->m_pSaveBtn->setEnabled(canModify);
    m_ui->m_pDefaultBtn->setEnabled(canModify);
    for (const auto& page : m_pages)
        page->SetEditable(canModify);
}

void CSystemOptionWidget::LoadPage(int row)
{
    if (!m_pages[row]->Load())
        Notices().ShowFailure(tr("Failed to Load %1.").arg(m_ui->m_pListWidget->item(row)->text()), this);
}

void CSystemOptionWidget::LoadAllPages()
{
    for (int row = 0; row < int(m_pages.size()); ++row)
        LoadPage(row);
}

CBaseSysOpt& CSystemOptionWidget::GetShownPage() const
{
    // Goes by the stacked page, which follows the list through OnClickSytemOption, so it is still
    // the old page while MayLeavePage asks.
    return *m_pages[m_ui->m_pStackedWidget->currentIndex()];
}

CSysOptEmailSettings& CSystemOptionWidget::GetEmailPage() const
{
    return static_cast<CSysOptEmailSettings&>(*m_pages[Email]);
}

void CSystemOptionWidget::OnClickSytemOption(int row)
{
    // The list reports -1 when it has no current row.
    if (row < 0)
        return;
    m_ui->m_pStackedWidget->setCurrentIndex(row);
    // A loaded page is not read again, while the keyboard page never counts as loaded and is
    // refreshed at each visit.
    if (!m_pages[row]->IsLoaded())
        LoadPage(row);
}

void CSystemOptionWidget::OnChkAutoSyncTime()
{
    m_ui->m_pEditSyncTime->setEnabled(m_ui->m_pChkAutoSyncTime->isChecked());
}

bool CSystemOptionWidget::eventFilter(QObject* watched, QEvent* event)
{
    QListWidget& list = *m_ui->m_pListWidget;
    if (watched == &list && event->type() == QEvent::KeyPress)
        return OnListKey(*static_cast<QKeyEvent*>(event));
    if (watched != list.viewport())
        return CBaseDialog::eventFilter(watched, event);
    // Double clicks and moves are swallowed, so a drag can't change the row behind the question.
    // Other events go on to the list.
    if (event->type() != QEvent::MouseButtonPress)
        return event->type() == QEvent::MouseButtonDblClick || event->type() == QEvent::MouseMove;
    // The list never sees the press: after a question its release would not come.
    GoToPage(list.indexAt(static_cast<QMouseEvent*>(event)->position().toPoint()).row());
    return true;
}

// The list would leave a page without the question, also for a typed letter. It gets only the keys that it hands on.
bool CSystemOptionWidget::OnListKey(const QKeyEvent& key)
{
    // Up on the first row asks for row -1 and Down on the last for one past the end. GoToPage
    // finds no entry there and does nothing.
    const int row = m_ui->m_pListWidget->currentRow();
    switch (key.key()) {
    case Qt::Key_Up:
        GoToPage(row - 1);
        return true;
    case Qt::Key_Down:
        GoToPage(row + 1);
        return true;
    default:
        return key.key() != Qt::Key_Tab && key.key() != Qt::Key_Backtab && key.key() != Qt::Key_Escape;
    }
}

void CSystemOptionWidget::GoToPage(int row)
{
    QListWidget& list = *m_ui->m_pListWidget;
    // MayLeavePage stands last because it may ask, save or discard; a click on empty space or on
    // the current row must not trigger that. Setting the row then shows the page through
    // OnClickSytemOption.
    if (list.item(row) && row != list.currentRow() && MayLeavePage(Working))
        list.setCurrentRow(row, QItemSelectionModel::ClearAndSelect);
}

void CSystemOptionWidget::keyPressEvent(QKeyEvent* event)
{
    // The Enter keys stop here, as a dialog would otherwise take them as a press of its default
    // button.
    if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter && event->key() != Qt::Key_Select)
        CBaseDialog::keyPressEvent(event);
}

// Returns whether the shown page may be left. "Yes" saves, and a missing right, a failed check or
// a failed save keeps the operator on the page. Any other answer drops the edits.
bool CSystemOptionWidget::MayLeavePage(Occasion occasion)
{
    CBaseSysOpt& page = GetShownPage();
    if (!CanModify() || !page.IsModified()) // also when the user's account has just gone: the edits go with it
        return true;
    const QString question = tr("Do you want to save the modified system settings?");
    if (CWarningDlg::CheckMessageInfo(tr("Information"), question, this, CWarningDlg::OpensOnYes) == 1)
        return RequireRight() && page.Validate() && SaveAndPrompt(page, occasion);
    // Reading the stored values again is what discards the edits.
    page.Load();
    return true;
}

void CSystemOptionWidget::OnClose()
{
    if (MayLeavePage(Closing))
        CBaseDialog::reject();
}

void CSystemOptionWidget::OnSave()
{
    // Saves without asking whether anything was modified. The result isn't needed, since the page
    // stays open either way.
    if (RequireRight() && GetShownPage().Validate())
        SaveAndPrompt(GetShownPage(), Working);
}

QString CSystemOptionWidget::GetVideoFolderNote()
{
    return tr("From now on video files are saved in the new folder.");
}

bool CSystemOptionWidget::SaveAndPrompt(CBaseSysOpt& page, Occasion occasion)
{
    SysOptSaveResult result;
    page.Save(&result);
    Controller().WriteOtherLog(sentrel::OperationLogStruct::LocalParamConfig);
    if (result.Status == SysOptSaveResult::Failed) {
        Notices().ShowFailure(page.GetErrorText(), this);
        return false;
    }
    // Nothing was saved at the operator's own wish, so there is no notice, and the page may still
    // be left.
    if (result.Status != SysOptSaveResult::Saved)
        return true;

    // The pages set these flags in their Save, so one notice carries the hints for whatever took
    // part in it.
    QStringList notice{tr("Save successful.")};
    if (result.VideoPathChanged)
        notice << GetVideoFolderNote();
    if (result.PlayPerformanceChanged)
        notice << tr("The play performance modified, please replay the videos.");
    if (result.NetworkPerformanceChanged)
        notice << tr("The network performance modified, please re-preview.");
    if (result.HighlightAreaChanged)
        notice << tr("The highlight event area is modified, please replay the video.");
    // When the dialog is closing, success isn't announced; a failure has already returned above.
    if (occasion != Closing)
        Notices().ShowSuccess(notice.join(u'\n'), this);
    if (result.DisplayScaleChanged)
        emit SignalDisplayScaleChanged();
    return true;
}

void CSystemOptionWidget::OnDefault()
{
    if (!RequireRight())
        return;
    sentrel::CSystemManager& stores = CBaseSysOpt::Stores();
    sentrel::CSystemConfig& options = CBaseSysOpt::Options();
    // Copied before the restore, to tell afterwards whether the folder changed.
    const std::string videoFolder = options.GetVideoSavedPath();
    const bool isBegun = options.RestoreDefault();
    // The chain stops at the first failure: if the mail account can't be restored, keyboard and
    // joystick aren't tried. The general options are then already restored, so what follows still
    // has to apply them.
    const bool isWhole = isBegun && stores.GetEmailConfig()->RestoreDefault()
        && stores.GetKeyboardConfig()->RestoreDefault() && stores.GetJoystickConfig()->RestoreDefault();
    if (!isWhole)
        Notices().ShowLastErrorInfo(ReportDatabaseFailure(), {}, tr("Not all defaults were restored."), this);
    if (!isBegun)
        return;

    // From here on the running client is brought in line with the restored options, as the pages
    // do after a save. Loading all pages then replaces whatever was typed in them.
    sentrel::ApplyNetworkPerformance();
    Modexa::StatusMonitor().SetRecordPath(options.GetVideoSavedPath());
    Modexa::StatusMonitor().SetSnapshotPath(options.GetPictureSavedPath());
    CSysOptSysInfo::ApplyTimeSynchronisation(this);
    LoadAllPages();
    if (options.GetVideoSavedPath() != videoFolder)
        CWarningDlg::ShowMessageInfo(tr("Information"), GetVideoFolderNote(), this);
    Controller().WriteOtherLog(sentrel::OperationLogStruct::LocalParamConfig);
}

void CSystemOptionWidget::OnBtnMotionClicked()
{
    TestSound(*m_ui->m_pCmbMotionSound);
}

void CSystemOptionWidget::OnBtnVideoClicked()
{
    TestSound(*m_ui->m_pCmbVideoAbnormalSound);
}

void CSystemOptionWidget::OnBtnAlarmClicked()
{
    TestSound(*m_ui->m_pCmbAlarmInputSound);
}

void CSystemOptionWidget::OnBtnDeviceClicked()
{
    TestSound(*m_ui->m_pCmbDveAbnormalSound);
}

void CSystemOptionWidget::TestSound(const QComboBox& box)
{
    const QString path = GetTargetPathFile(box.currentText());
    // Asked before isFile, which is the first access to the file here. A text that isn't empty is
    // shown as the reason and ends the test.
    if (const QString silence = FindSilentFolder({path}, this); !silence.isEmpty())
        return Notices().ShowFailure(silence, this);
    if (!QFileInfo(path).isFile()) {
        Notices().ShowFailure(tr("Local Parameters Settings") + u' ' + tr("File does not exist."), this);
        return;
    }
    media::PlaySoundFile(path, this, [this](media::SpeakerExit reason) {
        Notices().ShowFailure(
            reason == media::NoSpeaker ? tr("No speaker was found.") : tr("The sound cannot be played."), this);
    });
}

void CSystemOptionWidget::OnBtnTestEmailClicked()
{
    // Sending has its own right, apart from the one for changing settings. The port is checked
    // here because GetDelivery would turn a bad one into 0.
    if (!Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, this, Modexa::ShowNotice)
        || !GetEmailPage().ValidatePort())
        return;
    const Modexa::MailOutcome outcome = SendTestMail();
    const QString failure = Modexa::CMailDelivery::DescribeFailure(outcome.ErrorCode, outcome.Complaints);
    // Code 0 with complaints is still shown as a failure, with the complaints described; success
    // needs both a zero code and no complaints.
    if (outcome.ErrorCode == 0) {
        if (outcome.Complaints.isEmpty())
            Notices().ShowSuccess(tr("Email test send successful."), this);
        else
            Notices().ShowFailure(failure, this);
        return;
    }
    // Tells a mail that couldn't be put together, such as one from a form with too long a text,
    // from one that failed in sending.
    const bool isComposed = outcome.ErrorCode != sentrel::ErrorNo::MailNotComposed;
    sentrel::Refuse(outcome.ErrorCode);
    Notices().ShowLastErrorInfo(
        failure, {}, isComposed ? tr("send email failed.") : tr("construct email failed."), this);
}

Modexa::MailOutcome CSystemOptionWidget::SendTestMail()
{
    // Taken from the form, so settings can be tried before they are saved.
    std::optional<Modexa::CMailDelivery> delivery = GetEmailPage().GetDelivery();
    if (!delivery)
        return {sentrel::ErrorNo::MailNotComposed};
    delivery->NameSenderAfterAccount();
    CEmailEx mail;
    mail.Subject = tr("Email Test");
    mail.Body = tr("Email test send successful.");
    mail.Receivers = delivery->GetUsualReceivers();
    // The lambda holds the delivery and the mail by reference. Both live until this call has
    // returned the outcome.
    return CWaitWatcher::RunAndWait([&] { return delivery->Send(mail); }, this, tr("Sending the test e-mail..."));
}
