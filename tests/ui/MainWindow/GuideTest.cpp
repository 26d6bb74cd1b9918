/*
 * Drives the guide dialog through the real main window: when it opens by itself, how it takes a
 * page from the window and gives it back, and how its steps and buttons follow one another. Groups
 * are written to the database and loaded anew, since the group manager holds them in memory.
 * Handlers and answers for modal dialogs are set before the call that opens the dialog, because
 * that call returns only after the dialog has closed.
 */
#include "fixtures/client/Client.h"
#include "platform/common/EntityDBConn.h"
#include "platform/toolkit/ScrollRoom.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/DeviceManagement/ResourceMgr.h"
#include "ui/MainWindow/MainDragFrame.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/MainWindow/Title/Guide/GuideDlg.h"
#include "ui/RecordSchedule/RecordSchedule.h"

#include <QPushButton>
#include <QScreen>
#include <QTreeView>

using namespace fixtures;
using namespace Sentrel;

class GuideTest : public QObject {
    Q_OBJECT

    static void LoadGroups(const QStringList& rows)
    {
        // The manager lets go of its groups before the table changes and reads them again
        // afterwards, so memory and table agree. Each row begins with its table's name, which lets
        // a data row fill a table other than Grouping; the DELETE empties Grouping alone.
        auto* database = Rivet::CSingleton<sentrel::CEntityDBConn>::Instance();
        auto* groups = Rivet::CSingleton<sentrel::CGroupManager>::Instance();
        groups->Unload();
        QVERIFY(database->Execute("DELETE FROM Grouping"));
        for (const QString& row : rows)
            QVERIFY(database->Execute("INSERT INTO " + row.toStdString()));
        groups->Load();
    }

    // The buttons on offer, from left to right.
    static QStringList Buttons(const CGuideDlg& guide)
    {
        QStringList texts;
        // The order of these names makes the order of the result. The guide must be shown first,
        // as isVisible() is false for every child of a hidden dialog.
        for (const char* name : {"pBackBtn", "pHomeBtn", "pNextBtn", "pLinkBtn", "pStatusBtn"}) {
            const auto* button = guide.findChild<QPushButton*>(name);
            if (button->isVisible())
                texts << button->text();
        }
        return texts;
    }

private slots:
    void initTestCase() { StartClient(); }

    void opensWhileAllGroupsAreEmpty_data()
    {
        QTest::addColumn<QStringList>("rows");
        QTest::addColumn<bool>("opens");
        const QString yard = "Grouping VALUES(1, 'Yard', 0)";
        const QString gate = "Grouping VALUES(2, 'Gate', 1)";
        QTest::newRow("no group") << QStringList{} << true;
        QTest::newRow("empty groups") << QStringList{yard, gate} << true;
        QTest::newRow("a decode output") << QStringList{yard, gate, "DecodeOutputNode VALUES(1, 'Wall', 2, 0, 'p', 1)"}
                                         << false;
    }

    void opensWhileAllGroupsAreEmpty()
    {
        QFETCH(QStringList, rows);
        LoadGroups(rows);
        CMainWindow window;
        window.show();
        int opened = 0;
        // Runs while the guide is open. A count of 1 means that the nested call added no second
        // guide; if none opens by itself, the handler does not run and opened stays 0.
        InDialog<CGuideDlg>([&](CGuideDlg&) {
            window.OnOpenGuide(); // so does the window's own timer: no second one may open
            opened = int(window.findChildren<CGuideDlg*>().size());
        });
        window.OnOpenGuide();
        QFETCH(const bool, opens);
        QCOMPARE(opened, opens ? 1 : 0);
        // The handler is still waiting in this case, so a guide is opened directly for it. This
        // comes after the comparison because the handler changes opened.
        if (!opens)
            CGuideDlg(&window).exec(); // as from the menu
    }

