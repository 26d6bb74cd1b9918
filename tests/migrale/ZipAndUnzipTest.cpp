/*
 * Packs small files into a zip and unpacks them again through CZipAndUnzip, then checks the return
 * codes and what is left on disk. The archive is "a.zip" and the target folder "out", both inside
 * a temporary folder that is new for each run of a test, so what is listed there is the result of
 * that run alone. Archives that CZipAndUnzip would not write itself are built directly with
 * libzip. A result of 1 stands for success and 0 for refusal or failure.
 */
#include "platform/migrale/ZipAndUnzip.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"

#include <zip.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <sys/stat.h>

using Migrale::CZipAndUnzip;

class ZipAndUnzipTest : public QObject {
    Q_OBJECT

private slots:
    // Qt calls this before each test function and each data row; replacing the pointer also
    // deletes the previous folder with its content.
    void init() { m_folder = std::make_unique<QTemporaryDir>(); }

    void FilesComeBack_data();
    void FilesComeBack();
    void EntryThatLeadsOutRefusesTheArchive_data();
    void EntryThatLeadsOutRefusesTheArchive();
    void DamagedArchiveLeavesNoFolder();
    void TooMuchIsRefusedBeforeItIsUnpacked();
    void FailedArchiveLeavesTheOldOne();

private:
    QString Path(const QString& name) const { return m_folder->filePath(name); }

    // Gives the full path, or an empty string if opening or writing fell short. An existing file
    // is truncated, so a second call replaces the content.
    QString Write(const QString& name, const QByteArray& content) const
    {
        QFile file(Path(name));
        return file.open(QIODevice::WriteOnly) && file.write(content) == content.size() ? file.fileName() : QString();
    }

    static QByteArray Read(const QString& path)
    {
        QFile file(path);
        // A missing file gives "unreadable" and not an empty array, otherwise the check of
        // "out/empty" would pass without the file.
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("unreadable");
    }

    int Compress(const QStringList& files, const std::string& password = {}) const
    {
        std::vector<std::string> paths;
        for (const QString& file : files)
            paths.push_back(file.toStdString());
        return CZipAndUnzip().CompressFromFilesToZip(Path("a.zip").toStdString(), paths, -1, password);
    }

    int Extract(const std::string& password = {}) const
    {
        return CZipAndUnzip().UnCompressFromZipToFiles(
            Path("a.zip").toStdString(), Path("out").toStdString(), password);
    }

    std::unique_ptr<QTemporaryDir> m_folder;
};

void ZipAndUnzipTest::FilesComeBack_data()
{
    QTest::addColumn<QString>("password");
    QTest::newRow("plain") << "";
    QTest::newRow("encrypted") << "secret";
}

