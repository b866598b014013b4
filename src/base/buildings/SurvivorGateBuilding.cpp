/*
 * Shows the waiting survivors as figures at the gate and lets them in on a tap. Init collects the
 * figures already below ItemRoot, and LayoutSurvivors places as many as are waiting, adding random
 * ones when they run short; OnFrame repeats this at the ticker's pace. Surplus figures are hidden
 * and used again. OnClick changes the player's data first, then the picture, then tells the
 * service, while WalkIn works with figures of its own that vanish at the tents.
 */
#include "base/buildings/SurvivorGateBuilding.h"

#include <algorithm>

#include "core/Host.h"
#include "core/Log.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "engine/animation/Animator.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/TweenPosition.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/ZabriBakePose.h"

namespace rovane {

constexpr int MaxShown = 14;
constexpr int FirstRow = 5;
static constexpr AnimId Walking("walk");

/// The first row is filmed from near; who stands behind it need not move.
static Vec3 GetPlace(int index) {
    if (index < FirstRow) return {float(4 - 2 * index) * 1.6f * 0.5f, 0, 0};
    const int behind = index - FirstRow;
    return {float(1 - behind % 3) * 3, 0, float(behind / 3 + 1) * -2};
}

void SurvivorGateBuilding::OnCreate() {
    if (survivorCam) survivorCam->GetObject().SetActive(false);
}

void SurvivorGateBuilding::OnFrame() {
    if (refresh.IsDue()) LayoutSurvivors();
}

// Can be called repeatedly, since it takes over the children instead of making new ones. Resetting
// the ticker restarts the wait after this fresh layout.
void SurvivorGateBuilding::Init() {
    if (!Single<GameConfig>().m_buildingCfg.Has("B_RadioTower"_building)) return;
    ListSurvivorObj = List<Ref<Object>>(ItemRoot->Children());
    LayoutSurvivors();
    refresh.passed = 0;
}

void SurvivorGateBuilding::LayoutSurvivors() {
    const UserInfo& user = User();
    if (!user.RadioData) return Log::Info("Radio Data is null");
    const int waiting = std::max(0, user.GetWaitingSurvivorCount(true));
    for (int i = 0; i < std::min(waiting, MaxShown + 1); ++i) {
        if (i >= ListSurvivorObj.Count()) {
            const Ref<Object> figure = GameRulesHelper::GetRandom(SurvivorObjs);
            if (!figure) break;
            ListSurvivorObj.Add(Instantiate(figure, ItemRoot));
        }
        const Ref<Object> figure = ListSurvivorObj[i];
        figure->SetActive(true);
        figure->SetLocalPosition(GetPlace(i));
        // Layer and pose follow the index, so both are set on every layout. The layer goes to the
        // children as well.
        GameUtils::SetLayer(figure, i < FirstRow ? "Solider" : "Default", true);
        if (const Ref<ZabriBakePose> pose = figure->GetInChildren<ZabriBakePose>(true))
            pose->SetEnabled(i >= FirstRow);
    }
    for (int i = std::min(waiting, MaxShown); i < ListSurvivorObj.Count(); ++i)
        ListSurvivorObj[i]->SetActive(false);
}

void SurvivorGateBuilding::WalkIn(int count) {
    constexpr float Pace = 5;  // metres a second: they have waited long enough
    const Ref<Object> tents = Scenes::FindPath("BaseMap/B_Tent");
    if (!tents) return;
    for (int i = 0; i < std::min(count, FirstRow); ++i) {
        const Ref<Object> sample = GameRulesHelper::GetRandom(SurvivorObjs);
        if (!sample) return;
        const Ref<Object> figure = Instantiate(sample, GetObject().GetParent());
        figure->SetActive(true);
        figure->SetPosition(
            GetObject().ToWorld(GetPlace(i)));  // below the barrier: the fence has no other hole
        const Vec3 way = tents->GetPosition() - figure->GetPosition();
        figure->SetRotation(Facing(way));
        figure->GetInChildren<ZabriBakePose>(true)->SetEnabled(false);
        figure->Get<Animator>()->SetBool(Walking, true);
        const float seconds = Length(way) / Pace;
        // The goal is in local coordinates, while way is measured in the world. The gate's parent
        // must therefore share its space with the parent of the tents. A way of 30 takes 6
        // seconds, and the figure is destroyed on arrival.
        TweenPosition::Begin(figure, seconds, tents->GetLocalPosition());
        Destroy(figure, seconds);
    }
}

void SurvivorGateBuilding::OnClick() {
    // Any text in the answer stops the tap before the layout and the service are touched.
    if (!User().CollectWaitingSurvivors().empty()) return;
    Init();
    ServerApiClient::Instance()->ArrivedSurFromGate();
}

void SurvivorGateBuilding::Describe(Class<SurvivorGateBuilding>& c) {
    FIELD(ItemRoot).Needed();
    FIELD(SurvivorObjs).Needed();
    FIELD(survivorCam);
    METHOD(OnClick);
}
COMPONENT(SurvivorGateBuilding);

}  // namespace rovane
