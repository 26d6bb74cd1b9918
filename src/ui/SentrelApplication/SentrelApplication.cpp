/*
 * Carries the client from its first file copy to its teardown. Init walks the table from GetSteps
 * in order, and RunStep turns each step's result or exception into a bool; a failed step that is
 * marked as needed ends the start, while another failure goes to the log and, for the web server,
 * to m_warnings. Run then owns the main window and the event loop. UnInit takes down what stands,
 * also after an Init that stopped halfway, so it asks what exists before it uses it. A request to
 * end reaches both phases through m_termination.
 */
#include "ui/SentrelApplication/SentrelApplication.h"

#include "api/ErrorCode.h"
#include "controller/DBOperation/DBCheckImpl.h"
#include "controller/plugin/PluginManager.h"
#include "logical/Alarm/AlarmBuilders.h"
#include "logical/Alarm/AlarmCenter.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Entity/ViewManager.h"
#include "logical/InitLogical/InitLogical.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/ServerSync/NetworkDataHub.h"
#include "logical/System/CustomConfigManager.h"
#include "logical/System/SystemManager.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/DBOperation.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/modexa/UnreadWarnings.h"
#include "platform/rivet/Ending.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"
#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"
#include "ui/Base/ClientPropertyMgr.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/MainWindow/ClientRestoreMgr.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/SentrelApplication/ConfigUpgradeManager.h"
#include "ui/SentrelApplication/SplashScreen.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QFileDialog>
#include <QFontDatabase>
#include <QLibraryInfo>
#include <QScreen>
#include <QTimer>

#include <libxml/parser.h>

#include <clocale>
#include <future>

using Modexa::CClientConfigManager;
using SentrelGUIToolkit::CObjectSingleton;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::CWarningDlg;
using SentrelGUIToolkit::GetTargetPathFile;

