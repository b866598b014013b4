/*
 * Builds the map page of one chapter and keeps it up to date. A wish to see a chapter goes to
 * InitListScene, which settles the chapter and starts LoadBgr; that fades if asked to, sets the
 * paper and calls SetMapItem. A page is made between Begin, which clears the old marks, and End,
 * which notes the state, remembers the page in the session and sets the buttons. The missions of
 * the day have their own root and can be renewed alone. EndNextChap is false while a page is being
 * made, and the chapter buttons and news wait for it.
 */
#include "worldmap/ChapterMap.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/BaseManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapScavengeData.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextureView.h"
#include "engine/widgets/Widget.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "worldmap/DailyMissionItem.h"
#include "worldmap/MapIconItem.h"
#include "worldmap/MapLookups.h"
#include "worldmap/MapScavengeItem.h"
#include "worldmap/MapScreenZoomCam.h"
#include "worldmap/forays/ForayGroup.h"

namespace rovane {

static constexpr float FadeTime = 0.25f;
static constexpr const char* MissionMark = "Prefabs/Items/MapIconItem"_template;

static void Clear(const Ref<Object>& root) {
    // The children are copied first, since destroying one may change the list that is being
    // walked.
    for (const Ref<Object>& child : std::vector(root->Children())) Destroy(child);
}

static const OtherConfig& Places() {
    return *Single<GameConfig>().OtherCfg;
}

/// The tables' text for a place that the service names; none, and logged, when there is no such place.
static std::string FindPlace(const Dict<List<std::string>>& places, const std::string& chapter, int index) {
    const List<std::string> texts = places.Find(chapter);
    if (index >= 0 && index < texts.Count()) return texts[index];
    Log::Warning(Format("The map of {0} has no place {1}", chapter, index));
    return "";
}

// Null while the session has no chapters. InitListScene turns back then, and the building steps
// behind it use the result untested.
const Shared<ListUserChapter>& ChapterMap::GetCampaign() const {
    return User().listChapter;
}

bool ChapterMap::IsCurrentChapter(const ChapterData& chapter) const {
    const Shared<ChapterData> current = User().GetCurrentChapter();
    // Compared by index, so a newer record of the same chapter still counts. Without a current
    // chapter the answer is false.
    return current && current->Idx == chapter.Idx;
}

// --- coming and going

void ChapterMap::MeasureMark() {
    // Half the width of the mark, cut to a whole number: 75 gives 37. parseVector3 takes it off x
    // and y.
    odd = float(Truncate(Widget::FrameOf(MainMissionMap->GetObject())->GetSize().x) / 2);
}

/// The paper fills the screen of a tablet and a wide one, too, and a window that has just been enlarged. What
/// lies on it stays in reach.
void ChapterMap::FitPaper() {
    const Vec2 screen = Screen::GetCanvasSize();
    // The new size is stored and the old one compared in one step, so the papers are scaled again
    // only when the size has changed.
    if (std::exchange(paperScreen, screen) == screen) return;
    // The larger ratio wins, so that no edge stays bare: 1.2 by height and 1.5 by width give 1.5,
    // and the paper reaches beyond the screen in height.
    const Vec3 scale(std::max(screen.y / Screen::CanvasHeight, screen.x / BgrSprite->width));
    const Ref<Object> map = BgrSprite->GetObject().GetParent();
    for (const Ref<TextureView>& paper : map->GetAllInChildren<TextureView>(true))
        paper->GetObject().SetLocalScale(scale);
}

void ChapterMap::OnActive() {
    MapView::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::Survivor);
    FitPaper();
    UserInfo& user = User();
    int index = 0;
    // The page and the kind of map seen last come back. On a first visit it is the last chapter in
    // the list, with its side maps. Without chapters the index stays 0 and InitListScene does
    // nothing.
    if (user.listChapter && user.mapScreenInfo) {
        index = user.mapScreenInfo->chapterIdx;
        enumSelect = user.mapScreenInfo->eNumSelect;
    } else if (user.listChapter) {
        user.mapScreenInfo = New<MapScreenInfo>();
        enumSelect = ChapterSelectState::SideMap;
        if (!user.listChapter->ListChapter.IsEmpty()) index = user.listChapter->ListChapter.Last()->Idx;
    }
    scavengeBtn->alpha = enumSelect == ChapterSelectState::SideMap ? 1 : 0;
    // Before InitListScene, because the places on the map are worked out with `odd`.
    MeasureMark();
    InitListScene(index, "", false);
}

