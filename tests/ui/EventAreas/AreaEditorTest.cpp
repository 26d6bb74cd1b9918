/*
 * Checks the mouse handling and painting of CEventAreaController without any window. Editor hands
 * presses, moves and releases straight to the controller over a picture of 352 by 288 pixels, and
 * the tests then read the shapes back or look at single painted pixels. Grid cells, covers and
 * expert rectangles are compared as they are stored, while the points of regions and lines are
 * fractions of the picture and go through ToPixels first. SetDrawState decides whether a drag
 * draws a region or line or picks and moves one.
 */
#include "fixtures/TestMain.h"
#include "ui/EventAreas/EventAreaController.h"

#include <QPainter>
#include <QSignalSpy>
#include <QTest>

#include <cmath>
#include <cstring>

namespace {

const QRect Pal(0, 0, 352, 288);

struct Editor : CEventAreaController {
    explicit Editor(AreaMode mode)
    {
        // The picture has 18 rows of 22 cells, which makes a cell 16 by 16 pixels. The video
        // rectangle is set before the mode, so a test starts with a known scale.
        SetVideoRect(Pal, 18, 22);
        SetMode(mode);
    }

    // In one leap, as a fast hand does.
    void Drag(const QPoint& from, const QPoint& to)
    {
        OnMousePress(from);
        OnMouseMove(to);
        OnMouseRelease(to);
    }

    void Click(const QPoint& point) { Drag(point, point); }

    QImage Painted()
    {
        QImage image(Pal.size(), QImage::Format_RGB32);
        image.fill(Qt::black);
        QPainter painter(&image);
        Draw(painter);
        return image;
    }
};

// A QRect made from two points includes both of them: from 100 to 200 it is 101 pixels wide.
QRect Between(int left, int top, int right, int bottom)
{
    return {QPoint(left, top), QPoint(right, bottom)};
}

QPoint ToPixels(const PicturePointStruct& point)
{
    return {qRound(point.x * 352), qRound(point.y * 288)};
}

// Compares bytes and not numbers, because NaN is unequal to itself and -0.0 equals 0.0. With == an
// untouched shape could look changed, and a changed one untouched.
template <class Shape> bool IsSame(const Shape& one, const Shape& other)
{
    return std::memcmp(&one, &other, sizeof one) == 0;
}

} // namespace

class AreaEditorTest : public QObject {
    Q_OBJECT

private slots:
    void aDragTurnsItsBlockOfCellsOver()
    {
        Editor editor(AreaMode::MotionGrid);
        // A release without a press must do nothing. Had it turned the cell under it, the count
        // below would be 5.
        editor.OnMouseRelease({5, 5});
        // The drag starts in column 330 / 16 = 20 and row 270 / 16 = 16 and is held at the last
        // cell, column 21 and row 17, so 2 by 2 cells turn on.
        editor.Drag({330, 270}, {900, 900});
        QCOMPARE(editor.GetMotionGrid().count(true), 4);
        QVERIFY(editor.GetMotionGrid().last());
        QCOMPARE(editor.Painted().pixelColor(351, 287), Qt::red);

        editor.SetWholeArea(true);
        // Dragged from right to left, over columns 1 to 3 and rows 2 to 4. All cells were on, so
        // these 9 go off; cell 2 * 22 + 1 is row 2, column 1.
        editor.Drag({50, 35}, {20, 70});
        QCOMPARE(editor.GetMotionGrid().count(false), 9);
        QVERIFY(!editor.GetMotionGrid()[2 * 22 + 1] && !editor.GetMotionGrid()[4 * 22 + 3]);
    }

    void theCoverFollowsTheMouse_data()
    {
        QTest::addColumn<QPoint>("from");
        QTest::addColumn<QPoint>("to");
        QTest::addColumn<QRect>("cover");

        // In these rows the cover lies from 100, 100 to 200, 150 before the drag. A press inside
        // moves it and keeps its size at the picture's edge; a press within a few pixels of a side
        // or corner pulls that. The pull counts from the press: 202 to 212 takes the side from 200
        // to 210. In the last row the left side goes 150 to the right, past the right one, and the
        // two change places.
        QTest::newRow("outside") << QPoint(10, 10) << QPoint(50, 50) << Between(100, 100, 200, 150);
        QTest::newRow("moved") << QPoint(150, 120) << QPoint(160, 110) << Between(110, 90, 210, 140);
        QTest::newRow("to the edge") << QPoint(150, 120) << QPoint(900, -50) << Between(251, 0, 351, 50);
        QTest::newRow("corner") << QPoint(202, 152) << QPoint(212, 900) << Between(100, 100, 210, 287);
        QTest::newRow("turned over") << QPoint(98, 125) << QPoint(248, 0) << Between(200, 100, 250, 150);
    }

