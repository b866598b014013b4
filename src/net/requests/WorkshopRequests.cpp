#include <algorithm>

#include "core/Host.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/AnalyticsTracker.h"
#include "net/Replies.h"
#include "net/Send.h"
#include "net/requests/CancelNotification.h"
#include "net/requests/OpenBoxes.h"
#include "net/views/BaseMapView.h"
#include "net/views/Popups.h"
#include "net/views/WorkshopViews.h"
#include "profile/Session.h"
#include "profile/rules/Tutorial.h"

// Weapon and vehicle workshop.
namespace rovane {

static void RefreshBase() {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->UpdateData(false, nullptr);
}

static void RefreshBuilding(const char* name) {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->UpdateBuildingByName(name);
}

/// An open step of the tutorial that waits for a craft.
static bool IsStep(const std::string& step, std::initializer_list<const char*> steps) {
    return std::find(steps.begin(), steps.end(), step) != steps.end();
}

// --- weapons

void ServerApiClient::UpgradeWeapon(const std::string& weaponID, bool isFinishNow) {
    HTTPRequestUpgradeWeapon request;
    request.WeaponID = weaponID;
    request.isFinishNow = isFinishNow;
    Send("/UpgradeWeapon", request);
}

void Replies::UpgradeWeapon(Client& client, const HTTPResponseUpgradeWeapon& reply) {
    client.UserInfo->MergeFromServer(reply.uInfo, false);
    RefreshBase();
    if (const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find()) workshop->SetWeapon();
}

void ServerApiClient::FinishUpgradeWeapon(const std::string& weaponID) {
    Popups::CloseGemPrice();
    HTTPRequestFinishWeapon request;
    request.WeaponID = weaponID;
    Send("/FinishUpgradeWeapon", request);
}

void Replies::FinishUpgradeWeapon(Client& client, const HTTPResponseUpgradeWeapon& reply) {
    client.UserInfo->MergeFromServer(reply.uInfo, false);
    RefreshBuilding("B_WeaponWorkshop");
    const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find();
    if (workshop && workshop->IsWeaponListShown()) workshop->SetWeapon();
    CancelNotification(NotificationId::UpgradeWeapon);
}

void ServerApiClient::CraftWeapon(const std::string& craftCodeName, int level, int baseLevel,
                                  bool isInstant) {
    AnalyticsTracker::LogCraftWeapon(craftCodeName, level, baseLevel);
    HTTPRequestCraftVehicle request;
    request.CraftCodeName = craftCodeName;
    request.Level = level;
    request.BaseLevel = baseLevel;
    request.IsInstant = isInstant;
    Send("/CraftWeapon", request);
}

void Replies::CraftWeapon(Client& client, const HTTPResponseCraftWeapon& reply) {
    RefreshBase();
    const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find();
    if (workshop) workshop->SetCraft();
    const std::string step = client.UserInfo->Gamer->CurTut;
    if (IsStep(step, {"Tutorial_65", "Tutorial_89"}) && workshop && workshop->IsCraftShown() &&
        ScreenManager::instance().CurrentScreen() == GAME_SCREEN::WeaponWorkshopScreen)
        OpenTutorial(step);
    if (reply.IsInstant && reply.weapon)
        Single<Session>().GetEffects().ShowNotice("Mes_FinishCraftWeapon", reply.weapon->WeaponName);
}

void ServerApiClient::FinishCraftWeapon(const std::string& id, bool showLoading) {
    Popups::CloseGemPrice();
    HTTPRequestFinishCraft request;
    request.Id = id;
    Send("/FinishCraftWeapon", request, showLoading);
}

void Replies::FinishCraftWeapon(Client& client, const HTTPResponseCraftWeapon&) {
    RefreshBuilding("B_WeaponWorkshop");
    CancelNotification(NotificationId::CraftWeapon);
    const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find();
    if (workshop && workshop->IsCraftShown()) workshop->SetCraft();

    UserInfo& user = *client.UserInfo;
    const std::string step = Single<Session>().GetEffects().GetOpenTutorial();
    if (IsStep(step, {"Tutorial_65", "Tutorial_89"})) {
        user.Gamer->CurTut = step == "Tutorial_65" ? "Tutorial_66" : "Tutorial_90";
        OpenTutorial(user.Gamer->CurTut);
    } else if (IsStep(step, {"Tutorial_65_Confirm", "Tutorial_89_Confirm"})) {
        FinishOpenTutorial(user);
    }
}

void ServerApiClient::RecycleWeapon(const List<std::string>& weaponIDs,
                                    const List<Shared<PhanThuong>>& blueprints) {
    HTTPRequestRecycle request;
    request.lWData = weaponIDs;
    request.ListBlueprint = blueprints;
    Send("/RecycleWeapon", request);
}

void Replies::RecycleWeapon(Client& client, const HTTPResponseBase& reply) {
    client.UserInfo->MergeFromServer(reply.uInfo, false);
    OpenWonBoxes(reply);
    if (const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find()) workshop->SetRecycle();
}

void ServerApiClient::UnNewWeapon(const std::string& id) {
    HTTPRequestUnNewItem request;
    request.Id = id;
    Send("/UnNewWeapon", request);
}

// --- vehicles

void ServerApiClient::CraftVehicle(const std::string& craftCodeName, int level, int baseLevel,
                                   bool isInstant) {
    AnalyticsTracker::LogCraftVehicle(craftCodeName, level);
    HTTPRequestCraftVehicle request;
    request.CraftCodeName = craftCodeName;
    request.Level = level;
    request.BaseLevel = baseLevel;
    request.IsInstant = isInstant;
    Send("/CraftVehicle", request);
}

void Replies::FinishCraftVehicle(Client&, const HTTPResponseCraftVehicle& reply) {
    CancelNotification(NotificationId::CraftVehicle);
    if (reply.vehicle && reply.IsInstant)
        Single<Session>().GetEffects().ShowNotice("Mes_FinishCraftVehicle", reply.vehicle->Name);
    RefreshBuilding("B_Vehicle");
    const Ref<VehicleWorkshopView> workshop = VehicleWorkshopView::Find();
    if (workshop && workshop->IsCraftShown()) workshop->SelectTab(VehicleWorkshopView::ETabVW::Craft, true);
}

void Replies::CraftVehicle(Client& client, const HTTPResponseCraftVehicle& reply) {
    FinishCraftVehicle(client, reply);
    const Ref<VehicleWorkshopView> workshop = VehicleWorkshopView::Find();
    if (client.UserInfo->Gamer->CurTut == "Tutorial_80" && workshop && workshop->IsCraftShown() &&
        ScreenManager::instance().CurrentScreen() == GAME_SCREEN::VehicleWorkshopScreen)
        OpenTutorial("Tutorial_80");
}

void ServerApiClient::FinishCraftVehicle(const std::string& id, bool showLoading) {
    Popups::CloseGemPrice();
    HTTPRequestFinishCraft request;
    request.Id = id;
    Send("/FinishCraftVehicle", request, showLoading);
}

void ServerApiClient::UpgradeVehicle(const std::string& vehicleID, bool isFinishNow) {
    HTTPRequestUpdateVehicleInfo request;
    request.VehicleID = vehicleID;
    request.isFinishNow = isFinishNow;
    Send("/UpgradeVehicle", request);
}

void Replies::UpgradeVehicle(Client&, const HTTPResponseUpdateVehicleInfo&) {
    RefreshBuilding("B_Vehicle");
    if (const Ref<VehicleWorkshopView> workshop = VehicleWorkshopView::Find())
        workshop->SelectTab(VehicleWorkshopView::ETabVW::Vehicle, true);
}

void ServerApiClient::FinishUpgradeVehicle(const std::string& vehicleID, bool showLoading) {
    Popups::CloseGemPrice();
    HTTPRequestUpdateVehicleInfo request;
    request.VehicleID = vehicleID;
    Send("/FinishUpgradeVehicle", request, showLoading);
}

void Replies::FinishUpgradeVehicle(Client& client, const HTTPResponseUpdateVehicleInfo& reply) {
    UpgradeVehicle(client, reply);
    CancelNotification(NotificationId::UpgradeVehicle);
}

void ServerApiClient::UnNewVehicle(const std::string& id) {
    HTTPRequestUnNewItem request;
    request.Id = id;
    Send("/UnNewVehicle", request);
}

}  // namespace rovane
