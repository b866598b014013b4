/*
 * Keeps a supply run's sign on the world map up to date by reading its charges again whenever the
 * ticker is due. The subclasses only choose which charges and which badge the shared refresh uses.
 */
#include "worldmap/forays/ForayGroup.h"

#include "data/player/DailyMissionInfo.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "worldmap/Highlight.h"

namespace rovane {

void ForayGroup::SetScanLabel() {
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    if (!activity) return;  // the service has not sent it yet
    const ForayCharges charges = GetCharges(*activity);
    SetProgressBar(charges.left);
    // The badge needs a full set: at 3 of 3 it shows and the time text is empty, at 2 of 3 it is
    // off.
    GetBadge()->SetActive(charges.left == charges.most);
    TimeLabel->text = charges.GetRestText();
}

void ForayGroup::SetProgressBar(int scout) {
    ShowCharges({sprite1, sprite2, sprite3}, scout);
    // A refresh may come before OnStart has made the highlight.
    if (particle) particle->SetActive(scout > 0);
}

void ForayGroup::OnStart() {
    if (!particle) particle = ShowHighlight(&GetObject());
}

void ForayGroup::OnFrame() {
    if (updateGUIInterval.IsDue()) SetScanLabel();
}

void ForayGroup::Describe(Class<ForayGroup>& c) {
    FIELD(TimeLabel).Needed();
    FIELD(sprite1).Needed();
    FIELD(sprite2).Needed();
    FIELD(sprite3).Needed();
    FIELD(particle);
    METHOD(Enable);
}

void FoodForay::Describe(Class<FoodForay>& c) {
    c.Base<ForayGroup>();
    FIELD(NotiFoodForay).Needed();
    FIELD(GemGrp);
}
COMPONENT(FoodForay);

void PartForay::OnStart() {
    // The base goes first, so the highlight exists when the refresh switches it on or off.
    ForayGroup::OnStart();
    SetScanLabel();
}

void PartForay::Describe(Class<PartForay>& c) {
    c.Base<ForayGroup>();
    FIELD(NotiPartForay).Needed();
}
COMPONENT(PartForay);

}  // namespace rovane
