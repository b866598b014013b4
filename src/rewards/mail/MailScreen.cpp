/*
 * Lists the player's mail on two tabs, counts what is unread and tells the service what has been
 * read or taken. CollectMails picks the mails of the current tab that still have time left, and
 * brings the labels and buttons in line on the way; both the first build of the list and each
 * refresh go through it. Changing the tab or going back marks the tab just left as read through
 * setStatusMail, which also renews the counts.
 */
#include "rewards/mail/MailScreen.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/player/MailData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Ui.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/mail/MailItem.h"
#include "ui/lists/WrapList.h"
#include "ui/tools/Action.h"

namespace rovane {

static const List<Shared<MailData>>& GetMails() {
    return User().ListMail;
}

static bool IsListed(const MailData& mail, MAIL_TYPE tab) {
    // A mail whose removal time is exactly now is no longer listed.
    return mail.Type == tab && mail.RemoveTime > ServerNow();
}

static bool IsEmpty(MAIL_TYPE tab) {
    return std::ranges::none_of(GetMails(), [tab](const auto& mail) { return IsListed(*mail, tab); });
}

void MailScreen::OnActive() {
    GameScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    // Whoever has got a present does not want to read that there is no mail.
    const MAIL_TYPE other = CurrentTab == MAIL_TYPE::QuaTang ? MAIL_TYPE::TinNhanHeThong : MAIL_TYPE::QuaTang;
    // The tab changes only if the other one has something to show; when both are empty, the last
    // one stays.
    if (IsEmpty(CurrentTab) && !IsEmpty(other)) CurrentTab = other;
    SetGUI();
}

void MailScreen::OnComeBack() {
    setStatusMail(CurrentTab);
    ScreenManager::goBack();
}

/// He reads on where he is. Each mail has its last minute, also while he looks at it.
void MailScreen::OnFrame() {
    // New mails are shown at once. The regular tick, which removes mails whose time is up, waits
    // while the screen is touched.
    if (mails.HasNews() || (clock.IsDue() && !Ui::GetTouch())) wrapList->UpdateData(CollectMails());
}

void MailScreen::SetGUI() {
    (CurrentTab == MAIL_TYPE::QuaTang ? QuaTang_tg : HeThong_tg)->Set(true, true);
    wrapList->Init(CollectMails(), [](const Ref<Object>& row, const Shared<MailData>& mail) {
        row->Get<MailItem>()->SetMail(mail);
    });
}

/// Those of the tab, and whatever else the screen says of them.
List<Shared<MailData>> MailScreen::CollectMails() {
    // The mails as they are now count as seen, so HasNews speaks of later changes.
    mails.Note();
    List<Shared<MailData>> listed = List<Shared<MailData>>::Empty();
    bool isClaimable = false;
    for (const Shared<MailData>& mail : GetMails()) {
        if (!IsListed(*mail, CurrentTab)) continue;
        listed.Add(mail);
        // Having read a gift is not enough: it can be claimed until its status is Received.
        if (CurrentTab == MAIL_TYPE::QuaTang && mail->Status != MAIL_STATUS::Received) isClaimable = true;
    }
    NoMailLabel->SetActive(listed.IsEmpty());
    ReceiveAllBtn->SetActive(isClaimable);
    getInfoNewMail();
    return listed;
}

// Counts both tabs, not just the open one, and whatever is not a gift counts as a message. A count
// of 0 hides both the number and its mark.
void MailScreen::getInfoNewMail() {
    int presents = 0, messages = 0;
    for (const Shared<MailData>& mail : GetMails())
        if (mail->Status == MAIL_STATUS::Unread) ++(mail->Type == MAIL_TYPE::QuaTang ? presents : messages);
    const auto show = [](int count, const Ref<Label>& label, const Ref<Object>& mark) {
        label->text = std::to_string(count);
        label->GetObject().SetActive(count > 0);
        mark->SetActive(count > 0);
    };
    show(presents, lbNewMailQuaTang, NotifyQuaTang);
    show(messages, lbNewMailHeThong, NotifyTinNhanHeThong);
}

void MailScreen::setStatusMail(MAIL_TYPE kind) {
    if (!GetMails()) return;
    List<std::string> read = List<std::string>::Empty();
    for (const Shared<MailData>& mail : GetMails()) {
        // Only unread mails move on. A gift already received thus does not fall back to Read, and
        // a second call finds nothing and sends nothing.
        if (mail->Type != kind || mail->Status != MAIL_STATUS::Unread) continue;
        mail->Status = MAIL_STATUS::Read;
        read.Add(mail->ID);
    }
    // One request carries all the IDs; the statuses have been changed above without waiting for a
    // reply.
    if (!read.IsEmpty()) ServerApiClient::Instance()->UseMail(read, true, false);
    getInfoNewMail();
}

void MailScreen::SelectTab(MAIL_TYPE tab) {
    // Must come before CurrentTab changes, or the mails of the new tab would be marked as read and
    // those of the old one would not.
    setStatusMail(CurrentTab);
    CurrentTab = tab;
    SetGUI();
}

void MailScreen::BtnQuaTangOnClick() {
    SelectTab(MAIL_TYPE::QuaTang);
}

void MailScreen::BtnHeThongOnClick() {
    SelectTab(MAIL_TYPE::TinNhanHeThong);
}

// Asks for all gifts not yet taken, read or unread, in a single request, and for nothing if there
// are none. Their statuses are not changed here.
void MailScreen::ReceiveAllOnClick() {
    List<std::string> presents = List<std::string>::Empty();
    for (const Shared<MailData>& mail : GetMails())
        if (mail->Type == MAIL_TYPE::QuaTang && mail->Status != MAIL_STATUS::Received) presents.Add(mail->ID);
    if (!presents.IsEmpty()) ServerApiClient::Instance()->UseMail(presents, false, false);
}

void MailScreen::Describe(Class<MailScreen>& c) {
    c.Base<GameScreen>();
    FIELD(QuaTang_tg).Needed();
    FIELD(HeThong_tg).Needed();
    FIELD(NotifyQuaTang).Needed();
    FIELD(NotifyTinNhanHeThong).Needed();
    FIELD(lbNewMailQuaTang).Needed();
    FIELD(lbNewMailHeThong).Needed();
    FIELD(ReceiveAllBtn).Needed();
    FIELD(NoMailLabel).Needed();
    FIELD(wrapList).Needed();
    METHOD(BtnQuaTangOnClick);
    METHOD(BtnHeThongOnClick);
    METHOD(ReceiveAllOnClick);
}
COMPONENT(MailScreen);

}  // namespace rovane
