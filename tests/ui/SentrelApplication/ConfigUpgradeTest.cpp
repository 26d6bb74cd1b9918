/*
 * Checks what becomes of Setup.xml when it meets a work copy and a shipped benchmark in the
 * maintain folder, where each may be missing, broken, older or newer. The Upgrade table writes the
 * files from a shorthand, runs UpgradeConfigFile once and reads the outcome back in the same
 * shorthand. Further cases cover a full disk, the class that loads and saves single settings, and
 * the order of versions. The cases share the same paths, so init and cleanup frame each of them.
 */
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/DBVersion.h"
#include "platform/toolkit/Paths.h"
#include "ui/SentrelApplication/ConfigUpgradeManager.h"

using Modexa::CClientConfigManager;

// A settings file in short: version, then "key=value" ...
static QByteArray Settings(const QString& text)
{
    // Text that starts with '<' is written as it stands, which lets a case supply broken XML.
    if (text.isEmpty() || text.startsWith('<'))
        return text.toUtf8();
    // "1.9 Language=7" becomes a Setup element of version 1.9 with a Language child whose Value is
    // 7. Blanks separate the settings and nothing is escaped, so the values given here must
    // contain neither blanks nor special characters of XML.
    const QStringList parts = text.split(' ');
    QString xml = "<Setup Version=\"" + parts[0] + "\">";
    for (const QString& setting : parts.mid(1)) {
        const QString name = setting.section('=', 0, 0);
        xml += '<' + name + "><Value>" + setting.section('=', 1) + "</Value></" + name + '>';
    }
    return (xml + "</Setup>").toUtf8();
}

static QString Path(const QString& name)
{
    return SentrelGUIToolkit::GetTargetPathFile(name);
}

// Turns a file back into the shorthand of Settings, with the settings in file order, so a
// comparison checks their order too. A file that cannot be opened gives "missing", and one that
// does not load as XML gives its raw content.
static QString Read(const QString& name)
{
    QFile file(Path(name));
    if (!file.open(QIODevice::ReadOnly))
        return "missing";
    const QByteArray content = file.readAll();
    SentrelGUIToolkit::CGenericDS root;
    if (!root.LoadXML(file.fileName()))
        return content;
    QString text = root.GetAttribute("Version");
    for (int i = 0; i < root.GetChildrenCount(); ++i)
        text += ' ' + root.GetChild(i).GetName() + '=' + root.GetChild(i).GetChildByName("Value").GetValue();
    return text;
}

class ConfigUpgradeTest : public QObject {
    Q_OBJECT

private slots:
    // QFile creates no folders, so maintain has to exist before a case writes into it.
    void init() { QDir().mkpath(Path("maintain")); }
    void cleanup()
    {
        QDir(Path("maintain")).removeRecursively();
        QFile::remove(Path("Setup.xml"));
        QFile::remove(Path("Setup.xml.bak"));
    }

    void Upgrade_data();
    void Upgrade();
    void ImportedSettingsWaitForRoom();
    void MergeThatCannotBeSavedKeepsTheFile();
    void ShippedFileHasEverySetting();
    void SavedSettingIsAddedAndTheRestStays();
    void BrokenFileIsNotOverwritten();
    void NewerVersionIsGreater();
};

