/*
 * Builds JSON request bodies at random for one player. The constructor gathers pools of texts,
 * some fixed and some read from the player's own lists, and Make() joins one value for every field
 * into a single object. Text(), Number() and Reward() return finished JSON fragments, so Make()
 * puts no quotes around them. The player is held by reference and must outlive the object.
 */
#pragma once

#include <map>

#include "core/Format.h"
#include "core/Random.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/TestGame.h"

namespace rovane {

/// Makes requests of all fields that any of them has. Most values could be right, some are nonsense.
class AnyRequest {
public:
    // The IDs are copied once, here: what the player gets later is missing from the pools, so
    // changed data calls for a new object. He needs at least one vehicle for Last() below and at
    // least one map, as Text("MapID") throws if that pool was never made.
    explicit AnyRequest(const UserInfo& user) : user(user) {
        texts["BuildingName"] = {"B_WeaponWorkshop", "B_Vehicle", "B_FarmField", "B_ScoutingHut",
                                 "B_Nothing"};
        texts["Position"] = {"(3.0, 0.0, 3.0)", "(1, 2)"};
        texts["VPName"] = {"VP_Loa1", "VP_Loa3", "VP_Gun_Part", "Carrot", "Banana"};
        texts["chapterName"] = {"Chapter1", "Chapter2"};
        texts["CodeName"] = {"OF_Parts",   "OF_Hamper",  "OF_Safe",
                             "OF_Welcome", "OF_Toolbox", "StoreOffer_FullFood"};
        texts["CraftCodeName"] = {"HANDGUN_BASIC1", "ATV_B1", "Bus_B1"};
        for (const auto& each : user.ListBuilding) texts["BuildingID"].push_back(each->ID);
        for (const auto& each : user.ListWeapon) texts["WeaponID"].push_back(each->WeaponID);
        for (const auto& each : user.ListVehicle) texts["VehicleID"].push_back(each->ID);
        for (const auto& each : user.ListDailyMission) texts["MissionID"].push_back(each->ID);
        for (const auto& each : user.listChapter->listMaps) texts["MapID"].push_back(each->ID);
        // Must follow the weapon loop, whose pool it copies.
        texts["Id"] = texts["WeaponID"];
        texts["Id"].push_back(user.ListVehicle.Last()->ID);
    }

    std::string Make() const {
        std::string request;
        const auto add = [&request](const char* name, const std::string& value) {
            request += Json::Quote(name) + ": " + value + ", ";
        };
        for (const auto& [name, pool] : texts) add(name.c_str(), Text(name.c_str()));
        for (const char* name : {"TutStep", "DisplayName", "LocationName", "Map", "BattleCode"})
            add(name, Text("BuildingName"));
        for (const char* name : {"NumSurThieu", "Quantity", "idx", "Level", "BaseLevel", "NumZombieKill",
                                 "NumSurvivorDie", "Retreat", "MissionTime", "NumWave", "Zone"})
            add(name, Number());
        for (const char* name :
             {"IsInstant", "isGem", "IsFood", "IsResetFood", "Instant", "isFinishNow", "SetRead", "IsWin"})
            add(name, Random::Int(0, 2) ? "true" : "false");
        // Two rewards each, where the second is null about once in nine.
        for (const char* name :
             {"ListPhanThuong", "ListInventoryItem", "ListBlueprint", "ListItemTrade", "PhanThuong"})
            add(name, "[" + Reward() + ", " + (Random::Int(0, 9) ? Reward() : "null") + "]");
        add("lWData", "[" + Text("WeaponID") + "]");
        add("ListVehicleEnter", "[" + Text("VehicleID") + "]");
        add("PtData", Reward());
        add("MapData", R"({"ID": )" + Text("MapID") + "}");
        add("ItemType", std::to_string(Random::Int(0, 7)));
        // Every field above leaves a comma behind it, so the object has to end with one that does
        // not. GID and AccessToken are always the player's own.
        return "{" + request + R"("GID": ")" + user.GID + R"(", "AccessToken": ")" + user.AccessToken + "\"}";
    }

private:
    std::string Text(const char* name) const {
        const std::vector<std::string>& pool = texts.at(name);
        // The range goes one past the pool: with two entries, place is 0, 1 or 2, and 2 picks the
        // nonsense. An empty pool yields nothing else.
        const int place = Random::Int(0, int(pool.size()) + 1);
        return Json::Quote(place < int(pool.size()) ? pool[std::size_t(place)] : "'; --");
    }
    std::string Number() const {
        // Four of the ten are 1, to keep many requests plausible; the last two are the limits of a
        // 32-bit integer.
        static constexpr const char* numbers[] = {"0", "1", "1",  "1",          "1",
                                                  "2", "3", "-1", "2147483647", "-2147483648"};
        return numbers[Random::Int(0, int(std::size(numbers)))];
    }
    /// Out of his boxes, if there are any.
    std::string Reward() const {
        if (!user.Gamer->CurrentChestList.IsEmpty() && Random::Int(0, 2))
            return Json::Write(*user.Gamer->CurrentChestList.First()->ListPhanThuong.First()->ListPt.First());
        // One count in four is the largest 64-bit integer, to which nothing can be added without
        // overflow.
        const std::string count = Random::Int(0, 4) ? Number() : "9223372036854775807";
        return Format(R"({"Loai": {0}, "Name": {1}, "Count": {2}})", Random::Int(0, 11), Text("VPName"),
                      count);
    }

    const UserInfo& user;
    std::map<std::string, std::vector<std::string>> texts;
};

}  // namespace rovane
