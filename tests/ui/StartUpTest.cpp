/*
 * Takes the real application object through a failed start, a good one, work with its windows and
 * the shutdown, on Qt's offscreen platform with two screens. main() prepares a temporary home
 * folder and the screen layout before it creates the application, which the tests then share. The
 * tests build on each other in the order of declaration: the second one starts the client and
 * registers the two pages that later ones show, pull and close. Page notes the calls it receives,
 * and Answer replies to modal dialogs, which would otherwise block the code under test.
 */
#include "platform/toolkit/BaseDialog.h"
#include "ui/MainWindow/AuxiliaryDragFrame.h"
#include "ui/MainWindow/MainDragFrame.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/MainWindow/MainWindowManager.h"
#include "ui/SentrelApplication/SentrelApplication.h"
#include "ui/Shell.h"

#include <QProcess>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

using namespace Sentrel;
using SentrelGUIToolkit::CBaseDialog;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::GetTargetPathFile;

namespace {

// Answers the next dialog and keeps its words.
class Answer {
public:
    enum Button { Confirm, Cancel };

    // Has to be created before the call that opens the dialog, as that call does not return until
    // the dialog is closed. The dialog's own event loop keeps timers running, so the check fires
    // every millisecond until a CBaseDialog is the active modal widget.
    explicit Answer(Button button)
    {
        QObject::connect(&m_timer, &QTimer::timeout, [this, button] {
            auto* dialog = qobject_cast<CBaseDialog*>(QApplication::activeModalWidget());
            if (!dialog)
                return;
            // Stopped before the click, so one Answer serves one dialog and a second one would be
            // left waiting.
            m_timer.stop();
            // The words are collected before the click, after which the dialog may be gone.
            for (const QLabel* label : dialog->findChildren<QLabel*>())
                m_text += label->text() + '\n';
            (button == Confirm ? dialog->GetConfirmBtn() : dialog->GetCancelBtn())->click();
        });
        m_timer.start(1);
    }

    QString Text() const { return m_text; } // empty: there was no dialog

private:
    QTimer m_timer;
    QString m_text;
};

// Notes what happens to it.
class Page : public TestPage {
public:
    explicit Page(const QString& frameId)
        : TestPage(frameId, frameId)
    {
    }

    void OnOpen() override { Calls << "open"; }
    void OnClose() override { Calls << "close"; }
    // Notes the question first, then answers with whatever the test has set.
    bool IsBusy() override { return Calls << "busy?", Busy; }
    // Busy keeps its value, so the page goes on reporting work until a test clears the flag.
    void StopBusyWork() override { Calls << "stop"; }
    QString GetBusyDescription() override { return "It records."; }
    void Uninit() override { Calls << "uninit"; }

    // Hands over the notes and leaves an empty list, so each check sees just the calls since the
    // previous one.
    QStringList TakeCalls() { return std::exchange(Calls, {}); }

    QStringList Calls;
    bool Busy = false;
};

CMainWindowManager& Windows()
{
    return *CUiSingleton<CMainWindowManager>::Instance();
}

QStringList Tabs(const CBaseDragFrame& frame)
{
    QStringList ids;
    // The first string in a tab's data is the page's frame id; a tab without data yields an empty
    // string.
    for (int tab = 0; tab < frame.GetTabBar()->count(); ++tab)
        ids << frame.GetTabBar()->tabData(tab).toStringList().value(0);
    return ids;
}

// The target is in global coordinates, while QTest wants them relative to the bar. It is converted
// again for the release, which keeps it right if the move has shifted the bar.
void PullTab(CBaseDragFrame& frame, int tab, const QPoint& target)
{
    QTabBar* bar = frame.GetTabBar();
    const QPoint start = bar->tabRect(tab).center();
    QTest::mousePress(bar, Qt::LeftButton, {}, start);
    QTest::mouseMove(bar, bar->mapFromGlobal(target));
    QTest::mouseRelease(bar, Qt::LeftButton, {}, bar->mapFromGlobal(target));
}

// Goes straight to the accounts, without a dialog, and returns false if the login is refused.
bool SignIn(const char* name)
{
    return Rivet::CSingleton<sentrel::CSystemManager>::Instance()->GetUserConfig()->Login(name, "secret");
}

} // namespace

