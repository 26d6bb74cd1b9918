/*
 * Shows a strip of equally sized pictures between two arrow buttons, with a caption while the
 * mouse is held on a picture. The whole layout follows from m_leftHidden, the number of pixels
 * scrolled out on the left: GetPictureRect derives the place of a picture from it for painting as
 * well as for clicks. Changes to the pictures, the offset or the width go through ScrollTo, which
 * limits the offset, updates the arrows and repaints.
 */
#include "ui/LocalPlayer/PhotoBrowser.h"

#include "platform/toolkit/SecondClick.h"
#include "ui/LocalPlayer/TransparentLabel.h"

#include <QMouseEvent>
#include <QPainter>
#include <QPushButton>

static constexpr int StripHeight = 121;
static constexpr QSize ArrowSize(27, 120);
static constexpr int ArrowTop = 2;
static constexpr QSize PictureSize(240, 120);
static constexpr int Gap = 3;
// From one picture's left edge to the next: 240 + 3 = 243 pixels, also the distance that one arrow
// click scrolls.
static constexpr int Pitch = PictureSize.width() + Gap;
static constexpr int CaptionGap = 5;
static constexpr int CaptionPoints = 10;

static QString PicturePath(const QString& name)
{
    return ":/Sentrel/PhotoBrowser/Images/Public/Control/PhotoBrowser/" + name + ".png";
}

CPhotoBrowser::CPhotoBrowser(QWidget* parent)
    : QFrame(parent)
    , m_leftButton(AddArrow("PhotoLeftBtn"))
    , m_rightButton(AddArrow("PhotoRightBtn"))
    , m_label(new CTransparentLabel(this))
{
    setFixedHeight(StripHeight);
    m_label->setAlignment(Qt::AlignCenter);
    m_label->setFont(QFont(font().family(), CaptionPoints));
    m_leftButton->setEnabled(false);
    connect(m_leftButton, &QPushButton::clicked, this, &CPhotoBrowser::MoveLeft);
    connect(m_rightButton, &QPushButton::clicked, this, &CPhotoBrowser::MoveRight);
}

QPushButton* CPhotoBrowser::AddArrow(const QString& name)
{
    auto* button = new QPushButton(this);
    button->setObjectName(name);
    button->setProperty(SentrelGUIToolkit::QuickClicksProperty, true);
    button->setStyleSheet(QString("QPushButton { border: none; padding: 0; min-height: %1px; border-image: url(%2); }"
                                  "QPushButton:hover, QPushButton:focus { border-image: url(%3); }")
            .arg(ArrowSize.height())
            .arg(PicturePath(name), PicturePath(name + "Hover")));
    button->setFixedSize(ArrowSize);
    button->move(0, ArrowTop);
    return button;
}

void CPhotoBrowser::AddPicture(const QPixmap& picture)
{
    // Stretched without regard to proportions, so that each picture fills the place GetPictureRect
    // gives it.
    m_pictures << picture.scaled(PictureSize, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    ScrollTo(m_leftHidden);
}

void CPhotoBrowser::ClearPictures()
{
    m_pictures.clear();
    // The old index would point past the end of the emptied list when painting.
    m_selected = -1;
    ScrollTo(0);
}

void CPhotoBrowser::SetLabelText(const QString& text)
{
    m_label->SetCaption(text);
}

void CPhotoBrowser::MoveLeft()
{
    ScrollTo(m_leftHidden - Pitch);
}

void CPhotoBrowser::MoveRight()
{
    ScrollTo(m_leftHidden + Pitch);
}

// As far as there are pictures. So a strip that grows uncovers its right side first, and then the left.
void CPhotoBrowser::ScrollTo(int leftHidden)
{
    // With 5 pictures in a view 600 wide, 5 * 243 - 600 = 615 pixels are hidden, so a click from
    // 486 to 729 ends at 615. If the pictures fit, the result is 0 and both arrows are disabled.
    const int hidden = std::max(0, int(m_pictures.size()) * Pitch - GetView().width());
    m_leftHidden = std::clamp(leftHidden, 0, hidden);
    m_leftButton->setEnabled(m_leftHidden > 0);
    m_rightButton->setEnabled(m_leftHidden < hidden);
    update();
}

QRect CPhotoBrowser::GetView() const
{
    return rect().adjusted(ArrowSize.width(), 0, -ArrowSize.width(), 0);
}

QRect CPhotoBrowser::GetPictureRect(int place) const
{
    // Scrolled by one pitch, place 2 starts at 27 - 243 + 2 * 243 = 270.
    return {QPoint(GetView().left() - m_leftHidden + place * Pitch, Gap), PictureSize};
}

void CPhotoBrowser::mousePressEvent(QMouseEvent* event)
{
    // The gap counts as part of the picture on its left. Inside the view the result cannot be
    // negative, as the first picture starts at the view's left edge or further left.
    const int place = (event->pos().x() - GetPictureRect(0).left()) / Pitch;
    m_selected = GetView().contains(event->pos()) && place < m_pictures.size() ? place : -1;
    if (m_selected >= 0) {
        m_label->move(mapToGlobal(GetPictureRect(place).bottomLeft() + QPoint(0, CaptionGap)));
        m_label->show();
    }
    update();
}

void CPhotoBrowser::mouseReleaseEvent(QMouseEvent*)
{
    // Hides the caption alone; the picture stays selected.
    m_label->hide();
}

void CPhotoBrowser::PaintBackground(QPainter& painter) const
{
    const QPixmap left(PicturePath("PhotoBrowserLeftBg1"));
    const QPixmap right(PicturePath("PhotoBrowserRightBg1"));
    painter.drawPixmap(0, 0, left);
    painter.drawPixmap(width() - right.width(), 0, right);
    painter.drawTiledPixmap(
        rect().adjusted(left.width(), 0, -right.width(), 0), QPixmap(PicturePath("PhotoBrowserMidBg1")));
}

void CPhotoBrowser::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    PaintBackground(painter);
    // Keeps pictures that are partly scrolled out from being painted over the ends of the strip.
    painter.setClipRect(GetView());
    for (int place = 0; place < m_pictures.size(); ++place)
        painter.drawPixmap(GetPictureRect(place).topLeft(), m_pictures[place]);
    if (m_selected >= 0) {
        painter.setPen(QPen(Qt::yellow, 2));
        painter.drawRect(GetPictureRect(m_selected));
    }
}

void CPhotoBrowser::resizeEvent(QResizeEvent*)
{
    m_rightButton->move(width() - ArrowSize.width(), ArrowTop);
    // A wider view hides less, so the old offset may now be too large.
    ScrollTo(m_leftHidden);
}
