/*
 * Carries out the changes that the synchronisation server requests to groups, cameras, users,
 * storage servers and stream media servers. Each operation wraps its work in a function and gives
 * it to Carry, which runs it at once on the hub's own thread or queues it there for RunWaiting.
 * The work looks up its object, changes it and stores the result, or the last error, in the
 * request by Answer; then the request is woken for the caller waiting in HandOff. The mutex guards
 * the queue and the closed flag, and Close ends the queueing.
 */
#include "logical/ServerSync/NetworkDataHub.h"

#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/Refuse.h"

#include <QThread>

#include <algorithm>

namespace sentrel {

static CUserConfig& Users()
{
    return *Rivet::The<CSystemManager>().GetUserConfig();
}

// Has to run before another call sets a new last error, so Answer calls it directly after the
// failed change.
static void StoreLastError(CSyncRequest& request)
{
    const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    request.SetErrorCode(error.Module, error.Code);
}

// The reason for a failure is not passed in: whoever gives false here must have set the last
// error, as the lookups do with Refuse.
static void Answer(SyncOutcome::Flag& request, bool succeeded)
{
    request.SetResult(succeeded);
    if (!succeeded)
        StoreLastError(request);
}

// For creations, where an empty pointer means failure. No id is set then, because HandOff tells
// failure from success by a new id of -1.
template <class Entity> static void Answer(SyncOutcome::NewID& request, const Entity& created)
{
    if (created)
        request.SetNewID(created->GetID());
    else
        StoreLastError(request);
}

void CNetworkDataHub::Carry(const Ref<CSyncRequest>& request, std::function<void()> change)
{
    // The wake-up must come last: the waiting thread reads the result as soon as it is woken. The
    // function holds its own reference to the request, which therefore survives a caller that has
    // stopped waiting.
    const auto carryOut = [request, change = std::move(change)] {
        change();
        request->Wakeup();
    };
    // On the hub's own thread the change may not be queued. The caller would then wait for a queue
    // that only this same thread can empty.
    if (QThread::currentThread() == thread())
        return carryOut();

    const std::scoped_lock lock(m_mutex);
    // Once closed, nobody empties the queue any more, so the request is answered at once with the
    // pair that HandOff also gives when the wait runs out. Test and push share one lock with
    // Close, so no change can slip in after its last run.
    if (m_closed) {
        request->SetErrorCode(-100, -104);
        request->Wakeup();
    } else {
        m_waiting.push_back(carryOut);
        // The method is found by its name at run time, so renaming it breaks this call without an
        // error from the compiler. Every change posts a call, but the first one takes all: with
        // three changes waiting it runs three, and the other two find the queue empty.
        QMetaObject::invokeMethod(this, "RunWaiting", Qt::QueuedConnection);
    }
}

void CNetworkDataHub::RunWaiting()
{
    std::vector<std::function<void()>> changes;
    {
        const std::scoped_lock lock(m_mutex);
        // The queue is emptied under the lock, but the changes run without it. Other threads can
        // go on queueing meanwhile, and what they add is left for the call they post.
        changes.swap(m_waiting);
    }
    for (const auto& change : changes)
        change();
}

void CNetworkDataHub::Close()
{
    {
        // The lock ends with this block because RunWaiting takes the same mutex.
        const std::scoped_lock lock(m_mutex);
        m_closed = true;
    }
    // What was queued before closing is still carried out, on the thread that calls Close, so its
    // callers get their answers instead of waiting in vain.
    RunWaiting();
}

void CNetworkDataHub::CreateGroup(Ref<CCreateGroupInterrupted> request)
{
    Carry(request,
        [request] { Answer(*request, Rivet::The<CGroupManager>().AddGroup(request->GetName(), request->GetIndex())); });
}

void CNetworkDataHub::ModifyGroup(Ref<CModifyGroupInterrupted> request)
{
    Carry(request, [request] {
        // The group is looked up when the change runs, not when it is queued, because an earlier
        // change in the queue may have deleted it.
        const auto group = Rivet::The<CGroupManager>().FindGroup(request->GetGroupID());
        Answer(*request, group ? group->SetName(request->GetName()) : Refuse(ErrorNo::NoSuchGroup));
    });
}

void CNetworkDataHub::ModifyGroupIndex(Ref<CModifyGroupIndexInterrupted> request)
{
    Carry(request, [request] {
        Answer(*request, Rivet::The<CGroupManager>().SetGroupIndex(request->GetGroupID(), request->GetIndex()));
    });
}

void CNetworkDataHub::DeleteGroup(Ref<CDeleteGroupInterrupted> request)
{
    Carry(request, [request] { Answer(*request, Rivet::The<CGroupManager>().DeleteGroup(request->GetGroupID())); });
}

void CNetworkDataHub::CreateCamera(Ref<CCreateCameraInterrupted> request)
{
    Carry(request, [request] {
        Rivet::CScopedRefptr<CCamera> camera;
        const auto group = Rivet::The<CGroupManager>().FindGroup(request->GetGroupID());
        // The channel is only looked for when the group exists, so a channel that is found also
        // means that the group pointer can be used below.
        IAbstractChannel* channel = group
            ? Rivet::The<CDeviceManagerRegistry>().FindChannel(request->GetChannelID(), request->GetPID())
            : nullptr;
        if (channel)
            camera = group->AddCamera(channel, request->GetSequence());
        else
            Refuse(group ? ErrorNo::NoSuchChannel : ErrorNo::NoSuchGroup);
        // When group or channel is missing, the camera is still empty here, and Answer picks up
        // the error that Refuse has just set.
        Answer(*request, camera);
    });
}

static bool ModifyCameraNow(const CModifyCameraInterrupted& request)
{
    Rivet::CScopedRefptr<CGroup> group;
    Rivet::CScopedRefptr<CCamera> camera;
    if (!Rivet::The<CGroupManager>().FindCameraInGroup(request.GetGroupID(), request.GetCameraID(), group, camera))
        return Refuse(ErrorNo::NoSuchCamera);
    const ID server = request.GetSMSID();
    // The number -1 stands for no server, and a server the camera already has is not looked up
    // again. For a camera on server 5, a request with 5 or -1 passes, while one with 7 needs that
    // server to exist.
    if (server != -1 && server != camera->GetSMSID() && !Rivet::The<CSMSManager>().FindStreamMediaServer(server))
        return Refuse(ErrorNo::NoSuchStreamMediaServer);
    return camera->Modify(request.GetName(), request.GetStreamType(), request.GetProtocolType(), server);
}

void CNetworkDataHub::ModifyCamera(Ref<CModifyCameraInterrupted> request)
{
    Carry(request, [request] { Answer(*request, ModifyCameraNow(*request)); });
}

// Changes one group, which must exist.
template <class Request> static void ChangeGroup(Request& request, const std::function<bool(CGroup&)>& change)
{
    const auto group = Rivet::The<CGroupManager>().FindGroup(request.GetGroupID());
    Answer(request, group ? change(*group) : Refuse(ErrorNo::NoSuchGroup));
}

void CNetworkDataHub::ModifyCameraIndex(Ref<CModifyCameraIndexInterrupted> request)
{
    Carry(request, [request] {
        // Capturing by reference is enough for the inner function, since ChangeGroup calls it
        // before it returns.
        ChangeGroup(
            *request, [&](CGroup& group) { return group.SetCameraIndex(request->GetCameraID(), request->GetIndex()); });
    });
}

void CNetworkDataHub::DeleteCamera(Ref<CDeleteCameraInterrupted> request)
{
    Carry(request, [request] {
        ChangeGroup(*request, [&](CGroup& group) { return group.RemoveCamera(request->GetCameraID()); });
    });
}

void CNetworkDataHub::DeleteCameraList(Ref<CDeleteCameraListInterrupted> request)
{
    Carry(request, [request] { ChangeGroup(*request, [](CGroup& group) { return group.RemoveAllCameras(); }); });
}

void CNetworkDataHub::CreateUser(Ref<CCreateUserInterrupted> request)
{
    Carry(request, [request] {
        Answer(*request,
            Users().AddUser(request->GetName(), request->GetPassword(), request->GetRole(), request->GetPermissions()));
    });
}

// Cameras may have come or gone since the account was read: only what the peer changes is changed.
static std::vector<UserPermissionStruct> FindRights(const CUser& user, const CModifyUserInterrupted& request)
{
    auto former = request.GetFormerPermissions();
    auto wanted = request.GetPermissions();
    // Both searches and the set difference below need sorted ranges. The lists are copies, so the
    // request keeps its own order.
    std::sort(former.begin(), former.end());
    std::sort(wanted.begin(), wanted.end());
    auto rights = user.GetPermissions();
    // A right goes only when the peer knew it and no longer wants it. One that is in neither list
    // is unknown to the peer and stays.
    std::erase_if(rights, [&](const UserPermissionStruct& right) {
        return std::binary_search(former.begin(), former.end(), right)
            && !std::binary_search(wanted.begin(), wanted.end(), right);
    });
    // Adds what the peer wants anew. With former rights 1 and 2, wanted 2 and 3, and an account
    // that now has 1, 2 and 4, the step above leaves 2 and 4, and this one appends 3.
    std::set_difference(wanted.begin(), wanted.end(), former.begin(), former.end(), std::back_inserter(rights));
    return rights;
}

static bool ModifyUserNow(const CModifyUserInterrupted& request)
{
    CUser* user = Users().GetUserByID(request.GetUserID());
    if (!user)
        return Refuse(ErrorNo::NoSuchUser);
    const CUser* sameName = Users().GetUserByName(request.GetName());
    // Finding the user itself is no conflict; otherwise an account could not be changed without
    // renaming it.
    if (sameName && sameName != user)
        return Refuse(ErrorNo::UserNameTaken);
    return user->Modify(request.GetName(), request.GetPassword(), request.GetRole(), FindRights(*user, request));
}

void CNetworkDataHub::ModifyUser(Ref<CModifyUserInterrupted> request)
{
    Carry(request, [request] { Answer(*request, ModifyUserNow(*request)); });
}

void CNetworkDataHub::DeleteUser(Ref<CDeleteUserInterrupted> request)
{
    Carry(request, [request] {
        const CUser* user = Users().GetUserByID(request->GetUserID());
        Answer(*request, user ? Users().DeleteUser(*user) : Refuse(ErrorNo::NoSuchUser));
    });
}

void CNetworkDataHub::CreateStorageServer(Ref<CCreateStorageServerInterrupted> request)
{
    Carry(request, [request] {
        const auto server =
            Rivet::The<CStorageServerManager>().AddStorageServer(request->GetName(), request->GetLoginParam());
        // The answer is settled by the creation alone. What comes of the login is not looked at,
        // so a server that cannot be reached is still added.
        Answer(*request, server);
        if (server)
            server->Login();
    });
}

static bool ModifyStorageServerNow(const CModifyStorageServerInterrupted& request)
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(request.GetStorageServerID());
    if (!server)
        return Refuse(ErrorNo::NoSuchStorageServer);
    // Has to be compared before Modify, which takes over the new login data and would make both
    // sides equal.
    const bool sameLogin = server->GetLoginParam() == request.GetLoginParam();
    if (!server->Modify(request.GetName(), request.GetLoginParam()))
        return false;
    // A mere change of name keeps the connection. New login data needs the old session ended
    // first.
    if (!sameLogin) {
        server->Logout(true);
        server->Login();
    }
    return true;
}

