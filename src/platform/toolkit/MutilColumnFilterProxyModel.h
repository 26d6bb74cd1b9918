#pragma once

#include <QCollator>
#include <QRegularExpression>
#include <QSortFilterProxyModel>

namespace SentrelGUIToolkit {

// Texts are sorted as people do: whatever their case, and "2" before "10".
class CMutilColumnFilterProxyModel : public QSortFilterProxyModel {
    Q_OBJECT

public:
    explicit CMutilColumnFilterProxyModel(QObject* parent = nullptr);

    // Keeps the rows in which the text of any column matches. An empty pattern keeps all.
    void SetCoustomFilter(const QRegularExpression& pattern);

protected:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    QRegularExpression m_pattern;
    QCollator m_collator;
};

} // namespace SentrelGUIToolkit
