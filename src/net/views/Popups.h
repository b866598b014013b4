#pragma once

#include <string>

#include "core/List.h"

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

template <class Signature>
class PopupCall;

/// A popup that replies and the player's rules use without knowing its class, which stands in a room above.
/// The popup's own file says what is to be done, before the program begins:
///
///     ANSWERS(ShowRewards, &DanhSachPhanThuongPopup::Create);
template <class Result, class... A>
class PopupCall<Result(A...)> {
public:
    template <auto popup>
    bool Is() {
        function = [](A... values) { return Result(popup(values...)); };
        return true;
    }
    Result operator()(A... values) const { return function(values...); }

private:
    Result (*function)(A...) = nullptr;
};

namespace Popups {

// --- Rewards, shop and arena
inline PopupCall<void(const List<Shared<PhanThuongHopData>>&)> OpenBoxes;   // one after the other
inline PopupCall<void(const List<Shared<PhanThuongHopData>>&)> OpenChests;  // at once when there's no choice
inline PopupCall<void(const List<Shared<PhanThuong>>&)> ShowRewards;
inline PopupCall<void(const HTTPResponseEndBattle&)> ShowNewRank;
inline PopupCall<void()> RefreshInventory;  // when it is open, here and below
inline PopupCall<void()> CloseGemPrice;
// Where to get more of it; false, here and below: nothing has opened.
inline PopupCall<bool(const std::string& item)> ShowItemSources;
inline PopupCall<bool(const std::string& food)> ShowFoodSources;
inline PopupCall<bool(const std::string& chest)> ShowChest;  // what it may hold

// --- What a tapped cell tells of its goods: an owned one, or the kind at some level
inline PopupCall<void(const Shared<WeaponData>&)> ShowWeapon;
inline PopupCall<void(const std::string& code, int level, int baseLevel)> ShowWeaponKind;
inline PopupCall<void(const Shared<VehicleData>&)> ShowVehicle;
inline PopupCall<void(const std::string& code, int level)> ShowVehicleKind;
inline PopupCall<void(const std::string& code, int level, int baseLevel)> ShowBlueprint;

// --- Home base and world map
inline PopupCall<void(const std::string& text, float seconds)> ShowNotice;  // drops in from above
inline PopupCall<void(const std::string& message)> ShowBan;                 // only quits
inline PopupCall<void(const List<BulletinMessage>&)> ShowBulletin;
inline PopupCall<void()> AskForVote;
inline PopupCall<bool()> IsLevelUpShown;
inline PopupCall<void(int oldLevel, int newLevel)> ShowLevelUp;
inline PopupCall<void(const Shared<MapScavengeData>&)> OpenScavenging;
inline PopupCall<void()> CloseScavenging;
inline PopupCall<std::string()> GetScavengingSite;  // its id while the popup is open
inline PopupCall<void(const Shared<DailyMissionInfo>&)> OpenDailyMission;
inline PopupCall<void(const std::string& chapter)> OpenFarmSchedule;
inline PopupCall<void(const std::string& chapter, const Shared<MapData>&)> OpenScouting;  // of a parts foray
inline PopupCall<void()> RefreshRadio;
inline PopupCall<void(int missing)> ShowRadio;  // so many survivors are missing for a mission
inline PopupCall<bool()> RefreshMapDetails;     // false: not open, here and below
inline PopupCall<bool()> RefreshScouting;

// --- Battles
inline PopupCall<bool(const Shared<HTTPResponseEndBattle>&)> KeepBattleResult;  // false: act on it at once
inline PopupCall<void(const Shared<HTTPFindMatchPvPResponse>&)> ShowOpponent;   // that was found before
inline PopupCall<void(const Shared<HTTPFindMatchPvPResponse>&)> FoundOpponent;  // for a search that is open

// --- The tutorial's overlay
inline PopupCall<std::string()> GetTutorialStep;               // empty: none is open
inline PopupCall<void(const std::string& step)> OpenTutorial;  // can be skipped
inline PopupCall<void()> CompleteTutorial;                     // it stays open
inline PopupCall<void()> CloseTutorial;

}  // namespace Popups

#define ANSWERS(Call, ...) \
    [[maybe_unused]] static const bool is##Call##Answered = ::rovane::Popups::Call.Is<__VA_ARGS__>()

}  // namespace rovane
