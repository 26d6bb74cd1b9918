#pragma once

#include "api/Device.h"
#include "logical/Entity/GroupElements.h"

#include <QString>

// The one place where the operator's changes of groups and their elements are made and logged. GUI thread.
// What is deleted together is one change, of which the database takes all or nothing.
// A failed deletion or change of a name, and a group that could not be added, are shown; to delete what is gone already
// fails without a message. Every failure leaves its reason as the last error. The models follow a moment later.
class CGroupMgrInterface {
public:
    using ID = sentrel::ID;
    static constexpr int AtEnd = -1;

    // Each into the group named after it, all as one change. The outcome also goes to the group manager's observers.
    static bool ImportDevices(const std::vector<const sentrel::IAbstractDevice*>& devices);

    static bool GetGroupIDByName(const QString& name, ID* groupId);
    static Rivet::CScopedRefptr<sentrel::CGroup> AddGroup(const QString& name, int index = AtEnd);
    static bool DeleteGroups(const std::vector<ID>& groupIds);
    static bool ModifyGroupName(ID groupId, const QString& name);
    static bool SetGroupIndex(ID groupId, int index); // counted without the moved group
    // In their order, directly before the anchor; to the end when there is no such group.
    static void MoveGroupsBefore(const std::vector<ID>& groupIds, ID anchorId);

    static bool DeleteCameras(const std::vector<ID>& cameraIds);
    static bool ModifyCameraName(ID cameraId, const QString& name);
    static bool MoveCamera(ID cameraId, ID sourceGroupId, ID targetGroupId, int index);

    static bool DeleteAlarmInputs(const std::vector<ID>& nodeIds);
    static bool ModifyAlarmInputName(ID nodeId, const QString& name);
    static bool MoveAlarmInput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index);

    static bool DeleteDecodeOutputs(const std::vector<ID>& nodeIds);
    static bool ModifyDecodeOutputName(ID nodeId, const QString& name);
    static bool MoveDecodeOutput(ID nodeId, ID sourceGroupId, ID targetGroupId, int index);

    // An answer for each element, in their order. A failure is not shown.
    template <class Node> using Additions = std::vector<typename sentrel::CGroupElements<Node>::Addition>;
    template <class Node>
    static Additions<Node> Add(const std::vector<typename Node::ElementType*>& elements, ID groupId, int index);

    // The device's name, "_" and the name that the element has there. A failure is not shown.
    static bool RestoreCameraName(ID cameraId);
    static bool RestoreAlarmInputName(ID nodeId);
};
