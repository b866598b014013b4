/*
 * Checks what the service gives, takes and refuses when a player buys, sells, crafts, ends
 * missions, reads letters and sends out scouts. A test sends requests through TestGame, where an
 * empty key means done and another text names the refusal, and then looks at the player that the
 * reply has brought up to date. Where the game acts before it asks, the test applies the same rule
 * to the player first and then expects no differences. Steps build on one another: gems, parts and
 * daily chances used by one are missing for the next, so their order cannot be changed freely.
 */
#include <set>

#include "core/Json.h"
#include "data/FindById.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/TestGame.h"

namespace rovane {

using testing::IsEmpty;
using Tab = ShopConfig::EShopItemType;

// Each test gets a new fixture and so a new game with the full LateProfile. `user` must stand
// after `game`, from which it is bound.
struct ServiceTrade : testing::Test {
    TestGame game{LateProfile()};
    UserInfo& user = *game.user;

    std::string Buy(const std::string& code, Tab tab) {
        HTTPRequestBuyShop request;
        request.CodeName = code;
        request.ItemType = tab;
        return game.Send("/BuyShop", request);
    }
    std::string Complete(const std::string& mission) {
        HTTPRequestCompleteDailyMission request;
        request.MissionID = mission;
        return game.Send("/CompleteDailyMission", request);
    }
    // No test here opens a chest, so this number only grows, by one for each request that brought
    // one.
    int CountBoxes() const { return user.Gamer->CurrentChestList.Count(); }
};

TEST_F(ServiceTrade, offers_end_and_sell_once) {
    EXPECT_EQ(Buy("OF_Parts", Tab::Daily), "");
    // 90 from the profile and 12 from the offer.
    EXPECT_EQ(user.FindItem("VP_Blunt_Part")->Quantity, 102);  // without a chest it is his at once
    EXPECT_EQ(Buy("OF_Parts", Tab::Daily), "Mes_InvalidRequest");
    EXPECT_EQ(Buy("OF_Parts", Tab::Special), "Mes_InvalidRequest");
    EXPECT_EQ(Buy("OF_Welcome", Tab::Special), "");
    EXPECT_EQ(user.Gamer->ChestSrc, "SHOP");
    EXPECT_EQ(CountBoxes(), 1);  // its chest holds what comes with it, too
    std::vector<std::int64_t> food;
    for (const Shared<HopData>& each : user.Gamer->CurrentChestList.First()->ListPhanThuong)
        if (each->ListPt.First()->Loai == LoaiPhanThuong::Food) food.push_back(each->ListPt.First()->Count);
    // One entry of 350, not two of 150 and 200: food from both sources must be added up within the
    // chest.
    EXPECT_THAT(food, testing::ElementsAre(150 + 200)) << "its own and what comes with it";
    EXPECT_EQ(Buy("StoreOffer_FullFood", Tab::Food), "");
    // The offer fills the store from 5000 up to MaxFood. With nothing left to fill, the same offer
    // is refused below.
    EXPECT_EQ(user.Gamer->Food, 10000);
    // The three accepted purchases cost 350 gems together, 20 of them for OF_Parts. The refused
    // ones cost nothing.
    EXPECT_EQ(user.Gamer->Gem, 5000 - 20 - 30 - 300);
    EXPECT_EQ(Buy("StoreOffer_FullFood", Tab::Food), "Mes_InvalidRequest");
    for (const auto& banner : user.ShopData->ListBannerOffer)
        EXPECT_NE(banner->SpecialOfferName, "OF_Welcome");

    // Copied now, since replies after the wait may change ShopData.
    const std::string progress = user.ShopData->ProcessDangBan;
    game.Wait(4 * 24 * 3600);
    // Refused after four days, yet its reply brings the offers of the new day, which the next
    // lines read.
    EXPECT_EQ(Buy("OF_Welcome", Tab::Special), "Mes_InvalidRequest");
    EXPECT_EQ(user.ShopData->ListDailyOffer.Count(), 3);
    EXPECT_EQ(Buy(user.ShopData->ListDailyOffer.First()->CodeName, Tab::Daily), "");  // another day's
    EXPECT_EQ(Buy(progress, Tab::Progress), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    game.Wait(24 * 3600);
    EXPECT_EQ(Buy("OF_Toolbox", Tab::Store), "");
    EXPECT_TRUE(user.ShopData->ListProcessDangCo.IsEmpty()) << "no banner shows what he has bought";
}

TEST_F(ServiceTrade, the_shelf_never_brings_the_same_twice_running) {
    // A set ignores the order, so the same offers merely shuffled would count as unchanged.
    const auto look = [this] {
        std::set<std::string> shelf;
        for (const auto& offer : user.ShopData->ListDailyOffer) shelf.insert(offer->CodeName);
        return shelf;
    };
    for (int day = 0; day < 20; ++day) {
        const std::set<std::string> before = look();
        game.Wait(24 * 3600);
        // The answer does not matter here. The request is needed because only a reply brings the
        // new shelf to the player.
        Buy("OF_Toolbox", Tab::Store);  // whatever he asks for, the service looks at its shelf first
        EXPECT_NE(look(), before) << "day " << day;
    }
}

TEST_F(ServiceTrade, by_and_by_the_shelf_brings_the_best_chest) {
    // Starts as a refusal so that the loop is entered at all.
    std::string refusal = "Mes_InvalidRequest";
    // 21 tries, 8 hours apart, cover hours 0 to 160, which is within one week. The first accepted
    // purchase ends the loop and leaves the key empty.
    for (int i = 0; i < 21 && !refusal.empty(); ++i) {
        refusal = Buy("OF_Harbour", Tab::Daily);
        game.Wait(8 * 3600);
    }
    EXPECT_EQ(refusal, "");
}

TEST_F(ServiceTrade, a_request_counts_once_however_often_it_comes) {
    // Ask now sends this number with each request until it is changed, as a game does that has
    // heard no reply and tries again.
    game.number = "first";
    EXPECT_EQ(Buy("OF_Toolbox", Tab::Store), "");
    EXPECT_EQ(Buy("OF_Toolbox", Tab::Store), "");
    // 5000 - 70: the second request with the same number was answered but not paid for again.
    EXPECT_EQ(user.Gamer->Gem, 4930);
    EXPECT_EQ(CountBoxes(), 1);
    game.number = "second";  // the same text, yet another purchase
    EXPECT_EQ(Buy("OF_Toolbox", Tab::Store), "");
    // 4930 - 70: what makes a purchase a new one is its number, not its text.
    EXPECT_EQ(user.Gamer->Gem, 4860);
    EXPECT_EQ(CountBoxes(), 2);

    // Had the service kept its first reply and repeated it word for word, it would say 4930, and
    // merging it would undo the second purchase in the game.
    game.number = "first";
    EXPECT_EQ(Buy("OF_Toolbox", Tab::Store), "");
    EXPECT_EQ(user.Gamer->Gem, 4860) << "a late reply tells what he has now";

    // Nor is a refused one carried out when it comes again on a better day.
    for (const char* each : {"a", "b", "c", "d"}) {
        // "a", "b" and "c" use up the three adverts of the day, so "d" is refused.
        game.number = each;
        game.Send("/WatchAdsRuongDaily", HTTPRequestBase());
    }
    game.Wait(24 * 3600);
    // The number is still "d". A new day would allow the advert, but this number has had its
    // answer and keeps it.
    EXPECT_EQ(game.Send("/WatchAdsRuongDaily", HTTPRequestBase()), "Mes_InvalidRequest");
    // Empty again, so Ask draws a new number and the same request is accepted.
    game.number = "";
    EXPECT_EQ(game.Send("/WatchAdsRuongDaily", HTTPRequestBase()), "");
}

TEST_F(ServiceTrade, an_advert_brings_a_chest_three_times_a_day) {
    for (int i = 0; i < 3; ++i) EXPECT_EQ(game.Send("/WatchAdsRuongDaily", HTTPRequestBase()), "");
    EXPECT_EQ(game.Send("/WatchAdsRuongDaily", HTTPRequestBase()), "Mes_InvalidRequest");
    // The refused fourth advert has added no chest.
    EXPECT_EQ(CountBoxes(), 3);
    EXPECT_EQ(user.Gamer->CurrentChestList.First()->HopName, "Chest_Iron");
    game.Wait(24 * 3600);
    EXPECT_EQ(game.Send("/WatchAdsRuongDaily", HTTPRequestBase()), "");
}

TEST_F(ServiceTrade, goods_are_sold_for_food) {
    HTTPRequestSellInventoryItem request;
    request.ListInventoryItem = {PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 10, "VP_Gun_Part")};
    // The game's side of the sale: 10 parts go and 70 food come, before the service is asked to do
    // the same.
    EXPECT_EQ(user.PayCost(request.ListInventoryItem), "");
    user.ApplyRewards({.food = 70});
    EXPECT_EQ(game.Send("/SellInventoryItem", request), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    // A negative count, if simply subtracted, would give him parts instead of taking them.
    request.ListInventoryItem = {PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, -10, "VP_Gun_Part")};
    EXPECT_EQ(game.Send("/SellInventoryItem", request), "Mes_InvalidRequest");
    // 90 - 10 leaves 80, so 81 is just one too many.
    request.ListInventoryItem = {PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 81, "VP_Gun_Part")};
    EXPECT_EQ(game.Send("/SellInventoryItem", request), "Mes_NotEnoughItem");
    // The entry of 81 is still in the list, yet the answer is no longer Mes_NotEnoughItem: a list
    // of 10,001 entries is turned down as a request, not for want of goods.
    for (int i = 0; i < 10'000; ++i)
        request.ListInventoryItem.Add(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1, std::to_string(i)));
    EXPECT_EQ(game.Send("/SellInventoryItem", request), "Mes_InvalidRequest");
}

