/*
 * Checks the world map: which marks it shows and where, how pages turn, what happens when a
 * chapter is won or opened, and what the mission popup and the scouting hut tell. Tests describe a
 * campaign with Reach, build the screen with Show and compare the texts that the map gives of its
 * marks, or look up named objects in the scene. CrowdedMap fills a chapter with all it can hold
 * and measures the marks for overlaps. Animations and countdowns move on with scene.Advance, the
 * time of the service with MoveClock; tests of rest periods need both.
 */
#include <gmock/gmock.h>

#include "core/Clock.h"
#include "core/Json.h"
#include "core/Texts.h"
#include "data/PhanThuong.h"
#include "data/config/MapCfg.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/render/Screen.h"
#include "engine/render/Theme.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "net/ClientScene.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/YesYesNoPopup.h"
#include "worldmap/HutPanels.h"
#include "worldmap/MapDetailPopup.h"
#include "worldmap/MapScreen.h"

namespace rovane {

using testing::ElementsAre;

/// A player somewhere on the road, and the map as the game's content has it.
struct WorldMap : testing::Test {
    WorldMap() {
        Resources::OpenSources("content");
        scene.user.Gamer = New<GamerData>();
        scene.user.DailyActivities = New<DailyActivity>();
    }

    /// A campaign of so many chapters; the last one stands at that difficulty.
    void Reach(int chapters, int difficulty, const std::string& maps) {
        // Replaces the whole campaign, so a test can go through several. Chapters before the last
        // get difficulty 1. The missions are parsed inside a wrapping object, since listMaps is
        // read as a field of ListUserChapter, and mapScreenInfo is dropped so that nothing from an
        // earlier visit carries over.
        const auto campaign = New<ListUserChapter>();
        for (int i = 0; i < chapters; ++i) {
            const auto chapter = New<ChapterData>(Format("Chapter{0}", i + 1));
            chapter->Idx = i;
            chapter->Diff = i == chapters - 1 ? difficulty : 1;
            campaign->ListChapter.Add(chapter);
        }
        campaign->listMaps = Json::Read<ListUserChapter>("{\"listMaps\": " + maps + "}").listMaps;
        scene.user.listChapter = campaign;
        scene.user.mapScreenInfo = nullptr;
    }
    MapScreen& Show() {
        // The frame lets the new screen run once before it is read. The reference belongs to this
        // screen: after a change of screens, take a new one.
        ScreenManager::setScreen(GAME_SCREEN::MapScreen);
        scene.Frame();
        return *ScreenManager::Find<MapScreen>();
    }
    /// "C1L0 cleared", without the places.
    static std::vector<std::string> States(const MapScreen& map) {
        std::vector<std::string> states;
        // Cuts at the second blank: "S_School side 300 0" becomes "S_School side". A mark with
        // fewer blanks stays whole, because find then gives npos.
        for (const std::string& mark : map.Tell())
            states.push_back(mark.substr(0, mark.find(' ', mark.find(' ') + 1)));
        return states;
    }
    static const Label& LabelOf(const Ref<MapDetailPopup>& popup, const char* name) {
        // Takes the first label of that name and throws when there is none, so a renamed label
        // fails with its name instead of through an empty reference.
        for (const Ref<Label>& label : popup->GetObject().GetAllInChildren<Label>(true))
            if (label->GetObject().name == name) return *label;
        throw std::runtime_error(std::string("no label ") + name);
    }

