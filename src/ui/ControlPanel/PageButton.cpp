#include "ui/ControlPanel/PageButton.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>

namespace Sentrel {

static constexpr QSize Size(300, 96);

CPageButton::CPageButton(const ViewElementStruct& page)
{
    setFixedSize(Size);
    setAccessibleName(page.Title);
    setAccessibleDescription(page.Description);
    setToolTip(page.Description);

    auto* picture = new QLabel;
    picture->setPixmap(page.ControlPanelPixmap);
    auto* title = new QLabel(page.Title);
    QFont font = title->font();
    font.setBold(true);
    title->setFont(font);
    auto* description = new QLabel(page.Description);
    description->setProperty("caption", true);
    description->setWordWrap(true);
    description->setAlignment(Qt::AlignLeft | Qt::AlignTop);

    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(14, 10, 10, 8);
    // The skin undoes a button's least height, so the picture holds it.
    picture->setMinimumHeight(Size.shrunkBy(grid->contentsMargins()).height());
    grid->setHorizontalSpacing(14);
    grid->setVerticalSpacing(2);
    grid->setColumnStretch(1, 1);
    grid->setRowStretch(1, 1);
    grid->addWidget(picture, 0, 0, 2, 1);
    grid->addWidget(title, 0, 1);
    grid->addWidget(description, 1, 1);
    for (QLabel* label : {picture, title, description})
        label->setAttribute(Qt::WA_TransparentForMouseEvents);
}

void CPageButton::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        click();
    else
        QPushButton::keyPressEvent(event);
}

} // namespace Sentrel
