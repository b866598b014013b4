/*
 * Works out prices and returns from the game's tables: crafting, upgrading and repairing, gems in
 * place of goods or waiting, selling and recycling. Crafting and weapon recycling both build on
 * the upgrade steps, which are found by index, one below the level they lead to. Some methods hand
 * out the tables' own records and others build new ones, so check which it is before changing a
 * result. The last part merges lists of rewards and checks their names against the tables.
 */
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/CraftCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/VPTTConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/VehicleData.h"

// What actions need and what things are worth.
namespace rovane {

using Reward = Shared<PhanThuong>;

// Needs a craft row, an upgrade step or both; with neither there is no price. For level 5 the
// upgrade step is the one at index 4.
Shared<RequirementInfo> GameConfig::GetCraftRequirement(const std::string& code, int level,
                                                        int baseLevel) const {
    const Shared<CraftCfg> craft = m_craftCfg.Find(code);
    const auto rows = craft ? craft->CraftInfoCfg : nullptr;
    // Rows are keyed by base level, and the wanted level is the second try. With base level 3 and
    // level 5 but only a row "5", the blueprint must have base level 5. With no row at all it must
    // have base level 0.
    if (!rows.Has(std::to_string(baseLevel))) baseLevel = level;
    const Shared<RequirementInfo> row = rows.Find(std::to_string(baseLevel));
    if (!row) baseLevel = 0;

    // Whoever crafts a high level also pays the last step up to it.
    const Shared<RequirementInfo> upgrade = m_weaponCfg.Has(code)
                                                ? GetWeaponUpgradeRequirement(code, level - 1)
                                            : m_vehicleCfg.Has(code) ? GetUpgradeRequirement(code, level - 1)
                                                                     : nullptr;
    if (!row && !upgrade) return nullptr;
    // Copied because the row belongs to the tables. Merging into it or adding the blueprint
    // directly would raise the price with every call.
    const Shared<RequirementInfo> needed = (row ? row : upgrade)->Clone();
    if (row && upgrade) needed->Merge(*upgrade);

    const Reward blueprint = PhanThuong::Make(LoaiPhanThuong::BluePrints, 1, code);
    blueprint->Level = level;
    blueprint->BaseLevel = baseLevel;
    needed->ListComponent.Add(blueprint);
    return needed;
}

// Weapons name their upgrade table in `UpgradeCodeName`, so several can share one; vehicles are
// looked up by their own code.
Shared<RequirementInfo> GameConfig::GetWeaponUpgradeRequirement(const std::string& code, int index) {
    const GameConfig& config = Single<GameConfig>();
    const Shared<WeaponCfg> weapon = config.m_weaponCfg.Find(code);
    return weapon ? config.GetUpgradeInfo(weapon->UpgradeCodeName, index) : nullptr;
}

Shared<RequirementInfo> GameConfig::GetUpgradeRequirement(const std::string& code, int index) {
    return Single<GameConfig>().GetUpgradeInfo(code, index);
}

// Returns the table's own record, not a copy. An index outside the list gives null, which is how
// level 0, asking for index -1, ends up without a step.
Shared<RequirementInfo> GameConfig::GetUpgradeInfo(const std::string& upgradeCode, int index) const {
    const Shared<UpgradeCfg> upgrade = m_upgradeCfg.Find(upgradeCode);
    if (!upgrade || index < 0 || index >= upgrade->ListUpgradeInfo.Count()) return nullptr;
    return upgrade->ListUpgradeInfo[index];
}

// An unknown code counts as having one level, not none.
int GameConfig::GetUpgradeLevelCount(const std::string& upgradeCode) const {
    const Shared<UpgradeCfg> upgrade = m_upgradeCfg.Find(upgradeCode);
    return upgrade && upgrade->ListUpgradeInfo ? upgrade->ListUpgradeInfo.Count() : 1;
}

// The food depends on the level alone and the time on the damage alone: level 3 costs 150 food at
// any condition.
Shared<RequirementInfo> GameConfig::GetRepairRequirement(const VehicleData& vehicle) const {
    const Shared<RequirementInfo> needed = New<RequirementInfo>();
    needed->Time = GetRepairTime(vehicle);
    needed->ListComponent = {PhanThuong::Make(LoaiPhanThuong::Food, std::int64_t(vehicle.Level) * 50)};
    return needed;
}

// From 0 at full condition up to 120 at none; 75 percent gives 30. The division must be done in
// floating point, or the time would be 0 for every condition from 1 to 100.
int GameConfig::GetRepairTime(const VehicleData& vehicle) {
    return Truncate(float(100 - vehicle.HP) / 100 * 120);
}

// Whole division drops the half: 25 percent gives 75 / 2 = 37.
int GameConfig::GetHalfRemainder(int percent) {
    return (100 - percent) / 2;
}

int GameConfig::GetVehicleCountCost(const List<Shared<VehicleData>>& vehicles) {
    return vehicles.Count() * 50;
}

int GameConfig::GetGemCost(int seconds) {
    // Each stretch has its own price a second. All in single precision, or prices would differ by a gem.
    const float s = float(seconds);
    // The number added in each stretch is the price at the end of the one before: 2 at 60 seconds,
    // 60 at 1800, 70 at 3600. Whoever changes a rate must adjust the numbers after it, or the
    // price jumps at the border. For example, 1000 seconds cost 940 * 0.0333 + 2 = 33.3, so 34
    // gems.
    if (seconds <= 30) return 0;
    if (seconds <= 60) return Ceil((s - 30) * 0.06666667f);
    if (seconds <= 1800) return Ceil((s - 60) * 0.033333335f + 2);
    if (seconds <= 3600) return Ceil((s - 1800) * 0.0055555557f + 60);
    if (seconds <= 86400) return Ceil((s - 3600) * 0.0028985508f + 70);
    if (seconds <= 604800) return Ceil((s - 86400) * 0.0014293982f + 310);
    return Ceil((s - 604800) / 1000 + 1051);
}

// Kinds of goods without a branch here, such as blueprints, add nothing, and neither do items that
// the table does not know. Fractions are summed before the total is cut: 10 scrap and 10 food make
// 1.67, so 1 gem, though each alone would cost 0. The time comes in already rounded up.
int GameConfig::GetGemCost(const List<Reward>& cost, int seconds) {
    const Dict<Shared<VPTTConfig>>& items = Single<GameConfig>().DicVPTTCfg;
    float gems = 0;
    for (const Reward& each : cost) {
        const float count = float(each->Count);
        if (each->Loai == LoaiPhanThuong::Scrap || each->Loai == LoaiPhanThuong::Food)
            gems += count * 0.08333f;
        else if (each->Loai == LoaiPhanThuong::VatPhamTieuThu && items.Has(each->Name))
            gems += count * items[each->Name]->HeSoGiaTri;
    }
    if (seconds > 0) gems += float(GetGemCost(seconds));
    return Truncate(gems);
}

// Amounts of zero or less are left out, so a negative one cannot lower the price.
int GameConfig::GetGemCost(int scrap, int food, int seconds) {
    List<Reward> cost;
    if (scrap > 0) cost.Add(PhanThuong::Make(LoaiPhanThuong::Scrap, scrap));
    if (food > 0) cost.Add(PhanThuong::Make(LoaiPhanThuong::Food, food));
    return GetGemCost(cost, seconds);
}

// Parts have a price by chapter, everything else one flat price. The total is cut, not the single
// price: 10 items at 0.25 bring 2.
int GameConfig::GetSellPrice(const std::string& code, std::int64_t count, int chapterIndex) {
    const OtherConfig& other = *Single<GameConfig>().OtherCfg;
    const bool isPart = code.find("_Part") != code.npos;
    const float price =
        isPart ? AtLevel(other.ListGiaPartTrungBinhTheoChap, chapterIndex) : other.SellingCostPerVPTT;
    return Truncate(float(count) * price);
}

Reward GameConfig::GetBlueprintRecycleReward(const std::string&, int, int count) const {
    return PhanThuong::Make(LoaiPhanThuong::Food, std::int64_t(count) * 100);
}

static Shared<PTFarmCountCfg> FindRecycleRow(const GameConfig& config, const std::string& weaponCode) {
    // The key is the code up to its first underscore: "Rifle_02" looks up "Rifle". Without an
    // underscore `find` gives `npos`, and the whole code is used.
    return config.OtherCfg->RecycleWeaponCfg.Find(weaponCode.substr(0, weaponCode.find('_')));
}

// The recycle row names the item, while the amount comes from the upgrade step of the weapon's
// level. Null means that there is no row or no such item; a count of 0 means that the step has no
// part to go by.
Reward GameConfig::GetWeaponRecycleReward(const std::string& code, int, int level) const {
    const Shared<PTFarmCountCfg> row = FindRecycleRow(*this, code);
    if (!row || !DicVPTTCfg.Has(row->Name)) return nullptr;
    const Reward reward = PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 0, row->Name);
    const Shared<RequirementInfo> upgrade = GetWeaponUpgradeRequirement(code, level - 1);
    if (!upgrade || upgrade->ListComponent.Count() < 2) return reward;
    for (const Reward& component : upgrade->ListComponent)
        if (IsPartReward(*component)) {
            // Only the first part counts, at nine tenths rounded up: 12 parts return 11.
            reward->Count = Ceil(float(component->Count) * 0.9f);
            break;
        }
    return reward;
}

