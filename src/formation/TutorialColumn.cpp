/*
 * Replaces the player's default column with one that suits the current tutorial step. The step
 * decides between the first two saved vehicles, a bare first vehicle, and the same vehicle with
 * weapons on its seats. The result goes both into the saved default entry and into the cached
 * formation, so the two agree. Steps without a column of their own write neither.
 */
#include "formation/TutorialColumn.h"

#include "data/FindById.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"

namespace rovane {

using Column = UserInfo::Column;

/// The vehicle that newcomers get. None when there is none yet.
static Shared<VehicleDoiHinhInfo> MakeFirstVehicle(const UserInfo& user) {
    for (const Shared<VehicleData>& vehicle : user.ListVehicle)
        if (vehicle->Name == "Sedan_B1") return VehicleDoiHinhInfo::CreateNewFromVehicle(*vehicle);
    return nullptr;
}

/// One weapon of each kind, on the seat of that kind or on another one that is free.
static void Arm(const UserInfo& user, const VehicleDoiHinhInfo& vehicle) {
    const char* const kinds[] = {"BLUNT", "BLUNT", "HUNT", "HAND"};
    const List<Shared<SoldierDoiHinhInfo>>& seats = vehicle.ListSolider;
    const auto findSeat = [&](const std::string& weapon) {
        const auto found = std::find_if(seats.begin(), seats.end(),
                                        [&](const auto& seat) { return seat->WeaponID == weapon; });
        return found == seats.end() ? nullptr : *found;
    };
    // Weapons already used for an earlier place. Without it both BLUNT places would settle on the
    // same weapon.
    List<std::string> counted = List<std::string>::Empty();
    for (int place = 0; place < std::min(4, seats.Count()); ++place) {
        Shared<WeaponData> chosen;
        for (const Shared<WeaponData>& weapon : user.ListWeapon) {
            if (!weapon->WeaponName.starts_with(kinds[place]) || counted.Contains(weapon->WeaponID)) continue;
            const bool isSeated = bool(findSeat(weapon->WeaponID));
            // The first match is only a fallback; a match that already sits in this vehicle
            // replaces it and ends the search, so a weapon the player has placed is not doubled by
            // a second one.
            if (!chosen || isSeated) chosen = weapon;
            if (isSeated) break;
        }
        if (!chosen) continue;
        counted.Add(chosen->WeaponID);
        const bool isFree = seats[place]->WeaponID.empty();
        // If the place is taken, the empty id finds the first free seat. With seat 0 taken by a
        // HUNT weapon and seat 1 free, the first BLUNT goes to seat 1. With no free seat it is
        // left out.
        const Shared<SoldierDoiHinhInfo> seat = isFree ? seats[place] : findSeat("");
        if (seat && !findSeat(chosen->WeaponID)) seat->WeaponID = chosen->WeaponID;
    }
}

static Column MakeColumn(UserInfo& user, LessonColumn kind) {
    if (kind == LessonColumn::FirstPair) {
        user.SetCachedFormation(nullptr);  // what is saved counts
        const Column saved = user.GetDefaultFormation();
        // Two vehicles or fewer need no cutting, so the column stays as saved.
        return saved.Count() >= 3 ? Column{saved[0], saved[1]} : nullptr;
    }
    if (kind != LessonColumn::Unarmed && kind != LessonColumn::Armed) return nullptr;
    Shared<VehicleDoiHinhInfo> vehicle = MakeFirstVehicle(user);
    if (!vehicle) return nullptr;
    if (kind == LessonColumn::Armed) {
        const Column& saved = user.GetDefaultFormation();
        const auto own = FindById(&VehicleDoiHinhInfo::VehicleID, vehicle->VehicleID, saved);
        // What he has put on a seat stays there.
        if (own) vehicle = user.BuildFormationVehicle(own->VehicleID, own->ListSolider);
        Arm(user, *vehicle);
    }
    return {vehicle};
}

// Works on the first default entry and then stops. It needs the gamer's data, which holds the
// tutorial step, and does nothing without it.
void ApplyTutorialColumn(UserInfo& user) {
    if (!user.Gamer) return;
    for (const Shared<DoiHinhInfo>& saved : user.DoiHinh) {
        if (saved->Loai != LoaiDoiHinh::Default) continue;
        const Column column = MakeColumn(user, GetLessonColumn(user.Gamer->CurTut));
        if (!column) return;
        saved->DoiHinhData = DoiHinhInfo::CreateDoiHinhInfo(column, LoaiDoiHinh::Default)->DoiHinhData;
        return user.SetCachedFormation(column);
    }
}

}  // namespace rovane
