#pragma once

#include "platform/modexa/DBOperation.h"

namespace sentrel {

// The check at every start: data of an earlier release first, then the databases themselves.
class CDBCheckImpl : public Modexa::CBaseDBCheckImpl, public Modexa::CDBCheckImplHelper {
public:
    bool Check() override;
    QString GetLastError() override { return m_error; }
    QStringList GetWarnings() override { return m_warnings; }
    bool ImportData(QString& error, const std::string& source, const std::string& target) override;

private:
    void Warn(const QString& text);

    QString m_error;
    QStringList m_warnings;
};

} // namespace sentrel
