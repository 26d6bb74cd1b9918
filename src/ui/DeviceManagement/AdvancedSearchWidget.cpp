#include "ui/DeviceManagement/AdvancedSearchWidget.h"

#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Skin.h"

#include "ui_AdvancedSearchWidget.h"

#include <QMouseEvent>

namespace Sentrel {

CAdvancedSearchWidget::CAdvancedSearchWidget(QWidget* parent)
    : QWidget(parent)
    , m_ui(std::make_unique<Ui::CAdvancedSearchWidgetUi>())
{
    m_ui->setupUi(this);
    connect(m_ui->m_pAdvancedSearchTbtn, &QToolButton::clicked, this, [this](bool unfolded) {
        UpdateStyle(underMouse());
        emit SignalClicked(unfolded);
    });
    UpdateStyle(false);
}

CAdvancedSearchWidget::~CAdvancedSearchWidget() = default;

void CAdvancedSearchWidget::mousePressEvent(QMouseEvent* event)
{
    event->setAccepted(event->button() == Qt::LeftButton);
}

void CAdvancedSearchWidget::mouseReleaseEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        event->ignore();
    else if (rect().contains(event->position().toPoint()))
        m_ui->m_pAdvancedSearchTbtn->click();
}

void CAdvancedSearchWidget::enterEvent(QEnterEvent*)
{
    UpdateStyle(true);
}

void CAdvancedSearchWidget::leaveEvent(QEvent*)
{
    UpdateStyle(false);
}

void CAdvancedSearchWidget::UpdateStyle(bool hovered)
{
    const auto picture = [hovered](const char* name) {
        return QString(":/Sentrel/Icon/Images/Public/Icon/Advanced%1%2.png").arg(name, hovered ? "Hover" : "");
    };
    QToolButton* button = m_ui->m_pAdvancedSearchTbtn;
    button->setIcon(SentrelGUIToolkit::GetIcon(picture(button->isChecked() ? "Shrink" : "Expand")));
    setStyleSheet(QString("#m_pAdvancedBottomFrame { border-image: url(%1) 1 0 1 0; border-width: 1px 0 1px 0; }"
                          "QLabel { color: %2; }")
            .arg(picture("Background"), SentrelGUIToolkit::GetSkinColour(hovered ? "bright" : "accent").name()));
}

} // namespace Sentrel
