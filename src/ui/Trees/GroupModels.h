#pragma once

#include "api/ItemRole.h"
#include "logical/Entity/Group.h"
#include "platform/modexa/models/AbstractGroupModel.h"
#include "ui/Trees/GroupItems.h"

// One group as a tree shows it: its own row, and beneath that what the derived class adds.
class CGroupModel : public Modexa::CAbstractGroupModel {
    Q_OBJECT

public:
    // The group exists.
    CGroupModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, const Modexa::CGroupNickNameItem::Look& look,
        QObject* parent);

protected:
    static Rivet::CScopedRefptr<sentrel::CGroup> FindGroup(sentrel::ID groupId);
};

// Cameras and alarm inputs, each kind under a node.
class CGroupWholeModel : public CGroupModel {
    Q_OBJECT

public:
    CGroupWholeModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
    CGroupWholeModel(sentrel::ID groupId, QObject* parent);

    // The list behind a node; null for every other row.
    QStandardItemModel* GetElementListModel(const QModelIndex& index) const;
};

class CEncodeGroupModel : public CGroupModel {
    Q_OBJECT

public:
    CEncodeGroupModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
    CEncodeGroupModel(sentrel::ID groupId, QObject* parent);
};

class CAlarmInputGroupModel : public CGroupModel {
    Q_OBJECT

public:
    CAlarmInputGroupModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
    CAlarmInputGroupModel(sentrel::ID groupId, QObject* parent);

    Rivet::CScopedRefptr<sentrel::CAlarmInputNode> FindAlarmInput(sentrel::ID nodeId) const;
};

class CDecodeOutputGroupModel : public CGroupModel {
    Q_OBJECT

public:
    CDecodeOutputGroupModel(const Rivet::CScopedRefptr<sentrel::CGroup>& group, QObject* parent);
    CDecodeOutputGroupModel(sentrel::ID groupId, QObject* parent);

    Rivet::CScopedRefptr<sentrel::CDecodeOutputNode> FindDecodeOutput(sentrel::ID nodeId) const;
};
