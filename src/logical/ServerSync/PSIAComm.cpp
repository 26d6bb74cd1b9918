#include "logical/ServerSync/PSIAComm.h"

namespace sentrel {

void CPSIAComm::Register()
{
    linvara::groups::RegisterGroupsInter(&m_groups);
    linvara::security::RegisterSecurityInter(&m_security);
    linvara::devices::storage::RegisterStorageInter(&m_storageServers);
    linvara::devices::streammedia::RegisterStreamMediaInter(&m_streamMediaServers);
}

void CPSIAComm::Unregister()
{
    linvara::groups::RegisterGroupsInter(nullptr);
    linvara::security::RegisterSecurityInter(nullptr);
    linvara::devices::storage::RegisterStorageInter(nullptr);
    linvara::devices::streammedia::RegisterStreamMediaInter(nullptr);
}

} // namespace sentrel
