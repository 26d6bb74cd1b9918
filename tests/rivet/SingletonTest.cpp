/*
 * Loads a library at run time and checks that CSingleton gives it the same CProbe object as the
 * program. A singleton with one object per binary would fail here.
 */
#include "fixtures/TestMain.h"
#include "rivet/probe/SingletonProbe.h"

#include <QLibrary>

class SingletonTest : public QObject {
    Q_OBJECT
private slots:
    void ProgramAndPluginShareOneObject()
    {
        QLibrary plugin(QCoreApplication::applicationDirPath() + "/SingletonProbe");
        const auto getProbe = reinterpret_cast<CProbe* (*)()>(plugin.resolve("GetProbe"));
        // Also fails if the library could not be loaded, and then prints the reason.
        QVERIFY2(getProbe, qPrintable(plugin.errorString()));
        QCOMPARE(getProbe(), Rivet::CSingleton<CProbe>::Instance());
    }
};

SENTREL_TEST_MAIN(SingletonTest)
#include "SingletonTest.moc"
