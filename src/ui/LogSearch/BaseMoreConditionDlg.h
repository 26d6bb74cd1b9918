#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/LogSearch/CustomComboBox.h"

class QDateTimeEdit;
class QRadioButton;

// The conditions of a log filter, one for each column. It holds what is chosen and filters nothing itself.
class CBaseMoreConditionDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    // Every later index is that of a list of values.
    enum Condition : int { Type = 0, SubType = 1, Time = 2 };

    // The start is not after the end, and less than 30 days before it. Otherwise the operator is told.
    static bool CheckTimeRange(const QDateTime& start, const QDateTime& end, QWidget* widget);

    // A list for each condition, all ticked. That of the time holds one text: times joined by "|", the earliest first.
    void SetConditionItems(const QList<QStringList>& items);
    void SetTypeSelection(int index, const QStringList& checked);
    void SetKeywordFilter(bool byKeyword, const QString& keyword);
    void ResetAllConditions();
    void ResetCondition(int index);
    QStringList GetCondition(int index) const; // the ticked values, or start and end
    bool IsConditionUnrestricted(int index, const QStringList& value) const;
    bool GetKeywordFilter(QString& keyword) const;

    // A run that is cancelled leaves the conditions as they were.
    int exec() override;

protected:
    struct Fields {
        QRadioButton* byKeyword;
        QLineEdit* keyword;
        QRadioButton* byCondition;
        QDateTimeEdit* start;
        QDateTimeEdit* end;
        QList<CCustomComboBox*> combos; // by condition; null for the time
    };

    explicit CBaseMoreConditionDlg(QWidget* parent);
    void SetFields(const Fields& fields, CCustomComboBox::TypeMode mode);

private:
    void SetCondition(int index, const QStringList& value);
    void SetTimes(const QStringList& times);

    Fields m_fields{};
    QStringList m_resultRange;
};

class CClientMoreConditionDlg : public CBaseMoreConditionDlg {
    Q_OBJECT

public:
    explicit CClientMoreConditionDlg(QWidget* parent);
};

class CServerMoreConditionDlg : public CBaseMoreConditionDlg {
    Q_OBJECT

public:
    explicit CServerMoreConditionDlg(QWidget* parent);
};
