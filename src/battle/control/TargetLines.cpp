#include "battle/control/TargetLines.h"

#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitBase.h"
#include "engine/render/Polyline.h"

namespace rovane {

void TargetLines::OnLateFrame() {
    const Ref<GameManager> battle = GameManager::Instance();
    int count = 0;
    if (battle && battle->isShowAITargetIndicator)
        for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits())
            if (unit && unit->IsAlive() && unit->HasLiveTarget())
                DrawLine(count++, unit->GetObject().GetPosition(), unit->target->GetObject().GetPosition());
    for (int i = count; i < lines.Count(); ++i) lines[i]->GetObject().SetActive(false);
}

void TargetLines::DrawLine(int index, Vec3 from, Vec3 to) {
    constexpr Vec3 OverHeads(0, 2.5f, 0);
    // The index rises by one per call, so at most one line is missing.
    if (index == lines.Count()) {
        lines.Add(NewObject("TargetLine", &GetObject())->Add<Polyline>());
        lines[index]->width = 0.06f;
        lines[index]->color = Color{1, 0.2f, 0.2f, 1};
    }
    lines[index]->GetObject().SetActive(true);
    lines[index]->points = {from + OverHeads, to + OverHeads};
}

void TargetLines::Describe(Class<TargetLines>&) {}
COMPONENT(TargetLines);

}  // namespace rovane
