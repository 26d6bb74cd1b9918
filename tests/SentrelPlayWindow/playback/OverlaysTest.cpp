/*
 * Draws overlays into an image and checks single pixels, and feeds mouse drags to the zoom and
 * smart delegates to check what they select. Both delegates attach to the same video widget, whose
 * 400 by 300 pixels match the image, so mouse positions, painted pixels and fractions of the
 * picture convert directly: x 80 is 0.2. A delegate reacts to the mouse between Attach and Detach,
 * so each test attaches its own and sends drags after that.
 */
#include "fixtures/TestMain.h"
#include "Mouse.h"
#include "SentrelPlayWindow/overlays/DigitalZoomDelegate.h"
#include "SentrelPlayWindow/overlays/SmartDelegate.h"

#include <QPainter>

using namespace SentrelPlayWindow;
using Points = QList<QPoint>;

class OverlaysTest : public QObject {
    Q_OBJECT

    static QImage Painted(const std::function<void(QPainter*)>& draw)
    {
        QImage image(400, 300, QImage::Format_RGB32);
        image.fill(Qt::black);
        QPainter painter(&image);
        painter.setPen(Qt::white);
        // A drawing that forgets to set its own brush would fill its shape with white and so fail
        // the checks for black points inside.
        painter.setBrush(Qt::white); // nothing may be filled with it
        draw(&painter);
        return image;
    }

    template <class Delegate> static QImage PaintedBy(Delegate& delegate)
    {
        // The delegate passes itself through the callback's last argument, the way a player hands
        // it back while painting.
        return Painted([&](QPainter* painter) { Delegate::DrawCallback(0, painter, &delegate); });
    }

    static QImage Nothing()
    {
        return Painted([](QPainter*) { });
    }

    // Those of the points that were drawn.
    static Points Drawn(const QImage& image, Points points)
    {
        points.removeIf([&](const QPoint& point) { return image.pixelColor(point) == Qt::black; });
        return points;
    }

    QWidget m_video;

private slots:
    void initTestCase() { m_video.resize(400, 300); }

    void ALineHasTheArrowsOfItsDirection()
    {
        const Points outline{{80, 149}, {240, 149}, {100, 150}};
        const Points towardsB{{160, 120}, {157, 145}, {163, 145}, {149, 138}, {171, 138}};
        const Points towardsA{{160, 180}, {157, 155}, {149, 162}, {171, 162}};
        // The extra point (160, 135) lies inside the upper arrow. It is missing from each expected
        // list below, so the arrow must not be filled.
        const Points all = outline + towardsB + towardsA + Points{{160, 135}};
        CVCADrawHelper helper;
        const auto draw = [&](const VCALine& line, int direction) {
            return Painted([&](QPainter* painter) { helper.DrawTraversePlane(painter, line, 400, 300, direction); });
        };
        // On 400 by 300 pixels this runs from (80, 150) to (240, 150). Direction 0 draws both
        // arrows, 1 the upper one, 2 the lower one and 3 none.
        const VCALine line{0.2f, 0.5f, 0.6f, 0.5f};
        QCOMPARE(Drawn(draw(line, 0), all), outline + towardsB + towardsA);
        QCOMPARE(Drawn(draw(line, 1), all), outline + towardsB);
        QCOMPARE(Drawn(draw(line, 2), all), outline + towardsA);
        QCOMPARE(Drawn(draw(line, 3), all), outline);
        // The same line with its ends swapped must look the same, so the side of an arrow does not
        // depend on where the line was begun.
        QCOMPARE(draw({0.6f, 0.7f, 0.2f, 0.1f}, 1), draw({0.2f, 0.1f, 0.6f, 0.7f}, 1));
        // Compared as a whole area, since the exact pixels of a letter depend on the font.
        const QRect labelA(161, 181, 31, 17);
        QVERIFY(draw(line, 1).copy(labelA) != Nothing().copy(labelA));

        QCOMPARE(Painted([&](QPainter* painter) { helper.DrawTraversePlane(painter, {}, 0, 300, 0); }), Nothing());
        QList<VCAPoint> corners;
        helper.GetLineOutline(corners);
        // The helper still holds the outline of the last line it drew, whose right end is 0.6; the
        // call with a width of 0 has not replaced it.
        QCOMPARE(corners.at(1).x, 0.6f);
    }

