#pragma once

#include "api/ItemRole.h"
#include "logical/Entity/Group.h"
#include "platform/modexa/models/GroupTreeItems.h"
#include "ui/Trees/Observation.h"

Q_DECLARE_METATYPE(sentrel::CameraStruct)

// The cells of the group trees. Each holds its group or element and answers its roles from there: a tree of a
// thousand rows takes twice as long when it stores them.
namespace Modexa {

// The first cell of a row. Name and picture change with the notices only, so that views and proxies hear of it.
template <class Base, class Entity> class CEntityItem : public Base {
public:
    const Rivet::CScopedRefptr<Entity>& GetEntity() const { return m_entity; }

protected:
    explicit CEntityItem(const Rivet::CScopedRefptr<Entity>& entity);

    // The icon is named as for CGroupIcon.
    QVariant CommonData(int role, int idRole, const char* icon) const;
    void ShowName();
    void ShowOnline(bool online);

    const Rivet::CScopedRefptr<Entity> m_entity;
    QString m_name;
    bool m_online = false;
};

using CGroupItem = CEntityItem<CBaseGroupItem, sentrel::CGroup>;
using CCameraItem = CEntityItem<CBaseCameraItem, sentrel::CCamera>;
using CAlarmInputItem = CEntityItem<CBaseAlarmInputNodeItem, sentrel::CAlarmInputNode>;
using CDecodeOutputNodeItem = CEntityItem<CBaseDecodeOutputNodeItem, sentrel::CDecodeOutputNode>;

class CGroupNickNameItem final : public CGroupItem {
public:
    // How the row stands in one kind of tree.
    struct Look {
        ItemRole::NodeKind Kind = ItemRole::Group;
        QString (*Category)() = nullptr; // of its elements, when it has one kind only
        bool HasModifyButton = false;
    };

    CGroupNickNameItem(const Rivet::CScopedRefptr<sentrel::CGroup>& group, const Look& look);

    QVariant data(int role) const override;

private:
    void OnGroupEvent(const CGroupEvent& event) override;

    const Look m_look;
    const CObservation<sentrel::CGroup, IGroupObserver> m_observation{*m_entity, *this};
};

class CCameraNickNameItem final : public CCameraItem {
public:
    explicit CCameraNickNameItem(const Rivet::CScopedRefptr<sentrel::CCamera>& camera);

    QVariant data(int role) const override;

private:
    void OnCameraEvent(const CCameraEvent& event) override;

    const CObservation<sentrel::CCamera, ICameraObserver> m_observation{*m_entity, *this};
};

class CAlarmInputNickNameItem final : public CAlarmInputItem {
public:
    explicit CAlarmInputNickNameItem(const Rivet::CScopedRefptr<sentrel::CAlarmInputNode>& input);

    QVariant data(int role) const override;

private:
    void OnAlarmInputEvent(const CGroupAlarmInputEvent& event) override;

    const CObservation<sentrel::CAlarmInputNode, IAlarmInputObserver> m_observation{*m_entity, *this};
};

class CDecodeOutputNickNameItem final : public CDecodeOutputNodeItem {
public:
    explicit CDecodeOutputNickNameItem(const Rivet::CScopedRefptr<sentrel::CDecodeOutputNode>& output);

    QVariant data(int role) const override;

private:
    void OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event) override;

    const CObservation<sentrel::CDecodeOutputNode, IDecodeOutputObserver> m_observation{*m_entity, *this};
};

// A cell behind the name, with the address or the serial number of the element's device. The first cell holds the
// element, and tells of a change of the whole row when the device comes on line.
class CDeviceTextItem final : public SentrelGUIToolkit::CStandardItem {
public:
    using Getter = std::string (sentrel::IAbstractDeviceElement::*)() const;

    CDeviceTextItem(const sentrel::IAbstractDeviceElement& element, Getter text);

    QVariant data(int role) const override;

private:
    const sentrel::IAbstractDeviceElement& m_element;
    const Getter m_text;
};

} // namespace Modexa
