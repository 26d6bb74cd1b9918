#pragma once

#include <QString>

namespace Modexa {

// The sentence that the operator reads for an error. The module is a sentrel::ErrorModule. Any thread.
QString GetErrorText(int module, int code);
// The same for the calling thread's last error, right after the failing call.
QString GetLastErrorText();

} // namespace Modexa
