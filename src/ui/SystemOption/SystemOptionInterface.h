#pragma once

#include "api/AbstractWidget.h"

#include <QCoreApplication>
#include <QPointer>

namespace Sentrel {

// The page "SystemOption". Its widget is a dialog, which is made anew for each showing.
class CSystemOptionInterface : public sentrel::IAbstractWidget {
    Q_DECLARE_TR_FUNCTIONS(CSystemOptionInterface)

public:
    ~CSystemOptionInterface() override;

    QString GetFrameID() override { return "SystemOption"; }
    QString GetTitle() override;
    QString GetDescription() override;
    QPixmap GetControlPanelPixmap() override;
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override;
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override;
    QWidget* GetWidget() override;

    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override;
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override;

private:
    QPointer<QWidget> m_dialog;
};

} // namespace Sentrel
