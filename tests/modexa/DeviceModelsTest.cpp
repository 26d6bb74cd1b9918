/*
 * Compares the trees of devices, channels and servers that the models show with what their
 * managers hold. Rows turns a model into indented text lines, so a whole tree is checked in one
 * comparison. Changes in a manager reach a model later, through the event loop, so the tests call
 * Settle or a waiting macro before they look. Other tests check that slow devices hold up neither
 * the deletion of a model nor the pictures of other devices, and the last one makes random changes
 * and compares the surviving models with freshly built ones.
 */
#include "api/ItemRole.h"
#include "fixtures/client/Client.h"
#include "fixtures/OwnTime.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/modexa/models/CascadeServerManagerModel.h"
#include "platform/modexa/models/DecodeDeviceMgrModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/modexa/models/MatrixSubSystemListModel.h"
#include "platform/modexa/models/ModelUpdates.h"
#include "platform/modexa/models/SMSManagerModel.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/toolkit/CombinationModel.h"

#include <QAbstractItemModelTester>
#include <QRandomGenerator>
#include <QTimer>

using namespace fixtures;
using namespace sentrel;
using namespace Modexa;

// With Fatal the tester ends the process at the first breach of the model rules, so the change
// that caused it is still on the stack.
static constexpr auto Strict = QAbstractItemModelTester::FailureReportingMode::Fatal;

// One line for each row: how deep it lies, its text, its kind, and the role that holds its id.
static QStringList Rows(const QAbstractItemModel& model, const QModelIndex& parent = {}, const QString& indent = {})
{
    // The role's number is printed, not the ID it holds, which keeps the expected lines free of
    // IDs. For example "  1 12 492" is a row one level deep with the text 1, the node type 12 and
    // an unsigned ID under role 492.
    static const int idRoles[] = {ItemRole::DeviceId, ItemRole::ChannelKey, ItemRole::AlarmInputKey,
        ItemRole::DecodeOutputKey, ItemRole::StreamMediaServerId, ItemRole::StorageServerId,
        ItemRole::CascadingServerId};
    QStringList rows;
    for (int row = 0; row < model.rowCount(parent); ++row) {
        const QModelIndex index = model.index(row, 0, parent);
        QString line = indent + index.data().toString() + ' ' + index.data(ItemRole::NodeType).toString();
        for (const int role : idRoles) {
            if (index.data(role).typeId() == QMetaType::UInt)
                line += ' ' + QString::number(role);
        }
        rows.append(line);
        // Children follow their parent directly, two blanks deeper, so the order of the lines
        // fixes the shape of the tree too.
        rows += Rows(model, index, indent + "  ");
    }
    return rows;
}

class DeviceModelsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Pages = false}); }

    void RowsFollowTheFlags();
    void ServersAreListed();
    void DeletedDeviceIsFoundWhileItsRowGoes();
    void CallersKeepTheirRoles();
    void PictureIsTaken();
    void SlowDeviceHoldsNoModelUp();
    void SlowDevicesHoldNoPictureUp();
    void LongUpdatesLeaveTheWindowATurn();
    void ModelsFollowAnyChanges();
};

void DeviceModelsTest::RowsFollowTheFlags()
{
    for (const char* name : {"Gate", "Wall", "Centre"})
        AddDevice(name);

    QStringList cameras;
    for (int number = 1; number <= 8; ++number)
        cameras.append(QString("  %1 12 492").arg(number));
    QCOMPARE(Rows(CIEncodeDeviceMgrModel({true, true, true}, &Encoders())),
        QStringList("Gate 8 482") + cameras + QStringList("  Bell 16 502"));
    // The same device keeps its own row but loses its eight cameras and its alarm input when the
    // other two flags are off.
    QCOMPARE(Rows(CIEncodeDeviceMgrModel({true, false, false}, &Encoders())), QStringList("Gate 8 482"));
    QCOMPARE(Rows(CIDecodeDeviceMgrModel({true, true, true}, &Decoders())),
        QStringList({"Wall 9 482", "  Left 14 512", "  Panic 16 502"}));
    QCOMPARE(Rows(CICascadeServerManagerModel({true, true, true, true, true}, &Cascades())),
        QStringList({"Centre 18 532", "  Encoder Board 10 482", "    North 13 492", "  Decoder Board 11 482",
            "    Overview 15 512"}));
    // Without the first flag the row of the cascade goes and its boards move up to the top level.
    // The last two flags take the decoder board and its output away.
    QCOMPARE(Rows(CICascadeServerManagerModel({false, true, true, false, false}, &Cascades())),
        QStringList({"Encoder Board 10 482", "  North 13 492"}));
    QCOMPARE(Rows(CIEncodeDeviceMgrModel({true, true, true}, nullptr)), QStringList());

    // The shared ones stood before the devices came.
    Settle();
    // These models had no devices when they were made, so their rows come from later updates,
    // which Settle lets through.
    QCOMPARE(Rows(*Controller().GetEncoderMgrModel()), QStringList("Gate 8 482"));
    QCOMPARE(
        Rows(*Controller().GetMatrixSubSystemModel()), QStringList({"Encoder Board 10 482", "Decoder Board 11 482"}));

    const CICascadeServerManagerModel cascade({true, true, false, true, false}, &Cascades());
    // The outer index is the cascade and the inner one its first board. The ID found there must be
    // known as an encoder only: the same number asked for as a decoder or as a cascade gives null.
    const unsigned board = cascade.index(0, 0, cascade.index(0, 0)).data(ItemRole::DeviceId).toUInt();
    QCOMPARE(cascade.GetEncodeSubsystem(board)->GetName(), std::string("Encoder Board"));
    QCOMPARE(cascade.GetDecodeSubsystem(board), nullptr);
    QCOMPARE(cascade.GetCascadeServer(board), nullptr);
}

