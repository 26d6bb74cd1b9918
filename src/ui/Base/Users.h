#pragma once

#include "logical/System/UserConfig.h"

namespace Sentrel {

sentrel::CUserConfig& Users();
sentrel::CUser* SignedInUser(); // null when nobody is

} // namespace Sentrel
