/*
 * Builds single rewards through PhanThuong::Make, where each public function fixes the kind and
 * passes on a count, a code or both. Those with a level go through OfLevel, which sets the count
 * to one.
 */
#include "Rewards.h"

namespace rovane::tables {

Reward Food(int count) {
    return PhanThuong::Make(LoaiPhanThuong::Food, count);
}

Reward Gems(int count) {
    return PhanThuong::Make(LoaiPhanThuong::Gem, count);
}

Reward Survivors(int count) {
    return PhanThuong::Make(LoaiPhanThuong::Survivor, count);
}

Reward Experience(int count) {
    return PhanThuong::Make(LoaiPhanThuong::Exp, count);
}

Reward Item(const std::string& code, int count) {
    return PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, code);
}

static Reward OfLevel(LoaiPhanThuong kind, const std::string& code, int level) {
    const Reward reward = PhanThuong::Make(kind, 1, code);
    // Both levels start out equal. The handle is const, but the reward behind it can still be
    // changed.
    reward->Level = reward->BaseLevel = level;
    return reward;
}

Reward Blueprint(const std::string& code, int level) {
    return OfLevel(LoaiPhanThuong::BluePrints, code, level);
}

Reward Weapon(const std::string& code, int level) {
    return OfLevel(LoaiPhanThuong::Weapon, code, level);
}

Reward Vehicle(const std::string& code, int level) {
    return OfLevel(LoaiPhanThuong::Vehicle, code, level);
}

Reward Chest(const std::string& code) {
    return PhanThuong::Make(LoaiPhanThuong::Chest, 1, code);
}

}  // namespace rovane::tables
