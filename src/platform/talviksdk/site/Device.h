#pragma once

#include "platform/talviksdk/site/Description.h"
#include "platform/talviksdk/site/DeviceLog.h"
#include "platform/talviksdk/site/PtzHead.h"
#include "platform/talviksdk/site/Records.h"

#include <QDateTime>
#include <QString>

#include <array>
#include <chrono>
#include <deque>
#include <map>
#include <set>

namespace site {

using Clock = std::chrono::steady_clock;

struct Network {
    std::string address, mask, gateway;
    std::uint16_t port = 0;
};

// One device: what it is, what it keeps and how it is now. Everything but the description is used under the site's
// lock.
class Device {
public:
    Device(Description description, const QString& stateFolder);

    const Description& What() const { return m_description; }

    bool IsOnline() const;
    bool IsOnline(const Camera& camera) const;
    void GoAway(std::chrono::milliseconds time); // and come back by itself

    // These answer 0 or an error code. A write tells which bytes it changed, as in "changed 4-35,124".
    int ReadRecord(unsigned command, int channel, void* out, unsigned size) const;
    int WriteRecord(unsigned command, int channel, const void* in, unsigned size, std::string* changes);
    QByteArray Record(const RecordKind& kind, int channel) const;
    template <DeviceRecord Struct> Struct Get(int channel = Struct::Commands.GetDeviceChannel()) const
    {
        return FromBytes<Struct>(Record(*FindRecordKind(Struct::Commands.get), channel));
    }
    bool Store(const RecordKind& kind, int channel, const QByteArray& record);
    QStringList StoredRecords() const;
    bool ForgetRecords(); // and a changed address or password

    // Both are kept over a restart. False: it could not be stored, and nothing has changed.
    const Network& GetNetwork() const { return m_network; }
    bool SetNetwork(const Network& network);
    const std::string& GetPassword() const { return m_password; }
    bool SetPassword(const std::string& password);

    std::int64_t Now() const; // the device's clock, in seconds since 1970 as if it were UTC
    std::int64_t Ahead() const; // seconds that it is ahead of UTC

    const QDateTime startTime = QDateTime::currentDateTime();
    bool online = true;
    bool silent = false; // off line, and a log-in lasts until the connect time is over
    std::set<int> offlineChannels;
    std::chrono::milliseconds slowness{0};
    int waitingCalls = 0; // because it is slow or silent
    std::array<unsigned char, 96> outputs{};
    std::map<int, PtzHead> heads; // by channel; one that was never moved stands at home
    std::map<int, std::deque<int>> volumes; // by channel: the next samples of its microphone
    std::size_t eventThread = 0;
    DeviceLog log; // it outlasts ForgetRecords

private:
    QString RecordFile(const RecordKind& kind, int channel) const;
    bool WriteState(const QString& path, const QByteArray& content);
    void ReadSettings();
    int ReadClock(void* out) const;
    int WriteClock(const void* in);

    const Description m_description;
    const QString m_stateFolder;
    Network m_network;
    std::string m_password;
    Clock::time_point m_awayUntil{};
};

} // namespace site
