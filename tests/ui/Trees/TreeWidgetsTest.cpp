/*
 * Drives the widgets around the trees with real or simulated mouse and key events: the group tree,
 * the draggable table, the combo box, the panel and two dialogs. Small item models stand in for
 * the client's groups, so the outcome depends on the widgets alone. Tree turns a row's text into a
 * point to click or drop on and replaces the drag itself by a function, which lets a test act in
 * the middle of a drag. Signals are collected by spies and compared as text or by number.
 */
#include "api/ItemRole.h"
#include "fixtures/client/Client.h"
#include "Outline.h"
#include "ui/Trees/CopytoDlg.h"
#include "ui/Trees/DragableTableView.h"
#include "ui/Trees/GroupComboBox.h"
#include "ui/Trees/GroupTreeView.h"
#include "ui/Trees/InputInfoDlg.h"
#include "ui/Trees/TreeViewWidget.h"

#include <QDrag>
#include <QDropEvent>
#include <QMimeData>
#include <QSignalSpy>
#include <QStandardItemModel>

using namespace fixtures;

// The groups A to D with the cameras A0 to A2 and so on.
struct Cameras : QStandardItemModel {
    Cameras()
    {
        for (const QString name : {"A", "B", "C", "D"})
            appendRow(MakeGroup(name));
    }

    // Only the children get a NodeType, the group has none. The caller has to put the result into
    // a model, which then owns it.
    static QStandardItem* MakeGroup(const QString& name)
    {
        auto* group = new QStandardItem(name);
        for (int number = 0; number < 3; ++number) {
            group->appendRow(new QStandardItem(name + QString::number(number)));
            group->child(number)->setData(int(ItemRole::Camera), ItemRole::NodeType);
        }
        return group;
    }

    // Removing a group takes its elements along. The first row with the text is meant, so texts
    // should be unique.
    void Remove(const QString& text) { removeRow(RowOf(*this, text).row(), RowOf(*this, text).parent()); }
};

// With A and B open. The offscreen platform has no drags: the test acts in their place.
struct Tree : CGroupTreeView {
    // Showing comes last, since positions can be asked only of rows that are laid out. Ten rows
    // are visible: four groups and the six cameras of A and B.
    Tree()
    {
        setModel(&Rows);
        SetMultiSelection(true);
        setDragDropMode(DragDrop);
        expand(RowOf(Rows, "A"));
        expand(RowOf(Rows, "B"));
        resize(300, 500);
        Show(*this);
    }

    // "B": in the row's upper half; "B_": in its lower half; a text of no row: beneath all rows.
    QPoint At(QString text) const
    {
        // Must be read before the mark is removed from the text in the next line.
        const bool lower = text.endsWith('_');
        const QRect row = visualRect(RowOf(Rows, text.remove('_')));
        // A row that does not exist or lies in a closed group has an empty rectangle and gets the
        // point beneath the rows. The 2 pixels keep clear of the edge, where the neighbouring row
        // would begin.
        return row.isEmpty() ? QPoint(100, 480) : QPoint(100, lower ? row.bottom() - 2 : row.top() + 2);
    }

    void Drop(const QString& text, const QString& format = "Group/Stream")
    {
        QMimeData data;
        data.setData(format, {});
        // The handler is called directly, with empty data: only the format's name tells the tree
        // whether the drop concerns it.
        QDropEvent event(At(text), Qt::MoveAction, &data, Qt::LeftButton, {});
        dropEvent(&event);
    }

    void Drag(const QString& text, const std::function<void()>& meanwhile)
    {
        // Stored first, because startDrag runs it from within the mouse move below. If the tree
        // starts no drag, it never runs.
        m_meanwhile = meanwhile;
        QTest::mousePress(viewport(), Qt::LeftButton, {}, At(text));
        // 50 pixels sideways exceed the distance at which a press becomes a drag, while the
        // pointer stays in the same row.
        QMouseEvent move(QEvent::MouseMove, At(text) + QPoint(50, 0), QPoint(), Qt::NoButton, Qt::LeftButton, {});
        mouseMoveEvent(&move);
    }

    void startDrag(Qt::DropActions) override { m_meanwhile(); }

    Cameras Rows;
    std::function<void()> m_meanwhile;
};

// Each drop becomes "row,group row", such as "3,1" for the place after the third element of the
// second group, where -1 stands for the top level. Several drops are separated by blanks, so one
// too many shows up in the comparison.
static QString Places(const QSignalSpy& drops)
{
    QStringList places;
    for (const QVariantList& drop : drops)
        places << drop[0].toString() + ',' + drop[1].toString();
    return places.join(' ');
}

class TreeWidgetsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Pages = false}); }

    void ClicksKeepGroupsAndElementsApart_data()
    {
        QTest::addColumn<QString>("clicks"); // ^ with Ctrl, + with Shift, > the right button
        QTest::addColumn<QString>("selected");
        QTest::newRow("beside the rows") << "B nothing >nothing"
                                         << "B";
        QTest::newRow("right button") << "A ^C >C"
                                      << "C";
        // The range runs upwards and passes over the open elements of A and B, which must not be
        // selected.
        QTest::newRow("range of groups") << "C +A"
                                         << "A B C";
        // A range that would mix groups and elements, or the elements of two groups, leaves the
        // selection as it was.
        QTest::newRow("range into a group") << "A +B1"
                                            << "A";
        QTest::newRow("range in a group") << "A0 +A2"
                                          << "A0 A1 A2";
        QTest::newRow("range across groups") << "A0 +B1"
                                             << "A0";
        // A group gives way to an element picked with Ctrl, but an element does not give way to a
        // group or to an element elsewhere, as the last row of this table shows.
        QTest::newRow("element after group") << "A ^B1"
                                             << "B1";
        // A0, A2 and A1 are added one after the other, then the second click on A0 takes it out
        // again.
        QTest::newRow("siblings toggle") << "A0 ^A2 ^A1 ^A0"
                                         << "A1 A2";
        QTest::newRow("strangers don't") << "A0 ^B1 ^B ^nothing"
                                         << "A0";
    }
    void ClicksKeepGroupsAndElementsApart()
    {
        QFETCH(QString, clicks);
        Tree tree;
        for (QString click : clicks.split(' ')) {
            // A letter means a plain click and belongs to the row's name; other signs are cut off,
            // so "^B1" is a click on B1 with Ctrl. The word "nothing" matches no row and hits the
            // space beneath them.
            const QChar how = click[0];
            QTest::mouseClick(tree.viewport(), how == '>' ? Qt::RightButton : Qt::LeftButton,
                how == '^' ? Qt::ControlModifier : (how == '+' ? Qt::ShiftModifier : Qt::NoModifier),
                tree.At(how.isLetter() ? click : click.mid(1)));
        }
        QTest::keyClick(&tree, Qt::Key_Down, Qt::ShiftModifier); // extends nothing
        QStringList selected;
        for (const QModelIndex& row : tree.selectionModel()->selectedRows())
            selected << row.data().toString();
        // The selection lists rows in no promised order, so they are sorted for the comparison.
        selected.sort();
        QTEST(selected.join(' '), "selected");
    }

    void DropsTellTheirPlace_data()
    {
        QTest::addColumn<QString>("target");
        QTest::addColumn<QString>("element"); // row, group row
        QTest::addColumn<QString>("group");
        // An element has no place above the first group, as no group precedes it; a group can go
        // there.
        QTest::newRow("above the first group") << "A"
                                               << ""
                                               << "0,-1";
        // For an element the gap above C is the end of B: row 3 of group 1. For a group it is row
        // 2 of the top level.
        QTest::newRow("above a group") << "C"
                                       << "3,1"
                                       << "2,-1";
        // Beneath the row of an open group comes its first element, so an element lands at row 0
        // of it. A closed group, as in the next case, takes it at the end instead.
        QTest::newRow("beneath an open group") << "B_"
                                               << "0,1"
                                               << "2,-1";
        QTest::newRow("beneath a closed group") << "D_"
                                                << "3,3"
                                                << "4,-1";
        QTest::newRow("above an element") << "B2"
                                          << "2,1"
                                          << "";
        QTest::newRow("beneath an element") << "B2_"
                                            << "3,1"
                                            << "";
        QTest::newRow("beside the rows") << "nothing"
                                         << ""
                                         << "";
    }
    void DropsTellTheirPlace()
    {
        QFETCH(QString, target);
        Tree tree;
        const QString rows = Outline(tree.Rows);
        QSignalSpy own(&tree, &Tree::SignalDrop);
        const QSignalSpy foreign(&tree, &Tree::SignalDragDropFromOther);
        // The wrong format must raise nothing. The next drop comes without a drag and counts as
        // foreign, the one after it happens during the tree's own drag; each spy must hold exactly
        // one place or none.
        tree.Drop(target, "text/plain");
        tree.Drop(target);
        tree.Drag("A1", [&] { tree.Drop(target); });
        QTEST(Places(foreign), "element");
        QTEST(Places(own), "element");

        own.clear();
        // While a group is dragged the elements have no visible row, so targets such as B2 are
        // replaced by the empty space, which must yield no place.
        tree.Drag("C", [&] { tree.Drop(target.size() > 1 && target[1].isDigit() ? "nothing" : target); }); // all close
        QTEST(Places(own), "group");
        // The tree only reports the place; moving the rows is left to the receiver of the signal.
        QCOMPARE(Outline(tree.Rows), rows);
    }

    void RowThatVanishesUnderItsDragIsNotDropped()
    {
        Tree tree;
        const QSignalSpy drops(&tree, &Tree::SignalDrop);
        for (const QString row : {"A1", "B"}) {
            // The target is one that would accept the drop, so the silence is due to the missing
            // row alone. A1 tests an element, B a whole group.
            tree.Drag(row, [&] {
                tree.Rows.Remove(row);
                tree.Drop("D_");
            });
        }
        // With dragging of groups switched off, the same gesture on an existing group must lead to
        // nothing either.
        tree.SetGroupDragEnabled(false);
        tree.Drag("C", [&] { tree.Drop("D_"); });
        QCOMPARE(Places(drops), "");
    }

    void TableDragsTheNumberOfThePressedRow()
    {
        Cameras rows;
        CDragableTableView table;
        table.setModel(&rows);
        Show(table);
        const QPoint second = table.visualRect(rows.index(1, 0)).center();
        // Presses on the second row and moves by the distance. A started drag is found as a child
        // of the table and yields its data, otherwise the result is empty.
        const auto drag = [&](int distance) {
            QTest::mousePress(table.viewport(), Qt::LeftButton, {}, second);
            QMouseEvent move(
                QEvent::MouseMove, second + QPoint(distance, 0), QPoint(), Qt::NoButton, Qt::LeftButton, {});
            QCoreApplication::sendEvent(table.viewport(), &move);
            const auto* started = table.findChild<QDrag*>();
            return started ? started->mimeData()->data(CDragableTableView::MimeFormat) : QByteArray();
        };
        // One pixel is too short for a drag. It is tried first, because a drag left behind by the
        // longer move could be found here.
        QCOMPARE(drag(1), "");
        QCOMPARE(drag(50), "1");
    }

    void ComboBoxFollowsItsChoice_data()
    {
        QTest::addColumn<QString>("removed"); // while B1 is chosen
        QTest::addColumn<QString>("choice");
        QTest::addColumn<int>("changes");
        QTest::newRow("others") << "A B0 B2 C"
                                << "B1" << 0;
        // The next element takes over; in the following case there is none, so the one before it
        // does.
        QTest::newRow("the choice") << "B1"
                                    << "B2" << 1;
        QTest::newRow("the last one") << "B2 B1"
                                      << "B0" << 1;
        // With its group empty the choice is empty too, although other groups still have elements.
        QTest::newRow("the only one") << "B0 B2 B1"
                                      << "" << 1;
        // When the whole group goes, the first element of the first group is chosen, which is the
        // N0 inserted by the test.
        QTest::newRow("its group") << "B"
                                   << "N0" << 1;
    }
    void ComboBoxFollowsItsChoice()
    {
        QFETCH(QString, removed);
        Cameras rows;
        CGroupComboBox box;
        box.SetLocationModel(&rows);
        box.SetCurrentRows(1, 1);
        // Created after B1 is chosen, so only the changes caused by the rows count.
        const QSignalSpy changes(&box, &CGroupComboBox::SignalCurrentIndexChanged);
        // Shifts B from row 1 to row 2: the box must keep to the element, not to its numbers, and
        // must not report a change.
        rows.insertRow(0, Cameras::MakeGroup("N"));
        for (const QString& row : removed.split(' '))
            rows.Remove(row);
        // Text and index are compared separately, as they could drift apart. An invalid index has
        // no text and so matches the empty choice.
        QTEST(box.currentText(), "choice");
        QTEST(box.GetCurrentIndex().data().toString(), "choice");
        QTEST(int(changes.size()), "changes");
    }

    void ComboBoxTakesElementsOnly()
    {
        QStandardItemModel rows;
        CGroupComboBox box;
        box.SetLocationModel(&rows);
        // The box was given an empty model and must choose by itself when rows arrive, passing
        // over the group in favour of its first element.
        rows.appendRow(Cameras::MakeGroup("A"));
        QCOMPARE(box.currentText(), "A0");

        box.resize(200, 24);
        Show(box);
        box.showPopup();
        auto& view = *box.findChild<QTreeView*>();
        // A click on a group chooses nothing, so the list has to stay open; a click on an element
        // closes it.
        QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.visualRect(RowOf(rows, "A")).center());
        QVERIFY(view.isVisible());
        QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.visualRect(RowOf(rows, "A2")).center());
        QVERIFY(!view.isVisible());
        // The shown text has to follow the model even when the choice stays the same.
        rows.setData(RowOf(rows, "A2"), "Porch");
        QCOMPARE(box.currentText(), "Porch");
    }

    void PanelTellsTheCurrentRowOfItsLastModel()
    {
        Cameras first;
        Cameras second;
        CTreeViewWidget panel;
        panel.SetTitle("Cameras");
        const QSignalSpy told(&panel, &CTreeViewWidget::SignalCurrentIndexChanged);
        panel.SetModel(&first);
        panel.SetModel(&second);
        panel.SetCurrentIndex(RowOf(second, "B1"));
        // One for each model set and one for the row chosen.
        QCOMPARE(told.size(), 3);
        QCOMPARE(told.last()[0].toModelIndex(), RowOf(second, "B1"));

        const QSignalSpy again(&panel, &CTreeViewWidget::SignalCurrentChosenAgain);
        Show(panel);
        auto& tree = Find<QTreeView>(panel, "m_pGroupView");
        // The first click moves from B1 to B2, the second repeats B2 and is told as chosen again,
        // the third moves to B0. That makes two more changes, five in all, and one repetition.
        for (const char* row : {"B2", "B2", "B0"})
            QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, tree.visualRect(RowOf(second, row)).center());
        const QPoint belowAllRows(50, tree.viewport()->height() - 2);
        // Makes sure the point really misses the rows, or the clicks below would prove nothing.
        QVERIFY(!tree.indexAt(belowAllRows).isValid());
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, belowAllRows);
        QTest::mouseDClick(tree.viewport(), Qt::LeftButton, {}, belowAllRows);
        // Clicks into the empty space neither clear the selection nor raise a signal.
        QVERIFY(tree.selectionModel()->isSelected(RowOf(second, "B0")));
        QCOMPARE(again.size(), 1);
        QCOMPARE(told.size(), 5);
        Screenshot(panel, "tree-panel");
    }

    void NameDialogAcceptsNewNamesOnly()
    {
        CInputInfoDlg dialog(nullptr);
        dialog.SetName("Bell");
        // Shows the dialog each time, since the entry before may have closed it.
        const auto enter = [&](const QString& name) {
            Show(dialog);
            Type(dialog, "m_pEditName", name);
            QTest::keyClick(&Find(dialog, "m_pEditName"), Qt::Key_Return);
        };
        enter("  ");
        QCOMPARE(TakeTip(), "Name cannot be empty.");
        QVERIFY(dialog.isVisible());
        Screenshot(dialog, "name");
        // Blanks at the ends do not count, so this is the old name: the dialog closes as if
        // cancelled, because there is nothing to change.
        enter(" Bell ");
        QVERIFY(!dialog.isVisible() && dialog.result() == QDialog::Rejected);
        enter(" Horn ");
        QCOMPARE(dialog.result(), QDialog::Accepted);
        QCOMPARE(dialog.GetName(), "Horn");
    }

    void CopyDialogWantsOnePart()
    {
        CCopytoDlg dialog("<b>Gate", nullptr);
        // Two names for three boxes: the third stays hidden.
        dialog.SetCopyItemNames({"Local", "Server"});
        Show(dialog);
        // With nothing ticked the dialog gives a notice and stays open.
        Confirm(dialog);
        QCOMPARE(TakeNotice(), "Please slect an item to be copyed.");
        QVERIFY(dialog.isVisible() && Find(dialog, "m_pCheckBoxItem3").isHidden());
        Screenshot(dialog, "copy-parts");
        Click(dialog, "m_pCheckBoxItem2");
        Confirm(dialog);
        QCOMPARE(dialog.result(), QDialog::Accepted);
        // The flags follow the order of the boxes, so the second alone is set.
        QVERIFY(dialog.GetCopyItems() == CCopytoDlg::CopyItemFlags({false, true, false}));
    }
};

SENTREL_CLIENT_TEST_MAIN(TreeWidgetsTest)
#include "TreeWidgetsTest.moc"
