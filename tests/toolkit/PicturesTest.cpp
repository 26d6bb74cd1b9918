/*
 * Checks a list of thumbnails that is shown in pages, and titled groups of such lists. The tests
 * send mouse clicks to the place where GetPicRect says a picture is, then read the selection back.
 * AddPics gives each picture a number, by which a list selects, finds and deletes it. The groups
 * report their selection differently, as places counted from 1 within each group.
 */
#include "fixtures/TestMain.h"
#include "platform/toolkit/PictureGroup.h"

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QToolButton>

using namespace SentrelGUIToolkit;

class PicturesTest : public QObject {
    Q_OBJECT

    QTemporaryDir m_folder;

    // Gives an empty path if the picture can't be saved.
    QString MakePicture(const QString& name, Qt::GlobalColor colour)
    {
        QImage image(320, 240, QImage::Format_RGB32);
        image.fill(colour);
        const QString path = m_folder.filePath(name);
        return image.save(path) ? path : QString();
    }

    // The picture has to be on the page that is shown. For others GetPicRect is empty and the
    // click would miss.
    static void Click(CPicLabelList& list, unsigned int number, Qt::KeyboardModifiers modifiers = {})
    {
        QTest::mouseClick(&list, Qt::LeftButton, modifiers, list.GetPicRect(number).center());
    }

private slots:
    void GridInPages()
    {
        CPicLabelList list({100, 80}, nullptr);
        CPicDataModel data, selected;
        list.SetModel(&data);
        list.resize(340, 190); // three columns, two rows
        list.show();
        QSignalSpy pages(&list, &CPicLabelList::SignalSetPageInfo);
        // Clearing the old selection is left to the owner of the list, which does it here unless
        // Ctrl is held. The clicked picture must be selected after that, not cleared with the
        // rest.
        connect(&list, &CPicLabelList::SignalLabelClicked, &list, [&] {
            if (QApplication::keyboardModifiers() != Qt::ControlModifier)
                list.SetNoSelectedPic();
        });

        // Seven of the eight files don't exist. They still get a number and a place in the grid.
        QStringList paths(8, "missing.jpg");
        paths[1] = MakePicture("red.png", Qt::red);
        const QList<unsigned int> numbers = list.AddPics(paths);
        QCOMPARE(numbers.size(), 8);
        // The signal carries the number of pages and the page shown. Three columns by two rows
        // hold 6 pictures, so 8 need two pages.
        QCOMPARE(pages.last(), QVariantList({2u, 1u}));
        for (const unsigned int number : numbers) {
            CUserDataInterface item;
            // Ten times the number, so that the data found later can be traced to its picture.
            item.SetData(number * 10, 33);
            data.AddItem(number, item);
        }
        // Tried again for a while, since the picture need not be drawn at once.
        QTRY_COMPARE(list.grab().toImage().pixelColor(list.GetPicRect(numbers[1]).center()), QColor(Qt::red));

        Click(list, numbers[4]);
        Click(list, numbers[2], Qt::ControlModifier);
        // In the order of the list and not of the clicks: numbers[4] was clicked first.
        QCOMPARE(list.GetSelectedPics(&selected), QList<unsigned int>({numbers[2], numbers[4]}));
        QCOMPARE(selected.GetItemNum(), 2);
        QCOMPARE(selected.GetItem(numbers[4]).GetData(33).toUInt(), numbers[4] * 10);
        // Ctrl on a selected picture takes it out of the selection.
        Click(list, numbers[4], Qt::ControlModifier);
        QCOMPARE(list.GetSelectedPics(nullptr), QList<unsigned int>({numbers[2]}));
        Click(list, numbers[0]);
        QCOMPARE(list.GetSelectedPics(nullptr), QList<unsigned int>({numbers[0]}));

        // The sixth picture is the last of its page, so the next one is found across the page
        // boundary.
        QCOMPARE(list.GetNextPicLsh(numbers[5]), numbers[6]);
        QCOMPARE(list.GetNextPicLsh(numbers[7]), CPicLabelList::NoPicture);
        list.OnShowPage(2);
        QCOMPARE(list.GetSelectedPics(nullptr), QList<unsigned int>()); // nobody sees it any more
        list.OnShowPage(1);
        // Selecting a picture of another page turns to that page.
        list.SetPicSelected(numbers[7]);
        QCOMPARE(pages.last(), QVariantList({2u, 2u}));
        QCOMPARE(list.GetSelectedPics(nullptr), QList<unsigned int>({numbers[7]}));
        QVERIFY(list.GetPicRect(numbers[0]).isEmpty());
        // A height of 280 gives three rows of 80, so 9 places hold all 8 pictures.
        list.resize(340, 280); // another row: the pictures of the second page stay in sight
        QVERIFY(!list.GetPicRect(numbers[7]).isEmpty());

        list.DelPics(numbers.mid(1));
        QCOMPARE(pages.last(), QVariantList({1u, 1u}));
        QCOMPARE(list.GetFirstPicLsh(), numbers[0]);
        QVERIFY(!numbers.contains(list.AddPics({"new"}).value(0)));
    }

