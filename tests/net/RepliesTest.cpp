/*
 * Scripted replies are sent to the real client, and what they set off is compared word for word.
 * Witness screens and functions put in place of the popups write a line to `told` when they are
 * called. `Hear` scripts a reply, runs one action, lets the scene settle and takes the lines away,
 * so each call starts from an empty record. The other tests script the service themselves and look
 * mostly at the profile that results. Lines are compared in order, so a call too many fails a case
 * just as a missing one does.
 */
#include "core/Format.h"
#include "core/Json.h"
#include "data/PhanThuong.h"
#include "data/player/BuildingInfo.h"
#include "data/player/MapScavengeData.h"
#include "data/player/WeaponData.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/RewardMessages.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/tools/ColumnStage.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/MapView.h"
#include "ui/views/Popups.h"
#include "ui/views/WorkshopViews.h"

// What replies set off, on screens that write it down.
namespace rovane {
namespace {

// Kept outside the fixture because the screens and the free-standing hooks have no way to reach
// it. It outlives a test, so whoever wants to compare it must clear it first.
std::vector<std::string> told;

// Joins its words with single spaces: `Tell("boxes", 2)` writes "boxes 2". The expected lists
// below depend on exactly this form.
template <class... A>
void Tell(const A&... words) {
    std::string line;
    ((line += (line.empty() ? "" : " ") + Format("{0}", words)), ...);
    told.push_back(line);
}

}  // namespace

// The overrides with empty bodies keep redraws and effects out of the record, so that the expected
// lists hold only what matters to these tests.
struct WitnessBase : BaseMapView {
    void UpdateAddBuilding(const Shared<BuildingInfo>& info) override {
        // A reply without a building arrives here as null and is told as "-", which is how a
        // refusal can be recognised.
        Tell("added", info ? info->ID : "-");
    }
    void RefreshAllBuildings() override {}
    void HideBuildingPanel() override { Tell("panel hidden"); }
    bool SelectBuilding(const std::string&) override { return false; }
    void CheckNotifyNewBuilding() override { Tell("badge"); }
    void CheckOnActiveScreen() override { Tell("queue"); }
    void CelebrateBuilding(const std::string&) override {}
    void SpawnEffectSurGate(int) override {}
    void SpawnEffectCrops(int, int) override {}
    // The reply is taken by value, so the coroutine itself keeps it alive. `co_return` is what
    // makes this a coroutine; without it there would be no `Routine` to give back.
    Routine UpdatePlantCrops(Shared<HTTPPhanThuongResponse> harvest) override {
        Tell("harvest", harvest->PhanThuongList.Count());
        co_return;
    }
    void BackToBaseMap() override { Tell("back to base"); }
    static void Describe(Class<WitnessBase>& c) { c.Base<BaseMapView>(); }
};
COMPONENT(WitnessBase);

struct WitnessWeapons : WeaponWorkshopView {
    // The craft tab is open from the start, and `SetGroupEnum` only writes down the tab without
    // storing it. However many cases run, the screen therefore goes on reporting craft.
    WitnessWeapons() { GrpEnum = WeaponWorkshopEnum::Craft; }
    void SetGroupEnum(WeaponWorkshopEnum tab) override {
        Tell(tab == WeaponWorkshopEnum::Weapon  ? "weapons"
             : tab == WeaponWorkshopEnum::Craft ? "craft"
                                                : "recycle");
    }
    static void Describe(Class<WitnessWeapons>& c) { c.Base<WeaponWorkshopView>(); }
};
COMPONENT(WitnessWeapons);

struct WitnessVehicles : VehicleWorkshopView {
    // The screen answers as if its craft part were open, whatever happened before.
    bool IsCraftShown() const override { return true; }
    static void Describe(Class<WitnessVehicles>& c) { c.Base<VehicleWorkshopView>(); }
};
COMPONENT(WitnessVehicles);

struct WitnessColumn : ColumnStage {
    bool FirstLoaindScreen() const override { return true; }
    void SetWeaponDataCompleted() override { Tell("to battle"); }
    static void Describe(Class<WitnessColumn>& c) { c.Base<ColumnStage>(); }
};
COMPONENT(WitnessColumn);

namespace {

using Boxes = List<Shared<PhanThuongHopData>>;
using testing::ElementsAreArray;

// `TellStep` writes it and `GetStep` reads it back, so the code under test sees the step that it
// has opened itself.
std::string tutorial;  // the step that is open

// The layouts that the scene loads, by path. The "is" names must match the components declared
// above.
std::map<std::string, std::string> Screens() {
    std::map<std::string, std::string> screens;
    const auto add = [&screens](const std::string& name, const std::string& witness) {
        // `Format` fills the numbered places only; the other braces are JSON and must stay as they
        // are.
        screens["GUI/Screens/" + name] =
            Format(R"({"id": "{0}", "components": [{"is": "{1}"}]})", name, witness);
    };
    add("BaseMapScreen", "WitnessBase");
    add("WeaponWorkshopScreen", "WitnessWeapons");
    add("VehicleWorkshopScreen", "WitnessVehicles");
    add("CustomizeDoiHinhScreen", "WitnessColumn");
    // A plain screen is enough here, since the tests only ask whether it has become the current
    // one.
    add("ArenaScreen", "GameScreen");
    // The labels refer to the popup's own id, so a single node serves for all the parts that the
    // popup needs.
    screens["GUI/Popup/OKPopup"] = R"({"id": "OKPopup", "components": [{"is": "Panel"}, {"is": "Label"},
        {"is": "OKPopup", "set": {"MessageLabel": "@OKPopup", "OkLabel": "@OKPopup"}}]})";
    screens["GUI/Popup/LoadScenePopup"] = R"({"id": "LoadScenePopup", "components": [{"is": "Panel"},
        {"is": "Label"}, {"is": "LoadScenePopup", "set": {"lblProgress": "@LoadScenePopup",
        "lblLoading": "@LoadScenePopup", "lblTip": "@LoadScenePopup", "tipGrp": "@LoadScenePopup"}}]})";
    return screens;
}

