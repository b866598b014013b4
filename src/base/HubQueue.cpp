#include "base/HubQueue.h"

#include <utility>

#include "app/BaseManager.h"
#include "base/BaseMapScreen.h"
#include "base/UnfinishedBattle.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/WeaponData.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "player/NameAssignmentPopup.h"
#include "player/UserLevelUpPopup.h"
#include "player/VoteAppPopup.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/popups/OKPopup.h"
#include "ui/views/Popups.h"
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

static constexpr const char* WorldMapBtn = "UI/ScreenContainer/BaseMapScreen/MissionBtn";

/// The player left while a step wanted him to finish a building: that is done for him.
static void FinishBuildingStep(UserInfo& user, const std::string& step) {
    const Shared<BuildingInfo> building = user.FindUpgradingBuilding();
    user.Gamer->CompleteTutorial(step);
    if (building)
        FinishWork(building);
    else
        SkipFinishSteps(user);
    RunHubQueue();
}

/// What the step is about to show is ready.
static void FinishForStep(const Shared<WeaponData>& weapon) {
    const std::string id = weapon->WeaponID;
    if (User().FinishCraftWeapon(weapon).refusal.empty())
        ServerApiClient::Instance()->FinishCraftWeapon(id, false);
}

static void SayGoodbye(const std::string& step) {
    OKPopup::Create(L("Mes_YouHaveFinishedTut"_text), [step] {
        UserInfo& user = User();
        user.Gamer->CompleteTutorial(step);
        AnalyticsTracker::LogTutorialCompleted();
        ServerApiClient::Instance()->UpdateTut(user.Gamer->CurTut);
        BaseMapScreen::Instance()->CheckOnActiveScreen();
    });
}

static std::string FindNextStep(const UserInfo& user) {
    return ChooseTutorial(GetLesson(user.Gamer->CurTut), user);
}

void LeaveHub() {
    BaseMapScreen& hub = *BaseMapScreen::Instance();
    const Shared<UserInfo>& user = Single<Session>().user;
    // One that still waits for its turn comes when he is back.
    if (TutorialPopup::instance && !TutorialPopup::instance->GetObject().IsActive())
        return TutorialPopup::DestroyPopup();
    if (!user || !user->Gamer) return;
    const Ref<TutorialPopup> open = TutorialPopup::instance;
    // He may have turned to something else before.
    const std::string lesson = GetLesson(open ? open->TutName() : FindNextStep(*user));
    if (!open && (lesson != hub.shownLesson || lesson == hub.triedLesson)) return;
    hub.triedLesson = lesson;
    hub.isLeftAlone = !LacksCostOf(hub.triedLesson, *user);
}

void SetOut() {
    const UserInfo& user = User();
    if (TutorialPopup::instance || !user.Gamer) return;
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const std::string trip = GetLesson(FindNextStep(user));
    const Shared<TutorialData> step = steps.Find(trip);
    const bool isPast = steps.IndexOf(user.Gamer->CurTut) > steps.IndexOf(trip);  // he has been there before
    if (!step || isPast || step->TargetClick != WorldMapBtn) return;
    user.Gamer->CompleteTutorial(trip);
    ServerApiClient::Instance()->UpdateTut(trip);
    if (step->OpenNextTut) Popups::OpenTutorial(user.Gamer->CurTut);
}

/// He could not do it a moment ago.
static bool IsTried(const std::string& lesson, UserInfo& user) {
    const BaseMapScreen& hub = *BaseMapScreen::Instance();
    return lesson == hub.triedLesson && (hub.isLeftAlone || LacksCostOf(lesson, user));
}

/// Words over something in the depot, which belong to no step. Then the guide goes on.
static void ShowHint(const std::string& place, const std::string& words) {
    using Side = TutorialData::HandTipSide;
    const auto hint = New<TutorialData>();
    hint->OpenNextTut = hint->RequestEndTut = false;
    hint->TipLabels.Add({place, place.starts_with("BaseMap/") ? Side::Bot : Side::Top, words});
    if (const Ref<TutorialPopup> popup = TutorialPopup::Create("Hint", hint, false))
        popup->onFinish.Add(popup, [] { BaseMapScreen::Instance()->CheckOnActiveScreen(); });
}

