#pragma once

#include <QByteArray>
#include <QString>

#include <memory>
#include <vector>

namespace sentrel {

class CustomConfig {
public:
    CustomConfig(const QString& name, const QByteArray& data)
        : m_name(name)
        , m_data(data)
    {
    }
    virtual ~CustomConfig() = default;

    QString GetName() const { return m_name; }
    QByteArray GetData() const { return m_data; }

private:
    QString m_name;
    QByteArray m_data;
};

// The items of "Config.xml", which customise a build: pictures, names and limits. Loaded once at start, then only read.
class CCustomConfigManager {
public:
    CCustomConfigManager() = default;
    CCustomConfigManager(const CCustomConfigManager&) = delete;
    CCustomConfigManager& operator=(const CCustomConfigManager&) = delete;

    // Appends the file's items, or nothing when it cannot be read.
    bool LoadConfigFile(const QString& path);
    void Clear() { m_items.clear(); }

    // Empty for a number without an item name.
    QString GetItemName(unsigned number) const;
    // The first item of that name, or null.
    CustomConfig* GetCustomConfig(unsigned number) const;

private:
    std::vector<std::unique_ptr<CustomConfig>> m_items;
};

} // namespace sentrel
