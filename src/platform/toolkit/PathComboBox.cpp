#include "platform/toolkit/PathComboBox.h"

#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/SilentFolder.h"

#include <QAction>
#include <QKeyEvent>
#include <QLineEdit>

namespace SentrelGUIToolkit {

CPathComboBox::CPathComboBox(QWidget* parent)
    : CComboBox(parent)
{
    setEditable(true);
    setInsertPolicy(NoInsert);
    setCompleter(nullptr); // it would make a path that begins like a known one into that one
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    lineEdit()->setAcceptDrops(false);

    QAction* browse = lineEdit()->addAction(GetIcon(":/Sentrel/Skin/Folder.png"), QLineEdit::TrailingPosition);
    browse->setToolTip(tr("Browse (Ctrl+O)"));
    connect(browse, &QAction::triggered, this, &CPathComboBox::Browse);
    connect(this, &QComboBox::currentIndexChanged, this, [this](int row) { emit SignalPathChanged(itemText(row)); });
}

void CPathComboBox::ChoosePath(const QString& path)
{
    {
        const QSignalBlocker blocker(this); // the same path again is told too: its file may have changed
        if (findText(path) < 0)
            addItem(path);
        setCurrentIndex(findText(path));
    }
    emit editTextChanged(path);
    emit SignalPathChanged(path);
}

void CPathComboBox::Browse()
{
    // The way out of a share that hangs: the dialog would hang there, too. It reads all that a folder holds, and shares
    // may lie in the user's.
    const bool isSilent = !FindSilentFolder({currentText() + u'/'}, window()).isEmpty();
    QFileDialog dialog(this, m_title, isSilent ? GetTargetPath() : currentText(), m_filter);
    dialog.setFileMode(m_mode);
    dialog.setOption(QFileDialog::ShowDirsOnly, m_mode == QFileDialog::Directory);
    dialog.setOption(QFileDialog::DontConfirmOverwrite); // the owner asks, since a path can be typed as well
    dialog.setAcceptMode(m_mode == QFileDialog::AnyFile ? QFileDialog::AcceptSave : QFileDialog::AcceptOpen);
    if (dialog.exec() == QDialog::Accepted && !dialog.selectedFiles().isEmpty())
        ChoosePath(dialog.selectedFiles().constFirst());
    // Each file dialog first looks where the last one was, and that may hang by then.
    dialog.setDirectory(GetTargetPath());
}

void CPathComboBox::keyPressEvent(QKeyEvent* event)
{
    if (event->matches(QKeySequence::Open)) {
        Browse();
    } else if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        if (!currentText().isEmpty())
            ChoosePath(currentText());
        event->ignore(); // on to the dialog's default button
    } else {
        CComboBox::keyPressEvent(event);
    }
}

} // namespace SentrelGUIToolkit
