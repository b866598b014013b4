#include "base/HubQueue.h"

#include "base/BaseMapScreen.h"
#include "base/UnfinishedBattle.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/WeaponData.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "net/views/Popups.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/player/NameAssignmentPopup.h"
#include "ui/player/UserLevelUpPopup.h"
#include "ui/player/VoteAppPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/tutorial/TutorialPopup.h"
#include "workshop/BuildingWork.h"
#include "worldmap/NewChapterPopup.h"

namespace rovane {

// --- news

/// Once after each login.
static void ShowBulletin() {
    const Ref<ServerApiClient> client = ServerApiClient::Instance();
    if (client->messages.IsEmpty()) return;
    Popups::ShowBulletin(client->messages);
    client->messages = nullptr;
}

/// The account's log says "EndChap_03" when chapter 3 has ended and nobody has told the player yet.
static void ShowEndOfChapter(UserInfo& user) {
    constexpr std::string_view marker = "EndChap_";
    std::string& log = user.Gamer->AccLog;
    const std::size_t place = log.find(marker);
    const std::string digits = place == std::string::npos ? "" : log.substr(place + marker.size(), 2);
    const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
    if (digits.size() != 2 || !isDigit(digits[0]) || !isDigit(digits[1])) return ShowBulletin();

    const int index = (digits[0] - '0') * 10 + digits[1] - '0';
    Shared<ChapterData> ended, next;
    if (user.listChapter)
        for (const Shared<ChapterData>& each : user.listChapter->ListChapter) {
            if (each->Idx == index) ended = each;
            if (each->Idx == index + 1) next = each;
        }
    if (!ended) return;
    const std::string shown = Format("{0}_ClrChap_{1}_{2}", user.GID, index, ended->Diff - 1);
    if (Saved::GetInt(shown) != 0) return;
    const bool isNextNew = next && ended->Diff <= 1;  // won again, harder, it opens nothing
    NewChapterPopup::Create(index, isNextNew ? next->Idx : 0, ended->Diff - 1, ended->Diff);
    Saved::SetInt(shown, 1);
    log.erase(place, marker.size() + digits.size());
    ServerApiClient::Instance()->UpdateAccLog();
}

static bool AskForVote(GamerData& gamer) {
    constexpr const char* entry = VoteAppPopup::LogEntry;
    if (gamer.HasAccLogEntry(entry) || gamer.HasLogInDayEntry(entry)) return false;
    // The logs can still come back as they were before: a copy of the player may be on its way.
    const std::string asked = Format("{0}_{1}", gamer.GID, entry);
    if (Saved::GetInt(asked) != 0) return false;
    Saved::SetInt(asked, 1);
    gamer.AddLogInDayEntry(entry);
    Popups::AskForVote();
    ServerApiClient::Instance()->UpdateLogInDay();
    return true;
}

// --- the tutorial

namespace {

/// What the player has done, as the steps of the tutorial ask for it.
class Standing {
public:
    explicit Standing(UserInfo& user) : user(user), map(user.GetLatestMap()) {}

    bool IsAtMap(int index) const { return map && map->ChapIdx == 0 && map->Index == index; }
    bool Has(const char* building) const { return bool(user.FindBuilding(building)); }
    int GetLevel(const char* building) const {  // 0: there is none
        const Shared<BuildingInfo> found = user.FindBuilding(building);
        return found ? found->Level : 0;
    }
    bool IsBuilding(const char* building) const {
        return user.FindBuilding(building)->EndBuildingTime > ServerNow();
    }
    bool HasWeaponToUpgrade(const char* code) const {
        for (const Shared<WeaponData>& each : user.ListWeapon)
            if (each->WeaponName == code && each->Level < 2) return true;
        return false;
    }
    bool HasUsedBlueprint(const char* code) const {
        for (const Shared<BlueprintData>& each : user.ListBlueprint)
            if (each->Name == code && each->Quantity == 0) return true;
        return false;
    }
    /// The bench is free, if need be because that weapon is finished now.
    bool ClearBench(const char* code) const {
        const List<Shared<WeaponData>> crafted = user.GetCraftingWeapons();
        if (crafted.IsEmpty()) return true;
        for (const Shared<WeaponData>& each : crafted) {
            if (!code || each->WeaponName != code) continue;
            const std::string id = each->WeaponID;
            if (user.FinishCraftWeapon(each).refusal.empty())
                ServerApiClient::Instance()->FinishCraftWeapon(id, false);
            return true;
        }
        return false;
    }
    bool HasHarvest() const { return user.CropsData && user.CropsData->IsRipe(); }
    /// The lesson enlarges a building, and the next level costs more than there is.
    bool LacksFood(std::string_view step) const {
        const bool isOffice =
            step == "Tutorial_9" || step == "Tutorial_16_FinishHeadQuater1" || step == "Tutorial_95";
        if (!isOffice && step != "Tutorial_58_UpStorage") return false;
        const Shared<BuildingInfo> building =
            user.FindBuilding(isOffice ? "B_Headquarters" : "B_FoodStorage");
        const Shared<BuildingCfg> cfg =
            building ? Single<GameConfig>().m_buildingCfg.Find(building->Name) : nullptr;
        const Shared<ResourcesValue> cost = cfg ? cfg->GetUpgradeCostByLevel(building->Level) : nullptr;
        return cost && user.Gamer->Food < cost->Food;
    }
    bool IsLastMapOpen() const {
        const Shared<ChapterData> chapter = user.GetCurrentChapter();
        const Shared<MapData> open =
            chapter && chapter->Idx == 0 ? user.listChapter->GetOpenMainMapOfChapter(chapter->Name) : nullptr;
        return open && open->Index == 5;
    }