// An empty text: the file is missing.
void ConfigUpgradeTest::Upgrade_data()
{
    // The user's file is Setup.xml, the work copy is maintain/Setup.xml and the shipped one is
    // maintain/Setup.xml.benchmark. The result is Setup.xml afterwards, and the text is the
    // message that the upgrade hands back, empty when it has none.
    QTest::addColumn<QString>("user");
    QTest::addColumn<QString>("work");
    QTest::addColumn<QString>("shipped");
    QTest::addColumn<QString>("result");
    QTest::addColumn<QString>("text");
    const QString missing = "Failed to copy benchmark xml, benchmark xml is not existed.";
    const QString shipped = "1.10 Language=0 Skin=Kelvane WebPort=8080";

    QTest::newRow("first start") << ""
                                 << "" << shipped << shipped << "";
    QTest::newRow("nothing there") << ""
                                   << ""
                                   << ""
                                   << "missing" << missing;
    // A file of the shipped version stays as it is, even though Skin and WebPort are not in it.
    QTest::newRow("current") << "1.10 Language=7"
                             << "" << shipped << "1.10 Language=7"
                             << "";
    QTest::newRow("newer release's") << "2 Other=7"
                                     << "" << shipped << "2 Other=7"
                                     << "";
    // Language and Skin keep the user's values, WebPort is new and comes with its shipped value,
    // and Gone is dropped because the shipped file does not have it.
    QTest::newRow("upgrade") << "1.9 Language=7 Skin=Mine Gone=1"
                             << "" << shipped << "1.10 Language=7 Skin=Mine WebPort=8080"
                             << "";
    QTest::newRow("broken") << "<Setup><Langu"
                            << "" << shipped << shipped << "";
    // With no shipped file the broken one stays in place, and the message says why.
    QTest::newRow("broken, nothing to replace it") << "<Setup><Langu"
                                                   << ""
                                                   << ""
                                                   << "<Setup><Langu" << missing;
    QTest::newRow("nothing to upgrade with") << "1.9 Language=7"
                                             << ""
                                             << ""
                                             << "1.9 Language=7"
                                             << "";

    // The work copy already holds the merged settings while the user's file is still the old one.
    // The next run has to finish the replacement.
    QTest::newRow("cut short before the user's file was replaced")
        << "1.9 Language=7 Skin=Mine"
        << "1.10 Language=7 Skin=Mine WebPort=8080" << shipped << "1.10 Language=7 Skin=Mine WebPort=8080"
        << "";
    QTest::newRow("cut short while it was missing")
        << ""
        << "1.10 Language=7 Skin=Mine" << shipped << "1.10 Language=7 Skin=Mine"
        << "";
    // Both files have the same version, so the work copy counts as an import. Language comes from
    // it, but Skin, Layout, PictureStyle and StartPicture keep the user's values.
    QTest::newRow("imported") << "1.10 Language=7 Skin=Mine Layout=a PictureStyle=b StartPicture=0"
                              << "1.10 Language=3 Skin=Theirs Layout=x PictureStyle=y StartPicture=1" << shipped
                              << "1.10 Language=3 Skin=Mine Layout=a PictureStyle=b StartPicture=0"
                              << "";
    // A broken user's file has no values to keep, so the import is taken as it is.
    QTest::newRow("imported over a broken one") << "<Setup><Langu"
                                                << "1.10 Language=3" << shipped << "1.10 Language=3"
                                                << "";
    // A work copy of version 1.9 must not replace settings of version 1.10, so Language stays 7.
    QTest::newRow("older work copy") << "1.10 Language=7"
                                     << "1.9 Language=3" << shipped << "1.10 Language=7"
                                     << "";
    QTest::newRow("broken work copy") << ""
                                      << "<Setup><Langu" << shipped << shipped << "";
}

// Empty settings write nothing and still count as success, which is how a table row leaves a file
// missing.
static bool Write(const QString& name, const QString& settings)
{
    QFile file(Path(name));
    return settings.isEmpty() || (file.open(QIODevice::WriteOnly) && file.write(Settings(settings)) > 0);
}

void ConfigUpgradeTest::ImportedSettingsWaitForRoom()
{
    QVERIFY(Write("Setup.xml", "1.10 Language=7") && Write("maintain/Setup.xml", "1.10 Language=3"));
    QString text;
    {
        // The disk is full only within this block. The same call is repeated after it and must
        // then succeed, so the failed run may lose neither the user's file nor the waiting work
        // copy.
        const fixtures::CFullDisk fullDisk;
        Sentrel::CConfigUpgradeManager::Instance()->UpgradeConfigFile(text);
        QCOMPARE(Read("Setup.xml"), "1.10 Language=7");
    }
    Sentrel::CConfigUpgradeManager::Instance()->UpgradeConfigFile(text);
    QCOMPARE(Read("Setup.xml"), "1.10 Language=3");
    // An applied work copy has to go, or it would be applied again at the next start.
    QCOMPARE(Read("maintain/Setup.xml"), "missing");
}

void ConfigUpgradeTest::Upgrade()
{
    QFETCH(QString, user);
    QFETCH(QString, work);
    QFETCH(QString, shipped);
    QVERIFY(Write("Setup.xml", user) && Write("maintain/Setup.xml", work)
        && Write("maintain/Setup.xml.benchmark", shipped));

    QString text;
    Sentrel::CConfigUpgradeManager::Instance()->UpgradeConfigFile(text);
    QTEST(Read("Setup.xml"), "result");
    QTEST(text, "text");
    // Only a broken user's file is kept as a backup. An upgraded one leaves none.
    QCOMPARE(Read("Setup.xml.bak"), user.startsWith('<') ? user : "missing");
    // Just the benchmark may remain in the folder, so this also catches a leftover work copy or a
    // half-finished merge.
    QCOMPARE(QDir(Path("maintain")).entryList(QDir::Files).size(), shipped.isEmpty() ? 0 : 1);
}

