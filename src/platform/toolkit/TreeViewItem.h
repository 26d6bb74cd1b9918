#pragma once

#include <QIcon>
#include <QSharedData>
#include <QStringList>
#include <QVariant>

#include <vector>

namespace SentrelGUIToolkit {

// One row of a result list, kept small: there may be a hundred thousand, and many differ in their first text alone.
// A copy shares all else with its original until that is changed. Any thread may make and read it; the view that it
// joins owns it.
class CTreeViewItem {
public:
    explicit CTreeViewItem(QStringList texts = {});

    void SetText(int column, const QString& text);
    void SetToolTip(int column, const QString& tip) { SetData(column, Qt::ToolTipRole, tip); }
    void SetIcon(int column, const QIcon& icon) { SetData(column, Qt::DecorationRole, icon); } // GUI thread
    void SetData(int column, int role, const QVariant& value);

    const QString& Text(int column) const
    {
        return column == 0 ? m_firstText : column > 0 && column < ColumnCount() ? m_rest->texts[column - 1] : s_empty;
    }
    QVariant data(int column, int role) const;
    int ColumnCount() const { return 1 + int(m_rest->texts.size()); } // up to the last one that was ever set

private:
    struct Value {
        int column;
        int role;
        QVariant value;
    };

    struct Rest : QSharedData {
        QStringList texts; // from the second column on
        std::vector<Value> values;
    };

    static const QString s_empty;

    QString m_firstText;
    QSharedDataPointer<Rest> m_rest;
};

} // namespace SentrelGUIToolkit
