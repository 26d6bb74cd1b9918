/*
 * Checks that a file is either written whole or left as it was, and that the error code names the
 * reason. Fixtures make the disk full or failing, and each stands in a block of its own where
 * later steps need the disk to work again. After the failures, the old text must still be there.
 */
#include "platform/rivet/WholeFile.h"
#include "api/ErrorCode.h"
#include "fixtures/AwayFolder.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "platform/rivet/Error.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

// A file of some bytes fails when it is flushed, one of many while it is written.
class WholeFileTest : public QObject {
    Q_OBJECT
private slots:
    void FailureLeavesTheOldFile()
    {
        const QTemporaryDir folder;
        const QString path = folder.filePath("a.xml");
        // The callback's result counts: false means that not all bytes were taken, and the writing
        // fails.
        const auto write = [&](const QByteArray& text) {
            return Rivet::WriteWholeFile(path, [&](QIODevice& file) { return file.write(text) == text.size(); });
        };
        QVERIFY(write("old"));
        // A full disk and a used-up quota are the same to the user and give the same code.
        for (const int reason : {ENOSPC, EDQUOT}) {
            for (const qsizetype size : {4, 1 << 20}) {
                const fixtures::CFullDisk fullDisk(0, reason);
                QVERIFY(!write(QByteArray(size, 'n')));
                QCOMPARE(Rivet::Error::GetLastError().Code, int(sentrel::ErrorNo::DiskFull));
            }
        }
        {
            const fixtures::CAwayFolder wornDisk(folder.path().toStdString(), fixtures::CAwayFolder::Loses);
            QVERIFY(!write("new"));
            QCOMPARE(Rivet::Error::GetLastError().Code, int(sentrel::ErrorNo::DiskFails));
        }
        // The bytes are written without trouble, but the callback returns false, which alone must
        // be enough to keep the old file.
        QVERIFY(!Rivet::WriteWholeFile(path, [](QIODevice& file) { return file.write("new") < 0; }));
        // Here the callback would succeed, but the folder for the file does not exist.
        QVERIFY(!Rivet::WriteWholeFile(folder.filePath("none/a.xml"), [](QIODevice&) { return true; }));
        QCOMPARE(Rivet::Error::GetLastError().Code, int(sentrel::ErrorNo::FileNotWritten));

        QFile file(path);
        QVERIFY(file.open(QIODevice::ReadOnly));
        QCOMPARE(file.readAll(), "old");
        // Nothing that was begun may be left beside the file.
        QCOMPARE(QDir(folder.path()).entryList(QDir::Files), QStringList{"a.xml"});
    }

    void ANameThatTheDiskRefusesLeavesNoFile()
    {
        const QTemporaryDir folder;
        const QString path = folder.filePath("a.zip");
        QVERIFY(Rivet::WriteWholeFile(path, [](QIODevice& file) { return file.write("new") == 3; }));
        const fixtures::CAwayFolder wornDisk(folder.path().toStdString(), fixtures::CAwayFolder::Loses);
        // The file was written successfully before. When its name cannot be brought to the disk,
        // it has to be removed again, so its absence is checked after the call.
        QVERIFY(!Rivet::SyncNameToDisk(path) && !QFile::exists(path));
        QCOMPARE(Rivet::Error::GetLastError().Code, int(sentrel::ErrorNo::DiskFails));
    }

    void WhatKnowsNoSyncRefusesNone()
    {
        // The system cannot sync such a device and says so with an error, which must not be taken
        // for a failing disk.
        QFile device("/dev/null");
        QVERIFY(device.open(QIODevice::WriteOnly) && Rivet::SyncToDisk(device.handle()));
    }
};

SENTREL_TEST_MAIN(WholeFileTest)
#include "WholeFileTest.moc"
