/*
 * Checks the notices that stack up at the lower right of the screen, and the tool tips. The tests
 * show notices through CInformationDlg and find them again as visible labels among the widgets of
 * the application. ShownNotices sorts them by the height of their windows on the screen, so lists
 * of texts read from the bottom of the stack to its top, normally oldest first. Notices belong to
 * no test and would outlast it, so cleanup hides those that are left.
 */
#include "platform/toolkit/InformationDlg.h"
#include "fixtures/TestMain.h"
#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/ToolTip.h"

#include <QApplication>
#include <QLabel>
#include <QPushButton>
#include <QScreen>
#include <QTimer>
#include <QToolTip>

using namespace SentrelGUIToolkit;

namespace {

void Notice(const QString& text)
{
    CInformationDlg::ShowInformationAtScreenRightBottom(text);
}

// From the lowest to the highest.
QList<QLabel*> ShownNotices()
{
    QList<QLabel*> notices;
    for (QWidget* widget : QApplication::allWidgets()) {
        // A hidden widget stays in allWidgets until it is deleted, so a notice that has gone may
        // still be in the list.
        if (widget->objectName() == "InformationNotice" && widget->isVisible())
            notices << qobject_cast<QLabel*>(widget);
    }
    // Screen coordinates grow downwards, so the greatest y comes first. The window is compared
    // because the y of the label counts within its parent.
    std::sort(notices.begin(), notices.end(),
        [](const QLabel* a, const QLabel* b) { return a->window()->y() > b->window()->y(); });
    return notices;
}

QStringList ShownTexts()
{
    QStringList texts;
    for (const QLabel* notice : ShownNotices())
        texts << notice->text();
    return texts;
}

// Takes the leftmost pixel at half height, where the coloured edge runs, clear of the corners.
QColor EdgeOf(QWidget& window)
{
    return window.grab().toImage().pixelColor(0, window.height() / 2);
}

} // namespace

class InformationDlgTest : public QObject {
    Q_OBJECT

private slots:
    // QTest calls this after each test function, even when a check in it failed, so a leftover
    // notice can't spoil the order expected by the next one.
    void cleanup()
    {
        for (QLabel* notice : ShownNotices())
            notice->window()->hide();
    }

    void noticesLeaveTheButtonsOfADialogFree()
    {
        Notice("before the dialog");
        CBaseDialog dialog(nullptr, true);
        dialog.setModal(true);
        // 20 pixels short of the screen each way, so a notice can't avoid the dialog itself. It
        // has to keep off the button alone.
        dialog.setFixedSize(QApplication::primaryScreen()->availableSize() - QSize(20, 20));
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        const QPushButton& button = *dialog.GetCancelBtn();
        // Both rectangles are in screen coordinates: the button is mapped there, and the geometry
        // of a top-level window is there already.
        const auto isFree = [&] {
            const QRect place(button.mapToGlobal(QPoint()), button.size());
            return std::ranges::none_of(
                ShownNotices(), [&](const QLabel* notice) { return notice->window()->geometry().intersects(place); });
        };
        QVERIFY(isFree());
        Notice("over the dialog");
        QCOMPARE(ShownNotices().size(), 2);
        QVERIFY(isFree());

        const QSize large = dialog.size();
        // The notice is placed while the dialog is small and the corner is free. When the dialog
        // grows back, its button may come to lie under the notice, so the stack has to react to
        // the new size.
        dialog.setFixedSize(300, 200);
        Notice("beside the dialog");
        dialog.setFixedSize(large);
        QVERIFY(isFree());
    }

    void noticesLeaveThePanelFree()
    {
        QRect place = QApplication::primaryScreen()->availableGeometry();
        // The bottom of a QRect belongs to it, so this leaves a strip 36 pixels high along the
        // lower edge of the screen.
        place.setTop(place.bottom() - 35);
        QWidget panel(nullptr, Qt::FramelessWindowHint);
        panel.setGeometry(place);
        CUiSingleton<CNoticeStack>::Instance()->KeepClear(panel);
        panel.show();
        QVERIFY(QTest::qWaitForWindowExposed(&panel));
        Notice("over the panel");
        QVERIFY(!ShownNotices().first()->window()->geometry().intersects(panel.geometry()));

        // Now 216 pixels high, enough to reach the notice that was placed above the low strip.
        // Arrange is then called to move it.
        place.setTop(place.bottom() - 215);
        panel.setGeometry(place);
        CUiSingleton<CNoticeStack>::Instance()->Arrange();
        QVERIFY(!ShownNotices().first()->window()->geometry().intersects(panel.geometry()));
    }

