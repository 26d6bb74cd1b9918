#pragma once

#include "api/Id.h"
#include "platform/toolkit/BaseDialog.h"

class CImportResource;

// The dialog "Import". It opens on tab 0, the channels, or on tab 1, the alarm inputs.
class CImportResourceDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CImportResourceDialog(QWidget* parent, int tab);

    void SelectGroup(sentrel::ID groupId);

private:
    CImportResource* const m_page;
};
