/*
 * Keeps the table of alarm starts and stops, with the newest entry in row 0 and the oldest dropped
 * once the table is full. An event from the listener becomes a row in MakeRow and goes in at the
 * front through Insert; only then follow the sound and the signals for e-mail and preview, because
 * they refer to the row that is now listed. The start and stop of one alarm are separate rows tied
 * by the alarm ID, through which they share number and note. Which alarms are still going on is
 * kept apart from the rows, by group, so it does not depend on what is still listed. Views read
 * the cells through data(), where Preview is also the column that answers the roles for a whole
 * alarm.
 */
#include "ui/AlarmPanel/AlarmModel.h"

#include "api/ItemRole.h"
#include "logical/System/SystemManager.h"
#include "platform/media/SoundFile.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Paths.h"
#include "ui/AlarmPanel/AlarmEventAlarmListener.h"

#include <QDateTime>

#include <algorithm>

static constexpr int MaxNoteLength = 64;
static constexpr int FirstSortKey = 1000;

// A camera may stand in several groups. If the signed-in user may not watch it in this one, it is that of a group in
// which he may; -1 if there is none.
static sentrel::ID FindAllowed(sentrel::ID cameraID)
{
    // Asked silently, since this is only a search and a refusal for one group is no news for the
    // user.
    const auto mayWatch = [](const sentrel::ICamera& camera) {
        return Modexa::Controller().CheckCameraOperRight(
            sentrel::Permission::Preview, camera.GetID(), {}, nullptr, Modexa::Silent);
    };
    const sentrel::ICamera* wanted = Modexa::Controller().GetICameraByID(cameraID);
    // A camera whose device is deleted can still be found in its group, but it has no picture to
    // look for elsewhere.
    if (!wanted || wanted->GetDeviceID() == -1)
        return {};
    if (mayWatch(*wanted))
        return cameraID;
    for (const sentrel::IGroup* group : Modexa::Controller().GetServices().GroupManager->GetIGroups()) {
        for (const sentrel::ICamera* camera : group->GetICameras()) {
            // Channel and PID together tell that this is the same camera under another group's ID.
            if (camera->GetChannelID() == wanted->GetChannelID() && camera->GetPID() == wanted->GetPID()
                && mayWatch(*camera))
                return camera->GetID();
        }
    }
    return {};
}

// The linked camera comes first, then the others in their order. With 5 linked and 7 and 9 as
// others, a user who may watch only 9 gets 9. If he may watch none of them the result is 5 again,
// not -1, so the alarm still names its linked camera.
static sentrel::ID FindPicture(sentrel::ID linkedCamera, const std::vector<sentrel::ID>& otherCameras)
{
    sentrel::ID found = FindAllowed(linkedCamera);
    for (auto other = otherCameras.begin(); found == -1 && other != otherCameras.end(); ++other)
        found = FindAllowed(*other);
    return found == -1 ? linkedCamera : found;
}

// An alarm also stops when its device is gone. Nobody knows then whether its cause is over.
static bool IsSourceOffline(const AlarmInfoStruct& alarm)
{
    const auto* device = Modexa::Controller().GetIDeviceByID(
        alarm.nDeviceID, static_cast<sentrel::Device::DeviceCategory>(alarm.nDeviceCategory));
    // Two cases in one: a device that is no longer known gives false, one that is known but has no
    // user ID gives true.
    if (!device || device->GetUserID() == -1)
        return device;
    const bool isOfCamera = alarm.nObjectType == sentrel::IAlarm::Channel;
    // Only for a channel is nObjectID a camera ID; for other object types the state of the device
    // alone decides.
    const sentrel::ICamera* camera = isOfCamera ? Modexa::Controller().GetICameraByID(alarm.nObjectID) : nullptr;
    return camera && camera->GetDeviceID() != -1 && !camera->IsChannelOnline();
}

