#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"

// What actions need and what things are worth.
namespace rovane {

static bool AreAlike(const PhanThuong& a, const PhanThuong& b) {
    if (a.Loai != b.Loai) return false;
    if (a.Loai == LoaiPhanThuong::BluePrints)
        return a.Name == b.Name && a.Level == b.Level && a.BaseLevel == b.BaseLevel;
    return a.Loai != LoaiPhanThuong::VatPhamTieuThu || a.Name == b.Name;
}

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

std::string GameConfig::CheckRewardItemExists(const PhanThuong& reward) {
    const GameConfig& config = Single<GameConfig>();
    const std::string& name = reward.Name;
    switch (reward.Loai) {
        case LoaiPhanThuong::Weapon: return config.m_weaponCfg.Has(name) ? "" : "Weapon ko ton tai: " + name;
        case LoaiPhanThuong::Vehicle:
            return config.m_vehicleCfg.Has(name) ? "" : "Vehicle ko ton tai: " + name;
        case LoaiPhanThuong::VatPhamTieuThu:
            return config.DicVPTTCfg.Has(name) ? "" : "VPTT ko ton tai: " + name;
        case LoaiPhanThuong::BluePrints:
            return config.m_weaponCfg.Has(name) || config.m_vehicleCfg.Has(name)
                       ? ""
                       : "BluePrints ko ton tai: " + name;
        case LoaiPhanThuong::Chest: return config.DicRuongCfg.Has(name) ? "" : "Ruong ko ton tai: " + name;
        default: return "";
    }
}

}  // namespace rovane
