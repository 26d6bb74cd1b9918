/*
 * Shows each top-level row of the model as a group of pictures and each row beneath it as a
 * thumbnail. m_groups ties the picture widget's group numbers to persistent model indexes, and its
 * Channels must match the thumbnails place by place. Model signals add, remove or redraw groups,
 * and ShowPictures does each redraw. A channel without a snapshot path counts as awaited; while
 * there is one, a timer redraws the waiting groups until the path has come. Refresh brings
 * channels back into that state.
 */
#include "ui/Groups/ChannelCaptureList.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/PictureGroup.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "ui/Groups/DeviceLogin.h"

#include <QFile>

using namespace SentrelGUIToolkit;

namespace {

enum TitleButton : int { RefreshButton = 0, ImportButton = 1 };

// Passed to ShowCurGroup in place of a group number to show all groups.
constexpr unsigned AllGroups = 0;
constexpr int TitleHeight = 28;
constexpr QSize ThumbSize(95, 75);
constexpr std::chrono::milliseconds CaptureInterval{500};

QString ExamplePicture()
{
    return GetTargetPathFile("ChannelCapture/example_pic.png");
}

} // namespace

CChannelCaptureList::CChannelCaptureList(QWidget* parent)
    : QFrame(parent)
    , m_pictures(new CPictureGroup(this))
    , m_shownGroup(AllGroups)
{
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(m_pictures);
    m_pictures->Init(TitleHeight, ThumbSize.width(), ThumbSize.height(), 0);
    m_pictures->AddButtoninTitle(
        {RefreshButton, tr("Refresh"), GetIcon(":/Sentrel/Icon/Images/Public/Icon/Fresh.png")});
    m_pictures->AddButtoninTitle(
        {ImportButton, tr("Import to Group"), GetIcon(":/Sentrel/Icon/Images/Public/Icon/AddGroup.png")});
    m_captureTimer.setInterval(CaptureInterval);

    // Queued: the commands wait in dialogs, under which the button may go with its device.
    connect(m_pictures, &CPictureGroup::SignalTitleBtnClicked, this, &CChannelCaptureList::OnTitleBtnClicked,
        Qt::QueuedConnection);
    connect(m_pictures, &CPictureGroup::SignalPicDbClicked, this, &CChannelCaptureList::OnLabelDbClicked);
    connect(&m_captureTimer, &QTimer::timeout, this, &CChannelCaptureList::OnLoadCaptureTimerOut);
}

// May be called again with another model or with null. Groups whose device belongs to a model
// other than the new one are dropped, which for null means all of them.
void CChannelCaptureList::SetModel(QAbstractItemModel* model)
{
    if (m_model)
        m_model->disconnect(this);
    m_model = model;
    RemoveGroupsOfGoneDevices();
    if (!model)
        return;
    using Model = QAbstractItemModel;
    // A valid parent is a device whose channels changed; an invalid one means that the new rows
    // are devices themselves.
    connect(model, &Model::rowsInserted, this, [this](const QModelIndex& parent, int first, int last) {
        parent.isValid() ? OnModelRowsChanged(parent) : AddGroups(first, last);
    });
    // By the time of rowsRemoved, Qt has made the persistent indexes of the removed rows invalid,
    // which is how the groups to drop are recognised.
    connect(model, &Model::rowsRemoved, this, [this](const QModelIndex& parent) {
        parent.isValid() ? OnModelRowsChanged(parent) : RemoveGroupsOfGoneDevices();
    });
    connect(model, &Model::dataChanged, this, &CChannelCaptureList::OnModelRowsChanged); // a device's name
    // For an empty model last is -1 and the loop does not run.
    AddGroups(0, model->rowCount() - 1);
}

void CChannelCaptureList::AddGroups(int first, int last)
{
    for (int row = first; row <= last; ++row) {
        const QModelIndex device = m_model->index(row, 0);
        if (FindGroup(device) != CPictureGroup::NoGroup)
            continue;
        // Created without title and pictures, because ShowPictures can fill a group only once it
        // is entered in m_groups under its number.
        const unsigned number = m_pictures->AddPicGroup({}, {});
        m_groups[number].Device = device;
        ShowPictures(number);
    }
    // Applied again so that new groups obey the choice made last in ShowGroupOfIndex.
    m_pictures->ShowCurGroup(m_shownGroup);
}

