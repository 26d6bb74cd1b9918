#pragma once

#include "platform/talviksdk/TalvikSDK.h"

#include <string>

namespace CapabilitySet {

// How one kind of capability document is asked for.
struct AbilityRequest {
    enum Report { DebugAndLog, OnlyWhenTooLong, DebugOnly };

    const char* record; // its name, for the log
    unsigned type;
    unsigned step = 8192; // bytes of the first buffer; one that is too small grows by as much again
    unsigned maximum = 81920;
    bool oldCodes = true; // devices may also answer with the older forms of "too small" and "not supported"
    Report report = DebugAndLog;
};

// The request for a document about one channel.
std::string MakeRequest(
    const char* root, const char* channelElement, const std::string& channel, const std::string& extraElement = {});

// Asks the device until the document fits. False leaves the device's code in "error".
bool FetchDocument(
    const AbilityRequest& request, int userId, const std::string& text, std::string& document, unsigned& error);

// The same into an empty record. What the device sends in place of this document counts as not supported.
template <class Record, class... Arguments>
bool Fetch(const AbilityRequest& request, int userId, const std::string& text, Record& record, unsigned& error,
    Arguments... parseArguments)
{
    record = Record();
    std::string document;
    if (!FetchDocument(request, userId, text, document, error))
        return false;
    if (record.Parse(document, parseArguments...))
        return true;
    error = TALV_ERROR_NOT_SUPPORTED;
    return false;
}

} // namespace CapabilitySet
