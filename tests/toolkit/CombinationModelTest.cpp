/*
 * Checks that CCombinationModel shows the rows of several source models as one tree and keeps up
 * with every change to them. The tests build small source models, change either the sources or the
 * combination, and compare the tree written as text by Show with a text that is fixed or worked
 * out from the source items by ShowItems. QAbstractItemModelTester watches many of the models and
 * turns a broken signal order or a wrong index into a test failure. The last test repeats this
 * with random changes on all levels.
 */
#include "platform/toolkit/CombinationModel.h"
#include "fixtures/TestMain.h"

#include <QAbstractItemModelTester>
#include <QRandomGenerator>
#include <QSignalSpy>
#include <QSortFilterProxyModel>
#include <QTreeView>

#include <array>

using SentrelGUIToolkit::CCombinationModel;

namespace {

// The role under which MakeItem stores an item's number, by which a row can be recognised wherever
// it moves.
constexpr int IdRole = 452;

// Counts on through the whole run and is not reset between tests, so no two items share a number.
int s_lastId = 0;

QStandardItem* MakeItem(const QString& text)
{
    auto* item = new QStandardItem(text);
    item->setData(++s_lastId, IdRole);
    return item;
}

std::unique_ptr<QStandardItemModel> MakeList(const QStringList& texts)
{
    auto model = std::make_unique<QStandardItemModel>();
    for (const QString& text : texts)
        model->appendRow(MakeItem(text));
    return model;
}

// "a(b,c),d": the texts of all rows.
QString Show(const QAbstractItemModel& model, const QModelIndex& parent = {})
{
    // Reads only through the model interface, as a view does, and looks for children under column
    // 0. A model without rows gives an empty text.
    QStringList rows;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex index = model.index(row, 0, parent);
        const QString children = Show(model, index);
        rows += index.data().toString() + (children.isEmpty() ? QString() : "(" + children + ")");
    }
    return rows.join(",");
}

// The same, read from the items of an ordinary model.
QString ShowItems(const QStandardItem* parent)
{
    // Walks the items without any index, so the expected text does not depend on the code under
    // test. The parent's own text is left out; callers pass the invisible root item to get a whole
    // model.
    QStringList rows;
    for (int row = 0; row < parent->rowCount(); ++row) {
        const QString children = ShowItems(parent->child(row));
        rows += parent->child(row)->text() + (children.isEmpty() ? QString() : "(" + children + ")");
    }
    return rows.join(",");
}

QString Join(QStringList parts)
{
    // An empty part would leave a stray comma: "head", "" and "tail" must become "head,tail".
    parts.removeAll(QString());
    return parts.join(",");
}

// A model like that of one group: a row of its own, and a list of cameras beneath it.
struct Group {
    explicit Group(const QString& name)
        : name(name)
    {
        model->appendRow(MakeItem(name));
        // Models added from here on stand beneath this row, so the order of these three steps
        // matters.
        model->SetRootIndex(model->index(0, 0));
        model->AddModel(cameras.get());
    }

    // Derived from the name and the list of cameras alone, without asking the combination. An
    // empty list gives the bare name, as Show does.
    QString Expected() const
    {
        const QString rows = ShowItems(cameras->invisibleRootItem());
        return rows.isEmpty() ? name : name + "(" + rows + ")";
    }

    QString name;
    // Declared before the combination that uses it, so it outlives that one on destruction. Both
    // are held by pointer so that a test can destroy either of them early.
    std::unique_ptr<QStandardItemModel> cameras = std::make_unique<QStandardItemModel>();
    std::unique_ptr<CCombinationModel> model = std::make_unique<CCombinationModel>();
};

} // namespace

class CombinationModelTest : public QObject {
    Q_OBJECT

private slots:
    void ModelsStandInOrder()
    {
        const auto first = MakeList({"a", "b"});
        const auto second = MakeList({});
        const auto third = MakeList({"e"});
        CCombinationModel model;
        // Checks the model on each of its signals from here on. Declared after the model, it is
        // gone before the model is.
        const QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::QtTest);

