#pragma once

#include "ui/Base/BasePage.h"

#include <QCoreApplication>
#include <QPointer>

namespace Sentrel {

// The page from which all others open. Its widget is the layout's.
class CControlPanelFrame : public CBasePage {
    Q_DECLARE_TR_FUNCTIONS(Sentrel::CControlPanelFrame)

public:
    CControlPanelFrame();
    ~CControlPanelFrame() override;

    QWidget* GetWidget() override;

private:
    QPointer<QWidget> m_widget;
};

} // namespace Sentrel
