/*
 * Sends mails with attachments over SMTP through libcurl, behind a few C functions. construct_mail
 * checks its input and hangs a Content on the caller's MailStruct; add_local_file adds paths to
 * it, and release_attachment frees it. Send builds headers and MIME parts from both, runs the
 * transfer while FollowTalk listens to the server's answers, and leaves complaints and deferred
 * receivers in the Content for the two getters. One flag, shared by all transfers, stops them.
 */
#include "platform/postiva/Postiva.h"

#include <curl/curl.h>

#include <QByteArray>
#include <QDateTime>
#include <QFileInfo>
#include <QMimeDatabase>
#include <QString>
#include <QUuid>

#include <algorithm>
#include <atomic>
#include <cstring>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace {

constexpr int MaxReceivers = 3;
constexpr std::size_t MaxFiles = 97;
constexpr long ConnectSeconds = 10;
constexpr long StallSeconds = 15;
constexpr long ScanSeconds = 60; // servers look for viruses before they take a mail
constexpr int ImplicitTlsPort = 465;

struct Content {
    std::string Subject;
    std::string Priority;
    std::string Body;
    std::vector<std::string> Files;
    std::map<std::string, std::string> Complaints; // by receiver; "": about the mail itself
    std::string Deferred; // receivers
};

// The pointer is kept as bare bytes in a field of the caller's struct, and is therefore copied
// rather than cast. The bytes must be zero or come from SetContent, so a new MailStruct has to be
// zeroed before its first construct_mail. A copy of the struct shares the same Content, and only
// one of the two may release it.
Content* ContentOf(const MailStruct* mail)
{
    static_assert(sizeof(Content*) <= sizeof mail->Content);
    Content* content = nullptr;
    std::memcpy(&content, mail->Content, sizeof content);
    return content;
}

void SetContent(MailStruct* mail, Content* content)
{
    std::memset(mail->Content, 0, sizeof mail->Content);
    std::memcpy(mail->Content, &content, sizeof content);
}

template <std::size_t Size> std::string Text(const char (&field)[Size])
{
    return std::string(field, strnlen(field, Size));
}

// Null counts as empty, so callers may leave out the subject, the priority, the body or the
// account.
std::string Text(const char* text)
{
    return text ? text : "";
}

// Line breaks are among these: in a header or an SMTP command they would end the line and begin
// another. Bytes from 0x80 on pass, as UTF-8 consists of them.
bool HasControlCharacter(const std::string& text)
{
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return c < 0x20 || c == 0x7f; });
}

// The address is later put between angle brackets and into a list with commas, so it may hold
// neither, nor a space. The name is freer, since HeaderAddress quotes or encodes it.
bool IsGoodAddress(const MailAddressStruct& address)
{
    const std::string text = Text(address.Address);
    return !text.empty() && !HasControlCharacter(text) && text.find_first_of("<>, ") == std::string::npos
        && !HasControlCharacter(Text(address.Name));
}

// A header may hold ASCII alone; other text goes into encoded words of at most 75 characters, one a line.
std::string HeaderText(const std::string& text)
{
    constexpr std::size_t BytesInWord = 42;
    // Quotes, backslashes and '=' are not plain. A plain name can thus be quoted without escapes,
    // and no text can pass for an encoded word that it is not.
    const auto isPlain = [](unsigned char c) { return std::isalnum(c) || std::strchr(" .,:;-_+/()", c); };
    if (std::all_of(text.begin(), text.end(), isPlain))
        return text;
    std::string words;
    for (std::size_t begin = 0; begin < text.size();) {
        // 42 bytes make 56 characters of base64, and the 12 around them give 68, below the limit
        // of 75.
        std::size_t end = std::min(begin + BytesInWord, text.size());
        // If a character of two bytes begins at 41, the byte at 42 is a continuation, and the word
        // ends at 41 instead. At least one byte is always taken, so that the loop goes on even
        // with text that is no UTF-8.
        while (end < text.size() && end > begin + 1 && (text[end] & 0xc0) == 0x80)
            --end; // no character is cut in two
        const QByteArray part(text.data() + begin, qsizetype(end - begin));
        words += (words.empty() ? "" : "\r\n ") + ("=?UTF-8?B?" + part.toBase64().toStdString() + "?=");
        begin = end;
    }
    return words;
}

std::string HeaderAddress(const MailAddressStruct& address)
{
    const std::string name = Text(address.Name);
    std::string mailbox = '<' + Text(address.Address) + '>';
    if (name.empty())
        return mailbox;
    const std::string text = HeaderText(name);
    // A plain name needs the quotes for its commas, dots or parentheses. An encoded word must
    // stand without them, as mail programs do not decode it inside quotes.
    return (text == name ? '"' + text + '"' : text) + ' ' + mailbox;
}

