#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class BoxCollider;
class FormationLayout;
class VehiclePreview;

/// Marks where a vehicle, or the whole column, is going. A tap on it turns what will park there.
class VehiclePreviewPos final : public Component {
public:
    Ref<VehiclePreview> preview;  // none for the column
    Ref<BoxCollider> collider;

    static constexpr float ShownSeconds = 1.25f;  // after an order of the player

    void StandAt(Vec3 position, Vec3 facing);  // with its ghost
    void SetPreviewAlpha(float seconds);       // shown for so long; 0 hides it
    bool ApplyPreviewFacing();  // a quarter turn; false when the vehicle will not park that way
    bool FindPreviewFacing();   // any other way that has room
    /// Turns the column a quarter about its target and sends all vehicles to their new places.
    void PlaceFormationPreviews(FormationLayout& layout, const List<Ref<VehiclePreviewPos>>& markers);

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<VehiclePreviewPos>& c);

private:
    bool TurnPreview(bool tryTurns);

    float showTime = 0, timeLeft = 0;
    Vec3 layoutFacing{0};  // as last placed from here; zero: not yet
};

}  // namespace rovane
