#pragma once

#include "api/ItemRole.h"
#include "platform/toolkit/TreeViewItem.h"

#include <memory>

// The rows of log results, as searches make them, tables show them and files hold them.

using LogRow = SentrelGUIToolkit::CTreeViewItem;
using LogRows = QList<LogRow*>;

namespace LogSource {
enum : int { Client = 0, Server = 1 };
}

namespace ClientColumn {
enum : int {
    Time,
    UserName,
    LogType,
    Description,
    ServerName,
    ServerType,
    GroupName,
    ObjectName,
    ObjectType,
    Operation,
    Comment,
    Count
};
}

namespace ServerColumn {
enum : int { Time, MajorType, MinorType, RemoteOperator, LocalOperator, RemoteHost, ChannelName, Description, Count };
}

// Texts in this form sort as their times do.
inline constexpr char LogTimeFormat[] = "yyyy-MM-dd hh:mm:ss";

// Gives a client row its snapshot or clip, by their ids in the index of files.
inline void SetLogMedia(LogRow& row, const QString& icon, unsigned clipID, unsigned captureID)
{
    row.SetData(ClientColumn::Operation, ItemRole::MediaIcon, icon);
    row.SetData(ClientColumn::Operation, ItemRole::ClipId, clipID);
    row.SetData(ClientColumn::Operation, ItemRole::CaptureId, captureID);
}

// Rows that no table has taken yet.
using OwnedLogRows = std::vector<std::unique_ptr<LogRow>>;

inline LogRows ReleaseLogRows(OwnedLogRows& rows, std::size_t begin, std::size_t end)
{
    LogRows released;
    released.reserve(qsizetype(end - begin));
    for (std::size_t i = begin; i < end; ++i)
        released << rows[i].release();
    return released;
}
