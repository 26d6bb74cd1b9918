#include "platform/toolkit/Icons.h"

#include "platform/toolkit/Singleton.h"

#include <map>

namespace SentrelGUIToolkit {

QIcon GetIcon(const QString& path)
{
    return CUiSingleton<std::map<QString, QIcon>>::Instance()->try_emplace(path, path).first->second;
}

} // namespace SentrelGUIToolkit
