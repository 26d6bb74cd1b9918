/*
 * Matches cameras with the entries of a storage server's channel block, and writes or clears those
 * entries. A direct camera is held in an IPDeviceEntryStruct. For any other, AsKindOf views the
 * IPStreamEntryStruct as the struct that suits the login mode and the media server, lets a
 * callback work on it and copies the bytes back. Each of these kinds has a pair of NamesWay, which
 * compares the way to the camera, and SetWay, which writes it, so a change to the fields of one
 * has to be weighed for the other.
 */
#include "ui/RecordSchedule/StreamEntries.h"

#include "platform/toolkit/Text.h"

#include <bit>
#include <cstring>

namespace Sentrel {

// Only the login's mode, address, port and server ID decide. A former way that differs just in
// password or media server therefore stays in the copy that is returned.
CameraSource CameraSource::AtPresentAddress() const
{
    // The tuple refers to the fields of the login passed in, so it is good only while that login
    // lives, as it does in the comparison below.
    const auto addressOf = [](const sentrel::LoginParamStruct& login) {
        return std::tie(login.LoginMode, login.LoginAddress, login.LoginPort, login.LoginServerID);
    };
    CameraSource present = *this;
    std::erase_if(
        present.FormerWays, [&](const CameraSource& way) { return addressOf(way.Login) != addressOf(Login); });
    return present;
}

} // namespace Sentrel

