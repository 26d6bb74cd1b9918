#pragma once

#include "api/Device.h"

#include <QObject>
#include <QTimer>

#include <map>

// Tells the operator what has gone off line and what is back, all names in one notice. What comes and goes is told
// once, until it stays, or stays away. Whoever signs in is told what is away by then, and which devices are off guard.
// GUI thread.
class CLossWatch : public QObject {
    Q_OBJECT

public:
    explicit CLossWatch(QObject* parent);

    void TellAnew(); // to the operator who has just signed in

private:
    using Key = std::tuple<int, int, int>; // category, device and channel
    struct Loss {
        std::uint32_t Looks = 0; // a bit for each, the latest one last: set if it was away
        bool ComesAndGoes = false; // lost three times within two minutes, and has not stayed for as long since
        bool IsTold = false;
    };
    struct Finding;
    struct Findings;

    void Look(bool isForNewUser);
    void LookAt(const sentrel::IAbstractDevice& device, Findings& findings);
    void LookAtCameras(const sentrel::IAbstractDevice& device, Findings& findings);
    template <class Named>
    void Note(const Key& key, const Named& thing, bool isAway, bool isToldAlready, Findings& findings);
    static std::vector<Finding> TakeDue(std::vector<Finding>& findings, int fewestLooks);

    std::map<Key, Loss> m_losses;
    QTimer m_timer;
};
