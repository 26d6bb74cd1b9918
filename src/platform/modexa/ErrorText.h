#pragma once

#include <QString>

namespace Modexa {

// The sentence that the operator reads for an error. Module 0 is the client itself, 1 the device SDK. Any thread.
QString GetErrorText(int module, int code);

} // namespace Modexa
