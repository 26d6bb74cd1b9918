#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>

// A dialog that opens by itself, before all windows of the client and without taking the keyboard: the operator may be
// in the middle of a word, or in a menu. ForemostDialog.cpp begins with what each desktop does with such a window.
class CForemostDialog : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CForemostDialog(QWidget* parent);

    // It also comes before an open dialog, and can be used beside it, unless that one locks the client.
    void ShowInFront();
    // When the operator has asked for it.
    void TakeKeyboard();

    void done(int result) override;

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void OnWindowChanged();
    QWidget* FindOwner() const;
    bool MayBeCovered() const;
    void BelongTo(QWidget* owner);
    void StepAside(const QWidget& dialog);
    void BelongToOpenDialog();

    QPointer<QWidget> m_inUse; // the window that the operator works in, or did before he left the client; no dialog
    QPointer<QWidget> m_owner; // the window that this dialog stays with
    QElapsedTimer m_sinceShown;
    QTimer m_deletion;
};
