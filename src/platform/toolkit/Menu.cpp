#include "platform/toolkit/Menu.h"

#include <QPainter>
#include <QPaintEvent>

#include <algorithm>

namespace SentrelGUIToolkit {

namespace {

constexpr int BesideCheckMark = 32;

}

CMenu::CMenu(QWidget* parent)
    : QMenu(parent)
{
}

CMenu::CMenu(const QString& title, QWidget* parent)
    : QMenu(title, parent)
{
}

CLanguageMenu::CLanguageMenu(const QString& title, QWidget* parent)
    : CMenu(title, parent)
{
}

QAction* CLanguageMenu::AddLanguageAction(const QPixmap& picture)
{
    QAction* action = addAction(QString());
    m_pictures.insert(action, picture);
    const int width = int(picture.deviceIndependentSize().width());
    setMinimumWidth(std::max(minimumWidth(), BesideCheckMark + width + BesideCheckMark));
    return action;
}

// A menu draws an icon as a small square; these pictures are words.
void CLanguageMenu::paintEvent(QPaintEvent* event)
{
    CMenu::paintEvent(event);
    QPainter painter(this);
    for (QAction* action : actions()) {
        const QPixmap picture = m_pictures.value(action);
        if (picture.isNull())
            continue;
        const QRect row = actionGeometry(action);
        QSizeF size = picture.deviceIndependentSize();
        if (size.height() > row.height())
            size.scale(size.width(), row.height(), Qt::KeepAspectRatio);
        const QPointF corner(row.left() + BesideCheckMark, row.top() + (row.height() - size.height()) / 2);
        painter.drawPixmap(QRectF(corner, size), picture, picture.rect());
    }
}

} // namespace SentrelGUIToolkit
