/*
 * Brings the client's logic up in the constructor and takes it down in the destructor, so that a
 * test needs just one object on its stack. The order matters: message loops, databases, site and
 * logic come first, then the user, the device managers and last the controller, which is given
 * pointers to the others. The managers are static and shared by successive clients, which load and
 * unload them. A change made by a test reaches observers on the notify loop, so a test calls
 * Settle() before it looks at the models.
 */
#pragma once

#include "devices/DeviceManager.h"
#include "fixtures/Databases.h"
#include "fixtures/SimulatedSite.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/InitLogical/InitLogical.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/PublicClientController.h"

#include <QApplication>
#include <QLabel>
#include <QTest>

#include <semaphore>

// Dereferences the instance without a check, so the singleton must exist by then.
template <class T> T& The()
{
    return *Rivet::CSingleton<T>::Instance();
}

// The client without its pages: databases, a simulated site with the cameras "1" to "8" at 10.0.0.1, the three device
// managers, and the controller. Signed in is the super user "root".
class Client {
public:
    // The alarm centre may be null; the pointer is handed on as it is and must stay valid while
    // the controller uses it.
    explicit Client(sentrel::IAlarmCenter* alarmCenter = nullptr)
    {
        using namespace sentrel;
        The<Rivet::CMessageLoopForNotify>().Start();
        The<Rivet::CMessageLoopForNetSDK>().Start();
        // The three steps run from left to right and stop at the first failure, so InitLogical()
        // sees the copied databases and an open site. qFatal ends the process, as no test could go
        // on.
        if (!fixtures::CopyDatabases({"System", "Local", "Entity", "EncodeDevice", "DecodeDevice", "CascadingServer"})
            || !fixtures::OpenSite(Site()) || !InitLogical())
            qFatal("The client does not start.");
        The<CEntityDBConn>().Execute("PRAGMA synchronous = OFF"); // else the disk is what takes the time
        // The password has to be the one that SignIn() uses for each name.
        The<CSystemManager>().GetUserConfig()->AddUser("root", "secret", UserRole::SuperUser);
        SignIn("root");

        // A manager is loaded before it is registered, so whoever finds it in the registry finds
        // its devices too.
        for (CDeviceManager* manager : {&Encoders, &Decoders, &Cascades}) {
            manager->Load();
            The<CDeviceManagerRegistry>().Register(manager);
        }
        PluginServices services;
        services.GroupManager = &The<CGroupManager>();
        services.StorageServerManager = &The<CStorageServerManager>();
        services.SMSManager = &The<CSMSManager>();
        services.SystemManager = &The<CSystemManager>();
        services.LocalDataManager = &The<CLocalDataManager>();
        services.AlarmCenter = alarmCenter;
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Create(services);
        Controller().SetDeviceManagers(&Encoders, &Decoders, &Cascades);
    }

    // The controller goes first because it was given pointers to the managers. The loops stop
    // before UninitLogical(), so that their tasks do not run into logic that is already gone.
    ~Client()
    {
        using namespace sentrel;
        SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Destroy();
        for (CDeviceManager* manager : {&Encoders, &Decoders, &Cascades}) {
            The<CDeviceManagerRegistry>().Unregister(manager);
            manager->Unload();
        }
        The<Rivet::CMessageLoopForNetSDK>().Stop();
        The<Rivet::CMessageLoopForNotify>().Stop();
        UninitLogical();
    }

    // Valid only while a Client exists, since the constructor creates the controller and the
    // destructor destroys it.
    static CPublicClientController& Controller()
    {
        return *SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Instance();
    }

    // Works for users whose password is "secret"; a failed login ends the process instead of
    // letting the test run on without rights.
    static void SignIn(const std::string& name)
    {
        if (!The<sentrel::CSystemManager>().GetUserConfig()->Login(name, "secret"))
            qFatal("Nobody is signed in.");
    }

    // The notices of all changes so far have been told, and the models have followed.
    static void Settle()
    {
        // The task queues up behind the notices posted so far, so once it runs they have been
        // told. The wait has no time limit and needs the notify loop to be running; it also keeps
        // the semaphore alive for the task.
        std::binary_semaphore told(0);
        The<Rivet::CMessageLoopForNotify>().PostTask([&told] { told.release(); });
        told.acquire(); // no observer waits for this thread
        // Comes after the wait, because the observers' queued signals are in this thread's queue
        // only then.
        QCoreApplication::processEvents();
    }

    // What is shown at the screen's bottom right.
    static QStringList Notices()
    {
        QStringList texts;
        // Notices are recognised by object name alone, which therefore must belong to labels only:
        // the cast is not checked. Hidden widgets count too.
        for (const QWidget* widget : QApplication::allWidgets()) {
            if (widget->objectName() == "InformationNotice")
                texts.append(qobject_cast<const QLabel*>(widget)->text());
        }
        return texts;
    }

    // The defaults fit the device "Gate" in Site(); another address needs a device there to answer
    // it.
    sentrel::IAbstractDevice* AddEncoder(const std::string& name = "Gate", const std::string& address = "10.0.0.1")
    {
        return Encoders.AddDevice(name, At(address));
    }

    // User and password are those that Site() asks for, so a change has to be made in both places.
    static sentrel::LoginParamStruct At(const std::string& address)
    {
        return {0, address, 8000, "admin", "secret", ""};
    }

    // Devices live as long as the process: a thread may still be waiting for one.
    inline static sentrel::CDeviceManager Encoders{{"Fennick", sentrel::IAbstractDeviceManager::EncodingDevices,
        sentrel::Device::EncodingDevice, "EncodeDevice", sentrel::Permission::DeviceManagement, 0, 1, 2, 0, "", ""}};
    // "DecodeDevice" is also one of the databases copied by the constructor, and so are the
    // corresponding names of the other two managers.
    inline static sentrel::CDeviceManager Decoders{
        {"Gorsaw", sentrel::IAbstractDeviceManager::DecodingDevices, sentrel::Device::DecodingDevice, "DecodeDevice",
            sentrel::Permission::DecoderManagement, 11, 12, 13, 1, "", ""}};
    inline static sentrel::CDeviceManager Cascades{
        {"Hollin", sentrel::IAbstractDeviceManager::CascadingServers, sentrel::Device::CascadingServer,
            "CascadingServer", sentrel::Permission::CascadingServerManagement, 0, 1, 2, 2, "", ""}};

private:
    static QByteArray Site()
    {
        QByteArray cameras;
        // Adds <camera name="1"/> up to <camera name="8"/>, which go into the device "Gate" only.
        for (int number = 1; number <= 8; ++number)
            cameras += "<camera name=\"" + QByteArray::number(number) + "\"/>";
        // One device for each manager: an encoder, a decoder and a cascade, whose cameras and
        // screens sit on boards.
        return R"(<site user="admin" password="secret">
            <device name="Gate" address="10.0.0.1" serial="G1">)"
            + cameras + R"(<input name="Bell"/></device>
            <device name="Wall" kind="decoder" address="10.0.0.2"><screen name="Left"/><input name="Panic"/></device>
            <device name="Centre" kind="cascade" address="10.0.0.3">
                <board name="Encoder Board"><camera name="North"/></board>
                <board name="Decoder Board" kind="decoder"><screen name="Overview"/></board>
            </device>
        </site>)";
    }
};