    void refusalsLeaveTheirPlaceToTheNewest()
    {
        CInformationDlg::ShowNotice(NoticeKind::Failure, "device lost");
        // Each refusal takes the place of the one before, so of five just "Roof" is left. The
        // failure beneath them stays.
        for (const char* camera : {"Yard", "Dock", "Gate", "Lobby", "Roof"})
            CInformationDlg::ShowNotice(NoticeKind::Refusal, camera);
        CInformationDlg::ShowNotice(NoticeKind::Failure, "device lost again");
        QCOMPARE(ShownTexts(), QStringList({"device lost", "Roof", "device lost again"}));
        CInformationDlg::ShowNotice(NoticeKind::Refusal, "Yard");
        // The new refusal goes to the top and not to where "Roof" was, between the two failures.
        QCOMPARE(ShownTexts(), QStringList({"device lost", "device lost again", "Yard"}));
    }

    void noticesStandAboveOneAnother()
    {
        // Five notices fit at once, one of them taller, so the distances can't rest on one fixed
        // height.
        for (const char* text : {"1", "2", "3\nwith a second line", "4", "5"})
            Notice(text);
        const QRect screen = QApplication::primaryScreen()->availableGeometry();
        // Starts as an empty rectangle just under the screen. With a screen bottom of 1079 its top
        // is 1080, so the lowest notice may end at 1079 at most. After that each notice has to end
        // above the one before.
        QRect below(0, screen.bottom() + 1, 0, 0);
        for (const QLabel* notice : ShownNotices()) {
            const QRect place = notice->window()->geometry();
            QVERIFY(screen.contains(place));
            QVERIFY(place.bottom() < below.top());
            below = place;
        }
        Notice("6"); // takes the place of the oldest
        QCOMPARE(ShownTexts(), QStringList({"2", "3\nwith a second line", "4", "5", "6"}));
        // With "2" at index 0 this clicks the notice that begins with "3". A click closes it and
        // those above move down.
        QTest::mouseClick(ShownNotices().at(1), Qt::LeftButton);
        QCOMPARE(ShownTexts(), QStringList({"2", "4", "5", "6"}));
        // The lowest notice keeps 8 pixels of distance from the lower edge.
        QCOMPARE(ShownNotices().first()->window()->geometry().bottom(), screen.bottom() - 8);

        ShownNotices().first()->window()->hide(); // the next takes its place, and needs more room
        Notice("7\nwith a second\nand a third line");
        const QLabel* longest = ShownNotices().last();
        // The label wraps its text, so the height it needs depends on its width. A label that kept
        // the height of a shorter text would cut off the last lines.
        QVERIFY(longest->height() >= longest->heightForWidth(longest->width()));
    }

    void noticeOutlivesItsParentAndGoesByItself()
    {
        auto parent = std::make_unique<QWidget>();
        CInformationDlg::ShowInformationAtScreenRightBottom("<b>saved</b>", parent.get(), true);
        // A child widget would be deleted with its parent here, so the notice must not be a child
        // of it.
        parent.reset();
        QCOMPARE(ShownTexts(), QStringList("<b>saved</b>"));
        auto times = ShownNotices().first()->window()->findChildren<QTimer*>();
        QCOMPARE(times.size(), 1);
        QCOMPARE(times.first()->interval(), 5000);
        // Replaces the five seconds by zero, so the timer fires as soon as QTRY_VERIFY runs the
        // event loop.
        times.first()->start(0);
        QTRY_VERIFY(ShownTexts().isEmpty());
    }

    void sameTextStartsItsTimeAnew()
    {
        Notice("offline");
        Notice("other");
        auto* time = ShownNotices().first()->window()->findChild<QTimer*>();
        // An interval that no notice has by itself: finding 5000 afterwards proves that the timer
        // was started again and not merely left running.
        time->start(1000000);
        Notice("offline");
        QCOMPARE(time->interval(), 5000);
        QVERIFY(time->isActive());
        // The repeated text adds no second notice and leaves the first one in its place below
        // "other".
        QCOMPARE(ShownTexts(), QStringList({"offline", "other"}));
    }

    void failureGoesWhenItNoLongerHolds()
    {
        QWidget page;
        QWidget next;
        page.show();
        next.show();
        CInformationDlg::ShowNotice(NoticeKind::Failure, "device lost");
        CInformationDlg::ShowNotice(NoticeKind::Failure, "2 not saved", &page);
        CInformationDlg::ShowNotice(NoticeKind::Success, "5 saved", &page); // of the same deed
        QCOMPARE(ShownTexts(), QStringList({"device lost", "2 not saved", "5 saved"}));
        // Puts more than a second between the failure and the next success. What keeps "2 not
        // saved" up now is that the success comes from another page, not that both belong
        // together.
        QTest::qWait(1100);
        CInformationDlg::ShowNotice(NoticeKind::Success, "next saved", &next);
        QVERIFY(ShownTexts().contains("2 not saved"));
        // Once its page is hidden, the failure is gone by the next success. The success of that
        // page stays, and so does "device lost", which was shown without a page.
        page.hide();
        CInformationDlg::ShowNotice(NoticeKind::Success, "next saved again", &next);
        QCOMPARE(ShownTexts(), QStringList({"device lost", "5 saved", "next saved", "next saved again"}));
    }

