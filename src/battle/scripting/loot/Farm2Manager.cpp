/*
 * Splits the battle's rewards into parts, shuffles them over the heaps and gathers what is dug up.
 * StartUp waits for BaseManager to finish, since Setup reads the battle from it. The heaps report
 * back through CountWaveUp and AddLoot, while the scene's events hide the other heaps during a dig
 * and show them afterwards.
 */
#include "battle/scripting/loot/Farm2Manager.h"

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "battle/scripting/loot/LootFarm2Item.h"
#include "battle/scripting/mission/IndicatorHelper.h"
#include "core/Random.h"
#include "data/PhanThuong.h"

namespace rovane {

void Farm2Manager::OnStart() {
    Run(StartUp());
}

Routine Farm2Manager::StartUp() {
    co_await Until([] { return BaseManager::Instance()->IsStartupComplete(); });
    Setup();
}

/// Each of the goods in two parts, in any order.
static List<Shared<PhanThuong>> Shuffle(const List<Shared<PhanThuong>>& rewards) {
    List<Shared<PhanThuong>> pool = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& reward : rewards) {
        // The second part takes the remainder, so nothing is lost: 7 becomes 3 and 4, and 1
        // becomes 0 and 1.
        const std::int64_t half = reward->Count / 2;
        pool.Add(PhanThuong::Make(reward->Loai, half, reward->Name));
        pool.Add(PhanThuong::Make(reward->Loai, reward->Count - half, reward->Name));
    }
    // Swaps each place, from the back, with one at or before it. This relies on Random::Int
    // leaving out its upper end.
    for (int last = pool.Count() - 1; last > 0; --last) std::swap(pool[last], pool[Random::Int(0, last + 1)]);
    return pool;
}

void Farm2Manager::Setup() {
    ListPTLoot = List<Shared<PhanThuong>>::Empty();
    CountWave = 0;
    const List<Shared<PhanThuong>> pool = Shuffle(BaseManager::Instance()->GetBattle()->listPhanThuong);
    // Part and heap share an index, and the shorter list sets the end: three rewards make six
    // parts, so of eight heaps the last two get none.
    for (int i = 0; i < pool.Count() && i < ListLoot.Count(); ++i) {
        if (!ListLoot[i]) continue;
        if (const Ref<LootFarm2Item> heap = ListLoot[i]->GetInChildren<LootFarm2Item>(true))
            heap->Setup(pool[i]->Clone());
        if (const Ref<IndicatorHelper> sign = ListLoot[i]->GetInChildren<IndicatorHelper>(true))
            sign->mSpriteName = pool[i]->Name;
    }
}

void Farm2Manager::OnReachLootPoint(const Ref<Object>& point) {
    // Walks a copy, so a change to the list during SetActive cannot upset the loop.
    for (const Ref<Object>& each : ListLoot.Copy())
        if (each && each != point) each->SetActive(false);
}

// All heaps come back, the finished one too; its own canActivate keeps it from being dug twice.
void Farm2Manager::OnFinishLootPoint(const Ref<Object>&) {
    for (const Ref<Object>& each : ListLoot.Copy())
        if (each) each->SetActive(true);
}

void Farm2Manager::AddLoot(const Shared<PhanThuong>& goods) {
    if (goods->Count > 0) ListPTLoot.Add(goods);
}

void Farm2Manager::Describe(Class<Farm2Manager>& c) {
    FIELD(ListLoot).Needed();
    FIELD(ListPTLoot).ReadOnly();
    FIELD(CountWave).ReadOnly();
    METHOD(OnReachLootPoint);
    METHOD(OnFinishLootPoint);
}
COMPONENT(Farm2Manager);

}  // namespace rovane
