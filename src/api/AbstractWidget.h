#pragma once

#include <QPixmap>
#include <QString>
#include <QWidget>

namespace sentrel {

// A page of the main window, built in or from a plug-in. Texts and pictures are made new at each call.
class IAbstractWidget {
public:
    virtual ~IAbstractWidget() = default;

    virtual QString GetFrameID() = 0; // identity together with the plug-in id; never translated
    virtual QString GetTitle() = 0; // on the control panel, like the next two
    virtual QString GetDescription() = 0;
    virtual QPixmap GetControlPanelPixmap() = 0; // null: not offered there
    virtual QString GetNavigationTitle() = 0; // on the tab
    virtual QPixmap GetNavigationPixmap() = 0;
    virtual QString GetMenuTitle() = 0; // in the View menu
    virtual QPixmap GetMenuPixmap() = 0;
    virtual QWidget* GetWidget() = 0; // null: nothing to show

    virtual void Init() = 0; // once after creation; a plug-in's page also again
    virtual void OnOpen() = 0; // its tab was inserted
    virtual void OnClose() = 0; // its tab was removed
    virtual void OnUserLogin() = 0; // another user, or other rights: read them again

    // Asked once before the tab closes or another user takes over; may offer to save.
    virtual bool IsBusy() = 0;
    virtual void StopBusyWork() = 0;
    virtual QString GetBusyDescription() = 0;

    virtual void Uninit() = 0; // stop what runs; may come more than once
};

} // namespace sentrel
