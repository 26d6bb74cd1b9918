/*
 * Shows log rows in a tree view with pages, sorting and filters, and opens the clip or snapshot
 * behind a row. The view holds the rows and reports changes to OnDispChanged, which refreshes the
 * labels and the pager. A page chosen in the pager takes the other way, through OnGotoPage to the
 * view. A click leads to PlayClip or ShowSnapshot, which both ask IsFileOf whether the stored file
 * really belongs to the row before they open it.
 */
#include "ui/LogSearch/LogDisplayCtrl.h"

#include "logical/Local/LocalDataManager.h"
#include "platform/media/MediaFiles.h"
#include "platform/modexa/Client.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/Windows.h"
#include "ui/LocalPlayer/BasePlayWnd.h"
#include "ui_LogDisplayCtrl.h"

#include <QFileInfo>

using namespace SentrelGUIToolkit;

static sentrel::ILocalFile& Files()
{
    return *Rivet::The<sentrel::CLocalDataManager>().GetLocalFile();
}

CLogDisplayCtrl::CLogDisplayCtrl(QWidget* parent)
    : QFrame(parent)
    , m_ui(std::make_unique<Ui::CLogDisplayCtrl>())
{
    m_ui->setupUi(this);
    // Gives the labels and the pager a valid state, page "1/1" with 0 rows, before the first model
    // reports anything.
    OnDispChanged(1, 0, true);

    CFilterTreeView* view = GetTreeView();
    connect(m_ui->m_pPageCtrl, &CPagerCtrl::SignalShowPage, this, &CLogDisplayCtrl::OnGotoPage);
    connect(this, &CLogDisplayCtrl::SignalCurrentPageChanged, view, &CFilterTreeView::OnCurrentPageChanged);
    connect(view, &CFilterTreeView::SignalModelChanged, this, &CLogDisplayCtrl::OnDispChanged);
    connect(view, &CFilterTreeView::SignalClicked, this, &CLogDisplayCtrl::OnClickAction);
    connect(view->header(), &QHeaderView::sortIndicatorChanged, this, &CLogDisplayCtrl::OnSortTable);
    view->setSortingEnabled(true);
}

// Stands here because the included ui header makes the form's class complete, which the unique_ptr
// needs to delete it.
CLogDisplayCtrl::~CLogDisplayCtrl() = default;

void CLogDisplayCtrl::SetColumns(int logSource, const QList<int>& widths)
{
    auto* header = new CTreeViewModel(this);
    if (logSource == LogSource::Client) {
        header->setHorizontalHeaderLabels({tr("Operation time"), tr("User Name"), tr("Log Type"), tr("Log Description"),
            tr("Server Name"), tr("Server Type"), tr("Group Name"), tr("Object Name"), tr("Object Type"),
            tr("Operation"), tr("Comment")});
    } else {
        header->setHorizontalHeaderLabels(
            {tr("Operation time"), tr("Major Type"), tr("Minor Type"), tr("Remote Operator"), tr("Local Operator"),
                tr("Remote Host Address"), tr("Channel Name"), tr("Description")});
    }
    // value() gives 0 for a column that has no width in the list, so a short list doesn't read
    // past its end.
    for (int column = 0; column < header->columnCount(); ++column)
        header->setHeaderData(column, Qt::Horizontal, widths.value(column), ItemRole::ColumnWidth);

    CFilterTreeView* view = GetTreeView();
    // The lambda keeps its own copy of the widths, as it runs long after this call. A column is
    // never narrower than its title needs: a width of 80 with a size hint of 95 gives 95. Every
    // call of SetColumns would add one more such connection.
    connect(view, &CFilterTreeView::SignalReSetColumnWidth, view, [view, widths] {
        for (int column = 0; column < widths.size(); ++column)
            view->setColumnWidth(column, std::max(widths[column], view->header()->sectionSizeHint(column)));
    });
    view->SetSourceModel(header);
    // A changed indicator reaches OnSortTable through the header's signal, and that sorts the
    // view. Both lists of titles begin with the time, so the client's column number serves the
    // device log too.
    view->header()->setSortIndicator(ClientColumn::Time, Qt::AscendingOrder);
}

