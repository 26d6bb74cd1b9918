/*
 * Keeps one text value per known key in memory and writes changes back to the same XML file. A
 * setting is an element under the root, named as in KeyNames, with its text in a "Value" child.
 * LoadConfigXml must come first, as it sets the path that SaveConfigXml reads and rewrites. Saving
 * changes the file before the map, so the two agree after a failure too.
 */
#include "platform/modexa/ClientConfigManager.h"

#include "api/GuiThread.h"
#include "api/LanguageType.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/WholeFile.h"

#include <QDomDocument>
#include <QFile>

#include <array>
#include <utility>

using SentrelGUIToolkit::CGenericDS;

namespace Modexa {

namespace {

// Loading and GetKeyName both go by this table: a key without a row here is neither read nor
// saved.
constexpr std::array<std::pair<CClientConfigManager::ConfigKey, const char*>, 9> KeyNames{{
    {CClientConfigManager::Language, "Language"},
    {CClientConfigManager::WebServer, "WebServer"},
    {CClientConfigManager::WebPort, "WebPort"},
    {CClientConfigManager::StartPicture, "StartPicture"},
    {CClientConfigManager::VersionType, "VersionType"},
    {CClientConfigManager::Skin, "Skin"},
    {CClientConfigManager::Layout, "Layout"},
    {CClientConfigManager::PictureStyle, "PictureStyle"},
    {CClientConfigManager::DeviceTypes, "DeviceTypes"},
}};

// A file that is not there counts as one without settings; its missing version lets the next start complete it.
bool ReadDocument(const QString& path, QDomDocument& document)
{
    QFile file(path);
    if (!file.exists()) {
        // The new root gives SaveConfigXml an element to hang the setting on.
        document.appendChild(document.createElement("Setup"));
        return true;
    }
    return file.open(QIODevice::ReadOnly) && document.setContent(&file);
}

QDomElement FindOrAdd(QDomDocument& document, QDomElement parent, const QString& name)
{
    const QDomElement found = parent.firstChildElement(name);
    // QDomElement is a handle to a shared node, so a change to the returned copy changes the
    // document.
    return found.isNull() ? parent.appendChild(document.createElement(name)).toElement() : found;
}

void SetText(QDomDocument& document, QDomElement element, const QString& text)
{
    while (element.hasChildNodes())
        element.removeChild(element.firstChild());
    element.appendChild(document.createTextNode(text));
}

} // namespace

void CClientConfigManager::LoadConfigXml(const QString& path)
{
    sentrel::AssertGuiThread();
    m_path = path;
    m_configs.clear();
    CGenericDS root;
    if (!root.LoadXML(path))
        return;
    for (const auto& [key, name] : KeyNames) {
        QString value;
        // A setting without a value gets no entry, so GetClientConfig answers null for it and not
        // an empty text.
        if (root.GetChildByName(name).GetChildByName("Value").GetValue(value))
            m_configs[key] = CClientConfig(value);
    }
}

CClientConfig* CClientConfigManager::GetClientConfig(ConfigKey key)
{
    sentrel::AssertGuiThread();
    const auto found = m_configs.find(key);
    // The pointer stays good while other keys are saved, but LoadConfigXml clears the map and ends
    // it.
    return found == m_configs.end() ? nullptr : &found->second;
}

bool CClientConfigManager::SaveConfigXml(ConfigKey key, const QString& value)
{
    sentrel::AssertGuiThread();
    const QString name = GetKeyName(key);
    QDomDocument document;
    // The file is read anew, so elements that KeyNames does not know survive the save. One that
    // exists but cannot be parsed is refused and not overwritten.
    if (m_path.isEmpty() || name.isEmpty() || !ReadDocument(m_path, document))
        return sentrel::Refuse(sentrel::ErrorNo::FileNotRead);
    // For Skin, the inner call finds or adds the Skin element and the outer one its Value.
    SetText(document, FindOrAdd(document, FindOrAdd(document, document.documentElement(), name), "Value"), value);
    const QByteArray text = document.toByteArray(4);
    if (!Rivet::WriteWholeFile(m_path, [&](QIODevice& file) { return file.write(text) == text.size(); }))
        return false;
    m_configs[key] = CClientConfig(value);
    return true;
}

QString CClientConfigManager::GetKeyName(ConfigKey key) const
{
    for (const auto& [known, name] : KeyNames) {
        if (known == key)
            return name;
    }
    return {};
}

std::list<int> CClientConfigManager::GetClientLanguages() const
{
    std::list<int> languages;
    for (int i = 0; i < int(Sentrel::LanguageCodes.size()); ++i) {
        const QString translation = QString(":/i18n/sentrel_%1.qm").arg(Sentrel::LanguageCodes[std::size_t(i)]);
        // English is offered without a translation file, because the texts in the code are English
        // already.
        if (i == Sentrel::tagTranslationLanguage::English || QFile::exists(translation))
            languages.push_back(i);
    }
    return languages;
}

int CClientConfigManager::GetVersionType() const
{
    const auto found = m_configs.find(VersionType);
    // A missing setting and one that is no number both give 0.
    return found == m_configs.end() ? 0 : found->second.GetValue().toInt();
}

void CClientConfigManager::CopyValues(const CGenericDS& source, const CGenericDS& target, const QStringList& except)
{
    // The loop goes over the target, so a setting that only the source has is not added.
    for (int i = 0; i < target.GetChildrenCount(); ++i) {
        const CGenericDS setting = target.GetChild(i);
        QString value;
        if (!except.contains(setting.GetName())
            && source.GetChildByName(setting.GetName()).GetChildByName("Value").GetValue(value))
            setting.GetChildByName("Value").SetValue(value);
    }
}

} // namespace Modexa
