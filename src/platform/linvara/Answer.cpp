#include "platform/linvara/Answer.h"

#include "api/ErrorCode.h"
#include "platform/linvara/Access.h"
#include "platform/linvara/PsiaID.h"
#include "platform/linvara/Registration.h"
#include "platform/linvara/XmlFormat.h"
#include "platform/rivet/Log.h"

#include <QByteArray>

#include <optional>

namespace linvara {

using devices::storage::StorageInter;
using devices::storage::XmlStorage;
using devices::streammedia::StreamMediaInter;
using devices::streammedia::XmlStreamMedia;
using groups::GroupsInter;
using groups::XmlCamera;
using groups::XmlGroup;
using security::SecurityInter;
using security::XmlUser;
namespace ErrorNo = sentrel::ErrorNo;
namespace Permission = sentrel::Permission;

namespace {

// Ends a request that is not carried out.
struct Refusal {
    int Status;
    int Module = 0;
    int Code = 0;
};

constexpr Refusal NotSignedIn{401};
constexpr Refusal NoRight{403};
constexpr Refusal NoSuchPath{404};
constexpr Refusal NotSupported{501};
constexpr Refusal NothingRegistered{503};
constexpr Refusal BadRecord{409, 0, ErrorNo::NotAllowed};

// What can be done with one kind of record. Parents are the ids of what holds it.
template <class Inter, class Record, class... Parents> struct Operations {
    template <class... Own>
    using Operation = int (Inter::*)(
        const std::string&, const std::string&, const Parents&..., Own..., int& module, int& code);

    int Right; // that a change needs
    Operation<XmlList<Record>&> GetAll;
    Operation<const XmlList<Record>&> PutAll;
    Operation<const Record&, std::string&> Post;
    Operation<> DeleteAll;
    Operation<const std::string&, Record&> Get;
    Operation<const std::string&, const Record&> Put;
    Operation<const std::string&> Delete;
};

constexpr Operations<GroupsInter, XmlGroup> Groups{Permission::GroupManagement, &GroupsInter::GetGroups,
    &GroupsInter::PutGroups, &GroupsInter::PostGroup, &GroupsInter::DeleteGroups, &GroupsInter::GetGroup,
    &GroupsInter::PutGroup, &GroupsInter::DeleteGroup};
constexpr Operations<GroupsInter, XmlCamera, std::string> Cameras{Permission::GroupManagement, &GroupsInter::GetCameras,
    &GroupsInter::PutCameras, &GroupsInter::PostCamera, &GroupsInter::DeleteCameras, &GroupsInter::GetCamera,
    &GroupsInter::PutCamera, &GroupsInter::DeleteCamera};
constexpr Operations<SecurityInter, XmlUser> Users{Permission::UserManagement, &SecurityInter::GetUsers,
    &SecurityInter::PutUsers, &SecurityInter::PostUser, &SecurityInter::DeleteUsers, &SecurityInter::GetUser,
    &SecurityInter::PutUser, &SecurityInter::DeleteUser};
constexpr Operations<StorageInter, XmlStorage> Storages{Permission::StorageServerManagement, &StorageInter::GetStorages,
    &StorageInter::PutStorages, &StorageInter::PostStorage, &StorageInter::DeleteStorages, &StorageInter::GetStorage,
    &StorageInter::PutStorage, &StorageInter::DeleteStorage};
constexpr Operations<StreamMediaInter, XmlStreamMedia> StreamMedias{Permission::StreamMediaServerManagement,
    &StreamMediaInter::GetStreamMedias, &StreamMediaInter::PutStreamMedias, &StreamMediaInter::PostStreamMedia,
    &StreamMediaInter::DeleteStreamMedias, &StreamMediaInter::GetStreamMedia, &StreamMediaInter::PutStreamMedia,
    &StreamMediaInter::DeleteStreamMedia};

bool HaveSameStream(const XmlCamera& a, const XmlCamera& b)
{
    return a.StreamType == b.StreamType && a.ProtocolType == b.ProtocolType && a.SMSID == b.SMSID;
}

// A change begins with the present record, so they come one at a time.
std::mutex s_changeMutex;

class CExchange {
public:
    explicit CExchange(const PeerRequest& request)
        : m_request(request)
    {
        ReadCredentials();
        m_access.emplace(SignIn());
    }

    std::string Run()
    {
        const std::string answer = CarryOut();
        if (!IsMethod("GET") && !IsMethod("HEAD"))
            RIVET_LOG(Info, "[Peers]", "%s: %s %s", m_user.c_str(), m_request.Method.c_str(), m_request.Path.c_str());
        return answer;
    }

private:
    std::string CarryOut()
    {
        const std::vector<std::string> path = SplitPath();
        const auto id = [&](std::size_t place) { return path.size() > place ? path[place] : std::string(); };
        if (path[0] == "groups" && path.size() > 2)
            return RunInGroup(path);
        if (path.size() <= 2) {
            if (path[0] == "groups")
                return Run(Groups, id(1));
            if (path[0] == "users")
                return Run(Users, id(1));
            if (path[0] == "storages")
                return Run(Storages, id(1));
            if (path[0] == "streammedias")
                return Run(StreamMedias, id(1));
        }
        throw NoSuchPath;
    }

