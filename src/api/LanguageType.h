#pragma once

#include <array>

namespace Sentrel {

// The languages of the user interface; the numbers stand in the settings file.
struct tagTranslationLanguage {
    enum LanguageType {
        English,
        Chinese,
        Greek,
        Dutch,
        Czech,
        Slovak,
        French,
        Italian,
        Russian,
        Korean,
        Thai,
        TraditionalChinese,
        Malay,
        Hebrew,
        Bulgarian,
        Portuguese,
        Spanish,
        Polish,
        Hungarian,
        German,
        Croatian,
        Finnish,
        Vietnamese,
        Japanese,
        Turkish
    };
};

// In the order of the numbers; ":/i18n/sentrel_<code>.qm" is the translation.
inline constexpr std::array LanguageCodes{"en", "zh_CN", "el", "nl", "cs", "sk", "fr", "it", "ru", "ko", "th", "zh_TW",
    "ms", "he", "bg", "pt", "es", "pl", "hu", "de", "hr", "fi", "vi", "ja", "tr"};

} // namespace Sentrel
