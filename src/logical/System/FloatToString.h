#pragma once

#include <QString>

namespace sentrel {

// Six significant digits, without trailing zeros.
inline std::string FloatToString(float value)
{
    return QString::number(value).toStdString();
}

} // namespace sentrel
