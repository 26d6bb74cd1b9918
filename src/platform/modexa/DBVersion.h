#pragma once

#include <QVersionNumber>

#include <string>

namespace Modexa {

// The version of a settings file: dotted numbers, the newer release is the greater. An empty text is the smallest.
class CDBVersion {
public:
    explicit CDBVersion(const std::string& text);

    bool operator<(const CDBVersion& other) const { return m_number < other.m_number; }
    bool operator>(const CDBVersion& other) const { return m_number > other.m_number; }

private:
    QVersionNumber m_number;
};

} // namespace Modexa
