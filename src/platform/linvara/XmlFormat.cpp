#include "platform/linvara/XmlFormat.h"

#include <QXmlStreamReader>
#include <QXmlStreamWriter>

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

// The elements of each record, for the writer and the reader alike.
template <class T, class Record>
concept Is = std::same_as<std::remove_const_t<T>, Record>;

template <class Fields, Is<groups::XmlCamera> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("DeviceCategory", record.DeviceCategory);
    fields("DeviceID", record.DeviceID);
    fields("Name", record.Name);
    fields("ChannelID", record.ChannelID);
    fields("StreamType", record.StreamType);
    fields("ProtocolType", record.ProtocolType);
    fields("SMSID", record.SMSID);
    fields("Index", record.Index);
}

template <class Fields, Is<groups::XmlGroup> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("Name", record.Name);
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
    fields("Name", record.Name);
    fields.Secret("Password", record.Password);
    fields("Role", record.Role);
    fields("Permission", record.Permission);
}

template <class Fields, Is<devices::storage::XmlStorage> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("LoginMode", record.LoginMode);
    fields("Name", record.Name);
    fields("LoginServerID", record.LoginServerID);
    fields("LoginAddress", record.LoginAddress);
    fields.Port("LoginPort", record.LoginPort);
    fields("UserName", record.UserName);
    fields.Secret("UserPwd", record.UserPwd);
    fields("SerialNo", record.SerialNo);
}

template <class Fields, Is<devices::streammedia::XmlStreamMedia> Record> void Visit(Fields& fields, Record& record)
{
    fields("ID", record.ID);
    fields("Name", record.Name);
    fields("Address", record.Address);
    fields.Port("Port", record.Port);
}

template <class T>
concept IsList = requires(const T& list)
{
    list.Get();
};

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
    void Secret(const char*, const std::string&) { }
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
        if (!m_xml.readNextStartElement() || m_xml.name() != QLatin1String(NameOf<Record>))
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
    void Secret(const char* name, std::string& text) { (*this)(name, text); }
    void Port(const char* name, int& port)
    {
        (*this)(name, port);
        if (port < 0 || port > std::numeric_limits<std::uint16_t>::max())
            m_xml.raiseError("no port");
    }

private:
    void Read(std::string& text) { text = m_xml.readElementText().toStdString(); }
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
