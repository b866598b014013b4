/*
 * Checks who may leave a battle through the pause popup, and that time stands still until the
 * player has decided. Each case fills in the session's user before the popup is created, because
 * the button is already grey or not before it is tapped. A permitted retreat ends the battle and
 * lets time run. A refused one puts an OK popup in place of the pause popup, which returns when
 * that is closed.
 */
#include "battle/screen/PauseBattlePopup.h"

#include "battle/vehicles/ColumnField.h"
#include "core/Json.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "engine/input/InputFeed.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/OKPopup.h"

namespace rovane {

TEST(PauseBattlePopup, only_newcomers_in_the_first_chapter_may_not_retreat) {
    struct Case {
        const char* name;
        const char* gid;
        const char* step;
        const char* chapters;
        bool mayRetreat;
    };
    const char* const first = R"({"ListChapter": [{"Name": "Chapter1", "isActive": true}],
        "listMaps": [{"CodeName": "C1L2", "Chapter": "Chapter1", "IsMain": true, "Status": "true"}]})";
    const char* const second = R"({"ListChapter": [{"Idx": 1, "Name": "Chapter2", "isActive": true}],
        "listMaps": [{"CodeName": "C2L1", "Chapter": "Chapter2", "ChapIdx": 1, "IsMain": true, "Status": "true"}]})";
    // Each later case changes one thing of the first: the step, the chapter or the sign-in. One
    // such change is enough to permit the retreat.
    const Case cases[] = {{"in the first chapter", "nan", "Tut_3", first, false},
                          {"who has skipped the lessons", "nan", "Skip_Tut", first, true},
                          {"in the second chapter", "nan", "Tut_3", second, true},
                          {"nobody has signed in", "", "Tut_3", first, true}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnField field;
        field.Load(R"({"id": "UI", "use": "GUI/UI"})");
        // This is the session's own user, shared by the rounds, so each round replaces whatever
        // the former one left in it.
        UserInfo& user = *Single<Session>().user;
        user.GID = each.gid;
        user.Gamer = New<GamerData>();
        user.Gamer->CurTut = each.step;
        user.listChapter = Json::Read<Shared<ListUserChapter>>(each.chapters);

        PauseBattlePopup::Create();
        EXPECT_EQ(Time::GetScale(), 0);
        const Ref<Object> button = PauseBattlePopup::instance->GetObject().FindChild("RetreatBtn");
        EXPECT_EQ(button->Get<Sprite>()->isGrey, !each.mayRetreat) << "before he taps it";
        PauseBattlePopup::instance->OnRetreatClick();
        EXPECT_EQ(field.battle->IsGameOver(), each.mayRetreat);
        EXPECT_EQ(Time::GetScale(), each.mayRetreat ? 1 : 0);
        // What follows is for a refusal: time is still at 0 and runs again after the tap on
        // continue.
        if (each.mayRetreat) continue;
        ASSERT_TRUE(OKPopup::instance);
        EXPECT_FALSE(PauseBattlePopup::instance->GetObject().IsActive());
        OKPopup::instance->OnBackBtnClick();
        EXPECT_TRUE(PauseBattlePopup::instance->GetObject().IsActive()) << "the battle waits for an answer";
        PauseBattlePopup::instance->OnContinueClick();
        EXPECT_EQ(Time::GetScale(), 1);
    }
}

}  // namespace rovane