        // Null, the model itself and a model that is already in are refused with false and change
        // nothing.
        QVERIFY(!model.AddModel(nullptr));
        QVERIFY(!model.AddModel(&model));
        QVERIFY(model.AddModel(first.get()));
        QVERIFY(!model.AddModel(first.get()));
        QVERIFY(model.AddModel(third.get()));
        QVERIFY(model.InsertModel(1, second.get()));
        model.insertRow(0, new QStandardItem("head"));
        model.appendRow(new QStandardItem("tail"));
        // Rows added to a source later appear at the place of that source, not at the end: "c"
        // comes after the rows of the first model and before "e", although the second model was
        // empty when it was inserted.
        second->appendRow(MakeItem("c"));
        first->appendRow(MakeItem("b2"));
        QCOMPARE(Show(model), "head,a,b,b2,c,e,tail");

        QVector<QStandardItemModel*> models;
        model.GetAllModels(models);
        QCOMPARE(models, QVector<QStandardItemModel*>({first.get(), second.get(), third.get()}));
        QCOMPARE(model.GetModel(1), second.get());
        // There are three models, so 3 is one past the last and gives null.
        QCOMPARE(model.GetModel(3), nullptr);
        QCOMPARE(model.GetSourceModel(model.index(4, 0)), second.get());
        // A row of the combination's own has no source model.
        QCOMPARE(model.GetSourceModel(model.index(0, 0)), nullptr);
        // Row 3 is "b2": after "head" come rows 0, 1 and 2 of the first model.
        QCOMPARE(model.MapToSource(model.index(3, 0)), first->index(2, 0));

