#pragma once

#include <functional>

#include "battle/BattleScreen.h"

namespace rovane {

class Camera;
class Label;
class Sprite;
class VehicleUnit;

/// Marks a place of the battle: over it while it is in view, else at the border of the screen with an arrow
/// that shows the way.
class IndicatorGUIItem final : public Component {
public:
    void Set(const IndicatorLook& look, const Ref<Object>& target);
    /// Its look is the template's; it goes by itself.
    void SetSpawnerIndicator(const Ref<Object>& target, bool showsDistance, float seconds);

    void ShowTarget();
    bool StandsAt(Vec2 pixel) const;  // over its frame, not at the border
    Vec3 GetPlace() const { return mTarget->GetPosition(); }

    void OnStart() override { CheckTarget(); }
    void OnFrame() override { RotateGUI(); }
    void OnLateFrame() override { UpdatePosition(); }
    static void Describe(Class<IndicatorGUIItem>& c);

private:
    void Mark(const Ref<Object>& target, bool showsDistance);
    void CheckTarget();
    Routine AutoHide(float delay);
    void RotateGUI();
    void ShowDistance(float distance);
    void UpdatePosition();
    float GetWay() const;
    bool IsAlike(const IndicatorGUIItem& other) const;
    bool IsOneOfMany() const;
    static bool HasColumnWhere(const std::function<bool(const VehicleUnit&)>& isSo);
    bool IsAtGoal(const VehicleUnit& vehicle) const;
    void FollowColumn();
    void StepAside(Vec3 from, bool glides);
    Vec3 FindFreePlace(Vec3 place) const;
    std::vector<Vec2> FindTakenPlaces() const;
    Vec3 Lift(Vec3 spot) const;
    bool HasRoomAbove(Vec3 place) const;
    bool IsUIPositionInView(Vec3 position) const;

    Ref<Label> MessageLabel;
    Ref<Sprite> IconSprite;
    Ref<Object> arrow;
    Ref<Sprite> arrowSprite;
    float above = 0;  // its place, in canvas units: what it points at stays in sight
    std::string message;
    bool isGoal = false;        // one of several equal ones may stand for all
    bool showDistance = false;  // in place of the message, while it is held at the border
    Ref<Camera> gameCamera;
    Ref<Camera> uiCamera;
    Ref<Object> mTarget;
    float timeUpdateGUI = 0;  // seconds until the distance is renewed
    float timeToLook = 0;     // seconds until it looks whom it covers
    Vec3 wantedAside{0};      // from the point where the border holds it ...
    Vec3 aside{0};            // ... and how far it has come
    bool mIsOutOfGUI = true;  // it sits on its place, all of it in view
    bool isPlaced = false;    // from then on it glides
    bool hasArrived = false;  // the column has stood there, and is still near
};

}  // namespace rovane
