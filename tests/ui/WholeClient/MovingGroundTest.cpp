/*
 * Opens one client dialog per test row, lets a peer interfere before the data is saved, and checks
 * what the client made of it. A row pairs an entry of GetDialogs with a deed from Deeds, or with
 * the word "forbidden". BuildWorld restores the same site first, then Open leads to the dialog,
 * Fill enters the data, the deed runs through m_meanwhile and Save confirms. ReadWorld turns the
 * state into sorted text lines. The lines read right after the deed are edited by the row's
 * Outcome and must equal those read at the end, so the order of deed, reading and saving is what
 * the test rests on.
 */
#include "controller/plugin/PluginManager.h"
#include "fixtures/client/Client.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/PicLabelList.h"
#include "ui/AlarmTools/DeviceSetalarm.h"
#include "ui/FileExplorers/Explorer.h"
#include "ui/Groups/GroupTab.h"
#include "ui/Groups/ImportResourceDialog.h"
#include "ui/MainWindow/Title/SystemMenu.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/ScheduleTemplates/ScheduleDbMgr.h"
#include "ui/Servers/NVRManage.h"
#include "ui/Servers/SMSManage.h"
#include "ui/Trees/GroupTreeView.h"
#include "ui/UserManage/UserManagement.h"

#include <QComboBox>
#include <QFileDialog>
#include <QMenu>

using namespace fixtures;
using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;

namespace {

// Each dialog is opened for the thing "Old". Nobody may touch what is beside it.
const QByteArray TheSite = R"(<site user="admin" password="secret">
    <device name="Gate" address="10.0.0.1"><camera name="1"/><camera name="2"/><camera name="3"/>
        <input name="Bell"/><input name="Loop"/></device>
    <device name="Old" address="10.0.0.2"><camera name="1"/></device>
    <device name="Next" address="10.0.0.3"/>
    <device name="Vault" kind="storage" type="202" address="10.0.0.4"/>
    <device name="Cellar" kind="storage" type="202" address="10.0.0.5"/>
</site>)";

const QString Mine = "Mine"; // what the operator types

// Goes by camera IDs, because a group may bear the same name as a camera. The first camera of that
// name is returned.
Rivet::CScopedRefptr<CCamera> Camera(const std::string& name)
{
    for (const ID id : CameraIDs()) {
        if (const auto camera = Groups().FindCamera(id); camera->GetName() == name)
            return camera;
    }
    FailAtOnce("There is no camera " + QString::fromStdString(name));
}

// Asks the simulated site for the record of one channel of Gate as hex text, decodes it and reads
// a single byte, so a number of days must fit into the lowest byte.
int DaysKept(int channel)
{
    constexpr int KeepDays = 492; // its place in the record
    const QString record = Site(QString("records Gate 1004 %1").arg(channel));
    return QByteArray::fromHex(record.toLatin1()).at(KeepDays);
}

// An empty name gives the folder itself, which is how ReadClient and BuildWorld call it.
QString InCopies(const QString& name)
{
    return SentrelGUIToolkit::GetTargetPathFile("copies/" + name);
}

// Reads what the client itself has stored, written and sent.
QList<QVariant> ReadClient()
{
    const QStringList templates = CScheduleDbMgr::Instance()->GetTemplateNames(ScheduleTemplateKind::Record);
    // With no template stored, value(0) is an empty string and the fact is the bare word
    // "template:". The "Templates Edit" row relies on that when it puts the new name right behind
    // the colon.
    return {"template:" + templates.value(0),
        QString("copies:%1").arg(QDir(InCopies({})).entryList(QDir::Files).size()),
        QString("imports:%1").arg(Modexa::PreparedFiles::WaitingDatabases().size()),
        QString("mails:%1").arg(CUiSingleton<CEmailManager>::Instance()->GetEmails().size())};
}

