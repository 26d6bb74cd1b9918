/*
 * Checks how the alarm centre merges, tells, expires and filters alarms. The tests push records
 * built by Make or MakeDiskAlarm, and a Listener turns what the centre reports into a string such
 * as "+1 +2 -2", so one comparison covers numbers, order and count. Reports can lag behind
 * PushAlarm, so the tests poll for them. A centre made with 1h keeps expiry out of a test, and one
 * made with 1500ms brings it in.
 */
#include "logical/Alarm/AlarmCenter.h"
#include "fixtures/TestMain.h"

using namespace sentrel;
using namespace std::chrono_literals;

namespace {

// Notes "+" for a start and "-" for a stop, with the alarm's id and the disks that it names.
class Listener : public IAlarmListener {
public:
    explicit Listener(CAlarmCenter& center)
        : m_center(center)
    {
    }
    // The centre must outlive its listeners, so each test declares it first. A listener that was
    // unregistered by hand comes here again, and that second call merely returns false.
    virtual ~Listener() { m_center.UnregisterListener(this); }

    // True keeps the alarm from this listener.
    bool IsAlarmTypeFiltered(int type) override { return type == Type; }
    bool IsDeviceFiltered(ID device, const std::string&) override { return device == Device; }
    bool IsCameraFiltered(ID channel) override { return channel == Channel; }
    bool IsAlarmInputFiltered(ID input) override { return input == Input; }
    void OnAlarmStart(IAlarm* alarm) override { Note("+", *alarm); }
    void OnAlarmStop(IAlarm* alarm) override { Note("-", *alarm); }

    QString Heard() const
    {
        const std::scoped_lock lock(m_mutex);
        return m_heard.join(' ');
    }

    int Type = -2, Device = -2, Channel = -2, Input = -2; // not wanted

private:
    void Note(const char* sign, const IAlarm& alarm)
    {
        const std::scoped_lock lock(m_mutex);
        m_heard.append(sign + QString::number(alarm.GetAlarmID()) + alarm.GetRelatedHDDNames().c_str());
    }

    CAlarmCenter& m_center;
    mutable std::mutex m_mutex;
    QStringList m_heard;
};

template <class Record = CChannelAlarm>
std::unique_ptr<CBaseAlarm> Make(int object, Alarm::AlarmType type = Alarm::MotionDetection, int device = 1,
    const std::string& plugin = "Fennick", const std::string& name = "Gate")
{
    return std::make_unique<Record>(type, device, name, Device::EncodingDevice, plugin, 0, object, name);
}

std::unique_ptr<CBaseAlarm> MakeDiskAlarm(const std::string& disks)
{
    auto alarm = std::make_unique<CNoneObjectAlarm>(Alarm::HddError, 1, "Gate", Device::EncodingDevice, "Fennick", 0);
    alarm->SetRelatedHDDNames(disks);
    return alarm;
}

} // namespace

class AlarmCenterTest : public QObject {
    Q_OBJECT

private slots:
    void RepetitionsAreOneAlarm()
    {
        CAlarmCenter center(1h);
        Listener listener(center);
        QVERIFY(center.RegisterListener(&listener));
        center.InitCenter();
        center.InitCenter();
        // The name does not tell alarms apart, so the renamed push stays alarm 1. Another object,
        // type, device or plug-in does, which gives 2 to 5, and so does another kind of object
        // with the same number, which gives 6.
        center.PushAlarm(Make(7));
        center.PushAlarm(Make(7, Alarm::MotionDetection, 1, "Fennick", "Renamed"));
        center.PushAlarm(Make(8));
        center.PushAlarm(Make(7, Alarm::VideoLost));
        center.PushAlarm(Make(7, Alarm::MotionDetection, 2));
        center.PushAlarm(Make(7, Alarm::MotionDetection, 1, "Hollin"));
        center.PushAlarm(Make(7)); // and is now the youngest of them
        center.PushAlarm(Make<CAlarmInputAlarm>(7));
        QTRY_COMPARE(listener.Heard(), "+1 +2 +3 +4 +5 +6");

        // Stops follow the last repetition: alarm 1 was pushed again after 5 and before 6, hence
        // -2 -3 -4 -5 -1 -6. Numbers are not reused, so the same alarm then starts as 7.
        center.ClearAlarms();
        center.PushAlarm(Make(7));
        QTRY_COMPARE(listener.Heard(), "+1 +2 +3 +4 +5 +6 -2 -3 -4 -5 -1 -6 +7");
    }

