/*
 * Lists a player's weapons by their state and runs their crafting, upgrading, recycling and giving
 * away. The checks return a refusal text, empty when nothing stands in the way, and those for
 * crafting and upgrading add the requirement. Timed work is written into the weapon as NextLevel
 * and FinishTime and is completed by a later call; an instant upgrade pays in gems and raises the
 * level at once.
 */
#include <algorithm>

#include "core/CodeName.h"
#include "core/Format.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "profile/rules/Trade.h"

// The weapon workshop. `Trade.h` has what it shares with that for vehicles.
namespace rovane {

List<Shared<WeaponData>> UserInfo::GetOwnedWeapons() const {
    return FindAll(*this, IsOwned<WeaponData>);
}
List<Shared<WeaponData>> UserInfo::GetCraftingWeapons() const {
    return FindAll(*this, IsCrafting<WeaponData>);
}
List<Shared<WeaponData>> UserInfo::GetUpgradingWeapons() const {
    return FindAll(*this, IsUpgrading<WeaponData>);
}

// The first weapon whose upgrade still runs by the server's clock, or null. One whose time is up
// but which hasn't been finished yet is passed over.
Shared<WeaponData> UserInfo::FindUpgradingWeapon() const {
    const DateTime now = ServerNow();
    for (const Shared<WeaponData>& each : ListWeapon)
        if (IsUpgrading(*each) && each->FinishTime > now) return each;
    return nullptr;
}

// At least one owned weapon must stay behind. With A and B owned, giving A is fine because B is
// kept; giving both is refused. An empty list passes, even for a player who owns nothing.
std::string UserInfo::CheckGiveWeapons(const List<std::string>& ids) const {
    const List<Shared<WeaponData>> owned = GetOwnedWeapons();
    const auto isKept = [&ids](const Shared<WeaponData>& each) { return !ids.Contains(each->WeaponID); };
    return ids.IsEmpty() || std::any_of(owned.begin(), owned.end(), isKept) ? "" : "Mes_LastWeapon"_text;
}

// The first id that fails decides the answer: it must be owned, outside the default formation and
// without running work. Only then is the list as a whole tested for leaving a weapon over.
std::string UserInfo::CheckRecycleWeapons(const List<std::string>& ids) {
    const List<Shared<WeaponData>> owned = GetOwnedWeapons();
    const Column& column = GetDefaultFormation();
    for (const std::string& id : ids) {
        const Shared<WeaponData> weapon = FindById(&WeaponData::WeaponID, id, owned);
        if (!weapon) return "Mes_InvalidRequest"_text;
        if (weapon->IsWeaponInUsed(column)) return "Mes_CantRecycleWeaponInDoiHinh"_text;
        if (weapon->FinishTime > ServerNow()) return "Mes_CantRecycleWeaponUpgrading"_text;
    }
    return CheckGiveWeapons(ids);
}

UserInfo::WorkCheck UserInfo::CheckCraftWeapon(const std::string& code, int level, int baseLevel,
                                               bool allowsSeveral) const {
    // Unless several are allowed, a weapon in crafting blocks the next one whatever its FinishTime
    // says.
    if (!allowsSeveral && HasAny(*this, IsCrafting<WeaponData>)) return {"Mes_ChiCraftDc1Weapon"_text};
    const Shared<RequirementInfo> requirement =
        Single<GameConfig>().GetCraftRequirement(code, level, baseLevel);
    if (!requirement) return {"Mes_InvalidRequest"_text};
    const bool hasWorkshop = HasWorkshop<WeaponData>(*this, requirement->WorkShopLvl);
    // Also when the workshop is too low the requirement goes back, so the caller can still read
    // what was asked for.
    return {hasWorkshop ? "" : "Mes_LevelWeaponWorkShopInvalid"_text, requirement};
}

// Mind the order: baseLevel comes before level here, but after it in CheckCraftWeapon, and both
// are int. The weapon isn't added to ListWeapon by this method.
Shared<WeaponData> UserInfo::CreateCraftingWeapon(const std::string& code, int baseLevel, int level,
                                                  float seconds) const {
    const auto weapon = New<WeaponData>();
    weapon->GID = GID;
    weapon->WeaponName = code;
    weapon->BaseLevel = baseLevel;
    weapon->Level = 0;
    weapon->NextLevel = level;
    weapon->FinishTime = ServerNow() + TimeSpan::FromSeconds(seconds);
    return weapon;
}

UserInfo::Work<WeaponData> UserInfo::FinishCraftWeapon(const Shared<WeaponData>& weapon) {
    if (!weapon) return {"Mes_InvalidRequest"_text};
    return Complete(*this, weapon, true, "Mes_FinishCraftWeapon"_text);
}

UserInfo::Work<WeaponData> UserInfo::FinishUpgradeWeapon(const std::string& id) {
    return FinishUpgrade<WeaponData>(*this, id, "Mes_FinishUpgradeWeapon"_text);
}

UserInfo::WorkCheck UserInfo::CheckUpgradeWeapon(const Shared<WeaponData>& weapon, bool isInstant) const {
    WorkCheck check = CheckUpgrade(*this, weapon, isInstant);
    // The blueprint's level limits how far a weapon gets.
    if (check.refusal.empty() && weapon->IsAtLimit()) check.refusal = "Mes_WeaponMaxLevel"_text;
    return check;
}

bool UserInfo::CanUpgradeWeapon(const Shared<WeaponData>& weapon) const {
    const WorkCheck check = CheckUpgradeWeapon(weapon, false);
    // CanAfford comes second because the requirement is read only once the check has passed.
    return check.refusal.empty() && CanAfford(check.requirement->ListComponent);
}

UserInfo::Work<WeaponData> UserInfo::UpgradeWeapon(const std::string& id, bool isInstant) {
    const Shared<WeaponData> weapon = FindById(&WeaponData::WeaponID, id, ListWeapon);
    WorkCheck check = CheckUpgradeWeapon(weapon, isInstant);
    Work<WeaponData> work{check.refusal, weapon, check.requirement};
    if (!work.refusal.empty()) return work;

    Effects& effects = Single<Session>().GetEffects();
    RequirementInfo& requirement = *work.requirement;
    if (isInstant) {
        // Gems stand for the parts as well as for the time.
        const int price = GameConfig::GetGemCost(requirement.ListComponent, requirement.Time);
        // From here on the list names what is really paid: the gems, or nothing when the price is
        // 0. The refresh of the top bar below depends on it.
        requirement.ListComponent = List<Shared<PhanThuong>>::Empty();
        if (price > 0) {
            requirement.ListComponent.Add(PhanThuong::Make(LoaiPhanThuong::Gem, price));
            work.refusal = PayCost({.gems = price});
            if (!work.refusal.empty()) return work;
            // The level hasn't risen yet, so the log adds 1: a weapon going from 4 to 5 is logged
            // with 5.
            effects.LogGoldOutcome(
                price, Format("Instant upgrade weapon {0}_{1}", weapon->WeaponName, weapon->Level + 1));
        }
        // Nothing is left to wait for, so the marks of timed work are cleared. The level must rise
        // before the next lines, since the experience is looked up for the level just reached.
        weapon->NextLevel = 0;
        ++weapon->Level;
        weapon->FinishTime = DateTime();
        work.exp = Single<GameConfig>().GetUpgradeExp(weapon->WeaponName, weapon->Level);
        ApplyRewards({.exp = work.exp});
        effects.ShowNotice("Mes_FinishUpgradeWeapon"_text, weapon->WeaponName);
    } else {
        work.refusal = StartUpgrade(*this, *weapon, requirement);
        if (!work.refusal.empty()) return work;
    }
    // Reached only when the upgrade was paid and done or started; each refusal has returned
    // before.
    weapon->IsNew = false;
    if (!requirement.ListComponent.IsEmpty()) effects.RefreshTopBar(true);
    return work;
}

bool UserInfo::HasCraftableWeapon() const {
    return HasCraftable<WeaponData>(*this);
}
bool UserInfo::HasUpgradableWeapon() const {
    return HasUpgradable<WeaponData>(*this);
}

}  // namespace rovane
