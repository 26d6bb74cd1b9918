/*
 * Checks that configuration items are read from XML, decoded from Base64 and found by number, and
 * that a file which can't be read in full leaves nothing behind. Each XML text goes through Load
 * into a temporary file, because the manager reads by file name.
 */
#include "fixtures/TestMain.h"
#include "logical/System/CustomConfigManager.h"

#include <QTemporaryFile>

class CustomConfigTest : public QObject {
    Q_OBJECT

private slots:
    void ItemsAreFoundByNumber();
    void UnreadableFileAddsNothing();

private:
    static bool Load(sentrel::CCustomConfigManager& manager, const QByteArray& xml)
    {
        QTemporaryFile file;
        // The flush puts the bytes where a second reader sees them, and the file lasts only until
        // this function returns.
        return file.open() && file.write(xml) == xml.size() && file.flush() && manager.LoadConfigFile(file.fileName());
    }
};

void CustomConfigTest::ItemsAreFoundByNumber()
{
    sentrel::CCustomConfigManager manager;
    QVERIFY(Load(manager,
        "<?xml version='1.0'?><any><maxgroups>MTI=</maxgroups><maxgroups>MTM=</maxgroups>"
        "<helpdoc>\n  aGVs\n  cA==\n</helpdoc><other><eye>MQ==</eye></other><appname/></any>"));
    // The first value of an item wins, within a file and across files: maxgroups stays "12", while
    // maxusers is new and is added.
    QVERIFY(Load(manager, "<any><maxgroups>OTk=</maxgroups><maxusers>NQ==</maxusers></any>"));

    QCOMPARE(manager.GetCustomConfig(10)->GetData(), QByteArray("12"));
    QCOMPARE(manager.GetCustomConfig(8)->GetData(), QByteArray("help"));
    QCOMPARE(manager.GetCustomConfig(9)->GetData(), QByteArray("5"));
    // An empty element is still an item, with empty data; an absent one gives null, as below.
    QCOMPARE(manager.GetCustomConfig(6)->GetData(), QByteArray());
    QVERIFY(!manager.GetCustomConfig(4)); // children of an item are no items
    QVERIFY(!manager.GetCustomConfig(25));
    QCOMPARE(manager.GetItemName(25), QString());
}

void CustomConfigTest::UnreadableFileAddsNothing()
{
    sentrel::CCustomConfigManager manager;
    QVERIFY(!manager.LoadConfigFile("/nowhere/Config.xml"));
    QVERIFY(!Load(manager, ""));
    // The maxusers element is complete before the text breaks off, yet item 9 must not appear: a
    // file counts as a whole or not at all.
    QVERIFY(!Load(manager, "<any><maxusers>NQ==</maxusers><helpdoc>aG"));
    QVERIFY(!manager.GetCustomConfig(9));
}

SENTREL_TEST_MAIN(CustomConfigTest)
#include "CustomConfigTest.moc"
