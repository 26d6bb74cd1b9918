/*
 * Types sixteen letters through the X server while six motion alarms come in, then prints how many
 * arrived, whether the picture is in front and which window has the keyboard. Each slot sets up
 * its scenes and hands TypeAmongAlarms a function that counts the letters at that place. The
 * results are printed, not checked, so somebody has to read them. It needs an X11 desktop with
 * xdotool, xev and stdbuf. The slots share one client, and what one scene leaves open is there for
 * the next.
 */
#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/Windows.h"
#include "ui/Alarm/Alarms.h"
#include "ui/AlarmPanel/AlarmPreview.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/LocalPlayer/BasePlayWnd.h"

#include <QKeyEvent>
#include <QLineEdit>
#include <QProcess>
#include <QScreen>

using namespace fixtures;

static const QString Letters = "abcdefghijklmnop";

// Counts how many different letters arrived, whatever their order: "aab" gives 2.
static qsizetype CountLetters(const QString& text)
{
    return std::ranges::count_if(Letters, [&text](QChar key) { return text.contains(key); });
}

// Each line of its output is one place in which somebody types while alarms come, and says who has the keyboard
// afterwards.
class DesktopTrial : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient();
        for (const auto& camera : ImportDevice().GetCameras()) {
            const sentrel::ClientLinkageParam preview(false, false, false, true, false, camera->GetID());
            QVERIFY(camera->SetEventParam(sentrel::ClientEvent::Motion, &preview));
        }
        MainWindow().setGeometry(100, 100, 1280, 800);
        Click(FindPanel(), "m_pAlarmAutoPreviewBtn");
    }

    void InTheClient()
    {
        ShowPage("RecordSchedule");
        // TypeAmongAlarms does not close the picture, so the order of the scenes matters: the
        // second starts with what the first left open, and close() comes before those that start
        // without it.
        TypeInto("page", MainWindow());
        TypeInto("page, picture open", MainWindow());
        TypeInDialog("dialog, picture open");
        TypeInDialog("dialog as wide as the screen", MainWindow().screen()->availableSize().width());
        FindPicture()->close();
        TypeInDialog("dialog");
        Sentrel::CMainWindowManager::Instance()->ShowPageInNewWindow("RecordSchedule", {}, true);
        TypeInto("page in a window of its own", *ShowPage("RecordSchedule").window());
    }

    // A page waits for a device, but not long enough for the wait dialog to appear.
    void DuringAShortWait()
    {
        ShowPage("RecordSchedule");
        MainWindow().activateWindow();
        QTest::qWait(500);
        SentrelGUIToolkit::CWaitWatcher::RunAndWait(
            [] {
                Center().ClearAlarms();
                Site("alarm Gate motion 1");
                QThread::msleep(150);
            },
            &MainWindow(), "Waiting...");
        // A click through the X server goes to whatever window lies at that place, while
        // QTest::mouseClick would hand it straight to a widget.
        const QPoint place = MainWindow().mapToGlobal(QPoint(400, 10));
        QProcess::execute(
            "xdotool", {"mousemove", QString::number(place.x()), QString::number(place.y()), "click", "1"});
        // The event loop stood still while xdotool ran, so the click is handled during this wait.
        QTest::qWait(500);
        std::printf("%-32s picture %s\n", "click after a short wait", IsPictureSeen() ? "seen" : "NOT seen");
        FindPicture()->close();
    }

    void WithThePlayer()
    {
        ShowPage("RecordSchedule");
        CBasePlayWnd player(&MainWindow(), true);
        const auto type = [&](const char* place) {
            SentrelGUIToolkit::BringToFront(player);
            QVERIFY(QTest::qWaitForWindowActive(&player));
            QTest::qWait(500);
            // Cleared after the wait, so that only keys from this scene count.
            m_keys.clear();
            TypeAmongAlarms(place, [this] { return CountLetters(m_keys); });
        };
        // Keys count when they reach the player itself, or when a child ignores them and they are
        // passed up to it.
        player.installEventFilter(this);
        type("player");
        FindPicture()->close();
        TypeInto("page, player before it", MainWindow());
        SentrelGUIToolkit::BringToFront(player);
        // Puts the player where the picture is, so that the two overlap.
        player.move(FindPicture()->pos());
        QTest::qWait(500);
        TypeInto("page, player before the picture", MainWindow());
        type("player, picture open");
    }

    void InAnotherProgram()
    {
        QProcess other; // before the middle of the client, where the picture opens
        // Without stdbuf, xev would hold back its output in a block buffer, as it writes to a
        // pipe. Its window spans 300 to 1200 across and 200 to 800 down, around the client's
        // middle at 740, 500.
        other.start("stdbuf", {"-oL", "xev", "-geometry", "900x600+300+200", "-event", "keyboard"});
        const auto countKeys = [&other] {
            other.waitForReadyRead(1000);
            const QString keys = other.readAll();
            // xev ends a key's name with a bracket, as in "keysym 0x61, a)", so the pattern does
            // not match letters in other words. readAll empties the buffer, so each scene counts
            // only new output.
            return std::ranges::count_if(Letters, [&](QChar key) { return keys.contains(QString(", %1)").arg(key)); });
        };
        const auto activate = [] {
            QTest::qWait(500);
            // With --sync, xdotool returns only once the window is active, so typing does not
            // start too early.
            QProcess::execute("xdotool", {"search", "--name", "Event Tester", "windowactivate", "--sync"});
        };
        activate();
        TypeAmongAlarms("other program", countKeys);
        activate();
        TypeAmongAlarms("other program, picture open", countKeys);
        MainWindow().showMinimized();
        // Minimising the client can move the keyboard elsewhere, so the other program is activated
        // again afterwards.
        activate();
        TypeAmongAlarms("client minimised, picture open", countKeys);
        FindPicture()->close();
        TypeAmongAlarms("client minimised", countKeys);
        activate();
        TypeAmongAlarms("client minimised, covered", countKeys);
        if (!MainWindow().isMinimized())
            std::printf("The client is no longer minimised.\n");
        other.kill();
        other.waitForFinished();
    }

