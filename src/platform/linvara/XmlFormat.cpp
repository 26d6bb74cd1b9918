#include "platform/linvara/XmlFormat.h"

#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include <algorithm>
#include <concepts>
#include <limits>

namespace linvara {

namespace {

template <class Record> constexpr const char* NameOf = nullptr;
template <> constexpr const char* NameOf<std::string> = "CameraID";
template <> constexpr const char* NameOf<userpermission::XmlDevice> = "Device";
template <> constexpr const char* NameOf<groups::XmlCamera> = "Camera";
template <> constexpr const char* NameOf<groups::XmlCameraList> = "Cameras";
template <> constexpr const char* NameOf<groups::XmlGroup> = "Group";
template <> constexpr const char* NameOf<groups::XmlGroupList> = "Groups";
template <> constexpr const char* NameOf<security::XmlUser> = "User";
template <> constexpr const char* NameOf<security::XmlUserList> = "Users";
template <> constexpr const char* NameOf<devices::storage::XmlStorage> = "Storage";
template <> constexpr const char* NameOf<devices::storage::XmlStorageList> = "Storages";
template <> constexpr const char* NameOf<devices::streammedia::XmlStreamMedia> = "StreamMedia";
template <> constexpr const char* NameOf<devices::streammedia::XmlStreamMediaList> = "StreamMedias";

// In characters, as the client's own dialogs take them.
constexpr int LongestName = 64;
constexpr int LongestAccountText = 16;
constexpr int LongestServerName = 32;
constexpr int LongestServerPassword = 64;
constexpr int LongestAddress = 64;
constexpr int LongestSerialNo = 48;
constexpr int LongestOtherText = 128;

// The elements of each record, for the writer and the reader alike.
template <class T, class Record>
concept Is = std::same_as<std::remove_const_t<T>, Record>;

template <class Fields, Is<groups::XmlCamera> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("DeviceCategory", record.DeviceCategory);
    fields("DeviceID", record.DeviceID);
    fields.Text("Name", record.Name, LongestName);
    fields("ChannelID", record.ChannelID);
    fields("StreamType", record.StreamType);
    fields("ProtocolType", record.ProtocolType);
    fields("SMSID", record.SMSID);
    fields("Index", record.Index);
}

template <class Fields, Is<groups::XmlGroup> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields.Text("Name", record.Name, LongestName);
    fields("Index", record.Index);
    fields("Cameras", record.Cameras);
}

template <class Fields, Is<userpermission::XmlDevice> Record> void Visit(Fields& fields, Record& record)
{
    fields("Category", record.Category);
    fields("ID", record.ID);
}

template <class Fields, Is<userpermission::XmlUserPermission> Record> void Visit(Fields& fields, Record& record)
{
    for (std::size_t i = 0; i < userpermission::FlagRights.size(); ++i)
        fields(userpermission::FlagRights[i].Name, record.Flags[i]);
    fields("DeviceParamCfg", record.DeviceParamCfg);
    fields("Broadcast", record.Broadcast);
    for (std::size_t i = 0; i < userpermission::CameraRights.size(); ++i)
        fields(userpermission::CameraRights[i].Name, record.Cameras[i]);
}

template <class Fields, Is<security::XmlUser> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields.Text("Name", record.Name, LongestAccountText);
    fields.AccountPassword("Password", record.Password);
    fields("Role", record.Role);
    fields("Permission", record.Permission);
}

template <class Fields, Is<devices::storage::XmlStorage> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("LoginMode", record.LoginMode);
    fields.Text("Name", record.Name, LongestServerName);
    fields.Text("LoginServerID", record.LoginServerID, LongestSerialNo);
    fields.Text("LoginAddress", record.LoginAddress, LongestAddress);
    fields.Port("LoginPort", record.LoginPort);
    fields.Text("UserName", record.UserName, LongestServerName);
    fields.Secret("UserPwd", record.UserPwd, LongestServerPassword);
    fields("SerialNo", record.SerialNo);
}

template <class Fields, Is<devices::streammedia::XmlStreamMedia> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields.Text("Name", record.Name, LongestServerName);
    fields.Text("Address", record.Address, LongestAddress);
    fields.Port("Port", record.Port);
}

template <class T>
concept IsList = requires(const T& list) { list.Get(); };

// XML has no place for most control characters; one in a device's name would spoil the whole answer.
QString Printable(const std::string& text)
{
    QString printable = QString::fromStdString(text);
    for (QChar& c : printable) {
        if ((c < u' ' && c != u'\t' && c != u'\n' && c != u'\r') || c >= QChar(0xFFFE))
            c = QChar::ReplacementCharacter;
    }
    return printable;
}

class CWriter {
public:
    explicit CWriter(QByteArray* text)
        : m_xml(text)
    {
    }

