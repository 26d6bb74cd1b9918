/*
 * Keeps a first text of up to 23 QChars in the row itself and all else in a part that copies share
 * until one of them writes to it. The readers hide this split: column 0 comes from the row if a
 * length is set there, otherwise from the list.
 */
#include "platform/toolkit/TreeViewItem.h"

namespace SentrelGUIToolkit {

CTreeViewItem::CTreeViewItem(QStringList texts)
    : m_rest(new Rest)
{
    m_rest->texts = std::move(texts);
    // Moves a short first text out of the list into the row.
    if (ColumnCount() > 0)
        SetText(0, Text(0));
}

void CTreeViewItem::SetText(int column, const QString& text)
{
    if (column < 0)
        return;
    if (column >= ColumnCount())
        m_rest->texts.resize(column + 1);
    // 23 QChars fit; with 24 the length becomes 0 and the list holds the text. An empty text also
    // has length 0, so the list's entry must then be empty too.
    const bool isShort = column == 0 && text.size() <= std::ssize(m_shortText);
    if (column == 0) {
        m_shortLength = isShort ? quint16(text.size()) : 0;
        std::copy_n(text.begin(), m_shortLength, m_shortText.begin());
    }
    if (!isShort)
        m_rest->texts[column] = text;
    else if (!m_rest.constData()->texts[0].isEmpty())
        m_rest->texts[0].clear();
}

QString CTreeViewItem::Text(int column) const
{
    return column == 0 && m_shortLength > 0 ? TextView(0).toString() : m_rest->texts.value(column);
}

QStringView CTreeViewItem::TextView(int column) const
{
    if (column == 0 && m_shortLength > 0)
        return {m_shortText.data(), qsizetype(m_shortLength)};
    return column >= 0 && column < ColumnCount() ? QStringView(m_rest->texts[column]) : QStringView();
}

void CTreeViewItem::SetData(int column, int role, const QVariant& value)
{
    if (role == Qt::DisplayRole || column < 0)
        return SetText(column, value.toString());
    // Widens the row, so that ColumnCount() covers a column that has only an icon or a tip.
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
