/*
 * Registers the fields of the messages for buildings, crops and the radio, each on top of those of
 * its base class. Ids and names are marked NullWhenEmpty, while numbers and flags go with their
 * defaults.
 */
#include "profile/messages/BaseMessages.h"

#include "data/RequirementInfo.h"
#include "data/player/BuildingInfo.h"

namespace rovane {

void HTTPRequestAddBuilding::Describe(Class<HTTPRequestAddBuilding>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(BuildingName).NullWhenEmpty();
    FIELD(Position).NullWhenEmpty();
}

void HTTPResponseAddBuilding::Describe(Class<HTTPResponseAddBuilding>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(building);
    FIELD(resourceValue);
}

void HTTPRequestUpdateBuildingPoisition::Describe(Class<HTTPRequestUpdateBuildingPoisition>& c) {
    c.Base<HTTPRequestBase>();
    // One message serves moving and upgrading, and none of its own fields says which is meant.
    FIELD(BuildingID).NullWhenEmpty();
    FIELD(Position).NullWhenEmpty();
    FIELD(IsInstant);
}

void HTTPRequestUpgradeBuilding::Describe(Class<HTTPRequestUpgradeBuilding>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(BuildingID).NullWhenEmpty();
}

void HTTPResponseUpgradeBuilding::Describe(Class<HTTPResponseUpgradeBuilding>& c) {
    c.Base<HTTPResponseBase>();
    // The building as a whole object, not just its id as in the request.
    FIELD(BInfo);
}

void HTTPRequestPlantCrops::Describe(Class<HTTPRequestPlantCrops>& c) {
    c.Base<HTTPRequestBase>();
    // An empty name counts as null, and that is what asks for a harvest instead of planting.
    FIELD(VPName).NullWhenEmpty();
}

void HTTPWatchAdsSurvivor::Describe(Class<HTTPWatchAdsSurvivor>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(NumSurThieu);
}

void HTTPRequestRadioCall::Describe(Class<HTTPRequestRadioCall>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(IsGemCall);
}

}  // namespace rovane
