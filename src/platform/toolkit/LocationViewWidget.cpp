#include "platform/toolkit/LocationViewWidget.h"

#include "platform/toolkit/ItemViewDelegate.h"
#include "platform/toolkit/LineEdits.h"

#include <QAbstractItemView>
#include <QKeyEvent>
#include <QVBoxLayout>

namespace SentrelGUIToolkit {

CLocationViewWidget::CLocationViewWidget(QWidget* parent)
    : QWidget(parent)
    , m_searchEdit(new CFilterLineEdit(this))
{
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(m_searchEdit);
    m_searchEdit->setPlaceholderText(tr("Search"));
    m_searchEdit->installEventFilter(this);
    setFocusProxy(m_searchEdit);
    connect(m_searchEdit, &CFilterLineEdit::SignalFilterChanged, this, &CLocationViewWidget::OnTextChanged);
}

void CLocationViewWidget::SetView(QAbstractItemView* view)
{
    m_view = view;
    m_found = QModelIndex();
}

// In the order of the tree; disabled rows cannot become the current one.
QModelIndexList CLocationViewWidget::FindRows() const
{
    const QString text = m_searchEdit->text().trimmed();
    const QAbstractItemModel* model = m_view ? m_view->model() : nullptr;
    if (!model || text.isEmpty())
        return {};
    QModelIndexList rows =
        model->match(model->index(0, 0), Qt::DisplayRole, text, -1, Qt::MatchContains | Qt::MatchRecursive);
    rows.removeIf([](const QModelIndex& row) { return !(row.flags() & Qt::ItemIsEnabled); });
    return rows;
}

void CLocationViewWidget::OnTextChanged()
{
    Show(FindRows().value(0));
}

void CLocationViewWidget::Show(const QModelIndex& row)
{
    m_found = row;
    if (!m_view)
        return;
    if (auto* delegate = qobject_cast<CAbstractItemViewDelegate*>(m_view->itemDelegate()))
        delegate->SetFound(row);
    if (row.isValid())
        m_view->scrollTo(row);
    m_view->viewport()->update();
}

void CLocationViewWidget::GoOn()
{
    const QModelIndexList rows = FindRows();
    if (rows.isEmpty())
        return;
    const int place = static_cast<int>(rows.indexOf(m_found));
    const bool chosen = m_found.isValid() && m_view->currentIndex() == m_found;
    Show(rows[chosen ? (place + 1) % rows.size() : std::max(place, 0)]);
    m_view->setCurrentIndex(m_found);
}

// Return is taken here: a dialog around the field would take it for its confirm button.
bool CLocationViewWidget::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent*>(event)->key();
        if (key == Qt::Key_Return || key == Qt::Key_Enter) {
            GoOn();
            return true;
        }
    }
    return QWidget::eventFilter(watched, event);
}

} // namespace SentrelGUIToolkit