struct Replies : testing::Test {
    Replies() {
        scene.user.Gamer = New<GamerData>();
        // The hooks are members and already in place when this body runs, so loading these screens
        // can write lines too. That is why `told` is cleared before an action and not here.
        for (const GAME_SCREEN screen : {GAME_SCREEN::WeaponWorkshopScreen, GAME_SCREEN::BaseMapScreen})
            ScreenManager::setScreen(screen);
        tutorial.clear();
    }
    /// What is told when the reply to this comes. `fields`: beyond the code and "uInfo".
    template <class Action>
    std::vector<std::string> Hear(Action action, const std::string& fields = "", int code = 1) {
        told.clear();
        // Chests from an earlier case in the same scene would otherwise still be there when the
        // next reply comes. `Gamer` must not be null at this point.
        scene.user.Gamer->CurrentChestList = nullptr;
        // With code 1 and no fields this gives {"ErrorCode": 1}; otherwise a comma and the fields
        // follow the code. It is the only reply, so further requests set off by the action get it
        // as well.
        service.Answer({{Format(R"({"ErrorCode": {0}{1}{2}})", code, fields.empty() ? "" : ", ", fields)}});
        action(scene.client);
        scene.Settle();
        return std::exchange(told, {});
    }

    // The order of these members counts: the service is built on the platform of the scene, which
    // must exist first and go last.
    ClientScene scene{Screens()};
    ScriptedService service{scene.platform};

    static void TellBoxes(const Boxes& boxes) { Tell("boxes", boxes.Count()); }
    static void TellChests(const Boxes& boxes) { Tell("chests", boxes.Count()); }
    static void TellRewards(const List<Shared<PhanThuong>>& rewards, const std::string&) {
        Tell("rewards", rewards.Count());
    }
    static void TellSite(const Shared<MapScavengeData>& site) { Tell("site", site->ID); }
    static void TellSiteClosed() { Tell("site closed"); }
    static void TellNotice(const std::string& text, float) { Tell("notice", text); }
    static std::string GetStep() { return tutorial; }
    // The step is stored while the argument is worked out, so it is already open when the line is
    // written.
    static void TellStep(const std::string& step) { Tell("step", tutorial = step); }
    static void TellStepDone() { Tell("step done"); }
    static void TellRank(const HTTPResponseEndBattle& reply) { Tell("rank", reply.RankBonus); }

// WITNESS(OpenBoxes, TellBoxes) declares the member `asOpenBoxes`, which ties `TellBoxes` to
// `Popups::OpenBoxes`. The function has to be static, because it is called without a fixture.
#define WITNESS(call, function) \
    const InPlaceOf<&Replies::function, decltype(Popups::call)> as##call { Popups::call }
    WITNESS(OpenBoxes, TellBoxes);
    WITNESS(OpenChests, TellChests);
    WITNESS(ShowRewards, TellRewards);
    WITNESS(OpenScavenging, TellSite);
    WITNESS(CloseScavenging, TellSiteClosed);
    WITNESS(ShowNotice, TellNotice);
    WITNESS(GetTutorialStep, GetStep);
    WITNESS(OpenTutorial, TellStep);
    WITNESS(CompleteTutorial, TellStepDone);
    WITNESS(ShowNewRank, TellRank);
};

