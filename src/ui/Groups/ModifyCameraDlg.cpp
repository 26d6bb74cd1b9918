/*
 * Edits the name and the connection of one camera and can carry connection changes over to others.
 * SetCamera() has to run before the dialog is shown, as the confirm and copy handlers use m_camera
 * untested. It stores in m_saved what the fields show; on confirmation ReadForm() is compared with
 * that, and Write() sends the differences to the camera and to the targets picked in
 * OnCopytoClicked(). A new name is not written here: the caller fetches it with GetCameraName()
 * once the dialog is accepted.
 */
#include "ui/Groups/ModifyCameraDlg.h"

#include "api/LocalData.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/SMSManagerModel.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui/Servers/SMSManage.h"
#include "ui/Trees/ChangeEach.h"
#include "ui/Trees/CheckedModels.h"
#include "ui/Trees/CopytoDlg.h"
#include "ui_ModifyCameraDlg.h"

#include <QKeyEvent>
#include <QToolButton>

using namespace sentrel;
using namespace SentrelGUIToolkit;
using Modexa::Controller;

namespace {

// Text is only marked for translation in the tables and translated by tr() when the boxes are
// filled, because constants cannot wait for a translator. Code is what the camera stores.
struct Choice {
    const char* Text;
    int Code;
};

// The position in the box is not the code: the fourth entry has code 5. The code is therefore kept
// as item data and looked up there.
constexpr Choice Protocols[] = {{QT_TRANSLATE_NOOP("CModifyCameraDlg", "TCP"), 0},
    {QT_TRANSLATE_NOOP("CModifyCameraDlg", "UDP"), 1}, {QT_TRANSLATE_NOOP("CModifyCameraDlg", "MCAST"), 2},
    {QT_TRANSLATE_NOOP("CModifyCameraDlg", "RTSP Over HTTP"), 5}};
constexpr Choice StreamTypes[] = {{QT_TRANSLATE_NOOP("CModifyCameraDlg", "Main Stream"), 0},
    {QT_TRANSLATE_NOOP("CModifyCameraDlg", "Sub Stream"), 1},
    {QT_TRANSLATE_NOOP("CModifyCameraDlg", "The Third Stream"), 2},
    {QT_TRANSLATE_NOOP("CModifyCameraDlg", "Transcoded Stream"), 3}};

bool TakesKey(const CCamera& camera)
{
    // One bit among the flags: 0x41 contains it, 0x01 does not.
    constexpr int EncryptedStreams = 0x40;
    return camera.GetDeviceSupportFlags() & EncryptedStreams;
}

// An unknown code gives the first entry.
int Select(QComboBox& box, int code)
{
    // findData() gives -1 for an unknown code, which is raised to 0. The code returned is the one
    // shown, not the one asked for: a camera with protocol 3 shows TCP and gives 0. Stored in
    // m_saved, it keeps an untouched field from counting as changed.
    box.setCurrentIndex(std::max(box.findData(code), 0));
    return box.currentData().toInt();
}

} // namespace

CModifyCameraDlg::CModifyCameraDlg(QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CModifyCameraDlg>())
    , m_offersServers(Controller().IsSupportStreamMediaServer())
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    m_ui->m_pEditName->setValidator(new CRegExpValidator(64, this));
    m_ui->m_pEditName->setFocus();
    m_ui->m_pLineEditKey->setValidator(new CRegExpValidator(16, this));
    for (const Choice& protocol : Protocols)
        m_ui->m_pComboxProtocal->addItem(tr(protocol.Text), protocol.Code);
    for (const Choice& type : StreamTypes)
        m_ui->m_pComboxStreamType->addItem(tr(type.Text), type.Code);
    SetUpServerChoice();

    // The handler closes the dialog itself, so it can also keep it open when the input is refused
    // or a write fails.
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CModifyCameraDlg::OnOKBtnClicked);
    connect(m_ui->m_pBtnCopy, &QPushButton::clicked, this, &CModifyCameraDlg::OnCopytoClicked);
    setFixedSize(m_offersServers ? QSize(370, 360) : QSize(350, 280));
}

