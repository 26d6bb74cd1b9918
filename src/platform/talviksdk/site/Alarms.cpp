/*
 * Turns an alarm, given as a word and some numbers, into the binary message of a device, logs it
 * and sends it. The table alarmWords ties a word to its command, type, setting and log entry.
 * Builder reads the numbers as the word's subjects demand, checks them against the device's
 * description and settings, and keeps the first reason to refuse. RaiseAlarm goes through message,
 * online check, log and sending in that order. RaiseBurst and RepeatAlarm are built on it, the one
 * over many cameras at once, the other with a delay between the alarms.
 */
#include "platform/talviksdk/site/Alarms.h"

#include "api/records/AlarmPorts.h"
#include "platform/talviksdk/site/AlarmSettings.h"

#include <algorithm>
#include <cmath>

namespace site {

namespace {

// How the numbers of an alarm are read, and with that what is checked, flagged and logged. Where
// numbers are missing, Builder takes the first camera, input 0, disk 0, board 0, fan 1 or
// subsystem 1.
enum class Subjects {
    None, // the whole device
    // One or more channels, flagged together in a single message.
    Channels,
    Input, // and the channels related to it
    Disks,
    Aux, // one channel, and a wireless id
    Board, // and degrees
    Fans,
    Subsystems,
    // A single channel, written into the message as a number; further numbers have no effect on
    // it.
    Channel,
};

struct AlarmWord {
    const char* word;
    int command;
    int type; // type, kind, event or sub type within the message
    Subjects subjects;
    // Asked by FlagChannels for each channel in turn if the subjects are Channels, otherwise once
    // by IsReported.
    AlarmSetting isReported;
    LogType logged;
};

// A type counts within its command, so the same number returns under others: 1 is disk-full, pir,
// board-in, line and audio-lost. Words may share a setting, as hot and cold do. A word with a new
// command also needs a case in BuildMessage, which otherwise builds a quality message for it.
const AlarmWord alarmWords[] = {
    {"motion", TALV_MESSAGE_ALARM_V30, 3, Subjects::Channels, Reports::Motion, {TALV_LOG_ALARM, 0x03}},
    {"loss", TALV_MESSAGE_ALARM_V30, 2, Subjects::Channels, Reports::VideoLoss, {TALV_LOG_EXCEPTION, 0x21}},
    {"tamper", TALV_MESSAGE_ALARM_V30, 6, Subjects::Channels, Reports::Tampering, {TALV_LOG_ALARM, 0x05}},
    {"signal", TALV_MESSAGE_ALARM_V30, 9, Subjects::Channels, Reports::Exception<6>, {TALV_LOG_EXCEPTION, 0x2A}},
    {"record", TALV_MESSAGE_ALARM_V30, 10, Subjects::Channels, Reports::Exception<7>, {TALV_LOG_EXCEPTION, 0x28}},
    {"resolution", TALV_MESSAGE_ALARM_V30, 13, Subjects::Channels, Reports::Exception<9>, {TALV_LOG_EXCEPTION, 0x2F}},
    {"vca", TALV_MESSAGE_ALARM_V30, 15, Subjects::Channels, Reports::Vca, {TALV_LOG_ALARM, 0x07}},
    {"input", TALV_MESSAGE_ALARM_V30, 0, Subjects::Input, Reports::Input, {TALV_LOG_ALARM, 0x01}},
    {"disk-full", TALV_MESSAGE_ALARM_V30, 1, Subjects::Disks, Reports::Exception<0>, {TALV_LOG_EXCEPTION, 0x23}},
    {"unformatted", TALV_MESSAGE_ALARM_V30, 4, Subjects::Disks, Reports::Exception<1>, {TALV_LOG_EXCEPTION, 0x24}},
    {"disk-error", TALV_MESSAGE_ALARM_V30, 5, Subjects::Disks, Reports::Exception<1>, {TALV_LOG_EXCEPTION, 0x24}},
    {"raid", TALV_MESSAGE_ALARM_V30, 12, Subjects::Disks, Reports::Exception<8>, {TALV_LOG_EXCEPTION, 0x24}},
    {"standard", TALV_MESSAGE_ALARM_V30, 7, Subjects::None, Reports::Exception<5>, {TALV_LOG_EXCEPTION, 0x2E}},
    {"access", TALV_MESSAGE_ALARM_V30, 8, Subjects::None, Reports::Exception<4>, {TALV_LOG_EXCEPTION, 0x22}},
    {"poe", TALV_MESSAGE_ALARM_V30, 16, Subjects::None, Reports::Exception<15>, {TALV_LOG_EXCEPTION, 0x35}},
    {"pir", TALV_MESSAGE_AUX, 1, Subjects::Aux, Reports::Pir, {TALV_LOG_ALARM, 0x10}},
    {"wireless", TALV_MESSAGE_AUX, 2, Subjects::Aux, Reports::Wireless, {TALV_LOG_ALARM, 0x0E}},
    {"help", TALV_MESSAGE_AUX, 3, Subjects::Aux, Reports::CallHelp, {TALV_LOG_ALARM, 0x12}},
    {"board-out", TALV_MESSAGE_MATRIX, 0, Subjects::Board, Reports::HotPlug, {TALV_LOG_EXCEPTION, 0x30}},
    {"board-in", TALV_MESSAGE_MATRIX, 1, Subjects::Board, Reports::HotPlug, {TALV_LOG_EXCEPTION, 0x33}},
    {"hot", TALV_MESSAGE_MATRIX, 2, Subjects::Board, Reports::Temperature, {TALV_LOG_EXCEPTION, 0x34}},
    {"cold", TALV_MESSAGE_MATRIX, 3, Subjects::Board, Reports::Temperature, {TALV_LOG_EXCEPTION, 0x34}},
    {"fan", TALV_MESSAGE_MATRIX, 4, Subjects::Fans, Reports::CascadeException<0>, {TALV_LOG_EXCEPTION, 0x31}},
    {"subsystem", TALV_MESSAGE_MATRIX, 5, Subjects::Subsystems, Reports::CascadeException<1>,
        {TALV_LOG_EXCEPTION, 0x33}},
    {"matrix-access", TALV_MESSAGE_MATRIX, 6, Subjects::None, Reports::CascadeException<4>, {TALV_LOG_EXCEPTION, 0x22}},
    {"panel", TALV_MESSAGE_MATRIX, 8, Subjects::None, Reports::CascadeException<6>, {TALV_LOG_EXCEPTION, 0x38}},
    {"line", TALV_MESSAGE_VCA, 1, Subjects::Channel, Reports::Line, {TALV_LOG_ALARM, 0x20}},
    {"enter", TALV_MESSAGE_VCA, 2, Subjects::Channel, Reports::Region, {TALV_LOG_ALARM, 0x07}},
    {"leave", TALV_MESSAGE_VCA, 4, Subjects::Channel, Reports::Region, {TALV_LOG_ALARM, 0x07}},
    {"intrusion", TALV_MESSAGE_VCA, 8, Subjects::Channel, Reports::Region, {TALV_LOG_ALARM, 0x22}},
    {"face", TALV_MESSAGE_FACE, 0, Subjects::Channel, Reports::Face, {TALV_LOG_ALARM, 0x16}},
    {"defocus", TALV_MESSAGE_DEFOCUS, 0, Subjects::Channel, Reports::Defocus, {TALV_LOG_ALARM, 0x26}},
    {"scene", TALV_MESSAGE_SCENE_CHANGE, 0, Subjects::Channel, Reports::SceneChange, {TALV_LOG_ALARM, 0x1A}},
    {"audio-lost", TALV_MESSAGE_AUDIO, 1, Subjects::Channel, Reports::AudioLoss, {TALV_LOG_ALARM, 0x24}},
    {"audio-jump", TALV_MESSAGE_AUDIO, 2, Subjects::Channel, Reports::AudioJump, {TALV_LOG_ALARM, 0x25}},
    {"quality", TALV_MESSAGE_QUALITY, 0, Subjects::Channel, Reports::Always, {TALV_LOG_EXCEPTION, 0x2A}},
};

template <class Record> QByteArray ToBytes(const Record& record)
{
    return QByteArray(reinterpret_cast<const char*>(&record), sizeof(record));
}

// Looks up what the numbers stand for and builds the message; the first thing that the device lacks ends it.
class Builder {
public:
    // The numbers are cut to integers for channels, disks and the like, but the second one is also
    // kept as it came, so that 70.5 degrees survives. Without a second number the word hot, type
    // 2, gets 65 and the others get -5. Other commands have a type 2 as well, but BuildMatrix
    // alone reads the degrees.
    Builder(const Device& device, const AlarmWord& word, const Alarm& alarm)
        : m_device(device)
        , m_what(device.What())
        , m_word(word)
        , m_numbers(alarm.numbers.begin(), alarm.numbers.end())
        , m_degrees(alarm.numbers.size() > 1 ? alarm.numbers[1]
                  : word.type == 2           ? 65
                                             : -5)
    {
    }

