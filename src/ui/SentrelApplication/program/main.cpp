#include "ui/SentrelApplication/SentrelApplication.h"

int main(int argc, char** argv)
{
    Sentrel::CSentrelApplication application(argc, argv);
    const int result = application.Init() ? application.Run() : 1;
    application.UnInit();
    return result;
}
