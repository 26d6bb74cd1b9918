#pragma once

#include <cstdint>
#include <string>

namespace sentrel {

// How the client sends e-mail, in the order of the columns.
struct EmailParamStruct {
    std::string SMTPAddr;
    std::uint16_t SMTPPort = 25;
    std::string SMTPUserName;
    std::string SMTPPwd;
    std::string EmailFrom;
    std::string EmailTo; // receivers joined by ";"
    bool EnableSSL = false;
    bool EnableSmtpServerVerify = false;

    bool operator==(const EmailParamStruct&) const = default;
};

// The table Email holds at most one row; without one the defaults hold.
namespace EmailSession {

bool Query(EmailParamStruct& settings); // false without a row, or when its user name or password is unreadable
bool ClearAndInsert(const EmailParamStruct& settings);
bool Clear();

} // namespace EmailSession

} // namespace sentrel
