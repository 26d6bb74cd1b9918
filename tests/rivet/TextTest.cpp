/*
 * Checks base64 in both directions and the cutting of texts, with input whose letters take up to
 * three bytes.
 */
#include "platform/rivet/Text.h"
#include "fixtures/TestMain.h"

using namespace std::string_literals;

class TextTest : public QObject {
    Q_OBJECT
private slots:
    void Base64()
    {
        // The suffix s keeps the zero byte, at which a plain literal would end. The lengths of one
        // to three bytes cover each kind of padding.
        for (const auto& [plain, encoded] : std::map<std::string, std::string>{
                 {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\0\xFF"s, "AP8="}, {"Tür", "VMO8cg=="}}) {
            std::string out;
            QVERIFY(Rivet::Encrypt::Base64Encode(out, plain));
            QCOMPARE(out, encoded);
            QVERIFY(Rivet::Encrypt::Base64Decode(out, encoded));
            QCOMPARE(out, plain);
        }
        // Missing padding, a line break, a foreign character and padding in the wrong place are
        // all refused, and the output keeps its old content.
        for (const char* wrong : {"Zg", "Zg=", "Zm9v\n", "Zm9*", "=Zm9", "Z"}) {
            std::string out = "kept";
            QVERIFY2(!Rivet::Encrypt::Base64Decode(out, wrong), wrong);
            QCOMPARE(out, "kept"s);
        }
    }

    void LeftCountsCharacters()
    {
        // Nine characters are ten bytes here, as ü takes two. A count of bytes would cut off the
        // r.
        QCOMPARE(Rivet::StringUtil::Left("Gartentür 门口", 9), "Gartentür"s);
        QCOMPARE(Rivet::StringUtil::Left("Gartentür 门口", 11), "Gartentür 门"s);
        QCOMPARE(Rivet::StringUtil::Left("Tür", 64), "Tür"s);
        QCOMPARE(Rivet::StringUtil::Left("Tür", 0), ""s);
    }
};

SENTREL_TEST_MAIN(TextTest)
#include "TextTest.moc"