    ClientScene scene;
};

TEST_F(WorldMap, shows_what_is_won_what_is_open_and_what_lies_ahead) {
    // Marks are listed as cleared, ahead, open, then side missions. The Index of the open main
    // mission splits the road: with 3, C1L0 to C1L2 are cleared while C1L4 and C1L5 lie ahead. A
    // side mission with status "false" is left out. An empty label stands for a map without the
    // difficulty button.
    const struct {
        int chapters, difficulty;
        const char* maps;
        std::vector<std::string> expected;
        std::string label;  // of the difficulty
    } cases[] = {
        {1,
         0,
         R"([{"Chapter": "Chapter1", "CodeName": "C1L0", "IsMain": true, "Status": "true"}])",
         {"C1L1 ahead", "C1L2 ahead", "C1L3 ahead", "C1L4 ahead", "C1L5 ahead", "C1L0 open"},
         ""},
        {1,
         0,
         R"([{"Chapter": "Chapter1", "CodeName": "C1L0", "IsMain": true, "Status": "won"},
             {"Chapter": "Chapter1", "CodeName": "C1L3", "Index": 3, "IsMain": true, "Status": "true"},
             {"Chapter": "Chapter1", "CodeName": "S_School", "Status": "true"},
             {"Chapter": "Chapter1", "CodeName": "S_Clinic", "Index": 1, "Status": "false"}])",
         {"C1L0 cleared", "C1L1 cleared", "C1L2 cleared", "C1L4 ahead", "C1L5 ahead", "C1L3 open",
          "S_School side"},
         ""},
        // The same road again, harder.
        {2,
         1,
         R"([{"Chapter": "Chapter2", "CodeName": "C2L1", "IsMain": true, "Status": "true"}])",
         {"C2L2 ahead", "C2L3 ahead", "C2L1 open"},
         "Hard"},
        {2,
         2,
         R"([{"Chapter": "Chapter2", "CodeName": "C2L3", "Index": 2, "IsMain": true, "Status": "true"}])",
         {"C2L1 cleared", "C2L2 cleared", "C2L3 open"},
         "Insane"},
        // Won at every difficulty. "True" is not "true".
        {2,
         3,
         R"([{"Chapter": "Chapter2", "CodeName": "C2L1", "IsMain": true, "Status": "True"}])",
         {"C2L1 cleared", "C2L2 cleared", "C2L3 cleared"},
         "Cleared"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.maps);
        Reach(each.chapters, each.difficulty, each.maps);
        const MapScreen& map = Show();
        EXPECT_EQ(States(map), each.expected);
        const Ref<Object> difficulty = Scenes::Find("DiffBtn");
        EXPECT_EQ(difficulty ? difficulty->Get<Label>()->text : "", each.label);
        // Leaves the map so that the next case builds it from its own campaign.
        ScreenManager::setScreen(GAME_SCREEN::StartScreen);
    }
}

TEST_F(WorldMap, fills_every_screen_and_a_window_that_is_enlarged) {
    Screen::SetSize(1280, 720);
    Reach(1, 0, "[]");
    const Ref<Object> paper = Show().GetObject().FindChild("map/background");
    // Sizes go from wide to narrow and back to the first, so the paper must follow in both
    // directions and the global screen size ends as it began. The added 1 forgives rounding.
    for (const Vec2 size : {Vec2(3440, 1440), Vec2(1024, 768), Vec2(1280, 720)}) {
        Screen::SetSize(int(size.x), int(size.y));
        scene.Frame();
        const Vec2 room = Widget::FrameOf(*paper)->GetSize() * paper->GetLocalScale().x;
        EXPECT_GE(room.x + 1, Screen::GetCanvasSize().x) << size.x;
        EXPECT_GE(room.y + 1, Screen::GetCanvasSize().y) << size.x;
    }
}

TEST_F(WorldMap, side_missions_take_the_places_that_are_left) {
    Reach(2, 0, R"([{"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true", "PositionIdx": 3},
                    {"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true", "PositionIdx": 3},
                    {"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true", "PositionIdx": -1},
                    {"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true"},
                    {"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true"}])");
    // Marks tell their place as an offset from (80, 80), so x = 380 reads as 300. The first
    // mission asks for index 3 and gets it. The second asks for the same, finds it taken and gets
    // index 0. The next two get 1 and 2, and the fifth, with nothing free, goes to index 0 as
    // well.
    Single<GameConfig>().OtherCfg->ListSideMapPos.Set(
        "Chapter2", {"(80, 80, 0)", "(180, 80, 0)", "(280, 80, 0)", "(380, 80, 0)"});
    // The fourth; then always the first that is free; when none is left the first of all.
    List<std::string> sides = List<std::string>::Empty();
    for (const std::string& mark : Show().Tell())
        if (mark.starts_with("S_School")) sides.Add(mark);
    EXPECT_THAT(sides, ElementsAre("S_School side 300 0", "S_School side 0 0", "S_School side 100 0",
                                   "S_School side 200 0", "S_School side 0 0"));
}

