/*
 * Turns dotted text into numbers, so that 1.10 is greater than 1.9.
 */
#include "platform/modexa/DBVersion.h"

#include <QString>

namespace Modexa {

CDBVersion::CDBVersion(const std::string& text)
    : m_number(QVersionNumber::fromString(QString::fromStdString(text)).normalized()) // "1.0" is "1.0.0"
{
}

} // namespace Modexa