    void failureLooksLikeOneAndStaysLonger()
    {
        CInformationDlg::ShowNotice(NoticeKind::Success, "saved");
        CInformationDlg::ShowNotice(NoticeKind::Failure, "not saved");
        QWidget* success = ShownNotices().first()->window();
        QWidget* failure = ShownNotices().last()->window();
        QCOMPARE(EdgeOf(*success), GetSkinColour("good"));
        QCOMPARE(EdgeOf(*failure), GetSkinColour("alarm"));
        QVERIFY(failure->findChild<QTimer*>()->interval() > success->findChild<QTimer*>()->interval());
    }

    void failureAndItsEndWaitUntilSomebodyIsThere()
    {
        QWidget page;
        page.show();
        QVERIFY(QTest::qWaitForWindowExposed(&page));
        CInformationDlg::ShowNotice(NoticeKind::Success, "saved");
        CInformationDlg::ShowNotice(NoticeKind::Failure, "device lost");
        CInformationDlg::ShowNotice(NoticeKind::Success, "device back");
        // The texts of the notices whose time is running. The others are shown but wait.
        const auto passing = [] {
            QStringList texts;
            for (const QLabel* notice : ShownNotices()) {
                if (notice->window()->findChild<QTimer*>()->isActive())
                    texts << notice->text();
            }
            return texts;
        };
        CInformationDlg::ShowNotice(NoticeKind::Failure, "device lost"); // again
        // The repeated loss moves above "device back", so that the top of the stack tells the
        // present state. Left at its old place, it would read as if the device were back.
        QCOMPARE(ShownTexts(), QStringList({"saved", "device back", "device lost"}));
        QCOMPARE(passing(), QStringList("saved"));
        // A key press counts as a sign that somebody is there and starts the waiting timers.
        QTest::keyClick(page.windowHandle(), Qt::Key_A);
        QCOMPARE(passing(), ShownTexts());
        const auto time = [](qsizetype notice) {
            return ShownNotices()[notice]->window()->findChild<QTimer*>()->interval();
        };
        QCOMPARE(time(1), time(2)); // else the loss would stay alone
        CInformationDlg::ShowNotice(NoticeKind::Failure, "not saved"); // he may have left
        // The earlier input doesn't count for a new failure, so this one waits for the next sign.
        QCOMPARE(passing(), QStringList({"saved", "device back", "device lost"}));
        // Moving the mouse is such a sign too. The event may arrive later, hence the check that
        // tries again.
        QTest::mouseMove(page.windowHandle(), {5, 5});
        QTRY_COMPARE(passing(), ShownTexts());
    }

    void onlyTheTipOfAnErrorHasTheAlarmColour()
    {
        const auto edgeOfTip = [] {
            for (QWidget* window : QApplication::topLevelWidgets()) {
                // Qt shows its tips in a private window class, which can be recognised by its name
                // alone.
                if (window->inherits("QTipLabel") && window->isVisible())
                    return EdgeOf(*window);
            }
            return QColor();
        };
        CToolTip::ShowText({300, 300}, "Name must not be empty.");
        QCOMPARE(edgeOfTip(), GetSkinColour("alarm"));
        // A plain Qt tip right after one for an error: the alarm colour must not stick to it.
        QToolTip::showText({300, 300}, "Close");
        // An invalid colour, which means that no tip was found, also differs from the alarm
        // colour, so validity has to be checked as well.
        QVERIFY(edgeOfTip().isValid() && edgeOfTip() != GetSkinColour("alarm"));
    }

    void tips()
    {
        // Puts the pointer just right of and below the point where the tip is asked for, where the
        // tip would lie over it.
        QCursor::setPos(120, 125);
        CToolTip::ShowText({100, 100}, "Name must not be empty.");
        QCOMPARE(QToolTip::text(), "Name must not be empty.");
        for (const QWidget* window : QApplication::topLevelWidgets())
            QVERIFY(!window->inherits("QTipLabel") || !window->geometry().contains(QCursor::pos()));
        CToolTipForStatus::ShowText({100, 100}, "Device is offline", nullptr);
        QVERIFY(CToolTipForStatus::IsVisible());
        CToolTipForStatus::HideText();
        QVERIFY(!CToolTipForStatus::IsVisible());
    }
};

SENTREL_TEST_MAIN(InformationDlgTest)
#include "InformationDlgTest.moc"