using Client = ServerApiClient;
// Two empty chests in the profile. Whether they are told as "boxes 2" or "chests 2" shows which
// popup was chosen.
constexpr const char* boxes = R"("uInfo": {"Gamer": {"CurrentChestList": [{}, {}]}})";

}  // namespace

TEST_F(Replies, of_a_broken_service_leave_nobody_waiting) {
    // A failed assertion leaves only this lambda. It keeps the null popup from being used, but the
    // test itself goes on.
    const auto askAgain = [this] {
        scene.Advance(5);
        ASSERT_TRUE(OKPopup::instance);
        OKPopup::instance->OnBackBtnClick();
    };
    told.clear();
    // Status and state keep their defaults, 200 and 0, so the body alone shows that something is
    // wrong.
    const ScriptedService::Reply sorry{"<html>Sorry"};
    service.Answer(
        {sorry, sorry, sorry, sorry, sorry, sorry, {R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Gem": 77}}})"}});
    scene.client.AddBuilding("B_Tent", "");
    scene.client.UpdateTut("Tutorial_9");
    askAgain();
    scene.Settle();
    EXPECT_THAT(told, testing::ElementsAre("added -", "panel hidden"));
    // Gem 77 stands only in the seventh reply, so the client must have asked at least seven times,
    // and the last time for the whole player.
    EXPECT_EQ(service.asked.back(), "/GetUserInfo");
    EXPECT_EQ(scene.user.Gamer->Gem, 77);

    service.Answer({sorry});
    scene.client.UpdateTut("Tutorial_9");
    askAgain();
    askAgain();
    scene.Advance(5);
    EXPECT_FALSE(OKPopup::instance) << "it does not go on asking";
}

TEST_F(Replies, are_brought_into_range) {
    // Without a `Gamer` beforehand, the values checked below can come only from the reply.
    scene.user.Gamer = nullptr;
    // Too large, negative and null entries at once. The null weapon must vanish, which leaves one
    // weapon whose level rises from -5 to 0. Uncut, 2147483647 items would need over 21 million
    // cells of 99.
    service.Answer({{R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Level": 2000000000},
        "ListWeapon": [null, {"Level": -5}], "ListBlueprint": [{"Quantity": 2147483647}],
        "ListVPTT": [{"Quantity": 2147483647}]}})"}});
    scene.client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Level, 1000);
    ASSERT_EQ(scene.user.ListWeapon.Count(), 1);
    EXPECT_EQ(scene.user.ListWeapon.First()->Level, 0);
    EXPECT_EQ(scene.user.ListBlueprint.First()->Quantity, 1000) << "a list shows each by itself";
    EXPECT_EQ(scene.user.ListVPTT.First()->Quantity, 1000000) << "the bag shows a cell for every 99";
}

TEST_F(Replies, show_what_an_action_has_brought) {
    // Months come first. The scene starts at noon of 6 January 2025, so 01/07 lies a day ahead,
    // while 01/06 at noon has been reached and counts as finished.
    const std::string site = R"("MapID": "s", "uInfo": {"listChapter": {"listMapScavenge": [
        {"ID": "s", "FinishTimeSca": "{0}"}]}})";
    const struct {
        std::string what;
        std::function<void(Client&)> ask;
        std::string reply;
        std::vector<std::string> told;
        // In these cases 1 stands for success; the refused ones set another code.
        int code = 1;
    } cases[] = {
        {"a building",
         [](Client& c) { c.AddBuilding("B_Tent", ""); },
         R"("building": {"ID": "t"})",
         {"added t"}},
        {"a refused building",
         [](Client& c) { c.AddBuilding("B_Tent", ""); },
         "",
         {"added -", "panel hidden"},
         4},
        {"a harvest",
         [](Client& c) { c.FinishPlantCrops(); },
         R"("PhanThuongList": [{"Loai": 1, "Count": 5}])",
         {"harvest 1"}},
        {"scavengers on their way",
         [](Client& c) { c.Scavenge({}, false); },
         Format(site, "01/07/2025 12:00:00"),
         {"site closed"}},
        {"scavengers at home",
         [](Client& c) { c.Scavenge({}, true); },
         Format(site, "01/06/2025 12:00:00"),
         {"site s"}},
        {"what they have found",
         [](Client& c) { c.NhanThuongScavenge({}, nullptr); },
         boxes,
         {"site closed", "chests 2"}},
        {"an instant craft",
         [](Client& c) { c.CraftWeapon("W", 1, 1, true); },
         R"("weapon": {"WeaponName": "W"}, "IsInstant": true)",
         {"notice Mes_FinishCraftWeapon"}},
        {"recycled weapons", [](Client& c) { c.RecycleWeapon({"w"}, nullptr); }, boxes, {"boxes 2"}},
        {"a purchase", [](Client& c) { c.BuyShop("OF", {}); }, R"("PhanThuongList": [{}])", {"rewards 1"}},
        {"a refused purchase with boxes", [](Client& c) { c.BuyShop("OF", {}); }, boxes, {"boxes 2"}, 2},
        {"opened boxes", [](Client& c) { c.VerifyMoHop({}); }, "", {"queue"}},
        {"a gift",
         [](Client& c) { c.UseMail({"m"}, false, true); },
         R"("HopPhanThuongList": [{}])",
         {"chests 1"}},
        {"a mission done", [](Client& c) { c.CompleteDailyMission("d", nullptr); }, boxes, {"boxes 2"}},
    };
    // All cases share one scene, so what a reply puts into the profile is still there for the
    // next, apart from the chests.
    for (const auto& each : cases)
        EXPECT_THAT(Hear(each.ask, each.reply, each.code), ElementsAreArray(each.told)) << each.what;
}

