/*
 * Checks how costs, rewards, survivors and crops change the player's record. SignedInPlayer
 * supplies the player, a clock that starts at noon and a witness that notes what the game was
 * told; Take returns those notes and starts afresh. Methods such as PayCost and PlantCrops return
 * an empty text on success and a message key on refusal. The expected numbers rest on the
 * fixture's holdings, such as 300 food, 100 gems and 6 VP_Blunt_Part.
 */
#include "core/Clock.h"
#include "data/player/RadioInfo.h"
#include "profile/SignedInPlayer.h"
#include "profile/rules/PlayerRules.h"

using namespace rovane;

struct Economy : SignedInPlayer {};

TEST_F(Economy, a_cost_is_paid_whole) {
    // Entries of one kind add up: 4 and 2 parts use up the 6 that are held. The food of -50 gives
    // nothing back, so 300 less 100 leaves 200. A blueprint without a count costs one, and the 999
    // of Scrap and Exp do not stand in the way.
    const auto cost = Json::Read<List<Shared<PhanThuong>>>(R"([{"Loai": "Food", "Count": 100},
        {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 4}, {"Loai": "Gem", "Count": 5},
        {"Loai": "BluePrints", "Name": "SWORD"}, {"Loai": "Scrap", "Count": 999}, {"Loai": "Exp", "Count": 999},
        {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 2}, {"Loai": "Food", "Count": -50},
        {"Loai": "Survivor", "Count": 3}, {"Loai": "Weapon", "ID": "w1"}, {"Loai": "Vehicle", "ID": "v2"}])");
    EXPECT_TRUE(User().CanAfford(cost));
    EXPECT_EQ(User().PayCost(cost), "");
    EXPECT_EQ(Gamer().Food, 200);
    EXPECT_EQ(Gamer().Gem, 95);
    EXPECT_EQ(Gamer().Survivor, 15);
    EXPECT_EQ(User().FindItem("VP_Blunt_Part")->Quantity, 0);
    EXPECT_EQ(User().FindBlueprint("SWORD", 1)->Quantity, 0);
    EXPECT_EQ(User().ListWeapon.Count(), 1);
    EXPECT_EQ(User().ListWeapon[0]->WeaponID, "w2");
    EXPECT_EQ(User().ListVehicle.Count(), 1);
    EXPECT_FALSE(User().CanAfford(cost));
}

TEST_F(Economy, no_count_makes_a_cost_pay_the_player) {
    const auto Entry = [](LoaiPhanThuong kind, std::int64_t count) {
        return List<Shared<PhanThuong>>{PhanThuong::Make(kind, count, "VP_Blunt_Part")};
    };
    EXPECT_EQ(User().PayCost(Entry(LoaiPhanThuong::VatPhamTieuThu, -5)), "");
    EXPECT_EQ(User().FindItem("VP_Blunt_Part")->Quantity, 6);
    // Cut down to 32 bits these would cost one gem.
    EXPECT_EQ(User().PayCost(Entry(LoaiPhanThuong::Gem, (1LL << 32) + 1)), "NotEnoughGem");
}

TEST_F(Economy, rewards_fill_the_stores_and_no_more) {
    // In order: 1200 is cut to 1000 and reported; exactly 1000 is full without a report; a most of
    // 0 means no limit; a store already above its limit falls to it with a reward of 1 but is left
    // alone with a reward of 0.
    const struct {
        std::int64_t held, most, reward, after;
        const char* told = "";
    } cases[] = {{900, 1000, 300, 1000, "Mes_FullFood B_FoodStorage\n"},
                 {900, 1000, 100, 1000},
                 {900, 0, 300, 1200},
                 {1200, 1000, 1, 1000, "Mes_FullFood B_FoodStorage\n"},
                 {1200, 1000, 0, 1200}};
    for (const auto& each : cases) {
        Gamer().Food = each.held;
        Gamer().MaxFood = each.most;
        Gamer().Survivor = int(each.held);
        Gamer().MaxSurvivor = int(each.most);
        User().ApplyRewards({.food = each.reward, .survivors = int(each.reward)});
        EXPECT_EQ(Gamer().Food, each.after);
        EXPECT_EQ(Gamer().Survivor, each.after);
        EXPECT_EQ(witness.Take(), each.told);
    }
}

