#include "platform/linvara/PsiaID.h"

#include <charconv>

namespace linvara {

PsiaID::PsiaID(std::uint32_t number, const std::string& qualifier)
    : m_number(number)
    , m_qualifier(qualifier)
{
}

PsiaID::PsiaID(const std::string& text)
{
    const char* end = text.data() + text.size();
    std::uint32_t number = 0;
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || (rest != end && (*rest != ':' || rest + 1 == end)))
        return;
    m_number = number;
    if (rest != end)
        m_qualifier.assign(rest + 1, end);
}

std::string PsiaID::ToString() const
{
    const std::string number = std::to_string(m_number);
    return m_qualifier.empty() ? number : number + ':' + m_qualifier;
}

} // namespace linvara
