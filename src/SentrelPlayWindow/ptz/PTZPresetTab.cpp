#include "SentrelPlayWindow/ptz/PTZPresetTab.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/WarningDlg.h"
#include "SentrelPlayWindow/ptz/InputPresetInfoDlg.h"
#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"
#include "ui_PTZPresetTab.h"

#include <QStringConverter>

using namespace SentrelGUIToolkit;

namespace {

enum Column { NumberColumn, NameColumn, ColumnCount };
constexpr int NumberWidth = 40;
constexpr int UsualPresetCount = 255;

// Of cameras that don't name theirs.
bool IsUsuallySpecial(int preset)
{
    return (preset >= 33 && preset <= 44) || (preset >= 92 && preset <= 105);
}

} // namespace

CPTZPresetTab::CPTZPresetTab(CPTZCommandHelper& commands, QWidget& panel)
    : CPTZTab(commands, panel)
{
    Ui::CPTZPresetTab ui;
    ui.setupUi(this);
    m_pTreeViewPreset = ui.m_pTreeViewPreset;
    m_pTreeViewPreset->SetColumnCount(ColumnCount);
    m_pTreeViewPreset->SetHeaderLabel(NumberColumn, tr("No."));
    m_pTreeViewPreset->SetHeaderLabel(NameColumn, tr("Name"));
    m_pTreeViewPreset->setColumnWidth(NumberColumn, NumberWidth);
    FillPresetTable({});

    connect(ui.m_pBtnPresetRun, &QToolButton::clicked, this, [this] {
        if (const int preset = GetCurrentPreset())
            GotoPreset(preset);
    });
    connect(ui.m_pBtnPresetEdit, &QToolButton::clicked, this, &CPTZPresetTab::OnClickBtnPresetEdit);
    connect(ui.m_pBtnPresetRemove, &QToolButton::clicked, this, &CPTZPresetTab::OnClickBtnPresetRemove);
    connect(m_pTreeViewPreset, &QTreeView::doubleClicked, this,
        [this](const QModelIndex& index) { GotoPreset(index.row() + 1); });
}

void CPTZPresetTab::FillPresetTable(const CapabilitySet::Preset& ability)
{
    m_ability = ability;
    const int count = KeepsNames() && ability.presetNum.valid
        ? int(std::min<unsigned>(ability.presetNum.max, TALV_MAX_PRESETS))
        : UsualPresetCount;
    ReadDeviceNames(count);

    m_pTreeViewPreset->Clear();
    for (int row = 0; row < count; ++row) {
        const int preset = row + 1;
        const QString name = KeepsNames() ? m_deviceNames[row] : m_commands.GetLocalPresetName(preset);
        m_pTreeViewPreset->AddBottomLevelItem();
        m_pTreeViewPreset->SetText(row, NumberColumn, QString::asprintf("%02d", preset));
        m_pTreeViewPreset->SetText(row, NameColumn, OrDefault(name, preset));
    }
    m_pTreeViewPreset->setCurrentIndex(m_pTreeViewPreset->GetIndex(0, NumberColumn));
}

void CPTZPresetTab::ReadDeviceNames(int count)
{
    m_deviceNames = QStringList(count);
    std::vector<TALV_PRESET_NAME> records(count);
    if (!KeepsNames() || !m_commands.GetPresetName(records.data(), count))
        return;
    std::ranges::transform(records, m_deviceNames.begin(), [](const TALV_PRESET_NAME& record) {
        return QString::fromUtf8(record.name, qsizetype(qstrnlen(record.name, sizeof record.name)));
    });
}

void CPTZPresetTab::ShowLocalName(int preset)
{
    m_pTreeViewPreset->SetText(preset - 1, NameColumn, OrDefault(m_commands.GetLocalPresetName(preset), preset));
}

QString CPTZPresetTab::OrDefault(const QString& name, int preset)
{
    return name.isEmpty() ? tr("Preset ") + QString::number(preset) : name;
}

