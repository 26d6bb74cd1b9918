#pragma once

#include <QAbstractListModel>

// Texts with a check box each, under the header "All". There may be as many as a result has rows.
class CCustomComboBoxModel : public QAbstractListModel {
    Q_OBJECT

public:
    using QAbstractListModel::QAbstractListModel;

    void SetItems(const QStringList& texts); // all are ticked
    const QStringList& GetItems() const { return m_texts; }
    void SetChecked(const std::function<bool(const QString&)>& isChecked);
    QStringList GetChecked() const;

    int rowCount(const QModelIndex& parent = {}) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    bool setData(const QModelIndex& index, const QVariant& value, int role) override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    bool setHeaderData(int section, Qt::Orientation orientation, const QVariant& value, int role) override;

private:
    QStringList m_texts;
    QList<bool> m_checked;
    int m_headerState = Qt::Unchecked;
};
