#include "platform/toolkit/TreeViewItem.h"

namespace SentrelGUIToolkit {

const QString CTreeViewItem::s_empty;

CTreeViewItem::CTreeViewItem(QStringList texts)
    : m_texts(std::move(texts))
{
}

void CTreeViewItem::SetText(int column, const QString& text)
{
    SetData(column, Qt::DisplayRole, text);
}

void CTreeViewItem::SetData(int column, int role, const QVariant& value)
{
    if (column < 0)
        return;
    if (column >= ColumnCount())
        m_texts.resize(column + 1);
    if (role == Qt::DisplayRole) {
        m_texts[column] = value.toString();
        return;
    }
    for (Value& held : m_values) {
        if (held.column == column && held.role == role) {
            held.value = value;
            return;
        }
    }
    m_values.push_back({column, role, value});
}

QVariant CTreeViewItem::data(int column, int role) const
{
    if (role == Qt::DisplayRole)
        return Text(column);
    for (const Value& held : m_values) {
        if (held.column == column && held.role == role)
            return held.value;
    }
    return {};
}

} // namespace SentrelGUIToolkit
