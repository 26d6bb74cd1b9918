#pragma once

#include "platform/media/Library.h"

// Live pictures and PTZ. It shares its start and end with the other video libraries; both can be called again.
namespace Livora {

using media::Init;
using media::Uninit;

} // namespace Livora
