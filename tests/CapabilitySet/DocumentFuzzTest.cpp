/*
 * Feeds randomly damaged ability documents to eight record parsers for a fixed time and checks
 * that none crashes, contradicts itself or loads an external entity. The documents of the test
 * site are the raw material: Mutator copies one, changes it in a few steps and hands it to the
 * parsers in turn. The entity loader counts requests in loadedEntities, which must stay 0
 * throughout.
 */
#include "CapabilitySet/AlarmAbility.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/EventAbility.h"
#include "CapabilitySet/FishEyeAbility.h"
#include "CapabilitySet/JpegCaptureAbility.h"
#include "CapabilitySet/PTZAbility.h"
#include "CapabilitySet/RecordAbility.h"
#include "CapabilitySet/VideoPicAbility.h"
#include "fixtures/TestMain.h"
#include "platform/rivet/Log.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QDirIterator>

#include <libxml/parser.h>

#include <random>

using namespace CapabilitySet;

static int loadedEntities = 0;
// Counts the request and returns no input, so nothing is opened even when a parser asks for it.
static xmlParserInputPtr CountEntity(const char*, const char*, xmlParserCtxtPtr)
{
    ++loadedEntities;
    return nullptr;
}

// Changes documents in small steps. The same seed gives the same documents in every run.
class Mutator {
public:
    explicit Mutator(std::vector<std::string> documents)
        : m_documents(std::move(documents))
    {
    }

    // Works on a copy, so the source documents stay as they were, and makes one to six changes.
    std::string Next()
    {
        std::string text = Pick(m_documents);
        for (std::size_t steps = 1 + Below(6); steps > 0; --steps)
            Change(text);
        return text;
    }

private:
    // Gives a number below the limit, and 0 for a limit of 0, where the remainder would be
    // undefined.
    std::size_t Below(std::size_t limit) { return limit ? m_random() % limit : 0; }
    // The list must not be empty, since index 0 is used even then.
    const std::string& Pick(const std::vector<std::string>& texts) { return texts[Below(texts.size())]; }

    void Change(std::string& text)
    {
        static const std::vector<std::string> pieces = {"<", ">", "/>", "</", "\"", "'", "&", "&#0;", "&#x41;", "&lt;",
            "&a;", "]]>", "<![CDATA[", "<!--", "-->", "<?x?>", "<a>", "</a>", "<a/>", " opt=\"", " min=\"\"", ",",
            ",,,", "-1", "4294967296", "99999999999999999999", "\xff", "\xc3", std::string(1, '\0'),
            "<!DOCTYPE a [<!ENTITY a 'b'>]>", "<!DOCTYPE a SYSTEM 'file:///etc/hosts'>",
            "<?xml version=\"1.0\" encoding=\"UTF-16\"?>", "xmlns:a=\"b\""};
        // The position may lie just behind the last character, so insertions can also append. The
        // length is cut to what remains; half of the steps stay below 8 characters, the others
        // below 400.
        const std::size_t at = Below(text.size() + 1);
        const std::size_t length = std::min(text.size() - at, Below(2) ? Below(8) : Below(400));
        switch (Below(7)) {
        case 0:
            text.erase(at, length);
            break;
        case 1:
            text.insert(at, Pick(pieces));
            break;
        case 2:
            text.insert(Below(text.size() + 1), text.substr(at, length));
            break;
        case 3:
            // Behind the end there is no character to replace.
            if (at < text.size())
                text[at] = static_cast<char>(m_random());
            break;
        case 4:
            text.replace(at, length, Pick(pieces));
            break;
        case 5: { // a piece of another document
            const std::string& other = Pick(m_documents);
            // An empty document gives 0, a valid start for substr, which also shortens the length
            // at the end of the text.
            const std::size_t from = Below(other.size());
            text.insert(at, other.substr(from, Below(600)));
            break;
        }
        case 6:
            // Cutting off happens in one of eight such cases and otherwise nothing changes, so
            // that most documents keep enough text for later steps.
            if (Below(8) == 0)
                text.resize(at);
            break;
        }
    }

    std::vector<std::string> m_documents;
    std::mt19937 m_random{20240131};
};

// A parser may accept or refuse any text, but a refused record must not call itself valid. The
// record is new each time, so nothing carries over from an earlier document.
template <class Record> static bool ParsesSoundly(const std::string& text)
{
    Record record;
    return record.Parse(text) || !record.valid;
}

class DocumentFuzzTest : public QObject {
    Q_OBJECT

private slots:
    void NoDocumentDoesHarm()
    {
        // Most documents end in a line of the log.
        QVERIFY(
            Rivet::CSingleton<Rivet::details::CLog>::Instance()->Start(qgetenv("SENTREL_HOME").toStdString() + "/log"));
        // The loader applies to the whole process, so it is set before the first document is
        // parsed.
        xmlSetExternalEntityLoader(CountEntity);
        std::vector<std::string> documents;
        QDirIterator files(QCoreApplication::applicationDirPath() + "/site/ability", {"*.xml"}, QDir::Files,
            QDirIterator::Subdirectories);
        while (files.hasNext()) {
            QFile file(files.next());
            QVERIFY(file.open(QIODevice::ReadOnly));
            documents.push_back(file.readAll().toStdString());
        }
        // Guards against a wrong directory, with which the test would have nothing to change and
        // Pick no entry to return.
        QVERIFY(documents.size() > 8);

        Mutator mutator(std::move(documents));
        int count = 0;
        // Time ends the loop, not a count, so a faster machine gets further in the same sequence
        // of documents.
        for (const QDeadlineTimer end(FUZZ_MILLISECONDS); !end.hasExpired(); ++count) {
            const std::string text = mutator.Next();
            const bool sound = ParsesSoundly<AlarmAbility>(text) && ParsesSoundly<BasicCapability>(text)
                && ParsesSoundly<EventAbility>(text) && ParsesSoundly<FishEyeAbility>(text)
                && ParsesSoundly<JpegCaptureAbility>(text) && ParsesSoundly<PTZAbility>(text)
                && ParsesSoundly<RecordAbility>(text) && ParsesSoundly<VideoPicAbility>(text);
            // The damaged text is the failure message, so the case can be repeated by itself.
            QVERIFY2(sound && loadedEntities == 0, text.c_str());
        }
        qInfo("%d documents", count);
    }
};

SENTREL_TEST_MAIN(DocumentFuzzTest)
#include "DocumentFuzzTest.moc"
