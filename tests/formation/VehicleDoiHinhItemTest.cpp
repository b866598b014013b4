/*
 * Tests one vehicle's place in the formation through its life: filled, switched between dragging
 * weapons and dragging the vehicle, lifted, dropped, filled anew and finally removed. The place is
 * built from a scene text, and its checks follow one another on the same slot, so each stage
 * starts from what the one before has left. Frames run in between, since removed objects are gone
 * only after the next one.
 */
#include "formation/VehicleDoiHinhItem.h"

#include "engine/widgets/Sprite.h"
#include "formation/ColumnScene.h"
#include "formation/DragWeaponDoiHinhItem.h"

namespace rovane {

TEST(VehicleDoiHinhItem, a_dragged_vehicle_leaves_its_place_empty_until_it_is_set_again) {
    ColumnScene scene("sedan: w0 - w2 -, quad: w3");
    // The crew begins inactive and with alpha 0, so the active and opaque crew checked further
    // down must be the work of the slot. Names with @ refer to the ids of the children.
    scene.Load(R"({"id": "place", "components": [
        {"is": "Widget", "set": {"width": 100, "height": 100}},
        {"is": "VehicleDoiHinhItem", "set": {"cloneOnDrag": true, "ItemRootModel": "@model",
            "EmptySlotObj": "@empty", "DragWeaponItemPrefab": "GUI/Items/DragWeaponDoiHinhItem",
            "GroupWeapon": "@crew", "ItemRootDragWeapon": "@seats", "NameLabel": "@name",
            "BGSlotWeapon": "@panel", "ToggleObj": "@toggle"}}],
      "children": [{"id": "model"}, {"id": "empty"},
        {"id": "crew", "active": false, "components": [{"is": "Widget", "set": {"alpha": 0}}], "children": [
            {"id": "panel", "components": [{"is": "Sprite"}]},
            {"id": "seats", "components": [{"is": "Grid"}]}]},
        {"id": "name", "components": [{"is": "Label"}]},
        {"id": "toggle", "components": [{"is": "Toggle"}]}]})");
    const Ref<Object> place = Scenes::Find("place");
    const Ref<VehicleDoiHinhItem> slot = place->Get<VehicleDoiHinhItem>();
    const Ref<Object> crew = place->FindChild("crew"), model = place->FindChild("model");
    const Ref<Sprite> panel = crew->FindChild("panel")->Get<Sprite>();
    const auto column = scene.user.GetDefaultFormation();
    Ref<VehicleDoiHinhItem> dropped, target;
    // The first action hears of a drop: what was carried, and the place that received it.
    slot->SetAction([&](const auto& from, const auto& to) { dropped = from, target = to; }, {}, {});

    slot->Set(column[0]);
    EXPECT_EQ(slot->Model3D->name, "Sedan_B1");
    EXPECT_EQ(model->GetLocalPosition(), Vec3(0, -50, 40));
    // The panel is as wide as the crew needs: 240 for the four seats of the sedan, 125 for the
    // single one of the quad below.
    EXPECT_EQ(panel->width, 240);
    EXPECT_EQ(slot->ListSlot[2]->WData->WeaponID, "w2");

    slot->ChangeToDragWeapon();
    // Gives the change of mode time to finish before positions and alpha are compared.
    scene.Advance(1);
    EXPECT_TRUE(crew->IsActive());
    EXPECT_EQ(crew->Get<Widget>()->alpha, 1);
    EXPECT_EQ(model->GetLocalPosition(), Vec3(0, 200, 50));
    slot->ChangeToDragVehicle();
    scene.Advance(1);
    EXPECT_FALSE(crew->IsActive());
    EXPECT_EQ(model->GetLocalPosition(), Vec3(0, -50, 40));

    slot->StartDragging();
    EXPECT_FALSE(slot->Info);
    EXPECT_FALSE(slot->isInteractable);
    EXPECT_TRUE(place->FindChild("empty")->IsActive());
    const Ref<DragItem> copy = slot->GetCopy();
    // The model is a child of the place, and a drop on it counts as a drop on the slot.
    copy->OnDragDropRelease(model);
    EXPECT_TRUE(dropped == copy);
    EXPECT_TRUE(target == slot);
    EXPECT_EQ(dropped->Info, column[0]);

    // Setting the slot ends the drag: the copy is destroyed, which its Ref shows by turning null
    // after the frame.
    slot->Set(column[1]);
    scene.Frame();
    EXPECT_FALSE(copy);
    EXPECT_EQ(slot->Model3D->name, "ATV_B1");
    EXPECT_EQ(panel->width, 125);
    // The crew is inactive in this mode, so IsActive would be false for all seats; IsActiveSelf
    // tells the used from the spare.
    EXPECT_TRUE(slot->ListSlot[0]->GetObject().IsActiveSelf());
    EXPECT_FALSE(slot->ListSlot[1]->GetObject().IsActiveSelf());

    slot->StartDragging();
    const Ref<DragItem> lost = slot->GetCopy();
    ASSERT_TRUE(lost);
    lost->GetObject().SetActive(false);
    scene.Frame();
    EXPECT_FALSE(lost) << "hidden in the player's hand";

    // The column still names the sedan, but the list no longer has it, so Set must remove the
    // whole place.
    scene.user.ListVehicle.Clear();
    slot->Set(column[0]);
    scene.Frame();
    EXPECT_FALSE(place) << "its vehicle is not owned any more";
}

}  // namespace rovane