CAlarmModel::CAlarmModel(QObject* parent)
    : QAbstractTableModel(parent)
    , m_previewPicture(":/Sentrel/Alarm/Images/Alarm/Preview.png")
    , m_emailPicture(":/Sentrel/Alarm/Images/Alarm/Email.png")
    , m_tvWallPicture(":/Sentrel/Alarm/Images/Alarm/TVWall.png")
{
    connect(CAlarmEventAlarmListener::Instance(), &CAlarmEventAlarmListener::SignalAlarmInfoEvent, this,
        &CAlarmModel::OnAlarmInfoEvent);
}

QString CAlarmModel::GetAlarmTypeText(int type)
{
    return tr(GetAlarmTypeInfo(type).Text);
}

QString CAlarmModel::GetDeviceCategoryText(int category)
{
    switch (category) {
    case sentrel::Device::EncodingDevice:
        return tr("Encode Device");
    case sentrel::Device::DecodingDevice:
        return tr("Decode Device");
    case sentrel::Device::StorageServer:
        return tr("Storage Server");
    case sentrel::Device::CascadingServer:
        return tr("Cascading Server");
    case sentrel::Device::EncodeSubsystem:
        return tr("Encode Subsystem");
    case sentrel::Device::DecodeSubsystem:
        return tr("Decode Subsystem");
    default:
        return {};
    }
}

QString CAlarmModel::GetFilterKey(int type)
{
    // Padding keeps short keys from being contained in longer ones: 1 gives "Filter001" and 12
    // gives "Filter012", whereas "Filter1" would also be found in "Filter12".
    return "Filter" + QString::number(type).rightJustified(3, u'0');
}

void CAlarmModel::OnAlarmInfoEvent(QObject* object)
{
    const auto* event = qobject_cast<const CAlarmInfoEvent*>(object);
    if (!event)
        return;
    const sentrel::ClientLinkageParam linkage = event->GetLinkageParam();
    const Row row = MakeRow(*event);
    // Inserts a copy, as the row is still needed below. This has to come before the signals: the
    // e-mail texts are read from row 0, and receivers of the preview signals look the alarm up in
    // the model.
    Insert(row);
    if (linkage.bAudioWarning)
        PlayAlarmSound(row.Alarm.nAlarmType);
    if (row.IsStart && linkage.bEmailLinkage)
        emit SignalAutoEmail(GetEmailSubject(0), GetEmailBody(0));
    // MakeRow sets CanPreview only for a start, so a stop never asks for a preview.
    if (row.CanPreview)
        emit SignalUpdateAlarm();
    if (row.CanPreview && m_isAutoPreview)
        emit SignalAutoPreview();
}

CAlarmModel::Row CAlarmModel::MakeRow(const CAlarmInfoEvent& event)
{
    Row row{.Alarm = event.GetAlarmInfo(), .SourceName = event.GetSourceName(), .IsStart = !event.IsStopped()};
    const int alarmID = row.Alarm.nAlarmID;
    if (row.IsStart) {
        row.Time = row.Alarm.llAlarmTime;
        row.Number = ++m_serial;
        row.LinkedCamera = event.GetLinkageParam().nLinkCameraID;
        // A linked camera alone is not enough: without the automatic preview set at the source,
        // the row still offers the TV wall but no preview.
        row.CanPreview = row.LinkedCamera != -1 && event.GetLinkageParam().bAlarmAutoPreview;
    } else {
        // Searches from the newest row, and any listed row of the alarm will do. The start may be
        // missing, because it was pushed out by newer rows or the list was cleared.
        const auto start =
            std::ranges::find_if(m_rows, [&](const Row& other) { return other.Alarm.nAlarmID == alarmID; });
        // A stop is dated by this computer's clock at its arrival; llAlarmTime stays available
        // through AlarmTimeRole.
        row.Time = QDateTime::currentSecsSinceEpoch();
        row.IsCutOff = IsSourceOffline(row.Alarm);
        // If the start has number 7, its stop is also 7 and the counter stands still. A stop
        // without a listed start takes a new number.
        row.Number = start == m_rows.end() ? ++m_serial : start->Number;
        if (start != m_rows.end()) // the log knows the alarm by the group member of that time
            row.Alarm.nObjectID = start->Alarm.nObjectID;
        // Takes the note out of the waiting ones, so it is handed over once, to the stop of the
        // alarm for which it was written.
        if (const auto note = m_waitingNotes.extract(alarmID))
            row.Note = note.mapped();
    }
    row.Serial = m_serial;
    return row;
}

