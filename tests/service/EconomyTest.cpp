/*
 * Plays the life of the base against the service: buildings, stores, fields and newcomers, and a
 * clock that goes wrong. Where a step is tested on both sides, a method of the player is called
 * first and the matching request follows, and GetDifferences() then compares the outcome. Other
 * steps only send the request and look for its effect in the player, whom the reply has to reach.
 * Time moves only through Wait(), so each timer needs a wait that is long enough before it is
 * finished.
 */
#include "data/FindById.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/RadioInfo.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/TestGame.h"

namespace rovane {

using testing::IsEmpty;

// In these tests the game acts first, as it does when somebody plays, and then tells the service. After each
// station both must hold the same player.

struct ServiceEconomy : testing::Test {
    // The tests count on these numbers: 5000 gems, 3 survivors, a single VP_Loa1 and a daily
    // mission for harvests whose progress is followed below.
    static constexpr const char* rich = R"({"Gamer": {"Gem": 5000, "Food": 700, "Survivor": 3, "Level": 3},
        "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": 90}, {"Name": "VP_Gun_Part", "Quantity": 90},
                     {"Name": "VP_Car_Part", "Quantity": 90}, {"Name": "VP_Loa1", "Quantity": 1}],
        "ListBlueprint": [{"Name": "HANDGUN_BASIC1", "Level": 1, "BaseLevel": 1, "Quantity": 2},
                          {"Name": "ATV_B1", "Level": 1, "BaseLevel": 1, "Quantity": 1}],
        "ListDailyMission": [{"MissionName": "DM_Farm", "MissionType": "Farm"}]})";
    TestGame game{rich};
    UserInfo& user = *game.user;

    // Only asks the service; the player learns of the new building from the reply. The result is
    // empty on success.
    std::string Build(const std::string& name, const std::string& position) {
        HTTPRequestAddBuilding request;
        request.BuildingName = name;
        request.Position = position;
        return game.Send("/AddBuilding", request);
    }
    /// Timers that have run out, as the base finishes them.
    void FinishBuildings() {
        // Finishes each building on the player's side first and then reports it. FinishBuilding()
        // hands back the experience, which has to be applied separately, or the player would fall
        // behind the service. Call it only after a Wait() that covers the building time.
        for (const Shared<BuildingInfo>& building : user.GetBuildingsUnderConstruction()) {
            const auto work = user.FinishBuilding(building);
            user.ApplyRewards({.exp = work.exp});
            HTTPRequestUpgradeBuilding request;
            request.BuildingID = building->ID;
            EXPECT_EQ(game.Send("/FinishBuilding", request), "");
        }
    }
};

