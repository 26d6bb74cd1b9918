/*
 * Builds one dialog for both questions and messages: an icon beside a wrapped text, which scrolls
 * when it is taller than about half the screen. The two static functions create it on the heap and
 * run it through RunAndDelete(), so a caller gets just the answer. The sizes are fixed in the
 * constructor from the text, font and screen of that moment.
 */
#include "platform/toolkit/WarningDlg.h"
#include "platform/toolkit/Modal.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/Windows.h"
#include "platform/toolkit/WrapLabel.h"

#include <QApplication>
#include <QLayout>
#include <QPushButton>
#include <QScreen>
#include <QScrollArea>
#include <QStyle>
#include <QToolButton>

namespace SentrelGUIToolkit {

namespace {

constexpr int WidestLine = 420;
constexpr int IconSize = 32;
constexpr int TextGap = 18;

} // namespace

CWarningDlg::CWarningDlg(const QString& title, const QString& text, bool isQuestion, QWidget* parent)
    : CBaseDialog(parent ? GetParentWindow(parent) : QApplication::activeWindow(), true)
{
    SetTitle(title);
    GetCloseBtn()->setVisible(true);
    if (isQuestion) {
        SetConfirmBtnText(tr("Yes"));
        SetCancelBtnText(tr("No"));
    } else {
        SetCancelBtnVisible(false);
    }

    auto* icon = new QLabel(GetSetUpUiWidget());
    const auto picture = isQuestion ? QStyle::SP_MessageBoxQuestion : QStyle::SP_MessageBoxInformation;
    icon->setPixmap(style()->standardIcon(picture).pixmap(QSize(IconSize, IconSize), devicePixelRatio()));

    // A list of a hundred devices scrolls.
    auto* message = new CWrapLabel(text, WidestLine, nullptr);
    message->setAlignment(Qt::AlignVCenter);
    // At least as high as the icon, so that a single line stands centred beside it.
    const QSize size = message->sizeHint().expandedTo({240, IconSize});
    auto* area = new QScrollArea(GetSetUpUiWidget());
    area->setFrameShape(QFrame::NoFrame);
    area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area->setWidgetResizable(true);
    area->setWidget(message);
    area->viewport()->setAutoFillBackground(false);
    // Must follow setWidget(), which switches the filling on.
    message->setAutoFillBackground(false);
    // The area fits the label to its viewport; without a least height a long text would be
    // squeezed instead of scrolled.
    message->setMinimumHeight(size.height());
    const int lineHeight = message->fontMetrics().lineSpacing();
    // Half the screen, rounded down to whole lines so that none is cut through: 1040 high with
    // lines of 16 gives 520, then 32 lines or 512.
    const int highest = screen()->availableSize().height() / 2 / lineHeight * lineHeight;
    const bool scrolls = size.height() > highest;
    // Takes the focus only if there is something to scroll with the keys.
    area->setFocusPolicy(scrolls ? Qt::StrongFocus : Qt::NoFocus);
    // Room for the bar comes on top of the text's width; taken from it, the lines would wrap anew
    // and need more height than was measured.
    const int barWidth = scrolls ? area->style()->pixelMetric(QStyle::PM_ScrollBarExtent) + 8 : 0;
    area->setFixedSize(size.width() + barWidth, std::min(size.height(), highest));

    auto* row = new QHBoxLayout(GetSetUpUiWidget());
    row->setContentsMargins(DialogMargin, TextGap, DialogMargin, TextGap);
    row->setSpacing(DialogMargin);
    row->addWidget(icon, 0, Qt::AlignTop);
    row->addWidget(area, 1);
    // The dialog follows its contents and can't be resized by hand.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

// Gives 1 for Yes and 0 for every other way in which the dialog ends. The chosen button gets both
// default and focus, so that Enter and the space bar agree.
int CWarningDlg::CheckMessageInfo(const QString& title, const QString& text, QWidget* parent, OpensOn opensOn)
{
    auto* question = new CWarningDlg(title, text, true, parent);
    QPushButton* first = opensOn == OpensOnYes ? question->GetConfirmBtn() : question->GetCancelBtn();
    first->setDefault(true);
    first->setFocus();
    return RunAndDelete(question) == QDialog::Accepted ? 1 : 0;
}

void CWarningDlg::ShowMessageInfo(const QString& title, const QString& text, QWidget* parent)
{
    RunAndDelete(new CWarningDlg(title, text, false, parent));
}

} // namespace SentrelGUIToolkit