TEST_F(ServiceTrade, weapons_are_made_raised_and_taken_apart) {
    HTTPRequestCraftVehicle craft;
    craft.CraftCodeName = "HANDGUN_BASIC1";
    craft.Level = 2;
    // The profile has this blueprint with BaseLevel 2, and the weapon must get that and not the 9
    // asked for.
    craft.BaseLevel = 9;  // the blueprint says what it is
    const auto made = game.Ask<HTTPResponseCraftWeapon>("/CraftWeapon", craft).weapon;
    ASSERT_TRUE(made);
    EXPECT_EQ(made->BaseLevel, 2);
    // The first weapon is still in work, and a second one must wait for it.
    EXPECT_EQ(game.Send("/CraftWeapon", craft), "Mes_ChiCraftDc1Weapon");
    HTTPRequestFinishCraft finish;
    finish.Id = made->WeaponID;
    EXPECT_EQ(game.Send("/FinishCraftWeapon", finish), "");
    EXPECT_EQ(game.Send("/FinishCraftWeapon", finish), "");  // timer and button may both do it
    // Finishing twice is accepted but has no second effect: the level is still 2.
    EXPECT_EQ(user.ListWeapon.Last()->Level, 2);

    HTTPRequestUpgradeWeapon upgrade;
    upgrade.WeaponID = made->WeaponID;
    // The game raises the weapon on its own first. If the service then used another price or
    // duration, GetDifferences would name the section.
    EXPECT_EQ(user.UpgradeWeapon(made->WeaponID, false).refusal, "");
    EXPECT_EQ(game.Send("/UpgradeWeapon", upgrade), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    HTTPRequestRecycle recycle;
    recycle.lWData = {made->WeaponID};
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "Mes_CantRecycleWeaponUpgrading");
    game.Wait(3600);
    HTTPRequestFinishWeapon done;
    done.WeaponID = made->WeaponID;
    EXPECT_EQ(game.Send("/FinishUpgradeWeapon", done), "");
    // The profile starts this mission at CountProcess 1, so a single finished upgrade reaches its
    // goal.
    EXPECT_EQ(Complete("tools"), "");  // that was the second weapon
    EXPECT_EQ(CountBoxes(), 1);

    recycle.lWData = {user.ListWeapon.First()->WeaponID};
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "Mes_CantRecycleWeaponInDoiHinh");
    // A blueprint is found by name and level, so the level must be set as well. Of 3 copies the
    // crafting used one, and these are the 2 that are left.
    const auto blueprint = PhanThuong::Make(LoaiPhanThuong::Scrap, 2, "HANDGUN_BASIC1");
    blueprint->Level = 2;
    // Starts a second upgrade that no request finishes. The recycling below must see by the time
    // alone that it has ended, while the same request was refused during the first upgrade.
    EXPECT_EQ(game.Send("/UpgradeWeapon", upgrade), "");
    game.Wait(7200);  // the work has ended, and nobody has looked
    recycle.lWData = {made->WeaponID};
    recycle.ListBlueprint = {blueprint};
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "");
    EXPECT_EQ(user.FindBlueprint("HANDGUN_BASIC1", 2)->Quantity, 0);
    // The weapon made here is gone again, and those he began with remain.
    EXPECT_EQ(user.ListWeapon.Count(), 3);
    // One from the mission "tools" and one from the recycling.
    EXPECT_EQ(CountBoxes(), 2);
}

