#pragma once

#include <QIcon>

namespace SentrelGUIToolkit {

// The icon of one of our pictures, loaded once. Qt keeps a cache key of every new icon that it paints until the process
// ends, so a client that runs for months does not make the same one again and again. GUI thread.
QIcon GetIcon(const QString& path);

} // namespace SentrelGUIToolkit