void CAlarmModel::Insert(Row row)
{
    // Updated before the oldest row goes, and by ID: a repeated start counts once, and a stop that
    // was not preceded by a start changes nothing. An alarm whose start has left the table still
    // counts as active.
    std::set<int>& active = m_activeAlarms[GetAlarmTypeInfo(row.Alarm.nAlarmType).Group];
    if (row.IsStart)
        active.insert(row.Alarm.nAlarmID);
    else
        active.erase(row.Alarm.nAlarmID);

    // One row goes for one that comes, so the size never passes MaxRows and the test for equality
    // is enough.
    if (m_rows.size() == MaxRows) {
        beginRemoveRows({}, MaxRows - 1, MaxRows - 1);
        m_rows.pop_back();
        endRemoveRows();
    }
    beginInsertRows({}, 0, 0);
    m_rows.push_front(std::move(row));
    endInsertRows();
}

void CAlarmModel::ClearAlarms()
{
    // Numbering begins again at 1 with the next start. This and the active alarms are reset even
    // if no row is listed.
    m_serial = 0;
    m_activeAlarms.clear();
    // An empty table would give a last row of -1, which is no valid range for beginRemoveRows.
    if (m_rows.empty())
        return;
    beginRemoveRows({}, 0, rowCount() - 1);
    m_rows.clear();
    endRemoveRows();
}

void CAlarmModel::SetSoundEnabled(bool on)
{
    m_isSoundEnabled = on;
    // Forgets which failures were told, so that after switching the sound they are reported
    // afresh.
    m_soundTroubles.clear();
}

void CAlarmModel::PlayAlarmSound(int type)
{
    using Config = sentrel::ISystemConfig;
    static const std::map<AlarmGroup, std::string (Config::*)() const> sounds{
        {AlarmGroup::Motion, &Config::GetMotionSoundFile},
        {AlarmGroup::VideoAbnormal, &Config::GetVideoAbnormalSoundFile},
        {AlarmGroup::AlarmInput, &Config::GetAlarmInputSoundFile},
        {AlarmGroup::DeviceAbnormal, &Config::GetDeviceAbnormalSoundFile}};
    const Config* config = Rivet::The<sentrel::CSystemManager>().GetSystemConfig();
    const auto sound = sounds.find(GetAlarmTypeInfo(type).Group);
    // Groups that are not in the map have no sound of their own and stay silent.
    if (!m_isSoundEnabled || !config || sound == sounds.end())
        return;
    // The inner parentheses are needed: a call binds more tightly than ->*, so the member pointer
    // must be joined to the object first.
    const QString path = SentrelGUIToolkit::GetTargetPathFile(QString::fromStdString((config->*sound->second)()));
    const auto tellFailure = [this, path](media::SpeakerExit reason) {
        const bool isFromFile = reason != media::NoSpeaker;
        const QString text = isFromFile ? tr("The alarm sound cannot be played: %1").arg(path)
                                        : tr("The alarm sound is not heard: no speaker was found.");
        // Each trouble is told once until it is over: a bad file under its path, a missing speaker
        // under one key for all files. Otherwise a burst of alarms would bring a burst of notices.
        if (m_soundTroubles.insert(isFromFile ? path : QString()).second)
            Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(text, nullptr);
    };
    media::PlaySoundFile(path, this, tellFailure, [this, path] {
        // Playing this file proves that both the file and a speaker are there, so a later failure
        // of either is told again. Troubles with other files stay noted.
        m_soundTroubles.erase(path);
        m_soundTroubles.erase(QString());
    });
}