// Owns a list of curl's. It cannot be copied, since both copies would free the same list. Add may
// be given a temporary, because curl copies the text.
class CList {
public:
    ~CList() { curl_slist_free_all(m_list); }
    CList() = default;
    CList(const CList&) = delete;
    CList& operator=(const CList&) = delete;

    void Add(const std::string& line) { m_list = curl_slist_append(m_list, line.c_str()); }
    curl_slist* Get() const { return m_list; }
    // For calls that take the list over: the destructor then finds null and frees nothing.
    curl_slist* Release() { return std::exchange(m_list, nullptr); }

private:
    curl_slist* m_list = nullptr;
};

void AddHeaders(CList& headers, const MailStruct& mail, const Content& content)
{
    const std::string sender = Text(mail.Sender.Address);
    // Without an '@', find gives npos, and adding 1 wraps it to 0: the whole address then serves
    // as the domain.
    const std::string domain = sender.substr(sender.find('@') + 1);
    std::string receivers;
    // Each receiver after the first goes on a line of its own; the space at its start marks it as
    // a continuation of the header.
    for (int i = 0; i < mail.ReceiverCount; ++i)
        receivers += (i ? ",\r\n " : "") + HeaderAddress(mail.Receivers[i]);
    headers.Add("Date: " + QDateTime::currentDateTime().toString(Qt::RFC2822Date).toStdString());
    headers.Add("From: " + HeaderAddress(mail.Sender));
    headers.Add("To: " + receivers);
    headers.Add("Subject: " + HeaderText(content.Subject));
    headers.Add(
        "Message-ID: <" + QUuid::createUuid().toString(QUuid::WithoutBraces).toStdString() + '@' + domain + '>');
    headers.Add("X-Priority: " + content.Priority);
}

std::string WithMailLineEnds(const std::string& text)
{
    // Line ends are first made single, or an existing "\r\n" would become "\r\r\n". So "a\r\nb\nc"
    // turns into "a\nb\nc" and then into "a\r\nb\r\nc".
    return QByteArray::fromStdString(text).replace("\r\n", "\n").replace('\n', "\r\n").toStdString();
}

bool AddFile(curl_mime* mime, const std::string& path)
{
    curl_mimepart* part = curl_mime_addpart(mime);
    CList headers;
    const QString fileName = QFileInfo(QString::fromStdString(path)).fileName();
    const QByteArray name = fileName.toUtf8().toPercentEncoding();
    headers.Add("Content-Disposition: attachment; filename*=UTF-8''" + name.toStdString());
    // The type follows from the extension alone; the file is not opened for it.
    const QMimeType type = QMimeDatabase().mimeTypeForFile(fileName, QMimeDatabase::MatchExtension);
    // curl_mime_filedata also sets a file name, which the next call removes again: the name is
    // given in our own header, where it may hold any character. The headers are released last, so
    // that they are still freed here when an earlier step fails.
    return curl_mime_filedata(part, path.c_str()) == CURLE_OK && curl_mime_filename(part, nullptr) == CURLE_OK
        && curl_mime_type(part, qUtf8Printable(type.name())) == CURLE_OK
        && curl_mime_encoder(part, "base64") == CURLE_OK && curl_mime_headers(part, headers.Release(), 1) == CURLE_OK;
}

// The text is the first part, and the files follow in the order in which they were added. One that
// cannot be attached fails the whole mail.
bool AddContent(curl_mime* mime, const Content& content)
{
    curl_mimepart* body = curl_mime_addpart(mime);
    return curl_mime_data(body, WithMailLineEnds(content.Body).c_str(), CURL_ZERO_TERMINATED) == CURLE_OK
        && curl_mime_type(body, "text/plain; charset=UTF-8") == CURLE_OK
        && curl_mime_encoder(body, "quoted-printable") == CURLE_OK
        && std::all_of(content.Files.begin(), content.Files.end(),
            [mime](const std::string& file) { return AddFile(mime, file); });
}

