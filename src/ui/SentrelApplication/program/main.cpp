#include "platform/modexa/Client.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/SentrelApplication/SentrelApplication.h"

int main(int argc, char** argv)
{
    Sentrel::CSentrelApplication application(argc, argv);
    int result = 1;
    if (application.Init()) {
        Sentrel::CMainWindow window;
        window.show();
        Modexa::Controller().StartAlarmListening();
        result = application.exec();
    } // the windows are gone before anything else is undone
    application.UnInit();
    return result;
}
