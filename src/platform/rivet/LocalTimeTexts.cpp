/*
 * Converts times to local texts and back, remembering one quarter of an hour for each direction.
 * Within that quarter a call only calculates with minutes and seconds; otherwise it goes through
 * TimeUtil and moves the quarter. Nothing is locked, so threads must not share an object at the
 * same time.
 */
#include "platform/rivet/LocalTimeTexts.h"

#include "platform/rivet/TimeUtil.h"

namespace Rivet::TimeUtil {

static constexpr std::size_t Length = 19;
static constexpr std::size_t MinutePlace = 14;
static constexpr std::size_t SecondPlace = 17;
static constexpr int QuarterMinutes = 15;

// A minute or second, -1 when none stands there.
static int ReadPair(const std::string& text, std::size_t place)
{
    const int tens = text[place] - '0';
    const int ones = text[place + 1] - '0';
    return tens >= 0 && tens <= 5 && ones >= 0 && ones <= 9 ? tens * 10 + ones : -1;
}

static void WritePair(std::string& text, std::size_t place, int number)
{
    text[place] = char('0' + number / 10);
    text[place + 1] = char('0' + number % 10);
}

std::int64_t CLocalTimeTexts::Read(const std::string& text)
{
    const int minute = text.size() == Length ? ReadPair(text, MinutePlace) : -1;
    const int second = minute >= 0 ? ReadPair(text, SecondPlace) : -1;
    // Other lengths and odd digits are left to the full parser, which chooses between 0 and -1.
    if (second < 0)
        return StrDatetime2TimeT(text);
    const int quarterMinute = minute - minute % QuarterMinutes;
    // At first m_readQuarter is empty and the comparison differs, so ReadPair is not called on the
    // empty text.
    if (text.compare(0, MinutePlace, m_readQuarter, 0, MinutePlace) != 0
        || ReadPair(m_readQuarter, MinutePlace) != quarterMinute) {
        m_readQuarter = text;
        WritePair(m_readQuarter, MinutePlace, quarterMinute);
        WritePair(m_readQuarter, SecondPlace, 0);
        m_readQuarterTime = StrDatetime2TimeT(m_readQuarter);
    }
    // "10:37:20" takes the time of "10:30:00" and adds 7 * 60 + 20 = 440 seconds. A quarter that
    // did not parse stays -1.
    return m_readQuarterTime == -1 ? -1 : m_readQuarterTime + (minute - quarterMinute) * 60 + second;
}

std::string_view CLocalTimeTexts::Write(std::int64_t time)
{
    if (!m_writtenQuarterTime || time < *m_writtenQuarterTime || time >= *m_writtenQuarterTime + QuarterMinutes * 60) {
        m_written = TimeT2StrDatetime(time);
        const int minute = ReadPair(m_written, MinutePlace);
        m_writtenQuarterMinute = minute - minute % QuarterMinutes;
        m_writtenQuarterTime = time - minute % QuarterMinutes * 60 - ReadPair(m_written, SecondPlace);
    }
    const int seconds = int(time - *m_writtenQuarterTime);
    // A quarter never crosses an hour, so the date and hour in m_written still hold.
    WritePair(m_written, MinutePlace, m_writtenQuarterMinute + seconds / 60);
    WritePair(m_written, SecondPlace, seconds % 60);
    return m_written;
}

} // namespace Rivet::TimeUtil
