// Turns the table of pictures into a Qt resource collection. The colours stay names with an @ before them: the skin
// that is loaded says what they are.
//
// BindPictures <pictures.txt> <folder of the skin's sources> <folder of the icon theme> <output folder>

#include <QDir>
#include <QFile>
#include <QHash>
#include <QRectF>
#include <QRegularExpression>
#include <QTextStream>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include <cstdio>
#include <stdexcept>

namespace {

struct Picture {
    QString path;
    QString kind; // icon, drawing, frame, plate, text, sheet
    QString name;
    int turn = 0; // degrees
    int size = 0; // of the drawn square
    QSize face; // of the whole picture; the square stands in its middle
    QString tone;
    bool struck = false;
};

using Colours = QHash<QString, QString>;

[[noreturn]] void Fail(const QString& message)
{
    throw std::runtime_error(message.toStdString());
}

QString ReadText(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        Fail("Cannot read " + path);
    return QString::fromUtf8(file.readAll());
}

void WriteText(const QString& path, const QString& text)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    const QByteArray bytes = text.toUtf8();
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
        Fail("Cannot write " + path);
}

QList<QStringList> ReadTable(const QString& path)
{
    QList<QStringList> rows;
    for (const QString& line : ReadText(path).split('\n'))
        if (!line.startsWith('#') && !line.trimmed().isEmpty())
            rows << line.simplified().split(' ');
    return rows;
}

Picture ParsePicture(const QStringList& row, const Colours& colours)
{
    if (row.size() < 2)
        Fail("No source for " + row.first());
    Picture picture;
    picture.path = row[0];
    const QStringList source = row[1].split(':');
    picture.kind = source.size() == 1 ? "icon" : source[0];
    picture.name = source.value(source.size() == 1 ? 0 : 1).replace('_', ' ');
    picture.turn = source.value(2).toInt();
    for (const QString& word : row.mid(2)) {
        static const QRegularExpression face("^(\\d+)x(\\d+)$");
        const auto match = face.match(word);
        if (match.hasMatch())
            picture.face = QSize(match.captured(1).toInt(), match.captured(2).toInt());
        else if (const int size = word.toInt(); size > 0)
            picture.size = size;
        else if (colours.contains(word))
            picture.tone = word;
        else if (word == "struck")
            picture.struck = true;
        else
            Fail("Unknown word \"" + word + "\" at " + picture.path);
    }
    return picture;
}

// Names of colours stand in the skin's sources as @name; @tone is the colour that the table gives.
QString Coloured(QString text, const Colours& colours, const QString& tone)
{
    static const QRegularExpression name("@([a-z]+)\\b");
    qsizetype from = 0;
    for (auto match = name.match(text); match.hasMatch(); match = name.match(text, from)) {
        const QString word = match.captured(1) == "tone" ? tone : match.captured(1);
        if (!colours.contains(word))
            Fail("Unknown colour @" + match.captured(1));
        text.replace(match.capturedStart(), match.capturedLength(), colours[word]);
        from = match.capturedStart() + colours[word].size();
    }
    return text;
}

// The theme's own colours, by the class that an element has.
QString ThemeColour(const QString& elementClass, const Colours& colours, const QString& tone)
{
    if (elementClass.contains("Background"))
        return colours["panel"];
    if (!tone.isEmpty())
        return colours[tone];
    if (elementClass.contains("Negative"))
        return colours["alarm"];
    if (elementClass.contains("Positive"))
        return colours["good"];
    if (elementClass.contains("Highlight") || elementClass.contains("Neutral"))
        return colours["accent"];
    return colours["text"];
}

QString Recoloured(QString value, const QString& current, const Colours& colours, const QString& tone)
{
    value.replace("currentColor", current, Qt::CaseInsensitive);
    const QList<std::pair<QString, QString>> fixed{{"#da4453", "alarm"}, {"#ed1515", "alarm"}, {"#f44336", "alarm"},
        {"#27ae60", "good"}, {"#2ecc71", "good"}, {"#3daee9", "accent"}, {"#3daefd", "accent"}, {"#f67400", "accent"},
        {"#eff0f1", "text"}, {"#fcfcfc", "text"}};
    for (const auto& [from, to] : fixed)
        value.replace(from, colours[tone.isEmpty() ? to : tone], Qt::CaseInsensitive);
    return value;
}

struct Drawing {
    QRectF box;
    QString body;
};

