#pragma once

#include "api/AbstractWidget.h"

#include <QCoreApplication>
#include <QPointer>

namespace Sentrel {

// The page from which all others open. Its widget is the layout's.
class CControlPanelFrame : public sentrel::IAbstractWidget {
    Q_DECLARE_TR_FUNCTIONS(Sentrel::CControlPanelFrame)

public:
    ~CControlPanelFrame() override;

    QString GetFrameID() override { return "ControlPanel"; }
    QString GetTitle() override { return tr("Control Panel"); }
    QString GetDescription() override { return {}; }
    QPixmap GetControlPanelPixmap() override { return {}; }
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override;
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override;
    QWidget* GetWidget() override;

    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override { }
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { }

private:
    QPointer<QWidget> m_widget;
};

} // namespace Sentrel
