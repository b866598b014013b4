#pragma once

#include "battle/units/UnitBase.h"

namespace rovane {

/// Something to go for that does nothing itself: a lure, a thing to protect. A marker floats over it.
class UnitTarget final : public UnitBase {
public:
    float modelHeight = 2;
    bool showHightlight = true;

    void Activate();  // enters the battle again, whole

    void InitUnit() override;
    void Die() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<UnitTarget>& c);

private:
    Ref<Object> highlight;
};

}  // namespace rovane