CModifyCameraDlg::~CModifyCameraDlg() = default;

void CModifyCameraDlg::SetUpServerChoice()
{
    QComboBox* servers = m_ui->m_pComboxSMS;
    m_ui->m_pCheckBoxUseSMS->setVisible(m_offersServers);
    m_ui->m_pLabelSMS->setVisible(m_offersServers);
    servers->setVisible(m_offersServers);
    m_ui->m_pBtnSMSMgr->setVisible(m_offersServers);
    connect(m_ui->m_pBtnSMSMgr, &QPushButton::clicked, this, &CModifyCameraDlg::OnSMSMgrBtnClicked);
    connect(m_ui->m_pCheckBoxUseSMS, &QCheckBox::toggled, this, &CModifyCameraDlg::OnUseSMSCheckStateChanged);
    // toggled() comes only with a change, so the state for the unchecked box is set once by hand.
    OnUseSMSCheckStateChanged();

    QAbstractItemModel* model = Controller().GetStreamMediaServerMgrModel();
    if (!model)
        return;
    // Before the box hears of it: it would put a neighbour in the place of a deleted server.
    connect(
        model, &QAbstractItemModel::rowsAboutToBeRemoved, servers, [servers](const QModelIndex&, int first, int last) {
            // If entries 1 to 3 go while 2 is chosen, the box is left without a choice, and
            // ReadForm() then reports -1, no server. Entries outside the removed range need no
            // step here.
            if (servers->currentIndex() >= first && servers->currentIndex() <= last)
                servers->setCurrentIndex(-1);
        });
    servers->setModel(model);
}

void CModifyCameraDlg::OnUseSMSCheckStateChanged()
{
    // A checked box may still be disabled because the user may not configure the camera; the
    // server fields then have to stay closed too.
    const bool open = m_ui->m_pCheckBoxUseSMS->isChecked() && m_ui->m_pCheckBoxUseSMS->isEnabled();
    m_ui->m_pLabelSMS->setEnabled(open);
    m_ui->m_pComboxSMS->setEnabled(open);
    // Managing the servers takes a right of its own, beyond the one to configure this camera.
    m_ui->m_pBtnSMSMgr->setEnabled(
        open && Controller().CheckOtherOperRight(Permission::StreamMediaServerManagement, this, Modexa::Silent));
}

void CModifyCameraDlg::OnSMSMgrBtnClicked()
{
    CBaseDialog dialog(this, false);
    dialog.SetTitle(tr("Stream Media Server Management"));
    dialog.GetCloseBtn()->setVisible(true);
    dialog.SetContentWnd(new CSMSManage(dialog.GetSetUpUiWidget()));
    dialog.setFixedSize(800, 600);
    dialog.exec();
}

void CModifyCameraDlg::SetCameraName(const QString& name)
{
    m_ui->m_pEditName->setText(name);
    // Read back through GetCameraName(), so blanks trimmed from either end do not look like a new
    // name later.
    m_shownName = GetCameraName(); // the field cuts a longer one
}

QString CModifyCameraDlg::GetCameraName() const
{
    return m_ui->m_pEditName->text().trimmed();
}

bool CModifyCameraDlg::MayConfigure(const CCamera& camera)
{
    // Silent because it is asked for each target when copying, where refused cameras are listed
    // together. The confirm handler asks for the edited camera with a notice.
    return Controller().CheckCameraOperRight(
        Permission::CameraConfiguration, camera.GetID(), camera.GetName(), this, Modexa::Silent);
}