bool CAlarmModel::HasActiveAlarms(AlarmGroup group) const
{
    const auto active = m_activeAlarms.find(group);
    return active != m_activeAlarms.end() && !active->second.empty();
}

QModelIndexList CAlarmModel::GetPreviewAlarmIndexes() const
{
    QModelIndexList indexes;
    // Goes from the last row up, which gives the oldest alarm first. If rows 0 and 2 can be
    // previewed, the result is 2, then 0.
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (m_rows[row].CanPreview)
            indexes.append(createIndex(row, Preview));
    }
    return indexes;
}

QString CAlarmModel::GetEmailSubject(int row) const
{
    return GetText(m_rows.at(row), Content);
}

QString CAlarmModel::GetEmailBody(int row) const
{
    QStringList lines;
    for (const int column : {Time, Source, Detail})
        lines.append(headerData(column, Qt::Horizontal).toString() + ": " + GetText(m_rows.at(row), column));
    return lines.join(u'\n');
}

int CAlarmModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : int(m_rows.size());
}

int CAlarmModel::columnCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : ColumnCount;
}

QVariant CAlarmModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    // The order must follow that of the column enumeration, as the section is the index. The texts
    // are only marked here and translated when a view asks.
    static constexpr const char* Titles[ColumnCount] = {QT_TR_NOOP("ID"), QT_TR_NOOP("Alarm Time"),
        QT_TR_NOOP("Alarm Source"), QT_TR_NOOP("Alarm Detail"), QT_TR_NOOP("Alarm Content"), QT_TR_NOOP("Preview"),
        QT_TR_NOOP("Send Email"), QT_TR_NOOP("TV Wall"), QT_TR_NOOP("Alarm Notation")};
    if (orientation != Qt::Horizontal || section < 0 || section >= ColumnCount)
        return {};
    if (role == Qt::TextAlignmentRole)
        return int(Qt::AlignLeft | Qt::AlignVCenter);
    if (role == Qt::ToolTipRole && section == TvWall)
        return tr("Show In TV Wall"); // too long for a column of pictures
    return role == Qt::DisplayRole ? tr(Titles[section]) : QVariant();
}

Qt::ItemFlags CAlarmModel::flags(const QModelIndex& index) const
{
    return QAbstractTableModel::flags(index).setFlag(Qt::ItemIsEditable, index.column() == Notation);
}

QVariant CAlarmModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid())
        return {};
    const Row& row = m_rows[index.row()];
    const int column = index.column();
    switch (role) {
    case Qt::DisplayRole:
    case Qt::EditRole:
        return GetText(row, column);
    case Qt::ForegroundRole:
        return row.Colour;
    case ItemRole::SortKey:
        // Number 9 gives 1009 and 10 gives 1010. The other columns sort by their text, which puts
        // times in the right order because they are written from year to second.
        return column == Number ? QVariant(FirstSortKey + row.Number) : GetText(row, column);
    case ItemRole::FirstButtonPixmap:
        return GetButton(row, column);
    case ItemRole::MaxLength:
        return column == Notation ? MaxNoteLength : QVariant();
    }
    // Answers only for stops; a start yields an invalid value, which tells the caller that there
    // is no stop time in this row.
    if (column == Time && role == StopTimeRole && !row.IsStart)
        return QDateTime::fromSecsSinceEpoch(row.Time);
    if (column == Content && role == FilterKeyRole)
        return GetFilterKey(row.Alarm.nAlarmType);
    // The roles that describe the whole alarm are answered in the Preview column alone, so callers
    // must move their index there first.
    return column == Preview ? GetValue(row, role) : QVariant();
}