// An icon without what only editors read, and with its colours written out.
Drawing ReadSvg(const QString& path, const QString& text, const Colours& colours, const QString& tone)
{
    Drawing drawing;
    QXmlStreamReader reader(text);
    QXmlStreamWriter writer(&drawing.body);
    QStringList current{ThemeColour({}, colours, tone)};
    while (!reader.atEnd()) {
        reader.readNext();
        if (reader.isCharacters() && !reader.isWhitespace())
            writer.writeCharacters(reader.text().toString());
        if (reader.isEndElement()) {
            current.removeLast();
            if (reader.name() != u"svg")
                writer.writeEndElement();
        }
        if (!reader.isStartElement())
            continue;
        const bool isDrawn = reader.namespaceUri().isEmpty() || reader.namespaceUri() == u"http://www.w3.org/2000/svg";
        if (!isDrawn || reader.name() == u"style" || reader.name() == u"metadata") {
            reader.skipCurrentElement();
            continue;
        }
        const QXmlStreamAttributes attributes = reader.attributes();
        const QString elementClass = attributes.value("class").toString();
        current << (elementClass.isEmpty() ? current.last() : ThemeColour(elementClass, colours, tone));
        if (reader.name() == u"svg") {
            const QStringList box = attributes.value("viewBox").toString().split(' ', Qt::SkipEmptyParts);
            drawing.box = box.size() == 4
                ? QRectF(box[0].toDouble(), box[1].toDouble(), box[2].toDouble(), box[3].toDouble())
                : QRectF(0, 0, attributes.value("width").toDouble(), attributes.value("height").toDouble());
            continue;
        }
        writer.writeStartElement(reader.name().toString());
        for (const QXmlStreamAttribute& attribute : attributes) {
            const bool isLink = attribute.qualifiedName() == u"xlink:href";
            if (isLink || (attribute.namespaceUri().isEmpty() && attribute.name() != u"class"))
                writer.writeAttribute(attribute.qualifiedName().toString(),
                    Recoloured(attribute.value().toString(), current.last(), colours, tone));
        }
    }
    if (reader.hasError() || drawing.box.isEmpty())
        Fail("Cannot read the picture " + path + ": " + reader.errorString());
    return drawing;
}

// An icon that the theme lacks at this size is the one of half the size, drawn twice as large.
QString FindIcon(const QString& theme, const Picture& picture)
{
    for (const int size : {picture.size, picture.size / 2})
        for (const char* folder : {"actions", "devices", "places", "status", "preferences", "applets", "emblems"}) {
            const QString path = QString("%1/%2/%3/%4.svg").arg(theme, folder).arg(size).arg(picture.name);
            if (QFile::exists(path))
                return path;
        }
    Fail(QString("The icon theme has no \"%1\" of size %2 for %3")
             .arg(picture.name)
             .arg(picture.size)
             .arg(picture.path));
}

Drawing WriteWords(const Picture& picture, const Colours& colours, const QSize& face)
{
    const bool isCentred = picture.size > 0;
    const int height = isCentred ? picture.size : 13;
    return {QRectF(QPointF(), face),
        QString("<text x=\"%1\" y=\"%2\" font-family=\"sans-serif\" font-size=\"%3\" text-anchor=\"%4\" "
                "fill=\"%5\">%6</text>")
            .arg(isCentred ? face.width() / 2 : 0)
            .arg((face.height() + height * 7 / 10) / 2)
            .arg(height)
            .arg(isCentred ? "middle" : "start", colours[picture.tone.isEmpty() ? "text" : picture.tone],
                picture.name.toHtmlEscaped())};
}

Drawing Plate(const Picture& picture, const Colours& colours)
{
    return {QRectF(QPointF(), picture.face),
        QString("<rect width=\"%1\" height=\"%2\" rx=\"%3\" fill=\"%4\"/>")
            .arg(picture.face.width())
            .arg(picture.face.height())
            .arg(picture.name, colours[picture.tone])};
}

