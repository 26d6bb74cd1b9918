/*
 * Reads the site's XML file into a SiteFile, filling in whatever the file leaves out. SiteReader
 * goes down the elements, and for each one an Attributes object hands out the values by name and
 * reports those that nobody asked for. Errors are kept in the XML reader instead of being thrown:
 * the current method runs on with default values, the element loops stop, and the result is an
 * empty SiteFile. Default numbers depend on what was read before, so the order of elements in the
 * file matters, as does the order in which attributes are read.
 */
#include "platform/talviksdk/site/SiteFile.h"

#include <QCryptographicHash>
#include <QFile>
#include <QRegularExpression>
#include <QTime>
#include <QXmlStreamReader>

#include <algorithm>
#include <optional>

namespace site {

// The attributes of one element. One that is not known, or not a number where one must stand, is an error of the file.
class Attributes {
public:
    // The values are copied, since the reader's own attributes are gone once it moves to the next
    // token.
    explicit Attributes(QXmlStreamReader& xml)
        : m_xml(xml)
        , m_element(xml.name().toString())
    {
        for (const QXmlStreamAttribute& attribute : xml.attributes())
            m_values[attribute.name().toString()] = attribute.value().toString();
    }

    // Each value is removed when it is asked for, so what is left here is an attribute that the
    // code doesn't know. The callers put the object in a block of its own to have this check done
    // before they read on.
    ~Attributes()
    {
        if (!m_values.empty())
            Fail(QString("%1 has no attribute \"%2\"").arg(m_element, m_values.begin()->first));
    }

    Attributes(const Attributes&) = delete;
    Attributes& operator=(const Attributes&) = delete;

    std::string Text(const char* name, const std::string& otherwise = {})
    {
        const auto found = m_values.extract(name);
        return found.empty() ? otherwise : found.mapped().toStdString();
    }

    std::string Name()
    {
        const std::string name = Text("name");
        if (name.empty())
            Fail(m_element + " needs a name");
        return name;
    }

    // The range holds for what the file says, not for the default. Callers use this to tell a
    // missing attribute apart: "ip" has the default 0 and the range 1 to 64, so 0 can only mean
    // that it wasn't given.
    int Number(const char* name, int otherwise, int lowest, int highest)
    {
        const auto found = m_values.extract(name);
        if (found.empty())
            return otherwise;
        bool valid = false;
        const int number = found.mapped().toInt(&valid);
        if (valid && number >= lowest && number <= highest)
            return number;
        Fail(QString("%1 must be a number from %2 to %3").arg(name).arg(lowest).arg(highest));
        return otherwise;
    }

    bool Flag(const char* name, bool otherwise = false) { return Number(name, otherwise, 0, 1); }

    // The index of the attribute's word among the allowed ones; the first is the default.
    int Choice(const char* name, const QStringList& words)
    {
        // Callers turn the index into an enum value or a flag, so the order of the words must be
        // kept. An unknown word gives 0 after the error, which keeps the index usable.
        const auto found = m_values.extract(name);
        if (found.empty())
            return 0;
        const int index = int(words.indexOf(found.mapped()));
        if (index < 0)
            Fail(QString("%1 must be one of: %2").arg(name, words.join(", ")));
        return std::max(index, 0);
    }

    void Fail(const QString& message)
    {
        // The first error stays, as later ones may only follow from it.
        if (!m_xml.hasError())
            m_xml.raiseError(message);
    }

private:
    QXmlStreamReader& m_xml;
    const QString m_element;
    std::map<QString, QString> m_values;
};

class SiteReader {
public:
    explicit SiteReader(QIODevice* device)
        : m_xml(device)
    {
    }

    SiteFile Read()
    {
        if (m_xml.readNextStartElement() && m_xml.name() != u"site")
            m_xml.raiseError("the file must begin with <site>");
        if (!m_xml.hasError())
            ReadSite();
        // Reading on to the end also finds faults in the XML behind the last element that was
        // used.
        while (!m_xml.atEnd())
            m_xml.readNext();
        return m_xml.hasError() ? SiteFile() : m_site;
    }

    QString Error() const
    {
        return m_xml.hasError() ? QString("line %1: %2").arg(m_xml.lineNumber()).arg(m_xml.errorString()) : QString();
    }

private:
    void ReadSite();
    void ReadDevice();
    void ReadBoard(Description& server);
    void ReadElements(Description& device);
    void ReadCamera(Description& device);
    void ReadPort(std::vector<Port>& ports, int limit);
    void Finish(Description& device);
    void CheckUnique(const Description& device);

