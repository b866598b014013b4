#pragma once

#include "profile/messages/HTTPMessage.h"

// Weapons, vehicles and items.
namespace rovane {

struct PhanThuong;
struct VehicleData;
struct WeaponData;

/// Crafts a weapon or a vehicle from a blueprint; `IsInstant`: gems finish it at once.
struct HTTPRequestCraftVehicle : HTTPRequestBase {
    int Level = 0;
    int BaseLevel = 0;
    std::string CraftCodeName;
    bool IsInstant = false;

    static void Describe(Class<HTTPRequestCraftVehicle>& c);
};

struct HTTPResponseCraftVehicle : HTTPResponseBase {
    Shared<VehicleData> vehicle;
    bool IsInstant = false;

    static void Describe(Class<HTTPResponseCraftVehicle>& c);
};

struct HTTPResponseCraftWeapon : HTTPResponseBase {
    Shared<WeaponData> weapon;
    bool IsInstant = false;

    static void Describe(Class<HTTPResponseCraftWeapon>& c);
};

/// Finishes the craft of a weapon or vehicle.
struct HTTPRequestFinishCraft : HTTPRequestBase {
    std::string Id;

    static void Describe(Class<HTTPRequestFinishCraft>& c);
};

struct HTTPRequestUpgradeWeapon : HTTPRequestBase {
    std::string WeaponID;
    bool isFinishNow = false;  // for gems

    static void Describe(Class<HTTPRequestUpgradeWeapon>& c);
};

struct HTTPResponseUpgradeWeapon : HTTPResponseBase {
    Shared<WeaponData> WData;

    static void Describe(Class<HTTPResponseUpgradeWeapon>& c);
};

/// Finishes the upgrade that runs.
struct HTTPRequestFinishWeapon : HTTPRequestBase {
    std::string WeaponID;

    static void Describe(Class<HTTPRequestFinishWeapon>& c);
};

/// Starts or finishes a vehicle's upgrade.
struct HTTPRequestUpdateVehicleInfo : HTTPRequestBase {
    std::string VehicleID;
    bool isFinishNow = false;  // for gems

    static void Describe(Class<HTTPRequestUpdateVehicleInfo>& c);
};

struct HTTPResponseUpdateVehicleInfo : HTTPResponseBase {
    Shared<VehicleData> vehicle;

    static void Describe(Class<HTTPResponseUpdateVehicleInfo>& c);
};

/// The weapon or vehicle has been looked at.
struct HTTPRequestUnNewItem : HTTPRequestBase {
    std::string Id;

    static void Describe(Class<HTTPRequestUnNewItem>& c);
};

struct HTTPRequestRecycle : HTTPRequestBase {
    List<std::string> lWData;  // ids of weapons
    List<Shared<PhanThuong>> ListBlueprint;

    static void Describe(Class<HTTPRequestRecycle>& c);
};

struct HTTPRequestSellInventoryItem : HTTPRequestBase {
    List<Shared<PhanThuong>> ListInventoryItem;

    static void Describe(Class<HTTPRequestSellInventoryItem>& c);
};

/// Buys consumable items, or uses them up.
struct HTTPRequestBuyVPTT : HTTPRequestBase {
    std::string VPName;
    int Quantity = 0;

    static void Describe(Class<HTTPRequestBuyVPTT>& c);
};

// Sent by nothing.

struct HTTPRequestSellVehicle : HTTPRequestBase {
    std::string VehicleID;

    static void Describe(Class<HTTPRequestSellVehicle>& c);
};

struct HTTPRecycleResponse : HTTPResponseBase {
    List<Shared<PhanThuong>> ListPT;

    static void Describe(Class<HTTPRecycleResponse>& c);
};

}  // namespace rovane