void CChannelCaptureList::RemoveGroupsOfGoneDevices()
{
    std::erase_if(m_groups, [this](const auto& entry) {
        const auto& [number, group] = entry;
        const bool gone = !group.Device.isValid() || group.Device.model() != m_model;
        if (gone)
            m_pictures->DelPicGroup(number);
        return gone;
    });
}

unsigned CChannelCaptureList::FindGroup(const QModelIndex& deviceRow) const
{
    const auto found =
        std::ranges::find_if(m_groups, [&](const auto& entry) { return entry.second.Device == deviceRow; });
    // The validity check matters: an invalid index would equal the invalidated index of a removed
    // device.
    return deviceRow.isValid() && found != m_groups.end() ? found->first : CPictureGroup::NoGroup;
}

QList<CPicThumb*> CChannelCaptureList::GetThumbs(unsigned number) const
{
    QList<CPicThumb*> thumbs;
    m_pictures->GetPicListbyLsh(number)->GetPicLabels(thumbs);
    return thumbs;
}

// Does nothing for rows that are not devices. A change in a channel's own data therefore causes no
// redraw; a new snapshot path is noticed by the timer.
void CChannelCaptureList::OnModelRowsChanged(const QModelIndex& deviceRow)
{
    if (const unsigned number = FindGroup(deviceRow); number != CPictureGroup::NoGroup)
        ShowPictures(number);
}

// Brings the thumbnails into line with the device's rows. The selection stays with its channels.
void CChannelCaptureList::ShowPictures(unsigned number)
{
    Group& group = m_groups.at(number);
    // Must be read before Channels is cleared and the thumbnails are replaced, since it pairs the
    // two by place.
    const QModelIndexList selected = GetSelectedChannels();
    group.Channels.clear();
    QStringList paths; // empty while the picture is awaited
    for (int row = 0; row < m_model->rowCount(group.Device); ++row) {
        group.Channels << m_model->index(row, 0, group.Device);
        const QVariant path = group.Channels.last().data(ItemRole::SnapshotPath);
        // Three cases: no value means the picture is awaited and gives an empty path, an existing
        // file is shown, and a value without a file behind it gives the example picture.
        paths << (!path.isValid() ? QString() : QFile::exists(path.toString()) ? path.toString() : ExamplePicture());
    }
    m_pictures->ModifyPicGroup(number, group.Device.data().toString(), paths);

    const QList<CPicThumb*> thumbs = GetThumbs(number);
    for (int place = 0; place < thumbs.size(); ++place) {
        thumbs[place]->SetTip(group.Channels[place].data().toString());
        thumbs[place]->SetSelected(selected.contains(group.Channels[place]));
        // Zero for a thumbnail that has its picture. Waiting ones get different counts: with
        // m_waitCount at 3, places 0 and 1 get 3 and 4. As the count starts at 1, waiting does not
        // begin with zero.
        thumbs[place]->SetWaitCount(paths[place].isEmpty() ? m_waitCount + place : 0);
    }
    group.Waiting = paths.contains(QString());
    if (group.Waiting && !m_captureTimer.isActive())
        m_captureTimer.start();
}

void CChannelCaptureList::OnLoadCaptureTimerOut()
{
    ++m_waitCount;
    bool waiting = false;
    for (const auto& [number, group] : m_groups) {
        if (m_model && group.Waiting)
            ShowPictures(number);
        // Read after ShowPictures, which updates the flag of this same entry, so the timer stops
        // in the very round in which the last picture arrives.
        waiting |= group.Waiting;
    }
    if (!waiting)
        m_captureTimer.stop();
}

