#pragma once

#include "logical/Entity/Group.h"
#include "platform/modexa/models/AbstractGroupManagerModel.h"

// All groups in display order, in one tree that follows the group manager. Each page makes its own. GUI thread.
//
// A row comes and goes a moment after the change that made it, and a move is a removal and an insertion: keep ids, not
// rows. The look-ups take an index of the model itself and give null for a row of another kind and for an unknown id.
class CBaseGroupMgrModel : public Modexa::CAbstractGroupManagerModel {
    Q_OBJECT

public:
    // The outcome of importing one device into a group.
    struct DeviceImportGroupResult {
        unsigned DeviceId = sentrel::ID().AsUnsigned();
        std::string DevicePID;
        std::string CreateGroupName; // empty when the group was there
        std::vector<unsigned> ImportedCameras;
        std::vector<sentrel::AbstractChannelStruct> FailedImportCameras;
        std::vector<unsigned> ImportedAlarmInputs;
        std::vector<sentrel::AbstractAlarmInputStruct> FailedImportedAlarmInputs;
        std::vector<unsigned> ImportedDecodeOutputs;
        std::vector<sentrel::AbstractDecodeOutputStruct> FailedImportedDecodeOutputs;
        int ErrorModule = 0;
        int ErrorCode = 0;
    };

    ~CBaseGroupMgrModel() override;

    QModelIndex GetGroupIndexByGroupID(sentrel::ID groupId) const; // invalid without a row

signals:
    void SignalDeviceImportGroupSucceed(CBaseGroupMgrModel::DeviceImportGroupResult result);
    void SignalDeviceImportGroupFailed(CBaseGroupMgrModel::DeviceImportGroupResult result);

protected:
    using GroupModelMaker = Modexa::CAbstractGroupModel* (*)(const Rivet::CScopedRefptr<sentrel::CGroup>&, QObject*);

    CBaseGroupMgrModel(GroupModelMaker makeGroupModel, QObject* parent);

private:
    class CNotices;

    Modexa::CAbstractGroupModel* CreateGroupModel(sentrel::ID groupId) final;
    void OnDeviceImportGroupEvent(const Modexa::CGroupMgrEvent& event);

    const GroupModelMaker m_makeGroupModel;
    std::unique_ptr<CNotices> m_notices;
};

Q_DECLARE_METATYPE(CBaseGroupMgrModel::DeviceImportGroupResult)

// Under each group a node with its cameras and a node with its alarm inputs.
class CGroupMgrModel : public CBaseGroupMgrModel {
    Q_OBJECT

public:
    explicit CGroupMgrModel(QObject* parent = nullptr);

    QStandardItemModel* GetGroupModel(const QModelIndex& node) const; // the list behind the node

    // These read the row's roles only, so the index may be one of a proxy or of an element list.
    static Rivet::CScopedRefptr<sentrel::CCamera> GetCamera(const QModelIndex& index);
    static Rivet::CScopedRefptr<sentrel::CAlarmInputNode> GetAlarmInput(const QModelIndex& index);
    static Rivet::CScopedRefptr<sentrel::CDecodeOutputNode> GetDecodeOutput(const QModelIndex& index);
};

// Under each group its cameras.
class CEncodeGroupMgrModel : public CBaseGroupMgrModel {
    Q_OBJECT

public:
    explicit CEncodeGroupMgrModel(QObject* parent = nullptr);

    static Rivet::CScopedRefptr<sentrel::CCamera> GetCamera(const QModelIndex& index);
    static Rivet::CScopedRefptr<sentrel::CCamera> FindCamera(sentrel::ID cameraId);
};

// Under each group its alarm inputs.
class CAlarmInputGroupMgrModel : public CBaseGroupMgrModel {
    Q_OBJECT

public:
    explicit CAlarmInputGroupMgrModel(QObject* parent = nullptr);

    Rivet::CScopedRefptr<sentrel::CAlarmInputNode> GetAlarmInput(const QModelIndex& index) const;
    static Rivet::CScopedRefptr<sentrel::CAlarmInputNode> FindAlarmInput(sentrel::ID nodeId);
};

// Under each group its decode outputs. For plug-ins; the client itself has no use for it.
class CDecodeGroupMgrModel : public CBaseGroupMgrModel {
    Q_OBJECT

public:
    explicit CDecodeGroupMgrModel(QObject* parent = nullptr);

    Rivet::CScopedRefptr<sentrel::CDecodeOutputNode> GetDecodeOutput(const QModelIndex& index) const;
};
