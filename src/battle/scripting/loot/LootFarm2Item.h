#pragma once

#include "engine/scene/Object.h"

namespace rovane {

struct PhanThuong;

/// One heap of a run for parts. While it is dug it gives what it holds in five portions.
class LootFarm2Item final : public Component {
public:
    int TimeLoot = 5;                // seconds between two portions
    float TotalTime = 30;            // seconds that are left to dig
    Shared<PhanThuong> mPhanThuong;  // none: there is nothing in it
    std::int64_t LootCount = 0;      // given so far

    void Setup(const Shared<PhanThuong>& goods);
    void ActiveLoot();  // once: a heap that was left stays as it is
    void DeActive() { isLooting = false; }

    void OnFrame() override;
    static void Describe(Class<LootFarm2Item>& c);

private:
    void GivePortion();

    float amountPerTick = 0;
    bool isLooting = false;
    bool canActivate = true;
    float tickClock = 0;
    float carry = 0;  // what rounding has kept back
};

}  // namespace rovane
