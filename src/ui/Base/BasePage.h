#pragma once

#include "api/AbstractWidget.h"

namespace Sentrel {

// What the control panel, the tabs and the menus show of a page.
struct PageIdentity {
    QString FrameID;
    QString Title;
    QString Description;
    // File names in the folders of their kind; empty: none.
    QString ControlPanelPicture;
    QString NavigationPicture;
    QString MenuPicture;
};

// Base of the built-in pages. A page brings its identity, and answers the rest only where it differs.
class CBasePage : public sentrel::IAbstractWidget {
public:
    explicit CBasePage(PageIdentity identity);

    QString GetFrameID() override { return m_identity.FrameID; }
    QString GetTitle() override { return m_identity.Title; }
    QString GetDescription() override { return m_identity.Description; }
    QPixmap GetControlPanelPixmap() override;
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override;
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override;

    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override { }
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { }

private:
    PageIdentity m_identity;
};

} // namespace Sentrel