// Draws the amount from the row instead of deriving it from the level. The weapon's kind must have
// a row.
Reward GameConfig::RollWeaponRecycleReward(const std::string& code) {
    const Shared<PTFarmCountCfg> row = FindRecycleRow(Single<GameConfig>(), code);
    // The draw leaves out its upper bound, so the 1 is added to make `Max` itself possible.
    const int count = GameRulesHelper::GetRandom(row->Min, row->Max + 1);
    if (row->Name == "Food") return PhanThuong::Make(LoaiPhanThuong::Food, count);
    return PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, row->Name);
}

// Gives 0 when the weapon, its base level or its level has no entry.
int GameConfig::GetTotalUpgradeFood(const std::string& code, int baseLevel, int level) const {
    const Shared<WeaponCfg> weapon = m_weaponCfg.Find(code);
    if (!weapon || baseLevel < 1 || level < 0) return 0;
    for (const Shared<TotalFoodUpgradeConfig>& row : DicTotalFoodUpgradeCfg.Find(NameOf(weapon->Rarity))) {
        if (row->BaseLevel != baseLevel) continue;
        for (const Shared<TotalFoodUpgradeConfig::UpgradeItem>& item : row->ListFoodTotal)
            if (item->Level == level)
                return Truncate(float(item->FoodCount) * (float(baseLevel - level + 3) * 0.25f + 1));
        return 0;
    }
    return 0;
}

