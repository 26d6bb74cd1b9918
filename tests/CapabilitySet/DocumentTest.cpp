/*
 * Checks how the ability records read XML: which elements and values they accept, what they skip,
 * and which documents they refuse as a whole. Rows of ReadsInOrder carry a function that parses a
 * small document and judges the record, while rows of RefusesOtherDocuments carry raw text that
 * Parse must reject. An entity loader set before the first test counts requests for external
 * entities, and the refusal test expects none.
 */
#include "CapabilitySet/AlarmAbility.h"
#include "CapabilitySet/EventAbility.h"
#include "CapabilitySet/JpegCaptureAbility.h"
#include "CapabilitySet/private/Words.h"
#include "CapabilitySet/PTZAbility.h"
#include "CapabilitySet/RecordAbility.h"
#include "CapabilitySet/VideoPicAbility.h"
#include "fixtures/TestMain.h"

#include <libxml/parser.h>

using namespace CapabilitySet;

static int loadedEntities = 0;
// Returning no input keeps the parser from opening a file or address, while the counter still
// shows that it tried.
static xmlParserInputPtr CountEntity(const char*, const char*, xmlParserCtxtPtr)
{
    ++loadedEntities;
    return nullptr;
}

// Any form of document may come from a device. What it holds is compared with what the record says.
class DocumentTest : public QObject {
    Q_OBJECT

    using Check = std::function<bool()>;

private slots:
    // Runs once before the first test, so the loader is in place for each row of both tests.
    void initTestCase() { xmlSetExternalEntityLoader(CountEntity); }

    void ReadsInOrder_data()
    {
        QTest::addColumn<Check>("check");
        // Wraps the children in the root element and parses them when the row runs. By then this
        // function has ended, so the text and the check are captured by value.
        const auto event = [](const char* name, const char* children, std::function<bool(const EventAbility&)> check) {
            const std::string text = std::string("<EventAbility>") + children + "</EventAbility>";
            QTest::newRow(name) << Check([=] { return check(EventAbility(text)); });
        };
        // Reading moves forward through the siblings. Track stands before FaceDetection here but
        // is looked for after it, so it has been passed and stays invalid.
        event("too early is not seen",
            "<Track><trackEnable opt='true'/></Track><FaceDetection><triggerRecord>true"
            "</triggerRecord></FaceDetection>",
            [](const EventAbility& record) { return record.FaceDetection.triggerRecord && !record.Track.valid; });
        event("comments and foreign elements", "<!-- --><Foreign/> <AlarmIn><x/><alarmTime>4</alarmTime></AlarmIn>",
            [](const EventAbility& record) { return record.AlarmIn.alarmTime == 4; });
        // 4294967295 has the same 32 bits as -1. Neither is taken as a number, so both the record
        // and AlarmIn stay invalid.
        event("-1 is no number", "<channelNO>4294967295</channelNO><AlarmIn><alarmTime>-1</alarmTime></AlarmIn>",
            [](const EventAbility& record) { return !record.valid && !record.AlarmIn.valid; });
        event("unknown words are skipped", "<AlarmOut><pulseDuration opt=',5,,10,7,manual,'/></AlarmOut>",
            [](const EventAbility& record) {
                // The empty entries and the unknown 7 drop out, and the rest keep their order: 5,
                // 10, manual.
                return record.AlarmOut.pulseDuration
                    == std::vector{PulseDuration::seconds5, PulseDuration::seconds10, PulseDuration::manual};
            });
        // For a switch with a list of choices, the first word decides: "true,false" is on and
        // "false,true" is off.
        event("the first word switches on",
            "<Track><trackEnable opt='true,false'/><stopTrackWhenFindFace "
            "opt='false,true'/></Track>",
            [](const EventAbility& record) { return record.Track.trackEnable && !record.Track.stopTrackWhenFindFace; });
        event("empty entries are skipped",
            "<FieldDetection><Intrusiongion><id>1</id></Intrusiongion><Intrusiongion/>"
            "<Intrusiongion><id>2</id></Intrusiongion><alarmTime>3</alarmTime>"
            "</FieldDetection>",
            [](const EventAbility& record) {
                // Of three entries the empty one in the middle is left out. It does not end the
                // list either, since the region with id 2 and the alarmTime behind it are still
                // read.
                const FieldDetection& field = record.FieldDetection;
                return field.regions.size() == 2 && field.regions[1].id == 2 && field.alarmTime == 3;
            });

        const auto row = [](const char* name, Check check) { QTest::newRow(name) << check; };
        // A range needs both ends. The speed without a maximum is invalid, but the patrol around
        // it stays valid.
        row("half a range is none", [] {
            const PTZAbility record(
                "<PTZAbility><Patrol><presetNum min='1' max='9'/><speed min='1'/></Patrol></PTZAbility>");
            return record.Patrol.valid && record.Patrol.presetNum.valid && !record.Patrol.speed.valid;
        });
        // The comparison respects case, so TRUE leaves the function off, though the element itself
        // counts as present.
        row("only this text is true", [] {
            const PTZAbility record("<PTZAbility><PTZZoomIn><enabled>TRUE</enabled></PTZZoomIn></PTZAbility>");
            return record.PTZZoomIn.valid && !record.PTZZoomIn.enabled;
        });
        // Here enabled has a list of choices and no text, which leaves it off, unlike the switches
        // of EventAbility above. The second channelEntry is not read, so channelID stays 0 and
        // does not become 2.
        row("a choice switches nothing on", [] {
            const AlarmAbility record(
                "<AlarmAbility><channelEntry><PIRAlarm><enabled opt='true,false'/></PIRAlarm>"
                "</channelEntry><channelEntry><channelID>2</channelID></channelEntry></AlarmAbility>");
            return record.channelEntry.PIRAlarm.valid && !record.channelEntry.PIRAlarm.enabled
                && record.channelEntry.channelID == 0;
        });
        row("a channel alone describes no alarm", [] {
            return !AlarmAbility("<AlarmAbility><channelEntry><channelID>1</channelID></channelEntry></AlarmAbility>")
                        .valid;
        });
        // The capture element alone marks the schedule as supported. A missing channelNO leaves
        // -1.
        row("a schedule without parameters", [] {
            const JpegCaptureAbility record(
                "<JpegCaptureAbility><SchedCapture><TimingCap><RecorderDuration min='1' max='2'/>"
                "</TimingCap></SchedCapture></JpegCaptureAbility>");
            return record.channelNO == -1 && record.SchedCapture.scheduleSupported
                && !record.SchedCapture.paramSupported;
        });
        row("a default counts only at the start", [] {
            const auto read = [](const std::string& content) {
                return RecordAbility("<RecordAbility><PlayBack><PlayConvert><VideoEncodeType>" + content
                    + "</VideoEncodeType></PlayConvert></PlayBack></RecordAbility>")
                    .PlayBack.PlayConvert.VideoEncodeType;
            };
            // A Default before the Range is read as 2 together with the three values. Behind the
            // Range it is no longer looked for, so hasDefault stays false.
            const RangeListElement first = read("<Default>2</Default><Range>1,2,3</Range>");
            return first.values.size() == 3 && first.hasDefault && first.defaultValue == 2
                && !read("<Range>1,2,3</Range><Default>2</Default>").hasDefault;
        });
        row("an empty size is still listed", [] {
            const RecordAbility record(
                "<RecordAbility><PlayBack><PlayConvert><VideoResolutionList><VideoResolutionEntry/>"
                "</VideoResolutionList></PlayConvert></PlayBack></RecordAbility>");
            const PlayConvertOfRA& convert = record.PlayBack.PlayConvert;
            // An entry without content keeps its place in the list, with the highest unsigned
            // value as the index that was not given.
            return convert.valid && convert.VideoResolutionList.size() == 1
                && convert.VideoResolutionList[0].Index == unsigned(-1);
        });
        // 4CIF has the code 3 and Auto 255. The unknown 17CIF also gives 255 and is not dropped,
        // so there are as many codes as names.
        row("unknown picture sizes count as automatic", [] {
            std::vector<unsigned> codes;
            AppendResolutionCodes(codes, {"4CIF", "Auto", "17CIF"});
            return codes == std::vector<unsigned>{3, 255, 255};
        });
        row("an empty document describes nothing", [] { return !VideoPicAbility("<VideoPicAbility/>").valid; });
    }
    void ReadsInOrder()
    {
        QFETCH(Check, check);
        QVERIFY(check());
    }

