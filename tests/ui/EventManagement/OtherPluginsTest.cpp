/*
 * Walks through the places where an operator ties an event to an action, for a camera, an alarm
 * input and an encoding device, and then gives the camera a storage server. After each save it
 * asks the device objects for the stored value, so the widgets are not taken at their word.
 */
#include "EventPage.h"

#include "fixtures/client/OtherPlugin.h"
#include "ui/RecordSchedule/RecordSchedule.h"

using namespace fixtures;
using namespace sentrel;

class OtherPluginsTest : public QObject {
    Q_OBJECT

    const QString Saved = "Save successful.";

private slots:
    void whatOperatorsSetForTheirDevicesIsKept()
    {
        StartClient();
        Controller().SetEnableDeviceMgr(Device::StorageServer, true);
        const IAbstractDevice& vault = AddDevice("Vault");
        ImportDevice("Gate");
        const auto camera = Groups().FindCamera(CameraIDs().front());
        IAbstractDevice& gate = *Encoders().GetDevices(Device::EncodingDevice).front();

        // Taken before the record schedule is touched, so the lookup has to come back empty.
        const COtherPlugin plain(Encoders());
        QVERIFY(!The<CDeviceManagerRegistry>().FindStorageAssignment(plain.GetPID()));

        // Filled anew by the getters below; && reads the flag after the getter has reported
        // success.
        ClientLinkageParam linkage;
        Choose("Gate_1");
        ChooseEvent("pageDefocus");
        TickRow("m_pTableWidgetDefocusOther", "Audio Warning");
        QCOMPARE(Save(), Saved);
        QVERIFY(camera->GetEventParam(&linkage, ClientEvent::Defocus) && linkage.bAudioWarning);

        Inputs.Choose("Gate_Bell");
        TickRow(Inputs.actions, "Email Linkage");
        QCOMPARE(Inputs.Save(), Saved);
        const auto& bell = *gate.GetAlarmInputs().front();
        QVERIFY(bell.GetEventParam(&linkage, ClientEvent::AlarmInputEvent) && linkage.bEmailLinkage);

        Exceptions.Choose("Gate");
        TickRow(Exceptions.actions, "Audio Warning");
        QCOMPARE(Exceptions.Save(), Saved);
        QVERIFY(gate.GetEventLinkage(&linkage, ClientEvent::FirstDeviceEvent) && linkage.bAudioWarning);

        auto& page = ShowPage<Sentrel::CRecordSchedule>("RecordSchedule");
        auto& tree = Find<QTreeView>(page, "m_pGroupView");
        // The row may come later than the page, and an invalid index would select no camera.
        QTRY_VERIFY(FindRow(tree, "Gate_1").isValid());
        tree.setCurrentIndex(FindRow(tree, "Gate_1"));
        // Until the page has taken over the camera, the storage choice could go elsewhere.
        QTRY_COMPARE(page.GetCameraID(), camera->GetID());
        Find<QCheckBox>(page, "m_pCheckBoxNVR").setChecked(true);
        Pick(Find<QComboBox>(page, "m_pComboBoxNVR"), "Vault");
        Click(page, "m_pBtnSave");
        QCOMPARE(TakeNotice(), Saved);
        QCOMPARE(camera->GetStorageServerID(), vault.GetID());
    }
};

SENTREL_CLIENT_TEST_MAIN(OtherPluginsTest)
#include "OtherPluginsTest.moc"
