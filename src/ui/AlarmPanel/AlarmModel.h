#pragma once

#include "ui/AlarmPanel/AlarmInfoEvent.h"
#include "ui/AlarmPanel/AlarmTypes.h"

#include <QAbstractTableModel>
#include <QPixmap>

#include <deque>
#include <map>
#include <set>

// The alarm list: a row for each start and each stop, the newest first. Sounds the alarms as they come and asks for
// their preview and their mail. GUI thread.
class CAlarmModel : public QAbstractTableModel {
    Q_OBJECT

public:
    static constexpr int MaxRows = 1000;

    enum Column { Number, Time, Source, Detail, Content, Preview, SendEmail, TvWall, Notation, ColumnCount };

    // What the column Preview tells of its row. Ids are unsigned.
    enum Role {
        CanPreviewRole = 33,
        SerialRole = 1032, // the last number given when the row came: on a start row its own
        AlarmTimeRole = 1033, // seconds since 1970
        SourceRole = 1034,
        DetailRole = 1035,
        TypeTextRole = 1036,
        IsStartRole = 1041,
        AlarmIdRole = 1132,
        AlarmTypeRole = 1133,
        DeviceIdRole = 1134,
        ObjectTypeRole = 1135,
        ObjectIdRole = 1136,
        DeviceCategoryRole = 1137,
        LinkedCameraRole = 1138, // only on start rows that have one; if possible one that the signed-in user may watch
    };
    static constexpr int StopTimeRole = 33; // of the column Time: when a stop row came
    static constexpr int FilterKeyRole = 33; // of the column Content

    explicit CAlarmModel(QObject* parent);

    // Empty for unknown numbers.
    static QString GetAlarmTypeText(int type);
    static QString GetDeviceCategoryText(int category);
    static QString GetFilterKey(int type);

    void SetSoundEnabled(bool on);
    bool IsSoundEnabled() const { return m_isSoundEnabled; }
    void SetAutoPreview(bool on) { m_isAutoPreview = on; }
    bool IsAutoPreview() const { return m_isAutoPreview; }

    void OnAlarmInfoEvent(QObject* object); // a CAlarmInfoEvent
    void ClearAlarms(); // the numbers begin anew

    // An alarm of the group has started and not stopped since the list was cleared, whether its row is still there or
    // not.
    bool HasActiveAlarms(AlarmGroup group) const;
    // Cells of the column Preview, the oldest first.
    QModelIndexList GetPreviewAlarmIndexes() const;
    QString GetEmailSubject(int row) const;
    QString GetEmailBody(int row) const;

    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role = Qt::DisplayRole) const override;
    Qt::ItemFlags flags(const QModelIndex& index) const override;
    QVariant data(const QModelIndex& index, int role = Qt::DisplayRole) const override;
    // A colour goes to the whole row, a note to the start and the stop row of its alarm.
    bool setData(const QModelIndex& index, const QVariant& value, int role = Qt::EditRole) override;

signals:
    void SignalUpdateAlarm(); // a row that can be previewed has come
    void SignalAutoPreview(); // the same, while the automatic preview is on
    void SignalAutoEmail(const QString& subject, const QString& body);

private:
    struct Row {
        AlarmInfoStruct Alarm;
        QString SourceName;
        bool IsStart = true;
        bool IsCutOff = false; // a stop because the device or camera is off line
        std::int64_t Time = 0; // of the start or the stop
        int Number = 0; // shared by start and stop
        int Serial = 0;
        sentrel::ID LinkedCamera;
        bool CanPreview = false;
        QColor Colour = Qt::red;
        QString Note;
    };

    Row MakeRow(const CAlarmInfoEvent& event);
    void Insert(Row row);
    void SetNote(const Row& edited, const QString& note);
    void PlayAlarmSound(int type);

    static QString GetText(const Row& row, int column);
    static QVariant GetValue(const Row& row, int role);
    QVariant GetButton(const Row& row, int column) const;

    std::deque<Row> m_rows;
    std::map<AlarmGroup, std::set<int>> m_activeAlarms; // by alarm id, as the next
    std::map<int, QString> m_waitingNotes; // for stop rows that are still to come
    std::set<QString> m_soundTroubles; // of which the operator has been told: a file, or empty for the speaker
    int m_serial = 0;
    bool m_isSoundEnabled = false;
    bool m_isAutoPreview = false;
    const QPixmap m_previewPicture;
    const QPixmap m_emailPicture;
    const QPixmap m_tvWallPicture;
};
