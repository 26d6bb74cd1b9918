#include "platform/toolkit/BaseDialog.h"
#include "api/GuiThread.h"
#include "platform/toolkit/Border.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/ScrollRoom.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/WindowEdges.h"
#include "platform/toolkit/Windows.h"

#include <QEvent>
#include <QLabel>
#include <QLayout>
#include <QPainter>
#include <QPointer>
#include <QPushButton>
#include <QScreen>
#include <QToolButton>
#include <QWindow>

namespace SentrelGUIToolkit {

namespace {

constexpr int TitleHeight = 32;
constexpr int ButtonWidth = 80;
constexpr int ButtonSpacing = 8;

// Drawn as two lines, so that it is sharp at every scale and follows the palette.
class CloseButton : public QToolButton {
public:
    using QToolButton::QToolButton;

protected:
    void paintEvent(QPaintEvent* event) override
    {
        QToolButton::paintEvent(event);
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(
            QPen(palette().color(isEnabled() ? QPalette::Active : QPalette::Disabled, QPalette::WindowText), 1.3));
        QRectF cross(0, 0, 9, 9);
        cross.moveCenter(QRectF(rect()).center());
        painter.drawLine(cross.topLeft(), cross.bottomRight());
        painter.drawLine(cross.topRight(), cross.bottomLeft());
    }
};

} // namespace

CBaseDialog::CBaseDialog(QWidget* parent, bool buttons, bool, bool, bool, bool)
    : QDialog(parent, Qt::Dialog | Qt::FramelessWindowHint)
{
    sentrel::AssertGuiThread();
    setContentsMargins(1, 1, 1, 1); // the border
    auto* outer = new QVBoxLayout(this);
    outer->setContentsMargins(0, 0, 0, 0);
    outer->setSpacing(0);
    BuildTitle();
    m_content = new QWidget(this);
    m_content->setProperty(DialogContentProperty, true);
    outer->addWidget(m_content, 1);
    BuildButtonRow();
    m_confirmButton->setVisible(buttons);
    m_cancelButton->setVisible(buttons);
    UpdateButtonRow();
    new CWindowEdges(this);
}

void CBaseDialog::BuildTitle()
{
    m_title = new CFancyTitle(this);
    m_title->setObjectName("m_pDialogTitle");
    m_title->setFixedHeight(TitleHeight);
    m_titleText = new QLabel(m_title);
    m_titleText->setObjectName("m_pDialogTitleText");
    m_titleText->setTextFormat(Qt::PlainText);
    m_titleText->setMinimumWidth(0);
    m_titleText->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    m_closeButton = new CloseButton(m_title);
    m_closeButton->setObjectName("m_pCloseBtn");
    m_closeButton->setAutoRaise(true);
    m_closeButton->setFocusPolicy(Qt::NoFocus); // Escape does the same
    m_closeButton->setFixedSize(TitleHeight, TitleHeight);
    m_closeButton->setToolTip(tr("Close"));
    m_closeButton->hide();
    connect(m_closeButton, &QToolButton::clicked, this, &QWidget::close);

    auto* bar = new QHBoxLayout(m_title);
    bar->setContentsMargins(DialogMargin, 0, 0, 0);
    bar->setSpacing(0);
    bar->addWidget(m_titleText, 1);
    m_titleButtons = new QHBoxLayout;
    bar->addLayout(m_titleButtons);
    bar->addWidget(m_closeButton);
    layout()->addWidget(m_title);
}

void CBaseDialog::BuildButtonRow()
{
    m_buttonRow = new QWidget(this);
    m_buttonRow->setObjectName("m_pDialogButtons");
    m_confirmButton = new QPushButton(tr("OK"), m_buttonRow);
    m_cancelButton = new QPushButton(tr("Cancel"), m_buttonRow);
    m_confirmButton->setDefault(true);
    SetMainButton(*m_confirmButton);
    connect(m_confirmButton, &QPushButton::clicked, this, &CBaseDialog::OnConfirm);
    connect(m_cancelButton, &QPushButton::clicked, this, &CBaseDialog::OnCancel);

    auto* row = new QHBoxLayout(m_buttonRow);
    row->setContentsMargins(DialogMargin, 0, DialogMargin, DialogMargin);
    row->setSpacing(ButtonSpacing);
    row->addStretch();
    m_addedButtons = new QHBoxLayout;
    row->addLayout(m_addedButtons);
    for (QPushButton* button : {m_confirmButton, m_cancelButton}) {
        button->setMinimumWidth(ButtonWidth);
        row->addWidget(button);
    }
    layout()->addWidget(m_buttonRow);
}

void CBaseDialog::UpdateButtonRow()
{
    m_buttonRow->setVisible(!m_confirmButton->isHidden() || !m_cancelButton->isHidden() || m_addedButtons->count() > 0);
}

QWidget* CBaseDialog::GetSetUpUiWidget()
{
    return m_content;
}

void CBaseDialog::SetContentWnd(QWidget* content)
{
    if (!content || content == m_content || content == m_contentWnd)
        return;
    if (!m_content->layout())
        (new QVBoxLayout(m_content))->setContentsMargins(0, 0, 0, 0);
    if (m_contentWnd) {
        m_content->layout()->removeWidget(m_contentWnd);
        m_contentWnd->hide();
    }
    m_contentWnd = content;
    content->setProperty(DialogContentProperty, true);
    m_content->layout()->addWidget(content);
}

void CBaseDialog::SetTitle(const QString& title)
{
    m_titleText->setText(title);
    setWindowTitle(title);
}

QToolButton* CBaseDialog::GetCloseBtn()
{
    return m_closeButton;
}

void CBaseDialog::AddTitleBtn(QAbstractButton* button)
{
    button->setFocusPolicy(Qt::NoFocus);
    m_titleButtons->addWidget(button);
}

void CBaseDialog::SetTitleDoubleClickEnable(bool on)
{
    m_title->SetOpenDoubleClickEnable(on);
}

void CBaseDialog::SetConfirmBtnText(const QString& text)
{
    m_confirmButton->setText(text);
}

void CBaseDialog::SetConfirmBtnVisible(bool visible)
{
    m_confirmButton->setVisible(visible);
    UpdateButtonRow();
}

void CBaseDialog::SetCancelBtnText(const QString& text)
{
    m_cancelButton->setText(text);
}

void CBaseDialog::SetCancelBtnVisible(bool visible)
{
    m_cancelButton->setVisible(visible);
    UpdateButtonRow();
}

QPushButton* CBaseDialog::GetConfirmBtn()
{
    return m_confirmButton;
}

QPushButton* CBaseDialog::GetCancelBtn()
{
    return m_cancelButton;
}

void CBaseDialog::AddButton(QPushButton* button)
{
    button->setMinimumWidth(std::max(button->minimumWidth(), ButtonWidth));
    m_addedButtons->addWidget(button);
    UpdateButtonRow();
}

void CBaseDialog::SetConfirmBtnBehavior(bool closes)
{
    m_confirmCloses = closes;
}

void CBaseDialog::SetCancleBtnBehavior(bool closes)
{
    m_cancelCloses = closes;
}

void CBaseDialog::OnConfirm()
{
    const QPointer self = this;
    const bool wasVisible = isVisible();
    emit SignalClickedOKBtn();
    const bool isEnded = !self || (wasVisible && !isVisible()); // by the receiver
    if (m_confirmCloses && !isEnded)
        accept();
}

void CBaseDialog::OnCancel()
{
    const QPointer self = this;
    emit SignalClickedCancleBtn();
    if (self && m_cancelCloses)
        reject();
}

// Some desktops leave the keyboard with nobody when a frameless dialog closes. The next click then only activates the
// window, and no menu opens.
static void GiveKeyboardBack(const CBaseDialog& dialog)
{
    QWindow* parent = dialog.windowHandle() ? dialog.windowHandle()->transientParent() : nullptr;
    if (parent && parent->isVisible() && !parent->windowStates().testFlag(Qt::WindowMinimized))
        parent->requestActivate();
}

void CBaseDialog::setVisible(bool visible)
{
    if (visible && isVisible())
        return; // Qt might show it once more, and it would take the keyboard
    const bool hadKeyboard = isVisible() && isActiveWindow();
    const bool hasPlace = testAttribute(Qt::WA_Moved);
    if (visible) {
        if (!std::exchange(m_wasShown, true)) {
            AlignButtonRow();
            MarkDefaultButton();
        }
        FocusContent();
        if (!hasPlace)
            Centre();
        KeepOnScreen();
    }
    QDialog::setVisible(visible);
    setAttribute(Qt::WA_Moved, hasPlace);
    if (!visible && hadKeyboard)
        GiveKeyboardBack(*this);
}

// A form may have margins of its own: the buttons end where its fields do, and never touch them.
void CBaseDialog::AlignButtonRow()
{
    const QWidget* form = m_contentWnd ? m_contentWnd.data() : m_content;
    const QMargins margins = form->layout() ? form->layout()->contentsMargins() : QMargins();
    const int side = std::max(DialogMargin, margins.right());
    m_buttonRow->layout()->setContentsMargins(side, std::max(0, DialogMargin - margins.bottom()), side, DialogMargin);
}

// A form with buttons of its own names the confirming one as its default. Later Qt lets the default follow the focus.
void CBaseDialog::MarkDefaultButton()
{
    if (!m_confirmButton->isHidden())
        return;
    for (QPushButton* button : findChildren<QPushButton*>()) {
        if (button->isDefault() && button->window() == this)
            SetMainButton(*button);
    }
}

// In the middle of its parent. Qt would leave room for a frame, which this window doesn't have. When the window moves
// only as it appears, Qt may miss where the window manager has put it: lists and tips then open elsewhere.
void CBaseDialog::Centre()
{
    if (!testAttribute(Qt::WA_Resized)) {
        adjustSize();
        setAttribute(Qt::WA_Resized, false); // the next time it may be another one
    }
    QRect place = rect();
    place.moveCenter(
        parentWidget() ? parentWidget()->window()->geometry().center() : screen()->availableGeometry().center());
    move(GetAvailableGeometry(place, this).topLeft());
}

void CBaseDialog::KeepOnScreen()
{
    if (isFullScreen() || isMaximized())
        return;
    ensurePolished();
    layout()->activate();
    const QSize wanted = size().expandedTo(layout()->totalMinimumSize());
    if (wanted.boundedTo(screen()->availableSize()) != wanted)
        LetContentScroll();
    FitToScreen(*this);
}

// Only when it is needed: in a scroll area the content no longer tells the dialog its size.
void CBaseDialog::LetContentScroll()
{
    if (m_content->parentWidget() != this)
        return;
    if (!m_content->layout())
        m_content->setMinimumSize(m_content->childrenRect().united({0, 0, 1, 1}).size());
    const QPointer<QWidget> focused = focusWidget();
    auto* outer = static_cast<QVBoxLayout*>(layout());
    const int place = outer->indexOf(m_content);
    outer->removeWidget(m_content);
    outer->insertWidget(place, new CScrollRoom(m_content, this), 1);
    outer->setSizeConstraint(QLayout::SetDefaultConstraint);
    outer->activate();
    if (focused)
        focused->setFocus();
}

// Forms are set up after the button row was made, so Qt would give the buttons the first focus.
void CBaseDialog::FocusContent()
{
    if (focusWidget() && focusWidget() != m_confirmButton && focusWidget() != m_cancelButton)
        return;
    for (QWidget* widget = nextInFocusChain(); widget != this; widget = widget->nextInFocusChain()) {
        const bool takesFocus = (widget->focusPolicy() & Qt::TabFocus) && widget->isEnabled();
        if (takesFocus && m_content->isAncestorOf(widget) && widget->isVisibleTo(this)) {
            widget->setFocus();
            return;
        }
    }
}

bool CBaseDialog::event(QEvent* event)
{
    // A part of the form has opened, or the owner has set a new size. What the operator drags is left alone.
    if (event->type() == QEvent::Resize && !event->spontaneous() && isVisible())
        QMetaObject::invokeMethod(this, &CBaseDialog::KeepOnScreen, Qt::QueuedConnection);
    const bool isHandled = QDialog::event(event);
    if (event->type() == QEvent::Resize || event->type() == QEvent::Move)
        CUiSingleton<CNoticeStack>::Instance()->Arrange();
    return isHandled;
}

void CBaseDialog::paintEvent(QPaintEvent* event)
{
    QDialog::paintEvent(event);
    PaintBorder(*this);
}

} // namespace SentrelGUIToolkit