void CNetworkDataHub::ModifyStorageServer(Ref<CModifyStorageServerInterrupted> request)
{
    Carry(request, [request] { Answer(*request, ModifyStorageServerNow(*request)); });
}

void CNetworkDataHub::DeleteStorageServer(Ref<CDeleteStorageServerInterrupted> request)
{
    Carry(request, [request] {
        Answer(*request, Rivet::The<CStorageServerManager>().DeleteStorageServer(request->GetStorageServerID()));
    });
}

void CNetworkDataHub::CreateSMS(Ref<CCreateSMSInterrupted> request)
{
    Carry(request, [request] {
        Answer(*request,
            Rivet::The<CSMSManager>().AddStreamMediaServer(
                request->GetName(), request->GetAddress(), request->GetPort()));
    });
}

void CNetworkDataHub::ModifySMS(Ref<CModifySMSInterrupted> request)
{
    Carry(request, [request] {
        const auto server = Rivet::The<CSMSManager>().FindStreamMediaServer(request->GetSMSID());
        Answer(*request,
            server ? server->Modify(request->GetName(), request->GetAddress(), request->GetPort())
                   : Refuse(ErrorNo::NoSuchStreamMediaServer));
    });
}

void CNetworkDataHub::DeleteSMS(Ref<CDeleteSMSInterrupted> request)
{
    Carry(request, [request] {
        const bool deleted = Rivet::The<CSMSManager>().DeleteStreamMediaServer(request->GetSMSID());
        Answer(*request, deleted);
        // The id is cleared from the groups only after the server is really deleted, so a refused
        // deletion leaves their cameras as they were.
        if (deleted)
            Rivet::The<CGroupManager>().ClearSMSID(request->GetSMSID());
    });
}

} // namespace sentrel
