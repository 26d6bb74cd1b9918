/*
 * Checks that storage servers, stream media servers and views survive an Unload and Load of their
 * managers, which stands for a restart of the program. It also checks which additions are refused
 * and with which error. The storage servers log in to a simulated site that is opened once, so the
 * addresses, account and serial number in the tests must agree with its description.
 */
#include "api/ErrorCode.h"
#include "api/Groups.h"
#include "fixtures/Databases.h"
#include "fixtures/SimulatedSite.h"
#include "fixtures/TestMain.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Entity/ViewManager.h"
#include "platform/rivet/Error.h"

using namespace sentrel;
using fixtures::Site;
using Rivet::CSingleton;

static CStorageServerManager& Storage()
{
    return *CSingleton<CStorageServerManager>::Instance();
}

static CSMSManager& StreamMedia()
{
    return *CSingleton<CSMSManager>::Instance();
}

// Must be read right after the refused call, before another call can set a different error.
static int LastError()
{
    return Rivet::Error::GetLastError().Code;
}

static LoginParamStruct At(const std::string& address)
{
    // User and password are those of the simulated site, so a login with them can succeed.
    return {0, address, 8000, "admin", "harbour12", ""};
}

class ServersTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        QVERIFY(fixtures::CopyDatabases({"Entity"}));
        QVERIFY(fixtures::OpenSite(R"(<site user="admin" password="harbour12">
            <device name="Archive" kind="storage" type="202" address="10.0.0.1" serial="A1"/>
            <device name="Gate" address="10.0.0.2"><camera name="In"/></device>
        </site>)"));
    }

    void cleanupTestCase()
    {
        Storage().Unload();
        StreamMedia().Unload();
        TALV_Cleanup();
    }

    void StorageServerOutlivesARestart()
    {
        Storage().Load();
        const auto server = Storage().AddStorageServer("Archive", At("10.0.0.1"));
        QVERIFY(server && !server->CheckLogin());
        QCOMPARE(LastError(), int(ErrorNo::NotLoggedIn));
        QVERIFY(!Storage().AddStorageServer("Twin", At("10.0.0.1")));
        QCOMPARE(LastError(), int(ErrorNo::AddressTaken));
        // Login merely starts the attempt; the outcome comes from WaitForLogin, positive here and
        // -1 for the recorder below.
        QVERIFY(server->Login() && server->WaitForLogin() > 0);
        AbstractDeviceStruct found;
        QVERIFY(CSingleton<CDeviceManagerRegistry>::Instance()->FindDeviceStruct(found, server->GetUserID()));
        QCOMPARE(found.DeviceCategory, int(Device::StorageServer));
        const ClientLinkageParam linkage(true, false, true, true, true, 5);
        QVERIFY(server->SetEventLinkage(29, &linkage) && !server->SetEventLinkage(30, &linkage));
        QVERIFY(server->SetGuard(false));
        QVERIFY(server->Modify("Archive 2", At("10.0.0.1")));

        // Only storage servers are let in.
        const auto recorder = Storage().AddStorageServer("Gate", At("10.0.0.2"));
        // Starting the login works for the recorder too. It is turned away once the device has
        // answered and its kind is known.
        QVERIFY(recorder->Login());
        QCOMPARE(recorder->WaitForLogin(), -1);
        QCOMPARE(Rivet::Error::GetLastError(), (Rivet::Error::ErrorCode{1, TALV_ERROR_NOT_SUPPORTED}));
        QVERIFY(Storage().DeleteStorageServer(recorder->GetID()));
        // The object is still held here after its deletion, but it can neither log in nor be
        // deleted again.
        QVERIFY(!recorder->Login() && !Storage().DeleteStorageServer(recorder->GetID()));

        // With the device offline, the serial number checked below can only come from the
        // database.
        Site("offline Archive");
        Storage().Unload();
        Storage().Load();
        const auto same = Storage().FindStorageServer(server->GetID());
        QCOMPARE(same->GetName(), std::string("Archive 2"));
        QCOMPARE(same->GetSN(), std::string("A1"));
        QCOMPARE(same->GetLoginParam(), At("10.0.0.1"));
        QVERIFY(!same->IsGuard());
        ClientLinkageParam kept;
        QVERIFY(same->GetEventLinkage(&kept, 29) && kept.bAudioWarning && !kept.bEMapAlarm);
        // IDs 1 and 2 went to Archive and the deleted Gate. The next one is 3, so a freed ID is
        // not given out again, even after a restart.
        QCOMPARE(int(Storage().AddStorageServer("Next", At("10.0.0.3"))->GetID()), 3);
        // Two servers are present at this point, and counting from 3 adds exactly as many as the
        // limit still allows.
        for (int i = 3; i <= Limits::Servers; ++i)
            QVERIFY(Storage().AddStorageServer("Next", At("10.0.1." + std::to_string(i))));
        // The address is unused, which leaves the full list as the reason for the refusal.
        QVERIFY(!Storage().AddStorageServer("Last", At("10.0.0.4")));
        QCOMPARE(LastError(), int(ErrorNo::ServersFull));
    }

    void StreamMediaServerOutlivesARestart()
    {
        StreamMedia().Load();
        const auto server = StreamMedia().AddStreamMediaServer("Relay", "10.0.0.5", 554);
        QVERIFY(server && server->Modify("Relay 2", "10.0.0.6", 555));
        // The address that counts is the one set by Modify, not the one the server was added with.
        QVERIFY(!StreamMedia().AddStreamMediaServer("Twin", "10.0.0.6", 555));
        QCOMPARE(LastError(), int(ErrorNo::AddressTaken));
        // Port 0 is what is refused: the address itself has been free since the Modify above.
        QVERIFY(!StreamMedia().AddStreamMediaServer("Relay", "10.0.0.5", 0));
        QCOMPARE(LastError(), int(ErrorNo::NotAllowed));
        StreamMedia().Unload();
        StreamMedia().Load();
        QCOMPARE(StreamMedia().FindStreamMediaServer(1)->GetInfo().Address, std::string("10.0.0.6"));
        QVERIFY(StreamMedia().DeleteStreamMediaServer(1));
        // The list is empty again, yet the ID goes on to 2.
        QCOMPARE(int(StreamMedia().AddStreamMediaServer("Relay", "10.0.0.5", 554)->GetID()), 2);
    }

    void ViewOutlivesARestart()
    {
        CViewManager views;
        views.Load();
        ViewStruct view;
        view.ViewName = "Night";
        view.WindowCount = 4;
        view.Windows = {{2, 77, 1}}; // a camera that is gone
        const IView* added = views.AddView(view);
        // The view is accepted, but the window with the unknown camera is dropped from it.
        QVERIFY(added && added->GetInfo().Windows.empty());
        views.Unload();
        views.Load();
        QCOMPARE(views.GetViews().at(0)->GetInfo().WindowCount, 4);
        // The order matters: the first deletion succeeds, then the view cannot be found, and a
        // second deletion fails.
        QVERIFY(views.DeleteView(1) && !views.FindView(1) && !views.DeleteView(1));
    }
};

SENTREL_TEST_MAIN(ServersTest)
#include "ServersTest.moc"