TEST_F(Economy, who_finds_no_bed_waits_at_the_gate) {
    User().RadioData = New<RadioInfo>();
    Gamer().Survivor = 18;
    Gamer().MaxSurvivor = 20;
    // 18 and 5 make 23; 20 fit, and the other 3 go to ExtraSurvivor instead of being lost.
    User().ApplyRewards({.survivors = 5});
    EXPECT_EQ(Gamer().Survivor, 20);
    EXPECT_EQ(User().RadioData->ExtraSurvivor, 3);
}

TEST_F(Economy, experience_may_raise_several_levels_at_once) {
    // One short of the 200 that level 2 asks for. The next 301 make 500, which pays for both steps
    // up to level 4 and leaves 0.
    User().ApplyRewards({.exp = 199});
    EXPECT_EQ(witness.Take(), "level runs\n");
    User().ApplyRewards({.exp = 301});  // 200 to leave level 2, 300 to leave level 3
    EXPECT_EQ(witness.Take(), "level up 2 4\nLevel=4\nLEVEL_UP_4\nrequest shop\nlevel runs\n");
    EXPECT_EQ(Gamer().Exp, 0);
    witness.isLevelUp = true;
    User().ApplyRewards({.exp = 400});
    EXPECT_EQ(witness.Take(), "Level=5\nLEVEL_UP_5\nrequest shop\nlevel runs\n");
}

TEST_F(Economy, rewards_add_up_with_what_is_owned) {
    const auto rewards = Json::Read<List<Shared<PhanThuong>>>(R"([
        {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 2}, {"Loai": "VatPhamTieuThu", "Name": "VP_Loa1"},
        {"Loai": "BluePrints", "Name": "SWORD", "Level": 1}, {"Loai": "BluePrints", "Name": "SWORD", "Level": 2},
        {"Loai": "Vehicle", "Name": "Van"}, {"Loai": "Gem", "Count": 3}])");
    // Applied twice, parts go from 6 to 10, SWORD level 1 from 1 to 3, and level 2 gets an entry
    // of its own with 2. The list passed in must stay unchanged, hence the last check that its
    // count is still 2.
    EXPECT_EQ(User().ApplyRewardList(rewards), "");
    EXPECT_EQ(User().ApplyRewardList(rewards), "");
    EXPECT_EQ(User().FindItem("VP_Blunt_Part")->Quantity, 10);
    EXPECT_EQ(User().FindItem("VP_Loa1")->Quantity, 2);
    EXPECT_EQ(User().FindBlueprint("SWORD", 1)->Quantity, 3);
    EXPECT_EQ(User().FindBlueprint("SWORD", 2)->Quantity, 2);
    EXPECT_EQ(User().FindBlueprint("SWORD", 2)->BaseLevel, 2);
    EXPECT_EQ(User().ListVehicle.Count(), 2);  // they come with the service's reply
    EXPECT_EQ(Gamer().Gem, 106);
    EXPECT_EQ(rewards[0]->Count, 2);
}

TEST_F(Economy, the_way_to_the_shop_opens_for_what_is_missing) {
    // Answers yes or no, followed by what the witness noted meanwhile. For lacking gems that is
    // the store, for the other goods here the missing amount: 301 food with 300 held asks for 1.
    const auto Ask = [this](const char* json) {
        const bool canAfford = PlayerRules::CheckCanAfford(Json::Read<List<Shared<PhanThuong>>>(json));
        return (canAfford ? "yes " : "no ") + witness.Take();
    };
    EXPECT_TRUE(PlayerRules::CheckCanAfford(nullptr));
    EXPECT_EQ(Ask(R"([{"Loai": "Gem", "Count": 100}])"), "yes ");
    EXPECT_EQ(Ask(R"([{"Loai": "Gem", "Count": 101}])"), "no store NotEnoughGem\n");
    EXPECT_EQ(Ask(R"([{"Loai": "Food", "Count": 301}])"), "no get 1 Food\n");
    EXPECT_EQ(
        Ask(R"([{"Loai": "VatPhamTieuThu", "Name": "VP_Loa1", "Count": 2}, {"Loai": "Food", "Count": 310}])"),
        "no get 2 VatPhamTieuThuVP_Loa1\nget 10 Food\n");
}

