#pragma once

#include "logical/ServerSync/GroupPSIAComm.h"
#include "logical/ServerSync/SecurityPSIAComm.h"
#include "logical/ServerSync/StorageServerPSIAComm.h"
#include "logical/ServerSync/StreamMediaServerPSIAComm.h"

namespace sentrel {

// The client's side of the synchronisation server, through Rivet::CSingleton. Reads are answered on the server's
// threads; changes go to the GUI thread, which must have its CNetworkDataHub by then.
class CPSIAComm {
public:
    void Register();
    void Unregister(); // returns when the server has left the interfaces

private:
    CGroupPSIAComm m_groups;
    CSecurityPSIAComm m_security;
    CStorageServerPSIAComm m_storageServers;
    CStreamMediaServerPSIAComm m_streamMediaServers;
};

} // namespace sentrel
