/*
 * Turns a line of text into a change of the site or a report about it. Execute takes the first
 * word, looks it up in the table of commands and runs the function found there under the site's
 * lock; Arguments hands that function the rest word by word, so the order in which a function asks
 * is the order in which the words must stand. Anything wrong is thrown as a sentence, which
 * Execute catches and gives back as the answer. When all goes well, the function's own text is the
 * answer, often an empty one.
 */
#include "platform/talviksdk/site/Commands.h"

#include "platform/talviksdk/site/Alarms.h"

#include <QDateTime>

#include <algorithm>
#include <stdexcept>

namespace site {

namespace {

using Devices = std::vector<std::shared_ptr<Device>>;

// What stands behind the command. Takes it word by word; a sentence is thrown when something is wrong.
class Arguments {
public:
    // Trimmed here and after each Take, so that an empty rest means that no word is left.
    explicit Arguments(const std::string& text)
        : m_rest(QString::fromStdString(text).trimmed())
    {
    }

    bool IsEmpty() const { return m_rest.isEmpty(); }

    // A word, or several within quotation marks.
    std::string Word(const char* what)
    {
        if (m_rest.isEmpty())
            throw std::runtime_error(std::string("The ") + what + " is missing.");
        const bool quoted = m_rest.startsWith('"');
        // For a quoted word, the end is the second quotation mark; otherwise it is the next blank
        // or, when there is none, the end of the text.
        const qsizetype end = m_rest.indexOf(quoted ? '"' : ' ', quoted ? 1 : 0);
        if (quoted && end < 0)
            throw std::runtime_error("A quotation mark is missing.");
        return Take(quoted ? 1 : 0, end < 0 ? m_rest.size() : end);
    }

    // For a last argument that may hold blanks, such as a password or hex bytes; quotation marks
    // stay part of it.
    std::string Rest(const char* what)
    {
        if (m_rest.isEmpty())
            throw std::runtime_error(std::string("The ") + what + " is missing.");
        return std::exchange(m_rest, {}).toStdString();
    }

    int Number(const char* what) { return ToNumber(Word(what), what); }

    static int ToNumber(const std::string& word, const char* what)
    {
        bool valid = false;
        // Base 0 goes by the prefix: 0x10 is 16, and 010 is 8. An empty word is not valid.
        const int number = QString::fromStdString(word).toInt(&valid, 0);
        if (!valid)
            throw std::runtime_error(std::string("The ") + what + " must be a number, not \"" + word + "\".");
        return number;
    }

    // Device names may hold blanks, with or without quotation marks around them: the longest that fits counts.
    std::string DeviceName(const Site& site)
    {
        std::string found;
        for (const auto& device : site.devices) {
            const std::string& name = device->What().name;
            const QString text = QString::fromStdString(name);
            // The added blanks make the name end where a word ends, so that "Gate" doesn't match
            // "Gatehouse 5". With devices "Gate" and "Gate 2", the text "Gate 2 5" gives "Gate 2"
            // and leaves 5.
            if (name.size() > found.size() && (m_rest + ' ').startsWith(text + ' '))
                found = name;
        }
        // This is the way for a quoted name, "*" or an unknown one: the next word is taken, and
        // the caller judges it.
        if (found.empty())
            return Word("device");
        // Counted in QString's units, which can be fewer than the bytes of the std::string.
        Take(0, QString::fromStdString(found).size());
        return found;
    }

private:
    std::string Take(qsizetype begin, qsizetype end)
    {
        const std::string word = m_rest.mid(begin, end - begin).toStdString();
        // For a quoted word, begin is 1, and adding it to the end steps over the closing quotation
        // mark.
        m_rest = m_rest.mid(end + begin).trimmed();
        return word;
    }

