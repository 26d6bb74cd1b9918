#include "ui/Trees/GroupItems.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/GroupIcon.h"

namespace Modexa {

using namespace sentrel;
using Rivet::CScopedRefptr;
using SentrelGUIToolkit::ConvertToUnicode;

static void Identify(QStandardItem& item, ItemRole::NodeKind kind, int idRole, ID id)
{
    item.setData(id.AsUnsigned(), idRole);
    item.setData(int(kind), ItemRole::NodeType);
    item.setData(int(Qt::Unchecked), ItemRole::CheckState);
}

template <class Item> static void UpdateName(Item& item)
{
    item.setText(ConvertToUnicode(item.GetEntity()->GetName()));
}

template <class Item> static void UpdateAddress(Item& item)
{
    const QString address = ConvertToUnicode(item.GetEntity()->GetDeviceAddress());
    item.setText(address);
    item.setData(SentrelGUIToolkit::IPToFullString(address), ItemRole::SortKey);
}

CGroupNickNameItem::CGroupNickNameItem(const CScopedRefptr<CGroup>& group)
    : CGroupItem(group)
{
    ShowName();
    setIcon(CGroupIcon::GetRowIcon("Group"));
    Identify(*this, ItemRole::Group, ItemRole::GroupId, group->GetID());
}

void CGroupNickNameItem::OnGroupEvent(const CGroupEvent& event)
{
    if (event.GetStateType() == CGroupEvent::NameChanged)
        ShowName();
}

void CGroupNickNameItem::ShowName()
{
    const QString name = ConvertToUnicode(m_entity->GetName());
    setData(name, ItemRole::GroupName);
    setText(name);
}

CCameraNickNameItem::CCameraNickNameItem(const CScopedRefptr<CCamera>& camera)
    : CCameraItem(camera)
{
    UpdateName(*this);
    ShowOnline(camera->IsChannelOnline());
    Identify(*this, ItemRole::Camera, ItemRole::CameraId, camera->GetID());
    setData(unsigned(camera->GetChannelNo()), ItemRole::ChannelNo);
    setData(camera->GetChannelType(), ItemRole::ChannelType);
    setData(QVariant::fromValue(camera->GetCameraStruct()), ItemRole::CameraRecord);
}

void CCameraNickNameItem::OnCameraEvent(const CCameraEvent& event)
{
    const int state = event.GetStateType();
    if (state == CCameraEvent::ChannelOnline || state == CCameraEvent::ChannelOffline)
        ShowOnline(state == CCameraEvent::ChannelOnline);
    else if (state == CCameraEvent::NameChanged)
        UpdateName(*this);
}

void CCameraNickNameItem::ShowOnline(bool online)
{
    setIcon(CGroupIcon::GetRowIcon(online ? "Camera" : "CameraOffline"));
}

CCameraIPAddressItem::CCameraIPAddressItem(const CScopedRefptr<CCamera>& camera)
    : CCameraItem(camera)
{
    UpdateAddress(*this);
}

void CCameraIPAddressItem::OnCameraEvent(const CCameraEvent& event)
{
    if (event.GetStateType() == CCameraEvent::ChannelOnline)
        UpdateAddress(*this);
}

CAlarmInputNickNameItem::CAlarmInputNickNameItem(const CScopedRefptr<CAlarmInputNode>& input)
    : CAlarmInputItem(input)
{
    UpdateName(*this);
    ShowOnline(input->IsOnline());
    Identify(*this, ItemRole::AlarmInput, ItemRole::AlarmInputId, input->GetID());
}

void CAlarmInputNickNameItem::OnAlarmInputEvent(const CGroupAlarmInputEvent& event)
{
    const int state = event.GetStateType();
    if (state == CGroupAlarmInputEvent::Online || state == CGroupAlarmInputEvent::Offline)
        ShowOnline(state == CGroupAlarmInputEvent::Online);
    else if (state == CGroupAlarmInputEvent::NameChanged)
        UpdateName(*this);
}

void CAlarmInputNickNameItem::ShowOnline(bool online)
{
    setIcon(CGroupIcon::GetRowIcon(online ? "AlarmInputOnline" : "AlarmInputOffline"));
}

CAlarmInputIPAddressItem::CAlarmInputIPAddressItem(const CScopedRefptr<CAlarmInputNode>& input)
    : CAlarmInputItem(input)
{
    UpdateAddress(*this);
}

void CAlarmInputIPAddressItem::OnAlarmInputEvent(const CGroupAlarmInputEvent& event)
{
    if (event.GetStateType() == CGroupAlarmInputEvent::Online)
        UpdateAddress(*this);
}

CDecodeOutputNickNameItem::CDecodeOutputNickNameItem(const CScopedRefptr<CDecodeOutputNode>& output)
    : CDecodeOutputNodeItem(output)
{
    UpdateName(*this);
    ShowOnline(output->IsOnline());
    Identify(*this, ItemRole::DecodeOutput, ItemRole::DecodeOutputId, output->GetID());
    setData(unsigned(output->GetDecodeOutputNo()), ItemRole::DecodeOutputNo);
}

void CDecodeOutputNickNameItem::OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event)
{
    const int state = event.GetStateType();
    if (state == CDecodeOutputNodeEvent::Online || state == CDecodeOutputNodeEvent::Offline)
        ShowOnline(state == CDecodeOutputNodeEvent::Online);
    else if (state == CDecodeOutputNodeEvent::NameChanged)
        UpdateName(*this);
}

void CDecodeOutputNickNameItem::ShowOnline(bool online)
{
    setIcon(CGroupIcon::GetRowIcon(online ? "DecodeOutput" : "DecodeOutputDisable"));
}

CDecodeOutputNodeIPAddressItem::CDecodeOutputNodeIPAddressItem(const CScopedRefptr<CDecodeOutputNode>& output)
    : CDecodeOutputNodeItem(output)
{
    UpdateAddress(*this);
}

void CDecodeOutputNodeIPAddressItem::OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event)
{
    if (event.GetStateType() == CDecodeOutputNodeEvent::Online)
        UpdateAddress(*this);
}

} // namespace Modexa
