/*
 * Fills a table with one row for each file of a search and keeps it in step by signals. The start
 * of a search empties the table and its completion loads it anew; a search of labels also reports
 * single inserts, deletions and renames, which are applied to the row at the same index. Rows and
 * the source's list must therefore share one order, and the row numbers are rewritten after each
 * shift.
 */
#include "SentrelPlayWindow/playback/dialogs/BaseTagFileModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Paths.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

#include <QDateTime>
#include <QPixmap>

namespace SentrelPlayWindow {

CBaseTagFileModel::CBaseTagFileModel(const QList<Column>& columns, CBaseSearchFileController* fileSource,
    CSearchPlaybackCameraFileController* sizeSource, QObject* parent)
    : CStandardItemModel(parent)
    , m_fileSource(fileSource)
    , m_sizeSource(sizeSource)
    , m_columns(columns)
{
    using Self = CBaseTagFileModel;
    using Labels = CSearchPlaybackLabelFileController;
    SetUpHeader();
    if (!fileSource)
        return;
    // The source may already hold a result whose signals have gone by, so it is loaded once by
    // hand.
    OnReLoadFileModel();
    connect(fileSource, &CBaseSearchFileController::SignalSearchFileStart, this, &Self::OnRemoveAllRows);
    connect(fileSource, &CBaseSearchFileController::SignalSearchFileComplete, this, &Self::OnReLoadFileModel);
    // Other sources lack these signals; their rows change by a whole reload.
    if (const auto* labels = qobject_cast<Labels*>(fileSource)) {
        connect(labels, &Labels::SignalInsertLabelFile, this, &Self::OnInsertLabelFile);
        connect(labels, &Labels::SignalDeleteLabelFile, this, &Self::OnDeleteLabelFile);
        connect(labels, &Labels::SignalModifyLabelName, this, &Self::OnModifyLabelName);
    }
}

void CBaseTagFileModel::SetUpHeader()
{
    const QHash<Column, std::pair<QString, int>> titlesAndWidths{
        {CheckedIndex, {tr("Index"), 60}},
        {Index, {tr("Index"), 60}},
        {TagName, {tr("Tag Name"), 160}},
        {Time, {tr("Time"), 160}},
        {Size, {tr("Size"), 80}},
        {Status, {tr("Status"), 120}},
        {Edit, {tr("Edit"), 60}},
        {Delete, {tr("Delete"), 70}},
        {Locating, {tr("Locating"), 80}},
    };
    setColumnCount(int(m_columns.size()));
    for (int column = 0; column < m_columns.size(); ++column) {
        // The hash is const, so a kind that it lacks yields an empty title and width 0 instead of
        // a new entry.
        const auto [title, width] = titlesAndWidths[m_columns[column]];
        setHeaderData(column, Qt::Horizontal, int(m_columns[column]), ItemRole::ColumnKind);
        setHeaderData(column, Qt::Horizontal, int(Qt::AlignLeft | Qt::AlignVCenter), Qt::TextAlignmentRole);
        setHeaderData(column, Qt::Horizontal, title);
        setHeaderData(column, Qt::Horizontal, width, ItemRole::ColumnWidth);
    }
}

static void MakeButton(QStandardItem& cell, const char* picture)
{
    const QString folder = ":/Sentrel/Toolbar/Images/Public/Control/Toolbar/";
    cell.setData(QPixmap(folder + picture), ItemRole::FirstButtonPixmap);
}

QList<QStandardItem*> CBaseTagFileModel::MakeRow(int row, const Replora::CPlaybackFile& file) const
{
    const qint64 start = file.GetStartTime();
    // The size is summed from the other search over the file's time span, not taken from the file
    // itself.
    const quint64 size = m_sizeSource ? m_sizeSource->CalculateTotalSizeByTime(start, file.GetEndTime()) : 0;
    QList<QStandardItem*> cells;
    // Cells follow m_columns, as the header does, so FindColumn gives the right cell in each row.
    for (const Column kind : m_columns) {
        auto* cell = new QStandardItem;
        cell->setEditable(false);
        cells << cell;
        switch (kind) {
        case CheckedIndex:
            cell->setCheckable(true);
            cell->setData(size, SizeRole);
            // The checkable column shows the row number too.
            [[fallthrough]];
        case Index:
            // Row 0 shows 1. QStandardItem treats the edit role as the display role, so the number
            // is shown and stays an int.
            cell->setData(row + 1, Qt::EditRole);
            break;
        case TagName:
            cell->setText(QString::fromStdString(file.GetFileName()));
            break;
        case Time:
            cell->setText(QDateTime::fromSecsSinceEpoch(start).toString(TagTimeFormat));
            break;
        case Size:
            cell->setText(SentrelGUIToolkit::GetFileSize(size));
            break;
        case Status:
            cell->setText(tr("Wait"));
            break;
        case Edit:
            MakeButton(*cell, "Edit.png");
            break;
        case Delete:
            MakeButton(*cell, "Delete.png");
            break;
        case Locating:
            MakeButton(*cell, "Switch.png");
            cell->setData(start, StartTimeRole);
            break;
        }
    }
    return cells;
}

void CBaseTagFileModel::OnReLoadFileModel()
{
    PlaybackFiles files;
    if (!m_fileSource || !m_fileSource->GetFiles(files))
        return;
    // Without this a completion after the load in the constructor would list each file twice. It
    // comes after GetFiles, so a failed fetch leaves the rows as they were.
    OnRemoveAllRows();
    for (const Replora::CPlaybackFile* file : files)
        appendRow(MakeRow(rowCount(), *file));
}

void CBaseTagFileModel::OnInsertLabelFile(uint index)
{
    PlaybackFiles files;
    if (!m_fileSource || !m_fileSource->GetFiles(files))
        return;
    // The index must fit both lists. With 3 rows, index 3 appends, while index 4 shows that the
    // table has fallen behind, and everything is loaded again.
    if (index >= files.size() || index > uint(rowCount()))
        return OnReLoadFileModel();
    insertRow(int(index), MakeRow(int(index), *files[index]));
    Renumber(int(index));
}

void CBaseTagFileModel::OnDeleteLabelFile(uint index)
{
    // An index past the end removes nothing and so needs no new numbers. After row 1 of 4 has
    // gone, the rows that showed 3 and 4 show 2 and 3.
    if (removeRow(int(index)))
        Renumber(int(index));
}

void CBaseTagFileModel::OnModifyLabelName(uint index, const std::string& name)
{
    // A table without a name column gives column -1, for which item() returns null.
    if (QStandardItem* cell = item(int(index), FindColumn(TagName)))
        cell->setText(QString::fromStdString(name));
}

void CBaseTagFileModel::Renumber(int from)
{
    // A column that the table lacks is -1 and is skipped by the loop's condition.
    for (const int column : {FindColumn(CheckedIndex), FindColumn(Index)}) {
        for (int row = from; column >= 0 && row < rowCount(); ++row)
            item(row, column)->setData(row + 1, Qt::EditRole);
    }
}

} // namespace SentrelPlayWindow
