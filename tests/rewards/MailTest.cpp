/*
 * Checks the mail screen together with the service behind it: what the two tabs list, when a mail
 * counts as read, and how a present is taken. Gift and Message write mails as JSON, the fixture
 * loads them, moves the clock and opens the screen, and the tests work through its rows. A present
 * changes its status on this side as soon as it is clicked, while its box arrives, or its refusal
 * comes back, only once the game has settled.
 */
#include "core/Json.h"
#include "data/player/MailData.h"
#include "engine/widgets/DragScroll.h"
#include "net/OnlineGame.h"
#include "net/ScriptedService.h"
#include "rewards/mail/MailDetailPopup.h"
#include "rewards/mail/MailItem.h"
#include "rewards/mail/MailScreen.h"
#include "ui/lists/WrapList.h"

namespace rovane {

// The content is JSON inside a JSON string, hence the backslashes, which the raw string passes on
// as they are. Whatever is given as more lands before the last brace, so it must begin with a
// comma.
static std::string Gift(const std::string& id, const std::string& more) {
    return R"({"ID": ")" + id + R"(", "Type": "QuaTang", "RemoveTime": "2025-01-08T14:00:00", "Content":
        "{\"Name\": \"Nan\", \"Msg\": \"Soup.\", \"ListPT\": [{\"Loai\": \"Food\", \"Count\": 30}, {\"Loai\": \"Gem\", \"Count\": 2}]}")" +
           more + "}";
}
// The content must come with its inner quotes already escaped. It is put in as it stands, which
// lets a test hand over a text that breaks off.
static std::string Message(const std::string& id, const std::string& content, const std::string& end) {
    return R"({"ID": ")" + id + R"(", "Type": "TinNhanHeThong", "RemoveTime": ")" + end +
           R"(", "Content": ")" + content + "\"}";
}

/// Two presents that wait, one that was taken; three messages, one of them spoilt, one past its time.
struct Mail : testing::Test {
    Mail() {
        // Half an hour takes the clock from 12:00 to 12:30, past the end of "late" at 12:10. The
        // game is built before this runs, so that mail was still good when it was loaded.
        MoveClock(TimeSpan::FromSeconds(1800));
        ScreenManager::instance().folder = "GUI/Screens/";
        ScreenManager::setScreen(GAME_SCREEN::MailScreen);
        game.Frame();
    }

    // The reference points into the user's own list, so it is good only until that list is
    // replaced. An unknown ID throws, as there is no mail to refer to.
    const Shared<MailData>& Find(const std::string& id) {
        for (const Shared<MailData>& mail : game.user.ListMail)
            if (mail->ID == id) return mail;
        throw std::runtime_error("no mail " + id);
    }
    MailScreen& Screen() { return *MailScreen::Instance(); }
    // Rows are found by the names the list gives them, counted from 0 in the tab that is open.
    Ref<MailItem> Row(int index) {
        return Scenes::Find("WrapListItem00" + std::to_string(index))->Get<MailItem>();
    }
    // The answer "missing" keeps a label that is not there apart from one that is there but empty,
    // which several tests expect.
    static std::string TextOf(const Component& row, const std::string& label) {
        for (const Ref<Label>& each : row.GetObject().GetAllInChildren<Label>(true))
            if (each->GetObject().name == label) return each->text;
        return "missing";
    }

    // Mails are listed in this order, so among the presents row 0 is "soup" and row 1 "taken";
    // among the messages "late" drops out, and row 0 is "news" and row 1 "spoilt".
    OnlineGame game{
        R"({"Gamer": {"MaxFood": 1000}, "ListMail": [)" + Gift("soup", "") + "," +
        Gift("taken", R"(, "Status": "Received")") + "," + Gift("pie", "") + "," +
        Message("late", R"({\"Name\": \"Wren\", \"Msg\": \"Soup!\"})", "2025-01-06T12:10:00") + "," +
        Message("news", R"({\"Name\": \"Wren\", \"Msg\": \"Eleven ships.\"})", "2025-01-08T14:00:00") + "," +
        Message("spoilt", R"({\"Name\": )", "2025-01-08T14:00:00") + "]}"};
};

