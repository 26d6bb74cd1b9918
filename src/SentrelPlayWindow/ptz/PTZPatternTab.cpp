#include "SentrelPlayWindow/ptz/PTZPatternTab.h"

#include "platform/modexa/Client.h"
#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"
#include "ui_PTZPatternTab.h"

CPTZPatternTab::CPTZPatternTab(CPTZCommandHelper& commands, QWidget& panel)
    : CPTZTab(commands, panel)
    , m_ui(std::make_unique<Ui::CPTZPatternTab>())
{
    m_ui->setupUi(this);
    m_ui->combPatternID->addItem("1", 0); // cameras that don't number their patterns take 0 for their only one
    UpdatePatternButtons();

    connect(m_ui->m_pBtnPatternRun, &QToolButton::clicked, this, &CPTZPatternTab::OnClickBtnPatternRun);
    connect(m_ui->m_pBtnPatternStop, &QToolButton::clicked, this, &CPTZPatternTab::OnStopRunPattern);
    connect(m_ui->m_pBtnPatternStart, &QToolButton::clicked, this, &CPTZPatternTab::OnClickBtnPatternStart);
    connect(m_ui->m_pBtnPatternEnd, &QToolButton::clicked, this, &CPTZPatternTab::OnClickBtnPatternEnd);
    connect(m_ui->btnClearCurrentPattern, &QToolButton::clicked, this,
        [this] { SendForSelected(TALV_PTZ_DELETE_PATTERN); });
    connect(m_ui->btnClearAllPattern, &QToolButton::clicked, this, [this] {
        m_commands.Send([](CPTZErrand& errand) { return errand.TrackEx(TALV_PTZ_DELETE_ALL_PATTERNS, 1); });
    });
}

CPTZPatternTab::~CPTZPatternTab() = default;

void CPTZPatternTab::UpdatePatternCapability(const CapabilitySet::Pattern& ability)
{
    if (ability.patternID.valid) {
        m_ui->combPatternID->clear();
        for (const int pattern : NumbersOf(ability.patternID))
            m_ui->combPatternID->addItem(QString::number(pattern), pattern);
    }
    const std::vector<std::string>& operations = ability.operateType.options;
    m_ui->btnClearCurrentPattern->setVisible(std::ranges::count(operations, "delete") > 0);
    m_ui->btnClearAllPattern->setVisible(std::ranges::count(operations, "deleteAll") > 0);
}

void CPTZPatternTab::UpdatePatternButtons()
{
    const bool records = m_commands.GetState().IsPatternRecording();
    const bool runs = !records && m_commands.GetState().IsPatternRunning();
    m_ui->m_pBtnPatternRun->setEnabled(!records && !runs);
    m_ui->m_pBtnPatternStop->setEnabled(runs);
    m_ui->m_pBtnPatternStart->setEnabled(!records && !runs);
    m_ui->m_pBtnPatternEnd->setEnabled(records);
    m_ui->combPatternID->setEnabled(!records);
    m_ui->btnClearCurrentPattern->setEnabled(!records);
    m_ui->btnClearAllPattern->setEnabled(!records);
}

bool CPTZPatternTab::SendForSelected(unsigned command, CPTZCommandHelper::Taken taken)
{
    const int pattern = m_ui->combPatternID->currentData().toInt();
    return m_commands.Send([=](CPTZErrand& errand) { return errand.TrackEx(command, pattern); }, std::move(taken));
}

// Recording

void CPTZPatternTab::OnClickBtnPatternStart()
{
    SendForSelected(TALV_PTZ_RECORD_PATTERN, [](const CPTZHeadState& state) {
        state.SetPatternRecording(true);
        state.ResetRunningStates();
    });
}

void CPTZPatternTab::OnClickBtnPatternEnd()
{
    SendForSelected(
        TALV_PTZ_END_PATTERN_RECORDING, [](const CPTZHeadState& state) { state.SetPatternRecording(false); });
}

// Running

static void RememberRun(const CPTZHeadState& state)
{
    state.SetPatternRunning(true);
}

bool CPTZPatternTab::RunPattern()
{
    return MayRun()
        && m_commands.Send([](CPTZErrand& errand) { return errand.Track(TALV_PTZ_RUN_PATTERN); }, RememberRun);
}

bool CPTZPatternTab::RunSelectedPattern()
{
    return SendForSelected(TALV_PTZ_RUN_PATTERN, RememberRun);
}

void CPTZPatternTab::OnClickBtnPatternRun()
{
    if (MayRun())
        RunSelectedPattern();
}

bool CPTZPatternTab::MayRun()
{
    if (!m_commands.GetState().IsPatternRecording())
        return true;
    Modexa::Notices().ShowMessageInfo(tr("Information"), tr("Please stop recording pattern!"), &m_panel);
    return false;
}

void CPTZPatternTab::OnStopRunPattern()
{
    m_commands.Send([](CPTZErrand& errand) { return errand.Track(TALV_PTZ_STOP_PATTERN); },
        [](const CPTZHeadState& state) { state.SetPatternRunning(false); });
}
