/*
 * Lays out the check boxes an event offers, shows a tree of targets, and gives back the ticked
 * parts as a plain struct. The constructor needs the offer before anything else is shown, and the
 * caller then supplies the tree through one of the SetTreeModel overloads, which both end in
 * ShowTree. The ticked targets stay in the model, so GetCopyParam answers only for the boxes.
 */
#include "ui/EventFlow/EventParamCopyDialog.h"

#include "platform/toolkit/SortFilterModel.h"
#include "ui/Trees/DeletedTicks.h"

#include "ui_EventParamCopyDialog.h"

#include <QToolButton>

using SentrelGUIToolkit::CSortFilterModel;

namespace {

constexpr int OptionsInRow = 3;

} // namespace

CEventParamCopy::CEventParamCopy(const EventCopyOffer& offer, const QString& sourceName, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CEventParamCopy>())
    , m_deletedTicks(new CDeletedTicks(this))
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Copy Settings to"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CEventParamCopy::OnClickedConfirmBtn);
    m_ui->m_pLabelTitle->setText(tr("This operation will copy settings of %1 to others.").arg(sourceName));
    LayoutCopyOptions(offer);
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pCopyTree);
    setFixedSize(650, 480);
}

CEventParamCopy::~CEventParamCopy() = default;

void CEventParamCopy::LayoutCopyOptions(const EventCopyOffer& offer)
{
    using enum EventCopyOffer::Option;
    // Indexed by Option, so the order here must be that of the enumerators; Gap has no box.
    QCheckBox* const boxes[] = {m_ui->m_pCheckBoxEnable, m_ui->m_pCheckBoxArmSchedule, m_ui->m_pCheckBoxArmRegions,
        m_ui->m_pCheckBoxSensitivity, m_ui->m_pCheckBoxLocalLinkage, m_ui->m_pCheckBoxLinkCamera};
    for (const EventCopyOffer::Option option : {Enable, Schedule, Regions, Sensitivity, Linkage, Camera}) {
        QCheckBox* box = boxes[option];
        // The place in the list of cells is the place in the grid: with three in a row, place 4
        // goes to row 1, column 1. A Gap takes up a place without a widget, which leaves that cell
        // empty.
        const int cell = int(offer.cells.indexOf(option));
        m_ui->m_pGridLayout->removeWidget(box);
        if (cell == -1)
            box->hide();
        else
            m_ui->m_pGridLayout->addWidget(box, cell / OptionsInRow, cell % OptionsInRow);
        // Set for hidden boxes as well. An option that is ticked but has no cell is still reported
        // by GetCopyParam.
        box->setChecked(offer.ticked.contains(option));
    }
    if (offer.hasStatus)
        boxes[Regions]->setText(tr("Alarm Status"));
}

void CEventParamCopy::SetTreeModel(QAbstractItemModel* model, int filterRole, const QRegularExpression& hidden)
{
    if (!model)
        return;
    if (filterRole == -1)
        return ShowTree(*model);
    // The filter is made once and then pointed at the new role, pattern and source, so repeated
    // calls do not pile up filters under the dialog.
    if (!m_filter) {
        m_filter = new CSortFilterModel(this);
        m_filter->SetFilterMode(1);
    }
    m_filter->setFilterRole(filterRole);
    m_filter->setFilterRegularExpression(hidden);
    m_filter->setSourceModel(model);
    ShowTree(*m_filter);
}

void CEventParamCopy::SetTreeModel(CSortFilterModel* model)
{
    if (!model)
        return;
    m_filter = model;
    ShowTree(*model);
}

void CEventParamCopy::ShowTree(QAbstractItemModel& model)
{
    m_ui->m_pCopyTree->setModel(&model);
    m_deletedTicks->Watch(model);
}

EventCopyParam CEventParamCopy::GetCopyParam() const
{
    return {
        .enable = m_ui->m_pCheckBoxEnable->isChecked(),
        .armSchedule = m_ui->m_pCheckBoxArmSchedule->isChecked(),
        .armRegions = m_ui->m_pCheckBoxArmRegions->isChecked(),
        .sensitivity = m_ui->m_pCheckBoxSensitivity->isChecked(),
        .localLinkage = m_ui->m_pCheckBoxLocalLinkage->isChecked(),
        .linkedCamera = m_ui->m_pCheckBoxLinkCamera->isChecked(),
    };
}

void CEventParamCopy::OnClickedConfirmBtn()
{
    accept();
    m_deletedTicks->Tell(parentWidget());
}
