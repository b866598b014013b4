/*
 * The owner gives the actions through Set and the building through SetFollow; the buttons only run
 * what they were given.
 */
#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Action.h"

namespace rovane {

class GUIFollow3D;
class PlaceableBuilding;
class StaysInView;

/// The two buttons over a building that is being placed.
class FollowAddBuildingItem final : public Component {
public:
    void Set(const Action& onOKClick, const Action& onCancelClick);
    void SetFollow(const Ref<Object>& building);
    void OnOKBtnClick() { onOK.Run(); }
    void OnCancelBtnClick() { onCancel.Run(); }

    void OnFrame() override;
    static void Describe(Class<FollowAddBuildingItem>& c);

private:
    // Needs the building's collider and both cameras; without them the buttons stay where they
    // are.
    void PlaceButtons();

    Ref<GUIFollow3D> Follow;
    Ref<StaysInView> Buttons;
    Ref<Object> OkBtn;
    // Its overlap marker tells whether the building stands where it may not.
    Ref<PlaceableBuilding> placed;
    Action onOK, onCancel;
};

}  // namespace rovane