/// Where more food and parts come from.
static void ShowSources(const std::string& words) {
    const std::string lookout = "B_ScoutingHut"_building;
    if (!BaseMapScreen::CanBuild(lookout) || LacksFoodFor(lookout, User()))
        return ShowHint(WorldMapBtn, words);
    ShowHint("UI/ScreenContainer/BaseMapScreen/BuildBtn", "Talk_NoLookout"_text);
}

/// What he wins next would only come by mail.
static bool LacksRoom(const UserInfo& user) {
    return UserInfo::SumResourceCosts(user.GetMissionRewards(user.GetLatestMap())).food >
           user.GetRoomForFood();
}

/// Some roads are not lost for weak weapons.
static std::string GetAdvice(const MapData& road) {
    const std::string usual = "Talk_Beaten_Weapons"_text, own = usual + "_" + road.CodeName;
    return Texts::Has(own) ? own : usual;
}

/// At once, that is: the mark on the bench asks for parts alone.
static bool CanMakeWeapon(const UserInfo& user) {
    return std::ranges::any_of(user.ListBlueprint, [&user](const Shared<BlueprintData>& plan) {
        return user.CanAfford(*plan) &&
               user.CheckCraftWeapon(plan->Name, plan->Level, plan->BaseLevel, false).refusal.empty();
    });
}

/// Beaten, he hears first what makes him stronger, and sees where that is; and whoever has no room for the
/// next prize, where it would go.
static bool AdviseHomecomer(const UserInfo& user) {
    constexpr const char *weapons = "UI/ScreenContainer/BaseMapScreen/WeaponsBtn",
                         *vehicles = "UI/ScreenContainer/BaseMapScreen/VehiclesBtn";
    if (!std::exchange(BaseMapScreen::Instance()->isBackFromRoad, false)) return false;
    const bool isBeaten = BaseManager::Instance()->WasLastRoad(user.GetLatestMap());
    const Shared<BuildingInfo> store = user.FindBuilding("B_FoodStorage"_building);
    if (isBeaten && user.HasUpgradableWeapon())
        ShowHint(weapons, GetAdvice(*user.GetLatestMap()));
    else if (isBeaten && user.HasUpgradableVehicle())
        ShowHint(vehicles, "Talk_Beaten_Vehicles"_text);
    else if (isBeaten && CanMakeWeapon(user))
        ShowHint(weapons, GetAdvice(*user.GetLatestMap()));
    else if (isBeaten && user.FindBuilding("B_WeaponWorkshop"_building))
        ShowSources("Talk_Beaten_Poor"_text);
    else if (store && LacksRoom(user) && user.CanUpgradeBuilding(store))
        ShowHint("BaseMap/B_FoodStorage", "Talk_StoreFull"_text);
    else
        return false;
    return true;
}

static void GoOnWithTutorial(UserInfo& user) {
    BaseMapScreen& hub = *BaseMapScreen::Instance();
    if (TutorialPopup::IsPending()) return;
    const std::string step = user.Gamer->CurTut;
    if (!IsTutorialOver(step) && AdviseHomecomer(user)) return;
    if (AwaitsBuilding(step, user)) return;
    const std::string active = GetLesson(step);
    if (active.empty()) {
        if (IsTutorialOver(step)) ShowEndOfChapter(user);
        return;
    }
    if (FinishesBuilding(active)) return FinishBuildingStep(user, active);

    const std::string chosen = FindNextStep(user), lesson = GetLesson(chosen);
    if (chosen == TutorialSteps::Goodbye) return SayGoodbye(chosen);
    if (IsTried(lesson, user) || IsAwaited(chosen, user)) return;
    hub.shownLesson = lesson;
    if (LacksCostOf(lesson, user)) {
        hub.triedLesson = lesson;
        hub.isLeftAlone = false;
        return ShowSources("Talk_Short"_text);
    }
    if (const Shared<WeaponData> weapon = FindUnfinished(chosen, user)) FinishForStep(weapon);
    Popups::OpenTutorial(chosen);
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
