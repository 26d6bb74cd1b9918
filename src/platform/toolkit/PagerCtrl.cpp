#include "platform/toolkit/PagerCtrl.h"

#include "platform/toolkit/Icons.h"

#include <QKeyEvent>
#include <QLabel>
#include <QLayout>
#include <QSpinBox>
#include <QToolButton>

namespace SentrelGUIToolkit {

CPagerCtrl::CPagerCtrl(QWidget* parent)
    : QFrame(parent)
    , m_controls(new QWidget(this))
    , m_page(new QSpinBox)
    , m_count(new QLabel)
{
    constexpr int FieldWidth = 52;
    m_page->setObjectName("PageNumber");
    m_page->setToolTip(tr("Page"));
    m_page->setButtonSymbols(QSpinBox::NoButtons);
    m_page->setAlignment(Qt::AlignCenter);
    m_page->setKeyboardTracking(false);
    m_page->setFixedWidth(FieldWidth);
    m_count->setObjectName("PageCount");
    m_count->setProperty("caption", true);

    auto* row = new QHBoxLayout(m_controls);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(4);
    m_backward << AddButton("PageFirst", tr("First Page"), [] { return 1; });
    m_backward << AddButton("PagePrevious", tr("Previous Page"), [this] { return m_page->value() - 1; });
    row->addWidget(m_page);
    row->addWidget(m_count);
    m_forward << AddButton("PageNext", tr("Next Page"), [this] { return m_page->value() + 1; });
    m_forward << AddButton("PageLast", tr("Last Page"), [this] { return m_page->maximum(); });

    auto* outer = new QHBoxLayout(this);
    outer->setContentsMargins(0, 0, 0, 0);
    outer->addWidget(m_controls, 0, Qt::AlignCenter);
    HideAllPage();
    connect(m_page, &QSpinBox::valueChanged, this, [this](int page) {
        UpdateButtons();
        emit SignalShowPage(unsigned(page));
    });
}

QToolButton* CPagerCtrl::AddButton(const QString& name, const QString& tip, const std::function<int()>& target)
{
    auto* button = new QToolButton(m_controls);
    button->setObjectName(name);
    button->setIcon(GetIcon(":/Sentrel/Skin/" + name + ".png"));
    button->setToolTip(tip);
    m_controls->layout()->addWidget(button);
    connect(button, &QToolButton::clicked, this, [this, target] { m_page->setValue(target()); });
    return button;
}

void CPagerCtrl::SetPageCount(int pages)
{
    const QSignalBlocker quiet(m_page);
    m_page->setRange(1, std::max(pages, 1));
    m_count->setText(QString("/ %1").arg(pages));
    m_controls->setVisible(pages > 0);
    UpdateButtons();
}

void CPagerCtrl::ShowSelectedPage(int page)
{
    const QSignalBlocker quiet(m_page);
    m_page->setValue(page);
    UpdateButtons();
}

void CPagerCtrl::UpdateButtons()
{
    for (QToolButton* button : m_backward)
        button->setEnabled(m_page->value() > 1);
    for (QToolButton* button : m_forward)
        button->setEnabled(m_page->value() < m_page->maximum());
}

// Return after a typed number must not reach the default button, which would search anew.
void CPagerCtrl::keyPressEvent(QKeyEvent* event)
{
    if (event->key() != Qt::Key_Return && event->key() != Qt::Key_Enter)
        QFrame::keyPressEvent(event);
}

} // namespace SentrelGUIToolkit
