/*
 * Holds the steps that upgrade panels share. BeginUpgrade changes the player's data first, and
 * only if that isn't refused does it log, tell the service and redraw the base. The other two
 * supply what a panel shows before an upgrade and during it.
 */
#include "base/UpgradeSteps.h"

#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "net/views/BaseMapView.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/Countdown.h"

namespace rovane {

Shared<BuildingInfo> BeginUpgrade(std::string id, bool instant) {
    UserInfo& user = *Single<Session>().user;
    if (ShowRefusal(user.UpgradeBuilding(id, instant))) return nullptr;
    const Shared<BuildingInfo> upgraded = FindById(&BuildingInfo::ID, id, user.ListBuilding);
    // The flag subtracts as 1: an instant upgrade that already stands at level 5 is logged as 4,
    // the level it began from.
    AnalyticsTracker::LogUpgradeBuilding(upgraded->Name, upgraded->Level - instant);
    ServerApiClient::Instance()->UpgradeBuilding(id, instant);
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->UpdateData(false, upgraded);
    return upgraded;
}

std::optional<std::string> FindHeadquartersNeed(const BuildingInfo& building, const BuildingCfg& cfg) {
    const Shared<BuildingInfo> headquarters = Single<Session>().user->FindBuilding("B_Headquarters");
    if (!headquarters || building.Level >= cfg.ListHeadQuatersReq.Count()) return std::nullopt;
    // The current level is the index of the next level's need: a building at level 2 reads entry
    // 2, the third.
    const int needed = cfg.ListHeadQuatersReq[building.Level];
    return headquarters->Level >= needed ? "" : L("UpgradeHeadquaterToLevel", needed);
}

void ShowWait(const Countdown& wait, const Shared<ResourcesValue>& cost, const Ref<Label>& price,
              const Ref<Widget>& gem, const Ref<Slider>& bar, const Ref<Label>& left) {
    wait.ShowPrice(price, gem);
    // Without a cost the full duration is unknown and counts as 0.
    wait.ShowShare(bar, cost ? cost->Time : 0);
    if (wait.IsOver())
        left->text = std::string("0");  // g++ 12 warns of the plain text
    else
        wait.ShowTime(left);
}

}  // namespace rovane
