#pragma once

#include "api/Id.h"

#include <QString>

namespace Modexa {

// The sentence that the operator reads for an error. The module is a sentrel::ErrorModule. Any thread.
QString GetErrorText(int module, int code);
// The same for the calling thread's last error, right after the failing call.
QString GetLastErrorText();

// Why a camera or alarm input of a group can't be reached. The id is that of its device: none when the client no longer
// has that one.
QString GetUnreachedText(sentrel::ID device);

} // namespace Modexa
