#include "profile/rules/Tutorial.h"

#include <algorithm>
#include <iterator>

#include "core/Clock.h"
#include "core/ContentCheck.h"
#include "core/Host.h"
#include "core/Json.h"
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

/// The row of a table that begins with this step; none: nullptr.
template <class Row, std::size_t size>
static const Row* FindRow(const Row (&rows)[size], const std::string& step) {
    const Row* const found =
        std::find_if(rows, rows + size, [&](const Row& row) { return step == row.step; });
    return found == rows + size ? nullptr : found;
}

static Shared<TutorialData> FindStep(const std::string& step) {
    return Single<GameConfig>().OtherCfg->Tutorials.Find(step);
}

// --- from step to step

bool GamerData::CompleteTutorial(const std::string& step) {
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(step);
    if (place < 0) return true;
    const TutorialData& done = *steps.At(place).value;
    Single<Session>().GetEffects().LogTutorialStep(step, done.TutDes.empty() ? step : done.TutDes);
    if (!done.NextTutName.empty())
        CurTut = done.NextTutName;
    else
        CurTut = place + 1 < steps.Count() ? steps.At(place + 1).key : "";
    return true;
}

/// There its control stands, or the building that it talks about.
static bool IsForHome(const std::string& name, const TutorialData& step) {
    const std::string& path = step.TargetClick;
    return IsStepOfBuilding(name) || path.starts_with("BaseMap/") ||
           path.starts_with("UI/ScreenContainer/BaseMapScreen/");
}

void OpenTutorial(const std::string& step) {
    const Shared<TutorialData> data = FindStep(step);
    Effects& effects = Single<Session>().GetEffects();
    if (data && (effects.IsBaseMapCurrent() || !IsForHome(step, *data))) effects.OpenTutorial(step);
}

std::string GetStepAtHand(const UserInfo& user) {
    const std::string open = Single<Session>().GetEffects().GetOpenTutorial();
    return open.empty() ? user.Gamer->CurTut : open;
}

// --- steps that end with what the player has done

namespace {

struct Turn {
    Deed deed;
    const char* step;
    const char* next;  // none: the one that the table of steps names
};
constexpr Turn turns[] = {
    {Deed::BuildingPlaced, "Tutorial_34", "Tutorial_37"},
    {Deed::BuildingPlaced, "Tutorial_35", "Tutorial_37"},
    {Deed::BuildingPlaced, "Tutorial_36", "Tutorial_37"},
    {Deed::BuildingPlaced, "Tutorial_37", "Tutorial_37"},
    {Deed::BuildingPlaced, "Tutorial_38", "Tutorial_41"},
    {Deed::BuildingPlaced, "Tutorial_39", "Tutorial_41"},
    {Deed::BuildingPlaced, "Tutorial_40", "Tutorial_41"},
    {Deed::BuildingPlaced, "Tutorial_41", "Tutorial_41"},
    {Deed::BuildingPlaced, "Tutorial_91", "Tutorial_94"},
    {Deed::BuildingPlaced, "Tutorial_92", "Tutorial_94"},
    {Deed::BuildingPlaced, "Tutorial_93", "Tutorial_94"},
    {Deed::BuildingPlaced, "Tutorial_94", "Tutorial_94"},
    {Deed::BuildingStands, "Tutorial_37", nullptr},
    {Deed::BuildingStands, "Tutorial_41", nullptr},
    {Deed::BuildingStands, "Tutorial_94", nullptr},
    {Deed::VehicleBetter, "Tutorial_46", "Tutorial_48"},
    {Deed::VehicleBetter, "Tutorial_47", nullptr},
    {Deed::WeaponBetter, "Tutorial_53_ConfirmGem", nullptr},
    {Deed::WeaponBetter, "Tutorial_69_U4", nullptr},
    {Deed::WeaponBegun, "Tutorial_65", "Tutorial_65"},
    {Deed::WeaponMade, "Tutorial_65", "Tutorial_66"},
    {Deed::WeaponMade, "Tutorial_65_Confirm", nullptr},
    {Deed::VehicleBegun, "Tutorial_80", "Tutorial_80"},
    {Deed::VehicleMade, "Tutorial_80", "Tutorial_82"},
    {Deed::VehicleMade, "Tutorial_81", "Tutorial_82"},
    {Deed::WeaponBegun, "Tutorial_89", "Tutorial_89"},
    {Deed::WeaponMade, "Tutorial_89", "Tutorial_90"},
    {Deed::WeaponMade, "Tutorial_89_Confirm", nullptr},
};

const Turn* FindTurn(Deed deed, const std::string& step) {
    const auto fits = [&](const Turn& turn) { return turn.deed == deed && step == turn.step; };
    const Turn* const found = std::find_if(std::begin(turns), std::end(turns), fits);
    return found == std::end(turns) ? nullptr : found;
}

constexpr const char* newVehicleAtHome = "Tutorial_82_FromBase1";
constexpr const char* newPistolAtHome = "Tutorial_66_FromBase1";

/// Outside its workshop the new vehicle is seen from the base.
void ShowNewVehicle(UserInfo& user, const char* inWorkshop) {
    Effects& effects = Single<Session>().GetEffects();
    effects.CloseTutorial();
    if (effects.IsVehicleWorkshopCurrent()) return OpenTutorial(inWorkshop);
    if (effects.IsBaseMapCurrent()) return OpenTutorial(newVehicleAtHome);
    user.Gamer->CurTut = newVehicleAtHome;  // the base opens it
    effects.ShowBaseMap();
}

}  // namespace

