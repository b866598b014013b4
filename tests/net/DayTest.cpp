/*
 * Plays through days with the service answering for real, and compares the game's player with the
 * service's at each station. An action often takes two steps: the game changes its own player
 * through user, then client tells the service, which works out the same for itself. If the two
 * disagree on a price, a time or a reward, the comparison names the station. Steps must therefore
 * come in the order in which the game takes them, with Wait where work needs time and gems where
 * it is cut short.
 */
#include "data/FindById.h"
#include "data/PhanThuong.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/OnlineGame.h"
#include "profile/messages/BattleMessages.h"
#include "service/TestGame.h"

namespace rovane {

using testing::IsEmpty;

/// A player of the second chapter with plenty of everything, and room for a better tent and another field.
static std::string Profile() {
    // The new text stops inside the tent's object, as the one it replaces does, so the fields that
    // follow still belong to the tent. If the searched text is no longer in the profile, find
    // gives npos and replace throws, so a changed profile is noticed at once.
    std::string profile = LateProfile();
    constexpr std::string_view tent = R"({"Level": 4, "ID": "B_Tent")";
    profile.replace(profile.find(tent), tent.size(), R"({"Level": 3, "ID": "farm", "Name": "B_Farm"},
        {"Level": 1, "ID": "gate", "Name": "B_SurvivorGate"}, {"Level": 1, "ID": "radio", "Name": "B_RadioTower"},
        {"Level": 1, "ID": "field", "Name": "B_FarmField"}, {"Level": 3, "ID": "B_Tent")");
    constexpr std::string_view people = R"("Survivor": 20)";
    profile.replace(profile.find(people), people.size(), R"("Survivor": 6)");
    return profile;
}

/// A player's day. After each station game and service hold the same player, and nobody has complained.
struct Day : testing::Test {
    // Every test ends with a comparison, even one that makes none itself. The members are still
    // alive here, as they are destroyed after this body.
    ~Day() override { Compare("at night"); }

    // Adds the station to the message, since one test calls this many times. An open popup counts
    // as a complaint, so a step that leaves one behind fails too.
    void Compare(const char* station) {
        EXPECT_THAT(game.GetDifferences(), IsEmpty()) << station;
        EXPECT_EQ(Said<MessagePopup>(), "") << station;
        EXPECT_EQ(Said<OKPopup>(), "") << station;
    }
    /// Taps through all boxes, and takes the first card where there is a choice.
    void OpenBoxes() {
        // The boxes come with a reply, so they have to arrive before they can be gone through.
        game.Settle();
        List<Shared<PhanThuong>> rewards = List<Shared<PhanThuong>>::Empty();
        for (const Shared<PhanThuongHopData>& box : user.Gamer->CurrentChestList)
            for (const Shared<HopData>& entry : box->ListPhanThuong) rewards.Add(entry->ListPt.First());
        // Guards against a step that has brought no box: the rest would then pass without testing
        // anything.
        EXPECT_FALSE(rewards.IsEmpty());
        client.VerifyMoHop(rewards);
        game.Settle();
        EXPECT_TRUE(user.Gamer->CurrentChestList.IsEmpty());
    }

    OnlineGame game{Profile()};
    ServerApiClient& client = game.client;
    UserInfo& user = game.user;
};

// Buildings are tried in both ways, the field finished by waiting and the tent at once for gems.
// The checks on user must give an empty text, which means that the game itself would allow the
// step.
TEST_F(Day, at_the_base) {
    EXPECT_EQ(user.CheckConstructBuilding("B_FarmField"), "");
    client.AddBuilding("B_FarmField", "(3.0, 0.0, 3.0)");
    Compare("a field is begun");
    game.Wait(3600);
    for (const Shared<BuildingInfo>& building : user.GetBuildingsUnderConstruction()) {
        // Finishing returns the experience but does not add it; without this the game would lag
        // behind the service.
        user.ApplyRewards({.exp = user.FinishBuilding(building).exp});
        client.FinishBuilding(building->ID);
    }
    Compare("it is done");

    const Shared<BuildingInfo> tent = user.FindBuilding("B_Tent");
    EXPECT_EQ(user.UpgradeBuilding(tent->ID, false), "");
    client.UpgradeBuilding(tent->ID, false);
    Compare("a larger tent");
    const auto work = user.FinishBuilding(user.FindBuilding("B_Tent"));
    // No time has passed since the upgrade began, so finishing must cost something; at a price of
    // 0 the payment below would prove nothing.
    EXPECT_GT(work.gems, 0);
    EXPECT_EQ(user.PayCost({.gems = work.gems}), "");
    user.ApplyRewards({.exp = work.exp});
    client.FinishBuilding(tent->ID);
    Compare("gems finish it");

    EXPECT_EQ(user.PlantCrops("Carrot"), "");
    client.PlantCrops("Carrot");
    Compare("carrots");
    game.Wait(24 * 3600);
    // Taken before the harvest, because equality with the service alone would also hold if both
    // had added nothing.
    const std::int64_t food = user.Gamer->Food;
    EXPECT_EQ(user.FinishPlantCrops(), "");
    client.FinishPlantCrops();
    Compare("a harvest");
    EXPECT_GT(user.Gamer->Food, food);

    client.BuyVPTT("VP_Loa1", 1);
    Compare("a call over the radio");
    EXPECT_EQ(user.CollectWaitingSurvivors(), "");
    client.ArrivedSurFromGate();
    Compare("people at the gate");
}

TEST_F(Day, with_a_refusal_that_puts_the_game_right) {
    // Changed in the game alone, so the service still has level 3 and refuses the upgrade. No
    // comparison is made here; the one at the end of the test shows that the refusal has brought
    // the level back, and that no popup is left after three seconds.
    user.FindBuilding("B_Tent")->Level = 4;  // the game takes it for done
    client.UpgradeBuilding("B_Tent", true);
    game.Advance(3);
}

TEST_F(Day, that_ends_while_he_looks_at_something) {
    // No call is made for the player between the comparisons. Whatever the change of day requires,
    // the game has to notice and fetch by itself.
    MoveClock(TimeSpan::FromHours(12));
    Compare("at midnight");
    MoveClock(TimeSpan::FromDays(7));
    Compare("a new season");
    EXPECT_GT(user.ServerCfg->TimeEndPVPSeason, ServerNow());
}

TEST_F(Day, that_ends_while_the_line_is_dead) {
    // The old end of the season tells whether the game has heard of the new one.
    const std::int64_t season = user.ServerCfg->TimeEndPVPSeason.ticks;
    game.Order("off");
    MoveClock(TimeSpan::FromDays(7));
    game.Settle();
    EXPECT_EQ(Said<OKPopup>(), "") << "he has done nothing";
    EXPECT_FALSE(client.IsWaiting());
    game.Order("on");
    game.Settle();
    EXPECT_EQ(user.ServerCfg->TimeEndPVPSeason.ticks, season) << "nor is the service asked without a pause";
    // The failed attempt is not repeated as soon as the line is back; after five more minutes the
    // game asks again and gets the new season.
    MoveClock(TimeSpan::FromMinutes(5));
    game.Settle();
    EXPECT_GT(user.ServerCfg->TimeEndPVPSeason, ServerNow());
    game.Wait(0);  // its counters began while the line was dead

    // This time the line works but the answer to GetUserInfo is lost. The next ordinary request,
    // which sets the tutorial to what it already is, has to bring the game up to date.
    game.Order("drop /GetUserInfo");
    MoveClock(TimeSpan::FromDays(7));
    game.Settle();
    client.UpdateTut(user.Gamer->CurTut);
    Compare("the new day was told, but nobody heard it");
}

TEST_F(Day, in_the_workshops) {
    client.CraftWeapon("HANDGUN_BASIC1", 2, 2, false);
    Compare("a pistol is begun");
    // Copied, as the weapon leaves the list of those being made once it is finished, while later
    // steps still need its ID.
    const std::string pistol = user.GetCraftingWeapons().First()->WeaponID;
    game.Wait(3600);
    EXPECT_EQ(user.FinishCraftWeapon(user.GetCraftingWeapons().First()).refusal, "");
    client.FinishCraftWeapon(pistol, false);
    Compare("it is done");
    EXPECT_EQ(user.UpgradeWeapon(pistol, false).refusal, "");
    client.UpgradeWeapon(pistol, false);
    Compare("a better one");
    // No waiting before this one, so gems pay for the rest of the work, unlike the making of the
    // pistol above.
    EXPECT_EQ(user.FinishUpgradeWeapon(pistol).refusal, "");
    client.FinishUpgradeWeapon(pistol);
    Compare("gems finish it");
    client.RecycleWeapon({pistol}, nullptr);
    OpenBoxes();
    Compare("and it is taken apart");

    client.CraftVehicle("ATV_B1", 1, 1, false);
    Compare("a quad is begun");
    const std::string quad = user.GetCraftingVehicles().First()->ID;
    // The quad is finished at once, which the service is told with true; after the day's wait
    // further down it is false.
    EXPECT_EQ(user.FinishCraftVehicle(quad).refusal, "");
    client.FinishCraftVehicle(quad, true);
    Compare("gems finish it");
    EXPECT_EQ(user.UpgradeVehicle(quad, false).refusal, "");
    client.UpgradeVehicle(quad, false);
    game.Wait(24 * 3600);
    EXPECT_EQ(user.FinishUpgradeVehicle(quad).refusal, "");
    client.FinishUpgradeVehicle(quad, false);
    Compare("a better one");
}

TEST_F(Day, of_trade_and_scavenging) {
    client.BuyShop("OF_Welcome", ShopConfig::EShopItemType::Special);
    OpenBoxes();
    Compare("the shop");
    const auto parts = PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 10, "VP_Gun_Part");
    // The game works out the price from name, count and current chapter, and books it as food. The
    // service is sent the parts without a price, so the comparison also checks that both come to
    // the same sum.
    const int price = GameConfig::GetSellPrice(parts->Name, parts->Count, user.GetCurrentChapter()->Idx);
    EXPECT_EQ(user.PayCost({parts}), "");
    user.ApplyRewards({.food = price});
    client.SellInventoryItem({parts});
    Compare("parts are sold");

    client.ScanScavenge(1, "Chapter2", false);
    game.Settle();
    const std::string id = user.listChapter->listMapScavenge.First()->ID;
    // Looks the place up anew at each use. Replies may put other objects into the list, and one
    // kept from before would no longer show the state or the rewards.
    const auto site = [&] { return FindById(&MapScavengeData::ID, id, user.listChapter->listMapScavenge); };
    client.Scavenge(*site(), false);
    Compare("they are on their way");
    game.Wait(24 * 3600);
    client.NhanThuongScavenge(*site(), site()->ListPhanThuong.First());
    OpenBoxes();
    Compare("they are back");
}

TEST_F(Day, on_the_road) {
    const auto column = user.CreateFormationInfo(user.GetDefaultFormation(), LoaiDoiHinh::Default);
    EXPECT_EQ(user.SaveFormation(column), "");
    client.SaveDoiHinh(column);
    Compare("the column");

    const auto start = New<HTTPRequestGoToMission>();
    start->MapData = user.GetLatestMap();
    start->DoiHinhData = user.GetDefaultFormation();
    start->ListVehicleEnter = user.GetFormationVehicleIds();
    // Set before the request, as the app's battle code is compared with the player's below and
    // then goes into the signature.
    game.app->SetBattleMap("Chapter2", start->MapData);
    client.GoToMission(start);
    Compare("a mission");
    EXPECT_EQ(game.app->GetBattleCode(), user.Gamer->BattleCode);

    const auto report = New<HTTPRequestEndBattle>();
    report->MapID = user.Gamer->CurrentMission;
    report->IsWin = true;
    report->NumZombieKill = 20;
    // The signature is made from the same outcome as the report: won, 20 kills and its mode.
    // Whoever changes a figure above must change it here as well.
    report->BattleCode = GameConfig::MakeBattleSignature(game.app->GetBattleCode(), user.GID, report->MapID,
                                                         true, 20, 0, report->Mode);
    client.EndBattle(report, false);
    OpenBoxes();
    Compare("it is won");
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C3L1");  // it was the only one of its chapter

    client.FindMatchPvP();
    game.Settle();
    // Stops the test here when no opponent was found, since the match is dereferenced below.
    ASSERT_TRUE(OnlineGame::match);
    const int wins = user.pvpSeasonData->Win;
    client.EndPvPBattle(BattleVehicleData::CreateList(user, LoaiDoiHinh::Default), 3,
                        OnlineGame::match->MapName, true);
    Compare("the arena");
    EXPECT_EQ(user.pvpSeasonData->Win, wins + 1);
}

}  // namespace rovane
