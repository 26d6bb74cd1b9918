/*
 * Lets other code find the servers and hear of their changes. For both kinds of server a manager
 * lists them and reports which come and go. Changes of the servers themselves arrive differently:
 * storage servers are watched together through their manager, a stream-media server through an
 * observer added to that one server. A Param carries an id and a kind but no server pointer, so
 * the observer asks the manager for the rest.
 */
#pragma once

#include "api/Device.h"

// Storage servers and stream-media servers, as libraries and plug-ins see them.
namespace sentrel {

class IStorageServerObserver : public IBaseObserver {
public:
    enum StateType : int { LoggedIn = 0, LoginFailed = 1, LoggedOut = 2, Changed = 3 };
    struct Param {
        ID ServerID;
        int Type = LoggedIn;
        // Both failure fields stay 0 unless the sender sets them; look at Type first.
        int FailureKind = 0;
        int FailureCode = 0;
    };
    virtual void UpdateStorageServerState(const Param& param) = 0;
};

class IStorageServerManagerObserver : public IBaseObserver {
public:
    // As the message holds only the id, an observer can drop what it keeps for a deleted server
    // without touching the server.
    enum StateType : int { ServerAdded = 0, ServerDeleted = 1 };
    struct Param {
        int Type = ServerAdded;
        ID ServerID;
    };
    virtual void UpdateStorageServerManagerState(const Param& param) = 0;
};

class IStorageServerManager {
public:
    virtual ~IStorageServerManager() = default;

    // The list is a copy of the moment; servers added later are reported to the manager's
    // observers.
    virtual std::vector<IStorageServer*> GetIStorageServers() const = 0;
    virtual IStorageServer* GetIStorageServer(ID serverID) const = 0;
    virtual bool AddObserver(IStorageServerManagerObserver* observer) = 0;
    virtual bool RemoveObserver(IStorageServerManagerObserver* observer) = 0;

    // The state of every server, also of those that come later.
    virtual bool AddServerObserver(IStorageServerObserver* observer) = 0;
    virtual bool RemoveServerObserver(IStorageServerObserver* observer) = 0;
};

class IStreamMediaServerObserver : public IBaseObserver {
public:
    enum Kind : int { AddressChanged = 0, ProtocolChanged = 1 }; // the first also for name and port
    struct Param {
        ID ServerID;
        int Kind = AddressChanged;
    };
    virtual void UpdateStreamMediaServerState(const Param& param) = 0;
};

class ISMSManagerObserver : public IBaseObserver {
public:
    enum Kind : int { ServerAdded = 0, ServerDeleted = 1 };
    // The kind comes first here, but second in IStreamMediaServerObserver::Param. ID and int
    // convert into each other, so {0, 5} compiles for both: here it is server 5 added, there
    // server 0 with kind 5.
    struct Param {
        int Kind = ServerAdded;
        ID ServerID;
    };
    virtual void UpdateSMSManagerState(const Param& param) = 0;
};

class IStreamMediaServer {
public:
    virtual ~IStreamMediaServer() = default;

    // Returned by value, so a copy goes stale; fetch it again after an observer was called.
    virtual StreamMediaServerStruct GetInfo() const = 0;
    virtual bool AddObserver(IStreamMediaServerObserver* observer) = 0;
    virtual bool RemoveObserver(IStreamMediaServerObserver* observer) = 0;
};

class ISMSManager {
public:
    virtual ~ISMSManager() = default;

    virtual std::vector<IStreamMediaServer*> GetIStreamMediaServers() const = 0;
    virtual IStreamMediaServer* GetIStreamMediaServer(ID serverID) const = 0;
    virtual bool AddObserver(ISMSManagerObserver* observer) = 0;
    virtual bool RemoveObserver(ISMSManagerObserver* observer) = 0;
};

} // namespace sentrel
