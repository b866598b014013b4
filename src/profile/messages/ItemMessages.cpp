/*
 * Lists the fields of the requests and replies about weapons, vehicles and items. Each Describe
 * names its base first, so the account fields of a request, or the error and changed sections of a
 * reply, come along before its own fields are added. The strings added here are marked
 * NullWhenEmpty; numbers, flags, lists and shared records are listed plainly.
 */
#include "profile/messages/ItemMessages.h"

#include "data/PhanThuong.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/UserInfo.h"

namespace rovane {

// Serves weapons as well as vehicles. The two craft replies below differ only in the name and type
// of the record they bring.
void HTTPRequestCraftVehicle::Describe(Class<HTTPRequestCraftVehicle>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(Level);
    FIELD(BaseLevel);
    FIELD(CraftCodeName).NullWhenEmpty();
    FIELD(IsInstant);
}

void HTTPResponseCraftVehicle::Describe(Class<HTTPResponseCraftVehicle>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(vehicle);
    FIELD(IsInstant);
}

void HTTPResponseCraftWeapon::Describe(Class<HTTPResponseCraftWeapon>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(weapon);
    FIELD(IsInstant);
}

// The Id may be that of a weapon or of a vehicle, and no field says which.
void HTTPRequestFinishCraft::Describe(Class<HTTPRequestFinishCraft>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(Id).NullWhenEmpty();
}

void HTTPRequestUpgradeWeapon::Describe(Class<HTTPRequestUpgradeWeapon>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(WeaponID).NullWhenEmpty();
    FIELD(isFinishNow);
}

void HTTPResponseUpgradeWeapon::Describe(Class<HTTPResponseUpgradeWeapon>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(WData);
}

void HTTPRequestFinishWeapon::Describe(Class<HTTPRequestFinishWeapon>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(WeaponID).NullWhenEmpty();
}

void HTTPRequestUpdateVehicleInfo::Describe(Class<HTTPRequestUpdateVehicleInfo>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(VehicleID).NullWhenEmpty();
    FIELD(isFinishNow);
}

void HTTPResponseUpdateVehicleInfo::Describe(Class<HTTPResponseUpdateVehicleInfo>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(vehicle);
}

void HTTPRequestUnNewItem::Describe(Class<HTTPRequestUnNewItem>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(Id).NullWhenEmpty();
}

// In spite of its name, lWData carries only ids of weapons, while the blueprints go as PhanThuong
// records.
void HTTPRequestRecycle::Describe(Class<HTTPRequestRecycle>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(lWData);
    FIELD(ListBlueprint);
}

void HTTPRequestSellInventoryItem::Describe(Class<HTTPRequestSellInventoryItem>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(ListInventoryItem);
}

void HTTPRequestBuyVPTT::Describe(Class<HTTPRequestBuyVPTT>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(VPName).NullWhenEmpty();
    FIELD(Quantity);
}

void HTTPRequestSellVehicle::Describe(Class<HTTPRequestSellVehicle>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(VehicleID).NullWhenEmpty();
}

void HTTPRecycleResponse::Describe(Class<HTTPRecycleResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(ListPT);
}

}  // namespace rovane
