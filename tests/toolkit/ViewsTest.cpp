/*
 * Drives the tree, table, search and combo box widgets with simulated mouse and key events and
 * checks the result in the model, the emitted signals or the painted pixels. Most checks share one
 * model, which is rebuilt before each of them, so they do not depend on their order; those about
 * columns, cells and editors use small tables of their own. Clicks are aimed by pixel distances
 * from the rectangle the view reports for an index, so a change of margins or button sizes in the
 * delegates can move a target away from its click.
 */
#include "api/ItemRole.h"
#include "fixtures/TestMain.h"
#include "platform/toolkit/ItemViewDelegate.h"
#include "platform/toolkit/LineEdits.h"
#include "platform/toolkit/LocationComboBox.h"
#include "platform/toolkit/LocationViewWidget.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/TableView.h"

#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QSignalSpy>
#include <QStandardItemModel>
#include <QToolTip>
#include <QVBoxLayout>

using namespace SentrelGUIToolkit;

class ViewsTest : public QObject {
    Q_OBJECT

    // Two groups with three cameras each, all with check boxes; the last camera of each group is disabled.
    QStandardItemModel m_model;

    // Gives an index of the source model. A view that shows a proxy needs it mapped first.
    QModelIndex Camera(int group, int camera) const { return m_model.index(camera, 0, m_model.index(group, 0)); }

    // Writes each group as its own state, a colon and the states of its cameras, using the numbers
    // of Qt::CheckState: 0 unchecked, 1 partially checked, 2 checked. "1:020 0:000" is a partly
    // ticked first group with only its middle camera ticked, and an untouched second group.
    QString Ticks() const
    {
        QString ticks;
        for (int group = 0; group < m_model.rowCount(); ++group) {
            ticks += QString::number(m_model.item(group)->checkState()) + ":";
            for (int camera = 0; camera < 3; ++camera)
                ticks += QString::number(m_model.item(group)->child(camera)->checkState());
            ticks += " ";
        }
        return ticks.trimmed();
    }

    static void Click(QAbstractItemView& view, const QPoint& point)
    {
        QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, point);
    }

    // Aims 10 pixels into the item, where the check box is painted. The row has to be visible: for
    // a child of a collapsed group visualRect() is empty and the click would land elsewhere.
    static void ClickBox(QAbstractItemView& view, const QModelIndex& index)
    {
        const QRect rect = view.visualRect(index);
        Click(view, {rect.left() + 10, rect.center().y()});
    }

    static QPoint RightEnd(const QAbstractItemView& view, const QModelIndex& index, int distance)
    {
        const QRect rect = view.visualRect(index);
        return {rect.right() - distance, rect.center().y()};
    }