TEST_F(Economy, a_won_mission_pays_by_the_difficulty_of_its_chapter) {
    EXPECT_FALSE(User().GetCurrentMissionRewards());
    Gamer().CurrentMission = "m1";
    EXPECT_EQ(User().GetCurrentMissionRewards().First()->Count, 9);
    MapData& map = *User().GetCurrentMissionMap();
    map.IsMain = false;
    map.IsFarm = true;
    map.Reward = {PhanThuong::Make(LoaiPhanThuong::Food, 7)};
    // Zeroing the returned entry and asking again still yields 7, so the caller gets copies and
    // the map's Reward is not harmed. With IsFarm2 the map's own list is returned instead.
    User().GetCurrentMissionRewards().First()->Count = 0;
    EXPECT_EQ(User().GetCurrentMissionRewards().First()->Count, 7);
    map.IsFarm2 = true;  // these are the map's own, and grow with what is found
    EXPECT_TRUE(User().GetCurrentMissionRewards().IsSame(map.Reward));
}

// --- Survivors

struct Gate : SignedInPlayer {
    RadioInfo& Radio() { return *User().RadioData; }
};

TEST_F(Gate, people_arrive_by_the_clock_until_it_is_full) {
    // One arrives each 60 seconds and the gate holds 10. After 330 seconds 5 are there, the next
    // is due in 30 and the gate is full in 600 - 330 = 270. A start 130 seconds ahead gives -2,
    // and the times count from that later start: 130 and 600 + 130 = 730.
    const struct {
        double secondsAgo;
        int waiting;
        double nextIn, fullIn;
    } cases[] = {{330, 5, 30, 270}, {900, 10, 0, 0}, {599, 9, 1, 1}, {-130, -2, 130, 730}};
    for (const auto& each : cases) {
        Radio().ArrivedSurTime = Noon() - TimeSpan::FromSeconds(each.secondsAgo);
        EXPECT_EQ(User().GetWaitingSurvivorCount(false), each.waiting) << each.secondsAgo;
        EXPECT_EQ((User().GetNextSurvivorArrivalTime() - Noon()).TotalSeconds(), each.nextIn)
            << each.secondsAgo;
        EXPECT_EQ((User().GetSurvivorGateFullTime() - Noon()).TotalSeconds(), each.fullIn) << each.secondsAgo;
    }
    Radio().ArrivedSurTime = DateTime();
    EXPECT_EQ(User().GetWaitingSurvivorCount(false), 10);
    EXPECT_EQ(User().GetNextSurvivorArrivalTime(), DateTime());
    EXPECT_EQ(User().GetSurvivorGateFullTime(), Noon());
    User().ListBuilding.Clear();
    Radio().ExtraSurvivor = 3;
    EXPECT_EQ(User().GetWaitingSurvivorCount(true), 0);
}

TEST_F(Gate, who_finds_no_room_goes_on_waiting) {
    // Those in ExtraSurvivor go in first: with 4 extra, 2 arrived and room for 3, one extra stays
    // and the 2 arrivals keep waiting, 3 together. A negative count takes nobody in and is kept.
    const struct {
        int extra, arrived, room;
        int taken, extraAfter, waitingAfter;
    } cases[] = {{0, 5, 2, 2, 0, 3}, {4, 2, 3, 3, 1, 3}, {1, 2, 9, 3, 0, 0}, {0, -2, 5, 0, 0, -2}};
    for (const auto& each : cases) {
        // Signing in again resets the player and the witness, whose notes are compared as a whole.
        SignIn();
        Radio().ExtraSurvivor = each.extra;
        Radio().ArrivedSurTime = Noon() - TimeSpan::FromMinutes(each.arrived);
        Gamer().Survivor = 20 - each.room;
        EXPECT_EQ(User().CollectWaitingSurvivors(), "");
        EXPECT_EQ(witness.seen, Format("arriving {0}\nsurvivors\n", each.taken));
        EXPECT_EQ(Gamer().Survivor, 20 - each.room + each.taken);
        EXPECT_EQ(Radio().ExtraSurvivor, each.extraAfter);
        EXPECT_EQ(User().GetWaitingSurvivorCount(true), each.waitingAfter);
    }
}

