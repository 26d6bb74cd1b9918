/*
 * Checks that printing doesn't block the program when the print server accepts a connection and
 * stays silent. A local QTcpServer plays that server, and timers look in, or destroy the page,
 * while Print is still waiting. The callback passed to Print stands for the offer to print into a
 * file.
 */
#include "platform/toolkit/PrintManager.h"
#include "fixtures/TestMain.h"
#include "platform/toolkit/ChaseDialog.h"

#include <QPushButton>
#include <QSignalSpy>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTextEdit>
#include <QTimer>

using namespace SentrelGUIToolkit;

class PrintManagerTest : public QObject {
    Q_OBJECT

private slots:
    // It takes the call and never answers.
    void aSilentPrintServerHoldsNothingUp()
    {
        QTcpServer server;
        QVERIFY(server.listen(QHostAddress::LocalHost));
        // CUPS takes its server from this variable, so it has to be set before the first Print.
        qputenv("CUPS_SERVER", "127.0.0.1:" + QByteArray::number(server.serverPort()));
        QTextEdit page;
        bool isWaiting = false, isFile = false;
        // Fires inside Print, which it can do just because the wait runs an event loop. By then
        // the waiting dialog must be up and no file offered yet.
        QTimer::singleShot(
            1000, this, [&] { isWaiting = !isFile && qobject_cast<ChaseDialog*>(QApplication::activeModalWidget()); });
        const auto refuseFile = [&isFile] {
            isFile = true;
            return false;
        };
        CPrintManager().Print(&page, refuseFile);
        QVERIFY(isWaiting && isFile);

        QPushButton button;
        button.show();
        QSignalSpy clicks(&button, &QPushButton::clicked);
        // No owner on the stack, because the timer deletes the page during Print.
        auto* closedPage = new QTextEdit;
        closedPage->show();
        isFile = false;
        QTimer::singleShot(500, this, [&] {
            delete closedPage;
            server.close();
            while (QTcpSocket* call = server.nextPendingConnection())
                call->abort();
        });
        CPrintManager().Print(closedPage, refuseFile);
        // Sent through the window so that a modal dialog left behind would swallow the click.
        QTest::mouseClick(button.windowHandle(), Qt::LeftButton, {}, button.rect().center());
        QVERIFY(!isFile && clicks.size() == 1);
    }
};

SENTREL_TEST_MAIN(PrintManagerTest)
#include "PrintManagerTest.moc"