bool IsStepOfBuilding(const std::string& step) {
    return FindTurn(Deed::BuildingStands, step);
}

void GoOnAfter(Deed deed, UserInfo& user, const std::string& step) {
    const Turn* const turn = FindTurn(deed, step);
    if (!turn) return;
    if (deed == Deed::VehicleMade) return ShowNewVehicle(user, turn->next);
    if (turn->next) {
        user.Gamer->CurTut = turn->next;
        return OpenTutorial(turn->next);
    }
    Effects& effects = Single<Session>().GetEffects();
    const bool isOpen = !effects.GetOpenTutorial().empty();
    isOpen ? effects.CompleteOpenTutorial() : void(user.Gamer->CompleteTutorial(step));
    const Shared<TutorialData> done = FindStep(step);
    // Whoever has watched a building go up is led on at once.
    if ((done && done->OpenNextTut) || (isOpen && deed == Deed::BuildingStands))
        OpenTutorial(user.Gamer->CurTut);
}

// The panel of a building that grows has a button that finishes the work early, and asks again.
static constexpr std::string_view finish =
    "VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/FinishBtn";
static constexpr std::string_view finishYes =
    "VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/YesNoGroup/YesBtn";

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
        step = user.Gamer->CurTut;
        const Shared<TutorialData> next = FindStep(step);
        if (isOpen && data->OpenNextTut && !PointsAt(next, finishYes)) return OpenTutorial(step);
        data = next;
    }
    if (!PointsAt(data, finishYes)) return;
    user.Gamer->CompleteTutorial(step);
    if (data->RequestEndTut) effects.SendTutorialStep(step);
    if (effects.IsBaseMapCurrent())
        effects.RunBaseMapChecks();
    else if (data->OpenNextTut)
        OpenTutorial(user.Gamer->CurTut);
}

void SkipFinishSteps(UserInfo& user) {
    for (const std::string_view button : {finish, finishYes})
        if (PointsAt(FindStep(user.Gamer->CurTut), button))
            user.Gamer->CompleteTutorial(std::string(user.Gamer->CurTut));
}

// --- where the base goes on

namespace {

/// What the player has done, as the steps ask for it.
class Standing {
public:
    explicit Standing(const UserInfo& user) : user(user), map(user.GetLatestMap()) {}

