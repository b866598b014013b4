#pragma once

#include "base/follow/FollowTimer.h"

namespace rovane {

struct WeaponData;

/// Over the weapon workshop while it makes or improves a weapon.
class FollowWeaponItem final : public FollowTimer {
public:
    void SetData(const Shared<WeaponData>& data, const Ref<Object>& building);
    static void Describe(Class<FollowWeaponItem>& c);

protected:
    DateTime GetEnd() const override;
    void Finish() override;

private:
    Shared<WeaponData> mWeaponData;
};

}  // namespace rovane