// Empty when the server's name is none, so that nothing else of the URL can be written in it. The path is the name by
// which the server is greeted: strict ones refuse that of a host without its domain.
std::string ServerUrl(const char* scheme, const std::string& server, int port)
{
    const std::unique_ptr<CURLU, void (*)(CURLU*)> url(curl_url(), curl_url_cleanup);
    // A colon can only mean an IPv6 address here, as the port comes separately: "::1" becomes
    // "[::1]".
    const std::string host = server.find(':') == std::string::npos ? server : '[' + server + ']';
    char* text = nullptr;
    if (curl_url_set(url.get(), CURLUPART_SCHEME, scheme, 0) != CURLUE_OK
        || curl_url_set(url.get(), CURLUPART_HOST, host.c_str(), 0) != CURLUE_OK
        || curl_url_set(url.get(), CURLUPART_PORT, std::to_string(port).c_str(), 0) != CURLUE_OK
        || curl_url_set(url.get(), CURLUPART_PATH, "/[127.0.0.1]", 0) != CURLUE_OK
        || curl_url_get(url.get(), CURLUPART_URL, &text, 0) != CURLUE_OK)
        return {};
    std::string result = text;
    curl_free(text);
    return result;
}

void SetSecurity(CURL* curl, bool demandTls)
{
    // This governs the change to TLS on a connection that begins in plain text. ALL fails when the
    // server does not offer it, while TRY goes on without. With the scheme smtps, TLS comes first
    // in either case.
    curl_easy_setopt(curl, CURLOPT_USE_SSL, long(demandTls ? CURLUSESSL_ALL : CURLUSESSL_TRY));
    if (!demandTls) {
        // Nothing but plain text was asked for: a certificate of the server's own making is still the better choice.
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 0L);
        curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 0L);
    }
    const QByteArray authorities = qgetenv("SSL_CERT_FILE");
    if (!authorities.isEmpty())
        curl_easy_setopt(curl, CURLOPT_CAINFO, authorities.constData());
}

// Of the ways to log in that a server offers, curl would try the strongest alone, which may be Kerberos.
void SetLogin(CURL* curl, const char* account, const char* password, bool isSecure)
{
    // CRAM-MD5 answers a challenge instead of sending the password, and is allowed only where the
    // connection may be in plain text.
    curl_easy_setopt(
        curl, CURLOPT_LOGIN_OPTIONS, isSecure ? "AUTH=PLAIN;AUTH=LOGIN" : "AUTH=PLAIN;AUTH=LOGIN;AUTH=CRAM-MD5");
    curl_easy_setopt(curl, CURLOPT_USERNAME, account);
    curl_easy_setopt(curl, CURLOPT_PASSWORD, Text(password).c_str());
}

// The first option limits the wait for an answer, the second the time in which next to nothing
// moves. They change together, or the shorter one would cut off a wait that the other allows.
void SetPatience(CURL* curl, long seconds)
{
    curl_easy_setopt(curl, CURLOPT_SERVER_RESPONSE_TIMEOUT, seconds);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, seconds);
}

// What the server has against the mail. A refused receiver keeps it from no other.
struct Talk {
    const MailStruct* Mail;
    // Also the index of the next one, as curl asks in the order of its list, which Send builds in
    // that of the mail.
    int Asked = 0; // receivers
    std::string Receiver; // who is being asked about
    std::map<std::string, std::string> Complaints; // the last about each
    std::string Deferred; // receivers
    // The last refusal began with 4, which in SMTP means that a later try may succeed.
    bool IsForNow = false;
    // The answer goes on in the next line.
    bool HasMoreLines = false;
};

// Takes one line of a refusal. The first line of an answer replaces what was noted about the same
// receiver, and further ones are appended: of "550-No such user" and "550 here", the hyphen after
// the code announces the second.
void TakeComplaint(Talk& talk, std::string_view line)
{
    std::string& complaint = talk.Complaints[talk.Receiver];
    if (!talk.HasMoreLines) {
        // An empty receiver is found in any line, so a complaint about the mail itself gets no
        // prefix.
        const bool namesReceiver = line.find(talk.Receiver) != std::string_view::npos; // or there is none
        complaint = namesReceiver ? "" : talk.Receiver + ": ";
        talk.IsForNow = line.front() == '4';
        if (talk.IsForNow)
            talk.Deferred += talk.Receiver + ';';
    }
    complaint += line;
    talk.HasMoreLines = line.size() > 3 && line[3] == '-';
}

