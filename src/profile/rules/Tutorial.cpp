/*
 * Leads the player from one tutorial step to the next by rules that stand in the config. The saved
 * step is Gamer->CurTut, while Effects knows the one open on screen, and the two may differ. Deeds
 * such as a finished weapon come in through GoOnAfter or GoOnAfterUpgrade, which complete steps
 * and may open the next. ChooseTutorial picks the step that suits the player's present state, and
 * IsNeedless keeps OpenTutorial from showing one that has lost its point. The remaining questions
 * read single rules of a step.
 */
#include "profile/rules/Tutorial.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

static Shared<TutorialData> FindStep(const std::string& step) {
    return Single<GameConfig>().OtherCfg->Tutorials.Find(step);
}

/// None hold for a name that is no step.
static const TutorialData& RulesOf(const std::string& step) {
    // Static, so that the reference handed out outlives the call. For a known step it points into
    // the config's table, which keeps the object alive.
    static const TutorialData none;
    const Shared<TutorialData> found = FindStep(step);
    return found ? *found : none;
}

// --- from step to step

bool GamerData::CompleteTutorial(const std::string& step) {
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(step);
    // An unknown step changes nothing, and the answer is true all the same.
    if (place < 0) return true;
    const TutorialData& done = *steps.At(place).value;
    Single<Session>().GetEffects().LogTutorialStep(step, done.TutDes.empty() ? step : done.TutDes);
    // A named successor comes before the order of the table. After the last entry CurTut becomes
    // empty, which IsTutorialOver takes as the end.
    if (!done.NextTutName.empty())
        CurTut = done.NextTutName;
    else
        CurTut = place + 1 < steps.Count() ? steps.At(place + 1).key : "";
    return true;
}

// Null means that the step doesn't react to this deed. The first fitting turn counts, and the
// pointer leads into the config.
static const TutorialData::Turn* FindTurn(Deed deed, const std::string& step) {
    for (const TutorialData::Turn& turn : RulesOf(step).Turns)
        if (turn.After == deed) return &turn;
    return nullptr;
}

/// It ends when the building that it asked for stands.
static bool IsStepOfBuilding(const std::string& step) {
    return FindTurn(Deed::BuildingStands, step);
}

/// There its control stands, or the building that it talks about.
static bool IsForHome(const std::string& name, const TutorialData& step) {
    const std::string& path = step.TargetClick;
    return IsStepOfBuilding(name) || path.starts_with("BaseMap/") ||
           path.starts_with("UI/ScreenContainer/BaseMapScreen/");
}

// Unknown steps are ignored, and so is a step for home while another screen is up. CurTut isn't
// touched here, so a step not shown can still be taken up later. For a needless step the checks of
// the base run instead, to find something better.
void OpenTutorial(const std::string& step) {
    const Shared<TutorialData> data = FindStep(step);
    Effects& effects = Single<Session>().GetEffects();
    if (!data || (!effects.IsBaseMapCurrent() && IsForHome(step, *data))) return;
    IsNeedless(step, *Single<Session>().user) ? effects.RunBaseMapChecks() : effects.OpenTutorial(step);
}

// The open step goes before the saved one. Gamer must be set.
std::string GetStepAtHand(const UserInfo& user) {
    const std::string open = Single<Session>().GetEffects().GetOpenTutorial();
    return open.empty() ? user.Gamer->CurTut : open;
}

// --- steps that end with what the player has done

/// Outside its workshop the new vehicle is seen from the base.
static void ShowNewVehicle(UserInfo& user, const std::string& step, const std::string& inWorkshop) {
    const std::string atHome = GetLesson(step);
    Effects& effects = Single<Session>().GetEffects();
    effects.CloseTutorial();
    // The turn's own step is meant for the workshop's screen. Anywhere else the lesson listed for
    // the base is used.
    if (effects.IsVehicleWorkshopCurrent()) return OpenTutorial(inWorkshop);
    if (effects.IsBaseMapCurrent()) return OpenTutorial(atHome);
    // Saved before the switch, since the base goes by CurTut.
    user.Gamer->CurTut = atHome;  // the base opens it
    effects.ShowBaseMap();
}

