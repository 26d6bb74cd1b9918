/*
 * Errors and hints share Qt's one tip window: ShowFieldError() calls ShowText(), which lets
 * ShowHint() put up the tip, then finds that window and lays a tinted ErrorMark over it. The
 * status tip is a label of its own, held as a singleton, so what Qt does with its tip doesn't
 * touch it. All of this deals with widgets and belongs in the GUI thread.
 */
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Border.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/Windows.h"

#include <QApplication>
#include <QLabel>
#include <QTextDocument>
#include <QToolTip>

namespace SentrelGUIToolkit {

namespace {

class StatusTip : public QLabel {
public:
    // The flags let clicks through to what lies beneath, and showing it leaves the active window
    // as it is.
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

// Lies over Qt's one tip while that shows the text of the error; Qt uses it again for the next text.
class ErrorMark : public QWidget {
public:
    // Made after the tip has its text and size, since both are taken here once.
    explicit ErrorMark(QLabel& tip)
        : QWidget(&tip)
        , m_tip(tip)
        , m_text(tip.text())
    {
        setObjectName(Name);
        setAttribute(Qt::WA_TransparentForMouseEvents);
        setGeometry(tip.rect());
    }

    static constexpr char Name[] = "ErrorMark";

protected:
    void paintEvent(QPaintEvent*) override
    {
        // Another text in the same window means that the tip no longer tells of this error, so the
        // mark stays but paints nothing.
        if (m_tip.text() != m_text)
            return;
        QColor alarm = GetSkinColour("alarm");
        QPainter painter(this);
        qDrawPlainRect(&painter, rect(), alarm);
        alarm.setAlphaF(0.2f);
        painter.fillRect(rect(), alarm);
    }

private:
    const QLabel& m_tip;
    QString m_text;
};

QLabel* FindTip()
{
    // Qt's tip is a private class, so it can be known by its class name alone.
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (window->inherits("QTipLabel") && window->isVisible())
            return static_cast<QLabel*>(window);
    }
    return nullptr;
}

} // namespace

void CToolTip::ShowFieldError(QWidget& field, const QString& text)
{
    field.setFocus();
    const QPoint beneath = field.mapToGlobal(QPoint(0, field.height() + 2));
    ShowText(beneath, text, &field);
    // Qt has left room for a mouse pointer.
    if (QLabel* tip = FindTip()) {
        const QRect place = GetAvailableGeometry(QRect(beneath, tip->size()), &field);
        // With the mouse in that place the tip stays where Qt has put it.
        if (!place.contains(QCursor::pos()))
            tip->move(place.topLeft());
    }
}

void CToolTip::ShowText(const QPoint& global, const QString& text, QWidget* widget)
{
    ShowHint(global, text, widget);
    QLabel* tip = FindTip();
    if (!tip || text.isEmpty())
        return;
    // A tip that is used again may still carry the mark of an earlier error, and two tints would
    // add up. Without one this deletes null, which does nothing.
    delete tip->findChild<QWidget*>(ErrorMark::Name);
    (new ErrorMark(*tip))->show();
}

void CToolTip::ShowHint(const QPoint& global, const QString& text, QWidget* widget)
{
    // A tip over the mouse would go at once: Qt takes it that the mouse has left the widget.
    const QSize margins(16, 32);
    // An estimate, as the tip doesn't exist yet. A text 18 high at y 200 counts as 200 to 249;
    // with the mouse at 220 inside it, the tip is asked for at 220, and Qt puts it below that.
    const QRect tip(global, QFontMetrics(QToolTip::font()).size(0, text) + margins);
    const QPoint mouse = QCursor::pos();
    const QPoint place(global.x(), tip.contains(mouse) ? mouse.y() : global.y());
    // Qt would read a text such as "<b>x</b>" as markup; converted, it appears as it was written.
    QToolTip::showText(place, Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text, widget);
}

void CToolTipForStatus::ShowText(const QPoint& global, const QString& text, QWidget* widget)
{
    StatusTip* tip = CUiSingleton<StatusTip>::Instance();
    tip->setText(text);
    // Taken at every call, so a change of skin or font is followed. The size depends on text and
    // font, and the place on the size, hence this order.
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
