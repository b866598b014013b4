#include "service/Rewards.h"

#include "core/Clock.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/Account.h"

namespace rovane {

void UpdateCapacities(UserInfo& user) {
    user.Gamer->MaxFood = user.GetBuildingValue("B_FoodStorage");
    user.Gamer->MaxSurvivor = int(user.GetBuildingValue("B_Tent"));
}

static void AddWeapon(Account& account, const PhanThuong& reward) {
    const auto weapon = New<WeaponData>();
    weapon->GID = account.gid;
    weapon->WeaponID = account.NewId();
    weapon->WeaponName = reward.Name;
    weapon->Level = reward.Level;
    weapon->BaseLevel = reward.BaseLevel > 0 ? reward.BaseLevel : reward.Level;
    account.user->ListWeapon.Add(weapon);
}

static void AddVehicle(Account& account, const PhanThuong& reward) {
    const auto vehicle = New<VehicleData>(reward.Name);
    vehicle->GID = account.gid;
    vehicle->ID = account.NewId();
    vehicle->Level = reward.Level;
    vehicle->HP = 100;
    account.user->ListVehicle.Add(vehicle);
}

void Pay(Account& account, const List<Shared<PhanThuong>>& rewards) {
    account.user->ApplyRewardList(rewards);
    for (const Shared<PhanThuong>& reward : rewards) {
        for (std::int64_t i = 0; i < reward->Count; ++i) {
            if (reward->Loai == LoaiPhanThuong::Weapon) AddWeapon(account, *reward);
            if (reward->Loai == LoaiPhanThuong::Vehicle) AddVehicle(account, *reward);
        }
    }
}

}  // namespace rovane
