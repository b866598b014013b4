#pragma once

#include <string>

#include "core/List.h"
#include "ui/views/CallAbove.h"

namespace rovane {

struct BulletinMessage;
struct DailyMissionInfo;
struct HTTPFindMatchPvPResponse;
struct HTTPResponseEndBattle;
struct MapData;
struct MapScavengeData;
struct PhanThuong;
struct PhanThuongHopData;
struct VehicleData;
struct WeaponData;

/// Popups that replies and the player's rules use without knowing their classes, which stand in rooms above.
/// Each popup's own file says what is to be done:
///
///     ANSWERS(ShowRewards, &DanhSachPhanThuongPopup::Create);
namespace Popups {

// --- Rewards, shop and arena
inline CallAbove<void(const List<Shared<PhanThuongHopData>>&)> OpenBoxes;   // one after the other
inline CallAbove<void(const List<Shared<PhanThuongHopData>>&)> OpenChests;  // at once when there's no choice
inline CallAbove<void(const List<Shared<PhanThuong>>&, const std::string& title)>
    ShowRewards;  // none: "You get"
inline CallAbove<void(const HTTPResponseEndBattle&)> ShowNewRank;
inline CallAbove<void()> CloseGemPrice;
// Where to get more of it; false, here and below: nothing has opened.
inline CallAbove<bool(const std::string& item)> ShowItemSources;
inline CallAbove<bool(const std::string& food)> ShowFoodSources;
inline CallAbove<bool(const std::string& chest)> ShowChest;  // what it may hold

// --- What a tapped cell tells of its goods: an owned one, or the kind at some level
inline CallAbove<void(const Shared<WeaponData>&)> ShowWeapon;
inline CallAbove<void(const std::string& code, int level, int baseLevel)> ShowWeaponKind;
inline CallAbove<void(const Shared<VehicleData>&)> ShowVehicle;
inline CallAbove<void(const std::string& code, int level)> ShowVehicleKind;
inline CallAbove<void(const std::string& code, int level, int baseLevel)> ShowBlueprint;

// --- Home base and world map
inline CallAbove<void(const std::string& text, float seconds)> ShowNotice;  // drops in from above
inline CallAbove<bool()> IsBelowFree;                                       // for what passes by itself
inline CallAbove<void(const std::string& message)> ShowBan;                 // only quits
inline CallAbove<void(const List<BulletinMessage>&)> ShowBulletin;
inline CallAbove<void()> AskForVote;
inline CallAbove<void()> CloseNameQuestion;
inline CallAbove<void()> RefreshSettings;
inline CallAbove<bool()> IsLevelUpShown;
inline CallAbove<void(int oldLevel, int newLevel)> ShowLevelUp;
inline CallAbove<void(const Shared<MapScavengeData>&)> OpenScavenging;
inline CallAbove<void()> CloseScavenging;
inline CallAbove<std::string()> GetScavengingSite;  // its id while the popup is open
inline CallAbove<void(const Shared<DailyMissionInfo>&)> OpenDailyMission;
inline CallAbove<void(const std::string& chapter)> OpenFarmSchedule;
inline CallAbove<void(const std::string& chapter, const Shared<MapData>&)> OpenScouting;  // of a parts foray
inline CallAbove<void(int missing)> ShowRadio;  // so many survivors are missing for a mission

// --- Battles
inline CallAbove<bool(const Shared<HTTPResponseEndBattle>&)> KeepBattleResult;  // false: act on it at once
inline CallAbove<void(const Shared<HTTPFindMatchPvPResponse>&)> ShowOpponent;   // that was found before
inline CallAbove<void(const Shared<HTTPFindMatchPvPResponse>&)> FoundOpponent;  // for a search that is open

// --- The tutorial's overlay
inline CallAbove<std::string()> GetTutorialStep;               // empty: none is open
inline CallAbove<void(const std::string& step)> OpenTutorial;  // can be skipped
inline CallAbove<void()> CompleteTutorial;                     // it stays open
inline CallAbove<void()> CloseTutorial;

}  // namespace Popups

#define ANSWERS(Call, ...) \
    [[maybe_unused]] static const bool is##Call##Answered = ::rovane::Popups::Call.Is<__VA_ARGS__>()

}  // namespace rovane