// curl hands on the server's answers in no other way.
int FollowTalk(CURL* curl, curl_infotype type, char* data, std::size_t size, void* user)
{
    Talk& talk = *static_cast<Talk*>(user);
    const std::string_view line(data, size);
    // Each command that goes out decides whom the answers after it are about. For all but RCPT TO
    // that is the empty name, the mail itself.
    if (type == CURLINFO_HEADER_OUT) {
        if (line.starts_with("MAIL FROM:")) // what was refused before, such as TLS, has not kept the mail
            talk = {talk.Mail};
        SetPatience(curl, StallSeconds); // also for the farewell after a long text
        // In the line itself, curl writes an international domain in another way.
        talk.Receiver = line.starts_with("RCPT TO:") ? Text(talk.Mail->Receivers[talk.Asked++].Address) : "";
    } else if (type == CURLINFO_HEADER_IN && (line.starts_with('4') || line.starts_with('5'))) {
        TakeComplaint(talk, line);
    } else if (type == CURLINFO_HEADER_IN && line.starts_with("354")) { // the text is next
        SetPatience(curl, ScanSeconds);
    }
    return 0;
}

// Tells a failure of the connection, after which the same mail may be tried again, from a refusal
// by the server.
bool IsConnectionLost(CURLcode result, const Talk& talk, std::string_view error)
{
    return result == CURLE_COULDNT_RESOLVE_HOST || result == CURLE_COULDNT_CONNECT || result == CURLE_RECV_ERROR
        || result == CURLE_OPERATION_TIMEDOUT
        || (result == CURLE_SEND_ERROR && talk.Complaints.empty()) // a refusal has this code, too
        // When the server does answer, but not in TLS as we speak it, the TLS library names the fault. It also calls
        // hanging up one.
        || (result == CURLE_SSL_CONNECT_ERROR
            && (error.find("SSL routines") == std::string_view::npos
                || error.find("unexpected eof") != std::string_view::npos));
}

void TellFailure(Talk& talk, const MailStruct& mail, CURLcode result, const char* error)
{
    const bool isLost = IsConnectionLost(result, talk, error);
    // After a lost connection, earlier complaints give way to the cause of the loss. Without any,
    // curl's message is the only one there is, and its general text for the code stands in when
    // the buffer is empty.
    if (isLost || talk.Complaints.empty())
        talk.Complaints = {{"", *error ? error : curl_easy_strerror(result)}};
    if (!isLost && !talk.IsForNow)
        return;
    // The transfer as a whole has failed in a way that may pass, so every receiver is listed, not
    // only those that were put off one by one.
    talk.Deferred.clear();
    for (int i = 0; i < mail.ReceiverCount; ++i)
        talk.Deferred += Text(mail.Receivers[i].Address) + ';';
}

std::atomic<bool> stopped = false;

// curl calls this again and again during a transfer, and gives up when the result is not 0.
int FailWhenStopped(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    return stopped;
}

int Send(
    const char* server, int port, const char* account, const char* password, const MailStruct* mail, bool demandTls)
{
    static std::once_flag initialised;
    std::call_once(initialised, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });

    Content* content = mail ? ContentOf(mail) : nullptr;
    const bool beginsWithTls = port == ImplicitTlsPort;
    const std::string url = ServerUrl(beginsWithTls ? "smtps" : "smtp", Text(server), port);
    // A mail may be constructed without receivers, but not sent.
    if (!content || mail->ReceiverCount == 0 || url.empty())
        return -1;

    // These two are declared before the handle and so outlive it: curl may still say goodbye to
    // the server during its cleanup, and then calls FollowTalk.
    Talk talk{mail};
    char error[CURL_ERROR_SIZE] = "";
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    const std::unique_ptr<curl_mime, void (*)(curl_mime*)> mime(curl_mime_init(curl.get()), curl_mime_free);
    CList headers;
    CList receivers;
    AddHeaders(headers, *mail, *content);
    for (int i = 0; i < mail->ReceiverCount; ++i)
        receivers.Add('<' + Text(mail->Receivers[i].Address) + '>');
    if (!AddContent(mime.get(), *content))
        return -1;

    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROXY, ""); // whatever the environment says
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
    curl_easy_setopt(curl.get(), CURLOPT_QUICK_EXIT, 1L); // else a silent name server is waited for all the same
    // In bytes per second: the patience set next runs out only when practically nothing moves,
    // however slow the line is.
    curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
    SetPatience(curl.get(), StallSeconds);
    // Without this, curl would never call the function that stops it.
    curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, &FailWhenStopped);
    SetSecurity(curl.get(), demandTls);
    if (mail->Authentication && !Text(account).empty())
        SetLogin(curl.get(), account, password, demandTls || beginsWithTls);
    curl_easy_setopt(curl.get(), CURLOPT_MAIL_FROM, ('<' + Text(mail->Sender.Address) + '>').c_str());
    // curl keeps only the pointer to this list, unlike the strings, which it copies. The list must
    // live until the transfer is over.
    curl_easy_setopt(curl.get(), CURLOPT_MAIL_RCPT, receivers.Get());
    curl_easy_setopt(curl.get(), CURLOPT_MAIL_RCPT_ALLLOWFAILS, 1L); // somebody has left: the others still get it
    // FollowTalk is called only in verbose mode.
    curl_easy_setopt(curl.get(), CURLOPT_VERBOSE, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_DEBUGFUNCTION, &FollowTalk);
    curl_easy_setopt(curl.get(), CURLOPT_DEBUGDATA, &talk);
    curl_easy_setopt(curl.get(), CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.Get());
    curl_easy_setopt(curl.get(), CURLOPT_MIMEPOST, mime.get());
    CURLcode result = curl_easy_perform(curl.get());
    // A login that the server refused has left a complaint, and is not tried again. The second try
    // starts with a fresh Talk from its MAIL FROM on.
    if (result == CURLE_LOGIN_DENIED && talk.Complaints.empty()) { // the server offers none of our ways to log in
        curl_easy_setopt(curl.get(), CURLOPT_LOGIN_OPTIONS, "AUTH=*");
        result = curl_easy_perform(curl.get());
    }
    if (result != CURLE_OK)
        TellFailure(talk, *mail, result, error);
    // Also after a success, since some receivers may have been refused while the others got the
    // mail.
    content->Complaints = talk.Complaints;
    content->Deferred = talk.Deferred;
    return result == CURLE_OK ? 0 : -1;
}

} // namespace

