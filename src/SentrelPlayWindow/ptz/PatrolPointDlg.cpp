#include "SentrelPlayWindow/ptz/PatrolPointDlg.h"

#include "platform/modexa/Client.h"
#include "ui_PatrolPointDlg.h"

#include <QToolButton>

static void Limit(QSpinBox& field, const CapabilitySet::MinMaxElement& range)
{
    if (!range.valid)
        return;
    field.setRange(int(range.min), int(range.max));
    field.setToolTip(QString("%1-%2").arg(range.min).arg(range.max));
}

CPatrolPointDlg::CPatrolPointDlg(QWidget* parent, const CapabilitySet::Patrol& ability)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CPTZAddPatrolPath>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    Limit(*m_ui->m_pEditTime, ability.dwellTime);
    Limit(*m_ui->m_pEditSpeed, ability.speed);
    m_ui->m_pEditTime->setFocus();
    resize(300, 225);
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CPatrolPointDlg::OnClickedOKBtn);
}

CPatrolPointDlg::~CPatrolPointDlg() = default;

void CPatrolPointDlg::OfferPreset(int preset, const QString& name)
{
    m_ui->m_pComboPreset->addItem(name, preset);
}

void CPatrolPointDlg::SetPoint(const PatrolPoint& point)
{
    m_ui->m_pComboPreset->setCurrentIndex(m_ui->m_pComboPreset->findData(point.preset));
    m_ui->m_pEditTime->setValue(point.dwell);
    m_ui->m_pEditSpeed->setValue(point.speed);
}

PatrolPoint CPatrolPointDlg::GetPoint() const
{
    return {m_ui->m_pComboPreset->currentData().toInt(), m_ui->m_pEditTime->value(), m_ui->m_pEditSpeed->value()};
}

void CPatrolPointDlg::OnClickedOKBtn()
{
    if (m_ui->m_pEditTime->cleanText().isEmpty())
        Modexa::Notices().ShowFailure(QObject::tr("Time can't be empty."), this);
    else if (m_ui->m_pEditSpeed->cleanText().isEmpty())
        Modexa::Notices().ShowFailure(QObject::tr("Speed can't be empty."), this);
    else
        accept();
}
