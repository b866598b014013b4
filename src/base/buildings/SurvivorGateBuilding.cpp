#include "base/buildings/SurvivorGateBuilding.h"

#include <algorithm>

#include "core/Host.h"
#include "core/Log.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "engine/helpers/SceneGameUtils.h"
#include "engine/render/Camera.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/ZabriBakePose.h"

namespace rovane {

constexpr int MaxShown = 14;
constexpr int FirstRow = 5;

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

void SurvivorGateBuilding::Init() {
    if (!Single<GameConfig>().m_buildingCfg.Has("B_RadioTower")) return;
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
        GameUtils::SetLayer(figure, i < FirstRow ? "Solider" : "Default", true);
        if (const Ref<ZabriBakePose> pose = figure->GetInChildren<ZabriBakePose>(true))
            pose->SetEnabled(i >= FirstRow);
    }
    for (int i = std::min(waiting, MaxShown); i < ListSurvivorObj.Count(); ++i)
        ListSurvivorObj[i]->SetActive(false);
}

void SurvivorGateBuilding::OnClick() {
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
