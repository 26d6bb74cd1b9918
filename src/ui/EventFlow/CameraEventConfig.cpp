#include "ui/EventFlow/CameraEventConfig.h"

#include "logical/Entity/Camera.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/SortFilterModel.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/CheckedModels.h"

using sentrel::CCamera;
using sentrel::ClientLinkageParam;
using SentrelGUIToolkit::CSortFilterModel;

namespace {

class CCameraItem : public IEventItem {
public:
    explicit CCameraItem(Rivet::CScopedRefptr<CCamera> camera)
        : m_camera(std::move(camera))
    {
    }

    CCamera& GetCamera() const { return *m_camera; }

    QString GetName() const override { return SentrelGUIToolkit::ConvertToUnicode(m_camera->GetName()); }

    std::optional<EventConfigTarget> GetTarget() const override
    {
        if (!m_camera->IsValid())
            return std::nullopt;
        return EventConfigTarget{.userId = m_camera->GetUserID(),
            .channel = m_camera->GetChannelNo(),
            .name = GetName(),
            .deviceId = m_camera->GetDeviceID(),
            .category = m_camera->GetDeviceCategory()};
    }

    QString GetOfflineText() const override
    {
        return m_camera->IsChannelOnline() ? QString() : CCameraEventConfig::tr("Camera is offline.");
    }

    ClientLinkageParam GetLinkage(int clientEvent) const override
    {
        ClientLinkageParam linkage;
        return m_camera->GetEventParam(&linkage, clientEvent) ? linkage : ClientLinkageParam();
    }

    sentrel::LinkageChange DescribeLinkage() const override
    {
        return {m_camera->GetPID(), m_camera->GetDeviceID(), m_camera->GetElementID()};
    }

    void WriteLog() const override { Modexa::Controller().WriteCameraEventConfigLog(m_camera->GetCameraStruct()); }

private:
    const Rivet::CScopedRefptr<CCamera> m_camera;
};

} // namespace

CSortFilterModel* CCameraEventConfig::KeepRealCameras(QAbstractItemModel& cameras, QObject* parent)
{
    auto* filter = new CSortFilterModel(parent);
    filter->setFilterRole(ItemRole::ChannelType);
    filter->setFilterRegularExpression(QStringLiteral("0|1")); // analog and IP
    filter->setSourceModel(&cameras);
    return filter;
}

CCamera* CCameraEventConfig::GetCamera() const
{
    return GetItem() ? &static_cast<CCameraItem*>(GetItem())->GetCamera() : nullptr;
}

std::unique_ptr<IEventItem> CCameraEventConfig::FindItem(const QModelIndex& index)
{
    const auto camera = CEncodeGroupMgrModel::GetCamera(index);
    return camera ? std::make_unique<CCameraItem>(camera) : nullptr;
}

std::optional<EventItems> CCameraEventConfig::ChooseCopyTargets(CEventParamCopy& dialog)
{
    auto* model = new CCheckedEncodeGroupModel(&dialog);
    dialog.SetTreeModel(KeepRealCameras(*model, model), ItemRole::CameraId,
        QRegularExpression(QStringLiteral("^%1$").arg(GetCamera()->GetID().AsUnsigned())));
    if (dialog.exec() != QDialog::Accepted)
        return std::nullopt;
    EventItems items;
    for (const auto& camera : model->GetCheckedCameras())
        items.push_back(std::make_unique<CCameraItem>(camera));
    return items;
}
