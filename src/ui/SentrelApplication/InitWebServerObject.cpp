#include "ui/SentrelApplication/InitWebServerObject.h"

#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/ServerSync/NetworkDataHub.h"
#include "platform/linvara/LinvaraSvr.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/Singleton.h"

#include <QCoreApplication>
#include <QProcess>

using Modexa::CClientConfigManager;

namespace Sentrel {

namespace {

constexpr const char* LogName = "[WebServer]";

QString GetSetting(CClientConfigManager::ConfigKey key)
{
    const auto* setting = SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(key);
    return setting ? setting->GetValue() : QString();
}

// Events go on meanwhile: the web server may wait for a change that this thread carries out.
bool RunWebnook(const QStringList& arguments)
{
    QProcess webnook;
    webnook.start(QCoreApplication::applicationDirPath() + "/webnook", arguments);
    while (webnook.state() != QProcess::NotRunning && !webnook.waitForFinished(10))
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    const bool hasRun = webnook.error() != QProcess::FailedToStart && webnook.exitStatus() == QProcess::NormalExit;
    if (hasRun && webnook.exitCode() == 0)
        return true;
    RIVET_LOG(Error, LogName, "webnook %s failed. %s", qPrintable(arguments.mid(0, 2).join(' ')),
        hasRun ? webnook.readAllStandardError().trimmed().constData() : qPrintable(webnook.errorString()));
    return false;
}

} // namespace

bool CInitWebServerObject::Init(int streamServerPort)
{
    if (m_isStarted || GetSetting(CClientConfigManager::WebServer) != "true")
        return true;
    const int syncPort = linvara::LinvaraSvr::Start();
    if (syncPort == 0) {
        RIVET_LOG(Error, LogName, "The synchronisation server does not start.");
        return false;
    }
    m_isStarted = true;
    RunWebnook({"-s", "stop"}); // one whose client has crashed
    QStringList arguments{"-s", "start", "-cmsp", QString::number(syncPort), "-clientpath",
        SentrelGUIToolkit::GetTargetPath(), "-webp", GetPort(), "-pid",
        QString::number(QCoreApplication::applicationPid())};
    if (streamServerPort != 0)
        arguments += {"-smsp", QString::number(streamServerPort)};
    return RunWebnook(arguments);
}

QString CInitWebServerObject::GetPort()
{
    return GetSetting(CClientConfigManager::WebPort);
}

void CInitWebServerObject::Uninit()
{
    if (!std::exchange(m_isStarted, false))
        return;
    RunWebnook({"-s", "stop"});
    // Before the server stops: its threads would wait for this one, which waits for them.
    if (auto* hub = Rivet::The<sentrel::CDeviceManagerRegistry>().GetNetworkDataHub())
        hub->Close();
    linvara::LinvaraSvr::Stop();
}

} // namespace Sentrel
