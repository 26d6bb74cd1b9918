#include "ui/LogSearch/BaseMoreConditionDlg.h"

#include "platform/modexa/Client.h"
#include "ui/LogSearch/LogRows.h"
#include "ui_ClientMoreConditionDlg.h"
#include "ui_ServerMoreConditionDlg.h"

#include <QToolButton>

CBaseMoreConditionDlg::CBaseMoreConditionDlg(QWidget* parent)
    : CBaseDialog(parent, true)
{
    GetCloseBtn()->show();
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, [this] {
        if (CheckTimeRange(m_fields.start->dateTime(), m_fields.end->dateTime(), this))
            accept();
    });
}

void CBaseMoreConditionDlg::SetFields(const Fields& fields, CCustomComboBox::TypeMode mode)
{
    m_fields = fields;
    CCustomComboBox* type = fields.combos[Type];
    CCustomComboBox* subType = fields.combos[SubType];
    type->SetKeepBlank(false);
    subType->SetKeepBlank(false);
    subType->SetViewSize(-1, CCustomComboBox::TallViewHeight);
    connect(type, &QComboBox::editTextChanged, subType,
        [subType, mode](const QString& text) { subType->SetItemList(subType->ItemsForText(mode, text)); });
    SetTimes({});
}

bool CBaseMoreConditionDlg::CheckTimeRange(const QDateTime& start, const QDateTime& end, QWidget* widget)
{
    constexpr qint64 LongestRange = 30 * 24 * 3600 - 1;
    if (start > end)
        Modexa::Notices().ShowFailure(QObject::tr("The start time should be earlier than  end time."), widget);
    else if (start.secsTo(end) > LongestRange)
        Modexa::Notices().ShowFailure(QObject::tr("Only support the log query within one month period."), widget);
    else
        return true;
    return false;
}

void CBaseMoreConditionDlg::SetConditionItems(const QList<QStringList>& items)
{
    for (int index = 0; index < std::min(items.size(), m_fields.combos.size()); ++index) {
        if (index != Time)
            m_fields.combos[index]->SetAllItems(items[index]);
        else
            SetTimes(items[index].size() == 1 ? items[index][0].split(u'|', Qt::SkipEmptyParts) : QStringList());
    }
    m_resultRange = GetCondition(Time);
}

// From the first to the last; without any, whole days.
void CBaseMoreConditionDlg::SetTimes(const QStringList& times)
{
    if (times.isEmpty()) {
        m_fields.start->setTime({0, 0, 0});
        m_fields.end->setTime({23, 59, 59});
    } else {
        m_fields.start->setDateTime(QDateTime::fromString(times.first(), LogTimeFormat));
        m_fields.end->setDateTime(QDateTime::fromString(times.last(), LogTimeFormat));
    }
}

void CBaseMoreConditionDlg::SetCondition(int index, const QStringList& value)
{
    if (index == Time)
        SetTimes(value);
    else
        m_fields.combos[index]->SetCheckedItems(value);
}

void CBaseMoreConditionDlg::SetTypeSelection(int index, const QStringList& checked)
{
    if (index == Type || index == SubType)
        SetCondition(index, checked);
}

void CBaseMoreConditionDlg::SetKeywordFilter(bool byKeyword, const QString& keyword)
{
    (byKeyword ? m_fields.byKeyword : m_fields.byCondition)->setChecked(true);
    m_fields.keyword->setText(keyword);
}

void CBaseMoreConditionDlg::ResetAllConditions()
{
    for (int index = 0; index < m_fields.combos.size(); ++index)
        ResetCondition(index);
}

void CBaseMoreConditionDlg::ResetCondition(int index)
{
    if (CCustomComboBox* combo = m_fields.combos.value(index))
        combo->CheckAll();
    else if (index == Time && !m_resultRange.isEmpty())
        SetTimes(m_resultRange);
}

QStringList CBaseMoreConditionDlg::GetCondition(int index) const
{
    if (index == Time)
        return {m_fields.start->dateTime().toString(LogTimeFormat), m_fields.end->dateTime().toString(LogTimeFormat)};
    const CCustomComboBox* combo = m_fields.combos.value(index);
    return combo ? combo->GetCheckedItems() : QStringList();
}

bool CBaseMoreConditionDlg::IsConditionUnrestricted(int index, const QStringList& value) const
{
    if (index == Time && !m_resultRange.isEmpty()) {
        const QStringList range = GetCondition(Time);
        return range.first() <= m_resultRange.first() && range.last() >= m_resultRange.last();
    }
    const CCustomComboBox* combo = m_fields.combos.value(index);
    return !combo || combo->IsAllItems(value);
}

bool CBaseMoreConditionDlg::GetKeywordFilter(QString& keyword) const
{
    keyword = m_fields.keyword->text();
    return m_fields.byKeyword->isChecked();
}

int CBaseMoreConditionDlg::exec()
{
    QList<QStringList> before;
    for (int index = 0; index < m_fields.combos.size(); ++index)
        before << GetCondition(index);
    const int result = CBaseDialog::exec();
    for (int index = 0; result != Accepted && index < before.size(); ++index)
        SetCondition(index, before[index]);
    return result;
}

CClientMoreConditionDlg::CClientMoreConditionDlg(QWidget* parent)
    : CBaseMoreConditionDlg(parent)
{
    Ui::CClientMoreConditionDlg ui;
    ui.setupUi(GetSetUpUiWidget());
    SetTitle(tr("Client Log Filter"));
    resize(540, 500);
    SetFields({ui.pKeywordBtn, ui.pKeywordEdt, ui.pConditionBtn, ui.pStartTime, ui.pEndTime,
                  {ui.pConditionA, ui.pConditionB, nullptr, ui.pConditionD, ui.pConditionE, ui.pConditionF,
                      ui.pConditionG, ui.pConditionH, ui.pConditionI, ui.pConditionJ, ui.pConditionK}},
        CCustomComboBox::DescriptionsOfKinds);
}

CServerMoreConditionDlg::CServerMoreConditionDlg(QWidget* parent)
    : CBaseMoreConditionDlg(parent)
{
    Ui::CServerMoreConditionDlg ui;
    ui.setupUi(GetSetUpUiWidget());
    SetTitle(tr("Server Log Filter"));
    resize(540, 400);
    SetFields({ui.pKeywordBtn, ui.pKeywordEdt, ui.pConditionBtn, ui.pStartTime, ui.pEndTime,
                  {ui.pCondition1, ui.pCondition2, nullptr, ui.pCondition4, ui.pCondition5, ui.pCondition6,
                      ui.pCondition7, ui.pCondition8}},
        CCustomComboBox::MinorOfMajorTypes);
}
