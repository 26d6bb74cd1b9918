// Plays one sound for the client, and ends:
//
//     speaker file <path>       a .wav file
//     speaker stream <rate>     16-bit mono samples from the standard input, until that is closed
//
// A program of its own, because Qt Multimedia waits without limit for a sound server that hangs, and never again finds
// one that has been away for some seconds. A process can be killed, and the next one begins afresh.

#include "platform/media/SpeakerExit.h"

#include <QAudioSink>
#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFileInfo>
#include <QMediaDevices>
#include <QSocketNotifier>
#include <QWaveDecoder>

#include <sys/prctl.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <cstdio>
#include <cstdlib>

// Without the last destructors: Qt's race with the thread of its own connection to the sound server.
[[noreturn]] static void End()
{
    std::_Exit(EXIT_SUCCESS);
}

// The client logs the reason.
[[noreturn]] static void Fail(media::SpeakerExit code, const char* reason)
{
    std::puts(reason);
    std::fflush(stdout);
    std::_Exit(code);
}

// The client does not start a file again while it plays, so a process that is stuck has to go by itself.
static void LimitLife(const QFileInfo& file)
{
    constexpr unsigned SecondsToStart = 5;
    constexpr qint64 FewestBytesPerSecond = 8000;
    alarm(SecondsToStart); // a share may hang when it is asked for the file's size
    alarm(SecondsToStart + unsigned(file.size() / FewestBytesPerSecond));
}

static QAudioDevice FindSpeaker()
{
    const QAudioDevice speaker = QMediaDevices::defaultAudioOutput();
    if (speaker.isNull())
        Fail(media::NoSpeaker, "No speaker was found.");
    return speaker;
}

static int PlayFile(const QFileInfo& file)
{
    LimitLife(file);
    const QAudioDevice speaker = FindSpeaker();
    QFile source(file.filePath());
    QWaveDecoder decoder(&source);
    if (source.open(QIODevice::ReadOnly) && decoder.open(QIODevice::ReadOnly))
        emit source.readyRead(); // else the decoder waits when the header promises more than the file has
    const QAudioFormat format = decoder.audioFormat();
    QByteArray samples = decoder.read(std::min(decoder.size(), source.size()));
    if (samples.isEmpty())
        Fail(media::NotPlayable, "The file cannot be played.");

    // When this process ends, the sound server drops what it has not played yet: let that be silence.
    constexpr qint64 SilenceMicroseconds = 500'000;
    const char silence = format.sampleFormat() == QAudioFormat::UInt8 ? '\x80' : '\0';
    samples.append(format.bytesForDuration(SilenceMicroseconds), silence);
    QBuffer sound(&samples);
    sound.open(QIODevice::ReadOnly);

    QAudioSink sink(speaker, format);
    QObject::connect(&sink, &QAudioSink::stateChanged, [&sound](QAudio::State state) {
        if (state == QAudio::StoppedState || (state == QAudio::IdleState && sound.atEnd()))
            End();
    });
    sink.start(&sound);
    return QCoreApplication::exec();
}

// What the speaker cannot take now is dropped: sound never falls behind its picture.
static int PlayStream(int sampleRate)
{
    constexpr qint64 BufferMicroseconds = 300'000, LongestPauseMs = 2000;
    QAudioFormat format;
    format.setSampleRate(sampleRate);
    format.setChannelCount(1);
    format.setSampleFormat(QAudioFormat::Int16);
    QAudioSink sink(FindSpeaker(), format);
    sink.setBufferSize(format.bytesForDuration(BufferMicroseconds));
    QIODevice* output = sink.start();
    QElapsedTimer sinceRoom;
    sinceRoom.start();

    QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, [&] {
        std::array<char, 1 << 16> bytes; // all that a pipe holds
        const ssize_t size = read(STDIN_FILENO, bytes.data(), bytes.size());
        if (size <= 0)
            End();
        if (!output || sink.state() == QAudio::StoppedState)
            Fail(media::SpeakerLost, "The speaker is lost.");
        const qint64 room = std::clamp<qint64>(sink.bytesFree(), 0, size);
        output->write(bytes.data(), room);
        if (room > 0) {
            sinceRoom.restart();
        } else if (sinceRoom.hasExpired(LongestPauseMs)) { // PipeWire may forget to ask for more
            output = sink.start();
            sinceRoom.restart();
        }
    });
    return QCoreApplication::exec();
}

int main(int argc, char** argv)
{
    prctl(PR_SET_PDEATHSIG, SIGKILL); // also a client that is killed falls silent
    const QCoreApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (arguments.value(1) == "file")
        return PlayFile(QFileInfo(arguments.value(2)));
    if (arguments.value(1) == "stream")
        return PlayStream(arguments.value(2).toInt());
    return EXIT_FAILURE;
}