void CModifyCameraDlg::SetCamera(const Rivet::CScopedRefptr<CCamera>& camera)
{
    m_camera = camera;
    const bool allowed = MayConfigure(*camera);
    // The name belongs to group management, while the fields below follow the right to configure
    // the camera; a user may have one without the other.
    m_ui->m_pEditName->setEnabled(Controller().CheckOtherOperRight(Permission::GroupManagement, this, Modexa::Silent));
    // A channel of kind Zero has no stream to choose, and Write() leaves its stream type as it is.
    m_ui->m_pComboxStreamType->setEnabled(allowed && camera->GetChannelType() != ChannelKind::Zero);
    for (QWidget* field :
        QWidgetList{m_ui->m_pComboxProtocal, m_ui->m_pLineEditKey, m_ui->m_pCheckBoxUseSMS, m_ui->m_pBtnCopy})
        field->setEnabled(allowed);

    const bool hasKey = TakesKey(*camera);
    m_saved.Protocol = Select(*m_ui->m_pComboxProtocal, camera->GetProtocolType());
    m_saved.StreamType = Select(*m_ui->m_pComboxStreamType, camera->GetStreamType());
    m_saved.ServerID = camera->GetSMSID();
    // Without key support both the saved key and the hidden field are empty, so the key never
    // appears as a change.
    m_saved.Key = hasKey ? ConvertToUnicode(camera->GetStreamKey()) : QString();

    m_ui->m_pLabelKey->setVisible(hasKey);
    m_ui->m_pLineEditKey->setVisible(hasKey);
    m_ui->m_pLineEditKey->setText(m_saved.Key);
    // -1 stands for no server. The box was enabled or disabled above, before this line, because
    // the toggled() it sends leads to OnUseSMSCheckStateChanged(), which reads that state.
    m_ui->m_pCheckBoxUseSMS->setChecked(m_saved.ServerID != -1);
    if (m_saved.ServerID != -1) {
        QComboBox* servers = m_ui->m_pComboxSMS;
        servers->setCurrentIndex(servers->findData(unsigned(m_saved.ServerID), ItemRole::StreamMediaServerId));
    }
}

CModifyCameraDlg::Connection CModifyCameraDlg::ReadForm() const
{
    // Starts with the saved server id. If the server fields are hidden, it stays and the
    // comparison sees no change.
    Connection connection{m_ui->m_pComboxProtocal->currentData().toInt(),
        m_ui->m_pComboxStreamType->currentData().toInt(), m_saved.ServerID, m_ui->m_pLineEditKey->text()};
    if (m_offersServers) {
        const QVariant server = m_ui->m_pComboxSMS->currentData(ItemRole::StreamMediaServerId);
        // A checked box without a chosen server counts as no server.
        connection.ServerID = m_ui->m_pCheckBoxUseSMS->isChecked() && server.isValid() ? server.toInt() : -1;
    }
    return connection;
}

// Writes only what was changed in the form. The stream key belongs to the channel and is written by a call of its own,
// even if the other changes were refused.
bool CModifyCameraDlg::Write(CCamera& camera, const Connection& form) const
{
    // If the form showed 0 and still has 0, a target with 2 keeps its 2; if 1 was chosen, each
    // target gets 1. That way a copy does not spread settings the user left alone.
    const auto choose = [](int shown, int chosen, int present) { return chosen == shown ? present : chosen; };
    const bool hasOneStream = camera.GetChannelType() == ChannelKind::Zero;
    // Modify() takes all values together, so the ones that stay are passed with what the camera
    // has now.
    bool written = camera.Modify(camera.GetName(),
        hasOneStream ? camera.GetStreamType() : choose(m_saved.StreamType, form.StreamType, camera.GetStreamType()),
        choose(m_saved.Protocol, form.Protocol, camera.GetProtocolType()),
        choose(m_saved.ServerID, form.ServerID, camera.GetSMSID()));
    // A camera that takes no key is passed over here without counting as failed.
    if (form.Key != m_saved.Key && TakesKey(camera))
        written &= camera.SetStreamKey(ConvertFromUnicode(form.Key));
    return written;
}

