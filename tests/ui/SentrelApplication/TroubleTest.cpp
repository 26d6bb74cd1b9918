/*
 * Puts the client into trouble and checks how it starts, runs and ends: damaged or missing
 * databases, a taken port, a full disk, a failing plug-in, a refused login, signals. Some tests
 * run it inside this process between StartClient and StopClient; two run the real program as a
 * child with a SENTREL_HOME of its own. What passes from one start to the next is the files behind
 * GetTargetPathFile, so these are changed while the client is stopped. Answers to dialogs are set
 * up before the call that opens the dialog.
 */
#include "api/StreamServerMemory.h"
#include "fixtures/client/Client.h"
#include "fixtures/FullDisk.h"
#include "platform/common/LocalDBConn.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Paths.h"
#include "ui/SentrelApplication/InitStreamServerObject.h"

#include <QCryptographicHash>
#include <QEventLoopLocker>
#include <QLockFile>
#include <QProcess>
#include <QPushButton>
#include <QStackedWidget>
#include <QTcpServer>
#include <QTimer>

#include <csignal>

using namespace fixtures;
using namespace sentrel;
using Modexa::CClientConfigManager;
using SentrelGUIToolkit::GetTargetPathFile;

// The client when its surroundings get in its way.
class TroubleTest : public QObject {
    Q_OBJECT

    static int CountSystemRows(int type)
    {
        // A connection of its own for each count sees the rows that another process, the child
        // client, has written meanwhile.
        Sqlite3DO::CSQLite3Recordset rows;
        Sqlite3DO::CDatabase(GetTargetPathFile("Local").toStdString())
            .Execute("SELECT COUNT(*) FROM SystemLog WHERE LogType = ?", {type}, &rows);
        return rows.GetInt(0);
    }

    // The user's program folder with "root", who is signed in by itself.
    static void PrepareFolder()
    {
        // The option is saved by a client in this process, which is then stopped, so that the
        // databases hold it on disk before a test copies them for the child.
        StartClient({.Pages = false});
        CSystemConfig& options = *The<CSystemManager>().GetSystemConfig();
        options.SetEnableAutoLogin(true);
        QVERIFY(options.Save());
        StopClient();
    }

private slots:
    void TheSystemsRequestToEndIsAnOrderedExit()
    {
        PrepareFolder();
        const QTemporaryDir home; // this process is the running client of the test's own folder
        QVERIFY(QFile::copy(GetTargetPathFile("System"), home.filePath("System")));
        QVERIFY(QFile::copy(GetTargetPathFile("Local"), home.filePath("Local")));
        qputenv("SENTREL_HOME", home.path().toLocal8Bit());
        // The copied log may already hold sign-ins, so the child's own shows as one more than this
        // count.
        const int signIns = CountSystemRows(SystemLogStruct::UserLogin);

        QProcess client;
        client.start(QCoreApplication::applicationDirPath() + "/../bin/sentrel", QStringList());
        QTRY_COMPARE_WITH_TIMEOUT(CountSystemRows(SystemLogStruct::UserLogin), signIns + 1, 60000);
        client.terminate();
        // terminate sends SIGTERM, and SIGHUP follows at once. The two requests must make one exit
        // with one UserLogout row; a signal left to its default action would give CrashExit
        // instead of NormalExit.
        kill(pid_t(client.processId()), SIGHUP);
        QVERIFY(client.waitForFinished(60000));
        QCOMPARE(client.exitStatus(), QProcess::NormalExit);
        QCOMPARE(client.exitCode(), 0);
        QCOMPARE(CountSystemRows(SystemLogStruct::UserLogout), 1);
        QVERIFY(SentrelGUIToolkit::CFile::ReadAll(home.filePath("ClientRestore.xml")).contains("ControlPanel"));
    }

    // No answer to a dialog is set up here, so the client has to end without a question.
    void TheEndOfTheSessionAsksNothing()
    {
        StartClient();
        MainWindow();
        QTimer::singleShot(0, this, [] { QCoreApplication::quit(); }); // Qt does this when the desktop's session ends
        QCOMPARE(QCoreApplication::exec(), 0);
    }

    void TheEndOfAPlugInsJobEndsNoClient()
    {
        StartClient();
        MainWindow();
        // The locker goes at the end of the lambda. By default Qt quits the application when the
        // last one is released, and exec would then return 0 before the second timer makes it
        // return 7.
        QTimer::singleShot(0, this, [] { const QEventLoopLocker job; });
        QTimer::singleShot(1000, this, [] { QCoreApplication::exit(7); });
        QCOMPARE(QCoreApplication::exec(), 7);
    }

    // That dialog comes again when it is cancelled.
    void TheSignInAfterADeletedAccountDoesNotHoldUpTheEnd()
    {
        StartClient();
        const CUser& otto = AddAccount("Otto", UserRole::Operator);
        SignIn("Otto");
        MainWindow();
        // The handler neither confirms nor cancels the dialog: the exit alone has to bring exec to
        // its end while the dialog is open.
        InDialog([](QWidget&) { QCoreApplication::exit(0); });
        // Otto is deleted from within exec, so that the sign-in dialog comes up while the event
        // loop that shall end is running.
        QTimer::singleShot(0, this, [&otto] { Users().DeleteUser(otto); });
        QCOMPARE(QCoreApplication::exec(), 0);
    }

