/*
 * Checks how a layout of vehicle slots is read from the column, turned, fitted to the ground and
 * drawn. Slots hold positions in cells relative to the layout's centre and direction, with local z
 * ahead and local x to the right. GetWorldSlot turns them into cells of the map and CellToWorld
 * into metres, at 3 metres a cell. Tests that need ground build a small yard first, the others
 * work on the slots alone.
 */
#include "battle/control/FormationLayout.h"

#include <cmath>

#include "battle/vehicles/ColumnField.h"
#include "core/Random.h"
#include "engine/navigation/NavSurface.h"

namespace rovane {

namespace {

FormationSlot Slot(const char* key, float x, float z, Vec3 direction = {0, 0, 1}, float spacing = 0) {
    FormationSlot slot;
    slot.VehicleKey = key;
    slot.Position = {x, 0, z};
    slot.Direction = direction;
    slot.Spacing = spacing;
    // Must match the agentType of the surface in BuildYard, or the slots would be fitted to a
    // surface that isn't there.
    slot.AgentTypeId = 1;
    return slot;
}

List<Vec3> GetPositions(const List<FormationSlot>& slots) {
    List<Vec3> positions = List<Vec3>::Empty();
    for (const FormationSlot& slot : slots) positions.Add(slot.Position);
    return positions;
}

/// A yard of 21 by 21 metres for vehicles, with these posts in it.
void BuildYard(TestScene& scene, const List<Vec3>& posts) {
    // 21 metres are 7 by 7 cells, from -3 to 3 around the middle, so a post at a multiple of 3
    // stands in the middle of a cell.
    std::string children = R"({"id": "floor", "layer": "Background", "components": [
        {"is": "BoxCollider", "set": {"size": [21, 1, 21]}}]})";
    for (int i = 0; i < posts.Count(); ++i)
        children +=
            Format(R"(, {"id": "post{0}", "pos": [{1}, 0, {2}], "components": [{"is": "BoxCollider"}]})", i,
                   posts[i].x, posts[i].z);
    scene.Load(
        R"({"id": "yard", "components": [{"is": "NavSurface", "set": {"agentType": 1}}], "children": [)" +
        children + "]}");
    // The surface is built after loading, so that the posts are already there to be cut out of it.
    Scenes::Find<NavSurface>()->Build();
    scene.Advance(0.1f);
}

/// Try everything, one slot after the other, in the order that players know.
Pooled<FormationLayout> SearchPlainly(const FormationLayout& layout, int slot) {
    // Rings count steps along x plus steps along z, so a slot has 1 + 4 + 8 = 13 places to try.
    // Within a ring x rises first, then z: (-1, 0), (0, -1), (0, 1), (1, 0).
    for (int ring = 0; ring <= 2; ++ring)
        for (int x = -ring; x <= ring; ++x)
            for (int z = -ring; z <= ring; ++z) {
                if (std::abs(x) + std::abs(z) != ring) continue;
                Pooled<FormationLayout> moved = layout.Clone();
                moved->Layout[slot].Position += Vec3(x, 0, z);
                // The whole layout is tested, with the later slots still unmoved. The first fit
                // wins, so an early slot moves farther only when no moves of the later ones help.
                if (moved->HasNoOverlap() && moved->AllSlotsFitNavMesh()) return moved;
                if (slot + 1 == layout.Layout.Count()) continue;
                if (Pooled<FormationLayout> found = SearchPlainly(*moved, slot + 1)) return found;
            }
    return nullptr;
}

}  // namespace