TEST_F(ServiceTrade, the_last_weapon_stays) {
    HTTPRequestSaveDoiHinh column;
    // Takes all weapons out of the column. Otherwise the answer would be
    // Mes_CantRecycleWeaponInDoiHinh and the rule of the last weapon would not be reached.
    column.DHInfo = DoiHinhInfo::CreateDoiHinhInfo(UserInfo::Column::Empty(), LoaiDoiHinh::Default);
    EXPECT_EQ(game.Send("/SaveDoiHinh", column), "");
    HTTPRequestRecycle recycle;
    for (const Shared<WeaponData>& each : user.ListWeapon) recycle.lWData.Add(each->WeaponID);
    const int all = user.ListWeapon.Count();
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "Mes_LastWeapon");
    // The request is refused as a whole: it does not take weapons until one is left.
    EXPECT_EQ(user.ListWeapon.Count(), all);

    // With one weapon fewer in the list, one stays behind, and the same request is fine.
    recycle.lWData.RemoveAt(0);
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "");
    recycle.lWData = {user.ListWeapon.First()->WeaponID};
    EXPECT_EQ(game.Send("/RecycleWeapon", recycle), "Mes_LastWeapon");
    EXPECT_EQ(user.ListWeapon.Count(), 1);
}

TEST_F(ServiceTrade, vehicles_are_made_and_raised) {
    HTTPRequestCraftVehicle craft;
    craft.CraftCodeName = "ATV_B1";
    craft.Level = craft.BaseLevel = 1;
    const auto made = game.Ask<HTTPResponseCraftVehicle>("/CraftVehicle", craft).vehicle;
    ASSERT_TRUE(made);
    game.Wait(3600);
    HTTPRequestFinishCraft finish;
    finish.Id = made->ID;
    EXPECT_EQ(game.Send("/FinishCraftVehicle", finish), "");
    HTTPRequestUpdateVehicleInfo upgrade;
    upgrade.VehicleID = made->ID;
    // As with weapons, the game raises the vehicle first and the service follows.
    EXPECT_EQ(user.UpgradeVehicle(made->ID, false).refusal, "");
    EXPECT_EQ(game.Send("/UpgradeVehicle", upgrade), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    // The upgrade has begun but not ended, so it does not count for the mission yet.
    EXPECT_EQ(Complete("garage"), "Mes_InvalidRequest");
    EXPECT_EQ(game.Send("/FinishCraftVehicle", finish), "") << "the base ends an upgrade like this";
    EXPECT_EQ(Complete("garage"), "");
    EXPECT_EQ(game.Send("/UpgradeVehicle", upgrade), "");
    EXPECT_EQ(game.Send("/FinishUpgradeVehicle", upgrade), "");
    // Made at level 1 and raised twice, so each of the two ways to finish an upgrade has added
    // exactly one level.
    EXPECT_EQ(user.ListVehicle.Last()->Level, 3);
}

TEST_F(ServiceTrade, missions_pay_when_their_goal_is_reached) {
    EXPECT_EQ(Complete("find"), "Mes_InvalidRequest");
    // Brings 12 of each part on top of the 8 and 0 already counted. Bought parts count like found
    // ones.
    EXPECT_EQ(Buy("OF_Parts", Tab::Daily), "");  // wherever he found them
    EXPECT_EQ(Complete("find"), "");
    EXPECT_EQ(Complete("find"), "Mes_DailyMissionNotExist");
    EXPECT_EQ(Complete("trade"), "");
    // The trade has taken the only VP_CaRot of the profile.
    EXPECT_EQ(user.FindItem("VP_CaRot")->Quantity, 0);
    EXPECT_EQ(user.Gamer->ChestSrc, "DAILY_MISSION");
}

TEST_F(ServiceTrade, missions_end_with_their_day_but_pay_what_was_done) {
    EXPECT_EQ(Buy("OF_Parts", Tab::Daily), "");
    // Counted before the day ends, as the letter comes with the first request after it.
    const int mails = user.ListMail.Count();
    game.Wait(24 * 3600);
    EXPECT_EQ(Complete("find"), "Mes_DailyMissionNotExist");
    EXPECT_EQ(Complete("trade"), "Mes_DailyMissionNotExist");
    // "trade" could have been completed but was not, so it ends without pay and without taking its
    // goods. Only "find" had reached its goal, hence a single letter below.
    EXPECT_GT(user.FindItem("VP_CaRot")->Quantity, 0);
    ASSERT_EQ(user.ListMail.Count(), mails + 1);
    HTTPUseMailRequest take;
    take.ListID = {user.ListMail.Last()->ID};
    const int boxes = CountBoxes();
    EXPECT_EQ(game.Send("/UseMail", take), "");
    EXPECT_EQ(CountBoxes(), boxes + 1);  // a chest with gems in it, too
}

TEST(ServiceMissions, nobody_is_asked_for_a_better_vehicle_when_all_are_at_their_best) {
    // His only vehicle is at level 18, so a mission to raise one could never be completed.
    TestGame game(R"({"ListVehicle": [{"Name": "Bus_B1", "Level": 18}]})");
    for (int day = 0; day < 30; ++day) {  // each draws others
        game.Wait(24 * 3600);
        // Without this request game.user would keep the missions of the day before.
        game.Ask("/GetUserInfo", HTTPRequestGetUserInfo());
        EXPECT_EQ(game.user->ListDailyMission.Count(), 3) << day << ": another job takes its place";
        for (const Shared<DailyMissionInfo>& mission : game.user->ListDailyMission)
            EXPECT_NE(mission->MissionType, EDailyMissionType::UpgradeVehicle) << day;
    }
}

struct ServiceWaits : testing::Test {
    // Two waits without isNew and one with it. That flag is the only thing besides the ID that
    // sets the third apart.
    TestGame game{R"({"ListDailyMission": [
        {"ID": "seen", "MissionName": "DM_Wait", "MissionType": "Wait"},
        {"ID": "seen too", "MissionName": "DM_Wait", "MissionType": "Wait"},
        {"ID": "unseen", "MissionName": "DM_Wait", "MissionType": "Wait", "isNew": true}]})"};
};

