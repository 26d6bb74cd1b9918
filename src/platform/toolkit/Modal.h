#pragma once

#include <QDialog>
#include <QPointer>

namespace SentrelGUIToolkit {

// Runs a dialog that was made with new, and deletes it. For parents that may end meanwhile and take the dialog along.
inline int RunAndDelete(QDialog* dialog)
{
    const QPointer guard = dialog;
    const int result = dialog->exec();
    delete guard.data();
    return result;
}

} // namespace SentrelGUIToolkit
