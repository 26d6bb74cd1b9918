#pragma once

#include "ui/MainWindow/BaseFrame.h"

class QStackedWidget;

namespace SentrelGUIToolkit {
class CCombinationModel;
class CTreeView;
} // namespace SentrelGUIToolkit

namespace Sentrel {

// The page "Device Management": the plug-ins' device types and the page of the selected one.
class CResourceMgr : public CBaseFrame {
    Q_OBJECT

public:
    explicit CResourceMgr(QWidget* parent);

    QString GetFrameID() override { return "ResourceManagement"; }
    QString GetTitle() override { return tr("Device Management"); }
    QString GetDescription() override;
    QPixmap GetControlPanelPixmap() override;
    QString GetNavigationTitle() override { return GetTitle(); }
    QPixmap GetNavigationPixmap() override;
    QString GetMenuTitle() override { return GetTitle(); }
    QPixmap GetMenuPixmap() override;
    QWidget* GetWidget() override { return this; }

    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override;
    bool IsBusy() override { return false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { }

private:
    void ShowType(const QModelIndex& type);

    SentrelGUIToolkit::CCombinationModel* m_types;
    SentrelGUIToolkit::CTreeView* m_tree;
    QStackedWidget* m_pages;
};

} // namespace Sentrel