namespace Sentrel {

namespace {

constexpr const char* LogName = "[Application]";
// CheckScreen holds this against physical pixels. The question it asks names the same two numbers
// in its text, so they change together.
constexpr QSize NeededScreen(1024, 768);

// A file that can't be opened counts as different, so a missing target is treated like an outdated
// one. Both files are read whole into memory.
bool HaveSameContent(const QString& path, const QString& other)
{
    QFile file(path);
    QFile otherFile(other);
    return file.open(QIODevice::ReadOnly) && otherFile.open(QIODevice::ReadOnly)
        && file.readAll() == otherFile.readAll();
}

// Gives another program folder what it lacks of the files that are shipped beside the executable. Its reference copies
// are always this release's: by them the user's databases and settings are brought up to date. False when one of these
// is missing or an earlier release's.
bool CopyShippedFiles()
{
    const QDir shipped(QCoreApplication::applicationDirPath());
    // When both folders are the same, each file is compared with itself or found to exist, and
    // nothing is copied.
    const QDir home(SentrelGUIToolkit::GetTargetPath());
    QStringList files{"Config.xml", "Sentrel User Manual.pdf"};
    files += shipped.entryList({"*.wav"}, QDir::Files);
    // The names stay relative, such as "ChannelCapture/" and a file name, so that one string
    // serves below for both the source and the target folder. A folder that doesn't exist gives an
    // empty list.
    for (const auto& [folder, names] : {std::pair("maintain", "*.benchmark"), std::pair("ChannelCapture", "*")}) {
        for (const QString& name : QDir(shipped.filePath(folder)).entryList({names}, QDir::Files))
            files.append(QString("%1/%2").arg(folder, name));
    }
    bool isDone = true;
    for (const QString& file : files) {
        const QString source = shipped.filePath(file);
        const QString target = home.filePath(file);
        const bool isReference = file.endsWith(".benchmark");
        // Reference copies must match byte for byte, so a new release replaces them. The other
        // files only have to exist: a Config.xml that is already there is kept, whatever it
        // contains.
        const bool isCurrent = isReference ? HaveSameContent(source, target) : QFile::exists(target);
        // A failed copy of a reference makes the result false for good, but the loop goes on with
        // the other files. A failed copy of a sound or the manual doesn't count.
        if (!isCurrent && QFile::exists(source) && !Modexa::ReplaceFile(source, target))
            isDone = isDone && !isReference;
    }
    return isDone;
}

void StartLog()
{
    // Makes no difference when the folder is there already, so it can run at each start.
    QDir(SentrelGUIToolkit::GetTargetPath()).mkpath("log");
    Rivet::The<Rivet::details::CLog>().Start(GetTargetPathFile("log/client.log").toStdString());
}

// Collects the addresses of the shared managers, so that the controller, the alarm listener and
// EnableKindsInUse work on the same objects.
sentrel::PluginServices GetServices()
{
    sentrel::PluginServices services;
    services.GroupManager = &Rivet::The<sentrel::CGroupManager>();
    services.ViewManager = &Rivet::The<sentrel::CViewManager>();
    services.StorageServerManager = &Rivet::The<sentrel::CStorageServerManager>();
    services.SMSManager = &Rivet::The<sentrel::CSMSManager>();
    services.SystemManager = &Rivet::The<sentrel::CSystemManager>();
    services.LocalDataManager = &Rivet::The<sentrel::CLocalDataManager>();
    services.AlarmCenter = &Rivet::The<sentrel::CAlarmCenter>();
    return services;
}

// What an import or an earlier release has brought can be seen at once.
void EnableKindsInUse(const sentrel::PluginServices& services, CPublicClientController& controller)
{
    namespace Device = sentrel::Device;
    const auto& plugins = Rivet::The<sentrel::CPluginManager>();
    // Switches on and never off: a kind without devices keeps the setting it had.
    const auto enable = [&controller](Device::DeviceCategory kind, bool isInUse) {
        if (isInUse)
            controller.SetEnableDeviceMgr(kind, true);
    };
    // The managers asked through this come from plug-ins and may be null, which counts as having
    // no devices. The two servers below come from GetServices, which fills them with addresses of
    // existing objects.
    const auto hasDevices = [](const sentrel::IAbstractDeviceManager* manager, Device::DeviceCategory kind) {
        return manager && !manager->GetDevices(kind).empty();
    };
    enable(Device::DecodingDevice, hasDevices(plugins.GetDecodeDeviceManager(), Device::DecodingDevice));
    enable(Device::CascadingServer, hasDevices(plugins.GetCascadingServerManager(), Device::CascadingServer));
    enable(Device::StorageServer, !services.StorageServerManager->GetIStorageServers().empty());
    enable(Device::StreamMediaServer, !services.SMSManager->GetIStreamMediaServers().empty());
}

// Notes in the log when the user's waiting for a window ends.
class CFirstPaint : public QObject {
public:
    CFirstPaint(QWidget& window, const char* name)
        : m_name(name)
    {
        window.installEventFilter(this);
    }

private:
    bool eventFilter(QObject* window, QEvent* event) override
    {
        if (event->type() == QEvent::Paint) {
            // The filter goes at the first paint, so one line is logged however often the window
            // is painted later.
            window->removeEventFilter(this);
            // The filter sees the event before the window has handled it. The timer puts the line
            // off until the event loop comes round again, when the painting is over; with this
            // object as context it is dropped if the object goes first.
            QTimer::singleShot(0, this, [this] { RIVET_LOG(Info, LogName, "The %s is on the screen.", m_name); });
        }
        // True would swallow the event, and the window would stay unpainted.
        return false;
    }