// All that the dialogs could change, a line for each thing: its kind, its name and the rest.
QStringList ReadWorld()
{
    QStringList lines;
    // Joins everything with single blanks, so that a device gives a line such as "device Old
    // <password> armed". The outcomes below find and edit the lines by this form: the kind comes
    // first, then the name between two blanks.
    const auto add = [&](const char* kind, const std::string& name, const QList<QVariant>& facts) {
        QString line = QString("%1 %2").arg(kind, QString::fromStdString(name));
        for (const QVariant& fact : facts)
            line += ' ' + fact.toString();
        lines << line;
    };
    const auto text = [](const std::string& value) { return QString::fromStdString(value); };
    for (const UserStruct& user : Users().GetAllUserStructs())
        add("account", user.Name, {text(user.Password), user.Role});
    for (const auto& group : Groups().GetGroups()) {
        // The place must stay the last fact of group, camera and input lines, since Remove and
        // Empty take the last word of a group's line to find what lies in it. The prefix keeps IDs
        // apart: a line ending with "in:14" does not end with "in:4".
        const QString place = QString("in:%1").arg(int(group->GetID()));
        add("group", group->GetName(), {place});
        for (const auto& camera : group->GetCameras())
            add("camera", camera->GetName(),
                {QString("stream:%1").arg(camera->GetStreamType()), camera->GetProtocolType(), int(camera->GetSMSID()),
                    place});
        for (const auto& input : group->GetAlarmInputs())
            add("input", input->GetName(), {place});
    }
    for (const IAbstractDevice* device : Encoders().GetDevices(Device::EncodingDevice))
        add("device", device->GetName(),
            {text(device->GetLoginParam().UserPwd), device->IsGuard() ? "armed" : "disarmed"});
    for (const auto& server : The<CStorageServerManager>().GetStorageServers())
        add("store", server->GetName(), {text(server->GetLoginParam().UserPwd)});
    for (const auto& server : The<CSMSManager>().GetStreamMediaServers())
        add("relay", server->GetName(), {server->GetPort()});
    // The three channels of Gate. BuildWorld makes channel 1 the camera "Old" and channel 2 the
    // camera "Beside".
    for (const int channel : {1, 2, 3})
        add("schedule", std::to_string(channel), {QString("days:%1").arg(DaysKept(channel))});
    // Counts the configuration calls that the device "Old" has received since BuildWorld cleared
    // the list of calls.
    add("writes", "Old", {SiteCalls("Old SetDVRConfig").size()});
    add("client", "Old", ReadClient());
    // Sorted, so that a thing which was deleted and added again at another position makes no
    // difference by its order.
    lines.sort();
    return lines;
}

// What a peer does to the thing "Old" of each kind. One that is gone is followed by another, which gets its place.
using Deed = void (*)();
// The outer key is both the Thing of a Dialog and the first word of its line in ReadWorld; the
// inner key becomes part of the test row's name. The deeds capture nothing and look things up by
// name or position when they run, so they depend on the order in which BuildWorld adds them. A
// "changed" deed keeps the name "Old", because the test finds the thing's line by kind and name.
const std::map<QString, std::map<QString, Deed>> Deeds = {
    {"client", {{"untouched", [] { }}}}, // which holds nothing that a peer could delete
    {"account",
        {{"gone",
             [] {
                 // The ID is read before the account goes. The comparison makes sure that "New"
                 // really takes it over, for only then would a dialog that remembers nothing but
                 // the ID hit the wrong account.
                 const int id = User("Old").GetID();
                 Users().DeleteUser(User("Old"));
                 QCOMPARE(AddAccount("New", UserRole::Operator).GetID(), id);
             }},
            {"changed", [] { User("Old").ModifyBasicInfo("Old", "changed", UserRole::Operator); }}}},
    {"group",
        {{"gone",
             [] {
                 Groups().DeleteGroup(Groups().FindGroupByName("Old")->GetID());
                 Groups().AddGroup("New", 0);
             }},
            {"moved", [] { Groups().SetGroupIndex(Groups().FindGroupByName("Old")->GetID(), 1); }}}},
    {"camera",
        {{"gone", [] { Groups().RemoveCamera(Camera("Old")->GetID()); }},
            {"moved",
                [] {
                    // After the move the camera's line ends with the place of "Next", and the
                    // dialog's change is expected there.
                    const auto camera = Camera("Old");
                    Groups().MoveCamera(
                        camera->GetID(), camera->GetGroupID(), Groups().FindGroupByName("Next")->GetID(), 0);
                }},
            {"changed", [] { Camera("Old")->Modify("Old", 0, 1, ID()); }}}},
    {"input",
        {{"gone", [] { Groups().RemoveAlarmInput(Groups().FindGroupByName("Old")->GetAlarmInputs()[0]->GetID()); }},
            {"moved",
                [] {
                    const auto input = Groups().FindGroupByName("Old")->GetAlarmInputs()[0];
                    Groups().MoveAlarmInput(
                        input->GetID(), input->GetGroupID(), Groups().FindGroupByName("Next")->GetID(), 0);
                }}}},
    {"device",
        {{"gone",
             [] {
                 // Index 1 is "Old", since BuildWorld adds Gate, Old and Next in this order. The
                 // login is copied before the deletion, because the reference must not be used
                 // after it.
                 const IAbstractDevice& old = *Encoders().GetDevices(Device::EncodingDevice)[1];
                 const LoginParamStruct login = old.GetLoginParam();
                 Encoders().DeleteDevice(old.GetID());
                 Encoders().AddDevice("New", login);
             }},
            {"changed",
                [] {
                    const IAbstractDevice& old = *Encoders().GetDevices(Device::EncodingDevice)[1];
                    LoginParamStruct login = old.GetLoginParam();
                    login.UserPwd = "changed";
                    // The device itself takes the new password before the client is given it, so
                    // that both agree when the client uses the changed login.
                    Site("password Old changed");
                    Encoders().ModifyDevice(old.GetID(), "Old", login);
                }}}},
    {"store",
        {{"gone",
             [] {
                 // Index 0 is "Old", the first storage server that BuildWorld adds. "New" gets the
                 // same login, so only the identity differs.
                 const auto old = The<CStorageServerManager>().GetStorageServers()[0];
                 The<CStorageServerManager>().DeleteStorageServer(old->GetID());
                 The<CStorageServerManager>().AddStorageServer("New", old->GetLoginParam());
             }},
            {"changed",
                [] {
                    const auto old = The<CStorageServerManager>().GetStorageServers()[0];
                    LoginParamStruct login = old->GetLoginParam();
                    login.UserPwd = "changed";
                    old->Modify("Old", login);
                }}}},
    {"relay",
        {{"gone",
             [] {
                 // The successor has the address and port of the deleted server, so a dialog
                 // cannot tell them apart by these.
                 The<CSMSManager>().DeleteStreamMediaServer(The<CSMSManager>().GetStreamMediaServers()[0]->GetID());
                 The<CSMSManager>().AddStreamMediaServer("New", "10.0.1.1", 554);
             }},
            {"changed", [] { The<CSMSManager>().GetStreamMediaServers()[0]->Modify("Old", "10.0.1.1", 555); }}}},
};

