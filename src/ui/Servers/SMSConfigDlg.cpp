#include "ui/Servers/SMSConfigDlg.h"

#include "logical/Entity/SMSManager.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/ChangeEach.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/RowId.h"
#include "ui_SMSConfigDlg.h"

#include <QSortFilterProxyModel>
#include <QToolButton>

using namespace sentrel;

namespace {

bool MayConfigure(const CCamera& camera)
{
    return Modexa::Controller().CheckCameraOperRight(
        Permission::CameraConfiguration, camera.GetID(), camera.GetName(), nullptr, Modexa::Silent);
}

// All groups, with the cameras that the signed-in user may configure.
class CConfigurableCameras : public QSortFilterProxyModel {
public:
    explicit CConfigurableCameras(QObject* parent)
        : QSortFilterProxyModel(parent)
    {
        setDynamicSortFilter(false);
        setSourceModel(new CCheckedEncodeGroupModel(this));
    }

private:
    bool filterAcceptsRow(int row, const QModelIndex& parent) const override
    {
        if (!parent.isValid())
            return true;
        const auto camera = CEncodeGroupMgrModel::GetCamera(sourceModel()->index(row, 0, parent));
        return camera && MayConfigure(*camera);
    }
};

bool IsTicked(const QModelIndex& row)
{
    return row.data(Qt::CheckStateRole).toInt() == Qt::Checked;
}

} // namespace

CSMSConfigDlg::CSMSConfigDlg(unsigned serverID, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::SMSConfigUi>())
    , m_serverID(serverID)
    , m_cameras(new CConfigurableCameras(this))
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Stream Media Server Config"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    TickRows({}, 0, m_cameras->rowCount() - 1);
    m_ui->m_pCopyTree->setModel(m_cameras);
    m_ui->m_pLocationViewWidget->SetView(m_ui->m_pCopyTree);
    // A camera that a peer moves comes back as a new row, and must not lose its server by that.
    connect(m_cameras, &QAbstractItemModel::rowsInserted, this, &CSMSConfigDlg::TickRows);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CSMSConfigDlg::OnSignalClickedOKBtn);
    setFixedSize(400, 500);
}

CSMSConfigDlg::~CSMSConfigDlg() = default;

void CSMSConfigDlg::TickRows(const QModelIndex& parent, int first, int last)
{
    for (int row = first; row <= last; ++row) {
        const QModelIndex index = m_cameras->index(row, 0, parent);
        if (!parent.isValid()) {
            TickRows(index, 0, m_cameras->rowCount(index) - 1);
        } else if (const auto camera = CEncodeGroupMgrModel::GetCamera(index);
            camera && camera->GetSMSID() == m_serverID) {
            m_relayed.insert(camera->GetID());
            m_cameras->setData(index, int(Qt::Checked), Qt::CheckStateRole);
        }
    }
    if (parent.isValid())
        TickGroup(parent);
}

void CSMSConfigDlg::TickGroup(const QModelIndex& group)
{
    const int cameras = m_cameras->rowCount(group);
    int ticked = 0;
    for (int row = 0; row < cameras; ++row)
        ticked += IsTicked(m_cameras->index(row, 0, group));
    const Qt::CheckState state = ticked == 0 ? Qt::Unchecked : ticked == cameras ? Qt::Checked : Qt::PartiallyChecked;
    m_cameras->setData(group, int(state), Qt::CheckStateRole);
}

std::map<int, bool> CSMSConfigDlg::GetChanges() const
{
    std::map<int, bool> changes;
    for (int groupRow = 0; groupRow < m_cameras->rowCount(); ++groupRow) {
        const QModelIndex group = m_cameras->index(groupRow, 0);
        for (int row = 0; row < m_cameras->rowCount(group); ++row) {
            const QModelIndex camera = m_cameras->index(row, 0, group);
            const ID id = RowId(camera, ItemRole::CameraId);
            if (IsTicked(camera) != m_relayed.contains(id))
                changes[id] = IsTicked(camera);
        }
    }
    return changes;
}

void CSMSConfigDlg::OnSignalClickedOKBtn()
{
    QStringList failures;
    const auto write = [&](const std::pair<const int, bool>& change) {
        const auto [id, relayed] = change;
        const auto camera = CEncodeGroupMgrModel::FindCamera(id);
        if (!camera)
            return;
        const QString name = SentrelGUIToolkit::ConvertToUnicode(camera->GetName());
        if (!MayConfigure(*camera)) { // any more
            failures.append(name + ':' + CPublicClientController::tr("You do not have the right to do this."));
            return;
        }
        const bool serverStands = !relayed || Rivet::The<CSMSManager>().FindStreamMediaServer(m_serverID)
            || Refuse(ErrorNo::NoSuchStreamMediaServer);
        if (!serverStands || !camera->SetSMSID(relayed ? m_serverID : ID()))
            failures.append(name + ':' + Modexa::Controller().GetErrorInfo());
        else if (relayed)
            m_relayed.insert(id);
        else
            m_relayed.erase(id);
    };
    if (const std::map<int, bool> changes = GetChanges(); !changes.empty())
        ChangeEach(changes, write, this);
    if (failures.isEmpty())
        accept();
    else
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(failures.join('\n'), this);
}
