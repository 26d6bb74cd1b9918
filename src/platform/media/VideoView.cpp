/*
 * Paints pictures over a widget by filtering its paint events. Show and the setters store their
 * values and call Refresh, which asks for an update; the paint event that follows reaches
 * eventFilter, and Paint draws in place of the widget. A stretched image is reused as long as its
 * cutout matches the present one.
 */
#include "platform/media/VideoView.h"

#include "platform/media/PictureSource.h"

#include <QEvent>
#include <QPainter>

namespace media {

CVideoView::CVideoView(QWidget* window, long port)
    : m_window(window)
    , m_port(port)
{
    if (window)
        window->installEventFilter(this);
    m_standstill.setSingleShot(true);
    // Each Refresh while covering sets the timer to two intervals, so it stays quiet while
    // pictures come on time. Once they stop, it fires after two intervals and then after every
    // single one.
    connect(&m_standstill, &QTimer::timeout, this, [this] {
        Refresh();
        if (m_drawFun && IsShowing())
            m_standstill.start(PictureInterval);
    });
}

CVideoView::~CVideoView()
{
    // A null picture ends the covering, so Refresh gives the widget its own painting back.
    Show({});
}

Cutout CVideoView::PresentCutout() const
{
    // The size is in device pixels: a 400 x 300 widget at ratio 1.5 gives 600 x 450. The window
    // must not be null here; both callers check that first.
    return {m_region, m_window->size() * m_window->devicePixelRatio()};
}

std::optional<Cutout> CVideoView::WantedCutout() const
{
    if (!m_window || m_hidden || !m_window->isVisible() || m_window->size().isEmpty())
        return std::nullopt;
    return PresentCutout();
}

void CVideoView::Show(const QImage& picture, const QImage& stretched, const Cutout& cutout)
{
    m_picture = picture;
    m_stretched = stretched;
    m_stretchedCutout = cutout;
    Refresh();
}

void CVideoView::SetHidden(bool hidden)
{
    m_hidden = hidden;
    Refresh();
}

void CVideoView::SetRegion(const QRectF& region)
{
    m_region = region;
    Refresh();
}

void CVideoView::SetDrawFun(DrawFun fun, void* user)
{
    m_drawFun = fun;
    m_drawUser = user;
    Refresh();
}

void CVideoView::Refresh()
{
    // The old state is needed too: when covering has just ended, one more pass must take the
    // attribute back and repaint.
    const bool wasCovering = std::exchange(m_covering, IsShowing());
    if (!m_window || (!m_covering && !wasCovering))
        return;
    // The parents of an opaque widget are not painted with it, so they can ask for a refresh while they paint.
    m_window->setAttribute(Qt::WA_OpaquePaintEvent, m_covering);
    m_window->update();
    if (m_drawFun && m_covering)
        m_standstill.start(2 * PictureInterval);
}

bool CVideoView::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::Paint || !IsShowing())
        return false;
    Paint();
    return true;
}

void CVideoView::Paint()
{
    const Cutout cutout = PresentCutout();
    if (m_stretched.isNull() || m_stretchedCutout != cutout) { // the window has changed since the player stretched it
        m_stretched = QImage(cutout.size, QImage::Format_RGB32);
        m_stretchedCutout = cutout;
        Stretch(m_picture, m_region, m_stretched);
    }
    QPainter painter(m_window);
    painter.drawImage(m_window->rect(), m_stretched);
    if (m_drawFun)
        m_drawFun(m_port, &painter, m_drawUser);
}

} // namespace media