    QString m_rest;
};

Devices TakeDevices(const Site& site, Arguments& arguments)
{
    const std::string name = arguments.DeviceName(site);
    Devices devices = site.SelectDevices(name);
    // "*" may select nothing, as on a site without devices; a name must be found.
    if (devices.empty() && name != "*")
        throw std::runtime_error("There is no device called \"" + name + "\".");
    return devices;
}

std::shared_ptr<Device> TakeDevice(const Site& site, Arguments& arguments)
{
    const std::string name = arguments.DeviceName(site);
    if (const std::shared_ptr<Device> device = site.FindDevice(name))
        return device;
    throw std::runtime_error("There is no device called \"" + name + "\".");
}

std::string ListDevices(Site& site, Arguments&)
{
    // The kind is the index, so the words must stand in the order of its values.
    static constexpr const char* kinds[] = {"encoder", "decoder", "storage", "cascade"};
    std::string list;
    for (const auto& device : site.devices) {
        const Description& what = device->What();
        const Network& network = device->GetNetwork();
        list += what.name + "  " + network.address + ":" + std::to_string(network.port)
            + (what.board > 0 ? " board " + std::to_string(what.board) : "") + "  " + kinds[what.kind] + "  "
            + (device->IsOnline() ? "on line" : "off line") + "\n";
    }
    return list;
}

std::string ShowState(Site& site, Arguments& arguments)
{
    const std::shared_ptr<Device> device = TakeDevice(site, arguments);
    std::string state = device->IsOnline() ? "on line\n" : "off line\n";
    for (const int channel : device->offlineChannels)
        state += "channel " + std::to_string(channel) + " off line\n";
    if (device->waitingCalls > 0)
        state += std::to_string(device->waitingCalls) + " calls waiting\n";
    if (site.microphoneUsers > 0)
        state += "microphone on\n";
    state += "connect time " + std::to_string(site.connectTime.count()) + " ms\n";
    // The device's own time, written as UTC so that this computer's time zone doesn't shift it.
    state += "clock "
        + QDateTime::fromSecsSinceEpoch(device->Now()).toUTC().toString("yyyy-MM-dd HH:mm:ss").toStdString() + "\n";
    for (std::size_t output = 0; output < device->outputs.size(); ++output) {
        if (device->outputs[output])
            state += "output " + std::to_string(output) + " on\n";
    }
    for (const auto& [channel, head] : device->heads)
        state += "ptz " + std::to_string(channel) + " " + head.Describe(QDateTime::currentMSecsSinceEpoch()) + "\n";
    for (const auto& [userId, session] : site.sessions) {
        if (session.device != device)
            continue;
        // Links, streams and searches hang on the log-in's number, so each is listed under the
        // session that owns it.
        const std::string owner = " of session " + std::to_string(userId);
        state += "session " + std::to_string(userId) + (session.guard ? " guard on\n" : " guard off\n");
        for (const auto& [id, link] : site.voiceLinks) {
            if (link.userId == userId)
                state += "voice link " + std::to_string(id) + owner + " channel " + std::to_string(link.channel) + "\n";
        }
        for (const auto& [id, stream] : site.volumeStreams) {
            if (stream.userId == userId)
                state += "volume " + std::to_string(id) + owner + " channel " + std::to_string(stream.channel) + "\n";
        }
        for (const auto& [id, find] : site.logFinds) {
            if (find.userId == userId)
                state += "log find " + std::to_string(id) + owner + "\n";
        }
        for (const auto& [id, stream] : site.streams) {
            if (stream.userId == userId)
                state += "stream " + std::to_string(id) + owner + " channel " + std::to_string(stream.channel)
                    + (stream.sub ? " sub\n" : " main\n");
        }
    }
    return state;
}

// The set comes as an argument of its own because the device is const here. Log-ins hear of a
// channel only when its state really changes; taking an offline channel off line again posts
// nothing.
void SetChannelOnline(Site& site, const Device& device, std::set<int>& offline, int channel, bool online)
{
    if (!device.What().FindCamera(channel))
        throw std::runtime_error(device.What().name + " has no channel " + std::to_string(channel) + ".");
    const bool changed = online ? offline.erase(channel) > 0 : offline.insert(channel).second;
    for (const auto& [userId, session] : site.sessions) {
        if (changed && session.device.get() == &device)
            site.PostException(
                device, online ? TALV_EXCEPTION_CHANNEL_ONLINE : TALV_EXCEPTION_CHANNEL_OFFLINE, userId, channel);
    }
}

std::string SetOnline(Site& site, Arguments& arguments, bool online)
{
    const Devices devices = TakeDevices(site, arguments);
    // With a channel, the device itself and its log-ins stay as they are.
    if (!arguments.IsEmpty()) {
        const int channel = arguments.Number("channel");
        for (const auto& device : devices)
            SetChannelOnline(site, *device, device->offlineChannels, channel, online);
        return {};
    }
    for (const auto& device : devices) {
        device->online = online;
        // Both ways end a silence. Calls held up by it wake at the notify_all below and then find
        // out whether the device can be reached.
        device->silent = false;
        if (online)
            device->GoAway({});
        else
            site.EndSessions(*device);
    }
    // Also ends the wait of slow calls whose device or log-in has gone.
    site.changed.notify_all();
    return {};
}

std::string SetSilent(Site& site, Arguments& arguments)
{
    for (const auto& device : TakeDevices(site, arguments)) {
        // Unlike an offline device, a silent one lets new calls wait until "online" or "offline"
        // ends the silence or their patience runs out.
        device->silent = true;
        site.EndSessions(*device);
    }
    return {};
}

std::string SetSlow(Site& site, Arguments& arguments)
{
    const Devices devices = TakeDevices(site, arguments);
    const int time = arguments.Number("time in milliseconds");
    // A negative time counts as none. A slowness above a call's patience makes that call fail.
    for (const auto& device : devices)
        device->slowness = std::chrono::milliseconds(std::max(time, 0));
    return {};
}

std::string SetPassword(Site& site, Arguments& arguments)
{
    const Devices devices = TakeDevices(site, arguments);
    const std::string password = arguments.Rest("password");
    for (const auto& device : devices) {
        if (!device->SetPassword(password))
            throw std::runtime_error("The password of " + device->What().name + " could not be stored.");
    }
    return {};
}

std::string Refuse(Site& site, Arguments& arguments)
{
    const std::string name = arguments.DeviceName(site);
    // Only the name is kept, so it is checked here; "*" needs no device.
    if (name != "*" && !site.FindDevice(name))
        throw std::runtime_error("There is no device called \"" + name + "\".");
    Failure failure;
    failure.device = name;
    failure.code = arguments.Number("error code");
    while (!arguments.IsEmpty()) {
        const std::string word = arguments.Word("condition");
        // "key=1025" splits into "key" and "1025". Without the sign, the whole word is the
        // condition's name and the value is empty, which ToNumber refuses.
        const std::size_t sign = word.find('=');
        const std::string what = word.substr(0, sign);
        const std::string value = sign == std::string::npos ? "" : word.substr(sign + 1);
        if (what == "call")
            failure.function = value;
        else if (what == "key")
            failure.key = Arguments::ToNumber(value, "key");
        else if (what == "channel")
            failure.channel = Arguments::ToNumber(value, "channel");
        else if (what == "times")
            failure.times = Arguments::ToNumber(value, "number of times");
        else if (what == "after")
            failure.after = Arguments::ToNumber(value, "number of calls");
        else if (what == "item")
            failure.item = Arguments::ToNumber(value, "item flag") != 0;
        else
            throw std::runtime_error("\"" + word + "\" is no condition.");
    }
    // Stored last, so that a wrong condition leaves no failure behind.
    site.failures.push_back(failure);
    return {};
}

std::string Allow(Site& site, Arguments& arguments)
{
    const std::string name = arguments.IsEmpty() ? "*" : arguments.DeviceName(site);
    // A name lifts only the failures given for that very name; those given for "*" stay until "*"
    // or no name at all is given.
    std::erase_if(site.failures, [&](const Failure& failure) { return name == "*" || failure.device == name; });
    return {};
}

std::string ShowCalls(Site& site, Arguments& arguments)
{
    std::vector<std::string> words;
    while (!arguments.IsEmpty())
        words.push_back(arguments.Word("word"));
    // "clear" counts as an order only when it stands alone; with other words it is searched for.
    if (words != std::vector<std::string>{"clear"})
        return site.calls.Find(words);
    site.calls.Clear();
    return {};
}

// The channel taken when the command line names none. The kind's scope decides it; for Channel it
// is the first camera's number, or 1 on a device without cameras.
int UsualChannel(const Description& device, const RecordKind& kind)
{
    switch (kind.scope) {
    case RecordKind::Device:
        return -1;
    case RecordKind::Wide:
        return 0xffff;
    case RecordKind::First:
        return 1;
    case RecordKind::Channel:
        return device.cameras.empty() ? 1 : device.cameras.front().number;
    default:
        return 0;
    }
}

// The number of words picks the task: none after the device lists the stored records, a command
// and perhaps a channel and an offset show the record in hex, and bytes after the offset overwrite
// it there.
std::string AccessRecords(Site& site, Arguments& arguments)
{
    const std::shared_ptr<Device> device = TakeDevice(site, arguments);
    if (arguments.IsEmpty()) {
        const QStringList records = device->StoredRecords();
        return records.isEmpty() ? "" : records.join('\n').toStdString() + "\n";
    }
    const int command = arguments.Number("command");
    const RecordKind* kind = FindRecordKind(unsigned(command));
    // Without a known kind, no channel is read: 0 is used, and the test below throws.
    const int channel =
        arguments.IsEmpty() || !kind ? (kind ? UsualChannel(device->What(), *kind) : 0) : arguments.Number("channel");
    if (!kind || !HasRecord(device->What(), *kind, channel))
        throw std::runtime_error(
            device->What().name + " has no record " + std::to_string(command) + " of " + std::to_string(channel) + ".");
    QByteArray record = device->Record(*kind, channel);
    const int offset = arguments.IsEmpty() ? 0 : arguments.Number("offset");
    // The offset must lie inside the record, so an empty record refuses every offset.
    if (offset < 0 || offset >= record.size())
        throw std::runtime_error("The record has " + std::to_string(record.size()) + " bytes.");
    if (arguments.IsEmpty())
        return record.mid(offset).toHex().toStdString() + "\n";
    const std::string hex = arguments.Rest("bytes");
    // fromHex skips what is no hex digit, so "01 02 0a" gives three bytes.
    const QByteArray bytes = QByteArray::fromHex(QByteArray::fromStdString(hex));
    // The record keeps its size: in 100 bytes, three at offset 98 are refused, as 98 + 3 is 101.
    if (bytes.isEmpty() || offset + bytes.size() > record.size())
        throw std::runtime_error("These bytes don't fit into the record.");
    record.replace(offset, bytes.size(), bytes);
    if (!device->Store(*kind, channel, record))
        throw std::runtime_error("The record could not be stored.");
    return {};
}

void SendRawMessage(Site& site, const Device& device, Arguments& arguments)
{
    const int command = arguments.Number("message command");
    const std::string hex = arguments.IsEmpty() ? "" : arguments.Rest("bytes");
    if (site.SendMessage(device, command, QByteArray::fromHex(QByteArray::fromStdString(hex))) == 0)
        throw std::runtime_error("Nobody has opened the alarm channel of " + device.What().name + ".");
}

std::string SendAlarm(Site& site, Arguments& arguments)
{
    const std::shared_ptr<Device> device = TakeDevice(site, arguments);
    Alarm alarm{arguments.Word("alarm"), {}};
    // Raw messages bypass Alarm: what follows is a command and bytes, not the numbers of an alarm
    // word.
    if (alarm.word == "raw") {
        SendRawMessage(site, *device, arguments);
        return {};
    }
    int seconds = 0;
    while (!arguments.IsEmpty()) {
        const std::string word = arguments.Word("number");
        bool valid = false;
        const double number = QString::fromStdString(word).toDouble(&valid);
        if (word.starts_with("for="))
            seconds = Arguments::ToNumber(word.substr(4), "time in seconds");
        else if (valid && std::abs(number) < 1e6)
            alarm.numbers.push_back(number);
        else
            throw std::runtime_error("\"" + word + "\" is no number.");
    }
    std::string why;
    // The first alarm goes out here; if nobody hears it, nothing is repeated.
    if (!RaiseAlarm(*device, alarm, &why))
        throw std::runtime_error(why);
    static constexpr std::chrono::seconds interval{2};
    // One alarm every two seconds: for=7 gives 7 / 2 = 3 more, the first of them after two
    // seconds. Without "for=" it is 0 times.
    RepeatAlarm(device, alarm, interval, seconds / int(interval.count()));
    return {};
}

std::string SendBurst(Site& site, Arguments& arguments)
{
    static constexpr int maxCount = 100000;
    const Devices devices = TakeDevices(site, arguments);
    const int count = arguments.Number("number of alarms");
    if (count < 1 || count > maxCount)
        throw std::runtime_error("A burst has 1 to " + std::to_string(maxCount) + " alarms.");
    const int different = RaiseBurst(devices, count);
    if (different == 0)
        throw std::runtime_error("Nobody has opened the alarm channel of a device with cameras.");
    return std::to_string(count) + " alarms, " + std::to_string(different) + " different\n";
}

std::string SetVolume(Site& site, Arguments& arguments)
{
    const std::shared_ptr<Device> device = TakeDevice(site, arguments);
    const int channel = arguments.Number("channel");
    if (!device->What().FindCamera(channel))
        throw std::runtime_error(device->What().name + " has no channel " + std::to_string(channel) + ".");
    // Braces make a list that holds the one volume; round brackets would make so many zeros.
    std::deque<int> samples{arguments.Number("volume")};
    while (!arguments.IsEmpty())
        samples.push_back(arguments.Number("volume"));
    device->volumes[channel] = std::move(samples);
    return {};
}

std::string AddToLog(Site& site, Arguments& arguments)
{
    static constexpr int maxCount = 200000;
    const std::shared_ptr<Device> device = TakeDevice(site, arguments);
    const int count = arguments.Number("number of entries");
    if (count < 1 || count > maxCount)
        throw std::runtime_error("1 to " + std::to_string(maxCount) + " entries can be added at once.");
    std::optional<LogType> type;
    // Both types or neither. Braces guarantee that the major type is read before the minor one; as
    // arguments in round brackets, their order would be open.
    if (!arguments.IsEmpty())
        type = LogType{unsigned(arguments.Number("major type")), unsigned(arguments.Number("minor type"))};
    device->log.AddMany(count, type);
    return {};
}

std::string Reset(Site& site, Arguments& arguments)
{
    for (const auto& device : TakeDevices(site, arguments)) {
        if (!device->ForgetRecords())
            throw std::runtime_error("The records of " + device->What().name + " could not be removed.");
    }
    return {};
}

struct Command {
    const char* name;
    std::string (*run)(Site&, Arguments&);
};

const Command commands[] = {
    {"devices", ListDevices},
    {"state", ShowState},
    {"offline", [](Site& site, Arguments& arguments) { return SetOnline(site, arguments, false); }},
    {"online", [](Site& site, Arguments& arguments) { return SetOnline(site, arguments, true); }},
    {"silent", SetSilent},
    {"slow", SetSlow},
    {"password", SetPassword},
    {"refuse", Refuse},
    {"allow", Allow},
    {"calls", ShowCalls},
    {"records", AccessRecords},
    {"alarm", SendAlarm},
    {"burst", SendBurst},
    {"volume", SetVolume},
    {"log", AddToLog},
    {"reset", Reset},
};

// Stands outside the table so that Reload is called without the site's lock, which Execute takes
// for the other commands.
Answer ReloadSite(Site& site)
{
    QString error;
    const bool done = site.Reload(&error);
    return {done, error.toStdString()};
}

} // namespace

Answer Execute(const std::string& line)
{
    Site& site = Site::Get();
    try {
        Arguments arguments(line);
        const std::string name = arguments.Word("command");
        if (name == "reload")
            return ReloadSite(site);
        const auto command = std::find_if(
            std::begin(commands), std::end(commands), [&](const Command& candidate) { return candidate.name == name; });
        if (command == std::end(commands))
            return {false, "\"" + name.substr(0, 40) + "\" is no command."};
        // Held until the function returns or throws. A function of the table must not lock the
        // site's mutex again: it is a plain std::mutex, and this thread would wait for itself.
        const std::lock_guard lock(site.mutex);
        return {true, command->run(site, arguments)};
    } catch (const std::exception& error) {
        return {false, error.what()};
    }
}

} // namespace site