    QByteArray Build()
    {
        // Has to come before IsReported, which reads what FlagChannels finds out while the message
        // is built. The bytes are returned even after a refusal, so the caller must look at Why
        // before using them.
        const QByteArray message = BuildMessage();
        if (m_why.empty() && !IsReported())
            Refuse("is not set to report this");
        return message;
    }

    const std::string& Why() const { return m_why; }

private:
    QByteArray BuildMessage()
    {
        switch (m_word.command) {
        case TALV_MESSAGE_ALARM_V30:
            // The old layout belongs to another command, which MakeAlarmMessage sets on the same
            // condition. The two places must agree.
            return m_what.oldAlarms ? BuildOldAlarm() : ToBytes(BuildAlarm());
        case TALV_MESSAGE_AUX:
            return BuildAux();
        case TALV_MESSAGE_MATRIX:
            return BuildMatrix();
        case TALV_MESSAGE_FACE:
            return BuildSmart<FaceAlarmMessageStruct>();
        case TALV_MESSAGE_DEFOCUS:
            return BuildSmart<DefocusAlarmMessageStruct>();
        case TALV_MESSAGE_SCENE_CHANGE:
            return BuildSmart<SceneChangeAlarmMessageStruct>();
        case TALV_MESSAGE_AUDIO:
            return BuildSmart<AudioAlarmMessageStruct>([&](auto& record) { record.kind = std::uint8_t(m_word.type); });
        case TALV_MESSAGE_VCA:
            return BuildSmart<VcaAlarmMessageStruct>([&](auto& record) { record.event = m_word.type; });
        default:
            return BuildSmart<QualityAlarmMessageStruct>();
        }
    }

