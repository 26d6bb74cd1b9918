#pragma once

#include "platform/common/Sqlite3DO.h"
#include "platform/toolkit/Paths.h"

#include <QTemporaryDir>

#include <algorithm>

// The folder of a freshly installed client; every program folder path leads into it while it lives.
class CProgramFolder {
public:
    CProgramFolder()
        : m_before(qgetenv("SENTREL_HOME"))
    {
        Use();
        const QDir shipped(QCoreApplication::applicationDirPath() + "/../bin/maintain");
        QDir(m_folder.path()).mkdir("maintain");
        for (const QFileInfo& file : shipped.entryInfoList({"*.benchmark"}, QDir::Files))
            QFile::copy(file.filePath(), Path("maintain/" + file.fileName()));
    }
    ~CProgramFolder() { qputenv("SENTREL_HOME", m_before); }

    void Use() const { qputenv("SENTREL_HOME", m_folder.path().toUtf8()); }
    QString Path(const QString& name) const { return QDir(m_folder.path()).filePath(name); }

    // What lies in "maintain/" beside the reference copies.
    QStringList Maintained() const
    {
        QStringList names = QDir(Path("maintain")).entryList(QDir::Files);
        names.removeIf([](const QString& name) { return name.endsWith(".benchmark"); });
        return names;
    }

    void Write(const QString& name, const QByteArray& content) const
    {
        QFile file(Path(name));
        if (!file.open(QIODevice::WriteOnly) || file.write(content) != content.size())
            qFatal("%s cannot be written", qPrintable(name));
    }

    QByteArray Read(const QString& name) const
    {
        QFile file(Path(name));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

    void Run(const QString& database, const QStringList& statements) const
    {
        Sqlite3DO::CDatabase opened(Path(database).toStdString());
        for (const QString& statement : statements)
            opened.Execute(statement.toStdString());
    }

    // Leaves the database half written, with the journal that undoes it.
    void CutPowerDuring(const QString& database, const QString& statement) const
    {
        QByteArray halfWritten;
        QByteArray journal;
        {
            Sqlite3DO::CDatabase opened(Path(database).toStdString());
            opened.Execute("PRAGMA cache_size = 1");
            opened.Execute("BEGIN");
            opened.Execute(statement.toStdString());
            halfWritten = Read(database);
            journal = Read(database + "-journal");
        }
        Write(database, halfWritten);
        Write(database + "-journal", journal);
    }

    // Overwrites the first page of a table, as a failing disk does. The list of tables stays readable.
    void Damage(const QString& database, const QString& table) const
    {
        const int size = Query(database, "PRAGMA page_size").toInt();
        const int page = Query(database, "SELECT rootpage FROM sqlite_master WHERE name = '" + table + "'").toInt();
        Write(database, Read(database).replace((page - 1) * size, size, QByteArray(size, 'x')));
    }

    bool IsOwnersAlone(const QString& name) const
    {
        constexpr auto Others = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
        return QFile::exists(Path(name)) && !(QFile::permissions(Path(name)) & Others);
    }

    // The first column of all rows.
    QString Query(const QString& database, const QString& sql) const
    {
        if (!QFile::exists(Path(database)))
            return "no database";
        QStringList values;
        Sqlite3DO::CSQLite3Recordset rows;
        Sqlite3DO::CDatabase(Path(database).toStdString()).Execute(sql.toStdString(), {}, &rows);
        for (; !rows.IsEOF(); rows.MoveNext())
            values.append(QString::fromStdString(rows.GetString(0)));
        return values.join(',');
    }

    // An "Entity" database, or one in its form, with one group.
    void MakeEntity(const QString& name, const QString& group) const
    {
        QFile::remove(Path(name));
        QFile::copy(Path("maintain/Entity.benchmark"), Path(name));
        Run(name, {"INSERT INTO Grouping (GroupName, Sequence) VALUES ('" + group + "', 0)"});
    }

    QString Groups(const QString& name = "Entity") const { return Query(name, "SELECT GroupName FROM Grouping"); }

private:
    QTemporaryDir m_folder;
    QByteArray m_before;
};