// What the confirmed dialog makes of the thing's line, and of the others that hang on it.
using Outcome = std::function<void(QStringList& world, const QString& line)>;

// The blanks around the name keep the kind and the facts untouched: "camera Old stream:0 0 -1
// in:4" becomes "camera Mine stream:0 0 -1 in:4". The line must be in the world, since the result
// of indexOf is used unchecked.
void Rename(QStringList& world, const QString& line)
{
    world.replace(world.indexOf(line), QString(line).replace(" Old ", ' ' + Mine + ' '));
}

void Remove(QStringList& world, const QString& line)
{
    world.removeOne(line);
    // A group takes along whatever lies in it. For "group Old in:4" the lines of its cameras and
    // alarm inputs go too, as they also end with "in:4".
    if (line.startsWith("group "))
        world.removeIf([place = line.section(' ', -1)](const QString& other) { return other.endsWith(place); });
}

Outcome OneMore(const QString& fact)
{
    // The thing's own line is ignored, because the counter stands in the line of the client: "Save
    // As" is opened for a camera, yet it raises " copies:1" to " copies:2". The fact must occur
    // somewhere in the world, for the result of the search is dereferenced at once.
    return [fact](QStringList& world, const QString&) {
        const QRegularExpression pattern("( " + fact + ":)(\\d+)");
        QString& line = *std::ranges::find_if(world, [&](const QString& other) { return other.contains(pattern); });
        line.replace(pattern, QString(" %1:%2").arg(fact).arg(pattern.match(line).captured(2).toInt() + 1));
    };
}

// The group stays.
void Empty(QStringList& world, const QString& line)
{
    // Alarm inputs in the same place stay as well, since only lines of cameras are removed.
    world.removeIf([place = line.section(' ', -1)](
                       const QString& other) { return other.startsWith("camera ") && other.endsWith(place); });
}

} // namespace

// A peer deletes, moves or changes what a dialog was opened for, or takes the operator's rights. The confirmed dialog
// changes that thing as it was entered, or says why not; and nothing else.
class MovingGroundTest : public QObject {
    Q_OBJECT

    struct Dialog {
        const char* Name;
        // A key of Deeds, and the first word of the thing's line in ReadWorld.
        const char* Thing;
        std::function<void()> Open; // returns when all is saved
        // Runs before the peer's deed, so the operator enters his data while the dialog still
        // shows the old state.
        std::function<void(QWidget&)> Fill;
        // Applied only if the operator kept his rights and the thing is still there after the
        // deed. Otherwise the world must stay as the peer left it.
        Outcome Result;
        std::function<void(QWidget&)> Save = Confirm; // none: the dialog is closed, and its page saves
    };

    // Owns the page that Open made until the test resets it or another Open replaces it.
    std::unique_ptr<QWidget> m_ownPage;
    std::function<void()> m_meanwhile; // what the peer is still going to do

