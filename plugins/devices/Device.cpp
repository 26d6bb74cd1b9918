/*
 * Keeps one device, and the boards of a cascading server, in step with what the device tells of
 * itself. OnLogin, OnDescribed and Refresh take the manager's change mutex, compare the
 * description with the elements or subsystems held, and bring the store, the memory and the
 * observers up to date. The manager's mutex guards the data for readers; it is released before
 * observers are told, since an observer that calls a getter such as GetName takes it itself.
 * Logins and logouts of boards are gathered in Changes and follow once the change mutex is free as
 * well.
 */
#include "devices/Device.h"

#include "api/ErrorCode.h"
#include "devices/AlarmInput.h"
#include "devices/Channel.h"
#include "devices/DecodeOutput.h"
#include "devices/DeviceManager.h"

#include <tuple>
#include <utility>

namespace sentrel {

// One element as the device describes it.
struct CDevice::Report {
    ElementRow row; // without an id
    bool online;
    bool talk;
};

// Subsystems that log in and out once no lock is held.
struct CDevice::Changes {
    // Only new boards count. Known ones try their login again by themselves, unless it was refused, and a missing one
    // may come back.
    bool isOnlyNew = false;
    std::vector<CDevice*> toLogIn;
    std::vector<CDevice*> toLogOut;
};

static bool IsDecoding(Device::DeviceCategory category)
{
    return category == Device::DecodingDevice || category == Device::DecodeSubsystem;
}

static bool IsDeviceEvent(int eventType)
{
    return eventType >= ClientEvent::FirstDeviceEvent && eventType <= ClientEvent::LastDeviceEvent;
}

static bool IsCascadingEvent(int eventType)
{
    return eventType >= ClientEvent::FirstCascadingEvent && eventType <= ClientEvent::LastCascadingEvent;
}

// A subsystem takes its login and guard from the server, not from its row, and enters itself in
// the server's list. That list is guarded by the manager's mutex, so the mutex must be held here
// once other threads can read the server.
CDevice::CDevice(CDeviceManager& manager, const DeviceRow& row, CDevice* server)
    : m_manager(manager)
    , m_server(server)
    , m_id(row.ID)
    , m_category(static_cast<Device::DeviceCategory>(row.Category))
    , m_boardNo(row.BoardNo)
    , m_state(row.Present ? State::Listed : State::Absent)
    , m_name(row.Name)
    , m_login(server ? server->m_login : row.LoginParam)
    , m_serialNo(row.SerialNo)
    , m_linkages(*this, 0, row.Category == Device::CascadingServer ? &IsCascadingEvent : &IsDeviceEvent)
    , m_session(*this, m_login, row.BoardNo, server ? server->IsGuard() : row.Guard)
{
    if (server)
        server->m_subsystems.push_back(this);
}

CDevice::~CDevice() = default;

std::string CDevice::GetPID() const
{
    return m_manager.GetPID();
}

std::string CDevice::GetName() const
{
    const std::shared_lock lock(m_manager.GetMutex());
    return m_name;
}

LoginParamStruct CDevice::GetLoginParam() const
{
    const std::shared_lock lock(m_manager.GetMutex());
    return IsListed() ? m_login : LoginParamStruct();
}

std::string CDevice::GetSN() const
{
    const std::shared_lock lock(m_manager.GetMutex());
    return IsListed() ? m_serialNo : std::string();
}

// Takes no lock itself, because GetLoginParam does. A device that is reached in another way than
// by address answers with the IP that its session knows.
std::string CDevice::GetAddress() const
{
    const LoginParamStruct login = GetLoginParam();
    return login.LoginMode == LoginBy::Address ? login.LoginAddress : GetLoginIP();
}

std::uint16_t CDevice::GetPort() const
{
    const LoginParamStruct login = GetLoginParam();
    return login.LoginMode == LoginBy::Address ? login.LoginPort : m_session.GetDevicePort();
}

// As long as neither the subsystem nor its server has a user ID, the server logs in instead; the
// subsystem's turn comes through the server's OnLogin.
bool CDevice::Login(bool priority)
{
    return WaitsForServer() ? m_server->Login(priority) : m_session.Login(priority);
}

// A subsystem without a user ID waits for its server first and gives up when that fails. Only then
// does it wait for its own session.
int CDevice::WaitForLogin()
{
    if (m_server && GetUserID() == -1 && m_server->WaitForLogin() == -1)
        return -1;
    return m_session.WaitForLogin();
}

void CDevice::GetLoginFailure(int& kind, int& code) const
{
    if (WaitsForServer())
        m_server->GetLoginFailure(kind, code);
    else
        m_session.GetLoginFailure(kind, code);
}

bool CDevice::SetGuard(bool arm)
{
    // Compared before the device is asked, as IsGuard may answer with the new state afterwards.
    // Arming a device that is armed already gives isNew = false: the device is asked again, but
    // nothing is written. If the device refuses, the store is not touched either.
    const bool isNew = arm != IsGuard();
    return AskForGuard(arm) && KeepGuard(arm, !isNew || m_manager.GetStore().UpdateGuards({{m_id, arm}}));
}

bool CDevice::AskForGuard(bool arm)
{
    return IsListed() ? m_session.SetGuard(arm) : Refuse(ErrorNo::Deleted);
}

// A server's subsystems follow it.
bool CDevice::KeepGuard(bool arm, bool isStored)
{
    // SetGuard writes only when the state changes, so after a failed write !arm is the state from
    // before.
    if (!isStored) {
        m_session.SetGuardLater(!arm);
        return false;
    }
    for (CDevice* subsystem : CopySubsystems())
        subsystem->m_session.SetGuardLater(arm);
    return true;
}

bool CDevice::GetEventLinkage(ClientLinkageParam* param, int eventType) const
{
    return m_linkages.Get(param, eventType);
}

bool CDevice::SetEventLinkage(int eventType, const ClientLinkageParam* param)
{
    return m_linkages.Set(eventType, param);
}

// Only absent boards are left out. SetDeleted turns those into deleted ones too, which is how a
// deleted server comes to list them again.
std::vector<IAbstractDevice*> CDevice::GetSubsystems(Device::DeviceCategory category) const
{
    const std::shared_lock lock(m_manager.GetMutex());
    std::vector<IAbstractDevice*> subsystems;
    for (CDevice* subsystem : m_subsystems) {
        if (subsystem->m_category == category && subsystem->m_state != State::Absent)
            subsystems.push_back(subsystem);
    }
    return subsystems;
}

std::vector<IAbstractDevice*> CDevice::GetEncodeSubsystems() const
{
    return GetSubsystems(Device::EncodeSubsystem);
}
std::vector<IAbstractDevice*> CDevice::GetDecodeSubsystems() const
{
    return GetSubsystems(Device::DecodeSubsystem);
}

// The kind and Element must belong together: CDeviceElement::Make chooses the class by the kind,
// and the static_cast checks nothing. The Locked getters are needed here, since the others would
// take the same mutex a second time.
template <class Element, class Interface> std::vector<Interface*> CDevice::GetElements(int kind) const
{
    const std::shared_lock lock(m_manager.GetMutex());
    std::vector<Interface*> elements;
    for (const auto& element : m_elements) {
        if (element->GetRowLocked().Kind == kind && element->IsListedLocked())
            elements.push_back(static_cast<Element*>(element.get()));
    }
    return elements;
}

std::vector<IAbstractChannel*> CDevice::GetChannels() const
{
    return GetElements<CChannel, IAbstractChannel>(ElementKind::Channel);
}

std::vector<IAbstractAlarmInput*> CDevice::GetAlarmInputs() const
{
    return GetElements<CAlarmInput, IAbstractAlarmInput>(ElementKind::AlarmInput);
}

std::vector<IAbstractDecodeOutput*> CDevice::GetDecodeOutputs() const
{
    return GetElements<CDecodeOutput, IAbstractDecodeOutput>(ElementKind::DecodeOutput);
}

// What tells an element from the others of its device. Local and IP numbers follow one another, and the zero channel
// comes last.
using ElementOrder = std::tuple<int, int, int, int>;

// The type weighs more than the number: within a kind, number 40 of type 0 comes before number 1
// of type 1. The name is no part of it, so a renamed element stays the same one, whereas one with
// another number is a new one.
static ElementOrder Order(const ElementRow& row)
{
    return {row.Kind, row.Type, row.No, row.Index};
}

// Inserts before the first element of higher order, so the list stays sorted: with numbers 1, 2
// and 4 of one type, number 3 goes before 4. Only the owning pointers move, so references to other
// elements stay valid.
CDeviceElement& CDevice::AddElementLocked(const ElementRow& row)
{
    const auto place = std::find_if(m_elements.begin(), m_elements.end(),
        [&](const auto& other) { return Order(row) < Order(other->GetRowLocked()); });
    CDeviceElement& element = **m_elements.insert(place, CDeviceElement::Make(*this, row));
    m_manager.AddElementLocked(element);
    return element;
}

void CDevice::Tell(int type, int failureKind, int failureCode) const
{
    IDeviceManagerObserver::Param param;
    param.Type = type;
    param.DeviceID = m_id;
    param.Category = m_category;
    param.FailureKind = failureKind;
    param.FailureCode = failureCode;
    m_manager.Tell(param);
}

// Reads the row without the manager's mutex. That works because callers hold the change mutex,
// under which ChangeElements alters the rows.
void CDevice::TellElement(int type, const CDeviceElement& element) const
{
    const ElementRow& row = element.GetRowLocked();
    m_manager.Tell({type, m_id, m_category, row.Kind, row.ID});
}

// The subsystems use the server's login, so their copies change with it under one lock. The
// sessions keep their old parameters until LoginAnew hands them the new ones.
void CDevice::SetData(const std::string& name, const LoginParamStruct& login)
{
    {
        const std::unique_lock lock(m_manager.GetMutex());
        m_name = name;
        m_login = login;
        for (CDevice* subsystem : m_subsystems)
            subsystem->m_login = login;
    }
    Tell(IDeviceManagerObserver::DeviceChanged);
}

// A copy lets the caller talk to sessions without holding the mutex. The pointers stay good
// because devices live as long as the process.
std::vector<CDevice*> CDevice::CopySubsystems() const
{
    const std::shared_lock lock(m_manager.GetMutex());
    return m_subsystems;
}

// All sessions get the new parameters and log out, but only this one logs in again. Once it is in,
// OnLogin finds the boards without a user ID and logs them in.
void CDevice::LoginAnew(const LoginParamStruct& login)
{
    std::vector<CDevice*> devices = CopySubsystems();
    devices.push_back(this);
    for (CDevice* device : devices) {
        device->m_session.SetLoginParam(login);
        device->m_session.Logout(true);
    }
    m_session.Login(true);
}

void CDevice::Close()
{
    m_session.Logout(true);
    m_session.Close();
    for (CDevice* subsystem : CopySubsystems())
        subsystem->Close();
}

// The boards go first, so observers hear of them before their server goes.
void CDevice::SetDeleted()
{
    for (CDevice* subsystem : m_subsystems)
        subsystem->Leave(State::Deleted);
    Leave(State::Deleted);
}

// State and online flags change under one lock, so no reader sees half of it. Without clearing the
// flags, a board that returns would show its old cameras as online before it has logged in.
void CDevice::Retire(State state)
{
    const std::unique_lock lock(m_manager.GetMutex());
    m_state = state;
    m_isNew = false;
    for (const auto& element : m_elements)
        element->SetOnlineLocked(false);
}

void CDevice::Leave(State state)
{
    // Read before Retire changes the state. A board that went absent was announced as gone then,
    // so deleting it later tells nothing a second time.
    const bool isTold = !IsListed();
    Retire(state);
    if (isTold)
        return;
    // Elements that are not present were reported gone earlier and are passed over.
    for (const auto& element : m_elements) {
        if (element->GetRowLocked().Present)
            TellElement(IDeviceManagerObserver::ElementGone, *element);
    }
    Tell(IDeviceManagerObserver::DeviceDeleted);
}

// Only elements whose state really changes are touched and told, so a repeated notice makes no
// noise. They are collected under the lock and told after it.
template <class Concerns> void CDevice::SetOnline(const Concerns& concerns, bool online)
{
    std::vector<const CDeviceElement*> changed;
    {
        const std::unique_lock lock(m_manager.GetMutex());
        for (const auto& element : m_elements) {
            const ElementRow& row = element->GetRowLocked();
            if (row.Present && element->IsOnlineLocked() != online && concerns(row)) {
                element->SetOnlineLocked(online);
                changed.push_back(element.get());
            }
        }
    }
    for (const CDeviceElement* element : changed)
        TellElement(online ? IDeviceManagerObserver::ElementOnline : IDeviceManagerObserver::ElementOffline, *element);
}

// A model that nobody knows is taken for what the operator says it is.
bool CDevice::AcceptsDeviceType(int typeCode) const
{
    static const std::map<int, Device::DeviceCategory> known{{101, Device::EncodingDevice},
        {102, Device::DecodingDevice}, {104, Device::CascadingServer}, {202, Device::StorageServer},
        {203, Device::StorageServer}, {2213, Device::StorageServer}};
    // Code 104 on a device entered as an encoding device is refused, as it is known to be a
    // cascading server; a code that is not in the table is accepted. A subsystem is accepted
    // whatever its code.
    const auto found = known.find(typeCode);
    return m_server || found == known.end() || found->second == m_category;
}

// Whether the device is still listed is asked under the change mutex, which is also held for
// deleting, so a login that completes late changes nothing. LoggedIn is told after the description
// is taken, so observers find the elements in place.
void CDevice::OnLogin(int, const TALV_DEVICE_INFO& info)
{
    Changes changes;
    {
        const std::scoped_lock change(m_manager.GetChangeMutex());
        if (!IsListed())
            return;
        TakeDescription(info, changes);
        Tell(IDeviceManagerObserver::LoggedIn);
    }
    FollowChanges(changes);
}

// Unlike OnLogin, this tells no LoggedIn and leaves missing boards listed. A known board is logged
// in only if it was absent and has come back.
void CDevice::OnDescribed(const TALV_DEVICE_INFO& info)
{
    Changes changes{.isOnlyNew = true};
    {
        const std::scoped_lock change(m_manager.GetChangeMutex());
        if (!IsListed())
            return;
        TakeDescription(info, changes);
    }
    FollowChanges(changes);
}

void CDevice::OnLoginFailed(int kind, int code)
{
    if (!IsListed())
        return;
    Tell(IDeviceManagerObserver::LoginFailed, kind, code);
    // Boards without a user ID wait for this login, so its failure is theirs too.
    for (const CDevice* subsystem : CopySubsystems()) {
        if (subsystem->IsListed())
            subsystem->Tell(IDeviceManagerObserver::LoginFailed, kind, code);
    }
}

void CDevice::OnLogout()
{
    const std::scoped_lock change(m_manager.GetChangeMutex());
    if (!IsListed())
        return;
    // The elements go offline before the device itself is reported as logged out.
    SetOnline([](const ElementRow&) { return true; }, false);
    Tell(IDeviceManagerObserver::LoggedOut);
}

// The sensors of a camera come and go with it.
void CDevice::OnChannelOnline(int channel, bool online)
{
    const std::scoped_lock change(m_manager.GetChangeMutex());
    // Counted under the change mutex, so Refresh can tell whether a notice came in while it was
    // asking.
    ++m_channelNotices;
    SetOnline(
        [channel](const ElementRow& row) {
            // A camera is matched by its number, a sensor by its index: a notice for channel 33
            // concerns camera 33 and the alarm inputs from Wireless upwards with index 33. Inputs
            // of lower types belong to no camera and stay as they are.
            return row.Kind == ElementKind::Channel
                ? row.No == channel
                : row.Kind == ElementKind::AlarmInput && row.Type >= AlarmInputKind::Wireless && row.Index == channel;
        },
        online);
}

// What comes in while the device describes itself is newer than the description: then it is asked again. While a camera
// comes and goes, that would never end: the last description is taken then, and a later one puts it right.
bool CDevice::Refresh()
{
    const int userID = GetUserID();
    if (userID == -1)
        return Refuse(ErrorNo::NotLoggedIn);
    constexpr int MostQuestions = 3;
    // isOnlyNew stays false, so a refresh treats boards as a login does: missing ones leave, and
    // known ones without a user ID log in.
    Changes changes;
    bool isNewest = false;
    for (int question = 1; question <= MostQuestions && !isNewest; ++question) {
        // Must be read before the question is put. If it is 5 here and a camera's notice makes it
        // 6 meanwhile, the answer is dropped at the first and second question, and taken at the
        // third all the same.
        const int notices = m_channelNotices;
        TALV_DEVICE_INFO info;
        // Asked without any lock, so that notices can still be taken in while the device answers.
        if (!TALV_GetDeviceInfo(userID, &info)) {
            Rivet::Error::SetLastError({ErrorModule::DeviceSDK, int(TALV_GetLastError())});
            return false;
        }
        const std::scoped_lock change(m_manager.GetChangeMutex());
        // The device may have been deleted or logged in anew during the question; an answer from
        // the old login is not taken.
        if (!IsListed() || GetUserID() != userID)
            return Refuse(ErrorNo::NotLoggedIn);
        isNewest = notices == m_channelNotices;
        if (isNewest || question == MostQuestions)
            TakeDescription(info, changes);
    }
    if (!isNewest)
        m_session.AskAgain();
    FollowChanges(changes);
    return true;
}

void CDevice::TakeDescription(const TALV_DEVICE_INFO& info, Changes& changes)
{
    m_talk = info.talk;
    m_firstChannelNo = info.firstChannel;
    m_supportFlags = static_cast<int>(info.flags);
    // GetSN takes the manager's mutex itself, so the exclusive lock may only follow after it. An
    // unchanged number costs no write.
    if (GetSN() != info.serialNumber) {
        m_manager.GetStore().UpdateSerialNo(m_id, info.serialNumber);
        const std::unique_lock lock(m_manager.GetMutex());
        m_serialNo = info.serialNumber;
    }
    // A cascading server is described by its boards and has no elements of its own here; any other
    // device ends at this line.
    if (m_category != Device::CascadingServer)
        return TakeElements(ReadReports(info));
    TakeSubsystems(info.boards, changes);
    m_session.AskAgain(); // the server tells nobody when a board is plugged in, or comes up after it
}

std::vector<CDevice::Report> CDevice::ReadReports(const TALV_DEVICE_INFO& info) const
{
    std::vector<Report> reports;
    // The index is -1 for screens and channels, so it tells only alarm inputs apart. It must be
    // filled the same way each time, or Order would take a known element for a new one.
    const auto add = [&](int kind, int type, int no, int index, const std::string& name, bool online, bool talk) {
        reports.push_back({{ID(), m_id, kind, type, no, index, name}, online, talk});
    };
    for (const TALV_ALARM_IN& input : info.alarmInputs)
        add(ElementKind::AlarmInput, input.kind, input.number, input.index, input.name, input.online, false);
    // The category decides which list counts: channels of a decoding device are ignored, and so
    // are screens of any other.
    if (IsDecoding(m_category)) {
        for (const TALV_SCREEN& screen : info.screens)
            add(ElementKind::DecodeOutput, 0, screen.number, -1, screen.name, screen.online, false);
    } else {
        for (const TALV_CHANNEL& channel : info.channels)
            add(ElementKind::Channel, channel.kind, channel.number, -1, channel.name, channel.online, channel.ipTalk);
    }
    return reports;
}

void CDevice::TakeElements(const std::vector<Report>& reports)
{
    // Points into reports, which must outlive the map. If the device reports the same element
    // twice, the first one counts.
    std::map<ElementOrder, const Report*> reported;
    for (const Report& report : reports)
        reported.emplace(Order(report.row), &report);

    std::vector<ElementRow> changed;
    // Starts with everything reported and loses what is known already. With cameras 1 and 2 held,
    // and 2 (renamed) and 3 reported, camera 1 becomes not present, 2 gets its new name, and 3 is
    // left over as new.
    auto fresh = reported;
    {
        const std::shared_lock lock(m_manager.GetMutex());
        for (const auto& element : m_elements) {
            ElementRow row = element->GetRowLocked();
            const auto report = reported.find(Order(row));
            const bool present = report != reported.end();
            // An element that is no longer reported keeps its last name.
            const std::string name = present ? report->second->row.Name : row.Name;
            if (present != row.Present || name != row.Name) {
                row.Present = present;
                row.Name = name;
                changed.push_back(row);
            }
            fresh.erase(Order(row));
        }
    }
    for (const auto& [order, report] : fresh)
        changed.push_back(report->row);
    // The store comes first: if it fails, the rows in memory stay as they were and agree with it.
    if (changed.empty() || m_manager.GetStore().SaveElements(changed))
        ChangeElements(changed);
    else // its new cameras would be missing until the next login
        m_session.AskAgain();

    // An element that is not reported is neither online nor offline here, so both calls of
    // SetOnline below pass it over. ChangeElements has taken it offline already if its row was
    // saved.
    const auto isOnline = [&](const ElementRow& row, bool online) {
        const auto report = reported.find(Order(row));
        return report != reported.end() && report->second->online == online;
    };
    {
        const std::unique_lock lock(m_manager.GetMutex());
        for (const auto& element : m_elements) {
            const auto report = reported.find(Order(element->GetRowLocked()));
            element->SetTalkLocked(report != reported.end() && report->second->talk);
        }
    }
    SetOnline([&](const ElementRow& row) { return isOnline(row, false); }, false);
    SetOnline([&](const ElementRow& row) { return isOnline(row, true); }, true);
}

// Finds elements by ID, so new rows need the ID that the store gives them before they come here.
void CDevice::ChangeElements(const std::vector<ElementRow>& rows)
{
    std::vector<std::pair<int, const CDeviceElement*>> notices;
    {
        const std::unique_lock lock(m_manager.GetMutex());
        for (const ElementRow& row : rows) {
            const auto present = std::find_if(m_elements.begin(), m_elements.end(),
                [&](const auto& element) { return element->GetRowLocked().ID == row.ID; });
            if (present == m_elements.end()) {
                notices.emplace_back(IDeviceManagerObserver::ElementAdded, &AddElementLocked(row));
                continue;
            }
            CDeviceElement& element = **present;
            // Has to be settled before SetReportedLocked overwrites the old Present. A row that is
            // present now counts as changed if it was present before, and as added if it comes
            // back.
            const int type = !row.Present        ? IDeviceManagerObserver::ElementGone
                : element.GetRowLocked().Present ? IDeviceManagerObserver::ElementChanged
                                                 : IDeviceManagerObserver::ElementAdded;
            element.SetReportedLocked(row.Name, row.Present);
            notices.emplace_back(type, &element);
        }
    }
    for (const auto& [type, element] : notices)
        TellElement(type, *element);
}

void CDevice::TakeSubsystems(const std::vector<TALV_BOARD>& boards, Changes& changes)
{
    const std::vector<CDevice*> known = m_subsystems;
    for (CDevice* subsystem : known) {
        // Number and category must both match. If slot 3 held an encoding board and now reports a
        // decoding one, the old subsystem is missing and a new one is added.
        const auto board = std::find_if(boards.begin(), boards.end(), [&](const TALV_BOARD& entry) {
            return entry.board == subsystem->m_boardNo && entry.category == subsystem->m_category;
        });
        if (board == boards.end()) {
            if (changes.isOnlyNew)
                continue;
            // One that is absent already is stored as such, and Leave then tells nothing again.
            if (subsystem->IsListed())
                m_manager.GetStore().UpdatePresent(subsystem->m_id, false);
            subsystem->Leave(State::Absent);
            changes.toLogOut.push_back(subsystem);
            continue;
        }
        // Kept in a variable because Return makes the board listed, and the login below depends on
        // how it was before.
        const bool isBack = !subsystem->IsListed();
        if (isBack) {
            m_manager.GetStore().UpdatePresent(subsystem->m_id, true);
            subsystem->Return();
        }
        if (subsystem->GetUserID() == -1 && (isBack || !changes.isOnlyNew))
            changes.toLogIn.push_back(subsystem);
        // The new name reaches memory only once it is stored; otherwise the names still differ at
        // the next description, and it is tried again.
        if (subsystem->GetName() != board->name && m_manager.GetStore().UpdateName(subsystem->m_id, board->name))
            subsystem->SetData(board->name, GetLoginParam());
    }
    for (const TALV_BOARD& board : boards) {
        const bool isKnown = std::any_of(known.begin(), known.end(), [&](const CDevice* subsystem) {
            return board.board == subsystem->m_boardNo && board.category == subsystem->m_category;
        });
        if (!isKnown)
            AddSubsystem(board, changes);
    }
}

void CDevice::AddSubsystem(const TALV_BOARD& board, Changes& changes)
{
    // Login and guard are left out of the row: the constructor takes them from the server.
    DeviceRow row;
    row.ParentID = m_id;
    row.Category = board.category;
    row.BoardNo = board.board;
    row.Name = board.name;
    row.ID = m_manager.GetStore().InsertDevice(row);
    // Without an ID the board is not added. It stays unknown, so the next description tries it
    // again.
    if (row.ID == -1)
        return;
    CDevice* subsystem = nullptr;
    {
        const std::unique_lock lock(m_manager.GetMutex());
        subsystem = &m_manager.AddDeviceLocked(row, this);
        // Set before DeviceAdded is told, so an observer that asks sees the board as new.
        subsystem->m_isNew = true;
    }
    subsystem->Tell(IDeviceManagerObserver::DeviceAdded);
    changes.toLogIn.push_back(subsystem);
}

void CDevice::Return()
{
    // Listed comes first, because a getter called from a notice would otherwise answer as if the
    // board were still away. The device is announced before its elements, the other way round from
    // Leave.
    m_state = State::Listed;
    Tell(IDeviceManagerObserver::DeviceAdded);
    for (const auto& element : m_elements) {
        if (element->GetRowLocked().Present)
            TellElement(IDeviceManagerObserver::ElementAdded, *element);
    }
}

// The change mutex must be free by now, since OnLogin and OnLogout of the boards take it. The
// sessions are used directly, past the detour over the server in Login.
void CDevice::FollowChanges(const Changes& changes)
{
    for (CDevice* subsystem : changes.toLogOut)
        subsystem->m_session.Logout(true);
    for (CDevice* subsystem : changes.toLogIn)
        subsystem->m_session.Login();
}

} // namespace sentrel