    void WhatWentWrongAtTheStartIsTold()
    {
        StartClient({.Pages = false});
        QTcpServer other;
        // Without a port number the system picks a free one. The socket lives to the end of the
        // test, so the web server finds this port taken.
        QVERIFY(other.listen(QHostAddress::LocalHost));
        auto& settings = *SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance();
        QVERIFY(settings.SaveConfigXml(CClientConfigManager::WebServer, "true"));
        QVERIFY(settings.SaveConfigXml(CClientConfigManager::WebPort, QString::number(other.serverPort())));
        StopClient();
        QFile log(GetTargetPathFile("Local"));
        // WriteOnly empties the file, and 9000 letters do not begin with SQLite's header, so it is
        // no database any more. The flush is needed because the file stays open during the start.
        QVERIFY(log.open(QIODevice::WriteOnly) && log.write(QByteArray(9000, 'x')) > 0 && log.flush());

        QString words;
        InDialog([&words](QWidget& dialog) {
            words = WordsOf(dialog);
            Screenshot(dialog, "warnings");
        });
        // Comes second because the dialog with the warnings opens before the login. The login is
        // declined, hence the false from RunStartUp.
        AnswerNo(); // the login
        QVERIFY(!RunStartUp({"ShowSplash", "InitStreamServer"}));
        StopClient();
        QVERIFY2(
            words.contains("Local.damaged.") && words.contains(QString::number(other.serverPort())), qPrintable(words));
    }

    void TheClientStartsWithoutAPlugInThatFails()
    {
        PrepareFolder();
        const QTemporaryDir program;
        const QDir shipped(QCoreApplication::applicationDirPath());
        // The program folder is rebuilt from links, except for the plug-ins, which the test
        // chooses itself.
        for (const QString& name : shipped.entryList(QDir::AllEntries | QDir::NoDotAndDotDot)) {
            if (name != "sentrel" && name != "plugins")
                QFile::link(shipped.filePath(name), program.filePath(name));
        }
        // A copy, because on Linux applicationDirPath follows a link to the real file, and the
        // client would look for its plug-ins in the shipped folder.
        QVERIFY(QFile::copy(shipped.filePath("sentrel"), program.filePath("sentrel")));
        QVERIFY(QDir(program.path()).mkdir("plugins"));
        QFile::link(shipped.filePath("../tests/plugins/ThrowingPlugin.so"), program.filePath("plugins/Throwing.so"));
        QFile list(program.filePath("plugins/PluginList.xml"));
        // The list names a library without its ending. "Missing" has none, so one plug-in fails
        // when it is loaded and the other in Init.
        QVERIFY(list.open(QIODevice::WriteOnly)
            && list.write("<PluginList><Plugin file='Throwing'/><Plugin file='Missing'/></PluginList>") > 0);
        list.close();

        const QTemporaryDir home;
        QVERIFY(QFile::copy(GetTargetPathFile("System"), home.filePath("System")));
        qputenv("SENTREL_HOME", home.path().toLocal8Bit());
        QProcess client;
        client.start(program.filePath("sentrel"), QStringList());
        const auto isTold = [&home](const char* plugin) {
            return SentrelGUIToolkit::CFile::ReadAll(home.filePath("log/client.log"))
                .contains(QString("[Notice] The plug-in \"%1\" has not started.").arg(plugin));
        };
        // The throwing plug-in is told by what GetPluginName returns, the missing one by its name
        // in the list, as there is no object to ask.
        QTRY_VERIFY_WITH_TIMEOUT(isTold("Throwing Plug-in") && isTold("Missing"), 60000);
        client.terminate();
        QVERIFY(client.waitForFinished(60000));
        QCOMPARE(client.exitCode(), 0);
    }

    void WithoutEncodingDevicesNoKindIsShown()
    {
        QFile devices(GetTargetPathFile("EncodeDevice"));
        // Damages the database as above; the answer below agrees to the question that names it,
        // and the start goes on without encoding devices.
        QVERIFY(devices.open(QIODevice::WriteOnly) && devices.write(QByteArray(9000, 'x')) > 0 && devices.flush());
        AnswerYes("EncodeDevice");
        StartClient();
        const auto& types = Find<QStackedWidget>(ShowPage("ResourceManagement"), "m_pStackedWidget");
        Settle();
        QVERIFY(types.currentWidget()->findChildren<QPushButton*>().isEmpty()); // no page of a kind that is off
    }

