#pragma once

#include <QIcon>
#include <QStringList>
#include <QVariant>

#include <vector>

namespace SentrelGUIToolkit {

// One row of a result list, kept small: there may be a hundred thousand. Any thread may make and read it; the view
// that it joins owns it.
class CTreeViewItem {
public:
    CTreeViewItem() = default;
    explicit CTreeViewItem(QStringList texts);

    void SetText(int column, const QString& text);
    void SetToolTip(int column, const QString& tip) { SetData(column, Qt::ToolTipRole, tip); }
    void SetIcon(int column, const QIcon& icon) { SetData(column, Qt::DecorationRole, icon); } // GUI thread
    void SetData(int column, int role, const QVariant& value);

    const QString& Text(int column) const { return column >= 0 && column < ColumnCount() ? m_texts[column] : s_empty; }
    QVariant data(int column, int role) const;
    int ColumnCount() const { return int(m_texts.size()); } // up to the last one that was ever set

private:
    struct Value {
        int column;
        int role;
        QVariant value;
    };

    static const QString s_empty;

    QStringList m_texts;
    std::vector<Value> m_values;
};

} // namespace SentrelGUIToolkit
