#pragma once

#include <QStringList>

class QWidget;

namespace SentrelGUIToolkit {

// Whoever reads on a share that hangs stands still until it is back. So it is asked first, for one file of each folder:
// within 3 s any answer is good, also that the file is missing. For a folder itself, the path ends with a slash.
// Returns what the operator is told of the first folder that doesn't answer; empty when all do.
QString FindSilentFolder(const QStringList& paths); // waits: not for the GUI thread
QString FindSilentFolder(const QStringList& paths, QWidget* parent); // GUI thread; the windows go on meanwhile

} // namespace SentrelGUIToolkit
