/*
 * Searches the local index for the files of a group or camera, shows them as thumbnails and works
 * on the selected ones. A search goes from SearchPicture through FindUnder to the subclass's Find,
 * and FillPictureList then ties each thumbnail's number to its row in m_files. Saving, removing,
 * mailing and opening look their files up there by number, so the hash and the grid must change
 * together. Texts, rights and log entries come from the Kind that the subclass passes.
 */
#include "ui/FileExplorers/BaseDisplayCtrl.h"

#include "platform/common/LocalDBConn.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/toolkit/PicLabelList.h"
#include "platform/toolkit/SilentFolder.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/FileExplorers/SaveAs.h"
#include "ui_Explorer.h"

#include <QFileInfo>

using namespace SentrelGUIToolkit;

static constexpr QSize ThumbnailSize(172, 120);
// In bytes, 5,242,880. SendEmail refuses a total above this; one that equals it passes.
static constexpr qint64 LargestMail = 5 * 1024 * 1024;

static sentrel::CLocalDBConn& LocalDatabase()
{
    return *Rivet::CSingleton<sentrel::CLocalDBConn>::Instance();
}

CBaseDisplayCtrl::CBaseDisplayCtrl(const Ui::CExplorer& form, Kind kind, QWidget* parent)
    : QFrame(parent)
    , m_form(form)
    , m_kind(std::move(kind))
    , m_picList(new CPicLabelList(ThumbnailSize, this))
    , m_emptyText(new QLabel(tr("Choose a group or a camera and a time, then search."), this))
{
    m_picList->setObjectName("m_pPicList");
    m_emptyText->setProperty("caption", true);
    m_emptyText->setAlignment(Qt::AlignCenter);
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(0, 0, 0, 0);
    // Both widgets share one cell, so the text lies over the empty grid until OnSetPageInfo hides
    // it.
    grid->addWidget(m_picList, 0, 0);
    grid->addWidget(m_emptyText, 0, 0);
    // Read from the member, since the parameter has been moved from.
    form.m_plabelName->setText(m_kind.Title);

    connect(m_picList, &CPicLabelList::SignalSetPageInfo, this, &CBaseDisplayCtrl::OnSetPageInfo);
    connect(m_picList, &CPicLabelList::SignalLabelClicked, this, &CBaseDisplayCtrl::OnLabelClicked);
    connect(m_picList, &CPicLabelList::SignalLabelDbClicked, this, [this](unsigned int number) {
        if (const File file = m_files.value(number); DoFoldersAnswer({file}))
            Open(file);
    });
    // The pager asks the list for a page, and the list reports pages and position back through
    // OnSetPageInfo.
    connect(form.pPageInfo, &CPagerCtrl::SignalShowPage, m_picList, &CPicLabelList::OnShowPage);
}

sentrel::ILocalFile& CBaseDisplayCtrl::Index()
{
    return *Modexa::Controller().GetServices().LocalDataManager->GetLocalFile();
}

QString CBaseDisplayCtrl::TimeText(std::int64_t time)
{
    return QString::fromStdString(Rivet::TimeUtil::TimeT2StrDatetime(time));
}

void CBaseDisplayCtrl::Refuse(const QString& text)
{
    Modexa::Notices().ShowFailure(text, this);
}

void CBaseDisplayCtrl::OnSetPageInfo(unsigned int pages, unsigned int current)
{
    m_form.pPageInfo->SetPageCount(int(pages));
    m_form.pPageInfo->ShowSelectedPage(int(current));
    m_emptyText->setVisible(pages == 0);
}

void CBaseDisplayCtrl::OnLabelClicked()
{
    // Compares the whole set of modifiers: with Ctrl alone the earlier selection stays, while Ctrl
    // together with Shift drops it like a plain click.
    if (QApplication::keyboardModifiers() != Qt::ControlModifier)
        m_picList->SetNoSelectedPic();
}

