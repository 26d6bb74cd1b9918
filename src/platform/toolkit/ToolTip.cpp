#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Border.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/Windows.h"

#include <QLabel>
#include <QTextDocument>
#include <QToolTip>

namespace SentrelGUIToolkit {

namespace {

class StatusTip : public QLabel {
public:
    StatusTip()
        : QLabel(nullptr, Qt::ToolTip | Qt::FramelessWindowHint | Qt::WindowTransparentForInput)
    {
        setTextFormat(Qt::PlainText);
        setAttribute(Qt::WA_ShowWithoutActivating);
        setForegroundRole(QPalette::ToolTipText);
        setBackgroundRole(QPalette::ToolTipBase);
        setAutoFillBackground(true);
        setContentsMargins(7, 5, 7, 5);
    }

protected:
    void paintEvent(QPaintEvent* event) override
    {
        QLabel::paintEvent(event);
        PaintBorder(*this);
    }
};

} // namespace

void CToolTip::ShowText(const QPoint& global, const QString& text, QWidget* widget)
{
    // A tip over the mouse would go at once: Qt takes it that the mouse has left the widget.
    const QSize margins(16, 32);
    const QRect tip(global, QFontMetrics(QToolTip::font()).size(0, text) + margins);
    const QPoint mouse = QCursor::pos();
    const QPoint place(global.x(), tip.contains(mouse) ? mouse.y() : global.y());
    QToolTip::showText(place, Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text, widget);
}

void CToolTipForStatus::ShowText(const QPoint& global, const QString& text, QWidget* widget)
{
    StatusTip* tip = CUiSingleton<StatusTip>::Instance();
    tip->setText(text);
    tip->setPalette(QToolTip::palette());
    tip->setFont(QToolTip::font());
    tip->adjustSize();
    const QPoint besideCursor(2, 16);
    tip->move(GetAvailableGeometry(QRect(global + besideCursor, tip->size()), widget).topLeft());
    tip->show();
}

bool CToolTipForStatus::IsVisible()
{
    return CUiSingleton<StatusTip>::Instance()->isVisible();
}

void CToolTipForStatus::HideText()
{
    CUiSingleton<StatusTip>::Instance()->hide();
}

} // namespace SentrelGUIToolkit