    // Creates a page, shows it and waits until it has settled. The typed reference is taken before
    // the pointer moves into m_ownPage, which knows the page as a plain QWidget; it is valid as
    // long as m_ownPage holds that page.
    template <class Page, class... Arguments> Page& Open(Arguments... arguments)
    {
        auto page = std::make_unique<Page>(arguments...);
        Page& opened = *page;
        m_ownPage = std::move(page);
        Show(opened);
        Follow();
        return opened;
    }

    static void Follow()
    {
        Settle();
        QCoreApplication::processEvents(); // tables follow their trees
    }

    // Waits for the row, since a view may be filled some time after its page is shown, and looks
    // it up again for the selection. The column says where the text is searched. A failed wait
    // leaves this method only, and the caller goes on.
    static void Select(const QWidget& page, const char* view, const QString& text = "Old", int column = 0)
    {
        auto& list = Find<QTreeView>(page, view);
        QTRY_VERIFY(FindRow(list, text, column).isValid());
        list.setCurrentIndex(FindRow(list, text, column));
        Follow();
    }

    // The groups and the cameras bear the same names.
    static void SelectCamera(const QWidget& page, int row = 0)
    {
        // A search for "Old" could end at the group, so the camera is reached from "Beside", a
        // name that no group has. Both are siblings in the group "Old": row 0 is the camera "Old"
        // and row 1 is "Beside".
        auto& tree = Find<QTreeView>(page, "m_pGroupView");
        QTRY_VERIFY(FindRow(tree, "Beside").isValid());
        tree.setCurrentIndex(FindRow(tree, "Beside").siblingAtRow(row));
        Follow();
    }

    static void ChooseFromMenu(const QWidget& dialog, const QString& text)
    {
        // Leaves the loop with the first match, so the list of entries is not walked any further
        // once the triggered dialog has done its work.
        for (QAction* entry : Find<CGroupTreeView>(dialog, "m_pGroupView").GetMenu()->actions()) {
            if (entry->text() == text)
                return entry->trigger();
        }
        FailAtOnce("There is no entry " + text);
    }

    void OnAccount(const char* button)
    {
        const QWidget& page = Open<CUserManagement>(nullptr);
        // In this list the account's name is looked for in column 1.
        Select(page, "m_pUserTreeView", "Old", 1);
        Click(page, button);
    }

    // The group tree is selected first, because the table shows what belongs to the selected row.
    // With the row "Alarm Input" the same table offers the alarm inputs, and the "Old" found there
    // is an input instead of a camera.
    void OnGroupTab(const char* row, const char* button)
    {
        const QWidget& page = Open<CGroupTab>();
        Select(page, "m_pGroupTreeView", row);
        Select(page, "m_pCameraTableView");
        Click(page, button);
    }

    void OnGroupOfTab()
    {
        const QWidget& page = Open<CGroupTab>();
        auto& tree = Find<CGroupTreeView>(page, "m_pGroupTreeView");
        // Emits the tree's own signal for the row of the group, so no mouse position has to be
        // worked out.
        emit tree.SignalItemDoubleClicked(FindRow(tree, "Old"));
    }

    void InImport(const QString& kind, const QString& entry)
    {
        const QWidget& dialog = Open<CImportResourceDialog>(nullptr, 0);
        if (kind == "group")
            Select(dialog, "m_pGroupView");
        else
            SelectCamera(dialog);
        ChooseFromMenu(dialog, entry);
    }

    void OnDevice(const char* button)
    {
        // The page belongs to the first plugin and is only shown here. It never enters m_ownPage,
        // so the reset at the end of the test does not destroy it.
        QWidget& page = *The<CPluginManager>().GetManagerPlugins().front()->GetDeviceFrame()->GetWidget();
        Show(page);
        Select(page, "m_pTableView");
        Click(page, button);
    }

    // Serves the storage servers and the stream media servers alike, as both pages call their
    // table m_pTableViewNVR.
    template <class Page> void OnServer(const char* button)
    {
        const QWidget& page = Open<Page>(nullptr);
        Select(page, "m_pTableViewNVR");
        Click(page, button);
    }

    // The page has a save button of its own, so there are two moments for the deed. Usually the
    // dialog's handler has already run it and m_meanwhile is empty. If the row has no Save, the
    // deed is still waiting and runs here, after the dialog has closed and before the page saves.
    void OnSchedule(int camera, const char* button)
    {
        const auto& page = Open<Sentrel::CRecordSchedule>(nullptr);
        SelectCamera(page, camera);
        // The save button becomes enabled some time after a camera is selected; clicking earlier
        // would meet a page that is not ready.
        QTRY_VERIFY(Find(page, "m_pBtnSave").isEnabled());
        Click(page, button);
        if (m_meanwhile)
            std::exchange(m_meanwhile, nullptr)();
        Click(page, "m_pBtnSave");
    }

