/*
 * A dialog that yields either a typed group name or a choice of devices, switched by a check box
 * that is hidden when an existing group is modified. The caller fills it through SetDeviceModel
 * and SetName, runs it, and then reads IsByDeviceName to know whether GetName or the ticks in its
 * model count. OnOKBtnClicked checks the input and alone decides here how the dialog ends.
 */
#include "ui/Groups/AddGroup.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"

#include "ui_AddGroup.h"

#include <QToolButton>

namespace {

constexpr int LongestName = 64;
constexpr int NameColumnWidth = 250;
constexpr QSize ModifySize(350, 150);
constexpr QSize AddSize(350, 180);
constexpr QSize DevicesSize(600, 480);

} // namespace

CAddGroup::CAddGroup(QWidget* parent, bool modify)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CAddGroup>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    m_ui->m_pEditName->setValidator(new SentrelGUIToolkit::CRegExpValidator(LongestName, this));
    m_ui->m_pEditName->setFocus();
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pTableView);
    m_ui->m_pLocationViewWidget->hide();
    m_ui->m_pTableView->hide();
    m_ui->m_pCheckbox->setHidden(modify);
    setFixedSize(modify ? ModifySize : AddSize);

    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAddGroup::OnOKBtnClicked);
    connect(m_ui->m_pCheckbox, &QCheckBox::toggled, this, &CAddGroup::OnCheckStateChanged);
}

CAddGroup::~CAddGroup() = default;

void CAddGroup::SetDeviceModel(QAbstractItemModel* model)
{
    m_ui->m_pTableView->setModel(model);
    // Has to follow setModel, as the column does not exist before.
    m_ui->m_pTableView->setColumnWidth(0, NameColumnWidth);
}

void CAddGroup::SetName(const QString& name)
{
    m_ui->m_pEditName->setText(name);
    m_presentName = GetName(); // the field cuts a longer one
    m_ui->m_pEditName->selectAll();
}

QString CAddGroup::GetName() const
{
    return m_ui->m_pEditName->text().trimmed();
}

bool CAddGroup::IsByDeviceName() const
{
    return m_ui->m_pCheckbox->isChecked();
}

// It grows and shrinks around its middle, so that it stays on the screen.
void CAddGroup::OnCheckStateChanged()
{
    const QPoint middle = geometry().center();
    m_ui->m_pLocationViewWidget->setVisible(IsByDeviceName());
    m_ui->m_pTableView->setVisible(IsByDeviceName());
    setFixedSize(IsByDeviceName() ? DevicesSize : AddSize);
    if (isVisible())
        move(middle - rect().center());
}

// Looks at the first column of the top-level rows and stops at the first hit, as match returns one
// by default. Without a model the answer is false.
bool CAddGroup::HasTickedDevice() const
{
    const QAbstractItemModel* model = m_ui->m_pTableView->model();
    return model && !model->match(model->index(0, 0), Qt::CheckStateRole, int(Qt::Checked)).isEmpty();
}

void CAddGroup::OnOKBtnClicked()
{
    if (IsByDeviceName()) {
        if (HasTickedDevice())
            accept();
        else
            Modexa::Notices().ShowFailure(tr("Please slect at least one device."), this);
    } else if (GetName().isEmpty()) {
        SentrelGUIToolkit::CToolTip::ShowFieldError(*m_ui->m_pEditName, tr("Name cannot be empty."));
    } else {
        // For a new group m_presentName is empty and an empty name was caught above, so each name
        // is accepted. With "Hall" present, typing " Hall " is trimmed to "Hall" and rejects.
        done(GetName() == m_presentName ? Rejected : Accepted);
    }
}
