#pragma once

#include "platform/linvara/Records.h"

namespace linvara {

// What an account may do. The interfaces behind the server don't ask.
class CAccess {
public:
    explicit CAccess(const security::XmlUser& self);

    bool IsSuperUser() const;
    bool HasRight(int type) const; // one of FlagRights
    bool HasRightOn(const std::string& cameraID, int type) const; // one of CameraRights
    bool MaySee(const security::XmlUser& account) const;
    // Also to make and to delete it: only those of a lower rank, so that nobody raises himself.
    bool MayChange(const security::XmlUser& account) const;
    // Only rights that one holds; those that the account has anyway may stay.
    bool MayGive(
        const userpermission::XmlUserPermission& rights, const userpermission::XmlUserPermission& present = {}) const;

private:
    const security::XmlUser m_self;
};

} // namespace linvara
