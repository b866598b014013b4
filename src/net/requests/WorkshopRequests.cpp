/*
 * Starts, upgrades, finishes and recycles weapons and vehicles on the server. Starting a craft is
 * logged as it is asked for; its reply may move the tutorial on and tells the player of an instant
 * craft. The finishing calls close the gem price popup before they send, and their replies cancel
 * the notification that would have announced the end. Weapon and vehicle calls partly share
 * request types, so the entry of Requests given to Send tells them apart.
 */
#include "core/CodeName.h"
#include "core/Host.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/AnalyticsTracker.h"
#include "net/Send.h"
#include "net/requests/CancelNotification.h"
#include "net/requests/OpenBoxes.h"
#include "profile/Session.h"
#include "profile/rules/Tutorial.h"
#include "ui/views/Popups.h"
#include "ui/views/WorkshopViews.h"

// Weapon and vehicle workshop.
namespace rovane {

// --- weapons

void ServerApiClient::UpgradeWeapon(const std::string& weaponID, bool isFinishNow) {
    HTTPRequestUpgradeWeapon request;
    request.WeaponID = weaponID;
    request.isFinishNow = isFinishNow;
    Send(Requests::UpgradeWeapon, request, {}, Way::Own);
}

void ServerApiClient::FinishUpgradeWeapon(const std::string& weaponID) {
    Popups::CloseGemPrice();
    HTTPRequestFinishWeapon request;
    request.WeaponID = weaponID;
    Send(Requests::FinishUpgradeWeapon, request, Replies::FinishUpgradeWeapon, Way::Own);
}

// Waits for the reply: if none comes, the notification stays scheduled.
void Replies::FinishUpgradeWeapon(Client&, const HTTPResponseUpgradeWeapon&) {
    CancelNotification(NotificationId::UpgradeWeapon);
}

void ServerApiClient::CraftWeapon(const std::string& craftCodeName, int level, int baseLevel,
                                  bool isInstant) {
    // Logged before sending, so a craft that the server refuses is counted as well.
    AnalyticsTracker::LogCraftWeapon(craftCodeName, level, baseLevel);
    // Weapons travel in the vehicle's request type, with the same four fields filled;
    // Requests::CraftWeapon sets them apart.
    HTTPRequestCraftVehicle request;
    request.CraftCodeName = craftCodeName;
    request.Level = level;
    request.BaseLevel = baseLevel;
    request.IsInstant = isInstant;
    Send(Requests::CraftWeapon, request, Replies::CraftWeapon, Way::Covered);
}

void Replies::CraftWeapon(Client& client, const HTTPResponseCraftWeapon& reply) {
    const Ref<WeaponWorkshopView> workshop = WeaponWorkshopView::Find();
    UserInfo& user = *client.UserInfo;
    // The tutorial moves on only while the craft view is in front of the player. Find may give
    // nothing here, so the view is checked before it is asked.
    if (workshop && workshop->IsCraftShown() &&
        ScreenManager::instance().CurrentScreen() == GAME_SCREEN::WeaponWorkshopScreen)
        GoOnAfter(Deed::WeaponBegun, user, user.Gamer->CurTut);
    // A craft that takes time gives no notice, nor does an instant one whose reply lacks the
    // weapon, since its name is needed.
    if (reply.IsInstant && reply.weapon)
        Single<Session>().GetEffects().ShowNotice("Mes_FinishCraftWeapon"_text, reply.weapon->WeaponName);
}

void ServerApiClient::FinishCraftWeapon(const std::string& id, bool showLoading) {
    Popups::CloseGemPrice();
    HTTPRequestFinishCraft request;
    request.Id = id;
    Send(Requests::FinishCraftWeapon, request, Replies::FinishCraftWeapon, Way::Covering(showLoading));
}

void Replies::FinishCraftWeapon(Client& client, const HTTPResponseCraftWeapon&) {
    CancelNotification(NotificationId::CraftWeapon);
    // The step is read from the open tutorial, whereas CraftWeapon passes the player's CurTut.
    GoOnAfter(Deed::WeaponMade, *client.UserInfo, Single<Session>().GetEffects().GetOpenTutorial());
}

void ServerApiClient::RecycleWeapon(const List<std::string>& weaponIDs,
                                    const List<Shared<PhanThuong>>& blueprints) {
    HTTPRequestRecycle request;
    request.lWData = weaponIDs;
    request.ListBlueprint = blueprints;
    Send(Requests::RecycleWeapon, request, Replies::RecycleWeapon, Way::Covered | Way::Own);
}

void Replies::RecycleWeapon(Client&, const HTTPResponseBase&) {
    // What recycling yields is looked for among the won boxes, not in the reply.
    OpenWonBoxes();
}

void ServerApiClient::UnNewWeapon(const std::string& id) {
    HTTPRequestUnNewItem request;
    request.Id = id;
    Send(Requests::UnNewWeapon, request);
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
    Send(Requests::CraftVehicle, request, Replies::CraftVehicle, Way::Covered);
}

// Serves two replies: its own, and the one to CraftVehicle, which calls it first. The notice needs
// both the vehicle and IsInstant, so a finish that reports IsInstant as false only cancels the
// notification.
void Replies::FinishCraftVehicle(Client&, const HTTPResponseCraftVehicle& reply) {
    CancelNotification(NotificationId::CraftVehicle);
    if (reply.vehicle && reply.IsInstant)
        Single<Session>().GetEffects().ShowNotice("Mes_FinishCraftVehicle"_text, reply.vehicle->Name);
}

void Replies::CraftVehicle(Client& client, const HTTPResponseCraftVehicle& reply) {
    FinishCraftVehicle(client, reply);
    UserInfo& user = *client.UserInfo;
    // The order matters: this Find loads the view, so the screen is compared first to keep a late
    // reply from loading the workshop while the player is elsewhere.
    if (ScreenManager::instance().CurrentScreen() == GAME_SCREEN::VehicleWorkshopScreen &&
        VehicleWorkshopView::Find()->IsCraftShown())
        GoOnAfter(Deed::VehicleBegun, user, user.Gamer->CurTut);
}

void ServerApiClient::FinishCraftVehicle(const std::string& id, bool showLoading) {
    Popups::CloseGemPrice();
    HTTPRequestFinishCraft request;
    request.Id = id;
    Send(Requests::FinishCraftVehicle, request, Replies::FinishCraftVehicle, Way::Covering(showLoading));
}

void ServerApiClient::UpgradeVehicle(const std::string& vehicleID, bool isFinishNow) {
    HTTPRequestUpdateVehicleInfo request;
    request.VehicleID = vehicleID;
    request.isFinishNow = isFinishNow;
    Send(Requests::UpgradeVehicle, request);
}

void ServerApiClient::FinishUpgradeVehicle(const std::string& vehicleID, bool showLoading) {
    Popups::CloseGemPrice();
    // Same type as in UpgradeVehicle, but isFinishNow is left at its default; the choice of
    // request already says what is meant.
    HTTPRequestUpdateVehicleInfo request;
    request.VehicleID = vehicleID;
    Send(Requests::FinishUpgradeVehicle, request, Replies::FinishUpgradeVehicle, Way::Covering(showLoading));
}

void Replies::FinishUpgradeVehicle(Client&, const HTTPResponseUpdateVehicleInfo&) {
    CancelNotification(NotificationId::UpgradeVehicle);
}

void ServerApiClient::UnNewVehicle(const std::string& id) {
    HTTPRequestUnNewItem request;
    request.Id = id;
    Send(Requests::UnNewVehicle, request);
}

}  // namespace rovane
