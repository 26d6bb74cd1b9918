/*
 * Works out network, processor and memory load in percent from the text files under proc and sys.
 * The first two come from running counters, so each call is compared with the one before and the
 * first gives 0; memory needs a single reading. A file that cannot be read counts as empty text.
 */
#include "ui/MainWindow/Title/SystemLoad.h"

#include <QFile>
#include <QStringList>

#include <algorithm>
#include <cmath>

namespace {

// Stands in when an interface reports no positive speed.
constexpr double UnknownSpeed = 1000; // Mbit/s

QString ReadFile(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromLatin1(file.readAll()) : QString();
}

// The counters behind "name:", or behind the name alone.
QStringList FindLine(const QString& text, const QString& name)
{
    for (const QString& line : text.split('\n')) {
        const QStringList words = line.simplified().split(' ');
        if (words.first() == name)
            return words.mid(1);
    }
    return {};
}

int Percent(double part, double whole)
{
    // Clamping turns a negative difference, as after a counter restarts, into 0. For example, 3 of
    // 8 gives 38.
    return whole > 0 ? int(std::lround(std::clamp(part / whole, 0., 1.) * 100)) : 0;
}

} // namespace

CSystemLoad::CSystemLoad(const QString& root)
    : m_root(root.endsWith('/') ? root : root + '/')
{
}

CSystemLoad::Load CSystemLoad::Read(qint64 milliseconds)
{
    return {ReadNetwork(milliseconds), ReadProcessor(), ReadMemory()};
}

int CSystemLoad::ReadNetwork(qint64 milliseconds)
{
    int busiest = 0;
    QHash<QString, Interface> interfaces;
    for (const QString& line : ReadFile(m_root + "proc/net/dev").split('\n')) {
        const int colon = int(line.indexOf(':'));
        const QStringList counters = line.mid(colon + 1).simplified().split(' ');
        const QString name = line.left(colon).trimmed();
        // Skips the heading lines, which have no colon, and the loopback, whose traffic stays on
        // the machine. Index 8 is read below, hence the nine counters.
        if (colon < 0 || counters.size() < 9 || name == "lo")
            continue;
        const Interface now{counters[0].toULongLong(), counters[8].toULongLong()};
        // An interface seen for the first time is compared with itself and so gives 0.
        const Interface before = m_interfaces.value(name, now);
        // Takes the busier direction, not the sum. Converting before subtracting keeps a restarted
        // counter from wrapping to a huge number.
        const double bytes =
            std::max(double(now.Received) - double(before.Received), double(now.Sent) - double(before.Sent));
        // 12,500,000 bytes in 1000 ms are 100 Mbit, which is 10 percent of a 1000 Mbit/s link.
        busiest = std::max(busiest, Percent(bytes * 8, GetLinkSpeed(name) * double(milliseconds) / 1000));
        interfaces.insert(name, now);
    }
    // Replacing the whole table forgets interfaces that are gone, so one that returns starts
    // afresh.
    m_interfaces = interfaces;
    return busiest;
}

double CSystemLoad::GetLinkSpeed(const QString& interface) const
{
    const double speed = ReadFile(m_root + "sys/class/net/" + interface + "/speed").trimmed().toDouble();
    return (speed > 0 ? speed : UnknownSpeed) * 1e6;
}

int CSystemLoad::ReadProcessor()
{
    // user, nice, system, idle, waiting for a disk, interrupts, soft interrupts, stolen; the others are in these
    const QStringList counters = FindLine(ReadFile(m_root + "proc/stat"), "cpu").mid(0, 8);
    quint64 total = 0;
    for (const QString& counter : counters)
        total += counter.toULongLong();
    const quint64 busy = total - counters.value(3).toULongLong() - counters.value(4).toULongLong();
    // If the total grew by 400 and the busy part by 100 since the last call, the load is 25.
    const int load = m_total ? Percent(double(busy) - double(m_busy), double(total) - double(m_total)) : 0;
    m_busy = busy;
    m_total = total;
    return load;
}

int CSystemLoad::ReadMemory() const
{
    const QString text = ReadFile(m_root + "proc/meminfo");
    const double total = FindLine(text, "MemTotal:").value(0).toDouble();
    // Available memory includes caches that the system can give up, so these don't count as used.
    return Percent(total - FindLine(text, "MemAvailable:").value(0).toDouble(), total);
}
