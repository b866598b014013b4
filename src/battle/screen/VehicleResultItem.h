#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
struct BattleVehicleData;

/// How one vehicle came out of a battle.
class VehicleResultItem final : public Component {
public:
    void setData(const Shared<BattleVehicleData>& data);  // none: an empty row

    static void Describe(Class<VehicleResultItem>& c);

private:
    Ref<Label> lbName;
    Ref<Label> lbRemainHP;
    Ref<Label> lbSurvivalInfo;
};

}  // namespace rovane
