#pragma once

#include "api/DeviceStructs.h"
#include "api/records/StreamSources.h"

#include <optional>
#include <vector>

namespace Sentrel {

// All that a storage server must know to fetch a camera's stream.
struct CameraSource {
    sentrel::CameraStruct Camera;
    sentrel::LoginParamStruct Login;
    std::optional<sentrel::StreamMediaServerStruct> MediaServer; // without an address: any
    bool IsOnBoard = false; // of a cascading server
    sentrel::ID ServerID; // the storage server that is to record it, as this client knows
    std::vector<CameraSource> FormerWays; // by which that one may still fetch it

    // Its slot then refers to an IP device entry. Any other slot holds the whole way to the camera.
    bool IsDirect() const { return !MediaServer && Login.LoginMode == sentrel::LoginBy::Address; }
    CameraSource AtPresentAddress() const; // without the ways by former ones
};

// The single entries of a storage server's channel block.
namespace StreamEntries {

// A longer user name or password would be cut. And no entry names a board: the cameras of all boards have the login of
// their server, and those with the same number would be one.
bool CanHold(const CameraSource& source);

bool Describes(const IPDeviceEntryStruct& entry, const CameraSource& source);
void Fill(IPDeviceEntryStruct& entry, const CameraSource& source);
void SetLogin(IPDeviceEntryStruct& entry, const CameraSource& source);

// For a camera that is not direct. A way that no kind of entry can hold leaves the entry as it is.
bool Describes(const IPStreamEntryStruct& entry, const CameraSource& source);
void Fill(IPStreamEntryStruct& entry, const CameraSource& source);
void SetLogin(IPStreamEntryStruct& entry, const CameraSource& source);

bool IsIndirect(const IPStreamEntryStruct& entry); // of one of the other kinds that we know
void Clear(IPStreamEntryStruct& entry); // of any kind

} // namespace StreamEntries

} // namespace Sentrel
