#pragma once

#include "engine/physics/LayerMask.h"

/// The layers that code asks for by number.
namespace rovane::LayerIds {

inline const int Default = GetLayer("Default");
inline const int Vehicle = GetLayer("Vehicle");
inline const int SelectVehicle = GetLayer("SelectVehicle");
inline const int VehiclePreview = GetLayer("VehiclePreview");
inline const int Background = GetLayer("Background");
inline const int Zombie = GetLayer("Zombie");
inline const int Soldier = GetLayer("Solider");  // spelled so in all data
inline const int ProjectTile = GetLayer("ProjectTile");
inline const int GUIPopup = GetLayer("GUIPopup");
inline const int OnTopPopup = GetLayer("OnTopPopup");

/// What zombies go for, and what soldiers do.
inline const LayerMask NotZombieMask = LayerMask::Of({"Target", "Vehicle", "Solider", "Tru", "Wall"});
inline const LayerMask ZombieMask = LayerMask::OfLayer(Zombie);

}  // namespace rovane::LayerIds
