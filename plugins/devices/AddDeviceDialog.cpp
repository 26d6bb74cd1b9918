/*
 * Lets the operator enter a new device or edit a stored one, reached either at its own address or
 * through an address server. SetDevice fills the fields and records what they show; from then on
 * IsChanged compares against that record. On confirmation CheckEntries tests the visible fields,
 * ReadName and ReadLogin lay the changes over the device's present data, and the owner's store
 * function receives the result. The dialog closes only if that function accepts it.
 */
#include "devices/AddDeviceDialog.h"

#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/TemporaryDataManager.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Widgets.h"
#include "ui_AddDeviceDialog.h"

#include <QRegularExpression>
#include <QToolButton>

namespace sentrel {

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

static constexpr std::uint16_t AddressServerPort = 7071;

// "Add Device" offers the login that was typed in it last. It doesn't share the keys of "Add All", which sends its
// login to every storage server that it finds.
static const QString UserNameKey = "AddDevice/UserName";
static const QString PasswordKey = "AddDevice/Password";

static SentrelGUIToolkit::CTemporaryDataManager& Remembered()
{
    return *SentrelGUIToolkit::CUiSingleton<SentrelGUIToolkit::CTemporaryDataManager>::Instance();
}

// A host's name does not end in a number: that is an IP address with a mistake.
static bool IsAddress(const QString& text)
{
    static const QRegularExpression hostName(R"(^((?!-)[\w-]{1,63}(?<!-)\.)*(?!-|\d+\.?$)[\w-]{1,63}(?<!-)\.?$)");
    return SentrelGUIToolkit::ParseIp4(text) || SentrelGUIToolkit::ParseIpv6(text) || hostName.match(text).hasMatch();
}

// Returns false so that a check can show its tip and fail in one statement.
static bool RefuseAt(QLineEdit& field, const QString& message)
{
    SentrelGUIToolkit::CToolTip::ShowFieldError(field, message);
    return false;
}

CAddDeviceDialog::CAddDeviceDialog(Store store, QWidget* parent)
    : CBaseDialog(parent, true)
    , m_store(std::move(store))
    , m_ui(std::make_unique<Ui::AddDeviceDialog>())
{
    using SentrelGUIToolkit::CRegExpValidator;

    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    m_ui->m_pLineEditDevName->setValidator(new CRegExpValidator(32, this));
    m_ui->m_pIpLEdit->setValidator(new CRegExpValidator(64, this));
    m_ui->m_pLineEditSerial->setValidator(new CRegExpValidator(48, this));
    m_ui->m_pUserNameLEdit->setValidator(new CRegExpValidator(32, this));
    m_ui->m_pPasswordLEdit->setMaxLength(64);
    m_ui->m_pPortLEdit->setMaxLength(5);
    m_ui->m_pPortLEdit->setValidator(new SentrelGUIToolkit::CIntValidator(1, 65535, this));
    m_ui->m_pPortLEdit->setText("8000");
    m_ui->m_pUserNameLEdit->setText(Remembered().GetValue(UserNameKey, "admin").toString());
    m_ui->m_pPasswordLEdit->setText(Remembered().GetValue(PasswordKey).toString());

    connect(m_ui->m_pComboMode, &QComboBox::currentIndexChanged, this, &CAddDeviceDialog::OnModeChanged);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAddDeviceDialog::OnConfirm);
    // The signal comes only when the index changes, so the labels and fields of the first mode are
    // set by hand.
    OnModeChanged();
    resize(480, 310);
}

CAddDeviceDialog::~CAddDeviceDialog() = default;

// The device is kept as a pointer and read again on confirmation, so it has to outlive the
// dialog's use.
void CAddDeviceDialog::SetDevice(const IAbstractDevice& device)
{
    const LoginParamStruct login = device.GetLoginParam();
    m_ui->m_pLineEditDevName->setText(ConvertToUnicode(device.GetName()));
    m_ui->m_pComboMode->setCurrentIndex(login.LoginMode == LoginBy::Address ? 0 : 1);
    m_ui->m_pIpLEdit->setText(ConvertToUnicode(login.LoginAddress));
    // A device behind an address server leaves the default 8000 in the hidden field, which is then
    // offered if the operator switches to a direct address.
    if (login.LoginMode == LoginBy::Address)
        m_ui->m_pPortLEdit->setText(QString::number(login.LoginPort));
    m_ui->m_pLineEditSerial->setText(ConvertToUnicode(login.LoginServerID));
    m_ui->m_pUserNameLEdit->setText(ConvertToUnicode(login.UserName));
    m_ui->m_pPasswordLEdit->setText(ConvertToUnicode(login.UserPwd));

    m_device = &device;
    m_shownMode = m_ui->m_pComboMode->currentIndex();
    // Recorded from the fields after filling, not from the login: a password of 70 characters is
    // shown cut to 64, yet counts as unchanged, and ReadLogin keeps all 70.
    for (const QLineEdit* field : GetSetUpUiWidget()->findChildren<QLineEdit*>())
        m_shown[field] = field->text();
}

