/*
 * Answers what a device or one of its cameras can do, mostly from XML files on disk.
 * AbilityDocument reads the root element and the channel out of the request, picks the file by
 * ability type and root, picks the sets by camera, and fills in the placeholders of the first file
 * that opens. One type skips all this and gets a binary record built in memory. Can asks the same
 * function for a document of the whole device and searches its text. No call keeps anything for
 * the next one.
 */
#include "platform/talviksdk/site/Abilities.h"

#include "api/records/CaptureResolutions.h"

#include <QFile>
#include <QXmlStreamReader>

#include <algorithm>
#include <cstring>
#include <map>

namespace site {

namespace {

struct Document {
    unsigned type;
    const char* requestRoot;
    const char* file;
    bool ofDevice = false; // the request names no channel
};
constexpr Document Documents[] = {
    {1, "", "basic.xml", true},
    {10, "AlarmAbility", "alarm.xml"},
    {14, "VideoPicAbility", "picture.xml"},
    {15, "JpegCaptureAbility", "capture.xml"},
    {17, "EventAbility", "event.xml"},
    {17, "PTZAbility", "ptz.xml"},
    {17, "RecordAbility", "record.xml", true},
    {1792, "FishEyeIPCAbility", "fisheye.xml"},
};

struct Request {
    QString root;
    QString channel; // as it stands there
};

// Looks at the direct children of the root alone; the others are stepped over with everything
// nested in them. If several channel elements occur, the last one wins. Text without a root
// element gives an empty Request.
Request ReadRequest(const QByteArray& text)
{
    Request request;
    QXmlStreamReader xml(text);
    if (!xml.readNextStartElement())
        return request;
    request.root = xml.name().toString();
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("channelNO") || xml.name() == QLatin1String("channelID"))
            request.channel = xml.readElementText();
        else
            xml.skipCurrentElement();
    }
    return request;
}

// The type alone is not enough: three entries share 17 and differ in the root of the request. The
// pointer goes into the constant table, so it stays valid; null means that there is no such
// document.
const Document* FindDocument(unsigned type, const QString& requestRoot)
{
    const auto found = std::ranges::find_if(Documents, [&](const Document& document) {
        return document.type == type && requestRoot == QLatin1String(document.requestRoot);
    });
    return found == std::end(Documents) ? nullptr : found;
}

// The sets of the asked camera. What belongs to the device as a whole stands in those of its first camera; so do the
// events of channel 1, where clients look for alarm inputs and exceptions even when no camera has that number.
std::optional<QStringList> FindSets(const Description& device, const Document& document, const QString& channel)
{
    // toInt gives 0 for text that is no decimal number, such as 0xff, which is why the special
    // cases below compare the text itself. A camera that fits wins even when the document belongs
    // to the whole device.
    const Camera* camera = device.FindCamera(channel.toInt());
    if (camera && camera->kind != Camera::Zero)
        return camera->abilities;
    const bool isEvents = document.file == std::string_view("event.xml");
    if (document.ofDevice || channel == QLatin1String("0xff") || (isEvents && channel == QLatin1String("1")))
        return device.cameras.empty() ? QStringList{"full"} : device.cameras.front().abilities;
    return std::nullopt;
}

std::optional<QByteArray> ReadDocument(const Description& device, const QStringList& sets, const char* name)
{
    // The sets are the outer loop, so a file of an earlier set beats one of a later set, whatever
    // folder it is in. With sets a, b and folders x, y the order is x/a, y/a, x/b, y/b.
    for (const QString& set : sets) {
        for (const QString& folder : device.abilityFolders) {
            QFile file(folder + '/' + set + '/' + name);
            if (file.open(QIODevice::ReadOnly))
                return file.readAll();
        }
    }
    return std::nullopt;
}

