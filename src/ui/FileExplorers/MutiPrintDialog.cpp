/*
 * Lays captures out as one table in a text editor, where the user can add descriptions before
 * printing. BuildDocument writes a header row and then a block of rows for each entry of
 * m_printInfo. The table is one editable document, so OnCursorPositionChanged follows the cursor
 * and allows typing in description cells alone. Everything rests on the fixed number of rows per
 * capture, from which both the writing and the check compute positions.
 */
#include "ui/FileExplorers/MutiPrintDialog.h"

#include "platform/toolkit/PictureFile.h"
#include "ui_MutiPrintDialog.h"

#include <QTextTable>
#include <QToolButton>

namespace {

// Below the header, every capture has these rows.
enum Row { TimeRow, CameraRow, DescriptionRow, PictureRow, RowsPerCapture };
enum Column { LabelColumn, ValueColumn, Columns };

constexpr QSize DialogSize(650, 580);
constexpr QSize PictureSize(500, 360);
constexpr int LabelWidth = 100;
constexpr QColor HeaderShade(217, 217, 217);
constexpr QColor LabelShade(242, 242, 242);

QTextTableFormat GetTableFormat()
{
    QTextTableFormat format;
    format.setCellPadding(3);
    format.setCellSpacing(0);
    format.setBorder(1);
    format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    format.setBorderCollapse(true);
    format.setAlignment(Qt::AlignHCenter);
    // The label column is fixed; the default QTextLength is variable, so the values take the
    // remaining width.
    format.setColumnWidthConstraints({QTextLength(QTextLength::FixedLength, LabelWidth), QTextLength()});
    return format;
}

// Newer releases of Qt print no other lines than those that the cells have of their own.
QTextTableCellFormat GetCellFormat()
{
    QTextTableCellFormat format;
    format.setBorder(1);
    format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    format.setBorderBrush(Qt::darkGray);
    return format;
}

void WriteShaded(QTextTableCell cell, const QString& text, const QColor& shade)
{
    QTextTableCellFormat format = GetCellFormat();
    format.setBackground(shade);
    format.setVerticalAlignment(QTextCharFormat::AlignMiddle);
    cell.setFormat(format);
    // The empty format gives the text plain characters; the shade belongs to the cell.
    cell.firstCursorPosition().insertText(text, {});
}

// With all that is selected: else a key would delete the times and names that the selection reaches into.
bool IsInDescription(const QTextCursor& cursor)
{
    const QTextTable* table = cursor.currentTable();
    if (!table)
        return false;
    const QTextTableCell cell = table->cellAt(cursor);
    // Undoes the layout of BuildDocument. The first two captures have their descriptions in rows 3
    // and 7: (3 - 1) % 4 and (7 - 1) % 4 are both 2. The header, row 0, gives -1 and never
    // matches.
    return cell == table->cellAt(cursor.anchor()) && cell.column() == ValueColumn
        && (cell.row() - 1) % RowsPerCapture == DescriptionRow;
}

} // namespace

using namespace SentrelGUIToolkit;

CMutiPrintDialog::CMutiPrintDialog(const CPrintManager::MayWriteFile& mayWriteFile, QWidget* parent)
    : CBaseDialog(parent, true)
{
    // May be local: it only holds pointers, and the widgets belong to the dialog. The page is the
    // one needed later.
    Ui::MutiPrintClassUi form;
    form.setupUi(GetSetUpUiWidget());
    m_page = form.m_pTextEdit;
    SetTitle(tr("Print Capture"));
    GetCloseBtn()->setVisible(true);
    setFixedSize(DialogSize);
    SetConfirmBtnText(tr("Print"));
    SetConfirmBtnBehavior(false);
    // The callback is captured by value, as the parameter is a reference that may not outlive the
    // constructor.
    connect(this, &CBaseDialog::SignalClickedOKBtn, this,
        [this, mayWriteFile] { CPrintManager().Print(m_page, mayWriteFile); });
    connect(m_page, &QTextEdit::cursorPositionChanged, this, &CMutiPrintDialog::OnCursorPositionChanged);
    // The anchor can move while the position stays, and IsInDescription depends on both.
    connect(m_page, &QTextEdit::selectionChanged, this, &CMutiPrintDialog::OnCursorPositionChanged);
}

