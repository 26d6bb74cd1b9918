/*
 * A hash with one value per role: setting a role again replaces its value, and an unknown role
 * gives an invalid QVariant.
 */
#pragma once

#include <QHash>
#include <QVariant>

namespace SentrelGUIToolkit {

// Values by role number.
class CUserDataInterface {
public:
    void SetData(const QVariant& value, int role) { m_values.insert(role, value); }
    QVariant GetData(int role) const { return m_values.value(role); }

private:
    QHash<int, QVariant> m_values;
};

} // namespace SentrelGUIToolkit
