#pragma once

#include <QDialog>

// Keeps the client locked: a strip with a button. exec() returns when somebody has unlocked it.
class CLockDlg : public QDialog {
    Q_OBJECT

public:
    explicit CLockDlg(QWidget* parent);

public slots:
    void OnUnLock();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
};