    // Not copied, so the text has to outlive the object; the callers here pass literals.
    const char* m_name;
};

void TellLogTrouble(const sentrel::LogTrouble& trouble)
{
    using SentrelGUIToolkit::NoticeKind;
    // Being blocked and having lost rows are told apart. With 12 lost rows and writing possible
    // again, the notice has just the line with the 12 and still counts as a failure; if writing is
    // blocked too, it has both lines.
    const bool isWell = !trouble.IsBlocked && trouble.LostRows == 0;
    QStringList lines;
    if (isWell)
        lines << CSentrelApplication::tr("The log is being written again.");
    if (trouble.IsBlocked)
        lines << CSentrelApplication::tr(
            "The log cannot be written. Another program may be using the database \"Local\", "
            "the disk may be full or the file damaged. New entries wait in memory.");
    if (trouble.LostRows > 0)
        lines << CSentrelApplication::tr("Log entries that were lost: %1").arg(trouble.LostRows);
    Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
        lines.join(u'\n'), nullptr, isWell ? NoticeKind::Success : NoticeKind::Failure);
}

// A dialog would hold up a start that nobody watches.
void TellFailedPlugins()
{
    for (const QString& file : Rivet::The<sentrel::CPluginManager>().GetFailedPlugins()) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            CSentrelApplication::tr("The plug-in \"%1\" has not started. Its devices and pages are missing.").arg(file),
            nullptr);
    }
}

// Also those of open dialogs, which then count as cancelled. A desktop's own file dialog has a loop that Qt cannot end.
void EndEveryLoop()
{
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (auto* files = qobject_cast<QFileDialog*>(window))
            files->reject();
    }
    // Ends each event loop that runs on the main thread, nested ones included, and the 0 becomes
    // the result of exec in Run. It has no effect on a loop that starts later, which is why Init
    // and Run also ask IsReceived.
    QCoreApplication::exit(0);
}

} // namespace

// Qt sends "Quit" when the desktop's session ends. Nobody can answer a question any more, so the client ends without
// asking. It doesn't go by QGuiApplication::commitDataRequest, which some desktops also send when the session goes on.
bool CSentrelApplication::event(QEvent* event)
{
    if (event->type() != QEvent::Quit)
        return QApplication::event(event);
    // From here the way is the same as for SIGTERM: the flag is set, the notifier fires from the
    // event loop and EndEveryLoop runs. The base class doesn't get the event, so Qt's own handling
    // of Quit stays out of it.
    m_termination.Receive();
    return true;
}

// One row of the start. Name goes to the log and to IsStepWanted, so whoever overrides that
// chooses by these strings. Run returns no more than success; details for the user travel in
// m_reason or m_warnings.
struct CSentrelApplication::Step {
    const char* Name;
    bool (CSentrelApplication::*Run)();
    bool IsNeeded = false; // without it the client doesn't start
    const char* Failure = nullptr; // for the user, when the step hasn't said it
};

// The order matters. Language and skin read settings that LoadConfigFile has loaded, and
// CheckInstance comes after both so that its message is translated. InitWebServer passes on the
// port of InitStreamServer. InitPlugin reads the system configuration, so it follows the databases
// and the logical layer, and the login comes when the pages are there.
const std::vector<CSentrelApplication::Step>& CSentrelApplication::GetSteps()
{
    using App = CSentrelApplication;
    // Built once, with the texts merely marked for translation; ShowFailure translates them when
    // one is needed. CheckInstance, CheckScreen and ShowLogin are needed but have no text, because
    // they have already spoken to the user themselves.
    static const std::vector<Step> steps{
        {"LoadConfigFile", &App::LoadConfigFile},
        {"InitLanguage", &App::InitLanguage},
        {"InitSkin", &App::InitSkin},
        {"CheckInstance", &App::CheckInstance, true},
        {"CheckScreen", &App::CheckScreen, true},
        {"ShowSplash", &App::ShowSplash},
        {"InitStreamServer", &App::InitStreamServer},
        {"InitRivet", &App::InitRivet, true,
            QT_TR_NOOP(
                "The system does not let the client start its work in the background. Please restart the computer.")},
        {"InitDatabase", &App::InitDatabase, true, QT_TR_NOOP("The client's databases cannot be opened.")},
        {"InitLogical", &App::InitLogical, true,
            QT_TR_NOOP("The connection to the devices cannot be set up. Please install the client again.")},
        {"InitPlugin", &App::InitPlugin, true,
            QT_TR_NOOP("The device types cannot be loaded. Please install the client again.")},
        {"InitWebServer", &App::InitWebServer},
        {"InitGui", &App::InitGui, true, QT_TR_NOOP("The pages cannot be loaded. Please install the client again.")},
        {"ShowLogin", &App::ShowLogin, true},
    };
    return steps;
}

