/*
 * Keeps a list of texts and a parallel list of ticks, and shows both to Qt views as one checkable
 * column. SetItems refills the two lists, SetChecked and setData change the ticks, and GetChecked
 * reads back the ticked texts. The header's tick is kept apart: nothing here derives it from the
 * rows, or the rows from it.
 */
#include "ui/LogSearch/CustomComboBoxModel.h"

#include "api/ItemRole.h"

void CCustomComboBoxModel::SetItems(const QStringList& texts)
{
    beginResetModel();
    m_texts = texts;
    // Must stay as long as m_texts, since one row number is used for both lists.
    m_checked = QList<bool>(texts.size(), true);
    endResetModel();
}

void CCustomComboBoxModel::SetChecked(const std::function<bool(const QString&)>& isChecked)
{
    beginResetModel(); // a view would measure every row that is told as changed
    std::ranges::transform(std::as_const(m_texts), m_checked.begin(), isChecked);
    endResetModel();
}

QStringList CCustomComboBoxModel::GetChecked() const
{
    // With nothing unticked, no new list is built; an empty model ends here too.
    if (!m_checked.contains(false))
        return m_texts;
    QStringList checked;
    for (qsizetype row = 0; row < m_texts.size(); ++row) {
        if (m_checked[row])
            checked << m_texts[row];
    }
    return checked;
}

int CCustomComboBoxModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : int(m_texts.size());
}

Qt::ItemFlags CCustomComboBoxModel::flags(const QModelIndex& index) const
{
    return index.isValid() ? QAbstractListModel::flags(index) | Qt::ItemIsUserCheckable : Qt::NoItemFlags;
}

QVariant CCustomComboBoxModel::data(const QModelIndex& index, int role) const
{
    // The line breaks are replaced in a copy, so GetItems and GetChecked still give the original
    // text.
    if (index.isValid() && role == Qt::DisplayRole)
        return QString(m_texts[index.row()]).replace(u'\n', u' ');
    if (index.isValid() && role == Qt::CheckStateRole)
        return int(m_checked[index.row()] ? Qt::Checked : Qt::Unchecked);
    return {};
}

bool CCustomComboBoxModel::setData(const QModelIndex& index, const QVariant& value, int role)
{
    if (!index.isValid() || role != Qt::CheckStateRole)
        return false;
    // A partial tick counts as ticked here, while the header keeps it as it is.
    m_checked[index.row()] = value.toInt() != Qt::Unchecked;
    emit dataChanged(index, index, {role});
    return true;
}

QVariant CCustomComboBoxModel::headerData(int, Qt::Orientation orientation, int role) const
{
    if (orientation != Qt::Horizontal)
        return {};
    switch (role) {
    case Qt::DisplayRole:
        return tr("All");
    case Qt::CheckStateRole:
        return m_headerState;
    case ItemRole::HeaderCheckable:
        return true;
    default:
        return {};
    }
}

bool CCustomComboBoxModel::setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role)
{
    if (orientation != Qt::Horizontal || role != Qt::CheckStateRole)
        return false;
    m_headerState = value.toInt();
    emit headerDataChanged(orientation, section, section);
    return true;
}
