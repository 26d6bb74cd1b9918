#pragma once

#include "platform/toolkit/Menu.h"

namespace Modexa {
class CDBBaseOperation;
}

namespace Sentrel {

// Locks the client, signs in another user, and carries the configuration from one client to another.
class CSystemMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    CSystemMenu(QAction* first, QWidget* parent);

    // For whoever leaves the microphone to others: asks whether a talk or a broadcast may end. False: it goes on.
    static bool StopTalks(const QString& title, QWidget* parent);

private:
    void OnSwitchUser();
    void OnImportConfigFile();
    void OnExportConfigFile();
    bool RunAndWait(Modexa::CDBBaseOperation& operation);
    bool CheckRight(const QString& refusal);
    bool MayReplace(const QString& path);
};

} // namespace Sentrel
