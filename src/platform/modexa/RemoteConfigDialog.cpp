/*
 * Shows what a device is and lets the operator set its clock or restart it. Opening it makes sure
 * of a login first and then fills the labels, so they show the device as it is after that login.
 * Both buttons lead through one path: check the right, do the work behind a wait dialog, then
 * write a log row and tell of the success, or show the failure. The two changes differ only in the
 * function handed to that path, in their texts, and in the restart's question beforehand.
 */
#include "platform/modexa/RemoteConfigDialog.h"

#include "api/ErrorCode.h"
#include "platform/common/SyncDeviceTime.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/modexa/OperationLog.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"

#include "platform/modexa/Client.h"
#include "ui_RemoteConfigDialog.h"

#include <QToolButton>

namespace Modexa {

using namespace sentrel;

// Device and services are kept as references and must outlive the dialog.
CRemoteConfigDialog::CRemoteConfigDialog(IAbstractDevice& device, const PluginServices& services, QWidget* parent)
    : CBaseDialog(parent, false)
    , m_device(device)
    , m_services(services)
    , m_ui(std::make_unique<Ui::CRemoteConfigDialog>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Remote Configuration"));
    GetCloseBtn()->setVisible(true);
    setMinimumWidth(440);
    AddButton(m_ui->m_pBtnSyncTime);
    AddButton(m_ui->m_pBtnRestart);
    connect(m_ui->m_pBtnSyncTime, &QPushButton::clicked, this, &CRemoteConfigDialog::OnSyncTime);
    connect(m_ui->m_pBtnRestart, &QPushButton::clicked, this, &CRemoteConfigDialog::OnRestart);
}

// Stands here because the header only declares the Ui class, and unique_ptr needs the complete
// type to delete it.
CRemoteConfigDialog::~CRemoteConfigDialog() = default;

int CRemoteConfigDialog::exec()
{
    // A user id of -1 means that there is no login. If the attempt also ends with -1, the caller
    // gets Rejected, the same result as from a dialog that was cancelled.
    if (m_device.GetUserID() == -1
        && CDeviceLoginWaitManager().LoginAndWait(
               m_device.GetID(), m_device.GetDeviceCategory(), parentWidget(), {}, tr("Logging in to the device..."))
            == -1) {
        ShowFailure(tr("The device cannot be configured."));
        return Rejected;
    }
    ShowDevice();
    return CBaseDialog::exec();
}

void CRemoteConfigDialog::ShowDevice()
{
    m_ui->m_pLabelName->setText(QString::fromStdString(m_device.GetName()));
    m_ui->m_pLabelSerial->setText(QString::fromStdString(m_device.GetSN()));
    m_ui->m_pLabelAddress->setText(QString::fromStdString(m_device.GetLoginIP()));
    m_ui->m_pLabelElements->setText(DescribeElements());
}

// Kinds with a count of zero are left out: 4 cameras, no alarm inputs, 1 decode output and no
// subsystems give two lines. Encode and decode subsystems are added into one figure.
QString CRemoteConfigDialog::DescribeElements() const
{
    const std::pair<QString, std::size_t> elements[] = {
        {tr("Cameras: %1"), m_device.GetChannels().size()},
        {tr("Alarm inputs: %1"), m_device.GetAlarmInputs().size()},
        {tr("Decode outputs: %1"), m_device.GetDecodeOutputs().size()},
        {tr("Subsystems: %1"), m_device.GetEncodeSubsystems().size() + m_device.GetDecodeSubsystems().size()},
    };
    QStringList lines;
    for (const auto& [text, count] : elements) {
        if (count)
            lines.append(text.arg(count));
    }
    return lines.isEmpty() ? tr("None") : lines.join(u'\n');
}

void CRemoteConfigDialog::OnSyncTime()
{
    Change(&SyncDeviceTime, tr("Setting the clock..."), tr("The device's clock is set."));
}

// Has the signature that Change expects. The SDK's code is fetched right after the failed call,
// before another call can replace it, and kept as the calling thread's last error.
static bool Restart(int userID)
{
    if (TALV_RebootDVR(userID))
        return true;
    Rivet::Error::SetLastError({ErrorModule::DeviceSDK, static_cast<int>(TALV_GetLastError())});
    return false;
}

void CRemoteConfigDialog::OnRestart()
{
    const QString question = tr("The device will not record or send alarms until it is back. Restart it now?");
    // Anything but 1, such as closing the question, leaves the device alone.
    if (SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Restart Device"), question, this) != 1)
        return;
    // Closes only after success, since the device is then going away. After a failure the dialog
    // stays open for another try.
    if (Change(&Restart, tr("Restarting the device..."), tr("The device is restarting.")))
        accept();
}

bool CRemoteConfigDialog::Change(bool (*change)(int), const QString& waitText, const QString& doneText)
{
    if (!Controller().CheckServerOperRight(Permission::DeviceParameterConfiguration, m_device.GetPID(),
            m_device.GetID(), m_device.GetDeviceCategory(), m_device.GetName(), this, ShowNotice))
        return false; // it ended while the dialog was open
    // Captures the device and the function but not the dialog, so the work on the other thread
    // touches no widget. The login is asked for anew, because the id may have changed since the
    // dialog opened, and with -1 the change is not attempted.
    const auto work = [&device = m_device, change] {
        const int userID = device.WaitForLogin(); // or why the device is lost
        return userID != -1 && change(userID);
    };
    if (!SentrelGUIToolkit::CWaitWatcher::RunAndWait(work, this, waitText)) {
        ShowFailure(tr("The device did not accept the change."));
        return false;
    }
    // Reached only after success, so refused or failed changes leave no row.
    OperationLog::WriteRow(m_services, OperationLogStruct::ServerConfig,
        OperationLog::AboutDevice(m_device.GetName(), m_device.GetDeviceCategory()));
    Notices().ShowSuccess(doneText, this);
    return true;
}

void CRemoteConfigDialog::ShowFailure(const QString& headline)
{
    ShowLastFailure(QString::fromStdString(m_device.GetName()), headline, this);
}

} // namespace Modexa
