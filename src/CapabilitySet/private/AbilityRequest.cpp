#include "CapabilitySet/private/AbilityRequest.h"

#include "CapabilitySet/private/Words.h"
#include "platform/common/DeviceWork.h"
#include "platform/rivet/Ending.h"

#include <QDebug>

#include <cstring>

namespace CapabilitySet {

namespace {

void ReportFailure(const AbilityRequest& request, int userId, unsigned error)
{
    const std::string text = Rivet::details::FormatLogText(
        "failure to CCapabilityApp::Get%s, userID = [%d], error code = [%u]", request.record, userId, error);
    qDebug().noquote() << Logger << text.c_str();
    if (request.report != AbilityRequest::DebugOnly)
        RIVET_LOG(Error, Logger, "%s", text.c_str());
}

bool IsTooSmall(const AbilityRequest& request, unsigned error)
{
    return error == TALV_ERROR_BUFFER_TOO_SMALL || (request.oldCodes && error == TALV_ERROR_BUFFER_TOO_SMALL_OLD);
}

} // namespace

std::string MakeRequest(
    const char* root, const char* channelElement, const std::string& channel, const std::string& extraElement)
{
    const std::string name = root;
    const std::string extra = extraElement.empty() ? "" : "<" + extraElement + "/>";
    return "<" + name + " version=\"2.0\"><" + channelElement + ">" + channel + "</" + channelElement + ">" + extra
        + "</" + name + ">";
}

bool FetchDocument(
    const AbilityRequest& request, int userId, const std::string& text, std::string& document, unsigned& error)
{
    for (unsigned size = request.step; size <= request.maximum; size += request.step) {
        if (Rivet::IsEnding()) { // the exit waits for the question under way, and for no other
            error = TALV_ERROR_NOT_LOGGED_IN;
            return false;
        }
        if (sentrel::CDeviceWork::IsSilent(userId)) {
            error = TALV_ERROR_UNREACHABLE;
            return false;
        }
        std::string buffer(size, '\0');
        if (TALV_GetDeviceAbility(userId, request.type, text.empty() ? nullptr : text.data(),
                static_cast<unsigned>(text.size()), buffer.data(), size)) {
            buffer.resize(strnlen(buffer.data(), size));
            document = std::move(buffer);
            return true;
        }
        const unsigned code = TALV_GetLastError();
        if (IsTooSmall(request, code))
            continue;
        if (code == TALV_ERROR_UNREACHABLE)
            sentrel::CDeviceWork::TellSilent(userId);
        error = request.oldCodes && code == TALV_ERROR_NOT_SUPPORTED_OLD ? unsigned(TALV_ERROR_NOT_SUPPORTED) : code;
        if (request.report != AbilityRequest::OnlyWhenTooLong)
            ReportFailure(request, userId, error);
        return false;
    }
    error = TALV_ERROR_BUFFER_TOO_SMALL;
    ReportFailure(request, userId, error);
    return false;
}

} // namespace CapabilitySet