void ChapterMap::OnComeBack() {
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
}

void ChapterMap::OnFrame() {
    MapView::OnFrame();
    FitPaper();
    // Not during a build or a ceremony: a rebuild would stop the ceremony, and a build already
    // under way shows the present state anyway.
    if (mChapterData && EndNextChap && !IsCeremony()) ShowNews();
    if (updateGUIInterval.IsDue()) SetScavengeButton();
    // One thing at a time: the jobs of the day wait while Ruth points at a road.
    ItemRootDM->Get<Widget>()->alpha = TutorialPopup::PointsPast(ItemRootDM) ? 0 : 1;
}

void ChapterMap::ShowNews() {
    // The rebuild renews the missions of the day too, so the second check is needed only without
    // it.
    if (places.HasNews()) return InitListScene(mChapterData->Idx, "", false);
    if (missions.HasNews()) UpdateDailyMission(mChapterData);
}

void ChapterMap::LockMapCamera(bool isLocked) {
    const Ref<MapScreenZoomCam> touch = Cam2D->GetObject().Get<MapScreenZoomCam>();
    touch->IsLockDragging = touch->IsLockPiching = isLocked;
}

void ChapterMap::SetDefaultZoom() {
    Cam2D->GetObject().Get<MapScreenZoomCam>()->SetDefault();
}

// --- which chapter

void ChapterMap::InitListScene(int chapterIdx, const std::string&, bool changeChap) {
    if (!GetCampaign() || chapterIdx < 0 || chapterIdx >= GetCampaign()->ListChapter.Count()) return;
    // After the index has been tested, so that a wish for a chapter that is not there leaves a
    // running ceremony alone.
    StopCeremony();
    const List<Shared<ChapterData>>& chapters = GetCampaign()->ListChapter;
    Shared<ChapterData> chapter = chapters[chapterIdx];
    // Chapter 0 with a Diff of 1 is passed over for chapter 1; if there is none yet, the page
    // stays as it is. chapterIdx moves along, because the next test compares it.
    if (chapterIdx == 0 && chapter->Diff == 1) {
        if (chapters.Count() < 2) return;
        chapter = chapters[chapterIdx = 1];
    }
    const Shared<ChapterData> current = User().GetCurrentChapter();
    // While unlockChapter is set and the player is already further on, the chapter after the one
    // asked for is shown: 2 with the current one at 4 gives 3.
    if (BaseManager::Instance()->unlockChapter && current && chapterIdx < current->Idx &&
        chapterIdx + 1 < chapters.Count())
        chapter = chapters[chapterIdx + 1];
    if (!chapter) return;
    mChapterData = chapter;
    // Switched on here but not off: LoadBgr reads it after this and clears it at its end.
    if (changeChap) isFade = true;
    Run(LoadBgr(chapter));
    // LoadBgr may still be waiting for its fade, so the missions of the day change now. End does
    // it again for the finished page.
    UpdateDailyMission(chapter);
}

void ChapterMap::BeginFade() {
    FadeBgr->alpha = 0;
    TweenAlpha::Begin(&FadeBgr->GetObject(), FadeTime, 1);
}

void ChapterMap::EndFade() {
    // Set to full, so the page is uncovered from complete cover even if the fade before it did not
    // quite get there.
    FadeBgr->alpha = 1;
    TweenAlpha::Begin(&FadeBgr->GetObject(), FadeTime, 0);
}

