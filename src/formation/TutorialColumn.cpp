#include "formation/TutorialColumn.h"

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

static void Arm(const UserInfo& user, VehicleDoiHinhInfo& vehicle) {
    List<std::string> taken = List<std::string>::Empty();
    const char* const kinds[] = {"BLUNT", "BLUNT", "HUNT", "HAND"};
    for (int seat = 0; seat < std::min(4, vehicle.ListSolider.Count()); ++seat)
        for (const Shared<WeaponData>& weapon : user.ListWeapon) {
            if (!weapon->WeaponName.starts_with(kinds[seat]) || taken.Contains(weapon->WeaponID)) continue;
            vehicle.ListSolider[seat]->WeaponID = weapon->WeaponID;
            taken.Add(weapon->WeaponID);
            break;
        }
}

static Column MakeColumn(UserInfo& user, LessonColumn kind) {
    if (kind == LessonColumn::FirstPair) {
        user.SetCachedFormation(nullptr);  // what is saved counts
        const Column saved = user.GetDefaultFormation();
        return saved.Count() >= 3 ? Column{saved[0], saved[1]} : nullptr;
    }
    if (kind != LessonColumn::Unarmed && kind != LessonColumn::Armed) return nullptr;
    const Shared<VehicleDoiHinhInfo> vehicle = MakeFirstVehicle(user);
    if (!vehicle) return nullptr;
    if (kind == LessonColumn::Armed) Arm(user, *vehicle);
    return {vehicle};
}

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
