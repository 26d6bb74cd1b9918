/*
 * Gives UI tests a shared way to hear which alarms start, reach the alarm panel, click and read
 * item views, and fill the client with a large site. AlarmListener keeps its notes behind a mutex,
 * so a test can read them while alarms arrive. LargeSite writes the recorder names that
 * ImportLargeSite asks for, so the two must change together.
 */
#pragma once

#include "fixtures/client/Client.h"
#include "logical/Alarm/AlarmCenter.h"
#include "platform/toolkit/Paths.h"
#include "ui/AlarmPanel/AlarmEvent.h"
#include "ui/AlarmPanel/AlarmModel.h"
#include "ui/MainWindow/MainWindow.h"

#include <QAbstractItemView>

namespace fixtures {

inline constexpr int Patience = 60000;

inline sentrel::CAlarmCenter& Center()
{
    return The<sentrel::CAlarmCenter>();
}

// Notes each start: type, object type, device, and the names that it carries.
class AlarmListener : public sentrel::IAlarmListener {
public:
    // The center holds this object's address until the destructor takes it back. The mutex member
    // rules out copies, which would unregister an address that was never registered.
    AlarmListener() { Center().RegisterListener(this); }
    virtual ~AlarmListener() { Center().UnregisterListener(this); }

    bool IsAlarmTypeFiltered(int) override { return false; }
    bool IsDeviceFiltered(sentrel::ID, const std::string&) override { return false; }
    bool IsCameraFiltered(sentrel::ID) override { return false; }
    bool IsAlarmInputFiltered(sentrel::ID) override { return false; }
    void OnAlarmStop(sentrel::IAlarm*) override { }
    void OnAlarmStart(sentrel::IAlarm* alarm) override
    {
        // The names are gathered before the lock, so the mutex is not held during calls into the
        // alarm.
        const std::string names = alarm->GetDeviceName() + ' ' + alarm->GetObjectName() + ' '
            + alarm->GetRelatedChannelNames() + alarm->GetRelatedHDDNames();
        const std::scoped_lock lock(m_mutex);
        // Empty names leave double blanks, which simplified() folds: types 3 and 1 with only the
        // device "Gate" give "3/1 Gate".
        m_heard << QString("%1/%2 %3")
                       .arg(alarm->GetAlarmType())
                       .arg(alarm->GetObjectType())
                       .arg(names.c_str())
                       .simplified();
    }

    QString Heard() const
    {
        const std::scoped_lock lock(m_mutex);
        return m_heard.join("; ");
    }

private:
    mutable std::mutex m_mutex;
    QStringList m_heard;
};

// Docked in the main window.
inline Sentrel::CAlarmEvent& FindPanel()
{
    auto* panel = MainWindow().findChild<Sentrel::CAlarmEvent*>();
    if (!panel)
        qFatal("The main window has no alarm panel.");
    Controller().StartAlarmListening();
    return *panel;
}

inline void ClickCell(QAbstractItemView& view, int row, int column)
{
    const QModelIndex cell = view.model()->index(row, column);
    // A cell outside the viewport has its rectangle there too, so the click would miss without
    // scrolling first.
    view.scrollTo(cell);
    QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.visualRect(cell).center());
}

// Reads the display text of top-level rows only, in model order.
inline QStringList TextsOf(const QAbstractItemModel& model, int column)
{
    QStringList texts;
    for (int row = 0; row < model.rowCount(); ++row)
        texts.append(model.index(row, column).data().toString());
    return texts;
}

inline QStringList ProgramLog(const QString& words)
{
    using namespace SentrelGUIToolkit;
    return CFile::ReadAll(GetTargetPathFile("log/client.log")).split('\n').filter(words);
}

// Ten recorders with 64 cameras each, which can raise more than 10,000 different alarms.
inline QByteArray LargeSite()
{
    QString xml = "<site user='admin' password='secret'>";
    for (int recorder = 0; recorder < 10; ++recorder) {
        xml += QString("<device name='Recorder %1' address='10.0.1.1%1'>").arg(recorder);
        for (int camera = 1; camera <= 64; ++camera) {
            // Only cameras 33 to 64 get an ip, counted from 1 again: camera 33 has ip 1 and camera
            // 64 has ip 32.
            const QString ip = camera > 32 ? QString("ip='%1'").arg(camera - 32) : QString();
            xml += QString("<camera name='Camera %1' %2/>").arg(camera).arg(ip);
        }
        xml += "</device>";
    }
    return (xml + "</site>").toUtf8();
}

// Motion asks for sound and mail.
inline void ImportLargeSite()
{
    const sentrel::ClientLinkageParam linkage(true, true, false, false, false, -1);
    for (int recorder = 0; recorder < 10; ++recorder) {
        for (const auto& camera : ImportDevice("Recorder " + std::to_string(recorder)).GetCameras())
            camera->SetEventParam(sentrel::ClientEvent::Motion, &linkage);
    }
}

} // namespace fixtures
