/*
 * Answers the roles of the cells in the group trees. A name cell handles its own roles first, then
 * the buttons if it has them, and leaves the rest to CommonData, which ends at the data stored in
 * QStandardItem. Notices from the group or element arrive in the event methods, which update the
 * kept name or online flag through ShowName or ShowOnline and so tell the views. A device cell
 * keeps no text and asks its element at each call.
 */
#include "ui/Trees/GroupItems.h"

#include "platform/toolkit/Text.h"
#include "ui/Trees/GroupIcon.h"

#include <QCoreApplication>

namespace Modexa {

using namespace sentrel;
using Rivet::CScopedRefptr;
using SentrelGUIToolkit::ConvertToUnicode;

static bool IsText(int role)
{
    return role == Qt::DisplayRole || role == Qt::EditRole;
}

// Invalid for other roles.
static QVariant ButtonData(int role, bool hasModifyButton)
{
    if (role == ItemRole::FirstButtonPixmap)
        return CGroupIcon::GetDeleteIcon();
    if (role == ItemRole::FirstButtonText)
        return QCoreApplication::translate("CGroupModel", "Delete");
    // A row without this button falls through to the invalid value, and the caller goes on to
    // CommonData.
    if (role == ItemRole::SecondButtonPixmap && hasModifyButton)
        return CGroupIcon::GetEditIcon();
    if (role == ItemRole::SecondButtonText && hasModifyButton)
        return QCoreApplication::translate("CGroupModel", "Modify");
    return {};
}

// The template's members are defined here and not in the header, so a class that calls them from
// another source file would need an explicit instantiation to link.
template <class Base, class Entity>
CEntityItem<Base, Entity>::CEntityItem(const CScopedRefptr<Entity>& entity)
    : m_entity(entity)
    , m_name(ConvertToUnicode(entity->GetName()))
{
}

template <class Base, class Entity>
QVariant CEntityItem<Base, Entity>::CommonData(int role, int idRole, const char* icon) const
{
    if (IsText(role))
        return m_name;
    if (role == Qt::DecorationRole)
        return CGroupIcon::GetRowIcon(icon);
    // Unsigned, as in the value that GetGroupIndexByGroupID searches for.
    if (role == idRole)
        return m_entity->GetID().AsUnsigned();
    // Named in full, because a plain data(role) would call the override again and never end. A
    // check state that was never stored is an invalid value, which toInt() turns into 0.
    const QVariant stored = QStandardItem::data(role);
    return role == ItemRole::CheckState ? stored.toInt() : stored;
}

template <class Base, class Entity> void CEntityItem<Base, Entity>::ShowName()
{
    // The copy has to be renewed before the views are told, since they read it through data().
    m_name = ConvertToUnicode(m_entity->GetName());
    this->emitDataChanged();
}

template <class Base, class Entity> void CEntityItem<Base, Entity>::ShowOnline(bool online)
{
    m_online = online;
    // The device cells get no notices, so the whole row is reported: with 3 columns, from column 0
    // to column 2. A cell that isn't in a model yet has nobody to tell.
    if (QStandardItemModel* model = this->model())
        emit model->dataChanged(this->index(), this->index().siblingAtColumn(model->columnCount() - 1));
}

CGroupNickNameItem::CGroupNickNameItem(const CScopedRefptr<CGroup>& group, const Look& look)
    : CGroupItem(group)
    , m_look(look)
{
    setEditable(false);
}

QVariant CGroupNickNameItem::data(int role) const
{
    switch (role) {
    case ItemRole::NodeType:
        return int(m_look.Kind);
    case ItemRole::GroupName:
        return m_name;
    case ItemRole::CategoryText:
        // A category "Encode" gives "-Encode", ready to follow the group's name. Without a
        // category the value is invalid.
        return m_look.Category ? QString('-' + m_look.Category()) : QVariant();
    default:
        const QVariant button = ButtonData(role, m_look.HasModifyButton);
        return button.isValid() ? button : CommonData(role, ItemRole::GroupId, "Group");
    }
}

void CGroupNickNameItem::OnGroupEvent(const CGroupEvent& event)
{
    // Other events don't touch what this cell shows.
    if (event.GetStateType() == CGroupEvent::NameChanged)
        ShowName();
}

CCameraNickNameItem::CCameraNickNameItem(const CScopedRefptr<CCamera>& camera)
    : CCameraItem(camera)
{
    // Notices tell of changes only, so the first state is read here. m_observation is a member and
    // thus already set up when this body runs.
    m_online = camera->IsChannelOnline();
}

QVariant CCameraNickNameItem::data(int role) const
{
    switch (role) {
    case ItemRole::NodeType:
        return int(ItemRole::Camera);
    case ItemRole::ChannelNo:
        return unsigned(m_entity->GetChannelNo());
    case ItemRole::ChannelType:
        return m_entity->GetChannelType();
    case ItemRole::CameraRecord:
        // Works through the Q_DECLARE_METATYPE in the header; a reader takes the record out with
        // value<CameraStruct>().
        return QVariant::fromValue(m_entity->GetCameraStruct());
    default:
        const QVariant button = ButtonData(role, true);
        return button.isValid() ? button : CommonData(role, ItemRole::CameraId, m_online ? "Camera" : "CameraOffline");
    }
}

void CCameraNickNameItem::OnCameraEvent(const CCameraEvent& event)
{
    const int state = event.GetStateType();
    // ChannelOffline passes the outer test and gives false in the comparison, so one call serves
    // both states.
    if (state == CCameraEvent::ChannelOnline || state == CCameraEvent::ChannelOffline)
        ShowOnline(state == CCameraEvent::ChannelOnline);
    else if (state == CCameraEvent::NameChanged)
        ShowName();
}

CAlarmInputNickNameItem::CAlarmInputNickNameItem(const CScopedRefptr<CAlarmInputNode>& input)
    : CAlarmInputItem(input)
{
    m_online = input->IsOnline();
}

QVariant CAlarmInputNickNameItem::data(int role) const
{
    if (role == ItemRole::NodeType)
        return int(ItemRole::AlarmInput);
    // Has to come before CommonData, which would answer a button role from the stored data.
    if (const QVariant button = ButtonData(role, true); button.isValid())
        return button;
    return CommonData(role, ItemRole::AlarmInputId, m_online ? "AlarmInputOnline" : "AlarmInputOffline");
}

void CAlarmInputNickNameItem::OnAlarmInputEvent(const CGroupAlarmInputEvent& event)
{
    const int state = event.GetStateType();
    if (state == CGroupAlarmInputEvent::Online || state == CGroupAlarmInputEvent::Offline)
        ShowOnline(state == CGroupAlarmInputEvent::Online);
    else if (state == CGroupAlarmInputEvent::NameChanged)
        ShowName();
}

CDecodeOutputNickNameItem::CDecodeOutputNickNameItem(const CScopedRefptr<CDecodeOutputNode>& output)
    : CDecodeOutputNodeItem(output)
{
    m_online = output->IsOnline();
}

QVariant CDecodeOutputNickNameItem::data(int role) const
{
    // A decode output's row offers neither Delete nor Modify, so ButtonData isn't asked.
    if (role == ItemRole::NodeType)
        return int(ItemRole::DecodeOutput);
    if (role == ItemRole::DecodeOutputNo)
        return unsigned(m_entity->GetDecodeOutputNo());
    return CommonData(role, ItemRole::DecodeOutputId, m_online ? "DecodeOutput" : "DecodeOutputDisable");
}

void CDecodeOutputNickNameItem::OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event)
{
    const int state = event.GetStateType();
    if (state == CDecodeOutputNodeEvent::Online || state == CDecodeOutputNodeEvent::Offline)
        ShowOnline(state == CDecodeOutputNodeEvent::Online);
    else if (state == CDecodeOutputNodeEvent::NameChanged)
        ShowName();
}

// The getter is a pointer to a member function, so that one class serves both the address and the
// serial number.
CDeviceTextItem::CDeviceTextItem(const IAbstractDeviceElement& element, Getter text)
    : m_element(element)
    , m_text(text)
{
}

QVariant CDeviceTextItem::data(int role) const
{
    if (!IsText(role) && role != ItemRole::SortKey)
        return QStandardItem::data(role);
    const QString text = ConvertToUnicode((m_element.*m_text)());
    return IsText(role) ? text : SentrelGUIToolkit::IPToFullString(text);
}

} // namespace Modexa