    // Of several channels, one is enough: the others are left out of the message.
    bool IsReported() const
    {
        if (m_word.subjects == Subjects::Channels)
            return m_hasReportedChannel;
        const bool isOfCamera = m_word.subjects == Subjects::Channel || m_word.subjects == Subjects::Aux;
        // The defaults are those of the builders, so the setting asked is that of the channel or
        // input in the message. The word wireless with the numbers 3, 2 asks channel 3 about
        // sensor 2.
        return m_word.isReported({m_device, Number(0, isOfCamera ? FirstChannel() : 0), Number(1, 1)});
    }

    int FirstChannel() const { return m_what.cameras.empty() ? 1 : m_what.cameras.front().number; }

    void Refuse(const std::string& why)
    {
        // The builders go on after a refusal and may come here again; the first reason stays.
        if (m_why.empty())
            m_why = m_what.name + " " + why;
    }

    int Number(std::size_t index, int otherwise) const
    {
        return index < m_numbers.size() ? m_numbers[index] : otherwise;
    }

    // Null comes with a refusal in each case, so callers need not add one. A camera of kind Zero
    // counts as missing.
    const Camera* FindCamera(std::size_t index)
    {
        const int number = Number(index, FirstChannel());
        const Camera* camera = m_what.FindCamera(number);
        if (!camera || camera->kind == Camera::Zero)
            return Refuse("has no channel " + std::to_string(number)), nullptr;
        if (!m_device.IsOnline(*camera))
            return Refuse("has channel " + std::to_string(number) + " off line"), nullptr;
        return camera;
    }

