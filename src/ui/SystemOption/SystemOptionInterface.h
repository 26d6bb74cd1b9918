#pragma once

#include "ui/Base/BasePage.h"

#include <QCoreApplication>
#include <QPointer>

namespace Sentrel {

// The page "SystemOption". Its widget is a dialog, which is made anew for each showing.
class CSystemOptionInterface : public CBasePage {
    Q_DECLARE_TR_FUNCTIONS(CSystemOptionInterface)

public:
    CSystemOptionInterface();
    ~CSystemOptionInterface() override;

    QWidget* GetWidget() override;

    void OnUserLogin() override;
    void Uninit() override;

private:
    QPointer<QWidget> m_dialog;
};

} // namespace Sentrel