// Works on its own copy of the text. A placeholder that the file lacks changes nothing. The
// channel goes in as the client wrote it, so 0xff comes back as 0xff.
QByteArray FillIn(QByteArray text, const Description& device, const QString& channel)
{
    text.replace("%channel%", channel.toUtf8());
    text.replace("%analog%", QByteArray::number(device.CountCameras(Camera::Analog)));
    text.replace("%ip%", QByteArray::number(device.CountCameras(Camera::Ip)));
    text.replace("%inputs%", QByteArray::number(device.CountLocal(device.inputs)));
    text.replace("%outputs%", QByteArray::number(device.CountLocal(device.outputs)));
    return text;
}

std::optional<QByteArray> MakeResolutionRecord(const Description& device, const QByteArray& request)
{
    std::uint32_t channel = 0;
    // This request is the bare channel number in 4 bytes, not XML; another length gets no answer.
    // The number is copied out because the bytes need not be aligned.
    if (request.size() != sizeof channel)
        return std::nullopt;
    std::memcpy(&channel, request.constData(), sizeof channel);
    const Camera* camera = device.FindCamera(static_cast<int>(channel));
    if (!camera || camera->kind == Camera::Zero)
        return std::nullopt;

    static constexpr CaptureResolutionsStruct::Resolution Resolutions[] = {
        {0, "CIF", {}}, {1, "QCIF", {}}, {2, "4CIF", {}}};
    // The zero fill matters: lists and fields that are not set below stay 0, and the record is
    // written straight into this buffer.
    QByteArray answer(sizeof(CaptureResolutionsStruct), '\0');
    auto* record = reinterpret_cast<CaptureResolutionsStruct*>(answer.data());
    record->size = sizeof *record;
    record->count = 1;
    record->lists[0].used = 1;
    record->lists[0].count = std::size(Resolutions);
    std::ranges::copy(Resolutions, record->lists[0].resolutions);
    return answer;
}

} // namespace

std::optional<QByteArray> AbilityDocument(const Description& device, unsigned type, const QByteArray& request)
{
    // Has to come before ReadRequest, since the request of this type is not XML.
    if (type == CaptureResolutionsStruct::AbilityType)
        return MakeResolutionRecord(device, request);
    const Request wanted = ReadRequest(request);
    const Document* document = FindDocument(type, wanted.root);
    if (!document)
        return std::nullopt;
    const std::optional<QStringList> sets = FindSets(device, *document, wanted.channel);
    if (!sets)
        return std::nullopt;
    const std::optional<QByteArray> text = ReadDocument(device, *sets, document->file);
    return text ? std::optional(FillIn(*text, device, wanted.channel)) : std::nullopt;
}

bool Can(const Description& device, Skill skill)
{
    constexpr unsigned BasicDocument = 1, RecordDocument = 17;
    // The text is searched for literally, so the files must write these tags without attributes or
    // blanks. A sign that ends in 1< or true< needs that very value: <Label>true</Label> fits,
    // <Label>false</Label> does not. A bare opening tag is satisfied by the element being there,
    // whatever it holds.
    struct Sign {
        unsigned document;
        const char* text;
    };
    static const std::map<Skill, Sign> signs{
        {Skill::EventSearch, {BasicDocument, "<FindFileByEventSupport>1<"}},
        {Skill::MovementSearch, {BasicDocument, "<SmartSearchSupport>1<"}},
        {Skill::CardSearch, {RecordDocument, "<findWithATMCond>true<"}},
        {Skill::LineSearch, {RecordDocument, "<TraversingVirtualPlane>"}},
        {Skill::RegionSearch, {RecordDocument, "<FieldDetection>"}},
        {Skill::Tags, {RecordDocument, "<Label>true<"}},
        {Skill::Conversion, {RecordDocument, "<PlayConvert>"}},
    };
    // at throws for a Skill without an entry, so a new Skill needs its line in the map.
    const auto [document, text] = signs.at(skill);
    const char* request = document == RecordDocument ? "<RecordAbility/>" : "";
    return AbilityDocument(device, document, request).value_or("").contains(text);
}

} // namespace site