/// All that a mark shows, as the map sees it.
static Rect RoomOf(const Object& mark, const Object& map) {
    // Begins with an inside-out rectangle that the first widget replaces. A mark without sprites
    // and labels would keep it, with a negative width, and so overlap nothing. Only what is drawn
    // counts here, not the area that can be clicked.
    Vec2 low(1e9f), high(-1e9f);
    const auto add = [&](const auto& widgets) {
        for (const auto& widget : widgets) {
            const Rect rect = widget->GetRectIn(map);
            low = {std::min(low.x, rect.x), std::min(low.y, rect.y)};
            high = {std::max(high.x, rect.x + rect.width), std::max(high.y, rect.y + rect.height)};
        }
    };
    add(mark.GetAllInChildren<Sprite>());
    add(mark.GetAllInChildren<Label>());
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

static bool Overlap(const Rect& a, const Rect& b) {
    // Strict comparisons: rectangles that merely touch do not overlap. One from 0 to 10 and one
    // from 10 to 20 are apart.
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

/// A chapter with all that it can show at a time, and the rooms of its marks.
struct CrowdedMap : WorldMap {
    std::vector<std::pair<std::string, Rect>> Fill(int chapter, int openMission) {
        // Reach comes first because Open and AddSite add to the campaign it creates, and key must
        // be set before either, as both put it into their records. Each call starts from an empty
        // campaign, so Fill can run many times in one test.
        Reach(chapter, 0, "[]");
        key = Format("Chapter{0}", chapter);
        const OtherConfig& places = *Single<GameConfig>().OtherCfg;
        Open(Format("C{0}L{1}", chapter, openMission + 1), openMission, true);
        // As many side missions as there are places. They name no place, so the map spreads them
        // over the free ones; scavenging sites are given theirs by index instead.
        for (int i = places.ListSideMapPos.Find(key).Count(); i > 0; --i) Open("S_School", 0, false);
        for (int i = places.ListScavengerPos.Find(key).Count(); i > 0; --i) AddSite(i - 1);
        scene.user.ListDailyMission = List<Shared<DailyMissionInfo>>::Empty();
        for (const std::string& place : places.ListDailyMissionPos) {
            const auto mission = New<DailyMissionInfo>();
            mission->MissionName = "DM_Farm";
            mission->Pos = place;
            scene.user.ListDailyMission.Add(mission);
        }
        ScreenManager::setScreen(GAME_SCREEN::StartScreen);
        Show();
        // Marks are measured after the scene has run for a second, not in their first frame.
        scene.Advance(1);

        const Object& map = *Scenes::Find("marks");
        std::vector<std::pair<std::string, Rect>> marks;
        // A child with a button is a mark itself; any other child is a group whose children are
        // looked through. Hidden marks and those without a button are skipped, since they cannot
        // be in the way.
        for (const Ref<Object>& group : map.Children())
            for (const Ref<Object>& mark : group->Get<Button>() ? std::vector{group} : group->Children())
                if (mark->IsActive() && mark->Get<Button>())
                    marks.emplace_back(mark->name, RoomOf(*mark, map));
        return marks;
    }
    void Open(const std::string& map, int index, bool isMain) {
        const auto mission = New<MapData>();
        mission->Chapter = key;
        mission->CodeName = map;
        mission->Index = index;
        mission->IsMain = isMain;
        mission->Status = "true";
        scene.user.listChapter->listMaps.Add(mission);
    }
    void AddSite(int place) {
        const auto site = New<MapScavengeData>(key);
        site->PositionIdx = place;
        site->RemoveTime = ServerNow() + TimeSpan::FromHours(4);
        for (int i = 0; i < 3; ++i) site->ListPhanThuong.Add(PhanThuong::Make(LoaiPhanThuong::Food, 8));
        scene.user.listChapter->listMapScavenge.Add(site);
    }

    std::string key;
};

TEST_F(CrowdedMap, no_mark_covers_another) {
    for (const int chapter : {2, 3})
        for (const int mission : {0, 1, 2}) {
            const auto marks = Fill(chapter, mission);
            // Without this lower bound the loops would pass on an empty map. They compare every
            // pair once, because j stays below i.
            EXPECT_GE(marks.size(), 16u);
            for (std::size_t i = 0; i < marks.size(); ++i)
                for (std::size_t j = 0; j < i; ++j)
                    EXPECT_FALSE(Overlap(marks[i].second, marks[j].second))
                        << "C" << chapter << "L" << mission + 1 << ": " << marks[i].first << " and "
                        << marks[j].first;
        }
}

TEST_F(CrowdedMap, no_landmark_lies_under_a_mark) {
    // Pairs of a chapter and the number of its missions, so each mission is the open one in turn.
    // Fill has run before the loop body starts, which means that key already names the chapter
    // whose landmarks are looked up.
    for (const auto& [chapter, missions] : {std::pair(1, 6), std::pair(2, 3), std::pair(3, 3)})
        for (int mission = 0; mission < missions; ++mission)
            for (const auto& [mark, room] : Fill(chapter, mission)) {
                if (chapter == 1 && mark.starts_with("MapScavengeItem")) continue;  // nobody scavenges there
                for (const Ref<Object>& landmark : Scenes::Find(key)->Children())
                    if (const Ref<Sprite> picture = landmark->Get<Sprite>()) {
                        // Both rectangles must be in the coordinates of "marks", or comparing them
                        // would mean nothing. Moving x by 3 and adding 6 to the width widens the
                        // landmark evenly on both sides.
                        Rect rect = picture->GetRectIn(*Scenes::Find("marks"));
                        rect.x -= 3, rect.width += 6;  // another release of the font has wider letters
                        EXPECT_FALSE(Overlap(room, rect)) << "C" << chapter << "L" << mission + 1 << ": "
                                                          << mark << " and " << landmark->name;
                    }
            }
}

TEST_F(WorldMap, pages_turn_between_the_second_and_the_newest_chapter) {
    Reach(3, 0, "[]");
    MapScreen& map = Show();
    // Idx counts from 0, so three chapters end at 2 and the second chapter is 1. Clicks beyond
    // either end change nothing; Chapter1 with Idx 0 cannot be reached by turning back.
    EXPECT_EQ(map.mChapterData->Idx, 2);
    map.NextChapterClick();
    EXPECT_EQ(map.mChapterData->Idx, 2);
    const auto mission = New<MapData>();
    mission->CodeName = "C3L1";
    map.StarConversation(mission, "Chapter3", ChapterSelectState::MainMap);
    EXPECT_TRUE(Scenes::Find("Conversation"));
    map.PreviousChapterClick();
    EXPECT_EQ(map.mChapterData->Idx, 1);
    EXPECT_FALSE(Scenes::Find("Conversation")) << "it was about a mission of the other page";
    map.NextChapterClick();  // the page is still turning
    EXPECT_EQ(map.mChapterData->Idx, 1);
    // Lets the turning finish. The click that follows is then refused because this is the first
    // page, not because the page is still moving.
    scene.Advance(1);
    map.PreviousChapterClick();
    EXPECT_EQ(map.mChapterData->Idx, 1);
    // A battle has just opened a chapter: the one before leads there.
    scene.app->unlockChapter = true;
    map.InitListScene(1, "", false);
    EXPECT_EQ(map.mChapterData->Idx, 2);
}

TEST_F(WorldMap, a_chapter_that_was_won_begins_anew_or_closes) {
    const std::vector<std::string> won = {"C2L1 cleared", "C2L2 cleared", "C2L3 cleared"};
    const auto getDifficulty = [] { return Scenes::Find("DiffBtn")->Get<Label>()->text; };
    Reach(2, 1, R"([{"Chapter": "Chapter2", "CodeName": "C2L1", "IsMain": true, "Status": "true"},
                    {"Chapter": "Chapter2", "CodeName": "S_School", "Status": "true"}])");
    MapScreen& map = Show();
    // The campaign already stands at difficulty 1 while the farewell is about difficulty 0. So the
    // page first shows all missions as cleared and "Normal", without the side mission, and within
    // five seconds turns to the real state, where C2L1 is open at "Hard".
    map.ShowClearChapter(1, 0, 0);
    EXPECT_EQ(States(map), won);
    EXPECT_EQ(getDifficulty(), "Normal");
    scene.Advance(5);
    EXPECT_EQ(States(map), (std::vector<std::string>{"C2L2 ahead", "C2L3 ahead", "C2L1 open"}));
    EXPECT_EQ(getDifficulty(), "Hard");
    EXPECT_TRUE(Scenes::Find("FoodForay") && Scenes::Find("PartForay"));

    // The player turns a page meanwhile: the map is his, and nothing goes on behind it.
    map.ShowClearChapter(1, 0, 0);
    // 1.2 seconds is in the midst of the farewell. Turning the page must cancel what is still to
    // come, or the marks would change again during the next five seconds.
    scene.Advance(1.2f);
    map.InitListScene(1, "", false);
    const std::vector<std::string> now = States(map);
    scene.Advance(5);
    EXPECT_EQ(States(map), now);

    // Nobody scouts a page that says farewell: it is turned to what goes on.
    map.ShowClearChapter(1, 0, 0);
    scene.Advance(1.2f);
    map.Scout();
    EXPECT_EQ(States(map), now);
    EXPECT_EQ(Said<MessagePopup>(), "");

    // At 3 no difficulty is left to go on to, so the cleared page stays and its label ends as
    // "Cleared" instead of naming the next level.
    map.mChapterData->Diff = 3;
    map.ShowClearChapter(1, 2, 0);
    scene.Advance(3);
    EXPECT_EQ(States(map), won);
    EXPECT_EQ(getDifficulty(), "Cleared");
}

TEST_F(WorldMap, a_new_chapter_shows_its_missions_one_after_the_other) {
    Reach(3, 0, R"([{"Chapter": "Chapter3", "CodeName": "C3L1", "IsMain": true, "Status": "true"},
                    {"Chapter": "Chapter3", "CodeName": "S_School", "Status": "true"}])");
    MapScreen& map = Show();
    // No chapter was won (-1), and the one with Idx 2 is new. Its marks come one by one: after 3.3
    // seconds C3L3 is still missing, half a second later it is there, and side missions and forays
    // follow last. These times hang on the length of the animation; change them together.
    map.ShowClearChapter(-1, 0, 2);
    scene.Advance(3.3f);
    EXPECT_EQ(States(map), (std::vector<std::string>{"C3L2 ahead", "C3L1 open"}));
    scene.Advance(0.5f);
    EXPECT_EQ(States(map), (std::vector<std::string>{"C3L2 ahead", "C3L3 ahead", "C3L1 open"}));
    EXPECT_FALSE(Scenes::Find("FoodForay"));
    scene.Advance(2);
    EXPECT_EQ(States(map).back(), "S_School side");
    EXPECT_TRUE(Scenes::Find("FoodForay"));
    EXPECT_FALSE(Scenes::Find("newChapter"));

    // The player leaves while the title is up.
    map.ShowClearChapter(-1, 0, 2);
    // Leaving in the middle must not carry the title over to the map that is built next.
    scene.Advance(2);
    EXPECT_TRUE(Scenes::Find("newChapter"));
    ScreenManager::setScreen(GAME_SCREEN::StartScreen);
    Show();
    EXPECT_FALSE(Scenes::Find("newChapter"));
}

