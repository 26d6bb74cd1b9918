#include "ui/Groups/GroupElementKind.h"

#include "api/ItemRole.h"
#include "logical/Entity/GroupManager.h"
#include "platform/modexa/Client.h"
#include "ui/Groups/GroupMgrInterface.h"

using namespace sentrel;

namespace {

bool HasDefaultName(const CCamera& camera)
{
    return camera.GetChannelType() != ChannelKind::Zero;
}

bool HasDefaultName(const CAlarmInputNode& input)
{
    return input.GetAlarmInputType() == AlarmInputKind::Local || input.GetAlarmInputType() == AlarmInputKind::Ip;
}

bool HasDefaultName(const CDecodeOutputNode&)
{
    return false;
}

template <class Node> std::optional<GroupElementKind::Element> FindNode(ID id)
{
    const auto node = Rivet::The<CGroupManager>().Elements<Node>().Find(id);
    if (!node)
        return std::nullopt;
    return GroupElementKind::Element{
        QString::fromStdString(node->GetName()), node->GetGroupID(), node->GetSequence(), HasDefaultName(*node)};
}

} // namespace

GroupElementKind GroupElementKind::Get(Number number)
{
    using Operations = CGroupMgrInterface;
    if (number == Cameras) {
        return {ItemRole::CameraId, &FindNode<CCamera>, &Operations::DeleteCameras, &Operations::ModifyCameraName,
            &Operations::MoveCamera, tr("Modify Camera"), &Operations::RestoreCameraName, tr("Update Camera Name"),
            tr("Update camera name failed!"), ErrorNo::CameraInGroup, tr("Camera already exists."),
            {{ErrorNo::CamerasFull, tr("Already has maximum cameras.")},
                {ErrorNo::GroupHasAllCameras, tr("This group has maximum cameras.")}}};
    }
    if (number == AlarmInputs) {
        return {ItemRole::AlarmInputId, &FindNode<CAlarmInputNode>, &Operations::DeleteAlarmInputs,
            &Operations::ModifyAlarmInputName, &Operations::MoveAlarmInput, tr("Modify Alarm Input"),
            &Operations::RestoreAlarmInputName, tr("Update Alarm Input Name"), tr("Update alarm input name failed!"),
            ErrorNo::AlarmInputInGroup, tr("Alarm input has already existed."),
            {{ErrorNo::AlarmInputsFull, tr("Already has maximum alarm inputs.")},
                {ErrorNo::GroupHasAllAlarmInputs, tr("This group has maximum alarm inputs.")}}};
    }
    return {ItemRole::DecodeOutputId, &FindNode<CDecodeOutputNode>, &Operations::DeleteDecodeOutputs,
        &Operations::ModifyDecodeOutputName, &Operations::MoveDecodeOutput, tr("Modify Decode Output")};
}

QString GroupElementKind::MoveBefore(const std::vector<ID>& ids, ID targetGroupId, ID anchorId) const
{
    QString reason; // a limit, else that of the first failure
    QStringList failed;
    std::size_t present = 0;
    for (const ID id : ids) {
        const std::optional<Element> element = Find(id);
        if (!element)
            continue;
        int index = CGroupMgrInterface::AtEnd;
        if (const auto anchor = Find(anchorId); anchor && anchor->GroupId == targetGroupId) {
            const bool leavesGap = element->GroupId == targetGroupId && element->Index < anchor->Index;
            index = leavesGap ? anchor->Index - 1 : anchor->Index;
        }
        if (Move(id, element->GroupId, targetGroupId, index) || AlreadyInGroupText.isEmpty())
            continue;
        const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
        const bool isOwn = error.Module == ErrorModule::Client;
        if (isOwn && error.Code == AlreadyInGroup) {
            ++present;
            continue;
        }
        if (isOwn && Limits.contains(error.Code))
            reason = Limits.at(error.Code);
        else if (reason.isEmpty())
            reason = Modexa::Controller().GetErrorInfoByCode(error.Module, error.Code);
        failed << element->Name;
    }
    if (!failed.isEmpty())
        return tr("Operating failed!") + ' ' + reason + ' ' + tr("Failed list:") + '\n' + failed.join('\n') + '\n';
    return present == ids.size() ? AlreadyInGroupText : QString();
}

QString GroupElementKind::RestoreNames(const std::vector<ID>& ids) const
{
    QString failed;
    for (const ID id : ids) {
        const std::optional<Element> element = Find(id);
        if (element && element->HasDefaultName && !RestoreName(id))
            failed += '\n' + element->Name + ": " + Modexa::Controller().GetErrorInfo();
    }
    return failed.isEmpty() ? QString() : RestoreFailed + ' ' + tr("Failed list:") + failed;
}
