/*
 * Fills the entity database with a site of full size and loads or unloads the managers that read
 * it. StoreFullSite comes first and needs a database with empty tables; LoadSite and UnloadSite
 * can then be paired as often as needed.
 */
#pragma once

#include "fixtures/DatabaseTrace.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/EntityDBConn.h"

// As much as the system holds: 256 groups with 1024 cameras, 16 storage servers and 16 stream-media servers.
inline bool StoreFullSite()
{
    auto& database = *Rivet::CSingleton<sentrel::CEntityDBConn>::Instance();
    // Counts from 0 up to and including the bound parameter, so 255 gives 256 rows.
    const std::string numbers = "WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < ?) ";
    database.BeginTransaction();
    database.Execute(numbers + "INSERT INTO Grouping (GroupName, Sequence) SELECT 'Group ' || i, i FROM n", {255});
    // Integer division puts four cameras into each group: i = 5 goes to the second group at place
    // 1. This relies on the group IDs being consecutive from the smallest one.
    database.Execute(numbers
            + "INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID) "
              "SELECT 'Camera ' || i, i / 4 + (SELECT min(ID) FROM Grouping), i % 4, 'Fennick', i FROM n",
        {1023});
    database.Execute(numbers
            + "INSERT INTO StorageServer (ServerName, LoginMode, LoginAddress, LoginPort, UserName, UserPwd) "
              "SELECT 'Server', 0, '10.1.0.' || i, 8000, '', '' FROM n",
        {15});
    database.Execute(
        numbers + "INSERT INTO SMS (ServerName, Address, Port) SELECT 'Relay', '10.2.0.' || i, 554 FROM n", {15});
    return database.Commit();
}

inline void LoadSite()
{
    Rivet::CSingleton<sentrel::CGroupManager>::Instance()->Load();
    Rivet::CSingleton<sentrel::CSMSManager>::Instance()->Load();
    Rivet::CSingleton<sentrel::CStorageServerManager>::Instance()->Load();
}

inline void UnloadSite()
{
    // Unloads in the reverse order of LoadSite.
    Rivet::CSingleton<sentrel::CStorageServerManager>::Instance()->Unload();
    Rivet::CSingleton<sentrel::CSMSManager>::Instance()->Unload();
    Rivet::CSingleton<sentrel::CGroupManager>::Instance()->Unload();
}