TEST(FormationLayout, sees_its_vehicles_from_the_way_that_most_of_them_look) {
    ColumnField field({"Sedan_B1", "Sedan_B1", "PickUp_B1"});
    for (int i = 0; i < 3; ++i) field.Vehicle(i).GetObject().LookAlong({1, 0.1f, 0.2f});  // uphill
    const Pooled<FormationLayout> layout =
        FormationLayout::FromVehicles(Column::Instance()->GetPlayerVehicles());
    // The centre is counted in cells: the cars stand at x 0, 6 and 12 metres, so the middle one is
    // at cell 2 and the others two cells behind and ahead of it.
    EXPECT_EQ(layout->Center, Vec3(2, 0, 0));
    EXPECT_EQ(layout->Direction, Vec3(1, 0, 0));
    EXPECT_THAT(GetPositions(layout->Layout), testing::ElementsAre(Vec3(0, 0, -2), Vec3(0), Vec3(0, 0, 2)));
    EXPECT_EQ(layout->Layout[0].VehicleKey, "1");

    const Pooled<FormationLayout> north = layout->PlacedAt({30, 0, 13}, {0, 0, 1});
    // z 13 falls into the cell at z 12, and the last slot lies two cells ahead of that, at 12 + 6
    // = 18. The anchor may be off by half a cell, hence the 1.6 below.
    EXPECT_EQ(FormationLayout::CellToWorld(north->GetWorldSlot(2).Position), Vec3(30, 0, 18))
        << "the last one leads";
    EXPECT_THAT(north->GetAnchorWorld(), IsNear(Vec3(30, 0, 13), 1.6f));

    field.Vehicle(0).GetObject().LookAlong({-1, 0, 0});
    field.Vehicle(1).GetObject().LookAlong({1, 0, 0});
    const VehicleList opposed{Column::Instance()->GetPlayerVehicles()[0],
                              Column::Instance()->GetPlayerVehicles()[1]};
    EXPECT_EQ(FormationLayout::FromVehicles(opposed)->Direction, Vec3(0, 0, 1)) << "nose to nose";
}

TEST(FormationLayout, no_vehicle_moves_when_another_one_leaves) {
    FormationLayout layout;
    layout.Center = {4, 0, 7};
    layout.Direction = {-1, 0, 0};
    layout.Layout = {Slot("a", -1, 0), Slot("b", 0, 0), Slot("c", 4, 2, {1, 0, 0})};
    const Vec3 before = layout.GetWorldSlot(2).Position, facing = layout.GetWorldSlot(2).Direction;
    // The slot given here has another position than the stored one at x -1, so removal can't go by
    // position. Afterwards "c" has index 1 instead of 2.
    layout.Layout.Remove(Slot("a", 0, 0));
    layout.Rebase();
    EXPECT_EQ(layout.GetWorldSlot(1).Position, before);
    EXPECT_EQ(layout.GetWorldSlot(1).Direction, facing);
    EXPECT_NE(layout.Center, Vec3(4, 0, 7));
}

TEST(FormationLayout, a_long_vehicle_covers_the_cells_behind_it) {
    struct Case {
        FormationSlot other;
        bool overlaps;
    };
    const FormationSlot bus = Slot("bus", 0, 0, {0, 0, 1}, 4.5f);  // one and a half cells count as two
    // The bus covers z 0, -1 and -2, so -2 is taken and -3 is free. The one across looks along x
    // and covers x 2, 1 and 0 at z -1, where it meets the bus. Overlap must hold both ways round.
    for (const Case& each : {Case{Slot("ahead", 0, 1), false}, Case{Slot("beside", 1, 0), false},
                             Case{Slot("behind", 0, -2), true}, Case{Slot("farther", 0, -3), false},
                             Case{Slot("across", 2, -1, {1, 0, 0}, 6), true}}) {
        EXPECT_EQ(bus.Overlaps(each.other), each.overlaps) << each.other.VehicleKey;
        EXPECT_EQ(each.other.Overlaps(bus), each.overlaps) << each.other.VehicleKey;
    }
}

TEST(FormationLayout, finds_the_same_places_as_a_search_that_tries_everything) {
    int moved = 0, impossible = 0;
    for (int round = 0; round < 12; ++round) {
        TestScene scene;
        Random::Seed(std::uint64_t(round));
        List<Vec3> posts = List<Vec3>::Empty();
        // Posts grow from 14 to 69 over the rounds. Several may share one of the 49 cells, so even
        // a crowded yard can have gaps.
        for (int i = 0; i < 14 + round * 5; ++i)
            posts.Add({float(Random::Int(-3, 4)) * 3, 0, float(Random::Int(-3, 4)) * 3});
        BuildYard(scene, posts);
        for (int i = 0; i < 4; ++i) {
            FormationLayout layout;
            for (const char* key : {"a", "b", "c"})
                layout.Layout.Add(Slot(key, float(Random::Int(-1, 2)), float(Random::Int(-1, 2)),
                                       i % 2 ? Vec3(1, 0, 0) : Vec3(0, 0, 1), key[0] == 'b' ? 4 : 0));
            const Pooled<FormationLayout> expected = SearchPlainly(layout, 0);
            const Pooled<FormationLayout> found = layout.FindFittedVariant(2);
            ASSERT_EQ(bool(found), bool(expected));
            if (!found) {
                ++impossible;
                continue;
            }
            EXPECT_EQ(GetPositions(found->Layout).Items(), GetPositions(expected->Layout).Items());
            if (GetPositions(found->Layout).Items() != GetPositions(layout.Layout).Items()) ++moved;
        }
    }
    // Without these counts the comparison could pass on layouts that fit at once and never put the
    // search to work.
    EXPECT_GT(moved, 5);
    EXPECT_GT(impossible, 5);
}