TEST_F(WorldMap, details_show_a_mission_by_its_kind) {
    Reach(2, 1,
          R"([{"Chapter": "Chapter2", "ChapIdx": 1, "CodeName": "C2L1", "IsMain": true, "Status": "true"},
                    {"Chapter": "Chapter2", "ChapIdx": 1, "CodeName": "S_School", "Status": "true"},
                    {"Chapter": "Chapter2", "ChapIdx": 1, "CodeName": "FarmWave", "IsFarm": true}])");
    Show();
    // By index: 0 is the main mission, 1 the side mission and 2 the run for food.
    const List<Shared<MapData>>& maps = scene.user.listChapter->listMaps;
    const auto isShown = [](const char* name) { return bool(Scenes::Find(name)); };

    Ref<MapDetailPopup> popup = MapDetailPopup::Create(maps[0], "Chapter2", ChapterSelectState::MainMap);
    EXPECT_EQ(LabelOf(popup, "title").text, L("TenHienThi_C2L1"));
    EXPECT_EQ(LabelOf(popup, "words").text, L("MoTa_C2L1"));
    EXPECT_TRUE(isShown("mission") && !isShown("foray"));
    const Shared<MapCfg> cfg = maps[0]->GetMapCfg();
    EXPECT_EQ(LabelOf(popup, "power").text, std::to_string(int(cfg->GetPowerRecommend(1)))) << "it is hard";
    EXPECT_GT(cfg->GetPowerRecommend(1), cfg->GetPowerRecommend(0));
    EXPECT_EQ(popup->GetObject().GetInChildren<PhanThuongItem>()->PhanThuongData->Level,
              scene.user.GetMissionRewards(maps[0]).First()->Level)
        << "what he gets for it";
    EXPECT_EQ(LabelOf(popup, "power").color, Theme::GetColor("stop"));  // nobody is in the column

    // What he reads over his column is enough, though the bonuses of its vehicle are part of it.
    scene.user.ListVehicle =
        Json::Read<List<Shared<VehicleData>>>(R"([{"ID": "a", "Name": "Sedan_B1", "Level": 5}])");
    scene.user.ListWeapon = Json::Read<List<Shared<WeaponData>>>(
        R"([{"WeaponID": "w", "WeaponName": "HUNTING_RIFLE_COMMON1", "Level": 3}])");
    scene.user.SetCachedFormation(
        Json::Read<UserInfo::Column>(R"([{"VehicleID": "a", "ListSolider": [{"WeaponID": "w"}]}])"));
    // Worked out from the vehicle, weapon and column set just above, so it has to come after them.
    const StatsCalculator::PowerInfo power = StatsCalculator::GetColumnPower(scene.user);
    const Shared<MapCfg> side = maps[1]->GetMapCfg();
    for (const int missing : {0, 1}) {
        // The recommendation is set to the player's own power, cut to a whole number as he reads
        // it, and then to one point more. Equal is enough; one point short in attack alone turns
        // the label to the "stop" colour. The configuration is shared, so both values are put back
        // for the popups that follow.
        const float attack = std::exchange(side->OffenseRecommend, float(int(power.AtkPower) + missing));
        const float defence = std::exchange(side->DefenseRecommend, float(int(power.DefPower)));
        popup = MapDetailPopup::Create(maps[1], "Chapter2", ChapterSelectState::SideMap);
        EXPECT_EQ(LabelOf(popup, "power").color == Theme::GetColor("stop"), missing > 0);
        side->OffenseRecommend = attack;
        side->DefenseRecommend = defence;
    }

    popup = MapDetailPopup::Create(maps[1], "Chapter2", ChapterSelectState::SideMap);
    EXPECT_EQ(LabelOf(popup, "title").text, L("TenHienThi_S_School"));
    EXPECT_TRUE(isShown("mission") && !isShown("foray"));
    EXPECT_FALSE(isShown("fullStore"));
    // Food at its maximum is what brings up the warning. The popup is created again because it was
    // opened before the store was full.
    scene.user.Gamer->Food = scene.user.Gamer->MaxFood = 800;
    popup = MapDetailPopup::Create(maps[1], "Chapter2", ChapterSelectState::SideMap);
    EXPECT_TRUE(isShown("fullStore")) << "before he drives out for food";

    // The run for food: one was just led, none is left. Go offers another one in place of the column.
    scene.user.DailyActivities->MissionScanCount = 0;
    scene.user.DailyActivities->LastTimeScout = ServerNow();
    popup = MapDetailPopup::Create(maps[2], "Chapter2", ChapterSelectState::FarmMap);
    scene.Frame();
    EXPECT_TRUE(isShown("foray") && !isShown("mission") && !isShown("ready1"));
    EXPECT_NE(LabelOf(popup, "time").text, "");
    popup->OnBtnGoClick();
    ASSERT_TRUE(YesYesNoPopup::instance);
    EXPECT_EQ(MapDetailPopup::instance, popup);
    YesYesNoPopup::instance->OnYes1Click();
    EXPECT_TRUE(scene.client.IsWaitingFor("/ResetForay"));
    popup->OnBtnGoClick();
    // Yes1 asked for a reset, Yes2 leads to a video. Its request goes out when the video is over,
    // so the scene runs for six seconds before the check.
    YesYesNoPopup::instance->OnYes2Click();
    scene.Advance(6);
    EXPECT_TRUE(scene.client.IsWaitingFor("/WatchAdsForay"));
}

