/*
 * Turns an older NetSys, ResourceSys or Access file into drafts of the present databases. The two
 * Upgrade functions first bring the file into a work copy under "maintain/", by importing it into
 * a fresh copy of the reference or by copying it whole; the Access import fills its work copy
 * itself. CCarryOver then gets the work copy as its source, together with UpdateNetSysDB or
 * UpdateResourceSysDB, which look up the target in a table of conversions and run Convert. The
 * work copy has to outlive CCarryOver's run, so each caller holds it as a local object whose
 * destructor removes the file.
 */
#include "controller/DBOperation/EarlierVersion/DBUpdateEarlierVersion.h"

#include "controller/DBOperation/EarlierVersion/CarryOver.h"
#include "controller/plugin/PluginManager.h"
#include "platform/migrale/Conversions.h"
#include "platform/migrale/DBVersion.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/modexa/DBOperation.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/Singleton.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Text.h"

#include <QFile>
#include <QFileInfo>

#include <functional>
#include <vector>

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

namespace {

// How a conversion has ended.
struct Outcome {
    bool IsDone;
    std::string Message; // after a failure
    bool MayPass;
    QString LeftOut; // what it could not take, for the user
};

// Has to be called after the run, since message and rows are its results. Outcome keeps its own
// strings, because the converter is a local object of the lambdas below and goes when they return.
template <class Converter> Outcome GetOutcome(const Converter& converter, bool isDone)
{
    return {isDone, converter.GetLastErrorMsg(), converter.MayPass(), Migrale::Describe(converter.GetLeftOutRows())};
}

// Target is an ending to compare with, Operation goes into the log. Both are bare pointers, so
// their text must live as long as the static tables, as literals do.
struct Conversion {
    const char* Target;
    const char* Operation;
    std::function<Outcome(const std::string& source, const std::string& target)> Run;
};

// Lets methods of different converter classes stand in one table. Each run makes a new converter,
// so that no message or left-out row of one target shows up with the next.
template <class Converter>
Conversion MakeConversion(
    const char* target, const char* operation, bool (Converter::*run)(const std::string&, const std::string&))
{
    return {target, operation, [run](const std::string& from, const std::string& to) {
                Converter converter;
                const bool isDone = (converter.*run)(from, to);
                return GetOutcome(converter, isDone);
            }};
}

// MakeConversion takes methods with two arguments, and this one needs a third: true when the
// devices come from NetSys, false when they come from ResourceSys.
Conversion MakeDecodeDeviceConversion(bool fromNetSys)
{
    return {"DecodeDevice", "FromNetSysToDecodeDevice", [fromNetSys](const std::string& from, const std::string& to) {
                Migrale::CDBConversionToDecodeDevice converter;
                const bool isDone = converter.FromNetSysToDecodeDevice(from, to, fromNetSys);
                return GetOutcome(converter, isDone);
            }};
}

const std::vector<Conversion>& NetSysConversions()
{
    using namespace Migrale;
    // Built at the first call and not changed after that, which keeps the pointers from
    // FindConversion valid.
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

// The first entry whose Target ends the path wins, upper and lower case told apart:
// "maintain/Entity" gives the entry "Entity". Null means that there is nothing to convert, which
// the Update functions count as a success. A Target that is itself the ending of another one would
// have to stand after it.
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
    return QObject::tr("Failed to replace database, unable to copy database.") + u'\n' + Modexa::GetLastErrorText();
}

QString FailedImportText(const std::string& message)
{
    return QObject::tr("Failed to import database, error code:") + ConvertToUnicode(message);
}

QStringList PluginDatabaseNames()
{
    std::vector<std::string> names;
    Rivet::The<CPluginManager>().GetPluginDatabaseNames(names);
    QStringList result;
    for (const std::string& name : names)
        result.append(ConvertToUnicode(name));
    return result;
}

// NoData and Refused leave the target without a draft but still count as a success of the Update
// functions. Interrupted alone makes them return false.
enum class Result { Converted, NoData, Refused, Interrupted };

// Writes a draft, and only when the conversion has gone through: an empty one would replace the user's database.
// Converted with a text means that the text names what was left out.
Result Convert(
    QString& error, QStringList& created, const Conversion& conversion, const QString& source, const QString& target)
{
    // For "maintain/Entity" the conversion fills "maintain/Entity.upgrade", a fresh copy of the
    // reference. The target itself is not written, and a half-filled copy is removed before it
    // could become a draft.
    const QString work = target + ".upgrade";
    if (!CDBUpdateEarlierVersion::RestoreBenchmarkDB(error, target, work))
        return Result::Interrupted;
    const Outcome outcome = conversion.Run(ConvertFromUnicode(source), ConvertFromUnicode(work));
    if (!outcome.IsDone) {
        QFile::remove(work);
        // The message alone tells missing data from a real failure, so it is compared before
        // anything is logged. The error text stays as the caller passed it.
        if (outcome.Message == Migrale::CTableCopy::NoDataMessage)
            return Result::NoData;
        RIVET_LOG(Error, "[Database]", "Faile to %s, error code: %s", conversion.Operation, outcome.Message.c_str());
        error = ConvertToUnicode(outcome.Message);
        return outcome.MayPass ? Result::Interrupted : Result::Refused;
    }
    // DraftOf gets the bare name, "Entity" for "maintain/Entity". The draft joins the list only
    // after the move, so the list names no draft that failed to come about.
    const QString draft = Modexa::PreparedFiles::DraftOf(QFileInfo(target).fileName());
    if (!Modexa::MoveOver(work, draft)) {
        QFile::remove(work);
        error = FailedCopyText();
        return Result::Interrupted;
    }
    created.append(draft);
    error = outcome.LeftOut;
    return Result::Converted;
}

// The work copy holds the earlier data in the newest earlier form.
class CWorkCopy {
public:
    // "NetSys.db" gives "maintain/NetSys.db" and "maintain/NetSys.db.benchmark". Path has to stay
    // declared before Reference, since members are initialised in that order and Reference is
    // built from Path.
    explicit CWorkCopy(const QString& name)
        : Path(GetTargetPathFile("maintain/" + name))
        , Reference(Path + ".benchmark")
    {
    }
    // Removes the work copy on every way out and leaves the reference. Copying is forbidden,
    // because the first of two objects to go would take the file from the other.
    ~CWorkCopy() { QFile::remove(Path); }
    CWorkCopy(const CWorkCopy&) = delete;
    CWorkCopy& operator=(const CWorkCopy&) = delete;

