#pragma once

#include <QStringList>

namespace Sentrel {

// What has gone wrong for one camera, as sentences for the operator.
class CFailures : public QStringList {
public:
    // The operation, and why by the calling thread's last error. Answers false.
    bool AddLastError(const QString& operation);
};

} // namespace Sentrel