TEST_F(ServiceWaits, no_letter_tells_of_a_wait_that_he_has_never_looked_at) {
    game.Wait(24 * 3600);
    game.Login("tent");
    ASSERT_EQ(game.user->ListMail.Count(), 1);
    // The content of a letter is itself JSON within a string, so it is read in a second step.
    const auto paid = Json::Read<MailQuaTangContent>(game.user->ListMail.First()->Content).ListPT;
    ASSERT_EQ(paid.Count(), 2);
    // 3 for each of the two waits he has seen, in one entry. If the third one paid as well, there
    // would be 9.
    EXPECT_EQ(paid.First()->Count, 3 + 3) << "those of the same kind are added up";
}

TEST_F(ServiceWaits, a_present_stays_until_it_is_taken) {
    const auto come = [this] {
        game.Wait(24 * 3600);
        game.Login("tent");
    };
    for (int day = 0; day < 30; ++day) {
        come();
        ASSERT_FALSE(game.user->ListMail.IsEmpty()) << "on day " << day;
        // He comes once a day, so a letter with more than a day left is still there at his next
        // visit.
        EXPECT_GT(game.user->ListMail.First()->RemoveTime, ServerNow() + TimeSpan::FromDays(1));
    }
    HTTPUseMailRequest take;
    // The ID is kept here because the first letter in the list may be another one later.
    take.ListID = {game.user->ListMail.First()->ID};
    EXPECT_EQ(game.Send("/UseMail", take), "");
    EXPECT_EQ(game.user->Gamer->ChestSrc, "MAIL");
    for (int day = 0; day < 8; ++day) come();
    EXPECT_EQ(FindById(&MailData::ID, take.ListID.First(), game.user->ListMail), nullptr);
}

