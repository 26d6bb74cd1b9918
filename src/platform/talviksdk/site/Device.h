#pragma once

#include "platform/talviksdk/site/Description.h"
#include "platform/talviksdk/site/PtzHead.h"
#include "platform/talviksdk/site/Records.h"

#include <QString>

#include <array>
#include <chrono>
#include <map>
#include <set>

namespace site {

using Clock = std::chrono::steady_clock;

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
    bool ForgetRecords();

    std::int64_t Now() const; // the device's clock, in seconds since 1970 as if it were UTC
    std::int64_t Ahead() const; // seconds that it is ahead of UTC

    bool online = true;
    std::set<int> offlineChannels;
    std::chrono::milliseconds slowness{0};
    int waitingCalls = 0; // because it is slow
    std::string password;
    std::array<unsigned char, 96> outputs{};
    std::map<int, PtzHead> heads; // by channel; one that was never moved stands at home
    std::size_t eventThread = 0;

private:
    QString RecordFile(const RecordKind& kind, int channel) const;
    int ReadClock(void* out) const;
    int WriteClock(const void* in);

    const Description m_description;
    const QString m_stateFolder;
    Clock::time_point m_awayUntil{};
};

} // namespace site
