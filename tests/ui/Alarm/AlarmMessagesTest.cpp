/*
 * Sends device messages to the alarm center and checks which alarms, program log lines and alarm
 * log rows come of them. One client with MixedSite and without pages serves all slots. The first
 * two tests let the simulated site send, by command or as raw bytes; the last calls the center's
 * callback itself from three threads. An AlarmListener collects the alarms as text, with entries
 * of the form "type/category device detail" joined by "; ". As messages arrive asynchronously, the
 * tests wait for a known last entry before they compare.
 */
#include "Alarms.h"

#include <QRandomGenerator>
#include <QtEndian>

#include <thread>

using namespace fixtures;
using namespace sentrel;

namespace {

// Cameras with an ip number are addressed as 32 plus that number: D is channel 33 and G channel 34
// in the rows below, while A, B and C are 1 to 3. The 33 disks let a row reach index 32, HDD33.
constexpr const char* MixedSite = R"(<site user="admin" password="secret">
    <device name="Gate" address="10.0.0.1" disks="33">
        <camera name="A"/><camera name="B"/><camera name="C"/><camera name="D" ip="1" aux="pir wireless help"/>
        <camera name="G" ip="2" aux="wireless help"/><camera name="All" zero="1"/><input name="Bell"/>
    </device>
    <device name="Old" address="10.0.0.5" oldAlarms="1" disks="3"><camera name="E"/><camera name="F"/><input name="Door"/></device>
    <device name="Wall" kind="decoder" address="10.0.0.2"><screen name="Left"/><input name="Panic"/></device>
    <device name="Centre" kind="cascade" address="10.0.0.3"><board name="Board"><camera name="North"/></board></device>
    <device name="Vault" kind="storage" address="10.0.0.4" disks="2"/>
</site>)";

// A message of zeros with these bytes set.
QString Raw(const char* device, int command, int length, const std::map<int, char>& bytes)
{
    // The offsets must lie below the length. For example {4, 2} and {5, 1} put the bytes 02 01 at
    // offset 4, which read as a little-endian number give 258.
    QByteArray message(length, 0);
    for (const auto& [offset, value] : bytes)
        message[offset] = value;
    return QString("%1 raw %2 %3").arg(device).arg(command).arg(message.toHex());
}

} // namespace

class AlarmMessagesTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Site = MixedSite, .Pages = false}); }

    void MessagesBecomeAlarms_data();
    void MessagesBecomeAlarms();
    void LogNamesWhatTheOperatorKnows();
    void AnyMessageAtAnyTimeIsHarmless();
};