    void RefusesOtherDocuments_data()
    {
        QTest::addColumn<std::string>("text");
        const std::string good = "<EventAbility><channelNO>1</channelNO></EventAbility>";
        const auto repeat = [](const char* text, int count) { return QByteArray(text).repeated(count).toStdString(); };
        QTest::newRow("nothing") << std::string();
        // The length is given because the text starts with a null character, which would otherwise
        // end it and repeat the empty row above.
        QTest::newRow("no document") << std::string("\0\x01\xff", 3);
        // The first 40 characters end with the "</" of the closing root tag. The channel number is
        // complete by then, yet the document must be refused.
        QTest::newRow("cut off") << good.substr(0, 40);
        QTest::newRow("another root") << std::string("<EventAbilities><channelNO>1</channelNO></EventAbilities>");
        QTest::newRow("too deep") << "<EventAbility>" + repeat("<a>", 100000) + repeat("</a>", 100000)
                + "</EventAbility>";
        // The content is good and the type declares nothing, so this row shows that a document
        // type alone is reason enough to refuse.
        QTest::newRow("document type") << "<!DOCTYPE EventAbility>" + good;
        QTest::newRow("foreign definitions") << "<!DOCTYPE EventAbility SYSTEM 'http://10.0.0.9/a.dtd'>" + good;
        QTest::newRow("file as entity") << std::string("<!DOCTYPE EventAbility [<!ENTITY a SYSTEM '/etc/passwd'>]>"
                                                       "<EventAbility><channelNO>&a;</channelNO></EventAbility>");
        // Each entity repeats the one before it ten times, starting from ten digits. The last,
        // a11, would expand to 10 to the power of 12 characters, so the text must be refused
        // before it is expanded.
        std::string bomb = "<!DOCTYPE EventAbility [<!ENTITY a0 '1111111111'>";
        for (int i = 1; i < 12; ++i) {
            const std::string before = "&a" + std::to_string(i - 1) + ";";
            bomb += "<!ENTITY a" + std::to_string(i) + " '" + repeat(before.c_str(), 10) + "'>";
        }
        QTest::newRow("entities that explode")
            << bomb + "]><EventAbility><AlarmIn><alarmHandleType opt='&a11;'/></AlarmIn></EventAbility>";
    }
    void RefusesOtherDocuments()
    {
        QFETCH(std::string, text);
        EventAbility record;
        QVERIFY(!record.Parse(text));
        QVERIFY(!record.valid);
        // The counter is not reset between rows, so a request in an earlier row shows up here too.
        QCOMPARE(loadedEntities, 0);
    }
};

SENTREL_TEST_MAIN(DocumentTest)
#include "DocumentTest.moc"
