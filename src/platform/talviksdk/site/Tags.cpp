#include "platform/talviksdk/site/Tags.h"

namespace site {

namespace {

struct Memory {
    struct Tag {
        std::int64_t time;
        char name[256]; // may fill it without a terminator
    };

    static RecordKind Kind()
    {
        const auto empty = [](QByteArray& record, const Description&, int) { record.fill('\0'); };
        return {.get = TagRecord,
            .set = TagRecord,
            .bytes = sizeof(Memory),
            .scope = RecordKind::Channel,
            .sizeWord = false,
            .fill = empty};
    }

    static constexpr std::size_t MostTags = 500;

    std::size_t count;
    Tag tags[MostTags];
};

} // namespace

Tags::Tags(Device& device, int channel)
    : m_device(device)
    , m_channel(channel)
{
    const auto memory = std::make_unique<Memory>(FromBytes<Memory>(device.Record(Memory::Kind(), channel)));
    for (const Memory::Tag& tag : std::span(memory->tags).first(std::min(memory->count, Memory::MostTags)))
        m_tags.push_back({tag.time, std::string(tag.name, qstrnlen(tag.name, sizeof tag.name))});
}

std::vector<TALV_TAG> Tags::Find(std::int64_t begin, std::int64_t end) const
{
    std::vector<TALV_TAG> found;
    std::ranges::copy_if(
        m_tags, std::back_inserter(found), [=](const TALV_TAG& tag) { return tag.time >= begin && tag.time <= end; });
    return found;
}

int Tags::Change(const TALV_TAG* before, const TALV_TAG* after)
{
    const auto old = before ? std::ranges::find(m_tags, *before) : m_tags.end();
    if (before && old == m_tags.end())
        return TALV_ERROR_REFUSED;
    if (!after)
        m_tags.erase(old);
    else if (after->name.size() > sizeof(Memory::Tag::name) || (!before && m_tags.size() == Memory::MostTags))
        return TALV_ERROR_REFUSED;
    else if (before)
        *old = *after;
    else
        m_tags.push_back(*after);
    std::ranges::stable_sort(m_tags, {}, &TALV_TAG::time);
    return Keep();
}

int Tags::Keep()
{
    const auto memory = std::make_unique<Memory>();
    for (const TALV_TAG& tag : m_tags) {
        Memory::Tag& kept = memory->tags[memory->count++];
        kept.time = tag.time;
        std::ranges::copy(tag.name, kept.name);
    }
    const QByteArray record(reinterpret_cast<const char*>(memory.get()), sizeof(Memory));
    return m_device.Store(Memory::Kind(), m_channel, record) ? 0 : TALV_ERROR_REFUSED;
}

} // namespace site