// Everything is checked before the old content is released, so a refused call leaves the mail as
// it was. A mail that is constructed anew loses its files and complaints.
int construct_mail(MailStruct* mail, const MailAddressStruct* sender, const MailAddressStruct* receivers,
    int receiverCount, const char* subject, const char* priority, const char* body, const char*, int authentication)
{
    if (!mail || !sender || receiverCount < 0 || receiverCount > MaxReceivers || (receiverCount > 0 && !receivers))
        return -1;
    if (!IsGoodAddress(*sender) || !std::all_of(receivers, receivers + receiverCount, IsGoodAddress)
        || HasControlCharacter(Text(subject)) || HasControlCharacter(Text(priority)))
        return -1;
    release_attachment(mail);
    mail->Sender = *sender;
    std::copy_n(receivers, receiverCount, mail->Receivers);
    mail->ReceiverCount = receiverCount;
    mail->Authentication = authentication;
    // From here on the mail owns the content, until release_attachment takes it back.
    SetContent(
        mail, std::make_unique<Content>(Content{Text(subject), Text(priority), Text(body), {}, {}, {}}).release());
    return 0;
}

// Keeps only the paths; curl reads the files when the mail is sent, so they must still be there.
// With 95 files attached, 3 more are refused together. If one of them is not readable, those
// before it stay attached.
int add_local_file(MailStruct* mail, const char* const* files, int count)
{
    Content* content = mail ? ContentOf(mail) : nullptr;
    if (!content || count < 0 || content->Files.size() + std::size_t(count) > MaxFiles)
        return -1;
    for (int i = 0; i < count; ++i) {
        const QFileInfo file(QString::fromUtf8(files[i]));
        if (!file.isFile() || !file.isReadable())
            return -1;
        content->Files.emplace_back(files[i]);
    }
    return 0;
}

int send_mail(const char* server, int port, const char* account, const char* password, MailStruct* mail)
{
    return Send(server, port, account, password, mail, false);
}

int send_mail_SSL(const char* server, int port, const char* account, const char* password, MailStruct* mail)
{
    return Send(server, port, account, password, mail, true);
}

// An empty name asks about the mail itself. The text belongs to the mail and is valid until it is
// next sent, constructed or released.
const char* get_complaint(const MailStruct* mail, const char* receiver)
{
    const Content* content = mail ? ContentOf(mail) : nullptr;
    return content && content->Complaints.contains(receiver) ? content->Complaints.at(receiver).c_str() : "";
}

// Each address is followed by a semicolon, the last one too. The text lives as long as that of
// get_complaint.
const char* get_deferred_receivers(const MailStruct* mail)
{
    const Content* content = mail ? ContentOf(mail) : nullptr;
    return content ? content->Deferred.c_str() : "";
}

// May be called repeatedly, as the pointer is zeroed after the first time. Without its content the
// mail can no longer be sent.
void release_attachment(MailStruct* mail)
{
    if (!mail)
        return;
    const std::unique_ptr<Content> content(ContentOf(mail));
    SetContent(mail, nullptr);
}

// Can be called from another thread while a mail is being sent. The flag stays set, so transfers
// begun later end as well.
void stop_sending()
{
    stopped = true;
}
