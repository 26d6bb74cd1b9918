#include "ui/DeviceManagement/AddDeviceTypeDlg.h"

#include "platform/modexa/Client.h"
#include "ui/DeviceManagement/DeviceTypes.h"

#include "ui_AddDeviceTypeDlg.h"

#include <QToolButton>

static constexpr QSize FoldedSize(570, 320);
static constexpr QSize UnfoldedSize(570, 500);

CAddDeviceTypeDlg::CAddDeviceTypeDlg(QWidget* parent)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CAddDeviceTypeDlg>())
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Add Device Type"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnBehavior(false);
    OfferKinds();
    m_ui->frame->hide();
    resize(FoldedSize);

    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CAddDeviceTypeDlg::OnAddDevice);
    connect(
        m_ui->widget, &Sentrel::CAdvancedSearchWidget::SignalClicked, this, &CAddDeviceTypeDlg::OnShowHideBtnClicked);
}

CAddDeviceTypeDlg::~CAddDeviceTypeDlg() = default;

void CAddDeviceTypeDlg::OfferKinds()
{
    using enum DeviceResourceType;
    namespace Device = sentrel::Device;
    const struct {
        DeviceResourceType Type;
        Device::DeviceCategory Category;
        bool NeedsPlugin;
        QCheckBox* Box;
        QLabel* Instruction;
    } kinds[] = {
        {DecodingDevices, Device::DecodingDevice, true, m_ui->m_pCheckBoxDecoder, m_ui->label_5},
        {CascadingServers, Device::CascadingServer, true, m_ui->m_pCheckBoxCs, m_ui->label_7},
        {StorageServers, Device::StorageServer, false, m_ui->m_pCheckBoxStorage, m_ui->label_6},
        {StreamMediaServers, Device::StreamMediaServer, false, m_ui->m_pCheckBoxSMS, m_ui->label_8},
    };
    const std::vector<PluginFrame> plugins = GetPluginFrames();
    for (const auto& kind : kinds) {
        if (kind.NeedsPlugin && std::ranges::count(plugins, kind.Type, &PluginFrame::Type) == 0) {
            kind.Box->hide();
            kind.Instruction->hide();
        } else if (IsDeviceTypeEnabled(kind.Type)) {
            kind.Box->setChecked(true);
            kind.Box->setEnabled(false);
        } else {
            m_offered.emplace_back(kind.Box, kind.Category);
        }
    }
}

static bool Enable(sentrel::Device::DeviceCategory category)
{
    std::list<sentrel::Device::DeviceCategory> enabled;
    Modexa::Controller().SetEnableDeviceMgr(category, true);
    Modexa::Controller().GetSupportDeviceTypeList(enabled);
    return std::ranges::count(enabled, category) > 0;
}

void CAddDeviceTypeDlg::OnAddDevice()
{
    if (!Modexa::Controller().CheckOtherOperRight(sentrel::Permission::DeviceManagement, this, Modexa::ShowNotice))
        return;
    for (const auto& [box, category] : m_offered) {
        if (box->isChecked() && !Enable(category)) {
            Modexa::ShowLastFailure(box->text(), tr("The device type could not be added."), this);
            return;
        }
    }
    accept();
}

void CAddDeviceTypeDlg::OnShowHideBtnClicked(bool unfolded)
{
    m_ui->frame->setVisible(unfolded);
    ShowNormal(this, unfolded ? UnfoldedSize : FoldedSize);
}
