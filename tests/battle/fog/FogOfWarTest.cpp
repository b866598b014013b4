/*
 * Checks what the fog shows of the ground and of the zombies on it. FoggyField adds a fog to a
 * horde and places revealers, and DarknessAt reads the result from the fog's mesh. The values to
 * expect are 0.75 for ground never seen, 0.5 for ground seen earlier and 0 for ground in full
 * sight. Whatever changes a revealer must be followed by Pass before the darkness is read.
 */
#include "battle/fog/FogOfWar.h"

#include "battle/fog/FogOfWarManager.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/units/UnitVisual.h"
#include "battle/zombies/Horde.h"
#include "engine/render/MeshView.h"

namespace rovane {
namespace {

/// A field of 60 by 60 under fog, with a corner every two units, since the graphics are at their lowest.
struct FoggyField : Horde {
    FoggyField() {
        fog =
            Load(
                R"({"id": "fog", "components": [{"is": "FogOfWar", "set": {"planeWidth": 60, "planeHeight": 60}}]})")
                [0]
                    ->Get<FogOfWar>();
        Frame();
    }
    // The fields are spliced into the component's JSON, so they are given without braces around
    // them. It ends with a Pass, so the caller can read the darkness at once.
    Ref<FogOfWarRevealer> AddRevealer(Vec3 place, const std::string& fields = R"("radius": 10)") {
        const Ref<Object> object = NewObject("eyes");
        object->SetPosition(place);
        const Ref<FogOfWarRevealer> revealer =
            Load(R"({"id": "eyes", "components": [{"is": "FogOfWarRevealer", "set": {)" + fields + "}}]}")[0]
                ->Get<FogOfWarRevealer>();
        revealer->GetObject().SetPosition(place);
        Pass();
        return revealer;
    }
    void Pass() {  // the change is seen after one pass over the grid and drawn after the next
        for (int i = 0; i < 2 * fog->updateEveryNFrames + 1; ++i) Frame();
    }
    float DarknessAt(float x, float z) const {
        constexpr int Width = 31;
        // The grid runs from -30 to 30 in steps of 2, which makes 31 corners a row. The point (0,
        // 0) is corner 15 of row 15, at index 480, and (20, 0) is at 490.
        return fog->GetObject().Get<MeshView>()->uv[int(x + 30) / 2 + int(z + 30) / 2 * Width].x;
    }
    Ref<FogOfWar> fog;
};

TEST(FogOfWar, ground_is_clear_while_seen_and_half_dark_afterwards) {
    FoggyField field;
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 0), 0.75f);
    const Ref<FogOfWarRevealer> eyes = field.AddRevealer(Vec3(0));
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 0), 0);
    EXPECT_GT(field.DarknessAt(8, 0), 0) << "towards the border it grows darker";
    EXPECT_FLOAT_EQ(field.DarknessAt(20, 0), 0.75f);
    EXPECT_TRUE(field.fog->IsRevealedAt({4, 0, 0}));
    // The second point lies far outside the grid and has to count as not revealed instead of being
    // looked up.
    EXPECT_FALSE(field.fog->IsRevealedAt({20, 0, 0}) || field.fog->IsRevealedAt({200, 0, 0}));

    eyes->GetObject().SetPosition({20, 0, 0});
    field.Pass();
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 0), 0.5f);
    EXPECT_FLOAT_EQ(field.DarknessAt(20, 0), 0) << "cut off at the border of the grid";
    eyes->Deactive();
    field.Pass();
    EXPECT_FLOAT_EQ(field.DarknessAt(20, 0), 0.5f);
    // Active again first, so that the ground is clear before the revealer is destroyed. Destroying
    // it must leave the same half dark as switching it off.
    eyes->Active();
    field.Pass();
    Destroy(&eyes->GetObject());
    field.Pass();
    EXPECT_FLOAT_EQ(field.DarknessAt(20, 0), 0.5f);
    field.AddRevealer({500, 0, 500});  // sees nothing of it, and does no harm
}

TEST(FogOfWar, a_capsule_lights_the_way_it_looks_and_turns_with_it) {
    FoggyField field;
    const Ref<FogOfWarRevealer> eyes =
        field.AddRevealer(Vec3(0), R"("m_Geometry": "CAPSULE", "radius": 4, "height": 30)");
    // The capsule looks along z at first: 12 ahead lies within its height of 30, while 12 to the
    // side is far beyond its radius of 4. After the turn the two change places, and the ground
    // left behind is remembered.
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 12), 0);
    EXPECT_FLOAT_EQ(field.DarknessAt(12, 0), 0.75f);
    eyes->GetObject().LookAlong({1, 0, 0});
    field.Pass();
    EXPECT_FLOAT_EQ(field.DarknessAt(12, 0), 0);
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 12), 0.5f);
}

TEST(FogOfWar, hides_zombies_whom_nobody_sees) {
    FoggyField field;
    // With a radius of 10 the zombie at 5 is in sight and the one at 25 is not.
    const Ref<ZombieBase> near = field.Send({5, 0, 0}), far = field.Send({25, 0, 0});
    const Ref<FogOfWarRevealer> eyes = field.AddRevealer(Vec3(0));
    EXPECT_TRUE(near->unitVisual->IsShown());
    EXPECT_FALSE(far->unitVisual->IsShown());
    eyes->SetToBlackRevealer();  // remembers the ground alone
    field.Pass();
    EXPECT_FALSE(near->unitVisual->IsShown());
    EXPECT_FLOAT_EQ(field.DarknessAt(0, 0), 0.5f);
}

}  // namespace
}  // namespace rovane
