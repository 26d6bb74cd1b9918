#pragma once

#include "platform/media/Library.h"

// Search and playback of what devices have recorded. Times are seconds since 1970. It shares its start and end with
// the other video libraries; both can be called again.
namespace Replora {

using media::Init;
using media::Uninit;

} // namespace Replora
