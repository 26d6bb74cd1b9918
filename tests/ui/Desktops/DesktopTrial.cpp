#include "ui/Alarm/Alarms.h"
#include "ui/AlarmPanel/AlarmPreview.h"
#include "ui/Base/MainWindowManager.h"

#include <QLineEdit>
#include <QProcess>

using namespace fixtures;

static const QString Letters = "abcdefghijklmnop";

// Each line of its output is one place in which somebody types while alarms come.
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
        TypeInto("page", MainWindow());
        TypeInto("page, picture open", MainWindow());
        InDialog([this](QWidget& dialog) { TypeInto("dialog", dialog); });
        Click(ShowPage("AccountManagement"), "pAddBtn");
        Sentrel::CMainWindowManager::Instance()->ShowPageInNewWindow("RecordSchedule", {}, true);
        TypeInto("page in a window of its own", *ShowPage("RecordSchedule").window());
    }

    void InAnotherProgram()
    {
        QProcess other;
        other.start("stdbuf", {"-oL", "xev", "-geometry", "400x300+1450+700", "-event", "keyboard"});
        const auto countKeys = [&other] {
            other.waitForReadyRead(1000);
            const QString keys = other.readAll();
            return std::ranges::count_if(Letters, [&](QChar key) { return keys.contains(QString(", %1)").arg(key)); });
        };
        const auto activate = [] {
            QTest::qWait(500);
            QProcess::execute("xdotool", {"search", "--name", "Event Tester", "windowactivate", "--sync"});
        };
        activate();
        TypeAmongAlarms("other program", countKeys);
        MainWindow().showMinimized();
        activate();
        TypeAmongAlarms("client minimised, picture open", countKeys);
        FindPicture()->close();
        TypeAmongAlarms("client minimised", countKeys);
        FindPicture()->move(1450, 700);
        activate();
        TypeAmongAlarms("client minimised, covered", countKeys);
        if (!MainWindow().isMinimized())
            std::printf("The client is no longer minimised.\n");
        other.kill();
        other.waitForFinished();
    }

private:
    static CAlarmPreview* FindPicture() { return FindPanel().findChild<CAlarmPreview*>(); }

    static void TypeInto(const char* place, QWidget& window)
    {
        window.activateWindow();
        for (QLineEdit* field : window.findChildren<QLineEdit*>()) {
            if (!field->isVisible() || !field->isEnabled())
                continue;
            field->setFocus();
            field->clear();
            QTest::qWait(500);
            return TypeAmongAlarms(place, [field] {
                return std::ranges::count_if(Letters, [field](QChar key) { return field->text().contains(key); });
            });
        }
        QFAIL("There is nothing to type into.");
    }

    static void TypeAmongAlarms(const char* place, const std::function<qsizetype()>& countArrived)
    {
        Center().ClearAlarms();
        Settle();
        QProcess keys;
        keys.start("xdotool", {"type", "--delay", "60", Letters});
        for (int camera = 1; camera <= 6; ++camera) {
            QTest::qWait(200);
            Site(QString("alarm Gate motion %1").arg(camera));
        }
        keys.waitForFinished();
        QTest::qWait(500);
        const CAlarmPreview* picture = FindPicture();
        const bool isSeen = picture && QApplication::topLevelAt(picture->geometry().center()) == picture;
        std::printf("%-32s %2d of %d letters, picture %s\n", place, int(countArrived()), int(Letters.size()),
            isSeen ? "seen" : "NOT seen");
    }
};

SENTREL_CLIENT_TEST_MAIN(DesktopTrial)
#include "DesktopTrial.moc"