void CLogDisplayCtrl::StartSearch()
{
    GetTreeView()->StartSearch();
}

void CLogDisplayCtrl::AddItems(const LogRows& rows)
{
    const QVariant hint = tr("Preview");
    // Each picture is loaded once per call, however many rows show it: 500 rows with the same icon
    // cost one load.
    QHash<QString, QVariant> pictures;
    for (LogRow* row : rows) {
        // A null row counts as one without a picture and is passed on to the view like the others.
        const QString path = row ? row->data(ClientColumn::Operation, ItemRole::MediaIcon).toString() : QString();
        if (path.isEmpty())
            continue;
        if (!pictures.contains(path))
            pictures[path] = QPixmap(path);
        row->SetData(ClientColumn::Operation, ItemRole::FirstButtonPixmap, pictures[path]);
        row->SetData(ClientColumn::Operation, ItemRole::FirstButtonText, hint);
    }
    GetTreeView()->AddTopLevelItems(rows);
}

void CLogDisplayCtrl::Clear()
{
    GetTreeView()->Clear();
    GetTreeView()->ResetFilterModel();
}

int CLogDisplayCtrl::TopLevelItemCount() const
{
    return GetTreeView()->TopLevelItemCount();
}

void CLogDisplayCtrl::StartFilterByTextgroup(
    const std::vector<QStringList>& allowed, const std::vector<bool>& unrestricted)
{
    GetTreeView()->StartFilterByTextgroup(allowed, unrestricted);
}

void CLogDisplayCtrl::StartFilterByCustomStr(const QString& keyword)
{
    GetTreeView()->StartFilterByCustomStr(keyword);
}

CFilterTreeView* CLogDisplayCtrl::GetTreeView() const
{
    return m_ui->m_pTreeView;
}

void CLogDisplayCtrl::OnGotoPage(unsigned page)
{
    // Also stops an echo: if the pager reports a page that OnDispChanged has just selected in it,
    // that page is already current and nothing is sent to the view again.
    if (int(page) == m_currentPage)
        return;
    m_currentPage = int(page);
    emit SignalCurrentPageChanged(m_currentPage);
    ShowPageNumber();
}

void CLogDisplayCtrl::OnSortTable(int column, Qt::SortOrder order)
{
    if (order == Qt::AscendingOrder)
        GetTreeView()->SetAscendingOrder(column);
    else
        GetTreeView()->SetDescendingOrder(column);
}

void CLogDisplayCtrl::OnDispChanged(int pages, int rows, bool backToFirstPage)
{
    if (backToFirstPage)
        m_currentPage = 1;
    // An empty result may come with 0 pages but still shows as page 1 of 1, never "1/0".
    m_pageCount = std::max(pages, 1);
    ShowPageNumber();
    m_ui->m_pLabelTotalItem->setNum(rows);
    // The pager gets the count first, so that it knows the range before a page in it is selected.
    m_ui->m_pPageCtrl->SetPageCount(m_pageCount);
    m_ui->m_pPageCtrl->ShowSelectedPage(m_currentPage);
}

void CLogDisplayCtrl::ShowPageNumber()
{
    m_ui->m_pLabelCurPage->setText(QString("%1/%2").arg(m_currentPage).arg(m_pageCount));
}

void CLogDisplayCtrl::OnClickAction(const QModelIndex& index)
{
    const sentrel::ID clip = index.data(ItemRole::ClipId).toUInt();
    const sentrel::ID capture = index.data(ItemRole::CaptureId).toUInt();
    // A number equal to sentrel::ID() counts as absent. A cell with both numbers plays the clip,
    // and one with neither does nothing.
    if (clip != sentrel::ID())
        PlayClip(index, clip);
    else if (capture != sentrel::ID())
        ShowSnapshot(index, capture);
}

