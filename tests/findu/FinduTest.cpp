#include "platform/findu/Findu.h"
#include "fixtures/TestMain.h"
#include "talviksdk/TestSite.h"

using Findu::SetText;
using Findu::TextOf;

static const QByteArray siteFile = R"(<site user="admin" password="secret" resetCode="again">
  <device name="Vault" kind="storage" address="10.0.0.1" serial="V" mac="aa"/>
  <device name="Centre" kind="cascade" address="10.0.0.2" serial="C" mac="bb"><board name="Board"/></device>
</site>)";

using Reports = Mailbox<QString>;

static void Collect(const FoundDeviceStruct* device, void* user)
{
    static_cast<Reports*>(user)->Put(QString("%1 %2 %3:%4")
            .arg(device->kind)
            .arg(TextOf(device->serialNo).c_str(), TextOf(device->address).c_str())
            .arg(device->port));
}

static QStringList Take(Reports& reports, std::size_t count)
{
    const std::vector<QString> taken = reports.Take(count);
    return {taken.begin(), taken.end()};
}

static bool Move(const char* mac, const char* password, const char* address)
{
    OnlineDeviceNetParam values;
    SetText(values.address, address);
    return FINDU_ModifyDeviceNetParam(mac, password, &values) == FINDU_SUCCESS;
}

class FinduTest : public QObject {
    Q_OBJECT

private slots:
    void init() { QVERIFY(OpenSite(siteFile)); }

    void cleanup()
    {
        FINDU_Stop();
        Run("reset *");
        TALV_Cleanup();
    }

    void EachListenerIsToldOnceUntilItStops()
    {
        const QStringList all = {"4 V 10.0.0.1:8000", "4 C 10.0.0.2:8000"};
        static Reports first, second;
        QCOMPARE(FINDU_Start_V30(Collect, 0, &first), FINDU_SUCCESS);
        QCOMPARE(Take(first, 2), all);
        FINDU_Start_V30(Collect, 0, &first);
        QCOMPARE(Take(first, 2), all);
        Run("offline Vault");
        QCOMPARE(Take(first, 1), QStringList{"3 V 10.0.0.1:8000"});
        Run("online Vault");
        QCOMPARE(Take(first, 1), QStringList{"1 V 10.0.0.1:8000"});

        FINDU_Start_V30(Collect, 0, &second);
        QCOMPARE(Take(second, 2), all);
        FINDU_Stop(&first);
        first.Take(0);
        QVERIFY(Move("aa", "secret", "10.0.0.9"));
        QCOMPARE(Take(second, 1), QStringList{"2 V 10.0.0.9:8000"});
        FINDU_SendInquiry();
        QCOMPARE(Take(second, 2).size(), 2);
        QCOMPARE(Take(first, 0), QStringList());
    }

    void ANewAddressEndsSessionsAndOutlivesARestart()
    {
        const int session = LogIn("10.0.0.2", 1);
        QVERIFY(!Move("bb", "wrong", "10.0.0.9"));
        QVERIFY(!Move("bb", "secret", "10.0.0.1"));
        QVERIFY(!Move("cc", "secret", "10.0.0.9"));
        TALV_DEVICE_INFO info;
        QVERIFY(TALV_GetDeviceInfo(session, &info));
        QVERIFY(Move("bb", "secret", "10.0.0.9"));
        QVERIFY(!TALV_GetDeviceInfo(session, &info));

        TALV_Cleanup();
        QVERIFY(OpenSite(siteFile));
        QVERIFY(LogIn("10.0.0.9") != -1);
        QVERIFY(LogIn("10.0.0.9", 1) != -1);
        QVERIFY(Run("devices").find("10.0.0.2") == std::string::npos);
    }

    void OnlyTheResetCodeBringsThePasswordBack()
    {
        Run("password Vault forgotten");
        Run("reload");
        OnlineDeviceInfo vault;
        SetText(vault.serialNo, "V");
        QVERIFY(FINDU_ResetDefaultPasswd(&vault, "secret") != FINDU_SUCCESS);
        QCOMPARE(LogIn("10.0.0.1"), -1);
        QCOMPARE(FINDU_ResetDefaultPasswd(&vault, "again"), FINDU_SUCCESS);
        QVERIFY(LogIn("10.0.0.1") != -1);
        Run("reload");
        QVERIFY(LogIn("10.0.0.1") != -1);
    }
};

SENTREL_TEST_MAIN(FinduTest)
#include "FinduTest.moc"
