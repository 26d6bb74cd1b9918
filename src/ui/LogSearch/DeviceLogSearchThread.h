#pragma once

#include "platform/talviksdk/TalvikLogs.h"
#include "ui/LogSearch/BaseLogSearchThread.h"

#include <QDeadlineTimer>

#include <chrono>

// Reads a device's log find by find, each going on one second after the latest entry of the one before.
class CDeviceLogSearchThread : public CBaseLogSearchThread {
    Q_OBJECT

public:
    // How long a device may say that its next entry is not ready.
    void SetPatience(std::chrono::milliseconds patience) { m_patience = patience; }
    // How long a whole search may wait for the device, since the client waits with it. What has come by then is kept.
    void SetLongestWait(std::chrono::milliseconds time) { m_longestWait = time; }

protected:
    struct Entry {
        TALV_LOG_HEAD head;
        QString description;
    };

    virtual int SeriesCount() const = 0; // the logs that the device is asked for, one after the other
    virtual int OpenFind(int series, const TALV_TIME& start) const = 0;
    virtual int FindNext(int find, Entry& entry) const = 0; // a TALV_FIND_STATE

    int m_userID = -1;
    TALV_TIME m_start{};
    TALV_TIME m_stop{};

private:
    std::optional<ErrorMsg::Type> Search() override;
    std::optional<ErrorMsg::Type> SearchSeries(int series, std::size_t& total);
    bool CollectEntries(std::vector<Entry>& entries, int find, const QDeadlineTimer& end) const;
    static OwnedLogRows MakeRows(const std::vector<Entry>& entries);

    std::chrono::milliseconds m_patience = std::chrono::seconds(15);
    std::chrono::milliseconds m_longestWait = std::chrono::seconds(30);
    std::chrono::nanoseconds m_timeLeft{}; // of the longest wait
};

// Of an encoding device, a decoding device or a storage server.
class CRemoteLogSearchThread : public CDeviceLogSearchThread {
public:
    ~CRemoteLogSearchThread() override { StopAndWait(); }

    void SetSearchParam(int userID, const TALV_TIME& start, const TALV_TIME& stop);

private:
    int SeriesCount() const override { return 2; }
    int OpenFind(int series, const TALV_TIME& start) const override;
    int FindNext(int find, Entry& entry) const override;
};

// Of a cascading server or one of its subsystems.
class CMatrixLogSearchThread : public CDeviceLogSearchThread {
public:
    ~CMatrixLogSearchThread() override { StopAndWait(); }

    void SetSearchParam(
        int userID, const TALV_MATRIX_LOG_CONDITION& condition, const TALV_TIME& start, const TALV_TIME& stop);

private:
    int SeriesCount() const override { return 1; }
    int OpenFind(int series, const TALV_TIME& start) const override;
    int FindNext(int find, Entry& entry) const override;

    TALV_MATRIX_LOG_CONDITION m_condition{};
};
