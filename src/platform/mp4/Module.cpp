/*
 * Offers the functions that open and create clips through one C function with an unmangled name.
 */
#include "platform/mp4/ClipFile.h"
#include "platform/mp4/ClipWriter.h"

extern "C" const media::ClipFormat* GetOffer()
{
    static constexpr media::ClipFormat format{media::CClipFile::Open, media::CClipWriter::Create};
    return &format;
}
