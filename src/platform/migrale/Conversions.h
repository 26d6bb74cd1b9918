/*
 * Gives each kind of copy a class of its own over CTableCopy, whose result is handed back
 * unchanged. The updates differ in the method they call, Copy or CopyAndDropOthers; the
 * conversions all call Copy and differ in the string they pass as its third argument. The last
 * class does no copying and reports failure.
 */
#pragma once

#include "platform/migrale/TableCopy.h"

namespace Migrale {

// Data of one file into another of the same kind.

class CDBUpdate : public CTableCopy {
public:
    bool ImportData(const std::string& source, const std::string& target) { return Copy(source, target); }
};

class CNetSysUpdate : public CTableCopy {
public:
    // Goes through CopyAndDropOthers, where CDBUpdate uses plain Copy. The int has no name and no
    // effect: 0 and 1 give the same call.
    bool ImportData(const std::string& source, const std::string& target, int)
    {
        return CopyAndDropOthers(source, target);
    }
};

class CResourceSysUpdate : public CTableCopy {
public:
    bool ImportData(const std::string& source, const std::string& target, int)
    {
        return CopyAndDropOthers(source, target);
    }
};

// Data of an earlier release's file into one of the present databases.

class CDBConversionToEntity : public CTableCopy {
public:
    // The string is all that sets this conversion apart from those below, so it must stay in step
    // with the class: with "System_" here, this would make the very call that FromNetSysToSystem
    // makes.
    bool FromNetSysToEntity(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "Entity_");
    }
};

class CDBConversionToSystem : public CTableCopy {
public:
    bool FromNetSysToSystem(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "System_");
    }
};

class CDBConversionToLocal : public CTableCopy {
public:
    bool FromNetSysToLocal(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "Local_");
    }
};

class CDBConversionToEncodeDevice : public CTableCopy {
public:
    bool FromNetSysToEncodeDevice(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "EncodeDevice_");
    }
};

// The bool is ignored, so callers get the same copy for true and false.
class CDBConversionToDecodeDevice : public CTableCopy {
public:
    // The two earlier files keep decoding devices in the same form.
    bool FromNetSysToDecodeDevice(const std::string& source, const std::string& target, bool)
    {
        return Copy(source, target, "DecodeDevice_");
    }
};

class CDBConversionToEmap : public CTableCopy {
public:
    bool FromNetSysToEmap(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "Emap_");
    }
};

class CDBConversionToMainView : public CTableCopy {
public:
    bool FromNetSysToMainView(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "MainView_");
    }
};

class CDBConversionToTVWall : public CTableCopy {
public:
    bool FromResourceSysToTVWall(const std::string& source, const std::string& target)
    {
        return Copy(source, target, "TVWall_");
    }
};

// Failure is 0, so a result tested as a condition reads as false when the conversion failed.
enum ProcessReturnEnum { ProcessFailed = 0, ProcessSucceeded = 1 };

class CAccessConversion {
public:
    // Neither path is looked at, so this fails for every input and leaves the target untouched.
    ProcessReturnEnum FromAccessToSqlite(const std::string&, const std::string&) { return ProcessFailed; }
    // The text is fixed and does not depend on an earlier call.
    std::string GetLastErrorMsg() const { return "Access databases cannot be read on this system"; }
};

} // namespace Migrale
