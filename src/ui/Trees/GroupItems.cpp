#include "ui/Trees/GroupItems.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"
#include "ui/Trees/GroupIcon.h"

namespace Modexa {

using namespace sentrel;
using Rivet::CScopedRefptr;
using SentrelGUIToolkit::ConvertToUnicode;

template <class Item> static QVariant NameData(const Item& item, ItemRole::NodeKind kind, int idRole, int role)
{
    if (role == idRole)
        return item.GetEntity()->GetID().AsUnsigned();
    if (role == ItemRole::NodeType)
        return int(kind);
    const QVariant stored = item.QStandardItem::data(role);
    return role == ItemRole::CheckState ? stored.toInt() : stored;
}

static QVariant AddressData(const QStandardItem& item, int role)
{
    return role == ItemRole::SortKey ? SentrelGUIToolkit::IPToFullString(item.text()) : item.QStandardItem::data(role);
}

template <class Item> static void UpdateName(Item& item)
{
    item.setText(ConvertToUnicode(item.GetEntity()->GetName()));
}

template <class Item> static void UpdateAddress(Item& item)
{
    item.setText(ConvertToUnicode(item.GetEntity()->GetDeviceAddress()));
}

CGroupNickNameItem::CGroupNickNameItem(const CScopedRefptr<CGroup>& group)
    : CGroupItem(group)
{
    ShowName();
    setIcon(CGroupIcon::GetRowIcon("Group"));
    setData(int(ItemRole::Group), ItemRole::NodeType);
    setData(group->GetID().AsUnsigned(), ItemRole::GroupId);
    setData(int(Qt::Unchecked), ItemRole::CheckState);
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
    , m_record(camera->GetCameraStruct())
{
    UpdateName(*this);
    ShowOnline(camera->IsChannelOnline());
}

QVariant CCameraNickNameItem::data(int role) const
{
    switch (role) {
    case ItemRole::ChannelNo:
        return unsigned(m_record.ChannelNo);
    case ItemRole::ChannelType:
        return m_record.ChannelType;
    case ItemRole::CameraRecord:
        return QVariant::fromValue(m_record);
    default:
        return NameData(*this, ItemRole::Camera, ItemRole::CameraId, role);
    }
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

QVariant CCameraIPAddressItem::data(int role) const
{
    return AddressData(*this, role);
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
}

QVariant CAlarmInputNickNameItem::data(int role) const
{
    return NameData(*this, ItemRole::AlarmInput, ItemRole::AlarmInputId, role);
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

QVariant CAlarmInputIPAddressItem::data(int role) const
{
    return AddressData(*this, role);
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
    setData(unsigned(output->GetDecodeOutputNo()), ItemRole::DecodeOutputNo);
}

QVariant CDecodeOutputNickNameItem::data(int role) const
{
    return NameData(*this, ItemRole::DecodeOutput, ItemRole::DecodeOutputId, role);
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

QVariant CDecodeOutputNodeIPAddressItem::data(int role) const
{
    return AddressData(*this, role);
}

void CDecodeOutputNodeIPAddressItem::OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event)
{
    if (event.GetStateType() == CDecodeOutputNodeEvent::Online)
        UpdateAddress(*this);
}

} // namespace Modexa
