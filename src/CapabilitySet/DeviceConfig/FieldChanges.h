#pragma once

#include "api/records/Record.h"

#include <cstring>

namespace DeviceConfig {

// Takes the fields that differ between two states of a record over into a third. Its "GetFields" names those that an
// operator can change; all others stay.
class CFieldChanges {
public:
    template <class Record> static void Take(const Record& before, const Record& after, Record& now)
    {
        if constexpr (requires { Record::GetFields(now); })
            TakeEach(Record::GetFields(before), Record::GetFields(after), Record::GetFields(now));
        else if (std::memcmp(&before, &after, sizeof(Record)) != 0)
            std::memcpy(&now, &after, sizeof(Record));
    }

private:
    template <class Element, std::size_t Count>
    static void Take(const Element (&before)[Count], const Element (&after)[Count], Element (&now)[Count])
    {
        constexpr bool isText = std::is_same_v<Element, char>;
        if constexpr (isText) {
            if (std::memcmp(before, after, Count) != 0)
                std::memcpy(now, after, Count);
        } else {
            for (std::size_t place = 0; place < Count; ++place)
                Take(before[place], after[place], now[place]);
        }
    }

    // One for each output or channel.
    template <std::size_t Count> using Flags = std::array<std::uint8_t, Count>;
    template <std::size_t Count>
    static void Take(const Flags<Count>& before, const Flags<Count>& after, Flags<Count>& now)
    {
        for (std::size_t place = 0; place < Count; ++place)
            Take(before[place], after[place], now[place]);
    }

    static void Take(FieldBits<const std::uint32_t> before, FieldBits<const std::uint32_t> after,
        const FieldBits<std::uint32_t>& now)
    {
        const std::uint32_t changed = before.word ^ after.word;
        now.word = (now.word & ~changed) | (after.word & changed);
    }

    // Of std::tie
    template <class... Field>
    static void Take(const std::tuple<const Field&...>& before, const std::tuple<const Field&...>& after,
        const std::tuple<Field&...>& now)
    {
        const auto isSame = [&]<std::size_t... Place>(std::index_sequence<Place...>) {
            return (
                (std::memcmp(&std::get<Place>(before), &std::get<Place>(after), sizeof(std::get<Place>(before))) == 0)
                && ...);
        };
        std::tuple<Field&...> fields = now;
        if (!isSame(std::index_sequence_for<Field...>()))
            fields = after;
    }

    template <class Before, class Now> static void TakeEach(const Before& before, const Before& after, const Now& now)
    {
        [&]<std::size_t... Place>(std::index_sequence<Place...>) {
            (Take(std::get<Place>(before), std::get<Place>(after), std::get<Place>(now)), ...);
        }(std::make_index_sequence<std::tuple_size_v<Before>>());
    }
};

} // namespace DeviceConfig
