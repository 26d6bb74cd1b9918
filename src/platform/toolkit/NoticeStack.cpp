#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Border.h"
#include "platform/toolkit/WrapLabel.h"

#include <QApplication>
#include <QHash>
#include <QImageReader>
#include <QLayout>
#include <QPixmap>
#include <QPushButton>
#include <QScreen>
#include <QWindow>

#include <algorithm>
#include <chrono>

namespace SentrelGUIToolkit {

namespace {

constexpr size_t MostNotices = 5;
constexpr int NoticeWidth = 320;
constexpr int HighestText = 160;
constexpr int Gap = 8;
constexpr int EdgeWidth = 4;
constexpr std::chrono::seconds OneDeed(1); // what is told within it belongs together: some failed, some succeeded
constexpr QSize PictureSize(96, 72);

struct Look {
    const char* Icon;
    const char* Colour;
    std::chrono::seconds Time;
};

Look LookOf(NoticeKind kind)
{
    using namespace std::chrono_literals;
    switch (kind) {
    case NoticeKind::Success:
        return {":/Sentrel/Skin/NoticeSuccess.png", "good", 5s};
    case NoticeKind::Failure:
    case NoticeKind::Refusal:
        return {":/Sentrel/Skin/NoticeFailure.png", "alarm", 12s};
    case NoticeKind::Information:
        break;
    }
    return {":/Sentrel/Skin/NoticeInformation.png", "accent", 5s};
}

QPixmap ReadThumbnail(const QString& path, qreal scale)
{
    QImageReader reader(path);
    reader.setAutoTransform(true);
    if (reader.size().isValid())
        reader.setScaledSize(reader.size().scaled(PictureSize * scale, Qt::KeepAspectRatio));
    QPixmap picture = QPixmap::fromImageReader(&reader);
    picture.setDevicePixelRatio(scale);
    return picture;
}

// The lowest buttons of the dialog that is being worked in, in screen coordinates; empty without a dialog.
QRect FindButtonRow()
{
    QRect row;
    const QWidget* dialog = QApplication::activeModalWidget();
    for (const QPushButton* button : dialog ? dialog->findChildren<QPushButton*>() : QList<QPushButton*>()) {
        if (!button->isVisible() || button->window() != dialog)
            continue;
        const QRect place(button->mapToGlobal(QPoint()), button->size());
        if (row.isEmpty() || place.top() > row.bottom())
            row = place;
        else if (place.bottom() >= row.top())
            row |= place;
    }
    return row;
}

} // namespace

CNotice::CNotice(std::function<void()> arrange)
    : QWidget(nullptr, Qt::ToolTip | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::WindowDoesNotAcceptFocus)
    , m_picture(new QLabel(this))
    , m_heading(new QLabel(this))
    , m_text(new CWrapLabel({}, NoticeWidth, this))
    , m_time(this)
    , m_arrange(std::move(arrange))
{
    setAttribute(Qt::WA_ShowWithoutActivating);
    setBackgroundRole(QPalette::ToolTipBase);
    setAutoFillBackground(true);
    m_text->setObjectName("InformationNotice");
    m_text->setMaximumHeight(HighestText);
    m_heading->setForegroundRole(QPalette::PlaceholderText);

    auto* texts = new QVBoxLayout;
    texts->setSpacing(2);
    texts->addStretch();
    texts->addWidget(m_heading);
    texts->addWidget(m_text);
    texts->addStretch();
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(EdgeWidth + 12, 12, 14, 12);
    row->setSpacing(12);
    row->addWidget(m_picture);
    row->addLayout(texts, 1);

    m_time.setSingleShot(true);
    m_time.callOnTimeout(this, &QWidget::hide);
    connect(qApp, &QGuiApplication::focusWindowChanged, this, m_arrange); // a dialog has come or gone
}

void CNotice::Present(const NoticeContent& content, QScreen* screen, bool waits)
{
    const Look look = LookOf(content.Kind);
    const QPixmap thumbnail =
        content.Picture.isEmpty() ? QPixmap() : ReadThumbnail(content.Picture, screen->devicePixelRatio());
    m_picture->setPixmap(thumbnail.isNull() ? QPixmap(look.Icon) : thumbnail);
    m_heading->setText(content.Heading);
    m_heading->setVisible(!content.Heading.isEmpty());
    m_text->setText(content.Text);
    m_edge = GetSkinColour(look.Colour);
    m_kind = content.Kind;
    m_about = content.About;
    m_age.start();
    update();
    setScreen(screen);
    layout()->activate(); // or the layout within it answers for the former text
    const QMargins margins = layout()->contentsMargins();
    const int width = NoticeWidth + margins.left() + margins.right();
    setFixedSize(width, layout()->totalHeightForWidth(width));
    m_isPresented = true;
    m_time.start(LookOf(waits ? NoticeKind::Failure : content.Kind).Time); // or a failure would outlast its end
    qApp->removeEventFilter(this);
    if (waits) {
        m_time.stop();
        qApp->installEventFilter(this);
    }
}

// A window gets what comes from the system, before its widgets do.
bool CNotice::eventFilter(QObject* watched, QEvent* event)
{
    static constexpr QEvent::Type Deeds[] = {
        QEvent::MouseMove, QEvent::MouseButtonPress, QEvent::Wheel, QEvent::KeyPress};
    if (watched->isWindowType() && std::ranges::find(Deeds, event->type()) != std::end(Deeds)) {
        qApp->removeEventFilter(this);
        m_time.start();
    }
    return false;
}

QString CNotice::GetText() const
{
    return m_text->text();
}

bool CNotice::TakesIn(const NoticeContent& content) const
{
    const bool areRefusals = m_kind == NoticeKind::Refusal && content.Kind == NoticeKind::Refusal;
    return m_isPresented && (areRefusals || GetText() == content.Text);
}

// A failure about the same widget, or about a page that has been left since.
static bool IsOver(const QWidget* about, const QElapsedTimer& age, const QWidget& success)
{
    return about && (about == &success || !about->isVisible()) && std::chrono::milliseconds(age.elapsed()) > OneDeed;
}

bool CNotice::IsOutdatedBy(const QWidget& success) const
{
    return IsFailure(m_kind) && IsOver(m_about, m_age, success);
}

void CNotice::paintEvent(QPaintEvent*)
{
    PaintBorder(*this);
    QPainter(this).fillRect(0, 0, EdgeWidth, height(), m_edge);
}

void CNotice::mousePressEvent(QMouseEvent*)
{
    hide();
}

void CNotice::hideEvent(QHideEvent* event)
{
    QWidget::hideEvent(event);
    m_isPresented = false;
    m_time.stop();
    qApp->removeEventFilter(this);
    m_arrange();
}

void CNoticeStack::Show(const NoticeContent& content, QScreen* screen)
{
    if (content.Kind == NoticeKind::Success && content.About) {
        for (const auto& notice : m_notices) {
            if (notice->IsPresented() && notice->IsOutdatedBy(*content.About))
                notice->hide();
        }
        EndFailure(*content.About);
    } else if (IsFailure(content.Kind)) {
        m_failure = content;
        m_failureAge.start();
    }
    // A failure may be told while nobody is there. What is told after it may say that it is over.
    const bool waits = IsFailure(content.Kind) || std::ranges::any_of(m_notices, &CNotice::IsWaiting);
    CNotice& notice = TakeNotice(content);
    notice.Present(content, screen, waits);
    Arrange();
    notice.show();
}

void CNoticeStack::Withdraw(const QString& text)
{
    for (const auto& notice : m_notices) {
        if (notice->IsPresented() && notice->GetText() == text)
            notice->hide();
    }
    if (m_tellOver)
        m_tellOver(text);
}

void CNoticeStack::EndFailure(const QWidget& success)
{
    if (m_tellOver && IsOver(m_failure.About, m_failureAge, success))
        m_tellOver(std::exchange(m_failure, {}).Text);
}

// The notice that shows this text or another refusal already, else a free one, else a new one, else the oldest. One
// that nobody has read becomes the newest: its end may have been told in between.
CNotice& CNoticeStack::TakeNotice(const NoticeContent& content)
{
    const auto first = m_notices.begin();
    const auto last = m_notices.end();
    auto found = std::find_if(first, last, [&content](const auto& notice) { return notice->TakesIn(content); });
    if (found != last && !(*found)->IsWaiting())
        return **found;
    if (found == last)
        found = std::find_if(first, last, [](const auto& notice) { return !notice->IsPresented(); });
    if (found == last && m_notices.size() < MostNotices)
        return *m_notices.emplace_back(std::make_unique<CNotice>([this] { Arrange(); }));
    if (found == last)
        found = first;
    std::rotate(found, found + 1, last);
    return *m_notices.back();
}

void CNoticeStack::KeepClear(const QWidget& panel)
{
    m_panel = &panel;
}

// A notice steps over the buttons of a dialog or panel: it would take the click that is meant for one of them.
void CNoticeStack::Arrange()
{
    if (std::ranges::none_of(m_notices, &CNotice::IsPresented))
        return;
    QRect buttons = FindButtonRow();
    if (!QApplication::activeModalWidget() && m_panel && m_panel->isVisible())
        buttons = {m_panel->mapToGlobal(QPoint()), m_panel->size()};
    QHash<QScreen*, int> bottoms;
    for (const auto& notice : m_notices) {
        if (!notice->IsPresented())
            continue;
        const QRect free = notice->screen()->availableGeometry();
        QRect place = notice->rect();
        place.moveBottomRight({free.right() - Gap, bottoms.value(notice->screen(), free.bottom()) - Gap});
        if (place.intersects(buttons))
            place.moveBottom(buttons.top() - 1 - Gap);
        notice->move(place.topLeft());
        bottoms.insert(notice->screen(), place.top() - 1);
    }
}

} // namespace SentrelGUIToolkit