    void ShapesAreHitAndJudged()
    {
        // The fractions are exact in binary and the width is 128, so 0.078125 * 128 gives exactly
        // 10 and no rounding blurs the limits. Three pixels beside the line still hit and four
        // miss; beyond the ends, x 8 and x 103 miss.
        const VCALine line{0.078125f, 0.5f, 0.78125f, 0.5f}; // from (10, 50) to (100, 50)
        const auto hits = [&](int x, int y) { return CVCADrawHelper::IsPointOnLine({x, y}, line, 128, 100); };
        QVERIFY(hits(55, 53) && hits(100, 50));
        QVERIFY(!hits(55, 54) && !hits(8, 50) && !hits(103, 50));

        VCARegion region{.count = 4, .points = {{0.25f, 0.25f}, {0.75f, 0.25f}, {0.75f, 0.75f}, {0.25f, 0.75f}}};
        QVERIFY(CVCADrawHelper::IsRegionConvex(region, 400, 300));
        const auto draw = [&](QPainter* painter) { CVCADrawHelper::DrawRegion(painter, region, 400, 300); };
        QCOMPARE(Drawn(Painted(draw), {{100, 150}, {200, 150}}), (Points{{100, 150}}));
        // Pulls the third corner from (300, 225) to (150, 112.5), past the line between its
        // neighbours, which makes the shape concave.
        region.points[2] = {0.375f, 0.375f};
        QVERIFY(!CVCADrawHelper::IsRegionConvex(region, 400, 300));
        region.count = 5; // a device's record may say anything
        QCOMPARE(Painted(draw), Nothing());

        VCALabelRect box;
        CVCADrawHelper::GetLabelRect({0.95f, 0.95f}, box);
        // Near the right edge the label is moved left from 0.95 to 0.87, while y stays as given.
        QCOMPARE(box.x, 0.87f);
        QCOMPARE(box.y, 0.95f);
    }

    void DragsZoomFurtherAndBack()
    {
        CDigitalZoomDelegate zoom;
        QStringList regions;
        connect(&zoom, &CDigitalZoomDelegate::SignalDigitalZoomRegion, [&](float x1, float y1, float x2, float y2) {
            regions << QString::asprintf("%g %g %g %g", x1, y1, x2, y2);
        });
        const auto drag = [&](QPoint from, QPoint to) {
            Drag(m_video, from, to);
            // Hands over the regions reported since the last call and empties the list, so signals
            // sent between two drags show up in the later one.
            return std::exchange(regions, {}).join(',');
        };
        zoom.Detach();
        zoom.Attach(&m_video);
        QCOMPARE(drag({10, 10}, {14, 100}), ""); // too small, and forgotten
        QCOMPARE(drag({10, 10}, {100, 10}), "");
        QCOMPARE(drag({80, 60}, {240, 180}), "0.2 0.2 0.6 0.6");
        // Counts within the part already shown: half of the width 0.4 added to 0.2 gives 0.4.
        QCOMPARE(drag({0, 0}, {200, 150}), "0.2 0.2 0.4 0.4");
        // A drag without width, ignored while the whole picture was shown, now returns to it,
        // which is reported as -1 four times.
        QCOMPARE(drag({50, 50}, {50, 200}), "-1 -1 -1 -1");
        // The signal carries the end outside the widget unclipped as 1.5, but the next drag counts
        // from 0.5 to 1: 0.5 + 0.5 * 0.5 is 0.75.
        QCOMPARE(drag({200, 150}, {600, 450}), "0.5 0.5 1.5 1.5");
        QCOMPARE(drag({200, 150}, {400, 300}), "0.75 0.75 1 1");

        BeginDrag(m_video, {100, 100}, {900, 900});
        const Points band{{100, 200}, {200, 100}, {399, 200}, {200, 299}};
        QCOMPARE(Drawn(PaintedBy(zoom), band + Points{{200, 200}}), band);
        zoom.Detach(); // in the middle of the drag
        zoom.Attach(&m_video);
        QCOMPARE(PaintedBy(zoom), Nothing());
        // The reset appears with this drag because the list is emptied by the drag helper alone.
        // The new region counts from the whole picture; from the earlier zoom it would start at
        // 0.75 + 0.2 * 0.25 = 0.8.
        QCOMPARE(drag({80, 60}, {240, 180}), "-1 -1 -1 -1,0.2 0.2 0.6 0.6");
    }

