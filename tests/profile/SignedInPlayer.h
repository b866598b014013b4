/*
 * Gives the profile tests a player, a set of small tables and a substitute for the game. The
 * fixture's constructor loads the tables into the GameConfig singleton and signs the player in,
 * which puts him into the Session singleton with the Witness as its effects. Tests then call the
 * rules on User(), and what the rules tell the game is kept as text in the order of the calls, to
 * be compared as a whole. Expected prices, times and lines in the tests follow from the figures
 * here, so both have to change together.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/Format.h"
#include "core/Json.h"
#include "core/TestHost.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/TinyTables.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/RadioInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

/// Writes down what the rules tell the game, a line each, and answers what they ask it.
struct Witness : Effects {
    // Lines stand in the order of the calls, each ended by a line break. Comparing the whole text
    // therefore also proves that nothing else was called in between.
    std::string seen;
    std::string open;  // step of the tutorial's overlay
    // What the rules hear when they ask which screen is up. The witness does not change these
    // itself, not even on ShowBaseMap; a test sets them.
    bool isBaseMap = false, isVehicleWorkshop = false, isLevelUp = false;

    /// What was seen since the last call.
    std::string Take() { return std::exchange(seen, ""); }
    // Fills the numbered places of the line with the values, {0} first, and ends the line itself,
    // so callers pass it without a break.
    template <class... A>
    void Add(const char* line, const A&... values) {
        seen += Format(line, values...) + "\n";
    }

    bool IsBaseMapCurrent() const override { return isBaseMap; }
    bool IsVehicleWorkshopCurrent() const override { return isVehicleWorkshop; }
    bool IsLevelUpShown() const override { return isLevelUp; }
    std::string GetOpenTutorial() const override { return open; }
    // The assignment inside the argument both stores the step and hands it to Add, so
    // GetOpenTutorial answers with the new step from here on.
    void OpenTutorial(const std::string& step) override { Add("open {0}", open = step); }
    // Does part of the game's work besides writing it down. The line is written before
    // CompleteTutorial runs, so "complete Tutorial_41" stands above the TUTORIAL_STEP line which
    // that call logs. The step stays in open until another is opened or CloseTutorial clears it.
    void CompleteOpenTutorial() override {
        Add("complete {0}", open);
        Single<Session>().user->Gamer->CompleteTutorial(open);
    }
    // The line has to be written first, as the name of the step is gone after the clear.
    void CloseTutorial() override {
        Add("close {0}", open);
        open.clear();
    }

    void ShowBaseMap() override { Add("show base"); }
    void RefreshTopBar(bool isAnimated) override { Add("top bar{0}", isAnimated ? " runs" : ""); }
    void RefreshSurvivorGadget() override { Add("survivors"); }
    void RefreshLevelGadget(bool isAnimated) override { Add("level{0}", isAnimated ? " runs" : ""); }
    void PreloadBannerPictures() override { Add("banners"); }
    void ShowNotice(const std::string& key, const std::string& code) override { Add("{0} {1}", key, code); }
    void OfferStore(const std::string& key) override { Add("store {0}", key); }
    // One line for each missing item, so an empty list leaves no trace. Kind and name are joined
    // without a blank.
    void OfferGoods(const List<Shared<PhanThuong>>& missing) override {
        for (const Shared<PhanThuong>& each : missing)
            Add("get {0} {1}{2}", each->Count, NameOf(each->Loai), each->Name);
    }
    void ShowLevelUp(int from, int to) override { Add("level up {0} {1}", from, to); }
    void ShowBan(const std::string& message) override { Add("ban {0}", message); }
    void RefreshAllBuildings() override { Add("buildings"); }
    void CelebrateBuilding(const std::string& id) override { Add("celebrate {0}", id); }
    void SpawnEffectSurGate(int count) override { Add("arriving {0}", count); }
    // The number of fields is left out, so a test of the harvest sees the food alone.
    void SpawnEffectCrops(int food, int /*fields*/) override { Add("harvest {0}", food); }
    void RunBaseMapChecks() override { Add("base checks"); }
    // Only the first key is written; a test cannot tell from the line whether more were requested.
    void RequestSections(const List<std::string>& keys) override { Add("request {0}", keys.First()); }
    void SendTutorialStep(const std::string& step) override { Add("send {0}", step); }
    void SetUserLevel(int n) override { Add("Level={0}", n); }
    void SetHQLevel(int n) override { Add("HQLevel={0}", n); }
    void SetGrindTotal(int n) override { Add("GrindTotal={0}", n); }
    void SetGrindAvg(int n) override { Add("GrindAvg={0}", n); }
    void SetCampaignMax(int n) override { Add("CampaignMax={0}", n); }
    void SetCrews(int n) override { Add("Crews={0}", n); }
    void SetLevelSum(int n) override { Add("LevelSum={0}", n); }
    void SetDayOld(int n) override { Add("DayOld={0}", n); }
    void LogLevelUp(int level) override { Add("LEVEL_UP_{0}", level); }
    void LogTutorialStep(const std::string& step, const std::string& description) override {
        Add("TUTORIAL_STEP {0} {1}", step, description);
    }
    void LogGoldOutcome(int gems, const std::string& spentOn) override { Add("gold {0} {1}", gems, spentOn); }
    void LogFoodOutcomeBuilding(std::int64_t food) override { Add("food building {0}", food); }
    void LogFoodOutcomeWeapon(std::int64_t food) override { Add("food weapon {0}", food); }
    void LogFoodOutcomeVehicle(std::int64_t food) override { Add("food vehicle {0}", food); }
    void LogFastCraft(int gems, double seconds) override { Add("fast craft {0} {1}", gems, seconds); }
    void LogFastUpgrade(int gems, double seconds) override { Add("fast upgrade {0} {1}", gems, seconds); }
};

