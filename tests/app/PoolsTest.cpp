/*
 * Exercises the object pools with small templates made for the purpose: reuse of copies, timed
 * release, prewarming, and what happens when copies or the pool root are destroyed from outside.
 * `Lives` records the position at each switching on, which shows both how often a copy was used
 * and whether it was placed beforehand. The pools and their manager come into being with the first
 * spawn or prewarming, so several tests depend on what was called before.
 */
#include "app/StartedApp.h"
#include "app/pools/ObjectPoolManager.h"

namespace rovane {
namespace {

using testing::ElementsAre;

constexpr const char* Flash = "FX/Flash";

/// Writes down where it is switched on.
class Lives final : public Component {
public:
    // Taken at the very moment of switching on: a copy that was moved only afterwards would leave
    // its old place here.
    void OnEnable() override { places.push_back(GetObject().GetPosition()); }
    std::vector<Vec3> places;
    static void Describe(Class<Lives>&) {}
};
COMPONENT(Lives);

struct Pools : testing::Test {
    // Both files are called Flash but carry different ids. The names of the copies come from the
    // ids and so tell which template was used.
    StartedApp scene{{{"templates/FX/Flash.json", R"({"id": "Flash", "components": [{"is": "Lives"}]})"},
                      {"templates/Other/Flash.json", R"({"id": "Other"})"}}};