void CMutiPrintDialog::BuildDocument()
{
    m_page->clear();
    const int captures = int(m_printInfo.size());
    // One header row and four for each capture: two captures make 9 rows, with blocks that start
    // at rows 1 and 5.
    QTextTable& table = *m_page->textCursor().insertTable(1 + captures * RowsPerCapture, Columns, GetTableFormat());
    table.mergeCells(0, 0, 1, Columns);
    WriteShaded(table.cellAt(0, 0), GetHeader(), HeaderShade);
    for (int capture = 0; capture < captures; ++capture)
        WriteCapture(table, 1 + capture * RowsPerCapture, m_printInfo[capture]);
    m_page->document()->clearUndoRedoStacks(); // only descriptions can be taken back
    if (captures > 0) // the keyboard begins at the first description
        m_page->setTextCursor(table.cellAt(1 + DescriptionRow, ValueColumn).firstCursorPosition());
    // Called outright, since without captures the cursor may not move and no signal would set the
    // flags.
    OnCursorPositionChanged();
}

QString CMutiPrintDialog::GetHeader() const
{
    if (m_printInfo.isEmpty())
        return {};
    // A single capture puts its camera's name in the header; with several, no one name would fit
    // them all.
    return (m_printInfo.size() == 1 ? m_printInfo.first().CameraName + ' ' : QString()) + tr("Capture");
}

void CMutiPrintDialog::WriteCapture(QTextTable& table, int firstRow, const CapturePrintStruct& capture)
{
    const QString labels[RowsPerCapture] = {
        tr("Capture Time"), tr("Camera Name"), tr("Description Information"), tr("Image Preview")};
    for (int row = 0; row < RowsPerCapture; ++row) {
        WriteShaded(table.cellAt(firstRow + row, LabelColumn), labels[row], LabelShade);
        table.cellAt(firstRow + row, ValueColumn).setFormat(GetCellFormat());
    }
    const auto value = [&](Row row) { return table.cellAt(firstRow + row, ValueColumn).firstCursorPosition(); };
    value(TimeRow).insertText(capture.CaptureTime);
    value(CameraRow).insertText(capture.CameraName);

    // Not under its path, which the document would read as an address: a camera's name may hold "#" or "%".
    QTextImageFormat picture;
    // The first row differs for each capture, so the names do too: "capture1", "capture5" and so
    // on. With one name for all, each picture would replace the one before it.
    picture.setName(QString("capture%1").arg(firstRow));
    // Every picture is laid out at this size, whatever its own proportions.
    picture.setWidth(PictureSize.width());
    picture.setHeight(PictureSize.height());
    picture.setVerticalAlignment(QTextCharFormat::AlignMiddle);
    // Registered under the name before the image is inserted, so that the document finds the data
    // instead of trying to load a file of that name.
    m_page->document()->addResource(
        QTextDocument::ImageResource, picture.name(), DecodePicture(ReadPlainFile(capture.FilePath)));
    value(PictureRow).insertImage(picture);
}

void CMutiPrintDialog::OnCursorPositionChanged()
{
    // Elsewhere text can still be selected and copied, by mouse or keyboard, but not changed.
    m_page->setTextInteractionFlags(IsInDescription(m_page->textCursor())
            ? Qt::TextEditorInteraction
            : Qt::TextSelectableByMouse | Qt::TextSelectableByKeyboard);
    // isReadOnly reflects the flags just set. The input method has to follow them, so that
    // composed text, too, is accepted in descriptions only.
    m_page->setAttribute(Qt::WA_InputMethodEnabled, !m_page->isReadOnly());
}
