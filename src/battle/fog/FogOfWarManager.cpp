/*
 * Decides who is shown in a foggy battle. Revealers enter their list when the battle is on,
 * scenery when it starts, and each frame OnFrame checks the scenery and a share of the units
 * against the revealers. What none of them sees is hidden.
 */
#include "battle/fog/FogOfWarManager.h"

#include <algorithm>

#include "battle/control/UnitRegister.h"
#include "battle/fog/FogOfWarObject.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitVisual.h"
#include "ui/tools/BattleState.h"

namespace rovane {

Ref<FogOfWarManager> FogOfWarManager::EnsureInstance() {
    const Ref<FogOfWarManager> known = Instance();
    return known ? known : NewObject("FogOfWarManager")->Add<FogOfWarManager>();
}

void FogOfWarManager::RegisterFog(const Ref<FogOfWar>& layer) {
    if (!FoWList.Contains(layer)) FoWList.Add(layer);
}

void FogOfWarManager::AddRevealer(const Ref<FogOfWarRevealer>& revealer) {
    if (!FoWRevealerList.Contains(revealer)) FoWRevealerList.Add(revealer);
}

void FogOfWarManager::OnFrame() {
    // Until a layer is registered nothing is hidden, and the turns of the units stand still too.
    if (FoWList.IsEmpty() || !BattleState::IsBattleOn()) return;
    ++frameCounter;
    std::erase_if(FoWRevealerList.Items(), [](const Ref<FogOfWarRevealer>& revealer) { return !revealer; });
    for (const Ref<FogOfWarObject>& object : FowObjList) {
        if (!object) continue;
        if (IsSeen(object->GetObject().GetPosition()))
            object->Show();
        else
            object->Hide();
    }
    HideUnits();
}

/// A quarter of them each frame.
void FogOfWarManager::HideUnits() const {
    // The size is rounded up so that four turns reach everybody: 10 units give slices of 3,
    // starting at 0, 3, 6 and 9, and the last holds one. With 5 units the fourth slice starts at 6
    // and is empty.
    constexpr int Slices = 4;
    const UnitList& units = UnitRegister::Instance()->GetAllUnits();
    const int size = (units.Count() + Slices - 1) / Slices, from = frameCounter % Slices * size;
    for (int i = from; i < std::min(from + size, units.Count()); ++i) {
        const Ref<UnitBase>& unit = units[i];
        if (!unit || !unit->unitVisual || !ListHideByFog.Contains(unit->unitType)) continue;
        if (IsSeen(unit->GetObject().GetPosition()))
            unit->unitVisual->Show();
        else
            unit->unitVisual->Hide();
    }
}

// One revealer is enough; with none at all, nobody is seen.
bool FogOfWarManager::IsSeen(Vec3 point) const {
    return std::ranges::any_of(FoWRevealerList, [&](const Ref<FogOfWarRevealer>& revealer) {
        return revealer && revealer->Sees(point);
    });
}

void FogOfWarManager::Describe(Class<FogOfWarManager>& c) {
    FIELD(ListHideByFog);
}
COMPONENT(FogOfWarManager);

}  // namespace rovane
