#pragma once

#include "profile/messages/HTTPMessage.h"

// Home base and farm.
namespace rovane {

struct BuildingInfo;
struct ResourcesValue;

struct HTTPRequestAddBuilding : HTTPRequestBase {
    std::string BuildingName;
    std::string Position;

    static void Describe(Class<HTTPRequestAddBuilding>& c);
};

struct HTTPResponseAddBuilding : HTTPResponseBase {
    Shared<BuildingInfo> building;
    Shared<ResourcesValue> resourceValue;  // read by nothing

    static void Describe(Class<HTTPResponseAddBuilding>& c);
};

/// Moves a building, or starts its upgrade; `IsInstant`: gems finish that at once.
struct HTTPRequestUpdateBuildingPoisition : HTTPRequestBase {
    std::string BuildingID;
    std::string Position;
    bool IsInstant = false;

    static void Describe(Class<HTTPRequestUpdateBuildingPoisition>& c);
};

/// Finishes the upgrade that runs.
struct HTTPRequestUpgradeBuilding : HTTPRequestBase {
    std::string BuildingID;

    static void Describe(Class<HTTPRequestUpgradeBuilding>& c);
};

struct HTTPResponseUpgradeBuilding : HTTPResponseBase {
    Shared<BuildingInfo> BInfo;

    static void Describe(Class<HTTPResponseUpgradeBuilding>& c);
};

/// Without a name it harvests.
struct HTTPRequestPlantCrops : HTTPRequestBase {
    std::string VPName;

    static void Describe(Class<HTTPRequestPlantCrops>& c);
};

/// Claims the people of the radio's offer after an advert.
struct HTTPWatchAdsSurvivor : HTTPRequestBase {
    int NumSurThieu = 0;

    static void Describe(Class<HTTPWatchAdsSurvivor>& c);
};

/// Sent by nothing.
struct HTTPRequestRadioCall : HTTPRequestBase {
    bool IsGemCall = false;

    static void Describe(Class<HTTPRequestRadioCall>& c);
};

}  // namespace rovane
