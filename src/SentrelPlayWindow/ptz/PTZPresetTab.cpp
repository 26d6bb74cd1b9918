#include "SentrelPlayWindow/ptz/PTZPresetTab.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Modal.h"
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

int CountPresets(const CapabilitySet::Preset& ability)
{
    if (!ability.nameLen.valid || !ability.presetNum.valid)
        return UsualPresetCount;
    return int(std::min<unsigned>(ability.presetNum.max, TALV_MAX_PRESETS));
}

CPTZCommandHelper::Work PresetCommand(unsigned command, int preset)
{
    return [=](CPTZErrand& errand) { return errand.Preset(command, unsigned(preset)); };
}

CPTZCommandHelper::Work NameCommand(int preset, const QString& name)
{
    TALV_PRESET_NAME record{sizeof record, std::uint16_t(preset % TALV_MAX_PRESETS), 0, {}};
    // The decoder holds back a character that the end of the field has cut.
    const QString fitting = QStringDecoder(QStringDecoder::Utf8).decode(name.toUtf8().left(sizeof record.name));
    std::ranges::copy(fitting.toUtf8(), record.name);
    return [record](CPTZErrand& errand) { return errand.SetPresetName(&record, 1); };
}

} // namespace

CPTZPresetTab::CPTZPresetTab(CPTZCommandHelper& commands, QWidget& panel)
    : CPTZTab(commands, panel)
{
    Ui::CPTZPresetTab ui;
    ui.setupUi(this);
    m_presetTable = ui.m_pTreeViewPreset;
    m_presetTable->SetColumnCount(ColumnCount);
    m_presetTable->SetHeaderLabel(NumberColumn, tr("No."));
    m_presetTable->SetHeaderLabel(NameColumn, tr("Name"));
    m_presetTable->setColumnWidth(NumberColumn, NumberWidth);
    FillPresetTable({}, {});

    connect(ui.m_pBtnPresetRun, &QToolButton::clicked, this, [this] {
        if (const int preset = GetCurrentPreset())
            GotoPreset(preset);
    });
    connect(ui.m_pBtnPresetEdit, &QToolButton::clicked, this, &CPTZPresetTab::OnClickBtnPresetEdit);
    connect(ui.m_pBtnPresetRemove, &QToolButton::clicked, this, &CPTZPresetTab::OnClickBtnPresetRemove);
    connect(m_presetTable, &QTreeView::doubleClicked, this,
        [this](const QModelIndex& index) { GotoPreset(index.row() + 1); });
}

void CPTZPresetTab::FillPresetTable(const CapabilitySet::Preset& ability, const QStringList& deviceNames)
{
    m_ability = ability;
    m_deviceNames = deviceNames;
    m_presetTable->Clear();
    for (int row = 0; row < CountPresets(ability); ++row) {
        const int preset = row + 1;
        const QString name = KeepsNames() ? m_deviceNames.value(row) : m_commands.GetState().GetLocalPresetName(preset);
        m_presetTable->AddBottomLevelItem();
        m_presetTable->SetText(row, NumberColumn, QString::asprintf("%02d", preset));
        m_presetTable->SetText(row, NameColumn, OrDefault(name, preset));
    }
    m_presetTable->setCurrentIndex(m_presetTable->GetIndex(0, NumberColumn));
}

QStringList CPTZPresetTab::ReadDeviceNames(CPTZErrand& errand, const CapabilitySet::Preset& ability)
{
    const int count = CountPresets(ability);
    std::vector<TALV_PRESET_NAME> records(count);
    QStringList names;
    if (ability.nameLen.valid && errand.GetPresetName(records.data(), count)) {
        for (const TALV_PRESET_NAME& record : records)
            names << QString::fromUtf8(record.name, qsizetype(qstrnlen(record.name, sizeof record.name)));
    }
    return names;
}

void CPTZPresetTab::ShowLocalName(int preset)
{
    m_presetTable->SetText(preset - 1, NameColumn, OrDefault(m_commands.GetState().GetLocalPresetName(preset), preset));
}

QString CPTZPresetTab::OrDefault(const QString& name, int preset)
{
    return name.isEmpty() ? tr("Preset ") + QString::number(preset) : name;
}