    void theCoverFollowsTheMouse()
    {
        QFETCH(QPoint, from);
        QFETCH(QPoint, to);
        Editor editor(AreaMode::Cover);
        editor.Drag({7, 7}, {8, 9}); // a click draws nothing
        QVERIFY(!editor.GetCoverRect().isValid());
        editor.Drag({200, 150}, {100, 100});
        editor.Drag(from, to);
        QTEST(editor.GetCoverRect(), "cover");
    }

    void aCoverOfTheWholePictureCannotBePushedOut()
    {
        Editor editor(AreaMode::Cover);
        editor.SetCoverRect(Between(0, 0, 352, 288));
        // The cover reaches one pixel beyond the picture's last one, 351 and 287, so there is no
        // room to move it, and it must not be cut or shifted either.
        editor.Drag({100, 100}, {110, 90});
        QCOMPARE(editor.GetCoverRect(), Between(0, 0, 352, 288));
        editor.OnMouseMove({350, 286});
        QCOMPARE(editor.GetCursor(), Qt::SizeFDiagCursor);
    }

    void onlyTheCurrentRectangleIsDrawnOrMoved()
    {
        Editor editor(AreaMode::MotionExpert);
        CMotionAreaExpertHandler& expert = editor.GetExpertHandler();
        editor.Drag({100, 100}, {102, 101});
        QVERIFY(expert.Areas[0].isNull());
        editor.Drag({100, 100}, {50, 60});
        editor.Drag({200, 200}, {250, 250});
        QCOMPARE(expert.Areas[0], Between(50, 60, 100, 100));

        expert.SetCurrentIndex(1);
        // The press falls into rectangle 0, which is not the current one, and must not move it. It
        // must not draw rectangle 1 either, or the next drag would find one there and draw
        // nothing, as happened above with rectangle 0.
        editor.Drag({70, 70}, {90, 90});
        QCOMPARE(expert.Areas[0], Between(50, 60, 100, 100));
        editor.Drag({200, 200}, {250, 250});
        editor.Drag({220, 220}, {900, 220});
        QCOMPARE(expert.Areas[1], Between(302, 200, 352, 250));
        expert.SetCurrentIndex(0);
        editor.Drag({48, 80}, {128, 80});
        QCOMPARE(expert.Areas[0], Between(100, 60, 130, 100));

        std::fill_n(expert.Areas.begin(), 8, Between(1, 1, 9, 9));
        // Index 8 lies behind the eight filled rectangles, so there is nothing to draw into and
        // their number stays.
        expert.SetCurrentIndex(8);
        editor.Drag({200, 200}, {250, 250});
        QCOMPARE(expert.AreaCount(), 8);
    }

