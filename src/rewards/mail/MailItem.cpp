/*
 * Shows one mail as a row and handles the taps on it. SetMail clears what the row showed and fills
 * it from the mail's JSON content, as a gift or as a message. A tap that acts goes through Touch
 * first, which swaps in the player's current copy of the mail and has the screen mark its kind as
 * read. Taking a gift changes its status at once and fills the row again.
 */
#include "rewards/mail/MailItem.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/MailData.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/mail/MailDetailPopup.h"
#include "rewards/mail/MailScreen.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/tools/SentText.h"

namespace rovane {

/// None when nothing is in it, or nothing that can be read: the other mails are shown all the same.
template <class Content>
static std::optional<Content> Open(const MailData& mail) {
    // The shortest JSON object, {}, has two characters, so anything shorter need not be parsed or
    // logged.
    if (mail.Content.size() < 2) return {};
    try {
        return Json::Read<Content>(mail.Content);
    } catch (const Json::Error& error) {
        Log::Warning(Format("Mail {0}: {1}", mail.ID, error.what()));
        return {};
    }
}

void MailItem::SetMail(const Shared<MailData>& mail) {
    mMailData = mail;
    const bool isGift = mail->Type == MAIL_TYPE::QuaTang;
    const bool waits = isGift && mail->Status != MAIL_STATUS::Received;  // until he takes it
    // A gift still to be taken shows its button and no time; messages and taken gifts show the
    // time left.
    TimeLabel->text = waits ? "" : GameConfig::FormatMailTime(mail->RemoveTime - ServerNow());
    ReceiveBtn->SetActive(waits);
    ReadBtn->SetActive(!isGift);
    MailIcon->SetActive(!isGift);
    PTItem->GetObject().SetActive(isGift);
    // The row may have shown another mail before. Content that cannot be read makes the functions
    // below return early, and the old texts would stay.
    TitleLabel->text.clear();
    ContentLabel->text.clear();
    strDetail.clear();
    isGift ? ShowGift() : ShowMessage();
}

void MailItem::ShowGift() {
    const std::optional<MailQuaTangContent> gift = Open<MailQuaTangContent>(*mMailData);
    // Narrows what SetMail has set: a gift that is empty or cannot be read shows no icon.
    PTItem->GetObject().SetActive(gift && !gift->ListPT.IsEmpty());
    if (!gift) return;
    TitleLabel->text = L("GUI_MailTitleQuaTang"_text, GetSentText(gift->Name));
    ContentLabel->text = strDetail = GetSentText(gift->Msg);
    // The row names the rewards in one line, the detail gives each its own. A message "Hi" with
    // rewards A and B becomes "Hi A, B" in the row, and "Hi", "- A", "- B" on three lines in the
    // detail.
    for (const Shared<PhanThuong>& reward : gift->ListPT) {
        const std::string text = GameConfig::GetRewardText(*reward);
        ContentLabel->text += (reward == gift->ListPT.First() ? " " : ", ") + text;
        strDetail += "\n- " + text;
    }
    // There is room for one icon, so the first reward stands for the rest.
    if (!gift->ListPT.IsEmpty()) PTItem->Set(gift->ListPT.First(), true, false);
}

void MailItem::ShowMessage() {
    const std::optional<MailTinNhanContent> message = Open<MailTinNhanContent>(*mMailData);
    if (!message) return;
    TitleLabel->text = L("GUI_MailTitleMessage"_text, GetSentText(message->Name));
    ContentLabel->text = GetSentText(message->Msg);
}

/// A touched mail is read, and all others of its kind with it. False: the row shows none.
bool MailItem::Touch() {
    if (!mMailData) return false;
    // A reply has replaced the player's mails since the row was filled.
    if (const auto mail = FindById(&MailData::ID, mMailData->ID, User().ListMail)) mMailData = mail;
    if (const Ref<MailScreen> screen = MailScreen::Instance()) screen->setStatusMail(mMailData->Type);
    return true;
}

void MailItem::OnItemClick() {
    // Touch comes last because it has effects: an empty row or a gift already taken must not mark
    // other mails as read.
    if (!mMailData || mMailData->Status == MAIL_STATUS::Received || !Touch()) return;
    ServerApiClient::Instance()->UseMail({mMailData->ID}, false, true);
    // Set without waiting for the reply, so a second tap stops at the check above. After Touch
    // this is the mail in the player's own list, if he still has it, so the screen sees the change
    // too.
    mMailData->Status = MAIL_STATUS::Received;
    SetMail(mMailData);
}

void MailItem::ReadClick() {
    if (!Touch()) return;
    // For the other kinds this tap does no more than mark them as read.
    if (mMailData->Type == MAIL_TYPE::TinNhanHeThong) MailDetailPopup::Create(ContentLabel->text, false);
}

void MailItem::ReadMailQuaTang() {
    if (!Touch()) return;
    const bool isGift = mMailData->Type == MAIL_TYPE::QuaTang;
    MailDetailPopup::Create(isGift ? strDetail : ContentLabel->text, isGift);
}

void MailItem::Describe(Class<MailItem>& c) {
    FIELD(TimeLabel).Needed();
    FIELD(TitleLabel).Needed();
    FIELD(ContentLabel).Needed();
    FIELD(PTItem).Needed();
    FIELD(MailIcon).Needed();
    FIELD(ReceiveBtn).Needed();
    FIELD(ReadBtn).Needed();
    METHOD(OnItemClick);
    METHOD(ReadClick);
    METHOD(ReadMailQuaTang);
}
COMPONENT(MailItem);

}  // namespace rovane
