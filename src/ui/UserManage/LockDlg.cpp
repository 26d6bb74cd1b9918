#include "ui/UserManage/LockDlg.h"

#include "platform/toolkit/Border.h"
#include "platform/toolkit/Windows.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/LockWnd.h"
#include "ui_LockDlg.h"

#include <QKeyEvent>

CLockDlg::CLockDlg(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::FramelessWindowHint)
{
    Ui::CLockDlgUi ui;
    ui.setupUi(this);
    ui.label->setPixmap(QPixmap(":/Sentrel/Icon/Images/Public/Icon/Lock.png"));
    ui.pInfoLbl->setText(tr("Software currently be locked."));
    setFixedSize(ui.pInfoLbl->sizeHint().width() + 130, 70);
    connect(ui.pBtnUnlock, &QPushButton::clicked, this, &CLockDlg::OnUnLock);
}

void CLockDlg::OnUnLock()
{
    const sentrel::CUser* user = Sentrel::SignedInUser();
    if (!user)
        return;
    CLockWnd window(SentrelGUIToolkit::GetIndependentWindow(this));
    window.SetLockedUser(user);
    window.move(geometry().right() + 1 - window.width(), y()); // over the strip; centred on it, half would stick out
    if (window.exec() == Accepted)
        accept();
}

void CLockDlg::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Select)
        OnUnLock();
    else if (key != Qt::Key_Escape)
        QDialog::keyPressEvent(event);
}

void CLockDlg::paintEvent(QPaintEvent* event)
{
    QDialog::paintEvent(event);
    SentrelGUIToolkit::PaintBorder(*this);
}

void CLockDlg::closeEvent(QCloseEvent* event)
{
    event->ignore();
}
