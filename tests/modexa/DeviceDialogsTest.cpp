/*
 * Logs in to a device and opens its configuration dialog, on a site that the tests steer with text
 * commands. One device, added in initTestCase, serves the whole class, so tests that need it
 * logged out call Logout first. Failures show either as the controller's last error or as notices
 * to the operator. The last test takes the device offline and leaves it so, which means that tests
 * needing it must run earlier.
 */
#include "fixtures/client/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/rivet/Error.h"

#include <QLabel>

#include <thread>

using namespace fixtures;
using namespace sentrel;

class DeviceDialogsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Pages = false});
        m_device = Encoders().AddDevice("Gate", At("10.0.0.1"));
        QVERIFY(m_device);
    }

    void LoginIsAwaited();
    void FailedLoginTellsWhy();
    void DeviceIsConfigured();
    void UnreachableDeviceIsNotConfigured();

private:
    static void Configure(const IAbstractDevice& device)
    {
        Controller().ShowRemoteConfig(device.GetID(), Device::EncodingDevice, nullptr);
    }

    IAbstractDevice* m_device = nullptr;
};

void DeviceDialogsTest::LoginIsAwaited()
{
    Modexa::CDeviceLoginWaitManager logins(nullptr);
    QVERIFY(!logins.NoWaitLogin(99, Device::EncodingDevice));
    // The refused login above left nothing to wait for, hence -1.
    QCOMPARE(logins.EmptyWaiteFunction(), -1);

    // Whether the login has ended already or not, the answer is the same.
    for (int attempt = 0; attempt < 2; ++attempt) {
        QVERIFY(logins.NoWaitLogin(m_device->GetID(), Device::EncodingDevice));
        int userID = 0;
        // The thread is joined before userID is read, so a plain int will do.
        std::thread([&] { userID = logins.EmptyWaiteFunction(); }).join();
        QVERIFY(userID > 0);
        QCOMPARE(m_device->GetUserID(), userID);
    }
    QCOMPARE(
        logins.LoginAndWait(m_device->GetID(), Device::EncodingDevice, nullptr, {}, "Wait"), m_device->GetUserID());
}

void DeviceDialogsTest::FailedLoginTellsWhy()
{
    // Both failures below return -1, so only the error text tells an unreachable device from an
    // unknown ID.
    const IAbstractDevice* nobody = Encoders().AddDevice("Nobody", At("10.0.0.77"));
    Modexa::CDeviceLoginWaitManager logins(nullptr);
    QCOMPARE(logins.LoginAndWait(nobody->GetID(), Device::EncodingDevice, nullptr, {}, "Wait"), -1);
    QCOMPARE(Controller().GetErrorInfo(), QString("The device cannot be reached."));
    QCOMPARE(logins.LoginAndWait(99, Device::EncodingDevice, nullptr, {}, "Wait"), -1);
    QCOMPARE(Controller().GetErrorInfo(), QString("This item was deleted, or its device is missing."));
}

void DeviceDialogsTest::DeviceIsConfigured()
{
    m_device->Logout();
    // The checks are handed over before Configure opens the dialog.
    InDialog([&](QWidget& dialog) {
        QCOMPARE(dialog.windowTitle(), "Remote Configuration");
        QStringList texts;
        for (const char* name : {"m_pLabelName", "m_pLabelSerial", "m_pLabelAddress", "m_pLabelElements"})
            texts.append(dialog.findChild<QLabel*>(name)->text());
        QCOMPARE(texts, QStringList({"Gate", "G1", "10.0.0.1", "Cameras: 8\nAlarm inputs: 1"}));
        Click(dialog, "m_pBtnSyncTime");
        QVERIFY(Notices().contains("The device's clock is set."));

        Site("refuse Gate 23 call=RebootDVR");
        const auto restart = [&] {
            // The answer is prepared before the click that brings up the question.
            AnswerYes("Restart Device");
            Click(dialog, "m_pBtnRestart");
        };
        restart();
        QVERIFY(dialog.isVisible());
        QCOMPARE(Notices().filter("The device does not support this.").size(), 1);
        Site("allow Gate");
        restart();
        QVERIFY(!dialog.isVisible());
    });
    Configure(*m_device);
    // The refused restart and the accepted one both reached the device.
    QCOMPARE(SiteCalls("RebootDVR").size(), 2);
    QTRY_COMPARE(m_device->GetUserID(), -1);
}

void DeviceDialogsTest::UnreachableDeviceIsNotConfigured()
{
    Site("offline Gate");
    // Without a login to fall back on, Configure has to log in anew and fails.
    m_device->Logout();
    Configure(*m_device); // returns at once
    QCOMPARE(Notices().filter("Gate\nThe device cannot be configured.\nThe device cannot be reached.").size(), 1);
}

SENTREL_CLIENT_TEST_MAIN(DeviceDialogsTest)
#include "DeviceDialogsTest.moc"