// A log file may come from another workstation, and the number of a clip or snapshot in it may belong to another file
// of this client. A row from this client's own log, which has the number of its camera, is always right.
static bool IsFileOf(
    const QModelIndex& row, int cameraID, std::int64_t begin, const std::string& path, std::int64_t length = 0)
{
    if (row.data(ItemRole::CameraId).isValid())
        return true;
    constexpr int Delay = 60; // the row may be written so many seconds before or after the file
    // The click may come from any cell, so the time and the object name are fetched from their own
    // columns of the same row.
    const auto text = [&](int column) { return row.siblingAtColumn(column).data().toString().toStdString(); };
    const std::int64_t time = Rivet::TimeUtil::StrDatetime2TimeT(text(ClientColumn::Time));
    // Takes the latest of the possible ends. A share may have a clock of its own, and a recording goes on while its
    // camera is lost.
    const std::int64_t written = QFileInfo(ConvertToUnicode(path)).lastModified().toSecsSinceEpoch();
    // Since begin is one of the values, the range cannot end before it starts. A clip from
    // 10:00:00 to 10:05:00 whose file was last written at 10:05:20 ends at 10:05:20, so with Delay
    // it accepts rows from 09:59:00 to 10:06:20. A snapshot has length 0, which leaves its own
    // time and the time of writing.
    const std::int64_t end = std::max({begin, begin + length, written});
    // May be null, for instance for a number that no camera has; then the file's name alone has to
    // match.
    const sentrel::ICamera* camera = Modexa::Controller().GetICameraByID(cameraID);
    const std::string name = text(ClientColumn::ObjectName);
    return time >= begin - Delay && time <= end + Delay
        && (media::IsNamedAfter(path, name) || (camera && camera->GetName() == name));
}

void CLogDisplayCtrl::PlayClip(const QModelIndex& row, int clipID)
{
    sentrel::VideoFileStruct clip;
    Files().GetVideoFile(clip, clipID);
    // Emptying the record makes CheckExists fail with its general message, so the user isn't shown
    // the path of a clip that has nothing to do with the row.
    if (!IsFileOf(row, clip.CameraID, clip.OccurTime, clip.FilePath, clip.EndTime - clip.BeginTime))
        clip = {};
    if (!CheckExists(ConvertToUnicode(clip.FilePath)))
        return;
    QWidget* window = GetIndependentWindow(this);
    // One player serves the whole window: a later click finds the first one among the window's
    // children and plays the new clip in it.
    auto* player = window->findChild<CBasePlayWnd*>();
    if (!player)
        player = new CBasePlayWnd(window, true);
    player->PlayClip(clip.CameraID, clip.FilePath);
    player->On4CifBtnClicked();
}

void CLogDisplayCtrl::ShowSnapshot(const QModelIndex& row, int captureID)
{
    sentrel::PictureFileStruct picture;
    Files().GetPictureFile(picture, captureID);
    if (!IsFileOf(row, picture.CameraID, picture.OccurTime, picture.FilePath))
        picture = {};
    const QString path = ConvertToUnicode(picture.FilePath);
    if (!CheckExists(path))
        return;
    // The viewer is looked up below this table, not below the window, so each table has its own.
    auto* viewer = findChild<CSnapShotDialog*>();
    if (!viewer)
        viewer = new CSnapShotDialog(this);
    viewer->SetSnapFile(path);
    BringToFront(*viewer);
    // Reached only once the picture is on show, so a failed attempt leaves no entry in the
    // operation log.
    Modexa::Controller().WriteOtherLog(sentrel::OperationLogStruct::PreviewSnapshotFile);
}

// The path is empty when the list of clips and snapshots doesn't have the file.
bool CLogDisplayCtrl::CheckExists(const QString& path)
{
    // False for an empty path as well, so the callers needn't test for one.
    if (QFileInfo::exists(path))
        return true;
    Modexa::Notices().ShowFailure((path.isEmpty() ? tr("The file") : path) + tr(" is not exist."), this);
    return false;
}
