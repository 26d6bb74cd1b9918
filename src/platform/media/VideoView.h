#pragma once

#include "platform/media/Cutout.h"
#include "platform/media/DrawFun.h"

#include <QPointer>
#include <QTimer>
#include <QWidget>

#include <optional>

namespace media {

// Shows pictures on somebody's widget, in place of the widget's own painting. Without a picture the widget paints
// itself. It may be null, and may be deleted at any time.
class CVideoView : public QObject {
public:
    CVideoView(QWidget* window, long port);
    ~CVideoView() override;

    // What would be copied to the screen as it is; none while nothing is to be seen.
    std::optional<Cutout> WantedCutout() const;
    // "Stretched" is that cutout of the picture, or null. A null picture clears the window.
    void Show(const QImage& picture, const QImage& stretched = {}, const Cutout& cutout = {});

    void SetHidden(bool hidden);
    void SetRegion(const QRectF& region);
    void SetDrawFun(DrawFun fun, void* user);
    void Refresh();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    bool IsShowing() const { return m_window && !m_hidden && !m_picture.isNull(); }
    Cutout PresentCutout() const;
    void Paint();

    const QPointer<QWidget> m_window;
    const long m_port;
    QImage m_picture;
    QImage m_stretched;
    Cutout m_stretchedCutout;
    QRectF m_region = WholePicture;
    bool m_hidden = false;
    bool m_covering = false; // the widget's own painting is off
    DrawFun m_drawFun = nullptr;
    void* m_drawUser = nullptr;
    QTimer m_standstill; // paints for the callback while no pictures come
};

} // namespace media
