/*
 * Checks the item models and proxies behind tables, trees and combo boxes. Most tests fill a small
 * QStandardItemModel, put the model under test over it and compare what is left, which Show writes
 * as one line. Changes are made in the source after the models are connected, so the combo box
 * test also covers the signals that pass between them, with a QAbstractItemModelTester watching.
 */
#include "fixtures/TestMain.h"
#include "platform/toolkit/ComboBoxModel.h"
#include "platform/toolkit/MutilColumnFilterProxyModel.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/StandardItemModel.h"

#include <QAbstractItemModelTester>
#include <QComboBox>

using namespace SentrelGUIToolkit;

// FilterByRole stores the kind of an item under this role and sets the same role in the filter.
// The two have to agree.
static constexpr int KindRole = 433;

// Joins the first column with commas and puts children in brackets, calling itself for each row: a
// group with a and b gives "group(a,b)". A row without children gets no brackets.
static QString Show(const QAbstractItemModel& model, const QModelIndex& parent = {})
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QString children = Show(model, model.index(row, 0, parent));
        rows += model.index(row, 0, parent).data().toString() + (children.isEmpty() ? "" : "(" + children + ")");
    }
    return rows.join(",");
}

// Keeps its check states under role 136, as the models of the pages do.
class CheckedModel : public CStandardItemModel {
public:
    QVariant data(const QModelIndex& index, int role) const override
    {
        return CStandardItemModel::data(index, role == Qt::CheckStateRole ? 136 : role);
    }
};

class ItemModelsTest : public QObject {
    Q_OBJECT

private slots:
    void StandardModel()
    {
        CheckedModel model;
        // QStandardItemModel refuses a header for a column that doesn't exist yet, so the model
        // has to take and keep this itself.
        QVERIFY(model.setHeaderData(1, Qt::Horizontal, true, 162)); // before there is any column
        auto* item = new QStandardItem("row");
        item->setData(Qt::Checked, 136);
        model.appendRow(item);
        QModelRoleData roles[]{QModelRoleData(Qt::DisplayRole), QModelRoleData(Qt::CheckStateRole)};
        // Views in Qt 6 ask through multiData, and that of QStandardItemModel reads the item
        // directly. Unless it is led back to data, the change of role in CheckedModel is passed
        // over and the check state is missing.
        model.multiData(model.index(0, 0), roles);
        QCOMPARE(roles[0].data().toString(), "row");
        QCOMPARE(roles[1].data().toInt(), int(Qt::Checked));

        // Rows go but headers stay, unlike with clear(), which would drop both.
        model.OnRemoveAllRows();
        QCOMPARE(model.rowCount(), 0);
        QCOMPARE(model.headerData(1, Qt::Horizontal, 162), QVariant(true));
    }

    void FilterByRole_data()
    {
        QTest::addColumn<QString>("pattern");
        QTest::addColumn<int>("mode");
        QTest::addColumn<QString>("shown");
        // The pattern isn't anchored, so kind 11 matches it as well and d stays, while c with kind
        // 2 goes. Mode 0 keeps what matches, mode 1 hides it.
        QTest::newRow("keep kinds") << "0|1" << 0 << "group(a,b,d)";
        // Anchored, this matches kind 1 but not 11, so just b is hidden.
        QTest::newRow("hide one") << "^1$" << 1 << "group(a,c,d)";
        QTest::newRow("no pattern") << "" << 0 << "group(a,b,c,d)";
        // An empty pattern matches everything and would hide all rows in this mode. It has to
        // count as no filter.
        QTest::newRow("no pattern, hiding") << "" << 1 << "group(a,b,c,d)";
    }