TEST_F(ServiceTrade, scouts_find_missions_until_the_map_is_full) {
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter2";
    for (int i = 0; i < 3; ++i) {
        // Ask and not Send: on success ErrorMsg carries the ID of the map that was found, and Send
        // would return an empty text instead.
        const auto reply = game.Ask("/ScanMission", scan);
        const auto found = FindById(&MapData::ID, reply.ErrorMsg, user.listChapter->listMaps);
        ASSERT_TRUE(found);
        EXPECT_EQ(found->Status, "true");
    }
    EXPECT_EQ(game.Send("/ScanMission", scan), "Mes_InvalidRequest");
    HTTPResetForay reset;
    // The three free scans are used up, and a fourth costs 20 gems.
    scan.isGem = true;
    EXPECT_EQ(game.Send("/ScanMission", scan), "");
    EXPECT_EQ(user.Gamer->Gem, 4980);
    EXPECT_EQ(game.Send("/ScanMission", scan), "Mes_NothingToScout");
    // The scan that found no room on the map was refused before any gems were taken.
    EXPECT_EQ(user.Gamer->Gem, 4980);

    HTTPWatchAdsForay advert;
    advert.IsFood = true;
    EXPECT_EQ(game.Send("/WatchAdsForay", advert), "");
    // The advert gives one scan back. The reset below brings the count to 3 and costs another 20
    // gems.
    EXPECT_EQ(user.GetDailyActivity()->MissionScanCount, 1);
    reset.IsResetFood = true;
    EXPECT_EQ(game.Send("/ResetForay", reset), "");
    EXPECT_EQ(user.GetDailyActivity()->MissionScanCount, 3);
    EXPECT_EQ(user.Gamer->Gem, 4960);
}