void CBaseDisplayCtrl::SearchPicture()
{
    const QDateTime start = m_form.m_pEditStartDateTime->dateTime();
    const QDateTime stop = m_form.m_pEditStopDateTime->dateTime();
    const QModelIndex source = m_form.m_pGroupTreeViewWidget->GetCurrentIndex();
    if (start > stop)
        return Refuse(QObject::tr("The start time should be earlier than  end time."));
    // A calendar month, not a number of days. From 31 January 10:00 in a common year the latest
    // end is 28 February 10:00, as addMonths falls back to the last day of a shorter month.
    if (start.addMonths(1) < stop)
        return Refuse(QObject::tr("Only support the snapshot query within one month period."));
    if (!source.isValid())
        return Refuse(m_kind.NoSource);
    // Takes away a failure left by an earlier query, so that the check after FindUnder speaks of
    // this search alone.
    LocalDatabase().TakeFailedQuery();
    const std::vector<File> files = FindUnder(source, start, stop);
    // An unreadable database would otherwise look like a search without results. The grid keeps
    // its previous files.
    if (LocalDatabase().TakeFailedQuery()) {
        return Refuse(QCoreApplication::translate("Sentrel::CSentrelApplication",
            "The client's databases cannot be read. Another program may be using them."));
    }
    FillPictureList(files);
}

std::vector<CBaseDisplayCtrl::File> CBaseDisplayCtrl::FindUnder(
    const QModelIndex& source, const QDateTime& start, const QDateTime& stop) const
{
    const Modexa::CIGroupManagerModel& groups = *Modexa::Controller().GetEncodeGroupMgrModel();
    // The index in the tree is a group or a camera. If it is neither, the empty result appears as
    // a search that found nothing.
    if (const sentrel::IGroup* group = groups.GetGroup(source))
        return Find({true, group->GetID(), start.toSecsSinceEpoch(), stop.toSecsSinceEpoch()});
    if (const sentrel::ICamera* camera = groups.GetCamera(source))
        return Find({false, camera->GetID(), start.toSecsSinceEpoch(), stop.toSecsSinceEpoch()});
    return {};
}

void CBaseDisplayCtrl::FillPictureList(const std::vector<File>& files)
{
    const QString name = tr("Name:"), path = tr("Path:"), time = tr("Create Time:");
    QStringList thumbnails, tips;
    for (const File& file : files) {
        thumbnails << file.Thumbnail;
        tips << name + ' ' + file.Name + '\n' + path + ' ' + file.Path + '\n' + file.Size + '\n' + time + ' '
                + TimeText(file.OccurTime);
    }
    // Replaces the first hint for good. Whether it is visible is decided in OnSetPageInfo.
    m_emptyText->setText(tr("No files in this time."));
    // The exchange empties m_files and still hands over the old numbers, by which the grid then
    // drops its pictures.
    m_picList->DelPics(std::exchange(m_files, {}).keys());
    const QList<unsigned int> numbers = m_picList->AddPics(thumbnails);
    m_picList->SetLabelTips(tips);
    // Thumbnails, tips, numbers and files share one order. If AddPics returns 7 and 8, then 7
    // leads to files[0] and 8 to files[1].
    for (size_t place = 0; place < files.size(); ++place)
        m_files.insert(numbers[qsizetype(place)], files[place]);
}

// Empty has two causes, nothing selected or a folder that doesn't answer. Each has been reported
// here, so callers need only stop.
std::vector<CBaseDisplayCtrl::File> CBaseDisplayCtrl::GetSelection()
{
    std::vector<File> files;
    for (const unsigned int number : m_picList->GetSelectedPics(nullptr))
        files.push_back(m_files.value(number));
    if (files.empty())
        Refuse(m_kind.NoSelection);
    else if (!DoFoldersAnswer(files))
        return {};
    return files;
}

bool CBaseDisplayCtrl::DoFoldersAnswer(const std::vector<File>& files)
{
    QStringList paths;
    for (const File& file : files)
        paths << file.Path;
    // The text is both result and message: empty means that the folders answer.
    const QString silence = FindSilentFolder(paths, this);
    if (!silence.isEmpty())
        Refuse(silence);
    return silence.isEmpty();
}

