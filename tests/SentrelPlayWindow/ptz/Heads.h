#pragma once

#include "fixtures/client/Client.h"
#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"
#include "SentrelPlayWindow/ptz/PTZControlWnd.h"

#include <QRegularExpression>

// Cameras that turn, and what they were told.
namespace fixtures {

// "Dome" can do everything; "Head" keeps no preset names and numbers no patterns; "Fixed" doesn't turn.
inline void StartWithHeads()
{
    StartClient({.Site = R"(<site user="admin" password="secret"><device name="Yard" address="10.0.0.1">
        <camera name="Dome" ptz="1"/><camera name="Fixed"/>
        <camera name="Head" ip="1" ptz="1" abilities="head full"/><camera name="All" zero="1"/>
    </device></site>)",
        .Pages = false});
    ImportDevice("Yard");
}

inline sentrel::ICamera* Camera(const char* name)
{
    for (const sentrel::ID id : CameraIDs()) {
        if (Groups().GetICamera(id)->GetName().find(name) != std::string::npos)
            return Groups().GetICamera(id);
    }
    FailAtOnce("There is no such camera.");
}

// The cameras have answered all commands and questions, and the panels have followed.
inline void AwaitAnswers()
{
    if (!CPTZCommandQueue::WaitUntilDone(std::chrono::seconds(30)))
        FailAtOnce("A camera has not answered.");
    QCoreApplication::processEvents();
}

inline void ClickAndWait(QWidget& window, const char* button)
{
    Click(window, button);
    AwaitAnswers();
}

// The commands since the last call, each with its three values: "21:0,4,0 21:1,4,0".
inline QString TakeCommands()
{
    static const QRegularExpression call(R"( Ptz \D*(\d+) .*with (\S+) (\S+) (\S+))");
    AwaitAnswers();
    QStringList commands;
    for (const QString& line : SiteCalls("Ptz")) {
        if (const QRegularExpressionMatch match = call.match(line); match.hasMatch())
            commands << match.captured(1) + ':' + match.capturedTexts().mid(2).join(',');
    }
    Site("calls clear");
    return commands.join(' ');
}

inline bool IsAnyMoving()
{
    AwaitAnswers();
    return Site("state Yard").contains("moving");
}

} // namespace fixtures