        // An empty model keeps its place between own rows.
        second->removeRows(0, 1);
        // The rows are now head, a, b, b2, e, tail, so row 4 lies just before "e", where the empty
        // second model also has its place. The own row goes before that place, which is why "d"
        // later appears between "own" and "e".
        model.insertRow(4, new QStandardItem("own"));
        second->appendRow(MakeItem("d"));
        model.RemoveModel(first.get());
        QCOMPARE(Show(model), "head,own,d,e,tail");
        model.RemoveAllModels();
        QCOMPARE(Show(model), "head,own,tail");
        // Taking a model out of the combination leaves its rows untouched.
        QCOMPARE(ShowItems(first->invisibleRootItem()), "a,b,b2");
    }

    // Two combinations show the same group. What is written through one must be seen through the
    // other, because the value is stored in the item that both lead to.
    void ValuesLieInTheSource()
    {
        Group group("g");
        group.cameras->appendRow({MakeItem("camera"), new QStandardItem("10.0.0.1")});
        CCombinationModel left, right;
        left.AddModel(group.model.get());
        right.AddModel(group.model.get());
        QSignalSpy changes(&right, &QAbstractItemModel::dataChanged);

        const QModelIndex camera = left.index(0, 0, left.index(0, 0));
        left.itemFromIndex(camera)->setData("delete", 212);
        QVERIFY(left.setData(camera, Qt::Checked, Qt::CheckStateRole));
        // One change came through the item and one through setData; each is announced once by the
        // other combination, with an index of that combination.
        QCOMPARE(changes.size(), 2);
        QCOMPARE(changes[0][0].toModelIndex(), right.index(0, 0, right.index(0, 0)));
        group.cameras->item(0)->setText("renamed");
        // Flags go to the source item as well, so the twin is no longer editable either.
        left.itemFromIndex(camera)->setEditable(false);

        const QModelIndex twin = right.index(0, 0, right.index(0, 0));
        QCOMPARE(twin.data().toString(), "renamed");
        QCOMPARE(twin.data(212).toString(), "delete");
        QCOMPARE(group.cameras->item(0)->checkState(), Qt::Checked);
        QVERIFY(!(twin.flags() & Qt::ItemIsEditable));
        QCOMPARE(right.itemData(twin).value(212).toString(), "delete");
        QCOMPARE(twin.siblingAtColumn(1).data().toString(), "10.0.0.1");
        // Role 212 was set on the camera alone, so the search through all levels must find that
        // row. If it finds nothing, value(0) gives an invalid index and the comparison fails.
        QCOMPARE(
            right.match(right.index(0, 0), 212, "delete", 1, Qt::MatchExactly | Qt::MatchRecursive).value(0), twin);

        // A column that the source lacks belongs to the one who writes it, and follows its row.
        left.setHeaderData(1, Qt::Horizontal, "Type");
        QVERIFY(left.setData(left.index(0, 1), "device type"));
        left.insertRow(0, new QStandardItem("first"));
        // Written at row 0, the value is now at row 1, because "first" was inserted above it.
        QCOMPARE(left.index(1, 1).data().toString(), "device type");
        QVERIFY(!right.index(0, 1).data().isValid());
    }

    // An observer decorates a new row with the signals blocked, and sees it complete.
    void ObserverDecoratesNewRows()
    {
        const auto devices = MakeList({"old"});
        CCombinationModel model, outer;
        model.AddModel(devices.get());
        outer.AddModel(&model);
        QStringList seen;
        connect(&model, &QAbstractItemModel::rowsInserted, [&](const QModelIndex& parent, int first) {
            // Rows inserted beneath another row are announced too; only those on the top level are
            // of interest here.
            if (parent.isValid())
                return;
            // Notes the number of children as well: "new1" means that the new device already had
            // its channel when it was announced.
            seen += model.index(first, 0).data().toString() + QString::number(model.rowCount(model.index(first, 0)));
            // While blocked, the model announces no changed data, so the outer combination hears
            // nothing of the new value. It must still read "refresh" afterwards, which works only
            // if it asks for the value anew.
            const QSignalBlocker blocker(&model);
            model.item(first)->setData("refresh", 212);
        });
        auto* device = MakeItem("new");
        device->appendRow(MakeItem("channel"));
        devices->insertRow(0, device);
        // Two rows go in at once, yet the observer, which looks only at the first row of a signal,
        // must see both. So they have to be announced one by one.
        devices->invisibleRootItem()->insertRows(1, {MakeItem("x"), MakeItem("y")});

        QCOMPARE(seen, QStringList({"new1", "x0", "y0"}));
        QCOMPARE(Show(outer), "new(channel),x,y,old");
        for (int row = 0; row < 3; ++row)
            QCOMPARE(outer.index(row, 0).data(212).toString(), "refresh");
    }

    // While a removal is announced the rows are still there; afterwards every other row reads right at once.
    void RowsAreReadableWhileTheyChange()
    {
        const auto cameras = MakeList({"a", "b", "c", "d", "e"});
        CCombinationModel inner, model;
        inner.AddModel(cameras.get());
        model.AddModel(&inner);
        QStringList seen;
        connect(&model, &QAbstractItemModel::rowsAboutToBeRemoved, [&](const QModelIndex&, int first, int last) {
            // Records the whole tree together with the announced range, so a row that disappears
            // too early shows up in the text.
            seen += Show(model) + QString(" -%1-%2").arg(first).arg(last);
        });
        connect(&model, &QAbstractItemModel::rowsRemoved, [&] { seen += Show(model); });
        connect(&model, &QAbstractItemModel::rowsAboutToBeInserted, [&] { seen += Show(model); });
        connect(&model, &QAbstractItemModel::rowsInserted, [&] { seen += Show(model); });
        cameras->removeRows(1, 2);
        cameras->insertRow(1, MakeItem("f"));
        // Removes the row through the outer combination; it has to vanish from the list of cameras
        // itself, as the last check shows.
        model.removeRow(0);
        QCOMPARE(seen, QStringList({"a,b,c,d,e -1-2", "a,d,e", "a,d,e", "a,f,d,e", "a,f,d,e -0-0", "f,d,e"}));
        QCOMPARE(ShowItems(cameras->invisibleRootItem()), "f,d,e");
    }

    // Another receiver of the source's signal changes the source before the combination has heard of the first change.
    void SourceChangesWithinItsOwnSignal()
    {
        const auto cameras = MakeList({"a", "z"});
        bool nested = false;
        // Connected before AddModel, so this receiver runs before the combination's own, as Qt
        // calls receivers in the order of connection.
        connect(cameras.get(), &QAbstractItemModel::rowsInserted, [&](const QModelIndex&, int first) {
            // Only the first insertion nests another; without the flag each insertion would cause
            // the next without end.
            if (!std::exchange(nested, true)) {
                cameras->item(first)->appendRow(MakeItem("child"));
                cameras->insertRow(0, MakeItem("nested"));
            }
        });
        CCombinationModel model;
        const QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::QtTest);
        model.AddModel(cameras.get());
        // "new" goes in at row 1, but by the time the combination hears of it, "nested" stands at
        // row 0 and has pushed it to row 2. The first signal therefore carries an outdated row
        // number, and the tree must still come out right and with nothing doubled.
        cameras->insertRow(1, MakeItem("new"));
        QCOMPARE(Show(model), "nested,a,new(child),z");
    }

    // Sources and groups are destroyed one after another while the combination still shows them.
    // Their rows must vanish at every level, and the rest must stay as it is.
    void RowsGoWithWhatHoldsThem()
    {
        CCombinationModel model;
        const QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::QtTest);
        auto first = std::make_unique<Group>("1");
        auto second = std::make_unique<Group>("2");
        auto shared = MakeList({"s"});
        first->cameras->appendRow(MakeItem("a"));
        first->model->AddModel(shared.get());
        second->model->AddModel(shared.get());
        model.AddModel(first->model.get());
        model.AddModel(second->model.get());
        QCOMPARE(Show(model), "1(a,s),2(s)");

        // The list stands in both groups, so "s" has to go from both.
        shared.reset();
        QCOMPARE(Show(model), "1(a),2");
        first->cameras.reset();
        QCOMPARE(Show(model), "1,2");
        first->model.reset();
        QCOMPARE(Show(model), "2");
        second->model->removeRow(0); // the row under which the list of cameras was added
        // With its root row gone, the list has no place any more and is dropped. Rows it gets
        // later must not turn up on the top level.
        QCOMPARE(second->model->GetModel(0), nullptr);
        second->cameras->appendRow(MakeItem("b"));
        QCOMPARE(Show(model), "");
    }

    // Random changes on all levels. Four models deep, with one group and one list in two combinations; a tester and a
    // proxy with a view watch them.
    void FollowsRandomChanges_data()
    {
        QTest::addColumn<quint32>("seed");
        // Fixed seeds give the same changes on each run, so a failure can be repeated by its row
        // alone.
        for (quint32 seed = 1; seed <= 12; ++seed)
            QTest::addRow("seed %u", seed) << seed;
    }

    void FollowsRandomChanges()
    {
        QFETCH(quint32, seed);
        QRandomGenerator random(seed);
        // Gives a number from 0 to limit - 1, and 0 for an empty range, so that it can be called
        // with a count of zero.
        const auto below = [&](int limit) { return limit > 0 ? static_cast<int>(random.bounded(limit)) : 0; };

        std::array<Group, 4> groups{Group("g0"), Group("g1"), Group("g2"), Group("g3")};
        QStandardItemModel devices;
        CCombinationModel manager, page, dialog;
        // Mirrors which groups the manager holds and in what order; it must change together with
        // the manager, as the expected text is built from it.
        QList<int> shownGroups{0, 1};
        manager.AddModel(groups[0].model.get());
        manager.AddModel(groups[1].model.get());
        page.appendRow(new QStandardItem("head"));
        page.AddModel(&manager);
        page.AddModel(&devices);
        page.appendRow(new QStandardItem("tail"));
        dialog.AddModel(&devices);
        dialog.AddModel(&manager);
        // This group can also come in through the manager, so the dialog may show the same model
        // twice.
        dialog.AddModel(groups[3].model.get());

        QSortFilterProxyModel proxy;
        proxy.setSourceModel(&page);
        QTreeView view;
        view.setModel(&proxy);
        std::vector<std::unique_ptr<QAbstractItemModelTester>> testers;
        for (QAbstractItemModel* model : std::initializer_list<QAbstractItemModel*>{&manager, &page, &dialog, &proxy})
            testers.push_back(std::make_unique<QAbstractItemModelTester>(
                model, QAbstractItemModelTester::FailureReportingMode::QtTest));

        // Indexes of the page, each with the number its item had when it was noted. They must
        // follow their items through every later change.
        std::vector<std::pair<QPersistentModelIndex, int>> remembered;
        const auto name = [&] { return QString::number(random.bounded(1000)); };

        for (int step = 0; step < 400; ++step) {
            // 0 to 3 choose the cameras of a group, 4 the devices. Groups that the manager does
            // not hold at the moment are changed too.
            const int which = below(5);
            QStandardItemModel& list = which == 4 ? devices : *groups[which].cameras;
            QStandardItem* parent = list.invisibleRootItem();
            // In about one step of three the change is made beneath a top-level row, so both
            // levels of a list are covered.
            if (parent->rowCount() > 0 && below(3) == 0)
                parent = parent->child(below(parent->rowCount()));
            const int rows = parent->rowCount();

            // A step whose condition does not hold changes nothing; the checks at the end run all
            // the same.
            const int action = below(14);
            if (action < 5) {
                QStandardItem* item = MakeItem(name());
                for (int child = below(3); child > 0; --child)
                    item->appendRow(MakeItem(name()));
                parent->insertRow(below(rows + 1), item);
            } else if (action == 5 && rows > 0) {
                const int first = below(rows);
                // The count never runs past the end: with 5 rows and first = 3 it is 1 or 2.
                parent->removeRows(first, 1 + below(rows - first));
            } else if (action == 6 && rows > 0) {
                parent->child(below(rows))->setText(name());
            } else if (action == 7) {
                list.sort(0, below(2) ? Qt::AscendingOrder : Qt::DescendingOrder);
            } else if (action == 8 && rows > 0) {
                // setChild puts another item in the same place without removing the row, so a
                // noted index could stay valid and rightly show a new number. The notes are
                // therefore dropped.
                remembered.clear();
                QStandardItem* item = MakeItem(name());
                item->appendRow(MakeItem(name()));
                parent->setChild(below(rows), 0, item);
            } else if (action == 9 && below(4) == 0) {
                list.clear();
            } else if (action == 10) {
                const int group = below(4);
                if (shownGroups.removeOne(group)) {
                    manager.RemoveModel(groups[group].model.get());
                } else {
                    // One more than the number of groups, so that the last position, behind all of
                    // them, can come up too.
                    const int position = below(shownGroups.size() + 1);
                    shownGroups.insert(position, group);
                    manager.InsertModel(position, groups[group].model.get());
                }
            } else if (action == 11) {
                parent->insertRows(below(rows + 1), QList<QStandardItem*>{MakeItem(name()), MakeItem(name())});
            } else if (action == 12 && page.rowCount() > 2) {
                // Rows that are removed here leave the model that they came from.
                const QModelIndex index = page.index(1 + below(page.rowCount() - 2), 0);
                // The row chosen lies between "head" and "tail": with 6 rows it is one of 1 to 4.
                // Its children are removed once through the model and once through the item, and
                // both ways must reach the source.
                const int children = page.rowCount(index);
                if (children > 0 && below(2))
                    page.removeRow(below(children), index);
                else if (children > 0)
                    page.itemFromIndex(index)->removeRow(below(children));
            } else if (action == 13) {
                view.expandAll();
                // The pattern fits any number that is not empty, and -1 asks for all hits, so
                // every row made by MakeItem is noted. "head" and "tail" carry no number and are
                // left out.
                const QModelIndexList rows =
                    page.match(page.index(0, 0), IdRole, ".", -1, Qt::MatchRegularExpression | Qt::MatchRecursive);
                for (const QModelIndex& index : rows)
                    remembered.emplace_back(index, index.data(IdRole).toInt());
            }

            // The expected texts come from the source items and the list of shown groups, so an
            // error in a combination cannot hide in them.
            QStringList shown;
            for (int group : shownGroups)
                shown += groups[group].Expected();
            const QString devicesShown = ShowItems(devices.invisibleRootItem());
            QCOMPARE(Show(manager), Join(shown));
            QCOMPARE(Show(page), Join({"head", Join(shown), devicesShown, "tail"}));
            QCOMPARE(Show(dialog), Join({devicesShown, Join(shown), groups[3].Expected()}));
            // An index may become invalid when its row goes, but one that is still valid must lead
            // to the same item as before.
            for (const auto& [index, id] : remembered)
                QVERIFY(!index.isValid() || index.data(IdRole).toInt() == id);
        }
    }
};

SENTREL_TEST_MAIN(CombinationModelTest)
#include "CombinationModelTest.moc"