void ConfigUpgradeTest::MergeThatCannotBeSavedKeepsTheFile()
{
    QFile user(Path("Setup.xml"));
    QVERIFY(user.open(QIODevice::WriteOnly) && user.write(Settings("1.9 Language=7")) > 0);
    // Closing writes the buffered bytes to the disk before the upgrade reads the file.
    user.close();
    QFile shipped(Path("maintain/Setup.xml.benchmark"));
    QVERIFY(shipped.open(QIODevice::WriteOnly) && shipped.write(Settings("1.10 Language=0")) > 0);
    shipped.close();
    // A folder in the place of the merged file stands for a full disk.
    QVERIFY(QDir().mkpath(Path("maintain/Setup.xml.merge/full")));

    QString text;
    Sentrel::CConfigUpgradeManager::Instance()->UpgradeConfigFile(text);
    // The failure must be told, and the user's file must stay at version 1.9 with no work copy
    // beside it.
    QVERIFY(!text.isEmpty());
    QCOMPARE(Read("Setup.xml"), QString("1.9 Language=7"));
    QCOMPARE(Read("maintain/Setup.xml"), QString("missing"));
}

void ConfigUpgradeTest::ShippedFileHasEverySetting()
{
    CClientConfigManager settings;
    settings.LoadConfigXml(QCoreApplication::applicationDirPath() + "/../bin/maintain/Setup.xml.benchmark");
    // The loop goes through the numbers behind the enum, and the message names the key that has no
    // setting, since the line alone would not tell.
    for (const int key : {0, 1, 2, 3, 5, 6, 7, 8, 9})
        QVERIFY2(settings.GetClientConfig(CClientConfigManager::ConfigKey(key)), qPrintable(QString::number(key)));
    QCOMPARE(settings.GetClientConfig(CClientConfigManager::Skin)->GetValue(), QString("Kelvane"));
}

void ConfigUpgradeTest::SavedSettingIsAddedAndTheRestStays()
{
    CClientConfigManager settings;
    // Setup.xml does not exist at this point, so nothing is loaded, and the first save has to
    // succeed all the same.
    settings.LoadConfigXml(Path("Setup.xml"));
    QVERIFY(!settings.GetClientConfig(CClientConfigManager::Language));
    QVERIFY(settings.SaveConfigXml(CClientConfigManager::Language, "7"));

    // Somebody else wrote the file meanwhile.
    QFile file(Path("Setup.xml"));
    QVERIFY(file.open(QIODevice::WriteOnly) && file.write(Settings("1.9 Language=3 Other=x")) > 0);
    file.close();
    // Saving has to start from the file as it is now, not from what was loaded. Language therefore
    // stays 3 although this object saved 7 before, Other survives, and Skin is added at the end.
    // The special characters in the value show that it is escaped on the way out and restored on
    // the way in.
    QVERIFY(settings.SaveConfigXml(CClientConfigManager::Skin, "a <b> & c"));
    QCOMPARE(Read("Setup.xml"), QString("1.9 Language=3 Other=x Skin=a <b> & c"));
    QCOMPARE(settings.GetClientConfig(CClientConfigManager::Skin)->GetValue(), QString("a <b> & c"));
}

void ConfigUpgradeTest::BrokenFileIsNotOverwritten()
{
    QFile file(Path("Setup.xml"));
    QVERIFY(file.open(QIODevice::WriteOnly) && file.write("<Setup><Langu") > 0);
    file.close();
    CClientConfigManager settings;
    settings.LoadConfigXml(file.fileName());
    // A file that does not parse may still hold something the user wants back, so saving must fail
    // instead of replacing it. The refused value must not show up in memory either.
    QVERIFY(!settings.SaveConfigXml(CClientConfigManager::Language, "7"));
    QVERIFY(!settings.GetClientConfig(CClientConfigManager::Language));
    QCOMPARE(Read("Setup.xml"), QString("<Setup><Langu"));
}

void ConfigUpgradeTest::NewerVersionIsGreater()
{
    using Modexa::CDBVersion;
    QVERIFY(CDBVersion("") < CDBVersion("0.1"));
    // The parts are compared as numbers: 10 is greater than 9, although "1.10" sorts before
    // "1.9.9" as text.
    QVERIFY(CDBVersion("1.9.9") < CDBVersion("1.10"));
    // A missing part counts as zero, so 1.0 and 1.0.0 are neither less nor greater than one
    // another.
    QVERIFY(!(CDBVersion("1.0") < CDBVersion("1.0.0")) && !(CDBVersion("1.0") > CDBVersion("1.0.0")));
}

SENTREL_TEST_MAIN(ConfigUpgradeTest)
#include "ConfigUpgradeTest.moc"
