/*
 * Saves a log table as XML and reads such a file back into rows. Write makes one element for each
 * kind of log, WriteKind fills it with the rows of that kind, and WriteCell stores a cell under
 * the name of its column. Reader finds its way back by the same names, so both directions depend
 * on the lists of names below. It stops early at input that is foreign or too large, but keeps the
 * finished rows of a file that breaks off.
 */
#include "ui/LogSearch/LogFile.h"

#include "platform/rivet/WholeFile.h"
#include "ui/LogSearch/LocalLogTexts.h"

#include <QAbstractItemModel>
#include <QFileInfo>
#include <QtEndian>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

namespace LogFile {

namespace {

// GetLogKindFromName has to know these names too, since WriteKind uses them to pick the rows.
const QStringList ClientKinds{"AlarmLog", "OperationLog", "SystemLog"};
const QString ServerKind = "RemoteLog";
const QString RowName = "Log";

// One element for each column.
const QStringList ClientFields{"OperationTime", "UserName", "LogType", "LogDescription", "ServerName", "ServerType",
    "GroupName", "ObjectName", "ObjectType", "Operation", "Comment"};
// A name's position is its column in the table, for writing and for reading. Moving one puts cells
// in the wrong column, and renaming one makes the reader pass over that cell in existing backups.
const QStringList ServerFields{"OperationTime", "MajorType", "MinorType", "RemoteOperator", "LocalOperator",
    "RemoteHostAddress", "ChannelName", "Description"};

const QString ClipName = "ClipFileID";
const QString CaptureName = "CaptureID";
const QString IconName = "Pixmap";

// XML cannot hold every character. The text of a cell that has such a one shows a replacement, and this attribute
// holds the whole cell: UTF-16, high byte first, in Base64.
const QString ExactName = "Exact";

constexpr qint64 MaxBytes = 256 * 1024 * 1024;
constexpr std::size_t MaxRows = 200000;
constexpr int MaxDepth = 32;
constexpr qsizetype MaxCellLength = 64 * 1024; // a table is slow with longer ones

// Judges a single UTF-16 unit, so it refuses surrogates; the caller lets whole pairs through. A
// carriage return is refused because an XML parser turns it into a line feed.
bool FitsXml(QChar c)
{
    return c == u'\t' || c == u'\n' || (c >= u' ' && !c.isSurrogate() && c < QChar(0xFFFE));
}

// Replaces one unit by one, so the length stays the same. A proper surrogate pair is stepped over
// as a whole, while a lone half is replaced.
QString ReplaceWhatXmlLoses(QString text)
{
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (text.at(i).isHighSurrogate() && i + 1 < text.size() && text.at(i + 1).isLowSurrogate())
            ++i;
        else if (!FitsXml(text.at(i)))
            text[i] = QChar::ReplacementCharacter;
    }
    return text;
}

// "A" is U+0041, which gives the bytes 00 41 and the text "AEE=".
QString ToExact(const QString& text)
{
    QByteArray bytes(text.size() * 2, Qt::Uninitialized);
    qToBigEndian<char16_t>(text.constData(), text.size(), bytes.data());
    return QString::fromLatin1(bytes.toBase64());
}

// A missing attribute gives an empty text, and an odd last byte is dropped. Damaged Base64 gives
// wrong text rather than an error, which is why ReadCell compares the result.
QString FromExact(QStringView exact)
{
    const QByteArray bytes = QByteArray::fromBase64(exact.toLatin1());
    QString text(bytes.size() / 2, Qt::Uninitialized);
    qFromBigEndian<char16_t>(bytes.constData(), text.size(), text.data());
    return text;
}

void WriteCell(QXmlStreamWriter& xml, const QString& field, const QModelIndex& cell)
{
    xml.writeStartElement(field);
    // Holds for client logs only, as no device column has this name. The cell is a picture with
    // numbers behind it, so it goes into attributes. The number of the camera isn't saved.
    if (field == ClientFields[ClientColumn::Operation]) {
        xml.writeAttribute(ClipName, cell.data(ItemRole::ClipId).toString());
        xml.writeAttribute(CaptureName, cell.data(ItemRole::CaptureId).toString());
        xml.writeAttribute(IconName, cell.data(ItemRole::MediaIcon).toString());
    } else {
        const QString text = cell.data().toString();
        const QString readable = ReplaceWhatXmlLoses(text);
        // The attribute has to come before the text, because the writer takes attributes only
        // right after the start of an element.
        if (readable != text)
            xml.writeAttribute(ExactName, ToExact(text));
        xml.writeCharacters(readable);
    }
    xml.writeEndElement();
}

void WriteKind(QXmlStreamWriter& xml, const QString& kindName, const QAbstractItemModel& model)
{
    int kind = -1;
    GetLogKindFromName(kind, kindName);
    const bool isOfServer = kindName == ServerKind;
    const QStringList& fields = isOfServer ? ServerFields : ClientFields;
    bool hasRows = false;
    xml.writeStartElement(kindName);
    // Stops at the first write error instead of going through the remaining rows for nothing.
    for (int row = 0; row < model.rowCount() && !xml.hasError(); ++row) {
        if (!isOfServer && model.index(row, ClientColumn::LogType).data(ItemRole::LogKind) != kind)
            continue;
        // exchange returns the old value, so "Logs" is opened at the first matching row only. A
        // kind without rows still gets its own element, from which the reader can tell the source
        // of an empty backup.
        if (!std::exchange(hasRows, true))
            xml.writeStartElement("Logs");
        xml.writeStartElement(RowName);
        for (int column = 0; column < fields.size(); ++column)
            WriteCell(xml, fields[column], model.index(row, column));
        xml.writeEndElement();
    }
    if (hasRows)
        xml.writeEndElement();
    xml.writeEndElement();
}

// Reads one file in a single pass and is used once, as Read moves the rows out. The first element
// with a known kind sets m_fields, and until then rows and cells are ignored.
class Reader {
public:
    explicit Reader(QIODevice& file)
        : m_xml(&file)
    {
    }