TEST_F(WorldMap, a_long_description_runs_through_once_and_anew_with_a_tap) {
    Reach(1, 0, R"([{"Chapter": "Chapter1", "CodeName": "C1L0", "IsMain": true, "Status": "true"}])");
    Show();
    const Ref<MapDetailPopup> popup =
        MapDetailPopup::Create(scene.user.listChapter->listMaps[0], "Chapter1", ChapterSelectState::MainMap);
    const Ref<Object> words = Scenes::Find("words"), page = words->GetParent();
    // Measures the words against the parent of the page, which stays in place while the page
    // scrolls. Measured within the page, they would not seem to move.
    const auto getTop = [&] { return page->GetParent()->ToLocal(words->GetPosition()).y; };
    const float start = getTop();
    for (int i = 0; i < 40; ++i) words->Get<Label>()->text += " and so on";
    // Each tap must start from the top, also the second one, which finds the text scrolled by
    // hand. Ten seconds are enough to run through, and the text has then moved by its full height.
    for (int i = 0; i < 2; ++i) {
        popup->OnDesLabelClickTap();
        EXPECT_NEAR(getTop(), start, 1);
        scene.Advance(10);
        EXPECT_NEAR(getTop(), start + words->Get<Label>()->GetSize().y, 1);
        page->Get<ScrollView>()->MoveRelative({0, -100, 0});  // read again by hand
    }
}