void AlarmMessagesTest::MessagesBecomeAlarms_data()
{
    QTest::addColumn<QString>("command");
    QTest::addColumn<QString>("alarms");
    QTest::addColumn<QString>("logLine");
    // A row is named after its command. The raw ones need a name of their own, since their command
    // is a long string of hex digits.
    const auto row = [](const QString& command, const char* alarms, const char* name = nullptr, const char* line = "") {
        QTest::newRow(name ? name : qPrintable(command)) << command << alarms << line;
    };
    // The alarms come in the order of the channels, not in that of the command.
    row("Gate motion 33 1", "3/1 Gate A; 3/1 Gate D");
    row("Gate loss 2", "2/1 Gate B");
    row("Gate tamper", "6/1 Gate A");
    row("Gate signal", "9/1 Gate A");
    row("Gate record", "10/1 Gate A");
    row("Gate resolution", "13/1 Gate A");
    row("Gate vca", "15/1 Gate A");
    // Inputs and disks count from 0, cameras from 1: input 0 is Bell with cameras A and C, and
    // disks 0 and 2 are HDD1 and HDD3.
    row("Gate input 0 1 3", "0/2 Gate Bell A C");
    row("Gate disk-full 0 2", "1/0 Gate HDD1 HDD3");
    row("Gate unformatted", "4/0 Gate HDD1");
    row("Vault disk-error 1", "5/0 Vault HDD2");
    row("Gate raid 32", "12/0 Gate HDD33");
    row("Gate standard", "7/0 Gate");
    row("Gate poe", "16/0 Gate");
    row("Old motion 2", "3/1 Old F");
    row("Old input 0 2", "0/2 Old Door F");
    row("Old disk-full 2", "1/0 Old HDD3");
    row("Wall input", "0/2 Wall Panic");
    row("Gate pir 33", "801/1 Gate D");
    row("Gate wireless 33 2", "802/2 Gate D Wireless 2");
    row("Gate wireless 33 7", "");
    row("Gate help 33", "803/2 Gate D Call for Help");
    row("Gate wireless 34 2", "802/2 Gate G Wireless 2");
    row("Gate help 34", "803/2 Gate G Call for Help");
    row(Raw("Gate", 0x2820, 340, {{8, 3}}), "803/2 Gate D Call for Help", "call for help from no camera");
    row("Centre board-out 2", "300/3 Centre Board2");
    row("Centre board-in 2", "301/3 Centre Board2");
    // Board 0 goes by the name Main Board, the others by their number.
    row("Centre hot 0 45.5", "302/3 Centre Main Board(45.5)");
    row("Centre cold 3 -5", "303/3 Centre Board3(-5)");
    row("Centre fan 32 1", "304/4 Centre Fan1; 304/4 Centre Fan32");
    // The zeros between the numbers are empty places and give no alarm.
    row("Centre subsystem 0 3 0 7", "305/5 Centre Sub System3; 305/5 Centre Sub System7");
    row("Centre matrix-access", "306/0 Centre");
    row("Centre panel", "308/0 Centre");
    row("Board motion", "3/1 Board North");
    row("Gate line 2", "901/1 Gate B");
    row("Gate enter", "902/1 Gate A");
    row("Gate leave", "903/1 Gate A");
    row("Gate intrusion", "904/1 Gate A");
    row("Gate face 33", "1001/1 Gate D");
    row("Gate defocus 2", "1101/1 Gate B");
    row("Gate scene 2", "1102/1 Gate B");
    row("Gate audio-lost 2", "1201/1 Gate B");
    row("Gate audio-jump 2", "1202/1 Gate B");
    row("Gate quality 3", "1300/1 Gate C");

    // From here on mostly messages with one thing wrong, which must raise nothing. Some must also
    // leave a line in the program log.
    row(Raw("Gate", 0x4000, 268, {{0, 3}, {168, 2}}), "", "a flag that is not 1");
    row(Raw("Gate", 0x4000, 268, {{0, 14}, {168, 1}}), "", "unknown type");
    row(Raw("Gate", 0x1100, 216, {{0, 13}, {88, 1}}), "", "new type in the old message");
    row(Raw("Centre", 0x1104, 156, {{4, 7}}), "", "unknown hardware");
    row(Raw("Gate", 0x1102, 340, {{48, 3}, {314, 1}}), "", "unknown rule");
    row(Raw("Gate", 0x1150, 220, {{4, 3}, {155, 1}}), "", "unknown sound");
    row(Raw("Gate", 0x6000, 64, {{4, 2}, {5, 1}}), "", "unknown channel", "ChannelNo : 258");
    // One byte short is refused and logged. Further down, this message may be longer than its 268
    // bytes, while the analysis message must have exactly 220.
    row(Raw("Gate", 0x4000, 267, {{0, 3}, {168, 1}}), "", "short", "267 of 268 bytes");
    row(Raw("Gate", 0x1150, 219, {{4, 1}, {155, 1}}), "", "short analysis", "219 of 220 bytes");
    row(Raw("Gate", 0x4000, 300, {{0, 3}, {168, 1}}), "3/1 Gate A", "long");
    row(Raw("Gate", 0x1150, 221, {{4, 1}, {155, 1}}), "", "long analysis");
}

void AlarmMessagesTest::MessagesBecomeAlarms()
{
    QFETCH(QString, command);
    QFETCH(QString, alarms);
    QFETCH(QString, logLine);
    // The rows share the client, so the devices are added for the first one only.
    if (Encoders().GetDevices(Device::EncodingDevice).empty()) {
        for (const char* name : {"Gate", "Old", "Wall", "Centre", "Vault"})
            AddDevice(name);
    }
    // Comes before the listener, which is to hear this row alone.
    Center().ClearAlarms();
    const AlarmListener listener;

    // A device's messages keep their order: when the second has come, the first is through.
    const QString device = command.section(' ', 0, 0);
    // Nothing is sent until the site reports that the device is on guard.
    QTRY_VERIFY(Site("state " + device).contains("guard on"));
    Site("alarm " + command);
    Site("alarm " + device + " access");
    // The access alarm marks the end. With it a row that expects nothing needs no fixed wait: the
    // whole text is then just "8/0 Gate".
    QTRY_COMPARE(listener.Heard().section("; ", -1), "8/0 " + device);
    QCOMPARE(listener.Heard(), alarms + (alarms.isEmpty() ? "" : "; ") + "8/0 " + device);
    QVERIFY(logLine.isEmpty() || ProgramLog(logLine).size() == 1);
}

