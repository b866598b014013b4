#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuongHopData;

/// The player's own figures. The service's copy replaces them whole.
struct GamerData {
    std::string GID;
    std::string DisplayName;
    std::int64_t Exp = 0;  // within the current level
    int Level = 0;
    int Gem = 0;
    std::int64_t Food = 0;
    int Survivor = 0;
    std::int64_t MaxFood = 0;
    int MaxSurvivor = 0;

    // The service's own counters.
    int TichLuy_Weapon_LEGEND = 0;
    int TichLuy_Weapon_EPIC = 0;
    int TichLuy_Weapon_RARE = 0;
    int Tong_Weapon_LEGEND = 0;
    int Tong_Weapon_EPIC = 0;
    int Tong_Weapon_RARE = 0;
    int SideQuestPercent = 0;
    int ScavengePercent = 0;
    int Farm2Percent = 0;
    int FarmWavePercent = 0;

    std::string BattleCode;  // the service's code for the battle that was started last
    int TotalForay = 0;
    std::string CurrentMission;  // map whose battle was started and not reported yet
    std::string CurTut;          // tutorial step; empty when the tutorial is over
    std::string AccLog;          // flags, each closed by ";": for the account's life ...
    std::string LogInDay;        // ... and for one day
    std::string ChestSrc;        // where the boxes came from, for analytics
    List<Shared<PhanThuongHopData>> CurrentChestList;  // boxes won by the last action
    DateTime LastScavengeScout;
    float PvPValue = 0;                  // the service's own
    DateTime TimeGenTraderStackMission;  // the service's own
    DateTime BanTime;
    std::string BanMessage;

    /// Returns the level afterwards.
    int AddExp(std::int64_t exp);
    /// Moves `CurTut` on from that step and reports it to analytics. Always true. profile/rules/Tutorial.cpp
    bool CompleteTutorial(const std::string& step);

    // A flag that ends another one's name is found in it, too. Adding does not look for duplicates.
    bool HasAccLogEntry(const std::string& flag) const;
    void AddAccLogEntry(const std::string& flag);
    bool HasLogInDayEntry(const std::string& flag) const;
    void AddLogInDayEntry(const std::string& flag);

    static void Describe(Class<GamerData>& c);
};

}  // namespace rovane
