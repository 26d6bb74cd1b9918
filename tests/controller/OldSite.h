#pragma once

#include "ProgramFolder.h"

// "NetSys.db" of a site that has run for years: 300 groups, 736 cameras, 200 devices with 4 channels each, 50 accounts
// with a right on each camera, and 2000 log rows. One row of each kind is bad. The device with the greatest number was
// deleted. Every camera has the name of its channel.
inline void MakeOldSite(const CProgramFolder& folder)
{
    QFile::copy(folder.Path("maintain/NetSys.db.benchmark"), folder.Path("NetSys.db"));
    const auto numbers = [](int count, const QString& insert, const QString& values) {
        return QString("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < %1)"
                       " INSERT INTO %2 SELECT %3 FROM n")
            .arg(QString::number(count), insert, values);
    };
    folder.Run("NetSys.db",
        {"BEGIN", "CREATE TABLE Counted (ID INTEGER PRIMARY KEY AUTOINCREMENT)",
            "INSERT INTO sqlite_sequence VALUES ('EncodeDevice_Device', 201), ('EncodeDevice_Element', 804)",
            numbers(300, "Entity_Grouping (ID, GroupName, Sequence)", "i, 'Group ' || i, i"),
            numbers(736, "Entity_Camera (ID, CameraName, GroupID, Sequence, PID, ChannelID)",
                "i, 'Channel ' || (i + 50), i % 300 + 1, i, 'Fennick', i + 50"),
            numbers(200, "EncodeDevice_Device (ID, Category, DeviceName)", "i, 0, 'Recorder ' || i"),
            numbers(800, "EncodeDevice_Element (ID, DeviceID, ElementKind, ElementNo, ElementName)",
                "i, (i + 3) / 4, 0, i % 4, 'Channel ' || i"),
            // 'account 10' to 'account 59' in Base64: the last 3 bytes are the blank and the number.
            numbers(50, "System_User (ID, Name, Password, Role)",
                "i, 'YWNj' || substr('ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz', i, 1) || 'AAA', 'YWJj', "
                "min(i - 1, 2)"),
            "INSERT INTO System_UserPermission SELECT u.ID, 1, c.ID, -1, '' FROM System_User u, Entity_Camera c",
            numbers(2000, "Local_SystemLog (ID, LogType, OccurTime)", "i, 0, '2020-01-01 00:00:00'"),
            // the bad ones
            "INSERT INTO Entity_Grouping VALUES (7, 'Twice', 0)",
            "INSERT INTO Entity_Camera (ID, GroupID, Sequence, PID, ChannelID) VALUES (900, 1, 0, 'Fennick', 60)",
            "INSERT INTO EncodeDevice_Device (ID, Category, DeviceName) VALUES (12, 0, 'Twice')",
            "INSERT INTO EncodeDevice_Element (ID, DeviceID, ElementKind, ElementNo) VALUES (12, 1, 0, 9)",
            "INSERT INTO System_User VALUES (3, 'YWJj', 'YWJj', 2, 0, '')",
            "INSERT INTO System_UserPermission VALUES (3, NULL, 1, -1, '')",
            "INSERT INTO Local_SystemLog (ID, LogType) VALUES (5000, 0)", "COMMIT"});
}
