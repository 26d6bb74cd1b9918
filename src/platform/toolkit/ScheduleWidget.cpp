/*
 * Edits eleven schedule templates and one custom schedule, one at a time, in a single grid. A
 * change in the grid is copied into m_schedules and shown in the fields; a change in the fields
 * goes to the grid and comes back by its signal. Saved copies stand beside the working lists, and
 * the difference decides what Save signals. The receivers fetch the data during the signal and
 * must report a failure before it returns.
 */
#include "platform/toolkit/ScheduleWidget.h"

#include "platform/toolkit/Menu.h"
#include "platform/toolkit/Validators.h"
#include "ui_ScheduleWidget.h"

#include <QToolButton>

#include <bit>

namespace SentrelGUIToolkit {

namespace {

constexpr int RecordKind = 0;
constexpr int SnapshotKind = 5;
constexpr int CustomEntry = ScheduleWidget::TemplateCount;
constexpr int NameLength = 64;

// The result holds the days 0 to days - 1: one that the input lacks gets a default plan, and one
// beyond them is dropped.
Schedule Tidy(const Schedule& schedule, int days)
{
    Schedule tidy;
    for (int day = 0; day < days; ++day)
        tidy[day] = CDayPlan(schedule.value(day)).ToScheduleDay();
    return tidy;
}

QIcon GetSwatch(int type)
{
    QPixmap swatch(10, 10);
    swatch.fill(CScheduleGrid::GetTypeColour(type));
    return swatch;
}

} // namespace

int ScheduleWidget::GetSegmentType(int kind)
{
    static const QList<int> types{1, 4, 5, 6, 7, 1, 17, 18, 19, 20, 21, 22};
    return types.value(kind, ScheduleData::Continuous);
}

QString ScheduleWidget::GetTempTextByIndex(int index)
{
    if (index == CustomEntry)
        return tr("Custom");
    const QStringList shipped{tr("All-day Template"), tr("Weekday Template"), tr("Weekend Template")};
    return shipped.value(index, tr("Template %1").arg(index + 1));
}

ScheduleWidget::ScheduleWidget(Options options, bool holiday, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::ScheduleWidgetClass>())
    , m_days(holiday ? DaysOfWeek + 1 : DaysOfWeek)
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    AddButton(m_ui->m_pBtnSave);
    m_ui->m_pEditName->setValidator(new CRegExpValidator(NameLength, this));
    // GetOptions(5) is 2 | 512 = 514; the shift drops the 2 and leaves 32, whose five trailing
    // zeros give the kind again.
    FillTypes(std::countr_zero(unsigned(options) >> 4));
    BuildCopyMenu();
    AddScheduleTemplate({});
    SetTemplateName({});

    CScheduleGrid* grid = m_ui->m_pGrid;
    connect(grid, &CScheduleGrid::SignalChanged, this, &ScheduleWidget::OnGridChanged);
    connect(m_ui->m_pListTemplates, &QListWidget::currentRowChanged, this, &ScheduleWidget::ShowEntry);
    connect(m_ui->m_pEditName, &QLineEdit::textEdited, this, &ScheduleWidget::OnNameEdited);
    connect(m_ui->m_pStart, &QSpinBox::valueChanged, this, &ScheduleWidget::OnFieldsChanged);
    connect(m_ui->m_pEnd, &QSpinBox::valueChanged, this, &ScheduleWidget::OnFieldsChanged);
    connect(m_ui->m_pType, &QComboBox::currentIndexChanged, this, &ScheduleWidget::OnFieldsChanged);
    connect(m_ui->m_pBtnAdd, &QPushButton::clicked, grid, &CScheduleGrid::AddSegment);
    connect(m_ui->m_pBtnDelete, &QPushButton::clicked, grid, &CScheduleGrid::RemoveSegment);
    connect(m_ui->m_pBtnClear, &QPushButton::clicked, grid, &CScheduleGrid::ClearAll);
    connect(m_ui->m_pBtnSave, &QPushButton::clicked, this, &ScheduleWidget::Save);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, [this] {
        if (Save())
            accept();
    });
    SetCurrentTemplate(0);
}

ScheduleWidget::~ScheduleWidget() = default;