TEST_F(ServiceTrade, scavengers_go_and_come_back_with_one_thing) {
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter1";
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "Mes_CantScavengeThisChapter");
    scan.chapterName = "Chapter2";
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "");
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "Mes_InvalidRequest");  // the radio must cool down
    ASSERT_EQ(user.listChapter->listMapScavenge.Count(), 3);

    // Held for the whole test: the list loses this site once its find is taken, but its reward is
    // still compared after that.
    const Shared<MapScavengeData> site = user.listChapter->listMapScavenge.First();
    HTTPRequestScavenge go;
    go.MapID = site->ID;
    EXPECT_EQ(game.Send("/Scavenge", go), "");
    EXPECT_EQ(user.Gamer->Survivor, 20 - site->Survivor);
    HTTPRequestNhanThuongScavenge take;
    take.MapID = site->ID;
    // A clone, so that the 5000 written into it does not change the site, which must keep the true
    // count.
    take.PtData = site->ListPhanThuong.First()->Clone();
    take.PtData->Count = 5000;
    // The team is still out, so there is nothing to take yet.
    EXPECT_EQ(game.Send("/NhanThuongScavenge", take), "Mes_InvalidRequest");
    // Ends the trip at once for gems.
    go.Instant = true;
    EXPECT_EQ(game.Send("/Scavenge", go), "");
    EXPECT_LT(user.Gamer->Gem, 5000);
    EXPECT_EQ(game.Send("/NhanThuongScavenge", take), "");
    // The request asked for 5000, but the chest holds what the site itself offers.
    EXPECT_EQ(user.Gamer->CurrentChestList.First()->ListPhanThuong.First()->ListPt.First()->Count,
              site->ListPhanThuong.First()->Count);
    EXPECT_EQ(user.Gamer->Survivor, 20);
    EXPECT_EQ(user.listChapter->listMapScavenge.Count(), 2);
    EXPECT_EQ(game.Send("/NhanThuongScavenge", take), "Mes_InvalidRequest");
}

TEST_F(ServiceTrade, nobody_rests_from_looking_for_places_while_all_teams_are_out) {
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter2";
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "");
    // Lets the radio cool down, and the second wait does so again, so that the refusals below come
    // from the teams and not from the radio.
    game.Wait(10 * 60);
    HTTPRequestScavenge go;
    for (int i = 0; i < 3; ++i) {
        go.MapID = user.listChapter->listMapScavenge[i]->ID;
        EXPECT_EQ(game.Send("/Scavenge", go), "");
    }
    game.Wait(10 * 60);
    const DateTime looked = user.Gamer->LastScavengeScout;
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "GUI_MaxScavenge");
    // An hour later the teams are back. The scan is still refused, but with another key, until
    // their finds are taken.
    game.Wait(3600);
    EXPECT_EQ(game.Send("/ScanScavenge", scan), "GUI_Scavenge_Completed") << "what they bring comes first";
    // A refused scan must not set the time anew, or he would have to wait for the radio after
    // getting nothing.
    EXPECT_EQ(user.Gamer->LastScavengeScout, looked);
}

}  // namespace rovane
