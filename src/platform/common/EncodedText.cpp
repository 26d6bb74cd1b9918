/*
 * Turns text into Base64 for storage and back, and logs the column name when a stored value can't
 * be decoded.
 */
#include "platform/common/EncodedText.h"

#include "platform/rivet/Log.h"
#include "platform/rivet/Text.h"

namespace sentrel {

std::string EncodeText(const std::string& text)
{
    std::string encoded;
    Rivet::Encrypt::Base64Encode(encoded, text);
    return encoded;
}

bool DecodeText(std::string& text, const std::string& stored, const char* column)
{
    if (Rivet::Encrypt::Base64Decode(text, stored))
        return true;
    RIVET_LOG(Error, "[Database]", "Base64Decode error, [%s]", column);
    return false;
}

std::string DecodeText(const std::string& stored, const char* column)
{
    std::string text;
    // Drops whatever a failed decode left in text; callers that must notice the failure need the
    // bool form.
    return DecodeText(text, stored, column) ? text : std::string();
}

} // namespace sentrel
