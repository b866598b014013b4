/*
 * Pays out one heap in timed portions. Setup fills it, ActiveLoot starts the dig and fixes the
 * portion's size, and OnFrame runs two clocks: tickClock up to the next portion and TotalTime down
 * to the end. Each portion goes to Farm2Manager and to the battle's screen, if they are there.
 */
#include "battle/scripting/loot/LootFarm2Item.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/scripting/loot/Farm2Manager.h"
#include "core/Numbers.h"
#include "core/Time.h"
#include "data/PhanThuong.h"

namespace rovane {

void LootFarm2Item::Setup(const Shared<PhanThuong>& goods) {
    mPhanThuong = goods;
    LootCount = 0;
}

void LootFarm2Item::ActiveLoot() {
    constexpr float Portions = 5;
    // A heap without goods returns before its one start is used up, so it can still be started
    // after Setup.
    if (!canActivate || !mPhanThuong) return;
    canActivate = false;
    LootCount = 0;
    isLooting = true;
    amountPerTick = float(mPhanThuong->Count) / Portions;
    if (Farm2Manager::instance) Farm2Manager::instance->CountWaveUp();
}

void LootFarm2Item::OnFrame() {
    if (!isLooting || !BaseManager::Instance()->IsStartupComplete()) return;
    tickClock += Time::Delta();
    TotalTime -= Time::Delta();
    // Portions come before the check of the end, so one that falls due in the last frame is still
    // given.
    if (tickClock >= float(TimeLoot)) {
        tickClock = 0;
        GivePortion();
    }
    if (TotalTime <= 0) isLooting = false;
}

void LootFarm2Item::GivePortion() {
    const float due = amountPerTick + carry;
    const int rounded = RoundHalfEven(due);
    // The carry makes whole portions add up: 12 goods are 2.4 a time, given as 2, 3, 2, 3, 2. It
    // is negative after rounding up.
    carry = due - float(rounded);
    // At some frame rates the time allows a sixth portion, which the heap does not hold.
    const std::int64_t count = std::min<std::int64_t>(rounded, mPhanThuong->Count - LootCount);
    if (count <= 0) return;
    LootCount += count;
    const auto portion = PhanThuong::Make(mPhanThuong->Loai, count, mPhanThuong->Name);
    if (Farm2Manager::instance) Farm2Manager::instance->AddLoot(portion);
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->OnFarm2ShowResource(&GetObject(), portion, int(count));
}

void LootFarm2Item::Describe(Class<LootFarm2Item>& c) {
    FIELD(TimeLoot).Range(1, 1000);
    FIELD(TotalTime).Range(0, 10'000);
    FIELD(mPhanThuong).ReadOnly();
    FIELD(LootCount).ReadOnly();
    METHOD(ActiveLoot);
    METHOD(DeActive);
}
COMPONENT(LootFarm2Item);

}  // namespace rovane
