#pragma once

#include "platform/toolkit/BaseDialog.h"

class QLineEdit;

// Asks for the name of a preset. It stays open until the receiver of the name, who saves it, accepts the dialog.
class CInputPresetInfoDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CInputPresetInfoDlg(QWidget* parent);

    void SetName(const QString& name);
    void SetNameMaxLength(int length, const char* codec = nullptr); // with a codec: bytes
    QString GetName() const; // trimmed
    void SetBusy(bool isBusy); // while the name is on its way: it can be closed, but takes no other

signals:
    // With the field's top-left corner on the screen, for a tip.
    void ClickedOKSig(const QString& name, const QPoint& position);

public slots:
    void ClickedOKBtn();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QLineEdit* m_name;
};
