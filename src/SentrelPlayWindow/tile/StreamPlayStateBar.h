#pragma once

#include <QFrame>

#include <bitset>

class QLabel;

// The small icons in a tile's top right corner: alarms, recording, talk, sound, and playback with its speed.
class CStreamPlayStateBar : public QFrame {
    Q_OBJECT

public:
    // Below AlarmCodes a code is the place of an alarm type in SentrelPlayWindow::MarkedAlarms.
    enum Code : int {
        AlarmCodes = 17,
        InstantPlayback = 17,
        Sound = 18,
        Talk = 19,
        ScheduleRecord = 20,
        MotionRecord = 21,
        AlarmRecord = 22,
        ManualRecord = 23,
        AlarmOrMotionRecord = 24,
    };

    CStreamPlayStateBar(int margin, QWidget* parent, int topOffset);

    void ShowState(int code) { SetState(code, true); }
    void HideState(int code) { SetState(code, false); }
    void SetState(int code, bool on);
    void SetPlaybackSpeed(int step); // -3 to 3
    static QString GetSpeedText(int step);
    void SetRightOffset(int pixels); // room to keep free
    void Reset();
    void UpdatePosition();

private:
    QLabel* AddLabel(const char* name, const QString& picture);
    void SetAlarmState(int code, bool on);
    void SetRecordKind(int code);

    const int m_margin;
    const int m_topOffset;
    int m_rightOffset = 0;
    std::bitset<AlarmCodes> m_alarms;
    QLabel* m_alarm;
    QLabel* m_record;
    QLabel* m_talk;
    QLabel* m_sound;
    QLabel* m_playback;
    QLabel* m_speed;
};
