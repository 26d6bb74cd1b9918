/*
 * Init leaves by an exception instead of returning false, so a start of the client can be tested
 * against it; GetPluginName still answers and gives the log a name.
 */
#include "api/Plugins.h"

#include <stdexcept>

class CThrowingPlugin : public QObject, public sentrel::IClientAppPluginAPI {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.sentrel.IClientAppPluginAPI/1.1.2")
    Q_INTERFACES(sentrel::IClientAppPluginAPI)

public:
    bool Init(const sentrel::PluginServices&) override { throw std::runtime_error("The licence has expired."); }
    void Uninit() override { }
    std::string GetPluginName() const override { return "Throwing Plug-in"; }
    sentrel::IClientAppWidgetAPI* GetWidgetProvider() override { return nullptr; }
};

#include "ThrowingPlugin.moc"
