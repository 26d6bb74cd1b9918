#include "controller/DBOperation/EarlierVersion/DBUpdateEarlierVersion.h"

#include "controller/plugin/PluginManager.h"
#include "platform/migrale/Conversions.h"
#include "platform/migrale/DBVersion.h"
#include "platform/modexa/DBOperation.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/Singleton.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QMap>

#include <functional>
#include <vector>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

namespace {

struct Conversion {
    const char* Target;
    const char* Operation;
    std::function<bool(const std::string& source, const std::string& target, std::string& message)> Run;
};

template <class Converter>
Conversion MakeConversion(
    const char* target, const char* operation, bool (Converter::*run)(const std::string&, const std::string&))
{
    return {target, operation, [run](const std::string& from, const std::string& to, std::string& message) {
                Converter converter;
                const bool converted = (converter.*run)(from, to);
                message = converter.GetLastErrorMsg();
                return converted;
            }};
}

Conversion MakeDecodeDeviceConversion(bool fromNetSys)
{
    return {"DecodeDevice", "FromNetSysToDecodeDevice",
        [fromNetSys](const std::string& from, const std::string& to, std::string& message) {
            Migrale::CDBConversionToDecodeDevice converter;
            const bool converted = converter.FromNetSysToDecodeDevice(from, to, fromNetSys);
            message = converter.GetLastErrorMsg();
            return converted;
        }};
}

const std::vector<Conversion>& NetSysConversions()
{
    using namespace Migrale;
    static const std::vector<Conversion> conversions{
        MakeConversion("Entity", "FromNetSysToEntity", &CDBConversionToEntity::FromNetSysToEntity),
        MakeConversion("System", "FromNetSysToSystem", &CDBConversionToSystem::FromNetSysToSystem),
        MakeConversion("Local", "FromNetSysToLocal", &CDBConversionToLocal::FromNetSysToLocal),
        MakeConversion(
            "EncodeDevice", "FromNetSysToEncodeDevice", &CDBConversionToEncodeDevice::FromNetSysToEncodeDevice),
        MakeDecodeDeviceConversion(true),
        MakeConversion("Emap", "FromNetSysToEmap", &CDBConversionToEmap::FromNetSysToEmap),
        MakeConversion("MainView", "FromNetSysToMainView", &CDBConversionToMainView::FromNetSysToMainView),
    };
    return conversions;
}

const std::vector<Conversion>& ResourceSysConversions()
{
    static const std::vector<Conversion> conversions{
        MakeDecodeDeviceConversion(false),
        MakeConversion("TVWall", "FromResourceSysToTVWall", &Migrale::CDBConversionToTVWall::FromResourceSysToTVWall),
    };
    return conversions;
}

const Conversion* FindConversion(const std::vector<Conversion>& conversions, const QString& target)
{
    for (const Conversion& conversion : conversions) {
        if (target.endsWith(QLatin1String(conversion.Target)))
            return &conversion;
    }
    return nullptr;
}

QString MissingReferenceText()
{
    return QObject::tr("Failed to copy benchmark database, benchmark database is not existed.");
}

QString FailedCopyText()
{
    return QObject::tr("Failed to replace database, unable to copy database.");
}

QString FailedImportText(const std::string& message)
{
    return QObject::tr("Failed to import database, error code:") + ConvertToUnicode(message);
}

QStringList PluginDatabaseNames()
{
    std::vector<std::string> names;
    Rivet::CSingleton<CPluginManager>::Instance()->GetPluginDatabaseNames(names);
    QStringList result;
    for (const std::string& name : names)
        result.append(ConvertToUnicode(name));
    return result;
}

enum class Result { Converted, NoData, Refused, CannotWrite };

// The target appears only when its conversion has gone through: an empty one would replace the user's database.
// What an import writes waits for the end of the import.
Result Convert(QString& error, QStringList& created, const Conversion& conversion, const QString& source,
    const QString& target, bool atStartUp)
{
    const QString work = target + ".upgrade";
    if (!CDBUpdateEarlierVersion::RestoreBenchmarkDB(error, target, work))
        return Result::CannotWrite;
    std::string message;
    if (!conversion.Run(ConvertFromUnicode(source), ConvertFromUnicode(work), message)) {
        QFile::remove(work);
        if (message == Migrale::CTableCopy::NoDataMessage)
            return Result::NoData;
        RIVET_LOG(Error, "[Database]", "Faile to %s, error code: %s", conversion.Operation, message.c_str());
        error = ConvertToUnicode(message);
        return Result::Refused;
    }
    const QString file = atStartUp ? target : Modexa::PendingImportFile(QFileInfo(target).fileName());
    if (!Modexa::MoveOver(work, file)) {
        QFile::remove(work);
        error = FailedCopyText();
        return Result::CannotWrite;
    }
    created.append(file);
    return Result::Converted;
}

// The work copy holds the earlier data in the newest earlier form.
class CWorkCopy {
public:
    explicit CWorkCopy(const QString& name)
        : Path(GetTargetPathFile("maintain/" + name))
        , Reference(Path + ".benchmark")
    {
    }
    ~CWorkCopy() { QFile::remove(Path); }
    CWorkCopy(const CWorkCopy&) = delete;
    CWorkCopy& operator=(const CWorkCopy&) = delete;

