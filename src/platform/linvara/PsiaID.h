#pragma once

#include <cstdint>
#include <string>

namespace linvara {

// How peers name an object: its number, and for what belongs to a device also the plug-in's id. As text "7" or
// "7:Fennick". The number NoNumber is the client's id -1.
class PsiaID {
public:
    static constexpr std::uint32_t NoNumber = 4294967295;

    PsiaID() = default;
    explicit PsiaID(std::uint32_t number, const std::string& qualifier = {});
    explicit PsiaID(const std::string& text); // one that cannot be read is like none

    std::uint32_t GetNumber() const { return m_number; }
    const std::string& GetQualifier() const { return m_qualifier; }
    std::string ToString() const;

private:
    std::uint32_t m_number = NoNumber;
    std::string m_qualifier;
};

} // namespace linvara
