#pragma once

#include <QHash>
#include <QString>

// Load of network, processor and memory in percent, from the system's counters.
class CSystemLoad {
public:
    struct Load {
        int Network = 0; // of the busiest interface
        int Processor = 0;
        int Memory = 0;
    };

    // The folder that holds "proc" and "sys".
    explicit CSystemLoad(const QString& root = "/");

    // Since the last call; network and processor are 0 at the first.
    Load Read(qint64 milliseconds);

private:
    struct Interface {
        quint64 Received = 0;
        quint64 Sent = 0;
    };

    int ReadNetwork(qint64 milliseconds);
    int ReadProcessor();
    int ReadMemory() const;
    double GetLinkSpeed(const QString& interface) const; // bits in a second

    QString m_root;
    QHash<QString, Interface> m_interfaces;
    quint64 m_busy = 0;
    quint64 m_total = 0;
};