    // Of the channels from this place in the numbers on.
    void FlagChannels(std::uint8_t (&flags)[64], std::size_t from, std::size_t atLeast)
    {
        const int firstChannel = 1;
        // Alarms of channels pass 0 and 1, so without numbers there is still one round, for the
        // first camera. Alarms of an input pass 1 and 0: the numbers 4, 2, 3 mean input 4 with
        // channels 2 and 3, and 4 alone flags nothing here.
        for (std::size_t i = from; i < std::max(m_numbers.size(), from + atLeast); ++i) {
            const Camera* camera = FindCamera(i);
            // A channel that is set not to report is passed over without a refusal. If that
            // happens to all of them, m_hasReportedChannel stays false and IsReported makes Build
            // refuse. Channels related to an input are not asked for their setting.
            if (camera && m_word.subjects == Subjects::Channels && !m_word.isReported({m_device, camera->number}))
                continue;
            // Set for a missing camera too; the refusal already made keeps Build from asking
            // IsReported.
            m_hasReportedChannel = true;
            // Channel 1 has flag 0, so channel 64 is the last that fits.
            if (camera && camera->number - firstChannel < 64)
                flags[camera->number - firstChannel] = 1;
            else if (camera)
                Refuse("cannot report a channel above 64");
        }
    }

    // Those that the input makes record.
    void FlagRecordedChannels(std::uint8_t (&flags)[64], int input) const
    {
        // Without the record the flags stay as they are.
        if (HasRecord(m_what, *FindRecordKind(AlarmInCfgStruct::Commands.get), input))
            std::ranges::copy(m_device.Get<AlarmInCfgStruct>(input).channels, flags);
    }

    void FlagDisks(std::uint8_t (&flags)[33])
    {
        for (std::size_t i = 0; i < std::max<std::size_t>(m_numbers.size(), 1); ++i) {
            // Disks count from 0: of 4 disks, 0 to 3 are accepted.
            const int disk = Number(i, 0);
            if (disk >= 0 && disk < m_what.disks)
                flags[disk] = 1;
            else
                Refuse("has no disk " + std::to_string(disk));
        }
    }

    AlarmMessageV30Struct BuildAlarm()
    {
        AlarmMessageV30Struct record{};
        // For a word whose subjects are None, the type is all that gets filled in.
        record.type = m_word.type;
        if (m_word.subjects == Subjects::Channels) {
            FlagChannels(record.channels, 0, 1);
        } else if (m_word.subjects == Subjects::Disks) {
            FlagDisks(record.disks);
        } else if (m_word.subjects == Subjects::Input) {
            const int input = Number(0, 0);
            if (!m_what.FindInput(input))
                Refuse("has no alarm input " + std::to_string(input));
            record.input = std::uint32_t(input);
            // This copies over the flags, so it has to come before FlagChannels, which adds the
            // channels named in the alarm. The other way round those could be lost.
            FlagRecordedChannels(record.relatedChannels, input);
            FlagChannels(record.relatedChannels, 1, 0);
        }
        return record;
    }

    // The first version has 16 channels and disks, and fewer types.
    QByteArray BuildOldAlarm()
    {
        // Building the wide message first gives both versions the same checks and refusals.
        const AlarmMessageV30Struct wide = BuildAlarm();
        AlarmMessageStruct record{};
        record.type = wide.type;
        record.input = wide.input;
        std::copy_n(wide.relatedChannels, 16, record.relatedChannels);
        std::copy_n(wide.channels, 16, record.channels);
        std::copy_n(wide.disks, 16, record.disks);
        const auto isSet = [](std::uint8_t flag) { return flag != 0; };
        // Channel 17 and disk 16 are the first without a place in the old record. Such a flag
        // leads to a refusal instead of being dropped, and so does a type above 10, such as 13 for
        // resolution.
        if (wide.type > 10 || std::any_of(wide.channels + 16, std::end(wide.channels), isSet)
            || std::any_of(wide.disks + 16, std::end(wide.disks), isSet))
            Refuse("is too old to report this");
        return ToBytes(record);
    }

