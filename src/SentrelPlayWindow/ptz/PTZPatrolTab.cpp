#include "SentrelPlayWindow/ptz/PTZPatrolTab.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Modal.h"
#include "SentrelPlayWindow/ptz/PatrolPointDlg.h"
#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"
#include "SentrelPlayWindow/ptz/PTZPresetTab.h"
#include "ui_PTZPatrolTab.h"

using SentrelGUIToolkit::CTableWidget;

namespace {

enum Column { ButtonColumn, NumberColumn, NameColumn, DwellColumn, SpeedColumn, ColumnCount };
constexpr int ColumnWidths[ColumnCount] = {20, 32, 70, 38, 32}; // the name takes what is left
constexpr CapabilitySet::MinMaxElement UsualRoutes{.valid = true, .min = 1, .max = 16};
constexpr CapabilitySet::MinMaxElement FishEyeRoutes{.valid = true, .min = 1, .max = 32};

int AddRow(CTableWidget& table, const QIcon& button)
{
    const int row = table.AddBottomLevelItem().row();
    table.SetUserDefineData(row, ButtonColumn, ItemRole::FirstButtonPixmap, button);
    return row;
}

} // namespace

CPTZPatrolTab::CPTZPatrolTab(CPTZCommandHelper& commands, QWidget& panel, const CPTZPresetTab& presets, bool fishEye)
    : CPTZTab(commands, panel)
    , m_presets(presets)
    , m_isFishEye(fishEye)
{
    Ui::CPTZPatrolTab ui;
    ui.setupUi(this);
    m_patrolBox = ui.m_pComboPatrol;
    m_patrolTable = ui.m_pTreeViewPatrol;
    m_patrolTable->SetColumnCount(ColumnCount);
    m_patrolTable->setTextElideMode(Qt::ElideMiddle); // names often differ only in their number
    QHeaderView* header = m_patrolTable->header();
    header->setStretchLastSection(false);
    header->setMinimumSectionSize(ColumnWidths[ButtonColumn]);
    for (int column = 0; column < ColumnCount; ++column)
        header->resizeSection(column, ColumnWidths[column]);
    header->setSectionResizeMode(NameColumn, QHeaderView::Stretch);
    OfferRoutes(fishEye ? FishEyeRoutes : UsualRoutes);
    ShowRoute();

    connect(m_patrolBox, &QComboBox::currentIndexChanged, this, [this] { RefreshPatrolTable(); });
    connect(ui.m_pBtnPatrolRun, &QToolButton::clicked, this, [this] { RunRoute(GetRoute()); });
    connect(ui.m_pBtnPatrolStop, &QToolButton::clicked, this, &CPTZPatrolTab::OnClickBtnPatrolStop);
    connect(ui.m_pBtnPatrolEdit, &QToolButton::clicked, this,
        [this] { ModifyPatrolPoint(m_patrolTable->currentIndex().row()); });
    connect(m_patrolTable, &CTableWidget::SignalClicked, this, &CPTZPatrolTab::OnPatrolTableClicked);
    connect(m_patrolTable, &CTableWidget::doubleClicked, this,
        [this](const QModelIndex& index) { ModifyPatrolPoint(index.row()); });
}

// The routes

void CPTZPatrolTab::FillPatrolRoutes(const CapabilitySet::Patrol& ability)
{
    m_ability = ability;
    if (m_commands.HasCamera())
        OfferRoutes(ability.patrolNum.valid ? ability.patrolNum : UsualRoutes);
    m_route.reset();
    ShowRoute();
}

void CPTZPatrolTab::OfferRoutes(const CapabilitySet::MinMaxElement& routes)
{
    const QSignalBlocker quiet(m_patrolBox);
    m_patrolBox->clear();
    for (const int route : NumbersOf(routes))
        m_patrolBox->addItem(tr("Track") + ' ' + QString::number(route), route);
}

// Commands count the routes from 1, whatever the camera calls its first.
int CPTZPatrolTab::GetRoute() const
{
    return m_patrolBox->currentIndex() + 1;
}

bool CPTZPatrolTab::RunRoute(int route)
{
    m_commands.GetState().ResetRunningStates();
    return m_commands.Send([route](CPTZErrand& errand) { return errand.Cruise(TALV_PTZ_RUN_ROUTE, route, 0, 0); });
}

void CPTZPatrolTab::OnClickBtnPatrolStop()
{
    m_commands.Send(
        [route = GetRoute()](CPTZErrand& errand) { return errand.Cruise(TALV_PTZ_STOP_ROUTE, route, 0, 0); },
        &CPTZHeadState::ResetRunningStates);
}

// The table