// The names of the cameras that failed.
QStringList CModifyCameraDlg::WriteAll(const Connection& form)
{
    QStringList failed;
    // No check of the right here: the confirm handler has made it for this camera. Each target is
    // checked on its own below, and a refused one joins the failed names without stopping the
    // rest.
    if (!Write(*m_camera, form))
        failed.append(ConvertToUnicode(m_camera->GetName()));
    const auto writeTarget = [&](const Rivet::CScopedRefptr<CCamera>& target) {
        if (MayConfigure(*target) && Write(*target, form))
            Controller().WriteEncodeCameraManageLog(OperationLogStruct::ModifyStream, target->GetCameraStruct());
        else
            failed.append(ConvertToUnicode(target->GetName()));
    };
    // m_targets is emptied before the first target is written. After a failure a second
    // confirmation therefore concerns this camera alone, unless targets are picked again.
    if (!m_targets.empty())
        ChangeEach(std::exchange(m_targets, {}), writeTarget, this);
    return failed;
}

void CModifyCameraDlg::OnOKBtnClicked()
{
    if (GetCameraName().isEmpty()) {
        CToolTip::ShowFieldError(*m_ui->m_pEditName, tr("Name cannot be empty."));
        return;
    }
    const Connection connection = ReadForm();
    // No connection change. Without targets the dialog closes, accepted if the name is new and
    // rejected if not. With targets the user is told that there is nothing to copy, and the dialog
    // stays open unless the name has changed.
    if (connection == m_saved) {
        if (!m_targets.empty())
            Modexa::Notices().ShowFailure(tr("There is nothing to copy: nothing was changed here."), parentWidget());
        if (m_targets.empty() || IsRenamed())
            done(IsRenamed() ? Accepted : Rejected);
        return;
    }
    if (!Controller().CheckCameraOperRight(
            Permission::CameraConfiguration, m_camera->GetID(), m_camera->GetName(), this, Modexa::ShowNotice))
        return;

    // If any camera failed, m_saved keeps the old values and the dialog stays open, so confirming
    // again finds the same differences and tries once more.
    const QStringList failed = WriteAll(connection);
    if (!failed.isEmpty()) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            tr("Modify camera connection parameters failed, failed list:") + '\n' + failed.join('\n'), parentWidget());
        return;
    }
    m_saved = connection;
    // Shown on the parent, as this dialog closes with the next line. It is accepted even if the
    // name is unchanged, so the caller has to ask IsRenamed() before writing one.
    Modexa::Notices().ShowSuccess(tr("Save successful. It will take effect after reconnecting."), parentWidget());
    accept();
}

void CModifyCameraDlg::OnCopytoClicked()
{
    // The models are declared before the dialog and so outlive it, and the filter goes before its
    // source.
    CCheckedEncodeGroupModel cameras;
    CSortFilterModel others;
    others.setSourceModel(&cameras);
    others.SetFilterMode(1);
    others.setFilterRole(ItemRole::CameraId);
    // Anchored at both ends, so that for id 12 the cameras 112 and 120 do not match.
    others.setFilterRegularExpression(QString("^%1$").arg(m_camera->GetID().AsUnsigned()));

    const QString name = ConvertToUnicode(m_camera->GetName());
    CCopytoDlg dialog(name, this);
    dialog.SetDescription(tr("Only what you change for %1 will be copied to others.").arg(name));
    dialog.HideCopyItems();
    dialog.SetModel(&others);
    // Read from the source model, where the check marks are held. Nothing is written yet: the
    // targets wait for the confirm button, and cancelling keeps those picked before.
    if (dialog.exec() == Accepted)
        m_targets = cameras.GetCheckedCameras();
}

void CModifyCameraDlg::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Select) // Return and Enter press the confirm button
        OnOKBtnClicked();
    else
        CBaseDialog::keyPressEvent(event);
}
