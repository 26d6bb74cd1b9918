#include "api/GuiThread.h"
#include "api/Plugins.h"
#include "platform/modexa/DBOperation.h"

class CDatabasePlugin : public QObject,
                        public sentrel::IClientManagerPluginAPI,
                        public sentrel::IPluginDatabase,
                        public Modexa::CDBCheckImplHelper,
                        public Modexa::CDBImportImplHelper {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.sentrel.IClientManagerPluginAPI/1.1.2")
    Q_INTERFACES(sentrel::IClientManagerPluginAPI)

public:
    bool Init(const sentrel::PluginServices&) override
    {
        m_isMade = true;
        QString error;
        return CheckSingleDBExisted(error, "EncodeDevice") && CheckSingleDBExisted(error, "DecodeDevice");
    }
    void Uninit() override { m_isMade = false; }
    std::string GetPluginID() const override { return "Databases"; }
    sentrel::IDeviceFrame* GetDeviceFrame() override { return nullptr; }
    sentrel::IPluginDatabase* GetDatabase() override { return m_isMade ? this : nullptr; }
    sentrel::IAbstractDeviceManager* GetDeviceManager() override { return nullptr; }

    bool ImportDatabase(const QString& path) override
    {
        if (path.endsWith("Atlas"))
            return sentrel::IsGuiThread();
        QString error;
        return ImportSingleDB2x(error, path, path.endsWith("EncodeDevice") ? "EncodeDevice" : "DecodeDevice");
    }
    void GetDatabaseNames(std::vector<std::string>& names) override
    {
        names.insert(names.end(), {"EncodeDevice", "DecodeDevice", "Atlas"});
    }

private:
    bool m_isMade = false;
};

#include "DatabasePlugin.moc"
