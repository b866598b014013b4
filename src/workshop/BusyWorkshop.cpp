/*
 * Answers whether a workshop has work running and, if so, opens the gem popup that can end it. The
 * cases differ only in the list to ask, the question, the sign to show and the service call that
 * ends the work, so these are handed to one template, Offer. OfferToFinishWork tries crafting
 * before improving, and OfferToFinishFirst puts the upgrade of the building itself after both;
 * each stops at the first offer, so one call opens one popup at most. A true answer tells the
 * caller to stop, because the callbacks finish only the old work.
 */
#include "workshop/BusyWorkshop.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/BuildingInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/GemInstantPopup.h"

namespace rovane {

static ServerApiClient& Client() {
    return *ServerApiClient::Instance();
}

// A weapon whose Level is still 0 is shown with its base level: Level 0 and BaseLevel 3 give a
// sign of level 3.
static Shared<PhanThuong> MakeSign(LoaiPhanThuong kind, const WeaponData& weapon) {
    const Shared<PhanThuong> sign = PhanThuong::Make(kind, 1, weapon.WeaponName);
    sign->BaseLevel = weapon.BaseLevel;
    sign->Level = weapon.Level ? weapon.Level : weapon.BaseLevel;
    return sign;
}
// A vehicle without a level yet is shown with the one it is getting: Level 0 and NextLevel 1 give
// 1.
static Shared<PhanThuong> MakeSign(LoaiPhanThuong kind, const VehicleData& vehicle) {
    const Shared<PhanThuong> sign = PhanThuong::Make(kind, 1, vehicle.Name);
    sign->Level = vehicle.Level ? vehicle.Level : vehicle.NextLevel;
    return sign;
}

template <class Item>
using Works = List<Shared<Item>> (UserInfo::*)() const;

// Handles the first of the running items and returns false, without a popup, when there are none.
// `finish` is a plain function pointer, so the lambdas passed in cannot capture anything and must
// take the id from the item they are given.
template <class Item>
static bool Offer(Works<Item> works, const char* question, LoaiPhanThuong kind, void (*finish)(const Item&)) {
    const List<Shared<Item>> running = (User().*works)();
    if (running.IsEmpty()) return false;
    // Looked up again: what has just begun gets its id from the service while the question stands.
    const auto finishFirst = [works, finish] {
        const List<Shared<Item>> stillRunning = (User().*works)();
        // Nothing is sent if the list has become empty by the time the player answers.
        if (!stillRunning.IsEmpty()) finish(*stillRunning.First());
    };
    // The reference holds only as long as `running` does; the callback therefore looks the item up
    // itself instead of capturing it.
    const Item& first = *running.First();
    GemInstantPopup::OfferToFinish(L(question), MakeSign(kind, first), first.FinishTime, finishFirst);
    return true;
}

bool OfferToFinishWork(const std::string& workshop) {
    if (workshop == "B_WeaponWorkshop"_building)
        return Offer<WeaponData>(
                   &UserInfo::GetCraftingWeapons, "Mes_FinishCurrentCraftWeapon"_text,
                   LoaiPhanThuong::BluePrints,
                   [](const WeaponData& made) { Client().FinishCraftWeapon(made.WeaponID, true); }) ||
               Offer<WeaponData>(&UserInfo::GetUpgradingWeapons, "Mes_FinishCurrentUpgradeWeapon"_text,
                                 LoaiPhanThuong::Weapon, [](const WeaponData& improved) {
                                     Client().FinishUpgradeWeapon(improved.WeaponID);
                                 });
    if (workshop == "B_Vehicle"_building)
        return Offer<VehicleData>(
                   &UserInfo::GetCraftingVehicles, "Mes_FinishCurrentCraftVehicle"_text,
                   LoaiPhanThuong::BluePrints,
                   [](const VehicleData& made) { Client().FinishCraftVehicle(made.ID, true); }) ||
               Offer<VehicleData>(&UserInfo::GetUpgradingVehicles, "Mes_FinishCurrentUpgradeVehicle"_text,
                                  LoaiPhanThuong::Vehicle, [](const VehicleData& improved) {
                                      Client().FinishUpgradeVehicle(improved.ID, true);
                                  });
    return false;
}

bool OfferToFinishFirst(const std::string& workshop) {
    if (OfferToFinishWork(workshop)) return true;
    const Shared<BuildingInfo> building = User().FindBuilding(workshop);
    // An end time equal to the present already counts as over, so a building that is just done
    // makes no offer.
    if (!building || building->EndBuildingTime <= ServerNow()) return false;
    // The id is copied into the callback, which then does not depend on the building's record.
    GemInstantPopup::OfferToFinish(
        L("Mes_NeedFinishUpgradeBuildingFirst"_text, GameConfig::GetDisplayName(workshop)), nullptr,
        building->EndBuildingTime, [id = building->ID] { Client().FinishBuilding(id); });
    return true;
}

void ShowLocked(const Ref<Object>& button, bool isLocked) {
    // A button without a Sprite of its own is left as it is.
    if (const Ref<Sprite> box = button->Get<Sprite>()) box->isGrey = isLocked;
}

}  // namespace rovane
