#pragma once

#include "platform/toolkit/BaseDialog.h"

class QLineEdit;

// Asks for one name; the caller sets the title. Accepted only with a name that differs from the one given.
class CInputInfoDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CInputInfoDlg(QWidget* parent);

    void SetName(const QString& name);
    QString GetName() const; // trimmed

public slots:
    void OnOKBtnClicked();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QLineEdit* m_name;
    QString m_previousName;
};