namespace Sentrel::StreamEntries {

namespace {

namespace LoginBy = sentrel::LoginBy;

// Counted from the field "enabled", where Clear starts, and not from the start of the entry.
constexpr std::size_t DirectUsedBytes = 36;

// Texts

template <std::size_t Width> std::string_view TextOf(const char (&field)[Width])
{
    // A text may take up the whole field without a closing zero, so the search for the end stops
    // at the width. The view points into the field and must not outlive the entry.
    return {field, strnlen(field, Width)};
}

// An empty text matches nothing. Unused fields are empty as well, so an address or ID that is not
// set would otherwise be found in them.
template <class... Fields> bool IsIn(const std::string& text, const Fields&... fields)
{
    return !text.empty() && ((TextOf(fields) == text) || ...);
}

// Answers the length. A text that doesn't fit leaves the field empty, and a field that says the same already keeps what
// stands behind its end.
template <std::size_t Width> std::uint16_t SetText(char (&field)[Width], const std::string& text)
{
    // A text of exactly Width characters still fits, without a closing zero: 16 characters fill a
    // char[16], while 17 give an empty field.
    const std::string fitting = text.size() <= Width ? text : std::string();
    if (TextOf(field) != fitting) {
        // Without this, the end of a longer old text would stay readable: "door" written over
        // "north-gate" would give "doorh-gate".
        std::ranges::fill(field, 0);
        fitting.copy(field, Width);
    }
    return std::uint16_t(fitting.size());
}

// Answers what neither field has taken: a domain name.
std::string SetAddress(char (&v4)[16], char (&v6)[128], const std::string& address)
{
    // The field that the address doesn't suit is emptied, so that an entry that changes from one
    // IP version to the other doesn't go on naming its old address.
    const bool isV4 = SentrelGUIToolkit::ParseIp4(QString::fromStdString(address));
    const bool isV6 = SentrelGUIToolkit::ParseIpv6(QString::fromStdString(address));
    SetText(v4, isV4 ? address : "");
    SetText(v6, isV6 ? address : "");
    return isV4 || isV6 ? "" : address;
}

// Parts that several kinds have

template <class Login> void SetCredentials(Login& login, const CameraSource& source)
{
    // A name or password that is too long would be stored as empty here, without any notice, which
    // is why CanHold exists to be asked beforehand.
    SetText(login.userName, source.Login.UserName);
    SetText(login.password, source.Login.UserPwd);
}

// MediaServer is used without a check, here and in SetMediaServer. That holds because AsKindOf
// picks the kinds that get here only when it is set.
template <class Stream> bool NamesMediaServer(const Stream& stream, const CameraSource& source)
{
    const sentrel::StreamMediaServerStruct& server = *source.MediaServer;
    // Needs a case of its own, because IsIn never matches an empty text.
    return server.Address.empty()
        || (stream.mediaServerPort == server.Port && IsIn(server.Address, stream.mediaServer.v4))
        || IsIn(server.Address, stream.mediaServer.v6);
}

template <class Stream> void SetMediaServer(Stream& stream, const CameraSource& source)
{
    SetAddress(stream.mediaServer.v4, stream.mediaServer.v6, source.MediaServer->Address);
    stream.mediaServerPort = source.MediaServer->Port;
    stream.mediaServerProtocol = source.MediaServer->Protocol;
    stream.protocolType = source.Camera.ProtocolType;
    stream.streamType = source.Camera.StreamType;
    stream.cleared = 0;
}

template <class Stream> bool NamesAddressServer(const Stream& stream, const CameraSource& source)
{
    // The ID counts as found in either field, since entries may carry it as name or as serial.
    return IsIn(source.Login.LoginAddress, stream.server.v4, stream.server.v6)
        && IsIn(source.Login.LoginServerID, stream.name, stream.serial);
}

template <class Stream> void SetAddressServer(Stream& stream, const CameraSource& source)
{
    SetAddress(stream.server.v4, stream.server.v6, source.Login.LoginAddress);
    stream.serverPort = source.Login.LoginPort;
    // The lengths come from SetText and so agree with what is stored: 0 where the ID doesn't fit
    // and the field was left empty.
    stream.nameLength = SetText(stream.name, source.Login.LoginServerID);
    stream.serialLength = SetText(stream.serial, source.Login.LoginServerID);
}

// The way to the device, for each kind

bool NamesWay(const MediaServerStreamStruct& stream, const CameraSource& source)
{
    return NamesMediaServer(stream, source) && stream.devicePort == source.Login.LoginPort
        && IsIn(source.Login.LoginAddress, stream.device.v4, stream.device.v6, stream.deviceDomain);
}

void SetWay(MediaServerStreamStruct& stream, const CameraSource& source)
{
    SetMediaServer(stream, source);
    // SetAddress hands on a domain name only. For an IP address it answers an empty text, which
    // also wipes a domain left from before.
    SetText(stream.deviceDomain, SetAddress(stream.device.v4, stream.device.v6, source.Login.LoginAddress));
    stream.devicePort = source.Login.LoginPort;
}

bool NamesWay(const AddressServerStreamStruct& stream, const CameraSource& source)
{
    return NamesAddressServer(stream, source) && stream.serverPort == source.Login.LoginPort;
}

void SetWay(AddressServerStreamStruct& stream, const CameraSource& source)
{
    SetAddressServer(stream, source);
}

// The device's own port is unknown, 0, until the address server has told it.
bool NamesWay(const BothServersStreamStruct& stream, const CameraSource& source)
{
    const int port = source.Camera.DevicePort;
    // An unknown port on either side agrees with any: 0 and 8000 match, 8000 and 8001 don't.
    return NamesMediaServer(stream, source) && NamesAddressServer(stream, source)
        && (stream.devicePort == port || stream.devicePort == 0 || port == 0);
}

void SetWay(BothServersStreamStruct& stream, const CameraSource& source)
{
    SetMediaServer(stream, source);
    SetAddressServer(stream, source);
    stream.devicePort = source.Camera.DevicePort;
}

bool NamesWay(const DomainServerStreamStruct& stream, const CameraSource& source)
{
    return stream.serverPort == source.Login.LoginPort && IsIn(source.Login.LoginAddress, stream.server)
        && IsIn(source.Login.LoginServerID, stream.name, stream.serial);
}

void SetWay(DomainServerStreamStruct& stream, const CameraSource& source)
{
    SetText(stream.server, source.Login.LoginAddress);
    stream.serverPort = source.Login.LoginPort;
    stream.nameLength = SetText(stream.name, source.Login.LoginServerID);
    // NamesWay accepts a match with the serial too, so an old one left here would keep the entry
    // matching its former device.
    stream.serialLength = SetText(stream.serial, "");
}

// Hands "work" the entry as the kind that the camera needs.
template <class Work> void AsKindOf(const CameraSource& source, IPStreamEntryStruct& entry, Work work)
{
    // The argument only tells the type, as its content is overwritten at once. std::bit_cast
    // compiles only for types of equal size that are trivially copyable, so a kind whose size
    // departs from the entry's is caught by the compiler.
    const auto as = [&]<class Stream>(Stream stream) {
        stream = std::bit_cast<Stream>(entry);
        work(stream);
        entry = std::bit_cast<IPStreamEntryStruct>(stream);
    };
    const int mode = source.Login.LoginMode;
    // For any other combination, such as a direct camera or a media server together with a domain
    // server, "work" is not called and the entry keeps its bytes.
    if (source.MediaServer && mode == LoginBy::Address)
        as(MediaServerStreamStruct());
    else if (source.MediaServer && mode == LoginBy::AddressServer)
        as(BothServersStreamStruct());
    else if (!source.MediaServer && mode == LoginBy::AddressServer)
        as(AddressServerStreamStruct());
    else if (!source.MediaServer && mode == LoginBy::DomainServer)
        as(DomainServerStreamStruct());
}

// Answers 0 for kind 0 and for kinds not listed, on which IsIndirect relies. A new kind must be
// added here as well as in AsKindOf.
std::size_t CountUsedBytes(int kind)
{
    switch (kind) {
    case MediaServerStreamStruct::Kind:
        return MediaServerStreamStruct::UsedBytes;
    case AddressServerStreamStruct::Kind:
        return AddressServerStreamStruct::UsedBytes;
    case BothServersStreamStruct::Kind:
        return BothServersStreamStruct::UsedBytes;
    case DomainServerStreamStruct::Kind:
        return DomainServerStreamStruct::UsedBytes;
    default:
        return 0;
    }
}

} // namespace

bool CanHold(const CameraSource& source)
{
    return !source.IsOnBoard && source.Login.UserName.size() <= sizeof(StreamLoginStruct::userName)
        && source.Login.UserPwd.size() <= sizeof(StreamLoginStruct::password);
}

bool Describes(const IPDeviceEntryStruct& entry, const CameraSource& source)
{
    // User name and password are not compared, so an entry with outdated login data is still found
    // and can be corrected with SetLogin.
    return entry.enabled == 1 && entry.port == source.Login.LoginPort
        && IsIn(source.Login.LoginAddress, entry.address, entry.addressV6, entry.domain);
}

void Fill(IPDeviceEntryStruct& entry, const CameraSource& source)
{
    entry.enabled = 1;
    std::ranges::fill(entry.cleared, 0);
    SetCredentials(entry, source);
    SetText(entry.domain, SetAddress(entry.address, entry.addressV6, source.Login.LoginAddress));
    entry.port = source.Login.LoginPort;
}

void SetLogin(IPDeviceEntryStruct& entry, const CameraSource& source)
{
    SetCredentials(entry, source);
}

bool Describes(const IPStreamEntryStruct& entry, const CameraSource& source)
{
    bool describes = false;
    // AsKindOf writes its result back, which the const entry doesn't allow. Where it finds no
    // kind, the answer stays false.
    IPStreamEntryStruct copy = entry;
    AsKindOf(source, copy, [&](const auto& stream) {
        // The kind is compared first, since the bytes of another kind would be read as the wrong
        // fields.
        describes = stream.kind == stream.Kind && stream.channel == source.Camera.ChannelNo && NamesWay(stream, source);
    });
    return describes;
}

void Fill(IPStreamEntryStruct& entry, const CameraSource& source)
{
    // The entry is not zeroed first: bytes that none of these setters covers stay as they were.
    AsKindOf(source, entry, [&](auto& stream) {
        stream.kind = stream.Kind;
        stream.enabled = 1;
        stream.channel = source.Camera.ChannelNo;
        SetWay(stream, source);
        SetCredentials(stream.login, source);
    });
}

void SetLogin(IPStreamEntryStruct& entry, const CameraSource& source)
{
    AsKindOf(source, entry, [&](auto& stream) { SetCredentials(stream.login, source); });
}

bool IsIndirect(const IPStreamEntryStruct& entry)
{
    return CountUsedBytes(entry.kind) > 0;
}

void Clear(IPStreamEntryStruct& entry)
{
    // Must be worked out before the kind is reset, or an indirect entry would be cleared by the
    // length of a direct one.
    const std::size_t bytes = entry.kind == 0 ? DirectUsedBytes : CountUsedBytes(entry.kind);
    entry.kind = 0;
    std::memset(reinterpret_cast<char*>(&entry) + offsetof(IPStreamEntryStruct, enabled), 0, bytes);
}

} // namespace Sentrel::StreamEntries
