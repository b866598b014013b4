#pragma once

#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

class Collider;
class UnitBase;
class UnitWeapon;
struct WeaponInfo;

/// Something thrown or shot that flies by itself. Whoever throws it says who he is, and launches it. This one
/// flies in an arc and does nothing where it comes down: others override `OnImpact`.
class ProjectTile : public Component {
public:
    // The shooter, before the launch. He may be gone when it comes down.
    Ref<UnitBase> source;
    Ref<UnitWeapon> weapon;
    Shared<WeaponInfo> wInfo;

    LayerMask TargetMask;         // what stops it
    bool UpdateRotation = false;  // looks where it flies

    /// `lifetime` runs once it has hit something; all of the flight goes `timeFactor` times as fast.
    virtual void Launch(Vec3 start, Vec3 direction, float speed, float lifetime, float timeFactor);
    Vec3 GetDirection() const { return flyDirection; }
    float GetSpeed() const { return flySpeed; }
    void SetSpeed(float speed) { flySpeed = speed; }

    static constexpr float Gravity = 9.80665f;
    static float GetSpeedForRange(float range);             // on flat ground, at 45 degrees
    static float GetLaunchAngle(float speed, float range);  // in degrees; called by nothing
    struct Angles {
        float high = 45, low = 45;
    };
    /// The two that reach a point so far away and so much higher; 45 for what is out of reach.
    static Angles GetLaunchAngles(float speed, float distance, float height);

    void OnEnable() override;
    static void Describe(Class<ProjectTile>& c);

protected:
    virtual Routine FlyRoutine(float timeFactor);
    virtual void OnImpact(Vec3 /*point*/) {}
    virtual Vec3 GetPull() const { return {0, -Gravity, 0}; }
    void ReturnToPool();
    bool IsLost() const;  // beyond all that it could meet

    int team = -1;  // of the shooter, at the launch
    Vec3 flyDirection{0};
    float flySpeed = 0;
    Vec3 velocity{0};
    Vec3 lastPosition{0};
    float lifetime = 1000;
    bool hasHit = false;
    Ref<Collider> struck;  // what has stopped it
};

}  // namespace rovane
