#pragma once

// E-mail over SMTP. Texts are UTF-8 and end with a zero byte inside their field. A record belongs to one thread at a
// time; a caller that zeroes it, constructs, sends and releases it need not know more.

struct MailAddressStruct {
    char Name[64] = {};
    char Account[64] = {};
    char Address[64] = {};
};
static_assert(sizeof(MailAddressStruct) == 192);

struct MailAttachmentStruct {
    int Reserved[3];
    char ReservedBytes[16];
    char FilePath[260];
    char FileName[260];
};
static_assert(sizeof(MailAttachmentStruct) == 548);

struct MailStruct {
    MailAddressStruct Sender;
    MailAddressStruct Receivers[3];
    int ReceiverCount;
    char Content[8]; // a pointer to what does not fit here
    char ReservedText[260];
    MailAttachmentStruct Attachments[97];
    int Authentication;
    int Reserved[97];
    int ReservedEnd;
};
static_assert(sizeof(MailStruct) == 54592);

// Negative: the mail cannot be sent. Line breaks in the subject or an address are refused, since they would add
// headers. 0 to 3 receivers; priority "3" is normal. Whatever the character set names, the mail is UTF-8 and says so.
int construct_mail(MailStruct* mail, const MailAddressStruct* sender, const MailAddressStruct* receivers,
    int receiverCount, const char* subject, const char* priority, const char* body, const char* charset,
    int authentication);

// Negative: a file is missing or there are more than 97, and the mail is not to be sent. A count of 0 is good.
int add_local_file(MailStruct* mail, const char* const* files, int count);

// 0: sent, -1: not. An empty account and password mean no authentication. The first uses TLS when the server offers
// it; the second demands it, with a certificate that is checked. A receiver whom the server refuses keeps the mail from
// no other.
int send_mail(const char* server, int port, const char* account, const char* password, MailStruct* mail);
int send_mail_SSL(const char* server, int port, const char* account, const char* password, MailStruct* mail);

// What the server had against this receiver at the last attempt; for "" what it had against the mail itself, or why it
// was not reached. Empty: nothing. Both functions' texts live until the mail is released.
const char* get_complaint(const MailStruct* mail, const char* receiver);
// Who may still get the mail at a later attempt, each with a ";" behind.
const char* get_deferred_receivers(const MailStruct* mail);

// After every attempt, also a failed one; harmless when called again.
void release_attachment(MailStruct* mail);

// At the end of the program, on any thread: an attempt that waits for its server fails within a second, and so does
// every later one.
void stop_sending();