CSentrelApplication::CSentrelApplication(int& argc, char** argv)
    : QApplication(argc, argv)
{
    // Has to follow the base constructor. With a decimal comma, strtod would read "1.5" as 1, and
    // printf would write it as "1,5".
    setlocale(LC_NUMERIC, "C"); // Qt has just taken over the user's decimal comma
    // Sets up libxml2's global state on the main thread, before the start creates its worker
    // threads.
    xmlInitParser();
    setApplicationName("Sentrel");
    setApplicationDisplayName("Sentrel");
    setApplicationVersion(SENTREL_VERSION);
    // Warnings and the login open and close before there is a main window. Otherwise Qt could send
    // a Quit when the last of them closes, and event would take it for the end of the session.
    setQuitOnLastWindowClosed(false);
    setQuitLockEnabled(false); // else Qt could end the client when a plug-in's QEventLoopLocker goes
    setEffectEnabled(Qt::UI_AnimateMenu, false);
    addLibraryPath(applicationDirPath() + "/plugins");
    // Both members are already working when this body runs, but their signals come out of an event
    // loop, so none is missed before these connections stand.
    connect(&m_instance, &CSingleInstance::SignalActivate, this, &CSentrelApplication::BringToFront);
    connect(&m_termination, &CTerminationSignal::SignalReceived, this, EndEveryLoop);
}

CSentrelApplication::~CSentrelApplication()
{
    // Frees libxml2's global state, so nothing may parse from here on, including the destructors
    // of the members, which run after this body.
    xmlCleanupParser();
}

bool CSentrelApplication::Init()
{
    // A second start leaves the folder and the log of the running client alone. The result of the
    // copying isn't needed yet: InitDatabase copies again and stops the start if a reference is
    // missing.
    if (m_instance.IsFirst()) {
        CopyShippedFiles();
        StartLog();
    }
    const std::vector<Step>& steps = GetSteps();
    for (std::size_t i = 0; i < steps.size(); ++i) {
        // Asked before each step, because many steps give the notifier no turn. The start then
        // ends without ShowFailure, so no dialog waits for an answer.
        if (m_termination.IsReceived())
            return false;
        // The last of the 14 steps stands for 100. The splash exists from the sixth on, so the
        // first value it gets is 100 * 6 / 13 = 46, at InitStreamServer, and InitGui shows 92.
        if (m_splash)
            m_splash->SetProgress(int(100 * i / (steps.size() - 1)));
        // A step that isn't wanted is neither run nor counted as failed.
        if (IsStepWanted(steps[i].Name) && !RunStep(steps[i]) && steps[i].IsNeeded) {
            ShowFailure(steps[i]);
            return false;
        }
    }
    return true;
}

int CSentrelApplication::Run()
{
    // Lives as long as Run, so the window is gone before UnInit takes away what its pages use.
    CMainWindow window;
    CFirstPaint painted(window, "main window");
    window.show();
    Modexa::Controller().StartAlarmListening();
    TellFailedPlugins();
    QTimer::singleShot(0, &window, [this] { ShowWarnings(); }); // after a sign-in that has waited for nobody
    // A request to end that came during the login's loop has been used up by EndEveryLoop already.
    // With exec started after it, nothing would end the loop, so the flag decides.
    const int result = m_termination.IsReceived() ? 0 : exec();
    // Runs however the loop ended, while the window and the controller still exist.
    window.EndWork();
    return result;
}

