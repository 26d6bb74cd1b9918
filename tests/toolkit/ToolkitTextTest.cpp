/*
 * Checks text conversion to and from a named codec, the recognition of IP addresses and net masks,
 * and the building of paths below a base folder. The conversion and address checks are
 * table-driven: Qt Test fills the rows from the function ending in _data, then calls the check
 * once per row. The path check works on the environment of the process instead, so it has to put
 * back what it changes.
 */
#include "fixtures/TestMain.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

using namespace SentrelGUIToolkit;

class ToolkitTextTest : public QObject {
    Q_OBJECT

private slots:
    void conversion_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<QByteArray>("codec");
        QTest::addColumn<QByteArray>("bytes");
        QTest::newRow("utf-8") << QString("Tür 门 😀") << QByteArray()
                               << QByteArray("T\xc3\xbcr \xe9\x97\xa8 \xf0\x9f\x98\x80");
        QTest::newRow("gbk") << QString("门 1") << QByteArray("GBK") << QByteArray("\xc3\xc5 1");
        // These are the UTF-8 bytes of the same character as in the first row: a codec name that
        // is not known falls back to UTF-8 in both directions.
        QTest::newRow("unknown codec") << QString("门") << QByteArray("no such") << QByteArray("\xe9\x97\xa8");
        QTest::newRow("empty") << QString() << QByteArray("GBK") << QByteArray();
    }

    void conversion()
    {
        QFETCH(QString, text);
        QFETCH(QByteArray, codec);
        QFETCH(QByteArray, bytes);
        const char* name = codec.isEmpty() ? nullptr : codec.constData();
        QCOMPARE(ConvertFromUnicode(text, name), bytes.toStdString());
        QCOMPARE(ConvertToUnicode(bytes.toStdString(), name), text);
        QCOMPARE(ConvertToUnicode(bytes.constData(), name), text);
    }

    void addresses_data()
    {
        QTest::addColumn<bool>("isIp4");
        QTest::addColumn<bool>("isMask");
        QTest::addColumn<bool>("isIp6");
        QTest::addColumn<QString>("full");
        // The row name doubles as the input. A null last argument means that the text has to come
        // back unchanged.
        const auto row = [](const char* text, bool isIp4, bool isMask, bool isIp6, const char* full) {
            QTest::newRow(text) << isIp4 << isMask << isIp6 << (full ? QString(full) : QString(text));
        };
        row("10.0.0.9", true, false, false, "010.000.000.009");
        row("255.255.254.0", true, true, false, "255.255.254.000");
        row("255.0.255.0", true, false, false, "255.000.255.000");
        row("0.0.0.0", true, false, false, "000.000.000.000");
        row("255.255.255.255", true, true, false, nullptr);
        row("10.0.0.256", false, false, false, nullptr);
        row("10.0.0", false, false, false, nullptr);
        row("10.0.0.", false, false, false, nullptr);
        row("10.0.0.+9", false, false, false, nullptr);
        row("", false, false, false, nullptr);
        row("fe80::1", false, false, true, nullptr);
        row("::", false, false, true, nullptr);
        row("1:2:3:4:5:6:7:8", false, false, true, nullptr);
        row("::ffff:10.0.0.9", false, false, true, nullptr);
        row("1:2:3:4:5:6:7", false, false, false, nullptr);
        row("1::2::3", false, false, false, nullptr);
        row(":::", false, false, false, nullptr);
        row("12345::", false, false, false, nullptr);
        row("1.2.3.4::", false, false, false, nullptr);
    }

    void addresses()
    {
        const QString text = QTest::currentDataTag();
        QTEST(ParseIp4(text), "isIp4");
        QTEST(IsNetMask(text), "isMask");
        QTEST(ParseIpv6(text), "isIp6");
        QTEST(IPToFullString(text), "full");
    }

    void paths()
    {
        // Read before the variable is removed below, since it is both the expected base and the
        // value to restore.
        const QString home = qEnvironmentVariable("SENTREL_HOME");
        QCOMPARE(GetTargetPath(), home + "/");
        QCOMPARE(GetTargetPathFile("log/a.txt"), home + "/log/a.txt");
        QCOMPARE(GetTargetPathFile("/tmp/a.wav"), "/tmp/a.wav");
        QCOMPARE(GetTargetPathFile(""), "");
        qunsetenv("SENTREL_HOME");
        QCOMPARE(GetTargetPath(), QCoreApplication::applicationDirPath() + "/");
        qputenv("SENTREL_HOME", home.toUtf8());
    }
};

SENTREL_TEST_MAIN(ToolkitTextTest)
#include "ToolkitTextTest.moc"
