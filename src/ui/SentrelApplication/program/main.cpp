#include "platform/rivet/Heaps.h"
#include "ui/SentrelApplication/SentrelApplication.h"

int main(int argc, char** argv)
{
    Rivet::ShareHeaps();
    // On Wayland itself an alarm's picture would take the keyboard and cover dialogs.
    constexpr const char* Platform = "QT_QPA_PLATFORM";
    const bool isChosen = qEnvironmentVariableIsSet(Platform);
    if (!isChosen)
        qputenv(Platform, "xcb;wayland");
    Sentrel::CSentrelApplication application(argc, argv);
    if (!isChosen)
        qunsetenv(Platform); // the programs that the client opens choose for themselves
    const int result = application.Init() ? application.Run() : 1;
    application.UnInit();
    return result;
}
