/*
 * Measures how the time of CCombinationModel grows with the number of rows: when rows arrive
 * singly, when a filled model is added, when values are read through two combinations, and when a
 * grouped tree is drawn. What stands inside QBENCHMARK is timed and may run many times, so set-up
 * that should not count stands before it.
 */
#include "fixtures/TestMain.h"
#include "platform/toolkit/CombinationModel.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/TreeView.h"

using namespace SentrelGUIToolkit;

static QList<QStandardItem*> MakeRow(int number)
{
    return {new QStandardItem(QString("Camera %1").arg(number)), new QStandardItem("10.0.0.1")};
}

// Five times the rows must take five times the time.
class CombinationModelBench : public QObject {
    Q_OBJECT

private slots:
    void InsertRowByRow_data()
    {
        QTest::addColumn<int>("rows");
        QTest::addRow("2,000 rows") << 2000;
        QTest::addRow("10,000 rows") << 10000;
    }

    // The models are built inside the timed block, so every round starts empty.
    void InsertRowByRow()
    {
        QFETCH(int, rows);
        QBENCHMARK
        {
            QStandardItemModel cameras;
            CCombinationModel model;
            model.AddModel(&cameras);
            for (int row = 0; row < rows; ++row)
                cameras.appendRow(MakeRow(row));
            QCOMPARE(model.rowCount(), rows);
        }
    }

    void AddFilledModel()
    {
        // Filled beforehand, so that filling is not timed.
        QStandardItemModel cameras;
        for (int row = 0; row < 10000; ++row)
            cameras.appendRow(MakeRow(row));
        QBENCHMARK
        {
            CCombinationModel model;
            model.AddModel(&cameras);
            QCOMPARE(model.rowCount(), 10000);
        }
    }

    void ReadAllRows()
    {
        QStandardItemModel cameras;
        // Two combinations in a row, so each read is passed on twice before it reaches the
        // cameras.
        CCombinationModel inner, model;
        inner.AddModel(&cameras);
        model.AddModel(&inner);
        for (int row = 0; row < 10000; ++row)
            cameras.appendRow(MakeRow(row));
        QBENCHMARK
        {
            for (int row = 0; row < 10000; ++row)
                QVERIFY(!model.index(row, 1).data().isNull());
        }
    }

    // 1,024 cameras in 256 groups, as the pages build them, behind a filter.
    void ShowGroups()
    {
        QBENCHMARK
        {
            CCombinationModel manager;
            for (int number = 0; number < 256; ++number) {
                // The manager owns the group, and the group owns its list of cameras, so all go
                // with the manager at the end of a round.
                auto* group = new CCombinationModel(&manager);
                group->appendRow(new QStandardItem(QString("Group %1").arg(number)));
                // Must come before AddModel, so that the cameras stand beneath the group's row and
                // not beside it.
                group->SetRootIndex(group->index(0, 0));
                auto* cameras = new QStandardItemModel(group);
                for (int camera = 0; camera < 4; ++camera)
                    cameras->appendRow(MakeRow(camera));
                group->AddModel(cameras);
                manager.AddModel(group);
            }
            CSortFilterModel proxy;
            proxy.setSourceModel(&manager);
            CTreeView view;
            view.setModel(&proxy);
            view.expandAll();
            view.resize(400, 800);
            QVERIFY(!view.grab().isNull());
        }
    }
};

SENTREL_TEST_MAIN(CombinationModelBench)
#include "CombinationModelBench.moc"
