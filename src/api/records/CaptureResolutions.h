#pragma once

#include <cstdint>

// Picture sizes of a channel whose document about pictures has none. An ability; the request is the channel's number.
struct CaptureResolutionsStruct {
    static constexpr unsigned AbilityType = 1026;

    struct Resolution {
        std::uint32_t code;
        char name[32]; // GBK
        std::uint8_t other[16];
    };
    struct List {
        std::uint32_t used;
        std::uint8_t other[32];
        std::uint32_t count;
        Resolution resolutions[256];
    };

    std::uint32_t size;
    std::uint32_t count;
    List lists[12];
};
static_assert(sizeof(CaptureResolutionsStruct::List) == 13352 && sizeof(CaptureResolutionsStruct) == 160232);