    QXmlStreamReader m_xml;
    SiteFile m_site;
    std::string m_user, m_password, m_resetCode;
};

void SiteReader::ReadSite()
{
    {
        // These values are the defaults for the devices, so they must be read before the first of
        // them.
        Attributes site(m_xml);
        m_user = site.Text("user");
        m_password = site.Text("password");
        m_site.addressServer = site.Text("addressServer");
        m_resetCode = site.Text("resetCode");
    }
    while (m_xml.readNextStartElement()) {
        if (m_xml.name() == u"device")
            ReadDevice();
        else
            m_xml.raiseError(QString("<%1> is not known here").arg(m_xml.name()));
    }
}

static std::string MakeSerial(const Description& device)
{
    QString serial = "TV";
    const QString address = QString::fromStdString(device.address);
    for (const QString& part : address.split('.'))
        serial += part.rightJustified(3, '0');
    serial.remove(QRegularExpression("[^A-Za-z0-9]"));
    return (device.port == 8000 ? serial : serial + QString("P%1").arg(device.port)).toStdString();
}

// Its first byte marks an address that no maker has.
static std::string MakeMac(const Description& device)
{
    // Five bytes of the hash complete the six of the address. The same serial gives the same
    // address at each load.
    const QByteArray digest = QCryptographicHash::hash(device.serial.c_str(), QCryptographicHash::Sha256);
    return "02:" + digest.first(5).toHex(':').toStdString();
}

static std::string MakeGateway(const Description& device)
{
    return device.address.substr(0, device.address.rfind('.')) + ".1";
}

void SiteReader::ReadDevice()
{
    // Indexed by Description::Kind, so the order must be that of the enum and of the words for
    // "kind" below.
    static constexpr int typeCodes[] = {101, 102, 202, 104};
    Description device;
    {
        Attributes values(m_xml);
        device.name = values.Name();
        device.address = values.Text("address");
        if (device.address.empty())
            values.Fail("device needs an address");
        device.port = std::uint16_t(values.Number("port", 8000, 1, 65535));
        device.user = values.Text("user", m_user);
        device.password = values.Text("password", m_password);
        device.kind = Description::Kind(values.Choice("kind", {"encoder", "decoder", "storage", "cascade"}));
        device.typeCode = values.Number("type", typeCodes[device.kind], 1, 65535);
        // The order counts from here on: the default serial needs address and port, and the
        // default MAC address needs the serial.
        device.serial = values.Text("serial", MakeSerial(device));
        if (!QRegularExpression("^[A-Za-z0-9_-]{1,48}$").match(QString::fromStdString(device.serial)).hasMatch())
            values.Fail("serial may hold letters, digits, - and _ only");
        device.mac = values.Text("mac", MakeMac(device));
        device.mask = values.Text("mask", "255.255.255.0");
        device.gateway = values.Text("gateway", MakeGateway(device));
        device.resetCode = values.Text("resetCode", m_resetCode);
        device.ntsc = values.Choice("standard", {"PAL", "NTSC"});
        device.clockAhead = values.Number("clock", 0, -1000000000, 1000000000);
        device.talk = values.Flag("talk");
        device.holiday = values.Flag("holiday");
        device.disks = values.Number("disks", 1, 0, 33);
        device.groups = values.Number("groups", 1, 1, 16);
        // Depends on "groups", which must be read first: two groups allow up to 128.
        device.usedSlots = values.Number("used", 0, 0, 64 * device.groups);
        for (const QString& command : QString::fromStdString(values.Text("lacks")).split(' ', Qt::SkipEmptyParts))
            device.lacks.insert(command.toUInt());
        device.oldAlarms = values.Flag("oldAlarms");
        device.lanType = values.Number("lan", device.kind == Description::Storage ? 41200 : 1, 0, 1000000);
    }
    ReadElements(device);
    // Done before the device is added, or it would be found to clash with itself.
    CheckUnique(device);
    m_site.devices.push_back(std::move(device));
}

void SiteReader::ReadBoard(Description& server)
{
    // A board starts as a copy of its server and so has the same address, port and log-in. What
    // belongs to the server alone is cleared, and the board is numbered from 1; the second one's
    // serial is the server's with "-2" behind it. The kinds allowed below leave out cascade, so
    // ReadElements refuses a board within a board.
    Description board = server;
    board.boards.clear();
    board.inputs.clear();
    board.outputs.clear();
    board.cameras.clear();
    board.screens.clear();
    board.board = int(server.boards.size()) + 1;
    board.serial += "-" + std::to_string(board.board);
    {
        Attributes values(m_xml);
        board.name = values.Name();
        board.kind = Description::Kind(values.Choice("kind", {"encoder", "decoder"}));
        board.typeCode = board.kind == Description::Encoder ? 101 : 102;
    }
    ReadElements(board);
    server.boards.push_back(std::move(board));
}

void SiteReader::ReadElements(Description& device)
{
    // Each branch must leave the reader at the end of its element. Otherwise the next end tag
    // would be taken for that of the device and the loop would stop early.
    while (m_xml.readNextStartElement()) {
        if (m_xml.name() == u"camera")
            ReadCamera(device);
        else if (m_xml.name() == u"input")
            ReadPort(device.inputs, 32);
        else if (m_xml.name() == u"output")
            ReadPort(device.outputs, 32);
        else if (m_xml.name() == u"screen")
            device.screens.push_back(Attributes(m_xml).Name()), m_xml.skipCurrentElement();
        else if (m_xml.name() == u"board" && device.kind == Description::Cascade)
            ReadBoard(device);
        else
            m_xml.raiseError(QString("<%1> is not known here").arg(m_xml.name()));
    }
    Finish(device);
}

// The first match decides: a camera with both ptz and fisheye gets "dome" and "full".
static QStringList DefaultAbilities(const Camera& camera)
{
    if (camera.ptz)
        return {"dome", "full"};
    if (camera.fisheye)
        return {"fisheye", "full"};
    if (camera.pir || camera.wireless || camera.help)
        return {"aux", "full"};
    return {"full"};
}

// Turns "02:00-02:20 03:10-03:15" into the pairs of seconds 7200, 8400 and 11400, 11700. A gap may
// begin just where the last one ended, but not before, and can't run past midnight. On false, the
// gaps before the bad one are already in the camera.
static bool ReadGaps(const std::string& text, Camera& camera)
{
    QTime last(0, 0);
    for (const QString& gap : QString::fromStdString(text).split(' ', Qt::SkipEmptyParts)) {
        const QTime begin = QTime::fromString(gap.section('-', 0, 0), "HH:mm");
        const QTime end = QTime::fromString(gap.section('-', 1), "HH:mm");
        if (!begin.isValid() || !end.isValid() || begin < last || begin >= end)
            return false;
        camera.gaps.emplace_back(QTime(0, 0).secsTo(begin), QTime(0, 0).secsTo(end));
        last = end;
    }
    return true;
}

// A slot that the file names, else the first one behind those that are taken.
template <class List> static int NextSlot(const List& list, int first)
{
    // The result counts from "first" and is one behind the highest number, so holes aren't filled.
    // With first = 32 and the numbers 32 and 36 taken, it is 37 - 32 = 5.
    int next = first;
    for (const auto& item : list)
        next = std::max(next, item.number + 1);
    return next - first;
}

void SiteReader::ReadCamera(Description& device)
{
    Camera camera;
    {
        Attributes values(m_xml);
        camera.name = values.Name();
        camera.ipDevice = values.Number("ip", 0, 1, 64);
        // "zero" comes before the rest. On a storage device every other camera is an IP camera,
        // even without "ip", and then gets IP device 1 below.
        if (values.Flag("zero"))
            camera.kind = Camera::Zero;
        else if (camera.ipDevice > 0 || device.kind == Description::Storage)
            camera.kind = Camera::Ip;
        const int first = device.FirstIpChannel();
        std::vector<Camera> ipCameras;
        std::copy_if(device.cameras.begin(), device.cameras.end(), std::back_inserter(ipCameras),
            [](const Camera& other) { return other.kind == Camera::Ip; });
        const int slot = values.Number("slot", NextSlot(ipCameras, first), 0, 64 * device.groups - 1);
        if (camera.kind == Camera::Ip) {
            camera.slot = slot;
            camera.ipDevice = std::max(camera.ipDevice, 1);
        }
        // Analog cameras are numbered by their order in the file, starting at 1; IP cameras follow
        // from their slot. The zero channel has the fixed number 100, so a second one is caught by
        // the check for double channels.
        const int analog = device.CountCameras(Camera::Analog) + 1;
        camera.number = camera.kind == Camera::Zero ? 100 : camera.kind == Camera::Ip ? first + slot : analog;
        camera.ptz = values.Flag("ptz");
        camera.sound = values.Flag("sound");
        camera.fisheye = values.Flag("fisheye");
        camera.recorded = values.Flag("record", true);
        const QStringList aux = QString::fromStdString(values.Text("aux")).split(' ', Qt::SkipEmptyParts);
        camera.pir = aux.contains("pir");
        camera.wireless = aux.contains("wireless");
        camera.help = aux.contains("help");
        camera.key = values.Text("key");
        if (!ReadGaps(values.Text("gap"), camera))
            values.Fail("gaps are written as 02:00-02:20 03:10-03:15, in order and within one day");
        camera.abilities = QString::fromStdString(values.Text("abilities")).split(' ', Qt::SkipEmptyParts);
        // Must come after ptz, fisheye and aux have been read, because the default abilities
        // depend on them.
        if (camera.abilities.isEmpty())
            camera.abilities = DefaultAbilities(camera);
        camera.alarm = values.Text("alarm");
        camera.alarmEvery = values.Number("every", 0, 1, 1000000);
        // The camera isn't in the list yet, so a match is another camera.
        if (device.FindCamera(camera.number))
            values.Fail(QString("channel %1 is there twice").arg(camera.number));
        if (camera.kind == Camera::Analog && analog > 32)
            values.Fail("a device has 32 analog cameras at most");
    }
    device.cameras.push_back(std::move(camera));
    m_xml.skipCurrentElement();
}

// Ports of the device itself count from 0 in file order, and those of IP devices start at "limit".
// With a limit of 32, slot 3 becomes number 35. Local ports must stay below the limit, or they
// would run into the IP range.
void SiteReader::ReadPort(std::vector<Port>& ports, int limit)
{
    Port port;
    {
        Attributes values(m_xml);
        port.name = values.Name();
        port.ipDevice = values.Number("ip", 0, 1, 64);
        port.ipNumber = values.Number("number", port.ipDevice > 0 ? 1 : 0, 1, 255);
        std::vector<Port> ipPorts;
        std::copy_if(ports.begin(), ports.end(), std::back_inserter(ipPorts),
            [](const Port& other) { return other.ipDevice > 0; });
        const int slot = values.Number("slot", NextSlot(ipPorts, limit), 0, 63);
        // Only local ports count here: after two local ones and one IP port, the next local port
        // gets number 2.
        const int local = int(ports.size() - ipPorts.size());
        port.number = port.ipDevice > 0 ? limit + slot : local;
        if (port.ipDevice == 0 && local >= limit)
            values.Fail(QString("a device has %1 of these at most").arg(limit));
        if (std::any_of(ports.begin(), ports.end(), [&](const Port& other) { return other.number == port.number; }))
            values.Fail(QString("slot %1 is there twice").arg(slot));
    }
    ports.push_back(std::move(port));
    m_xml.skipCurrentElement();
}

// The slots in the file may be in any order. Sorting waits until all elements are read and puts
// cameras by kind first, then by number.
void SiteReader::Finish(Description& device)
{
    std::sort(device.cameras.begin(), device.cameras.end(),
        [](const Camera& a, const Camera& b) { return std::pair(a.kind, a.number) < std::pair(b.kind, b.number); });
    const auto byNumber = [](const Port& a, const Port& b) { return a.number < b.number; };
    std::sort(device.inputs.begin(), device.inputs.end(), byNumber);
    std::sort(device.outputs.begin(), device.outputs.end(), byNumber);
}

// Only the devices themselves are compared. Boards lie inside their server's description, so the
// address they share with it is no clash. The serial must be unique because Site::Load names the
// state folder after it.
void SiteReader::CheckUnique(const Description& device)
{
    for (const Description& other : m_site.devices) {
        if (other.address == device.address && other.port == device.port)
            m_xml.raiseError(QString::fromStdString(device.name + " has the address of " + other.name));
        else if (other.serial == device.serial)
            m_xml.raiseError(QString::fromStdString(device.name + " has the serial of " + other.name));
        else if (other.mac == device.mac)
            m_xml.raiseError(QString::fromStdString(device.name + " has the MAC address of " + other.name));
    }
}

// "error" is written only on failure and never cleared, so the caller must pass an empty string to
// tell the two apart. A message from the parser has the path and the line in front.
SiteFile SiteFile::Read(const QString& path, QString* error)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        *error = path + ": " + file.errorString();
        return {};
    }
    SiteReader reader(&file);
    SiteFile site = reader.Read();
    if (!reader.Error().isEmpty())
        *error = path + ", " + reader.Error();
    return site;
}

} // namespace site
