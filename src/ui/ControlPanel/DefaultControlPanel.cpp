#include "ui/ControlPanel/DefaultControlPanel.h"

#include "ui/ControlPanel/PageButton.h"

#include <QGridLayout>
#include <QLabel>

namespace Sentrel {

static constexpr int Columns = 3;

QWidget* CDefaultControlPanel::CreateWidget()
{
    m_widget = new QScrollArea;
    m_widget->setFrameShape(QFrame::NoFrame);
    m_widget->setWidgetResizable(true);
    m_widget->setFocusPolicy(Qt::NoFocus); // its buttons take the keyboard
    Refresh();
    return m_widget;
}

void CDefaultControlPanel::SetControlPanelManager(IControlPanelManager* manager)
{
    m_manager = manager;
    Refresh();
}

void CDefaultControlPanel::Refresh()
{
    if (!m_widget)
        return;
    auto* content = new QWidget;
    auto* column = new QVBoxLayout(content);
    column->setContentsMargins(24, 16, 0, 0); // nobody scrolls for a margin
    column->setSpacing(12);
    if (m_manager) {
        AddGroup(*column, tr("Operation and Control"), 0);
        AddGroup(*column, tr("Maintenance and Management"), 1);
    }
    column->addStretch();
    if (QWidget* old = m_widget->takeWidget())
        old->deleteLater(); // the change may come from a page that one of its buttons has opened
    m_widget->setWidget(content);
}

void CDefaultControlPanel::AddGroup(QVBoxLayout& column, const QString& title, int group)
{
    QVector<ViewElementStruct> elements = m_manager->GetElements(group);
    elements.removeIf([](const ViewElementStruct& element) { return element.ControlPanelPixmap.isNull(); });
    if (elements.isEmpty())
        return;
    auto* caption = new QLabel(title);
    QFont font = caption->font();
    font.setPointSizeF(font.pointSizeF() * 1.3);
    caption->setFont(font);
    column.addSpacing(8);
    column.addWidget(caption);

    auto* grid = new QGridLayout;
    grid->setSpacing(12);
    for (int i = 0; i < elements.size(); ++i) {
        auto* button = new CPageButton(elements[i]);
        QObject::connect(button, &QPushButton::clicked, m_widget,
            [this, frameId = elements[i].FrameID, pluginId = elements[i].PluginID] {
                if (m_manager)
                    m_manager->ShowPage(frameId, pluginId);
            });
        grid->addWidget(button, i / Columns, i % Columns);
    }
    auto* row = new QHBoxLayout;
    row->setSpacing(0);
    row->addLayout(grid);
    row->addStretch();
    column.addLayout(row);
}

} // namespace Sentrel
