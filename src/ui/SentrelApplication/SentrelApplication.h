#pragma once

#include "api/Plugins.h"
#include "platform/toolkit/SecondClick.h"
#include "ui/SentrelApplication/InitGuiObject.h"
#include "ui/SentrelApplication/InitLogicalObject.h"
#include "ui/SentrelApplication/InitStreamServerObject.h"
#include "ui/SentrelApplication/InitWebServerObject.h"
#include "ui/SentrelApplication/SingleInstance.h"
#include "ui/SentrelApplication/TerminationSignal.h"

#include <QApplication>
#include <QTranslator>

namespace sentrel {
class CNetworkDataHub;
}

namespace Sentrel {

class CSplashScreen;

// Starts the client step by step, and undoes what was done.
class CSentrelApplication : public QApplication {
    Q_OBJECT

public:
    CSentrelApplication(int& argc, char** argv);
    ~CSentrelApplication() override;

    // False: the client cannot run, and the user knows why. Then UnInit too.
    bool Init();
    // Shows the main window until the user closes it or the system asks the client to end. Gives the exit code.
    int Run();
    void UnInit();

protected:
    bool event(QEvent* event) override;
    // A test starts the client without splash screen or login.
    virtual bool IsStepWanted(const char* /*name*/) const { return true; }

private:
    struct Step;
    static const std::vector<Step>& GetSteps();

    bool RunStep(const Step& step);
    void ShowFailure(const Step& step);

    bool LoadConfigFile();
    bool InitLanguage();
    bool InitSkin();
    bool CheckInstance();
    bool CheckScreen();
    bool ShowSplash();
    bool InitStreamServer();
    bool InitRivet();
    bool InitDatabase();
    bool InitLogical();
    bool InitPlugin();
    bool InitWebServer();
    bool InitGui();
    bool ShowLogin();

    void ShowWarnings();
    void InstallTranslation(const QString& path);
    bool LoginLastUser();
    void BringToFront();

    const SentrelGUIToolkit::CSecondClick m_secondClick;
    CTerminationSignal m_termination;
    CSingleInstance m_instance;
    std::vector<std::unique_ptr<QTranslator>> m_translators;
    std::unique_ptr<CSplashScreen> m_splash;
    std::unique_ptr<sentrel::CNetworkDataHub> m_networkDataHub; // while the logical layer stands
    CInitStreamServerObject m_streamServer;
    CInitLogicalObject m_logical;
    CInitWebServerObject m_webServer;
    CInitGuiObject m_gui;
    QString m_reason; // what the failed step can tell the user
    QStringList m_warnings; // what has gone wrong without keeping the client from starting
};

} // namespace Sentrel
