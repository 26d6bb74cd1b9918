#pragma once

#include "logical/Entity/Group.h"
#include "platform/modexa/models/GroupTreeItems.h"
#include "ui/Trees/Observation.h"

Q_DECLARE_METATYPE(sentrel::CameraStruct)

// The cells of the group trees. Each holds its group or element and follows it; none can be edited.
// What never changes in an element's row is answered, not stored: large trees are built much faster so.
namespace Modexa {

template <class Base, class Entity> class CEntityItem : public Base {
public:
    const Rivet::CScopedRefptr<Entity>& GetEntity() const { return m_entity; }

protected:
    explicit CEntityItem(const Rivet::CScopedRefptr<Entity>& entity)
        : m_entity(entity)
    {
        this->setEditable(false);
    }

    const Rivet::CScopedRefptr<Entity> m_entity;
};

using CGroupItem = CEntityItem<CBaseGroupItem, sentrel::CGroup>;
using CCameraItem = CEntityItem<CBaseCameraItem, sentrel::CCamera>;
using CAlarmInputItem = CEntityItem<CBaseAlarmInputNodeItem, sentrel::CAlarmInputNode>;
using CDecodeOutputNodeItem = CEntityItem<CBaseDecodeOutputNodeItem, sentrel::CDecodeOutputNode>;

class CGroupNickNameItem final : public CGroupItem {
public:
    explicit CGroupNickNameItem(const Rivet::CScopedRefptr<sentrel::CGroup>& group);

private:
    void OnGroupEvent(const CGroupEvent& event) override;
    void ShowName();

    const CObservation<sentrel::CGroup, IGroupObserver> m_observation{*m_entity, *this};
};

class CCameraNickNameItem final : public CCameraItem {
public:
    explicit CCameraNickNameItem(const Rivet::CScopedRefptr<sentrel::CCamera>& camera);

    QVariant data(int role) const override;

private:
    void OnCameraEvent(const CCameraEvent& event) override;
    void ShowOnline(bool online);

    const sentrel::CameraStruct m_record; // as it was when the row was built
    const CObservation<sentrel::CCamera, ICameraObserver> m_observation{*m_entity, *this};
};

class CCameraIPAddressItem final : public CCameraItem {
public:
    explicit CCameraIPAddressItem(const Rivet::CScopedRefptr<sentrel::CCamera>& camera);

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
    void ShowOnline(bool online);

    const CObservation<sentrel::CAlarmInputNode, IAlarmInputObserver> m_observation{*m_entity, *this};
};

class CAlarmInputIPAddressItem final : public CAlarmInputItem {
public:
    explicit CAlarmInputIPAddressItem(const Rivet::CScopedRefptr<sentrel::CAlarmInputNode>& input);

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
    void ShowOnline(bool online);

    const CObservation<sentrel::CDecodeOutputNode, IDecodeOutputObserver> m_observation{*m_entity, *this};
};

class CDecodeOutputNodeIPAddressItem final : public CDecodeOutputNodeItem {
public:
    explicit CDecodeOutputNodeIPAddressItem(const Rivet::CScopedRefptr<sentrel::CDecodeOutputNode>& output);

    QVariant data(int role) const override;

private:
    void OnDecodeOutputEvent(const CDecodeOutputNodeEvent& event) override;

    const CObservation<sentrel::CDecodeOutputNode, IDecodeOutputObserver> m_observation{*m_entity, *this};
};

} // namespace Modexa
