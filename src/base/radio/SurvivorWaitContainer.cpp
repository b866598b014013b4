/*
 * Shows how many people live in the base and how many wait at the gate, and lets the latter in.
 * UpdateSur works both figures out of the session's user, at each Set and then at the ticker's
 * beat.
 */
#include "base/radio/SurvivorWaitContainer.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/RadioInfo.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

void SurvivorWaitContainer::Set() {
    UpdateSur();
    // The wait starts anew, so the next refresh comes a full period after this one.
    beat.passed = 0;
}

void SurvivorWaitContainer::OnFrame() {
    if (beat.IsDue()) UpdateSur();
}

/// What the tower alone brings: newcomers get people faster, and who was called waits beside these.
void SurvivorWaitContainer::UpdateSur() {
    const UserInfo& user = User();
    if (!user.FindBuilding("B_RadioTower"_building) || !user.Gamer || !user.RadioData) return;
    int waiting = user.GetSurvivorWaitCapacity();
    // A default DateTime means that no count is running, and the full capacity is shown. Otherwise
    // one person comes per interval: 100 seconds at an interval of 30 give 3, and the capacity
    // caps it.
    if (const DateTime since = user.RadioData->ArrivedSurTime; since != DateTime()) {
        const std::int64_t interval = user.GetBuildingValue("B_RadioTower"_building);
        // Keeps the division below from a zero interval; the labels keep their former text.
        if (interval < 1) return;
        const double arrived = (ServerNow() - since).TotalSeconds() / double(interval);
        waiting = std::min(waiting, Truncate(arrived));
    }
    SurvivorLabel->text = Format("{0} / {1}", user.Gamer->Survivor, user.GetMaxSurvivor());
    SurvivorWaitLabel->text = Format("+{0}", waiting);
    AddSurBtn->SetActive(waiting >= 1 && user.Gamer->Survivor < user.GetMaxSurvivor());
}

void SurvivorWaitContainer::OnAddSurBtnClick() {
    // Anything but an empty result ends the click here, with neither a redraw nor a call to the
    // server.
    if (!User().CollectWaitingSurvivors().empty()) return;
    Set();
    ServerApiClient::Instance()->ArrivedSurFromGate();
}

void SurvivorWaitContainer::Describe(Class<SurvivorWaitContainer>& c) {
    FIELD(SurvivorLabel).Needed();
    FIELD(SurvivorWaitLabel).Needed();
    FIELD(AddSurBtn).Needed();
    METHOD(Set);
    METHOD(OnAddSurBtnClick);
}
COMPONENT(SurvivorWaitContainer);

}  // namespace rovane
