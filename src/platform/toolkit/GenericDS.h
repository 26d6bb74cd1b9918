#pragma once

#include <QDomDocument>
#include <QString>

namespace SentrelGUIToolkit {

// An element of an XML document. Copies name the same element; a default one is empty.
class CGenericDS {
public:
    CGenericDS() = default;

    // The element becomes the root of the document. False when the file cannot be read or parsed.
    bool LoadXML(const QString& path);
    // Writes the whole document. False leaves the old file as it was.
    bool SaveXML(const QString& path) const;

    QString GetName() const;
    int GetChildrenCount() const;
    CGenericDS GetChild(int index) const;
    CGenericDS GetChildByName(const QString& name) const;
    QString GetAttribute(const QString& name, const QString& fallback = {}) const;

    // The element's own text, without that of its children.
    QString GetValue() const;
    bool GetValue(QString& text) const;
    bool SetValue(const QString& text);

private:
    CGenericDS(const QDomDocument& document, const QDomElement& element);

    QDomDocument m_document; // an element alone does not keep its document
    QDomElement m_element;
};

} // namespace SentrelGUIToolkit
