#include "fixtures/TestMain.h"
#include "platform/media/PictureSource.h"
#include "platform/media/SoundStream.h"
#include "platform/media/SoundThread.h"

#include <atomic>

using namespace media;

namespace {

std::atomic<bool> isServerStuck = false;
std::atomic<int> outputsAskedFor = 0;
std::atomic<int> openOutputs = 0;
std::atomic<int> heardSamples = 0;

class COutput : public ISoundOutput {
public:
    COutput() { ++openOutputs; }
    ~COutput() override { --openOutputs; }
    void Play(std::span<const std::int16_t> samples, std::uint16_t) override { heardSamples += int(samples.size()); }
};

std::unique_ptr<ISoundOutput> OpenOutput()
{
    ++outputsAskedFor;
    isServerStuck.wait(true);
    return std::make_unique<COutput>();
}

void FreeServer()
{
    isServerStuck = false;
    isServerStuck.notify_all();
}

constexpr Speaker SlowSpeaker{OpenOutput, nullptr};
constexpr int Tenth = SampleRate / 10;

} // namespace

class SoundTest : public QObject {
    Q_OBJECT

private slots:
    void init()
    {
        isServerStuck = true;
        outputsAskedFor = heardSamples = 0;
    }

    void cleanup()
    {
        FreeServer();
        QTRY_VERIFY(CSoundThread::End());
        QCOMPARE(openOutputs.load(), 0);
    }

    void StuckServerHoldsUpNoPlayerAndLeavesNoBacklog()
    {
        std::optional<CSoundStream> stream(SlowSpeaker);
        for (int piece = 0; piece < 100; ++piece)
            stream->Play(std::vector<std::int16_t>(Tenth), 1);
        FreeServer();
        QTRY_COMPARE(heardSamples.load(), 3 * Tenth);

        stream->Play(std::vector<std::int16_t>(1), 1);
        stream.reset();
        QTRY_COMPARE(openOutputs.load(), 0);
        QCOMPARE(heardSamples.load(), 3 * Tenth + 1);
    }

    void StuckServerDoesNotHoldUpTheEnd()
    {
        const CSoundStream stream(SlowSpeaker);
        QTRY_COMPARE(outputsAskedFor.load(), 1);
        QVERIFY(!CSoundThread::End());
    }
};

SENTREL_TEST_MAIN(SoundTest)
#include "SoundTest.moc"