    // The message about a damaged database advises to take it away.
    void OldCamerasShowNoDeviceThatWasAddedAnew()
    {
        StartClient({.Pages = false});
        AddAccount("Ada", UserRole::Operator, {{{Permission::Broadcast, 1, Device::EncodingDevice, "Fennick"}}});
        ImportDevice("Gate");
        std::vector<ID> channels;
        for (const IAbstractChannel* channel : Encoders().GetDevices(Device::EncodingDevice)[0]->GetChannels())
            channels.push_back(channel->GetChannelID());
        StopClient();
        QVERIFY(QFile::remove(GetTargetPathFile("EncodeDevice")));
        StartClient({.Pages = false});
        IAbstractDevice& device = AddDevice("Gate");
        QCOMPARE(device.GetChannels().size(), channels.size());
        // An old camera knows its channel by the ID. If the new database counted from the
        // beginning again, the old cameras would show the new device's channels.
        for (const ID channel : channels)
            QVERIFY(!Encoders().FindChannel(channel));
        QCOMPARE(device.GetID(), 2); // Ada has a right on the first
    }

    // The databases would be taken for current by the earlier release's reference copies, and read wrongly.
    void AProgramUpdateWithoutRoomEndsTheStart()
    {
        StartClient({.Pages = false});
        StopClient();
        QFile reference(GetTargetPathFile("maintain/System.benchmark"));
        // The added bytes make the reference copy differ from the program's own, so the next start
        // takes the databases for those of an earlier release.
        QVERIFY(reference.open(QIODevice::WriteOnly | QIODevice::Append) && reference.write("earlier") > 0);
        reference.close();
        {
            // The disk is full until the end of this block. The start after it has room again and
            // must succeed with the same files.
            const fixtures::CFullDisk fullDisk;
            AnswerYes("The disk is full.");
            QVERIFY(!RunStartUp({"ShowSplash", "InitStreamServer"}));
            StopClient();
        }
        StartClient({.Pages = false});
    }

    // A device that is away is not told: it may still come on line.
    void ADeviceThatRefusesTheLoginIsToldOnce()
    {
        StartClient({.Pages = false});
        AddDevice("Gate");
        AddDevice("Wall");
        StopClient();
        // Gate is there but wants another password, so it refuses the stored login; Wall is not on
        // this site at all, so it is merely away.
        StartClient(
            {.Site = R"(<site user="admin" password="changed"><device name="Gate" address="10.0.0.1"/></site>)"});
        QTRY_VERIFY(!Notices().isEmpty());
        const QString told = TakeNotice();
        QVERIFY2(told.startsWith("Gate refuses the login.") && !told.contains("Wall"), qPrintable(told));
        // Another sign-in must not bring the same message again.
        SignIn("root");
        Settle();
        QCOMPARE(TakeNotice(), "");
    }

    // Adding a device does not switch on its kind in the running client; the next start does, from
    // what it finds in the databases. No cascade device was added, so that kind stays off.
    void KindsThatCameWithTheDatabasesAreSwitchedOn()
    {
        StartClient({.Pages = false});
        AddDevice("Wall");
        AddDevice("Vault");
        QVERIFY(!Controller().IsSupportDecodeDevice() && !Controller().IsSupportStorageServer());
        StopClient();
        StartClient({.Pages = false});
        QVERIFY(Controller().IsSupportDecodeDevice() && Controller().IsSupportStorageServer());
        QVERIFY(!Controller().IsSupportCascadeDevice());
    }

    void ALogThatCannotBeWrittenIsTold()
    {
        StartClient({.Pages = false});
        // Takes out the rows written so far, so that the last check sees just the Lock entry.
        TakeSystemLog();
        QVERIFY(The<CLocalDBConn>().Execute("PRAGMA query_only = ON"));
        Controller().WriteSystemLog(SystemLogStruct::Lock);
        QTRY_VERIFY_WITH_TIMEOUT(Notices().join(' ').contains("The log cannot be written."), 20000);
        QVERIFY(The<CLocalDBConn>().Execute("PRAGMA query_only = OFF"));
        QTRY_VERIFY_WITH_TIMEOUT(Notices().join(' ').contains("The log is being written again."), 20000);
        QCOMPARE(TypesOf(TakeSystemLog()), QList<int>{SystemLogStruct::Lock});
    }

    // The test is the server of a killed client, at the moment when it has let go of the memory but not of its key
    // file.
    void TheStreamServerWaitsForTheOldOnesEnd()
    {
        // Must give the same key as the program does for this SENTREL_HOME, or the lock below
        // would guard a file that the server does not use.
        const QString key = "Sentrel-shared-"
            + QCryptographicHash::hash(qgetenv("SENTREL_HOME"), QCryptographicHash::Sha1).toHex().first(12);
        const QString keyFile = QSharedMemory(key).nativeKey();
        QLockFile lock(keyFile + StreamServerMemory::LockEnding);
        QVERIFY(lock.tryLock());
        // The timer belongs to this thread, so it fires only if Init handles events while it
        // waits. The file goes before the lock, so that the server cannot take the lock and then
        // lose its new key file.
        QTimer::singleShot(0, this, [&] {
            QFile::remove(keyFile);
            lock.unlock();
        });
        Sentrel::CInitStreamServerObject server;
        const bool isStarted = server.Init();
        // Both results are kept until Uninit has run, because a failing QVERIFY leaves the
        // function at once.
        const bool hasKeyFile = QFile::exists(keyFile);
        server.Uninit();
        QVERIFY(isStarted && hasKeyFile);
    }
};

SENTREL_CLIENT_TEST_MAIN(TroubleTest)
#include "TroubleTest.moc"
