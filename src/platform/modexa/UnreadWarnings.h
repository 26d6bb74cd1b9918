#pragma once

#include <QString>

namespace Modexa::UnreadWarnings {

// What the user must read about lost or replaced data, kept on the disk until he has: a start may end before it shows
// a window. The check of the databases and the plug-ins write it, one after the other.
bool Add(const QString& text); // false: it is not on the disk
QString Get();
void Forget(); // he has read it

} // namespace Modexa::UnreadWarnings
