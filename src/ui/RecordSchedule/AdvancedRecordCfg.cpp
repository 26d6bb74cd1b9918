#include "ui/RecordSchedule/AdvancedRecordCfg.h"

#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui/RecordSchedule/CodeLists.h"
#include "ui/RecordSchedule/EncoderRecords.h"
#include "ui_AdvancedRecordCfg.h"

#include <QToolButton>

using Sentrel::MaxKeepDays;

namespace {

constexpr int NoLimit = 7;

// The codes count from 0.
void Fill(QComboBox& list, const QStringList& texts)
{
    for (const QString& text : texts)
        list.addItem(text, list.count());
}

void HideRow(QWidget* label, QWidget* field)
{
    label->hide();
    field->hide();
}

} // namespace

CAdvancedRecordCfg::CAdvancedRecordCfg(QWidget* parent, bool serverRecord)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::AdvancedRecordCfgClass>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetTitle(tr("Advanced Settings"));
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAdvancedRecordCfg::SlotSettings);

    Fill(*m_ui->m_pcomboBox_PreRecord,
        {tr("No PreRecord"), tr("5s"), tr("10s"), tr("15s"), tr("20s"), tr("25s"), tr("30s"), tr("No Limit")});
    Fill(*m_ui->m_pcomboBox_PostRecord, {tr("5s"), tr("10s"), tr("30s"), tr("1m"), tr("2m"), tr("5m"), tr("10m")});
    m_ui->m_plineEdit_Duration->setValidator(new SentrelGUIToolkit::CIntValidator(0, MaxKeepDays, this));
    m_ui->m_plineEdit_Duration->setToolTip(tr("Duration ranges from 0 to 60."));
    HideRow(m_ui->m_pEnableCabaclabel, m_ui->m_pcomboBox_EnableCabac);
    if (serverRecord) {
        HideRow(m_ui->m_pLabelRedundant, m_ui->m_pcomboBox_Redundant);
        HideRow(m_ui->m_pLabelAudioRecord, m_ui->m_pcomboBox_AudioRecord);
    } else {
        for (QComboBox* list :
            {m_ui->m_pcomboBox_Redundant, m_ui->m_pcomboBox_AudioRecord, m_ui->m_pcomboBox_EnableCabac})
            Fill(*list, {tr("No"), tr("Yes")});
    }
    setFixedSize(390, serverRecord ? 220 : 290);
}

CAdvancedRecordCfg::~CAdvancedRecordCfg() = default;

void CAdvancedRecordCfg::ResetPreRecordItems()
{
    m_ui->m_pcomboBox_PreRecord->removeItem(NoLimit);
}

void CAdvancedRecordCfg::UpdateUi(bool showRedundant)
{
    if (!showRedundant)
        HideRow(m_ui->m_pLabelRedundant, m_ui->m_pcomboBox_Redundant);
    CodeLists::Select(*m_ui->m_pcomboBox_PreRecord, m_record.preRecord);
    CodeLists::Select(*m_ui->m_pcomboBox_PostRecord, m_record.postRecord);
    CodeLists::Select(*m_ui->m_pcomboBox_Redundant, m_record.redundant);
    CodeLists::Select(*m_ui->m_pcomboBox_AudioRecord, m_record.withAudio);
    CodeLists::Select(*m_ui->m_pcomboBox_EnableCabac, m_cabac.enabled);
    m_ui->m_plineEdit_Duration->setText(QString::number(std::min(m_record.keepDays, MaxKeepDays)));
}

void CAdvancedRecordCfg::SlotSettings()
{
    QLineEdit& duration = *m_ui->m_plineEdit_Duration;
    const unsigned days = duration.text().trimmed().toUInt();
    if (days > MaxKeepDays) // the validator lets any two digits pass
        return SentrelGUIToolkit::CToolTip::ShowFieldError(duration, duration.toolTip());
    if (duration.isModified()) // the device may keep its recordings longer than is shown
        m_record.keepDays = days;
    CodeLists::Take(*m_ui->m_pcomboBox_PreRecord, m_record.preRecord);
    CodeLists::Take(*m_ui->m_pcomboBox_PostRecord, m_record.postRecord);
    CodeLists::Take(*m_ui->m_pcomboBox_Redundant, m_record.redundant);
    CodeLists::Take(*m_ui->m_pcomboBox_AudioRecord, m_record.withAudio);
    CodeLists::Take(*m_ui->m_pcomboBox_EnableCabac, m_cabac.enabled);
    accept();
}