TEST_F(Gate, the_first_chapter_sends_one_every_five_seconds) {
    // One chapter is left, so 25 seconds bring 5. Two of them find room beside the 18, and the 3
    // who stay are written back as an arrival time of three minutes ago.
    User().listChapter->ListChapter.RemoveAt(1);
    Radio().ArrivedSurTime = Noon() - TimeSpan::FromSeconds(25);
    EXPECT_EQ(User().GetWaitingSurvivorCount(false), 5);
    Gamer().Survivor = 18;
    EXPECT_EQ(User().CollectWaitingSurvivors(), "");
    EXPECT_EQ(Radio().ArrivedSurTime, Noon() - TimeSpan::FromMinutes(3));  // by the tower's own pace
}

// --- The farm

struct Farm : SignedInPlayer {
    std::string Print() {
        const CropsInfo& crops = *User().CropsData;
        return Format("{0} on {1} until {2}, food {3}", crops.VPName, crops.NumField,
                      crops.ThoiGianThuHoach.substr(11), Gamer().Food);
    }
};

TEST_F(Farm, harvests_and_plants_again) {
    User().ListBuilding.Add(
        New<BuildingInfo>(Json::Read<BuildingInfo>(R"({"Name": "B_FarmField", "Level": 1})")));
    EXPECT_EQ(User().PlantCrops("Carrot"), "");
    EXPECT_EQ(Print(), "Carrot on 2 until 12:10:00, food 300");
    // Two fields were sown and pay 20 each, 300 to 340. With an EndBuildingTime set on the field
    // building, the next sowing gets one field, and its ten minutes run from 12:09:30.
    User().FindBuilding("B_FarmField")->EndBuildingTime = Noon();
    MoveClock(TimeSpan::FromSeconds(569));
    EXPECT_EQ(User().FinishPlantCrops(), "Mes_ChuaDenThoiGianThuHoach");
    MoveClock(TimeSpan::FromSeconds(1));  // the last half minute is free
    EXPECT_EQ(User().FinishPlantCrops(), "");
    EXPECT_EQ(Print(), "Carrot on 1 until 12:19:30, food 340");
    EXPECT_EQ(witness.Take(), "harvest 20\n");
}

TEST_F(Farm, only_what_finds_room_is_seen_to_come_in) {
    EXPECT_EQ(User().PlantCrops("Carrot"), "");
    MoveClock(TimeSpan::FromMinutes(10));
    Gamer().MaxFood = Gamer().Food + 5;
    EXPECT_EQ(User().FinishPlantCrops(), "");
    EXPECT_THAT(witness.Take(), testing::HasSubstr("harvest 5\n"));
}

TEST_F(Farm, a_chapter_without_the_crop_grows_one_of_its_family) {
    // Apple grows as Berry; Moss finds no relative, so the crop name stays empty although
    // NextVPName remembers it.
    for (const char* crop : {"Apple", "Moss"}) {
        SignIn();
        EXPECT_EQ(User().PlantCrops(crop), "");
        MoveClock(TimeSpan::FromHours(1));
        EXPECT_EQ(User().FinishPlantCrops(), "");
        EXPECT_EQ(User().CropsData->VPName, crop == std::string("Apple") ? "Berry" : "");
    }
    EXPECT_EQ(User().CropsData->NextVPName, "Moss");
    EXPECT_EQ(User().CropsData->ThoiGianThuHoach, DateTime().ToText());
}

TEST_F(Farm, planting_harvests_what_is_ripe_and_drops_what_is_not) {
    EXPECT_EQ(User().PlantCrops("Carrot"), "");
    EXPECT_EQ(User().PlantCrops("Berry"), "");
    EXPECT_EQ(Print(), "Berry on 1 until 12:15:00, food 300");
    // At 12:16 the berries are ripe, so planting brings in their 30 before it sows. The unripe
    // carrots dropped earlier brought nothing.
    MoveClock(TimeSpan::FromMinutes(16));
    EXPECT_EQ(User().PlantCrops("Carrot"), "");
    EXPECT_EQ(Print(), "Carrot on 1 until 12:26:00, food 330");
    MoveClock(TimeSpan::FromMinutes(10));
    EXPECT_EQ(User().FinishPlantCrops(), "");
    EXPECT_EQ(Print(), "Carrot on 1 until 12:36:00, food 350");  // what was sown last comes again
    MoveClock(TimeSpan::FromMinutes(16));
    EXPECT_EQ(User().PlantCrops("Moss"), "");  // harvests, but this chapter does not have it
    EXPECT_EQ(Print(), " on 0 until 00:00:00, food 370");
}
