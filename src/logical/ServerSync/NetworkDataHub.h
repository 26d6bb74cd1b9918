#pragma once

#include "logical/ServerSync/Requests.h"
#include "platform/rivet/Ref.h"

#include <QObject>

#include <functional>
#include <mutex>

namespace sentrel {

// Carries changes that other threads ask for to the GUI thread. Every request is answered and its waiter woken.
// Called on the GUI thread, a change runs at once.
class CNetworkDataHub : public QObject {
    Q_OBJECT

public:
    template <class Request> using Ref = Rivet::CScopedRefptr<Request>;

    void CreateGroup(Ref<CCreateGroupInterrupted> request);
    void ModifyGroup(Ref<CModifyGroupInterrupted> request);
    void ModifyGroupIndex(Ref<CModifyGroupIndexInterrupted> request);
    void DeleteGroup(Ref<CDeleteGroupInterrupted> request);

    void CreateCamera(Ref<CCreateCameraInterrupted> request);
    void ModifyCamera(Ref<CModifyCameraInterrupted> request);
    void ModifyCameraIndex(Ref<CModifyCameraIndexInterrupted> request);
    void DeleteCamera(Ref<CDeleteCameraInterrupted> request);
    void DeleteCameraList(Ref<CDeleteCameraListInterrupted> request);

    void CreateUser(Ref<CCreateUserInterrupted> request);
    void ModifyUser(Ref<CModifyUserInterrupted> request);
    void DeleteUser(Ref<CDeleteUserInterrupted> request);

    void CreateStorageServer(Ref<CCreateStorageServerInterrupted> request);
    void ModifyStorageServer(Ref<CModifyStorageServerInterrupted> request);
    void DeleteStorageServer(Ref<CDeleteStorageServerInterrupted> request);

    void CreateSMS(Ref<CCreateSMSInterrupted> request);
    void ModifySMS(Ref<CModifySMSInterrupted> request);
    void DeleteSMS(Ref<CDeleteSMSInterrupted> request);

    // Runs what is queued and refuses what comes later. Before the synchronisation server stops: its threads would
    // wait for a GUI thread that waits for them.
    void Close();

private:
    void Carry(const Ref<CSyncRequest>& request, std::function<void()> change);
    Q_INVOKABLE void RunWaiting();

    std::mutex m_mutex; // the two below
    std::vector<std::function<void()>> m_waiting;
    bool m_closed = false;
};
using INetworkDataHub = CNetworkDataHub;

} // namespace sentrel
