#include "ui/MainWindow/Title/SystemMenu.h"

#include "controller/DBOperation/DBExportImpl.h"
#include "controller/DBOperation/DBImportImpl.h"
#include "logical/Alarm/BroadcastCtrl.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QDir>
#include <QFileDialog>

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

QIcon Picture(const QString& name)
{
    return GetIcon(":/Sentrel/Menu/Images/System/Menu/" + name);
}

} // namespace

CSystemMenu::CSystemMenu(QAction* first, QWidget* parent)
    : CMenu(tr("&System"), parent)
{
    addAction(first);
    addAction(Picture("SwitchUser.png"), tr("Switch User"), this, &CSystemMenu::OnSwitchUser);
    addSeparator();
    addAction(Picture("ImportSql.png"), tr("Import Client Config File"), this, &CSystemMenu::OnImportConfigFile);
    addAction(Picture("ExportSql.png"), tr("Export Client Config File"), this, &CSystemMenu::OnExportConfigFile);
}

bool CSystemMenu::StopTalks(const QString& title, QWidget* parent)
{
    auto& broadcast = Rivet::The<sentrel::CBroadcastCtrl>();
    if (!Modexa::Controller().IsVoiceTalk() && !broadcast.IsBroadcasting())
        return true;
    const QString question = tr("Some device is proceeding broadcast or voice talk, Stop it now?");
    if (CWarningDlg::CheckMessageInfo(title, question, parent) != 1)
        return false;
    broadcast.StopBroadcast();
    Modexa::Controller().StopVoiceTalk();
    return true;
}

void CSystemMenu::OnSwitchUser()
{
    if (StopTalks(tr("Switch User"), GetParentWindow(this)))
        CUserLoginDialog(CUserLoginDialog::SwitchUser, GetParentWindow(this)).exec();
}

// The right is asked again when the file is chosen: a peer may have taken it meanwhile.
void CSystemMenu::OnImportConfigFile()
{
    const QString refusal = tr("No import Configuration File privilege.");
    if (!CheckRight(refusal))
        return;
    const QString path = QFileDialog::getOpenFileName(
        GetParentWindow(this), tr("Please Select A Database File"), ".", tr("Database Files") + "(*.zip *.db *.mdb)");
    if (path.isEmpty() || !CheckRight(refusal))
        return;
    Modexa::CDBImportOperation operation(new sentrel::CDBImportImpl);
    operation.SetImportedFile(path);
    if (RunAndWait(operation))
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            tr("Import databases successful. Please restart the software. Changes made until then will be lost."),
            parentWidget(), NoticeKind::Success);
    else
        Modexa::Notices().ShowFailure(operation.GetLastErrorMsg(), parentWidget());
}

void CSystemMenu::OnExportConfigFile()
{
    const QString refusal = tr("No Export Configuration File privilege.");
    if (!CheckRight(refusal))
        return;
    QString path = QFileDialog::getSaveFileName(
        GetParentWindow(this), tr("Export Database File"), ".", tr("Config Files") + "(*.zip)");
    if (path.isEmpty())
        return;
    if (!path.endsWith(".zip")) {
        path += ".zip"; // the dialog has asked about the name without it
        if (QFile::exists(path) && !MayReplace(path))
            return;
    }
    if (!CheckRight(refusal))
        return;
    Modexa::CDBExportOperation operation(new sentrel::CDBExportImpl);
    operation.SetExportedFile(path);
    if (RunAndWait(operation))
        Modexa::Notices().ShowSuccess(tr("Export databases successful."), parentWidget());
    else
        Modexa::Notices().ShowFailure(operation.GetLastErrorMsg(), parentWidget());
}

bool CSystemMenu::RunAndWait(Modexa::CDBBaseOperation& operation)
{
    return CWaitWatcher::RunAndWait([&] { return operation.Exec() == 0; }, GetParentWindow(this), tr("Processing..."));
}

bool CSystemMenu::CheckRight(const QString& refusal)
{
    const bool isAllowed = Modexa::Controller().CheckOtherOperRight(
        sentrel::Permission::ImportExportConfiguration, parentWidget(), Modexa::Silent);
    if (!isAllowed)
        Modexa::Notices().ShowFailure(refusal, parentWidget());
    return isAllowed;
}

bool CSystemMenu::MayReplace(const QString& path)
{
    const QString text = tr("%1 already exists. Do you want to replace it?").arg(QDir::toNativeSeparators(path));
    return CWarningDlg::CheckMessageInfo(tr("Information"), text, GetParentWindow(this)) == 1;
}

} // namespace Sentrel
