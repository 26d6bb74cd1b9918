#pragma once

#include "api/GuiThread.h"
#include "api/SystemConfig.h"
#include "logical/System/DatabaseSession/EmailSession.h"

#include <mutex>

namespace sentrel {

// Setters change the memory only, on the GUI thread; getters answer on any thread.
class CEmailConfig : public IEmailConfig {
public:
    std::string GetSMTPAddr() const override { return GetSettings().SMTPAddr; }
    std::uint16_t GetSMTPPort() const override { return GetSettings().SMTPPort; }
    std::string GetSMTPUserName() const override { return GetSettings().SMTPUserName; }
    std::string GetSMTPPwd() const override { return GetSettings().SMTPPwd; }
    std::string GetEmailFrom() const override { return GetSettings().EmailFrom; }
    std::string GetEmailTo() const override { return GetSettings().EmailTo; }
    bool GetEnableSSL() const override { return GetSettings().EnableSSL; }
    bool GetEnableSmtpServerVerify() const override { return GetSettings().EnableSmtpServerVerify; }

    // A text that is too long is refused: 64 characters for user name and password, 512 for the receivers, else 256.
    bool SetSMTPAddr(const std::string& address) { return SetText(&EmailParamStruct::SMTPAddr, address, 256); }
    bool SetSMTPPort(std::uint16_t port) { return Set(&EmailParamStruct::SMTPPort, port); }
    bool SetSMTPUserName(const std::string& name) { return SetText(&EmailParamStruct::SMTPUserName, name, 64); }
    bool SetSMTPPwd(const std::string& password) { return SetText(&EmailParamStruct::SMTPPwd, password, 64); }
    bool SetEmailFrom(const std::string& sender) { return SetText(&EmailParamStruct::EmailFrom, sender, 256); }
    bool SetEmailTo(const std::string& receivers) { return SetText(&EmailParamStruct::EmailTo, receivers, 512); }
    bool SetEnableSSL(bool on) { return Set(&EmailParamStruct::EnableSSL, on); }
    bool SetEnableSmtpServerVerify(bool on) { return Set(&EmailParamStruct::EnableSmtpServerVerify, on); }

    void Load();
    bool Save(); // false when the database refused it
    bool RestoreDefault(); // when the database refuses it, nothing has changed

private:
    EmailParamStruct GetSettings() const;
    bool SetText(std::string EmailParamStruct::* setting, const std::string& text, int maxLength);

    template <class T> bool Set(T EmailParamStruct::* setting, const T& value)
    {
        AssertGuiThread();
        const std::scoped_lock lock(m_mutex);
        m_settings.*setting = value;
        return true;
    }

    mutable std::mutex m_mutex;
    EmailParamStruct m_settings;
};

} // namespace sentrel
