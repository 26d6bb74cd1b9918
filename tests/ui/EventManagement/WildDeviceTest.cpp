#include "EventPage.h"

#include "api/records/AuxAlarms.h"
#include "api/records/Detections.h"
#include "api/records/PictureAlarms.h"
#include "ui/EventAreas/EventPlayWindow.h"
#include "ui/EventFlow/BaseEventConfig.h"

#include <QPainter>
#include <QRandomGenerator>

using namespace fixtures;

namespace {

const QByteArray Recorder = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1" holiday="1">
    <camera name="1" aux="pir" abilities="wild aux full"/> <output name="Siren"/>
  </device>
</site>)";

// More shapes and segments than a record holds, and ranges that are huge, turned over or missing.
const QByteArray EventAbility = R"(<EventAbility version="2.0"><channelNO>1</channelNO>
  <TraversingVirtualPlane><alertlineNum>1000000</alertlineNum><alarmTime>999</alarmTime></TraversingVirtualPlane>
  <FieldDetection><intrusiongionNum>1000000</intrusiongionNum>
    <Intrusiongion><id>1</id><duration min="0" max="4000000000"/><rate min="70000" max="1"/></Intrusiongion>
  </FieldDetection>
  <SceneChangeDetection><sensitiveLevel min="900" max="3"/></SceneChangeDetection>
  <VCADetection><alarmTime>0</alarmTime></VCADetection>
</EventAbility>)";

const QByteArray PictureAbility = R"(<VideoPicAbility version="2.0"><channelNO>1</channelNO>
  <MotionDetection><regionType opt="grid,area"/><NormalSensitivity><level min="4000000000" max="2"/></NormalSensitivity>
    <Area><areaNo min="1" max="4000000000"/><switchDayNightSet opt="scheduleSwitch,moon"/></Area>
  </MotionDetection>
  <VILostDetection><alarmTime>999</alarmTime></VILostDetection> <HideDetection><alarmTime>1</alarmTime></HideDetection>
</VideoPicAbility>)";

void WriteAbility(const QString& name, const QByteArray& document)
{
    const QDir home(qEnvironmentVariable("SENTREL_HOME"));
    QFile file(home.filePath("site/ability/wild/" + name));
    QVERIFY(home.mkpath("site/ability/wild") && file.open(QIODevice::WriteOnly));
    file.write(document);
}

// Random bytes but for the size word and what "mend" sets.
template <class Record> void Scramble(QRandomGenerator& random, auto mend)
{
    Record record;
    random.fillRange(reinterpret_cast<quint32*>(&record), sizeof record / sizeof(quint32));
    mend(record);
    const QByteArray bytes(reinterpret_cast<const char*>(&record), sizeof record);
    Site(QString("records Gate %1 1 4 ").arg(Record::Commands.get) + bytes.mid(4).toHex());
}

void ScrambleEvents(int seed)
{
    QRandomGenerator random(seed);
    const auto keep = [](auto&) { };
    const auto enable = [](auto& record) {
        record.enabled |= 1;
        record.handle.handling |= Handling::Center;
    };
    Scramble<TraversePlaneParam>(random, enable);
    Scramble<FieldDetectionParam>(random, enable);
    Scramble<SceneChangeParam>(random, keep);
    Scramble<VCADetectionParam>(random, keep);
    Scramble<MotionHolidayStruct>(random, keep);
    Scramble<AuxAlarmCfgStruct>(random, [](auto& record) { record.entries[7].type = AuxAlarmEntryStruct::Pir; });
    Scramble<PictureAlarmCfgStruct>(random, [seed](PictureAlarmCfgStruct& record) {
        record.motion.enabled |= 1;
        record.motion.expertMode = std::uint8_t(seed % 3); // the grid, the rectangles, neither
        record.motion.handling |= Handling::Center;
        record.tampering.handling |= Handling::Center;
    });
}

// Through the shapes and out of the picture. They are painted without waiting for the stream.
void DragAbout(CEventPlayWindow& video)
{
    QImage picture(video.size(), QImage::Format_RGB32);
    QPainter painter(&picture);
    for (const QPoint from : {QPoint(1, 1), {100, 130}, {250, 50}, {350, 286}}) {
        video.GetAreaController().Draw(painter);
        QTest::mousePress(&video, Qt::LeftButton, {}, from);
        QTest::mouseRelease(&video, Qt::LeftButton, {}, QPoint(500, 400) - 2 * from);
    }
}

} // namespace

// Above all for the sanitizers.
class WildDeviceTest : public QObject {
    Q_OBJECT

private slots:
    void anyRecordIsShownWithoutAnEditAndCanBeEdited()
    {
        WriteAbility("event.xml", EventAbility);
        WriteAbility("picture.xml", PictureAbility);
        StartClient({.Site = Recorder});
        ImportDevice("Gate");
        Choose("Gate_1");
        for (const int seed : {1, 2, 3}) {
            ScrambleEvents(seed);
            for (const char* form : {"pageCover", "pagePir", "pageVILost", "pageVCADetection", "pageTPlane",
                     "pageIntrusion", "pageScene", "pageMotion"}) {
                ChooseEvent(form);
                auto& event = OnPage<CBaseEventConfig>(form);
                QVERIFY2(event.IsLoaded() && !event.IsModified(), form);
                if (auto* video = event.findChild<CEventPlayWindow*>()) {
                    QVERIFY(video->ShowsAreas() && video->isEnabled());
                    video->GetAreaController().SetDrawState(AreaDrawState::Select);
                    DragAbout(*video);
                    event.IsModified(); // collects what the drags have left
                    event.RestoreParams();
                    QVERIFY2(!event.IsModified(), form);
                }
            }
        }
        QCOMPARE(OnPage<QComboBox>("m_pcomboBox_RegionID").count(), 24);
    }
};

SENTREL_CLIENT_TEST_MAIN(WildDeviceTest)
#include "WildDeviceTest.moc"
