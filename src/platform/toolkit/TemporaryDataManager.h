#pragma once

#include <QHash>
#include <QString>
#include <QVariant>

namespace SentrelGUIToolkit {

// What dialogs remember until the program ends, in memory only. Reached through CUiSingleton.
class CTemporaryDataManager {
public:
    QVariant GetValue(const QString& key, const QVariant& fallback = {}) const { return m_values.value(key, fallback); }
    void SetValue(const QString& key, const QVariant& value) { m_values.insert(key, value); }

    // For the moment when another user signs in: passwords lie here.
    void Clear() { m_values.clear(); }

private:
    QHash<QString, QVariant> m_values;
};

} // namespace SentrelGUIToolkit