void DeviceModelsTest::ServersAreListed()
{
    const auto storage = The<CStorageServerManager>().AddStorageServer("Vault", At("10.0.0.8"));
    const auto stream = The<CSMSManager>().AddStreamMediaServer("Relay", "10.0.0.9", 554);
    QVERIFY(storage && stream);
    Settle();
    const CPublicClientController& controller = Controller();
    QCOMPARE(Rows(*controller.GetStorageServerMgrModel()), QStringList("Vault 17 527"));
    // The two blanks in the expected text are no slip: this row has no node type, so nothing
    // stands between the blank after the name and the one before the role.
    QCOMPARE(Rows(*controller.GetStreamMediaServerMgrModel()), QStringList("Relay  522"));
    QCOMPARE(controller.GetStorageServerMgrModel()->GetStorageServer(storage->GetID()), storage.get());
    QCOMPARE(controller.GetStreamMediaServerMgrModel()->GetStreamMediaServer(stream->GetID()), stream.get());

    // The names change in place: each model must still have a single row afterwards, under the new
    // name.
    QVERIFY(storage->Modify("Safe", At("10.0.0.8")) && stream->Modify("Hub", "10.0.0.9", 554));
    Settle();
    QCOMPARE(Rows(*controller.GetStorageServerMgrModel()), QStringList("Safe 17 527"));
    QCOMPARE(Rows(*controller.GetStreamMediaServerMgrModel()), QStringList("Hub  522"));
    QVERIFY(The<CStorageServerManager>().DeleteStorageServer(storage->GetID()));
    QVERIFY(The<CSMSManager>().DeleteStreamMediaServer(stream->GetID()));
    Settle();
    QCOMPARE(controller.GetStorageServerMgrModel()->rowCount(), 0);
    QCOMPARE(controller.GetStreamMediaServerMgrModel()->rowCount(), 0);
}

void DeviceModelsTest::DeletedDeviceIsFoundWhileItsRowGoes()
{
    // The row count of zero expected at the end needs a list without devices from earlier tests.
    IAbstractDevice* device = Encoders().AddDevice("Gate", At("10.0.0.1"));
    Settle();
    CPublicClientController& controller = Controller();
    const CIEncodeDeviceMgrModel& model = *controller.GetEncoderMgrModel();
    const auto find = [&] { return controller.GetIDeviceByID(device->GetID(), Device::EncodingDevice); };
    QCOMPARE(find(), device);
    QCOMPARE(controller.GetIDeviceByID(device->GetID(), Device::DecodingDevice), nullptr);

    IAbstractDevice* found = nullptr;
    // The shared model outlives this test, while the lambda below refers to local variables. The
    // connection ends with this receiver, so it can't be called after them.
    const QObject receiver;
    connect(&model, &QAbstractItemModel::rowsAboutToBeRemoved, &receiver, [&](const QModelIndex&, int row, int) {
        // The signal comes while the row still exists, so its ID can be read here. Since found
        // starts as null, the test also fails if the signal never comes for this device.
        if (model.index(row, 0).data(ItemRole::DeviceId).toUInt() == device->GetID().AsUnsigned())
            found = find();
    });
    QVERIFY(Encoders().DeleteDevice(device->GetID()));
    QTRY_COMPARE(model.rowCount(), 0);
    QCOMPARE(found, device);
    QCOMPARE(find(), nullptr);
}