QString CPTZPresetTab::GetName(int preset) const
{
    return OrDefault(m_pTreeViewPreset->GetIndex(preset - 1, NameColumn).data().toString(), preset);
}

QList<int> CPTZPresetTab::GetPatrolPresets() const
{
    const auto& special = m_ability.specialNo;
    QList<int> presets;
    for (int preset = 1; preset <= m_pTreeViewPreset->TopLevelItemCount(); ++preset) {
        if (special.supported ? std::ranges::count(special.options, preset) == 0 : !IsUsuallySpecial(preset))
            presets << preset;
    }
    return presets;
}

int CPTZPresetTab::GetCurrentPreset() const
{
    return m_commands.HasCamera() ? m_pTreeViewPreset->currentIndex().row() + 1 : 0;
}

bool CPTZPresetTab::GotoPreset(int preset)
{
    if (!m_commands.Preset(TALV_PTZ_GOTO_PRESET, unsigned(preset)))
        return false;
    emit SignalRunsEnded();
    return true;
}

void CPTZPresetTab::OnClickBtnPresetEdit()
{
    const int preset = GetCurrentPreset();
    if (preset == 0)
        return;
    const QString name = m_commands.GetLocalPresetName(preset);
    CInputPresetInfoDlg dialog(&m_panel);
    MoveBesidePanel(dialog);
    dialog.SetTitle(name.isEmpty() ? tr("Add Preset") : tr("Modify Preset"));
    if (KeepsNames() && m_ability.nameLen.max != 0)
        dialog.SetNameMaxLength(int(std::min<std::size_t>(m_ability.nameLen.max, sizeof(TALV_PRESET_NAME::name))));
    dialog.SetName(name.isEmpty() ? m_deviceNames[preset - 1] : name);
    connect(&dialog, &CInputPresetInfoDlg::ClickedOKSig, this,
        [this, preset](const QString& typed, const QPoint& field) { OnSavePresetData(preset, typed, field); });
    connect(this, &CPTZPresetTab::ClosePresetDlg, &dialog, &QDialog::accept);
    dialog.exec();
}

void CPTZPresetTab::OnSavePresetData(int preset, const QString& name, const QPoint& field)
{
    for (int other = 1; other <= m_pTreeViewPreset->TopLevelItemCount(); ++other) {
        if (other != preset && GetName(other) == name)
            return CToolTip::ShowText(field, tr("This preset name already exist."));
    }
    if (!(KeepsNames() ? SendName(preset, name) : m_commands.Preset(TALV_PTZ_SET_PRESET, unsigned(preset))))
        return;
    KeepName(preset, name);
    emit ClosePresetDlg();
}

bool CPTZPresetTab::SendName(int preset, const QString& name)
{
    TALV_PRESET_NAME record{sizeof record, std::uint16_t(preset % TALV_MAX_PRESETS), 0, {}};
    // The decoder holds back a character that the end of the field has cut.
    const QString fitting = QStringDecoder(QStringDecoder::Utf8).decode(name.toUtf8().left(sizeof record.name));
    std::ranges::copy(fitting.toUtf8(), record.name);
    return m_commands.SetPresetName(&record, 1);
}

void CPTZPresetTab::KeepName(int preset, const QString& name)
{
    if (!m_commands.SetLocalPresetName(name, preset))
        Modexa::ShowLastFailure(name, tr("The name of the preset could not be saved."), &m_panel);
    emit SignalRunsEnded();
    emit SignalNameChanged(preset);
}

void CPTZPresetTab::OnClickBtnPresetRemove()
{
    const int preset = GetCurrentPreset();
    if (preset == 0
        || CWarningDlg::CheckMessageInfo(tr("Information"), tr("Are you sure want to delete?"), &m_panel) == 0)
        return;
    if (!m_commands.Preset(TALV_PTZ_CLEAR_PRESET, unsigned(preset)))
        return Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            tr("Delete preset failed: ") + GetName(preset), &m_panel);
    KeepName(preset, OrDefault({}, preset));
    Modexa::Notices().ShowSuccess(tr("Delete preset success."), &m_panel);
}