    std::string RunInGroup(const std::vector<std::string>& path)
    {
        const std::string& group = path[1];
        if (path.size() == 3 && path[2] == "index" && IsMethod("PUT"))
            return Put(Groups, &GroupsInter::PutGroupIndex, group);
        if (path[2] == "cameras") {
            if (path.size() <= 4)
                return Run(Cameras, path.size() == 4 ? path[3] : std::string(), group);
            if (path.size() == 5 && path[4] == "index" && IsMethod("PUT")) {
                XmlGroup holder;
                Call(Groups.Get, group, holder); // a move tells a missing group from a missing camera
                return Put(Cameras, &GroupsInter::PutCameraIndex, path[3], group);
            }
        }
        throw NoSuchPath;
    }

    // Without an id: all records of the kind.
    template <class Inter, class Record, class... Parents>
    std::string Run(
        const Operations<Inter, Record, Parents...>& operations, const std::string& id, const Parents&... parents)
    {
        if (IsMethod("GET") || IsMethod("HEAD"))
            return id.empty() ? GetAll(operations, parents...) : Get(operations, id, parents...);
        if (IsMethod("PUT"))
            return id.empty() ? PutAll(operations, parents...) : Put(operations, operations.Put, id, parents...);
        if (IsMethod("DELETE"))
            return id.empty() ? DeleteAll(operations, parents...) : Delete(operations, id, parents...);
        if (IsMethod("POST") && id.empty())
            return Post(operations, parents...);
        throw NoSuchPath;
    }

    template <class Inter, class Record, class... Parents>
    std::string GetAll(const Operations<Inter, Record, Parents...>& operations, const Parents&... parents)
    {
        XmlList<Record> all;
        Call(operations.GetAll, parents..., all);
        if constexpr (std::is_same_v<Record, XmlUser>) {
            XmlList<XmlUser> seen;
            for (const XmlUser& account : all.Get()) {
                if (m_access->MaySee(account))
                    seen.Add(account);
            }
            all = seen;
        }
        return ToXml(all);
    }

    template <class Inter, class Record, class... Parents>
    std::string Get(
        const Operations<Inter, Record, Parents...>& operations, const std::string& id, const Parents&... parents)
    {
        Record record;
        Call(operations.Get, parents..., id, record);
        if constexpr (std::is_same_v<Record, XmlUser>)
            Need(m_access->MaySee(record));
        return ToXml(record);
    }

    template <class Inter, class Record, class... Parents>
    std::string PutAll(const Operations<Inter, Record, Parents...>& operations, const Parents&... parents)
    {
        NeedRightOnAll(operations);
        XmlList<Record> all;
        Read(all);
        const std::scoped_lock lock(s_changeMutex);
        Call(operations.PutAll, parents..., all);
        return {};
    }

    template <class Inter, class Record, class... Parents>
    std::string DeleteAll(const Operations<Inter, Record, Parents...>& operations, const Parents&... parents)
    {
        NeedRightOnAll(operations);
        const std::scoped_lock lock(s_changeMutex);
        Call(operations.DeleteAll, parents...);
        return {};
    }

    template <class Inter, class Record, class... Parents>
    std::string Post(const Operations<Inter, Record, Parents...>& operations, const Parents&... parents)
    {
        Need(m_access->HasRight(operations.Right));
        Record record;
        Read(record);
        if constexpr (!std::is_same_v<Record, XmlCamera>) // which is named after its device
            NeedName(record);
        if constexpr (std::is_same_v<Record, XmlUser>)
            Need(m_access->MayChange(record) && m_access->MayGive(record.Permission));
        std::string id;
        const std::scoped_lock lock(s_changeMutex);
        Call(operations.Post, parents..., record, id);
        return "<ID>" + id + "</ID>";
    }

