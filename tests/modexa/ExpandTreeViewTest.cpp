/*
 * Checks the tree view's own menu, which expands or collapses all levels, and the right click that
 * opens it. The view works on a proxy model, so the indexes given to it must come from the proxy
 * and not from the source model.
 */
#include "platform/modexa/ExpandTreeView.h"
#include "fixtures/TestMain.h"

#include <QMenu>
#include <QSignalSpy>
#include <QSortFilterProxyModel>
#include <QStandardItemModel>

class ExpandTreeViewTest : public QObject {
    Q_OBJECT

private slots:
    void MenuExpandsAndCollapses();
    void RightClickOpensTheMenu();
};

void ExpandTreeViewTest::MenuExpandsAndCollapses()
{
    QStandardItemModel model;
    auto* group = new QStandardItem("Yard");
    auto* folder = new QStandardItem("Cameras");
    folder->appendRow(new QStandardItem("Gate"));
    group->appendRow(folder);
    model.appendRow(group);
    QSortFilterProxyModel proxy;
    proxy.setSourceModel(&model);
    CExpandTreeView view;
    view.setModel(&proxy);
    const QModelIndex top = proxy.index(0, 0);
    // Both levels are asked, as expanding only the top one would not be enough.
    const auto isExpanded = [&] { return view.isExpanded(top) && view.isExpanded(proxy.index(0, 0, top)); };

    QSignalSpy told(&view, &CExpandTreeView::SignalAllExpanded);
    // A foreign entry that ends in the same slot must change nothing, nor may a direct call
    // without a sender.
    QAction* foreign = view.GetMenu()->addAction("Rename", &view, &CExpandTreeView::OnMenuTriggered);
    const QList<QAction*> entries = view.GetMenu()->actions();
    QCOMPARE(entries.size(), 3);
    entries[0]->trigger();
    QVERIFY(isExpanded());
    foreign->trigger();
    view.OnMenuTriggered();
    QVERIFY(isExpanded());
    entries[1]->trigger();
    QVERIFY(!view.isExpanded(top));
    // Only the two menu entries were told. SetAllExpand below expands without a signal, so the
    // count stays at two.
    QCOMPARE(told, QList<QVariantList>({{true}, {false}}));

    view.SetAllExpand(true);
    QVERIFY(isExpanded());
    QCOMPARE(told.size(), 2);
}

void ExpandTreeViewTest::RightClickOpensTheMenu()
{
    CExpandTreeView view;
    view.show();
    const auto rightClick = [&] {
        QContextMenuEvent event(QContextMenuEvent::Mouse, QPoint(5, 5), view.viewport()->mapToGlobal(QPoint(5, 5)));
        QApplication::sendEvent(view.viewport(), &event);
    };
    // Called without an argument it turns the menu off; false turns it on again.
    view.CloseDefaultContextMenu();
    rightClick();
    QVERIFY(!view.GetMenu()->isVisible());
    view.CloseDefaultContextMenu(false);
    rightClick();
    QVERIFY(view.GetMenu()->isVisible());
}

SENTREL_TEST_MAIN(ExpandTreeViewTest)
#include "ExpandTreeViewTest.moc"