bool CSentrelApplication::RunStep(const Step& step)
{
    // A text left by an earlier step would otherwise be shown as the reason for this one's
    // failure.
    m_reason.clear();
    bool isDone = false;
    // An exception derived from std::exception counts as a failed step and is logged with its
    // text, so a step that isn't needed can't end the start by throwing. Others pass through.
    try {
        isDone = (this->*step.Run)();
    } catch (const std::exception& error) {
        RIVET_LOG(Error, LogName, "%s: %s", step.Name, error.what());
    }
    if (isDone)
        RIVET_LOG(Info, LogName, "%s Success.", step.Name);
    else
        RIVET_LOG(Error, LogName, "%s Failed.", step.Name);
    return isDone;
}

void CSentrelApplication::ShowFailure(const Step& step)
{
    // The start is over, so the splash shouldn't stand beside the dialogs.
    m_splash.reset();
    ShowWarnings();
    // The step has told the user itself, or the user has declined.
    if (!step.Failure)
        return;
    const QString text = m_reason.isEmpty() ? tr(step.Failure) : tr(step.Failure) + '\n' + m_reason;
    CWarningDlg::ShowMessageInfo(applicationDisplayName(), text, nullptr);
}

// Called at up to three moments: before the login dialog, after the main window has appeared, and
// when the start fails. Each call shows what has gathered since the last one in a single dialog.
void CSentrelApplication::ShowWarnings()
{
    // Emptied before the dialog opens, since its event loop could lead here again, and the same
    // warnings would be shown twice.
    QStringList warnings = std::exchange(m_warnings, {});
    if (const QString unread = Modexa::UnreadWarnings::Get(); !unread.isEmpty())
        warnings.prepend(unread);
    if (warnings.isEmpty())
        return;
    CWarningDlg::ShowMessageInfo(applicationDisplayName(), warnings.join("\n\n"), nullptr);
    // If a request to end has closed the dialog, perhaps nobody has read it, so the unread text is
    // kept.
    if (!m_termination.IsReceived()) // which also closes the dialog
        Modexa::UnreadWarnings::Forget();
}

// Only what this process did: a second start must not stop the first one's stream server.
void CSentrelApplication::UnInit()
{
    m_splash.reset();
    // Null when the start ended before InitPlugin made the controller. The alarms stop first, as
    // the pages that would show them go next.
    if (auto* controller = Modexa::FindController())
        controller->StopAlarmListening();
    m_gui.Uninit();
    Rivet::The<sentrel::CPluginManager>().ReleaseAppPlugins(); // they may still end tiles, which record
    Rivet::TellEnding(); // all pages have saved, and nobody needs the answers to their questions any more
    // Asked again so that the mail manager is ended only where InitPlugin got as far as the
    // controller.
    if (Modexa::FindController())
        CUiSingleton<CEmailManager>::Instance()->End();
    // The stop of a camera that was turning needs its device, which is logged out next.
    constexpr std::chrono::seconds PtzPatience(15);
    CPTZCommandQueue::WaitUntilDone(PtzPatience);
    m_webServer.Uninit();
    // No task may run code of a plug-in or an observer that goes next.
    Rivet::The<Rivet::CMessageLoopForNotify>().Stop();
    Rivet::The<Rivet::CMessageLoopForNetSDK>().Stop();
    // The reverse of InitPlugin, which makes the monitor first. Both go after the message loops
    // have stopped, so no task can still reach them.
    CObjectSingleton<CPublicClientController>::Destroy();
    CObjectSingleton<CSystemStatusMonitor>::Destroy();
    m_logical.UninitAlarmListener();
    m_streamServer.Uninit();
    // Set only when InitLogical succeeded; after a failure that step has cleared the registry
    // itself. The logical layer ends while the hub is there, then the registry lets go of its
    // pointer, and the hub is destroyed last, so the registry is never left with a dangling one.
    if (m_networkDataHub) {
        sentrel::UninitLogical();
        Rivet::The<sentrel::CDeviceManagerRegistry>().SetNetworkDataHub(nullptr);
        m_networkDataHub.reset();
    }
    // The log stops last, so that the teardown above can still write to it, and only in the
    // process that started it.
    if (m_instance.IsFirst())
        Rivet::The<Rivet::details::CLog>().Stop();
}