    template <class Inter, class Record, class... Parents>
    std::string Put(const Operations<Inter, Record, Parents...>& operations,
        typename Operations<Inter, Record, Parents...>::template Operation<const std::string&, const Record&> put,
        const std::string& id, const Parents&... parents)
    {
        Need(m_access->HasRight(operations.Right));
        const std::scoped_lock lock(s_changeMutex);
        Record present;
        try {
            Call(operations.Get, parents..., id, present);
        } catch (Refusal& refusal) {
            if (refusal.Module == 0 && refusal.Code == ErrorNo::NoSuchServer) // a change says which kind is missing
                refusal.Code = std::is_same_v<Record, XmlStorage> ? ErrorNo::NoSuchStorageServer
                                                                  : ErrorNo::NoSuchStreamMediaServer;
            throw;
        }
        Record wanted = present;
        if constexpr (std::is_same_v<Record, XmlUser>)
            Need(m_access->MayChange(present));
        Read(wanted);
        NeedName(wanted);
        if constexpr (std::is_same_v<Record, XmlUser>)
            Need(m_access->MayChange(wanted) && m_access->MayGive(wanted.Permission, present.Permission));
        if constexpr (std::is_same_v<Record, XmlCamera>)
            Need(HaveSameStream(wanted, present) || m_access->HasRightOn(id, Permission::CameraConfiguration));
        Call(put, parents..., id, wanted);
        return {};
    }

    template <class Inter, class Record, class... Parents>
    std::string Delete(
        const Operations<Inter, Record, Parents...>& operations, const std::string& id, const Parents&... parents)
    {
        Need(m_access->HasRight(operations.Right));
        const std::scoped_lock lock(s_changeMutex);
        if constexpr (std::is_same_v<Record, XmlUser>) {
            XmlUser account;
            Call(operations.Get, id, account);
            Need(m_access->MayChange(account));
        }
        Call(operations.Delete, parents..., id);
        return {};
    }

    bool IsMethod(const char* method) const { return m_request.Method == method; }

    static void Need(bool allowed)
    {
        if (!allowed)
            throw NoRight;
    }

    template <class Inter, class Record, class... Parents>
    void NeedRightOnAll(const Operations<Inter, Record, Parents...>& operations) const
    {
        Need(m_access->HasRight(operations.Right));
        if constexpr (std::is_same_v<Record, XmlUser>) // one's own account is among them
            Need(m_access->IsSuperUser());
    }

    template <class Record> static void NeedName(const Record& record)
    {
        if (record.Name.empty())
            throw BadRecord;
        if constexpr (std::is_same_v<Record, XmlUser>) { // without a password everybody could sign in
            if (record.Password.empty())
                throw BadRecord;
        }
    }

    template <class Record> void Read(Record& record) const
    {
        if (!FromXml(m_request.Body, record))
            throw BadRecord;
    }

    template <class Inter, class... Parameters, class... Arguments>
    void Call(int (Inter::*operation)(Parameters...), Arguments&&... arguments) const
    {
        int module = 0;
        int code = 0;
        if ((Get<Inter>().*operation)(m_user, m_password, std::forward<Arguments>(arguments)..., module, code) == 0)
            return;
        if (module == -300 && code == -301)
            throw NotSupported;
        throw Refusal{409, module, code};
    }

    template <class Inter> Inter& Get() const
    {
        Inter* inter = m_registration.Get<Inter>();
        if (!inter)
            throw NothingRegistered;
        return *inter;
    }

    void ReadCredentials()
    {
        const auto header = QByteArray::fromStdString(m_request.Authorization);
        if (header.left(6).toLower() != "basic ")
            throw NotSignedIn;
        const QByteArray pair =
            *QByteArray::fromBase64Encoding(header.mid(6).trimmed(), QByteArray::AbortOnBase64DecodingErrors);
        const qsizetype colon = pair.indexOf(':');
        if (colon == -1)
            throw NotSignedIn;
        m_user = pair.left(colon).toStdString();
        m_password = pair.mid(colon + 1).toStdString();
    }

    XmlUser SignIn() const
    {
        SecurityInter& security = Get<SecurityInter>();
        security::XmlAuthentication result;
        XmlUser self;
        int module = 0;
        int code = 0;
        if (security.Authenticate(m_user, m_password, result, module, code) != 0
            || security.GetUser(m_user, m_password, PsiaID(std::uint32_t(result.UserID)).ToString(), self, module, code)
                != 0)
            throw NotSignedIn;
        return self;
    }

    // At least one name, none of them empty.
    std::vector<std::string> SplitPath() const
    {
        std::vector<std::string> names;
        for (const QByteArray& name : QByteArray::fromStdString(m_request.Path).mid(1).split('/')) {
            if (name.isEmpty())
                throw NoSuchPath;
            names.push_back(name.toStdString());
        }
        return names;
    }

    const PeerRequest& m_request;
    const CRegistration m_registration;
    std::string m_user;
    std::string m_password;
    std::optional<CAccess> m_access;
};

} // namespace

PeerAnswer Answer(const PeerRequest& request)
{
    try {
        return {200, CExchange(request).Run()};
    } catch (const Refusal& refusal) {
        if (refusal.Status != 409)
            return {refusal.Status, {}};
        return {409,
            "<Error><Module>" + std::to_string(refusal.Module) + "</Module><Code>" + std::to_string(refusal.Code)
                + "</Code></Error>"};
    }
}

} // namespace linvara