// Holds while any building is under construction, not just the one the step talks about.
bool AwaitsBuilding(const std::string& step, const UserInfo& user) {
    return IsStepOfBuilding(step) && !user.GetBuildingsUnderConstruction().IsEmpty();
}

// `step` is a copy on purpose of the rules below: completing it overwrites CurTut, and its own
// rules are still read afterwards.
void GoOnAfter(Deed deed, UserInfo& user, std::string step) {
    const TutorialData::Turn* const turn = FindTurn(deed, step);
    if (!turn) return;
    // A new vehicle has its own way on, so here even a turn without a step doesn't complete
    // anything.
    if (deed == Deed::VehicleMade) return ShowNewVehicle(user, step, turn->Step);
    if (!turn->Step.empty()) {
        // A turn with a step jumps straight there and passes over the usual successor.
        user.Gamer->CurTut = turn->Step;
        return OpenTutorial(turn->Step);
    }
    Effects& effects = Single<Session>().GetEffects();
    // Asked before the step is completed, as that may change what is open.
    const bool isOpen = !effects.GetOpenTutorial().empty();
    isOpen ? effects.CompleteOpenTutorial() : void(user.Gamer->CompleteTutorial(step));
    // Whoever has watched a building go up is led on at once.
    if (RulesOf(step).OpenNextTut || (isOpen && deed == Deed::BuildingStands))
        OpenTutorial(user.Gamer->CurTut);
}

// The panel of a building that grows has a button that finishes the work early, and asks again.
static constexpr std::string_view finish =
    "VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn";
// Neither path ends with the other, so PointsAt can tell the two buttons apart.
static constexpr std::string_view finishYes =
    "VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/YesNoGroup/YesBtn";

// Compares the end of the path only, so it doesn't matter which building's panel stands in front.
// No step points at nothing.
static bool PointsAt(const Shared<TutorialData>& step, std::string_view button) {
    return step && step->TargetClick.ends_with(button);
}

/// The player has just pressed those buttons, or waited.
void GoOnAfterUpgrade(UserInfo& user, std::string step) {
    Effects& effects = Single<Session>().GetEffects();
    Shared<TutorialData> data = FindStep(step);
    if (PointsAt(data, finish)) {
        const bool isOpen = !effects.GetOpenTutorial().empty();
        isOpen ? effects.CompleteOpenTutorial() : void(user.Gamer->CompleteTutorial(step));
        // Read anew, because completing the step has moved CurTut on.
        step = user.Gamer->CurTut;
        const Shared<TutorialData> next = FindStep(step);
        // The successor asks for something else, so it is opened and nothing more is completed.
        if (isOpen && data->OpenNextTut && !PointsAt(next, finishYes)) return OpenTutorial(step);
        data = next;
    }
    if (!PointsAt(data, finishYes)) return;
    user.Gamer->CompleteTutorial(step);
    if (data->RequestEndTut) effects.SendTutorialStep(step);
    // At home the checks choose what comes next from the state of the base; elsewhere the step's
    // own rule decides whether the next one opens.
    if (effects.IsBaseMapCurrent())
        effects.RunBaseMapChecks();
    else if (data->OpenNextTut)
        OpenTutorial(user.Gamer->CurTut);
}

// The order of the buttons matters: passing the first step may bring up the second, which the next
// round then passes. The name is copied because CompleteTutorial writes to CurTut while it still
// holds its argument by reference.
void SkipFinishSteps(UserInfo& user) {
    for (const std::string_view button : {finish, finishYes})
        if (PointsAt(FindStep(user.Gamer->CurTut), button))
            user.Gamer->CompleteTutorial(std::string(user.Gamer->CurTut));
}

// --- where the base goes on