bool CSentrelApplication::LoadConfigFile()
{
    QString error;
    if (m_instance.IsFirst()) // the running client's files are its own
        CUiSingleton<CConfigUpgradeManager>::Instance()->UpgradeConfigFile(error);
    // The upgrade has to be over before the files are read, or the settings in memory would be the
    // earlier ones.
    CUiSingleton<CClientConfigManager>::Instance()->LoadConfigXml(GetTargetPathFile("Setup.xml"));
    CUiSingleton<CClientRestoreMgr>::Instance()->Load(GetTargetPathFile("ClientRestore.xml"));
    Rivet::The<sentrel::CCustomConfigManager>().LoadConfigFile(GetTargetPathFile("Config.xml"));
    return true;
}

// Qt's file dialog shows these, and Qt's own translations lack them.
[[maybe_unused]] static constexpr const char* FileTypes[] = {
    QT_TRANSLATE_NOOP("QAbstractFileIconProvider", "Drive"), QT_TRANSLATE_NOOP("QAbstractFileIconProvider", "Folder")};

bool CSentrelApplication::InitLanguage()
{
    const int language = CUiSingleton<CClientPropertyMgr>::Instance()->GetLanguage();
    // The client's own texts are English; the order of day and month stays the country's.
    QLocale locale(QLocale::English, QLocale::system().territory());
    // An index of 0, below it or past the end of the list keeps English: no translation is
    // installed, and the locale set above stays.
    if (language > 0 && language < int(LanguageCodes.size())) {
        const QString code = LanguageCodes[std::size_t(language)];
        // Qt asks the translator installed last first, so the client's own texts go before those
        // of Qt.
        InstallTranslation(QLibraryInfo::path(QLibraryInfo::TranslationsPath) + "/qtbase_" + code);
        InstallTranslation(":/i18n/sentrel_" + code);
        locale = QLocale(code);
    }
    // A port typed as "8,000" is refused: read without its sign it would be another, or none.
    locale.setNumberOptions(QLocale::OmitGroupSeparator | QLocale::RejectGroupSeparator);
    // Reaches just the QLocale objects made after this, so it has to come before the windows are
    // built.
    QLocale::setDefault(locale); // calendars take their words from it
    setLayoutDirection(locale.textDirection());
    QFont font = QFontDatabase::systemFont(QFontDatabase::GeneralFont);
    // A system font of 10.5 points stays, and one of 8 becomes 9. A font whose size is given in
    // pixels reports -1 and becomes 9 as well.
    font.setPointSizeF(std::max(font.pointSizeF(), 9.0));
    setFont(font);
    return true;
}

void CSentrelApplication::InstallTranslation(const QString& path)
{
    auto translator = std::make_unique<QTranslator>();
    // Without a file for the language the texts stay as they are in the source.
    if (!translator->load(path))
        return;
    // Qt doesn't take ownership, so m_translators keeps the object alive. Moving the unique_ptr
    // leaves the translator at the address that Qt has been given.
    installTranslator(translator.get());
    m_translators.push_back(std::move(translator));
}

bool CSentrelApplication::InitSkin()
{
    setWindowIcon(SentrelGUIToolkit::GetIcon(
        ":/Sentrel/Title/Images/System/Title/EyeAbout.png")); // for the desktop's list of windows
    // Null when the setting is missing; the default skin is loaded then. A skin that fails to load
    // doesn't stop the start.
    const auto* setting = CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(CClientConfigManager::Skin);
    return SentrelGUIToolkit::LoadSkin(setting ? setting->GetValue() : "Kelvane");
}

