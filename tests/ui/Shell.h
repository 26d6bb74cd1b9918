/*
 * Puts a client into the state a window needs, with copied databases, a skin, loaded managers, a
 * signed-in user and initialised GUI objects. The Shell constructor does this in one fixed order,
 * and its destructor takes the GUI, the controller and the local data down again. The managers are
 * process-wide singletons, so accounts changed through them are seen by the whole test program.
 * Test pages are handed to the view registry, and a page's owner depends on whether it carries a
 * plug-in id.
 */
#pragma once

#include "fixtures/Databases.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/PublicClientController.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Skin.h"
#include "ui/MainWindow/ViewElementManager.h"
#include "ui/MainWindow/ViewStoregeManager.h"
#include "ui/SentrelApplication/InitGuiObject.h"

#include <QLabel>

// A page with nothing but its name.
class TestPage : public QLabel, public sentrel::IAbstractWidget {
public:
    TestPage(const QString& frameId, const QString& title)
        : QLabel(title)
        , m_frameId(frameId)
    {
    }

    QString GetFrameID() override { return m_frameId; }
    QString GetTitle() override { return text(); }
    QString GetDescription() override { return {}; }
    QPixmap GetControlPanelPixmap() override { return {}; }
    QString GetNavigationTitle() override { return text(); }
    QPixmap GetNavigationPixmap() override { return {}; }
    QString GetMenuTitle() override { return text(); }
    QPixmap GetMenuPixmap() override { return QPixmap(":/Sentrel/Menu/Images/System/Menu/Log.png"); }
    QWidget* GetWidget() override { return this; }
    void Init() override { }
    void OnOpen() override { }
    void OnClose() override { }
    void OnUserLogin() override { }
    // Counts the question before answering no, so a test can tell that an idle page was asked at
    // all.
    bool IsBusy() override { return ++TimesAsked, false; }
    void StopBusyWork() override { }
    QString GetBusyDescription() override { return {}; }
    void Uninit() override { }

    int TimesAsked = 0;

private:
    QString m_frameId;
};

// The client's start-up as far as a window needs it. Signed in is the super user "root"; "Otto" has no rights.
class Shell {
public:
    Shell()
    {
        // The files have to be in place before the managers below load; qFatal ends the program
        // rather than let tests run without them.
        if (!fixtures::CopyDatabases({"System", "Local", "Entity"}))
            qFatal("The databases are missing.");
        SentrelGUIToolkit::LoadSkin("Kelvane");
        SentrelGUIToolkit::CUiSingleton<Modexa::CClientConfigManager>::Instance()->LoadConfigXml(
            SentrelGUIToolkit::GetTargetPathFile("Setup.xml"));

        auto* system = Rivet::CSingleton<sentrel::CSystemManager>::Instance();
        system->LoadAll();
        system->GetUserConfig()->AddUser("root", "secret", sentrel::UserRole::SuperUser);
        system->GetUserConfig()->AddUser("Otto", "secret", sentrel::UserRole::Operator);
        auto* records = Rivet::CSingleton<sentrel::CLocalDataManager>::Instance();
        records->Init();

        sentrel::PluginServices services;
        services.SystemManager = system;
        services.LocalDataManager = records;
        services.GroupManager = Rivet::CSingleton<sentrel::CGroupManager>::Instance();
        services.StorageServerManager = Rivet::CSingleton<sentrel::CStorageServerManager>::Instance();
        services.SMSManager = Rivet::CSingleton<sentrel::CSMSManager>::Instance();
        // The controller gets three null device managers, so a window runs here without devices.
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Create(services)->SetDeviceManagers(
            nullptr, nullptr, nullptr);
        // The user is signed in before the GUI objects are initialised, and the account must have
        // been added above.
        SignIn("root");
        m_gui.Init();
    }

    // The controller was given the local data manager, so it is destroyed before that manager is
    // shut down.
    ~Shell()
    {
        m_gui.Uninit();
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Destroy();
        Rivet::CSingleton<sentrel::CLocalDataManager>::Instance()->Uninit();
    }

    // Built in, or of a plug-in.
    TestPage& AddPage(const QString& frameId, const QString& pluginId, const QString& title)
    {
        auto* page = new TestPage(frameId, title);
        if (!pluginId.isEmpty())
            m_pluginPages.emplace_back(page); // the registry deletes only the others
        SentrelGUIToolkit::CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->AddView(page, pluginId);
        SentrelGUIToolkit::CUiSingleton<Sentrel::CViewElementManager>::Instance()->Init();
        // The reference outlives later calls: a growing vector moves the pointers, not the pages.
        return *page;
    }

    // Works for accounts whose password is "secret"; a refused login ends the program.
    void SignIn(const std::string& name)
    {
        if (!Rivet::CSingleton<sentrel::CSystemManager>::Instance()->GetUserConfig()->Login(name, "secret"))
            qFatal("Nobody has signed in.");
    }

private:
    Sentrel::CInitGuiObject m_gui;
    // Destroyed after the destructor's body has run, so these pages still exist during
    // m_gui.Uninit().
    std::vector<std::unique_ptr<TestPage>> m_pluginPages;
};