private slots:
    // Qt Test calls this before every test function, so each one starts with all boxes unchecked
    // and both groups present.
    void init()
    {
        // clear() drops the header data together with the items, so the label and the checkable
        // flag have to be set again after it.
        m_model.clear();
        m_model.setHorizontalHeaderLabels({"All"});
        m_model.setHeaderData(0, Qt::Horizontal, true, ItemRole::HeaderCheckable);
        for (int group = 0; group < 2; ++group) {
            auto* item = new QStandardItem(QString("Group %1").arg(group));
            item->setCheckable(true);
            for (int camera = 0; camera < 3; ++camera) {
                auto* child = new QStandardItem(QString("Camera %1%2").arg(group).arg(camera));
                child->setCheckable(true);
                child->setEnabled(camera < 2);
                item->appendRow(child);
            }
            m_model.appendRow(item);
        }
    }

    void BoxesFollowOneAnother()
    {
        CSortFilterModel proxy;
        proxy.setSourceModel(&m_model);
        CTreeView view;
        view.setModel(&proxy);
        view.resize(300, 400);
        view.expandAll();
        // The view knows only indexes of the proxy, while the cameras are addressed in the source
        // model.
        const auto shown = [&](const QModelIndex& index) { return proxy.mapFromSource(index); };

        ClickBox(view, shown(Camera(0, 1)));
        QCOMPARE(Ticks(), "1:020 0:000");
        ClickBox(view, shown(Camera(0, 0)));
        // Both enabled cameras are ticked now, and that makes the group fully checked: the
        // disabled third one neither changes nor holds the group at 1.
        QCOMPARE(Ticks(), "2:220 0:000");
        ClickBox(view, shown(m_model.index(1, 0)));
        QCOMPARE(Ticks(), "2:220 2:220");
        // Without the automatic mode a click changes the clicked box alone: the group goes to 0
        // and its cameras stay at 2.
        view.SetAutoChangeCheckbox(false);
        ClickBox(view, shown(m_model.index(1, 0)));
        QCOMPARE(Ticks(), "2:220 0:220");
    }

    void HeaderTicksAllShownRows()
    {
        CSortFilterModel proxy; // hides one camera
        proxy.setFilterRegularExpression("Camera 10");
        // In this mode the rows that match the expression are the ones left out, here the first
        // camera of the second group.
        proxy.SetFilterMode(1);
        proxy.setSourceModel(&m_model);
        CTreeView view;
        view.setModel(&proxy);
        view.resize(300, 400);
        QSignalSpy clicks(view.header(), &CHeaderView::SignalHeadClicked);
        // Reads the header's tick from the source model, so it also shows that the state passes
        // through the proxy.
        const auto isTicked = [&] {
            return m_model.headerData(0, Qt::Horizontal, Qt::CheckStateRole).toInt() == Qt::Checked;
        };
        const auto click = [&] { QTest::mouseClick(view.header()->viewport(), Qt::LeftButton, {}, {12, 10}); };

        click();
        // The hidden camera keeps its 0, and the group above it still counts as fully checked.
        QCOMPARE(Ticks(), "2:220 2:020");
        QVERIFY(isTicked());
        m_model.itemFromIndex(Camera(0, 0))->setCheckState(Qt::Unchecked);
        // Polls instead of comparing at once, so the header may follow the rows after a turn of
        // the event loop.
        QTRY_VERIFY(!isTicked());
        m_model.itemFromIndex(Camera(0, 0))->setCheckState(Qt::Checked);
        QTRY_VERIFY(isTicked());
        click();
        QCOMPARE(Ticks(), "0:000 0:000");

        view.header()->SetAutoChangeCheckbox(false);
        click();
        QCOMPARE(Ticks(), "0:000 0:000");
        // The third click is still reported, with the state it asks for, although neither the rows
        // nor the groups have changed. Acting on it is then up to the receiver.
        QCOMPARE(clicks.size(), 3);
        QCOMPARE(clicks[2][0].value<Qt::CheckState>(), Qt::Checked);
    }

    // The names differ in their last character only and are too long for 180 pixels. Cut at the
    // right, both rows would be painted alike, so different pixels prove that the end stays
    // visible.
    void NamesThatDifferAtTheirEndsLookDifferent()
    {
        m_model.item(0)->setText("Warehouse in the harbour_Loading ramp 1");
        m_model.item(1)->setText("Warehouse in the harbour_Loading ramp 2");
        CTreeView view;
        view.setModel(&m_model);
        view.resize(180, 300);
        view.setMouseTracking(false);
        const auto picture = [&](int row) { return view.viewport()->grab(view.visualRect(m_model.index(row, 0))); };
        QVERIFY(picture(0).toImage() != picture(1).toImage());
    }

    void CutSentenceKeepsItsBeginning()
    {
        // initStyleOption() is protected in the base class; the using declaration makes it
        // callable from here without painting anything.
        struct Delegate : CAbstractItemViewDelegate {
            using CAbstractItemViewDelegate::initStyleOption;
        } delegate;
        m_model.item(0)->setText("Recorder 1. OG");
        m_model.item(1)->setText("The device cannot be reached.");
        // The full stop inside the first text leaves the mode alone, while the second text, which
        // ends with one, is switched to ElideRight. Both start from ElideMiddle, so the first case
        // also shows that the delegate keeps what the view asked for.
        for (const auto& [row, expected] : {std::pair(0, Qt::ElideMiddle), {1, Qt::ElideRight}}) {
            QStyleOptionViewItem cell;
            cell.textElideMode = Qt::ElideMiddle;
            delegate.initStyleOption(&cell, m_model.index(row, 0));
            QCOMPARE(cell.textElideMode, expected);
        }
    }

    void ButtonsAtTheRight()
    {
        QPixmap picture(16, 16);
        picture.fill(Qt::white);
        m_model.item(0)->setData(picture, ItemRole::FirstButtonPixmap);
        m_model.item(0)->setData(picture, ItemRole::SecondButtonPixmap);
        m_model.item(0)->setData("Import", ItemRole::SecondButtonText);
        CTreeView view;
        // setItemDelegate() does not take ownership. The view is passed as parent so that the
        // delegate is deleted with it.
        view.setItemDelegate(new CTreeViewWithRightPixmapDelegate(&view));
        view.setModel(&m_model);
        view.resize(300, 400);
        view.show();
        QSignalSpy clicks(&view, &CTreeView::SignalClicked);
        QSignalSpy releases(&view, &CTreeView::SignalClickRelease);
        const QModelIndex group = m_model.index(0, 0);

        Click(view, view.visualRect(group).center());
        // The same distance from the edge as a button in the first group, but this row has no
        // pictures: the release is reported and no button is.
        Click(view, RightEnd(view, m_model.index(1, 0), 12));
        QCOMPARE(clicks.size(), 0);
        QCOMPARE(releases.size(), 2);
        // The second button is the outermost one. With pictures 16 pixels wide, 12 pixels from the
        // edge hits it and 36 pixels hits the first button to its left.
        Click(view, RightEnd(view, group, 12));
        Click(view, RightEnd(view, group, 36));
        QCOMPARE(clicks.size(), 2);
        QCOMPARE(clicks[0], QVariantList({group, QVariant::fromValue(SecondButton)}));
        QCOMPARE(clicks[1], QVariantList({group, QVariant::fromValue(FirstButton)}));

        // Pressed on one button and released on another: nothing.
        QTest::mousePress(view.viewport(), Qt::LeftButton, {}, RightEnd(view, group, 12));
        QTest::mouseRelease(view.viewport(), Qt::LeftButton, {}, RightEnd(view, group, 36));
        QCOMPARE(clicks.size(), 2);

        // The second click of a double click does not hit the row that takes the place of a deleted one.
        m_model.item(1)->setData(picture, ItemRole::FirstButtonPixmap);
        // After the removal the other group moves up to the same place. It was given a picture
        // just above, so its button now lies under the unchanged point; if the double click
        // counted there, that row would be deleted as well and no row would remain.
        connect(
            &view, &CTreeView::SignalClicked, &view, [&](const QModelIndex& index) { m_model.removeRow(index.row()); });
        const QPoint point = RightEnd(view, group, 12);
        Click(view, point);
        QTest::mouseDClick(view.viewport(), Qt::LeftButton, {}, point);
        QCOMPARE(m_model.rowCount(), 1);

        QHelpEvent help(QEvent::ToolTip, RightEnd(view, group, 12), view.mapToGlobal(QPoint(1, 1)));
        m_model.item(0)->setData("<b>Delete</b>", ItemRole::FirstButtonText);
        // sendEvent() delivers at once, so the text set after building the event is already in the
        // model when the tooltip is looked up.
        QApplication::sendEvent(view.viewport(), &help);
        QVERIFY(QToolTip::text().contains("Delete"));
    }

    void ButtonInACell()
    {
        QPixmap picture(16, 16);
        picture.fill(Qt::white);
        QStandardItemModel table(1, 2);
        // The width has to be in the header data before setModel(), because the view is asked for
        // it without any further event.
        table.setHeaderData(1, Qt::Horizontal, 77, ItemRole::ColumnWidth);
        table.setData(table.index(0, 0), "text");
        table.setData(table.index(0, 0), picture, ItemRole::FirstButtonPixmap);
        table.setData(table.index(0, 1), picture, ItemRole::FirstButtonPixmap);
        CTableView view;
        view.setModel(&table);
        view.resize(400, 200);
        QCOMPARE(view.columnWidth(1), 77);
        QSignalSpy clicks(&view, &CTreeView::SignalClicked);
        // In a cell with text only the picture at the right end is a button, so its middle must
        // not count as a click. The cell beside it has no text and reacts even near its corner.
        Click(view, view.visualRect(table.index(0, 0)).center());
        QCOMPARE(clicks.size(), 0);
        Click(view, view.visualRect(table.index(0, 1)).topLeft() + QPoint(2, 2)); // the picture alone: the whole cell
        Click(view, RightEnd(view, table.index(0, 0), 10));
        QCOMPARE(clicks.size(), 2);
    }

    void ColumnsShareWhatTheGivenWidthsLeave()
    {
        QStandardItemModel model(1, 5);
        model.setHeaderData(0, Qt::Horizontal, 100, ItemRole::ColumnWidth);
        CTableView view;
        // Without a frame the whole width of the view belongs to the columns, which keeps the sums
        // below exact.
        view.setFrameShape(QFrame::NoFrame);
        view.setModel(&model);
        view.setColumnWidth(1, 50);
        const auto widths = [&] {
            QList<int> all;
            for (int column = 0; column < model.columnCount(); ++column)
                all << view.columnWidth(column);
            return all;
        };
        view.resize(750, 200);
        view.show();
        // Column 0 has its width from the model and column 1 from the call. The other three share
        // the rest: 750 - 100 - 50 = 600, so 200 each.
        QTRY_COMPARE(widths(), QList<int>({100, 50, 200, 200, 200}));
        view.header()->resizeSection(2, 300); // as the operator does
        view.resize(1050, 200);
        // The dragged column now counts as given too: 1050 - 100 - 50 - 300 leaves 600 for two
        // columns, 300 each.
        QTRY_COMPARE(widths(), QList<int>({100, 50, 300, 300, 300}));
        view.resize(710, 200);
        // 710 - 450 = 260, so 130 each. Only the columns without a given width shrink.
        QTRY_COMPARE(widths(), QList<int>({100, 50, 300, 130, 130}));
    }

    void ChangingTheModelLeavesNothingBehind()
    {
        QStandardItemModel alarms(1, 1), events(1, 1);
        CTreeView view;
        for (QStandardItemModel* model : {&alarms, &events, &alarms, &events})
            view.setModel(model);
        // Each setModel() call makes a new selection model, and QAbstractItemView does not delete
        // the old one. Only the current one may remain as a child; the polling leaves time for a
        // deferred deletion.
        QTRY_COMPARE(view.findChildren<QItemSelectionModel*>(), QList{view.selectionModel()});
    }

    void OnlyAnEmptyListSaysWhatBelongsThere()
    {
        CTableView view;
        view.setModel(&m_model);
        // Paints the view with and without the text and compares the pixels. Equal pictures mean
        // the text was not drawn, whatever rows are shown.
        const auto showsText = [&] {
            view.SetEmptyText({});
            const QImage without = view.grab().toImage();
            view.SetEmptyText("No groups yet");
            return view.grab().toImage() != without;
        };
        QVERIFY(!showsText());
        m_model.removeRows(0, m_model.rowCount());
        QVERIFY(showsText());
    }

    void Editors()
    {
        QStandardItemModel table(1, 2);
        table.setData(table.index(0, 0), 5, ItemRole::MaxLength);
        table.setData(table.index(0, 1), QStringList({"Up", "Down"}), ItemRole::ChoiceTexts);
        CTableView view;
        view.setModel(&table);
        view.show();
        QSignalSpy finished(&view, &CTreeView::SignalEditingFinished);
        QSignalSpy changes(&table, &QAbstractItemModel::dataChanged);

        view.setCurrentIndex(table.index(0, 0));
        view.edit(table.index(0, 0));
        // An open editor is a child of the viewport, which is how the test gets hold of it.
        auto* line = view.viewport()->findChild<QLineEdit*>();
        QVERIFY(line);
        QTest::keyClicks(line, "a note");
        QTest::keyClick(line, Qt::Key_Return);
        QTRY_COMPARE(finished.size(), 1);
        // Six characters were typed and the limit is 5, so the last one is dropped.
        QCOMPARE(table.item(0, 0)->text(), "a not");

        view.edit(table.index(0, 1));
        auto* choices = view.viewport()->findChild<QComboBox*>();
        QVERIFY(choices);
        changes.clear();
        // The cell is still empty, so no choice is preselected and one step down reaches "Up". The
        // choice is stored without Return, and in a single change of the model.
        QTest::keyClick(choices, Qt::Key_Down);
        QTRY_COMPARE(finished.size(), 2);
        QCOMPARE(finished[1][0].toModelIndex(), table.index(0, 1));
        QCOMPARE(table.item(0, 1)->text(), "Up");
        QCOMPARE(changes.size(), 1);
    }

    void SearchField()
    {
        QDialog dialog;
        auto* layout = new QVBoxLayout(&dialog);
        CLocationViewWidget search;
        CTreeView view;
        layout->addWidget(&search);
        layout->addWidget(&view);
        view.setModel(&m_model);
        search.SetView(&view);
        QSignalSpy accepted(&dialog, &QDialog::accepted);
        // A push button in a dialog is an auto-default button: a Return that got past the search
        // field would press it and accept the dialog. The count of accepted signals below guards
        // against that.
        auto* button = new QPushButton("OK");
        layout->addWidget(button);
        connect(button, &QPushButton::clicked, &dialog, &QDialog::accept);
        dialog.show();

        auto* line = search.findChild<QLineEdit*>();
        const QModelIndex before = view.currentIndex();
        // Matches the cameras of the second group regardless of case. Typing opens their group but
        // leaves the current row alone; only Return moves it.
        QTest::keyClicks(line, "camera 1");
        QCOMPARE(view.currentIndex(), before);
        QVERIFY(view.isExpanded(m_model.index(1, 0)));
        for (const int camera : {0, 1, 0}) { // the third is disabled
            QTest::keyClick(line, Qt::Key_Return);
            QCOMPARE(view.currentIndex(), Camera(1, camera));
        }
        QCOMPARE(accepted.size(), 0);
        const QImage found = view.grab().toImage(); // it stands out
        // With no match the marking of the found row goes away, and Return has to leave the
        // current row where it is.
        line->setText("nothing like this");
        QVERIFY(view.grab().toImage() != found);
        QTest::keyClick(line, Qt::Key_Return);
        QCOMPARE(view.currentIndex(), Camera(1, 0));
    }

    void ComboBoxWithTree()
    {
        struct Box : CLocationComboBox {
            using CLocationComboBox::CLocationComboBox;
            // Appends the first removed row, so a notification that arrived twice would show as a
            // second entry in the list.
            void OnRowsRemoved(const QModelIndex&, int first, int) override { removed += first; }
            void OnDataChanged(const QModelIndex& index, const QModelIndex&) override
            {
                changed += index.data().toString();
            }
            QList<int> removed;
            QStringList changed;
        };
        QWidget window;
        Box box(&window, false);
        box.setEditable(true);
        box.setFocusPolicy(Qt::NoFocus);
        auto* view = new CTreeView;
        auto* container = new CFilterViewContainer(view, true, &box, Qt::Popup);
        QSignalSpy pressed(container, &CFilterViewContainer::SignalPressed);
        box.SetViewContainer(container);
        box.SetLocationModel(&m_model);
        // A width of -1 follows the box: the popup gets 200 pixels from the resize in the next
        // line, and its height stays 300.
        box.SetViewSize(-1, 300);
        box.resize(200, 24);
        window.resize(300, 100);
        window.show();

        // Where the operator clicks: the edit field lets it through.
        QWidget* target = box.childAt(20, 12);
        // Clicks whatever child widget lies under the point, or the box itself if there is none,
        // just as a real click would be delivered.
        QTest::mouseClick(target ? target : &box, Qt::LeftButton, {}, {20, 12});
        QVERIFY(container->isVisible());
        QCOMPARE(container->size(), QSize(200, 300));
        Click(*view, view->visualRect(m_model.index(1, 0)).center());
        // value() yields an empty default when nothing was recorded, so a missing signal fails the
        // comparison instead of reading past the end of the list.
        QCOMPARE(pressed.value(0).value(0).toModelIndex(), m_model.index(1, 0));
        box.hidePopup();
        QVERIFY(!container->isVisible());

        QSignalSpy edited(&box, &QComboBox::editTextChanged);
        box.setEditText("All");
        // Exactly one signal: the box must not write the text a second time in answer to the
        // change.
        QCOMPARE(edited.size(), 1);
        m_model.item(0)->setText("renamed");
        m_model.removeRow(1);
        QCOMPARE(box.changed, QStringList("renamed"));
        QCOMPARE(box.removed, QList<int>({1}));
    }
};

SENTREL_TEST_MAIN(ViewsTest)
#include "ViewsTest.moc"
