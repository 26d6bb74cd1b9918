#include "CapabilitySet/private/Words.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <limits>

namespace CapabilitySet {

namespace {

template <class Code> struct Word {
    const char* text;
    Code code;
};

constexpr Word<AlarmHandleType::HandleType> HandleTypes[] = {
    {"monitor", AlarmHandleType::monitor},
    {"audio", AlarmHandleType::audio},
    {"center", AlarmHandleType::center},
    {"alarmout", AlarmHandleType::alarmout},
    {"picture", AlarmHandleType::picture},
    {"wirelesslight", AlarmHandleType::wirelesslight},
    {"uploadftp", AlarmHandleType::uploadftp},
};
constexpr Word<RecordType::Type> RecordTypes[] = {
    {"timing", RecordType::timing},
    {"motion", RecordType::motion},
    {"alarm", RecordType::alarm},
    {"motionOrAlarm", RecordType::motionOrAlarm},
    {"motionAndAlarm", RecordType::motionAndAlarm},
    {"vca", RecordType::vca},
    {"manual", RecordType::manual},
};
constexpr Word<CaptureType::Type> CaptureTypes[] = {
    {"timing", CaptureType::timing},
    {"motion", CaptureType::motion},
    {"alarm", CaptureType::alarm},
    {"motionOrAlarm", CaptureType::motionOrAlarm},
    {"motionAndAlarm", CaptureType::motionAndAlarm},
    {"vca", CaptureType::vca},
};
constexpr Word<ExceptionType> ExceptionTypes[] = {
    {"diskFull", ExceptionType::diskFull},
    {"diskError", ExceptionType::diskError},
    {"nicBroken", ExceptionType::nicBroken},
    {"ipConflict", ExceptionType::ipConflict},
    {"illAccess", ExceptionType::illAccess},
    {"videoMismatch", ExceptionType::videoMismatch},
    {"badVideo", ExceptionType::badVideo},
    {"recordingFailure", ExceptionType::recordingFailure},
    {"raid", ExceptionType::raid},
    {"resolutionMismatch", ExceptionType::resolutionMismatch},
    {"POEPoweException", ExceptionType::POEPoweException},
};
constexpr Word<PulseDuration> PulseDurations[] = {
    {"5", PulseDuration::seconds5},
    {"10", PulseDuration::seconds10},
    {"30", PulseDuration::seconds30},
    {"60", PulseDuration::minute1},
    {"120", PulseDuration::minutes2},
    {"300", PulseDuration::minutes5},
    {"600", PulseDuration::minutes10},
    {"manual", PulseDuration::manual},
};
constexpr Word<TrackType> TrackTypes[] = {
    {"normalTrack", TrackType::normalTrack},
    {"highSpeedRoadTrack", TrackType::highSpeedRoadTrack},
    {"urbanRoadTrack", TrackType::urbanRoadTrack},
};
constexpr Word<AudioMode> AudioModes[] = {
    {"sensitivityDetection", AudioMode::sensitivityDetection},
    {"thresholdDetection", AudioMode::thresholdDetection},
    {"all", AudioMode::all},
};
constexpr Word<CrossDirection> CrossDirections[] = {
    {"bothway", CrossDirection::bothway},
    {"leftToRight", CrossDirection::leftToRight},
    {"rightToLeft", CrossDirection::rightToLeft},
};
constexpr Word<CorrectMode> CorrectModes[] = {{"software", CorrectMode::software}, {"chip", CorrectMode::chip}};
constexpr Word<MountType> MountTypes[] = {
    {"ceiling", MountType::ceiling},
    {"table", MountType::table},
    {"wall", MountType::wall},
};
constexpr Word<EventType> EventTypes[] = {
    {"motion", EventType::motion},
    {"hide", EventType::hide},
    {"loss", EventType::loss},
    {"PIR", EventType::PIR},
    {"wireless", EventType::wireless},
    {"callhelp", EventType::callhelp},
};

constexpr unsigned AutoResolution = 255;
constexpr Word<unsigned> Resolutions[] = {
    {"DCIF", 0},
    {"CIF", 1},
    {"QCIF", 2},
    {"4CIF", 3},
    {"2CIF", 4},
    {"QVGA(320*240)", 6},
    {"384*288", 12},
    {"VGA", 16},
    {"UXGA", 17},
    {"SVGA", 18},
    {"HD720p", 19},
    {"XVGA", 20},
    {"HD900p", 21},
    {"SXGAp", 22},
    {"1920*1080", 27},
    {"2560*1920", 28},
    {"1600*304", 29},
    {"2048*1536", 30},
    {"2448*2048", 31},
    {"2448*1200", 32},
    {"2448*800", 33},
    {"XGA(1024*768)", 34},
    {"SXGA(1280*1024)", 35},
    {"WD1(960*576/960*480)", 36},
    {"1080i", 37},
    {"Auto", AutoResolution},
};

template <class Code, std::size_t Count>
const Word<Code>* Find(const Word<Code> (&table)[Count], const std::string& word)
{
    const auto found = std::ranges::find(table, word, &Word<Code>::text);
    return found == std::end(table) ? nullptr : found;
}

void LogUnknown(const std::string& word, const char* kind)
{
    RIVET_LOG(Error, Logger, "[%s] is not exist in '%s'.", word.c_str(), kind);
}

template <class Code, std::size_t Count>
void Append(
    std::vector<Code>& codes, const std::vector<std::string>& words, const Word<Code> (&table)[Count], const char* kind)
{
    for (const std::string& word : words) {
        if (const Word<Code>* known = Find(table, word))
            codes.push_back(known->code);
        else
            LogUnknown(word, kind);
    }
}

std::string GetFirstWord(const std::string& text)
{
    constexpr const char* Blanks = " \t\n\v\f\r";
    const std::size_t begin = std::min(text.find_first_not_of(Blanks), text.size());
    return text.substr(begin, text.find_first_of(Blanks, begin) - begin);
}

template <class T> void Split(const std::string& text, std::vector<T>& pieces)
{
    pieces.clear();
    for (std::size_t begin = 0; begin < text.size();) {
        const std::size_t end = std::min(text.find(',', begin), text.size());
        if (end > begin)
            pieces.push_back(FromString<T>(text.substr(begin, end - begin)));
        begin = end + 1;
    }
}

} // namespace

// -1 wraps around: documents write it for "none".
template <> unsigned FromString(const std::string& text)
{
    constexpr long long Max = std::numeric_limits<unsigned>::max();
    return static_cast<unsigned>(std::clamp(std::strtoll(text.c_str(), nullptr, 10), -Max, Max));
}

template <> int FromString(const std::string& text)
{
    constexpr long long Min = std::numeric_limits<int>::min(), Max = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(std::strtoll(text.c_str(), nullptr, 10), Min, Max));
}