QString CAlarmModel::GetText(const Row& row, int column)
{
    switch (column) {
    case Number:
        return QString::number(row.Number);
    case Time:
        return QDateTime::fromSecsSinceEpoch(row.Time).toString(u"yyyy-MM-dd hh:mm:ss");
    case Source:
        return GetDeviceCategoryText(row.Alarm.nDeviceCategory) + u':' + row.SourceName;
    case Detail:
        return row.Alarm.strAlarmDetail;
    case Content:
        // "Offline" stands for a stop that came because the source was lost, so it does not claim
        // that the cause is over.
        return GetAlarmTypeText(row.Alarm.nAlarmType) + u' '
            + (row.IsStart         ? tr("Start")
                    : row.IsCutOff ? tr("Offline")
                                   : tr("Stop"));
    case Notation:
        return row.Note;
    default:
        return {};
    }
}

QVariant CAlarmModel::GetValue(const Row& row, int role)
{
    switch (role) {
    case CanPreviewRole:
        return row.CanPreview;
    case SerialRole:
        return row.Serial;
    case AlarmTimeRole:
        return qint64(row.Alarm.llAlarmTime);
    case SourceRole:
        return GetText(row, Source);
    case DetailRole:
        return row.Alarm.strAlarmDetail;
    case TypeTextRole:
        return GetAlarmTypeText(row.Alarm.nAlarmType);
    case IsStartRole:
        return row.IsStart;
    case AlarmIdRole:
        return row.Alarm.nAlarmID.AsUnsigned();
    case AlarmTypeRole:
        return row.Alarm.nAlarmType;
    case DeviceIdRole:
        return row.Alarm.nDeviceID.AsUnsigned();
    case ObjectTypeRole:
        return row.Alarm.nObjectType;
    case ObjectIdRole:
        return row.Alarm.nObjectID.AsUnsigned();
    case DeviceCategoryRole:
        return row.Alarm.nDeviceCategory;
    case LinkedCameraRole:
        // Looked up at every request, so it follows the rights of the user who is signed in now.
        // An invalid value means that no camera is linked.
        return row.LinkedCamera == -1 ? QVariant() : FindPicture(row.LinkedCamera, row.Alarm.OtherCameras).AsUnsigned();
    default:
        return {};
    }
}

QVariant CAlarmModel::GetButton(const Row& row, int column) const
{
    if (column == Preview && row.CanPreview)
        return m_previewPicture;
    // Only a start can be mailed by hand, as with the automatic e-mail.
    if (column == SendEmail && row.IsStart)
        return m_emailPicture;
    if (column == TvWall && row.LinkedCamera != -1)
        return m_tvWallPicture;
    return {};
}

bool CAlarmModel::setData(const QModelIndex& index, const QVariant& value, int role)
{
    if (!index.isValid())
        return false;
    Row& row = m_rows[index.row()];
    if (role == Qt::ForegroundRole) {
        // The colour belongs to the row, whichever column was given, so the whole row is reported.
        // Setting the same colour again causes no repaint.
        if (std::exchange(row.Colour, value.value<QColor>()) != value.value<QColor>())
            emit dataChanged(index.siblingAtColumn(0), index.siblingAtColumn(ColumnCount - 1), {role});
        return true;
    }
    if (index.column() != Notation || role != Qt::EditRole)
        return false;
    SetNote(row, value.toString());
    return true;
}

void CAlarmModel::SetNote(const Row& edited, const QString& note)
{
    const int alarmID = edited.Alarm.nAlarmID;
    // The stop of a running alarm has no row yet, so the note waits for MakeRow to put it there.
    // Editing again replaces the waiting text.
    if (m_activeAlarms[GetAlarmTypeInfo(edited.Alarm.nAlarmType).Group].contains(alarmID))
        m_waitingNotes[alarmID] = note;
    // Goes through the whole table, since start and stop may lie far apart. A note on either row
    // then shows on both.
    for (int row = 0; row < rowCount(); ++row) {
        if (m_rows[row].Alarm.nAlarmID != alarmID)
            continue;
        m_rows[row].Note = note;
        emit dataChanged(index(row, Notation), index(row, Notation));
    }
}