/// A signed-in player in his second chapter who can do everything once: 6 January 2025, 12:00.
struct SignedInPlayer : testing::Test {
    // TinyTables supplies the base, and the Set calls put in the tables whose figures the tests
    // rely on. GoogleTest builds a new fixture for each test, so the loading and the signing in
    // are done anew each time.
    SignedInPlayer() {
        Dict<std::string> texts = TinyTables();
        // The lists of costs and requirements are indexed by the present level. The farm at level
        // 1 thus pays entry 1, 400 food and 60 seconds, and needs headquarters of level 2. The
        // headquarters' entry 3 has no Time, which makes that upgrade immediate, and the field at
        // level 1 has no entry left, so it cannot grow.
        texts.Set("Building", R"({
            "B_Headquarters": {"UpgradeCostByLevel": [{}, {}, {"Food": 100, "Time": 600}, {"Food": 100}],
                               "ListUserLvlReq": [1, 2, 3]},
            "B_Farm": {"ValueByLevel": [0, 2], "UpgradeCostByLevel": [{}, {"Food": 400, "Time": 60}, {"Food": 50}],
                       "ListHeadQuatersReq": [1, 2]},
            "B_FarmField": {"UpgradeCostByLevel": [{"Food": 10, "Time": 30}]},
            "B_Tent": {"UpgradeCostByLevel": [{"Food": 10}, {"Food": 20}], "ListHeadQuatersReq": [2, 3]},
            "B_Ruin": {},
            "B_RadioTower": {"ValueByLevel": [0, 60], "UpgradeCostByLevel": [{}]},
            "B_ScoutingHut": {"ValueByLevel": [0, 25]}, "B_WeaponWorkshop": {}, "B_Vehicle": {}})");
        // Indexed by the present level too: SWORD at level 1 takes entry 1 of "Own", which is 600
        // seconds, 60 food and 2 parts. Entry 2 has an empty component list, which one test uses
        // for an upgrade that costs nothing.
        texts.Set("UpgradeInfo", R"({
            "Own": {"ListUpgradeInfo": [{"Time": 60}, {"Time": 600, "WorkShopLvl": 1, "ListComponent": [
                {"Loai": "Food", "Count": 60}, {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 2}]},
                {"Time": 60, "ListComponent": []}, {"Time": 60}, {"Time": 60}]},
            "Van": {"ListUpgradeInfo": [{"Time": 60}, {"Time": 300, "WorkShopLvl": 1, "ListComponent": [
                {"Loai": "Food", "Count": 80}]}, {"Time": 60}]}})");
        texts.Set("WeaponStats", R"({"Club": {"AllStats": {"RateOfFire": 1, "AimTime": 0.5},
            "LevelStats": [{"HP": 90}, {"HP": 90}, {"HP": 99}, {"HP": 99}, {"HP": 99}]}})");
        // Here the first entry of LevelStats belongs to level 1, so a repaired Van of level 1 has
        // 100 HP and not 500.
        texts.Set("Vehicle", R"({"Van": {"Count": 4, "Rarity": "RARE", "ProfileName": "SUV",
            "LevelStats": [{"HP": 100}, {"HP": 500}, {"HP": 600}],
            "ListDongThuocTinh": [{"RequireLevel": 1, "Value": 5}, {"RequireLevel": 2}]}})");
        texts.Set("Map", R"({"Chapter1": {}, "Chapter2": {"ListCropsUnlock": ["Carrot", "Berry"],
            "MainMap": [{"Index": 0}, {"Index": 1, "VictoryReward": [
                {"LevelDiff": 0, "ListPhanThuong": [{"Loai": "Food", "Count": 5}]},
                {"LevelDiff": 1, "ListPhanThuong": [{"Loai": "Food", "Count": 9}]}]}]}})");
        texts.Set("FarmWaves", R"({"Chapter1": {}, "Chapter2": {"IsFarmWave": true}})");
        // Experience by name, level reached and kind of work: bringing the farm from 1 to 2 is
        // found under B_Farm_2_Upgrade and gives 25.
        texts.Set("UserLevel", R"({"B_FarmField_1_Craft": 15, "B_Farm_2_Upgrade": 25, "SWORD_1_Craft": 30,
            "SWORD_2_Upgrade": 40, "Van_1_Craft": 50, "Van_2_Upgrade": 60})");
        // The order of the steps matters, because a completed step without NextTutName leads to
        // the entry after it; a step put in between changes what the tests expect. A turn with a
        // Step opens that step directly, while one without completes the current step first.
        // OpenNextTut set to false moves the player on without opening anything.
        texts.Set("Tutorial", R"({"TutorialsActiveFromBase": {"Tutorial_80": "Tutorial_82_FromBase1"},
            "Tutorials": {"Tutorial_9": {"TutDes": "Nine"}, "Tutorial_13": {},
            "Tutorial_37": {"OpenNextTut": false, "Turns": [{"After": "BuildingStands"}]},
            "Tutorial_41": {"Turns": [{"After": "BuildingStands"}]}, "Press": {"TargetClick":
                "A/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn"},
            "Confirm": {"TargetClick":
                "A/VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/YesNoGroup/YesBtn"},
            "Tutorial_46": {"Turns": [{"After": "VehicleBetter", "Step": "Tutorial_48"}]},
            "Tutorial_47": {"Turns": [{"After": "VehicleBetter"}]}, "Tutorial_48": {},
            "Tutorial_65": {"Turns": [{"After": "WeaponMade", "Step": "Tutorial_66"}]},
            "Tutorial_65_Confirm": {"Turns": [{"After": "WeaponMade"}]}, "Tutorial_66": {},
            "Tutorial_69_U4": {"Turns": [{"After": "WeaponBetter"}]},
            "Tutorial_80": {"Turns": [{"After": "VehicleMade", "Step": "Tutorial_82"}]},
            "Tutorial_82": {}, "Tutorial_82_FromBase1": {"NextTutName": "Tutorial_9"}, "Last": {}}})");
        texts.Set("Other", R"({"CommonRatio": 1, "MaxExp": [100, 200, 300, 400, 500], "TimeFarmMission": 1000,
            "TimeCoolDownScout": 3600, "TimeCoolDownFarm2Scout": 3600, "RadioCfg": {"TyLeSurvivorWait": 0.5},
            "ListCropConfig": [
                {"Name": "Carrot", "FoodHarvest": 20, "Duration": 600, "IconName": "root"},
                {"Name": "Berry", "FoodHarvest": 30, "Duration": 900, "IconName": "fruit"},
                {"Name": "Apple", "FoodHarvest": 40, "Duration": 1200, "IconName": "fruit"},
                {"Name": "Moss", "FoodHarvest": 1, "Duration": 60, "IconName": "moss"}]})");
        config.LoadAll(texts);
        SignIn();
    }

    /// The same player as new.
    UserInfo& SignIn() {
        // Dates are month first, so he registered at 20:00 on the evening before. His 300 food
        // does not cover the farm's 400, which is why tests of that upgrade raise it. Vehicle v1
        // starts damaged, at 40 of 100 HP.
        UserInfo player = Json::Read<UserInfo>(R"({"GID": "g1", "RegisterTime": "01/05/2025 20:00:00",
            "Gamer": {"Level": 2, "Gem": 100, "Food": 300, "MaxFood": 1000, "Survivor": 18, "MaxSurvivor": 20},
            "listChapter": {"ListChapter": [{"Name": "Chapter1"}, {"Name": "Chapter2", "Idx": 1, "Diff": 1}],
                "listMaps": [{"ID": "m1", "Chapter": "Chapter2", "ChapIdx": 1, "Index": 1, "IsMain": true,
                              "Status": "true"}]},
            "ListBuilding": [{"ID": "hq", "Name": "B_Headquarters", "Level": 2},
                {"ID": "farm", "Name": "B_Farm", "Level": 1}, {"ID": "f1", "Name": "B_FarmField", "Level": 1},
                {"ID": "radio", "Name": "B_RadioTower", "Level": 1},
                {"ID": "ww", "Name": "B_WeaponWorkshop", "Level": 1}, {"ID": "vw", "Name": "B_Vehicle", "Level": 1}],
            "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": 6}],
            "ListBlueprint": [{"Name": "SWORD", "Level": 1, "BaseLevel": 1, "Quantity": 1},
                              {"Name": "Van", "Level": 1, "BaseLevel": 1, "Quantity": 1}],
            "ListWeapon": [{"WeaponID": "w1", "WeaponName": "SWORD", "BaseLevel": 1, "Level": 1},
                           {"WeaponID": "w2", "WeaponName": "BOW_RARE1", "BaseLevel": 1, "Level": 4}],
            "ListVehicle": [{"ID": "v1", "Name": "Van", "Level": 1, "HP": 40}, {"ID": "v2", "Name": "Van", "HP": 100}],
            "RadioData": {"ArrivedSurTime": "01/06/2025 11:54:30"},
            "DailyActivities": {}, "CropsData": {}})");
        // Set apart from the rest because DoiHinhInfo takes its vehicles as JSON text. The middle
        // soldier of v1 has an empty WeaponID, and v2 has no soldiers listed.
        player.DoiHinh = {New<DoiHinhInfo>(LoaiDoiHinh::Default, R"([
            {"VehicleID": "v1", "ListSolider": [
                {"WeaponID": "w1"}, {"WeaponID": "", "PosSlot": 1}, {"WeaponID": "w2", "PosSlot": 2}]},
            {"VehicleID": "v2"}])")};
        // A new object takes the old one's place, so a reference taken from User() before this
        // call no longer leads to the signed-in player.
        Single<Session>().user = New<UserInfo>(player);
        Single<Session>().SetEffects(&witness);
        // Forgets the lines only. The open step and the screen flags keep their values, so a test
        // that signs in again has to set those it depends on.
        witness.seen.clear();
        return *Single<Session>().user;
    }

    // Asks the session at each call, and so finds the right player after another SignIn.
    UserInfo& User() { return *Single<Session>().user; }
    GamerData& Gamer() { return *User().Gamer; }

    // Members are built in this order, so the host exists before the GameConfig singleton is asked
    // for and before the constructor's body runs.
    TestHost host;
    GameConfig& config = Single<GameConfig>();
    Witness witness;
};

// The moment at which the tests begin: work started before any MoveClock is expected to end at
// Noon() plus its duration.
inline DateTime Noon() {
    return DateTime::At(2025, 1, 6, 12);
}

}  // namespace rovane
