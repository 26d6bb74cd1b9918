#pragma once

#include "platform/toolkit/LocationComboBox.h"

class CCustomComboBoxModel;

// A condition of the log filter: the values of one column, any of which may be ticked. Its text is "All", or the
// ticked ones joined by ";".
class CCustomComboBox : public SentrelGUIToolkit::CLocationComboBox {
    Q_OBJECT

public:
    enum TypeMode : int { NoTypes = 0, DescriptionsOfKinds = 1, MinorOfMajorTypes = 2 };

    static constexpr int TallViewHeight = 240;

    explicit CCustomComboBox(QWidget* parent = nullptr);

    // On, as at first: "(Blank)" is offered like any other value.
    void SetKeepBlank(bool keep) { m_keepBlank = keep; }
    void SetAllItems(const QStringList& items);
    // Shows only these, sorted and all ticked.
    void SetItemList(QStringList items);

    void SetCheckedItems(const QStringList& items);
    QStringList GetCheckedItems() const { return m_checkedItems; }
    void CheckAll();
    // Every row that is shown is among them, so that they restrict nothing.
    bool IsAllItems(const QStringList& items) const;

    // Those of all items that belong to the kinds or major types in the text of another such box.
    QStringList ItemsForText(TypeMode mode, const QString& text) const;

public slots:
    void OnCheckOutData();
    void ReSetModel();

signals:
    void SignalOk(); // the pop-up has closed

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    CCustomComboBoxModel* const m_model;
    QStringList m_allItems;
    QStringList m_checkedItems;
    bool m_keepBlank = true;
};
