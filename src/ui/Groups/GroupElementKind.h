#pragma once

#include "api/Id.h"

#include <QCoreApplication>

#include <map>
#include <optional>

// What cameras, decode outputs and alarm inputs differ in, for a tree that edits one of these kinds.
struct GroupElementKind {
    Q_DECLARE_TR_FUNCTIONS(GroupElementKind)

public:
    using ID = sentrel::ID;
    enum Number : int { Cameras = 0, DecodeOutputs = 1, AlarmInputs = 2 };

    // An element as the group manager has it now; the rows may be behind.
    struct Element {
        QString Name;
        ID GroupId;
        int Index = -1;
        bool HasDefaultName = false; // its device names it
    };

    static GroupElementKind Get(Number number);

    // To the place before the anchor in the target group, to its end without one. Gives what to tell the operator;
    // empty when there is nothing to tell.
    QString MoveBefore(const std::vector<ID>& ids, ID targetGroupId, ID anchorId) const;
    QString RestoreNames(const std::vector<ID>& ids) const;

    int IdRole = 0;
    std::optional<Element> (*Find)(ID id) = nullptr;
    bool (*Delete)(const std::vector<ID>& ids) = nullptr;
    bool (*ModifyName)(ID id, const QString& name) = nullptr;
    bool (*Move)(ID id, ID sourceGroupId, ID targetGroupId, int index) = nullptr;
    QString ModifyTitle;

    // Decode outputs have none of the following.
    bool (*RestoreName)(ID id) = nullptr;
    QString RestoreEntry;
    QString RestoreFailed;
    int AlreadyInGroup = 0;
    QString AlreadyInGroupText;
    std::map<int, QString> Limits; // by error code
};
