#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Grid;
class Label;
class ToolTipItem;
struct VehicleCfg;

/// What there is to know of a vehicle kind at one level: model, figures, seats and the bonuses of its crew.
class VehicleSheet final : public Component {
public:
    /// `showsGains`: what the next level adds, in green.
    void Show(const VehicleCfg& vehicle, int level, bool showsGains);
    void Celebrate();  // it has just got better, and jumps
    void ShowModel(const VehicleCfg& vehicle);
    void ShowTip(const std::string& words, const Ref<Object>& target);

    static void Describe(Class<VehicleSheet>& c);

private:
    void ShowFigures(const VehicleCfg& vehicle, int level, bool showsGains);

    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<Label> HPLabel;
    Ref<Label> AtkLabel;
    Ref<Label> SpeedLabel;
    Ref<Label> SlotResourceLabel;
    Ref<Grid> ItemRootSlot;  // an icon a seat
    Ref<Object> ItemRootDTT;
    Ref<Object> ItemRootVehicle;  // all that turns: ground and model, on its layer
    Ref<Object> ModelRoot;        // the model's place there
    Ref<Object> Ground3D;
    Ref<ToolTipItem> ToolTipObj;
    List<Ref<Object>> roomForGains;  // words that give way to them, where it is narrow
};

}  // namespace rovane