void DeviceModelsTest::CallersKeepTheirRoles()
{
    IAbstractDevice* device = Encoders().AddDevice("Gate", At("10.0.0.1"));
    CIEncodeDeviceMgrModel model({true, true, false}, &Encoders());
    // This role belongs to the caller, not to the manager. A rename and a login, which adds eight
    // camera rows, must update the device's row without wiping it, as replacing the item would.
    QVERIFY(model.setData(model.index(0, 0), "own", ItemRole::FirstButtonText));
    QVERIFY(Encoders().ModifyDevice(device->GetID(), "Gatehouse", At("10.0.0.1")));
    LogIn(*device);
    QTRY_COMPARE(model.rowCount(model.index(0, 0)), 8);
    QCOMPARE(model.index(0, 0).data(), QVariant("Gatehouse"));
    QCOMPARE(model.index(0, 0).data(ItemRole::FirstButtonText), QVariant("own"));
}

void DeviceModelsTest::PictureIsTaken()
{
    IAbstractDevice* device = &AddDevice();
    CIEncodeDeviceMgrModel model({true, true, false}, &Encoders());
    SentrelGUIToolkit::CCombinationModel combination;
    combination.AddModel(&model);
    // The index is persistent because it is used across event loop turns, in which rows may
    // change. It leads through the combination to the first channel of the first device.
    const QPersistentModelIndex channel = combination.index(0, 0, combination.index(0, 0));
    const auto picture = [&] { return channel.data(ItemRole::SnapshotPath); };

    // Reading the role is enough to ask for a picture; it stays invalid until one has been taken.
    QTRY_VERIFY(picture().isValid());
    const QString first = picture().toString();
    QVERIFY2(QFile::exists(first), qPrintable(first));
    // Setting an invalid value through the combination must reach the model below and drop the old
    // picture. The next read asks for another, which gets a path of its own.
    QVERIFY(combination.setData(channel, QVariant(), ItemRole::SnapshotPath));
    QTRY_VERIFY(picture().isValid());
    QVERIFY(picture() != first && QFile::exists(picture().toString()));

    // A logged out device can give no picture, yet the request must still come to an end.
    device->Logout();
    QVERIFY(combination.setData(channel, QVariant(), ItemRole::SnapshotPath));
    QTRY_COMPARE(picture(), QVariant(""));
}

void DeviceModelsTest::SlowDeviceHoldsNoModelUp()
{
    IAbstractDevice* device = &AddDevice();
    Site("slow Gate 3600000");
    // Held by pointer so that the model can be deleted in the middle of a call.
    auto model = std::make_unique<CIEncodeDeviceMgrModel>(EncodeDeviceParam{true, true, false}, &Encoders());
    QTRY_VERIFY(Site("state Gate").contains("1 calls waiting"));
    model.reset();
    // The call still waits after the deletion, which proves that the destructor didn't wait for
    // it. The delay is then lifted, so the call needn't outlast the test.
    QVERIFY(Site("state Gate").contains("1 calls waiting"));
    Site("slow Gate 0");
    device->Logout();
}

void DeviceModelsTest::SlowDevicesHoldNoPictureUp()
{
    constexpr int SlowDevices = 40;
    QByteArray site = SmallSite();
    for (int number = 1; number <= SlowDevices; ++number) {
        // Each device goes in before the closing tag, and arg() fills both places: number 7 gets
        // the name 7 and the address 10.0.1.7.
        site.replace("</site>",
            QString("<device name='%1' address='10.0.1.%1'><camera name='1'/></device></site>").arg(number).toUtf8());
    }
    // The site is passed at the start, so the client has to be started anew to get the larger one.
    StopClient();
    StartClient({.Site = site, .Pages = false});
    for (int number = 1; number <= SlowDevices; ++number)
        AddDevice(std::to_string(number));
    AddDevice();
    // The delay comes only after the devices were added, so that adding them isn't held up.
    for (int number = 1; number <= SlowDevices; ++number)
        Site(QString("slow %1 3600000").arg(number));

    const CIEncodeDeviceMgrModel model({true, true, false}, &Encoders());
    // Gate was added last, so its row is 40, behind the slow rows 0 to 39. Its picture must arrive
    // although forty requests before it get no answer.
    const QModelIndex gate = model.index(SlowDevices, 0);
    QTRY_VERIFY(model.index(0, 0, gate).data(ItemRole::SnapshotPath).isValid());
    Site("offline *");
}