bool CAddDeviceDialog::HasAddressServer() const
{
    return m_ui->m_pComboMode->currentIndex() == 1;
}

// Visibility set here also decides what CheckEntries demands, since it skips hidden fields.
void CAddDeviceDialog::OnModeChanged()
{
    const bool server = HasAddressServer();
    m_ui->m_pLabelIP->setText(server ? tr("Server Address:") : tr("Address:"));
    m_ui->m_pLabelPort->setVisible(!server);
    m_ui->m_pPortLEdit->setVisible(!server);
    m_ui->m_pLabelSerial->setVisible(server);
    m_ui->m_pLineEditSerial->setVisible(server);
}

// Without a device everything counts as changed, so a new one takes each value from the fields,
// defaults included.
bool CAddDeviceDialog::IsChanged(const QLineEdit& field) const
{
    return !m_device || field.text() != m_shown[&field];
}

// Leaves the value as it was if the field is unchanged; the caller has to put the present value in
// first.
void CAddDeviceDialog::Read(std::string& value, const QLineEdit& field) const
{
    if (IsChanged(field))
        value = ConvertFromUnicode(field.text().trimmed());
}

std::string CAddDeviceDialog::ReadName() const
{
    std::string name = m_device ? m_device->GetName() : std::string();
    Read(name, *m_ui->m_pLineEditDevName);
    return name;
}

LoginParamStruct CAddDeviceDialog::ReadLogin() const
{
    // Fetched now and not remembered from SetDevice, so what has changed elsewhere in the meantime
    // survives in the fields that were not touched.
    LoginParamStruct login = m_device ? m_device->GetLoginParam() : LoginParamStruct();
    const bool asksServer = HasAddressServer();
    // For a new device the shown mode is still -1, so this is true and mode, port and serial are
    // all set.
    const bool isOtherMode = m_ui->m_pComboMode->currentIndex() != m_shownMode;
    const QString serial = m_ui->m_pLineEditSerial->text().trimmed();
    if (isOtherMode)
        login.LoginMode = asksServer ? LoginBy::AddressServer : LoginBy::Address;
    // A change of mode sets the port even if its field was not touched. A device that moves from
    // the address server to a direct address would otherwise keep 7071 while the field shows 8000.
    if (isOtherMode || IsChanged(*m_ui->m_pPortLEdit))
        login.LoginPort = asksServer ? AddressServerPort : m_ui->m_pPortLEdit->text().toUShort();
    // A direct address has no use for the serial, so a switch to it clears the old one.
    if (isOtherMode || IsChanged(*m_ui->m_pLineEditSerial))
        login.LoginServerID = asksServer ? ConvertFromUnicode(serial) : std::string();
    Read(login.LoginAddress, *m_ui->m_pIpLEdit);
    Read(login.UserName, *m_ui->m_pUserNameLEdit);
    // Not trimmed, unlike the other entries: spaces may belong to a password.
    if (IsChanged(*m_ui->m_pPasswordLEdit))
        login.UserPwd = ConvertFromUnicode(m_ui->m_pPasswordLEdit->text());
    return login;
}

// The first entry that is missing or wrong gets the focus and a tip.
bool CAddDeviceDialog::CheckEntries()
{
    // The order decides which mistake is reported first. The password is not listed and may be
    // empty.
    const std::pair<QLineEdit*, QString> fields[] = {
        {m_ui->m_pLineEditDevName, tr("Nick name cannot be empty.")},
        {m_ui->m_pIpLEdit, tr("Address cannot be empty.")},
        {m_ui->m_pPortLEdit, tr("Port No. ranges from 1 to 65535.")},
        {m_ui->m_pLineEditSerial, tr("The device's name or serial number is missing.")},
        {m_ui->m_pUserNameLEdit, tr("User name cannot be empty.")},
    };
    for (const auto& [field, message] : fields) {
        const QString text = field->text().trimmed();
        // An unchanged value that the validator would refuse is let through, so an old device can
        // still be edited; an empty one is refused in either case. isHidden() looks at the field's
        // own setting, not at whether the window is on the screen.
        if (!field->isHidden() && (text.isEmpty() || (IsChanged(*field) && !field->hasAcceptableInput())))
            return RefuseAt(*field, message);
        if (field == m_ui->m_pIpLEdit && IsChanged(*field) && !IsAddress(text))
            return RefuseAt(*field, tr("IP address or host name is not correct."));
    }
    return true;
}

void CAddDeviceDialog::OnConfirm()
{
    if (!CheckEntries())
        return;
    const LoginParamStruct login = ReadLogin();
    if (!m_store(ReadName(), login))
        return;
    // Reached only after the owner has taken the data, so a refused login is not remembered. Name
    // and password are replaced together and stay a pair.
    if (IsChanged(*m_ui->m_pPasswordLEdit)) { // the dialog offers a typed password again, never a stored one
        Remembered().SetValue(UserNameKey, ConvertToUnicode(login.UserName));
        Remembered().SetValue(PasswordKey, ConvertToUnicode(login.UserPwd));
    }
    accept();
}

} // namespace sentrel
