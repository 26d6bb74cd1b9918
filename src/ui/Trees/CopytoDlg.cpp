/*
 * Offers a tree of targets and up to three boxes for the parts to copy, and accepts once at least
 * one of the boxes on offer is ticked. The caller sets the model and the names first, then reads
 * the boxes with GetCopyItems. In the meantime m_deletedTicks follows the same model, and its
 * report is shown after the dialog has been accepted.
 */
#include "ui/Trees/CopytoDlg.h"

#include "platform/modexa/Client.h"
#include "ui/Trees/DeletedTicks.h"
#include "ui_CopytoDlg.h"

#include <QToolButton>

CCopytoDlg::CCopytoDlg(const QString& itemName, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CopytoDlg>())
    , m_deletedTicks(new CDeletedTicks(this))
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Copy Settings to"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CCopytoDlg::OnClickedConfirmBtn);
    m_ui->m_pLabelTitle->setText(tr("This operation will copy settings of %1 to others.").arg(itemName));
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pCopyTree);
    setFixedSize(650, 500);
}

CCopytoDlg::~CCopytoDlg() = default;

QList<QCheckBox*> CCopytoDlg::PartBoxes() const
{
    return {m_ui->m_pCheckBoxItem1, m_ui->m_pCheckBoxItem2, m_ui->m_pCheckBoxItem3};
}

void CCopytoDlg::SetDescription(const QString& text)
{
    m_ui->m_pLabelTitle->setText(text);
}

void CCopytoDlg::SetModel(QAbstractItemModel* targets)
{
    if (!targets)
        return;
    m_ui->m_pCopyTree->setModel(targets);
    m_deletedTicks->Watch(*targets);
}

void CCopytoDlg::SetCopyItemNames(const QStringList& names)
{
    const QList<QCheckBox*> boxes = PartBoxes();
    // An empty list changes nothing. With two names, boxes 0 and 1 get their texts and box 2 is
    // hidden.
    for (int part = 0; !names.isEmpty() && part < boxes.size(); ++part) {
        // Qt reads a lone ampersand in a box's text as the mark of a shortcut key, so "A&B" is set
        // as "A&&B" to be shown in full.
        if (part < names.size())
            boxes[part]->setText(QString(names[part]).replace('&', "&&"));
        else
            boxes[part]->hide();
    }
}

void CCopytoDlg::HideCopyItems()
{
    m_ui->m_pLabelCopyItemTitle->hide();
    for (QCheckBox* box : PartBoxes())
        box->hide();
}

CCopytoDlg::CopyItemFlags CCopytoDlg::GetCopyItems() const
{
    const QList<QCheckBox*> boxes = PartBoxes();
    return {boxes[0]->isChecked(), boxes[1]->isChecked(), boxes[2]->isChecked()};
}

void CCopytoDlg::OnClickedConfirmBtn()
{
    QList<QCheckBox*> offered = PartBoxes();
    // Hidden boxes don't count, as the user can't tick them. After HideCopyItems the list is
    // empty, and the check below lets the dialog pass.
    offered.removeIf([this](const QCheckBox* box) { return !box->isVisibleTo(this); });
    if (!offered.isEmpty() && std::ranges::none_of(offered, &QCheckBox::isChecked))
        return Modexa::Notices().ShowFailure(tr("Please slect an item to be copyed."), this);
    accept();
    // The report belongs to the parent, since accept() has closed this dialog by now.
    m_deletedTicks->Tell(parentWidget());
}