    void AlarmLastsWhileItIsRepeated()
    {
        CAlarmCenter center(1500ms);
        Listener listener(center);
        center.RegisterListener(&listener);
        center.InitCenter();
        center.PushAlarm(Make(1));
        center.PushAlarm(Make(2));
        // Each poll repeats alarm 1 before it looks for a stop, so alarm 2 runs out first. Once
        // the polling ends, nothing repeats alarm 1 and it stops too.
        QVERIFY(QTest::qWaitFor([&] { return center.PushAlarm(Make(1)), listener.Heard().contains('-'); }, 30000));
        QCOMPARE(listener.Heard(), "+1 +2 -2");
        QTRY_COMPARE_WITH_TIMEOUT(listener.Heard(), "+1 +2 -2 -1", 30000);
    }

    void EachDiskIsToldOnceAndStopsByItself()
    {
        CAlarmCenter center(1500ms);
        Listener listener(center);
        center.RegisterListener(&listener);
        center.InitCenter();
        // The third push names HDD1, HDD3 and HDD4, but HDD1 already belongs to alarm 1, so alarm
        // 2 holds just the other two. The second and fourth pushes name known disks and start
        // nothing.
        for (const char* disks : {"HDD1 HDD2", "HDD2", "HDD1 HDD3 HDD4", "HDD4 HDD2"})
            center.PushAlarm(MakeDiskAlarm(disks));
        // Repeating HDD2 alone keeps the whole of alarm 1, HDD1 included.
        const auto stops = [&] { return center.PushAlarm(MakeDiskAlarm("HDD2")), listener.Heard().contains('-'); };
        QVERIFY(QTest::qWaitFor(stops, 30000));
        QCOMPARE(listener.Heard(), "+1HDD1 HDD2 +2HDD3 HDD4 -2HDD3 HDD4");
        center.PushAlarm(MakeDiskAlarm("HDD3"));
        QTRY_COMPARE(listener.Heard().section(' ', -1), "+3HDD3");
    }

    void LateListenerHearsWhatIsActiveAndWanted()
    {
        CAlarmCenter center(1h);
        Listener early(center), late(center);
        // These four filters drop alarms 6, 7, 1 and 4, in this order. Alarms 3 and 5 also carry
        // the number 7 but are not channel alarms, so the channel filter lets them through.
        late.Type = Alarm::VideoLost;
        late.Device = 2;
        late.Channel = 7;
        late.Input = 8;
        center.RegisterListener(&early);
        center.InitCenter();
        center.PushAlarm(Make(7));
        center.PushAlarm(Make(8));
        center.PushAlarm(Make<CAlarmInputAlarm>(7));
        center.PushAlarm(Make<CAlarmInputAlarm>(8));
        center.PushAlarm(Make<CFanAlarm>(7));
        center.PushAlarm(Make(9, Alarm::VideoLost));
        center.PushAlarm(Make(9, Alarm::MotionDetection, 2));
        const QString all = "+1 +2 +3 +4 +5 +6 +7";
        QTRY_COMPARE(early.Heard(), all);

        center.RegisterListener(&late);
        QTRY_COMPARE(late.Heard(), "+2 +3 +5");
        QVERIFY(center.UnregisterListener(&early));
        QVERIFY(!center.UnregisterListener(&early) && !center.RegisterListener(nullptr));
        center.ClearAlarms();
        // Compared without waiting: ClearAlarms must have told the stops by the time it returns.
        QCOMPARE(late.Heard(), "+2 +3 +5 -2 -3 -5");
        QCOMPARE(early.Heard(), all);
    }

    void ShutDownLosesNoAlarm()
    {
        CAlarmCenter center(1h);
        Listener listener(center);
        center.RegisterListener(&listener);
        center.InitCenter();
        for (int channel = 0; channel < 2000; ++channel)
            center.PushAlarm(Make(channel));
        // Nothing waits between the pushes and this call, so UninitCenter itself has to deliver
        // what is still queued.
        center.UninitCenter();
        QCOMPARE(listener.Heard().count('+'), 2000);
    }
};

SENTREL_TEST_MAIN(AlarmCenterTest)
#include "AlarmCenterTest.moc"
