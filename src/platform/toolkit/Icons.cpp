/*
 * Looks the path up in one shared map and builds an icon only where the path is new.
 */
#include "platform/toolkit/Icons.h"

#include "api/GuiThread.h"
#include "platform/toolkit/Singleton.h"

#include <map>

namespace SentrelGUIToolkit {

QIcon GetIcon(const QString& path)
{
    sentrel::AssertGuiThread();
    return CUiSingleton<std::map<QString, QIcon>>::Instance()->try_emplace(path, path).first->second;
}

} // namespace SentrelGUIToolkit