    void Groups()
    {
        CPictureGroup groups(nullptr);
        groups.Init(28, 95, 75, 0);
        groups.AddButtoninTitle({0, "Refresh", QIcon(), true});
        groups.AddButtoninTitle({1, "Import to Group", QIcon(), true});
        groups.resize(340, 400);
        const unsigned int first = groups.AddPicGroup("<b>first</b>", {"a", "", "c", "d"});
        const unsigned int second = groups.AddPicGroup("second", {"e", "f"});
        // Disables button 1 in both groups, with 0 given where a group number would stand.
        groups.UpdateTitleBtn(1, false, 0);
        groups.show();
        QCOMPARE(QList({first, second}), QList({1u, 2u}));
        CPicLabelList* list = groups.GetPicListbyLsh(first);
        QList<CPicThumb*> thumbs;
        QVERIFY(list->GetPicLabels(thumbs));
        QCOMPARE(thumbs.size(), 4);
        // In a group the list grows with its pictures, so the fourth is in sight although a row
        // holds three.
        QVERIFY(!list->GetPicRect(thumbs[3]->GetPicLsh()).isEmpty()); // one page holds them all

        QMap<unsigned int, QList<int>> places;
        const auto selected = [&] {
            groups.GetSelectedPics(places);
            return places;
        };
        using Places = QMap<unsigned int, QList<int>>;
        Click(*groups.GetPicListbyLsh(second), groups.GetPicListbyLsh(second)->GetFirstPicLsh());
        Click(*list, thumbs[1]->GetPicLsh(), Qt::ControlModifier);
        // thumbs[1] is the second picture and so has place 2. With Ctrl the selection in the other
        // group is kept.
        QCOMPARE(selected(), Places({{first, {2}}, {second, {1}}}));
        Click(*list, thumbs[1]->GetPicLsh());
        // A plain click clears the other group as well, and a group without a selection isn't in
        // the map.
        QCOMPARE(selected(), Places({{first, {2}}}));
        // Three pictures replace four. The thumbnails that remain are used again, so both the
        // selection and the pointer thumbs[1] hold.
        groups.ModifyPicGroup(first, "first", {"x", "y", "z"});
        QCOMPARE(selected(), Places({{first, {2}}}));
        QCOMPARE(thumbs[1]->GetPicPath(), "y");
        groups.OnMoveToNext();
        QCOMPARE(selected(), Places({{first, {3}}}));
        groups.OnMoveToNext(); // there is none behind it
        QCOMPARE(selected(), Places({{first, {3}}}));

        QSignalSpy clicks(&groups, &CPictureGroup::SignalTitleBtnClicked);
        // Buttons without a tip aren't title buttons and are passed over. Two groups with two
        // buttons each leave four clicks.
        for (QToolButton* button : groups.findChildren<QToolButton*>())
            button->toolTip().isEmpty() ? void() : button->click();
        QCOMPARE(clicks.size(), 2); // the import buttons are disabled
        // The signal gives the button first and then the group.
        QCOMPARE(clicks[1], QVariantList({0, second}));

        QVERIFY(groups.ShowCurGroup(second));
        QVERIFY(!list->isVisible());
        QCOMPARE(selected(), Places()); // what isn't shown isn't selected
        QVERIFY(!groups.ShowCurGroup(99));
        QVERIFY(groups.ShowCurGroup(0));
        QVERIFY(list->isVisible());
        Click(*list, thumbs[1]->GetPicLsh());
        groups.FoldAllPicList();
        QCOMPARE(selected(), Places());
        QVERIFY(!list->isVisible());
        groups.ExpandAllPicList();
        groups.DelPicGroup(first);
        QCOMPARE(groups.GetPicListbyLsh(first), nullptr);
        // The number 1 of the deleted group isn't given out again.
        QCOMPARE(groups.AddPicGroup("third", {}), 3u);
        QCOMPARE(selected(), Places());
    }
};

SENTREL_TEST_MAIN(PicturesTest)
#include "PicturesTest.moc"