bool CSentrelApplication::CheckInstance()
{
    if (m_instance.IsFirst())
        return true;
    CWarningDlg::ShowMessageInfo(applicationDisplayName(), tr("Client is already running."), nullptr);
    // Comes after the user has closed the message, so the other client's window isn't brought
    // forward under a dialog.
    m_instance.ActivateFirst();
    return false;
}

bool CSentrelApplication::CheckScreen()
{
    const QList<QScreen*> all = screens();
    // One large screen is enough, whichever it is.
    const bool isLarge = std::any_of(all.begin(), all.end(), [](const QScreen* screen) {
        // Qt gives the size in scaled units: a screen of 1920 x 1080 at a scale of 2 reports 960 x
        // 540, which would seem too small until it is multiplied by 2 again.
        const QSize pixels = screen->size() * screen->devicePixelRatio(); // whatever the desktop's scale
        return pixels.width() >= NeededScreen.width() && pixels.height() >= NeededScreen.height();
    });
    // The question is asked only when no screen is large enough. An answer other than 1 fails this
    // step, and the start ends without a further message.
    return isLarge
        || CWarningDlg::CheckMessageInfo(applicationDisplayName(),
               tr("The screen resolution is lower than 1024*768. Do you want to continue?"), nullptr,
               CWarningDlg::OpensOnYes)
        == 1;
}

bool CSentrelApplication::ShowSplash()
{
    m_splash = std::make_unique<CSplashScreen>();
    m_splash->show();
    return true;
}

bool CSentrelApplication::InitStreamServer()
{
    return m_streamServer.Init();
}

bool CSentrelApplication::InitRivet()
{
    // The second loop isn't started when the first has failed.
    return Rivet::The<Rivet::CMessageLoopForNotify>().Start() && Rivet::The<Rivet::CMessageLoopForNetSDK>().Start();
}

bool CSentrelApplication::InitDatabase()
{
    if (!CopyShippedFiles()) { // again: in an earlier release's form the databases would be read wrongly
        m_reason = Modexa::GetLastErrorText();
        return false;
    }
    Modexa::CDBCheckOperation check(new sentrel::CDBCheckImpl);
    // Data of an earlier release takes its time; the splash goes on meanwhile.
    std::future<int> result = std::async(std::launch::async, [&check] { return check.Exec(); });
    // Keeps the splash painted while the other thread works. Clicks and keys are held back, so the
    // user can't set anything going while the databases are being changed. A request to end
    // doesn't break off the check; Init notices it before the next step.
    while (result.wait_for(std::chrono::milliseconds(10)) != std::future_status::ready)
        processEvents(QEventLoop::ExcludeUserInputEvents);
    // An exception from the check is thrown again here, on the main thread, where RunStep catches
    // it. The lambda's reference to check stays valid, as the work is finished by now.
    if (result.get() == 0)
        return true;
    m_reason = check.GetLastErrorMsg();
    RIVET_LOG(Error, LogName, "%s", qPrintable(m_reason));
    return false;
}

bool CSentrelApplication::InitLogical()
{
    auto hub = std::make_unique<sentrel::CNetworkDataHub>();
    // Registered before the logical layer starts, so the layer finds the hub from the beginning.
    // On failure the pointer has to be taken back before the return, which destroys the hub.
    Rivet::The<sentrel::CDeviceManagerRegistry>().SetNetworkDataHub(hub.get());
    if (!sentrel::InitLogical()) {
        Rivet::The<sentrel::CDeviceManagerRegistry>().SetNetworkDataHub(nullptr);
        // Just this one error has an explanation for the user; with others the step's general text
        // stands alone.
        if (Rivet::Error::GetLastError().Code == sentrel::ErrorNo::DatabaseRefused)
            m_reason = tr("The client's databases cannot be read. Another program may be using them.");
        return false;
    }
    // The hub keeps its address when it changes owner, so the registry's pointer stays valid. From
    // now on UnInit knows that the layer has to be taken down.
    m_networkDataHub = std::move(hub);
    Rivet::The<sentrel::CLocalDataManager>().GetLocalLog()->SetTroubleListener(
        [this](const sentrel::LogTrouble& trouble) {
            // Wherever the listener is called, the notice is shown on the GUI thread. The trouble
            // is copied, because the reference may be gone by the time the notice has its turn.
            QMetaObject::invokeMethod(this, [trouble] { TellLogTrouble(trouble); });
        });
    return true;
}

