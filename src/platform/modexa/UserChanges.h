#pragma once

#include <QObject>

namespace Modexa {

// Tells what is not a page that it must ask for its rights again. GUI thread.
class CUserChanges : public QObject {
    Q_OBJECT

signals:
    // Another user has signed in, or the signed-in one has other rights.
    void SignalUserChanged();
};

CUserChanges& UserChanges();

} // namespace Modexa
