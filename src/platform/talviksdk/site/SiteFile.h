#pragma once

#include "platform/talviksdk/site/Description.h"

#include <QString>

namespace site {

struct SiteFile {
    std::string addressServer;
    std::vector<Description> devices;

    // Reads a site file. On failure "error" says what is wrong and in which line, and the result is empty.
    static SiteFile Read(const QString& path, QString* error);
};

} // namespace site
