/*
 * Checks the started application: which zombie level a battle gets, which roads it remembers, how
 * scene names become bundle names, that a second manager gives way and when a video advert pays
 * out. Except for the bundle names, each test starts a `StartedApp` of its own. Configuration and
 * progress are put into the `Single`s first, since the calls under test look them up there.
 */
#include "app/MapBattleData.h"
#include "app/StartedApp.h"
#include "app/platform/VideoAdsManager.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {
namespace {

// Each difficulty has a level of its own: MapOfLevel(10) gives 10, 11 and 12. The level found in a
// battle therefore tells both the map and the difficulty it came from.
Shared<MapCfg> MapOfLevel(int level, int index = 0) {
    const auto map = New<MapCfg>();
    map->Index = index;
    map->BattleConfig.ZombieLevel = level;
    map->BattleMediumConfig.ZombieLevel = level + 1;
    map->BattleHardConfig.ZombieLevel = level + 2;
    return map;
}

// With equal indices only the three flags can tell the maps apart. Their base levels are 10, 20,
// 30 and 40, so that no two maps share a level at any difficulty.
TEST(BattleMap, has_the_zombies_of_its_own_kind_and_difficulty) {
    StartedApp scene;
    const auto chapter = New<ChapterCfg>();
    chapter->MainMap = {MapOfLevel(10)};
    chapter->SideMap = {MapOfLevel(20)};
    chapter->FarmMap = MapOfLevel(30);
    Single<GameConfig>().m_Chapter.Set("Chapter1", chapter);
    Single<GameConfig>().OtherCfg->MapFarm2ByChapter.Set("Chapter1", MapOfLevel(40));
    const auto progress = New<ChapterData>("Chapter1");
    Single<Session>().user->listChapter = New<ListUserChapter>();
    Single<Session>().user->listChapter->ListChapter.Add(progress);

    // All of them have the index 0.
    const struct {
        // Difficulty 3 takes the hard level of the main map, 10 + 2 = 12. Side and farm maps stay
        // at their base level, such as 20, although the progress says 2.
        bool isMain, isFarm, isFarm2;
        int difficulty, level;
        EPlayMode mode;
    } cases[] = {
        {true, false, false, 0, 10, EPlayMode::Default},  {true, false, false, 1, 11, EPlayMode::Default},
        {true, false, false, 3, 12, EPlayMode::Default},  {false, false, false, 2, 20, EPlayMode::Default},
        {false, true, false, 2, 30, EPlayMode::FarmWave}, {false, false, true, 2, 40, EPlayMode::Farm2}};
    for (const auto& each : cases) {
        const auto map = New<MapData>();
        map->IsMain = each.isMain;
        map->IsFarm = each.isFarm;
        map->IsFarm2 = each.isFarm2;
        // The user's list shares this object, so the next SetBattleMap finds the new difficulty
        // there.
        progress->Diff = each.difficulty;
        scene.app->SetBattleMap("Chapter1", map);
        EXPECT_EQ(scene.app->GetBattle()->curBattleCfg.ZombieLevel, each.level);
        EXPECT_EQ(scene.app->GetPlayMode(), each.mode);
        EXPECT_EQ(scene.app->GetBattle()->mapData, map);
    }
    // The last row left 40 behind; an unknown chapter must bring the level back to 0 instead of
    // keeping it.
    scene.app->SetBattleMap("Chapter9", New<MapData>());
    EXPECT_EQ(scene.app->GetBattle()->curBattleCfg.ZombieLevel, 0) << "nothing is known of that chapter";
}

// HasDrivenTo reaches further back than the latest road. WasLastRoad still names the side road
// after a drive without a map, so such a drive must not take its place.
TEST(BattleMap, stays_known_to_whoever_drives_to_another_one_next) {
    StartedApp scene;
    const auto road = New<MapData>(), sideRoad = New<MapData>();
    road->ID = "road";
    sideRoad->ID = "side road";
    for (const Shared<MapData>& each : {road, sideRoad, Shared<MapData>()})  // the last one is an alarm
        scene.app->DriveTo({.mapData = each});
    EXPECT_TRUE(scene.app->HasDrivenTo(road));
    EXPECT_FALSE(scene.app->WasLastRoad(road));
    EXPECT_TRUE(scene.app->WasLastRoad(sideRoad));
}

TEST(SceneBundles, are_named_after_their_scenes) {
    EXPECT_EQ(BaseManager::GetSceneBundleName("C1L0_2"), "scenes/c1l0_2");
    EXPECT_EQ(BaseManager::GetSceneBundleName("loading"), "");
    EXPECT_EQ(BaseManager::GetSceneBundleName(""), "");
}

// The newcomer has to go, not the one in use: whoever holds `app` keeps a living manager.
TEST(Application, is_there_once) {
    StartedApp scene;
    const Ref<BaseManager> second = scene.Add<BaseManager>();
    scene.Frame();
    EXPECT_TRUE(second.IsGone());
    EXPECT_EQ(BaseManager::Instance(), scene.app);
}

TEST(VideoAds, reward_only_who_watches_to_the_end) {
    StartedApp scene;
    scene.Load(R"({"id": "UI", "use": "GUI/UI"})");
    const Ref<VideoAdsManager> videos = VideoAdsManager::Instance();
    int rewards = 0;
    const Adverts::Result ends[] = {Adverts::Result::Skipped, Adverts::Result::Failed,
                                    Adverts::Result::Finished};
    for (const Adverts::Result end : ends) {
        scene.platform.nextAdvert = end;
        ASSERT_TRUE(videos->CanShowVideo());
        videos->ShowVideo([&] { ++rewards; });
        EXPECT_FALSE(videos->CanShowVideo()) << "one at a time";
        // Ten seconds let the advert end; were it still running, the next round would stop at
        // CanShowVideo.
        scene.Advance(10);
        // The count is compared with a bool, 0 or 1, over all rounds together. That works because
        // the finished advert comes last.
        EXPECT_EQ(rewards, end == Adverts::Result::Finished);
    }
    scene.platform.hasAdverts = false;
    // Without adverts the callback must not run, so the count stays at the 1 from the loop.
    videos->ShowVideo([&] { ++rewards; });
    scene.Advance(10);
    EXPECT_EQ(rewards, 1);
    EXPECT_FALSE(videos->CanShowVideo());
}

}  // namespace
}  // namespace rovane