// The real start-up in an empty folder, on two screens.
class StartUpTest : public QObject {
    Q_OBJECT

public:
    explicit StartUpTest(CSentrelApplication& application)
        : m_application(application)
    {
    }

private slots:
    void AFailureIsToldAndWhatHasStartedIsStopped()
    {
        // The test's folder has no reference copies of the databases.
        const Answer answer(Answer::Confirm);
        QVERIFY(!m_application.Init());
        QVERIFY2(answer.Text().contains("databases cannot be opened"), qPrintable(answer.Text()));
        // Clears up after a start that broke off halfway; the next test calls Init() on the same
        // object.
        m_application.UnInit();
        QFile log(GetTargetPathFile("log/client.log"));
        QVERIFY(log.open(QIODevice::ReadOnly));
        QVERIFY(log.readAll().contains("InitDatabase Failed."));
    }

    void TheNextStartSucceeds()
    {
        const QDir shipped(QCoreApplication::applicationDirPath() + "/../bin/maintain");
        QDir(GetTargetPathFile({})).mkpath(GetTargetPathFile("maintain"));
        for (const QString& name : shipped.entryList(QDir::Files))
            QFile::copy(shipped.filePath(name), GetTargetPathFile("maintain/" + name));
        QVERIFY(fixtures::CopyDatabases({"System"}));
        // The accounts and settings are prepared through the manager itself and then unloaded, so
        // that Init() has to read them back from disk.
        auto& system = *Rivet::CSingleton<sentrel::CSystemManager>::Instance();
        system.LoadAll();
        QVERIFY(system.GetUserConfig()->AddUser("root", "secret", sentrel::UserRole::SuperUser));
        QVERIFY(system.GetUserConfig()->AddUser("Otto", "secret", sentrel::UserRole::Operator));
        QVERIFY(SignIn("root"));
        // Root is signed in when this is saved, and the start below signs root in again without a
        // dialog.
        system.GetSystemConfig()->SetEnableAutoLogin(true);
        QVERIFY(system.GetSystemConfig()->Save());
        system.UnloadAll();

        QVERIFY(m_application.Init());
        QCOMPARE(system.GetUserConfig()->GetCurrentUser()->GetName(), "root");
        for (const char* frameId : {"First", "Second"}) {
            m_pages << new Page(frameId);
            // With an empty plug-in id the registry owns the page, so the test keeps plain
            // pointers and does not delete them.
            CUiSingleton<CViewStoregeManager>::Instance()->AddView(m_pages.last(), {});
        }
    }

    void PagesOpenAndCloseInTabs()
    {
        CMainWindow window;
        window.show();
        CBaseDragFrame& frame = *window.GetDragFrame();
        QCOMPARE(Tabs(frame), QStringList{"ControlPanel"});
        Windows().ShowPage("Second", {});
        Windows().ShowPage("First", {});
        Windows().ShowPage("Second", {});
        // Second was requested twice but has one tab and, as checked below, one "open": the
        // repeated request just brings it to the front. First stands before it although it was
        // requested later.
        QCOMPARE(Tabs(frame), QStringList({"ControlPanel", "First", "Second"}));
        QVERIFY(m_pages[1]->isVisible() && !m_pages[0]->isVisible());
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList{"open"});