    bool IsAtMap(int index) const { return map && map->ChapIdx == 0 && map->Index == index; }
    bool IsBefore(int mapNumber) const { return user.GetCurrentMapNumber() < mapNumber; }
    bool IsLastMapOpen() const {
        const Shared<ChapterData> chapter = user.GetCurrentChapter();
        const Shared<MapData> open =
            chapter && chapter->Idx == 0 ? user.listChapter->GetOpenMainMapOfChapter(chapter->Name) : nullptr;
        return open && open->Index == 5;
    }
    int GetLevel(const char* building) const {  // 0: there is none
        const Shared<BuildingInfo> found = user.FindBuilding(building);
        return found ? found->Level : 0;
    }
    bool Has(const char* building) const { return bool(user.FindBuilding(building)); }
    /// The office stands, but is not that large yet; `isAtWork` says whether it is about to be larger.
    bool IsOfficeBelow(int level, bool isAtWork) const {
        const Shared<BuildingInfo> office = user.FindBuilding("B_Headquarters");
        return office && office->Level < level && (office->EndBuildingTime > ServerNow()) == isAtWork;
    }
    bool HasWeaponToUpgrade(const char* code) const {
        for (const Shared<WeaponData>& each : user.ListWeapon)
            if (each->WeaponName == code && each->Level < 2) return true;
        return false;
    }
    bool HasVehicle(const char* code, int level) const {
        for (const Shared<VehicleData>& each : user.ListVehicle)
            if (each->Name == code && each->Level >= level) return true;
        return false;
    }
    bool HasUsedBlueprint(const char* code) const {
        for (const Shared<BlueprintData>& each : user.ListBlueprint)
            if (each->Name == code && each->Quantity == 0) return true;
        return false;
    }
    bool IsBenchFree() const { return user.GetCraftingWeapons().IsEmpty(); }
    bool HasSown() const { return user.CropsData && !user.CropsData->VPName.empty(); }
    bool HasHarvest() const {  // and room for it
        return user.CropsData && user.CropsData->IsRipe() &&
               user.CropsData->GetFoodCanHavest() <= user.GetRoomForFood();
    }
    /// In the first chapter these come from nowhere but the fields.
    bool HasHarvested() const {
        const Shared<ChapterCfg> chapter = user.GetCurrentChapterCfg();
        return chapter &&
               std::ranges::any_of(chapter->ListPhanThuongFarmBonus,
                                   [this](const std::string& found) { return bool(user.FindItem(found)); });
    }
    bool HasFreeBeds() const { return user.Gamer->Survivor < user.Gamer->MaxSurvivor; }