TEST_F(ServiceEconomy, buildings_are_paid_built_raised_and_moved) {
    EXPECT_EQ(Build("B_WeaponWorkshop", "(12.0, 0.0, 3.0)"), "UpgradeHeadquaterToUnlock");
    const std::int64_t food = user.Gamer->Food;

    // This request type serves for upgrades as well as for moves; an upgrade fills in the ID
    // alone.
    HTTPRequestUpdateBuildingPoisition upgrade;
    upgrade.BuildingID = user.FindBuilding("B_Headquarters")->ID;
    EXPECT_EQ(user.UpgradeBuilding(upgrade.BuildingID, false), "");
    EXPECT_EQ(game.Send("/UpgradeBuilding", upgrade), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    game.Wait(30);
    FinishBuildings();
    EXPECT_EQ(user.FindBuilding("B_Headquarters")->Level, 2);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    EXPECT_EQ(Build("B_WeaponWorkshop", "(12.0, 0.0, 3.0)"), "");
    // Refused because the workshop is still being built.
    EXPECT_EQ(Build("B_Vehicle", "(12.0, 0.0, -6.0)"), "Mes_ChiCoTheNangCapHoacXayDung1CongTrinh1Luc");
    // The two works that were accepted cost 130 and 50, together 180. The refused ones cost
    // nothing.
    EXPECT_EQ(user.Gamer->Food, food - 130 - 50);
    game.Wait(10);
    FinishBuildings();
    EXPECT_EQ(user.FindBuilding("B_WeaponWorkshop")->Level, 1);

    HTTPRequestUpdateBuildingPoisition move;
    move.BuildingID = user.FindBuilding("B_WeaponWorkshop")->ID;
    move.Position = "(15.0, 0.0, 3.0)";
    EXPECT_EQ(game.Send("/UpdatePoisitionBuilding", move), "");
    EXPECT_EQ(user.FindBuilding("B_WeaponWorkshop")->Position, move.Position);
    // A position must have the form of three coordinates; other text is refused.
    move.Position = "here; DROP TABLE section";
    EXPECT_EQ(game.Send("/UpdatePoisitionBuilding", move), "Mes_InvalidRequest");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// Each round starts an upgrade while the clock is wrong, puts the clock right and logs in again. A
// clock that was behind would leave the end of the work long past, and one that was ahead would
// leave it up to two years away. The work that remains must be more than nothing and no more than
// it was at the start.
TEST(ServiceClock, that_was_wrong_for_a_while_costs_the_player_nothing) {
    const double hour = 3600, year = 365 * 24 * hour;
    for (const double wrong : {-50 * year, -30 * hour, -hour, hour, 24 * hour, 2 * year}) {
        SCOPED_TRACE(wrong);
        TestGame game(R"({"Gamer": {"Food": 200}, "pvpSeasonData": {"CurrrentRank": 2, "RankPoint": 185},
            "ListMail": [{"ID": "present", "RemoveTime": "2025-01-09T12:00:00"}]})");
        game.Wait(wrong);
        HTTPRequestUpdateBuildingPoisition upgrade;
        upgrade.BuildingID = game.user->FindBuilding("B_Headquarters")->ID;
        EXPECT_EQ(game.Send("/UpgradeBuilding", upgrade), "");
        // Looks the building up anew each time, since a login lies between the calls.
        const auto getRest = [&game] {
            return game.user->FindBuilding("B_Headquarters")->EndBuildingTime - ServerNow();
        };
        const TimeSpan work = getRest();
        game.Wait(-wrong);
        game.Login("tent");
        if (wrong < 0) {
            EXPECT_EQ(game.user->pvpSeasonData->RankPoint, 185);
        }
        // The present must survive even a clock two years ahead, although its RemoveTime is a
        // fixed date.
        EXPECT_EQ(game.user->ListMail.First()->ID, "present");
        EXPECT_GT(getRest(), TimeSpan());
        EXPECT_LE(getRest(), work);
        const DateTime now = ServerNow();
        game.Wait(24 * hour);
        game.Login("tent");
        // Once corrected, time has to run on normally: a day of waiting moves the service's clock
        // by 23 to 24 hours.
        EXPECT_GE(ServerNow() - now, TimeSpan::FromHours(23));
        EXPECT_LE(ServerNow() - now, TimeSpan::FromHours(24));
    }
}

// The tent can only grow after the headquarters, so that is raised first. The tent itself is then
// finished without any wait, and the gems stay at 5000 because so short a rest is free.
TEST_F(ServiceEconomy, a_larger_store_holds_more) {
    HTTPRequestUpdateBuildingPoisition upgrade;
    upgrade.BuildingID = user.FindBuilding("B_Tent")->ID;
    EXPECT_EQ(game.Send("/UpgradeBuilding", upgrade), "UpgradeHeadquaterToUnlock");
    upgrade.BuildingID = user.FindBuilding("B_Headquarters")->ID;
    EXPECT_EQ(game.Send("/UpgradeBuilding", upgrade), "");
    game.Wait(60);
    FinishBuildings();
    upgrade.BuildingID = user.FindBuilding("B_Tent")->ID;
    EXPECT_EQ(game.Send("/UpgradeBuilding", upgrade), "");
    HTTPRequestUpgradeBuilding finish;  // at once: that is in the free half minute
    finish.BuildingID = upgrade.BuildingID;
    EXPECT_EQ(game.Send("/FinishBuilding", finish), "");
    EXPECT_EQ(user.Gamer->MaxSurvivor, 12);
    EXPECT_EQ(user.Gamer->Gem, 5000);
}

TEST_F(ServiceEconomy, fields_are_harvested_and_sown_again) {
    const std::int64_t food = user.Gamer->Food;
    EXPECT_EQ(user.FinishPlantCrops(), "");
    const auto reply = game.Ask<HTTPPhanThuongResponse>("/FinishPlantCrops", HTTPRequestPlantCrops());
    ASSERT_EQ(reply.PhanThuongList.Count(), 2);  // the first harvest of a period brings its bonus
    EXPECT_EQ(reply.PhanThuongList[0]->Count, 30);
    EXPECT_EQ(user.FindItem(reply.PhanThuongList[1]->Name)->Quantity, 1);
    EXPECT_EQ(user.Gamer->Food, food + 30);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    EXPECT_EQ(game.Send("/FinishPlantCrops", HTTPRequestPlantCrops()), "Mes_ChuaDenThoiGianThuHoach");
    game.Wait(60);
    // The second harvest brings one reward only, without the bonus.
    EXPECT_EQ(
        game.Ask<HTTPPhanThuongResponse>("/FinishPlantCrops", HTTPRequestPlantCrops()).PhanThuongList.Count(),
        1);

    HTTPRequestPlantCrops plant;
    plant.VPName = "Tomato";
    EXPECT_EQ(user.PlantCrops("Tomato"), "");
    EXPECT_EQ(game.Send("/PlantCrops", plant), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    plant.VPName = "Banana";  // a later chapter has it
    EXPECT_EQ(game.Send("/PlantCrops", plant), "Mes_InvalidRequest");
    EXPECT_EQ(user.CropsData->VPName, "Tomato");

    game.Wait(4 * 3600);
    // The tomatoes are ripe after four hours, and sowing carrots over them harvests them on the
    // way. With the two harvests above, that makes the count of 3.
    plant.VPName = "Carrot";
    EXPECT_EQ(game.Send("/PlantCrops", plant), "");
    EXPECT_EQ(user.CropsData->VPName, "Carrot");
    // Fetches the mission board, so that the progress counted by the service reaches the player
    // before it is checked.
    HTTPRequestGetUserInfo board;
    board.ListProps = {"dailymission"};
    EXPECT_EQ(game.Send("/GetUserInfo", board), "");
    EXPECT_EQ(user.ListDailyMission.First()->CountProcess, 3) << "who sows over ripe fields harvests them";

    // A fourth harvest succeeds but must not push the progress beyond its goal of 3.
    game.Wait(60);
    EXPECT_EQ(game.Send("/FinishPlantCrops", HTTPRequestPlantCrops()), "");
    EXPECT_EQ(game.Send("/GetUserInfo", board), "");
    EXPECT_EQ(user.ListDailyMission.First()->CountProcess, 3) << "of three that were wanted";
}

TEST_F(ServiceEconomy, people_come_by_themselves_when_called_and_for_an_advert) {
    game.Wait(10);
    EXPECT_EQ(user.CollectWaitingSurvivors(), "");
    EXPECT_EQ(game.Send("/ArrivedSurFromGate", HTTPRequestBase()), "");
    EXPECT_EQ(user.Gamer->Survivor, 5);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    HTTPRequestBuyVPTT call;
    call.VPName = "VP_Loa1";
    call.Quantity = 1;
    // The profile holds one of these, so the second use fails.
    EXPECT_EQ(game.Send("/UseVPTT", call), "");
    EXPECT_EQ(game.Send("/UseVPTT", call), "Mes_NotEnoughItem");
    EXPECT_EQ(game.Send("/BuyVPTT", call), "");
    EXPECT_EQ(game.Send("/BuyVPTT", call), "");  // two calls that look the same are two calls
    EXPECT_EQ(user.Gamer->Gem, 5000 - 2 * 30);
    // One call from the stock and two that were bought make 15 together.
    EXPECT_EQ(user.RadioData->ExtraSurvivor, 15);
    // At 30 gems each, -3 would come to a price of -90.
    call.Quantity = -3;
    EXPECT_EQ(game.Send("/BuyVPTT", call), "Mes_InvalidRequest");

    HTTPWatchAdsSurvivor advert;
    // The number in the request has no effect: each advert brings 8 people, three are allowed in a
    // day, and 15 + 3 * 8 gives 39.
    advert.NumSurThieu = 1'000'000;
    for (int i = 0; i < 3; ++i) EXPECT_EQ(game.Send("/WatchAdsSurvivor", advert), "");
    EXPECT_EQ(game.Send("/WatchAdsSurvivor", advert), "Mes_InvalidRequest");
    EXPECT_EQ(user.RadioData->ExtraSurvivor, 15 + 3 * 8);
    EXPECT_EQ(user.GetAdsSurvivorCountToday(), 3);
}

}  // namespace rovane
