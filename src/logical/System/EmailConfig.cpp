#include "logical/System/EmailConfig.h"

#include "api/GuiThread.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/Text.h"

namespace sentrel {

EmailParamStruct CEmailConfig::GetSettings() const
{
    const std::scoped_lock lock(m_mutex);
    return m_settings;
}

bool CEmailConfig::SetText(std::string EmailParamStruct::* setting, const std::string& text, int maxLength)
{
    return Rivet::StringUtil::Left(text, maxLength) == text ? Set(setting, text) : Refuse(ErrorNo::NotAllowed);
}

void CEmailConfig::Load()
{
    EmailParamStruct stored;
    EmailSession::Query(stored);
    const std::scoped_lock lock(m_mutex);
    m_settings = stored;
}

bool CEmailConfig::Save()
{
    AssertGuiThread();
    const EmailParamStruct settings = GetSettings();
    return settings == EmailParamStruct() ? EmailSession::Clear() : EmailSession::ClearAndInsert(settings);
}

bool CEmailConfig::RestoreDefault()
{
    AssertGuiThread();
    if (!EmailSession::Clear())
        return false;
    const std::scoped_lock lock(m_mutex);
    m_settings = {};
    return true;
}

} // namespace sentrel