void ZipAndUnzipTest::FilesComeBack()
{
    QFETCH(QString, password);
    QDir(m_folder->path()).mkdir("in");
    QByteArray large(300'000, Qt::Uninitialized); // does not compress and takes several reads
    for (qsizetype i = 0; i < large.size(); ++i)
        large[i] = char((i * i + i / 7) >> 3);
    // Three cases: a large file, a name outside ASCII and a file without content. They lie in "in"
    // but are expected directly in "out", so the folder part of the path is not kept.
    const QStringList files{Write("in/Entity", large), Write(QString::fromUtf8("in/Büro"), "x"), Write("in/empty", "")};

    QCOMPARE(Compress(files, password.toStdString()), 1);
    QCOMPARE(Extract(password.toStdString()), 1);
    QCOMPARE(QDir(Path("out")).entryList(QDir::Files).size(), 3);
    QVERIFY(Read(Path("out/Entity")) == large);
    QCOMPARE(Read(Path(QString::fromUtf8("out/Büro"))), QByteArray("x"));
    QCOMPARE(Read(Path("out/empty")), QByteArray());
}

void ZipAndUnzipTest::EntryThatLeadsOutRefusesTheArchive_data()
{
    QTest::addColumn<QByteArray>("name");
    QTest::addColumn<bool>("isLink");
    QTest::newRow("parent") << QByteArray("../evil") << false;
    // Seen from "out", "a/.." leads back to "out" and the second ".." to the folder above, so the
    // file would land beside "a.zip".
    QTest::newRow("parent inside") << QByteArray("a/../../evil") << false;
    QTest::newRow("absolute") << QByteArray("/tmp/evil") << false;
    // A drive prefix and a backslash mean something only on Windows, yet these two rows expect a
    // refusal on whatever system the test runs.
    QTest::newRow("drive") << QByteArray("C:evil") << false;
    QTest::newRow("backslash") << QByteArray("..\\evil") << false;
    // The name is harmless here; what leads out is the entry's type, a link whose content "/etc"
    // is its target.
    QTest::newRow("link") << QByteArray("evil") << true;
}

void ZipAndUnzipTest::EntryThatLeadsOutRefusesTheArchive()
{
    QFETCH(QByteArray, name);
    QFETCH(bool, isLink);
    zip_t* zip = zip_open(Path("a.zip").toUtf8().constData(), ZIP_CREATE, nullptr);
    // The harmless entry comes first, so a refusal has to cover the whole archive and not just
    // skip the bad entry.
    for (const QByteArray& entry : {QByteArray("Entity"), name}) {
        // The last argument 0 leaves the buffer with the caller. libzip reads it only in
        // zip_close, so it must live until then, as a literal does.
        const zip_int64_t index = zip_file_add(zip, entry.constData(), zip_source_buffer(zip, "/etc", 4, 0), 0);
        QVERIFY(index >= 0);
        if (isLink && entry == name)
            zip_file_set_external_attributes(zip, zip_uint64_t(index), 0, ZIP_OPSYS_UNIX, (S_IFLNK | 0777u) << 16);
    }
    QCOMPARE(zip_close(zip), 0);

    QCOMPARE(Extract(), 0);
    // Neither "out" nor "evil" may appear beside the archive.
    QCOMPARE(QDir(m_folder->path()).entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList{"a.zip"});
}

void ZipAndUnzipTest::DamagedArchiveLeavesNoFolder()
{
    QCOMPARE(Extract(), 0); // missing
    QCOMPARE(
        Compress({Write("first", QByteArray(1000, 'a')), Write("second", "some text that is stored as it is")}), 1);
    const QByteArray whole = Read(Path("a.zip"));

    QByteArray damaged = whole;
    // The first hit is the name in the entry's local header, as the central directory comes later.
    // The name takes 6 bytes, so the changed byte lies 4 bytes past its end. The entry "first"
    // stays intact, and whatever was unpacked from it must go too.
    damaged[damaged.indexOf("second") + 10] = '\xff';
    // An empty file, one cut in half and so without the directory at its end, and one with a
    // single wrong byte.
    for (const QByteArray& content : {QByteArray(), whole.left(whole.size() / 2), damaged}) {
        QVERIFY(!Write("a.zip", content).isEmpty());
        QCOMPARE(Extract(), 0);
        QVERIFY(!QFile::exists(Path("out")));
    }

    // A folder that was there before is somebody else's.
    Write("a.zip", whole);
    QDir(m_folder->path()).mkdir("out");
    Write("out/mine", "");
    QCOMPARE(Extract(), 0);
    QVERIFY(QFile::exists(Path("out/mine")));
}

// A few megabytes of zeros that would fill the disk.
void ZipAndUnzipTest::TooMuchIsRefusedBeforeItIsUnpacked()
{
    QFile zeros(Path("zeros"));
    // One byte more than 1 GiB, 1,073,741,825 in all.
    QVERIFY(zeros.open(QIODevice::WriteOnly) && zeros.resize((qint64(1) << 30) + 1)); // takes no room itself
    zip_t* zip = zip_open(Path("a.zip").toUtf8().constData(), ZIP_CREATE, nullptr);
    // Length -1 means up to the end of the file. As the first entry it gets index 0, which the
    // next call relies on.
    QVERIFY(zip_file_add(zip, "Entity", zip_source_file(zip, zeros.fileName().toUtf8().constData(), 0, -1), 0) >= 0);
    zip_set_file_compression(zip, 0, ZIP_CM_DEFLATE, 1);
    QCOMPARE(zip_close(zip), 0);
    QVERIFY(QFileInfo(Path("a.zip")).size() < 10 << 20);

    // Must live during the call: had unpacking begun to write, IsDiskFull() would report it.
    const fixtures::CFullDisk fullDisk; // it would show in the reason
    CZipAndUnzip unzip;
    QCOMPARE(unzip.UnCompressFromZipToFiles(Path("a.zip").toStdString(), Path("out").toStdString(), ""), 0);
    QVERIFY(!unzip.IsDiskFull());
}

void ZipAndUnzipTest::FailedArchiveLeavesTheOldOne()
{
    Write("a.zip", "the old archive");
    // The first file can be packed and only the second is missing, so the failure comes with work
    // already under way.
    QCOMPARE(Compress({Write("Entity", "x"), Path("missing")}), 0);
    QCOMPARE(Compress({}), 0);
    QCOMPARE(Read(Path("a.zip")), QByteArray("the old archive"));
    QCOMPARE(Compress({Path("Entity")}), 1);
    QCOMPARE(Extract(), 1);
    // No half-written archive may stay behind. QDir sorts by name without regard to case, hence
    // "a.zip" before "Entity"; the folder "out" is not listed.
    QCOMPARE(QDir(m_folder->path()).entryList(QDir::Files), (QStringList{"a.zip", "Entity"}));
}

SENTREL_TEST_MAIN(ZipAndUnzipTest)
#include "ZipAndUnzipTest.moc"