// Only recordings and snapshots leave a choice.
void ScheduleWidget::FillTypes(int kind)
{
    const auto add = [this](const QString& name, int type) { m_ui->m_pType->addItem(GetSwatch(type), name, type); };
    if (kind == RecordKind || kind == SnapshotKind) {
        add(tr("Continuous"), ScheduleData::Continuous);
        add(tr("Event"), ScheduleData::Event);
    }
    if (kind == RecordKind)
        add(tr("Command"), ScheduleData::Command);
    // For other kinds the list is empty, its current data is invalid, and OnFieldsChanged leaves a
    // segment the type it has.
    m_ui->m_pType->setVisible(m_ui->m_pType->count() > 0);
    m_ui->m_pGrid->SetNewType(GetSegmentType(kind));
}

void ScheduleWidget::BuildCopyMenu()
{
    auto* menu = new CMenu(this);
    const auto add = [&](const QString& text, int first, int last) {
        connect(menu->addAction(text), &QAction::triggered, this,
            [this, first, last] { m_ui->m_pGrid->CopyDayTo(first, last); });
    };
    add(tr("All Days"), 0, m_days - 1);
    add(tr("Monday to Friday"), 0, 4);
    add(tr("Saturday and Sunday"), 5, 6);
    if (m_days > Holiday)
        add(tr("Holiday"), Holiday, Holiday);
    m_ui->m_pBtnCopy->setMenu(menu);
}

void ScheduleWidget::SetMaxItemNum(int segments)
{
    m_ui->m_pGrid->SetMaxSegments(segments >= 1 && segments <= MaxSegmentsPerDay ? segments : MaxSegmentsPerDay);
}

// Entries that the argument lacks start from a default schedule, and surplus ones are ignored. The
// saved copy is taken after the tidying, so that the tidying itself doesn't count as a change.
void ScheduleWidget::AddScheduleTemplate(const QList<Schedule>& templates)
{
    m_schedules.clear();
    for (int entry = 0; entry <= CustomEntry; ++entry)
        m_schedules << Tidy(templates.value(entry), m_days);
    m_savedSchedules = m_schedules;
    ShowEntry(m_entry);
}

void ScheduleWidget::SetTemplateName(const QStringList& names)
{
    m_names.clear();
    for (int entry = 0; entry <= CustomEntry; ++entry)
        m_names << (names.value(entry).isEmpty() ? GetTempTextByIndex(entry) : names[entry]);
    m_savedNames = m_names;
    // Refilling the list could move its current row, and ShowEntry would then overwrite m_entry
    // before the row is set from it.
    const QSignalBlocker quiet(m_ui->m_pListTemplates);
    m_ui->m_pListTemplates->clear();
    m_ui->m_pListTemplates->addItems(m_names.first(TemplateCount));
    m_ui->m_pListTemplates->setCurrentRow(m_entry);
    ShowEntry(m_entry);
}

void ScheduleWidget::SetCurrentTemplate(int index)
{
    // Called directly because the list sends no signal when its row stays the same, for example
    // when the custom schedule was shown over row 0.
    ShowEntry(index >= 0 && index < TemplateCount ? index : 0);
    m_ui->m_pListTemplates->setCurrentRow(m_entry);
}

void ScheduleWidget::SetRecordParameters(int, const Schedule& custom)
{
    m_savedSchedules[CustomEntry] = m_schedules[CustomEntry] = Tidy(custom, m_days);
    ShowEntry(CustomEntry);
}

int ScheduleWidget::GetCurrentTemplate() const
{
    return m_entry == CustomEntry ? CustomTemplate : m_entry;
}

Schedule ScheduleWidget::GetRecordParameters() const
{
    return m_schedules[m_entry];
}

void ScheduleWidget::GetModifiedTempData(QList<Schedule>& templates, QList<bool>& modified) const
{
    templates = m_schedules;
    modified.clear();
    // While Save signals the schedules, the saved copies are still the old ones, so the flags tell
    // the receiver which schedules have changed.
    for (int entry = 0; entry <= CustomEntry; ++entry)
        modified << (m_schedules[entry] != m_savedSchedules[entry]);
}

void ScheduleWidget::GetModifiedTempName(QStringList& names) const
{
    names = m_names;
}

void ScheduleWidget::ShowEntry(int entry)
{
    if (entry < 0)
        return;
    // Must be set before the grid gets its schedule: OnGridChanged writes what the grid holds into
    // m_schedules[m_entry], which could otherwise still be the former entry.
    m_entry = entry;
    const bool isTemplate = entry != CustomEntry;
    SetTitle(isTemplate ? tr("Templates Edit") : tr("Custom Schedule"));
    for (QWidget* part : QList<QWidget*>{m_ui->m_pListTemplates, m_ui->m_pNameRow, m_ui->m_pBtnSave})
        part->setVisible(isTemplate);
    m_ui->m_pEditName->setText(m_names.value(entry));
    m_ui->m_pGrid->SetSchedule(m_schedules[entry], m_days);
}

