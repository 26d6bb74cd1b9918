#pragma once

#include "platform/toolkit/Singleton.h"

#include <QString>
#include <QStringList>

namespace Sentrel {

// Brings "Setup.xml" up to the release's reference copy, before it is loaded: the keys and the version come from the
// reference copy, the user's values stay. "maintain/Setup.xml" is the whole result while it replaces the user's file,
// so an upgrade that was cut short ends at the next start.
class CConfigUpgradeManager : public SentrelGUIToolkit::CUiSingleton<CConfigUpgradeManager> {
public:
    virtual ~CConfigUpgradeManager() = default;

    bool UpgradeConfigFile(QString& error);

    bool IsBenchmarkNewer(const QString& reference, const QString& target) const;
    // Carries the source's values into the target, unless the target is older.
    bool MergeConfigValues(const QString& source, const QString& target) const;
    // The same, unless the target is newer; start-up picture, skin, layout and picture style stay the target's.
    bool RestoreConfigValues(const QString& source, const QString& target) const;

private:
    bool MakeMissingFile(QString& error) const;
    bool ReplaceByReference(QString& error) const;
};

} // namespace Sentrel
