#pragma once

#include "ui/Base/BaseFrame.h"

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

    QString GetTitle() override { return tr("Device Management"); }
    QString GetDescription() override;

    void OnUserLogin() override;

private:
    void ShowType(const QModelIndex& type);

    SentrelGUIToolkit::CCombinationModel* m_types;
    SentrelGUIToolkit::CTreeView* m_tree;
    QStackedWidget* m_pages;
};

} // namespace Sentrel