    void borrowsThePageOfItsStep()
    {
        CMainWindow window;
        window.show();
        SentrelGUIToolkit::CUiSingleton<CMainWindowManager>::Instance()->ShowPage("ResourceManagement", "");
        auto* page = window.findChild<CResourceMgr*>();
        QVERIFY(page && page->isVisible());
        const QTabBar* tabs = page->findChild<QTabBar*>();
        const auto offersTypes = [page] {
            return FindRow(Find<QTreeView>(*page, "m_pDeviceTreeView"), "Add Device Type").isValid();
        };
        // Differs from the server tab that the first step selects, so that the return to it can be
        // seen at the end.
        page->SetCurrentTab(CResourceMgr::GroupTab);
        {
            // The inner block ends the guide's life before the checks below: they look at what its
            // destructor has put back.
            CGuideDlg guide(&window);
            guide.show();
            Click(guide, "pLinkBtn");
            QVERIFY(guide.isAncestorOf(page) && page->isVisible());
            QVERIFY(!tabs->isVisible() && !offersTypes());
            QCOMPARE(page->GetCurrentTab(), CResourceMgr::ServerTab);
            Screenshot(guide, "GuideDevices");
            Click(guide, "pNextBtn");
            QCOMPARE(page->GetCurrentTab(), CResourceMgr::GroupTab);
            Screenshot(guide, "GuideGroups");
            // Back to the step with the server tab. Without this click the group tab would still
            // be current from the second step, and the last comparison could not tell a restored
            // tab from a left one.
            Click(guide, "pBackBtn");
        }
        QVERIFY(tabs->isVisible() && offersTypes());
        QCOMPARE(page->GetCurrentTab(), CResourceMgr::GroupTab);
        QVERIFY(window.GetDragFrame()->isAncestorOf(page) && page->isVisible());
    }

    void largeStepScrollsAndReturnLeadsOn()
    {
        // The minimum size is meant to exceed the screen, so the step can be shown only in part.
        // Three Returns pass the welcome and the two device steps; the focus widget is fetched
        // anew for each, since the focus may move with the step.
        CGuideDlg guide(&MainWindow());
        auto* large = guide.findChild<CRecordSchedule*>();
        large->setMinimumSize(2500, 1500);
        guide.show();
        QVERIFY(QTest::qWaitForWindowActive(&guide));
        for (int step = 0; step < 3; ++step)
            QTest::keyClick(guide.focusWidget(), Qt::Key_Return);
        QVERIFY(large->isVisible());
        QVERIFY(guide.screen()->availableGeometry().contains(guide.geometry()));
        const auto* complete = guide.findChild<QPushButton*>("pStatusBtn");
        // visibleRegion() leaves out what the parents clip: the button must be whole, while the
        // large step must be cut off in width.
        QCOMPARE(complete->visibleRegion().boundingRect(), complete->rect());
        QVERIFY(large->visibleRegion().boundingRect().width() < large->width());
        QVERIFY(guide.findChild<SentrelGUIToolkit::CScrollRoom*>());
    }

    void stepsAndTheirButtons()
    {
        ImportDevice();
        CMainWindow window;
        window.show();
        CGuideDlg guide(&window);
        auto* record = guide.findChild<CRecordSchedule*>();
        guide.show();
        QCOMPARE(Buttons(guide), QStringList({"Config Device and Record Schedule", "Close"}));
        Click(guide, "pLinkBtn");
        QCOMPARE(Buttons(guide), QStringList({"HomePage", "Next", "Complete"}));
        Click(guide, "pNextBtn");
        QCOMPARE(Buttons(guide), QStringList({"Previous", "HomePage", "Next", "Complete"}));
        Click(guide, "pNextBtn");
        QVERIFY(record->isVisible());
        auto& cameras = Find<QTreeView>(*record, "m_pGroupView");
        // The first child of the first row, a camera below its group. GetCameraID() is -1 until
        // the selection has arrived, hence the wait.
        cameras.setCurrentIndex(cameras.model()->index(0, 0, cameras.model()->index(0, 0)));
        QTRY_VERIFY(record->GetCameraID() != -1);
        Screenshot(guide, "GuideRecording");
        // Toggling the box makes an unsaved edit, and the answer is queued before leaving. No
        // dialog left to come proves that the question was really asked.
        const auto leaveWithAnEdit = [&](auto leave) {
            Click(*record, "m_pCheckBoxDVR");
            AnswerNo("do you want to save?");
            leave();
            QCOMPARE(DialogsToCome(), 0);
        };
        QCOMPARE(Buttons(guide), QStringList({"Previous", "HomePage", "Complete"}));
        leaveWithAnEdit([&] { Click(guide, "pBackBtn"); });
        Click(guide, "pNextBtn");
        leaveWithAnEdit([&] { QTest::keyClick(&guide, Qt::Key_Escape); });
        QVERIFY(!guide.isVisible());

        // Escape has rejected the dialog, so Accepted below can come only from the Complete
        // button.
        guide.show();
        Click(guide, "pStatusBtn");
        QCOMPARE(guide.result(), int(QDialog::Accepted));
        QCOMPARE(window.GetDragFrame()->GetTabBar()->tabText(0), "Control Panel");
    }
};

SENTREL_CLIENT_TEST_MAIN(GuideTest)
#include "GuideTest.moc"