TEST(FormationLayout, vehicles_make_room_for_what_stands_there_or_stay) {
    TestScene scene;
    BuildYard(scene, {Vec3(0)});
    FormationLayout layout;
    layout.Layout = {Slot("a", -1, 0), Slot("b", 0, 0)};
    // The post blocks the cell of "b". Its neighbour at x -1 belongs to "a", so the next in order,
    // z -1, is taken.
    layout.SnapToNavMesh();
    EXPECT_EQ(layout.GetWorldSlot(0).Position, Vec3(-1, 0, 0));
    EXPECT_EQ(layout.GetWorldSlot(1).Position, Vec3(0, 0, -1)) << "the nearest free cell, south before north";

    layout.Center = {100, 0, 100};
    const Vec3 before = layout.GetWorldSlot(1).Position;
    layout.SnapToNavMesh();
    EXPECT_EQ(layout.GetWorldSlot(1).Position, before);
    EXPECT_FALSE(layout.ResolveOverlaps());
}

TEST(FormationLayout, looks_where_its_long_vehicles_look) {
    const Vec3 north{0, 0, 1}, east{1, 0, 0}, south{0, 0, -1};
    struct Case {
        List<FormationSlot> slots;
        Vec2 direction;
        bool isCommon;
    };
    // Long vehicles decide before short ones: in the third case one long car looking east outvotes
    // two short ones looking north. In the first the two long ones disagree, so the result is
    // north and not common.
    for (const Case& each :
         {Case{{Slot("a", 0, 0, north, 4), Slot("b", 1, 0, east, 4)}, {0, 1}, false},
          Case{{Slot("a", 0, 0, south), Slot("b", 1, 0, south)}, {0, -1}, true},
          Case{{Slot("a", 0, 0, north), Slot("b", 1, 0, north), Slot("c", 2, 0, east, 4)}, {1, 0}, true}}) {
        FormationLayout layout;
        layout.Layout = each.slots;
        EXPECT_EQ(layout.GetCommonFacing().direction, each.direction);
        EXPECT_EQ(layout.GetCommonFacing().isCommon, each.isCommon);
    }
}

TEST(FormationLayout, its_shape_is_drawn_when_the_vehicles_hang_together) {
    FormationLayout layout;
    EXPECT_FALSE(layout.BuildLinePoints());
    layout.Layout = {Slot("a", 0, 0, {1, 0, 0})};
    EXPECT_TRUE(layout.BuildLinePoints()->points.IsEmpty()) << "nothing to join";
    layout.Layout = {Slot("a", 0, 0), Slot("b", 1, 0), Slot("c", 2, 0)};
    layout.Direction = {1, 0, 0};
    const auto lines = layout.BuildLinePoints();
    ASSERT_TRUE(lines);
    // The layout looks east, so its right hand points south and slots 0, 1 and 2 come to lie at z
    // 0, -3 and -6.
    EXPECT_THAT(lines->points, testing::ElementsAre(Vec3(0), Vec3(0, 0, -3), Vec3(0, 0, -6)));
    EXPECT_EQ(lines->edges.Count(), 2);
    layout.Layout[2].Position.x = 9;
    EXPECT_FALSE(layout.BuildLinePoints());
}

TEST(FormationLayout, a_row_grows_at_both_ends) {
    FormationLayout layout;
    for (const char* key : {"a", "b", "c", "d", "e", "f"}) layout.Layout.Add(Slot(key, 5, 5, {1, 0, 0}));
    layout.ArrangeInRow({3, 0, 3}, {0, 0, 1});
    std::vector<float> places;
    for (const FormationSlot& slot : layout.Layout) places.push_back(slot.Position.x);
    // The first three stand around the middle, then the row grows by turns to the left and to the
    // right. The common start at (5, 5) must leave no trace.
    EXPECT_THAT(places, testing::ElementsAre(-1, 0, 1, -2, 2, -3));
    EXPECT_TRUE(layout.HasNoOverlap());
}

}  // namespace rovane
