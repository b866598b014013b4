/*
 * Tests the popup that asks the player to rate the app. Vote opens it over an online game, Rate
 * moves the star slider, Tap clicks a button, and CountStars counts the lit sprites. What VoteBtn
 * leads to depends on the rating: none brings a request to vote, a middling one a feedback field,
 * a high one the store page.
 */
#include "data/player/GamerData.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/OnlineGame.h"
#include "player/VoteAppPopup.h"

namespace rovane {
namespace {

struct Vote : OnlineGame {
    Vote() : OnlineGame(R"({"Gamer": {"DisplayName": "Ada"}})") { VoteAppPopup::Create(); }
    int CountStars() {
        int lit = 0;
        for (int i = 1; i <= 5; ++i) lit += Scenes::Find(Format("star{0}", i))->Get<Sprite>()->alpha == 1;
        return lit;
    }
    void Rate(float value) { Scenes::Find("StarSlider")->Get<Slider>()->Set(value); }
    void Tap(const char* button) { Scenes::Find(button)->Send("OnClick"); }
};

}  // namespace

TEST(VoteAppPopup, lights_as_many_stars_as_the_finger_has_reached) {
    Vote vote;
    const struct {
        float value;
        int stars;
    } cases[] = {{0, 0}, {0.05f, 0}, {0.12f, 1}, {0.3f, 2}, {0.81f, 5}, {1, 5}, {0.4f, 2}};
    // The last case goes from 1 back to 0.4, so stars must also go out again.
    for (const auto& [value, stars] : cases) {
        vote.Rate(value);
        EXPECT_EQ(vote.CountStars(), stars) << value;
    }
}

TEST(VoteAppPopup, asks_each_account_once) {
    Vote vote;
    VoteAppPopup::instance->OnBackBtnClick();
    EXPECT_TRUE(vote.user.Gamer->HasAccLogEntry("VOTE_APP"));
    // The second popup must not add another entry; the log would then hold VOTE_APP; twice.
    VoteAppPopup::Create();
    EXPECT_EQ(vote.user.Gamer->AccLog, "VOTE_APP;");
    EXPECT_THAT(vote.GetDifferences(), testing::IsEmpty());
}

TEST(VoteAppPopup, leads_to_the_store_or_asks_what_should_be_better) {
    Vote vote;
    vote.Tap("VoteBtn");
    EXPECT_EQ(Said<MessagePopup>(), L("GUI_Message_PlzVoteApp"));
    // A rating of 0.5 leads to the feedback field and opens no store page; 0.9 below opens one.
    vote.Rate(0.5f);
    vote.Tap("VoteBtn");
    vote.Advance(0.5f);
    Scenes::Find("FeedbackField")->Get<InputField>()->Set("More soup");
    vote.Tap("FeedbackBtn");
    EXPECT_FALSE(VoteAppPopup::instance);
    EXPECT_EQ(Said<MessagePopup>(), L("GUI_Mes_ThankForYourFeedBack"));
    EXPECT_TRUE(vote.platform.device.pages.IsEmpty());

    VoteAppPopup::Create();
    vote.Rate(0.9f);
    vote.Tap("VoteBtn");
    EXPECT_FALSE(VoteAppPopup::instance);
    EXPECT_THAT(vote.platform.device.pages.Items(), testing::ElementsAre(testing::HasSubstr("store ")));
}

}  // namespace rovane