// The first line tells the size, and whether the picture is a frame that style sheets cut or tile.
QString Draw(const Picture& picture, const Drawing& drawing)
{
    const double scale = picture.size > 0 && picture.kind != "text" ? picture.size / drawing.box.width() : 1;
    const QSize square = (drawing.box.size() * scale).toSize();
    const QSize face = picture.face.isEmpty() ? square : picture.face;
    const double left = drawing.box.x() - (face.width() - square.width()) / 2 / scale;
    const double top = drawing.box.y() - (face.height() - square.height()) / 2 / scale;
    QString body = drawing.body;
    if (picture.turn != 0)
        body = QString("<g transform=\"rotate(%1 %2 %3)\">%4</g>")
                   .arg(picture.turn)
                   .arg(drawing.box.center().x())
                   .arg(drawing.box.center().y())
                   .arg(body);
    return QString("SentrelPicture %1 %2 %3\n")
               .arg(face.width())
               .arg(face.height())
               .arg(picture.kind == "frame" ? 1 : 0)
        + QString("<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
                  "width=\"%1\" height=\"%2\" viewBox=\"%3 %4 %5 %6\">")
              .arg(face.width())
              .arg(face.height())
              .arg(left)
              .arg(top)
              .arg(face.width() / scale)
              .arg(face.height() / scale)
        + body + "</svg>\n";
}

// For a drawing of 16 units that has lines like the theme's at every size: one pixel, and two where it stands large.
double LineWeight(int size)
{
    return size == 0 ? 1 : (size < 32 ? 1 : 2) * 16.0 / size;
}

// A red line through the drawing, set off from it by a dark rim.
Drawing Struck(Drawing drawing, const Colours& colours)
{
    const double unit = drawing.box.width() / 16;
    const QRectF ends = drawing.box.adjusted(2 * unit, 2 * unit, -2 * unit, -2 * unit);
    const QString line = QString("<path d=\"M%1 %2L%3 %4\" stroke-linecap=\"round\" ")
                             .arg(ends.left())
                             .arg(ends.bottom())
                             .arg(ends.right())
                             .arg(ends.top());
    for (const auto& [colour, width] : {std::pair("field", 3.5), std::pair("alarm", 1.6)})
        drawing.body += line + QString("stroke=\"%1\" stroke-width=\"%2\"/>").arg(colours[colour]).arg(width * unit);
    return drawing;
}

QString Bind(const Picture& picture, const QString& skin, const QString& theme, const Colours& colours)
{
    if (picture.kind == "sheet")
        return Coloured(ReadText(skin + '/' + picture.name + ".qss"), colours, {});
    if (picture.kind == "text")
        return Draw(picture, WriteWords(picture, colours, picture.face.isEmpty() ? QSize(120, 22) : picture.face));
    if (picture.kind == "plate")
        return Draw(picture, Plate(picture, colours));
    const auto draw = [&](const Drawing& drawing) {
        return Draw(picture, picture.struck ? Struck(drawing, colours) : drawing);
    };
    if (picture.kind == "icon") {
        const QString path = FindIcon(theme, picture);
        return draw(ReadSvg(path, ReadText(path), colours, picture.tone));
    }
    if (picture.kind != "drawing" && picture.kind != "frame")
        Fail("Unknown source at " + picture.path);
    const QString path = skin + '/' + picture.name + ".svg";
    const QString text = ReadText(path).replace("@weight", QString::number(LineWeight(picture.size)));
    return draw(ReadSvg(path, Coloured(text, colours, picture.tone.isEmpty() ? "text" : picture.tone), colours, {}));
}

void Run(const QStringList& arguments)
{
    if (arguments.size() != 5)
        Fail("Four arguments are needed: table, skin, theme, output");
    const QString skin = arguments[2];
    const QString output = arguments[4];

    Colours colours;
    for (const QStringList& row : ReadTable(skin + "/colours.txt"))
        colours[row.value(0)] = '@' + row.value(0);

    QStringList paths;
    QString collection = "<RCC><qresource prefix=\"/\">\n";
    const auto add = [&](const QString& path, const QString& content) {
        if (paths.contains(path))
            Fail("Twice in the table: " + path);
        paths << path;
        WriteText(output + '/' + path, content);
        collection += QString("<file>%1</file>\n").arg(path);
    };
    for (const QStringList& row : ReadTable(arguments[1])) {
        const Picture picture = ParsePicture(row, colours);
        add(picture.path, Bind(picture, skin, arguments[3], colours));
    }
    add("Sentrel/Skin/colours.txt", ReadText(skin + "/colours.txt"));
    WriteText(output + "/pictures.qrc", collection + "</qresource></RCC>\n");
}

} // namespace

int main(int argc, char** argv)
{
    try {
        QStringList arguments;
        for (int i = 0; i < argc; ++i)
            arguments << QString::fromLocal8Bit(argv[i]);
        Run(arguments);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