    template <class Update> Result Fill(QString& error, const QString& file, const Migrale::CFileVersion& version) const
    {
        // Only a file older than the reference needs the import. One of the same version, or a
        // newer one, is copied as it stands.
        if (!(version < Migrale::CFileVersionReader::GetVersion(ConvertFromUnicode(Reference))))
            return CopyWhole(error, file);
        if (!Modexa::ReplaceFile(Reference, Path)) {
            error = FailedCopyText();
            return Result::Interrupted;
        }
        Update update;
        if (update.ImportData(ConvertFromUnicode(file), ConvertFromUnicode(Path), 0))
            return Result::Converted;
        error = FailedImportText(update.GetLastErrorMsg());
        // Sorted out before the damage is looked at: a file that is merely out of reach for now
        // must not end as Refused, since Upgrade then gives it up.
        if (update.MayPass())
            return Result::Interrupted;
        // A damaged page keeps out the database that it belongs to, and no other.
        return Modexa::ReadForm(file) && Modexa::IsDamaged(file) ? CopyWhole(error, file) : Result::Refused;
    }

    const QString Path;
    const QString Reference;

private:
    Result CopyWhole(QString& error, const QString& file) const
    {
        // After a failed import Path may already hold part of the data, so it is cleared before
        // the whole copy. The message below then replaces the text of that import.
        QFile::remove(Path);
        std::string message;
        const bool isCopied = Migrale::CopyDatabase(ConvertFromUnicode(file), ConvertFromUnicode(Path), message);
        Modexa::KeepToOwner(Path);
        error = ConvertToUnicode(message);
        return isCopied ? Result::Converted : Result::Interrupted;
    }
};

// Fills the work copy and carries its data over.
template <class Update>
bool Upgrade(QString& error, const CWorkCopy& work, const Migrale::CFileVersion& version,
    CCarryOver::UpdateOperation update, const QString& path, const QStringList& names, bool atStartUp)
{
    // Only a filled work copy is carried over. Of the failures, a refused file may still let the
    // start go on, while an interrupted one is postponed and returns false.
    CCarryOver carryOver(path, names, atStartUp);
    const Result filled = work.Fill<Update>(error, path, version);
    if (filled == Result::Converted)
        return carryOver.Run(error, update, work.Path);
    return filled == Result::Refused ? carryOver.GiveUp(error) : carryOver.Postpone(error);
}

} // namespace

// Looks for the reference first, so that a missing one gets a text of its own and not the general
// one for a failed copy.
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
    // An import passes "Local" by, although its callers list it: the answer is true and no draft
    // is written. At start-up it is converted like the others.
    const bool isLog = conversion && QLatin1String(conversion->Target) == QLatin1String("Local");
    return !conversion || (isLog && !atStartUp)
        || Convert(error, created, *conversion, source, target) != Result::Interrupted;
}

bool CDBUpdateEarlierVersion::UpdateResourceSysDB(
    QString& error, QStringList& created, const QString& source, const QString& target, bool)
{
    const Conversion* conversion = FindConversion(ResourceSysConversions(), target);
    return !conversion || Convert(error, created, *conversion, source, target) != Result::Interrupted;
}

bool CDBUpdateEarlierVersion::UpgradeNetSysDB(QString& error, const QString& path, bool atStartUp)
{
    if (!QFile::exists(path))
        return true;
    CWorkCopy work("NetSys.db");
    // Has to come before Fill, which compares the file with the version of the reference and
    // copies from it.
    if (!QFile::exists(work.Reference)) {
        error = MissingReferenceText() + " File path: " + work.Reference;
        return false;
    }
    const Migrale::CNetSysDBVersion version = Migrale::CNetSysDBParser::GetVersion(ConvertFromUnicode(path));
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
    return Upgrade<Migrale::CNetSysUpdate>(error, work, version, UpdateNetSysDB, path, names, atStartUp);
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
    // An import passes the names of the plugin databases. Those without an entry in
    // ResourceSysConversions come back as successes without a draft.
    const QStringList names = atStartUp ? QStringList{"DecodeDevice", "TVWall"} : PluginDatabaseNames();
    return Upgrade<Migrale::CResourceSysUpdate>(error, work, version, UpdateResourceSysDB, path, names, atStartUp);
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
    // Goes round Fill and its comparison of versions: the conversion writes into a fresh copy of
    // the reference in each case. A failure up to here returns before the carrying over begins, so
    // no draft has been written yet.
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
    return CCarryOver(path, names, false).Run(error, UpdateNetSysDB, work.Path);
}

} // namespace sentrel