static bool HasUsedBlueprint(const UserInfo& user, const std::string& code) {
    return std::ranges::any_of(user.ListBlueprint, [&](const Shared<BlueprintData>& each) {
        return each->Name == code && each->Quantity == 0;
    });
}
static Shared<WeaponData> FindOnBench(const UserInfo& user, const std::string& code) {
    for (const Shared<WeaponData>& each : user.GetCraftingWeapons())
        if (each->WeaponName == code) return each;
    return nullptr;
}
/// And finds room for it.
static bool HasHarvest(const UserInfo& user) {
    return user.CropsData && user.CropsData->IsRipe() &&
           user.CropsData->GetFoodCanHavest() <= user.GetRoomForFood();
}
/// In the first chapter these come from nowhere but the fields.
static bool HasHarvested(const UserInfo& user) {
    const Shared<ChapterCfg> chapter = user.GetCurrentChapterCfg();
    return chapter && std::ranges::any_of(chapter->ListPhanThuongFarmBonus, [&](const std::string& found) {
               return bool(user.FindItem(found));
           });
}

/// Roads have the numbers of UserInfo::GetCurrentMapNumber.
static bool IsSo(const TutorialData::Detour& way, const UserInfo& user) {
    const std::string& code = way.Of;
    const int number = way.Number, road = user.GetCurrentMapNumber();
    const Shared<BuildingInfo> building = user.FindBuilding(code);
    switch (way.Is) {
        case Standing::Never: return false;
        // The number alone is not enough: it stays at the last main map when none is open any
        // more.
        case Standing::OnRoad: return user.GetLatestMap() && road == number;
        // Without a chapter the road is 0 and lies before any positive number.
        case Standing::BeforeRoad: return road < number;
        case Standing::PastRoad: return road > number;
        case Standing::HasBuilding: return building && building->Level >= number;
        // Not the opposite of the case above: without the building both are false.
        case Standing::HasBuildingBelow: return building && building->Level < number;
        case Standing::EnlargesBuilding:
            return building && building->Level < number && building->EndBuildingTime > ServerNow();
        case Standing::HasVehicle:
            return std::ranges::any_of(user.ListVehicle, [&](const Shared<VehicleData>& each) {
                return each->Name == code && each->Level >= number;
            });
        case Standing::MakesVehicle: return !user.GetCraftingVehicles().IsEmpty();
        // The blueprint is spent and the bench is empty of all weapons, so this one must be done.
        case Standing::HasMadeWeapon:
            return HasUsedBlueprint(user, code) && user.GetCraftingWeapons().IsEmpty();
        case Standing::MakesWeapon: return HasUsedBlueprint(user, code) && FindOnBench(user, code);
        // Also true for a player who has no such weapon at all.
        case Standing::HasNoneToImprove:
            return std::ranges::none_of(user.ListWeapon, [&](const Shared<WeaponData>& each) {
                return each->WeaponName == code && each->Level < 2;
            });
        case Standing::HasSown: return user.CropsData && !user.CropsData->VPName.empty();
        case Standing::HasNothingToReap: return !HasHarvest(user) || HasHarvested(user);
        case Standing::HasFreeBeds: return user.Gamer->Survivor < user.Gamer->MaxSurvivor;
    }
    return false;
}

/// The first that is so counts; the step itself when none is.
static std::string Follow(const List<TutorialData::Detour>& ways, const std::string& step,
                          const UserInfo& user) {
    // The order in the config is the order of precedence.
    for (const TutorialData::Detour& way : ways)
        if (IsSo(way, user)) return way.Step;
    return step;
}

std::string GetLesson(const std::string& step) {
    return Single<GameConfig>().OtherCfg->TutorialsActiveFromBase.Find(step);
}

// Follow gives back the same name when no detour holds, so another name means that the step is
// passed by. A detour that names the step itself counts as none.
bool IsNeedless(const std::string& step, const UserInfo& user) {
    return Follow(RulesOf(step).Unless, step, user) != step || LacksCostOf(step, user);
}

// Goes along `Unless` from step to step until one stands, then takes at most one detour by
// `First`. If A leads to B and B has no detour that holds, B's `First` decides. Costs are not
// weighed here; IsNeedless does that.
std::string ChooseTutorial(std::string step, const UserInfo& user) {
    const int steps = Single<GameConfig>().OtherCfg->Tutorials.Count();
    // With 40 steps a way without circles is done within 40 turns, so the bound cuts off nothing
    // but circles.
    for (int turn = 0; turn < steps; ++turn) {  // nobody is led in circles for ever
        const std::string other = Follow(RulesOf(step).Unless, step, user);
        if (other == step) break;
        step = other;
    }
    return Follow(RulesOf(step).First, step, user);
}

