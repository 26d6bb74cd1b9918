#include "ui/Base/ClientPropertyMgr.h"

#include "platform/modexa/ClientConfigManager.h"

using Modexa::CClientConfigManager;

namespace Sentrel {

CClientPropertyMgr::CClientPropertyMgr()
{
    const auto* setting = SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(
        CClientConfigManager::Language);
    m_language = setting ? setting->GetValue().toInt() : int(tagTranslationLanguage::English);
}

} // namespace Sentrel
