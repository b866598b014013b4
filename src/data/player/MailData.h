#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct PhanThuong;

struct MailData {
    MailData() = default;
    /// Unread, and removed after a mail's lifetime.
    MailData(const std::string& gid, MAIL_TYPE type);

    std::string ID;
    std::string GID;
    std::string Content;  // MailQuaTangContent or MailTinNhanContent as JSON text
    MAIL_STATUS Status = MAIL_STATUS::Unread;
    MAIL_TYPE Type = MAIL_TYPE::QuaTang;
    DateTime RemoveTime;

    static void Describe(Class<MailData>& c);
};

/// The content of a gift.
struct MailQuaTangContent {
    std::string Name;  // sender
    std::string Msg;
    List<Shared<PhanThuong>> ListPT = List<Shared<PhanThuong>>::Empty();

    static void Describe(Class<MailQuaTangContent>& c);
};

/// The content of a message.
struct MailTinNhanContent {
    std::string Id;
    std::string Name;
    std::string Msg;

    static void Describe(Class<MailTinNhanContent>& c);
};

/// One message of the bulletin board, which comes with the login.
struct BulletinMessage {
    std::string Title;
    DateTime Time;
    std::string Content;

    static void Describe(Class<BulletinMessage>& c);
};

}  // namespace rovane