void DeviceModelsTest::LongUpdatesLeaveTheWindowATurn()
{
    QStringList order;
    const auto post = [&](const char* name) {
        CModelUpdates::Post(*this, [&order, name] {
            COwnTime own;
            // An update counts as long by the time that COwnTime reports, here at least 50
            // milliseconds.
            for (double worked = 0; worked < 50;) // milliseconds
                worked += own.Take();
            order << name;
        });
    };
    QTimer window;
    connect(&window, &QTimer::timeout, &window, [&] {
        // Stopping the timer makes it fire once, so "window" stands in the list a single time. If
        // both updates ran in one go, it would come after "second".
        window.stop();
        order << "window";
    });
    window.start(0);
    post("first");
    post("second");
    // Both updates write to the local list, so they have to be finished before this function
    // returns.
    Settle();
    QCOMPARE(order, QStringList({"first", "window", "second"}));
}

// Devices come, go, log in and lose their cameras while the models are built and deleted, in any order.
void DeviceModelsTest::ModelsFollowAnyChanges()
{
    // A fixed seed gives the same series of numbers in each run.
    QRandomGenerator random(7);
    std::vector<std::unique_ptr<CAbstractDeviceMgrModel>> models;
    std::vector<std::unique_ptr<QAbstractItemModelTester>> testers;
    const auto addModel = [&] {
        if (random.bounded(2))
            models.push_back(
                std::make_unique<CIEncodeDeviceMgrModel>(EncodeDeviceParam{true, true, true}, &Encoders()));
        else
            models.push_back(std::make_unique<CICascadeServerManagerModel>(
                CascadeServerParam{bool(random.bounded(2)), true, true, true, true}, &Cascades()));
        // The tester is added in step with its model, so equal indexes in the two vectors belong
        // together.
        testers.push_back(std::make_unique<QAbstractItemModelTester>(models.back().get(), Strict));
    };
    const auto change = [&](IAbstractDeviceManager& manager, Device::DeviceCategory category,
                            const std::string& address) {
        // Below three devices one is added; otherwise a draw deletes one in a third of the cases
        // and logs one in in the rest. The count thus moves between two and three once it has got
        // there.
        const auto devices = manager.GetDevices(category);
        if (devices.size() < 3)
            manager.AddDevice("New", {0, address, 8000, "admin", "secret", std::to_string(random.generate())});
        else if (random.bounded(3) == 0)
            manager.DeleteDevice(devices[random.bounded(int(devices.size()))]->GetID());
        else
            devices[random.bounded(int(devices.size()))]->Login();
    };
    for (int round = 0; round < 150; ++round) {
        change(Encoders(), Device::EncodingDevice, "10.0.0.1");
        change(Cascades(), Device::CascadingServer, "10.0.0.3");
        // Every tenth round may cut or restore the connection, so logins fail in some stretches
        // and succeed in others.
        if (round % 10 == 0)
            Site(random.bounded(2) ? "offline Gate" : "online Gate");
        if (random.bounded(3) == 0)
            addModel();
        if (models.size() > 6) {
            // With seven models one goes, whichever it is, so old and new ones both meet the
            // changes. The same index is erased from both vectors to keep the pairs together.
            const int gone = random.bounded(int(models.size()));
            models.erase(models.begin() + gone);
            testers.erase(testers.begin() + gone);
        }
        // Lets results and updates arrive between the changes, so that they mix with changes still
        // to come.
        QCoreApplication::processEvents();
    }
    // From here on the state is brought to a known end: connected again, and each remaining device
    // logged in.
    Site("online Gate");
    for (const auto& [manager, category] :
        {std::pair(&Encoders(), Device::EncodingDevice), std::pair(&Cascades(), Device::CascadingServer)}) {
        for (IAbstractDevice* device : manager->GetDevices(category))
            LogIn(*device);
    }
    Settle();
    // These three are built after the last change and serve as the measure. The third covers the
    // cascade models whose first flag was drawn as false.
    const CIEncodeDeviceMgrModel encoders({true, true, true}, &Encoders());
    const CICascadeServerManagerModel cascades({true, true, true, true, true}, &Cascades());
    const CICascadeServerManagerModel boards({false, true, true, true, true}, &Cascades());
    // Rules out that the comparisons below pass on empty trees.
    QVERIFY(encoders.rowCount() > 0 && cascades.rowCount() > 0);
    for (const auto& model : models) {
        const QStringList rows = Rows(*model);
        QVERIFY(rows == Rows(encoders) || rows == Rows(cascades) || rows == Rows(boards));
    }
}

SENTREL_CLIENT_TEST_MAIN(DeviceModelsTest)
#include "DeviceModelsTest.moc"
