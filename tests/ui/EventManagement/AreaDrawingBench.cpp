/*
 * Measures how long a mouse move takes to show on the screen, for five drawing tools on the event
 * pages and for a bare widget. Dragging opens the pages one after the other, DragOn gets a page's
 * video and tool ready, and Drag sends the moves and waits for the paint event that eventFilter
 * sees. The times are printed and not held against a limit; what can fail is a move that is not
 * followed by painting or a drag that changes nothing.
 */
#include "EventPage.h"

#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventFlow/BaseEventConfig.h"

#include <QElapsedTimer>
#include <QMouseEvent>
#include <QPainter>

#include <cmath>

using namespace fixtures;

namespace {

// The least that follows a mouse: a still picture with one rectangle.
class CBareCanvas : public QWidget {
public:
    explicit CBareCanvas(const QImage& picture)
        : m_picture(picture)
    {
        setFixedSize(picture.size());
        // The picture covers the whole widget, so Qt need not clear the background first.
        setAttribute(Qt::WA_OpaquePaintEvent);
    }

private:
    void mouseMoveEvent(QMouseEvent* event) override
    {
        m_corner = event->pos();
        // This only asks for a paint event; the drawing itself comes with the event loop, as Drag
        // expects.
        update();
    }

    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.drawImage(rect(), m_picture);
        painter.drawRect(QRect(rect().center(), m_corner));
    }

    const QImage m_picture;
    QPoint m_corner;
};

} // namespace

// The time from a mouse move until the shape is painted, over running video, while the pointer circles in and out of
// the picture. The yardstick is a bare widget. A shape that waited for the camera's next picture would take 40 ms.
class AreaDrawingBench : public QObject {
    Q_OBJECT

    static constexpr int Moves = 500;
    static constexpr QPoint Middle{176, 144};

    bool m_isPainted = false;

    bool eventFilter(QObject*, QEvent* event) override
    {
        // The flag goes up just before the canvas paints, but Drag looks at it after the events
        // are handled, so the painting is part of the time. Returning false lets the event through
        // to the canvas.
        m_isPainted |= event->type() == QEvent::Paint;
        return false;
    }

    void Drag(const char* name, QWidget& window, QWidget& canvas)
    {
        canvas.installEventFilter(this);
        QTest::mousePress(&window, Qt::LeftButton, {}, Middle);
        std::vector<double> lags;
        for (int move = 0; move < Moves; ++move) {
            // The circle reaches from -14 to 366 across and from -46 to 334 down. At 1/20 radian a
            // step, 500 moves go round about four times.
            const QPointF point = Middle + 190 * QPointF(std::cos(move / 20.0), std::sin(move / 20.0));
            QMouseEvent event(QEvent::MouseMove, point, window.mapToGlobal(point), Qt::NoButton, Qt::LeftButton, {});
            m_isPainted = false;
            QElapsedTimer timer;
            timer.start();
            QCoreApplication::sendEvent(&window, &event);
            // The limit of 20 seconds turns a paint that does not come into a failure instead of
            // an endless wait.
            while (!m_isPainted && !timer.hasExpired(20000))
                QCoreApplication::processEvents();
            lags.push_back(double(timer.nsecsElapsed()) / 1e6);
            QVERIFY(m_isPainted);
        }
        // Let go away from the starting point, so that the drag does not end as a click.
        QTest::mouseRelease(&window, Qt::LeftButton, {}, Middle + QPoint(30, 30));
        canvas.removeEventFilter(this);
        std::ranges::sort(lags);
        // Of the 500 sorted times these are numbers 250 and 495, counted from 0.
        qInfo("%-12s median %.3f ms, 99 %% within %.3f ms", name, lags[Moves / 2], lags[Moves * 99 / 100]);
    }

    // The tool is a button that is clicked first.
    void DragOn(const char* name, const char* form, const char* tool)
    {
        auto& event = OnPage<CBaseEventConfig>(form);
        auto& video = *event.findChild<CEventPlayWindow*>();
        QTest::qWait(500); // pictures are coming
        QVERIFY(video.ShowsAreas());
        Click(event, tool);
        Drag(name, video, Find(video, "m_pLiveViewWindow"));
        // Shows that the tool really drew. Restoring then leaves no unsaved change in the way of
        // the next page.
        QVERIFY(event.IsModified());
        event.RestoreParams();
    }

private slots:
    void Dragging()
    {
        StartClient();
        ImportDevice("Gate");
        Choose("Gate_1");
        DragOn("full grid", "pageMotion", "m_pBtnWhole_Motion");
        OnPage<QComboBox>("m_pcomboBox_Configuration").setCurrentIndex(1);
        DragOn("rectangle", "pageMotion", "m_pBtnDeleteAll");
        ChooseEvent("pageCover");
        DragOn("cover", "pageCover", "m_pBtnDeleteSelect_Cover");
        ChooseEvent("pageTPlane");
        DragOn("line", "pageTPlane", "m_pbtnDrawLine");
        ChooseEvent("pageIntrusion");
        DragOn("region", "pageIntrusion", "m_pbtnSelectRegion");

        // The bare widget gets the picture and size of a real preview, so both paint about the
        // same area.
        CBareCanvas bare(OnPage("m_pPreviewWnd_Intrusion").grab().toImage());
        bare.show();
        QVERIFY(QTest::qWaitForWindowExposed(&bare));
        Drag("bare widget", bare, bare);
    }
};

SENTREL_CLIENT_TEST_MAIN(AreaDrawingBench)
#include "AreaDrawingBench.moc"
