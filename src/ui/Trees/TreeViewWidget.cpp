#include "ui/Trees/TreeViewWidget.h"

#include "ui/Trees/MovedRow.h"
#include "ui_TreeViewWidget.h"

#include <QMouseEvent>

CTreeViewWidget::CTreeViewWidget(QWidget* parent)
    : QWidget(parent)
    , m_ui(std::make_unique<Ui::CTreeViewWidgetClass>())
{
    m_ui->setupUi(this);
    setAttribute(Qt::WA_StyledBackground);
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pGroupView);
    m_movedRow = new CMovedRow(*m_ui->m_pGroupView, CMovedRow::Neighbour);
    connect(m_movedRow, &CMovedRow::SignalLost, this, &CTreeViewWidget::OnSlotSelectionChanged);
    m_ui->m_pGroupView->viewport()->installEventFilter(this);
    connect(m_ui->m_pGroupView, &QAbstractItemView::clicked, this, &CTreeViewWidget::OnClicked);
}

CTreeViewWidget::~CTreeViewWidget()
{
    disconnect(m_selection); // the rows of a model that goes with this widget change the selection
}

void CTreeViewWidget::SetTitle(const QString& title)
{
    m_ui->m_pLabelName->setText(title);
}

void CTreeViewWidget::SetModel(QAbstractItemModel* model)
{
    disconnect(m_selection);
    m_model = model;
    m_movedRow->Watch(model);
    if (!model)
        return;
    m_ui->m_pGroupView->setModel(model);
    m_selection = connect(m_ui->m_pGroupView->selectionModel(), &QItemSelectionModel::selectionChanged, this,
        &CTreeViewWidget::OnSlotSelectionChanged);
    SetCurrentIndex(model->index(0, 0));
}

QModelIndex CTreeViewWidget::GetCurrentIndex() const
{
    return m_ui->m_pGroupView->currentIndex();
}

void CTreeViewWidget::SetCurrentIndex(const QModelIndex& index)
{
    m_ui->m_pGroupView->setCurrentIndex(index);
}

void CTreeViewWidget::OnSlotSelectionChanged()
{
    if (!m_movedRow->IsUnderWay())
        emit SignalCurrentIndexChanged(GetCurrentIndex());
}

bool CTreeViewWidget::eventFilter(QObject* watched, QEvent* event)
{
    const bool isPress = event->type() == QEvent::MouseButtonPress;
    if (isPress)
        m_currentBeforeClick = GetCurrentIndex();
    // A click below the last row goes no further. It would unmark the current row, though that stays the chosen one.
    if (isPress || event->type() == QEvent::MouseButtonDblClick)
        return !m_ui->m_pGroupView->indexAt(static_cast<QMouseEvent*>(event)->position().toPoint()).isValid();
    return QWidget::eventFilter(watched, event);
}

void CTreeViewWidget::OnClicked(const QModelIndex& index)
{
    if (std::exchange(m_currentBeforeClick, {}) == index)
        emit SignalCurrentChosenAgain();
}
