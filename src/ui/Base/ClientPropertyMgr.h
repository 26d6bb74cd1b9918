#pragma once

#include "api/LanguageType.h"
#include "platform/toolkit/Singleton.h"

namespace Sentrel {

// What holds for the whole run, whatever the settings say meanwhile. First asked when the settings are loaded.
class CClientPropertyMgr : public SentrelGUIToolkit::CUiSingleton<CClientPropertyMgr> {
public:
    CClientPropertyMgr();

    int GetLanguage() const { return m_language; }

private:
    int m_language;
};

} // namespace Sentrel
