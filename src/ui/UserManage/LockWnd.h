#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class CLockWnd;
}

namespace sentrel {
class CUser;
}

// Unlocks the client. The locked user may, and everybody of a higher role, who is then signed in.
class CLockWnd : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CLockWnd(QWidget* parent);
    ~CLockWnd() override;

    void SetLockedUser(const sentrel::CUser* user);

public slots:
    void OnUnLock();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    bool CheckInput();
    bool MayUnlock(const std::string& name, const std::string& password) const;
    bool StopBusyPages();
    void ResetInput();
    void ResetPassword();
    void RefuseUser();

    const std::unique_ptr<Ui::CLockWnd> m_ui;
    const sentrel::CUser* m_lockedUser = nullptr;
};
