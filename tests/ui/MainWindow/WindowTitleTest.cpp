/*
 * Tests the title bars of the main and auxiliary windows inside a bare host window, along with
 * their menus, page tabs and load counters. Most tests trigger a menu entry or button and then
 * look at the window's geometry, the notice shown or the file written. Answers and file choices
 * are queued before the trigger, as the dialogs they serve are modal. The account signed in
 * decides what a trigger may do, so tests that depend on rights sign in first. Settings are read
 * back from Setup.xml rather than from memory.
 */
#include "fixtures/client/Client.h"
#include "fixtures/client/TestPage.h"
#include "fixtures/FullDisk.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/TabWidget.h"
#include "ui/Base/PageTabBar.h"
#include "ui/ControlPanel/ControlPanelManager.h"
#include "ui/MainWindow/Title/AuxiliaryWindowTitle.h"
#include "ui/MainWindow/Title/HelpMenu.h"
#include "ui/MainWindow/Title/MainWindowTitle.h"
#include "ui/MainWindow/Title/ResolutionMenu.h"
#include "ui/MainWindow/Title/SystemLoad.h"
#include "ui/MainWindow/Title/ToolEntry.h"

#include <QMenuBar>
#include <QPushButton>
#include <QScreen>
#include <QSignalSpy>
#include <QToolButton>
#include <QVBoxLayout>

using namespace fixtures;
using namespace Sentrel;
using SentrelGUIToolkit::CUiSingleton;

namespace {

// Host for either kind of title, which is its child and is deleted with it. The title acts on its
// window, so tests can read size, state and visibility here without building the whole client.
template <class Title> class Window : public QWidget, public SentrelGUIToolkit::CWidgetSizeFactory {
public:
    Window()
        : QWidget(nullptr, Qt::FramelessWindowHint)
        , title(new Title(this))
    {
        auto* column = new QVBoxLayout(this);
        column->setContentsMargins(0, 0, 0, 0);
        column->addWidget(title);
        column->addStretch();
        resize(1100, 700);
        show();
    }

    // Searches at each call and gives null while no button has that name. The full-size button
    // changes its name with the window's state, so a pointer kept from before would not show the
    // change.
    QToolButton* Button(const char* name) const { return title->template findChild<QToolButton*>(name); }

    // By the names without their keys, "|" between the sections.
    QStringList Entries(const QString& menuTitle) const
    {
        QStringList texts;
        for (const QAction* action : Menu(menuTitle)->actions())
            texts << (action->isSeparator() ? "|" : action->text().remove('&'));
        return texts;
    }

    // Compares titles without their key marks. A missing menu ends the whole run through qFatal,
    // so callers may use the result without a null check.
    QMenu* Menu(const QString& menuTitle) const
    {
        for (QMenu* menu : title->template findChildren<QMenu*>()) {
            if (menu->title().remove('&') == menuTitle)
                return menu;
        }
        qFatal("There is no menu %s.", qPrintable(menuTitle));
    }

    // Compares the text as it stands, key mark included, unlike Entries. It returns right after
    // the trigger, so the list is not walked further if the action rebuilds the menu.
    void Trigger(const QString& menuTitle, const QString& text) const
    {
        for (QAction* action : Menu(menuTitle)->actions()) {
            if (action->text() == text)
                return action->trigger();
        }
        qFatal("There is no entry %s.", qPrintable(text));
    }

    // Set by a test to have closeEvent turn the close down, as a window does whose user decides to
    // stay; the window then remains visible.
    bool refusesToClose = false;
    Title* title;

protected:
    void closeEvent(QCloseEvent* event) override { event->setAccepted(!refusesToClose); }
};

} // namespace

class WindowTitleTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient();
        // An operator lacks the rights for configuration files and language, which the tests below
        // compare with root.
        AddAccount("Otto", sentrel::UserRole::Operator);
    }

    void menusOfferWhatExists()
    {
        const QStringList sizes{"1024*768", "1280*1024", "1440*900", "1680*1050", "Full Screen", "|", "Control Panel"};
        // Made before the page is added, so it can show later whether an open window takes up a
        // new page.
        const Window<CMainWindowTitle> before;
        QCOMPARE(before.Entries("View"), sizes);
        QVERIFY(before.Entries("Tools").contains("Log Search"));

        AddPage("Screens", "Wall", "Video Wall");
        const Window<CMainWindowTitle> after;
        QCOMPARE(after.Entries("View"), sizes + QStringList("Video Wall"));
        QCOMPARE(after.Entries("Tools"), before.Entries("Tools"));

        // The new page's entry carries its frame and plug-in names as properties, so the texts in
        // the menu need not be unique or untranslated to find the page.
        const QAction* entry = after.Menu("View")->actions().last();
        QCOMPARE(entry->property("Sentrel-FrameID").toString(), "Wall");
        QCOMPARE(entry->property("Sentrel-PluginPID").toString(), "Screens");

        // Tells the older window of the change; its View menu must then equal that of the window
        // made after the page.
        emit GetControlPanelManagerObject() -> SignalControlPanelManagerChanged();
        QCOMPARE(before.Entries("View"), after.Entries("View"));
    }

    void menusStayWithALargerFont()
    {
        // The font is set before the window is made, so that the menu bar is laid out with it.
        // Each entry's rectangle must lie within the bar; one pushed out for lack of room would
        // fail.
        QFont font = QApplication::font();
        font.setPointSize(13);
        QApplication::setFont(font);
        const Window<CMainWindowTitle> window;
        const auto& menus = *window.title->findChild<QMenuBar*>();
        for (QAction* menu : menus.actions())
            QVERIFY(menus.rect().contains(menus.actionGeometry(menu)));
    }

    void allTabsHaveWholeNamesInTheSmallestWindow()
    {
        // Makes the protected initStyleOption callable. The text it fills in is already shortened
        // to the tab's width, whereas tabText() would give the whole name in any case.
        struct Bar : CPageTabBar {
            using CPageTabBar::CPageTabBar;
            using CPageTabBar::initStyleOption;
        };
        Bar tabs(nullptr);
        const QIcon icon(":/Sentrel/Menu/Images/System/Menu/Log.png");
        const QStringList names{"Control Panel", "Device Management", "Alarm Event", "Event Management",
            "Record Schedule", "Account Management", "Log Search"};
        for (const QString& name : names)
            tabs.addTab(icon, name);
        tabs.setTabData(0, QStringList{"ControlPanel", {}});
        tabs.UpdateCloseButton(0);
        // Just under 1024, the width of the smallest size on offer. Seven tabs share it, about 146
        // pixels each with icon and close button.
        tabs.resize(1022, tabs.sizeHint().height());
        tabs.show();
        for (int tab = 0; tab < names.size(); ++tab) {
            QStyleOptionTab option;
            tabs.initStyleOption(&option, tab);
            QCOMPARE(option.text, names[tab]);
        }
    }

    void toolWindowsComeFromTheirTable()
    {
        // Static, so that the lambda can count without a capture.
        static int opened = 0;
        const auto open = [](QMenu&) { ++opened; };
        const char* picture = ":/Sentrel/Menu/Images/System/Menu/Log.png";
        // The number after the menu is the section: a separator, with empty text, precedes each
        // new one. Broadcast and I/O Control share section 1, the File entry is passed over, and
        // Player begins section 2.
        const ToolWindow windows[]{
            {ToolWindow::Tools, 1, "Broadcast", picture, open},
            {ToolWindow::Tools, 1, "I/O Control", picture, open},
            {ToolWindow::File, 1, "Open Log File", picture, open},
            {ToolWindow::Tools, 2, "Player", picture, open},
        };
        QMenu menu;
        AddToolWindows(menu, ToolWindow::Tools, windows);
        QStringList texts;
        for (const QAction* action : menu.actions())
            texts << action->text();
        QCOMPARE(texts, QStringList({"", "Broadcast", "I/O Control", "", "Player"}));
        menu.actions().last()->trigger();
        QCOMPARE(opened, 1);
    }

    void sizes()
    {
        Window<CMainWindowTitle> window;
        const auto* menu = window.title->findChild<CResolutionMenu*>();
        const auto checked = [menu] {
            QStringList texts;
            for (const QAction* action : menu->actions()) {
                if (action->isChecked())
                    texts << action->text();
            }
            return texts.join(',');
        };
        emit window.title->SignalShowSize(1280, 1024);
        QCOMPARE(window.size(), QSize(1280, 1024));
        QCOMPARE(checked(), "1280*1024");
        // Not among the sizes on offer, so the window keeps the size it has.
        emit window.title->SignalShowSize(800, 600);
        QCOMPARE(window.size(), QSize(1280, 1024));

        // A size of -1 by -1 stands for the full screen. Leaving it must bring back 1280 by 1024,
        // the size from before, and not the 1100 by 700 of the start.
        emit window.title->SignalShowSize(-1, -1);
        QVERIFY(window.isFullScreen());
        QCOMPARE(checked(), "Full Screen");
        // The button is exchanged only after the change of state has been handled, hence the waits
        // here and below.
        QTRY_VERIFY(window.Button("m_pNormalSizeBtn"));
        window.Button("m_pNormalSizeBtn")->click();
        QVERIFY(!window.isFullScreen());
        QCOMPARE(window.size(), QSize(1280, 1024));
        QTRY_VERIFY(window.Button("m_pFullSizeBtn"));
        QTRY_COMPARE(checked(), "1280*1024");
    }

    void largerWindowKeepsItsButtonsOnTheScreen()
    {
        Window<CMainWindowTitle> window;
        window.move(800, 300);
        window.Trigger("View", "1680*1050");
        // From 800 the new width would reach to 2480, and from 300 the height to 1350. Moved to
        // 240 and 30, the window ends exactly at 1920 and 1080, so the buttons at its right end
        // stay in reach.
        QCOMPARE(window.geometry(), QRect(240, 30, 1680, 1050));
    }

    void sizesThatTheScreenLacksAreNotOffered()
    {
        Window<CMainWindowTitle> window;
        const auto offered = [&] {
            QStringList texts;
            for (const QAction* action : window.title->findChild<CResolutionMenu*>()->actions()) {
                if (action->isEnabled())
                    texts << action->text();
            }
            return texts;
        };
        // The last screen has room for 1280*1024 but not for a width of 1440. The menu follows the
        // window to it through events, so the first comparison waits.
        const QScreen* small = QGuiApplication::screens().last();
        window.move(small->geometry().topLeft() + QPoint(50, 50));
        QTRY_COMPARE(offered(), QStringList({"1024*768", "1280*1024", "Full Screen"}));
        // Unlike an unknown size, a known one that is too large is not ignored: the window fills
        // the screen instead.
        emit window.title->SignalShowSize(1680, 1050); // as stored from a larger screen
        QCOMPARE(window.geometry(), small->geometry());
    }

    void buttons()
    {
        Window<CMainWindowTitle> window;
        QSignalSpy closed(window.title, &CWindowTitle::SignalCloseApp);
        // The signal must come once even though the window stays open, and the window must stay
        // for the minimize button to be tried.
        window.refusesToClose = true;
        window.Button("m_pCloseBtn")->click();
        QVERIFY(window.isVisible());
        QCOMPARE(closed.count(), 1);
        window.Button("m_pMinimizeBtn")->click();
        QVERIFY(window.isMinimized());
    }

    void lockIsLoggedBeforeTheLockScreenShows()
    {
        Window<CAuxiliaryWindowTitle> window;
        // Runs while the lock screen is up, so finding the Lock entry here proves that it was
        // written before and not after unlocking. The lock screen's corner lies one pixel inside
        // the title's.
        InDialog([&](QWidget& lock) {
            QCOMPARE(TypesOf(TakeSystemLog()), QList<int>{sentrel::SystemLogStruct::Lock});
            const QPoint corner = window.title->mapToGlobal(window.title->rect().topRight());
            QCOMPARE(lock.geometry().topRight(), corner + QPoint(-1, 1));
        });
        window.Button("m_pLockBtn")->click();
    }

    void configurationFilesNeedTheRight()
    {
        const Window<CMainWindowTitle> window;
        SignIn("Otto");
        window.Trigger("System", "Import Client Config File");
        QCOMPARE(TakeNotice(), "No import Configuration File privilege.");
        window.Trigger("System", "Export Client Config File");
        QCOMPARE(TakeNotice(), "No Export Configuration File privilege.");

        SignIn("root");
        // The capital suffix does not count as .zip, so the export adds its own and writes
        // copy.ZIP.zip.
        const QString path = SentrelGUIToolkit::GetTargetPathFile("copy.ZIP");
        ChooseFile(path);
        window.Trigger("System", "Export Client Config File");
        QCOMPARE(TakeNotice(), "Export databases successful.");
        QVERIFY(QFile::exists(path + ".zip"));

        // The second time that file is there; the dialog knows only the name as it was typed.
        const QDateTime written = QFileInfo(path + ".zip").fileTime(QFile::FileModificationTime);
        ChooseFile(path);
        // Since the file dialog has asked about another name, the export itself must ask before it
        // overwrites. After No there is neither a notice nor a newer file.
        AnswerNo();
        window.Trigger("System", "Export Client Config File");
        QCOMPARE(TakeNotice(), "");
        QCOMPARE(QFileInfo(path + ".zip").fileTime(QFile::FileModificationTime), written);
    }

    void importTellsThatWorkUntilTheRestartIsLost()
    {
        const Window<CMainWindowTitle> window;
        SignIn("root");
        const QString path = SentrelGUIToolkit::GetTargetPathFile("copy.zip");
        // The export only provides a valid file to import. Its notice is taken before the spy is
        // made, so the first event recorded belongs to the import.
        ChooseFile(path);
        window.Trigger("System", "Export Client Config File");
        TakeNotice();
        const QSignalSpy events(&Modexa::Notices(), &Modexa::CInformationMgr::SignalShowEventInfo);
        ChooseFile(path);
        window.Trigger("System", "Import Client Config File");
        const QString notice = TakeNotice();
        QVERIFY2(notice.contains("restart") && notice.contains("lost"), qPrintable(notice));
        QCOMPARE(events.value(0).value(0).toString(), notice);
    }

    void languageChangesAtTheNextStart()
    {
        const Window<CMainWindowTitle> window;
        const QList<QAction*> languages = window.Menu("Language")->actions();
        QVERIFY(languages.size() >= 2);
        QAction* english = languages[0];
        QAction* chinese = languages[1];
        // Loads the file anew at each call, so it tells what has been saved and not what the
        // client holds in memory. Without an entry the result is empty.
        const auto saved = [] {
            Modexa::CClientConfigManager settings;
            settings.LoadConfigXml(SentrelGUIToolkit::GetTargetPathFile("Setup.xml"));
            const auto* language = settings.GetClientConfig(Modexa::CClientConfigManager::Language);
            return language ? language->GetValue() : "";
        };
        const QString before = saved();

        SignIn("Otto");
        // Otto gets a notice and no question; no answer is queued for him.
        chinese->trigger();
        QVERIFY(!TakeNotice().isEmpty());
        SignIn("root");
        // Choosing the current language must not ask either, so the answer is queued only after
        // it, for the switch to Chinese. After No, the file is unchanged and the check mark is
        // back on English.
        english->trigger(); // as it is
        AnswerNo();
        chinese->trigger();
        QCOMPARE(saved(), before);
        QVERIFY(english->isChecked());

        {
            // The disk is full only while this object lives. The block ends before the next
            // attempt, which can then save.
            const CFullDisk full;
            AnswerYes();
            chinese->trigger();
            QCOMPARE(TakeNotice(), "Switch Language failed!\nThe disk is full.");
        }
        AnswerYes();
        chinese->trigger();
        QCOMPARE(saved(), "1");
        // The choice is saved, but the mark stays on the language in use until the next start.
        QVERIFY(english->isChecked());
        QCOMPARE(TakeNotice(), "Switch Language succeeded.");
    }

    void manualAndSkin()
    {
        CHelpMenu menu(nullptr);
        menu.OnOpenUserManual();
        QCOMPARE(TakeNotice(), "Cannot find the user manual.");

        QAction skin;
        skin.setData("Daylight");
        // A null action must be put up with and change nothing; the second call saves the skin
        // named in the action's data.
        menu.OnSkinTriggered(nullptr);
        menu.OnSkinTriggered(&skin);
        Modexa::CClientConfigManager settings;
        settings.LoadConfigXml(SentrelGUIToolkit::GetTargetPathFile("Setup.xml"));
        QCOMPARE(settings.GetClientConfig(Modexa::CClientConfigManager::Skin)->GetValue(), "Daylight");
    }

    void aboutNamesVersionAndBuild()
    {
        const Window<CMainWindowTitle> window;
        // The box is modal, so its answer is queued first, together with the text to look for: the
        // version followed by the word build.
        AnswerNo(QCoreApplication::applicationVersion() + " build");
        window.Trigger("Help", "About");
    }

    void loadFromTheSystemsCounters()
    {
        const QDir root(SentrelGUIToolkit::GetTargetPathFile("counters"));
        // Makes the folders as needed and replaces earlier content. The file is closed when the
        // lambda ends, so the text is on disk before the counters are read.
        const auto write = [&](const QString& name, const QByteArray& text) {
            QVERIFY(root.mkpath(QFileInfo(name).path()));
            QFile file(root.filePath(name));
            QVERIFY(file.open(QIODevice::WriteOnly) && file.write(text) == text.size());
        };
        const QByteArray head = "Inter-|   Receive                |  Transmit\n face |bytes    packets|bytes\n";
        write("proc/meminfo", "MemTotal: 8000 kB\nMemFree: 100 kB\nMemAvailable: 2000 kB\n");
        write("proc/stat", "cpu  100 0 100 800 0 0 0 0 0 0\ncpu0 1 1 1 1 1 1 1 1 1 1\n");
        write("sys/class/net/eth0/speed", "100\n");
        write("proc/net/dev", head + "    lo: 5 0 0 0 0 0 0 0 5 0\n  eth0:1000 0 0 0 0 0 0 0 500 0\n");
        CSystemLoad counters(root.path());
        // Network and processor load are differences between two readings, so the first gives 0.
        // Memory needs only one: 2000 of 8000 kB are available, so 75 percent are in use; MemFree
        // would give nearly 99.
        const CSystemLoad::Load first = counters.Read(0);
        QCOMPARE(first.Network, 0);
        QCOMPARE(first.Processor, 0);
        QCOMPARE(first.Memory, 75);

        // Against the first reading, user time grows by 20, system by 10, idle by 50 and waiting
        // for I/O by 20. Waiting counts as idle, so 30 of 100 are busy.
        write("proc/stat", "cpu  120 0 110 850 20 0 0 0 0 0\n");
        write("proc/net/dev",
            head + "    lo: 900000000 0 0 0 0 0 0 0 900000000 0\n  eth0:1000 0 0 0 0 0 0 0 5000500 0\n");
        // In 2000 ms eth0 sends 5000000 bytes, which is 20 Mbit/s or 20 percent of its speed of
        // 100. The far larger numbers of lo must not count, and the name must be split from a
        // number that follows its colon without a space.
        const CSystemLoad::Load second = counters.Read(2000);
        QCOMPARE(second.Network, 20);
        QCOMPARE(second.Processor, 30);
    }
};

// The generated moc code comes after the class, because a class with Q_OBJECT that is defined in a
// source file is known only there.
SENTREL_CLIENT_TEST_MAIN(WindowTitleTest)
#include "WindowTitleTest.moc"