Routine ChapterMap::LoadBgr(Shared<ChapterData> chapter) {
    EndNextChap = false;
    if (isFade) {
        BeginFade();
        // The old page stays until the cover is closed, so the player does not see the marks
        // change.
        co_await Seconds(FadeTime);
        SetDefaultZoom();
    }
    mChapterData = chapter;  // another build may have ended meanwhile
    setBgr();
    SetMapItem(chapter, false);
    if (isFade) {
        if (IsCurrentChapter(*chapter)) co_await Seconds(0.1f);
        EndFade();
    }
    // Cleared after use: a later build for mere news then changes the page without a fade.
    isFade = false;
    EndNextChap = true;
}

void ChapterMap::setBgr() {
    if (!mChapterData) return;
    const GameConfig::MapBackground background = GameConfig::GetMapBackground(mChapterData->Idx);
    BgrSprite->texture = BaseManager::Instance()->LoadAsset<Texture>("Textures/" + background.texture,
                                                                     "bundle_res_textures"_text);
    // Half of the texture is shown, from 0.5 to 1 or from 1 to 1.5. The second range wraps round
    // to 0 to 0.5, the other half.
    BgrSprite->uvRect = {0, background.half ? 1.0f : 0.5f, 1, 0.5f};  // texture rectangles repeat
    if (!OwnBgr) return;
    // Of the chapters' own pictures the one that bears the chapter's name is shown; if none does,
    // all are off.
    for (const Ref<Object>& own : OwnBgr->Children()) own->SetActive(own->name == mChapterData->Name);
}

void ChapterMap::NextChapterClick() {
    // Cleared first, or InitListScene could go one chapter further than the button says.
    BaseManager::Instance()->unlockChapter = false;
    Clear(TestSideMapGrp);
    NotiChapter->SetActive(false);
    // A click while a page is still being made is dropped, not kept for later.
    if (!mChapterData || !GetCampaign() || !EndNextChap) return;
    if (mChapterData->Idx + 1 < GetCampaign()->ListChapter.Count())
        InitListScene(mChapterData->Idx + 1, "", true);
}

void ChapterMap::PreviousChapterClick() {
    BaseManager::Instance()->unlockChapter = false;
    Clear(TestSideMapGrp);
    // Chapter 1 is the first that can be gone back to, so the way back begins at 2. End shows the
    // button by the same rule.
    if (!mChapterData || !EndNextChap || mChapterData->Idx < 2) return;
    InitListScene(mChapterData->Idx - 1, "", true);
}

void ChapterMap::onMapChangeState() {
    const bool showsSide = enumSelect == ChapterSelectState::MainMap;
    // The page is rebuilt below because the marks of side missions are given enumSelect when they
    // are placed.
    enumSelect = showsSide ? ChapterSelectState::SideMap : ChapterSelectState::MainMap;
    scavengeBtn->alpha = showsSide ? 1 : 0;
    if (mChapterData) InitListScene(mChapterData->Idx, "", false);
}

// --- building it

Vec3 ChapterMap::parseVector3(const std::string& text) const {
    float at[3];
    // Text that cannot be read as numbers gives the origin. Otherwise x and y move by `odd`: with
    // 37, the place 100, 50, 0 becomes 63, 13, 0.
    if (!GameUtils::ParseNumbers(text, at, 3)) return Vec3(0);
    return {at[0] - odd, at[1] - odd, at[2]};
}

std::optional<Vec3> ChapterMap::GetMainPlace(const std::string& chapter, int index) const {
    const std::string text = FindPlace(Places().ListMainMapPos, chapter, index);
    // No place is kept apart from a place at the origin, so callers can leave a mark out instead
    // of drawing it at 0, 0.
    return text.empty() ? std::nullopt : std::optional(parseVector3(text));
}

void ChapterMap::Begin(const Shared<ChapterData>& chapter, int difficulty) {
    mChapterData = chapter;
    ChapterLabel->text = GameConfig::GetDisplayName(chapter->Name);
    // The four lists are emptied together with the root, since they point to the marks that go
    // with it. The missions of the day hang on another root and are left to UpdateDailyMission.
    Clear(ItemRoot);
    mListMainMap.Clear();
    mListSideMap.Clear();
    mListScavengeMap.Clear();
    mListLineMaps.Clear();
    setDiffBtn(difficulty);
}