    // The pool is used without a check, so `Flash` must have been spawned or prewarmed before this
    // is called.
    static int Active() { return int(ObjectPoolManager::GetPool(Flash)->GetActive().size()); }
    static int Inactive() { return int(ObjectPoolManager::GetPool(Flash)->GetInactive().size()); }
};

TEST_F(Pools, a_copy_serves_again_and_is_placed_before_it_is_switched_on) {
    const Ref<Object> parent = NewObject("parent");
    parent->SetPosition({10, 0, 0});
    const Ref<Object> first = ObjectPoolManager::Spawn(Flash, {1, 2, 3});
    EXPECT_EQ(Active(), 1);
    // The first spawn also leaves a spare copy in the pool.
    EXPECT_EQ(Inactive(), 1);

    ObjectPoolManager::Despawn(first);
    // Releasing twice must not list the copy twice: the spare and `first` make 2, not 3.
    ObjectPoolManager::Despawn(first);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(Inactive(), 2);

    // The copy that came back last is the first to go out again. Its position is relative to the
    // parent: 10 + 1 gives the 11 recorded below.
    EXPECT_EQ(ObjectPoolManager::Spawn(Flash, {1, 0, 0}, {}, parent), first);
    EXPECT_THAT(first->Get<Lives>()->places, ElementsAre(Vec3(1, 2, 3), Vec3(11, 0, 0)));
}

TEST_F(Pools, a_release_that_was_due_never_hits_the_next_life) {
    const Ref<Object> timed = ObjectPoolManager::SpawnTimed(Flash, 1);
    // The timed release is still pending when the copy returns and starts a life without a limit.
    // Two seconds would be enough for the old one second to strike.
    ObjectPoolManager::Despawn(timed);
    ASSERT_EQ(ObjectPoolManager::Spawn(Flash), timed);
    scene.Advance(2);
    EXPECT_TRUE(timed->IsActive());

    // The same with a delayed release that an immediate one overtakes. The new life lasts 3
    // seconds: the copy is still active after 2 and gone after 3.1.
    ObjectPoolManager::Despawn(timed, 1);
    ObjectPoolManager::Despawn(timed);
    ASSERT_EQ(ObjectPoolManager::SpawnTimed(Flash, 3), timed);
    scene.Advance(2);
    EXPECT_TRUE(timed->IsActive());
    scene.Advance(1.1f);
    EXPECT_FALSE(timed->IsActive());
}

TEST_F(Pools, time_counts_only_while_the_game_runs) {
    const Ref<Object> timed = ObjectPoolManager::SpawnTimed(Flash, 1);
    const Ref<Object> released = ObjectPoolManager::Spawn(Flash);
    ObjectPoolManager::Despawn(released, 1);
    // Five seconds pass at scale 0 and bring neither the timed life nor the delayed release any
    // closer to its end.
    Time::SetScale(0);
    scene.Advance(5);
    EXPECT_EQ(Active(), 2);
    Time::SetScale(1);
    scene.Advance(1.1f);
    EXPECT_EQ(Active(), 0);
}

TEST_F(Pools, nothing_new_where_one_with_time_left_is_near) {
    // The existing copy lives 4 seconds. At distance 0.5 it is near enough, at exactly 1 it no
    // longer is, and after 2.1 seconds its remaining 1.9 are too few, so a new one appears.
    const struct {
        float distance, age;
        bool isNew;
    } cases[] = {{0.5f, 0, false}, {1, 0, true}, {0.5f, 2.1f, true}};
    for (const auto& each : cases) {
        ObjectPoolManager::SpawnTimed(Flash, 4);
        scene.Advance(each.age);
        EXPECT_EQ(bool(ObjectPoolManager::SpawnTimedIfNoneNear(Flash, {each.distance, 0, 0}, {}, 1, 4)),
                  each.isNew)
            << each.distance << " after " << each.age;
        // Otherwise the copies of this case would count as neighbours in the next.
        ObjectPoolManager::ClearAll();
    }
    // A copy without a time limit does not stand in for a timed one, even at the same place.
    ObjectPoolManager::Spawn(Flash);
    EXPECT_TRUE(ObjectPoolManager::SpawnTimedIfNoneNear(Flash, Vec3(0), {}, 1, 4))
        << "it would stay for ever";
}

TEST_F(Pools, what_is_destroyed_with_its_parent_leaves_the_pool) {
    const Ref<Object> parent = NewObject("parent");
    ObjectPoolManager::SpawnTimed(Flash, 1)->SetParent(parent);
    Destroy(parent);
    scene.Frame();
    EXPECT_EQ(Active(), 0);
    // The spare is destroyed without the pool being told, and no frame passes before the next
    // spawn, which still has to deliver a usable copy.
    Destroy(ObjectPoolManager::GetPool(Flash)->GetInactive().back());
    EXPECT_TRUE(ObjectPoolManager::Spawn(Flash)->IsActive());
    // Runs past the second after which the copy destroyed with its parent was due for release.
    scene.Advance(2);
}

TEST_F(Pools, what_a_screen_has_kept_past_the_pools_ends_when_it_is_given_back) {
    const Ref<Object> screen = NewObject("screen");
    // Both copies hang under the screen and not under the pools' root, so they outlive its
    // destruction.
    const Ref<Object> kept = ObjectPoolManager::Spawn(Flash, Vec3(0), {}, screen);
    const Ref<Object> later = ObjectPoolManager::Spawn(Flash, Vec3(0), {}, screen);
    Destroy(ObjectPoolManager::GetRoot());
    scene.Frame();
    EXPECT_TRUE(kept->IsActive());
    ObjectPoolManager::Despawn(kept);
    EXPECT_TRUE(kept->IsDying()) << "there is no manager";
    // This spawn brings up a new manager with empty pools, which cannot hand out `later`.
    EXPECT_NE(ObjectPoolManager::Spawn(Flash), later);
    ObjectPoolManager::Despawn(later);
    EXPECT_TRUE(later->IsDying()) << "the next manager's pools do not know it";
}

TEST_F(Pools, what_no_pool_knows_is_destroyed) {
    const Ref<Object> early = NewObject("early");
    // Without a manager an ordinary object is left alone, unlike the former pool copy in the test
    // above. Once a manager exists, the same call destroys it.
    ObjectPoolManager::Despawn(early);
    EXPECT_FALSE(early->IsDying()) << "there is no manager yet";
    ObjectPoolManager::Spawn(Flash);
    ObjectPoolManager::Despawn(early);
    EXPECT_TRUE(early->IsDying());
    EXPECT_FALSE(ObjectPoolManager::Spawn("FX/Nothing"));
    EXPECT_FALSE(ObjectPoolManager::Spawn(""));
}

TEST_F(Pools, are_filled_in_advance_up_to_a_thousand) {
    const Ref<Object> original = scene.app->LoadAsset<Object>(Flash);
    // A request above the limit is dropped as a whole and not cut down to 1000: the pool is there,
    // but empty.
    const int place = ObjectPoolManager::Prewarm(original, 1001);
    const Shared<Pool> pool = ObjectPoolManager::instance->poolList[place];
    EXPECT_EQ(pool->GetTotalCount(), 0);
    EXPECT_EQ(ObjectPoolManager::Prewarm(original, 1000), place);
    EXPECT_EQ(pool->GetTotalCount(), 1000);
    // Prewarmed copies are made without being switched on, otherwise `OnEnable` would have left a
    // place.
    EXPECT_TRUE(pool->GetInactive()[0]->Get<Lives>()->places.empty()) << "none of them has lived yet";

    ObjectPoolManager::ClearAll();
    ObjectPoolManager::Spawn(Flash);
    ObjectPoolManager::instance->Run(ObjectPoolManager::instance->PrewarmFromBundleAsync(Flash, 3));
    scene.Advance(0.2f);
    // One active copy and one spare from the spawn, plus the 3 that were prewarmed.
    EXPECT_EQ(Active() + Inactive(), 5);
}

TEST_F(Pools, paths_to_one_name_lead_to_templates_of_their_own) {
    EXPECT_EQ(ObjectPoolManager::Spawn(Flash)->name, "Flash(Clone)");
    EXPECT_EQ(ObjectPoolManager::Spawn("Other/Flash")->name, "Other(Clone)");
    // There is no template at this path, so the one with the id Flash is found by its name and
    // shares that pool.
    const Ref<Object> same = ObjectPoolManager::Spawn("Elsewhere/Flash");
    EXPECT_EQ(same->name, "Flash(Clone)");
    EXPECT_EQ(Active(), 2) << "one pool for one template";
}

}  // namespace
}  // namespace rovane
