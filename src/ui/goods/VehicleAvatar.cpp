/*
 * Draws a vehicle's portrait, level and rarity plate from its name and level. setData stores the
 * vehicle and draws it through Set, which leaves VData alone. A tap prefers VData to the name and
 * level, so a cell that turns from a vehicle to a kind needs setData(nullptr) before Set for its
 * tap to follow.
 */
#include "ui/goods/VehicleAvatar.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/RarityFrame.h"
#include "ui/views/Popups.h"

namespace rovane {

void VehicleAvatar::setData(const Shared<VehicleData>& vehicle) {
    VData = vehicle;
    if (vehicle) Set(vehicle->Name, vehicle->Level);
}

void VehicleAvatar::Set(const std::string& name, int level) {
    CodeName = name;
    Level = std::max(level, 1);
    spAva->spriteName = name;
    if (spBkg) spBkg->GetObject().SetActive(false);
    if (LevelLabel) {
        // Only one of the two level labels is seen: where a DigitLabel exists, this one is hidden.
        LevelLabel->GetObject().SetActive(!DigitLabel);
        LevelLabel->text = L("ShortLevelLabel"_text) + std::to_string(Level);
    }
    if (DigitLabel) DigitLabel->text = std::to_string(Level);
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(name);
    // A vehicle that the configuration doesn't know gets the plate of COMMON.
    if (spQuality) spQuality->spriteName = GetRarityFrame(cfg ? cfg->Rarity : RarityType::COMMON);
}

void VehicleAvatar::OnAvatarClick() {
    if (VData)
        Popups::ShowVehicle(VData);
    else
        Popups::ShowVehicleKind(CodeName, Level);
}

void VehicleAvatar::Describe(Class<VehicleAvatar>& c) {
    FIELD(spAva).Needed();
    FIELD(spBkg);
    FIELD(spQuality);
    FIELD(LevelLabel);
    FIELD(DigitLabel);
    METHOD(OnAvatarClick);
}
COMPONENT(VehicleAvatar);

}  // namespace rovane