QStringList CBaseDisplayCtrl::PathsOf(const std::vector<File>& files) const
{
    QStringList paths;
    for (const File& file : files)
        paths << GetPresentPath(file);
    return paths;
}

bool CBaseDisplayCtrl::MayBackUp(const std::vector<File>& files)
{
    // Stops at the first camera that is refused. An empty list passes, so after an empty selection
    // no second message about rights appears.
    const bool may = std::ranges::all_of(files, [this](const File& file) {
        const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(file.CameraID);
        // The index may name a camera that the client no longer has; the check then gets an empty
        // name.
        return Modexa::Controller().CheckCameraOperRight(
            m_kind.BackupRight, file.CameraID, camera ? camera->GetName() : std::string(), this, Modexa::ShowNotice);
    });
    if (!may)
        Refuse(m_kind.NoBackupRight);
    return may;
}

void CBaseDisplayCtrl::SavePicture()
{
    const std::vector<File> files = GetSelection();
    // Run by SaveFilesAs, not here. An empty list tells it that there is nothing to save, be it
    // for want of a selection or of the right.
    const auto takeSources = [&] { return MayBackUp(files) ? PathsOf(files) : QStringList(); };
    if (CSaveAs(this, m_kind.IsPicture).SaveFilesAs(takeSources))
        Modexa::Controller().WriteOtherLog(m_kind.BackupLog);
}

void CBaseDisplayCtrl::RemovePicture()
{
    const QList<unsigned int> numbers = m_picList->GetSelectedPics(nullptr); // those that the question is about
    if (numbers.isEmpty())
        return Refuse(m_kind.NoSelection);
    QStringList folders;
    for (const unsigned int number : numbers)
        folders << QFileInfo(m_files.value(number).Path).path();
    // Many files often share a folder, and the question should name it once.
    folders.removeDuplicates();
    const QString question = tr("Are you sure you want to delete selected files?") + '\n'
        + tr("Only their entries are removed. The files stay in %1").arg(folders.join('\n'));
    if (CWarningDlg::CheckMessageInfo(tr("Delete File"), question, this) != 1)
        return;
    LocalDatabase().BeginTransaction(); // one wait decides for all, when another program holds the database
    for (const unsigned int number : numbers)
        DeleteRow(m_files.value(number).ID);
    // On failure this returns before m_files and the grid are touched, so the entries remain on
    // view and can be removed again later.
    if (!LocalDatabase().Commit())
        return Modexa::ShowLastFailure({}, tr("Delete File"), this);
    for (const unsigned int number : numbers)
        m_files.remove(number);
    // Asked while the removed pictures are still in the grid, since the neighbour is found from
    // the last of them. The list isn't empty, as was checked at the start.
    const unsigned int next = m_picList->GetNextPicLsh(numbers.last());
    m_picList->DelPics(numbers);
    // When nothing follows the last removed picture, the selection goes to the first in the grid.
    m_picList->SetPicSelected(next == CPicLabelList::NoPicture ? m_picList->GetFirstPicLsh() : next);
}

void CBaseDisplayCtrl::SendEmail()
{
    const std::vector<File> files = GetSelection();
    if (files.empty())
        return;
    // Measured at the present paths, as a clip may have been renamed since the search.
    if (GetTotalFileSize(PathsOf(files)) > LargestMail)
        return Refuse(m_kind.TooLarge);
    if (Modexa::Controller().CheckEmailConfigEmpty()) {
        const QString question = tr("The email configuration is empty, do you want to config it?");
        if (CWarningDlg::CheckMessageInfo(tr("Email configuration"), question, this, CWarningDlg::OpensOnYes) != 1)
            return;
        Modexa::Controller().ShowEMailConfigWindow();
    }
    // The paths are asked for anew, because a clip may have got its last name while the questions
    // above were open.
    CSendEmailDlg(this, PathsOf(files), m_kind.MailSubject, m_kind.MailBody).exec();
}