    static void InSystemMenu(const QString& text)
    {
        // Declared before the menu that is given its address, so it is destroyed after the menu.
        QAction lock;
        const Sentrel::CSystemMenu menu(&lock, nullptr);
        for (QAction* entry : menu.actions()) {
            if (entry->text() == text)
                entry->trigger();
        }
    }

    void OnSnapshot(const char* button)
    {
        const QWidget& page = Open<CSnapShotExplorer>(nullptr);
        Select(page, "m_pGroupView");
        // The search has to come before the selection, so that the picture which BuildWorld filed
        // for the camera "Old" is in the list.
        Click(page, "m_pSearchBtn");
        auto& pictures = Find<SentrelGUIToolkit::CPicLabelList>(page, "m_pPicList");
        pictures.SetPicSelected(pictures.GetFirstPicLsh());
        Click(page, button);
    }

    // Builds the table anew at each call. The test's data function and the test itself both call
    // it and share nothing but the index of a row, so the order of the rows must not depend on the
    // state of the client.
    std::vector<Dialog> GetDialogs()
    {
        // Without a text it types Mine, the very name that Rename puts into the expected line.
        const auto type = [](const char* field, const QString& text = Mine) {
            return [=](QWidget& dialog) { Type(dialog, field, text); };
        };
        const auto tick = [](const char* camera) {
            return [camera](QWidget& dialog) {
                auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
                QModelIndex row = FindRow(tree, camera);
                // The search by name may stop at a group, which has no parent in this tree. Its
                // first child is then taken, which for "Old" is the camera "Old". A camera that
                // was found directly, such as "Beside", is used as it is.
                if (!row.parent().isValid()) // the group of this name
                    row = row.model()->index(0, 0, row);
                tree.model()->setData(row, Qt::Checked, Qt::CheckStateRole);
            };
        };
        // Confirms within Fill, since "Copy to" has no Save: its dialog must be closed before the
        // peer acts, and OnSchedule saves the page afterwards.
        const auto tickAndConfirm = [tick](QWidget& dialog) {
            tick("Old")(dialog);
            Click(dialog, "m_pCheckBoxItem1");
            Confirm(dialog);
        };
        const auto nothing = [](const QWidget&) { };
        const auto chooseSubStream = [](const QWidget& dialog) {
            Find<QComboBox>(dialog, "m_pComboxStreamType").setCurrentIndex(1);
        };
        // Edits every line that matches and ignores the thing's own line. The text may refer to
        // captured parts, so "\\1 stream:1" keeps the front of the camera's line and alters the
        // stream alone.
        const auto replace = [](const char* pattern, const QString& text) {
            return
                [=](QStringList& world, const QString&) { world.replaceInStrings(QRegularExpression(pattern), text); };
        };
        const Outcome relay = [](QStringList& world, const QString&) {
            // The server's ID is known only at run time and is read when the outcome is applied.
            // With ID 7, "camera Beside stream:0 0 -1 in:4" becomes "camera Beside stream:0 0 7
            // in:4".
            const int server = The<CSMSManager>().GetStreamMediaServers()[0]->GetID();
            world.replaceInStrings(QRegularExpression("^(camera Beside .*) -1 "), QString("\\1 %1 ").arg(server));
        };
        // Adds the line of a camera with its initial settings. The place is taken from the line of
        // the group "Old" and not from the thing, which may be a device: with "group Old in:4" the
        // new line ends with "in:4".
        const auto addTo = [](const char* camera) {
            return [camera](QStringList& world, const QString&) {
                const QString group = world.filter(QRegularExpression("^group Old ")).value(0).section(' ', -1);
                world << QString("camera %1 stream:0 0 -1 %2").arg(camera, group);
            };
        };
        const auto tickDevice = [](const QWidget& dialog) {
            Click(dialog, "m_pCheckbox");
            auto& devices = Find<QTreeView>(dialog, "m_pTableView");
            devices.model()->setData(FindRow(devices, "Old"), Qt::Checked, Qt::CheckStateRole);
        };
        // Stands in for Confirm in the "Remote Configuration" row. The click is expected to cause
        // one configuration call, so the line becomes "writes Old 1".
        const auto setClock = [](const QWidget& dialog) { Click(dialog, "m_pBtnSyncTime"); };
        const auto untick = [](const QWidget& dialog) {
            auto& devices = Find<QTreeView>(dialog, "m_pViewEncoderSetalarm");
            devices.model()->setData(FindRow(devices, "Old"), Qt::Unchecked, Qt::CheckStateRole);
        };
        // Picks the third channel of Gate, hence the expected camera "Gate_3".
        const auto chooseChannel = [](const QWidget& dialog) {
            Click(dialog, "m_pBtnListView");
            Select(dialog, "m_pDeviceTreeView", "3");
        };
        // The cast to a reference throws if the window is anything but a QFileDialog, so a wrong
        // window cannot pass unnoticed.
        const auto choose = [](const QString& name) {
            return [name](QWidget& dialog) { dynamic_cast<QFileDialog&>(dialog).selectFile(InCopies(name)); };
        };
        const auto import = [](const QWidget& dialog) { Click(dialog, "m_pBtnImportSelect"); };
        // A row with five values is saved by Confirm, a sixth value names another way, and nullptr
        // leaves the saving to the page. As an example, "Advanced Settings" types 7 for the camera
        // "Old" on channel 1, so "schedule 1 days:30" has to become "schedule 1 days:7" while
        // channels 2 and 3 keep their lines.
        return {
            {"Modify User", "account", [this] { OnAccount("pModifyBtn"); }, type("pUserName"), Rename, Cancel},
            {"Remove User", "account", [this] { OnAccount("pRemoveBtn"); }, nothing, Remove},
            {"Modify Group", "group", [this] { OnGroupOfTab(); }, type("m_pEditName"), Rename},
            {"Delete Group", "group", [this] { OnGroupTab("Old", "m_pDeleteGroupBtn"); }, nothing, Remove},
            {"Add Group of a device", "device", [this] { OnGroupTab("Old", "m_pAddGroupBtn"); }, tickDevice,
                addTo("Old_1")},
            {"Import", "group", [this] { OnGroupTab("Old", "m_pBtnImport"); }, chooseChannel, addTo("Gate_3"), import},
            {"Modify Camera", "camera", [this] { OnGroupTab("Old", "m_pBtnModify"); }, type("m_pEditName"), Rename},
            {"Modify Camera's stream", "camera", [this] { OnGroupTab("Old", "m_pBtnModify"); }, chooseSubStream,
                replace("^(camera Old) stream:0", "\\1 stream:1")},
            {"Modify Alarm Input", "input", [this] { OnGroupTab("Alarm Input", "m_pBtnModify"); }, type("m_pEditName"),
                Rename},
            {"Import: Modify Group", "group", [this] { InImport("group", "Modify"); }, type("m_pEditName"), Rename},
            {"Import: Modify Camera", "camera", [this] { InImport("camera", "Modify"); }, type("m_pEditName"), Rename},
            {"Import: Delete", "group", [this] { InImport("group", "Delete"); }, nothing, Empty},
            {"Modify Device", "device", [this] { OnDevice("m_pBtnModify"); }, type("m_pLineEditDevName"), Rename},
            {"Device Setalarm", "device", [] { CDeviceSetalarm(nullptr).exec(); }, untick,
                replace("^(device Old .*) armed", "\\1 disarmed")},
            {"Remote Configuration", "device", [this] { OnDevice("m_pBtnRemoteCfg"); }, nothing,
                replace("^writes .*", "writes Old 1"), setClock},
            {"Delete Device", "device", [this] { OnDevice("m_pBtnDel"); }, nothing, Remove},
            {"Modify Storage Server", "store", [this] { OnServer<CNVRManage>("m_pBtnModify"); },
                type("m_pLineEditDevName"), Rename},
            {"Delete Storage Server", "store", [this] { OnServer<CNVRManage>("m_pBtnDel"); }, nothing, Remove},
            {"Modify Stream Media Server", "relay", [this] { OnServer<CSMSManage>("m_pBtnModify"); },
                type("m_pLineEditDevName"), Rename},
            {"Delete Stream Media Server", "relay", [this] { OnServer<CSMSManage>("m_pBtnDel"); }, nothing, Remove},
            {"Stream Media Server Config", "relay", [this] { OnServer<CSMSManage>("m_pBtnRemoteCfg"); }, tick("Beside"),
                relay},
            {"Advanced Settings", "camera", [this] { OnSchedule(0, "m_pBtnDVRRecordAdvance"); },
                type("m_plineEdit_Duration", "7"), replace("^schedule 1 .*", "schedule 1 days:7")},
            {"Copy to", "camera", [this] { OnSchedule(1, "m_pBtnCopyto"); }, tickAndConfirm,
                replace("^schedule 1 .*", "schedule 1 days:5"), nullptr},
            {"Templates Edit", "client", [this] { OnSchedule(0, "m_pBtnTemplateDVRRecord"); }, type("m_pEditName"),
                replace(" template:", " template:" + Mine)},
            {"Save As", "camera", [this] { OnSnapshot("m_pBtnSave"); }, choose("copy.jpg"), OneMore("copies")},
            {"Send E-mail", "client", [] { CSendEmailDlg(nullptr, {}, "Subject", "Text").exec(); },
                type("m_pEditReceivers", "ann@site.test"), OneMore("mails")},
            {"Export Client Config File", "client", [] { InSystemMenu("Export Client Config File"); },
                choose("site.zip"), OneMore("copies")},
            {"Import Client Config File", "client", [] { InSystemMenu("Import Client Config File"); }, choose("System"),
                OneMore("imports")},
        };
    }

