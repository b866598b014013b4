/*
 * Checks the popups about materials: scouting for parts, the ways to a thing, scavenging places
 * and the bag into which loot is sorted. A test fills scene.user by hand, opens a popup, calls its
 * click handlers and looks up named objects in the scene. MoveClock shifts the time, after which
 * the scene has to run on before the popup is looked at. Limits are written straight into the
 * shared configuration ahead of the click they matter for.
 */
#include <gmock/gmock.h>

#include "core/Clock.h"
#include "data/PhanThuong.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "engine/widgets/Sprite.h"
#include "net/ClientScene.h"
#include "ui/goods/PhanThuongItemBySlot.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/popups/YesYesNoPopup.h"
#include "ui/views/Popups.h"
#include "worldmap/forays/ScoutMapPopup.h"
#include "worldmap/forays/VPTTDetailPopup.h"
#include "worldmap/scavenging/ScavengePopup.h"
#include "worldmap/scavenging/SelectPTInventoryPopup.h"

namespace rovane {

using testing::ElementsAre;
using Goods = List<Shared<PhanThuong>>;

/// A player in the second chapter.
struct Supplies : testing::Test {
    Supplies() {
        scene.user.Gamer = New<GamerData>();
        scene.user.DailyActivities = New<DailyActivity>();
        scene.user.DailyActivities->PhanThuong = New<PhanThuongScout>();
        scene.user.listChapter = New<ListUserChapter>();
        scene.user.listChapter->listMaps = List<Shared<MapData>>::Empty();
        scene.user.listChapter->listMapScavenge = List<Shared<MapScavengeData>>::Empty();
        Reach(2);
    }
    // Builds the chapters anew, so a test may call it again with another number. Idx counts from 0
    // and the names from 1: Reach(2) gives Chapter1 with 0 and Chapter2 with 1.
    void Reach(int chapters) {
        scene.user.listChapter->ListChapter.Clear();
        for (int i = 0; i < chapters; ++i) {
            scene.user.listChapter->ListChapter.Add(New<ChapterData>(Format("Chapter{0}", i + 1)));
            scene.user.listChapter->ListChapter.Last()->Idx = i;
        }
    }
    /// Where somebody is who comes back in so many seconds.
    Shared<MapScavengeData> AddSite(const std::string& id, int seconds = 0) {
        const auto site = New<MapScavengeData>("Chapter2");
        site->ID = id;
        // 0 leaves the time unset, as for a place where nobody was sent. A negative number is a
        // team already back, so -600 means ten minutes ago.
        if (seconds != 0) site->FinishTimeSca = ServerNow() + TimeSpan::FromSeconds(seconds);
        site->ListPhanThuong = {Item("VP_Gun_Part", 8), Item("VP_Car_Part", 4)};
        scene.user.listChapter->listMapScavenge.Add(site);
        return site;
    }
    static Shared<PhanThuong> Item(const char* name, int count) {
        return PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, name);
    }

    ClientScene scene;
};

TEST_F(Supplies, without_a_run_for_parts_the_player_is_offered_new_ones) {
    // A run led this very moment starts the rest period, so none is ready.
    scene.user.DailyActivities->LastTimeFarm2Scout = ServerNow();
    const auto map = New<MapData>();
    map->IsFarm2 = true;
    Popups::OpenScouting("Chapter2", map);
    const Ref<ScoutMapPopup> popup = ScoutMapPopup::instance;
    ASSERT_TRUE(popup);
    const Ref<Object> go = Scenes::Find("GoBtn1");
    // A video may be watched in place of paying as long as the day's are not used up.
    Single<GameConfig>().OtherCfg->MaxAdsForay = 1;
    popup->OnItemClick(go);
    EXPECT_TRUE(YesYesNoPopup::instance);
    YesYesNoPopup::DestroyPopup();
    // Without videos there is one way to say yes instead of two, hence the other kind of popup.
    // The first question was destroyed above so that it cannot be mistaken for a new one.
    Single<GameConfig>().OtherCfg->MaxAdsForay = 0;
    popup->OnItemClick(go);
    EXPECT_FALSE(YesYesNoPopup::instance);
    EXPECT_TRUE(Scenes::Find<YesNoPopup>());
    EXPECT_TRUE(ScoutMapPopup::instance);

    // One comes back while he looks on.
    scene.Frame();
    EXPECT_TRUE(Scenes::Find("reset"));
    // One rest period brings back one run: the offer to pay goes, and the lamps differ because the
    // second run still rests.
    MoveClock(TimeSpan::FromSeconds(Single<GameConfig>().OtherCfg->TimeCoolDownFarm2Scout));
    scene.Advance(1.1f);
    EXPECT_FALSE(Scenes::Find("reset")) << "it is not to be paid for";
    EXPECT_NE(Scenes::Find("lamp1")->Get<Sprite>()->color, Scenes::Find("lamp2")->Get<Sprite>()->color);
}