    const UserInfo& user;
    const Shared<MapData> map;
};

using Now = const Standing&;

/// Who would begin with `step` while something is so begins with another one.
struct Detour {
    const char* step;
    bool (*isSo)(Now now);
    const char* instead;
};
// One after the other: each row looks at what those before it have made of the step.
const Detour detours[] = {
    {"Tutorial_9", [](Now now) { return now.IsAtMap(1); }, "Tutorial_1"},
    {"Tutorial_9", [](Now now) { return now.GetLevel("B_Headquarters") >= 2; }, "Tutorial_24"},
    {"Tutorial_34", [](Now now) { return now.IsAtMap(2); }, "Tutorial_24"},
    {"Tutorial_49", [](Now now) { return !now.HasWeaponToUpgrade("BLUNT_COMMON1"); }, "Tutorial_54"},
    {"Tutorial_69_U1_Fix1", [](Now now) { return !now.HasWeaponToUpgrade("DAGGER_COMMON1"); }, "Tutorial_71"},
    {"Tutorial_75_Harvest", [](Now now) { return now.IsBefore(106); }, "Tutorial_71"},
    {"Tutorial_76", [](Now now) { return now.IsBefore(106); }, "Tutorial_71"},
    {"Tutorial_75_Harvest", [](Now now) { return !now.HasHarvest() || now.HasHarvested(); }, "Tutorial_76"},
    {"Tutorial_58_UpStorage", [](Now now) { return now.IsAtMap(3); }, "Tutorial_54"},
    {"Tutorial_58", [](Now now) { return now.IsAtMap(3); }, "Tutorial_54"},
    {"Tutorial_61", [](Now now) { return now.IsAtMap(3); }, "Tutorial_54"},
    {"Tutorial_58_UpStorage", [](Now now) { return now.GetLevel("B_FoodStorage") == 2; }, "Tutorial_58"},
    {"Tutorial_58", [](Now now) { return now.HasSown(); }, "Tutorial_61"},
    {"Tutorial_61",
     [](Now now) {
         return now.HasUsedBlueprint("HANDGUN_BASIC1") &&
                (now.IsBenchFree() || FindUnfinished(newPistolAtHome, now.user));
     },
     newPistolAtHome},
    {"Tutorial_85",
     [](Now now) { return now.HasUsedBlueprint("HUNTING_RIFLE_COMMON1") && now.IsBenchFree(); },
     "Tutorial_91"},
    {"Tutorial_24", [](Now now) { return now.IsOfficeBelow(2, true); }, "Tutorial_9"},
    {"Tutorial_24", [](Now now) { return now.IsOfficeBelow(2, false); }, "Tutorial_16_FinishHeadQuater1"},
    {"Tutorial_34", [](Now now) { return now.Has("B_Vehicle"); }, "Tutorial_38"},
    {"Tutorial_38", [](Now now) { return now.Has("B_WeaponWorkshop"); }, "Tutorial_42"},
    // Whoever has done by himself what he was to be shown goes on.
    {"Tutorial_42", [](Now now) { return now.HasVehicle("Sedan_B1", 2); }, "Tutorial_54"},
    {"Tutorial_76", [](Now now) { return !now.user.GetCraftingVehicles().IsEmpty(); }, newVehicleAtHome},
    {"Tutorial_76", [](Now now) { return now.HasVehicle("ATV_B1", 1); }, "Tutorial_101"},
    // With the first chapter ends what she has to show, or the news of the second one would wait.
    {"Tutorial_61", [](Now now) { return !now.IsBefore(107); }, "Tutorial_ShowPopup"},
    {"Tutorial_76", [](Now now) { return !now.IsBefore(107); }, "Tutorial_ShowPopup"},
    {"Tutorial_101", [](Now now) { return !now.IsBefore(107); }, "Tutorial_ShowPopup"},
    {"Tutorial_ShowPopup", [](Now now) { return now.IsLastMapOpen(); }, "Tutorial_102"},
    {"Tutorial_102", [](Now now) { return now.IsOfficeBelow(3, true); }, "Tutorial_98_Fixed1"},
    // People come before the road.
    {"Tutorial_1", [](Now now) { return now.HasFreeBeds(); }, "Tutorial_1_FixSurvivor"},
    {"Tutorial_24", [](Now now) { return now.HasFreeBeds(); }, "Tutorial_23"},
    {"Tutorial_54", [](Now now) { return now.HasFreeBeds(); }, "Tutorial_54_NeedSurvivor"},
    {"Tutorial_71", [](Now now) { return now.HasFreeBeds(); }, "Tutorial_71_NeedSurvivor"},
    {"Tutorial_102", [](Now now) { return now.HasFreeBeds(); }, "Tutorial_102_NeedSurvivor"},
};

}  // namespace

std::string GetLesson(const std::string& step) {
    return Single<GameConfig>().OtherCfg->TutorialsActiveFromBase.Find(step);
}

std::string ChooseTutorial(std::string step, const UserInfo& user) {
    const Standing now(user);
    for (const Detour& each : detours)
        if (step == each.step && each.isSo(now)) step = each.instead;
    return step;
}

bool IsTutorialOver(const std::string& step) {
    return step.empty() || step == TutorialSteps::Skipped || step == TutorialSteps::Done;
}

static constexpr const char* goodbye = "Tutorial_ShowPopup";
bool IsGoodbye(const std::string& step) {
    return step == goodbye;
}

static constexpr const char* finishing[] = {"Tutorial_13", "Tutorial_20", "Tutorial_62_UpStorage",
                                            "Tutorial_99"};
bool FinishesBuilding(const std::string& step) {
    return std::find(std::begin(finishing), std::end(finishing), step) != std::end(finishing);
}

