#pragma once

#include <QString>

namespace Modexa {

// The sentence that the operator reads for an error. The module is a sentrel::ErrorModule. Any thread.
QString GetErrorText(int module, int code);

} // namespace Modexa