TEST_F(WorldMap, the_scouting_hut_counts_down_to_the_next_run_each_time_one_was_led) {
    // A hut with just the parts the component is wired to; a name with "@" refers to the object of
    // that id.
    scene.Load(R"({"id": "hut", "components": [
        {"is": "GUIForeyContainer", "set": {"lbScout": "@runs", "lbTime": "@left", "progressBar": "@bar"}}], "children": [
        {"id": "runs", "components": [{"is": "Label"}]}, {"id": "left", "components": [{"is": "Label"}]},
        {"id": "bar", "components": [{"is": "Slider"}]}]})");
    const Ref<GUIForeyContainer> hut = Scenes::Find<GUIForeyContainer>();
    const auto getText = [](const char* name) { return Scenes::Find(name)->Get<Label>()->text; };
    DailyActivity& activity = *scene.user.DailyActivities;
    // The second round shows that the countdown starts again after a full count has hidden the bar
    // and emptied the time.
    for (int i = 0; i < 2; ++i) {
        activity.MissionScanCount = 3;
        hut->Show();
        EXPECT_EQ(getText("runs"), "Scout 3/3");
        EXPECT_EQ(getText("left"), "");
        EXPECT_FALSE(Scenes::Find("bar"));

        activity.MissionScanCount = 2;
        activity.LastTimeScout = ServerNow();
        hut->Show();
        EXPECT_EQ(getText("runs"), "Scout 2/3");
        const std::string left = getText("left");
        EXPECT_NE(left, "");
        EXPECT_TRUE(Scenes::Find("bar"));
        // The clock alone does not change the label. The scene must run on for a little over a
        // second before the new time is read.
        MoveClock(TimeSpan::FromSeconds(3));
        scene.Advance(1.1f);
        EXPECT_NE(getText("left"), left);
    }
    // The count returns to 3/3 without another call of Show: the hut finds out by itself that the
    // rest is over.
    MoveClock(TimeSpan::FromSeconds(Single<GameConfig>().OtherCfg->TimeCoolDownScout));
    scene.Advance(1.1f);
    EXPECT_EQ(getText("runs"), "Scout 3/3");
}

