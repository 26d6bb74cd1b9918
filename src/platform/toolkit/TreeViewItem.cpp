#include "platform/toolkit/TreeViewItem.h"

namespace SentrelGUIToolkit {

const QString CTreeViewItem::s_empty;

CTreeViewItem::CTreeViewItem(QStringList texts)
    : m_firstText(texts.isEmpty() ? QString() : texts.takeFirst())
    , m_rest(new Rest)
{
    m_rest->texts = std::move(texts);
}

void CTreeViewItem::SetText(int column, const QString& text)
{
    if (column >= ColumnCount())
        m_rest->texts.resize(column);
    if (column >= 0)
        (column == 0 ? m_firstText : m_rest->texts[column - 1]) = text;
}

void CTreeViewItem::SetData(int column, int role, const QVariant& value)
{
    if (role == Qt::DisplayRole || column < 0)
        return SetText(column, value.toString());
    if (column >= ColumnCount())
        SetText(column, {});
    for (Value& held : m_rest->values) {
        if (held.column == column && held.role == role) {
            held.value = value;
            return;
        }
    }
    m_rest->values.push_back({column, role, value});
}

QVariant CTreeViewItem::data(int column, int role) const
{
    if (role == Qt::DisplayRole)
        return Text(column);
    for (const Value& held : m_rest->values) {
        if (held.column == column && held.role == role)
            return held.value;
    }
    return {};
}

} // namespace SentrelGUIToolkit
