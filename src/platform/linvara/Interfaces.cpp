#include "platform/linvara/Registration.h"

namespace linvara {

std::shared_mutex CRegistration::s_mutex;
CRegistration::Interfaces CRegistration::s_interfaces;

namespace groups {
void RegisterGroupsInter(GroupsInter* inter)
{
    CRegistration::Register(inter);
}
} // namespace groups

namespace security {
void RegisterSecurityInter(SecurityInter* inter)
{
    CRegistration::Register(inter);
}
} // namespace security

namespace devices::storage {
void RegisterStorageInter(StorageInter* inter)
{
    CRegistration::Register(inter);
}
} // namespace devices::storage

namespace devices::streammedia {
void RegisterStreamMediaInter(StreamMediaInter* inter)
{
    CRegistration::Register(inter);
}
} // namespace devices::streammedia

} // namespace linvara