    QByteArray BuildAux()
    {
        AuxAlarmMessageStruct record{};
        record.size = sizeof(record);
        record.kind = std::uint8_t(m_word.type);
        record.wirelessNumber = std::uint8_t(Number(1, 1));
        if (const Camera* camera = FindCamera(0)) {
            record.channel = camera->number;
            // Stands in the order of the types 1 to 3 in alarmWords: type 2, wireless, reads the
            // second place. A further Aux type needs a further place here.
            const bool fitted[] = {camera->pir, camera->wireless, camera->help};
            if (!fitted[m_word.type - 1])
                Refuse("has no such sensor at " + camera->name);
        }
        return ToBytes(record);
    }

    QByteArray BuildMatrix()
    {
        // The record is still built after this; the refusal is what makes MakeAlarmMessage drop
        // it.
        if (m_what.kind != Description::Cascade)
            Refuse("is no cascading server");
        MatrixAlarmMessageStruct record{};
        record.size = sizeof(record);
        record.kind = std::uint8_t(m_word.type);
        if (m_word.subjects == Subjects::Board) {
            record.board = std::uint8_t(Number(0, 0));
            record.mainBoard = record.board == 0;
            // In hundredths of a degree: 65 becomes 6500 and -5 becomes -500. Rounding matters
            // because a plain cast would cut a product that falls just short of a whole number.
            record.temperature = std::int32_t(std::lround(m_degrees * 100));
        } else if (m_word.subjects == Subjects::Fans) {
            for (std::size_t i = 0; i < std::max<std::size_t>(m_numbers.size(), 1); ++i) {
                const int fan = Number(i, 1);
                // Fans count from 1, unlike disks: fan 1 has flag 0 and fan 32 has flag 31.
                if (fan >= 1 && fan <= 32)
                    record.fans[fan - 1] = 1;
                else
                    Refuse("has no fan " + std::to_string(fan));
            }
        } else if (m_word.subjects == Subjects::Subsystems) {
            // These places hold the numbers themselves, not flags. There are eight, so a ninth
            // number is left out without a refusal.
            for (std::size_t i = 0; i < std::clamp<std::size_t>(m_numbers.size(), 1, 8); ++i)
                record.subsystems[i] = std::uint8_t(Number(i, 1));
        }
        return ToBytes(record);
    }

    // Size and channel are all that these messages get unless fill adds a field, as it does for
    // the kind of an audio alarm and the event of a VCA alarm. Fill runs last and so could change
    // the channel as well.
    template <class Record> QByteArray BuildSmart(const std::function<void(Record&)>& fill = {})
    {
        Record record{};
        record.size = sizeof(record);
        if (const Camera* camera = FindCamera(0))
            record.channel = decltype(record.channel)(camera->number);
        if (fill)
            fill(record);
        return ToBytes(record);
    }