template <> std::string FromString(const std::string& text)
{
    return GetFirstWord(text);
}

template <> bool FromString(const std::string& text)
{
    return FromString<int>(text) == 1 || GetFirstWord(text) == "true";
}

void SplitStrings(const std::string& text, std::vector<std::string>& pieces)
{
    Split(text, pieces);
}

void SplitInts(const std::string& text, std::vector<int>& pieces)
{
    Split(text, pieces);
}

void AppendCodes(std::vector<AlarmHandleType::HandleType>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, HandleTypes, "alarmHandleType");
}

void AppendCodes(std::vector<RecordType::Type>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, RecordTypes, "RecordType");
}

void AppendCodes(std::vector<CaptureType::Type>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, CaptureTypes, "CaptureType");
}

// Devices announce many exceptions that no record can set.
void AppendCodes(std::vector<ExceptionType>& codes, const std::vector<std::string>& words)
{
    for (const std::string& word : words) {
        if (const auto* known = Find(ExceptionTypes, word))
            codes.push_back(known->code);
    }
}

void AppendCodes(std::vector<PulseDuration>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, PulseDurations, "PulseDuration");
}

void AppendCodes(std::vector<TrackType>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, TrackTypes, "trackType");
}

void AppendCodes(std::vector<AudioMode>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, AudioModes, "audioMode");
}

void AppendCodes(std::vector<CrossDirection>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, CrossDirections, "crossDirection");
}

void AppendCodes(std::vector<CorrectMode>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, CorrectModes, "correctMode");
}

void AppendCodes(std::vector<MountType>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, MountTypes, "mountType");
}

void AppendCodes(std::vector<EventType>& codes, const std::vector<std::string>& words)
{
    Append(codes, words, EventTypes, "EventType");
}

void AppendResolutionCodes(std::vector<unsigned>& codes, const std::vector<std::string>& words)
{
    for (const std::string& word : words) {
        const auto* known = Find(Resolutions, word);
        if (!known)
            LogUnknown(word, "ResolutionType");
        codes.push_back(known ? known->code : AutoResolution);
    }
}

} // namespace CapabilitySet
