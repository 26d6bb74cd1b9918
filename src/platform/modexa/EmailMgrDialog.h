#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

class QStandardItemModel;

namespace Ui {
class CEmailMgrDialog;
}

// The mails that wait, were sent or failed; the newest first. Modeless, and hidden until it is shown.
class CEmailMgrDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CEmailMgrDialog(QWidget* parent);
    ~CEmailMgrDialog() override;

protected:
    void showEvent(QShowEvent* event) override;

private:
    void ShowEmails();

    const std::unique_ptr<Ui::CEmailMgrDialog> m_ui;
    QStandardItemModel* m_model;
};
