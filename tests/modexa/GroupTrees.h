/*
 * Builds a live tree out of the group manager's contents, with one submodel for each group: an
 * item with the group's name as the root and a list of its cameras below. The classes watch what
 * they show, from their constructors to their destructors, and the overrides are there for the
 * bases to call when something changes. Items and lists hold a counted reference to their group or
 * camera, so it still exists when they stop observing it, even if the manager has dropped it.
 */
#pragma once

#include "api/ItemRole.h"
#include "logical/Entity/GroupManager.h"
#include "platform/modexa/models/AbstractGroupManagerModel.h"
#include "platform/modexa/models/AbstractGroupModel.h"
#include "platform/modexa/models/ElementListModels.h"
#include "platform/modexa/models/GroupTreeItems.h"

// The smallest tree of groups and cameras that can stand on the bases of the group trees.
namespace trees {

using sentrel::ID;
template <class T> using Ref = Rivet::CScopedRefptr<T>;

class CameraItem final : public Modexa::CBaseCameraItem {
public:
    explicit CameraItem(const Ref<sentrel::CCamera>& camera)
        : m_camera(camera)
    {
        m_camera->AddObserver(this);
        setText(QString::fromStdString(m_camera->GetName()));
        // CameraList::RemoveElementRow() finds the row by this value.
        setData(m_camera->GetID().AsUnsigned(), ItemRole::CameraId);
    }
    ~CameraItem() override { m_camera->RemoveObserver(this); }

private:
    void OnCameraEvent(const Modexa::CCameraEvent& event) override
    {
        // Other events, such as a camera going off line, leave the text as it is.
        if (event.GetStateType() == Modexa::CCameraEvent::NameChanged)
            setText(QString::fromStdString(m_camera->GetName()));
    }

    const Ref<sentrel::CCamera> m_camera;
};

class CameraList final : public Modexa::CAbstractCameraListModel {
public:
    CameraList(const Ref<sentrel::CGroup>& group, QObject* parent)
        : CAbstractCameraListModel(parent)
        , m_group(group)
    {
        m_group->AddObserver(this);
        for (const auto& camera : m_group->GetCameras())
            appendRow(new CameraItem(camera));
    }
    ~CameraList() override { m_group->RemoveObserver(this); }

private:
    void InsertElementRow(ID id, int row) override
    {
        // The camera may have left the group again by the time its notice arrives. No row is made
        // then.
        if (const auto camera = m_group->FindCamera(id))
            insertRow(row, new CameraItem(camera));
    }
    void RemoveElementRow(ID id) override
    {
        // An ID without a row is passed over, which fits InsertElementRow() leaving out cameras
        // that are already gone. The search ends at the first match, as the removal shifts the
        // rows behind it.
        for (int row = 0; row < rowCount(); ++row) {
            if (index(row, 0).data(ItemRole::CameraId).toUInt() == id.AsUnsigned()) {
                removeRow(row);
                return;
            }
        }
    }

    const Ref<sentrel::CGroup> m_group;
};

class GroupItem final : public Modexa::CBaseGroupItem {
public:
    explicit GroupItem(const Ref<sentrel::CGroup>& group)
        : m_group(group)
    {
        m_group->AddObserver(this);
        setText(QString::fromStdString(m_group->GetName()));
    }
    ~GroupItem() override { m_group->RemoveObserver(this); }

private:
    void OnGroupEvent(const Modexa::CGroupEvent& event) override
    {
        if (event.GetStateType() == Modexa::CGroupEvent::NameChanged)
            setText(QString::fromStdString(m_group->GetName()));
    }

    const Ref<sentrel::CGroup> m_group;
};

class GroupTree final : public Modexa::CAbstractGroupManagerModel {
public:
    GroupTree()
        : CAbstractGroupManagerModel(nullptr)
    {
        Manager().AddObserver(this);
        for (const auto& group : Manager().GetGroups())
            AddGroupModel(group->GetID());
    }
    ~GroupTree() override { Manager().RemoveObserver(this); }

private:
    // The tree holds no reference to the manager, which must still exist when the tree is
    // destroyed.
    static sentrel::CGroupManager& Manager() { return *Rivet::CSingleton<sentrel::CGroupManager>::Instance(); }

    Modexa::CAbstractGroupModel* CreateGroupModel(ID id) override
    {
        const auto group = Manager().FindGroup(id);
        // A group that is already deleted gets no submodel.
        if (!group)
            return nullptr;
        auto* model = new Modexa::CAbstractGroupModel(id, this);
        model->appendRow(new GroupItem(group));
        // The item must be in place first: in an empty model index(0, 0) is invalid, and the
        // cameras would have no row to hang under.
        model->SetRootIndex(model->index(0, 0));
        model->AddModel(new CameraList(group, model));
        return model;
    }
};

} // namespace trees
