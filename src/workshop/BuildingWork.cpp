/*
 * Carries out building work and words what is said about it. BeginWork and FinishWork both apply
 * the change to the local player data, stop with a message if that is refused, and tell the server
 * only at the end. The text functions return an empty string when there is nothing to tell, which
 * callers can use to hide a label.
 */
#include "workshop/BuildingWork.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/player/BuildingInfo.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

std::string GetValueText(const BuildingCfg& cfg, int level) {
    const std::int64_t now = cfg.GetValueByLevel(level), next = cfg.GetValueByLevel(level + 1);
    // A negative next value means that there is none. With 100 now and 120 next the text is "100
    // [77ff00]+20[-]"; with -1 next it is "100".
    return next < 0 ? std::to_string(now) : Format("{0}  [77ff00]+{1}[-]", now, next - now);
}

std::string TellMissingHeadquarters(const BuildingCfg& cfg, int level) {
    const int needed = User().GetMissingHeadquarters(cfg, level);
    // Zero or less means that the headquarters is high enough for this level.
    return needed > 0 ? L("UpgradeHeadquaterToLevel"_text, needed) : "";
}

std::string TellBusyBuilders() {
    const List<Shared<BuildingInfo>> busy = User().GetBuildingsUnderConstruction();
    if (busy.IsEmpty()) return "";
    // Only the first busy building is told of. If its end has already passed, the time left is
    // zero and not negative.
    const TimeSpan left = std::max(busy.First()->EndBuildingTime - ServerNow(), TimeSpan());
    return L("GUI_BuildersBusy"_text, GameConfig::GetDisplayName(busy.First()->Name),
             GameConfig::FormatDuration(left, ETimeParse::Short));
}

std::string TellNewKinds(int headquarters) {
    std::string kinds;
    // Only the first entry of the list is compared: a kind with 3 and 5 is named for headquarters
    // 3 but not for 5. A kind with an empty list is left out.
    for (const auto& [name, cfg] : Single<GameConfig>().m_buildingCfg)
        if (!cfg->ListHeadQuatersReq.IsEmpty() && cfg->ListHeadQuatersReq.First() == headquarters)
            kinds += (kinds.empty() ? "" : ", ") + GameConfig::GetDisplayName(name);
    return kinds;
}

// The id is a copy, so it stays valid even if the record it was read from is replaced during the
// upgrade.
Shared<BuildingInfo> BeginWork(std::string id, bool isInstant) {
    UserInfo& user = User();
    if (ShowRefusal(user.UpgradeBuilding(id, isInstant))) return nullptr;
    const Shared<BuildingInfo> building = FindById(&BuildingInfo::ID, id, user.ListBuilding);
    // The flag counts as 1 here: an instant upgrade that now stands at level 5 is logged as 4,
    // while a timed one is logged with its level as it stands.
    AnalyticsTracker::LogUpgradeBuilding(building->Name, building->Level - isInstant);
    ServerApiClient::Instance()->UpgradeBuilding(id, isInstant);
    return building;
}

bool FinishWork(const Shared<BuildingInfo>& shown) {
    UserInfo& user = User();
    // A reply may have replaced the record since.
    const Shared<BuildingInfo> building =
        shown ? FindById(&BuildingInfo::ID, shown->ID, user.ListBuilding) : nullptr;
    if (!building) return !ShowRefusal("BuildingNotExist"_text);
    const double left = (building->EndBuildingTime - ServerNow()).TotalSeconds();  // finishing clears it
    const auto work = user.FinishBuilding(building);
    if (ShowRefusal(work.refusal)) return false;
    // No gems to pay means that neither the payment nor its two log entries take place.
    if (work.gems > 0) {
        if (ShowRefusal(user.PayCost({.gems = work.gems}))) return false;
        AnalyticsTracker::LogGoldOutcome(work.gems, "Time");
        // A build whose time is already over would give a negative number, so 0 is logged instead.
        AnalyticsTracker::LogFastUpgrade(work.gems, std::max(left, 0.0));
    }
    if (work.exp > 0) user.ApplyRewards({.exp = work.exp});
    // Reached only when nothing was refused, so the server does not hear of a refused finish.
    ServerApiClient::Instance()->FinishBuilding(building->ID);
    // Tells the caller that the data has changed and is to be shown anew.
    return true;
}

}  // namespace rovane
