#pragma once

#include <QHash>
#include <QPointer>
#include <QVariant>

namespace SentrelGUIToolkit {

// Reaches properties of other objects by number. A plain base class beside QObject.
class CDataObjectMapper {
public:
    // An id that is bound again is replaced.
    void AddMapping(int id, QObject* target, const char* property) { m_mappings.insert(id, {target, property}); }

    // Nothing, and no value, for an unknown id and for an object that is null or gone.
    void SetMappedValue(int id, const QVariant& value)
    {
        if (const Mapping mapping = m_mappings.value(id); mapping.Target)
            mapping.Target->setProperty(mapping.Property, value);
    }
    QVariant GetMappedValue(int id) const
    {
        const Mapping mapping = m_mappings.value(id);
        return mapping.Target ? mapping.Target->property(mapping.Property) : QVariant();
    }

private:
    struct Mapping {
        QPointer<QObject> Target;
        QByteArray Property;
    };

    QHash<int, Mapping> m_mappings;
};

} // namespace SentrelGUIToolkit
