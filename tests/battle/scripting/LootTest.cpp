/*
 * Tests how goods are hidden in scrap heaps and paid out while a heap is dug. Scrapyard hands the
 * goods to the app, then loads the heaps and the yard that manages them. Tests dig by calling the
 * heap, or tell the yard that a heap was reached, and read the results from the yard's list of
 * portions and its wave count. The goods must be handed over before the scene is loaded, since the
 * yard shares them out as it starts.
 */
#include <gmock/gmock.h>

#include "app/MapBattleData.h"
#include "app/StartedApp.h"
#include "battle/scripting/loot/Farm2Manager.h"
#include "battle/scripting/loot/LootFarm2Item.h"
#include "battle/scripting/mission/IndicatorHelper.h"
#include "core/Format.h"
#include "data/PhanThuong.h"
#include "data/player/MapData.h"

namespace rovane {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

/// A scrapyard with so many heaps.
struct Scrapyard : StartedApp {
    Scrapyard(int heaps, const List<Shared<PhanThuong>>& goods) {
        app->DriveTo({.listPhanThuong = goods});
        std::string objects, list;
        // Writes the heaps and, alongside, the references to them. Two heaps give "@heap0",
        // "@heap1" as the list; each heap object ends in a comma because the yard always follows.
        for (int i = 0; i < heaps; ++i) {
            objects += R"({"id": "heap)" + std::to_string(i) +
                       R"(", "components": [{"is": "LootFarm2Item"}, {"is": "IndicatorHelper"}]}, )";
            list += (i ? ", \"@heap" : "\"@heap") + std::to_string(i) + "\"";
        }
        Load(R"({"objects": [)" + objects +
             R"({"id": "yard", "components": [{"is": "Farm2Manager", "set": {"ListLoot": [)" + list +
             "]}}]}]}");
        yard = Farm2Manager::instance;
        // One frame lets the yard start and fill its heaps.
        Frame();
    }
    Ref<LootFarm2Item> Heap(int index) const { return yard->ListLoot[index]->Get<LootFarm2Item>(); }
    std::vector<int> GetPortions() const {
        std::vector<int> portions;
        for (const Shared<PhanThuong>& each : yard->ListPTLoot) portions.push_back(int(each->Count));
        return portions;
    }

    Ref<Farm2Manager> yard;
};

// The count is also part of the name, so 7 becomes VP_7 and a heap shows which goods it was given.
static List<Shared<PhanThuong>> Goods(std::initializer_list<int> counts) {
    List<Shared<PhanThuong>> goods = List<Shared<PhanThuong>>::Empty();
    for (const int count : counts)
        goods.Add(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, Format("VP_{0}", count)));
    return goods;
}

TEST(Scrapyard, spreads_each_of_the_goods_over_two_heaps) {
    const Scrapyard scrapyard(5, Goods({7, 10}));
    std::vector<std::string> heaps;
    for (int i = 0; i < 4; ++i) {
        const Shared<PhanThuong>& goods = scrapyard.Heap(i)->mPhanThuong;
        heaps.push_back(Format("{0} {1}", goods->Name, goods->Count));
        EXPECT_EQ(scrapyard.yard->ListLoot[i]->Get<IndicatorHelper>()->mSpriteName, goods->Name);
    }
    // An odd count is split unevenly, 7 into 3 and 4. The order is left open, as the goods may lie
    // in any of the first four heaps.
    EXPECT_THAT(heaps, UnorderedElementsAre("VP_7 3", "VP_7 4", "VP_10 5", "VP_10 5"));
    EXPECT_FALSE(scrapyard.Heap(4)->mPhanThuong);

    // Digging an empty heap must not count as a wave.
    scrapyard.Heap(4)->ActiveLoot();
    EXPECT_EQ(scrapyard.yard->CountWave, 0) << "there is nothing in it";
}

TEST(Scrapyard, pays_a_heap_out_in_five_portions_and_never_more_than_it_holds) {
    const struct {
        // Seven does not divide by five: the running totals 1, 3, 4, 6 and 7 are the multiples of
        // 1.4, rounded. Fewer than five pieces give fewer portions, and no portion of zero is
        // listed.
        int count;
        std::vector<int> portions;
    } cases[] = {{10, {2, 2, 2, 2, 2}}, {7, {1, 2, 1, 2, 1}}, {2, {1, 1}}, {1, {1}}, {0, {}}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.count);
        // The yard starts without goods, so the heap holds exactly what Setup gives it.
        Scrapyard scrapyard(1, nullptr);
        const Ref<LootFarm2Item> heap = scrapyard.Heap(0);
        heap->Setup(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, each.count, "VP_Gun_Part"));
        heap->TotalTime = 31;  // leaves time for a sixth one
        heap->ActiveLoot();
        scrapyard.Advance(40);
        EXPECT_EQ(scrapyard.GetPortions(), each.portions);
        EXPECT_EQ(heap->LootCount, each.count);
    }
}

TEST(Scrapyard, does_not_go_back_to_a_heap_that_was_left) {
    // Half of the 20 goes into this heap although there is no second one, so a portion is 10 / 5 =
    // 2.
    Scrapyard scrapyard(1, Goods({20}));
    const Ref<LootFarm2Item> heap = scrapyard.Heap(0);
    heap->ActiveLoot();
    scrapyard.Advance(6);
    heap->DeActive();
    // The second start must neither pay again nor raise the wave count, even after 20 more
    // seconds.
    heap->ActiveLoot();
    scrapyard.Advance(20);
    EXPECT_THAT(scrapyard.GetPortions(), ElementsAre(2));
    EXPECT_EQ(scrapyard.yard->CountWave, 1);
}

TEST(Scrapyard, closes_the_other_heaps_while_one_is_dug) {
    const Scrapyard scrapyard(3, Goods({5}));
    const List<Ref<Object>>& heaps = scrapyard.yard->ListLoot;
    // Hidden beforehand, this heap shows that finishing opens the whole list and does not just
    // restore what was open.
    heaps[2]->SetActive(false);
    scrapyard.yard->OnReachLootPoint(heaps[1]);
    EXPECT_FALSE(heaps[0]->IsActive());
    EXPECT_TRUE(heaps[1]->IsActive());
    scrapyard.yard->OnFinishLootPoint(heaps[1]);
    for (const Ref<Object>& heap : heaps) EXPECT_TRUE(heap->IsActive());
}

}  // namespace rovane
