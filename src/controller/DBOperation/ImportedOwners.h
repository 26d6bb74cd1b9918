#pragma once

#include <QString>

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

namespace sentrel {

// While imported databases wait, finds the present accounts or cameras again among theirs.
class CImportedOwners {
public:
    static CImportedOwners OfAccounts() { return CImportedOwners(&ReadAccounts); }
    static CImportedOwners OfCameras() { return CImportedOwners(&ReadCameras); }

    using IsNamed = std::function<bool(const std::string& name)>;

    bool Has(int number) const { return m_imported.contains(number); }
    // Whether the import brings back one with this number and such a name: at present there is none, or another one.
    bool BringsBack(int number, const IsNamed& isNamed) const;
    // The number that it will have. What isn't there at present, like a camera that the import brings back, is known by
    // its number and name.
    std::optional<int> Find(int number, const IsNamed& isNamed) const;
    // Of one that isn't there at present, whatever number it had.
    std::optional<int> FindReturning(const std::string& name) const;

private:
    struct Owner {
        std::string Name;
        std::string Channel; // of a camera whose device is known
    };
    using Owners = std::map<int, Owner>;
    using Place = QString (*)(const QString& database);

    explicit CImportedOwners(Owners (*read)(Place));

    static Owners ReadAccounts(Place place);
    static Owners ReadCameras(Place place);
    template <class Fits> std::optional<int> FindWhere(int number, const Fits& fits) const;

    Owners m_present;
    Owners m_imported;
    std::set<std::string> m_presentChannels;
};

} // namespace sentrel