QModelIndexList CChannelCaptureList::GetSelectedChannels() const
{
    QModelIndexList channels;
    for (const auto& [number, group] : m_groups) {
        const QList<CPicThumb*> thumbs = GetThumbs(number);
        for (int place = 0; place < thumbs.size(); ++place) {
            // A channel removed from the model leaves an invalid index here until its group is
            // redrawn.
            if (thumbs[place]->IsSelected() && group.Channels[place].isValid())
                channels << group.Channels[place];
        }
    }
    return channels;
}

void CChannelCaptureList::ShowGroupOfIndex(const QModelIndex& deviceRow)
{
    // A valid row without a group gives NoGroup, which is kept and passed on like a number.
    m_shownGroup = deviceRow.isValid() ? FindGroup(deviceRow) : AllGroups;
    m_pictures->ShowCurGroup(m_shownGroup);
}

void CChannelCaptureList::UpdateImportButton()
{
    const bool mayImport =
        Modexa::Controller().CheckOtherOperRight(sentrel::Permission::GroupManagement, this, Modexa::Silent);
    m_pictures->UpdateTitleBtn(ImportButton, mayImport, 0);
}

void CChannelCaptureList::FoldAll(bool fold)
{
    fold ? m_pictures->FoldAllPicList() : m_pictures->ExpandAllPicList();
}

void CChannelCaptureList::MoveToNextChannel()
{
    m_pictures->OnMoveToNext();
}

void CChannelCaptureList::OnTitleBtnClicked(int button, unsigned number)
{
    // The click is handled later than it was made, so its group may have been removed meanwhile.
    if (!m_groups.contains(number))
        return;
    if (button == ImportButton)
        emit SignalPictureListImport(QModelIndex(m_groups.at(number).Device));
    else
        Refresh(number);
}

// Also after a failed login: the old pictures go, and the example stands in their place.
void CChannelCaptureList::Refresh(unsigned number)
{
    sentrel::IAbstractDevice* device = FindDeviceOfRow(m_groups.at(number).Device);
    if (!device)
        return;
    EnsureLoggedIn(*device, tr("device login failed!"), this);
    // The group is looked up again because it may have vanished during the login.
    if (!m_groups.contains(number))
        return;
    const std::vector<sentrel::IAbstractChannel*> channels = device->GetChannels();
    // Runs over a copy, so that a rebuild of the group's list, set off by a change of the model,
    // cannot disturb the loop.
    for (const QModelIndex row : QList(m_groups.at(number).Channels)) {
        const auto channel = std::ranges::find(
            channels, sentrel::ID(row.data(ItemRole::ChannelKey).toUInt()), &sentrel::IAbstractChannel::GetChannelID);
        if (channel == channels.end())
            continue;
        // Deleted before the path is reset, so that the old picture cannot be taken for the new
        // one.
        if (const std::string path = (*channel)->GetSnapshotPath(); !path.empty())
            QFile::remove(QString::fromStdString(path));
        const QVariant askForPicture;
        // An invalid QVariant puts the channel back among the awaited ones. A channel that cannot
        // take snapshots gets a valid string instead, so the timer does not wait for it.
        m_model->setData(row, (*channel)->CanSnapshot() ? askForPicture : QString(""), ItemRole::SnapshotPath);
    }
    ShowPictures(number);
}

// Opens the first selected picture, or the example while that one is still awaited. The viewer is
// created at first use and then reused.
void CChannelCaptureList::OnLabelDbClicked()
{
    QList<CPicThumb*> selected;
    m_pictures->GetSelectedPics(selected);
    if (selected.isEmpty())
        return;
    const QString path = selected.first()->GetPicPath().isEmpty() ? ExamplePicture() : selected.first()->GetPicPath();
    if (!QFile::exists(path)) {
        Modexa::Notices().ShowFailure(tr("Snapshot File does not exist."), this);
        return;
    }
    if (!m_viewer)
        m_viewer = new CSnapShotDialog(this);
    m_viewer->SetSnapFile(path);
    m_viewer->show();
    Modexa::Controller().WriteOtherLog(sentrel::OperationLogStruct::PreviewSnapshotFile);
}
