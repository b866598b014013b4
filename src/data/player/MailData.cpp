/*
 * Starts new mails and describes the fields of mails, of the two kinds of content and of bulletin
 * messages.
 */
#include "data/player/MailData.h"

#include "core/Clock.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"

namespace rovane {

// `Status` keeps its default, and `ID` and `Content` stay empty. The removal time is worked out
// once from the server's clock, so changing the lifetime later does not move it.
MailData::MailData(const std::string& gid, MAIL_TYPE type)
    : GID(gid), Type(type), RemoveTime(ServerNow() + GameConfig::GetMailLifetime()) {}

void MailData::Describe(Class<MailData>& c) {
    FIELD(ID).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Content).NullWhenEmpty();
    FIELD(Status);
    FIELD(Type);
    FIELD(RemoveTime);
}

void MailQuaTangContent::Describe(Class<MailQuaTangContent>& c) {
    FIELD(Name).NullWhenEmpty();
    FIELD(Msg).NullWhenEmpty();
    FIELD(ListPT);
}

void MailTinNhanContent::Describe(Class<MailTinNhanContent>& c) {
    FIELD(Id).NullWhenEmpty();
    FIELD(Name).NullWhenEmpty();
    FIELD(Msg).NullWhenEmpty();
}

void BulletinMessage::Describe(Class<BulletinMessage>& c) {
    FIELD(Title).NullWhenEmpty();
    FIELD(Time);
    FIELD(Content).NullWhenEmpty();
}

}  // namespace rovane