    void FilterByRole()
    {
        QFETCH(QString, pattern);
        QFETCH(int, mode);
        QFETCH(QString, shown);
        QStandardItemModel source;
        // The group has no kind of its own, yet it must stay in sight, or its children would
        // vanish with it.
        auto* group = new QStandardItem("group");
        source.appendRow(group);
        for (const auto& [name, kind] : {std::pair("a", 0), {"b", 1}, {"c", 2}, {"d", 11}}) {
            group->appendRow(new QStandardItem(name));
            group->child(group->rowCount() - 1)->setData(kind, KindRole);
        }
        CSortFilterModel filter, outer;
        filter.setFilterRole(KindRole);
        filter.setFilterRegularExpression(pattern);
        filter.SetFilterMode(mode);
        filter.setSourceModel(&source);
        // A second proxy without a pattern lies over the first, so that reading and writing have
        // to pass through two levels.
        outer.setSourceModel(&filter);
        QCOMPARE(Show(outer), shown);

        // In each row of the table a is the first child shown, so this index must lead back to
        // child 0 of the source.
        QVERIFY(outer.setData(outer.index(0, 0, outer.index(0, 0)), Qt::Checked, Qt::CheckStateRole));
        QCOMPARE(group->child(0)->checkState(), Qt::Checked);
    }

    void FilterAnyColumn()
    {
        QStandardItemModel source;
        source.appendRow({new QStandardItem("Door"), new QStandardItem("10.0.0.1")});
        source.appendRow({new QStandardItem("a.c"), new QStandardItem("10.0.0.2")});
        CMutilColumnFilterProxyModel filter;
        filter.setSourceModel(&source);
        const auto shown = [&](const QString& text) {
            // Escaped, so that a dot stands for itself. "0.2" is found in the second column, and
            // Show then gives the name from the first.
            const QString pattern = QRegularExpression::escape(text);
            filter.SetCoustomFilter(QRegularExpression(pattern, QRegularExpression::CaseInsensitiveOption));
            return Show(filter);
        };
        QCOMPARE(shown("door"), "Door");
        QCOMPARE(shown("0.2"), "a.c");
        QCOMPARE(shown("A.C"), "a.c");
        QCOMPARE(shown("abc"), "");
        QCOMPARE(shown(""), "Door,a.c");
    }

    void NumbersInNamesAreSortedByValue()
    {
        QStandardItemModel source;
        for (const char* name : {"Gate 10", "Yard", "Gate 2", "hall"})
            source.appendRow(new QStandardItem(name));
        CMutilColumnFilterProxyModel sorted;
        sorted.setSourceModel(&source);
        sorted.sort(0);
        // Compared as plain text, "Gate 10" would come before "Gate 2", and the small letter would
        // put "hall" after "Yard".
        QCOMPARE(Show(sorted), "Gate 2,Gate 10,hall,Yard");
    }

    void ComboBoxEntries()
    {
        // Held by pointer so that the source can be destroyed while the model and the box still
        // use it.
        auto devices = std::make_unique<QStandardItemModel>();
        CComboBoxModel model;
        const QAbstractItemModelTester tester(&model, QAbstractItemModelTester::FailureReportingMode::QtTest);
        QComboBox box;
        box.setModel(&model);
        // The source is still empty here, so its rows reach the box through signals alone.
        model.AddComboBoxModel(devices.get());
        for (const char* name : {"b", "c"})
            devices->appendRow(new QStandardItem(name));
        // A device can have children in the source, but they must not become entries.
        devices->item(0)->appendRow(new QStandardItem("channel"));
        devices->item(1)->setData(7, 482);
        QCOMPARE(Show(model), "All,b,c");
        // "All" takes row 0, so row 1 of the source is entry 2.
        QCOMPARE(box.itemData(2, 482).toInt(), 7);

        box.setCurrentIndex(2);
        devices->insertRow(0, new QStandardItem("a"));
        devices->sort(0, Qt::DescendingOrder);
        QCOMPARE(Show(model), "All,c,b,a");
        // The box follows its entry: c moves from 2 to 3 when a is inserted and to 1 when the
        // order is turned round.
        QCOMPARE(box.currentIndex(), 1);
        devices->item(0)->setText("renamed");
        QCOMPARE(box.currentText(), "renamed");
        devices->removeRow(1);
        QCOMPARE(Show(model), "All,renamed,a");
        // With the source gone, its entries must go too, and the model may no longer reach into
        // it.
        devices.reset();
        QCOMPARE(Show(model), "All");
    }
};

SENTREL_TEST_MAIN(ItemModelsTest)
#include "ItemModelsTest.moc"
