#pragma once

#include "engine/scene/Object.h"

namespace rovane {

struct PhanThuong;

/// The run for parts: spreads what the chosen area holds over the battle's heaps, and keeps what the crew
/// digs up until the battle's end reports it.
class Farm2Manager final : public Component {
public:
    static inline Ref<Farm2Manager> instance;  // none in other battles

    List<Ref<Object>> ListLoot = List<Ref<Object>>::Empty();  // the heaps: two or more for each of the goods
    List<Shared<PhanThuong>> ListPTLoot = List<Shared<PhanThuong>>::Empty();  // dug up so far
    int CountWave = 0;                                                        // heaps that were begun

    // --- For the scene's events: only one heap is dug at a time
    void OnReachLootPoint(const Ref<Object>& point);
    void OnFinishLootPoint(const Ref<Object>& point);

    void AddLoot(const Shared<PhanThuong>& goods);
    void CountWaveUp() { ++CountWave; }

    void OnCreate() override { instance = this; }
    void OnStart() override;
    static void Describe(Class<Farm2Manager>& c);

private:
    Routine StartUp();
    void Setup();
};

}  // namespace rovane
