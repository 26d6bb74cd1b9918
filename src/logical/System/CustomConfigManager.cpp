#include "logical/System/CustomConfigManager.h"

#include <QFile>
#include <QXmlStreamReader>

#include <array>
#include <iterator>

namespace sentrel {

static constexpr std::array ItemNames{"logochnetu", "logochstd", "logoennetu", "logoenstd", "eye", "deskico", "appname",
    "version", "helpdoc", "maxusers", "maxgroups", "maxgroupstreams", "maxstreams", "maxmedias", "maxtavexs",
    "maxdecodes", "maxencodes", "maxmemry", "maxliveview"};

bool CCustomConfigManager::LoadConfigFile(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return false;

    std::vector<std::unique_ptr<CustomConfig>> items;
    QXmlStreamReader xml(&file);
    xml.readNextStartElement();
    while (xml.readNextStartElement()) {
        const QString name = xml.name().toString();
        const QString text = xml.readElementText(QXmlStreamReader::SkipChildElements);
        items.push_back(std::make_unique<CustomConfig>(name, QByteArray::fromBase64(text.toLatin1())));
    }
    while (!xml.atEnd())
        xml.readNext();
    if (xml.hasError())
        return false;
    std::move(items.begin(), items.end(), std::back_inserter(m_items));
    return true;
}

QString CCustomConfigManager::GetItemName(unsigned number) const
{
    return number < ItemNames.size() ? QString(ItemNames[number]) : QString();
}

CustomConfig* CCustomConfigManager::GetCustomConfig(unsigned number) const
{
    const QString name = GetItemName(number);
    for (const auto& item : m_items) {
        if (!name.isEmpty() && item->GetName() == name)
            return item.get();
    }
    return nullptr;
}

} // namespace sentrel
