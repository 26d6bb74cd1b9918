#pragma once

#include <QIcon>
#include <QSharedData>
#include <QStringList>
#include <QVariant>

#include <array>
#include <vector>

namespace SentrelGUIToolkit {

// One row of a result list, kept small: there may be a hundred thousand, and many differ in a short first text
// alone, such as a time. A copy shares all else with its original until that is changed. Any thread may make and read
// it; the view that it joins owns it.
class CTreeViewItem {
public:
    explicit CTreeViewItem(QStringList texts = {});

    void SetText(int column, const QString& text);
    void SetToolTip(int column, const QString& tip) { SetData(column, Qt::ToolTipRole, tip); }
    void SetIcon(int column, const QIcon& icon) { SetData(column, Qt::DecorationRole, icon); } // GUI thread
    void SetData(int column, int role, const QVariant& value);

    QString Text(int column) const;
    QStringView TextView(int column) const; // good until the row changes
    QVariant data(int column, int role) const;
    int ColumnCount() const { return int(m_rest->texts.size()); } // up to the last one that was ever set
    // Rows for which it is the same differ in their first text at most.
    const void* GetSharedPart() const { return m_rest.constData(); }

private:
    struct Value {
        int column;
        int role;
        QVariant value;
    };

    struct Rest : QSharedData {
        QStringList texts; // the first is empty while the row itself holds it
        std::vector<Value> values;
    };

    std::array<QChar, 23> m_shortText;
    quint16 m_shortLength = 0;
    QSharedDataPointer<Rest> m_rest;
};

} // namespace SentrelGUIToolkit
