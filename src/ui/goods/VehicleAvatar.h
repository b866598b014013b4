#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct VehicleData;

/// The portrait of a vehicle, one of the player's or a kind. A tap opens its details.
class VehicleAvatar final : public Component {
public:
    void setData(const Shared<VehicleData>& vehicle);
    /// A kind; the vehicle that was shown before still answers taps.
    void Set(const std::string& name, int level);
    void OnAvatarClick();

    Shared<VehicleData> VData;
    std::string CodeName;
    int Level = 1;

    static void Describe(Class<VehicleAvatar>& c);

private:
    Ref<Sprite> spAva;
    Ref<Sprite> spBkg;
    Ref<Sprite> spQuality;
    Ref<Label> LevelLabel;
    Ref<Label> DigitLabel;  // in its place: the level alone
};

}  // namespace rovane
