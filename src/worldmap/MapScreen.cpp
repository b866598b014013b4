/*
 * Answers the buttons of the world map and plays the talk before a mission, on top of the chapter
 * page that ChapterCeremony shows. The scouting clicks work on mChapterData, check what the player
 * has built or reached, and end in a server request, a popup or a refusal. A talk starts in
 * StarConversation and moves on with each EndConversation; both find their line through GetLine,
 * from conversation_idx and m_MapData. InitListScene brings in a page, so it also redraws the
 * locks and drops a talk that belonged to the chapter before.
 */
#include "worldmap/MapScreen.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Typewriter.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/views/Popups.h"
#include "worldmap/LockedButton.h"
#include "worldmap/MapDetailPopup.h"
#include "worldmap/forays/ForayGroup.h"

namespace rovane {

/// Nobody scavenges so close to home.
static bool IsFirstChapter(const ChapterData& chapter) {
    // The whole name is compared in lower case: "Chapter1" matches, "Chapter10" does not.
    return ToLower(chapter.Name) == "chapter1";
}

void MapScreen::OnCreate() {
    TestSideMapBtn->SetActive(false);
}

// --- scouting

void MapScreen::AskForScan(bool isGem) {
    // Needs mChapterData, which Scout has checked before either way leads here. Free and paid
    // scans send the same request; only isGem tells them apart.
    HTTPScanMissionRequest request;
    request.idx = mChapterData->Idx;
    request.chapterName = mChapterData->Name;
    ServerApiClient::Instance()->ScanMission(request, isGem);
}

void MapScreen::Scout() {
    // The note goes out with the click, even if one of the checks below then refuses to scout.
    FoodForayGrp->NotiFoodForay->SetActive(false);
    if (!mChapterData) return;
    // The page may still say farewell to a chapter: nobody wants to look for more there.
    if (IsCeremony()) return InitListScene(User().GetCurrentChapter()->Idx, "", false);
    if (!User().FindBuilding("B_ScoutingHut"_building))
        return MessagePopup::Create(L("ChuaXayScoutingHut"_text));
    const std::string& chapter = mChapterData->Name;
    // With five places, four open missions let him go on and five stop him. A chapter without any
    // places stops him too, as 0 >= 0.
    if (GetOpenSideMissions(chapter).Count() >= GetSidePlaces(chapter).all.Count())
        return MessagePopup::Create(L("Mes_NothingToScout"_text));  // before he is asked to pay for it
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    // A free scan is used up before gems are offered. If there is no record of the day's activity,
    // he is asked for gems as if none were left.
    if (activity && activity->MissionScanCount > 0) return AskForScan(false);
    // Read once and captured, so that the price in the question, the one checked against his gems
    // and the one logged are the same.
    const int price = GameConfig::GetForayResetCost();
    YesNoPopup::Create({.message = L("Mes_NeedGemToScout"_text),
                        .yesAction = {this,
                                      [this, price] {
                                          // Has to come before the request: without enough gems
                                          // nothing is sent and nothing is logged.
                                          if (!User().CheckEnoughGem(price)) return;
                                          AskForScan(true);
                                          AnalyticsTracker::LogGoldOutcome(price, "FoodForay");
                                      }},
                        .resourceCount = price});
}

// Opens the first farm map of the shown chapter; without one the click has no effect.
void MapScreen::OnScanMissionClick() {
    if (!mChapterData) return;
    for (const Shared<MapData>& map : GetCampaign()->GetMapsOfChapter(mChapterData->Name))
        if (map->IsFarm) {
            MapDetailPopup::Create(map, mChapterData->Name, ChapterSelectState::FarmMap);
            return;
        }
}

// Unlike the run for food, this one looks through the maps of the whole campaign and takes the
// first with IsFarm2. The shown chapter goes along by name only.
void MapScreen::OnScanFarm2Click() {
    if (!mChapterData) return;
    if (IsFirstChapter(*mChapterData)) return MessagePopup::Create(L("Cant scout this chapter"));
    for (const Shared<MapData>& map : GetCampaign()->listMaps)
        if (map->IsFarm2) return Popups::OpenScouting(mChapterData->Name, map);
}

void MapScreen::OnScanScavengeClick() {
    if (!mChapterData) return;
    if (IsFirstChapter(*mChapterData)) return MessagePopup::Create(L("Mes_CantScavengeThisChapter"_text));
    if (!User().FindBuilding("B_ScavengerHut"_building))
        return MessagePopup::Create(L("Mes_ChuaXayScavengerHut"_text));
    // The wait is counted in minutes from the last scouting, on the server's time. With a
    // ScavengeCoolDown of 30 and a scouting at 10:00, clicks send nothing until 10:30, and at
    // 10:30 sharp the request goes out.
    const DateTime end = User().Gamer->LastScavengeScout +
                         TimeSpan::FromMinutes(Single<GameConfig>().OtherCfg->ScavengeCoolDown);
    if (end <= ServerNow())
        ServerApiClient::Instance()->ScanScavenge(mChapterData->Idx, mChapterData->Name, false);
}

void MapScreen::RequestNextMapOnClick() {
    ServerApiClient::Instance()->SetNextMap();
}

void MapScreen::FarmScheduleClick() {
    if (!mChapterData) return;
    Popups::OpenFarmSchedule(mChapterData->Name);
}

// Also false, but without a message, if the formation screen is not found or the current chapter
// has no config. The map and chapter are those the player has reached, not those of the page he is
// looking at.
bool MapScreen::GotoPvP() {
    if (!User().IsArenaOpen()) {
        MessagePopup::Create(L("Mes_LockFindPvPRovane"_text, GameConfig::GetPvPUnlockChapter()));
        return false;
    }
    const Ref<CustomizeDoiHinhScreen> column =
        ScreenManager::Find<CustomizeDoiHinhScreen>(GAME_SCREEN::CustomizeDoiHinhScreen, true);
    const Shared<ChapterCfg> cfg = User().GetCurrentChapterCfg();
    if (!column || !cfg) return false;
    // The formation is set up completely before the screen changes to it.
    column->SetInfo(LoaiDoiHinh::Default, EViewMode::Weapon);
    column->SetMapConfig(cfg->PvPMap, User().GetCurrentChapter()->Name);
    column->IsOpenFromBaseMap = false;
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    MessagePopup::Create(L("Mes_PracticeRace"_text));
    return true;
}

// --- what is not open yet

static std::string FindMissing(const std::string& building) {
    // An empty text means that nothing is missing; ShowLocks passes it on as it is, just as it
    // does for an open arena.
    return User().FindBuilding(building) ? "" : L("GUI_Needs"_text, GameConfig::GetDisplayName(building));
}

// Without a chapter both flags below are false: the scavengers then depend on their hut alone, the
// usual cost is shown and the farm bonus is hidden.
void MapScreen::ShowLocks() {
    ScoutBtn->Set(FindMissing("B_ScoutingHut"_building));
    ArenaBtn->Set(User().IsArenaOpen() ? "" : L("GUI_FromChapter"_text, GameConfig::GetPvPUnlockChapter()));
    const bool isTooClose = mChapterData && IsFirstChapter(*mChapterData);
    // The chapter counts before the building: on the first one the lock names chapter 2, whether
    // the hut stands or not.
    ScavengeLock->Set(isTooClose ? L("GUI_FromChapter"_text, 2) : FindMissing("B_ScavengerHut"_building));
    const bool isOwn = mChapterData && IsCurrentChapter(*mChapterData);
    // Nobody has heard of food runs in the first chapter.
    scoutCost->text = isTooClose && isOwn ? L("GUI_ScoutCostAlone"_text) : L("GUI_ScoutCost"_text);
    // The farm keeps to the schedule of his own chapter; that of an older one would promise him other crops.
    farmBonus->SetActive(isOwn);
}

// --- conversations

std::string MapScreen::GetLine() const {
    // For the CodeName "M1" the lines are "Conversation_M1_00", "Conversation_M1_01" and so on.
    // The zero is part of the pattern and no padding, so index 10 would give "_010".
    return Format("Conversation_{0}_0{1}", m_MapData->CodeName, conversation_idx);
}

// The first line is shown without asking whether its text exists; only the later ones are looked
// up. The chapter's name is not used, since EndConversation takes it from the page.
void MapScreen::StarConversation(const Shared<MapData>& map, const std::string&, ChapterSelectState state) {
    if (!map) return;
    conversation_idx = 0;
    ConversationGrp->SetActive(true);
    m_MapData = map;
    m_enumMap = state;
    ConversationLabel->text = L(GetLine());
    ConversationLabel->GetObject().Get<Typewriter>()->Restart();
}

// Steps first and looks afterwards: the first key without a text ends the talk. With texts for _00
// and _01, the first call shows _01, and the second finds no _02 and opens the popup. A gap in the
// numbering would therefore cut off all lines behind it.
void MapScreen::EndConversation() {
    if (!m_MapData) return;
    ++conversation_idx;
    if (Texts::Has(GetLine())) {
        ConversationLabel->text = L(GetLine());
        ConversationLabel->GetObject().Get<Typewriter>()->Restart();
        return;
    }
    ConversationGrp->SetActive(false);
    ConversationLabel->text.clear();
    if (mChapterData) MapDetailPopup::Create(m_MapData, mChapterData->Name, m_enumMap);
}

/// A talk is about a mission of its page, and ends when that is turned.
void MapScreen::InitListScene(int chapterIdx, const std::string& newMapScoutID, bool changeChap) {
    // Copied before the base class runs, as that may put another chapter into mChapterData.
    const std::string before = mChapterData ? mChapterData->Name : "";
    ChapterCeremony::InitListScene(chapterIdx, newMapScoutID, changeChap);
    ShowLocks();
    // Showing the same chapter again leaves a talk running. After a real change, the cleared
    // m_MapData makes a late EndConversation do nothing.
    if (!mChapterData || mChapterData->Name == before) return;
    ConversationGrp->SetActive(false);
    m_MapData = nullptr;
}

// IsTelling goes by this group, so it has to be hidden before the base class runs, or a talk he
// has left would still count there.
void MapScreen::OnActive() {
    ConversationGrp->SetActive(false);  // he has left in the middle of it
    ChapterCeremony::OnActive();
}

void MapScreen::Describe(Class<MapScreen>& c) {
    c.Base<ChapterCeremony>();
    FIELD(ConversationGrp).Needed();
    FIELD(ConversationLabel).Needed();
    FIELD(TestSideMapBtn).Needed();
    FIELD(ScoutBtn).Needed();
    FIELD(ArenaBtn).Needed();
    FIELD(ScavengeLock).Needed();
    FIELD(scoutCost).Needed();
    FIELD(farmBonus).Needed();
    METHOD(Scout);
    METHOD(OnScanMissionClick);
    METHOD(OnScanFarm2Click);
    METHOD(OnScanScavengeClick);
    METHOD(RequestNextMapOnClick);
    METHOD(FarmScheduleClick);
    METHOD(GotoPvP);
    METHOD(EndConversation);
    METHOD(PlayConversation);
    METHOD(TestSideMapClick);
}
COMPONENT(MapScreen);

}  // namespace rovane
