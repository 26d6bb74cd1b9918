#pragma once

#include <QObject>
#include <QThreadPool>

#include <cstdint>

// The volume that a camera's microphone hears, sample by sample. Start and Stop return at once.
class CInputVolume : public QObject {
    Q_OBJECT

public:
    CInputVolume();
    ~CInputVolume() override;

    void Start(int userId, int channel); // in place of what runs
    void Stop();

signals:
    void SignalRecvAudioVolume(int percent); // on the GUI thread, and not after Stop

private:
    static void InputVolumeCallBack(std::uint32_t type, void* buffer, std::uint32_t length, void* user);
    void StartInputVolume(int userId, int channel, int run);
    void StopInputVolume();

    int m_wantedRun = 0; // counts starts and stops
    bool m_isWanted = false;

    QThreadPool m_calls; // one thread, which alone changes the rest
    int m_handle = -1;
    int m_run = 0;
};