    void AMotionAreaSelectsItsCells()
    {
        CSmartDelegate smart;
        CSmartDelegate::MotionScope scope;
        const auto cells = [&] {
            const bool any = smart.GetMotionScope(scope);
            int count = 0;
            for (const auto& row : scope)
                count += int(std::ranges::count(row, 1));
            // Gives -1 when there is no selection, to tell it from a grid without set cells.
            return any ? count : -1;
        };
        smart.Attach(&m_video);
        smart.SetMode(CSmartDelegate::MotionArea);
        smart.EnableAreaDrawing();
        QCOMPARE(cells(), -1);
        Drag(m_video, {100, 75}, {159, 150});
        QCOMPARE(Drawn(PaintedBy(smart), {{100, 90}, {130, 90}}), (Points{{100, 90}}));
        // Dragged from the lower right corner, and 60 pixels wide instead of 59. A line now shows
        // at x 130, while 115 stays clear.
        Drag(m_video, {160, 150}, {100, 75});
        QCOMPARE(Drawn(PaintedBy(smart), {{100, 90}, {130, 90}, {115, 90}}), (Points{{100, 90}, {130, 90}}));
        // A cell is 400 / 22 by 300 / 18 pixels, so x 100 to 160 touches columns 5 to 8 and y 75
        // to 150 rows 4 to 9. The scope is indexed by row first.
        QCOMPARE(cells(), 4 * 6);
        QVERIFY(scope[4][5] && !scope[4][4] && !scope[3][5]);
        smart.SelectFullScreen();
        QCOMPARE(cells(), 18 * 22);
        smart.ClearDrawing();
        QCOMPARE(PaintedBy(smart), Nothing());
        smart.SelectFullScreen();
        smart.Detach();
        QCOMPARE(cells(), -1);
    }

    void ALineIsNeverLevelAndARegionHasFourCorners()
    {
        CSmartDelegate smart;
        smart.Attach(&m_video);
        smart.SetMode(CSmartDelegate::LineCrossing);
        Drag(m_video, {100, 150}, {500, 150});
        QLineF line;
        smart.GetLine(line);
        // The end at x 500 is held at 1, and because the drag was level its end is raised from 0.5
        // to 0.493.
        QCOMPARE(line, QLineF(0.25, 0.5, 1, 0.493));
        QVERIFY(PaintedBy(smart) != Nothing());
        smart.SetLineVisible(false);
        QCOMPARE(PaintedBy(smart), Nothing());

        smart.SetMode(CSmartDelegate::IntrusionRegion);
        for (const QPoint& corner : Points{{100, 75}, {300, 75}, {300, 225}, {100, 225}})
            Drag(m_video, corner, corner);
        // This pixel lies on the edge from the fourth corner back to the first, which exists once
        // the shape is closed. The drags without length above act as clicks that set one corner
        // each.
        QCOMPARE(PaintedBy(smart).pixelColor(100, 150), Qt::red);
        // A click after the fourth corner begins a new region, so the old four are gone.
        Drag(m_video, {200, 150}, {200, 150});
        QList<QPointF> region;
        smart.GetRegion(region);
        QCOMPARE(region, (QList<QPointF>{{0.5, 0.5}}));
    }
};

SENTREL_TEST_MAIN(OverlaysTest)
#include "OverlaysTest.moc"
