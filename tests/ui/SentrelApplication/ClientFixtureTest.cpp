/*
 * Checks the test fixture itself by starting this program again as a child for each of three ways
 * in which an expected dialog and a real one can disagree. The environment variable MAKE_MISTAKE
 * tells the child to make the mistake instead of starting another child. A further case starts the
 * client with the shipped site and adds its devices by name.
 */
#include "fixtures/client/Client.h"
#include "platform/toolkit/WarningDlg.h"

#include <QProcess>

using namespace fixtures;

// The tests of all pages trust that the fixture fails when it should.
class ClientFixtureTest : public QObject {
    Q_OBJECT

    static void MakeMistake(const QString& mistake)
    {
        // "unexpected" skips the expectation, "missing" skips the dialog, and "another" skips
        // neither, so the answer meant for "Delete it?" meets "Keep it?".
        if (mistake != "unexpected")
            AnswerYes("Delete it?");
        if (mistake != "missing")
            SentrelGUIToolkit::CWarningDlg::CheckMessageInfo("Question", "Keep it?", nullptr);
    }

private slots:
    void aWrongDialogFailsTheCase_data()
    {
        QTest::addColumn<QString>("told");
        QTest::newRow("unexpected") << "Nobody expected the dialog";
        QTest::newRow("another") << "Another dialog was expected";
        QTest::newRow("missing") << "has not come";
    }

    void aWrongDialogFailsTheCase()
    {
        const QString mistake = QTest::currentDataTag();
        if (qEnvironmentVariableIsSet("MAKE_MISTAKE"))
            return MakeMistake(mistake);

        QProcess test;
        test.setEnvironment(QProcess::systemEnvironment() << "MAKE_MISTAKE=1");
        const QString name = "aWrongDialogFailsTheCase:" + mistake;
        test.start(QCoreApplication::applicationFilePath(), {name, name}); // two, so that each gets a process
        QVERIFY(test.waitForFinished());
        QCOMPARE(test.exitCode(), 2);
        // The exit code alone could come from some other failure, so the output must also name
        // this one.
        QFETCH(const QString, told);
        QVERIFY(QString(test.readAll()).contains(told));
    }

    void everyKindOfTheShippedSiteIsAdded()
    {
        StartClient({.Site = ShippedSite()});
        for (const char* name : {"Control Room", "Archive", "Switching Centre"})
            QVERIFY(AddDevice(name).GetUserID() > 0);
        QCOMPARE(ImportDevice("Warehouse").GetCameras().size(), 4U);
    }
};

SENTREL_CLIENT_TEST_MAIN(ClientFixtureTest)
#include "ClientFixtureTest.moc"
