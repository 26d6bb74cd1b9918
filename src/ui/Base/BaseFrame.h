#pragma once

#include "api/AbstractWidget.h"

#include <QFrame>

namespace Sentrel {

// Base of the built-in pages. A page brings its title and description, and answers the rest only where it differs.
class CBaseFrame : public QFrame, public sentrel::IAbstractWidget {
    Q_OBJECT

public:
    // The pictures are file names in the folders of their kind; empty: none.
    struct Identity {
        QString FrameID;
        QString ControlPanelPicture;
        QString NavigationPicture;
        QString MenuPicture;
    };

    CBaseFrame(Identity identity, QWidget* parent);

    QString GetFrameID() override { return m_identity.FrameID; }
    QPixmap GetControlPanelPixmap() override;
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override;
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override;
    QWidget* GetWidget() override { return this; }

    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override { }
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { }

private:
    Identity m_identity;
};

} // namespace Sentrel