private:
    static CAlarmPreview* FindPicture() { return FindPanel().findChild<CAlarmPreview*>(); }

    // An open picture counts as seen only if it is the topmost window at its own centre, so one
    // covered there does not.
    static bool IsPictureSeen()
    {
        const CAlarmPreview* picture = FindPicture();
        return picture && QApplication::topLevelAt(picture->geometry().center()) == picture;
    }

    static QByteArray FindKeyboard()
    {
        QProcess question;
        // Qt knows only the focus within its own program, so the X server is asked. The first
        // command finds the window and the second prints its name.
        question.start("xdotool", {"getwindowfocus", "getwindowname"});
        question.waitForFinished();
        return question.readAll().trimmed();
    }

    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::KeyPress)
            m_keys += static_cast<QKeyEvent*>(event)->text();
        // False lets the key go on to the player, so that listening does not change what it does.
        return false;
    }

    static void TypeInDialog(const char* place, int width = 0)
    {
        // The handler is handed over before the click below, which brings up the dialog that it
        // works on.
        InDialog([place, width](QWidget& dialog) {
            if (width > 0) {
                dialog.setFixedWidth(width);
                dialog.move(0, dialog.y());
            }
            TypeInto(place, dialog);
            QEventLoop open; // ends with the dialog, which then goes at once, as for an operator
            connect(qobject_cast<QDialog*>(&dialog), &QDialog::finished, &open, &QEventLoop::quit);
            // Started detached and after the connect, so the loop is there to notice the end of
            // the dialog. It runs until finished comes, so Escape has to reach the dialog.
            QProcess::startDetached("xdotool", {"key", "Escape"});
            open.exec();
        });
        Click(ShowPage("AccountManagement"), "pAddBtn");
        QTest::qWait(500);
        // A second line for the same scene, with the place left blank: who has the keyboard once
        // the dialog is gone.
        std::printf("%-60s afterwards: %s\n", "", FindKeyboard().constData());
    }

    // Uses the first line edit that is visible and enabled, and empties it so that letters from an
    // earlier scene do not count.
    static void TypeInto(const char* place, QWidget& window)
    {
        window.activateWindow();
        for (QLineEdit* field : window.findChildren<QLineEdit*>()) {
            if (!field->isVisible() || !field->isEnabled())
                continue;
            field->setFocus();
            field->clear();
            QTest::qWait(500);
            return TypeAmongAlarms(place, [field] { return CountLetters(field->text()); });
        }
        QFAIL("There is nothing to type into.");
    }

    static void TypeAmongAlarms(const char* place, const std::function<qsizetype()>& countArrived)
    {
        Center().ClearAlarms();
        Settle();
        QProcess keys;
        // Sixteen letters at 60 ms take about 1 s, and the alarms come at least 200 ms apart, so
        // the first ones fall between letters.
        keys.start("xdotool", {"type", "--delay", "60", Letters});
        for (int camera = 1; camera <= 6; ++camera) {
            QTest::qWait(200);
            Site(QString("alarm Gate motion %1").arg(camera));
        }
        keys.waitForFinished();
        // waitForFinished does not run the event loop, so letters still queued reach their widget
        // here, before they are counted.
        QTest::qWait(500);
        std::printf("%-32s %2d of %d letters, picture %-8s, keyboard: %s\n", place, int(countArrived()),
            int(Letters.size()), IsPictureSeen() ? "seen" : "NOT seen", FindKeyboard().constData());
    }

    QString m_keys;
};

SENTREL_CLIENT_TEST_MAIN(DesktopTrial)
#include "DesktopTrial.moc"
