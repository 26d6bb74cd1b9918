#pragma once

#include "platform/modexa/DBOperation.h"

namespace sentrel {

// Databases and settings into one zip archive; logs and recordings stay.
class CDBExportImpl : public Modexa::CBaseDBExportImpl {
public:
    CDBExportImpl(); // on the GUI thread; the export may run on any

    void SetFilePath(const QString& path) override { m_zipPath = path; }
    bool Export() override;
    QString GetLastError() override { return m_error; }

private:
    bool CopyFiles(const QString& folder, std::vector<std::string>& copies);

    bool Pack(const QString& archive, const std::vector<std::string>& copies);

    std::vector<std::string> m_names;
    QString m_zipPath;
    QString m_error;
};

} // namespace sentrel
