/*
 * Draws the start picture: a framed background made once, and over it the logo, name, version,
 * maker and progress, which are drawn anew at each repaint. SetProgress stores the number and
 * repaints at once, so the picture keeps up although the start runs on the same thread.
 */
#include "ui/SentrelApplication/SplashScreen.h"

#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Singleton.h"

#include <QEvent>
#include <QPainter>

using Modexa::CClientConfigManager;

namespace Sentrel {

static constexpr QSize Size(440, 220);

static QPixmap MakeBackground(const QPalette& palette)
{
    // At a ratio of 2 the pixmap has 880 x 440 pixels but still counts as 440 x 220, so the frame
    // stays sharp.
    const qreal ratio = qApp->devicePixelRatio();
    QPixmap picture(Size * ratio);
    picture.setDevicePixelRatio(ratio);
    picture.fill(palette.color(QPalette::Window));
    QPainter painter(&picture);
    painter.setPen(palette.color(QPalette::Midlight));
    // The outline falls one pixel to the right and below, so without the -1 two sides would be cut
    // off.
    painter.drawRect(QRect({}, Size).adjusted(0, 0, -1, -1));
    return picture;
}

CSplashScreen::CSplashScreen()
    : QSplashScreen(MakeBackground(QGuiApplication::palette()))
{
    const auto* setting = SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(
        CClientConfigManager::StartPicture);
    // A missing setting counts like 0, and the name is shown.
    if (!setting || setting->GetValue().toInt() == 0)
        m_maker = "Marlume";
}

void CSplashScreen::SetProgress(int percent)
{
    m_percent = percent;
    // update would wait for an event loop, which may not run between the steps.
    repaint();
}

// Qt would wait for the window to appear, which it only does afterwards.
bool CSplashScreen::event(QEvent* event)
{
    return event->type() == QEvent::Show ? QWidget::event(event) : QSplashScreen::event(event);
}

void CSplashScreen::drawContents(QPainter* painter)
{
    const QRect content = rect().adjusted(32, 28, -32, -28);
    const QPixmap logo(":/Sentrel/Title/Images/System/Title/EyeAbout.png");
    painter->drawPixmap(content.topLeft(), logo);

    const QRect words = content.adjusted(logo.width() / int(logo.devicePixelRatio()) + 18, 0, 0, 0);
    QFont font = this->font();
    painter->setPen(palette().color(QPalette::WindowText));
    font.setPixelSize(30);
    painter->setFont(font);
    painter->drawText(words, Qt::AlignLeft | Qt::AlignTop, QGuiApplication::applicationDisplayName());
    painter->setPen(palette().color(QPalette::PlaceholderText));
    font.setPixelSize(13);
    painter->setFont(font);
    const QString version = tr("Version %1").arg(QCoreApplication::applicationVersion());
    painter->drawText(words.adjusted(0, 40, 0, 0), Qt::AlignLeft | Qt::AlignTop, version);

    // The content ends at y 191, so the bar covers 188 to 191, and the line of text above it 162
    // to 181.
    const QRect bar(content.left(), content.bottom() - 3, content.width(), 4);
    const QRect line = bar.adjusted(0, -26, 0, -10);
    painter->drawText(line, Qt::AlignLeft | Qt::AlignVCenter, m_maker);
    painter->drawText(line, Qt::AlignRight | Qt::AlignVCenter, QString::number(m_percent) + '%');
    painter->fillRect(bar, palette().color(QPalette::Midlight));
    // Of 376 pixels, 46 percent fills 172; the fraction is dropped.
    painter->fillRect(
        QRect(bar.topLeft(), QSize(bar.width() * m_percent / 100, bar.height())), palette().color(QPalette::Link));
}

} // namespace Sentrel