void CPTZPatrolTab::RefreshPatrolTable(int currentRow)
{
    if (!m_commands.HasCamera())
        return;
    m_route.reset();
    m_patrolTable->Clear();
    const auto read = [route = GetRoute(), fishEye = m_isFishEye](
                          CPTZErrand& errand) { return CPatrolRoute::Read(errand, route, fishEye); };
    const auto show = [this, currentRow, reading = ++m_reading](const std::optional<CPatrolRoute>& route) {
        if (reading != m_reading)
            return;
        m_route = route;
        ShowRoute();
        m_patrolTable->setCurrentIndex(m_patrolTable->GetIndex(currentRow, ButtonColumn));
    };
    m_commands.Ask(CPTZCommandQueue::Commands, read, show); // behind the changes that are on their way
}

void CPTZPatrolTab::ShowRoute()
{
    CTableWidget& table = *m_patrolTable;
    table.Clear();
    const QIcon remove = SentrelGUIToolkit::GetIcon(":/Sentrel/Icon/Images/Public/Icon/Remove.png");
    for (const PatrolPoint& point : m_route ? m_route->GetPoints() : std::vector<PatrolPoint>()) {
        const int row = AddRow(table, remove);
        table.SetText(row, NumberColumn, QString::number(row + 1));
        table.SetUserDefineData(row, NumberColumn, ItemRole::Value, point.preset);
        const QString name = m_presets.GetName(point.preset);
        table.SetText(row, NameColumn, name);
        table.SetUserDefineData(row, NameColumn, Qt::ToolTipRole, name);
        table.SetText(row, DwellColumn, QString::number(point.dwell) + 's');
        table.SetText(row, SpeedColumn, QString::number(point.speed));
    }
    AddRow(table, SentrelGUIToolkit::GetIcon(":/Sentrel/Icon/Images/Public/Icon/Add.png"));
    table.setCurrentIndex(table.GetIndex(0, ButtonColumn));
}

void CPTZPatrolTab::ChangeRoute(CPTZCommandHelper::Work change, int row)
{
    m_commands.Send(std::move(change), &CPTZHeadState::ResetRunningStates);
    RefreshPatrolTable(row);
}

bool CPTZPatrolTab::IsPointRow(int row) const
{
    return m_route && row >= 0 && row < std::ssize(m_route->GetPoints());
}

// The points

void CPTZPatrolTab::OnPatrolTableClicked(const QModelIndex& index)
{
    if (IsPointRow(index.row()))
        DeletePatrolPoint(index.row());
    else
        AddPatrolPoint();
}

void CPTZPatrolTab::AddPatrolPoint()
{
    if (!m_route) // the table is empty, but the route may not be: its first point would be replaced
        return RefreshPatrolTable();
    if (m_route->IsFull()) {
        return Modexa::Notices().ShowFailure(
            QObject::tr("The total patrol path number has already achieved maximum."), &m_panel);
    }
    const CPatrolRoute route = *m_route;
    if (const std::optional<PatrolPoint> point = EditPatrolPoint(tr("Add patrol point"), std::nullopt))
        ChangeRoute([=](CPTZErrand& errand) { return route.Append(errand, *point); }, int(route.GetPoints().size()));
}

void CPTZPatrolTab::ModifyPatrolPoint(int row)
{
    if (!IsPointRow(row))
        return;
    const CPatrolRoute route = *m_route;
    if (const std::optional<PatrolPoint> point = EditPatrolPoint(tr("Modify patrol point"), route.GetPoints()[row]))
        ChangeRoute([=](CPTZErrand& errand) { return route.Modify(errand, row, *point); }, row);
}

void CPTZPatrolTab::DeletePatrolPoint(int row)
{
    ChangeRoute([route = *m_route, row](CPTZErrand& errand) { return route.Delete(errand, row); }, row);
}

std::optional<PatrolPoint> CPTZPatrolTab::EditPatrolPoint(const QString& title, const std::optional<PatrolPoint>& point)
{
    auto* dialog = new CPatrolPointDlg(&m_panel, m_ability);
    dialog->SetTitle(title);
    MoveBesidePanel(*dialog);
    QList<int> presets = m_presets.GetPatrolPresets();
    if (point && !presets.contains(point->preset))
        presets.prepend(point->preset);
    for (const int preset : std::as_const(presets))
        dialog->OfferPreset(preset, m_presets.GetName(preset));
    if (point)
        dialog->SetPoint(*point);
    std::optional<PatrolPoint> edited;
    connect(dialog, &QDialog::accepted, dialog, [&] { edited = dialog->GetPoint(); });
    SentrelGUIToolkit::RunAndDelete(dialog);
    return edited;
}
