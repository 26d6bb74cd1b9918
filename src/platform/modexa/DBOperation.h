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
    virtual QStringList GetWarnings() = 0;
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

    // On the calling thread; 0 means success.
    int Exec();
    // A sentence for the user after a failed run.
    QString GetLastErrorMsg() const;

protected:
    virtual bool Run() = 0;
    virtual QString GetImplError() const = 0;
};

class CDBCheckOperation : public CDBBaseOperation {
public:
    explicit CDBCheckOperation(CBaseDBCheckImpl* impl); // takes it over

    // Sentences for the user about what was lost, whether the run has failed or not.
    QStringList GetWarnings() const { return m_impl->GetWarnings(); }

protected:
    bool Run() override;
    QString GetImplError() const override;

private:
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
};

// What the program's part inherits to do it.

class CDBCheckImplHelper {
    Q_DECLARE_TR_FUNCTIONS(Modexa::CDBCheckImplHelper)

public:
    virtual ~CDBCheckImplHelper() = default;

    // Brings the data of a database in an older form into a fresh one; UTF-8 paths.
    virtual bool ImportData(QString& error, const std::string& source, const std::string& target);

    // Makes sure that the database of this name is in the program's folder and current. Must run before any connection
    // opens it. A copy that an import or an upgrade left in "maintain/" takes its place; the old one is kept as
    // "<name>.bak".
    bool CheckSingleDBExisted(QString& error, const QString& name);
    // The same for a database that grows without a limit and that the client can start without. A large one is read
    // through only after its use has met damage. A damaged one is put aside, which the warnings then say.
    bool CheckLogDBExisted(QString& error, QStringList& warnings, const QString& name);

private:
    bool MakeCurrent(QString& error, const QString& name);
    static QString DamageText(const QString& name);
    bool ReplaceByPrepared(QString& error, const QString& name);
    // Makes "maintain/<name>" in this release's form, with the data of the source.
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

// Reads the whole database. One that is missing or locked is not damaged.
bool IsDamaged(const QString& path);

// For a file that holds passwords.
void KeepToOwner(const QString& path);

// Puts a whole copy of the source in the target's place, or leaves the target as it was. It is the owner's alone.
bool ReplaceFile(const QString& source, const QString& target);
// Moves a file over another one in one step.
bool MoveOver(const QString& source, const QString& target);

// The file that an import writes for "maintain/<name>" and that its end renames.
QString PendingImportFile(const QString& name);

} // namespace Modexa
