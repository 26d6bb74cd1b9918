#pragma once

#include "logical/System/UserConfig.h"

namespace Sentrel {

sentrel::CUserConfig& Users();
sentrel::CUser* SignedInUser(); // null when nobody is

// For rights that are granted or end together with cameras or devices: the operator reads it when that was refused.
void TellIfRefused(bool areRightsChanged);

} // namespace Sentrel
