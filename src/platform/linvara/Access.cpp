#include "platform/linvara/Access.h"

#include <algorithm>

namespace linvara {

using sentrel::UserRole::Administrator;
using sentrel::UserRole::SuperUser;
using userpermission::XmlUserPermission;

CAccess::CAccess(const security::XmlUser& self)
    : m_self(self)
{
}

bool CAccess::IsSuperUser() const
{
    return m_self.Role == SuperUser;
}

bool CAccess::HasRight(int type) const
{
    for (std::size_t i = 0; i < userpermission::FlagRights.size(); ++i) {
        if (userpermission::FlagRights[i].Type == type)
            return IsSuperUser() || m_self.Permission.Flags[i] != 0;
    }
    return false;
}

bool CAccess::HasRightOn(const std::string& cameraID, int type) const
{
    for (std::size_t i = 0; i < userpermission::CameraRights.size(); ++i) {
        const std::vector<std::string>& cameras = m_self.Permission.Cameras[i].Get();
        if (userpermission::CameraRights[i].Type == type)
            return IsSuperUser() || std::find(cameras.begin(), cameras.end(), cameraID) != cameras.end();
    }
    return false;
}

bool CAccess::MaySee(const security::XmlUser& account) const
{
    return account.ID == m_self.ID || IsSuperUser() || (m_self.Role == Administrator && account.Role > m_self.Role);
}

bool CAccess::MayChange(const security::XmlUser& account) const
{
    return account.Role > m_self.Role;
}

// Whether each entry of the first list stands in one of the others.
template <class List> static bool IsCovered(const List& wanted, const List& present, const List& own)
{
    const auto isIn = [](const List& list, const auto& entry) {
        return std::find(list.Get().begin(), list.Get().end(), entry) != list.Get().end();
    };
    return std::all_of(wanted.Get().begin(), wanted.Get().end(),
        [&](const auto& entry) { return isIn(present, entry) || isIn(own, entry); });
}

bool CAccess::MayGive(const XmlUserPermission& rights, const XmlUserPermission& present) const
{
    if (IsSuperUser())
        return true;
    const XmlUserPermission& own = m_self.Permission;
    for (std::size_t i = 0; i < rights.Flags.size(); ++i) {
        if (rights.Flags[i] && !present.Flags[i] && !own.Flags[i])
            return false;
    }
    for (std::size_t i = 0; i < rights.Cameras.size(); ++i) {
        if (!IsCovered(rights.Cameras[i], present.Cameras[i], own.Cameras[i]))
            return false;
    }
    return IsCovered(rights.DeviceParamCfg, present.DeviceParamCfg, own.DeviceParamCfg)
        && IsCovered(rights.Broadcast, present.Broadcast, own.Broadcast);
}

} // namespace linvara
