/*
 * Shows a picture file scaled to the window. SetSnapFile puts the file name in the title and hands
 * the path to the inner view, which decodes the file once and keeps a fitted copy for painting.
 */
#include "platform/toolkit/SnapShotDialog.h"

#include "platform/toolkit/PictureFile.h"

#include <QFileInfo>
#include <QPainter>
#include <QToolButton>

namespace SentrelGUIToolkit {

class CSnapShotDialog::PictureView : public QWidget {
public:
    using QWidget::QWidget;

    void SetFile(const QString& path)
    {
        m_picture = DecodePicture(ReadPlainFile(path));
        // Without this a new picture that fits to the same size would leave the old copy on
        // screen.
        m_fitted = {};
        update();
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        // Also the state before the first SetSnapFile.
        if (m_picture.isNull()) {
            painter.drawText(rect(), Qt::AlignCenter, CSnapShotDialog::tr("The picture cannot be shown."));
            return;
        }
        // In device pixels, to stay sharp: a 1920 x 1080 picture in an 800 x 400 view at ratio 2
        // gets 1422 x 800. The copy is made anew only when this size changes.
        const QSize pixels = m_picture.size().scaled(size() * devicePixelRatio(), Qt::KeepAspectRatio);
        if (m_fitted.size() != pixels) {
            m_fitted = QPixmap::fromImage(m_picture.scaled(pixels, Qt::KeepAspectRatio, Qt::SmoothTransformation));
            m_fitted.setDevicePixelRatio(devicePixelRatio());
        }
        QRectF place({}, m_fitted.deviceIndependentSize());
        place.moveCenter(QRectF(rect()).center());
        painter.drawPixmap(place.topLeft(), m_fitted);
    }

private:
    QImage m_picture;
    QPixmap m_fitted;
};

CSnapShotDialog::CSnapShotDialog(QWidget* parent)
    : CBaseDialog(parent, false)
    , m_view(new PictureView(GetSetUpUiWidget()))
{
    SetTitle(tr("Snapshot"));
    GetCloseBtn()->setVisible(true);
    SetContentWnd(m_view);
    m_view->setMinimumSize(320, 180);
    resize(800, 482);
}

void CSnapShotDialog::SetSnapFile(const QString& path)
{
    SetTitle(QFileInfo(path).fileName());
    m_view->SetFile(path);
}

} // namespace SentrelGUIToolkit
