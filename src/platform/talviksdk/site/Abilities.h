#pragma once

#include "platform/talviksdk/site/Description.h"

#include <QByteArray>

#include <optional>

namespace site {

// The capability document (or, for type 1026, the record) that the device answers with, without a terminating zero.
// Nothing when the device has no such document or no such channel: the caller then answers 23. Failures on request, the
// size of the caller's buffer and the terminator are seen to by TALV_GetDeviceAbility. Called on any thread, several at
// a time.
std::optional<QByteArray> AbilityDocument(const Description& device, unsigned type, const QByteArray& request);

// What a device can do, as it stands in the documents for the device as a whole.
enum class Skill { EventSearch, CardSearch, MovementSearch, LineSearch, RegionSearch, Tags, Conversion };
bool Can(const Description& device, Skill skill);

} // namespace site
