/*
 * Plays what follows a won chapter as one long routine that waits between its steps. The map first
 * turns to the won chapter, which then either closes or starts again at its next difficulty; if a
 * new chapter has opened, the map fades over to it and introduces it. The scenes animate the marks
 * and lines that the base map has placed, so each begins after Turn has built the page.
 * EndNextChap and isFade are shared with the base map and hold back its buttons and choose the
 * fade. StopCeremony may cut the routine at a wait and puts away what it had on show.
 */
#include "worldmap/ChapterCeremony.h"

#include "app/pools/ObjectPoolManager.h"
#include "core/CodeName.h"
#include "data/GameConfig.h"
#include "data/player/ListUserChapter.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenScale.h"
#include "engine/tweens/TweenWidth.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Typewriter.h"
#include "worldmap/DailyMissionItem.h"
#include "worldmap/MapIconItem.h"
#include "worldmap/MapScavengeItem.h"
#include "worldmap/forays/ForayGroup.h"

namespace rovane {

static constexpr const char* MissionRevealed = "FX1/Prefabs/FX_GUI_MapIconItem_NewMission"_template;
static constexpr const char* MissionLocked = "FX1/Prefabs/FX_GUI_MapIconItem_Lock"_template;

void ChapterCeremony::ShowClearChapter(int chapterIdx, int, int newChap) {
    StopRoutines();  // also the map that the screen has just begun to build
    // Kept so that IsCeremony can answer for it. While it runs, the map puts off its news, whose
    // rebuild would end the ceremony.
    ceremony = Run(CoShowClearChapMode(chapterIdx, newChap));
}

void ChapterCeremony::StopCeremony() {
    ceremony.Stop();
    // Also when it ended with the screen: its title may have been up.
    panelNewChap->GetObject().SetActive(false);
    ObjectPoolManager::Despawn(titleEffect);
    // Forgotten at once, because the pool may hand the object to someone else from now on.
    titleEffect = nullptr;
    // A routine stopped inside Turn leaves this false, and the chapter buttons and the news would
    // stay blocked.
    EndNextChap = true;
}

void ChapterCeremony::ShowEffect(const char* name, const Ref<Object>& at) {
    const Ref<Object> effect = ObjectPoolManager::SpawnTimed(name, 1.2f);
    if (!effect) return;
    // The effect becomes a neighbour of the mark, not its child. So the mark's local position fits
    // it unchanged, and it stays visible when the mark is hidden right afterwards, as in
    // CoUnlockNewMode. The parent comes first, since the values below are relative to it.
    effect->SetParent(at->GetParent(), false);
    effect->SetLocalScale(Vec3(1));
    effect->SetLocalRotation(Quat());
    effect->SetLocalPosition(at->GetLocalPosition());
    effect->SetLayer(at->GetLayer(), true);
}

Routine ChapterCeremony::Turn(Shared<ChapterData> chapter, bool isFinished) {
    mChapterData = chapter;
    // False until the page stands; meanwhile the chapter buttons and the news do nothing.
    EndNextChap = false;
    if (isFade) {
        BeginFade();
        // As long as the fade itself, so the page is exchanged while it is covered.
        co_await Seconds(0.25f);
        SetDefaultZoom();
    }
    setBgr();
    if (isFinished) {
        SetMapItemFinished(chapter);
    } else {
        SetMapItem(chapter, false);
        // Built in full and then hidden, so that CoUnlockNewChapter can bring the marks in one
        // after another.
        HideAll();
    }
    if (isFade) {
        if (IsCurrentChapter(*chapter)) co_await Seconds(0.1f);
        EndFade();
    }
    isFade = false;
    EndNextChap = true;
    // Longer than the fade of 0.25 seconds, so the scene that follows starts on a clear page.
    co_await Seconds(0.5f);
}

Routine ChapterCeremony::CoShowClearChapMode(int chapterIdx, int newChap) {
    if (!GetCampaign()) co_return;
    const List<Shared<ChapterData>> chapters = GetCampaign()->ListChapter;
    if (chapterIdx >= 0 && chapterIdx < chapters.Count()) {
        const Shared<ChapterData> won = chapters[chapterIdx];
        co_await Turn(won, true);
        // Chapter 0 is played once, and a Diff of 3 is past the last round, so both close for
        // good. Diff has already risen with the win: at 2 the chapter starts again with the round
        // of that number.
        if (won->Idx == 0 || won->Diff >= 3)
            co_await CoCompletedClearChapter(won);
        else
            co_await CoUnlockNewMode(won);
        // With a new chapter the forays move there and are shown at the end of its introduction.
        if (newChap <= 0) {
            ShowFoodForay(*won, IsCurrentChapter(*won));
            ShowPartForay(*won, IsCurrentChapter(*won));
        }
    }
    if (newChap <= 0 || newChap >= chapters.Count()) co_return;
    isFade = true;
    co_await Turn(chapters[newChap], false);
    co_await CoUnlockNewChapter(chapters[newChap]);
}

Routine ChapterCeremony::CoCompletedClearChapter(Shared<ChapterData> chapter) {
    if (!chapter) co_return;
    mChapterData = chapter;
    ChapterLabel->text = GameConfig::GetDisplayName(chapter->Name);
    co_await Seconds(0.2f);
    // A copy, because the map may clear its own list during the waits. For the same reason each
    // line is tested before it is touched.
    const List<Ref<Widget>> lines = mListLineMaps.Copy();
    for (const Ref<Widget>& line : lines) {
        if (line) line->GetObject().SetActive(false);
        co_await Seconds(0.5f);
    }
    // SetMapItem holds the Diff of chapter 0 at 0, so 3 is given in its place: setDiffBtn shows
    // the cleared label above 2.
    setDiffBtn(chapter->Idx == 0 ? 3 : chapter->Diff);
}

Routine ChapterCeremony::CoUnlockNewMode(Shared<ChapterData> chapter) {
    if (!chapter) co_return;
    mChapterData = chapter;
    ChapterLabel->text = GameConfig::GetDisplayName(chapter->Name);
    co_await Seconds(0.2f);
    const Ref<Object> food = &FoodForayGrp->GetObject(), parts = &PartForayGrp->GetObject();
    // If neither foray is on show, the scene goes on without the two pauses.
    if (food->IsActive() || parts->IsActive()) {
        food->SetActive(false);
        co_await Seconds(0.25f);
        parts->SetActive(false);
        co_await Seconds(0.25f);
    }

    const Shared<MapData> open = GetCampaign()->GetOpenMainMapOfChapter(chapter->Name);
    const List<Ref<MapIconItem>> marks = mListMainMap.Copy();
    // From the last mission back to the first, as if the road were taken in. The others go back to
    // waiting, while the first is hidden to make room for MainMissionMap, which marks the open
    // mission.
    for (int i = marks.Count() - 1; i >= 0; --i) {
        const Ref<MapIconItem> mark = marks[i];
        if (!mark) continue;
        ShowEffect(MissionLocked, &mark->GetObject());
        if (i > 0)
            mark->ResetState(MarkerState::Ahead);
        else
            mark->GetObject().SetActive(false);
        co_await Seconds(0.5f);
    }
    if (open && !marks.IsEmpty()) {
        MainMissionMap->GetObject().SetActive(true);
        // PlaceOpenMission runs first, being the argument, so the effect appears where the mark
        // has just been put.
        ShowEffect(MissionRevealed, &PlaceOpenMission(*chapter, open)->GetObject());
        co_await Seconds(0.5f);
    }

    if (chapter->Idx == 0) {
        chapter->Diff = 0;
    } else {
        setDiffBtn(chapter->Diff);
        if (const Ref<Object> effect =
                ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_GUI_NewModeUnlock"_template, 1.2f)) {
            effect->SetParent(DiffBtn, false);
            effect->SetLocalScale(Vec3(1));
            effect->SetLocalPosition(Vec3(0));
            effect->SetLocalRotation(Quat());
            effect->SetLayer(DiffBtn->GetLayer(), true);
        }
        co_await Seconds(0.2f);
    }
    // One set of places serves the whole loop: each mission takes its place out of it, and the
    // next one chooses from the rest.
    SidePlaces places = GetSidePlaces(chapter->Name);
    const List<Shared<MapData>> sides = GetOpenSideMissions(chapter->Name);
    for (const Shared<MapData>& map : sides) {
        PlaceSideMission(*chapter, map, places);
        co_await Seconds(0.3f);
    }
}

void ChapterCeremony::HideAll() {
    veiled.Clear();
    const auto veil = [this](const Ref<Object>& mark) {
        // Asked before the mark is switched off; afterwards none would count as active and nothing
        // would come back.
        if (mark->IsActiveSelf()) veiled.Add(mark);  // what is done stays hidden
        mark->SetActive(false);
    };
    // The forays are not remembered in `veiled`: ShowFoodForay and ShowPartForay decide about them
    // anew at the end of the introduction.
    FoodForayGrp->GetObject().SetActive(false);
    PartForayGrp->GetObject().SetActive(false);
    for (const Ref<MapIconItem>& mark : mListMainMap) mark->GetObject().SetActive(false);
    for (const Ref<MapIconItem>& mark : mListSideMap) veil(&mark->GetObject());
    for (const Ref<MapScavengeItem>& site : mListScavengeMap) veil(&site->GetObject());
    for (const Ref<Object>& mission : mListDailyMap) veil(mission);
    for (const Ref<Widget>& line : mListLineMaps) line->GetObject().SetActive(false);
}

Routine ChapterCeremony::CoUnlockNewChapter(Shared<ChapterData> chapter) {
    if (!chapter) co_return;
    const Ref<Object> card = &panelNewChap->GetObject();
    card->SetActive(true);
    panelNewChap->alpha = 0;
    lblNewChap->text = GameConfig::GetDisplayName(chapter->Name);
    // Empty while the title grows; the description is typed out once the title stands.
    lblMotaChap->text.clear();
    TweenAlpha::Begin(card, 0.2f, 1);
    TweenScale::Begin(goNewChap, 0.75f, Vec3(1));
    co_await Seconds(0.75f);
    // Kept in a field, so that StopCeremony can give it back if the routine is cut during the next
    // waits.
    titleEffect =
        ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_GUI_PanelNewChap"_template, Vec3(0), {}, card);
    if (titleEffect) {
        titleEffect->SetLocalScale(Vec3(1));
        titleEffect->SetLayer(card->GetLayer(), true);
    }
    co_await Seconds(0.25f);
    lblMotaChap->text = GameConfig::GetDescription(chapter->Name);
    lblMotaChap->GetObject().Get<Typewriter>()->Restart();
    co_await Seconds(1);
    TweenAlpha::Begin(card, 0.2f, 0);
    ObjectPoolManager::Despawn(titleEffect);
    titleEffect = nullptr;
    co_await Seconds(0.2f);

    const List<Ref<Widget>> lines = mListLineMaps.Copy();
    const List<Ref<MapIconItem>> marks = mListMainMap.Copy();
    for (int i = 0; i < marks.Count(); ++i) {
        if (!marks[i]) continue;
        marks[i]->GetObject().SetActive(true);
        ShowEffect(MissionRevealed, &marks[i]->GetObject());
        if (i < lines.Count() && lines[i]) {
            // The width is noted before it is set to 0, as the tween needs it for its goal: a line
            // of 180 starts at 0 and is back at 180 after half a second. The index test above
            // allows for fewer lines than marks.
            const float width = lines[i]->width;
            lines[i]->width = 0;
            lines[i]->GetObject().SetActive(true);
            TweenWidth::Begin(&lines[i]->GetObject(), 0.5f, width);
        }
        co_await Seconds(0.5f);
    }
    const List<Ref<Object>> others = veiled.Copy();
    for (const Ref<Object>& other : others) {
        if (!other) continue;
        other->SetActive(true);
        ShowEffect(MissionRevealed, other);
        co_await Seconds(0.5f);
    }
    if (ShowFoodForay(*chapter, IsCurrentChapter(*chapter))) co_await Seconds(0.2f);
    if (ShowPartForay(*chapter, IsCurrentChapter(*chapter))) co_await Seconds(0.2f);
    // Until here the title was merely transparent.
    card->SetActive(false);
}

void ChapterCeremony::Describe(Class<ChapterCeremony>& c) {
    c.Base<ChapterMap>();
    FIELD(panelNewChap).Needed();
    FIELD(goNewChap).Needed();
    FIELD(lblNewChap).Needed();
    FIELD(lblMotaChap).Needed();
    METHOD(ShowClearChapter);
}

}  // namespace rovane
