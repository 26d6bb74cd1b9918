#pragma once

#include <QStringList>

class QWidget;

namespace SentrelGUIToolkit {

// Whoever reads on a share that hangs stands still until it is back. So it is asked first, once for each folder: any
// answer is good, also that the folder is missing. None for 10 s means that it hangs. For a folder itself, the path
// ends with a slash. Returns what the operator is told of the first folder that doesn't answer; empty when all do.
QString FindSilentFolder(const QStringList& paths); // waits: not for the GUI thread
QString FindSilentFolder(const QStringList& paths, QWidget* parent); // GUI thread; the windows go on meanwhile

} // namespace SentrelGUIToolkit