void ChapterMap::SetMapItem(const Shared<ChapterData>& chapter, bool) {
    if (!chapter) return;
    if (chapter->Idx == 0) chapter->Diff = 0;  // the first chapter is played once
    Begin(chapter, chapter->Diff);
    const Shared<MapData> open = GetCampaign()->GetOpenMainMapOfChapter(chapter->Name);
    // The mark of the open mission is one object that serves every page, so it must be switched
    // off where there is no open mission.
    MainMissionMap->GetObject().SetActive(chapter->isActive && open);
    if (chapter->isActive) {
        PlaceMainMissions(*chapter, open);
        if (open) PlaceOpenMission(*chapter, open);
        PlaceLines(chapter->Name);
    }
    ShowFoodForay(*chapter, IsCurrentChapter(*chapter));
    ShowPartForay(*chapter, IsCurrentChapter(*chapter));
    // Shared by the whole loop, so that each mission leaves fewer places for the next.
    SidePlaces places = GetSidePlaces(chapter->Name);
    for (const Shared<MapData>& map : GetOpenSideMissions(chapter->Name))
        if (const Ref<MapIconItem> mark = PlaceSideMission(*chapter, map, places)) mListSideMap.Add(mark);
    End(chapter);
}

void ChapterMap::SetMapItemFinished(const Shared<ChapterData>& chapter) {
    if (!chapter) return;
    // The win has already raised Diff, and the page should still show the round just played: with
    // Diff 2 it carries the text for 1. Side missions are not placed here; CoUnlockNewMode adds
    // them when the chapter starts again.
    Begin(chapter, chapter->Diff - 1);
    MainMissionMap->GetObject().SetActive(false);
    PlaceMainMissions(*chapter, nullptr);
    PlaceLines(chapter->Name);
    // The runs stand as they did before a new chapter took them.
    ShowFoodForay(*chapter, true);
    ShowPartForay(*chapter, true);
    End(chapter);
}

/// All but the open one; without one all have been won.
void ChapterMap::PlaceMainMissions(const ChapterData& chapter, const Shared<MapData>& open) {
    const Shared<ChapterCfg> cfg = Single<GameConfig>().m_Chapter.Find(chapter.Name);
    if (!cfg) return;
    for (const Shared<MapCfg>& map : cfg->MainMap) {
        // MainMissionMap stands at this place, and a second mark would lie on top of it.
        if (open && map->Name == open->CodeName) continue;
        const std::optional<Vec3> place = GetMainPlace(chapter.Name, map->Index);
        // Without a place no mark is made, so the rest of the road is still drawn.
        const Ref<MapIconItem> mark = place ? PlaceItem<MapIconItem>(MissionMark, ItemRoot) : nullptr;
        if (!mark) continue;
        mListMainMap.Add(mark);
        mark->GetObject().name = map->Name;
        // With the open mission at index 3, missions 0 to 2 are cleared and 4 and later lie ahead.
        const bool isCleared = !open || map->Index < open->Index;
        mark->SetMainMap(map, chapter.Name, isCleared ? MarkerState::Cleared : MarkerState::Ahead);
        mark->GetObject().SetLocalPosition(*place);
    }
}

Ref<MapIconItem> ChapterMap::PlaceOpenMission(const ChapterData& chapter, const Shared<MapData>& map) {
    MainMissionMap->Set(map, chapter.Name, ChapterSelectState::MainMap, true);
    // If the tables have no place, the mark stays where it last stood.
    if (const std::optional<Vec3> place = GetMainPlace(chapter.Name, map->Index))
        MainMissionMap->GetObject().SetLocalPosition(*place);
    return MainMissionMap;
}

void ChapterMap::PlaceLines(const std::string& chapter) {
    const Shared<ChapterCfg> cfg = Single<GameConfig>().m_Chapter.Find(chapter);
    // Each line joins a mission to the one before it, hence the start at 1: five missions give
    // four lines. If either end has no place, that line is left out.
    for (int i = 1; cfg && i < cfg->MainMap.Count(); ++i) {
        const std::optional<Vec3> from = GetMainPlace(chapter, i - 1), to = GetMainPlace(chapter, i);
        if (from && to) mListLineMaps.Add(DrawLine(*from, *to, odd));
    }
}

