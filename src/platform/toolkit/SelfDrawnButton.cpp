#include "platform/toolkit/SelfDrawnButton.h"

#include <QHBoxLayout>
#include <QPushButton>

namespace SentrelGUIToolkit {

CSelfDrawnButton::CSelfDrawnButton(QWidget* parent)
    : QWidget(parent)
{
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(2);
}

void CSelfDrawnButton::SetTextList(const QStringList& texts)
{
    qDeleteAll(m_buttons.buttons());
    QWidget* previous = this;
    for (int index = 0; index < texts.size(); ++index) {
        auto* button = new QPushButton(texts[index], this);
        button->setCheckable(true);
        button->setAutoDefault(false);
        m_buttons.addButton(button, index);
        layout()->addWidget(button);
        // The Tab key reaches the buttons where the row stands, though they were made after the rest of the form.
        setFocusPolicy(Qt::TabFocus);
        setTabOrder(std::exchange(previous, button), button);
        setFocusPolicy(Qt::NoFocus);
    }
}

void CSelfDrawnButton::SetCurrentIndex(int index)
{
    if (QAbstractButton* button = m_buttons.button(index))
        button->setChecked(true);
}

} // namespace SentrelGUIToolkit
