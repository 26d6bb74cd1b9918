/*
 * Drives real CBaseDialog windows with clicks, keys and mouse moves, and checks their result,
 * focus, size and place on the screen. Most tests build a fresh Form, show it and act on it
 * directly. Where a dialog runs its own loop, the test first hands a function to
 * fixtures::InDialog and only then opens the dialog, since that call does not return until the
 * dialog has ended. Some data rows carry functions as well as values, so that one test body serves
 * many actions. Tests that send keys wait until the window is active, because the focus is settled
 * only then.
 */
#include "platform/toolkit/BaseDialog.h"
#include "fixtures/TestMain.h"
#include "fixtures/windows/Dialogs.h"
#include "platform/toolkit/ScrollRoom.h"
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Windows.h"

#include <QAction>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScreen>
#include <QScrollBar>
#include <QSignalSpy>
#include <QTimer>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWindow>

using namespace SentrelGUIToolkit;

namespace {

// The layout makes both widgets children of the dialog, which deletes them; the two pointers are
// valid only as long as the dialog lives.
struct Form {
    CBaseDialog dialog;
    QLineEdit* field;
    QPushButton* other;

    // Passing false builds a dialog without the confirm button, which
    // returnWithoutConfirmButtonPressesNothing needs.
    explicit Form(bool buttons = true)
        : dialog(nullptr, buttons, true, true, false, true)
    {
        auto* column = new QVBoxLayout(dialog.GetSetUpUiWidget());
        field = new QLineEdit;
        other = new QPushButton("Delete everything");
        column->addWidget(field);
        column->addWidget(other);
        // The button is shown explicitly so that it gets a place in the layout; staysOnItsScreen
        // checks where it lies.
        dialog.GetCloseBtn()->setVisible(true);
    }
};

// Counts show events for CBaseDialog and for a plain QDialog alike. The event is not handed on to
// the base class, so whatever that does on being shown is left out.
template <class Dialog> struct Counted : Dialog {
    using Dialog::Dialog;
    void showEvent(QShowEvent*) override { ++shown; }
    int shown = 0;
};

} // namespace

class BaseDialogTest : public QObject {
    Q_OBJECT

private slots:
    // Each row is one way to end a running dialog, with the code that exec() must then give: 1 is
    // QDialog::Accepted, 0 is QDialog::Rejected. The alias is local, so wayOut has to spell out
    // the same function type for QFETCH, which does not accept a different one.
    void wayOut_data()
    {
        using Act = std::function<void(CBaseDialog&)>;
        QTest::addColumn<Act>("act");
        QTest::addColumn<int>("result");
        const auto row = [](const char* name, Act act, int result) { QTest::newRow(name) << act << result; };
        row("confirm", [](CBaseDialog& d) { d.GetConfirmBtn()->click(); }, 1);
        row("cancel", [](CBaseDialog& d) { d.GetCancelBtn()->click(); }, 0);
        row("close button", [](CBaseDialog& d) { d.GetCloseBtn()->click(); }, 0);
        row("window closed", [](CBaseDialog& d) { d.close(); }, 0);
        // hide() passes no result code, so this row would bring to light the 1 that wayOut leaves
        // behind with accept().
        row("hidden", [](CBaseDialog& d) { d.hide(); }, 0);
        // The key goes to the focused line edit and has to travel up from there to the dialog.
        row("Escape in a field", [](CBaseDialog& d) { QTest::keyClick(d.focusWidget(), Qt::Key_Escape); }, 0);
        row("Return in a field", [](CBaseDialog& d) { QTest::keyClick(d.focusWidget(), Qt::Key_Return); }, 1);
    }

    void wayOut()
    {
        QFETCH(std::function<void(CBaseDialog&)>, act);
        Form form;
        // An earlier success must not shine through.
        form.dialog.accept();
        // Must stand before exec(), which blocks; the function runs while the dialog is open.
        fixtures::InDialog<CBaseDialog>([&](CBaseDialog& dialog) {
            QVERIFY(QTest::qWaitForWindowActive(&dialog));
            QCOMPARE(dialog.focusWidget(), form.field);
            act(dialog);
        });
        // The dialog runs inside this line: exec() returns once act has ended it, and QTEST
        // compares the code with the row's "result".
        QTEST(form.dialog.exec(), "result");
    }

