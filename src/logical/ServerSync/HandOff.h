#pragma once

#include "api/Id.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/ServerSync/NetworkDataHub.h"
#include "platform/linvara/PsiaID.h"
#include "platform/rivet/Singleton.h"

// What the interfaces for the synchronisation server share. The functions give 0, or -1 and the error pair.
namespace sentrel {

inline int Fail(int& module, int& code, int failedModule, int failedCode)
{
    module = failedModule;
    code = failedCode;
    return -1;
}

inline int RefuseUnsupported(int& module, int& code)
{
    return Fail(module, code, -300, -301);
}

inline std::string ToPsiaText(ID id, const std::string& pid = {})
{
    return linvara::PsiaID(id.AsUnsigned(), pid).ToString();
}

// For the client's own objects: an id with a plug-in's is refused.
inline int ParsePsiaID(linvara::PsiaID& id, const std::string& text, int& module, int& code)
{
    id = linvara::PsiaID(text);
    const bool isOwn = id.GetNumber() != linvara::PsiaID::NoNumber && id.GetQualifier().empty();
    return isOwn ? 0 : Fail(module, code, -500, -501);
}

inline bool IsDone(const SyncOutcome::Flag& request)
{
    return request.IsSucceeded();
}

inline bool IsDone(const SyncOutcome::NewID& request)
{
    return request.GetNewID() != -1;
}

// Has the change carried out on the GUI thread and waits for it. When that takes too long, it may still come later.
template <class Request>
int HandOff(void (INetworkDataHub::*operation)(Rivet::CScopedRefptr<Request>),
    const Rivet::CScopedRefptr<Request>& request, int& module, int& code)
{
    constexpr int LongestWait = 30000;
    INetworkDataHub* hub = Rivet::The<CDeviceManagerRegistry>().GetNetworkDataHub();
    if (hub)
        (hub->*operation)(request);
    if (!hub || !request->TimedWait(LongestWait))
        return Fail(module, code, -100, -104);
    if (IsDone(*request))
        return 0;
    request->GetErrorCode(module, code);
    return -1;
}

// The same for a creation, whose id goes out as text.
template <class Request>
int HandOff(void (INetworkDataHub::*operation)(Rivet::CScopedRefptr<Request>),
    const Rivet::CScopedRefptr<Request>& request, std::string& newID, int& module, int& code)
{
    if (HandOff(operation, request, module, code) != 0)
        return -1;
    newID = ToPsiaText(request->GetNewID());
    return 0;
}

} // namespace sentrel
