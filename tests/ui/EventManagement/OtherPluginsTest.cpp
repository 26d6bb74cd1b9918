#include "EventPage.h"

#include "logical/Entity/DeviceManagerRegistry.h"
#include "ui/RecordSchedule/RecordSchedule.h"

using namespace fixtures;
using namespace sentrel;

// The client's own manager with the interface that every plug-in has, and no other.
class CPlainManager : public IAbstractDeviceManager {
public:
    explicit CPlainManager(IAbstractDeviceManager& own)
        : m_own(own)
    {
    }

    std::string GetPID() const override { return m_own.GetPID(); }
    int GetManagerKind() const override { return m_own.GetManagerKind(); }
    std::vector<IAbstractDevice*> GetDevices(Device::DeviceCategory category) const override
    {
        return m_own.GetDevices(category);
    }
    IAbstractDevice* FindDevice(ID id, Device::DeviceCategory category) const override
    {
        return m_own.FindDevice(id, category);
    }
    IAbstractDevice* FindDeviceByUserID(int userID) const override { return m_own.FindDeviceByUserID(userID); }
    IAbstractChannel* FindChannel(ID id) const override { return m_own.FindChannel(id); }
    IAbstractAlarmInput* FindAlarmInput(ID id) const override { return m_own.FindAlarmInput(id); }
    IAbstractDecodeOutput* FindDecodeOutput(ID id) const override { return m_own.FindDecodeOutput(id); }
    IAbstractDevice* AddDevice(const std::string& name, const LoginParamStruct& login) override
    {
        return m_own.AddDevice(name, login);
    }
    bool ModifyDevice(ID id, const std::string& name, const LoginParamStruct& login) override
    {
        return m_own.ModifyDevice(id, name, login);
    }
    bool DeleteDevice(ID id) override { return m_own.DeleteDevice(id); }
    bool AddObserver(IDeviceManagerObserver* observer) override { return m_own.AddObserver(observer); }
    bool RemoveObserver(IDeviceManagerObserver* observer) override { return m_own.RemoveObserver(observer); }

private:
    IAbstractDeviceManager& m_own;
};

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

        CPlainManager plain(Encoders());
        auto& registry = The<CDeviceManagerRegistry>();
        registry.Unregister(&Encoders());
        registry.Register(&plain);
        const auto end = qScopeGuard([&] { registry.Unregister(&plain); });
        QVERIFY(!registry.FindStorageAssignment(plain.GetPID()));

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
        QTRY_VERIFY(FindRow(tree, "Gate_1").isValid());
        tree.setCurrentIndex(FindRow(tree, "Gate_1"));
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
