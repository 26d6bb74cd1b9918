/*
 * Puts calls by row and column in front of a model that the widget owns. Cells are reached through
 * GetIndex, whose result is invalid for a cell that does not exist, and the model ignores writes
 * to such an index. Check states are bools for the caller and Qt::CheckState in the model.
 */
#include "platform/toolkit/TableWidget.h"

#include "api/ItemRole.h"

namespace SentrelGUIToolkit {

// Qt::Checked is 2; a bool stored as it is would be 1, which means partially checked.
static int ToState(bool isChecked)
{
    return isChecked ? Qt::Checked : Qt::Unchecked;
}

// One column from the start, or AddBottomLevelItem would have no cell to return an index for.
CTableWidget::CTableWidget(QWidget* parent)
    : CTableView(parent)
    , m_model(new CStandardItemModel(0, 1, this))
{
    setModel(m_model);
    setEditTriggers(NoEditTriggers);
}

// The index is not persistent: it does not follow its row when rows above are added or removed.
QModelIndex CTableWidget::AddBottomLevelItem()
{
    const int row = m_model->rowCount();
    m_model->insertRow(row);
    return GetIndex(row, 0);
}

void CTableWidget::RemoveRow(int row)
{
    m_model->removeRow(row);
}

int CTableWidget::TopLevelItemCount() const
{
    return m_model->rowCount();
}

void CTableWidget::Clear()
{
    m_model->OnRemoveAllRows();
}

void CTableWidget::SetText(int row, int column, const QString& text)
{
    m_model->setData(GetIndex(row, column), text);
}

void CTableWidget::SetCheckState(int row, int column, bool isChecked)
{
    // Makes the item if the cell is still empty; null only when there is no such cell.
    if (QStandardItem* item = m_model->itemFromIndex(GetIndex(row, column))) {
        item->setData(ToState(isChecked), Qt::CheckStateRole);
        // Comes after the state: setCheckable gives an item without one Qt::Unchecked, which would
        // be an extra change for the views.
        item->setCheckable(true);
    }
}

void CTableWidget::SetUserDefineData(int row, int column, int role, const QVariant& value)
{
    if (role == Qt::CheckStateRole)
        SetCheckState(row, column, value.toBool());
    else
        m_model->setData(GetIndex(row, column), value, role);
}

QVariant CTableWidget::GetUserDefineData(int row, int column, int role) const
{
    const QVariant value = GetIndex(row, column).data(role);
    // A cell without a state, or one partially checked, reads as false.
    return role == Qt::CheckStateRole ? QVariant(value.toInt() == Qt::Checked) : value;
}

QModelIndex CTableWidget::GetIndex(int row, int column) const
{
    return m_model->index(row, column);
}

void CTableWidget::SetColumnCount(int count)
{
    m_model->setColumnCount(count);
}

// A column past the last one is created by the model.
void CTableWidget::SetHeaderLabel(int column, const QString& text)
{
    m_model->setHeaderData(column, Qt::Horizontal, text);
}

void CTableWidget::SetHeaderCheckable(int column, bool isCheckable)
{
    m_model->setHeaderData(column, Qt::Horizontal, isCheckable, ItemRole::HeaderCheckable);
}

void CTableWidget::SetHeaderCheckState(int column, bool isChecked)
{
    m_model->setHeaderData(column, Qt::Horizontal, ToState(isChecked), Qt::CheckStateRole);
}

} // namespace SentrelGUIToolkit