void AlarmMessagesTest::LogNamesWhatTheOperatorKnows()
{
    const CGroup& group = ImportDevice("Gate");
    const auto camera = group.GetCameras().front();
    QVERIFY(camera->SetName("Entrance"));
    // Camera B leaves the group, so the motion on 1 and 2 below gives a row for the first camera
    // alone.
    QVERIFY(Groups().RemoveCamera(group.GetCameras()[1]->GetID()));
    AddDevice("Centre");
    const AlarmListener listener;
    // The second motion on 1 comes while the first is still active and adds no row.
    for (const char* alarm : {"Gate motion 1 2", "Gate motion 1", "Gate input 0 3", "Gate disk-full 0 2"})
        Site(QString("alarm ") + alarm);
    QTRY_VERIFY(listener.Heard().contains("HDD3"));
    // Sent only after the recorder's last alarm was heard, because the expected rows have a fixed
    // order.
    Site("alarm Centre fan 4");
    QTRY_VERIFY(listener.Heard().contains("Fan4"));
    Center().ClearAlarms();

    QStringList rows;
    for (const AlarmLogStruct& row : TakeAlarmLog()) {
        QVERIFY(std::abs(row.OccurTime - std::time(nullptr)) < 120);
        rows << QString("%1 %2 %3 %4|").arg(row.LogType).arg(row.DeviceCategory).arg(row.ElementType).arg(row.ElementID)
                + QString::fromStdString(row.DeviceName + '|' + row.GroupName + '|' + row.ElementName + '|'
                    + row.UserName + '|' + row.RelatedChannelNames + '|' + row.RelatedHDDNames);
    }
    // Four alarms, four rows: the clearing above has added none. An alarm of the whole device has
    // -1 for its element and no group.
    QCOMPARE(rows,
        QStringList({QString("3 0 0 %1|Gate|Gate|Entrance|root||").arg(int(camera->GetID())),
            QString("0 0 1 %1|Gate|Gate|%2|root|C|")
                .arg(int(group.GetAlarmInputs().front()->GetID()))
                .arg(group.GetAlarmInputs().front()->GetName().c_str()),
            "1 0 -1 -1|Gate|||root||HDD1 HDD3", "304 4 21 4|Centre||Fan4|root||"}));
}

// The buffers are as long as they say, so that the address sanitizer sees a read beyond them.
void AlarmMessagesTest::AnyMessageAtAnyTimeIsHarmless()
{
    static constexpr std::pair<int, int> Messages[] = {{0x1100, 216}, {0x4000, 268}, {0x2820, 340}, {0x1104, 156},
        {0x1102, 340}, {0x1112, 284}, {0x1130, 280}, {0x1150, 220}, {0x1151, 216}, {0x6000, 64}, {0x7777, 8}};
    ImportDevice("Gate");
    // The last two IDs are not taken from a device.
    const int users[] = {Encoders().GetDevices(Device::EncodingDevice).front()->GetUserID(),
        AddDevice("Centre").GetUserID(), AddDevice("Wall").GetUserID(), -1, 4711};
    std::atomic<int> sent = 0;
    const auto send = [&](const std::stop_token& stop, quint32 seed) {
        QRandomGenerator random(seed);
        while (!stop.stop_requested()) {
            const auto [command, size] = Messages[random.bounded(int(std::size(Messages)))];
            // Three buffers in four have the proper length, the others anything from 0 to just
            // under twice that.
            std::vector<char> buffer(random.bounded(4) ? size : random.bounded(2 * size));
            const int range = random.bounded(2) ? 256 : 9; // small values are those that mean something
            // Half the buffers hold bytes of the full range. In the others about three bytes in
            // four are zero and the rest at most 8.
            for (char& byte : buffer)
                byte = char(range == 256 || random.bounded(4) == 0 ? random.bounded(range) : 0);
            if (buffer.size() >= 4 && random.bounded(2))
                qToLittleEndian(random.bounded(18), buffer.data()); // the type
            TALV_ALARMER alarmer{};
            alarmer.userId = users[random.bounded(int(std::size(users)))];
            CAlarmCenter::MessageCallBack(
                command, random.bounded(100) ? &alarmer : nullptr, buffer.data(), unsigned(buffer.size()), &Center());
            ++sent;
        }
    };
    const AlarmListener listener;
    {
        // Each jthread hands its own stop token to send. At the end of this block they are asked
        // to stop and joined, before anything below runs.
        const std::jthread senders[] = {std::jthread(send, 1), std::jthread(send, 2), std::jthread(send, 3)};
        for (int round = 0; round < 20; ++round) {
            // Waits for another thousand messages, so the center is shut down and started again
            // while the callbacks keep coming.
            for (const int until = sent + 1000; sent < until;)
                std::this_thread::yield();
            Center().ClearAlarms();
            Center().UninitCenter();
            Center().InitCenter();
        }
    }
    // Proves that some of the random messages really became alarms and were not all turned away at
    // the door.
    QVERIFY(listener.Heard().contains("/1 Gate") && listener.Heard().contains("/4 Centre"));

    // This device took no part in the storm, so its alarm shows that the center still works. The
    // wait is long because what is queued comes first.
    AddDevice("Old");
    Site("alarm Old motion 1");
    QTRY_VERIFY_WITH_TIMEOUT(listener.Heard().endsWith("3/1 Old E"), Patience);
}

SENTREL_CLIENT_TEST_MAIN(AlarmMessagesTest)
#include "AlarmMessagesTest.moc"
