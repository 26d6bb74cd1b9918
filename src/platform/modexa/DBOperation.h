#pragma once

#include <QCoreApplication>
#include <QStringList>

#include <memory>
#include <string>

namespace Modexa {

// The program's part of the work, which the operations below run.

class CBaseDBCheckImpl {
public:
    virtual ~CBaseDBCheckImpl() = default;
    virtual bool Check() = 0;
    virtual QString GetLastError() = 0;
};

class CBaseDBExportImpl {
public:
    virtual ~CBaseDBExportImpl() = default;
    virtual void SetFilePath(const QString& path) = 0;
    virtual bool Export() = 0;
    virtual QString GetLastError() = 0;
};

class CBaseDBImportImpl {
public:
    virtual ~CBaseDBImportImpl() = default;
    virtual void SetFilePath(const QString& path) = 0;
    virtual bool Import() = 0;
    virtual QString GetLastError() = 0;
};

class CDBBaseOperation {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CDBBaseOperation)

public:
    virtual ~CDBBaseOperation() = default;

    // On the calling thread, which may be any; 0 means success.
    int Exec();
    // A sentence for the user after a failed run.
    QString GetLastErrorMsg() const;

protected:
    virtual bool Run() = 0;
    virtual QString GetImplError() const = 0;
};

// What was lost stands in the UnreadWarnings, whether the run has failed or not.
class CDBCheckOperation : public CDBBaseOperation {
public:
    explicit CDBCheckOperation(CBaseDBCheckImpl* impl); // takes it over

protected:
    bool Run() override;
    QString GetImplError() const override;

private:
    QString m_error;
    std::unique_ptr<CBaseDBCheckImpl> m_impl;
};

class CDBExportOperation : public CDBBaseOperation {
public:
    explicit CDBExportOperation(CBaseDBExportImpl* impl); // takes it over
    void SetExportedFile(const QString& path);

protected:
    bool Run() override;
    QString GetImplError() const override;

private:
    std::unique_ptr<CBaseDBExportImpl> m_impl;
};

// What an import sets aside comes into force at the next start, and only when the whole import went well.
class CDBImportOperation : public CDBBaseOperation {
public:
    explicit CDBImportOperation(CBaseDBImportImpl* impl); // takes it over
    void SetImportedFile(const QString& path);

protected:
    bool Run() override;
    QString GetImplError() const override;

private:
    std::unique_ptr<CBaseDBImportImpl> m_impl;
    bool m_isWhole = false; // an archive with all data, and not one file of an earlier release
};

// What the program's part inherits to do it.

class CDBCheckImplHelper {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CDBCheckImplHelper)

public:
    virtual ~CDBCheckImplHelper() = default;

    // Brings the data of a database in an older form into a fresh one; UTF-8 paths.
    virtual bool ImportData(QString& error, const std::string& source, const std::string& target);

    // Puts what imports and conversions have prepared in the place of the user's databases: all of it or, after a
    // failure that may pass, nothing yet. Must run before any connection opens one.
    bool TakePreparedDatabases(QString& error, const QStringList& names);

    // Makes sure that the database of this name is in the program's folder and current, and takes a prepared one. The
    // old one is kept as "<name>.bak". Must run before any connection opens it.
    bool CheckSingleDBExisted(QString& error, const QString& name);
    // The same for a database that grows without a limit and that the client can start without. A large one is read
    // through only after its use has met damage. A damaged one is put aside, and the user is told.
    bool CheckLogDBExisted(QString& error, const QString& name);

private:
    bool MakeCurrent(QString& error, const QString& name);
    // Makes the prepared file of this name in this release's form, with the data of the source.
    bool Upgrade(QString& error, const QString& name, const QString& source);
};

class CDBImportImplHelper {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CDBImportImplHelper)

public:
    // Refuses a file that is no database of this name, else sets it aside for the next start.
    bool ImportSingleDB2x(QString& error, const QString& path, const QString& name);
};

class CProfileImportImplHelper {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CProfileImportImplHelper)

public:
    // Refuses a file without settings, else sets aside the present file with the imported values.
    bool ImportSingleProfile2x(QString& error, const QString& path, const QString& name);
};

// For a file that holds passwords.
void KeepToOwner(const QString& path);

// Puts a whole copy of the source in the target's place, or leaves the target as it was. It is the owner's alone.
bool ReplaceFile(const QString& source, const QString& target);
// Moves a file over another one in one step.
bool MoveOver(const QString& source, const QString& target);

} // namespace Modexa