TEST_F(Replies, lead_the_tutorial_on) {
    // A reference into the present `Gamer`. It stays valid because the replies in this test carry
    // no "uInfo" that could replace the object.
    std::string& now = scene.user.Gamer->CurTut;
    const auto build = [](Client& client) { client.AddBuilding("B_Vehicle", ""); };
    // The building takes the tutorial from 35 straight to 37, both on the screen and in the
    // profile.
    now = "Tutorial_35";
    EXPECT_THAT(Hear(build), ElementsAreArray({"added -", "step Tutorial_37"}));
    EXPECT_EQ(now, "Tutorial_37");
    // Profile and open step are both set to 65, a step that this building does not end, so nothing
    // new opens.
    now = tutorial = "Tutorial_65";
    EXPECT_THAT(Hear(build), ElementsAreArray({"added -"}));

    const auto finish = [](Client& client) { client.FinishCraftWeapon("w", false); };
    EXPECT_THAT(Hear(finish), ElementsAreArray({"step Tutorial_66"}));
    EXPECT_EQ(now, "Tutorial_66");
    // Now a confirmation is open while the profile is already at 66. Only the first line is
    // compared; what follows it is left free.
    tutorial = "Tutorial_65_Confirm";
    EXPECT_EQ(Hear(finish).front(), "step done");
}

TEST_F(Replies, lead_from_a_battle_to_the_screen_that_follows) {
    // A load that is still under way shows the home base by itself later.
    const struct {
        std::string what, reply;
        int code;
        // Used twice: it puts a loading popup up before the reply, and afterwards says whether
        // that popup must be set to close by itself.
        bool isLoading;
        std::vector<std::string> told;
        GAME_SCREEN screen;
    } cases[] = {
        {"a lost mission at home", R"("Mode": 0)", 1, false, {}, GAME_SCREEN::PlayScreen},
        {"a won mission", R"("Mode": 0, "IsWin": true)", 1, true, {}, GAME_SCREEN::PlayScreen},
        {"a lost mission", R"("Mode": 0)", 1, true, {}, GAME_SCREEN::PlayScreen},
        {"a report that was refused", "", 2, true, {}, GAME_SCREEN::PlayScreen},
        {"a won mini battle",
         R"("Mode": 3, "IsWin": true)",
         1,
         false,
         {"back to base"},
         GAME_SCREEN::PlayScreen},
        {"an arena battle", R"("Mode": 7, "RankBonus": 12)", 1, false, {"rank 12"}, GAME_SCREEN::ArenaScreen},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // The arena case changes the screen, so each case is put back to the battle first.
        ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::PlayScreen);
        if (each.isLoading) LoadScenePopup::CreateEmpty(false, false);
        EXPECT_THAT(
            Hear([](Client& c) { c.EndBattle(New<HTTPRequestEndBattle>(), false); }, each.reply, each.code),
            ElementsAreArray(each.told));
        EXPECT_EQ(ScreenManager::instance().CurrentScreen(), each.screen);
        // Without a load, either no popup may be there or it must not be set to close by itself.
        EXPECT_EQ(each.isLoading, LoadScenePopup::instance && LoadScenePopup::instance->AutoDestroyWhenDone);
        // A popup left over would make the next case look as if a load were under way.
        LoadScenePopup::DestroyPopup();
    }
}

}  // namespace rovane