    template <class Update> bool Fill(QString& error, const QString& file, const Migrale::CFileVersion& version)
    {
        if (!(version < Migrale::CFileVersionReader::GetVersion(ConvertFromUnicode(Reference)))) {
            if (Modexa::ReplaceFile(file, Path))
                return true;
            error = MissingReferenceText();
            return false;
        }
        if (!Modexa::ReplaceFile(Reference, Path)) {
            error = FailedCopyText();
            return false;
        }
        Update update;
        if (update.ImportData(ConvertFromUnicode(file), ConvertFromUnicode(Path), 0))
            return true;
        error = FailedImportText(update.GetLastErrorMsg());
        return false;
    }

    const QString Path;
    const QString Reference;
};

using UpdateOperation = bool (*)(QString&, QStringList&, const QString&, const QString&, bool);

QString DescribeContent(const QString& database)
{
    const QMap<QString, QString> contents{
        {"Entity", QObject::tr("groups, cameras and servers")},
        {"System", QObject::tr("accounts, rights and settings")},
        {"Local", QObject::tr("logs, and the lists of clips and snapshots")},
        {"EncodeDevice", QObject::tr("encoding devices")},
        {"DecodeDevice", QObject::tr("decoding devices")},
        {"Emap", QObject::tr("maps")},
        {"MainView", QObject::tr("views")},
        {"TVWall", QObject::tr("TV walls")},
    };
    return contents.value(database, database);
}

QString NotTakenOverText(const QStringList& databases)
{
    QStringList contents;
    std::transform(databases.begin(), databases.end(), std::back_inserter(contents), DescribeContent);
    return QObject::tr("These data of the earlier release could not be taken over: %1.").arg(contents.join("; "));
}

QString KeptAsText(const QString& path)
{
    return QObject::tr("The earlier release's file is kept as %1").arg(path);
}

// Left in its place, the file would come in again at a later start, over what the user has done since.
// Gives its new path, empty after a failure.
QString PutAside(const QString& file)
{
    const QString backup = file + ".bak." + QString::number(QDateTime::currentMSecsSinceEpoch());
    return QFile::rename(file, backup) ? backup : QString();
}

// Whether what has been converted stands. At start-up the file is put aside last.
bool Conclude(QString& error, const QStringList& refused, bool isAnyConverted, const QString& file, bool atStartUp)
{
    if (!refused.isEmpty())
        error = NotTakenOverText(refused);
    if (!atStartUp)
        return refused.isEmpty() && isAnyConverted;
    const QString backup = PutAside(file);
    if (backup.isEmpty())
        error = FailedCopyText();
    else if (!refused.isEmpty())
        error += u'\n' + KeptAsText(backup);
    return !backup.isEmpty();
}

// After a failure no target is left.
bool UpdateAll(QString& error, UpdateOperation update, const QStringList& names, const QString& source,
    const QString& file, bool atStartUp)
{
    QStringList created;
    QStringList refused;
    const bool isThrough = std::all_of(names.begin(), names.end(), [&](const QString& name) {
        error.clear();
        const bool goesOn = update(error, created, source, GetTargetPathFile("maintain/" + name), atStartUp);
        if (!error.isEmpty())
            refused.append(name);
        return goesOn;
    });
    if (isThrough && Conclude(error, refused, !created.isEmpty(), file, atStartUp))
        return true;
    for (const QString& path : created)
        QFile::remove(path);
    return false;
}

} // namespace