    // With the behaviour switched off, a button still sends its signal but no longer ends the
    // dialog. Both clicks go to the same open dialog, so the one check of visibility afterwards
    // covers both buttons.
    void buttonsThatOnlyTell()
    {
        Form form;
        form.dialog.SetConfirmBtnBehavior(false);
        form.dialog.SetCancleBtnBehavior(false);
        QSignalSpy confirmed(&form.dialog, &CBaseDialog::SignalClickedOKBtn);
        QSignalSpy cancelled(&form.dialog, &CBaseDialog::SignalClickedCancleBtn);
        form.dialog.show();
        form.dialog.GetConfirmBtn()->click();
        form.dialog.GetCancelBtn()->click();
        QVERIFY(form.dialog.isVisible());
        QCOMPARE(confirmed.count(), 1);
        QCOMPARE(cancelled.count(), 1);
    }

    // Qt makes a push button in a dialog an automatic default, so Return in the field could press
    // "Delete everything" when there is no confirm button to take the key. The spy proves that it
    // does not.
    void returnWithoutConfirmButtonPressesNothing()
    {
        Form form(false);
        QSignalSpy pressed(form.other, &QPushButton::clicked);
        form.dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&form.dialog));
        QTest::keyClick(form.field, Qt::Key_Return);
        QVERIFY(form.dialog.isVisible());
        QCOMPARE(pressed.count(), 0);
    }

    void tabLeadsThroughTheFormToTheButtons()
    {
        Form form;
        form.dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&form.dialog));
        QWidgetList visited;
        // The focus is noted before each Tab, so the list begins with the widget that has it on
        // opening. Four stops and a fifth entry that is the field again show that the round
        // closes; the close button, though visible, is no stop.
        for (int i = 0; i < 5; ++i) {
            visited << form.dialog.focusWidget();
            QTest::keyClick(form.dialog.focusWidget(), Qt::Key_Tab);
        }
        const QWidgetList expected{
            form.field, form.other, form.dialog.GetConfirmBtn(), form.dialog.GetCancelBtn(), form.field};
        QCOMPARE(visited, expected);
    }

    void ownerTakesOverTheCloseButton()
    {
        Form form;
        QToolButton* button = form.dialog.GetCloseBtn();
        // disconnect() gives false if there was nothing to cut, so this also proves that the
        // button is tied to the dialog itself. An owner relies on that to replace the closing with
        // an action of its own.
        QVERIFY(disconnect(button, nullptr, &form.dialog, nullptr));
        form.dialog.show();
        button->click();
        QVERIFY(form.dialog.isVisible());
    }

    void sizes()
    {
        Form form;
        form.dialog.resize(520, 300);
        form.dialog.show();
        QCOMPARE(form.dialog.size(), QSize(520, 300));
        // The form now needs at least 300 for this button alone, so the dialog has to grow to the
        // size asked for.
        form.other->setMinimumHeight(300);
        form.dialog.ShowNormal(&form.dialog, {570, 500});
        QCOMPARE(form.dialog.size(), QSize(570, 500));
        // Hiding the button takes that minimum away. ShowNormal follows with no event loop in
        // between, so a minimum left over from before must not keep the dialog above 220.
        form.other->hide();
        form.dialog.ShowNormal(&form.dialog, {570, 220});
        QCOMPARE(form.dialog.size(), QSize(570, 220));
    }

    // Showing it once more would set its form up anew, and take the keyboard from another window.
    void isShownOnlyOnce()
    {
        Counted<CBaseDialog> dialog(nullptr, true);
        dialog.show();
        dialog.show();
        QCOMPARE(dialog.shown, 1);
        Counted<QDialog> ofQt; // such as a file dialog, when the client is started a second time
        // The first call has to show the hidden dialog, the second finds it visible and must not
        // show it again: one event in all.
        BringToFront(ofQt);
        BringToFront(ofQt);
        QCOMPARE(ofQt.shown, 1);
    }

    void titleMovesAndSwitchesFullScreen()
    {
        Form form;
        form.dialog.SetTitleDoubleClickEnable(true);
        form.dialog.setGeometry(100, 100, 500, 300);
        form.dialog.show();
        auto* title = form.dialog.findChild<CFancyTitle*>();
        QSignalSpy changed(title, &CFancyTitle::SignalUpdateStyle);

        // The pointer goes from (50, 10) to (80, 50), that is 30 right and 40 down, which takes
        // the dialog from (100, 100) to (130, 140). The title moves along with it, so on release
        // the pointer is over (50, 10) of the title again.
        QTest::mousePress(title, Qt::LeftButton, {}, {50, 10});
        QTest::mouseMove(title, {80, 50});
        QTest::mouseRelease(title, Qt::LeftButton, {}, {50, 10});
        QCOMPARE(form.dialog.pos(), QPoint(130, 140));

        QTest::mouseDClick(title, Qt::LeftButton);
        QVERIFY(title->IsFullScreen(&form.dialog));
        QVERIFY(changed.count() > 0);
        // Does the same as a double click but without the mouse; the second switch has to bring
        // back the size from before full screen.
        title->OnImitateDoubleClick();
        QVERIFY(!title->IsFullScreen(&form.dialog));
        QCOMPARE(form.dialog.size(), QSize(500, 300));

        // Forgets the signals of the full screen switches, so that the next check counts only what
        // the resize brings.
        changed.clear();
        form.dialog.resize(600, 400);
        QVERIFY(changed.count() > 0);
    }

    // On a maximised window a double click on the title leads back to the normal geometry and not
    // on to full screen. Dragging the title restores the window too, and moves it by the way of
    // the pointer.
    void titleRestoresAMaximisedWindow()
    {
        Form form;
        form.dialog.SetTitleDoubleClickEnable(true);
        form.dialog.setGeometry(100, 100, 500, 300);
        form.dialog.show();
        auto* title = form.dialog.findChild<CFancyTitle*>();
        form.dialog.showMaximized();
        QTest::mouseDClick(title, Qt::LeftButton);
        QVERIFY(!form.dialog.isMaximized() && !form.dialog.isFullScreen());
        QCOMPARE(form.dialog.geometry(), QRect(100, 100, 500, 300));

        form.dialog.showMaximized();
        const QPoint held = {title->width() / 2, 10};
        QTest::mousePress(title, Qt::LeftButton, {}, held);
        // A drag of (0, 60) is added to the normal place (100, 100), which gives (100, 160) with
        // the size unchanged.
        QTest::mouseMove(title, held + QPoint(0, 60));
        QTest::mouseRelease(title, Qt::LeftButton);
        QVERIFY(!form.dialog.isMaximized());
        QCOMPARE(form.dialog.geometry(), QRect(100, 160, 500, 300));
    }

    void edgesResizeUnlessTheSizeIsFixed()
    {
        Form form;
        form.dialog.setGeometry(200, 200, 500, 300);
        form.dialog.show();
        // Works on the QWindow, with points in its own coordinates. The target is kept in global
        // coordinates because a drag of the left edge moves the window's origin; the release is
        // mapped back from there and so stays under the same pointer position.
        const auto drag = [&](const QPoint& from, const QPoint& to) {
            QWindow* window = form.dialog.windowHandle();
            const QPoint target = window->mapToGlobal(to);
            QTest::mousePress(window, Qt::LeftButton, {}, from);
            QTest::mouseMove(window, to);
            QTest::mouseRelease(window, Qt::LeftButton, {}, window->mapFromGlobal(target));
        };
        // (499, 299) is the last pixel of a 500 by 300 window; 40 right and 20 down make it 540 by
        // 320.
        drag({499, 299}, {539, 319});
        QCOMPARE(form.dialog.geometry(), QRect(200, 200, 540, 320));
        // The left edge goes 30 to the left: x falls from 200 to 170 and the width rises from 540
        // to 570, so the right edge stays at 740.
        drag({1, 150}, {-29, 150});
        QCOMPARE(form.dialog.geometry(), QRect(170, 200, 570, 320));
        // The same drag at the corner of the new size must now change nothing.
        form.dialog.setFixedSize(400, 300);
        drag({399, 299}, {439, 319});
        QCOMPARE(form.dialog.size(), QSize(400, 300));
    }

    void questionAndNotice()
    {
        const QString text = "Delete <b>Gate</b> & \"Yard\"?\nSecond line";
        // The text holds markup, an ampersand, quotes and a line break. It must reach a label
        // unchanged and in plain text format, or a name such as "<b>Gate</b>" would be shown as
        // formatting.
        const auto hasText = [&](const CBaseDialog& dialog) {
            const auto labels = dialog.findChildren<QLabel*>();
            return std::any_of(labels.begin(), labels.end(),
                [&](const QLabel* label) { return label->text() == text && label->textFormat() == Qt::PlainText; });
        };
        fixtures::InDialog<CBaseDialog>([&](CBaseDialog& dialog) {
            QVERIFY(hasText(dialog));
            dialog.GetConfirmBtn()->click();
        });
        QCOMPARE(CWarningDlg::CheckMessageInfo("Question", text, nullptr), 1);
        // Each dialog needs its own InDialog call, made just before the dialog opens.
        fixtures::InDialog<CBaseDialog>([](CBaseDialog& dialog) { dialog.GetCancelBtn()->click(); });
        QCOMPARE(CWarningDlg::CheckMessageInfo("Question", text, nullptr), 0);
        fixtures::InDialog<CBaseDialog>([&](CBaseDialog& dialog) {
            QVERIFY(hasText(dialog));
            // A notice has nothing to decline, so its cancel button is hidden and only confirming
            // is left.
            QVERIFY(dialog.GetCancelBtn()->isHidden());
            dialog.GetConfirmBtn()->click();
        });
        CWarningDlg::ShowMessageInfo("Notice", text, nullptr);
    }

    // A question opens on the button that changes nothing, so Return alone answers 0, and one Tab
    // leads to Yes. With OpensOnYes, meant for harmless questions, Return alone answers 1.
    void returnOnAQuestion_data()
    {
        QTest::addColumn<bool>("isHarmless");
        QTest::addColumn<bool>("goesToOtherButton");
        QTest::addColumn<int>("answer");
        QTest::newRow("deletes nothing") << false << false << 0;
        QTest::newRow("deletes after a step to Yes") << false << true << 1;
        QTest::newRow("saves") << true << false << 1;
    }

    void returnOnAQuestion()
    {
        QFETCH(bool, isHarmless);
        QFETCH(bool, goesToOtherButton);
        fixtures::InDialog<CBaseDialog>([&](CBaseDialog& dialog) {
            QVERIFY(QTest::qWaitForWindowActive(&dialog));
            if (goesToOtherButton)
                QTest::keyClick(dialog.focusWidget(), Qt::Key_Tab);
            // focusWidget() is asked anew, as the Tab may have moved the focus.
            QTest::keyClick(dialog.focusWidget(), Qt::Key_Return);
            // Return must end the question in every row, so an answer of 0 comes from the key.
            QVERIFY(!dialog.isVisible());
        });
        const int answer = isHarmless ? CWarningDlg::CheckMessageInfo("Gate", "Save?", nullptr, CWarningDlg::OpensOnYes)
                                      : CWarningDlg::CheckMessageInfo("Gate", "Delete?", nullptr);
        QTEST(answer, "answer");
    }

    // "before" acts on the form while it is hidden, "after" once it is visible. Only rows in which
    // the form itself grows long expect a scroll bar; a dialog that merely gets a large size still
    // has a short form.
    void staysOnItsScreen_data()
    {
        using Act = std::function<void(Form&)>;
        QTest::addColumn<Act>("before");
        QTest::addColumn<Act>("after");
        QTest::addColumn<bool>("scrolls");
        const Act nothing = [](Form&) { };
        const Act fixed = [](Form& form) { form.dialog.setFixedSize(2500, 1500); };
        const Act longForm = [](Form& form) { form.other->setMinimumHeight(1500); };
        // With this constraint the layout itself sets the dialog's size from its contents, so
        // growth does not come through a resize call.
        const Act asLongAsItsForm = [](Form& form) { form.dialog.layout()->setSizeConstraint(QLayout::SetFixedSize); };
        const Act inCorner = [](Form& form) { form.dialog.setGeometry(1500, 850, 400, 200); };
        // With its top at 850, a height of 600 would reach down to 1450, so the dialog has to move
        // up on any screen that ends above that.
        const Act higher = [](Form& form) { form.dialog.setFixedHeight(600); };
        const Act larger = [](Form& form) { form.dialog.ShowNormal(&form.dialog, {2500, 1500}); };
        QTest::newRow("a fixed size") << fixed << nothing << false;
        QTest::newRow("a long form") << longForm << nothing << true;
        QTest::newRow("the form grows") << nothing << longForm << true;
        QTest::newRow("the form grows and sets the size") << asLongAsItsForm << longForm << true;
        QTest::newRow("grows in a corner") << inCorner << higher << false;
        QTest::newRow("is given a size") << nothing << larger << false;
    }

    void staysOnItsScreen()
    {
        QFETCH(std::function<void(Form&)>, before);
        QFETCH(std::function<void(Form&)>, after);
        Form form;
        before(form);
        form.dialog.show();
        const QRect screen = form.dialog.screen()->availableGeometry();
        QVERIFY(screen.contains(form.dialog.geometry()));
        QVERIFY(QTest::qWaitForWindowActive(&form.dialog));
        after(form);
        // Layout changes arrive through later events, hence the waiting. The height of at least
        // 600 shows that the change has taken effect; without it the small dialog from before
        // would pass.
        QTRY_VERIFY(form.dialog.height() >= 600 && screen.contains(form.dialog.geometry()));

        // The buttons must stay within reach inside the dialog, even when the form is too long for
        // the screen.
        for (const QWidget* button : QWidgetList{form.dialog.GetCloseBtn(), form.dialog.GetCancelBtn()})
            QTRY_VERIFY(form.dialog.rect().contains(QRect(button->mapTo(&form.dialog, QPoint()), button->size())));
        const auto* room = form.dialog.findChild<CScrollRoom*>();
        QFETCH(bool, scrolls);
        // A dialog without a CScrollRoom counts as one that does not scroll.
        QTRY_COMPARE(room && room->verticalScrollBar()->isVisible(), scrolls);
        QVERIFY(form.field->isVisible());
        QCOMPARE(form.dialog.focusWidget(), form.field);
    }

    // The parent is deleted while the question is still open. CheckMessageInfo must then return 0,
    // the same as for a refusal. The parent is created with new because the function deletes it.
    void questionWhoseParentEndsMeanwhile()
    {
        auto* parent = new QWidget;
        parent->show();
        fixtures::InDialog<CBaseDialog>([parent](CBaseDialog&) { delete parent; });
        QCOMPARE(CWarningDlg::CheckMessageInfo("Question", "Go on?", parent), 0);
    }

    void windowsBehindMenus()
    {
        Form form;
        // Declared after the form, so it is destroyed first and takes itself off its parent
        // button; the other way round the button would delete an object on the stack.
        QMenu menu(form.other);
        QMenu* subMenu = menu.addMenu("More");
        QAction* action = subMenu->addAction("Act");
        // The way leads from the action through both menus and the button to the dialog.
        QCOMPARE(GetParentWindow(action), &form.dialog);
        QCOMPARE(GetParentWindow(form.field), &form.dialog);
        QCOMPARE(GetIndependentWindow(subMenu, "QMenu"), &form.dialog);
        // The class named is passed over, and above the dialog there is no other window.
        QCOMPARE(GetIndependentWindow(form.field, "QDialog"), nullptr);
        QCOMPARE(GetParentWindow(qApp), nullptr);
        QCOMPARE(GetParentWindow(nullptr), nullptr);
    }
};

SENTREL_TEST_MAIN(BaseDialogTest)
#include "BaseDialogTest.moc"
