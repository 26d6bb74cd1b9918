// MakeSounds <folder>: writes the default alarm sounds. They differ in pitch, course and rhythm, so that the operator
// knows the kind of an alarm without looking.

#include <QDataStream>
#include <QDir>
#include <QSaveFile>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numbers>
#include <vector>

namespace {

constexpr int SampleRate = 22050;

// Glides from one pitch to the other; 0 Hz is a rest.
struct Tone {
    double FromHertz;
    double ToHertz;
    double Seconds;
};

constexpr Tone Note(double hertz, double seconds)
{
    return {hertz, hertz, seconds};
}

constexpr Tone Rest(double seconds)
{
    return Note(0, seconds);
}

const std::pair<const char*, std::vector<Tone>> Sounds[] = {
    {"motion.wav", {Note(659, 0.14), Note(831, 0.14), Note(988, 0.3)}}, // a rising chime
    {"video_abnormal.wav", {{900, 450, 0.35}, Rest(0.08), {900, 450, 0.35}}}, // two falling sweeps
    {"alarm_input.wav",
        {Note(1568, 0.11), Note(1175, 0.11), Note(1568, 0.11), Note(1175, 0.11), Note(1568, 0.11), Note(1175, 0.11),
            Note(1568, 0.11), Note(1175, 0.11)}}, // a fast, high siren
    {"device_abnormal.wav", {Note(294, 0.2), Rest(0.1), Note(294, 0.2), Rest(0.1), Note(294, 0.3)}}, // low beats
    {"other_alarm.wav", {Note(523, 0.6)}}, // one plain tone
};

void Append(std::vector<qint16>& samples, const Tone& tone)
{
    constexpr double Loudness = 18000;
    constexpr double FadeSamples = SampleRate * 0.012; // or each edge would click
    const int count = int(tone.Seconds * SampleRate);
    double phase = 0;
    for (int i = 0; i < count; ++i) {
        phase += 2 * std::numbers::pi * std::lerp(tone.FromHertz, tone.ToHertz, double(i) / count) / SampleRate;
        const double wave = std::sin(phase) + 0.3 * std::sin(2 * phase) + 0.2 * std::sin(3 * phase);
        const double fade = std::min({1.0, i / FadeSamples, (count - 1 - i) / FadeSamples});
        samples.push_back(qint16(Loudness * fade * wave));
    }
}

bool WriteWave(const QString& path, const std::vector<qint16>& samples)
{
    constexpr quint16 Pcm = 1, Channels = 1, SampleBytes = 2;
    constexpr quint32 FormatBytes = 16, HeaderBytes = 36;
    const auto dataBytes = quint32(samples.size() * SampleBytes);
    QSaveFile file(path);
    if (!file.open(QIODevice::WriteOnly))
        return false;
    QDataStream out(&file);
    out.setByteOrder(QDataStream::LittleEndian);
    file.write("RIFF");
    out << HeaderBytes + dataBytes;
    file.write("WAVEfmt ");
    out << FormatBytes << Pcm << Channels << quint32(SampleRate) << quint32(SampleRate * SampleBytes) << SampleBytes
        << quint16(8 * SampleBytes);
    file.write("data");
    out << dataBytes;
    for (const qint16 sample : samples)
        out << sample;
    return file.commit();
}

} // namespace

int main(int argc, char** argv)
{
    if (argc != 2) {
        std::fputs("Usage: MakeSounds <folder>\n", stderr);
        return 1;
    }
    for (const auto& [name, tones] : Sounds) {
        std::vector<qint16> samples;
        for (const Tone& tone : tones)
            Append(samples, tone);
        if (!WriteWave(QDir(argv[1]).filePath(name), samples)) {
            std::fprintf(stderr, "%s cannot be written.\n", name);
            return 1;
        }
    }
    return 0;
}
