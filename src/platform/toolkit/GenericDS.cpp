#include "platform/toolkit/GenericDS.h"

#include "platform/rivet/WholeFile.h"

#include <QFile>
#include <QTextStream>
#include <QXmlStreamReader>

namespace SentrelGUIToolkit {

namespace {

// Characters that XML cannot hold would make the whole file unreadable.
QString WithoutForbiddenCharacters(QString text)
{
    return text.removeIf([](QChar c) {
        return (c < u' ' && c != u'\t' && c != u'\n' && c != u'\r') || c == QChar(0xFFFE) || c == QChar(0xFFFF);
    });
}

// No release nests its settings so deeply. QDomDocument would take minutes over such a text.
bool IsTooDeep(const QByteArray& text)
{
    constexpr int MostLevels = 256;
    QXmlStreamReader reader(text);
    for (int level = 0; !reader.atEnd() && level <= MostLevels; reader.readNext())
        level += reader.isStartElement() - reader.isEndElement();
    return !reader.atEnd();
}

} // namespace

CGenericDS::CGenericDS(const QDomDocument& document, const QDomElement& element)
    : m_document(document)
    , m_element(element)
{
}

bool CGenericDS::LoadXML(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return false;
    const QByteArray text = file.readAll();
    QDomDocument document;
    if (IsTooDeep(text) || !document.setContent(text))
        return false;
    m_document = document;
    m_element = document.documentElement();
    return true;
}

bool CGenericDS::SaveXML(const QString& path) const
{
    if (m_element.isNull())
        return false;
    return Rivet::WriteWholeFile(path, [this](QIODevice& file) {
        QTextStream stream(&file); // UTF-8, and the declaration says so whatever the loaded one said
        m_document.save(stream, 4, QDomNode::EncodingFromTextStream);
        stream.flush();
        return stream.status() == QTextStream::Ok;
    });
}

QString CGenericDS::GetName() const
{
    return m_element.tagName();
}

int CGenericDS::GetChildrenCount() const
{
    int count = 0;
    for (QDomElement child = m_element.firstChildElement(); !child.isNull(); child = child.nextSiblingElement())
        ++count;
    return count;
}

CGenericDS CGenericDS::GetChild(int index) const
{
    if (index < 0)
        return {};
    QDomElement child = m_element.firstChildElement();
    for (; index > 0 && !child.isNull(); --index)
        child = child.nextSiblingElement();
    return {m_document, child};
}

CGenericDS CGenericDS::GetChildByName(const QString& name) const
{
    return {m_document, m_element.firstChildElement(name)};
}

QString CGenericDS::GetAttribute(const QString& name, const QString& fallback) const
{
    return m_element.attribute(name, fallback);
}

QString CGenericDS::GetValue() const
{
    QString text;
    for (QDomNode node = m_element.firstChild(); !node.isNull(); node = node.nextSibling()) {
        if (node.isText())
            text += node.nodeValue();
    }
    return text;
}

bool CGenericDS::GetValue(QString& text) const
{
    if (m_element.isNull())
        return false;
    text = GetValue();
    return true;
}

bool CGenericDS::SetValue(const QString& text)
{
    if (m_element.isNull())
        return false;
    for (QDomNode node = m_element.firstChild(); !node.isNull();) {
        const QDomNode next = node.nextSibling();
        if (node.isText())
            m_element.removeChild(node);
        node = next;
    }
    m_element.insertBefore(m_document.createTextNode(WithoutForbiddenCharacters(text)), {});
    return true;
}

} // namespace SentrelGUIToolkit