Ref<Widget> ChapterMap::DrawLine(Vec3 start, Vec3 end, float offset) {
    LineObj->GetObject().SetActive(false);
    // The pattern is switched off, and just the copy is switched on. It hangs on ItemRoot, so the
    // next Begin removes it with the marks.
    const Ref<Object> line = Instantiate(&LineObj->GetObject(), ItemRoot);
    line->SetActive(true);
    const Vec2 way(end.x - start.x, end.y - start.y);
    line->SetLocalPosition(start + Vec3(-0.5f, 0.5f - offset, 0));
    line->SetLocalScale(Vec3(1));
    // The line is turned by the angle of the way in degrees and made as long as the way: 30 across
    // and 40 up give about 53 degrees and a width of 50.
    line->SetLocalRotation(Turn(std::atan2(way.y, way.x) * 57.29578f, Vec3(0, 0, 1)));
    line->SetLayer(ItemRoot->GetLayer(), true);
    const Ref<Widget> widget = Widget::FrameOf(*line);
    widget->width = float(Truncate(Length(way)));
    widget->depth = 2;
    return widget;
}

List<Shared<MapData>> ChapterMap::GetOpenSideMissions(const std::string& chapter) const {
    List<Shared<MapData>> open = List<Shared<MapData>>::Empty();
    // Status is text, so it is compared with the word; another value counts as not open.
    for (const Shared<MapData>& map : GetCampaign()->GetMapsOfChapter(chapter))
        if (map->Status == "true" && ListUserChapter::IsSideMap(*map)) open.Add(map);
    return open;
}

ChapterMap::SidePlaces ChapterMap::GetSidePlaces(const std::string& chapter) const {
    const List<std::string> places = Places().ListSideMapPos.Find(chapter);
    // `free` is a copy because PlaceSideMission takes places out of it, while `all` must stay
    // whole for the case that none is left.
    return {places, places ? places.Copy() : List<std::string>::Empty()};
}

Ref<MapIconItem> ChapterMap::PlaceSideMission(const ChapterData& chapter, const Shared<MapData>& map,
                                              SidePlaces& places) {
    if (places.all.IsEmpty()) return nullptr;
    const Ref<MapIconItem> mark = PlaceItem<MapIconItem>(MissionMark, ItemRoot);
    if (!mark) return nullptr;
    mark->GetObject().name = map->CodeName;
    mark->Set(map, chapter.Name, enumSelect, false);
    // The index counts among the places still free, so the order of the missions matters: with
    // places A, B, C, two missions that both have index 1 get B and then C. An index out of range
    // takes the first free place. When none is free, the first of all is used again, and marks may
    // share it.
    const bool isFree = map->PositionIdx >= 0 && map->PositionIdx < places.free.Count();
    const std::string text = isFree                   ? places.free[map->PositionIdx]
                             : !places.free.IsEmpty() ? places.free.First()
                                                      : places.all.First();
    places.free.Remove(text);
    mark->GetObject().SetLocalPosition(parseVector3(text));
    return mark;
}

bool ChapterMap::ShowFoodForay(const ChapterData& chapter, bool isCurrent) {
    // The unlock chapter counts from 1 and Idx from 0: an unlock at 3 shows the foray from Idx 2
    // on.
    const bool isShown = isCurrent && chapter.Idx >= GameConfig::GetFoodForayUnlockChapter() - 1;
    FoodForayGrp->GetObject().SetActive(isShown);
    // The answer tells the ceremony whether there is something to pause for.
    if (!isShown) return false;
    FoodForayGrp->GetObject().SetLocalPosition(
        parseVector3(FindPlace(Places().ListForayPos, chapter.Name, 0)));
    FoodForayGrp->SetScanLabel();
    return true;
}

