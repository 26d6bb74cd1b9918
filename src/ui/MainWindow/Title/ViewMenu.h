#pragma once

#include "platform/toolkit/Menu.h"

namespace Sentrel {

// Opens the operation pages. Built after the control-panel manager, whose changes it follows.
class CViewMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    // The actions of the extra widget head the menu; it may be null.
    CViewMenu(QWidget* extra, QWidget* parent);

private:
    void OnControlPanelManagerChanged();
    void AddControlPanel();
    void AddPluginWindows();

    QWidget* m_extra;
};

} // namespace Sentrel
