/*
 * Drives animator state behaviours and a component that acts on awakening through a simulated
 * battlefield, each set up from inline JSON. In the animator test one clock runs through
 * everything: idle fires its trigger, leaving idle rolls a parameter, entering act spawns an
 * effect, and the effect later returns to its pool. Effects are counted in the shared pool, not
 * through the animator.
 */
#include "app/pools/ObjectPoolManager.h"
#include "battle/animation/PlayCustomAnim.h"
#include "battle/units/BattleField.h"
#include "engine/animation/Animator.h"

#include <gmock/gmock.h>

namespace rovane {
namespace {

// A pool that does not exist yet counts as 0, so this may be asked before the first effect is
// spawned.
int CountEffects() {
    const Shared<Pool> pool = ObjectPoolManager::GetPool("FX1/Prefabs/FX_Death");
    return pool ? int(pool->GetActive().size()) : 0;
}

TEST(StateBehaviours, bring_effects_and_variety) {
    BattleField field;
    const Ref<Animator> animator =
        field.Load(R"({"id": "somebody", "components": [{"is": "Animator"}]})")[0]->Get<Animator>();
    animator->machine = AnimatorAsset::ReadAsset({"animators/test.json", R"({
        "parameters": {"go": "trigger", "back": "trigger", "mood": 0, "rank": 3},
        "states": {
          "idle": {"clip": "C", "loop": true, "behaviours": [
              {"is": "RandomSwitchState", "set": {"triggerParam": "go", "MinTime": 0.5, "MaxTime": 0.5}},
              {"is": "RandomValueOnExit", "set": {"RandomParam": "mood", "MinRandValue": 5, "MaxRandValue": 6}}]},
          "act": {"clip": "C", "behaviours": [
              {"is": "PlayParticleOnEnter", "set": {"FXName": "FX_Death", "VerifyParam": "rank", "VerifyOperator": "Larger", "VerifyValue": 2}},
              {"is": "PlayParticleOnEnter", "set": {"FXName": "FX_Death", "VerifyParam": "rank", "VerifyOperator": "Smaller", "VerifyValue": 2}}]}},
        "moves": [{"from": "idle", "to": "act", "when": ["go"]}],
        "clips": {"C": {"length": 1.5, "poses": {}}}})"});
    field.Advance(0.3f);
    EXPECT_EQ(CountEffects(), 0);
    // The switch falls at 0.5 s, between the checks at 0.3 s and 0.8 s. Rank is 3, so "Larger than
    // 2" passes and "Smaller than 2" fails.
    field.Advance(0.5f);
    EXPECT_EQ(animator->GetState(), "act");
    EXPECT_EQ(CountEffects(), 1) << "the other one's condition does not hold";
    EXPECT_THAT(animator->GetInt(AnimId("mood")), testing::AnyOf(5, 6));
    // This is 4.4 s in. Act began at 0.5 s, its clip takes 1.5 s, and two more seconds end at 4.0
    // s.
    field.Advance(3.6f);
    EXPECT_EQ(CountEffects(), 0) << "two seconds after its state";
}

TEST(RandomChildren, stay_by_chance) {
    // 0 and 100 percent leave nothing to luck, so each child's state is known.
    for (const auto& [percent, expected] : {std::pair(0, true), {100, false}}) {
        BattleField field;
        const Ref<Object> heap = field.Load(
            R"({"id": "heap", "components": [{"is": "RandomDisableChildOnAwake", "set": {"DisableRandFac": )" +
            std::to_string(percent) + R"(}}], "children": [{"id": "a"}, {"id": "b"}]})")[0];
        for (const Ref<Object>& child : heap->Children()) EXPECT_EQ(child->IsActive(), expected);
    }
}

}  // namespace
}  // namespace rovane