    // Runs before each row, as a former row may have renamed, moved or deleted nearly anything.
    // Groups are cleared before the devices whose channels they hold.
    static void BuildWorld()
    {
        for (const auto& group : Groups().GetGroups())
            Groups().DeleteGroup(group->GetID());
        for (const IAbstractDevice* device : Encoders().GetDevices(Device::EncodingDevice))
            Encoders().DeleteDevice(device->GetID());
        for (const auto& server : The<CStorageServerManager>().GetStorageServers())
            The<CStorageServerManager>().DeleteStorageServer(server->GetID());
        for (const auto& server : The<CSMSManager>().GetStreamMediaServers())
            The<CSMSManager>().DeleteStreamMediaServer(server->GetID());
        // A former row leaves Anna signed in, and she is among the accounts deleted next.
        SignIn("root");
        for (const CUser* user : Users().GetUsers()) {
            if (user->GetName() != "root")
                Users().DeleteUser(*user);
        }
        Settle();

        // Takes back what the "changed" deed did to the simulated device, before the client adds
        // that device again.
        Site("password Old secret");
        const IAbstractDevice& gate = AddDevice("Gate");
        // The order counts: the deeds expect "Old" at index 1, behind Gate.
        for (const char* name : {"Old", "Next"})
            AddDevice(name);
        const auto channels = gate.GetChannels();
        // Channels 1 and 2 go to "Old" and channel 3 to "Next". So "Old" has a neighbour in its
        // own group, and there is another group to move things to.
        CGroup& old = AddGroup("Old", {channels[0], channels[1]});
        CGroup& next = AddGroup("Next", {channels[2]});
        old.GetCameras()[0]->SetName("Old");
        old.GetCameras()[1]->SetName("Beside");
        old.AddAlarmInput(gate.GetAlarmInputs()[0])->SetName("Old");
        next.AddAlarmInput(gate.GetAlarmInputs()[1]);
        The<CStorageServerManager>().AddStorageServer("Old", At("10.0.0.4"));
        The<CStorageServerManager>().AddStorageServer("Next", At("10.0.0.5"));
        The<CSMSManager>().AddStreamMediaServer("Old", "10.0.1.1", 554);
        The<CSMSManager>().AddStreamMediaServer("Next", "10.0.1.2", 554);
        CScheduleDbMgr::Instance()->SetTemplateNames(ScheduleTemplateKind::Record, {});
        Modexa::PreparedFiles::Refuse({"System"});
        // A fresh folder with the single file "System" makes the count of copies start at 1. Files
        // that an earlier row saved under the same names would otherwise be overwritten and the
        // count would not rise.
        QDir(InCopies({})).removeRecursively();
        QDir().mkpath(InCopies({}));
        QFile::copy(SentrelGUIToolkit::GetTargetPathFile("System"), InCopies("System"));
        The<CLocalDataManager>().GetLocalFile()->AddPictureFile(
            Camera("Old")->GetID(), "System", InCopies("System").toStdString(), std::time(nullptr), 1);
        // Comes after the devices were added, so that calls made while adding them are not counted
        // as writes of a dialog.
        Site("calls clear");
        // The byte 1e gives 30 days for channel 1 and the byte 05 in the next line gives 5 days
        // for channel 2. They differ, so that copying the schedule of "Beside" to "Old" can be
        // seen.
        Site("records Gate 1004 1 492 1e000000");
        Site("records Gate 1004 2 492 05000000");
        // Rights are granted for single cameras and devices, so these must exist by now. The
        // account "Old" is added last of all; its "gone" deed checks that the next account gets
        // the ID it frees.
        SignInWithAllRights();
        for (const char* name : {"Next", "Old"})
            AddAccount(name, UserRole::Operator);
    }

