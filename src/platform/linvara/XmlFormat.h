#pragma once

#include "platform/linvara/Records.h"

namespace linvara {

// Records and lists of records as peers see them: <Group><ID>3</ID><Name>Gate</Name> ... </Group>, a list of them in
// <Groups>. Passwords are read, never written.
template <class Record> std::string ToXml(const Record& record);

// What the text lacks keeps its value. False when it is no such record; some elements may have changed by then.
template <class Record> bool FromXml(const std::string& text, Record& record);

} // namespace linvara
