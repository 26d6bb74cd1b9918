#pragma once

#include "platform/modexa/DBOperation.h"

namespace sentrel {

// The check at every start: data of an earlier release first, then the databases themselves.
class CDBCheckImpl : public Modexa::CBaseDBCheckImpl, public Modexa::CDBCheckImplHelper {
public:
    bool Check() override;
    QString GetLastError() override { return m_error; }
    bool ImportData(QString& error, const std::string& source, const std::string& target) override;

private:
    bool TakeImportedDatabases();
    bool KeepNumbersUnique();

    QString m_error;
};

} // namespace sentrel