    // Grants three sorts of rights: those for the whole client, with -1 in place of a thing, those
    // for each camera and those for each device. A dialog that needs a further right must have it
    // listed here, or its rows would expect a change that the client refuses.
    static void SignInWithAllRights()
    {
        std::vector<UserPermissionStruct> rights;
        for (const int right :
            {Permission::DeviceManagement, Permission::GroupManagement, Permission::StreamMediaServerManagement,
                Permission::StorageServerManagement, Permission::SetRecordSchedule, Permission::UserManagement,
                Permission::SendEmail, Permission::ImportExportConfiguration})
            rights.push_back({right, -1, -1, {}});
        for (const ID camera : CameraIDs()) {
            for (const int right : {Permission::CameraConfiguration, Permission::BackupLocalSnapshot})
                rights.push_back({right, camera, -1, {}});
        }
        for (const IAbstractDevice* device : Encoders().GetDevices(Device::EncodingDevice))
            rights.push_back({Permission::DeviceParameterConfiguration, device->GetID(), device->GetDeviceCategory(),
                device->GetPID()});
        AddAccount("Anna", UserRole::Administrator, rights);
        SignIn("Anna");
    }

private slots:
    void initTestCase()
    {
        StartClient({.Site = TheSite});
        Controller().SetEnableDeviceMgr(Device::StorageServer, true);
        Controller().SetEnableDeviceMgr(Device::StreamMediaServer, true);
    }

