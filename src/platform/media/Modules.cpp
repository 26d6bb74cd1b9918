/*
 * Finds and loads the module that reads and writes clips. LoadClipFormat tries this once for the
 * whole process and keeps the result, even a failure; PrepareRecording has it done early on a work
 * thread.
 */
#include "platform/media/Modules.h"

#include "platform/common/Refuse.h"
#include "platform/media/WorkThread.h"
#include "platform/rivet/Log.h"

#include <QFileInfo>
#include <QLibrary>

#include <dlfcn.h>

namespace media {

QDir GetModuleFolder()
{
    Dl_info library{};
    // The address of this very function leads to the binary that contains it, which need not be
    // the program that was started.
    dladdr(reinterpret_cast<void*>(&GetModuleFolder), &library);
    return QFileInfo(QFile::decodeName(library.dli_fname)).absoluteDir();
}

const ClipFormat* LoadClipFormat()
{
    static const auto* const offer = []() -> const ClipFormat* {
        QLibrary module(GetModuleFolder().filePath("libmp4.so"));
        module.setLoadHints(QLibrary::PreventUnloadHint);
        if (const auto getOffer = reinterpret_cast<const ClipFormat* (*)()>(module.resolve("GetOffer")))
            return getOffer();
        RIVET_LOG(Error, "[Media]", "%s", qUtf8Printable(module.errorString()));
        return nullptr;
    }();
    // Set at each call, because the last error belongs to the calling thread.
    if (!offer)
        sentrel::Refuse(sentrel::ErrorNo::ModuleMissing);
    return offer;
}

void PrepareRecording()
{
    static std::once_flag once;
    std::call_once(once, [] { CWorkThread([](const std::stop_token&) { LoadClipFormat(); }, {}); });
}

} // namespace media
