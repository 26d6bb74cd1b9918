#pragma once

#include "fixtures/Databases.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "logical/InitLogical/InitLogical.h"
#include "logical/ServerSync/NetworkDataHub.h"
#include "logical/System/SystemManager.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/SystemDBConn.h"

#include <QTest>

#include <httplib.h>

#include <future>

// A client whose logical layer stands, with real stores. Signed in is nobody.
//   users:  1 root, super user; 2 Ada, administrator with most rights; 3 Bea, administrator without any; 4 Otto,
//   operator groups: 1 Gate, 2 Yard
class SyncClient {
public:
    SyncClient()
    {
        Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        Rivet::CSingleton<Rivet::CMessageLoopForNetSDK>::Instance()->Start();
        fixtures::CopyDatabases({"System", "Local", "Entity"}); // once for each program
        Empty<sentrel::CSystemDBConn>({"User", "UserPermission"});
        Empty<sentrel::CEntityDBConn>({"Camera", "Grouping", "StorageServer", "SMS", "sqlite_sequence"});
        Registry().SetNetworkDataHub(&hub);
        if (!sentrel::InitLogical())
            qFatal("The logical layer does not start.");
        AddUser("root", sentrel::UserRole::SuperUser, {});
        AddUser("Ada", sentrel::UserRole::Administrator,
            {{301, -1, -1, ""}, {302, -1, -1, ""}, {303, -1, -1, ""}, {406, -1, -1, ""}, {1, 7, -1, ""},
                {100, 5, 0, "Fennick"}});
        AddUser("Bea", sentrel::UserRole::Administrator, {});
        AddUser("Otto", sentrel::UserRole::Operator, {{9, 7, -1, ""}});
        for (const char* group : {"Gate", "Yard"})
            Groups().AddGroup(group);
    }

    ~SyncClient()
    {
        sentrel::UninitLogical();
        Registry().SetNetworkDataHub(nullptr);
    }

    static sentrel::CDeviceManagerRegistry& Registry()
    {
        return *Rivet::CSingleton<sentrel::CDeviceManagerRegistry>::Instance();
    }
    static sentrel::CGroupManager& Groups() { return *Rivet::CSingleton<sentrel::CGroupManager>::Instance(); }
    static sentrel::CUserConfig& Users()
    {
        return *Rivet::CSingleton<sentrel::CSystemManager>::Instance()->GetUserConfig();
    }

    sentrel::CNetworkDataHub hub;

private:
    template <class Database> static void Empty(const std::vector<std::string>& tables)
    {
        Database& database = *Rivet::CSingleton<Database>::Instance();
        database.Execute("PRAGMA synchronous = OFF"); // a test has no power cuts
        for (const std::string& table : tables)
            database.Execute("DELETE FROM " + table);
    }

    static void AddUser(const std::string& name, int role, const std::vector<sentrel::UserPermissionStruct>& rights)
    {
        sentrel::CUser* user = Users().AddUser(name, "secret of " + name, role);
        if (!user || !user->SetPermissions(rights))
            qFatal("No user.");
    }
};

struct HttpAnswer {
    int status = 0; // 0: none came
    QByteArray body;
    httplib::Headers headers;
};

// On the calling thread; a change would wait for it.
inline HttpAnswer SendNow(int port, const std::string& user, const std::string& method, const std::string& path,
    const std::string& body = {}, httplib::Headers headers = {})
{
    httplib::Client client("127.0.0.1", port);
    client.set_read_timeout(60);
    client.set_url_encode(false);
    httplib::Request request;
    request.method = method;
    request.path = path;
    request.headers = std::move(headers);
    request.body = body;
    if (!user.empty())
        request.headers.insert(httplib::make_basic_authentication_header(user, "secret of " + user));
    const httplib::Result result = client.send(request);
    return result ? HttpAnswer{result->status, QByteArray::fromStdString(result->body), result->headers} : HttpAnswer();
}

// While this thread, the GUI's, goes on with its work.
template <class... Arguments> HttpAnswer Send(const Arguments&... arguments)
{
    auto answer = std::async(std::launch::async, [&] { return SendNow(arguments...); });
    while (answer.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready)
        QCoreApplication::processEvents();
    return answer.get();
}