bool ChapterMap::ShowPartForay(const ChapterData& chapter, bool isCurrent) {
    const bool isShown = isCurrent && chapter.Idx >= GameConfig::GetPvPUnlockChapter() - 1;
    PartForayGrp->GetObject().SetActive(isShown);
    // Place 1 of the list whose place 0 belongs to the food foray. It is read without the shift by
    // `odd`.
    if (isShown)
        PartForayGrp->GetObject().SetLocalPosition(
            GameUtils::ParseVector3(FindPlace(Places().ListForayPos, chapter.Name, 1)));
    if (isCurrent) PartForayGrp->SetScanLabel();
    return isShown;
}

void ChapterMap::PlaceScavengeSites(const std::string& chapter) {
    for (const Shared<MapScavengeData>& site : GetCampaign()->GetScavengeMapsOfChapter(chapter)) {
        // A site whose time has run out stays on the map as long as a team is there; a default
        // finish time means that none has been sent.
        const bool isWorthIt = site->RemoveTime > ServerNow(), isUnderWay = site->FinishTimeSca != DateTime();
        if (!isWorthIt && !isUnderWay) continue;
        const std::string place = FindPlace(Places().ListScavengerPos, chapter, site->PositionIdx);
        const Ref<MapScavengeItem> item =
            place.empty() ? nullptr
                          : PlaceItem<MapScavengeItem>("GUI/Items/MapScavengeItem"_template, ItemRoot);
        // Reached with no item when the place is not in the tables or the item could not be made;
        // the other sites are still placed.
        if (!item) continue;
        mListScavengeMap.Add(item);
        item->Set(site, chapter);
        item->GetObject().SetLocalPosition(GameUtils::ParseVector3(place));
    }
}

void ChapterMap::End(const Shared<ChapterData>& chapter) {
    // The page now shows the present state, so ShowNews has no reason to build it again until
    // something changes.
    places.Note();
    PlaceScavengeSites(chapter->Name);
    UserInfo& user = User();
    if (!user.mapScreenInfo) user.mapScreenInfo = New<MapScreenInfo>();
    // Kept in the session, from where OnActive takes the page up again.
    user.mapScreenInfo->chapterIdx = chapter->Idx;
    user.mapScreenInfo->eNumSelect = enumSelect;
    UpdateDailyMission(chapter);
    if (IsCurrentChapter(*chapter))
        FadeInScavengeBtn();
    else
        FadeOutScavengeBtn();
    SetScavengeButton();
    setDisplayDiffBtn();
    PreviousBtn->GetObject().SetActive(chapter->Idx >= 2);
    NextBtn->GetObject().SetActive(chapter->Idx + 1 < GetCampaign()->ListChapter.Count());
}

// --- missions of the day

void ChapterMap::UpdateDailyMission(const Shared<ChapterData>& chapter) {
    missions.Note();
    // Cleared before the test below, so that a chapter which is not the current one ends up
    // without markers instead of keeping the old ones.
    Clear(ItemRootDM);
    mListDailyMap.Clear();
    const List<Shared<DailyMissionInfo>>& all = User().ListDailyMission;
    if (!chapter || !IsCurrentChapter(*chapter) || !all) return;
    // The pattern is switched on while it is copied, so that the copies come out active, and goes
    // off again after the loop.
    DailyMissionObj->SetActive(true);
    for (const Shared<DailyMissionInfo>& mission : all) {
        const Ref<Object> marker = Instantiate(DailyMissionObj, ItemRootDM);
        marker->name = mission->MissionName;
        marker->SetLocalScale(Vec3(1));
        marker->SetLocalPosition(GameUtils::ParseVector3(mission->Pos));
        marker->Get<DailyMissionItem>()->Set(mission);
        mListDailyMap.Add(marker);
    }
    DailyMissionObj->SetActive(false);
}

// --- buttons over the map

