#pragma once

#include "platform/toolkit/GenericDS.h"

#include <QString>
#include <QStringList>

#include <list>
#include <map>

namespace Modexa {

class CClientConfig {
public:
    explicit CClientConfig(const QString& value = {})
        : m_value(value)
    {
    }
    QString GetValue() const { return m_value; }

private:
    QString m_value;
};

// The settings in "Setup.xml". GUI thread only; reached through SentrelGUIToolkit::CUiSingleton.
class CClientConfigManager {
public:
    enum ConfigKey {
        Language = 0,
        WebServer = 1,
        WebPort = 2,
        StartPicture = 3,
        VersionType = 5,
        Skin = 6,
        Layout = 7,
        PictureStyle = 8,
        DeviceTypes = 9
    };

    // A missing or broken file leaves no settings.
    void LoadConfigXml(const QString& path);
    // Null when the key has no setting.
    CClientConfig* GetClientConfig(ConfigKey key);
    // Changes this one value in the file that was loaded; false when it was not saved, the old file then stands.
    bool SaveConfigXml(ConfigKey key, const QString& value);

    QString GetKeyName(ConfigKey key) const;
    // Numbers of the languages on offer (api/LanguageType.h).
    std::list<int> GetClientLanguages() const;
    // 1: without the maker's data.
    int GetVersionType() const;

    // Gives every setting that both files have the source's value, except the named ones.
    static void CopyValues(const SentrelGUIToolkit::CGenericDS& source, const SentrelGUIToolkit::CGenericDS& target,
        const QStringList& except = {});

private:
    QString m_path;
    std::map<ConfigKey, CClientConfig> m_configs;
};

} // namespace Modexa