TEST_F(Supplies, a_material_leads_to_places_that_open_with_the_second_chapter) {
    for (const int chapters : {1, 2}) {
        SCOPED_TRACE(chapters);
        Reach(chapters);
        ASSERT_TRUE(Popups::ShowItemSources("VP_Gun_Part"));
        // The lock labels exist in both rounds, and an empty text means that the way is open. A
        // click on a closed way leaves the popup standing; an open one closes it.
        const std::string closed = chapters == 1 ? L("GUI_ChapterUnlockFeature", 2) : "";
        for (const char* lock : {"lockForay", "lockScavenge"})
            EXPECT_EQ(Scenes::Find(lock)->Get<Label>()->text, closed);
        VPTTDetailPopup::instance->OnScavengeClick();
        EXPECT_EQ(bool(VPTTDetailPopup::instance), chapters == 1);
    }
}

TEST_F(Supplies, only_what_brings_a_thing_is_named_as_a_way_to_more_of_it) {
    Reach(2);
    const struct {
        const char *thing, *ways;
    } cases[] = {{"VP_Gun_Part", "foray scavenge "}, {"VP_CaRot", "scavenge "}, {"VP_Loa1", "elsewhere "}};
    for (const auto& [thing, ways] : cases) {
        Popups::ShowItemSources(thing);
        std::string shown;
        for (const char* way : {"foray", "scavenge", "elsewhere"})
            if (Scenes::Find(way)) shown += std::string(way) + " ";
        EXPECT_EQ(shown, ways) << thing;
    }
    Popups::ShowItemSources("VP_Chuoi");  // only later
    EXPECT_EQ(Scenes::Find("lockScavenge")->Get<Label>()->text, L("GUI_ChapterUnlockFeature", 3));
}

TEST_F(Supplies, only_so_many_teams_are_out_at_once_and_those_who_are_back_count_until_they_are_paid) {
    Single<GameConfig>().OtherCfg->MaxScavengeDeploy = 2;
    AddSite("far", 600);
    // One of two teams is away, so another may go. The team that came back ten minutes ago, though
    // in another chapter, still counts and fills the limit of 2.
    const Shared<MapScavengeData> site = AddSite("near");
    EXPECT_FALSE(ScavengePopup::CheckMaxScavenge());
    AddSite("back", -600)->Chapter = "Chapter1";
    Popups::OpenScavenging(site);
    EXPECT_EQ(Popups::GetScavengingSite(), "near");
    ScavengePopup::instance->BtnScavengeOnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_MaxScavengeDeployed", 2));
}

TEST_F(Supplies, scavengers_who_come_back_while_one_watches_show_what_they_have_found) {
    Popups::OpenScavenging(AddSite("site", 5));
    scene.Frame();
    // Taken before the return, so it is this same object that must be filled. The two children are
    // the two goods from AddSite.
    const Ref<Object> found = Scenes::Find("found");
    EXPECT_EQ(found->Children().size(), 0u);
    EXPECT_TRUE(Scenes::Find("goods") && Scenes::Find("FinishGemBtn"));
    MoveClock(TimeSpan::FromSeconds(6));
    scene.Frame();
    EXPECT_EQ(found->Children().size(), 2u);
    EXPECT_FALSE(Scenes::Find("goods") || Scenes::Find("FinishGemBtn"));
}