Shared<WeaponData> FindUnfinished(const std::string& step, const UserInfo& user) {
    if (step != newPistolAtHome) return nullptr;
    for (const Shared<WeaponData>& each : user.GetCraftingWeapons())
        if (each->WeaponName == "HANDGUN_BASIC1") return each;
    return nullptr;
}

bool IsAwaited(const std::string& step, const UserInfo& user) {
    return step == newVehicleAtHome && !user.GetCraftingVehicles().IsEmpty();
}

// --- what is prepared for a step

/// What a lesson enlarges, improves or makes.
struct LessonItem {
    const char* step;
    const char* code;
};
static constexpr LessonItem items[] = {
    {"Tutorial_9", "B_Headquarters"},  {"Tutorial_16_FinishHeadQuater1", "B_Headquarters"},
    {"Tutorial_61", "HANDGUN_BASIC1"}, {"Tutorial_66_FromBase1", "HANDGUN_BASIC1"},
    {"Tutorial_76", "ATV_B1"},
};

std::string GetLessonItem(const UserInfo& user) {
    const LessonItem* const item = FindRow(items, GetLesson(user.Gamer->CurTut));
    return item ? item->code : "";
}

/// What the workshops' lessons need besides the player.
struct LessonInWorkshop {
    const char* step;
    bool (*canPay)(const UserInfo& user);
};
static constexpr LessonInWorkshop workshops[] = {
    {"Tutorial_42",
     [](const UserInfo& user) {
         return user.HasUpgradableVehicle() || !user.GetUpgradingVehicles().IsEmpty();
     }},
    {"Tutorial_61", [](const UserInfo& user) { return user.HasCraftableWeapon(); }},
    {"Tutorial_76", [](const UserInfo& user) { return user.HasCraftableVehicle(); }},
};

bool LacksCostOf(const std::string& lesson, const UserInfo& user) {
    if (const LessonInWorkshop* const made = FindRow(workshops, lesson)) return !made->canPay(user);
    const LessonItem* const item = FindRow(items, lesson);
    const Shared<BuildingInfo> building = item ? user.FindBuilding(item->code) : nullptr;
    const Shared<BuildingCfg> cfg =
        building ? Single<GameConfig>().m_buildingCfg.Find(building->Name) : nullptr;
    const Shared<ResourcesValue> cost = cfg ? cfg->GetUpgradeCostByLevel(building->Level) : nullptr;
    return cost && user.Gamer->Food < cost->Food;
}

struct ColumnOfStep {
    const char* step;
    LessonColumn column;
};
static constexpr ColumnOfStep columns[] = {
    {"Tutorial_3", LessonColumn::Unarmed},     {"Tutorial_4", LessonColumn::Shared},
    {"Tutorial_26", LessonColumn::Armed},      {"Tutorial_27", LessonColumn::Armed},
    {"Tutorial_104", LessonColumn::FirstPair},
};

LessonColumn GetLessonColumn(const std::string& step) {
    const ColumnOfStep* const row = FindRow(columns, step);
    return row ? row->column : LessonColumn::Own;
}

// --- a renamed step is noticed

static const ContentCheck::Rule stepsInTheCode([](ContentCheck& check) {
    const std::string text = check.ReadFile("tables/Tutorial.json");
    const Json::Document document(text);
    const Json::Node steps = document.Root()["Tutorials"];
    const auto expect = [&](const char* step) {
        if (step && !steps[step]) check.Fault("the guide's rules", std::string("there is no step ") + step);
    };
    for (const Turn& each : turns) expect(each.step), expect(each.next);
    for (const Detour& each : detours) expect(each.step), expect(each.instead);
    for (const LessonItem& each : items) expect(each.step);
    for (const LessonInWorkshop& each : workshops) expect(each.step);
    for (const ColumnOfStep& each : columns) expect(each.step);
    for (const char* each : finishing) expect(each);
    for (const char* each : {goodbye, newVehicleAtHome, newPistolAtHome}) expect(each);
});

}  // namespace rovane
