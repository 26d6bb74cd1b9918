#include "ui/DeviceManagement/DeviceResourceMgr.h"

#include "ui/DeviceManagement/DeviceResourceModel.h"

#include "ui_DeviceResourceMgr.h"

CDeviceResourceMgr::CDeviceResourceMgr(QWidget* parent)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::CDeviceResourceMgr>())
{
    m_ui->setupUi(this);
    m_model = new CDeviceResourceModel(this);
    m_ui->m_pDeviceTreeView->setModel(m_model);
    m_ui->m_pDeviceTreeView->expandAll();
    SelectFirstItem();
    connect(m_ui->m_pDeviceTreeView->selectionModel(), &QItemSelectionModel::selectionChanged, this,
        [this] { emit SignalShowDeviceFram(GetCurrentIndex()); });
}

CDeviceResourceMgr::~CDeviceResourceMgr() = default;

DeviceResourceType CDeviceResourceMgr::GetDeviceType(const QModelIndex& index) const
{
    return m_model->GetDeviceType(index);
}

QModelIndex CDeviceResourceMgr::GetCurrentIndex() const
{
    return m_ui->m_pDeviceTreeView->currentIndex();
}

void CDeviceResourceMgr::SelectFirstItem()
{
    // Without any type that is "Add Device Type", which opens its dialog.
    const QModelIndex first = m_model->index(0, 0);
    m_ui->m_pDeviceTreeView->setCurrentIndex(
        GetDeviceType(first) == DeviceResourceType::AddDeviceType ? QModelIndex() : first);
}

void CDeviceResourceMgr::SetInstruction(const QString& text)
{
    m_ui->m_pLableInfo->setText(text);
}

void CDeviceResourceMgr::RefreshDeviceTypes()
{
    m_model->RefreshDeviceTypes();
    m_ui->m_pDeviceTreeView->expandAll();
}

void CDeviceResourceMgr::UpdateDeviceTypeList(bool showAddItem)
{
    m_model->ShowAddDeviceTypeItem(showAddItem);
}