    // The builder holds references, so the device and the table entry must outlive it; the numbers
    // are its own copy.
    const Device& m_device;
    const Description& m_what;
    const AlarmWord& m_word;
    const std::vector<int> m_numbers;
    const double m_degrees;
    // Read for Subjects::Channels alone; for other words IsReported asks the setting itself.
    bool m_hasReportedChannel = false;
    std::string m_why;
};

const AlarmWord* FindWord(const Alarm& alarm)
{
    // An unknown word gives the end of alarmWords, not null, and must be compared with that before
    // it is dereferenced.
    return std::ranges::find(alarmWords, alarm.word, &AlarmWord::word);
}

// Needs an alarm that MakeAlarmMessage has accepted: the word is dereferenced at once, and taking
// the first camera relies on the builder having found one.
void EnterIntoLog(Device& device, const Alarm& alarm)
{
    const AlarmWord& word = *FindWord(alarm);
    const auto enter = [&](int channel) { device.log.AddByDevice(word.logged, channel, "Alarm: " + alarm.word); };
    // Alarms that concern no camera are entered under channel 0. With Channels, each number gets
    // its own entry, even one that FlagChannels left out of the message. With Aux the first number
    // alone counts, as the second is the wireless id.
    if (word.subjects != Subjects::Channels && word.subjects != Subjects::Channel && word.subjects != Subjects::Aux)
        enter(0);
    else if (alarm.numbers.empty())
        enter(device.What().cameras.front().number);
    else if (word.subjects == Subjects::Channels)
        std::ranges::for_each(alarm.numbers, enter, [](double number) { return int(number); });
    else
        enter(int(alarm.numbers.front()));
}

} // namespace

// Writes to why just when it returns nothing; after a success the old text is still there.
std::optional<AlarmMessage> MakeAlarmMessage(const Device& device, const Alarm& alarm, std::string* why)
{
    const AlarmWord* word = FindWord(alarm);
    if (word == std::end(alarmWords)) {
        *why = "There is no alarm \"" + alarm.word + "\".";
        return std::nullopt;
    }
    Builder builder(device, *word, alarm);
    AlarmMessage message{word->command, builder.Build()};
    if (word->command == TALV_MESSAGE_ALARM_V30 && device.What().oldAlarms)
        message.command = TALV_MESSAGE_ALARM;
    if (builder.Why().empty())
        return message;
    *why = builder.Why() + ".";
    return std::nullopt;
}

// False need not mean that nothing happened: the log entry is made before sending, so it stays
// even when nobody has opened the alarm channel. A refused alarm or a device off line leaves no
// entry.
bool RaiseAlarm(Device& device, const Alarm& alarm, std::string* why)
{
    const std::optional<AlarmMessage> message = MakeAlarmMessage(device, alarm, why);
    if (!message)
        return false;
    if (!device.IsOnline()) {
        *why = device.What().name + " is off line.";
        return false;
    }
    EnterIntoLog(device, alarm);
    if (Site::Get().SendMessage(device, message->command, message->record) > 0)
        return true;
    *why = "Nobody has opened the alarm channel of " + device.What().name + ".";
    return false;
}

// Raises up to count alarms and returns how many different ones that took. With a count of 10 and
// 4 candidates that succeed, the rounds raise 4, 4 and 2, and the answer is 4.
int RaiseBurst(const std::vector<std::shared_ptr<Device>>& devices, int count)
{
    // Plain pointers are enough, since the caller's list owns the devices throughout.
    std::vector<std::pair<Device*, Alarm>> candidates;
    // With the words as the outer loop, one kind of alarm goes round all cameras before the next
    // kind begins.
    for (const AlarmWord& word : alarmWords) {
        if (word.subjects != Subjects::Channels && word.subjects != Subjects::Channel)
            continue;
        for (const auto& device : devices) {
            for (const Camera& camera : device->What().cameras)
                candidates.emplace_back(device.get(), Alarm{word.word, {double(camera.number)}});
        }
    }
    std::string why;
    int raised = 0;
    const auto raiseRound = [&] {
        // A refused candidate adds 0 and stays in the list for the next round; its reason is
        // thrown away.
        for (auto next = candidates.begin(); next != candidates.end() && raised < count; ++next)
            raised += RaiseAlarm(*next->first, next->second, &why);
    };
    raiseRound();
    const int different = raised;
    // If the first round raised nothing, there is no second one, since repeating it could go on
    // without end.
    while (different > 0 && raised < count)
        raiseRound();
    return different;
}

// The first alarm comes after one delay, not at once. With times at 3 it is raised three times; a
// negative number is passed on unchanged, so the alarm repeats until the device is gone or the
// site is closed.
void RepeatAlarm(const std::shared_ptr<Device>& device, const Alarm& alarm, std::chrono::seconds every, int times)
{
    if (times == 0)
        return;
    // The waiting task holds a weak pointer, so it does not keep a removed device alive.
    Site::Get().ThreadOf(*device).Post(
        [weak = std::weak_ptr(device), alarm, every, times] {
            Site& site = Site::Get();
            // Taken before the device is looked up and declared before present, so the mutex is
            // still held if present turns out to be the last owner and destroys the device.
            const std::lock_guard lock(site.mutex);
            const std::shared_ptr<Device> present = weak.lock();
            if (!present || !site.isOpen)
                return;
            std::string why;
            // The result is ignored: a device that is off line or has no listener now is tried
            // again next time.
            RaiseAlarm(*present, alarm, &why);
            // The next task is posted after this alarm is done, so a repetition has no more than
            // one task waiting.
            RepeatAlarm(present, alarm, every, times > 0 ? times - 1 : times);
        },
        every);
}

} // namespace site