    void aRegionIsClickedTogetherAndDragged()
    {
        Editor editor(AreaMode::Regions);
        const EventAreaRegions& regions = editor.GetRegions();
        editor.Click({5, 5});
        QCOMPARE(regions[0].pointCount, 0);
        for (const int index : {0, 2}) {
            editor.SetCurrentIndex(index);
            editor.SetDrawState(AreaDrawState::Draw);
            for (const QPoint corner : {QPoint(100, 100), QPoint(200, 100), QPoint(200, 200)})
                editor.Click(corner);
        }
        // The fourth corner is set where the mouse is let go, held at the bottom row 287. The
        // region is then full, and the click after it adds no fifth.
        editor.Drag({100, 200}, {100, 900});
        editor.Click({5, 5});
        QCOMPARE(regions[2].pointCount, 4);
        QCOMPARE(ToPixels(regions[2].points[3]), QPoint(100, 287));

        const QSignalSpy picked(&editor, &CEventAreaController::SignalSelectAreaID);
        editor.SetDrawState(AreaDrawState::Select);
        // A click beside both regions reports 0. The next press hits both, as they overlap there,
        // and region 2 is taken; it stops with its right side at 352, having gone 152 instead of
        // 720.
        editor.Click({20, 20});
        editor.Drag({180, 120}, {900, 120});
        QCOMPARE(QList<QVariantList>(picked), (QList<QVariantList>{{0}, {2}}));
        QCOMPARE(ToPixels(regions[2].points[0]), QPoint(252, 100));

        // Region 2 has left this place, so the same press now takes region 0. Its unused fourth
        // point stays at zero and does not move along.
        editor.Drag({180, 120}, {130, 70});
        QCOMPARE(ToPixels(regions[0].points[0]), QPoint(50, 50));
        QCOMPARE(ToPixels(regions[0].points[3]), QPoint());
        QCOMPARE(editor.Painted().pixelColor(120, 49), Qt::green);
        QCOMPARE(editor.Painted().pixelColor(320, 99), Qt::blue);
    }

    void aLineIsNeverLevelAndStaysInThePicture()
    {
        Editor editor(AreaMode::Lines);
        const EventAreaLine& line = editor.GetLines()[0];
        const auto draw = [&](const QPoint& from, const QPoint& to) {
            editor.SetDrawState(AreaDrawState::Draw);
            editor.Drag(from, to);
            return ToPixels(line.end);
        };
        // The ends must differ by at least 2 in height: 1 becomes 2, and a level line goes up to
        // 98. From height 1 there is no room above, so the third line goes down to 3.
        QCOMPARE(draw({50, 100}, {200, 101}), QPoint(200, 102));
        QCOMPARE(draw({50, 100}, {200, 100}), QPoint(200, 98));
        QCOMPARE(draw({50, 1}, {200, -40}), QPoint(200, 3));
        QCOMPARE(draw({50, 50}, {52, 51}), QPoint(200, 3)); // a click draws nothing, and the line stays
        editor.Drag({100, 100}, {200, 200});
        editor.Drag({10, 10}, {20, 20}); // the drawing is finished
        editor.SetDrawState(AreaDrawState::Select);
        // The whole line moves by 20 down but by only 99 to the left, because its start stops at
        // 1. Both ends get the same shift, so length and slope stay.
        editor.Drag({150, 150}, {-500, 170});
        QCOMPARE(ToPixels(line.start), QPoint(1, 120));
        QCOMPARE(ToPixels(line.end), QPoint(101, 220));
    }

    void whatNobodyTouchesKeepsItsNumbers()
    {
        // Values a device might hold but no mouse could make. Picking, painting and a move without
        // a button must cope with them and write none of them back in another form.
        const EventAreaRegion wild{4000000000, {{{-0.2f, -0.0f}, {1e30f, NAN}, {INFINITY, 1.3f}, {0.1f, 0.9f}}}};
        Editor editor(AreaMode::Regions);
        editor.SetRegions({wild});
        editor.SetDrawState(AreaDrawState::Select);
        editor.Drag({200, 100}, {201, 102}); // a click
        QCOMPARE(editor.Painted().pixelColor(200, 0), Qt::green);
        editor.SetCurrentIndex(1);
        editor.SetDrawState(AreaDrawState::Draw);
        editor.OnMouseMove({30, 30});
        QVERIFY(IsSame(editor.GetRegions(), EventAreaRegions{wild}));

        const EventAreaLines lines{{{{NAN, 2}, {1e30f, -1}, 77}, {{0.5f, 1e30f}, {0.25f, 0.5f}, -5}}};
        editor.SetMode(AreaMode::Lines);
        editor.SetLines(lines);
        editor.SetDrawState(AreaDrawState::Select);
        // The second line runs from 176 across, with a height far below the picture, to 88, 144.
        // Held at the bottom edge, 288, its middle is 132, 216, which is where the click goes.
        editor.Drag({132, 216}, {133, 215});
        editor.Painted();
        QVERIFY(IsSame(editor.GetLines(), lines));
    }
};

SENTREL_TEST_MAIN(AreaEditorTest)
#include "AreaEditorTest.moc"
