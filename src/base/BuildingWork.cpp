/*
 * Ends a building's work in a fixed order: the player's profile is changed first, then gems are
 * paid and experience is granted, and the base view and the service hear of it last.
 */
#include "base/BuildingWork.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Host.h"
#include "data/player/BuildingInfo.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "net/views/BaseMapView.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

bool FinishWork(const Shared<BuildingInfo>& building) {
    UserInfo& user = *Single<Session>().user;
    // Finishing clears the end time.
    const double left = building ? (building->EndBuildingTime - ServerNow()).TotalSeconds() : 0;
    const auto work = user.FinishBuilding(building);
    if (ShowRefusal(work.refusal)) return false;
    if (work.gems > 0) {
        if (ShowRefusal(user.PayCost({.gems = work.gems}))) return false;
        AnalyticsTracker::LogGoldOutcome(work.gems, "Time");
        // The seconds were taken before the work was ended; a building already 5 seconds past its
        // end gives -5, logged as 0.
        AnalyticsTracker::LogFastUpgrade(work.gems, std::max(left, 0.0));
    }
    if (work.exp > 0) user.ApplyRewards({.exp = work.exp});
    // The list entry with this ID now points to the object passed in.
    for (Shared<BuildingInfo>& each : user.ListBuilding)
        if (each->ID == building->ID) each = building;
    if (const Ref<BaseMapView> base = BaseMapView::Find()) {
        base->UpdateData(false, building);
        base->CheckNotifyNewBuilding();
    }
    ServerApiClient::Instance()->FinishBuilding(building->ID);
    return true;
}

}  // namespace rovane