QString CPTZPresetTab::GetName(int preset) const
{
    return OrDefault(m_presetTable->GetIndex(preset - 1, NameColumn).data().toString(), preset);
}

QList<int> CPTZPresetTab::GetPatrolPresets() const
{
    const auto& special = m_ability.specialNo;
    QList<int> presets;
    for (int preset = 1; preset <= m_presetTable->TopLevelItemCount(); ++preset) {
        if (special.supported ? std::ranges::count(special.options, preset) == 0 : !IsUsuallySpecial(preset))
            presets << preset;
    }
    return presets;
}

int CPTZPresetTab::GetCurrentPreset() const
{
    return m_commands.HasCamera() ? m_presetTable->currentIndex().row() + 1 : 0;
}

bool CPTZPresetTab::GotoPreset(int preset)
{
    return m_commands.Send(PresetCommand(TALV_PTZ_GOTO_PRESET, preset), &CPTZHeadState::ResetRunningStates);
}

void CPTZPresetTab::OnClickBtnPresetEdit()
{
    const int preset = GetCurrentPreset();
    if (preset == 0)
        return;
    const QString name = m_commands.GetState().GetLocalPresetName(preset);
    auto* dialog = new CInputPresetInfoDlg(&m_panel);
    MoveBesidePanel(*dialog);
    dialog->SetTitle(name.isEmpty() ? tr("Add Preset") : tr("Modify Preset"));
    if (KeepsNames()) {
        const std::size_t room = sizeof(TALV_PRESET_NAME::name), most = m_ability.nameLen.max;
        dialog->SetNameMaxLength(int(most == 0 ? room : std::min(most, room)), "UTF-8");
    }
    dialog->SetName(name.isEmpty() ? m_deviceNames.value(preset - 1) : name);
    connect(dialog, &CInputPresetInfoDlg::ClickedOKSig, this,
        [=, this](const QString& typed, const QPoint& field) { OnSavePresetData(*dialog, preset, typed, field); });
    RunAndDelete(dialog);
}

// The dialog stays until the camera has taken the preset. Closing it before that takes nothing back.
void CPTZPresetTab::OnSavePresetData(CInputPresetInfoDlg& dialog, int preset, const QString& name, const QPoint& field)
{
    for (int other = 1; other <= m_presetTable->TopLevelItemCount(); ++other) {
        if (other != preset && GetName(other) == name)
            return CToolTip::ShowText(field, tr("This preset name already exist."));
    }
    const auto taken = [=, open = QPointer(&dialog), panel = QPointer(&m_panel)](const CPTZHeadState& state) {
        KeepName(state, preset, name, panel);
        if (open)
            open->accept();
    };
    const auto refused = [open = QPointer(&dialog)] {
        if (open)
            open->SetBusy(false);
    };
    dialog.SetBusy(m_commands.Send(
        KeepsNames() ? NameCommand(preset, name) : PresetCommand(TALV_PTZ_SET_PRESET, preset), taken, refused));
}

void CPTZPresetTab::KeepName(const CPTZHeadState& state, int preset, const QString& name, QWidget* panel)
{
    if (!state.SetLocalPresetName(name, preset))
        Modexa::ShowLastFailure(name, tr("The name of the preset could not be saved."), panel);
    state.ResetRunningStates();
}

void CPTZPresetTab::OnClickBtnPresetRemove()
{
    const int preset = GetCurrentPreset();
    const sentrel::ICamera* camera = m_commands.GetCamera();
    if (preset == 0
        || CWarningDlg::CheckMessageInfo(tr("Information"), tr("Are you sure want to delete?"), &m_panel) == 0
        || m_commands.GetCamera() != camera) // the panel has changed to another camera during the question
        return;
    const QPointer panel(&m_panel);
    const auto taken = [preset, panel](const CPTZHeadState& state) {
        KeepName(state, preset, OrDefault({}, preset), panel);
        Modexa::Notices().ShowSuccess(tr("Delete preset success."), panel);
    };
    m_commands.Send(PresetCommand(TALV_PTZ_CLEAR_PRESET, preset), taken, [name = GetName(preset), panel] {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(tr("Delete preset failed: ") + name, panel);
    });
}
