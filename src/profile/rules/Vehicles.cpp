/*
 * Tells which of a player's vehicles are owned, being crafted or being upgraded, and carries out
 * their crafting, upgrading and repair. The checks change nothing: they return a refusal text,
 * empty when the work may go on, along with the requirement it was measured by. The methods that
 * act return such a refusal next to the vehicle. How far the work has got is kept in the vehicle,
 * in Level, NextLevel and FinishTime.
 */
#include "core/CodeName.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "profile/rules/Trade.h"

// The vehicle workshop. `Trade.h` has what it shares with that for weapons.
namespace rovane {

List<Shared<VehicleData>> UserInfo::GetOwnedVehicles() const {
    return FindAll(*this, IsOwned<VehicleData>);
}
List<Shared<VehicleData>> UserInfo::GetCraftingVehicles() const {
    return FindAll(*this, IsCrafting<VehicleData>);
}
List<Shared<VehicleData>> UserInfo::GetUpgradingVehicles() const {
    return FindAll(*this, IsUpgrading<VehicleData>);
}

UserInfo::WorkCheck UserInfo::CheckCraftVehicle(const std::string& code, int level, int baseLevel,
                                                bool isInstant) const {
    if (!isInstant) {
        // Not only crafting counts: whichever vehicle has a FinishTime still ahead blocks a new
        // one. An instant request skips this test.
        const DateTime now = ServerNow();
        for (const Shared<VehicleData>& each : ListVehicle)
            if (each->FinishTime > now) return {"Mess_KhongTheCraftNhieuXeCungLuc"_text};
    }
    const Shared<RequirementInfo> requirement =
        Single<GameConfig>().GetCraftRequirement(code, level, baseLevel);
    if (!requirement) return {"Mes_InvalidRequest"_text};
    if (!HasWorkshop<VehicleData>(*this, requirement->WorkShopLvl))
        return {"NotEnoughVehicleBuilding"_text, requirement};
    return {isInstant ? "Mes_InvalidRequest"_text : "", requirement};
}

// Only builds the vehicle and doesn't put it into ListVehicle. Level stays 0 while NextLevel holds
// the goal: for level 3 and 60 seconds it has Level 0, NextLevel 3 and a FinishTime one minute
// after the server's present time.
Shared<VehicleData> UserInfo::CreateCraftingVehicle(const std::string& code, int level, float seconds) const {
    const auto vehicle = New<VehicleData>(code);
    vehicle->GID = GID;
    vehicle->Level = 0;
    vehicle->NextLevel = level;
    vehicle->HP = 100;
    vehicle->FinishTime = ServerNow() + TimeSpan::FromSeconds(seconds);
    return vehicle;
}

UserInfo::Work<VehicleData> UserInfo::FinishCraftVehicle(const std::string& id) {
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, id, ListVehicle);
    if (!vehicle) return {"Mes_InvalidRequest"_text};
    return Complete(*this, vehicle, true, "Mes_FinishCraftVehicle"_text);
}

UserInfo::Work<VehicleData> UserInfo::FinishUpgradeVehicle(const std::string& id) {
    return FinishUpgrade<VehicleData>(*this, id, "Mes_FinishUpgradeVehicle"_text);
}

UserInfo::WorkCheck UserInfo::CheckUpgradeVehicle(const Shared<VehicleData>& vehicle, bool isInstant) const {
    return CheckUpgrade(*this, vehicle, isInstant);
}

bool UserInfo::CanUpgradeVehicle(const Shared<VehicleData>& vehicle) const {
    const WorkCheck check = CheckUpgradeVehicle(vehicle, false);
    // The requirement may be read only after an empty refusal, so the order of these two tests
    // matters.
    return check.refusal.empty() && CanAfford(check.requirement->ListComponent);
}

UserInfo::Work<VehicleData> UserInfo::UpgradeVehicle(const std::string& id, bool isInstant) {
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, id, ListVehicle);
    const WorkCheck check = CheckUpgradeVehicle(vehicle, isInstant);
    Work<VehicleData> work{check.refusal, vehicle, check.requirement};
    // Each step runs only while the refusal is empty, so the first reason stays. An instant
    // upgrade stops here even after a passed check; StartUpgrade sees only timed ones.
    if (work.refusal.empty() && isInstant) work.refusal = "Mes_NotEnoughResource"_text;
    if (work.refusal.empty()) work.refusal = StartUpgrade(*this, *vehicle, *check.requirement);
    if (work.refusal.empty() && !check.requirement->ListComponent.IsEmpty())
        Single<Session>().GetEffects().RefreshTopBar(true);
    return work;
}

UserInfo::Work<VehicleData> UserInfo::RepairVehicle(const std::string& id) {
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, id, ListVehicle);
    if (!vehicle || vehicle->HP > 99) return {"Mes_InvalidRequest"_text};
    // Payment comes first: when it is refused, HP stays as it was. A vehicle at 99 can still be
    // repaired, one at 100 can't.
    Work<VehicleData> work{PayCost({.food = GameConfig::GetHalfRemainder(vehicle->HP)}), vehicle};
    if (work.refusal.empty()) vehicle->HP = 100;
    return work;
}

bool UserInfo::HasCraftableVehicle() const {
    return HasCraftable<VehicleData>(*this);
}
bool UserInfo::HasUpgradableVehicle() const {
    return HasUpgradable<VehicleData>(*this);
}

}  // namespace rovane
