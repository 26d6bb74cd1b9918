#pragma once

#include <QStringList>

namespace sentrel {

// The logs name accounts by their numbers, and the lists of clips and snapshots cameras. Where the waiting databases
// give these numbers to others, this prepares a "Local" whose rows have followed, to take its place with them. False:
// it must be tried again before they take theirs.
bool PrepareLocal(QString& error, const QStringList& waiting);

} // namespace sentrel
