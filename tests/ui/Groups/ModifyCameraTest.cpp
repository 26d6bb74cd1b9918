/*
 * Drives the dialog for a camera's name and connection in a running client, and checks its result,
 * the notices, the operation log and the settings the cameras end up with. Dialog opens it for a
 * named camera, Choose and Type fill in fields, CopyTo ticks other cameras, and Confirm applies
 * the lot. ConnectionOf turns a camera's settings into one string to compare. The tests need the
 * recorders as imported: several rename or reconfigure Open_1, which others look up by that name.
 */
#include "fixtures/client/Client.h"
#include "logical/Entity/SMSManager.h"
#include "ui/Groups/ModifyCameraDlg.h"
#include "ui/Trees/CopytoDlg.h"

#include <QComboBox>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;

// Cameras are found by device and camera name joined with an underscore: Safe_1, Safe_2, Safe_All
// and Open_1. The copy test counts on them accepting different parts of a connection.
static const QByteArray TwoRecorders = R"(<site user="admin" password="secret">
    <device name="Safe" address="10.0.0.1">
        <camera name="1" key="k"/><camera name="2"/><camera name="All" zero="1"/>
    </device>
    <device name="Open" address="10.0.0.2"><camera name="1"/></device>
</site>)";

// Returns the first camera of that name. A wrong name ends the test in FailAtOnce, which must not
// return since no value follows it, so callers use the result unchecked.
static Rivet::CScopedRefptr<CCamera> Camera(const std::string& name)
{
    for (const ID id : CameraIDs()) {
        if (Groups().FindCamera(id)->GetName() == name)
            return Groups().FindCamera(id);
    }
    FailAtOnce("There is no such camera.");
}

// Protocol, stream type, key and server.
static QString ConnectionOf(const std::string& name)
{
    // A result such as 5 1 'sesame' 3 means protocol 5, stream type 1, that key and server 3. The
    // quotes make an empty key visible, and -1 stands for no server.
    const auto camera = Camera(name);
    return QString("%1 %2 '%3' %4")
        .arg(camera->GetProtocolType())
        .arg(camera->GetStreamType())
        .arg(camera->GetStreamKey().c_str())
        .arg(int(camera->GetSMSID()));
}

struct Dialog : CModifyCameraDlg {
    explicit Dialog(const std::string& camera)
        : CModifyCameraDlg(nullptr)
    {
        SetTitle("Modify Camera");
        SetCameraName(camera.c_str());
        SetCamera(Camera(camera));
        Show(*this);
    }

    void Choose(const char* box, const QString& text) { Find<QComboBox>(*this, box).setCurrentText(text); }

    // Ticks the given cameras as targets. They receive nothing yet: the settings go out when this
    // dialog itself is confirmed. The handler is handed to InDialog before the key press that
    // opens the copy dialog.
    void CopyTo(const QStringList& cameras)
    {
        InDialog<CCopytoDlg>([&](CCopytoDlg& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            QVERIFY(!FindRow(tree, GetCameraName()).isValid());
            for (const QString& camera : cameras)
                tree.model()->setData(FindRow(tree, camera), Qt::Checked, Qt::CheckStateRole);
            tree.expandAll();
            Screenshot(dialog, "copy-cameras");
            Confirm(dialog);
        });
        QTest::keyClick(&Find(*this, "m_pBtnCopy"), Qt::Key_Return); // the button has the keyboard
    }
};

class ModifyCameraTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Site = TwoRecorders, .Pages = false});
        ImportDevice("Safe");
        ImportDevice("Open");
        TakeOperationLog();
    }

    void NameAloneIsLeftToTheCaller()
    {
        Dialog dialog("Open_1");
        QVERIFY(Find(dialog, "m_pLineEditKey").isHidden() && Find(dialog, "m_pComboxSMS").isHidden());
        Screenshot(dialog, "modify-camera-plain");
        Type(dialog, "m_pEditName", " ");
        Confirm(dialog);
        QCOMPARE(TakeTip(), "Name cannot be empty.");
        // The camera's own name is no change, so the dialog closes as rejected and the caller has
        // nothing to save.
        Type(dialog, "m_pEditName", "Open_1");
        Confirm(dialog);
        QVERIFY(!dialog.isVisible() && dialog.result() == QDialog::Rejected);

        Show(dialog);
        Type(dialog, "m_pEditName", " Porch ");
        QTest::keyClick(&Find(dialog, "m_pEditName"), Qt::Key_Return);
        QCOMPARE(dialog.result(), QDialog::Accepted);
        QCOMPARE(dialog.GetCameraName(), "Porch");
        QCOMPARE(TakeNotice(), "");
    }

    void ConnectionIsCopiedAsFarAsEachCameraTakesIt()
    {
        const ID relay = AddServer("Relay", "10.2.0.1");
        Dialog dialog("Safe_1");
        dialog.Choose("m_pComboxProtocal", "RTSP Over HTTP");
        dialog.Choose("m_pComboxStreamType", "Sub Stream");
        Type(dialog, "m_pLineEditKey", "sesame");
        Click(dialog, "m_pCheckBoxUseSMS");
        dialog.CopyTo({"Safe_All", "Open_1"});
        Screenshot(dialog, "modify-camera");
        const QString untouched = ConnectionOf("Safe_2");
        Confirm(dialog);

        QCOMPARE(TakeNotice(), "Save successful. It will take effect after reconnecting.");
        // Each target takes what it can: Safe_All keeps stream type 0 but gets protocol, key and
        // server, and Open_1 keeps its empty key but gets the rest.
        QCOMPARE(ConnectionOf("Safe_1"), QString("5 1 'sesame' %1").arg(int(relay)));
        QCOMPARE(ConnectionOf("Safe_All"), QString("5 0 'sesame' %1").arg(int(relay)));
        QCOMPARE(ConnectionOf("Open_1"), QString("5 1 '' %1").arg(int(relay)));
        QCOMPARE(ConnectionOf("Safe_2"), untouched);
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(2, OperationLogStruct::ModifyStream));
    }

    void OnlyWhatWasChangedIsCopied()
    {
        QVERIFY(Camera("Safe_1")->SetStreamKey("sesame"));
        QVERIFY(Camera("Safe_1")->SetSMSID(AddServer("Relay", "10.2.0.1")));
        const QString before = ConnectionOf("Safe_1");
        Dialog dialog("Safe_2"); // which has neither
        dialog.CopyTo({"Safe_1"});
        Confirm(dialog);
        QCOMPARE(TakeNotice(), "There is nothing to copy: nothing was changed here.");
        QCOMPARE(ConnectionOf("Safe_1"), before);
        // The ticks outlive the refused confirmation, so Safe_1 is still a target.
        dialog.Choose("m_pComboxStreamType", "Sub Stream");
        Confirm(dialog);
        QCOMPARE(TakeNotice(), "Save successful. It will take effect after reconnecting.");
        // Replaces the first three characters, protocol and stream type, which works because both
        // are single digits. Key and server stay, although Safe_2 has neither.
        QCOMPARE(ConnectionOf("Safe_1"), QString(before).replace(0, 3, "0 1"));
    }

    void WhatOthersSetMeanwhileStays()
    {
        Dialog dialog("Open_1");
        const auto camera = Camera("Open_1");
        QVERIFY(camera->Modify("Porch", 1, 0, ID())); // a peer's name and stream
        dialog.Choose("m_pComboxProtocal", "UDP");
        Confirm(dialog);
        QCOMPARE(dialog.result(), QDialog::Accepted);
        QVERIFY(!dialog.IsRenamed());
        // Protocol 1 comes from the dialog and stream type 1 from the peer: values the user left
        // alone are not written back as they were when the dialog opened.
        QCOMPARE(ConnectionOf("Porch"), "1 1 '' -1");
    }

    void ANameThatIsTooLongIsNoChange()
    {
        QVERIFY(Camera("Open_1")->SetName(std::string(65, 'x')));
        Dialog dialog(std::string(65, 'x'));
        // Nothing was typed, so this must not count as a renaming, even if the field holds less
        // than the 65 characters.
        Confirm(dialog);
        QCOMPARE(dialog.result(), QDialog::Rejected);
    }

    void FailedTargetsAreListedOnce()
    {
        const auto right = [](const char* camera) {
            return UserPermissionStruct{Permission::CameraConfiguration, Camera(camera)->GetID(), -1, ""};
        };
        AddAccount("Olga", UserRole::Operator, std::vector{right("Safe_1"), right("Safe_2")});
        SignIn("Olga");
        Dialog dialog("Safe_1");
        QVERIFY(!Find(dialog, "m_pEditName").isEnabled());
        dialog.Choose("m_pComboxProtocal", "UDP");
        dialog.CopyTo({"Safe_2", "Open_1"});
        // The targets fail for different reasons: Safe_2 is gone by now, and Olga has no right to
        // Open_1.
        Groups().RemoveCamera(Camera("Safe_2")->GetID());
        Confirm(dialog);
        QCOMPARE(TakeNotice(), "Modify camera connection parameters failed, failed list:\nSafe_2\nOpen_1");
        QVERIFY(dialog.isVisible());
        QCOMPARE(Camera("Open_1")->GetProtocolType(), 0);
        Confirm(dialog);
        QCOMPARE(dialog.result(), QDialog::Accepted);

        const Dialog locked("Safe_All");
        for (const char* field : {"m_pComboxProtocal", "m_pComboxStreamType", "m_pLineEditKey", "m_pBtnCopy"})
            QVERIFY2(!Find(locked, field).isEnabled(), field);
    }

    void DeletedServerIsNotReplacedByAnother()
    {
        // Two servers, so that one is left for the box to fall back on when the chosen one is
        // deleted.
        AddServer("First", "10.2.0.1");
        const ID second = AddServer("Second", "10.2.0.2");
        Camera("Open_1")->SetSMSID(second);
        Dialog dialog("Open_1");
        QCOMPARE(Find<QComboBox>(dialog, "m_pComboxSMS").currentText(), "Second");
        The<CSMSManager>().DeleteStreamMediaServer(second);
        Settle();
        Confirm(dialog);
        QCOMPARE(int(Camera("Open_1")->GetSMSID()), -1);
    }

private:
    static ID AddServer(const std::string& name, const std::string& address)
    {
        Controller().SetEnableDeviceMgr(Device::StreamMediaServer, true);
        const ID id = The<CSMSManager>().AddStreamMediaServer(name, address, 554)->GetID();
        Settle();
        return id;
    }
};

SENTREL_CLIENT_TEST_MAIN(ModifyCameraTest)
#include "ModifyCameraTest.moc"