    void TheThingIsChangedOrTheOperatorIsTold_data()
    {
        // A row carries only the index of the dialog and the name of the deed, and the test looks
        // both up again. "Modify User" yields three rows this way: changed, gone and forbidden. A
        // Thing without an entry in Deeds throws here.
        QTest::addColumn<int>("dialog");
        QTest::addColumn<QString>("deed");
        const std::vector<Dialog> dialogs = GetDialogs();
        for (int row = 0; row < int(dialogs.size()); ++row) {
            for (const auto& [deed, act] : Deeds.at(dialogs[row].Thing))
                QTest::addRow("%s, %s", dialogs[row].Name, qPrintable(deed)) << row << deed;
            QTest::addRow("%s, forbidden", dialogs[row].Name) << row << "forbidden";
        }
    }

    void TheThingIsChangedOrTheOperatorIsTold()
    {
        QFETCH(const int, dialog);
        QFETCH(const QString, deed);
        const Dialog opened = GetDialogs()[dialog];
        BuildWorld();

        QStringList expected;
        // Captures the locals of this test by reference. It is taken out of m_meanwhile by
        // std::exchange, either in the dialog's handler below or in OnSchedule, so it runs once.
        m_meanwhile = [&] {
            if (deed == "forbidden")
                User("Anna").SetPermissions({});
            else
                Deeds.at(opened.Thing).at(deed)();
            // The world is read when the deed has taken full effect and before anything is saved.
            // The notices that the deed itself caused are thrown away, so that what is told later
            // comes from the dialog.
            Settle();
            expected = ReadWorld();
            TakeNotices();
        };
        // Must be set up before Open is called, because Open returns only when the dialog has been
        // dealt with.
        InDialog([&](QWidget& window) {
            opened.Fill(window);
            if (!opened.Save)
                return;
            std::exchange(m_meanwhile, nullptr)();
            opened.Save(window);
        });
        opened.Open();
        Settle();

        // If the thing is gone there is no such line, value(0) is empty and no change is expected.
        // For "Modify Device, gone" the line of "New" must then stay exactly as the peer made it.
        const QString line = expected.filter(QRegularExpression(QString("^%1 Old ").arg(opened.Thing))).value(0);
        const bool isPossible = deed != "forbidden" && !line.isEmpty();
        if (isPossible)
            opened.Result(expected, line);
        // Outcomes rename lines or append new ones, which breaks the order that ReadWorld gives.
        expected.sort();
        QCOMPARE(ReadWorld().join('\n'), expected.join('\n'));
        const QString told = TakeNotices().join('\n') + TakeTip();
        // Deleting what is already gone may pass in silence, since the operator has what he
        // wanted. This goes by the dialog's name: "Remove User" lacks the word "Delete", so there
        // he must be told.
        const bool isGoneAsWished = deed == "gone" && QString(opened.Name).contains("Delete");
        // Where the change was impossible, some message has to appear, and it must not speak of
        // success.
        QVERIFY(isPossible || isGoneAsWished || (!told.isEmpty() && !told.contains("succe")));
        m_ownPage.reset();
    }
};

SENTREL_CLIENT_TEST_MAIN(MovingGroundTest)
#include "MovingGroundTest.moc"
