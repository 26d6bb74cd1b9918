/*
 * Builds one foldable group: a title bar of fixed height over a picture list. The constructor
 * makes one button for each entry it is given, and a click on it leaves the box as a signal with
 * the id of that entry. No member holds the fold state: the list's own hidden flag is that state,
 * and SetFolded keeps the arrow and the selection in step with it.
 */
#include "platform/toolkit/PictureGroupBox.h"

#include <QLabel>
#include <QToolButton>
#include <QVBoxLayout>

#include <utility>

namespace SentrelGUIToolkit {

CPictureGroupBox::CPictureGroupBox(
    int titleHeight, const QSize& pictureSize, const QList<tagTitleBtnInfo>& buttons, QWidget* parent)
    : QWidget(parent)
    , m_foldButton(new QToolButton(this))
    , m_title(new QLabel(this))
    , m_list(new CPicLabelList(pictureSize, this))
{
    auto* bar = new QWidget(this);
    bar->setFixedHeight(titleHeight);
    bar->setBackgroundRole(QPalette::Button);
    bar->setAutoFillBackground(true);
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(4, 0, 4, 0);
    row->setSpacing(4);
    row->addWidget(m_foldButton);
    row->addWidget(m_title, 1);
    // Plain text shows a title with characters such as < or & as it was written, not as markup.
    m_title->setTextFormat(Qt::PlainText);
    m_title->setMinimumWidth(0);

    for (const tagTitleBtnInfo& info : buttons) {
        auto* button = new QToolButton(bar);
        button->setIcon(info.icon);
        button->setToolTip(info.text);
        button->setEnabled(info.enabled);
        connect(button, &QToolButton::clicked, this, [this, id = info.id] { emit SignalButtonClicked(id); });
        m_buttons.insert(info.id, button);
        row->addWidget(button);
    }

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(bar);
    layout->addWidget(m_list);
    QSizePolicy policy(QSizePolicy::Preferred, QSizePolicy::Preferred);
    policy.setHeightForWidth(true);
    m_list->setSizePolicy(policy);

    // isHidden() is the list's own flag, so the toggle does not depend on whether the window
    // around it is on screen.
    connect(m_foldButton, &QToolButton::clicked, this, [this] { SetFolded(!m_list->isHidden()); });
    SetFolded(false);
}

// Chains the fold button, the title buttons and the list behind the given widget. The map yields
// the buttons by ascending id.
void CPictureGroupBox::PutInTabOrderBehind(QWidget* before)
{
    setTabOrder(before, m_foldButton);
    before = m_foldButton;
    for (QToolButton* button : std::as_const(m_buttons))
        setTabOrder(std::exchange(before, button), button);
    setTabOrder(before, m_list);
}

void CPictureGroupBox::SetTitle(const QString& title)
{
    m_title->setText(title);
}

void CPictureGroupBox::SetFolded(bool folded)
{
    m_list->setHidden(folded);
    if (folded)
        m_list->SetNoSelectedPic();
    m_foldButton->setArrowType(folded ? Qt::RightArrow : Qt::DownArrow);
}

void CPictureGroupBox::SetButtonEnabled(int id, bool enabled)
{
    // An id without a button yields null and is ignored.
    if (QToolButton* button = m_buttons.value(id))
        button->setEnabled(enabled);
}

} // namespace SentrelGUIToolkit
