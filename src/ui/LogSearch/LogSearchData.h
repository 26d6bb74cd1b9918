/*
 * Lets code that merges the client's three logs read their different structs through one
 * interface. A caller points an adapter at a row with SetRow() and then asks for values, which
 * come straight from that row. The two templates carry what the structs share, first the fields
 * that all three have, then those of the two logs about devices. The classes at the end add the
 * rest.
 */
#pragma once

#include "api/LocalData.h"
#include "ui/LogSearch/LocalLogTexts.h"

#include <string_view>

// A row of any of the client's three logs, seen alike. The row must outlive it. What a kind lacks is empty or -1.
class CLogSearchData {
public:
    virtual ~CLogSearchData() = default;

    virtual int GetLogKind() const = 0;
    virtual int GetID() const = 0; // within its log
    virtual int GetLogType() const = 0;
    virtual std::int64_t GetOperationTime() const = 0;
    virtual int GetUserID() const = 0;
    virtual std::string_view GetUserName() const = 0;

    virtual std::string_view GetServerName() const { return {}; }
    virtual int GetServerType() const { return -1; }
    virtual std::string_view GetGroupName() const { return {}; }
    virtual std::string_view GetObjectName() const { return {}; }
    virtual int GetObjectType() const { return -1; }
    virtual int GetObjectID() const { return -1; }
    virtual std::string_view GetComment() const { return {}; }
    virtual int GetClipFileID() const { return -1; }
    virtual int GetCaptureID() const { return -1; }

    // A snapshot goes before a clip: capture 7 with clip 3 gives SnapShot.png, capture -1 with
    // clip 3 gives Video.png. A row with neither has no icon, and RowMaker then sets no media.
    std::string_view GetPixmap() const
    {
        if (GetCaptureID() != -1)
            return ":/Sentrel/Menu/Images/System/Menu/SnapShot.png";
        return GetClipFileID() != -1 ? ":/Sentrel/Menu/Images/System/Menu/Video.png" : "";
    }
};

template <class LogStruct, int Kind> class CRowLogSearchData : public CLogSearchData {
public:
    using Row = LogStruct;

    // Must come before any getter but GetLogKind(), since they read through this pointer. One
    // adapter can be moved from row to row.
    void SetRow(const Row* row) { m_row = row; }

    int GetLogKind() const override { return Kind; }
    int GetLogType() const override { return m_row->LogType; }
    std::int64_t GetOperationTime() const override { return m_row->OccurTime; }
    int GetUserID() const override { return m_row->UserID; }
    std::string_view GetUserName() const override { return m_row->UserName; }

protected:
    const Row* m_row = nullptr;
};

// Of the rows that are about a device or one of its elements.
template <class Row, int Kind> class CElementLogSearchData : public CRowLogSearchData<Row, Kind> {
public:
    // The base depends on the template's parameters, so a bare m_row would not be looked up in it;
    // hence this-> in all of these.
    std::string_view GetServerName() const override { return this->m_row->DeviceName; }
    int GetServerType() const override { return this->m_row->DeviceCategory; }
    std::string_view GetGroupName() const override { return this->m_row->GroupName; }
    std::string_view GetObjectName() const override { return this->m_row->ElementName; }
    int GetObjectType() const override { return this->m_row->ElementType; }
    int GetObjectID() const override { return this->m_row->ElementID; }
};

class CAlarmLogSearchData : public CElementLogSearchData<sentrel::AlarmLogStruct, LogKind::Alarm> {
public:
    int GetID() const override { return m_row->LogID; }
    std::string_view GetComment() const override { return m_row->Comment; }
};

class COperatorLogSearchData : public CElementLogSearchData<sentrel::OperationLogStruct, LogKind::Operation> {
public:
    int GetID() const override { return m_row->ID; }
    // This is the only log that refers to files, so only its rows can get an icon from
    // GetPixmap().
    int GetClipFileID() const override { return m_row->VideoFileID; }
    int GetCaptureID() const override { return m_row->PictureFileID; }
};

class CSystemLogSearchData : public CRowLogSearchData<sentrel::SystemLogStruct, LogKind::System> {
public:
    int GetID() const override { return m_row->ID; }
};