    Content Read()
    {
        while (!m_xml.atEnd()) {
            const QXmlStreamReader::TokenType token = m_xml.readNext();
            // No backup has a DTD, and without one there are no entities to expand or fetch.
            if (token == QXmlStreamReader::DTD || m_depth > MaxDepth)
                return {ReadResult::Foreign};
            // Checked at the token after the one that went over the limit, so reading stops soon
            // after it. Exactly MaxRows rows still pass.
            if (m_rows.size() > MaxRows || m_longestCell > MaxCellLength)
                return {ReadResult::TooLarge};
            if (token == QXmlStreamReader::StartElement)
                BeginElement();
            else if (token == QXmlStreamReader::EndElement)
                EndElement();
        }
        // Comes before the test for errors: a file that breaks off before it names its kind counts
        // as foreign, not as damaged.
        if (!m_fields)
            return {ReadResult::Foreign};
        // A damaged file still returns the rows that were closed before the error. The row that
        // was open is left out.
        return {m_xml.hasError() ? ReadResult::Damaged : ReadResult::Whole,
            m_fields == &ServerFields ? LogSource::Server : LogSource::Client, std::move(m_rows)};
    }

private:
    void BeginElement()
    {
        const QStringView name = m_xml.name();
        if (!m_fields && name == ServerKind) {
            m_fields = &ServerFields;
        } else if (!m_fields && ClientKinds.contains(name)) {
            m_fields = &ClientFields;
        } else if (m_fields && name == RowName) {
            // Starts with an empty text for every column, so a cell that the file lacks stays
            // empty.
            m_openRow = std::make_unique<LogRow>(QStringList(m_fields->size()));
            // Remains valid when EndElement moves the row into m_rows, because only the owning
            // pointer moves. Cells that follow a closed row therefore still go to that row.
            m_lastRow = m_openRow.get();
        } else if (const qsizetype column = m_lastRow ? m_fields->indexOf(name) : -1; column >= 0) {
            if (m_fields != &ClientFields || column != ClientColumn::Operation)
                return ReadCell(int(column)); // with its end
            ReadMedia();
        }
        // Counts only elements whose end will reach EndElement. ReadCell uses up the end of its
        // cell, so counting that cell here would let the depth grow with each one.
        ++m_depth;
    }

    void EndElement()
    {
        --m_depth;
        if (m_openRow && m_xml.name() == RowName)
            m_rows.push_back(std::move(m_openRow));
    }

    void ReadCell(int column)
    {
        // Taken before readElementText moves the reader on to the end of the cell, where the
        // attributes are gone.
        const QXmlStreamAttributes attributes = m_xml.attributes();
        const QString exact = FromExact(attributes.value(ExactName));
        // A child element inside the cell is an error here, and the file then counts as damaged.
        const QString readable = m_xml.readElementText();
        // The exact text counts only if it reduces to the text on show. If someone has edited the
        // cell in the file, the edited text wins.
        const QString& text = !exact.isEmpty() && ReplaceWhatXmlLoses(exact) == readable ? exact : readable;
        m_lastRow->SetText(column, *m_known.insert(text));
        m_longestCell = std::max(m_longestCell, text.size());
    }

    void ReadMedia()
    {
        const QXmlStreamAttributes attributes = m_xml.attributes();
        // Without an accepted icon the clip and capture numbers are dropped too. A number that is
        // missing or malformed is read as 0.
        const QString icon = attributes.value(IconName).toString();
        if (icon.startsWith(":/")) // a picture of the program, never a file
            SetLogMedia(*m_lastRow, icon, attributes.value(ClipName).toUInt(), attributes.value(CaptureName).toUInt());
    }

    QXmlStreamReader m_xml;
    const QStringList* m_fields = nullptr; // once the kind of the file is known
    OwnedLogRows m_rows;
    std::unique_ptr<LogRow> m_openRow;
    LogRow* m_lastRow = nullptr;
    QSet<QString> m_known; // cells with the same text share it
    int m_depth = 0;
    qsizetype m_longestCell = 0;
};

} // namespace

WriteResult Write(const QString& path, int logSource, const QAbstractItemModel& model)
{
    // Set once there is a file to write to, which tells a path that can't be opened from a failure
    // later on.
    bool isOpen = false;
    const auto writeLogs = [&](QIODevice& file) {
        isOpen = true;
        QXmlStreamWriter xml(&file);
        xml.setAutoFormatting(true);
        xml.writeStartDocument();
        xml.writeStartElement("LogTypes");
        for (const QString& kind : logSource == LogSource::Client ? ClientKinds : QStringList(ServerKind))
            WriteKind(xml, kind, model);
        xml.writeEndDocument();
        return !xml.hasError();
    };
    // A file whose name can't be synced to disk is reported as Failed, even though its content was
    // written.
    if (Rivet::WriteWholeFile(path, writeLogs) && Rivet::SyncNameToDisk(path))
        return WriteResult::Written;
    if (!isOpen)
        qDebug("Error: cannot write file");
    return isOpen ? WriteResult::Failed : WriteResult::NotOpened;
}

Content Read(const QString& path)
{
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly)) { // a pipe would never end
        qDebug("No file to read...");
        return {ReadResult::NotOpened};
    }
    // The size is tested before parsing, so not a byte of an oversized file is parsed.
    return file.size() > MaxBytes ? Content{ReadResult::TooLarge} : Reader(file).Read();
}

} // namespace LogFile
