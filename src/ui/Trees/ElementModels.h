/*
 * Declares a list model and a tree model for each of three kinds of element. A list model keeps a
 * reference to its group, observes it, and overrides InsertElementRow to turn an ID into a row.
 * The tree models differ only in title, node kind and the list they create; GetListModel leads
 * from a tree to its list.
 */
#pragma once

#include "api/ItemRole.h"
#include "logical/Entity/Group.h"
#include "platform/modexa/models/ElementListModels.h"
#include "platform/toolkit/CombinationModel.h"
#include "ui/Trees/Observation.h"

// The elements of one kind in one group. A list model has a row for each; a tree model shows these rows under a node.

namespace ElementColumn {
// The order must match MakeCells, which fills a row by position. Count stays last, so that it
// equals the number of columns, 3.
enum : int { Name = 0, Address = 1, SerialNo = 2, Count = 3 };
}

class CEncodeCameraListModel final : public Modexa::CAbstractCameraListModel {
    Q_OBJECT

public:
    CEncodeCameraListModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);

private:
    // Gets an ID only, so the camera has to be found in m_group first.
    void InsertElementRow(sentrel::ID cameraId, int row) override;
    void AddCameraRow(const Rivet::CScopedRefptr<sentrel::CCamera>& camera, int row);

    // Must stand before m_observation, which is built from *m_group. Members are destroyed in
    // reverse order, so the observation ends while the group is still held.
    const Rivet::CScopedRefptr<sentrel::CGroup> m_group;
    const CObservation<sentrel::CGroup, IGroupObserver> m_observation{*m_group, *this};
};

class CAlarmInputModel final : public Modexa::CAbstractGroupAlarmInputModel {
    Q_OBJECT

public:
    CAlarmInputModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);

    Rivet::CScopedRefptr<sentrel::CAlarmInputNode> FindAlarmInput(sentrel::ID nodeId) const; // null without a row

private:
    // Does nothing for an unknown ID or an input that has a row already.
    void InsertElementRow(sentrel::ID nodeId, int row) override;
    void AddAlarmInputRow(const Rivet::CScopedRefptr<sentrel::CAlarmInputNode>& input, int row);

    const Rivet::CScopedRefptr<sentrel::CGroup> m_group;
    const CObservation<sentrel::CGroup, IGroupObserver> m_observation{*m_group, *this};
};

class CDecodeOutputListModel final : public Modexa::CAbstractDecodeOutputNodeListModel {
    Q_OBJECT

public:
    CDecodeOutputListModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);

    Rivet::CScopedRefptr<sentrel::CDecodeOutputNode> FindDecodeOutput(sentrel::ID nodeId) const; // null without a row

private:
    void InsertElementRow(sentrel::ID nodeId, int row) override;
    void AddDecodeOutputRow(const Rivet::CScopedRefptr<sentrel::CDecodeOutputNode>& output, int row);

    const Rivet::CScopedRefptr<sentrel::CGroup> m_group;
    const CObservation<sentrel::CGroup, IGroupObserver> m_observation{*m_group, *this};
};

class CElementTreeModel : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    // Number 0 is the first model added, so a derived class must add its list before any other
    // model.
    QStandardItemModel* GetListModel() const { return GetModel(0); }

protected:
    // The node alone; the derived class adds its list.
    CElementTreeModel(const QString& text, ItemRole::NodeKind kind, QObject* parent);
};

class CEncodeCameraTreeModel : public CElementTreeModel {
    Q_OBJECT

public:
    CEncodeCameraTreeModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
};

class CAlarmInputTreeModel : public CElementTreeModel {
    Q_OBJECT

public:
    CAlarmInputTreeModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
};

// For plug-ins; the client itself has no use for it.
class CDecodeOutputTreeModel : public CElementTreeModel {
    Q_OBJECT

public:
    CDecodeOutputTreeModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
};