TEST_F(Mail, leaving_a_tab_marks_all_of_its_kind_read) {
    EXPECT_EQ(TextOf(Screen(), "newMessages"), "3");
    EXPECT_EQ(Screen().GetObject().GetInChildren<WrapList>()->GetDataCount(), 2) << "one is past its time";
    EXPECT_EQ(TextOf(*Row(0), "from"), L("GUI_MailTitleMessage", "Wren"));
    EXPECT_EQ(TextOf(*Row(1), "from"), "") << "the other mails are there all the same";
    EXPECT_EQ(Find("news")->Status, MAIL_STATUS::Unread);

    // Opening the other tab is what marks the messages. The presents, only just come into view,
    // must still be unread.
    Screen().BtnQuaTangOnClick();
    EXPECT_EQ(Find("news")->Status, MAIL_STATUS::Read);
    EXPECT_EQ(Find("soup")->Status, MAIL_STATUS::Unread);
    EXPECT_FALSE(Scenes::Find("newMessages"));
    EXPECT_EQ(TextOf(*Row(0), "words"), "Soup. Food x30, Gems x2");
    EXPECT_EQ(TextOf(*Row(0), "left"), "") << "it waits until he takes it";
    // From 12:30 on the 6th to 14:00 on the 8th are 2 days and 1.5 hours, shown as 2 and 1. Only
    // the present already taken shows this time.
    EXPECT_EQ(TextOf(*Row(1), "left"), L("GUI_MailTimeDayFormat", 2, 1));
    EXPECT_EQ(Screen().GetObject().GetInChildren<WrapList>()->GetDataCount(), 3);
    EXPECT_EQ(TextOf(Screen(), "newPresents"), "2");
    // The new status must have reached the service too, not just the list on this side.
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

TEST_F(Mail, opens_where_something_lies) {
    EXPECT_EQ(Screen().CurrentTab, MAIL_TYPE::TinNhanHeThong);
    // The mail is copied into the new list before the old one is replaced. With presents alone
    // left, the screen must open on their tab.
    game.user.ListMail = List<Shared<MailData>>{Find("soup")};
    Screen().OnActive();
    EXPECT_EQ(TextOf(*Row(0), "words"), "Soup. Food x30, Gems x2");
}

TEST_F(Mail, a_present_can_be_taken_once) {
    Screen().BtnQuaTangOnClick();
    EXPECT_TRUE(Row(0)->GetObject().FindChild("TakeBtn")->IsActive());
    EXPECT_FALSE(Row(1)->GetObject().FindChild("TakeBtn")->IsActive()) << "was taken before";
    Row(0)->OnItemClick();
    EXPECT_EQ(Find("soup")->Status, MAIL_STATUS::Received);
    EXPECT_EQ(Find("pie")->Status, MAIL_STATUS::Read);
    game.Settle();
    EXPECT_EQ(game.user.Gamer->CurrentChestList.Count(), 1);

    // Both ways to the present are tried again, the click and the reading. Neither may bring a
    // second box or set the status back to read.
    Row(0)->OnItemClick();
    Row(0)->ReadMailQuaTang();
    game.Settle();
    EXPECT_EQ(game.user.Gamer->CurrentChestList.Count(), 1);
    EXPECT_EQ(Find("soup")->Status, MAIL_STATUS::Received) << "also when it is read again";
    EXPECT_EQ(TextOf(*MailDetailPopup::instance, "words"), "Soup.\n- Food x30\n- Gems x2");

    // Only "pie" is still to be had, so taking all adds one box to the one from "soup".
    Screen().ReceiveAllOnClick();
    game.Settle();
    EXPECT_EQ(game.user.Gamer->CurrentChestList.Count(), 2);
    EXPECT_FALSE(Scenes::Find("TakeAllBtn"));
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

TEST_F(Mail, a_present_that_the_service_refuses_can_be_taken_later) {
    Screen().BtnQuaTangOnClick();
    // Lets what opening the tab has set off go to the usual service, so that it does not use up an
    // answer from the script.
    game.Settle();
    ScriptedService service(game.platform);
    HTTPResponseBase refusal, mails;
    refusal.ErrorCode = HTTP_ERROR_CODE::FAIL;
    refusal.ErrorMsg = "Mes_InvalidRequest";
    mails.ErrorCode = HTTP_ERROR_CODE::OK;
    mails.uInfo = New<UserInfo>();
    // Written out and read back, this is a separate copy made before the click. It still holds
    // "soup" as not taken, whatever the click does to the live mail.
    mails.uInfo->ListMail = Json::Read<List<Shared<MailData>>>(Json::Write(game.user.ListMail));
    // Answers are given in this order: two refusals, then the list of mails as the service has it.
    service.Answer({{Json::Write(refusal)}, {Json::Write(refusal)}, {Json::Write(mails)}});
    Row(0)->OnItemClick();
    // The button goes at once, before an answer is there, and comes back only when the refusal has
    // been dealt with.
    EXPECT_FALSE(Row(0)->GetObject().FindChild("TakeBtn")->IsActive());
    game.Settle();
    EXPECT_TRUE(Row(0)->GetObject().FindChild("TakeBtn")->IsActive());
}

TEST_F(Mail, only_long_words_can_be_scrolled) {
    // Opens a new popup for each text and asks whether its scroll is switched on, which depends on
    // how much room the words take.
    const auto canScroll = [](const std::string& text) {
        MailDetailPopup::Create(text, false);
        return MailDetailPopup::instance->GetObject().GetInChildren<DragScroll>()->IsEnabled();
    };
    EXPECT_FALSE(canScroll("Short."));
    std::string lines;
    for (int i = 0; i < 20; ++i) lines += "One more line.\n";
    EXPECT_TRUE(canScroll(lines));
}

}  // namespace rovane