bool CSentrelApplication::InitPlugin()
{
    const sentrel::PluginServices services = GetServices();
    const sentrel::ISystemConfig& options = *services.SystemManager->GetSystemConfig();
    CObjectSingleton<CSystemStatusMonitor>::Create(options.GetPictureSavedPath(), options.GetVideoSavedPath());
    CPublicClientController* controller = CObjectSingleton<CPublicClientController>::Create(services);
    // Filled here because tr needs the translators that InitLanguage has installed.
    sentrel::g_strMainBoard = tr("Main Board").toStdString();
    sentrel::g_strBoard = tr("Board").toStdString();
    sentrel::g_strSubSystem = tr("Sub System").toStdString();
    sentrel::g_strFan = tr("Fan").toStdString();
    // The monitor and the controller remain after a failure; UnInit destroys them.
    if (!m_logical.InitAlarmListener(services))
        return false;
    const auto& plugins = Rivet::The<sentrel::CPluginManager>();
    // The controller gets its managers before EnableKindsInUse switches kinds on in it.
    controller->SetDeviceManagers(
        plugins.GetEncodeDeviceManager(), plugins.GetDecodeDeviceManager(), plugins.GetCascadingServerManager());
    EnableKindsInUse(services, *controller);
    return true;
}

bool CSentrelApplication::InitWebServer()
{
    if (m_webServer.Init(m_streamServer.GetPort()))
        return true;
    // The client is usable without it, so the text waits in m_warnings until ShowWarnings has
    // somebody to show it to.
    m_warnings.append(tr("The web server has not started. Another program may be using its port %1.")
            .arg(CInitWebServerObject::GetPort()));
    return false;
}

bool CSentrelApplication::InitGui()
{
    return m_gui.Init();
}

bool CSentrelApplication::ShowLogin()
{
    m_splash.reset();
    // After an automatic login the warnings stay where they are, and Run shows them once the main
    // window is up. A dialog here would hold up a start that nobody watches.
    if (LoginLastUser())
        return true;
    ShowWarnings(); // they may be about the accounts
    CUserLoginDialog dialog(0, nullptr);
    CFirstPaint painted(dialog, "login");
    // A cancelled login, or one closed by a request to end, fails the step, and Init returns false
    // without another message.
    return dialog.exec() == QDialog::Accepted;
}

bool CSentrelApplication::LoginLastUser()
{
    sentrel::CSystemManager& system = Rivet::The<sentrel::CSystemManager>();
    const sentrel::CUser* user = system.GetUserConfig()->GetLastLoginUser();
    // The order of the tests counts: the user may be null, and the stored password is tried only
    // when automatic login is switched on.
    if (!user || !system.GetSystemConfig()->GetEnableAutoLogin()
        || !system.GetUserConfig()->Login(user->GetName(), user->GetPassword()))
        return false;
    CUiSingleton<CMainWindowManager>::Instance()->UserChanged();
    Modexa::Controller().WriteSystemLog(sentrel::SystemLogStruct::UserLogin);
    return true;
}

void CSentrelApplication::BringToFront()
{
    // An open modal dialog blocks the main window, so it is the one to raise. Early in the start
    // there may be neither, and the call does nothing.
    QWidget* window =
        activeModalWidget() ? activeModalWidget() : CUiSingleton<CMainWindowManager>::Instance()->GetMainWindow();
    if (window)
        SentrelGUIToolkit::BringToFront(*window);
}

} // namespace Sentrel
