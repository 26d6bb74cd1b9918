/*
 * Checks how CGenericDS loads, edits and saves XML, with real files in a temporary folder. Write
 * puts its bytes into one config.xml and returns the path, so each call replaces what the call
 * before it wrote. The tests then load that path, change values and compare either a second
 * CGenericDS or the raw bytes with what is expected.
 */
#include "platform/toolkit/GenericDS.h"
#include "fixtures/FullDisk.h"
#include "fixtures/TestMain.h"
#include "platform/toolkit/Paths.h"

#include <QTemporaryDir>

using namespace SentrelGUIToolkit;

class GenericDSTest : public QObject {
    Q_OBJECT

private slots:
    // QTest calls this before each test function and skips the function when the check fails.
    void init() { QVERIFY(m_folder.isValid()); }

    void readAndWrite()
    {
        // Declared in another encoding: the file that is written must say what it is.
        const QString path =
            Write("<?xml version=\"1.0\" encoding=\"ISO-8859-1\"?>\n"
                  "<Config><!-- kept --><Item id=\"1\">a<Sub>b</Sub></Item>text<Item id=\"2\"/></Config>");
        CGenericDS config;
        QVERIFY(config.LoadXML(path));
        QCOMPARE(config.GetName(), "Config");
        // Elements alone count: neither the comment nor the loose "text" between the two items is
        // a child.
        QCOMPARE(config.GetChildrenCount(), 2);
        QCOMPARE(config.GetChild(1).GetAttribute("id"), "2");
        QCOMPARE(config.GetChild(1).GetAttribute("name", "none"), "none");
        QCOMPARE(config.GetChildByName("Item").GetValue(), "a");

        const QString picture(200000, 'A');
        // The copy stands for the same element, so what is set through it must be in the file that
        // config saves.
        CGenericDS copy = config.GetChild(0);
        // XML 1.0 has no way to write U+0001, so it must be gone after loading, while &, < and >
        // come back unchanged.
        QVERIFY(copy.SetValue(QString("Tür & <门>\u0001")));
        QVERIFY(config.GetChild(1).SetValue(picture));
        QVERIFY(config.SaveXML(path));

        CGenericDS again;
        QVERIFY(again.LoadXML(path));
        QCOMPARE(again.GetChild(0).GetValue(), QString("Tür & <门>"));
        QCOMPARE(again.GetChild(0).GetChildByName("Sub").GetValue(), "b");
        QCOMPARE(again.GetChild(1).GetValue(), picture);
        QVERIFY(CFile::ReadAll(path).contains("<!-- kept -->"));
    }

    void emptyElements()
    {
        CGenericDS missing;
        QString text = "before";
        QVERIFY(!missing.GetValue(text));
        QCOMPARE(text, "before");
        QVERIFY(!missing.SetValue("x"));
        QVERIFY(!missing.SaveXML(m_folder.filePath("empty.xml")));
        QVERIFY(!QFile::exists(m_folder.filePath("empty.xml")));
        QCOMPARE(missing.GetChild(0).GetChildByName("a").GetChildrenCount(), 0);
    }

    void failureKeepsWhatWasThere()
    {
        CGenericDS config;
        QVERIFY(config.LoadXML(Write("<Old/>")));
        QVERIFY(!config.LoadXML(Write("<Broken>")));
        QVERIFY(!config.LoadXML(m_folder.filePath("missing.xml")));
        // Well-formed but 300,000 levels deep: the load must refuse it instead of running out of
        // stack.
        QVERIFY(!config.LoadXML(Write(QByteArray("<a>").repeated(300'000) + QByteArray("</a>").repeated(300'000))));
        QCOMPARE(config.GetName(), "Old");
        QVERIFY(!config.SaveXML(m_folder.filePath("no such folder/a.xml")));

        // A disk that is full while the file is written.
        const QString path = Write("<Old/>");
        QVERIFY(config.SetValue(QString(100000, 'A')));
        {
            // Lives just for this block, so that the file is read back after it has been
            // destroyed.
            const fixtures::CFullDisk fullDisk;
            QVERIFY(!config.SaveXML(path));
        }
        QCOMPARE(CFile::ReadAll(path), "<Old/>");
        // Just config.xml may be left; a half-written temporary file would make it two.
        QCOMPARE(QDir(m_folder.path()).entryList(QDir::Files).size(), 1);
    }

private:
    QString Write(const QByteArray& text)
    {
        // The destructor closes the file, so the text is on disk before a caller loads it.
        QFile file(m_folder.filePath("config.xml"));
        file.open(QIODevice::WriteOnly);
        file.write(text);
        return file.fileName();
    }

    QTemporaryDir m_folder;
};

SENTREL_TEST_MAIN(GenericDSTest)
#include "GenericDSTest.moc"