bool GameConfig::IsBlueprintCode(const std::string& code) {
    return code.starts_with("Blue_Prints_");
}

// Goes by the name alone, whatever the kind, and also accepts "Part" without the underscore that
// `GetSellPrice` looks for.
bool GameConfig::IsPartReward(const PhanThuong& reward) {
    return reward.Name.find("Part") != reward.Name.npos;
}

// Blueprints must match in name and both levels, consumable items in name. For other kinds the
// kind is enough, so all scrap is alike.
static bool AreAlike(const PhanThuong& a, const PhanThuong& b) {
    if (a.Loai != b.Loai) return false;
    if (a.Loai == LoaiPhanThuong::BluePrints)
        return a.Name == b.Name && a.Level == b.Level && a.BaseLevel == b.BaseLevel;
    return a.Loai != LoaiPhanThuong::VatPhamTieuThu || a.Name == b.Name;
}

// Scrap 10, a weapon and scrap 5 become scrap 15 and the weapon, in order of first appearance.
// Weapons and vehicles stay single, while time and chests are dropped. Entries are copied, so
// adding up counts leaves the given rewards unchanged.
List<Shared<PhanThuong>> GameConfig::MergeRewards(const List<Shared<PhanThuong>>& rewards) {
    List<Shared<PhanThuong>> merged = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& reward : rewards) {
        switch (reward->Loai) {
            case LoaiPhanThuong::Weapon:
            case LoaiPhanThuong::Vehicle: merged.Add(reward->Clone()); break;
            case LoaiPhanThuong::Time:
            case LoaiPhanThuong::Chest: break;
            default: {
                Shared<PhanThuong> same;
                for (const Shared<PhanThuong>& each : merged)
                    if (!same && AreAlike(*each, *reward)) same = each;
                if (same)
                    same->Count += reward->Count;
                else
                    merged.Add(reward->Clone());
            }
        }
    }
    return merged;
}

// An empty text means that the name is known. Kinds without a table, such as food and scrap, pass
// unchecked.
std::string GameConfig::CheckRewardItemExists(const PhanThuong& reward) {
    const GameConfig& config = Single<GameConfig>();
    const std::string& name = reward.Name;
    switch (reward.Loai) {
        case LoaiPhanThuong::Weapon: return config.m_weaponCfg.Has(name) ? "" : "Weapon ko ton tai: " + name;
        case LoaiPhanThuong::Vehicle:
            return config.m_vehicleCfg.Has(name) ? "" : "Vehicle ko ton tai: " + name;
        case LoaiPhanThuong::VatPhamTieuThu:
            return config.DicVPTTCfg.Has(name) ? "" : "VPTT ko ton tai: " + name;
        // A blueprint carries the code of what it makes, so either table will do.
        case LoaiPhanThuong::BluePrints:
            return config.m_weaponCfg.Has(name) || config.m_vehicleCfg.Has(name)
                       ? ""
                       : "BluePrints ko ton tai: " + name;
        case LoaiPhanThuong::Chest: return config.DicRuongCfg.Has(name) ? "" : "Ruong ko ton tai: " + name;
        default: return "";
    }
}

}  // namespace rovane