    UserInfo& user;
    const Shared<MapData> map;
};

}  // namespace

std::string ChooseTutorial(std::string step, UserInfo& user) {
    const Standing now(user);
    const auto is = [&step](std::string_view name) { return step == name; };
    // One after the other: each row looks at what those before it have made of the step.
    if (is("Tutorial_9") && now.IsAtMap(1)) step = "Tutorial_1";
    if (is("Tutorial_34") && now.IsAtMap(2)) step = "Tutorial_24";
    if (is("Tutorial_49") && !now.HasWeaponToUpgrade("BLUNT_COMMON1")) step = "Tutorial_54";
    if (is("Tutorial_69_U1_Fix1") && !now.HasWeaponToUpgrade("DAGGER_COMMON1")) step = "Tutorial_71";
    if ((is("Tutorial_75_Harvest") || is("Tutorial_76")) && user.GetCurrentMapNumber() < 106)
        step = "Tutorial_71";
    if (is("Tutorial_75_Harvest") && !now.HasHarvest()) step = "Tutorial_76";
    if ((is("Tutorial_58_UpStorage") || is("Tutorial_58") || is("Tutorial_61")) && now.IsAtMap(3))
        step = "Tutorial_54";
    if (is("Tutorial_58_UpStorage") && now.GetLevel("B_FoodStorage") == 2) step = "Tutorial_58";
    if (is("Tutorial_58") && user.CropsData && !user.CropsData->VPName.empty()) step = "Tutorial_61";
    if (is("Tutorial_61") && now.HasUsedBlueprint("HANDGUN_BASIC1") && now.ClearBench("HANDGUN_BASIC1"))
        step = "Tutorial_66_FromBase1";
    if (is("Tutorial_85") && now.HasUsedBlueprint("HUNTING_RIFLE_COMMON1") && now.ClearBench(nullptr))
        step = "Tutorial_91";
    if (is("Tutorial_24") && now.Has("B_Headquarters") && now.GetLevel("B_Headquarters") < 2)
        step = now.IsBuilding("B_Headquarters") ? "Tutorial_9" : "Tutorial_16_FinishHeadQuater1";
    if (is("Tutorial_34") && now.Has("B_Vehicle")) step = "Tutorial_38";
    if (is("Tutorial_38") && now.Has("B_WeaponWorkshop")) step = "Tutorial_42";
    if (is("Tutorial_ShowPopup") && now.IsLastMapOpen()) step = "Tutorial_102";
    if (is("Tutorial_102") && now.Has("B_Headquarters") && now.GetLevel("B_Headquarters") < 3 &&
        now.IsBuilding("B_Headquarters"))
        step = "Tutorial_98_Fixed1";
    if (user.Gamer->Survivor >= user.Gamer->MaxSurvivor) return step;
    if (is("Tutorial_1")) return "Tutorial_1_FixSurvivor";
    if (is("Tutorial_24")) return "Tutorial_23";
    if (is("Tutorial_54") || is("Tutorial_71") || is("Tutorial_102")) return step + "_NeedSurvivor";
    return step;
}

/// The player left while a step wanted him to finish a building: that is done for him.
static void FinishBuildingStep(UserInfo& user, const std::string& step) {
    const Shared<BuildingInfo> building = user.FindUpgradingBuilding();
    user.Gamer->CompleteTutorial(step);
    if (building) {
        FinishWork(building);
    } else {
        const Shared<TutorialData> data = Single<GameConfig>().OtherCfg->Tutorials.Find(user.Gamer->CurTut);
        constexpr const char* group = "VWUpgradeContainer/InfoContainer/NormalGroup/FinishGroup/";
        if (data && (data->TargetClick.ends_with(std::string(group) + "FinishBtn") ||
                     data->TargetClick.ends_with(std::string(group) + "YesNoGroup/YesBtn")))
            user.Gamer->CompleteTutorial(std::string(user.Gamer->CurTut));
    }
    RunHubQueue();
}

static void SayGoodbye() {
    OKPopup::Create(L("Mes_YouHaveFinishedTut"_text), [] {
        UserInfo& user = User();
        user.Gamer->CompleteTutorial("Tutorial_ShowPopup");
        AnalyticsTracker::LogTutorialCompleted();
        ServerApiClient::Instance()->UpdateTut(user.Gamer->CurTut);
        BaseMapScreen::Instance()->CheckOnActiveScreen();
    });
}

/// Each step belongs to the one that the base would begin with.
static std::string GetLesson(const std::string& step) {
    return Single<GameConfig>().OtherCfg->TutorialsActiveFromBase.Find(step);
}

void LeaveHub() {
    BaseMapScreen& hub = *BaseMapScreen::Instance();
    const Shared<UserInfo>& user = Single<Session>().user;
    // One that still waits for its turn comes when he is back.
    if (TutorialPopup::instance && !TutorialPopup::instance->GetObject().IsActive())
        TutorialPopup::DestroyPopup();
    const Ref<TutorialPopup> open = TutorialPopup::instance;
    if (open) hub.triedLesson = GetLesson(open->TutName());
    hub.isLeftAlone = open && user && user->Gamer && !Standing(*user).LacksFood(hub.triedLesson);
}

/// He could not do it a moment ago.
static bool IsTried(const std::string& lesson, UserInfo& user) {
    const BaseMapScreen& hub = *BaseMapScreen::Instance();
    return lesson == hub.triedLesson && (hub.isLeftAlone || Standing(user).LacksFood(lesson));
}

static void GoOnWithTutorial(UserInfo& user) {
    if (TutorialPopup::IsPending()) return;
    const std::string step = user.Gamer->CurTut;
    if (IsStepOfBuilding(step) && !user.GetBuildingsUnderConstruction().IsEmpty()) return;
    const OtherConfig& config = *Single<GameConfig>().OtherCfg;
    if (!config.TutorialsActiveFromBase.Has(step)) {
        if (step.empty() || step == "Skip_Tut" || step == "Tutorial_Done") ShowEndOfChapter(user);
        return;
    }
    const std::string active = config.TutorialsActiveFromBase.Find(step);
    for (const char* finishing : {"Tutorial_13", "Tutorial_20", "Tutorial_62_UpStorage", "Tutorial_99"})
        if (active == finishing) return FinishBuildingStep(user, active);

    const std::string chosen = ChooseTutorial(active, user);
    if (chosen == "Tutorial_ShowPopup") return SayGoodbye();
    if (config.Tutorials.Has(chosen) && !IsTried(GetLesson(chosen), user)) Popups::OpenTutorial(chosen);
}

// --- all of it

void RunHubQueue() {
    UserInfo& user = User();
    if (!user.Gamer) return;
    if (UserLevelUpPopup::instance) return;  // reached during a battle; its end runs this again
    if (user.GetCurrentMissionMap()) return ShowRemainBattle();
    if (!user.Gamer->CurrentChestList.IsEmpty()) return Popups::OpenBoxes(user.Gamer->CurrentChestList);
    if (user.Gamer->DisplayName.empty()) {
        NameAssignmentPopup::Create();
        return;
    }
    const Shared<ChapterData> chapter = user.GetCurrentChapter();
    if (!chapter || chapter->Idx < 2) return GoOnWithTutorial(user);
    if (!AskForVote(*user.Gamer)) ShowEndOfChapter(user);
}

}  // namespace rovane