        m_pages[1]->Busy = true;
        {
            const Answer answer(Answer::Cancel);
            // Cancelling makes CloseTab() return false, and the page is asked but neither stopped
            // nor closed.
            QVERIFY(!frame.CloseTab(2));
            QVERIFY(answer.Text().contains("It records. Stop it now?"));
        }
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList{"busy?"});
        const Answer answer(Answer::Confirm);
        QVERIFY(frame.CloseTab(2));
        // The order matters: work is stopped before the page is closed.
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList({"busy?", "stop", "close"}));
        // A closed page must have no parent left, since Qt deletes children together with their
        // parent. The neighbouring tab's page takes its place.
        QVERIFY(!m_pages[1]->parent() && m_pages[0]->isVisible());
    }

    void PulledTabsGetAWindow()
    {
        CMainWindow window;
        window.show();
        Windows().ShowPage("First", {});
        Windows().ShowPage("Second", {});
        // Drops the notes from opening, so that the last check covers the pulling alone.
        for (Page* page : m_pages)
            page->TakeCalls();

        CBaseDragFrame& main = *window.GetDragFrame();
        // Tab 0 is the control panel, which cannot be pulled out even when dropped 40 pixels
        // beyond the window's corner.
        PullTab(main, 0, window.geometry().bottomRight() + QPoint(40, 40));
        QCOMPARE(Windows().GetDragFrames().size(), 1); // the control panel stays
        PullTab(main, 1, window.geometry().bottomRight() + QPoint(40, 40));
        QCOMPARE(Windows().GetDragFrames().size(), 2);
        // Becomes null when the window is deleted, which is awaited further down.
        QPointer<CBaseDragFrame> other = Windows().GetDragFrames().last();
        QCOMPARE(Tabs(*other), QStringList{"First"});
        QVERIFY(m_pages[0]->isVisible() && m_pages[0]->window() == other);

        // Set beside the main window, so that the centre of one does not lie on the other.
        other->move(window.geometry().topRight() + QPoint(20, 0));
        // First has left, so Second has moved up to index 1.
        PullTab(main, 1, other->geometry().center());
        QCOMPARE(Tabs(*other), QStringList({"First", "Second"}));
        PullTab(*other, 0, window.geometry().center());
        // Index 0 again, because Second moved up when First was pulled out.
        PullTab(*other, 0, window.geometry().center());
        QCOMPARE(Tabs(main), QStringList({"ControlPanel", "First", "Second"}));
        // The emptied window disappears on its own, but perhaps not before events are processed,
        // hence the waiting check.
        QTRY_VERIFY(!other);
        for (Page* page : m_pages)
            QCOMPARE(page->TakeCalls(), QStringList()); // it was never closed
    }

    void WindowsComeBack()
    {
        const QString path = GetTargetPathFile("ClientRestore.xml");
        auto& restore = *CUiSingleton<CClientRestoreMgr>::Instance();
        {
            CMainWindow window;
            window.show();
            // The second screen begins at x = 1920, so the window starts 80 pixels into it and
            // ends at 3024, short of the screen's edge at 3200.
            window.setGeometry(2000, 40, 1024, 768); // on the second screen
            Windows().ShowPage("Second", {});
            Windows().ShowPageInNewWindow("First", {}, true);
            Windows().GetDragFrames().last()->setGeometry(100, 60, 900, 700);
            // Saved while both windows still exist, as the block's end destroys the main window.
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        {
            // No page is requested here; the tabs, the current tab and the second window all come
            // from the loaded file.
            CMainWindow window;
            window.show();
            QCOMPARE(window.geometry(), QRect(2000, 40, 1024, 768));
            QCOMPARE(Tabs(*window.GetDragFrame()), QStringList({"ControlPanel", "Second"}));
            QCOMPARE(window.GetDragFrame()->GetTabBar()->currentIndex(), 1);
            QVERIFY(window.GetDragFrame()->GetTabBar()->height() > 0);
            // The main window counts as 0, so the window that was opened for First is 1.
            QCOMPARE(restore.FindWindowOfPage("First", {}), 1);
            QCOMPARE(restore.GetDragFrame(1)->geometry(), QRect(100, 60, 900, 700));
            // The file is written once more, now from full screen, to see whether the normal size
            // survives as well.
            window.ShowFullScreen(&window);
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        {
            CMainWindow window;
            window.show();
            QVERIFY(window.isFullScreen());
            QCOMPARE(window.screen()->name(), "right");
            // normalGeometry() is the geometry outside full screen; it must still be the one set
            // in the first block, two saves earlier.
            window.ShowNormal(&window, window.normalGeometry().size());
            QCOMPARE(window.geometry(), QRect(2000, 40, 1024, 768));
        }

        // The screen is gone, and so is a page.
        QFile file(path);
        QVERIFY(file.open(QIODevice::ReadWrite));
        // The quotes are part of the search, so that whole values are replaced and not parts of
        // longer words.
        const QByteArray text = file.readAll().replace("\"right\"", "\"gone\"").replace("\"First\"", "\"Removed\"");
        // Reading has left the position at the end, and the old text is cut off so that no
        // remainder can follow the new one.
        QVERIFY(file.seek(0) && file.resize(0) && file.write(text) == text.size());
        file.close();
        QVERIFY(restore.Load(path));
        const CMainWindow window;
        // With its screen unknown, the window moves completely onto the primary screen and keeps
        // its size. The window that held the removed page is not created, so one frame remains.
        QVERIFY(QGuiApplication::primaryScreen()->availableGeometry().contains(window.geometry()));
        QCOMPARE(window.size(), QSize(1024, 768));
        QCOMPARE(Windows().GetDragFrames().size(), 1);

        // A failed Load() also empties the list read before, so that no outdated windows come
        // back.
        QVERIFY(!restore.Load(GetTargetPathFile("System")));
        QVERIFY(restore.GetWindows().isEmpty());
    }

    void OnlyWhoMayClosesTheClient()
    {
        CMainWindow window;
        window.show();
        Windows().ShowPage("First", {});
        m_pages[0]->TakeCalls();
        m_pages[0]->Busy = true;
        QVERIFY(SignIn("Otto"));
        // Otto lacks the right to close the client and is refused without a question, so no Answer
        // is prepared.
        QVERIFY(!window.close());
        QVERIFY(SignIn("root"));
        {
            const Answer answer(Answer::Cancel);
            QVERIFY(!window.close());
            QVERIFY(!answer.Text().isEmpty());
        }
        // Neither attempt reached the page: the right is checked first, then the user is asked,
        // and busy pages come after that.
        QCOMPARE(m_pages[0]->TakeCalls(), QStringList());

        // Removed so that its existence at the end proves that closing has written it.
        QFile::remove(GetTargetPathFile("ClientRestore.xml"));
        // Runs once exec() is processing events, since closing the window is what ends that loop.
        QTimer::singleShot(0, &window, [&window] {
            const Answer answer(Answer::Confirm);
            window.close();
        });
        QCOMPARE(m_application.exec(), 0);
        // A single confirmation covers the busy page too: it is stopped without a second dialog,
        // then released with "uninit" and without "close".
        QCOMPARE(m_pages[0]->TakeCalls(), QStringList({"busy?", "stop", "uninit"}));
        QVERIFY(QFile::exists(GetTargetPathFile("ClientRestore.xml")));
    }

    void ASecondStartShowsTheFirst()
    {
        // Two objects with the same name in one process stand for two starts of the client.
        CSingleInstance first("test");
        CSingleInstance second("test");
        QVERIFY(first.IsFirst() && !second.IsFirst());
        const QSignalSpy activated(&first, &CSingleInstance::SignalActivate);
        second.ActivateFirst();
        // The request may reach the first instance only once events are processed, so the check
        // waits for it.
        QTRY_COMPARE(activated.size(), 1);
    }

    void AfterACrashItStartsAgain()
    {
        QTemporaryDir home;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("SENTREL_HOME", home.path());
        // Returns nothing while the file is missing, so the log can be polled before the client
        // has created it.
        const auto read = [](const QString& path) {
            QFile file(path);
            return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
        };
        const QString reference = "maintain/Setup.xml.benchmark";
        const QString programFolder = QCoreApplication::applicationDirPath() + "/../bin/";
        // The second round starts in the folder that the killed first client left behind.
        for (int start = 0; start < 2; ++start) {
            // Otherwise the second round would find the success lines of the first.
            QFile::remove(home.filePath("log/client.log"));
            // As an earlier release has left it.
            QDir(home.path()).mkdir("maintain");
            QFile earlier(home.filePath(reference));
            QVERIFY(earlier.open(QIODevice::WriteOnly) && earlier.write("<Setup/>") > 0);
            earlier.close();
            QProcess client;
            client.setProcessEnvironment(environment);
            client.start(programFolder + "sentrel", QStringList());
            const auto log = [&] { return read(home.filePath("log/client.log")); };
            QTRY_VERIFY_WITH_TIMEOUT(log().contains("InitGui Success."), 30000);
            QVERIFY2(log().contains("InitStreamServer Success."), log());
            // The outdated reference file must have been replaced by the one shipped with the
            // program.
            QCOMPARE(read(home.filePath(reference)), read(programFolder + reference));
            // Ends the process without any chance to clean up, which is the crash.
            client.kill();
            QVERIFY(client.waitForFinished());
        }
    }

    void cleanupTestCase()
    {
        m_application.UnInit();
        QVERIFY(!GetControlPanelManagerObject());
    }

private:
    CSentrelApplication& m_application;
    // First is at index 0 and Second at 1.
    QList<Page*> m_pages;
};

// The environment is set before the application is constructed, because Qt picks its platform
// then. The temporary folders are declared earlier than the application and therefore outlive it.
int main(int argc, char** argv)
{
    QTemporaryDir home;
    QTemporaryDir settings;
    QFile screens(settings.filePath("screens.json"));
    if (!screens.open(QIODevice::WriteOnly))
        return 1;
    // The screens lie side by side: the left covers x from 0 to 1919, the right from 1920 to 3199.
    screens.write(R"({"screens": [
        {"name": "left", "x": 0, "y": 0, "width": 1920, "height": 1080, "logicalDpi": 96, "dpr": 1},
        {"name": "right", "x": 1920, "y": 0, "width": 1280, "height": 1024, "logicalDpi": 96, "dpr": 1}]})");
    // Closing writes out buffered text before Qt reads the file.
    screens.close();
    qputenv("SENTREL_HOME", home.path().toLocal8Bit());
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" + screens.fileName().toLocal8Bit());

    CSentrelApplication application(argc, argv);
    StartUpTest test(application);
    return QTest::qExec(&test, argc, argv);
}

#include "StartUpTest.moc"