    template <class Value> void operator()(const char* name, const Value& value)
    {
        m_xml.writeStartElement(name);
        Write(value);
        m_xml.writeEndElement();
    }
    void Text(const char* name, const std::string& text, int) { (*this)(name, text); }
    void Secret(const char*, const std::string&, int) { }
    void AccountPassword(const char*, const std::string&) { }
    void Port(const char* name, int port) { (*this)(name, port); }

private:
    void Write(const std::string& text) { m_xml.writeCharacters(Printable(text)); }
    void Write(int number) { m_xml.writeCharacters(QString::number(number)); }
    template <class Record> void Write(const Record& record) { Visit(*this, record); }
    template <IsList List> void Write(const List& list)
    {
        for (const auto& record : list.Get())
            (*this)(NameOf<std::remove_cvref_t<decltype(record)>>, record);
    }

    QXmlStreamWriter m_xml;
};

class CReader {
public:
    explicit CReader(const std::string& text)
        : m_xml(QByteArray::fromRawData(text.data(), qsizetype(text.size())))
    {
    }

    template <class Record> bool ReadDocument(Record& record)
    {
        if (!FindRoot() || m_xml.name() != QLatin1String(NameOf<Record>))
            return false;
        Read(record);
        while (!m_xml.atEnd())
            m_xml.readNext();
        return !m_xml.hasError();
    }

    // Reads the value when it has the present element's name.
    template <class Value> void operator()(const char* name, Value& value)
    {
        if (m_isRead || m_xml.name() != QLatin1String(name))
            return;
        Read(value);
        m_isRead = true;
    }
    void Text(const char* name, std::string& text, int longest)
    {
        if (m_isRead || m_xml.name() != QLatin1String(name))
            return;
        Read(text, longest);
        m_isRead = true;
    }
    void Secret(const char* name, std::string& text, int longest) { Text(name, text, longest); }
    // Takes only ASCII, as do the fields in which an operator signs in.
    void AccountPassword(const char* name, std::string& text)
    {
        const bool isGiven = !m_isRead && m_xml.name() == QLatin1String(name);
        Text(name, text, LongestAccountText);
        if (isGiven && std::ranges::any_of(text, [](char c) { return static_cast<unsigned char>(c) >= 128; }))
            m_xml.raiseError("no such password");
    }
    void Port(const char* name, int& port)
    {
        (*this)(name, port);
        if (port < 0 || port > std::numeric_limits<std::uint16_t>::max())
            m_xml.raiseError("no port");
    }

private:
    // A document type could define entities, which make a short text endless.
    bool FindRoot()
    {
        while (!m_xml.atEnd() && !m_xml.isStartElement()) {
            if (m_xml.readNext() == QXmlStreamReader::DTD)
                return false;
        }
        return m_xml.isStartElement();
    }

    // What a peer has read it may send back, also a longer name that a device gave.
    void Read(std::string& text, int longest = LongestOtherText)
    {
        const QString given = m_xml.readElementText();
        if (given == Printable(text))
            return;
        const auto isControl = [](QChar c) { return c.category() == QChar::Other_Control; };
        if (given.size() > longest || std::any_of(given.begin(), given.end(), isControl))
            m_xml.raiseError("no such text");
        text = given.toStdString();
    }
    void Read(int& number)
    {
        bool isNumber = false;
        number = m_xml.readElementText().toInt(&isNumber);
        if (!isNumber)
            m_xml.raiseError("no number");
    }
    template <class Record> void Read(Record& record)
    {
        while (m_xml.readNextStartElement()) {
            m_isRead = false;
            Visit(*this, record);
            if (!m_isRead)
                m_xml.skipCurrentElement();
        }
    }
    template <IsList List> void Read(List& list)
    {
        using Record = typename std::remove_cvref_t<decltype(list.Get())>::value_type;
        list = {};
        while (m_xml.readNextStartElement()) {
            Record record;
            if (m_xml.name() != QLatin1String(NameOf<Record>)) {
                m_xml.skipCurrentElement();
                continue;
            }
            Read(record);
            if constexpr (std::same_as<Record, userpermission::XmlDevice>)
                list.Add(record.Category, record.ID);
            else
                list.Add(record);
        }
    }

    QXmlStreamReader m_xml;
    bool m_isRead = false;
};

} // namespace

template <class Record> std::string ToXml(const Record& record)
{
    QByteArray text;
    CWriter writer(&text);
    writer(NameOf<Record>, record);
    return text.toStdString();
}

template <class Record> bool FromXml(const std::string& text, Record& record)
{
    return CReader(text).ReadDocument(record);
}

#define LINVARA_RECORD(Record)                                                                                         \
    template std::string ToXml(const Record&);                                                                         \
    template std::string ToXml(const XmlList<Record>&);                                                                \
    template bool FromXml(const std::string&, Record&);                                                                \
    template bool FromXml(const std::string&, XmlList<Record>&);

LINVARA_RECORD(groups::XmlCamera)
LINVARA_RECORD(groups::XmlGroup)
LINVARA_RECORD(security::XmlUser)
LINVARA_RECORD(devices::storage::XmlStorage)
LINVARA_RECORD(devices::streammedia::XmlStreamMedia)

} // namespace linvara
