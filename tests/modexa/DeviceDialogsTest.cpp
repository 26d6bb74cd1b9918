#include "Client.h"
#include "fixtures/TestMain.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/Skin.h"

#include <QPushButton>
#include <QTimer>
#include <QToolButton>

#include <thread>

using namespace sentrel;
using SentrelGUIToolkit::CBaseDialog;

// Does it as soon as a dialog with that title is open.
static void InDialog(const QString& title, const std::function<void(CBaseDialog&)>& act)
{
    auto* timer = new QTimer(qApp);
    QObject::connect(timer, &QTimer::timeout, timer, [=] {
        auto* dialog = qobject_cast<CBaseDialog*>(QApplication::activeModalWidget());
        if (!dialog || dialog->windowTitle() != title)
            return;
        timer->stop();
        timer->deleteLater();
        act(*dialog);
    });
    timer->start(5);
}

class DeviceDialogsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        m_client = std::make_unique<Client>();
        SentrelGUIToolkit::LoadSkin("Kelvane");
        m_device = m_client->AddEncoder();
        QVERIFY(m_device);
    }
    void cleanupTestCase() { m_client.reset(); }

    void LoginIsAwaited();
    void FailedLoginTellsWhy();
    void DeviceIsConfigured();
    void UnreachableDeviceIsNotConfigured();

private:
    static void Configure(const IAbstractDevice& device)
    {
        Client::Controller().ShowRemoteConfig(device.GetID(), Device::EncodingDevice, nullptr);
    }

    std::unique_ptr<Client> m_client;
    IAbstractDevice* m_device = nullptr;
};

void DeviceDialogsTest::LoginIsAwaited()
{
    Modexa::CDeviceLoginWaitManager logins(nullptr);
    QVERIFY(!logins.NoWaitLogin(99, Device::EncodingDevice));
    QCOMPARE(logins.EmptyWaiteFunction(), -1);

    // Whether the login has ended already or not, the answer is the same.
    for (int attempt = 0; attempt < 2; ++attempt) {
        QVERIFY(logins.NoWaitLogin(m_device->GetID(), Device::EncodingDevice));
        int userID = 0;
        std::thread([&] { userID = logins.EmptyWaiteFunction(); }).join();
        QVERIFY(userID > 0);
        QCOMPARE(m_device->GetUserID(), userID);
    }
    QCOMPARE(
        logins.LoginAndWait(m_device->GetID(), Device::EncodingDevice, nullptr, {}, "Wait"), m_device->GetUserID());
}

void DeviceDialogsTest::FailedLoginTellsWhy()
{
    const IAbstractDevice* nobody = m_client->AddEncoder("Nobody", "10.0.0.77");
    Modexa::CDeviceLoginWaitManager logins(nullptr);
    QCOMPARE(logins.LoginAndWait(nobody->GetID(), Device::EncodingDevice, nullptr, {}, "Wait"), -1);
    QCOMPARE(Client::Controller().GetErrorInfo(), QString("The device cannot be reached."));
    QCOMPARE(logins.LoginAndWait(99, Device::EncodingDevice, nullptr, {}, "Wait"), -1);
    QCOMPARE(Client::Controller().GetErrorInfo(), QString("This item was deleted, or its device is missing."));
}

void DeviceDialogsTest::DeviceIsConfigured()
{
    m_device->Logout();
    const auto press = [](CBaseDialog& dialog, const char* button) { dialog.findChild<QPushButton*>(button)->click(); };
    InDialog("Remote Configuration", [&](CBaseDialog& dialog) {
        QStringList texts;
        for (const char* name : {"m_pLabelName", "m_pLabelSerial", "m_pLabelAddress", "m_pLabelElements"})
            texts.append(dialog.findChild<QLabel*>(name)->text());
        QCOMPARE(texts, QStringList({"Gate", "G1", "10.0.0.1", "Cameras: 8\nAlarm inputs: 1"}));
        press(dialog, "m_pBtnSyncTime");
        QVERIFY(Client::Notices().contains("The device's clock is set."));

        fixtures::Site("refuse Gate 23 call=RebootDVR");
        const auto restart = [&] {
            InDialog("Restart Device", [](CBaseDialog& question) { question.GetConfirmBtn()->click(); });
            press(dialog, "m_pBtnRestart");
        };
        restart();
        QVERIFY(dialog.isVisible());
        QCOMPARE(Client::Notices().filter("The device does not support this.").size(), 1);
        fixtures::Site("allow Gate");
        restart();
        QVERIFY(!dialog.isVisible());
    });
    Configure(*m_device);
    QCOMPARE(fixtures::SiteCalls("RebootDVR").size(), 2);
    QTRY_COMPARE(m_device->GetUserID(), -1);
}

void DeviceDialogsTest::UnreachableDeviceIsNotConfigured()
{
    fixtures::Site("offline Gate");
    m_device->Logout();
    Configure(*m_device); // returns at once
    QCOMPARE(
        Client::Notices().filter("Gate\nThe device cannot be configured.\nThe device cannot be reached.").size(), 1);
}

SENTREL_TEST_MAIN(DeviceDialogsTest)
#include "DeviceDialogsTest.moc"
