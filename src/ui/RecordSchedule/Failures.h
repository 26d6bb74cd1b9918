#pragma once

#include <QStringList>

namespace Sentrel {

// What has gone wrong for one camera, as sentences for the operator.
class CFailures : public QStringList {
public:
    // Both answer false.
    bool Add(const QString& operation, const QString& reason);
    bool AddLastError(const QString& operation); // of the calling thread
};

} // namespace Sentrel