TEST_F(WorldMap, scouts_that_have_rested_light_their_lamp) {
    Reach(2, 0, "[]");
    scene.user.DailyActivities->LastTimeScout = ServerNow();
    Show();
    const auto getLamp = [](const char* name) { return Scenes::Find(name)->Get<Sprite>()->color; };
    // With the last run led just now both scouts rest, so their lamps look alike. One rest period
    // later one of them is ready, the colours differ, and the time left belongs to the other.
    EXPECT_EQ(getLamp("food1"), getLamp("food2"));
    MoveClock(TimeSpan::FromSeconds(Single<GameConfig>().OtherCfg->TimeCoolDownScout));
    scene.Advance(0.6f);
    EXPECT_NE(getLamp("food1"), getLamp("food2"));
    EXPECT_NE(Scenes::Find("foodTime")->Get<Label>()->text, "") << "the next one rests";
}

TEST_F(WorldMap, refuses_what_the_player_cannot_do_yet) {
    // One chapter and no buildings: scouting lacks its hut, and the other three actions are
    // refused for the chapter reached. Each message is read before the next action, so that every
    // refusal is checked by itself.
    Reach(1, 0, "[]");
    MapScreen& map = Show();
    map.Scout();
    EXPECT_EQ(Said<MessagePopup>(), L("ChuaXayScoutingHut"));
    map.OnScanFarm2Click();
    EXPECT_EQ(Said<MessagePopup>(), L("Cant scout this chapter"));
    map.OnScanScavengeClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_CantScavengeThisChapter"));
    EXPECT_FALSE(map.GotoPvP());
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_LockFindPvPRovane", 2));
}

}  // namespace rovane
