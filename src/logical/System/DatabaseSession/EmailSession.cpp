#include "logical/System/DatabaseSession/EmailSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "platform/common/EncodedText.h"

namespace sentrel::EmailSession {

bool Query(EmailParamStruct& settings)
{
    settings = {};
    Sqlite3DO::CSQLite3Recordset row;
    SystemDatabase().Execute("SELECT * FROM Email", row);
    if (row.IsEOF())
        return false;
    settings.SMTPAddr = row.GetString(0);
    settings.SMTPPort = static_cast<std::uint16_t>(row.GetInt(1));
    if (!DecodeText(settings.SMTPUserName, row.GetString(2), "Email.SMTPUserName")
        || !DecodeText(settings.SMTPPwd, row.GetString(3), "Email.SMTPPwd"))
        return false;
    settings.EmailFrom = row.GetString(4);
    settings.EmailTo = row.GetString(5);
    settings.EnableSSL = row.GetInt(6) != 0;
    settings.EnableSmtpServerVerify = row.GetInt(7) != 0;
    return true;
}

bool ClearAndInsert(const EmailParamStruct& settings)
{
    SystemDatabase().BeginTransaction();
    Clear();
    SystemDatabase().Execute(
        "INSERT INTO Email (SMTPAddr, SMTPPort, SMTPUserName, SMTPPwd, EmailFrom, EmailTo, EnableSSL,"
        " EnableSmtpServerVerify) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        {settings.SMTPAddr, settings.SMTPPort, EncodeText(settings.SMTPUserName), EncodeText(settings.SMTPPwd),
            settings.EmailFrom, settings.EmailTo, settings.EnableSSL, settings.EnableSmtpServerVerify});
    return SystemDatabase().Commit();
}

bool Clear()
{
    return SystemDatabase().Execute("DELETE FROM Email");
}

} // namespace sentrel::EmailSession