void ChapterMap::SetScavengeButton() {
    const UserInfo& user = User();
    // Counts the sites that have a finish time, each comparison adding 0 or 1.
    int teams = 0;
    if (user.listChapter)
        for (const Shared<MapScavengeData>& site : user.listChapter->listMapScavenge)
            teams += site->FinishTimeSca > DateTime();
    scavengeDeployed->text = L("GUI_Deploy_Scaven"_text, teams, Places().MaxScavengeDeploy);
    // The count of teams can be shown without this record, the waiting time cannot.
    if (!user.Gamer) return;
    // Last scouting plus the waiting time, less now: scouted at 10:00 with 30 minutes to wait,
    // 10:12 leaves 18:00. At zero or below the gem is hidden and the time text is not touched.
    const TimeSpan left =
        user.Gamer->LastScavengeScout + TimeSpan::FromMinutes(Places().ScavengeCoolDown) - ServerNow();
    scavengeGem->alpha = left.ticks > 0 ? 1 : 0;
    if (left.ticks > 0) scavengeTime->text = Format("{0:00}:{1:00}", left.Minutes(), left.Seconds());
}

void ChapterMap::FadeInScavengeBtn() {
    TweenAlpha::Begin(&scavengeBtn->GetObject(), FadeTime, 1);
}

void ChapterMap::FadeOutScavengeBtn() {
    // Also ends a fade that has just begun.
    TweenAlpha::Begin(&scavengeBtn->GetObject(), 0, 0);
    scavengeBtn->alpha = 0;
}

void ChapterMap::setDiffBtn(int difficulty) {
    DiffLabel->text = GameConfig::GetDifficultyText(difficulty);
    ClearChapLabel->SetActive(difficulty > 2);
}

void ChapterMap::setDisplayDiffBtn() {
    if (!mChapterData) return;
    const bool hasDifficulties = mChapterData->Idx > 0;
    // Takes back the text that setDiffBtn wrote in Begin, since the first chapter has no
    // difficulties to name.
    if (!hasDifficulties) DiffLabel->text.clear();
    DiffBtn->SetActive(hasDifficulties);
}

// Hidden marks are left out, so during a ceremony the answer holds just what has appeared so far.
// The open mission comes between the main and the side missions.
List<std::string> ChapterMap::Tell() const {
    List<std::string> marks = List<std::string>::Empty();
    for (const Ref<MapIconItem>& mark : mListMainMap)
        if (mark && mark->GetObject().IsActive()) marks.Add(mark->Tell());
    if (MainMissionMap->GetObject().IsActive()) marks.Add(MainMissionMap->Tell());
    for (const Ref<MapIconItem>& mark : mListSideMap)
        if (mark && mark->GetObject().IsActive()) marks.Add(mark->Tell());
    return marks;
}

void ChapterMap::Describe(Class<ChapterMap>& c) {
    c.Base<MapView>();
    FIELD(mChapterData);
    FIELD(Cam2D).Needed();
    FIELD(FadeBgr).Needed();
    FIELD(BgrSprite).Needed();
    // Not marked as needed, and setBgr goes without it when it is missing.
    FIELD(OwnBgr);
    FIELD(ItemRoot).Needed();
    FIELD(ChapterLabel).Needed();
    FIELD(DiffLabel).Needed();
    FIELD(DiffBtn).Needed();
    FIELD(ClearChapLabel).Needed();
    FIELD(LineObj).Needed();
    FIELD(MainMissionMap).Needed();
    FIELD(FoodForayGrp).Needed();
    FIELD(PartForayGrp).Needed();
    FIELD(ItemRootDM).Needed();
    FIELD(DailyMissionObj).Needed();
    FIELD(PreviousBtn).Needed();
    FIELD(NextBtn).Needed();
    FIELD(NotiChapter).Needed();
    FIELD(TestSideMapGrp).Needed();
    FIELD(scavengeBtn).Needed();
    FIELD(scavengeDeployed).Needed();
    FIELD(scavengeTime).Needed();
    FIELD(scavengeGem).Needed();
    METHOD(NextChapterClick);
    METHOD(PreviousChapterClick);
    METHOD(onMapChangeState);
    METHOD(showPosition);
    METHOD(CheckTraderStackMission);
    METHOD(UpdateTimeFarm2);
    METHOD(EndFadeBgr);
    METHOD(Tell);
}

}  // namespace rovane
