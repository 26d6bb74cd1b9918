#pragma once

#include "platform/toolkit/StandardItemModel.h"
#include "platform/toolkit/TableView.h"

namespace SentrelGUIToolkit {

// A table with a model of its own. Rows and columns count from 0; calls on a missing row do nothing.
class CTableWidget : public CTableView {
    Q_OBJECT

public:
    explicit CTableWidget(QWidget* parent = nullptr);

    QModelIndex AddBottomLevelItem(); // appends a row
    void RemoveRow(int row);
    int TopLevelItemCount() const;
    void Clear(); // the headers stay

    void SetText(int row, int column, const QString& text);
    void SetCheckState(int row, int column, bool isChecked);
    // A picture under ItemRole::FirstButtonPixmap is a button. Qt::CheckStateRole reads true when ticked.
    void SetUserDefineData(int row, int column, int role, const QVariant& value);
    QVariant GetUserDefineData(int row, int column, int role) const;
    QModelIndex GetIndex(int row, int column) const;

    void SetColumnCount(int count);
    void SetHeaderLabel(int column, const QString& text);
    void SetHeaderCheckable(int column, bool isCheckable);
    void SetHeaderCheckState(int column, bool isChecked);

private:
    CStandardItemModel* const m_model;
};

} // namespace SentrelGUIToolkit
