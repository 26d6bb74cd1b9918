#include "platform/media/Modules.h"

#include "platform/common/Refuse.h"
#include "platform/media/WorkThread.h"
#include "platform/rivet/Log.h"

#include <QDir>
#include <QFileInfo>
#include <QLibrary>

#include <dlfcn.h>

namespace media {

static QDir OwnFolder()
{
    Dl_info library{};
    dladdr(reinterpret_cast<void*>(&OwnFolder), &library);
    return QFileInfo(QFile::decodeName(library.dli_fname)).absoluteDir();
}

template <class Offer> static const Offer* Load(const char* file)
{
    static const auto* const offer = [file]() -> const Offer* {
        QLibrary module(OwnFolder().filePath(file));
        module.setLoadHints(QLibrary::PreventUnloadHint);
        if (const auto getOffer = reinterpret_cast<const Offer* (*)()>(module.resolve("GetOffer")))
            return getOffer();
        RIVET_LOG(Error, "[Media]", "%s", qUtf8Printable(module.errorString()));
        return nullptr;
    }();
    if (!offer)
        sentrel::Refuse(sentrel::ErrorNo::ModuleMissing);
    return offer;
}

const ClipFormat* LoadClipFormat()
{
    return Load<ClipFormat>("libmp4.so");
}

const Speaker* LoadSpeaker()
{
    return Load<Speaker>("libspeaker.so");
}

void PrepareRecording()
{
    static std::once_flag once;
    std::call_once(once, [] { CWorkThread([](const std::stop_token&) { LoadClipFormat(); }, {}); });
}

} // namespace media
