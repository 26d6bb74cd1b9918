#pragma once

#include "CapabilitySet/Codes.h"
#include "platform/rivet/Log.h"

#include <string>
#include <vector>

namespace CapabilitySet {

constexpr const char* Logger = "[CapabilitySet]";

// Texts to values. What is no number gives 0; a flag is set by "1" and by "true".
template <class T> T FromString(const std::string& text);

// The pieces between the commas; empty ones are left out.
void SplitStrings(const std::string& text, std::vector<std::string>& pieces);
void SplitInts(const std::string& text, std::vector<int>& pieces);

// Words of a document as the codes that device records hold. Unknown words are logged and skipped.
void AppendCodes(std::vector<AlarmHandleType::HandleType>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<RecordType::Type>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<CaptureType::Type>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<ExceptionType>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<PulseDuration>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<TrackType>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<AudioMode>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<CrossDirection>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<CorrectMode>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<MountType>& codes, const std::vector<std::string>& words);
void AppendCodes(std::vector<EventType>& codes, const std::vector<std::string>& words);
// Here an unknown word gives 255, as "Auto" does.
void AppendResolutionCodes(std::vector<unsigned>& codes, const std::vector<std::string>& words);

} // namespace CapabilitySet
