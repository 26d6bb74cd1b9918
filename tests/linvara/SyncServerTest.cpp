#include "devices/DeviceManager.h"
#include "fixtures/SimulatedSite.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/ServerSync/SecurityPSIAComm.h"
#include "platform/linvara/LinvaraSvr.h"
#include "SyncClient.h"

#include <QTcpSocket>
#include <QTimer>

using namespace sentrel;
using linvara::LinvaraSvr;

static const DeviceKind EncodingKind = {"Fennick", IAbstractDeviceManager::EncodingDevices, Device::EncodingDevice,
    "EncodeDevice", Permission::DeviceManagement, 0, 1, 2, 0, "Encoding Device", "Device.png"};

static QByteArray ErrorText(int module, int code)
{
    return QString("<Error><Module>%1</Module><Code>%2</Code></Error>").arg(module).arg(code).toUtf8();
}

class SyncServerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<SyncClient> m_client;
    int m_port = 0;

    HttpAnswer Ask(const std::string& user, const std::string& method, const std::string& path,
        const std::string& body = {}, const httplib::Headers& headers = {})
    {
        return Send(m_port, user, method, path, body, headers);
    }

private slots:
    void initTestCase()
    {
        QVERIFY(fixtures::CopyDatabases({"EncodeDevice"}));
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12">
            <device name="Gate" address="10.0.0.1"><camera name="In"/><camera name="Out"/></device></site>)"));
        TALV_Cleanup();
    }

    void init()
    {
        m_client = std::make_unique<SyncClient>();
        m_port = LinvaraSvr::Start();
        QVERIFY(m_port > 0);
        QCOMPARE(LinvaraSvr::Start(), m_port);
    }

    void cleanup()
    {
        m_client->hub.Close();
        LinvaraSvr::Stop();
        m_client.reset();
    }

    void EverybodyDoesWhatHeMay_data()
    {
        QTest::addColumn<QString>("request"); // user, method, path
        QTest::addColumn<QString>("body");
        QTest::addColumn<int>("status");
        const auto row = [](const char* request, const char* body, int status) {
            QTest::addRow("%s %.60s", request, body) << QString(request) << QString(body) << status;
        };
        row("- GET /groups", "", 401);
        row("- GET /nowhere", "", 401);
        row("Nobody GET /groups", "", 401);
        row("- POST /users", "<User><Name>Eve</Name><Password>x</Password><Role>0</Role></User>", 401);
        row("Otto GET /nowhere", "", 404);
        row("Otto GET /", "", 404);
        row("Otto GET /groups//cameras", "", 404);
        row("Otto GET /groups", "", 200);
        row("Otto GET /groups/1", "", 200);
        row("Otto GET /groups/1/cameras", "", 200);
        row("Otto GET /storages", "", 200);
        row("Otto GET /streammedias", "", 200);

        for (const char* user : {"Otto", "Bea"}) {
            const auto refused = [&](const char* request, const char* body) {
                row(qPrintable(QString("%1 %2").arg(user, request)), body, 403);
            };
            refused("POST /groups", "<Group><Name>Mine</Name></Group>");
            refused("PUT /groups/1", "<Group><Name>Mine</Name></Group>");
            refused("PUT /groups/1/index", "<Group><Index>1</Index></Group>");
            refused("DELETE /groups/1", "");
            refused("DELETE /groups/1/cameras", "");
            refused("POST /users", "<User><Name>Eve</Name><Password>x</Password></User>");
            refused("POST /storages", "<Storage><Name>Mine</Name></Storage>");
            refused(
                "POST /streammedias", "<StreamMedia><Name>M</Name><Address>a</Address><Port>1</Port></StreamMedia>");
        }
        row("Ada POST /groups", "<Group><Name>Dock</Name></Group>", 200);
        row("Ada PUT /groups/1", "<Group><Name>Dock</Name></Group>", 200);
        row("Ada DELETE /groups/1", "", 200);
        row("Ada POST /streammedias", "<StreamMedia><Name>M</Name><Address>a</Address><Port>1</Port></StreamMedia>",
            200);

        row("Otto GET /users/4", "", 200);
        row("Otto GET /users/2", "", 403);
        row("Ada GET /users/2", "", 200);
        row("Ada GET /users/4", "", 200);
        row("Ada GET /users/3", "", 403);
        row("root GET /users/3", "", 200);

        // Nobody raises himself, nor anybody to his own rank.
        row("Otto PUT /users/4", "<User><Role>0</Role></User>", 403);
        row("Ada PUT /users/2", "<User><Role>0</Role></User>", 403);
        row("Ada PUT /users/2", "<User><Permission><CloseSoftware>1</CloseSoftware></Permission></User>", 403);
        row("Ada PUT /users/3", "<User><Password>mine</Password></User>", 403);
        row("Ada PUT /users/1", "<User><Password>mine</Password></User>", 403);
        row("Ada PUT /users/4", "<User><Password>new</Password></User>", 200);
        row("Ada PUT /users/4", "<User><Role>1</Role></User>", 403);
        row("Ada POST /users", "<User><Name>Eve</Name><Password>x</Password><Role>1</Role></User>", 403);
        row("Ada POST /users", "<User><Name>Eve</Name><Password>x</Password><Role>2</Role></User>", 200);
        row("Ada DELETE /users/1", "", 403);
        row("Ada DELETE /users/3", "", 403);
        row("Ada DELETE /users/4", "", 200);
        row("root DELETE /users/1", "", 403);
        row("root PUT /users/1", "<User><Password>new</Password></User>", 403);
        row("root POST /users", "<User><Name>Eve</Name><Password>x</Password><Role>0</Role></User>", 403);
        row("root POST /users", "<User><Name>Eve</Name><Password>x</Password><Role>1</Role></User>", 200);
        row("root DELETE /users/2", "", 200);

        // Ada gives what she holds; what Otto has already may stay.
        const auto rights = [&](const char* permission, int status) {
            row("Ada PUT /users/4", qPrintable(QString("<User><Permission>%1</Permission></User>").arg(permission)),
                status);
        };
        rights("<GroupManagement>1</GroupManagement>", 200);
        rights("<CloseSoftware>1</CloseSoftware>", 403);
        rights("<Preview><CameraID>7</CameraID></Preview>", 200);
        rights("<Preview><CameraID>8</CameraID></Preview>", 403);
        rights("<RemoteRecord><CameraID>7</CameraID></RemoteRecord>", 200);
        rights("<RemoteRecord><CameraID>7</CameraID><CameraID>8</CameraID></RemoteRecord>", 403);
        rights("<DeviceParamCfg><Device><Category>0</Category><ID>5:Fennick</ID></Device></DeviceParamCfg>", 200);
        rights("<DeviceParamCfg><Device><Category>1</Category><ID>5:Fennick</ID></Device></DeviceParamCfg>", 403);
        rights("<Broadcast><Device><Category>0</Category><ID>5:Fennick</ID></Device></Broadcast>", 403);

        row("root PUT /groups", "<Groups/>", 501);
        row("root DELETE /users", "", 501);
        row("Ada DELETE /users", "", 403);
        row("root POST /groups/1", "<Group/>", 404);
        row("root GET /groups/1/index", "", 404);
    }

    void EverybodyDoesWhatHeMay()
    {
        QFETCH(QString, request);
        QFETCH(QString, body);
        QFETCH(int, status);
        const QStringList words = request.split(' ');
        const std::string user = words[0] == "-" ? "" : words[0].toStdString();
        const HttpAnswer answer = Ask(user, words[1].toStdString(), words[2].toStdString(), body.toStdString());
        QCOMPARE(answer.status, status);
        QVERIFY(!answer.body.contains("secret of"));
        if (status != 200) {
            QCOMPARE(SyncClient::Groups().GetGroups().size(), 2);
            QCOMPARE(SyncClient::Users().GetUsers().size(), 4);
            QCOMPARE(SyncClient::Users().GetUserByID(4)->GetRole(), int(UserRole::Operator));
            QCOMPARE(SyncClient::Users().GetUserByID(4)->GetPermissions().size(), 1);
        }
    }

    // One camera comes and another one goes between the peer's look at the account and its change.
    void AChangeLeavesOtherRightsAsTheyAre()
    {
        CSecurityPSIAComm accounts;
        linvara::security::XmlUser ada;
        int module = 0;
        int code = 0;
        QCOMPARE(accounts.GetUser({}, {}, "2", ada, module, code), 0);
        QVERIFY(SyncClient::Users().GrantCamerasToAdministrators({8}));
        QVERIFY(SyncClient::Users().RevokeCamerasFromUsers({7}));
        ada.Permission.Cameras[1].Add("9");
        QCOMPARE(accounts.PutUser({}, {}, "2", ada, module, code), 0);

        std::set<int> cameras;
        for (const UserPermissionStruct& right : SyncClient::Users().GetUserByID(2)->GetPermissions()) {
            if (right.PermissionType < Permission::DeviceParameterConfiguration)
                cameras.insert(right.IParam);
        }
        QCOMPARE(cameras, (std::set<int>{8, 9}));
    }

    void AccountsAreSeenByRank()
    {
        const auto names = [this](const std::string& user) {
            QStringList seen;
            const QString text = Ask(user, "GET", "/users").body;
            for (const char* name : {"root", "Ada", "Bea", "Otto"}) {
                if (text.contains(QString("<Name>%1</Name>").arg(name)))
                    seen << name;
            }
            return seen.join(' ');
        };
        QCOMPARE(names("root"), "root Ada Bea Otto");
        QCOMPARE(names("Ada"), "Ada Otto");
        QCOMPARE(names("Otto"), "Otto");
    }

    // Also a wrong header must not end as somebody's.
    void OnlyNameAndPasswordSignIn()
    {
        for (const char* header : {"", "Basic", "Basic Og==", "Basic cm9vdA==", "Basic !!!!", "Bearer cm9vdDo=",
                 "Basic cm9vdDo=" /* root, no password */, "Basic cm9vdDpzZWNyZXQgb2YgQWRh" /* Ada's password */})
            QCOMPARE(Ask("", "GET", "/groups", "", {{"Authorization", header}}).status, 401);
    }

    void PasswordsStayInside()
    {
        QCOMPARE(Ask("Ada", "POST", "/storages",
                     "<Storage><Name>Archive</Name><LoginAddress>10.0.0.8</LoginAddress><LoginPort>8000</LoginPort>"
                     "<UserName>admin</UserName><UserPwd>harbour12</UserPwd></Storage>")
                     .body,
            "<ID>1</ID>");
        const HttpAnswer storage = Ask("root", "GET", "/storages/1");
        QVERIFY(storage.body.contains("<UserName>admin</UserName>"));
        QVERIFY(!storage.body.contains("harbour12"));

        // What a peer read and sends back lacks the password: it stays.
        QCOMPARE(Ask("root", "PUT", "/storages/1", storage.body.toStdString()).status, 200);
        QCOMPARE(Ask("root", "PUT", "/storages/1", "<Storage><Name>Attic</Name></Storage>").status, 200);
        const auto server = Rivet::CSingleton<CStorageServerManager>::Instance()->FindStorageServer(1);
        QCOMPARE(server->GetName(), std::string("Attic"));
        QCOMPARE(server->GetLoginParam(), (LoginParamStruct{0, "10.0.0.8", 8000, "admin", "harbour12", ""}));

        // The password also stays when a peer gives the server another address.
        const std::string moved = "<Storage><LoginAddress>10.0.0.9</LoginAddress></Storage>";
        QCOMPARE(Ask("Ada", "PUT", "/storages/1", moved).status, 200);
        QCOMPARE(server->GetLoginParam(), (LoginParamStruct{0, "10.0.0.9", 8000, "admin", "harbour12", ""}));

        QCOMPARE(Ask("root", "PUT", "/users/4", Ask("root", "GET", "/users/4").body.toStdString()).status, 200);
        QCOMPARE(SyncClient::Users().GetUserByID(4)->GetPassword(), std::string("secret of Otto"));
        QCOMPARE(
            SyncClient::Users().GetUserByID(4)->GetPermissions(), (std::vector<UserPermissionStruct>{{9, 7, -1, ""}}));
    }

    void GroupsAndCamerasAreChanged()
    {
        CDeviceManager devices(EncodingKind);
        devices.Load();
        SyncClient::Registry().Register(&devices);
        const auto unregister = qScopeGuard([&] { SyncClient::Registry().Unregister(&devices); });
        IAbstractDevice* device = devices.AddDevice("Gate", {0, "10.0.0.1", 8000, "admin", "harbour12", ""});
        QVERIFY(device);
        device->Login(true);
        QVERIFY(device->WaitForLogin() != -1);
        QTRY_VERIFY(SyncClient::Registry().FindChannel(2, "Fennick"));

        // A name is text, whatever it looks like.
        QCOMPARE(Ask("root", "POST", "/groups",
                     "<Group><Name>&lt;script&gt;\"Tor\" &amp; Hof \xc3\x84</Name><Index>0</Index></Group>")
                     .body,
            "<ID>3</ID>");
        QCOMPARE(SyncClient::Groups().GetGroups().front()->GetName(), std::string("<script>\"Tor\" & Hof \xc3\x84"));
        QCOMPARE(Ask("root", "PUT", "/groups/3/index", "<Group><Index>2</Index></Group>").status, 200);
        QCOMPARE(SyncClient::Groups().GetGroups().back()->GetID(), ID(3));

        // A camera of an earlier database had the id that is given next.
        CUser* otto = SyncClient::Users().GetUserByID(4);
        QVERIFY(otto->SetPermissions({{Permission::Preview, 1, -1, ""}, {Permission::Preview, 7, -1, ""}}));
        for (const char* channel : {"1", "2"}) {
            const std::string body = std::string("<Camera><ChannelID>") + channel + ":Fennick</ChannelID></Camera>";
            QCOMPARE(Ask("root", "POST", "/groups/3/cameras", body).body, QByteArray("<ID>") + channel + "</ID>");
        }
        QCOMPARE(otto->GetPermissions(), (std::vector<UserPermissionStruct>{{Permission::Preview, 7, -1, ""}}));
        // As in the client's own dialog, the stream needs a right on the camera.
        const std::string stream = "<Camera><StreamType>1</StreamType></Camera>";
        QCOMPARE(Ask("Ada", "PUT", "/groups/3/cameras/1", stream).status, 403);
        QCOMPARE(Ask("Ada", "PUT", "/groups/3/cameras/1", "<Camera><Name>Gate_In</Name></Camera>").status, 200);
        QVERIFY(SyncClient::Users().GrantCamerasToAdministrators({1}));
        QCOMPARE(Ask("Ada", "PUT", "/groups/3/cameras/1", stream).status, 200);
        QCOMPARE(Ask("root", "PUT", "/groups/3/cameras/1/index", "<Camera><Index>1</Index></Camera>").status, 200);
        QCOMPARE(Ask("root", "GET", "/groups/3").body,
            "<Group><ID>3</ID><Name>&lt;script&gt;&quot;Tor&quot; &amp; Hof \xc3\x84</Name><Index>2</Index><Cameras>"
            "<Camera><ID>2</ID><DeviceCategory>0</DeviceCategory><DeviceID>1:Fennick</DeviceID><Name>Gate_Out</Name>"
            "<ChannelID>2:Fennick</ChannelID><StreamType>0</StreamType><ProtocolType>0</ProtocolType>"
            "<SMSID>4294967295</SMSID><Index>0</Index></Camera>"
            "<Camera><ID>1</ID><DeviceCategory>0</DeviceCategory><DeviceID>1:Fennick</DeviceID><Name>Gate_In</Name>"
            "<ChannelID>1:Fennick</ChannelID><StreamType>1</StreamType><ProtocolType>0</ProtocolType>"
            "<SMSID>4294967295</SMSID><Index>1</Index></Camera></Cameras></Group>");

        // A stream-media server that goes leaves no camera behind that would look for it.
        const std::string server =
            "<StreamMedia><Name>Relay</Name><Address>10.0.0.7</Address><Port>554</Port></StreamMedia>";
        QCOMPARE(Ask("root", "POST", "/streammedias", server).body, "<ID>1</ID>");
        QCOMPARE(Ask("root", "PUT", "/streammedias/1", "<StreamMedia><Port>555</Port></StreamMedia>").status, 200);
        QCOMPARE(Ask("root", "GET", "/streammedias/1").body,
            "<StreamMedia><ID>1</ID><Name>Relay</Name><Address>10.0.0.7</Address><Port>555</Port></StreamMedia>");
        QCOMPARE(Ask("root", "PUT", "/groups/3/cameras/1", "<Camera><SMSID>1</SMSID></Camera>").status, 200);
        QCOMPARE(SyncClient::Groups().FindCamera(1)->GetSMSID(), ID(1));
        QCOMPARE(Ask("root", "DELETE", "/streammedias/1").status, 200);
        QCOMPARE(SyncClient::Groups().FindCamera(1)->GetSMSID(), ID());

        SyncClient::Registry().Unregister(&devices);
        const QByteArray detached = Ask("root", "GET", "/groups/3/cameras/1").body;
        QVERIFY(detached.contains("<DeviceCategory>-1</DeviceCategory><DeviceID>4294967295:Fennick</DeviceID>"));
        QCOMPARE(Ask("root", "DELETE", "/groups/3/cameras/1").status, 200);
        QCOMPARE(SyncClient::Groups().FindGroup(3)->GetCameraCount(), 1);
        QCOMPARE(Ask("root", "DELETE", "/groups/3/cameras").status, 200);
        QCOMPARE(SyncClient::Groups().FindGroup(3)->GetCameraCount(), 0);
    }

    void AChangeIsWholeOrNotThere_data()
    {
        QTest::addColumn<QString>("request"); // method, path
        QTest::addColumn<QString>("body");
        QTest::addColumn<QString>("refused"); // by the database; a kill at that statement leaves the same
        const auto camera = [](const char* rest) { return QString("<Camera><Name>New</Name>%1</Camera>").arg(rest); };
        const QString user = "<User><Name>Eve</Name><Password>x</Password>"
                             "<Permission><SendEmail>1</SendEmail></Permission></User>";
        const QString put = "PUT /groups/1/cameras/1";
        QTest::newRow("no stream type") << put << camera("<StreamType>99</StreamType>") << "";
        QTest::newRow("no server") << put << camera("<SMSID>9</SMSID>") << "";
        QTest::newRow("camera") << put << camera("<ProtocolType>1</ProtocolType>")
                                << "UPDATE OF ProtocolType ON Camera";
        QTest::newRow("server") << "DELETE /streammedias/1"
                                << ""
                                << "UPDATE ON Camera";
        QTest::newRow("account") << "PUT /users/4" << user << "INSERT ON UserPermission";
        QTest::newRow("new account") << "POST /users" << user << "INSERT ON UserPermission";
    }

    void AChangeIsWholeOrNotThere()
    {
        QFETCH(QString, request);
        QFETCH(QString, body);
        QFETCH(QString, refused);
        CBaseDBConn& entities = *Rivet::CSingleton<CEntityDBConn>::Instance();
        CBaseDBConn& system = *Rivet::CSingleton<CSystemDBConn>::Instance();
        const auto restart = [] { return UninitLogical(), InitLogical(); };
        const auto readAll = [this] {
            return Ask("root", "GET", "/groups").body + Ask("root", "GET", "/users").body
                + Ask("root", "GET", "/streammedias").body;
        };
        QVERIFY(entities.Execute("INSERT INTO SMS VALUES (1, 'Relay', '10.0.0.7', 554, 0)"));
        QVERIFY(entities.Execute("INSERT INTO Camera VALUES (1, 'Old', 1, 0, 'Fennick', 1, 0, 0, 1, 0)"));
        QVERIFY(restart());
        const QByteArray before = readAll();

        CBaseDBConn& database = refused.contains("Camera") ? entities : system;
        const std::string refusal = " BEGIN SELECT RAISE(ABORT, 'refused by the test'); END";
        QVERIFY(
            refused.isEmpty() || database.Execute("CREATE TRIGGER Refusal BEFORE " + refused.toStdString() + refusal));
        QVERIFY(system.Execute("CREATE TRIGGER NoUndoing BEFORE DELETE ON User" + refusal));
        const HttpAnswer answer = Ask("root", request.section(' ', 0, 0).toStdString(),
            request.section(' ', 1).toStdString(), body.toStdString());
        QVERIFY(database.Execute("DROP TRIGGER IF EXISTS Refusal") && system.Execute("DROP TRIGGER NoUndoing"));
        QCOMPARE(answer.status, 409);
        QCOMPARE(readAll(), before);
        QVERIFY(restart());
        QCOMPARE(readAll(), before);
    }

    // As while another program holds the database. The client would write its defaults and empty lists over them.
    void UnreadDataIsNotTakenForNone()
    {
        UninitLogical();
        CBaseDBConn& system = *Rivet::CSingleton<CSystemDBConn>::Instance();
        CBaseDBConn& entities = *Rivet::CSingleton<CEntityDBConn>::Instance();
        for (const auto& [database, table] : {std::pair(&system, "User"), {&system, "Email"}, {&entities, "Camera"}}) {
            QVERIFY(database->Execute(std::string("ALTER TABLE ") + table + " RENAME TO Unreadable"));
            QVERIFY(!InitLogical());
            QCOMPARE(Rivet::Error::GetLastError().Code, int(ErrorNo::DatabaseRefused));
            QVERIFY(database->Execute(std::string("ALTER TABLE Unreadable RENAME TO ") + table));
        }
        QVERIFY(InitLogical());
        QCOMPARE(SyncClient::Users().GetUsers().size(), 4U);
    }

    void FailuresSayWhatIsWrong_data()
    {
        QTest::addColumn<QString>("request"); // method, path
        QTest::addColumn<QString>("body");
        QTest::addColumn<int>("module");
        QTest::addColumn<int>("code");
        const auto row = [](const char* request, const char* body, int module, int code) {
            QTest::addRow("%s %.60s", request, body) << QString(request) << QString(body) << module << code;
        };
        row("GET /groups/99", "", 0, 211);
        row("GET /groups/-1", "", -500, -501);
        row("GET /groups/1:Fennick", "", -500, -501);
        row("GET /groups/4294967295", "", -500, -501);
        row("GET /groups/99999999999", "", -500, -501);
        row("GET /groups/1'%20OR%201=1", "", -500, -501);
        row("GET /groups/1/cameras/1", "", 0, 207);
        row("PUT /groups/99/index", "<Group/>", 0, 211);
        row("DELETE /groups/99", "", 0, 211);
        row("DELETE /groups/1/cameras/1", "", 0, 207);
        row("POST /groups", "<Group><Name>Gate</Name></Group>", 0, 210);
        row("POST /groups", "<Group/>", 0, 3);
        row("POST /groups/1/cameras", "<Camera><ChannelID>1:Fennick</ChannelID></Camera>", 0, 115);
        row("GET /users/99", "", 0, 525);
        row("DELETE /users/x", "", 0, 525);
        row("PUT /users/4", "<User><Name>Ada</Name></User>", 0, 528);
        row("PUT /users/4", "<User><Role>3</Role></User>", 0, 523);
        row("PUT /users/4", "<User><Password/></User>", 0, 3);
        row("POST /users", "<User><Name>Ada</Name><Password>x</Password></User>", 0, 528);
        row("POST /users", "<User><Name>Eve</Name></User>", 0, 3);
        row("GET /storages/1", "", 0, 103);
        row("DELETE /storages/1", "", 0, 105);
        row("PUT /storages/1", "<Storage><Name>M</Name></Storage>", 0, 105);
        row("PUT /streammedias/1", "<StreamMedia><Name>M</Name></StreamMedia>", 0, 104);
        row("PUT /groups/99/cameras/1/index", "<Camera/>", 0, 211);
        row("PUT /groups/1/cameras/1/index", "<Camera/>", 0, 207);
        row("GET /streammedias/1", "", 0, 103);
        row("POST /streammedias", "<StreamMedia><Name>M</Name><Address>a</Address><Port>0</Port></StreamMedia>", 0, 3);
        // 70000 would be stored as 4464.
        row("POST /streammedias", "<StreamMedia><Name>M</Name><Address>a</Address><Port>70000</Port></StreamMedia>", 0,
            3);

        // What the client's own dialogs would not take.
        const auto named = [](const char* record, int length, const char* rest = "") {
            return QString("<%1><Name>%2</Name>%3</%1>").arg(record, QString(length, 'x'), rest).toUtf8();
        };
        row("POST /groups", named("Group", 65), 0, 3);
        row("POST /users", named("User", 17, "<Password>x</Password>"), 0, 3);
        row("POST /users", "<User><Name>Eve</Name><Password>Kühe12</Password></User>", 0, 3);
        row("PUT /users/4", "<User><Password>Kühe12</Password></User>", 0, 3);
        row("POST /storages", named("Storage", 33), 0, 3);
        row("POST /groups", "<Group><Name>Two&#10;lines</Name></Group>", 0, 3);
        row("POST /groups", "<!DOCTYPE g [<!ENTITY n \"Dock\">]><Group><Name>&n;</Name></Group>", 0, 3);

        row("POST /groups", "", 0, 3);
        row("POST /groups", "Name=Dock", 0, 3);
        row("POST /groups", "<Group><Name>Dock</Name>", 0, 3);
        row("POST /groups", "<Group><Name>Dock</Name></Group><Group/>", 0, 3);
        row("POST /groups", "<User><Name>Dock</Name></User>", 0, 3);
        row("POST /groups", "<Group><Name>Dock</Name><Index>first</Index></Group>", 0, 3);
        row("POST /groups", "<Group><Name><b>Dock</b></Name></Group>", 0, 3);
        row("POST /groups", "<!DOCTYPE g [<!ENTITY f SYSTEM \"file:///etc/passwd\">]><Group><Name>&f;</Name></Group>",
            0, 3);
    }

    void FailuresSayWhatIsWrong()
    {
        QFETCH(QString, request);
        QFETCH(QString, body);
        QFETCH(int, module);
        QFETCH(int, code);
        const std::string path = request.section(' ', 1).toStdString();
        const HttpAnswer answer = Ask("root", request.section(' ', 0, 0).toStdString(), path, body.toStdString());
        QCOMPARE(answer.status, 409);
        QCOMPARE(answer.body, ErrorText(module, code));
        QCOMPARE(SyncClient::Groups().GetGroups().size(), 2);
        QCOMPARE(SyncClient::Users().GetUsers().size(), 4);
    }

    // However it is sent, a large body is refused, and the next peer is served.
    void HugeBodiesAreRefused()
    {
        const std::string name(2 * 1024 * 1024, 'x');
        const std::string huge = "<Group><Name>" + name + "</Name></Group>";
        QCOMPARE(Ask("root", "POST", "/groups", huge).status, 413);

        const std::string packed = qCompress(QByteArray::fromStdString(huge)).mid(4).toStdString(); // without its size
        QVERIFY(packed.size() < 10000);
        QCOMPARE(Ask("root", "POST", "/groups", packed, {{"Content-Encoding", "deflate"}}).status, 413);

        std::string nested = "<Group>";
        for (int i = 0; i < 100000; ++i)
            nested += "<a>";
        QCOMPARE(Ask("root", "POST", "/groups", nested).status, 409);
        std::string entities = "<!DOCTYPE g [<!ENTITY a0 \"xxxxxxxxxx\">";
        for (char i = '1'; i <= '9'; ++i) {
            entities += std::string("<!ENTITY a") + i + " \"";
            for (int repeat = 0; repeat < 10; ++repeat)
                entities += std::string("&a") + char(i - 1) + ';';
            entities += "\">";
        }
        QCOMPARE(Ask("root", "POST", "/groups", entities + "]><Group><Name>&a9;</Name></Group>").status, 409);
        QCOMPARE(Ask("root", "GET", '/' + std::string(8000, 'a')).status, 404);
        QCOMPARE(Ask("root", "POST", "/groups", "--x\r\n\r\n\r\n--x--\r\n",
                     {{"Content-Type", "multipart/form-data; boundary=x"}})
                     .status,
            409);

        QCOMPARE(Ask("root", "GET", "/groups").status, 200);
        QCOMPARE(SyncClient::Groups().GetGroups().size(), 2);
    }

    // Before any password is looked at.
    void StrangersAreBounded_data()
    {
        QTest::addColumn<QByteArray>("request");
        QTest::addColumn<QByteArray>("status");
        const QByteArray bomb = qCompress(QByteArray(8 << 20, 'x')).mid(4);
        const QByteArray packed = " HTTP/1.1\r\nContent-Encoding: deflate\r\nContent-Length: "
            + QByteArray::number(bomb.size()) + "\r\n\r\n" + bomb;
        QTest::newRow("packed, with another method") << "PATCH /groups" + packed << QByteArray("405");
        QTest::newRow("packed, to a path of two lines") << "POST /a%0ab" + packed << QByteArray("413");
        QTest::newRow("endless head") << "GET /groups HTTP/1.1\r\n" + QByteArray("A: b\r\n").repeated(50000) + "\r\n"
                                      << QByteArray("400");
    }

    void StrangersAreBounded()
    {
        QFETCH(QByteArray, request);
        QTcpSocket peer;
        peer.connectToHost(QHostAddress::LocalHost, quint16(m_port));
        peer.write(request);
        QTRY_COMPARE_WITH_TIMEOUT(peer.state(), QTcpSocket::UnconnectedState, 30000);
        QTEST(peer.readAll().mid(9, 3), "status");
    }

    void SlowPeersHoldNobodyUp()
    {
        std::array<QTcpSocket, 40> peers;
        for (QTcpSocket& peer : peers) {
            peer.connectToHost(QHostAddress::LocalHost, quint16(m_port));
            peer.write("GET /groups HTTP/1.1\r\nA: ");
        }
        QTimer drip;
        drip.callOnTimeout([&peers] {
            for (QTcpSocket& peer : peers) {
                if (peer.state() == QTcpSocket::ConnectedState)
                    peer.write("b");
            }
        });
        drip.start(20);
        const auto isConnected = [](const QTcpSocket& peer) { return peer.state() == QTcpSocket::ConnectedState; };
        QTRY_VERIFY(std::count_if(peers.begin(), peers.end(), isConnected) > 8);
        auto served = std::async(std::launch::async, [this] {
            const int status = SendNow(m_port, "Otto", "GET", "/groups").status;
            LinvaraSvr::Stop();
            return status;
        });
        const bool isServed = QTest::qWaitFor(
            [&] { return served.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }, 9000);
        for (QTcpSocket& peer : peers)
            peer.abort();
        QVERIFY(isServed); // sooner than a slow peer's time is over
        QCOMPARE(served.get(), 200);
    }

    void ReadsDoNotWaitForABusyWindow()
    {
        // Nothing runs on this thread until events are processed.
        auto change = std::async(std::launch::async,
            [this] { return SendNow(m_port, "root", "POST", "/groups", "<Group><Name>Dock</Name></Group>"); });
        for (int i = 0; i < 20; ++i)
            QCOMPARE(SendNow(m_port, "Otto", "GET", "/groups").status, 200);
        QCOMPARE(SyncClient::Groups().GetGroups().size(), 2);
        QTRY_VERIFY(change.wait_for(std::chrono::seconds(0)) == std::future_status::ready);
        QCOMPARE(change.get().body, "<ID>3</ID>");
        QCOMPARE(SyncClient::Groups().GetGroups().back()->GetName(), std::string("Dock"));
    }

    // Each change has run or is refused, and neither side waits for the other.
    void ClosesWhileChangesRun()
    {
        std::atomic<int> begun = 0;
        std::vector<std::future<HttpAnswer>> changes;
        for (int i = 0; i < 6; ++i) {
            changes.push_back(std::async(std::launch::async, [this, i, &begun] {
                ++begun;
                return SendNow(
                    m_port, "root", "POST", "/groups", "<Group><Name>Dock " + std::to_string(i) + "</Name></Group>");
            }));
        }
        while (begun < 6)
            std::this_thread::yield();
        QCOMPARE(SendNow(m_port, "root", "GET", "/groups").status, 200);
        m_client->hub.Close();
        LinvaraSvr::Stop();
        std::size_t done = 0;
        for (auto& change : changes) {
            const HttpAnswer answer = change.get();
            if (answer.status == 200)
                ++done;
            else if (answer.status != 0)
                QCOMPARE(answer.body, ErrorText(-100, -104));
        }
        QCOMPARE(SyncClient::Groups().GetGroups().size(), 2 + done);
        QCOMPARE(SendNow(m_port, "root", "GET", "/groups").status, 0);
    }

    void WithoutTheClientNothingIsServed()
    {
        UninitLogical();
        QCOMPARE(Ask("root", "GET", "/groups").status, 503);
        QVERIFY(InitLogical());
        QCOMPARE(Ask("root", "GET", "/groups").status, 200);
    }
};

SENTREL_TEST_MAIN(SyncServerTest)
#include "SyncServerTest.moc"
