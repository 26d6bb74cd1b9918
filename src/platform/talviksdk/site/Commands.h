#pragma once

#include <string>

namespace site {

struct Answer {
    bool ok = false;
    std::string text; // what was asked for, or a sentence that says what is wrong
};

// Carries out one line, as sitectl sends it: "offline Gatehouse", "refuse Gatehouse 23 call=SetDVRConfig key=1025".
Answer Execute(const std::string& line);

} // namespace site
