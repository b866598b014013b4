#pragma once

#include <optional>
#include <string>

#include "core/Ref.h"
#include "core/Shared.h"

namespace rovane {

class Label;
class Slider;
class Widget;
struct BuildingCfg;
struct BuildingInfo;
struct Countdown;
struct ResourcesValue;

// What the panels that upgrade a building have in common.

/// Begins the upgrade here, at the service and on the base. Returns the building as it is then; null after a
/// refusal, which is shown.
Shared<BuildingInfo> BeginUpgrade(std::string id, bool instant);

/// The message that the headquarters are too low, or empty; nothing when the next level doesn't ask for them.
std::optional<std::string> FindHeadquartersNeed(const BuildingInfo& building, const BuildingCfg& cfg);

void ShowWait(const Countdown& wait, const Shared<ResourcesValue>& cost, const Ref<Label>& price,
              const Ref<Widget>& gem, const Ref<Slider>& bar, const Ref<Label>& left);

}  // namespace rovane