// The empty name is what CompleteTutorial leaves behind after the last step.
bool IsTutorialOver(const std::string& step) {
    return step.empty() || step == TutorialSteps::Skipped || step == TutorialSteps::Done;
}

bool FinishesBuilding(const std::string& step) {
    return RulesOf(step).Hurries == Deed::BuildingBetter;
}

// The weapon that the step wants hurried, if it is on the bench; null for steps that hurry
// something else.
Shared<WeaponData> FindUnfinished(const std::string& step, const UserInfo& user) {
    const TutorialData& rules = RulesOf(step);
    return rules.Hurries == Deed::WeaponMade ? FindOnBench(user, rules.Item) : nullptr;
}

// Takes the first of the list, which need not be the one that is done soonest.
template <class R>
static DateTime GetEndOfFirst(const List<Shared<R>>& items) {
    return items.IsEmpty() ? DateTime() : items.First()->FinishTime;
}

// A default DateTime means that no such work runs; IsAwaited relies on that. A building is found
// only while its end lies ahead.
DateTime GetEndOf(Deed work, const UserInfo& user) {
    switch (work) {
        case Deed::BuildingBetter: {
            const Shared<BuildingInfo> building = user.FindUpgradingBuilding();
            return building ? building->EndBuildingTime : DateTime();
        }
        case Deed::WeaponMade: return GetEndOfFirst(user.GetCraftingWeapons());
        case Deed::WeaponBetter: return GetEndOfFirst(user.GetUpgradingWeapons());
        case Deed::VehicleMade: return GetEndOfFirst(user.GetCraftingVehicles());
        case Deed::VehicleBetter: return GetEndOfFirst(user.GetUpgradingVehicles());
        default: return DateTime();
    }
}

bool IsAwaited(const std::string& step, const UserInfo& user) {
    return GetEndOf(RulesOf(step).Awaits, user) != DateTime();
}

// A building not yet owned is priced from level 0. Only food is compared, and without a configured
// cost nothing is lacking.
bool LacksFoodFor(const std::string& building, const UserInfo& user) {
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(building);
    const Shared<BuildingInfo> owned = user.FindBuilding(building);
    const Shared<ResourcesValue> cost = cfg ? cfg->GetUpgradeCostByLevel(owned ? owned->Level : 0) : nullptr;
    return cost && user.Gamer->Food < cost->Food;
}

/// The hand points at this one, whatever else he could make.
static bool CannotMake(const std::string& code, const UserInfo& user) {
    return std::ranges::any_of(user.ListBlueprint, [&](const Shared<BlueprintData>& plan) {
        return plan->Name == code && plan->Quantity > 0 && !user.CanAfford(*plan);
    });
}

// For making, one affordable blueprint is not enough if the one the lesson points at can't be paid
// for. For improving, work already running means that nothing is lacking, even if no further
// upgrade is possible now.
bool LacksCostOf(const std::string& lesson, const UserInfo& user) {
    const TutorialData& rules = RulesOf(lesson);
    switch (rules.Teaches) {
        case Deed::BuildingPlaced:
        case Deed::BuildingBetter: return LacksFoodFor(rules.Item, user);
        case Deed::WeaponMade: return !user.HasCraftableWeapon() || CannotMake(rules.Item, user);
        case Deed::WeaponBetter: return !user.HasUpgradableWeapon() && user.GetUpgradingWeapons().IsEmpty();
        case Deed::VehicleMade: return !user.HasCraftableVehicle() || CannotMake(rules.Item, user);
        case Deed::VehicleBetter:
            return !user.HasUpgradableVehicle() && user.GetUpgradingVehicles().IsEmpty();
        default: return false;
    }
}

// --- what is prepared for a step

std::string GetLessonItem(const UserInfo& user) {
    return RulesOf(GetLesson(user.Gamer->CurTut)).Item;
}

// An unknown step gives the column of an empty set of rules.
LessonColumn GetLessonColumn(const std::string& step) {
    return RulesOf(step).Column;
}

}  // namespace rovane