TEST_F(Supplies, places_that_have_closed_are_no_source) {
    const auto farm = New<MapData>();
    farm->IsFarm = true;
    scene.user.listChapter->listMaps.Add(farm);
    const Shared<MapScavengeData> site = AddSite("site");
    // Both places are listed, but their closing times are unset, which counts as closed. One
    // second ahead is enough to make them a source.
    EXPECT_FALSE(VPTTDetailPopup::GetOneFarmMap() || VPTTDetailPopup::GetScavengeData());
    farm->TimeRemove = site->RemoveTime = ServerNow() + TimeSpan::FromSeconds(1);
    EXPECT_EQ(VPTTDetailPopup::GetOneFarmMap(), farm);
    EXPECT_EQ(VPTTDetailPopup::GetScavengeData(), site);
}

// --- a bag with few slots

struct Bag : Supplies {
    void Open(const Goods& loot, const Goods& bag, int slots) {
        // handedOver stays empty until the popup calls back with what is left behind and what is
        // taken, in this order.
        popup = SelectPTInventoryPopup::Create(
            loot, bag, slots,
            [this](const Goods& left, const Goods& taken) { handedOver = {Count(left), Count(taken)}; });
    }
    static std::vector<int> Count(const Goods& goods) {
        std::vector<int> counts;
        for (const Shared<PhanThuong>& each : goods) counts.push_back(int(each->Count));
        return counts;
    }
    static std::vector<int> Count(const List<Ref<PhanThuongItemBySlot>>& cells) {
        std::vector<int> counts;
        for (const Ref<PhanThuongItemBySlot>& cell : cells)
            counts.push_back(int(cell->PhanThuongData->Count));
        return counts;
    }

    Ref<SelectPTInventoryPopup> popup;
    std::vector<std::vector<int>> handedOver;
};

TEST_F(Bag, takes_no_more_than_it_holds_and_hands_both_sides_over_at_the_end) {
    Open({Item("VP_Gun_Part", 1), Item("VP_Gun_Part", 2)}, {Item("VP_Car_Part", 3)}, 2);
    // One of two slots is taken by the 3. The 2 fills the other, so the 1 must stay. Giving back
    // the 3 puts it behind the 1 on the left.
    popup->OnClick_LeftItem(&popup->ListLeftPTItem[1]->GetObject());
    popup->OnClick_LeftItem(&popup->ListLeftPTItem[0]->GetObject());
    EXPECT_THAT(Count(popup->ListLeftPTItem), ElementsAre(1));
    EXPECT_THAT(Count(popup->ListRightPTItem), ElementsAre(3, 2));
    popup->OnClick_RightItem(&popup->ListRightPTItem[0]->GetObject());
    EXPECT_THAT(Count(popup->ListLeftPTItem), ElementsAre(1, 3));

    bool isCleared = false;
    // Goods that arrive while the popup is open join the left side, so the 9 is handed over behind
    // 1 and 3.
    popup->AddNewPhanThuong({Item("VP_Gun_Part", 9)}, [&] { isCleared = true; });
    popup->OnBackBtnClick();
    EXPECT_THAT(handedOver, ElementsAre(ElementsAre(1, 3, 9), ElementsAre(2)));
    EXPECT_TRUE(isCleared);
    EXPECT_FALSE(SelectPTInventoryPopup::instance);
}

TEST_F(Bag, take_all_fills_free_slots_and_exchanges_small_stacks_for_larger_ones) {
    const auto a = [](int count) { return Item("VP_Gun_Part", count); };
    const auto b = [](int count) { return Item("VP_Car_Part", count); };
    // One slot of three is free. The bag ends with b(2) although a(4) is larger, so stacks are
    // exchanged within one material: b(1) for b(2), and a(4) for one a stack while the other takes
    // the free slot. The order is left open.
    Open({a(5), a(9), b(2)}, {a(4), b(1)}, 3);
    popup->BtnTakeAllOnClick();
    EXPECT_THAT(Count(popup->ListRightPTItem), testing::UnorderedElementsAre(5, 9, 2));
    EXPECT_THAT(Count(popup->ListLeftPTItem), testing::UnorderedElementsAre(4, 1));
}

TEST_F(Bag, without_slots_does_not_open) {
    Open({Item("VP_Gun_Part", 1)}, nullptr, 0);
    EXPECT_FALSE(SelectPTInventoryPopup::instance);
}

}  // namespace rovane