bool CDBUpdateEarlierVersion::RestoreBenchmarkDB(QString& error, const QString& path, const QString& copy)
{
    const QString reference = path + ".benchmark";
    if (!QFile::exists(reference)) {
        error = MissingReferenceText();
        return false;
    }
    if (Modexa::ReplaceFile(reference, copy))
        return true;
    error = FailedCopyText();
    return false;
}

bool CDBUpdateEarlierVersion::UpdateNetSysDB(
    QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp)
{
    const Conversion* conversion = FindConversion(NetSysConversions(), target);
    const bool isLog = conversion && QLatin1String(conversion->Target) == QLatin1String("Local");
    // A database whose conversion fails does not keep the others back.
    return !conversion || (isLog && !atStartUp)
        || Convert(error, created, *conversion, source, target, atStartUp) != Result::CannotWrite;
}

bool CDBUpdateEarlierVersion::UpdateResourceSysDB(
    QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp)
{
    const Conversion* conversion = FindConversion(ResourceSysConversions(), target);
    const Result result = conversion ? Convert(error, created, *conversion, source, target, atStartUp) : Result::NoData;
    return result == Result::Converted || result == Result::NoData;
}

bool CDBUpdateEarlierVersion::UpgradeNetSysDB(QString& error, const QString& path, bool atStartUp)
{
    if (!QFile::exists(path))
        return true;
    CWorkCopy work("NetSys.db");
    if (!QFile::exists(work.Reference)) {
        error = MissingReferenceText() + " File path: " + work.Reference;
        return false;
    }
    const Migrale::CNetSysDBVersion version = Migrale::CNetSysDBParser::GetVersion(ConvertFromUnicode(path));
    if (!work.Fill<Migrale::CNetSysUpdate>(error, path, version))
        return false;

    // The release after this one moved the decoding devices into a file of their own.
    const Migrale::CNetSysDBVersion lastWithDecoders("1.0.3.0");
    QStringList names{"Entity", "System", "Local"};
    if (atStartUp) {
        names.append("EncodeDevice");
        if (version <= lastWithDecoders)
            names.append("DecodeDevice");
        names << "Emap"
              << "MainView";
    } else {
        for (const QString& name : PluginDatabaseNames()) {
            if (!name.endsWith("DecodeDevice") || version < lastWithDecoders)
                names.append(name);
        }
    }
    return UpdateAll(error, UpdateNetSysDB, names, work.Path, path, atStartUp);
}

bool CDBUpdateEarlierVersion::UpgradeResourceSysDB(QString& error, const QString& path, bool atStartUp)
{
    if (!QFile::exists(path))
        return true;
    CWorkCopy work("ResourceSys.db");
    if (!QFile::exists(work.Reference)) {
        error = MissingReferenceText();
        return false;
    }
    const Migrale::CResourceSysDBVersion version = Migrale::CResourceSysParser::GetVersion(ConvertFromUnicode(path));
    const QStringList names = atStartUp ? QStringList{"DecodeDevice", "TVWall"} : PluginDatabaseNames();
    if (work.Fill<Migrale::CResourceSysUpdate>(error, path, version)
        && UpdateAll(error, UpdateResourceSysDB, names, work.Path, path, atStartUp))
        return true;
    if (atStartUp) { // the client starts all the same, and the user goes on to work
        const QString backup = PutAside(path);
        error = NotTakenOverText(names) + u'\n' + error + u'\n' + KeptAsText(backup.isEmpty() ? path : backup);
    }
    return false;
}

bool CDBUpdateEarlierVersion::ImportNetSysMdb(QString& error, const QString& path)
{
    if (!QFile::exists(path))
        return true;
    CWorkCopy work("NetSys.db");
    if (!QFile::exists(work.Reference)) {
        error = MissingReferenceText();
        return false;
    }
    if (!Modexa::ReplaceFile(work.Reference, work.Path)) {
        error = FailedCopyText();
        return false;
    }
    Migrale::CAccessConversion conversion;
    if (conversion.FromAccessToSqlite(ConvertFromUnicode(path), ConvertFromUnicode(work.Path))
        != Migrale::ProcessSucceeded) {
        error = FailedImportText(conversion.GetLastErrorMsg());
        return false;
    }
    const QStringList names = QStringList{"Entity", "System", "Local"} + PluginDatabaseNames();
    return UpdateAll(error, UpdateNetSysDB, names, work.Path, path, false);
}

} // namespace sentrel