void ScheduleWidget::OnGridChanged()
{
    CScheduleGrid& grid = *m_ui->m_pGrid;
    m_schedules[m_entry] = grid.GetSchedule();
    const int selected = grid.GetSelected();
    const bool hasSegment = selected >= 0;
    const CDayPlan::Segment segment = hasSegment ? grid.GetDay()[selected] : CDayPlan::Segment{0, CDayPlan::Minutes};
    const CDayPlan::Segment room = hasSegment ? grid.GetDay().GetRoom(selected) : segment;

    // Without this, a new range or value could call OnFieldsChanged while the fields are half
    // filled, and change the segment.
    const QSignalBlocker quiet[]{
        QSignalBlocker(m_ui->m_pStart), QSignalBlocker(m_ui->m_pEnd), QSignalBlocker(m_ui->m_pType)};
    // With room from 480 to 720 and a segment from 540 to 600, the start may go from 480 to 719
    // and the end from 541 to 720. The start may pass the end here, since OnFieldsChanged moves
    // the end along.
    m_ui->m_pStart->setRange(room.start, room.end - 1);
    m_ui->m_pStart->setValue(segment.start);
    m_ui->m_pEnd->setRange(segment.start + 1, room.end);
    m_ui->m_pEnd->setValue(segment.end);
    // A type that the list doesn't offer gives index -1. New segments then keep the former type,
    // and the first one is chosen when nothing is selected any more.
    if (hasSegment)
        m_ui->m_pType->setCurrentIndex(m_ui->m_pType->findData(segment.type));
    else if (m_ui->m_pType->currentIndex() < 0)
        m_ui->m_pType->setCurrentIndex(0);
    if (m_ui->m_pType->currentIndex() >= 0)
        grid.SetNewType(m_ui->m_pType->currentData().toInt());

    for (QWidget* field : QList<QWidget*>{m_ui->m_pStart, m_ui->m_pEnd, m_ui->m_pBtnDelete})
        field->setEnabled(hasSegment);
    m_ui->m_pBtnAdd->setEnabled(grid.CanAdd());
    UpdateSaveButton();
}

// A start that is typed behind the end takes the end along, so that the two can be given from left to right.
void ScheduleWidget::OnFieldsChanged()
{
    CScheduleGrid& grid = *m_ui->m_pGrid;
    // Without a selected segment only the type can change, and OnGridChanged hands it to the grid
    // for new segments.
    if (grid.GetSelected() < 0)
        return OnGridChanged();
    const int start = m_ui->m_pStart->value();
    const QVariant type = m_ui->m_pType->currentData();
    // Start 650 with end 600 asks for an end of max(651, 600) = 651, a segment of one minute.
    grid.ChangeSegment({start, std::max(start + 1, m_ui->m_pEnd->value()),
        type.isValid() ? type.toInt() : grid.GetDay()[grid.GetSelected()].type});
}

void ScheduleWidget::OnNameEdited(const QString& text)
{
    m_names[m_entry] = text.trimmed().isEmpty() ? m_savedNames[m_entry] : text.trimmed();
    m_ui->m_pListTemplates->item(m_entry)->setText(m_names[m_entry]);
    UpdateSaveButton();
}

bool ScheduleWidget::AreTemplatesModified() const
{
    // The custom schedule is left out: its changes neither enable the save button nor emit a
    // signal, and GetRecordParameters returns them while it is shown.
    return m_schedules.first(TemplateCount) != m_savedSchedules.first(TemplateCount);
}

void ScheduleWidget::UpdateSaveButton()
{
    m_ui->m_pBtnSave->setEnabled(AreTemplatesModified() || m_names != m_savedNames);
}

bool ScheduleWidget::Save()
{
    // Takes over a number that is still being typed; its valueChanged reaches the grid, and so
    // m_schedules, before the comparison.
    m_ui->m_pStart->interpretText();
    m_ui->m_pEnd->interpretText();
    m_saveFailed = false;
    if (AreTemplatesModified())
        emit SignalSaveTemplateModified();
    if (m_saveFailed)
        return false;
    // Renewed before the names are signalled: when only the names fail, the next Save doesn't send
    // the same schedules again.
    m_savedSchedules = m_schedules;
    if (m_names != m_savedNames)
        emit SignalSaveTempNameModified();
    if (!m_saveFailed)
        m_savedNames = m_names;
    UpdateSaveButton();
    return !m_saveFailed;
}

} // namespace SentrelGUIToolkit
