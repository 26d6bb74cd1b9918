#pragma once

#include "ui/LogSearch/LogRows.h"

class QAbstractItemModel;

// The XML file in which a log result is backed up. Both ways take their time: not for the GUI thread.
namespace LogFile {

enum class WriteResult { NotOpened, Written, Failed };

// The rows of the model, which stays as it is meanwhile. A file that exists stays until the new one is whole.
WriteResult Write(const QString& path, int logSource, const QAbstractItemModel& model);

enum class ReadResult {
    Whole,
    NotOpened,
    Foreign,
    TooLarge, // more than any search finds
    Damaged, // the rows are those before the damage
};

struct Content {
    ReadResult result = ReadResult::Foreign;
    int logSource = LogSource::Client;
    OwnedLogRows rows;
};

Content Read(const QString& path);

} // namespace LogFile
